/*
 * Fills the profile popup from a player's data when the skin is built, then reacts to a few
 * inputs. Whether the account is the user's own decides if the buffs are visible, where the figure
 * stands and whether a title can be chosen. The battle list starts empty and is filled later
 * through setHistorys(). Closing and choosing a title are only announced as events, which
 * InfoMediator turns into a notification and a request.
 */
#include "mvc/ui/info/InfoView2.h"

#include "battle/render/assets/Model3DViewUtil.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/common/components/ModelView.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/info/BuffList.h"
#include "mvc/ui/info/PlayerHistoryItem.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextMask.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

RECORD_TABLE(InfoView2)

InfoView2::InfoView2(const Ref<PlayerVO>& player, const std::string& weapon)
    : BaseObject("ui.PlayerInfoView", true, true), player_(player), weapon_(weapon) {}
// Defined here, where the types that the header merely declares are complete.
InfoView2::~InfoView2() = default;

void InfoView2::showBuff() { buffList->showBuff(); }

// Compares accounts, not objects, because the profile may have been opened with a separate copy of
// the player's data.
bool InfoView2::isOwn() const { return player_->account == QMGameEngine::s().chaPlayer->account; }

void InfoView2::built() {
    BaseObject::built();
    txtTitle->setText(lang("self_info"));
    const std::pair<Ref<TextField>, const char*> heads[] = {{txtDataT, "dataStatistics"}, {txtModeT, "modeStatistics"},
                                                            {txtModeT2, "game_mode_s"},   {txtKillT2, "killDead"},
                                                            {txtWinT2, "winFail"},        {txtWinRateT2, "stats"}};
    for (const auto& [field, key] : heads) field->setText(lang(key));
    constexpr int battles = 30;
    txtHistory->setText(lang("nearRecord", battles));

    // The handler and row class have to be in place before setHistorys() sets the length, as rows
    // are filled through them.
    list->renderHandler = bind(this, &InfoView2::onRow);
    list->setRenderClass(RenderClass::of<PlayerHistoryItem>());
    list->setSlider(scrollBar);
    setHistorys(List<Ref<BattleRecord>>::of());

    btnLevel->clickHandler = [] { sendNotification(Names::SHOW_LEVELINFO_VIEW); };
    btnLevel->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("level_info_list"));
    btnClose->clickHandler = guarded(this, [this] { dispatchEvent(CLOSE); });

    showWho();
    showTitle();
    showLevel();
    showData();
    buffList->setVisible(isOwn()); // the buffs of other players aren't known
    showRole();
}

// --- Who it is ---------------------------------------------------------------------------------------------------

/// Shows the figure in the middle of its background; in the player's own profile, in the middle of the part above the
/// buffs. The camera aims `aside` units beside the figure; moving the picture to the right makes up for that.
void InfoView2::showRole() {
    constexpr int width = 262, height = 340;
    constexpr double distance = 170, scale = 0.7, aside = 10;
    figure_ = make<ModelView>(Model3DViewUtil::CHARACTER, toText(player_->rid), width, height, distance, scale);
    figure_->model->setChaWeaponId(weapon_);
    figure_->model->setAdornments(
        List<int32_t>::of(RoleEquipConfig::getAdornments(player_->adornments(), player_->rid, 1)));
    // The height left over beside the figure, of which half goes above it. With a scale of 1, a
    // background of 300 by 500 and buffs 60 high, 100 is free and y is 50; in another player's
    // profile 160 is free and y is 80.
    const double free = role->height() - (isOwn() ? buffList->height() : 0) - height * places::SCALE;
    // With the same numbers x is (300 - 262) / 2 + 10 / 0.7, about 33: the centred place plus the
    // shift for the camera's aim.
    figure_->setPosition((role->width() - width * places::SCALE) / 2 + aside / scale * places::SCALE, free / 2);
    role->add(figure_);
}

void InfoView2::showWho() {
    const std::string wu = "wu"; // the server's clan name for players without a clan
    const std::string& clan = player_->teamName;
    txtName->setText(text("top_name") + ":" + player_->name);
    // The name is shortened before the crest is placed below, since the crest stands right behind
    // the text as it is finally shown.
    TextFieldUtil::truncateToFit(txtName);
    // An empty clan name and the server's placeholder both show the same translated text.
    txtTeam->setText(text("team") + ":" + (clan.empty() || clan == wu ? text(wu) : clan));
    iconLv->addBmp(uiPicture(player_->rankClass()));
    txtLv->setText(player_->rankName());
    if (const Ref<CharacterVO> character = PropConfig::instance().characters.getValue(toText(player_->rid)))
        dropChar->setLabel(text("jiaose") + ":" + text(character->name));
    // The character is only displayed here, so the list serves as a label.
    dropChar->setDisable(true);
    if (!player_->amberCrest || !player_->amberCrest->isAmber) return;
    const Ref<Clip> crest = player_->amberCrest->icon();
    if (!crest) return;
    // Centres the crest on the height of the name field: a crest 16 high beside a field 20 high
    // sits 2 lower than the field's top.
    crest->setPosition(txtName->x() + txtName->textWidth(), txtName->y() + (txtName->height() - crest->height()) / 2);
    txtName->parent()->add(crest);
}

void InfoView2::showLevel() {
    const int32_t level = player_->level;
    // Experience is a running total, and a level reaches from the threshold of the level before to
    // its own; level 1 starts at 0. If level 3 runs from 1000 to 1500, a player with 1200 has a
    // share of 0.4 and sees "40%".
    const double begin = level > 1 ? LevelConfig::upExp(level - 1) : 0, end = LevelConfig::upExp(level);
    const double share = end > begin ? (player_->exp - begin) / (end - begin) : 1; // the last level has no end
    // The fraction of a percent is cut off, not rounded: 99.9 shows as "99%".
    txtProgress->setText(toText(toInt32((level > 1 ? std::min(share, 1.0) : share) * 100)) + "%");
    // The bar's range is 0 to 1, to suit the share, which is not a percentage.
    barLv->setProgress(Progress::MODE_SCALEX, 0, 1);
    barLv->setValue(share);
}

void InfoView2::showData() {
    // Nothing to divide by gives "0.00", even for 10 kills without a death. The cast keeps the
    // decimals: 7 to 2 gives "3.50", where whole numbers would give 3.
    const auto ratio = [](int32_t good, int32_t bad) { return bad == 0 ? "0.00" : toFixed(double(good) / bad, 2); };
    const PlayerVO& p = *player_;
    const std::tuple<Ref<TextField>, const char*, Ref<TextField>, std::string> rows[] = {
        {txtKillT, "kl", txtKill, toText(p.killCount)},
        {txtDeadT, "dead", txtDead, toText(p.deadCount)},
        {txtKillRateT, "kdb", txtKillRate, ratio(p.killCount, p.deadCount)},
        {txtWinT, "win", txtWin, toText(p.winCount)},
        {txtFailT, "lose", txtFail, toText(p.failCount)},
        {txtWinRateT, "wlb", txtWinRate, ratio(p.winCount, p.failCount)},
        {txtBombKillT, "leisha", txtBombKill, toText(p.bombKill)},
        {txtKnifeKillT, "daosha", txtKnifeKill, toText(p.knifeKill)},
        {txtCritT, "baotou", txtCrit, toText(p.hsCount)},
    };
    // Each row of the table fills a caption and its value together, so a new statistic needs just
    // one more row.
    for (const auto& [caption, key, field, value] : rows) {
        caption->setText(text(key));
        field->setText(value);
    }
}

// --- The title ---------------------------------------------------------------------------------------------------

void InfoView2::showTitle() {
    const std::string none = text("top_title_no"), heading = text("top_title") + ":";
    // Only the player himself can choose, and only if he owns a title. Otherwise the list shows a
    // fixed label: another player's current title, or the text for none.
    const bool chooses = isOwn() && !player_->ts.empty();
    if (!chooses) {
        const bool wears = !isOwn() && !player_->ct.empty();
        dropTitle->setLabel(heading + (wears ? lang(player_->ct) : none));
        dropTitle->setDisable(!wears);
        return;
    }
    // Entry 0 stands for no title, so each title's entry is one above its index in the player's
    // titles: the title at index 2 is entry 3. onTitle() subtracts the one again, and both must
    // change together.
    auto entries = List<std::string>::of({none});
    for (const std::string& title : player_->ts.items()) entries.push(lang(title));
    dropTitle->setDataProvider(entries);
    dropTitle->selectedHandler = bind(this, &InfoView2::onTitle);
    dropTitle->setIndex(player_->ct.empty() ? 0 : player_->ts.indexOf(player_->ct) + 1);
}

void InfoView2::onTitle(int entry) {
    // Stored before the event goes out, because InfoMediator reads the choice from this field
    // while handling it.
    current_title = entry == 0 ? "" : player_->ts.at(entry - 1);
    // Choosing the title that is already worn asks for nothing.
    if (current_title != player_->ct) dispatchEvent(TITLE_SET);
}

// --- Recent battles ----------------------------------------------------------------------------------------------

void InfoView2::setHistorys(const List<Ref<BattleRecord>>& battles) {
    // The battles are stored first, since setting the length makes the list ask onRow() for them.
    // The length equals their number, which keeps each row's index in range.
    battles_ = battles;
    list->setLength(battles_.size());
}

void InfoView2::onRow(const Ref<PlayerHistoryItem>& row, int index) { row->setUserData(battles_.at(index)); }

} // namespace qm
