/*
 * Filters and sorts the clan's members and decides which rows the player may manage. New data, the
 * offline button and `managerMember` lead to `showMembers`, which copies the wanted members into a
 * new list and then calls `sort`. A click on a header goes straight to `sort` and reorders the
 * list on display. The state of the order is `_column` together with the selected state of that
 * column's header. The rights come from the clan screen in `setTeamPlayer` and are read when a row
 * is drawn, so they must be set before the rows are.
 */
#include "mvc/ui/team/TeamPlayerPanel.h"

#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/TeamPlayerItem2.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerPanel)

namespace {

// The order must match the array in `header`; `COLUMNS` is their number.
enum Column { LEVEL, POST, IDENTITY, ACTIVE, LAST_SEEN, COLUMNS };
constexpr int32_t ONLINE = -1;

/// Compares two members by a column. Returns more than 0 if `a` ranks higher.
int32_t lead(Column column, const MIf& a, const MIf& b) {
    switch (column) {
    case LEVEL: return a.l - b.l;
    // Gives 1 if `a` alone outranks `b`, -1 in the opposite case and 0 for equal ranks, without
    // relying on the order of the post numbers.
    case POST: return TeamDutyConfig::isHighRank(a.lv, b.lv) - TeamDutyConfig::isHighRank(b.lv, a.lv);
    case IDENTITY: return a.idt - b.idt;
    case ACTIVE: return a.das - b.das;
    // Fewer days away rank higher: online (-1) against 3 days gives 3 - (-1) = 4, so the online
    // member leads.
    default: return b.dn - a.dn;
    }
}

bool before(Column column, bool fromTop, const MIf& a, const MIf& b) {
    // Members online come first whichever way the column is sorted, except in the column for the
    // last visit, where `dn` itself is compared.
    if (column != LAST_SEEN && (a.dn == ONLINE) != (b.dn == ONLINE)) return a.dn == ONLINE;
    if (const int32_t by = lead(column, a, b)) return fromTop ? by > 0 : by < 0;
    // Ties need a fixed order. Equal `dn` falls back to the post, highest first; the nested call
    // can't recurse again, as its column is `POST`. What is still equal goes by name, descending,
    // and identical names give false both ways, as a sort's comparison requires.
    return column == LAST_SEEN ? before(POST, true, a, b) : a.n > b.n;
}

} // namespace

void TeamPlayerPanel::built() {
    TeamPlayerListBase::built();
    const std::pair<Ref<TextButton>, const char*> labels[] = {
        {btnLevel, "levelTitle"},
        {btnName, "nick_ame"},
        {btnPost, "post"},
        {btnActive, "todayActiveT"},
        {btnActiveLevel, "identity"},
        {btnOnline, "onlineTitle"},
        {btnOper, "operation"},
        {btnActiveRule, "indentityRule"},
        {btnPostRule, "postRule"},
        {btnShowOffline, "showOffline"},
    };
    for (const auto& [button, key] : labels) button->setLabel(lang(key));
    for (int column = 0; column < COLUMNS; ++column) {
        header(column)->toggle = true;
        header(column)->clickHandler = {bind(this, &TeamPlayerPanel::onHeader), column};
    }
    // These two headers have no column to sort by, and the arrow lies over a header, whose clicks
    // it mustn't take.
    for (const Ref<BaseObject>& still : {Ref<BaseObject>(btnName), Ref<BaseObject>(btnOper), rankArrow})
        still->setInteractiveEnable(false);
    // Kept because `sort` moves the arrow and needs its original height as the base.
    _arrowY = rankArrow->y();
    rankArrow->setVisible(false);
    btnShowOffline->toggle = true;
    btnShowOffline->setSelected(true);
    btnShowOffline->clickHandler = bind(this, &TeamPlayerPanel::onShowOffline);

    const auto opens = [this](const char* name) { return guarded(this, [name] { sendNotification(name); }); };
    btnPostRule->clickHandler = opens(Names::SHOW_TEAM_POST_RULE_POPUP);
    btnActiveRule->clickHandler = opens(Names::SHOW_TEAM_ACTIVE_RULE_POPUP);

    list->renderHandler = bind(this, &TeamPlayerPanel::onRow);
    list->setRenderClass(RenderClass::of<TeamPlayerItem2>());
    // Gives `sort` an empty list to work on if a header is clicked before the first data arrive.
    show(List<Ref<MIf>>::of());
}

void TeamPlayerPanel::setTeamPlayer(const Ref<TpIfR>& player) {
    TeamPlayerListBase::setTeamPlayer(player);
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    _memberRight = screen->hasRight(TeamDutyConfig::RIGHT_MEMBER);
    _assignRight = screen->hasRight(TeamDutyConfig::RIGHT_ASSIGN);
    // Replaces the base class's choice, which went by the post alone; without a clan screen that
    // choice stands.
    btnDismiss->setVisible(screen->hasRight(TeamDutyConfig::RIGHT_DISMISS));
}

// --- Who shows ---------------------------------------------------------------------------------------------------

void TeamPlayerPanel::setUserData(const Value& detail) {
    TeamPlayerListBase::setUserData(detail);
    // The base class has just put the detail's own list on display. `showMembers` replaces it with
    // a copy, so that sorting doesn't reorder the clan's data.
    if (_detail && _detail->tid > 0) showMembers(btnShowOffline->selected());
}

void TeamPlayerPanel::onRow(const Ref<TeamPlayerItem2>& row, int index) {
    const Ref<MIf> member = _shown.at(index);
    row->setUserData(member);
    // The right to manage members counts just for those the player outranks, while the right to
    // assign gifts opens each row.
    row->setHasMemberRight((_memberRight && _player && TeamDutyConfig::isHighRank(_player->lv, member->lv)) ||
                           _assignRight);
}

/// Shows or hides offline members. The button toggles only after this handler, so `selected()` still returns the old
/// state.
void TeamPlayerPanel::onShowOffline() {
    if (_detail) showMembers(!btnShowOffline->selected());
}

void TeamPlayerPanel::showMembers(bool withOffline) {
    auto members = List<Ref<MIf>>::of();
    for (const Ref<MIf>& member : _detail->pIfs.items())
        if (withOffline || member->dn == ONLINE) members.push(member);
    show(members);
    sort();
}

// --- Their order -------------------------------------------------------------------------------------------------

Ref<TextButton> TeamPlayerPanel::header(int column) const {
    return std::array{btnLevel, btnPost, btnActiveLevel, btnActive, btnOnline}.at(static_cast<size_t>(column));
}

void TeamPlayerPanel::onHeader(int column) {
    _column = column;
    // Clears the other headers, so that returning to one of them later starts from the top again.
    for (int other = 0; other < COLUMNS; ++other)
        if (other != column) header(other)->setSelected(false);
    sort();
}

/// Sorts by the header that was clicked last, whose `selected()` decides the order. A header toggles only after its
/// click handler. The first call by `showMembers` after a click therefore reverses the order, and the arrow with it.
void TeamPlayerPanel::sort() {
    const Ref<TextButton> by = header(_column);
    // On a first click the header is still unselected, so the highest come first; on the second it
    // is selected, and the lowest do.
    const bool fromTop = !by->selected();
    _shown.sort(
        [&](const Ref<MIf>& a, const Ref<MIf>& b) { return before(static_cast<Column>(_column), fromTop, *a, *b); });
    rankArrow->setVisible(true);
    rankArrow->setX(by->x() + by->width() - rankArrow->width());
    rankArrow->setScaleY(fromTop ? 1 : -1);
    // A scale of -1 flips the arrow upwards from its origin, so it moves down by its height to
    // cover the same place: from y 10 with height 8 to y 18.
    rankArrow->setY(fromTop ? _arrowY : _arrowY + rankArrow->height());
    // Set again after sorting, so that the rows are drawn in the new order.
    list->setLength(_shown.size());
}

// --- What an operation has changed -------------------------------------------------------------------------------

void TeamPlayerPanel::managerMember(const Ref<UserID>& uid, int32_t oper) {
    if (!_detail) return;
    const int32_t leader = TeamDutyConfig::maxPost();
    for (const Ref<MIf>& member : _detail->pIfs.items()) {
        if (!member->uid) continue;
        if (member->uid->aid == uid->aid) {
            if (oper == MbMg::FIRE) _detail->pIfs.remove(member);
            else member->lv = oper;
        } else if (oper == leader && member->uid->aid == QMGameEngine::s().chaPlayer->account) {
            // Handing over the leadership changes two rows: the member gets the top post, and the
            // player's own row drops to the lowest.
            member->lv = TeamDutyConfig::minPost();
        }
    }
    if (oper == leader && _player) {
        _player->lv = TeamDutyConfig::minPost();
        // Reads the rights anew before `setUserData` draws the rows that depend on them.
        setTeamPlayer(_player);
    }
    setUserData(_detail);
}

} // namespace qm
