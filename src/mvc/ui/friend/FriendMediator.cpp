/*
 * Passes the friend panel's events on to `PlayerProxy` as requests, and hands the results to the
 * panel when a notification announces them. The lists themselves stay in the proxy, and this class
 * reads them from there at that moment. Removing a friend, changing the blacklist and accepting a
 * friend request first go through `ask`, which keeps at most one question open. The panel is
 * looked up in `uiManager()` each time, since it can be gone when a notification or a reply
 * arrives.
 */
#include "mvc/ui/friend/FriendMediator.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/friend/IFriendView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/loop/EventDispatcher.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

namespace {

constexpr int32_t FRIENDS = 0, HALL = 1, BLACKLIST = 2, CLAN = 3;
constexpr int32_t FRIEND_TAB = 0;
// Maps the panel's tab to the kind of list that the proxy is asked for. The two numberings differ:
// tab 1 is the clan, which is kind 3, and tab 2 is the hall, which is kind 1. The order must match
// the cases in `onSelect`.
constexpr int32_t kindOfTab[] = {FRIENDS, CLAN, HALL, BLACKLIST};

// The player's own data must be loaded before any handler runs, because the pointer isn't checked.
PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

/// Colours a player's name for use in a question, whose text is markup.
std::string coloured(const std::string& name) { return "<font color='#A5EF79'>" + escapeMarkup(name) + "</font>"; }

} // namespace

void FriendMediator::onRegister() {
    // The panel must exist before this mediator is registered. A panel that takes its place later
    // gets no listeners from here.
    Ref<EventDispatcher> panel = uiManager().friendView.as<EventDispatcher>();
    panel->addEventListener(FriendEvent::SELECT, bind(this, &FriendMediator::onSelect));
    panel->addEventListener(FriendEvent::SEARCH, bind(this, &FriendMediator::onSearch));
    panel->addEventListener(FriendEvent::ADD_FRIEND, bind(this, &FriendMediator::onAddFriend));
    panel->addEventListener(FriendEvent::REMOVE_FRIEND, bind(this, &FriendMediator::onRemoveFriend));
    panel->addEventListener(FriendEvent::ADD_BLACK, bind(this, &FriendMediator::onAddBlack));
    panel->addEventListener(FriendEvent::REMOVE_BLACK, bind(this, &FriendMediator::onRemoveBlack));
    panel->addEventListener(FriendEvent::CHECK, bind(this, &FriendMediator::onCheck));
    panel->addEventListener(FriendEvent::CHAT, bind(this, &FriendMediator::onChat));
    panel->addEventListener(FriendEvent::PROMPT, bind(this, &FriendMediator::onPrompt));
}

std::vector<std::string> FriendMediator::listNotificationInterests() {
    return {Names::SHOW_FRIEND_DATA, Names::SHOW_FRIEND_SEARCH,      Names::SHOW_FRIEND_PROMPT,
            Names::SHOW_FRIEND_NUM,  Names::ON_OTHERPLAYER_ADDED_ME, Names::TEAM_REFRESH};
}

void FriendMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    Ref<IFriendView> panel = uiManager().friendView;
    // `showList` and `showSearchResult` rely on this check and use the panel without one of their
    // own.
    if (!panel) return;
    if (name == Names::SHOW_FRIEND_DATA) {
        if (notification.body.none()) showList(); // otherwise the body is a list for the invitation popup
    } else if (name == Names::SHOW_FRIEND_SEARCH) showSearchResult();
    else if (name == Names::SHOW_FRIEND_PROMPT) panel->receiveAddMsg(listFrom<PlayerBroadcastInfo>(notification.body));
    else if (name == Names::SHOW_FRIEND_NUM) panel->setGpnr(notification.body.as<GPNR>());
    else if (name == Names::ON_OTHERPLAYER_ADDED_ME) panel->onAddedMe();
    else if (name == Names::TEAM_REFRESH) playerProxy()->getNumber(); // the friend panel also counts clan mates
}

// --- Lists -------------------------------------------------------------------------------------------------------

void FriendMediator::onSelect(FriendEvent& event) {
    // Friends and blacklist hand over the list that the player's data already holds, while clan
    // and hall start with none. An index outside the four tabs does nothing.
    switch (event.index) {
    case 0: return playerProxy()->getAllPlayers(FRIENDS, false, player().friends, [] {});
    case 1: return playerProxy()->getAllPlayers(CLAN, true, {});
    case 2: return playerProxy()->getAllPlayers(HALL, true, {});
    case 3: return playerProxy()->getAllPlayers(BLACKLIST, false, player().black);
    }
}

void FriendMediator::onSearch(FriendEvent& event) {
    // Keeps the index inside the table. `std::ssize` is signed, so a negative index isn't
    // converted to a large unsigned number in the comparison.
    if (event.index < 0 || event.index >= std::ssize(kindOfTab)) return;
    playerProxy()->serach(kindOfTab[event.index], uiManager().friendView->searchStr());
}

void FriendMediator::showList() {
    Ref<PlayerProxy> model = playerProxy();
    if (!model->allPlayers) return;
    Ref<IFriendView> panel = uiManager().friendView;
    // The first two calls describe the list that comes next, so they have to precede
    // `setDataProvider`.
    panel->setHasLeagon(model->hasLeagon);
    panel->setDataFlag(IFriendView::LIST);
    panel->setDataProvider(model->allPlayers);
    model->getNumber();
}

void FriendMediator::showSearchResult() {
    // The proxy must have stored a result before `SHOW_FRIEND_SEARCH` is sent, as the pointer is
    // used unchecked.
    const SpRe& found = *playerProxy()->searchPlayers;
    // The panel only takes a `PlayerBroadcastRe`, so the result is repacked. Using a new object
    // leaves the proxy's `allPlayers` as the list of the tab.
    Ref<PlayerBroadcastRe> list = make<PlayerBroadcastRe>();
    list->tp = found.tp;
    list->pis = found.pis;
    uiManager().friendView->setDataFlag(IFriendView::SEARCH_RESULT);
    uiManager().friendView->setDataProvider(list);
}

// --- A player's menu ---------------------------------------------------------------------------------------------

void FriendMediator::onAddFriend(FriendEvent& event) {
    const std::string& account = event.player->aid->aid;
    // The blacklist is checked first, so a blacklisted player gets that message even when the
    // friend list is full as well. In both cases no request is sent.
    if (player().inBlacks(account)) showToast("a_f_b_fail");
    else if (!player().isAdd()) showToast("f_max");
    else playerProxy()->addFriend(account, event.player->n);
}

void FriendMediator::onRemoveFriend(FriendEvent& event) {
    // The answer comes after the event has been handled, so the function keeps its own reference
    // to the player instead of one to the event.
    ask(lang("friendPrompt3", coloured(event.player->n)),
        [entry = event.player] { playerProxy()->removeFriend(entry->aid->aid, entry->n); });
}
void FriendMediator::onAddBlack(FriendEvent& event) {
    ask(lang("friendPrompt4", coloured(event.player->n)),
        [entry = event.player] { playerProxy()->addBlack(entry->aid->aid, entry->n); });
}
void FriendMediator::onRemoveBlack(FriendEvent& event) {
    ask(lang("friendPrompt5", coloured(event.player->n)),
        [entry = event.player] { playerProxy()->removeBlack(entry->aid->aid, entry->n); });
}

void FriendMediator::onCheck(FriendEvent& event) {
    playerProxy()->queryOtherPlayer(event.player->aid, awaitHere([](const Ref<PlayerVO>& player) {
                                        sendNotification(Names::SHOW_INFO_VIEW, player);
                                    }));
}

void FriendMediator::onChat(FriendEvent& event) {
    constexpr int32_t online = 1;
    // Any state other than 1 counts as offline.
    if (event.player->st == online) sendNotification(Names::SET_SILIAO_HEAD, event.player);
    else showToast("chatNotOnline");
}

// --- Friend requests ---------------------------------------------------------------------------------------------

void FriendMediator::onPrompt(FriendEvent& event) {
    const Ref<PlayerBroadcastInfo> entry = event.player;
    // The request disappears from the panel and the proxy before the question is answered, so
    // cancelling the question discards the request too.
    uiManager().friendView->removeMsg(entry->aid);
    playerProxy()->removeMsg(entry->aid->aid);
    // Somebody who is a friend already only causes a message; nothing is asked or sent.
    if (player().inFriends(entry->aid->aid)) return showToast("friendPrompt2", entry->n);

    const std::string name = coloured(entry->n);
    // `showNewFriend` is handed to `addFriend` as a callback, so confirming the question doesn't
    // change the list by itself.
    ask(lang("friendPrompt", name, name), guarded(this, [this, entry] {
            playerProxy()->addFriend(entry->aid->aid, entry->n, guarded(this, [this, entry] { showNewFriend(entry); }));
        }));
}

void FriendMediator::showNewFriend(const Ref<PlayerBroadcastInfo>& player) {
    Ref<IFriendView> panel = uiManager().friendView;
    Ref<PlayerBroadcastRe> list = playerProxy()->allPlayers;
    // `allPlayers` holds the list that was loaded last, whichever tab it belongs to. Without the
    // check of the tab, the new friend could be added to the hall's list, for example.
    if (!list || !panel || panel->tabIndex() != FRIEND_TAB) return;
    // Turns the row from a request into an ordinary player: `MorvaneFriendItem` then shows his
    // state and opens his menu on a click.
    player->isMsg = false;
    list->pis.push(player);
    panel->setDataFlag(IFriendView::LIST);
    panel->setDataProvider(list);
}

// --- Questions ---------------------------------------------------------------------------------------------------

void FriendMediator::ask(const std::string& question, const Function<void()>& onOk) {
    // A new question replaces an open one, whose action is then not carried out.
    closeQuestion();
    const auto answered = guarded(this, [this, onOk] {
        // `onOk` runs before the question closes. It must not call `ask` itself, because
        // `closeQuestion` would then close the new question at once.
        onOk();
        closeQuestion();
    });
    uiManager().friendAlertView = make<AlertView>(question, answered, lang("confirm"),
                                                  bind(this, &FriendMediator::closeQuestion), lang("cancel0"));
    uiManager().addPopup(uiManager().friendAlertView);
}

// Is also called when no question may be open, as by `ask` before the first one.
void FriendMediator::closeQuestion() { uiManager().closePopup(uiManager().friendAlertView); }

} // namespace qm
