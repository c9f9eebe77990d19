/*
 * Fills one row of the room list from a RoomVO and turns two quick taps into a request to enter
 * that room. The row keeps its room as user data, which showState() does not need but onTap()
 * sends on.
 */
#include "mvc/ui/mobileChannel/RoomItemInfoView.h"

#include "config/getModelName.h"
#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(RoomItemInfoView)

void RoomItemInfoView::built() {
    childPointer = false;
    handCursor = true;
    chosen->setVisible(false);
    addEventListener("click", bind(this, &RoomItemInfoView::onTap));
}

void RoomItemInfoView::setSelected(bool on) { chosen->setVisible(on); }

void RoomItemInfoView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<RoomVO> room = data.as<RoomVO>();
    // A row without a room is hidden and keeps its old texts, which nobody sees.
    setVisible(static_cast<bool>(room));
    if (!room) return;
    const RoomSetVO& settings = *room->mode;
    roomOwnerTitle->setText("房主");
    roomOwnerName->setText(settings.ownerName);
    TextFieldUtil::truncateToFit(roomOwnerName);
    roomModel->setText(getModelName(settings));
    roomMapName->setText(settings.map ? settings.map->name : "");
    roomPlayerNum->setText(toText(settings.currentPlayerNum) + "/" + toText(settings.playerNum));
    showState(*room);
}

void RoomItemInfoView::showState(const RoomVO& room) {
    constexpr int32_t fighting = 2;
    constexpr uint32_t full = 0xFF484D, fightingColour = 0xFF7800, waitingColour = 0x53F62D;
    const RoomSetVO& settings = *room.mode;
    const bool fights = settings.roomState == fighting;
    roomState->setText(text(fights ? "hall_wait2" : "hall_wait1"));
    // A full room takes precedence over a fight: 8 of 8 players gives red even while fighting, 5
    // of 8 gives orange while fighting and green while waiting.
    roomState->setColour(settings.currentPlayerNum >= settings.playerNum ? full
                         : fights                                        ? fightingColour
                                                                         : waitingColour);
}

void RoomItemInfoView::onTap() {
    constexpr int64_t doubleTap = 500;
    // The exchange stores this tap for the next comparison in the same step as it reads the
    // previous one.
    const int64_t now = Clock::runtimeMs(), last = std::exchange(lastTap_, now);
    // Taps at 1000 and 1400 ms enter the room, taps at 1000 and 1500 ms do not. Without the check
    // for -1, a first tap at 300 ms would count as a double one, since 300 - (-1) is below 500.
    if (last >= 0 && now - last < doubleTap) sendNotification(Names::MOBILE_ENTER_ROOM, userData());
}

} // namespace qm
