#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/manager/team/TeamProxy.h"

namespace qm {

class TeamBattleRoomView;

/// Lives as long as the squad's room: what happens in it, and the way into its battle.
class TeamBattleRoomMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "TeamBattleRoomMediator";
    explicit TeamBattleRoomMediator(const Ref<TeamBattleRoomView>&) : BaseMediator(NAME) {}

    void onRegister() override { teamProxy()->addSquadBroadcast(); }
};

} // namespace qm
