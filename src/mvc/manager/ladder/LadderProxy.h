#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/data/HashMap.h"

namespace qm {

class PlayerBattleVO;
class WeaponVO;
struct GlCInfRe;
struct JoinLadderBattleInfo;

/// The ranked ladder. It isn't played yet.
class LadderProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "LadderProxy";
    LadderProxy() : BaseProxy(NAME) {}

    bool lastBattle = false; // its screen opens to return to an unfinished battle
    // The match screen has looked after the player's weapons since the channels were last seen.
    bool isInSingleMatchView = false, isInTeamMatchView = false;
    void continueLastBattle(const Ref<JoinLadderBattleInfo>&) {}
    void ignoreLastBattle() {}
    HashMap<Ref<PlayerBattleVO>> teamPlayers; // of a team match, by battle id
    void goMatchView();                       // back from a battle
    void resetSingleGameInfo() {}
    void removeOtherTeamPlayers() {}

    void getLadderChannelInfo(const Function<void(const Ref<GlCInfRe>&)>& /*callback*/) {}
    void registerReInvite() {}
    void upgradeWeapon(const Ref<WeaponVO>& /*weapon*/, const Ref<WeaponVO>& /*nextWeapon*/,
                       const Function<void()>& /*callback*/) {}
};

} // namespace qm
