/*
 * Fills a player's menu anew whenever `setUserData` receives a player, so one menu can serve
 * several players in turn. It takes labels and events from `PlayerMenu` and itself only decides
 * which entries to offer.
 */
#include "mvc/ui/friend/FriendTipView2.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "zgamenet/logicServerData/Friend.h"

namespace qm {

RECORD_TABLE(FriendTipView2)

void FriendTipView2::setUserData(const Value& player) {
    BaseObject::setUserData(player);
    const Ref<PlayerBroadcastInfo> info = player.as<PlayerBroadcastInfo>();
    if (!info) return;
    if (!entries_) add(entries_ = make<Sprite>());
    entries_->removeAll();
    const bool other = !PlayerMenu::isOwn(*info), known = other && !PlayerMenu::isBlack(*info),
               full = type == TYPE_NORMAL;
    // Oneself gets only the information. A blacklisted player also gets the blacklist entry in the
    // normal type. With `TYPE_1`, another player who isn't blacklisted gets information, copy and
    // friend.
    const std::pair<PlayerMenu::Entry, bool> offered[] = {{PlayerMenu::INFO, true},
                                                          {PlayerMenu::COPY, known},
                                                          {PlayerMenu::CHAT, known && full},
                                                          {PlayerMenu::FRIEND, known},
                                                          {PlayerMenu::BLACK, other && full}};
    double y = 0;
    for (const auto& [entry, shows] : offered) {
        if (!shows) continue;
        const auto item = make<FriendTipItem2>();
        item->name = PlayerMenu::key(entry, *info);
        item->setLabel(PlayerMenu::label(entry, *info));
        item->clickHandler = {bind(this, &FriendTipView2::onEntry), int(entry)};
        item->setY(y);
        entries_->add(item);
        y += item->height();
    }
    // Hidden entries take no space, so the background ends right below the last one shown.
    bg->setHeight(y);
}

void FriendTipView2::onEntry(int entry) {
    // The event must go out first, because the notification after it asks for this menu to be
    // disposed of.
    PlayerMenu::choose(*this, static_cast<PlayerMenu::Entry>(entry), userData().as<PlayerBroadcastInfo>());
    sendNotification(Names::DISPOSE_FRIEND_TIP);
}

} // namespace qm
