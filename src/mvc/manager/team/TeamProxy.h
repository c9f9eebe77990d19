#pragma once
#include "mvc/base/BaseProxy.h"
#include "zgamenet/logicServerData/Squad.h"

namespace qm {

/// Clans and their battles. They aren't there yet.
class TeamProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "TeamProxy";
    TeamProxy() : BaseProxy(NAME) {}

    bool needRefresh = true; // the clan's data are to be loaded anew
    bool lastBattle = false; // as of the ladder
    Ref<JnBTBI> teamBattleInfo;
    void continueLastBattle(const Ref<JnBTBI>&) {}
    void ignoreLastBattle() {}

    int32_t lc = 0; // the squad's wins in a row
    void goTeamSquadView() {}
};

} // namespace qm
