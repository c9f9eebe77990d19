/*
 * Shows one room as a row and reports hovering and double clicks to the hall. `built` runs first
 * and notes the name's original place, and `setData` then refills the same row for whichever room
 * it is to show. Within `setData` the marks come before the name, since the name is placed by the
 * width of the icons just added. The room and index are kept, so that pointer events can carry
 * them later.
 */
#include "mvc/ui/hall/MorvaneHallItem.h"

#include "config/getModelName.h"
#include "config/LanManager.h"
#include "config/MapConfig.h"
#include "constants/ClassConstants.h"
#include "loading/LoadManager.h"
#include "mvc/events/HallEvent.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(MorvaneHallItem)

void MorvaneHallItem::built() {
    GlowButton::built();
    setStyle(0xFFFFFF, 0xF2A93B, 0.6, 6, 6);
    chosen->setVisible(false);
    handCursor = content->handCursor = true;
    content->childPointer = false;
    // `showName` moves and narrows the field, so each layout starts from these first values;
    // otherwise the shifts would add up from room to room.
    nameX_ = txtName->x();
    nameWidth_ = txtName->width();
    member_ = make<PicContainer>();
    member_->alignCenter = false;
    content->add(member_);
    wholeName_ = make<BaseObject>();
    add(wholeName_); // not to `content`, whose parts get no pointer events
    // Set on both, as a double click may land on the cover of a cut name instead of the content.
    content->doubleClick = wholeName_->doubleClick = true;
    addEventListener("doubleClick", bind(this, &MorvaneHallItem::onDoubleClick));
    addEventListener("rollOver", bind(this, &MorvaneHallItem::onHover));
    addEventListener("rollOut", bind(this, &MorvaneHallItem::onOut));
}

void MorvaneHallItem::setData(const Ref<RoomVO>& room, int32_t index) {
    // Matters for a row without a room, which returns at once; for a real room `showMarks` sets
    // all five again.
    for (const auto& mark : {dao, shoulei, juji, shouqiang, balance1}) mark->setVisible(false);
    if (!room) return;
    room_ = room;
    index_ = index;
    const RoomSetVO& settings = *room->mode;
    txtIndex->setText(toText(room->id));
    txtMode->setText(getModelName(settings));
    // A room may have no map set; its column is then empty.
    txtMap->setText(settings.map ? settings.map->name : "");
    txtNum->setText(toText(settings.currentPlayerNum) + "/" + toText(settings.playerNum));
    showMarks();
    showState();
    showName();
    if (isUnderPointer_) onHover(); // the row may show another room after scrolling, or the room has changed
}

void MorvaneHallItem::setSelected(bool on) {
    GlowButton::setSelected(on);
    chosen->setVisible(on);
}

void MorvaneHallItem::showMarks() {
    const RoomSetVO& settings = *room_->mode;
    // Rows are reused, so the icons of the previous room have to go before new ones are added.
    for (const auto& box : {member_, flag, allow}) box->clear();
    if (room_->hasPwd == 1) flag->addBmp(LoadManager::getBmp(std::string(ClassConstants::PWD_ICON)));
    if (!settings.isAdd) allow->addBmp(LoadManager::getBmp(std::string(ClassConstants::BAN_ICON)));
    const struct {
        const char* mode;
        Ref<Sprite> mark;
    } weapons[] = {{"daozhan", dao}, {"leizhan", shoulei}, {"juzhan", juji}, {"shouqiangzhan", shouqiang}};
    // Compares words in the player's language, not keys: a mark shows only if the mode's name
    // equals the text for its key.
    for (const auto& [mode, mark] : weapons) mark->setVisible(settings.modeName() == text(mode));
    balance1->setVisible(settings.isBalanceOpen == 1);
}

void MorvaneHallItem::showState() {
    constexpr int32_t fighting = 2;
    constexpr uint32_t full = 0xFF484D, fights = 0xFF7800, waits = 0x53F62D;
    const RoomSetVO& settings = *room_->mode;
    const bool isFighting = settings.roomState == fighting;
    txtState->setText(text(isFighting ? "hall_wait2" : "hall_wait1"));
    // Full takes precedence over fighting in the colour, while the words depend on fighting alone.
    // A battle with 8 of 8 players has the colour `full`, one with 5 of 8 has `fights`, and a
    // waiting room with 5 of 8 has `waits`.
    txtState->setColour(settings.currentPlayerNum >= settings.playerNum ? full : isFighting ? fights : waits);
}

/// Shows the owner's VIP icon at the left edge, then icons if the room has a password or can't be joined during a
/// battle, and then the room's name.
void MorvaneHallItem::showName() {
    constexpr double gap = 4 * places::SCALE;
    // The gap is part of the width, so a hidden icon takes no room at all. With icons 20 and 16
    // wide and a gap of 4, the name moves right by 24 + 20 = 44.
    const auto widthOf = [](const Ref<PicContainer>& mark, bool shown) { return shown ? mark->width() + gap : 0; };
    const double password = widthOf(flag, room_->hasPwd == 1), locked = widthOf(allow, !room_->mode->isAdd);
    const bool isMember = room_->vip > 0 && room_->vipQuality > 0;
    if (isMember) {
        member_->addSimpleIcon(VipVO::getVipChatIcon(room_->vip, room_->vipQuality));
        // Placed after the icon is added, as the centring needs its height.
        member_->setPosition(gap, (content->height() - member_->height()) / 2);
    }

    flag->setX(nameX_);
    allow->setX(nameX_ + password);
    txtName->setX(nameX_ + password + locked);
    txtName->setWidth(nameWidth_ - (isMember ? password + locked : 0));
    txtName->setText(room_->name);
    // Needs the final width and the whole text, so it comes after both are set. The tip takes the
    // name from the room, as the field may now hold a shortened one.
    const bool cut = TextFieldUtil::truncateToFit(txtName);
    // Clears the area left by an earlier room, so that a name that fits has no cover.
    wholeName_->graphics().clear();
    wholeName_->setTip(cut ? Ref<IToolTip>(&MailToolTip::instance()) : nullptr, room_->name);
    if (!cut) return;
    wholeName_->setPosition(txtName->x(), txtName->y());
    // The fill is fully transparent: it can't be seen, but gives the cover an area for the
    // pointer.
    wholeName_->graphics().fill(0, 0);
    wholeName_->graphics().rect({0, 0, txtName->width(), txtName->height()});
}

// From now on `setData` no longer repeats the hover event for this row.
void MorvaneHallItem::onOut() { isUnderPointer_ = false; }
void MorvaneHallItem::onHover() {
    isUnderPointer_ = true;
    // The first `true` lets the event bubble up from the row to the hall view, where
    // `HallMediator` listens.
    if (room_) dispatchEvent(make<VListEvent>(VListEvent::HOVER_ITEM, true, false, room_, index_));
}
void MorvaneHallItem::onDoubleClick() {
    if (room_) dispatchEvent(make<HallEvent>(HallEvent::JOIN_ROOM_CLICK, room_, true));
}

// Undoes `built` in reverse: the row's own listeners go first, the base class last.
void MorvaneHallItem::destroy() {
    removeEventListener("doubleClick", bind(this, &MorvaneHallItem::onDoubleClick));
    removeEventListener("rollOver", bind(this, &MorvaneHallItem::onHover));
    removeEventListener("rollOut", bind(this, &MorvaneHallItem::onOut));
    GlowButton::destroy();
}

} // namespace qm
