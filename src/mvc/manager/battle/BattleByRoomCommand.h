#pragma once
#include "platform/data/HashMap.h"

namespace qm {

class ChallengeLevel;
class LadderBattleVO;
class PlayerBattleVO;
class RoomVO;
class ToolConfig;

/// The one way from the lobby into a battle. No battle starts yet.
class BattleByRoomCommand : public Object {
public:
    static BattleByRoomCommand& instance();

    /// The caller has closed the lobby's screens and shows the loading screen.
    void startGame(const Ref<RoomVO>&, const HashMap<Ref<PlayerBattleVO>>&, const Ref<ToolConfig>& /*userToolData*/,
                   const Ref<ChallengeLevel>& /*challenge*/ = {}, const Ref<LadderBattleVO>& /*ladder*/ = {}) {}
    void disposeBattle() {}

    // --- players come and go
    void addPlayer(int32_t /*bID*/) {}
    void removePlayer(int32_t /*bID*/, bool /*tabRemove*/ = true) {}

    // --- while it loads
    bool isLoading = false;
    bool isLoadingError = false; // it is given up
    bool receivedBState = false; // the server has sent the battle's state
    void setNeedChangeSide() {}
    void backHome() {}
    void backLadderView() {}
    void backTeamSquad() {}
    void disposeLoading() {}
    void quitBattleBeforeBStat() {}
    void loadAchi() {}

    void setGuide() {}
};

} // namespace qm
