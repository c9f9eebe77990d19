#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PlayerBattleVO;
class RoomVO;

/// The room's own side. It isn't drawn yet.
class RoomLeftView : public BaseObject {
public:
    void setReadyStatus() {}
};

/// The mobile room screen. It isn't drawn yet.
class MobilePlayerListView : public BaseObject {
public:
    Ref<RoomLeftView> leftPanel = make<RoomLeftView>();

    void updatePlayerList(const HashMap<Ref<PlayerBattleVO>>& /*roomPlayers*/, const Ref<RoomVO>& /*currRoom*/) {}
    void setGameBtnTitle() {}
    void changeRoomMode() {}
};

} // namespace qm
