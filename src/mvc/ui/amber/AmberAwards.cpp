/*
 * Fills the gift panels of the membership window from the configuration and wires their claim
 * buttons. The data given to a panel picks a row; `show` draws the row's first two awards and
 * keeps all of them in `awards_`, and a click passes these with `gainType_` to the open AmberView.
 * Both fields therefore have to describe the same gift by the time the player can click.
 * Membership is read when a panel is filled, so a later change shows only once the panel is filled
 * again.
 */
#include "mvc/ui/amber/AmberAwards.h"

#include "config/AmberConfig.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/amber/AmberView.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/Slice.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(AmberAwardItem)
RECORD_TABLE(AmberDailyAwardItem)
RECORD_TABLE(AmberLevelUpAwardItem)
RECORD_TABLE(FresherAwardView)
RECORD_TABLE(AmberDailyItem)
RECORD_TABLE(AmberDailyAwardView)

using places::SCALE;

namespace {

/// The player's membership. If the platform hasn't reported any, the player counts as a non-member.
AmberCrestVO membership() {
    const Ref<AmberCrestVO> crest = QMGameEngine::s().chaPlayer->amberCrest;
    return crest ? *crest : AmberCrestVO();
}
} // namespace

// --- What all have -----------------------------------------------------------------------------------------------

void AmberAwardItem::showOne(const Ref<PicContainer>& picture, const Ref<TextField>& text, const AwardItem& award) {
    const PropConfig& goods = PropConfig::instance();
    const int32_t id = toInt32(award.id);
    picture->fitToBg = picture->keepScale = true;
    picture->setUrl(goods.getAwardPic(id), goods.getAwardPic_backup(id));
    // An award with a count of 5 ends in "x5". The cut comes last because it works on the text
    // that the field already holds.
    text->setText(goods.getAwardName(id) + "x" + award.num);
    TextFieldUtil::truncateToFit(text);
}

// The whole list is kept although only two awards are drawn here: a claim passes on every award,
// and FresherAwardView draws the third and fourth from `awards_`. Places without an award are left
// as they are.
void AmberAwardItem::show(const std::vector<AwardItem>& awards) {
    awards_ = awards;
    if (!awards.empty()) showOne(reward0, txtAward0, awards[0]);
    if (awards.size() > 1) showOne(reward1, txtAward1, awards[1]);
}

// Both buttons share one place, so exactly one may be visible. `btnNoRight` takes its position
// from `btnGet` and doesn't react to the pointer.
void AmberAwardItem::allow(const Ref<Button>& btnGet, const Ref<Button>& btnNoRight, bool may) {
    btnGet->setVisible(may);
    btnNoRight->setVisible(!may);
    btnNoRight->setInteractiveEnable(false);
    btnNoRight->setPosition(btnGet->x(), btnGet->y());
}

// The handler reads `gainType_` and `awards_` at the click, not when it is attached. That is why
// `built` can call this before `setUserData` has chosen the gift. While no AmberView is open, a
// click does nothing.
void AmberAwardItem::claims(const Ref<Button>& btnGet) {
    btnGet->clickHandler = guarded(this, [this] {
        if (const Ref<AmberView> view = UIManager::instance().amberView) view->getAward(gainType_, awards_);
    });
}

// --- Each day ----------------------------------------------------------------------------------------------------

void AmberDailyAwardItem::built() {
    BaseObject::built();
    btnSeeAll->clickHandler = Function<void()>([] { sendNotification(Names::SHOW_AMBER_DAILY_VIEW); });
    claims(btnGet);
}

void AmberDailyAwardItem::setUserData(const Value& kind) {
    AmberAwardItem::setUserData(kind);
    const AmberCrestVO crest = membership();
    // A kind other than YEARLY counts as the daily gift.
    const bool yearly = kind.toInt32() == YEARLY, may = yearly ? crest.isYear : crest.isAmber;
    title->setIndex(yearly ? 1 : 0);
    gainType_ = yearly ? AmberView::YEAR : AmberView::DAILY;
    allow(btnGet, btnNoRight, may);
    btnSeeAll->setVisible(!yearly && may);
    const auto rows = yearly ? AmberConfig::getYearAward() : AmberConfig::getDailyAward();
    // This has to come before `rows.size() - 1` below, which would wrap round to a huge index for
    // an empty table.
    if (rows.empty()) return;
    constexpr int32_t highest = 6;
    // Levels count from 1 and rows from 0, so a member of level 3 gets row 2. Level 0 gives -1,
    // which is raised to 0; level 9 gives 8, which is lowered to 6. If the table has only 5 rows,
    // the next step lowers 6 to 4, the last row. The yearly gift and non-members use row 0.
    const int32_t level = yearly || !may ? 0 : std::clamp(crest.level - 1, 0, highest);
    show(rows[std::min(static_cast<size_t>(level), rows.size() - 1)]->awards());
}

// --- By level ----------------------------------------------------------------------------------------------------

void AmberLevelUpAwardItem::built() {
    BaseObject::built();
    gainType_ = AmberView::LEVEL_UP;
    iconLevel->fitToBg = iconLevel->keepScale = true;
    claims(btnGet);
}

void AmberLevelUpAwardItem::setUserData(const Value& data) {
    AmberAwardItem::setUserData(data);
    const auto row = data.as<AmberAwardVO>();
    if (!row) return;
    txtLevel->setText(text("lvl_" + toText(row->level)));
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(row->level)));
    // Both conditions count: the gift for level 10 stays closed to a member of level 9, and to a
    // non-member of any level.
    allow(btnGet, btnNoRight, membership().isAmber && QMGameEngine::s().chaPlayer->level >= row->level);
    show(row->awards());
}

// --- New members -------------------------------------------------------------------------------------------------

void FresherAwardView::showAward() {
    const bool member = membership().isAmber;
    gainType_ = AmberView::FRESHER;
    allow(btnGet, btnNoRight, member);
    title->setIndex(member ? 0 : 1);
    const auto rows = AmberConfig::getFresherAward();
    if (rows.empty()) return;
    show(rows.front()->awards());
    // `show` has just set `awards_` and drawn its first two entries, so these lines must follow
    // it.
    if (awards_.size() > 2) showOne(reward2, txtAward2, awards_[2]);
    if (awards_.size() > 3) showOne(reward3, txtAward3, awards_[3]);
    claims(btnGet);
}

// --- All levels --------------------------------------------------------------------------------------------------

void AmberDailyItem::setUserData(const Value& data) {
    AmberAwardItem::setUserData(data);
    const auto row = data.as<AmberAwardVO>();
    if (!row) return;
    iconLevel->fitToBg = iconLevel->keepScale = true;
    // The temporary crest only supplies the picture for the row's level, which needn't be the
    // player's own.
    if (const auto icon = AmberCrestVO(1, row->level).icon()) iconLevel->addBmp(icon);
    show(row->awards());
}

void AmberDailyAwardView::built() {
    BaseObject::built();
    // Before scaling, the window is 404 high and a row 101, so four rows fit exactly.
    list->setRender(RenderClass::of<AmberDailyItem>(), 1, Rect{0, 0, 562 * SCALE, 404 * SCALE}, toInt32(562 * SCALE),
                    toInt32(101 * SCALE));
    list->setUserData(List<Ref<AmberAwardVO>>::of(AmberConfig::getDailyAward()));
    btnClose->clickHandler = Function<void()>([] { sendNotification(Names::DISPOSE_AMBER_DAILY_VIEW); });
}

} // namespace qm
