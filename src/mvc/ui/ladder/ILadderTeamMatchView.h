#pragma once
#include "platform/core/Ref.h"

#include <string>

namespace qm {

class PlayerBattleVO;
class RoomVO;

/// The ladder's match screen for a team. Every implementation is also an event dispatcher, and sends `LadderEvent`s.
class ILadderTeamMatchView {
public:
    virtual ~ILadderTeamMatchView() = default;
    virtual void destroy() = 0;
    virtual void startMatch(int32_t predictTime) = 0; // seconds
    virtual void cancelMatch() = 0;
    virtual void packageResetEnable(bool val) = 0;

    // --- The members ---------------------------------------------------------------------------------------------
    virtual void addPlayer(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room) = 0;
    virtual void removePlayer(const Ref<PlayerBattleVO>& player) = 0;
    virtual void resetMatchButton(bool isMatching) = 0; // shows the buttons for the player's role
    /// `val`: the player leads the team. `changeHost`: the leader has changed.
    virtual void resetModeMap(bool val, bool changeHost) = 0;
    virtual void setModeMap(int32_t mapId, int32_t modeId) = 0;

    // --- Who is ready: the player himself, and another member ----------------------------------------------------
    virtual void startReady(int32_t status) = 0;
    virtual void setReady(const std::string& aid, int32_t status) = 0;
    virtual void cancelReady(int32_t status) = 0;

    virtual void refreshBuff() = 0;
};

} // namespace qm
