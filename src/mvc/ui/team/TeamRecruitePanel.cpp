/*
 * Keeps the received notices in `_all` and the sorted selection on display in `_shown`. Search and
 * filter each build a new selection and pass it to show(), which sorts it and returns to the first
 * page. The list calls onRow() to fill a row, and there the row takes over the panel's state, so a
 * change of that state needs a refresh of the list. Both vectors refer to the same notices.
 */
#include "mvc/ui/team/TeamRecruitePanel.h"

#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/searchField.h"
#include "mvc/ui/team/TeamRecruiteItem.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(TeamRecruitePanel)

void TeamRecruitePanel::built() {
    BaseObject::built();
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {btnName, "team"}, {btnCondition, "applyCondition"}, {btnSlogan, "recruitSlogan"}, {btnMember, "teamMember"}};
    for (const auto& [head, key] : heads) {
        head->setLabel(lang(key));
        head->setInteractiveEnable(false);
    }
    btnOper->setInteractiveEnable(false);

    list->renderHandler = bind(this, &TeamRecruitePanel::onRow);
    list->setRenderClass(RenderClass::of<TeamRecruiteItem>());
    list->setLength(0);
    // The number is handed to turn() as the count of pages to move.
    btnNextPage->clickHandler = {bind(this, &TeamRecruitePanel::turn), 1};
    btnPrevPage->clickHandler = {bind(this, &TeamRecruitePanel::turn), -1};
    txtEmpty->setVisible(false);
    showPage();

    openSearch(txtSearch, btnSearch, bind(this, &TeamRecruitePanel::onSearch));
    btnSearch->setTip(Ref<IToolTip>(&ChangeTip::instance()), lang("teamSearchTip"));
    btnEligible->setLabel(lang("enableCondition"));
    btnEligible->toggle = true;
    btnEligible->clickHandler = bind(this, &TeamRecruitePanel::onEligible);

    btnAuction->setLabel(lang("rankAuction"));
    btnAuction->setVisible(false); // places in the list aren't sold
    const struct {
        Ref<TextButton> button;
        const char *key, *opens;
    } doors[] = {{btnMyApply, "myApply", Names::SHOW_TEAM_MY_APPLY_POPUP},
                 {btnApplyManage, "teamManageApply", Names::SHOW_TEAM_APPLY_MANAGE_POPUP},
                 {btnRecruit, "pushlishRecruit", Names::SHOW_TEAM_RECRUITE_POPUP}};
    for (const auto& door : doors) {
        door.button->setLabel(lang(door.key));
        // The lambda copies the name's pointer, because `doors` is gone by the time of a click.
        door.button->clickHandler = guarded(this, [opens = door.opens] { sendNotification(opens); });
        // Hidden until setTeamPlayer() and setHasTeam() tell what the player may do.
        door.button->setVisible(false);
    }
}

int32_t TeamRecruitePanel::rows() const { return toInt32(list->items.size()); }

// --- Who looks at it ---------------------------------------------------------------------------------------------

void TeamRecruitePanel::setTeamPlayer(const Ref<TpIfR>& player) {
    _player = player;
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    // Without the clan screen there is nobody to ask for rights, so the buttons stay as they are.
    // The player is stored all the same, since onRow() needs his clan's id.
    if (!screen) return;
    btnApplyManage->setVisible(screen->hasRight(TeamDutyConfig::RIGHT_APPLY));
    btnRecruit->setVisible(screen->hasRight(TeamDutyConfig::RIGHT_RECRUIT));
}

void TeamRecruitePanel::setHasTeam(bool has) {
    _hasTeam = has;
    btnMyApply->setVisible(!has);
    btnEligible->setVisible(!has);
    btnOper->setLabel(has ? lang("lastTimeT") : "");
    list->refresh();
}

void TeamRecruitePanel::applyFull(bool full) {
    _applyFull = full;
    list->refresh();
}

void TeamRecruitePanel::markApplied(int32_t teamId, bool applied) {
    // Changing the notices through `_all` is enough, as `_shown` holds references to the same
    // objects. The refresh makes the rows read them again.
    for (const Ref<RcutIf>& notice : _all)
        if (notice->tid == teamId) notice->iapy = applied;
    list->refresh();
}

// --- What shows --------------------------------------------------------------------------------------------------

void TeamRecruitePanel::setUserData(const Value& notices) {
    BaseObject::setUserData(notices);
    _all = listFrom<RcutIf>(notices).items();
    // New notices are all shown at first, whatever the search field contains.
    show(_all);
}

void TeamRecruitePanel::show(Notices notices) {
    // `notices` is a copy, so sorting leaves the order of `_all` untouched. Notices with equal
    // keys keep their order.
    std::ranges::stable_sort(notices, {}, &RcutIf::st);
    _shown = std::move(notices);
    _first = 0;
    // Tells apart two reasons for an empty list: no clan recruits at all, or none is left after
    // search or filter.
    txtEmpty->setText(lang(_all.empty() ? "teamRecruitEmpty" : "teamListEmpty"));
    txtEmpty->setVisible(_shown.empty());
    list->setLength(toInt32(_shown.size()));
    showPage();
}

void TeamRecruitePanel::onRow(const Ref<TeamRecruiteItem>& row, int index) {
    row->applyfull = _applyFull;
    row->hasTeam = _hasTeam;
    row->selfTeamId = _player ? _player->tid : 0;
    row->setUserData(_shown.at(static_cast<size_t>(index)));
}

void TeamRecruitePanel::showPage() {
    list->setIndex(_first);
    // Rounds up: 23 notices on pages of 10 rows give (23 + 9) / 10 = 3 pages, and `_first` = 20 is
    // page 3. An empty list shows "1/1". The list must have at least one row, because the row
    // count is the divisor.
    const int32_t page = rows(), pages = (toInt32(_shown.size()) + page - 1) / page;
    txtPage->setText(toText(_first / page + 1) + "/" + toText(std::max(pages, 1)));
}

void TeamRecruitePanel::turn(int32_t pages) {
    // With 23 notices and 10 rows, going on from 20 gives 30, which is past the end, so the page
    // stays. Going back from 0 gives -10, which becomes 0.
    const int32_t first = std::max(_first + pages * rows(), 0);
    if (first < toInt32(_shown.size())) _first = first;
    showPage();
}

void TeamRecruitePanel::onSearch() {
    // Every name contains the empty string, so an empty field brings all notices back.
    // onEligible() relies on this when the filter is switched off.
    const std::string wanted = txtSearch->text();
    Notices found;
    std::ranges::copy_if(_all, std::back_inserter(found),
                         [&](const Ref<RcutIf>& notice) { return notice->na.find(wanted) != std::string::npos; });
    // Must be worked out before `found` is moved away.
    const bool none = found.empty() && !wanted.empty();
    show(std::move(found));
    if (none) showToast("searchTeamError");
}

/// Shows only clans whose conditions the player meets, or again all that match the search. The button toggles only
/// after this handler, so `selected()` still returns the old state.
void TeamRecruitePanel::onEligible() {
    if (btnEligible->selected()) return onSearch();
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const int32_t ladder = LadderVO::getLevel(player.ladderPoint, player.ladderTop);
    Notices open;
    // Starts from `_shown`, not `_all`, so the filter narrows the result of a search. A clan stays
    // only if the player meets all three conditions; equal values suffice.
    std::ranges::copy_if(_shown, std::back_inserter(open), [&](const Ref<RcutIf>& notice) {
        return player.level >= notice->lv && player.vipAdvance() >= notice->vq && ladder >= notice->llv;
    });
    show(std::move(open));
}

} // namespace qm
