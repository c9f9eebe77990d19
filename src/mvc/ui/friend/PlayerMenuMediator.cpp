/*
 * Turns the choices of a player's menu into requests to the player proxy or into notifications.
 * One table pairs each event with its method, and both `hearMenus` and `leaveMenus` walk through
 * it, so a view is left with the same events it was joined with. The actions read `event.player`
 * without a check, so events of these types must carry a player, and all but the chat also need
 * his `aid`.
 */
#include "mvc/ui/friend/PlayerMenuMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/EventDispatcher.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// The table stands outside the class, so the methods named in it have to be public. A new menu
// choice needs just a row here to be both heard and left.
static constexpr struct {
    const char* event;
    void (PlayerMenuMediator::*action)(FriendEvent&);
} entries[] = {
    {FriendEvent::ADD_FRIEND, &PlayerMenuMediator::addFriend},
    {FriendEvent::REMOVE_FRIEND, &PlayerMenuMediator::removeFriend},
    {FriendEvent::ADD_BLACK, &PlayerMenuMediator::addBlack},
    {FriendEvent::REMOVE_BLACK, &PlayerMenuMediator::removeBlack},
    {FriendEvent::CHECK, &PlayerMenuMediator::checkInfo},
    {FriendEvent::CHAT, &PlayerMenuMediator::onChat},
};

void PlayerMenuMediator::hearMenus(EventDispatcher& view) {
    for (const auto& entry : entries) view.addEventListener(entry.event, bind(this, entry.action));
}
void PlayerMenuMediator::leaveMenus(EventDispatcher& view) {
    // `bind` makes a new handler here, so removal relies on the same object and method matching
    // what `hearMenus` added.
    for (const auto& entry : entries) view.removeEventListener(entry.event, bind(this, entry.action));
}

void PlayerMenuMediator::refuseFriend(std::string_view key) { showToast(key); }

void PlayerMenuMediator::addFriend(FriendEvent& event) {
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    const std::string& account = event.player->aid->aid;
    // The blacklist is checked first: if the account is on it and no more friends can be added,
    // the player is told about the blacklist.
    if (own.inBlacks(account)) refuseFriend("a_f_b_fail");
    else if (!own.isAdd()) refuseFriend("f_max");
    else playerProxy()->addFriend(account, event.player->n);
}
void PlayerMenuMediator::removeFriend(FriendEvent& event) {
    playerProxy()->removeFriend(event.player->aid->aid, event.player->n);
}
void PlayerMenuMediator::addBlack(FriendEvent& event) {
    playerProxy()->addBlack(event.player->aid->aid, event.player->n);
}
void PlayerMenuMediator::removeBlack(FriendEvent& event) {
    playerProxy()->removeBlack(event.player->aid->aid, event.player->n);
}

void PlayerMenuMediator::checkInfo(FriendEvent& event) {
    // The profile opens only when the reply arrives, with the player it brings rather than the
    // shorter record from the menu.
    playerProxy()->queryOtherPlayer(event.player->aid, awaitHere([](const Ref<PlayerVO>& player) {
                                        sendNotification(Names::SHOW_INFO_VIEW, player);
                                    }));
}

void PlayerMenuMediator::onChat(FriendEvent& event) { sendNotification(Names::SET_SILIAO_HEAD, event.player); }

} // namespace qm
