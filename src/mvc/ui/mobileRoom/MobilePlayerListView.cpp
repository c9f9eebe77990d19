/*
 * Passes the state of the room on to a left panel, a right panel and, while it is open, the
 * settings popup. `updatePlayerList` stores the room and its players, from which `changeRoomMode`
 * and `initSetView` can later refresh their parts without new data.
 */
#include "mvc/ui/mobileRoom/MobilePlayerListView.h"

#include "hub/QMGameEngine.h"
#include "mvc/ui/mobileRoom/PlayerListPanel.h"
#include "mvc/ui/mobileRoom/RoomLeftView.h"
#include "mvc/ui/mobileRoom/SetModelView.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

RECORD_TABLE(MobilePlayerListView)

void MobilePlayerListView::updatePlayerList(const HashMap<Ref<PlayerBattleVO>>& roomPlayers,
                                            const Ref<RoomVO>& currRoom) {
    // The map's keys are ids as text, so the player's own `bID` is converted first.
    leftPanel->setSelf(roomPlayers.getValue(toText(QMGameEngine::s().chaPlayer->bID)));
    // Must come before the assignment below: a null `room_` marks the first update.
    if (!room_) leftPanel->initData(currRoom);
    room_ = currRoom;
    players_ = roomPlayers;
    changeRoomMode();
    leftPanel->setReadyStatus();
    setGameBtnTitle();
}

void MobilePlayerListView::changeRoomMode() { rightPanel->updatePlayerList(players_, room_); }
void MobilePlayerListView::setChannelName(const std::string& name) { leftPanel->setChannelName(name); }
void MobilePlayerListView::setGameBtnTitle() { leftPanel->setGameBtnTitle(); }

void MobilePlayerListView::resetRoomSetView(int32_t, const Ref<RoomSetVO>& mode) {
    leftPanel->setMap(mode);
    if (roomSetView_) roomSetView_->reset(mode);
}

void MobilePlayerListView::initSetView() {
    if (room_ && roomSetView_) roomSetView_->initView(room_->mode, room_->isHost);
}

void MobilePlayerListView::destroy() {
    // Cleared first, so `roomSetView()` already returns null while the popup is being destroyed.
    if (const auto popup = std::exchange(roomSetView_, nullptr)) popup->destroy();
    BaseObject::destroy();
}

} // namespace qm
