/*
 * Fills the single player's search panel with his level, his latest results and the lists of
 * categories, modes and maps. built() sets the fixed texts, then initData() fills the lists,
 * starts listening to them and restores the last choice. The base panel keeps the chosen category,
 * mode and map, which onCategory() and restoreChoice() change here. Starting and stopping a search
 * comes back through showSearch().
 */
#include "mvc/ui/ladder/MorvaneLadderSingleRightView.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/common/places.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(MorvaneLadderSingleRightView)

namespace {

// Adds nothing but a type of its own, so that perWorker() keeps this panel's last choice apart
// from the team panel's.
struct LastSingle : LadderMatchPanel::Last {};

} // namespace

MorvaneLadderSingleRightView::MorvaneLadderSingleRightView(const Skin& skin)
    : LadderMatchPanel(skin, perWorker<LastSingle>(),
                       {LadderEvent::MATCH_SINGLE_GAME, LadderEvent::CANCEL_SINGLE_GAME}) {
    // A skin may come without this button, so `btnKing` is tested before each use.
    mayLack = "btnKing";
}

void MorvaneLadderSingleRightView::built() {
    LadderMatchPanel::built();
    txtT->setText(lang("singleMatchBattle"));
    txtRecentT->setText(lang("ladder_btlrlt_rec"));
    txtTip->setText(lang("ladderMatchTip"));
    ladderLvIcon->fitToBg = ladderLvIcon->keepScale = true;
    if (btnKing) {
        btnKing->setLabel(lang("kingWeapon"));
        // Stays hidden until showKingWeaponBuy() is called.
        btnKing->setVisible(false);
        btnKing->clickHandler = guarded(this, [this] { send(LadderEvent::KING_CLICK); });
    }
    tellTimes();
}

/// Shows when the ladder is open.
void MorvaneLadderSingleRightView::tellTimes() {
    auto times = make<TextField>("", TextFormat{.size = 14 * places::SCALE, .colour = 0xFFFFFF});
    times->pointer = false;
    times->setAutoSize(AutoSize::left);
    times->setFilters({Filter::glow(0, 1, 3, 3, 10)});
    times->setText(lang("ladderOpenTip0"));
    // Needs the text to be set first, as the automatic size follows from it. The text is centred
    // on the button and may be wider: with a button at 100 that is 80 wide and a text of 120, x is
    // 100 + (80 - 120) / 2 = 80.
    times->setPosition(btnMatch->x() + (btnMatch->width() - times->width()) / 2, txtRealT->y() + 30 * places::SCALE);
    content->add(times);
}

// The order matters: the lists are filled with defaults before listening begins, and the last
// choice is restored at the end, on top of those defaults.
void MorvaneLadderSingleRightView::initData(const Ref<GlMInfRe>& result) {
    findAllowed();
    chooseNoMap();
    btnWeapon->setDataProvider(fixWeapon({}));
    btnMode->setDataProvider(fixSchema(RoomConfig::instance().schema.keys()));
    listenToLists();
    showStanding();
    showRecent(*result);
    restoreChoice();
}

void MorvaneLadderSingleRightView::showStanding() {
    constexpr int32_t byRank = 6; // the last level that points alone reach; level 7 is for the first hundred players
    const int32_t points = QMGameEngine::s().chaPlayer->ladderPoint;
    txtScore->setText(toText(points));
    const Ref<LadderVO> own = level();
    if (!own) return;
    ladderLvIcon->setUrl(own->level2Image(), own->level2Image_backup());
    // Level 6 shows "ladder_tip2" and anything above it "ladder_tip3", with no points to go. Below
    // that, the next level is looked up by id: a player on level 3 with 450 points, when level 4
    // begins at 500, is told that 50 are missing.
    if (own->id >= byRank) return txtNextLv->setText(lang(own->id == byRank ? "ladder_tip2" : "ladder_tip3"));
    if (const Ref<LadderVO> next = LadderConfig::s().levels.getValue(toText(own->id + 1)))
        txtNextLv->setText(lang("ladder_tip1", next->floatPoint - points, next->name()));
}

void MorvaneLadderSingleRightView::showRecent(const GlMInfRe& result) {
    constexpr int shown = 3;
    std::string lines;
    for (int i = 0; i < std::min(result.lr.size(), shown); ++i) {
        const GIMInf& battle = *result.lr.at(i);
        // Completes the opening font tag with the colour and, for a gain, the sign. A loss brings
        // its own minus from the number: 12 gives "+12", 0 gives "+0" and -8 gives "-8".
        const std::string change = battle.p >= 0 ? "#A6C68E'>+" : "#C68EBD'>";
        lines += RoomSetVO::weaponByModeId(battle.id) + "：<font face='artFont1' color='" + change + toText(battle.p) +
                 "</font><br>";
    }
    txtRecent->setMarkup("<font face='artFont1'>" + lines + "</font>");
}

void MorvaneLadderSingleRightView::showKingWeaponBuy() {
    if (btnKing) btnKing->setVisible(true);
}

void MorvaneLadderSingleRightView::showSearch(bool on) {
    btnMatch->setVisible(!on);
    btnStop->setVisible(on);
    if (!on) enableLists(true);
    if (btnKing) btnKing->setDisable(on);
}

// --- The choice --------------------------------------------------------------------------------------------------

/// Choosing a category also chooses its first mode.
void MorvaneLadderSingleRightView::onCategory() {
    const std::string label = btnMode->label();
    setCategory(label);
    if (label == TXT_RANDOM()) {
        mode_ = nullptr;
        btnMap->setLabel(TXT_RANDOM());
        return chooseNoMap();
    }
    // Entry 0 is passed over, so the list needs at least two entries before one is selected.
    constexpr int first = 1;
    if (btnWeapon->userData().items().size() > first) btnWeapon->setIndex(first);
    if (category_ && !category_->refmap.empty()) setMode(category_->refmap.front());
    btnMap->setLabel(TXT_RANDOM());
    setMaps(TXT_RANDOM());
}

/// Restores what was chosen when this panel was last open, even if it is no longer allowed.
void MorvaneLadderSingleRightView::restoreChoice() {
    if (!last_._lastMode.empty()) {
        btnMode->setLabel(last_._lastMode);
        category_ = RoomConfig::instance().schema.getValue(last_._lastMode);
    }
    // `_lastWeapon` holds the name of a mode, as `btnWeapon` lists modes: its label goes to
    // setMode() below. The list is rebuilt for the restored category before the label is set.
    if (!last_._lastWeapon.empty()) {
        btnWeapon->setDataProvider(fixWeapon(category_));
        btnWeapon->setLabel(last_._lastWeapon);
    }
    setMode(btnWeapon->label());
    if (last_._lastMap.empty()) return setMaps(btnMap->label());
    btnMap->setLabel(last_._lastMap);
    setMaps(last_._lastMap);
    // Set again so that the remembered map stays on show whatever setMaps() did to the label.
    btnMap->setLabel(last_._lastMap);
}

} // namespace qm
