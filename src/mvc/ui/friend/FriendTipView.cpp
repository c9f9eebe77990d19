/*
 * Decides what a player's menu offers and builds the menu that a row opens. `PlayerMenu` derives
 * labels and events from the player's current place in the friend list and blacklist, and keeps no
 * state. A choice travels in two steps: the menu sends an event on itself, and the listeners added
 * in `open` send it again from the row, this time bubbling, so that it reaches the panel around
 * the row. The menu relies on having the focus, because losing it is what closes it.
 */
#include "mvc/ui/friend/FriendTipView.h"

#include "config/LanManager.h"
#include "constants/ClassConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Device.h"
#include "uikit/display/label/VLabel.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// --- What the menus offer ----------------------------------------------------------------------------------------

static std::string accountOf(const PlayerBroadcastInfo& player) { return player.aid ? player.aid->aid : ""; }
static const PlayerVO& own() { return *QMGameEngine::s().chaPlayer; }

// Players are recognised by account, not by name.
bool PlayerMenu::isOwn(const PlayerBroadcastInfo& player) { return accountOf(player) == own().account; }
bool PlayerMenu::isBlack(const PlayerBroadcastInfo& player) { return own().inBlacks(accountOf(player)); }

const char* PlayerMenu::key(Entry entry, const PlayerBroadcastInfo& player) {
    switch (entry) {
    case INFO: return "c_p_info";
    case COPY: return "copy_player";
    case CHAT: return "send_chat";
    // One entry serves both directions, so its label depends on the list that the player is in
    // right now. `choose` has to make the same distinction.
    case FRIEND: return own().inFriends(accountOf(player)) ? "delete_f" : "add_f";
    case BLACK: return isBlack(player) ? "cancel_ban" : "ban";
    }
    // Reached only with a number outside the enumeration.
    return "";
}
std::string PlayerMenu::label(Entry entry, const PlayerBroadcastInfo& player) { return text(key(entry, player)); }

void PlayerMenu::choose(EventDispatcher& menu, Entry entry, const Ref<PlayerBroadcastInfo>& player) {
    const auto tell = [&](const char* type) { menu.dispatchEvent(make<FriendEvent>(type, false, false, player)); };
    switch (entry) {
    case INFO: return tell(FriendEvent::CHECK);
    // Is finished here and sends no event, which is why `open` has no listener for it.
    case COPY: return Device::setClipboard(player->n);
    case CHAT: return tell(FriendEvent::CHAT);
    case FRIEND:
        // The lists are read again at the click. If they changed while the menu was open, the
        // event follows the present state and not the label.
        return tell(own().inFriends(accountOf(*player)) ? FriendEvent::REMOVE_FRIEND : FriendEvent::ADD_FRIEND);
    case BLACK: return tell(isBlack(*player) ? FriendEvent::REMOVE_BLACK : FriendEvent::ADD_BLACK);
    }
}

// --- The menu of a row -------------------------------------------------------------------------------------------

using places::SCALE;

FriendTipView::FriendTipView(const Ref<PlayerBroadcastInfo>& player) : player_(player) {
    constexpr double width = 120 * SCALE, row = 19 * SCALE, top = 2 * SCALE;
    const bool black = PlayerMenu::isBlack(*player);
    const Ref<DisplayObject> ground = uiPicture(std::string(ClassConstants::FRINED_TIP));
    ground->setWidth(width);
    // Fits the rows at 19 each below a top margin of 2: five entries need 97 of the 100, and the
    // two for a blacklisted player need exactly 40. Another entry needs a new height here.
    ground->setHeight((black ? 40 : 100) * SCALE);
    add(ground);
    double y = top;
    for (const PlayerMenu::Entry entry :
         {PlayerMenu::INFO, PlayerMenu::COPY, PlayerMenu::CHAT, PlayerMenu::FRIEND, PlayerMenu::BLACK}) {
        // A blacklisted player can only be looked up or taken off the blacklist.
        if (black && entry != PlayerMenu::INFO && entry != PlayerMenu::BLACK) continue;
        const auto item = make<FriendTipItem>(PlayerMenu::label(entry, *player), width, row);
        item->name = PlayerMenu::key(entry, *player);
        item->setY(y);
        item->addEventListener("click", guarded(this, [this, entry] { choose(entry); }));
        add(item);
        y += row;
    }
    addEventListener("focusOut", bind(this, &FriendTipView::onFocusOut));
}

void FriendTipView::choose(PlayerMenu::Entry entry) {
    // Keeps the menu alive to the end of this method, even if a listener makes the row drop its
    // reference.
    const Ref<FriendTipView> kept(this);
    // Hidden before the event goes out, so the menu is out of sight while the listeners work.
    setVisible(false);
    PlayerMenu::choose(*this, entry, player_);
    dispose();
}

void FriendTipView::onFocusOut(FocusEvent& event) {
    const Ref<DisplayObject>& next = event.relatedObject;
    // `next` is what receives the focus. The menu stays open as long as the focus only moves
    // within it.
    if (!next || !contains(*next)) dispose();
}

Ref<FriendTipView> FriendTipView::open(const Ref<EventDispatcher>& row, const Ref<PlayerBroadcastInfo>& player,
                                       const Ref<FriendTipView>& last) {
    if (last) last->dispose();
    const auto menu = make<FriendTipView>(player);
    // These are exactly the events that `PlayerMenu::choose` can send. One that is added there but
    // not here would end at the menu and never reach the row.
    for (const char* type : {FriendEvent::CHECK, FriendEvent::CHAT, FriendEvent::REMOVE_FRIEND, FriendEvent::ADD_FRIEND,
                             FriendEvent::REMOVE_BLACK, FriendEvent::ADD_BLACK})
        menu->addEventListener(type, guarded(row.get(), [row = row.get(), type, player] {
                                   // Uses a plain pointer to the row. The row holds the menu, so a
                                   // `Ref` in the menu's listener would make the two keep each
                                   // other alive.
                                   row->dispatchEvent(make<FriendEvent>(type, true, false, player));
                               }));
    AtPointer::show(menu);
    // Possible only after the menu is shown, since it has no stage before. Without the focus,
    // `focusOut` wouldn't come and a click elsewhere would leave the menu open.
    if (const Ref<Stage> stage = menu->stage()) stage->setFocus(menu);
    return menu;
}

// --- A line ------------------------------------------------------------------------------------------------------

FriendTipItem::FriendTipItem(const std::string& text, double width, double height)
    : light_(uiPicture(std::string(ClassConstants::FRINED_TIP_ITEM_OVER))) {
    light_->setWidth(width);
    light_->setHeight(height);
    // The highlight is always present and merely invisible. It is added before the label so that
    // it lies behind the text.
    light_->setAlpha(0);
    add(light_);
    const auto label = make<VLabel>(0, 0, 20, 0xFFFFFF, text, "SimSun");
    // Centres the text vertically: in a row 38 high, a label of 24 starts at 7.
    label->setPosition(12, (height - label->height()) / 2);
    add(label);
    childPointer = false;
    handCursor = true;
    addEventListener("rollOver", guarded(this, [this] { light_->setAlpha(1); }));
    addEventListener("rollOut", guarded(this, [this] { light_->setAlpha(0); }));
}

} // namespace qm
