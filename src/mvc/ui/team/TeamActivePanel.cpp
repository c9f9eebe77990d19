/*
 * Fills the page with the clan's battles and a bar of activity points with flags for its levels.
 * Data comes in three ways: setUserData() brings the battles, refresh() reads the clan from the
 * open clan screen, and setAwardState() brings the state of the gifts. built() has to run first,
 * since placeFlags() sets the bar's total and stores its width, which placeOf() uses for flags and
 * pointer alike. The flags' tips are written once without that state and again when it arrives.
 */
#include "mvc/ui/team/TeamActivePanel.h"

#include "config/AwardVO.h"
#include "config/LanManager.h"
#include "config/team/TeamActiveGiftConfig.h"
#include "config/team/TeamActiveLevelConfig.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamGiftConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/TeamActiveToolTip.h"
#include "mvc/ui/team/TeamFigntEventItem.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Progress.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamActivePanel)

void TeamActivePanel::built() {
    BaseObject::built();
    tab->setLabels({lang("recentBattleScore"), lang("recentEvent")});
    tab->btnArr().back().as<DisplayObject>()->setVisible(false);
    btnFight->setLabel(lang("teamBattle"));
    btnFight->setVisible(false);
    list->setVisible(false);
    tab->setSelectedIndex(0);
    const std::pair<Ref<TextField>, const char*> captions[] = {{txtCurScoreT, "curbattleScore"},
                                                               {txtMaxScoreT, "bastWinTimes"},
                                                               {txtTeamActiveT, "teamActiveSeason"},
                                                               {txtEmpty, "teamBattleEmpty"}};
    for (const auto& [field, key] : captions) field->setText(lang(key));
    txtEmpty->setVisible(false);
    btnAward->setLabel(lang("getAward"));
    btnAward->clickHandler = guarded(this, [this] {
        awardNoShine();
        sendNotification(Names::SHOW_TEAM_AWARD_POPUP);
    });
    btnSpecialAward->setLabel(lang("specialAward"));
    btnSpecialAward->clickHandler = guarded(this, [this] {
        specialAwardNoShine();
        sendNotification(Names::SHOW_TEAM_SPECIAL_AWARD_POPUP);
    });
    awardNoShine();
    specialAwardNoShine();
    for (const Ref<BaseObject>& mark : {awardAlert, specialAwardAlert}) mark->setInteractiveEnable(false);

    fightList->renderHandler =
        guarded(this, [this](const Ref<BaseObject>& row, int index) { row->setUserData(_battles->tbs.at(index)); });
    fightList->setRenderClass(RenderClass::of<TeamFigntEventItem>());
    // No rows may be drawn until setUserData() has stored the battles, because the render handler
    // dereferences `_battles`.
    fightList->setLength(0);
    fightList->setSlider(slider);
    placeFlags();
}

/// Puts a flag for each level on the bar, at the activity points that the level requires. If there are more levels than
/// flags in the skin, the highest get none.
void TeamActivePanel::placeFlags() {
    // The levels must come in ascending order, since the last one becomes the bar's total. The
    // minimum of 1 keeps placeOf() from dividing by zero when there are no levels or the last
    // requires 0 points.
    const std::vector<int32_t> levels = TeamActiveLevelConfig::getAllActives();
    _barWidth = activeBar->width();
    activeBar->setTotal(levels.empty() ? 1 : std::max(levels.back(), 1));
    for (const Ref<TextButton>& flag :
         {activePointer0, activePointer1, activePointer2, activePointer3, activePointer4}) {
        const size_t level = _flags.size();
        if (level == levels.size()) break;
        flag->setLabel(toText(level + 1));
        flag->setX(placeOf(levels[level]));
        _flags.push_back(flag);
    }
    showGifts();
}
// Turns points into a share of the bar's width, cut to the range 0 to 1. With a total of 600 and a
// width of 300, 150 points lie 75 to the right of the bar's x, and 900 points lie at its end.
double TeamActivePanel::placeOf(int32_t active) const {
    return activeBar->x() + _barWidth * std::clamp(active / activeBar->total(), 0.0, 1.0);
}

// --- Battles -----------------------------------------------------------------------------------------------------

void TeamActivePanel::setUserData(const Value& battles) {
    BaseObject::setUserData(battles);
    _battles = battles.as<TBtls>();
    if (!_battles) return;
    fightList->setLength(_battles->tbs.size());
    txtEmpty->setVisible(_battles->tbs.empty());
    txtCurScore->setText(lang("comboo2", _battles->wc, _battles->fwc));
    txtMaxScore->setText(lang("comboo2", _battles->mWc, _battles->mFWc));
    refresh();
}

// --- Activity ----------------------------------------------------------------------------------------------------

void TeamActivePanel::refresh() {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    // An empty record stands in when the screen or its detail is missing, so the lines below need
    // no null checks.
    const Ref<TIfR> clan = screen && screen->teamDetail() ? screen->teamDetail() : make<TIfR>();
    if (screen && screen->teamInfo())
        txtMyActive->setText(lang("myActive", screen->teamInfo()->das, TeamConfig::memberDailyActiveLimit()));

    std::string season;
    if (clan->sid > 0)
        season = lang("teamSeasonTime", DateUtil::formatTime(clan->st, 1), DateUtil::formatTime(clan->et, 1));
    if (clan->sid > 0 && QMGameEngine::getServerTime() > clan->et) season += lang("teamSeasonOver");
    txtTime->setText(season);

    txtTeamActive->setText(toText(clan->tas));
    activeBar->setValue(std::min<double>(clan->tas, activeBar->total()));
    // Today's points are taken off the total and a full day's limit is added. With 500 points in
    // all, 30 of them from today, and a limit of 200, the reach is 670. It stays the same while
    // points come in during the day, as both counts grow together.
    const int32_t reach = clan->tas - clan->das + TeamConfig::teamDailyActiveLimit();
    activeBarPointer->setX(placeOf(reach) - activeBarPointer->width() / 2);
    activeBarPointer->setTip(Ref<IToolTip>(&MailToolTip::instance()), lang("activeLimitTip", reach));
}

void TeamActivePanel::setAwardState(const Ref<GfSpIfR>& gifts) {
    // Stored before showGifts(), which reads it through giftsOf(). `gifts` must not be null, as
    // its fields are read below.
    _gifts = gifts;
    showGifts();
    specialAwardAlert->setVisible(gifts->it);
    awardAlert->setVisible(gifts->im);
}

void TeamActivePanel::showGifts() {
    for (size_t i = 0; i < _flags.size(); ++i)
        _flags[i]->setTip(Ref<IToolTip>(&TeamActiveToolTip::instance()), giftsOf(toInt32(i) + 1));
}

// Levels count from 1. Normal gifts of every level up to `lv` are marked as taken: with `lv` 2,
// those of levels 1 and 2 get the mark and those of level 3 don't. The mark is empty while
// `_gifts` is null, and the special gift's line has none in any case.
std::string TeamActivePanel::giftsOf(int32_t level) const {
    std::string lines = lang("teamActive", TeamActiveLevelConfig::getActiveByLv(level));
    const std::string taken = _gifts && level <= _gifts->lv ? lang("ylq") : "";
    for (const Ref<TeamActiveGiftVO>& row : TeamActiveGiftConfig::getNormalAwardByLv(level))
        lines += "\n" + lang("awardsTip", AwardVO(row->gift).nameNumTimeStr()) + " " + taken + "\n" +
                 lang("identityTip", TeamMemberIdentityConfig::getIdentityName(row->idt));
    if (const Ref<TeamGiftVO> special = TeamGiftConfig::getSpecialAwardByLv(level))
        lines += "\n" + lang("specialAwardsTip", AwardVO(special->gift).nameNumTimeStr());
    return lines;
}

} // namespace qm
