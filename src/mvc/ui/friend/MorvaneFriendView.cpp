/*
 * Choosing a tab clears the rows and sends a SELECT event. The answer comes in through
 * `setDataFlag` and then `setDataProvider`, in that order; the latter sorts the records into
 * `_friend`, matches the tab to them and sets the length of the list to show. Both lists fill
 * their rows from `_friend` in `onRow`, so a change to it needs a new length as well. Friend
 * requests are also kept in `_msgPis`, because each new friends' list replaces `_friend`. A search
 * takes the same way with another flag.
 */
#include "mvc/ui/friend/MorvaneFriendView.h"

#include "config/LanManager.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/ui/common/GlowPulse.h"
#include "mvc/ui/friend/MorvaneFriendItem.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(MorvaneFriendView)

namespace {

using Scenes = SceneStateConstants;
enum Tab { FRIENDS, CLAN, HALL, BLACKLIST };
constexpr int32_t LIMIT = 50; // for friends, and the same for blacklisted players

// The server's kinds and the tabs are numbered differently: DATA_HALL is 1 but its tab is 2, and
// DATA_LEGION is 3 but its tab is 1. An unknown kind falls back to the friends' tab.
int tabOf(int32_t kind) {
    switch (kind) {
    case MorvaneFriendView::DATA_LEGION: return CLAN;
    case MorvaneFriendView::DATA_HALL: return HALL;
    case MorvaneFriendView::DATA_BLACK: return BLACKLIST;
    default: return FRIENDS;
    }
}

/// Players who are online come first, sorted by VIP membership, then by player level. The others follow, sorted by how
/// long ago they left.
bool before(const Ref<PlayerBroadcastInfo>& a, const Ref<PlayerBroadcastInfo>& b) {
    if (a->st != b->st) return a->st > b->st;
    const auto leftAt = [](const PlayerBroadcastInfo& player) {
        // A missing time is NaN, which compares false with everything and would break the strict
        // ordering that sorting needs. As 0, it puts the player after those with a known time.
        return std::isnan(player.lastlogouttime) ? 0 : player.lastlogouttime;
    };
    if (a->st != 1) return leftAt(*a) > leftAt(*b);
    // The level decides only between equal VIP values: quality 1, `vl` 2, `l` 5 comes before
    // quality 1, `vl` 1, `l` 90.
    return std::tie(a->quality, a->vl, a->l) > std::tie(b->quality, b->vl, b->l);
}

} // namespace

void MorvaneFriendView::built() {
    BaseObject::built();
    tab->setLabels({lang("friend"), lang("team"), lang("hall"), lang("blacklist")});
    tab->setSelectedIndex(FRIENDS);
    tab->selectedHandler = bind(this, &MorvaneFriendView::selectTab);
    tab->addEventListener("click", bind(this, &MorvaneFriendView::onTabClick));

    for (const auto& [rows, bar] : {std::pair(list, slider), std::pair(fList, fSlider)}) {
        rows->renderHandler = bind(this, &MorvaneFriendView::onRow);
        rows->setRenderClass(RenderClass::of<MorvaneFriendItem>());
        rows->setSlider(bar);
    }
    friendList->setVisible(false);

    txtSearch->setEditable(true);
    txtSearch->setSelectable(true);
    txtSearch->pointer = true;
    txtSearch->addEventListener("change", bind(this, &MorvaneFriendView::onSearchTyped));
    txtSearch->addEventListener("keyDown", bind(this, &MorvaneFriendView::onSearchKey));
    txtSearch->addEventListener("focusIn", guarded(this, [this] { txtSearchT->setVisible(false); }));
    txtSearch->addEventListener("focusOut",
                                guarded(this, [this] { txtSearchT->setVisible(txtSearch->text().empty()); }));
    txtSearchT->setText(lang("searchPlayer"));
    txtSearchT->setVisible(true);
    btnSearch->clickHandler = bind(this, &MorvaneFriendView::search);
    btnClose->clickHandler = bind(this, &MorvaneFriendView::cancelSearch);
    btnClose->setVisible(false);
    const Ref<ILabelBtn> friends = tab->btnArr().at(FRIENDS);
    friends->parent()->add(friends); // to the front, so that its glow covers the other tabs
    _glow = make<GlowPulse>(friends);
    // Steps count only while the friends' tab is selected, since `&&`-like short-circuiting skips
    // the increment on other tabs. There the glow goes on until the tab is opened; here 49 steps
    // return true, and the 50th resets the count and ends it.
    _glow->goesOn = guarded(this, [this] {
        constexpr int32_t longest = 50;
        if (tab->index() != FRIENDS || ++_glowTicks < longest) return true;
        _glowTicks = 0;
        return false;
    });
    btnHide->setVisible(canHide());
    btnHide->clickHandler = {bind(this, &MorvaneFriendView::setState), STATE_HIDE};
    // `_state` starts at -1, so this first call isn't taken for a repeat. In a scene that keeps
    // the panel open it is refused, and `_state` stays -1 until `updataShowState` or a click on a
    // tab.
    setState(STATE_HIDE);
}

// --- Folding -----------------------------------------------------------------------------------------------------

bool MorvaneFriendView::canHide() {
    // The overlay is tested first because it outweighs the scene: with the warehouse open over the
    // hall, the panel can be folded, although the hall alone would keep it open.
    const int32_t overlay = Scenes::fuState(), scene = Scenes::state();
    if (overlay == Scenes::WAREHOUSE_STATE || overlay == Scenes::STORE_STATE || overlay == Scenes::TEAM_STATE)
        return true;
    return scene != Scenes::HALL_STATE && scene != Scenes::TEAM_BATTLE_HALL_STATE &&
           scene != Scenes::TEAM_BATTLE_SELECT_STATE;
}

void MorvaneFriendView::setState(int32_t state) {
    const bool allowed = state == STATE_SHOW || (state == STATE_HIDE && canHide());
    if (state != _state && allowed) {
        _state = state;
        container->setVisible(state == STATE_SHOW);
    }
    // Done even if the state stays the same or the request was refused, as the scene may have
    // changed since the last call.
    btnHide->setDisable(!canHide());
}

void MorvaneFriendView::updataShowState() { setState(canHide() ? STATE_HIDE : STATE_SHOW); }

// --- Tabs --------------------------------------------------------------------------------------------------------

int32_t MorvaneFriendView::tabIndex() const { return tab->index(); }

void MorvaneFriendView::selectTab(int index) {
    // Tells `onTabClick` that this selection has already asked for the list, so that one click
    // doesn't load it twice.
    _ndRf = false;
    if (index == FRIENDS) onAddMsgRemove();
    // The old records go before the event is sent, so that rows of the previous tab aren't shown
    // under the new one while the answer is awaited. `setDataProvider` chooses the visible list
    // again when it comes.
    _friend.clear();
    const bool people = index == CLAN;
    (people ? list : fList)->setLength(0);
    list->setVisible(people);
    slider->setVisible(people);
    friendList->setVisible(!people);
    clearSearch();
    dispatchEvent(make<FriendEvent>(FriendEvent::SELECT, false, false, nullptr, index));
}

void MorvaneFriendView::updataData() { selectTab(tab->index()); }

void MorvaneFriendView::showHall() {
    tab->setSelectedIndex(HALL);
    selectTab(HALL);
    // Must follow `selectTab`, which clears the flag. The first click on the folded panel then
    // reloads the list, which may be old by that time.
    _ndRf = true;
}

/// Unfolds the panel. Reloads the list if the panel was folded, unless `selectTab` has just done so.
void MorvaneFriendView::onTabClick() {
    if (_state == STATE_HIDE && _ndRf) updataData();
    _ndRf = true;
    setState(STATE_SHOW);
}

// --- Lists -------------------------------------------------------------------------------------------------------

void MorvaneFriendView::setDataFlag(int32_t dataFlag) {
    // Holds for the next `setDataProvider` only, which sets it back to 0. `_isSearch` lasts
    // longer, since rows are still drawn after that; other flags leave it unchanged.
    _dataFlag = dataFlag;
    if (dataFlag == SEARCH_RESULT) _isSearch = true;
    if (dataFlag == LIST) _isSearch = false;
}

void MorvaneFriendView::setDataProvider(const Ref<PlayerBroadcastRe>& dataProvider) {
    if (!dataProvider) return;
    // Search results aren't kept here, so `cancelSearch` can return to the list that was shown
    // before them.
    if (_dataFlag == LIST) _dataProvider = dataProvider;
    _tp = dataProvider->tp;
    // An answer without a list leaves `_friend` as it was, which is empty if `selectTab` has just
    // run.
    if (!dataProvider->pis.none()) _friend = dataProvider->pis.items();
    // Stable, so players who compare equal keep the order in which they were received. The
    // player's own entry and the requests are inserted later, and so stay on top whatever their
    // values.
    std::ranges::stable_sort(_friend, before);
    tab->setSelectedIndex(tabOf(_tp));
    const bool people = _tp == DATA_HALL || _tp == DATA_LEGION;
    if (people) showPeople();
    else showFriends();
    list->setVisible(people);
    slider->setVisible(people);
    friendList->setVisible(!people);
    // Comes after `showFriends`, so requests aren't counted as friends: with 3 friends and 2
    // requests, the text says 3 while the list has 5 rows.
    if (_dataFlag == LIST && _tp == DATA_FREIDN) refreshMsg();
    showTexts();
    _dataFlag = 0;
}

void MorvaneFriendView::showPeople() {
    // Search results go without the own entry, as it need not match the text searched for.
    if (_tp == DATA_HALL && !_isSearch) _friend.insert(_friend.begin(), ownEntry());
    list->setLength(static_cast<int>(_friend.size()));
    txtFriendNum->setText("");
}

void MorvaneFriendView::showFriends() {
    const int count = static_cast<int>(_friend.size());
    fList->setLength(count);
    txtFriendNum->setText(lang(_tp == DATA_FREIDN ? "friendNums" : "blackNums", count, LIMIT));
}

void MorvaneFriendView::showTexts() {
    txtName->setText(tab->btnArr().at(static_cast<size_t>(tab->index()))->label());
    const std::string nobody = lang("noFinded");
    // Reads `_dataFlag`, so it has to run before `setDataProvider` resets it. When a search finds
    // somebody, only the "nobody found" text is removed; another message stays.
    if (_dataFlag == SEARCH_RESULT) {
        if (_friend.empty()) txtError->setText(nobody);
        else if (txtError->text() == nobody) txtError->setText("");
    } else {
        txtError->setText(_tp == DATA_LEGION && !_hasLeagon ? lang("noLegion") : "");
    }
}

/// The player's own entry, which comes first in the hall's list.
Ref<PlayerBroadcastInfo> MorvaneFriendView::ownEntry() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // The account and platform are set once, when the entry is made; the other fields are
    // refreshed on each call, so the same object can be put in the list again.
    if (!_self) {
        _self = make<PlayerBroadcastInfo>();
        _self->aid = make<UserID>();
        _self->aid->aid = player.account;
        _self->aid->pf = player.platform;
    }
    _self->n = player.name; // read each time, as a rename card changes it
    // Experience, not a level, because `onRow` tells the rows of the unsearched hall to read `l`
    // that way.
    _self->l = toInt32(player.exp);
    _self->iv = player.vipIntegral();
    _self->st = 1;
    _self->vl = player.vipLevel();
    _self->zd = player.teamName;
    _self->quality = player.vipAdvance();
    return _self;
}

void MorvaneFriendView::onRow(const Ref<BaseObject>& row, int index) {
    // `selectTab` clears `_friend` but resets the length of just one list, so the other can still
    // ask for rows that no longer have a record.
    if (index < 0 || index >= std::ssize(_friend)) return;
    row.as<MorvaneFriendItem>()->setData(_friend[static_cast<size_t>(index)], tab->index() == HALL && !_isSearch);
}

void MorvaneFriendView::setGpnr(const Ref<GPNR>& gpnr) {
    if (!gpnr) return;
    txtNumFriend->setText(GPNR::numStr(gpnr->fo));
    txtNumLeagon->setText(GPNR::numStr(gpnr->tmo));
}

// --- Searching ---------------------------------------------------------------------------------------------------

void MorvaneFriendView::onSearchTyped() {
    const bool empty = txtSearch->text().empty();
    btnClose->setVisible(!empty);
    if (empty) cancelSearch();
}

void MorvaneFriendView::onSearchKey(Event& event) {
    if (static_cast<KeyboardEvent&>(event).code == Keys::ENTER) search();
}

void MorvaneFriendView::search() {
    const std::string wanted = txtSearch->text();
    if (wanted.empty()) return cancelSearch();
    // Pressing Enter again on the same text sends nothing. `clearSearch` empties `_searchStr`,
    // after which the same name can be searched for once more.
    if (wanted == _searchStr) return;
    // Set before the event goes out, so that its listener can already read the text through
    // `searchStr`.
    _searchStr = wanted;
    dispatchEvent(make<FriendEvent>(FriendEvent::SEARCH, false, false, nullptr, tab->index()));
}

void MorvaneFriendView::cancelSearch() {
    // Showing the kept list selects the tab it belongs to, and `updataData` then asks for that
    // tab's list afresh. Without a search or a kept list, the current tab is reloaded. Either way,
    // `selectTab` empties the search field.
    if (std::exchange(_isSearch, false) && _dataProvider) {
        setDataFlag(LIST);
        setDataProvider(_dataProvider);
    }
    updataData();
}

void MorvaneFriendView::clearSearch() {
    txtSearch->setText("");
    _searchStr.clear();
    btnClose->setVisible(false);
    txtSearchT->setVisible(true);
}

// --- Friend requests ---------------------------------------------------------------------------------------------

void MorvaneFriendView::receiveAddMsg(const List<Ref<PlayerBroadcastInfo>>& list) {
    if (tab->index() != FRIENDS) return;
    // Kept for `refreshMsg`, which passes the same entries in again after a new friends' list has
    // replaced `_friend`. The parameter `list` hides the member of that name here.
    if (_msgPis.empty()) _msgPis = list.items();
    // Each request goes to the front, so A followed by B is shown as B, A. Those without an id, or
    // whose account is already shown, are left out, which makes repeated calls harmless to the
    // rows.
    for (const auto& request : list.items())
        if (request->aid && !checkhasMsg(request->aid->aid)) _friend.insert(_friend.begin(), request);
    fList->setLength(static_cast<int>(_friend.size()));
    fList->setIndex(0);
}

void MorvaneFriendView::refreshMsg() {
    if (!_msgPis.empty()) receiveAddMsg(List<Ref<PlayerBroadcastInfo>>::of(_msgPis));
}

bool MorvaneFriendView::checkhasMsg(const std::string& account) const {
    return std::ranges::any_of(_friend, [&](const auto& entry) { return entry->aid && entry->aid->aid == account; });
}

void MorvaneFriendView::removeMsg(const Ref<UserID>& aid) {
    // Erased from both, as a request left in `_msgPis` would return with the next friends' list.
    // Accounts are compared without the platform, and a friend's row with this account goes too.
    for (Entries* entries : {&_friend, &_msgPis})
        std::erase_if(*entries, [&](const auto& entry) { return entry->aid && entry->aid->aid == aid->aid; });
    fList->setLength(static_cast<int>(_friend.size()));
}

// --- The glow ----------------------------------------------------------------------------------------------------

void MorvaneFriendView::onAddedMe() { _glow->start(); }

void MorvaneFriendView::onAddMsgRemove() {
    _glow->stop();
    // The next glow gets its full 50 steps, even if this one was stopped at 30.
    _glowTicks = 0;
}

void MorvaneFriendView::destroy() {
    // The glow is stopped first, while the tab it lights up still exists.
    onAddMsgRemove();
    leaveParent();
    BaseObject::destroy();
}

} // namespace qm
