/*
 * Switches one panel between two layouts, one for the hall and one for the player's room, which
 * share a single map picture. Showing a layout moves the picture to that layout's place, and
 * showMap loads the picture for the room described. Callers must remove one layout themselves when
 * they show the other, since showing doesn't hide.
 */
#include "mvc/ui/roominfo/MorvaneRoomInfoView.h"

#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "mvc/ui/roominfo/MorvaneHallSetView.h"
#include "mvc/ui/roominfo/MorvaneRoomSetView.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(MorvaneRoomInfoView)

void MorvaneRoomInfoView::built() {
    BaseObject::built();
    txtHint->setText(text("hall_point_tip"));
    // Both layouts stay hidden until showHallSetView or showRoomSetView is called.
    for (const Ref<DisplayObject>& part :
         std::initializer_list<Ref<DisplayObject>>{hallSetView, roomSetView, txtMapName, roomMap, txtHint})
        part->setVisible(false);
    constexpr int gap = 10;
    map->setGap(gap);
    map->fitToBg = true;
}

void MorvaneRoomInfoView::destroy() {
    leaveParent();
    BaseObject::destroy();
}

// --- Beside a hall -----------------------------------------------------------------------------------------------

void MorvaneRoomInfoView::showHallSetView() {
    hallSetView->setVisible(true);
    moveMap(*hallSetView, *hallSetView->mapPlace);
    // An empty host text is taken to mean that no room has been described yet. The hint then
    // replaces the picture, which is cleared; otherwise the details of the last room appear again.
    txtHint->setVisible(hallSetView->txtHost->text().empty());
    if (txtHint->visible()) map->clear();
}
void MorvaneRoomInfoView::removeHallSetView() {
    hallSetView->setVisible(false);
    txtHint->setVisible(false);
}

void MorvaneRoomInfoView::showHallDynamicInfo(const Ref<RoomSetVO>& roomSetVo) {
    txtHint->setVisible(false);
    hallSetView->showDynamicInfo(roomSetVo);
    showMap(*roomSetVo);
}

void MorvaneRoomInfoView::showChannel(const std::string& channelName) { hallSetView->txtChannel->setText(channelName); }

// --- Beside a room -----------------------------------------------------------------------------------------------

void MorvaneRoomInfoView::showRoomSetView(const Ref<RoomSetVO>& roomSetVo, bool isHost) {
    moveMap(*roomSetView, *roomSetView->mapPlace);
    roomSetView->setVisible(true);
    roomSetView->initData(roomSetVo, isHost);
    showMap(*roomSetVo);
}
void MorvaneRoomInfoView::removeRoomSetView() { roomSetView->setVisible(false); }

void MorvaneRoomInfoView::resetRoomSetView(int32_t type, const Ref<RoomSetVO>& roomSetVo) {
    roomSetView->resetView(type, roomSetVo);
    showMap(*roomSetVo);
}

void MorvaneRoomInfoView::openPermission(bool isOpen) {
    // Ignored while the room layout is hidden.
    if (roomSetView->visible()) roomSetView->openPermission(isOpen);
}

// --- The map -----------------------------------------------------------------------------------------------------

void MorvaneRoomInfoView::moveMap(const BaseObject& layout, const Sprite& place) {
    roomMap->setVisible(true);
    // The map lies outside the layouts, so the layout's position is added to the place within it:
    // a layout at x 400 with its place at x 15 puts the map at 415.
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{roomMap, map})
        part->setPosition(layout.x() + place.x(), layout.y() + place.y());
}

void MorvaneRoomInfoView::showMap(const RoomSetVO& settings) {
    // Without a map the previous picture stays.
    if (settings.map) map->setUrl(settings.map->smallUrl(), settings.map->smallUrl_backup());
}

} // namespace qm
