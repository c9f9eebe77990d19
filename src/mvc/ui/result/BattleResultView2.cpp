/*
 * Fills the result panel of a ladder match from the player's own row and the rows of both sides.
 * `built` sets captions, fonts and handlers once; `showLadderResult` then stores the data and
 * gives each list its length, and the lists fetch their rows by index through `onRow0` and
 * `onRow1`. Each row loads its record first and marks its honours second. The gains are drawn as
 * bars divided into parts. A click on a row's friend button only sends an event upwards, which is
 * answered outside the panel.
 */
#include "mvc/ui/result/BattleResultView2.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/ServerConfig.h"
#include "config/ZServerConfig.h"
#include "constants/ClassConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/result/LevelUpView.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Timer.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

RECORD_TABLE(MulColorBar)
RECORD_TABLE(BattleResultItem2)
RECORD_TABLE(BattleResultView2)

static std::string withSign(int32_t number) { return (number < 0 ? "" : "+") + toText(number); }

// --- A number in parts -------------------------------------------------------------------------------------------

void MulColorBar::setNum(int32_t num0, int32_t num1, int32_t num2, int32_t num3, int32_t num4, int32_t num5,
                         int32_t total) {
    constexpr uint32_t good = 0x00FF00, bad = 0xFF0000;
    // Leaves a margin of 2 at either end, which is why the first part starts at x = 2.
    const double usable = bg->width() - 4;
    const std::tuple<const Ref<BaseObject>&, const Ref<TextField>&, int32_t> parts[] = {
        {bar0, txt0, num0}, {bar1, txt1, num1}, {bar2, txt2, num2},
        {bar3, txt3, num3}, {bar4, txt4, num4}, {bar5, txt5, num5}};
    double x = 2;
    for (const auto& [bar, label, number] : parts) {
        // Each part gets its share of the total: with 200 usable, 100 and 50 of 150 become about
        // 133 and 67. The parts fill the bar exactly only if they share one sign and add up to
        // `total`. A total of 0 is caught before the division and gives parts without length.
        const double length = total == 0 ? 0 : std::abs(usable * number / total);
        bar->setX(x);
        bar->setWidth(length);
        label->setText(number == 0 ? "" : withSign(number));
        // Centres the number on its part; the text must be set before, since its width is read
        // here.
        label->setX(x + (length - label->width()) / 2);
        x += length;
    }
    txtTotal->setText(withSign(total));
    // Zero counts as a gain and shows as a green "+0".
    txtTotal->setColour(total >= 0 ? good : bad);
}

// The number is both part and total, so its part fills the whole bar: for -15, usable * -15 / -15
// is the full length. A gain uses the fourth part and a loss the second; 0 leaves the bar empty.
void MulColorBar::setOneNum(int32_t n) {
    if (n >= 0) setNum(0, 0, 0, n, 0, 0, n);
    else setNum(0, n, 0, 0, 0, 0, n);
}

// --- A row -------------------------------------------------------------------------------------------------------

void BattleResultItem2::built() {
    BaseObject::built();
    for (const Ref<PicContainer>& icon : {iconVip, iconLadder, iconLevel}) {
        icon->fitToBg = icon->keepScale = true;
        icon->setGap(0);
    }
    btnAddFriend->clickHandler = bind(this, &BattleResultItem2::onAddFriend);
    // Created here because it is not among the recorded fields. It must exist before `clear`,
    // which wipes its drawing and its tip.
    teamArea_ = make<BaseObject>();
    add(teamArea_);
    clear();
}

// Brings the row back to its empty look. `setUserData` runs this before each record, so an icon,
// mark or tip that the new record does not set cannot remain from the previous one.
void BattleResultItem2::clear() {
    bg->setVisible(false);
    for (const Ref<TextField>& field : {txtRank, txtName, txtTeam, txtKill, txtDead, txtAssist}) field->setText("");
    for (const Ref<PicContainer>& icon : {iconVip, iconLadder, iconLevel}) icon->clear();
    for (const Ref<BaseObject>& mark : {iconMVP, iconACE, iconTLS}) mark->setVisible(false);
    btnAddFriend->setVisible(false);
    teamArea_->graphics().clear();
    teamArea_->setTip({});
}

/// The player's name and, in brackets, the server's.
static std::string nameOf(const PlayerName& player) {
    // The result is set as markup, so both names are escaped; otherwise a "<" in a player's name
    // would be read as the start of a tag.
    return escapeMarkup(player.n) + "<font color='#6CA157'>[" +
           escapeMarkup(ZServerConfig::bareServerName(player.sid)) + "]</font>";
}

void BattleResultItem2::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    clear();
    // Stored even if it is null or marked empty, so that `setTitle` and `resultVo` go by the
    // newest record. In both cases the row stays as `clear` left it.
    result_ = record.as<BattleResultVo>();
    if (!result_ || result_->isNull) return;
    const BattleResultVo& row = *result_;
    // Only the player's own row has the background. The row holds its id as text, hence the
    // conversion.
    bg->setVisible(row.bid == toText(QMGameEngine::s().chaPlayer->bID));
    txtRank->setText(toText(row.top));
    if (row.selfName) txtName->setMarkup(nameOf(*row.selfName));
    showTeam(row.teamname);
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(LevelInfo::getLevelFromExp(row.totalExp))));
    if (row.ladderResult) showLadder(row);
}

void BattleResultItem2::showTeam(const std::string& team) {
    txtTeam->setText(team);
    TextFieldUtil::truncateToFit(txtTeam);
    // The dots are the sign that the name was shortened. A name that fits needs no tip, so the
    // area stays empty.
    if (txtTeam->text().find("...") == std::string::npos) return;
    Graphics& area = teamArea_->graphics();
    area.fill(0, 0);
    // Covers exactly the text field, which gives the area an extent on which the tip can appear.
    area.rect({txtTeam->x(), txtTeam->y(), txtTeam->width(), txtTeam->height()});
    teamArea_->setTip(Ref(&MailToolTip::instance()), team);
}

void BattleResultItem2::showLadder(const BattleResultVo& row) {
    const LadderResultVO& ladder = *row.ladderResult;
    // The level comes from the score after the match: 1200 before and a change of -15 give 1185.
    const int32_t level = LadderVO::getLevel(ladder.preLadderScore + ladder.deltaLadderScore, ladder.rank);
    // The table is keyed by the level as text. A level it does not contain leaves the icon empty.
    if (const Ref<LadderVO> entry = LadderConfig::s().levels.getValue(toText(level)))
        iconLadder->setUrl(entry->level4Image(), entry->level4Image_backup());
    if (row.vipLevel > 0)
        if (const Ref<Clip> icon = VipVO::getVipChatIcon(row.vipLevel, row.vipQuality)) iconVip->addSimpleIcon(icon);
    // Offered only for somebody else whose user id is known and whose account belongs to the same
    // state server as the player's.
    btnAddFriend->setVisible(ladder.userId && row.bid != ZNetManager::instance().selfBroadcastID() &&
                             ServerConfig::getStateServerId(ladder.userId->aid) == ZServerConfig::stateServerId());
    txtKill->setText(toText(row.killCount));
    txtDead->setText(toText(row.deathCount));
}

// To be called after `setUserData`, which sets the record to compare with and hides the marks. A
// row without a name returns early and so keeps them hidden; an honour that nobody holds is null
// and matches no row.
void BattleResultItem2::setTitle(const Ref<PlayerName>& mvp, const Ref<PlayerName>& ace, const Ref<PlayerName>& tls) {
    if (!result_ || !result_->selfName) return;
    const PlayerName& own = *result_->selfName;
    // Name and server must both agree, because the name alone may occur on two servers.
    const auto isOwn = [&](const Ref<PlayerName>& name) { return name && name->sid == own.sid && name->n == own.n; };
    iconMVP->setVisible(isOwn(mvp));
    iconACE->setVisible(isOwn(ace));
    iconTLS->setVisible(isOwn(tls));
}

void BattleResultItem2::onAddFriend() {
    // The event bubbles, so a listener on the whole panel receives it from whichever row was
    // clicked.
    const auto event = make<LadderEvent>(LadderEvent::LADDER_ADD_FRIEND, true);
    event->result = result_;
    dispatchEvent(event);
}

// --- The panel ---------------------------------------------------------------------------------------------------

BattleResultView2::BattleResultView2() : BaseObject("ui.BattleResultPanel", true, true) { widthConst = true; }

double BattleResultView2::width() const { return 899; }

void BattleResultView2::built() {
    BaseObject::built();
    const std::pair<Ref<TextField>, const char*> captions[] = {{txtBar0, "ttjifen"},      {txtBar1, "gold_curgame"},
                                                               {txtBar2, "exp_curgame"},  {txtBonusBase, "base_bonus"},
                                                               {txtBonusVip, ""},         {txtBonusRandom, "vip_bonus"},
                                                               {txtBonusRank, ""},        {txtBonusBuff, "card_bonus"},
                                                               {txtBonusAct, "act_bonus"}};
    // An empty key stands for a field that shows nothing, and is not looked up.
    for (const auto& [field, key] : captions) field->setText(*key ? lang(key) : "");
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {txtRankT, "rank"}, {txtTitleT, "battleTitle"}, {txtLevelT, "levelTitle"},
        {txtTeamT, "team"}, {txtNameT, "nick_ame"},     {txtScoreT, "kill_dead_assist"}};
    for (const auto& [head, key] : heads) {
        head->setLabel(lang(key));
        // The column heads are buttons by type but serve as captions here, so they take no input.
        head->setInteractiveEnable(false);
    }
    for (const auto& [score, font] :
         {std::pair(txtScore0, ClassConstants::T93C6DA_24), {txtScore1, ClassConstants::TF4D083_24}}) {
        score->setTextBmpD(LoadManager::getBmpD(std::string(font)));
        score->setContainText("0123456789");
    }
    list0->renderHandler = bind(this, &BattleResultView2::onRow0);
    list1->renderHandler = bind(this, &BattleResultView2::onRow1);
    for (const Ref<BaseList>& list : {list0, list1}) list->setRenderClass(RenderClass::of<BattleResultItem2>());
    btnClose->setLabel(lang("close"));
    btnClose->clickHandler = guarded(this, [this] { dispatchEvent("close"); });
}

void BattleResultView2::showLadderResult(const Ref<BattleResultVo>& battleVo, const Rows& leftArr, const Rows& rightArr,
                                         int32_t topKillCount, int32_t bottomKillCount) {
    // An empty row takes the place of a missing one, so the methods below can read `battleVo_`
    // without a check.
    battleVo_ = battleVo ? battleVo : make<BattleResultVo>();
    leftArr_ = leftArr;
    rightArr_ = rightArr;
    txtScore0->setText(toText(topKillCount));
    txtScore1->setText(toText(bottomKillCount));
    showOutcome();
    // The own row and both lists must be stored by now, because `onRow` reads them when a list
    // asks for its rows.
    list0->setLength(leftArr.size());
    list1->setLength(rightArr.size());
    showGains();
    // `checkUnlock` reads the ladder data without a check of its own.
    if (battleVo_->ladderResult) checkUnlock();
    if (battleVo_->levelUp > 0) showLevelUp();
}

void BattleResultView2::onRow(const Ref<BattleResultItem2>& row, const Rows& side, int index) const {
    row->setUserData(side.get(index));
    row->setTitle(battleVo_->mvp, battleVo_->ace, battleVo_->lastShot);
}

void BattleResultView2::showOutcome() {
    constexpr double beside0 = 114, beside1 = 345;
    const int32_t result = battleVo_->resultFlag;
    txtWin->setVisible(result == BattleResultVo::WIN || result == BattleResultVo::LOSE);
    txtDraw->setVisible(!txtWin->visible());
    // Puts the mark beside the winners, whichever side the player was on. Side 1 winning or side 2
    // losing gives 114; side 1 losing or side 2 winning gives 345. In a draw the mark is hidden
    // and its place does not matter.
    txtWin->setY((battleVo_->team == 1) == (result != BattleResultVo::LOSE) ? beside0 : beside1);
}

void BattleResultView2::showGains() {
    const BattleResultVo& own = *battleVo_;
    bar0->setOneNum(own.ladderResult ? own.ladderResult->deltaLadderScore : 0);
    // `gold` already contains the VIP share, so this is taken out of the first part: 150 with a
    // share of 50 shows as 100 + 50, total 150.
    bar1->setNum(own.gold - own.vipyxb, 0, own.vipyxb, 0, 0, 0, own.gold);
    // `exp` does not contain the bonuses, so here they are added to the total: 200 with 40 and 60
    // shows a total of 300.
    bar2->setNum(own.exp, 0, own.vipexp, 0, own.cardexp, 0, own.exp + own.vipexp + own.cardexp);
}

/// Announces a reward if the player has reached a new step in the ladder. Each level has four steps.
void BattleResultView2::checkUnlock() const {
    constexpr int32_t steps = 4;
    const LadderResultVO& ladder = *battleVo_->ladderResult;
    const int32_t score = ladder.preLadderScore + ladder.deltaLadderScore;
    // `maxLadderScore` has to be the best score from before this match. If it already included the
    // new score, both would give the same step and nothing would be announced.
    if (ladder.maxLadderScore > score) return;
    const int32_t step = LadderConfig::getLevelLockByScore(score);
    if (step <= LadderConfig::getLevelLockByScore(ladder.maxLadderScore)) return;
    const bool full = step % steps == 0;
    // The fourth step still belongs to its level, though the division comes out even: step 8 is
    // level 2, step 4, while step 9 is level 2 + 1 = 3, step 1. A level missing from the table
    // ends the method without an announcement.
    const Ref<LadderVO> level = LadderConfig::s().levels.getValue(toText(step / steps + (full ? 0 : 1)));
    if (!level) return;
    const int32_t index = full ? steps : step % steps;
    sendNotification(Names::SHOW_LADDER_UNLOCK_ALERT,
                     Value::record({{"url", level->getUnlockImage(index)},
                                    {"url_backup", level->getUnlockImage_backup(index)},
                                    {"name", toText(score)}}));
}

void BattleResultView2::showLevelUp() {
    constexpr double shown = 2000;
    levelUp_ = make<LevelUpView>();
    // The notice is placed in the panel's own coordinates, so the scale is taken out of the
    // height. The width is a constant and has no scale in it.
    levelUp_->setPosition((width() - levelUp_->width()) / 2, (height() / scaleY() - levelUp_->height()) / 2);
    add(levelUp_);
    levelUpTimer_ = make<Timer>(shown, 1);
    levelUpTimer_->addEventListener(Timer::TIMER, guarded(this, [this] { levelUp_->dispose(); }));
    levelUpTimer_->start();
}

// Stops the timer first, so it cannot fire for a notice that is gone. Both fields are emptied as
// they are read, so a second call does nothing to them.
void BattleResultView2::destroy() {
    if (const Ref<Timer> timer = std::exchange(levelUpTimer_, nullptr)) timer->stop();
    if (const Ref<LevelUpView> notice = std::exchange(levelUp_, nullptr)) notice->dispose();
    BaseObject::destroy();
}

} // namespace qm
