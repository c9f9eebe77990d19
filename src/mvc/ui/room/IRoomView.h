#pragma once
#include "platform/data/HashMap.h"

namespace qm {

class PlayerBattleVO;
class RoomVO;

/// The desktop room screen. Its implementations are event dispatchers, too. Each `HashMap` of players has the players'
/// ids in the room (`bID`) as keys.
class IRoomView {
public:
    virtual ~IRoomView() = default;
    virtual void dispose() = 0;
    virtual void updateRoomPlayers(const HashMap<Ref<PlayerBattleVO>>& players, const Ref<RoomVO>& room) = 0;
    virtual void resetButtons() = 0;
    virtual void setReadyStatus() = 0;
    virtual void setGameBtnTitle() = 0;
    virtual void changeRoomMode() = 0;
    virtual void initData(const HashMap<Ref<PlayerBattleVO>>& players, const Ref<RoomVO>& room) = 0; // call it once
    virtual void showRoomTime(int32_t timeCount) = 0; // seconds that the host has delayed the start
};

} // namespace qm
