/*
 * Lays out a finished battle's result on one panel: title, scores and outcome at the top, two
 * lists of players, the player's own gains, and a line of honours. `init` stores the rows, ranks
 * them anew for modes without sides, and then creates the parts one after another. They all go
 * through `put`, which needs `panel_` to exist. A rise in level adds a notice in the middle for
 * two seconds, and `dispose` stops its timer if the view goes earlier.
 */
#include "mvc/ui/result/BattleResultView.h"

#include "config/LanManager.h"
#include "mvc/ui/common/components/Panels.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/result/BattleLocalResultView.h"
#include "mvc/ui/result/LevelUpView.h"
#include "mvc/ui/result/ResultListView.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/loop/Timer.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/text/VBitmapText.h"
#include "uikit/Font.h"
#include "zgamenet/logicServerData/Battle.h"

#include <algorithm>

namespace qm {

static constexpr double WIDTH = 948, HEIGHT = 575;

bool BattleResultView::isPersonal() const { return RoomSetVO::isPersonal(battleVo_->modeId); }
bool BattleResultView::isInfection() const { return RoomSetVO::isInfection(battleVo_->modeId); }

void BattleResultView::put(const Ref<DisplayObject>& part, double x, double y) {
    part->setPosition(x, y);
    panel_->addChild(part);
}
// Reads the part's width at once, so a part must have its final size before it comes here: the
// ground, set to 918 first, lands at x = (948 - 918) / 2 = 15.
void BattleResultView::centre(const Ref<DisplayObject>& part, double y) { put(part, (WIDTH - part->width()) / 2, y); }

void BattleResultView::init(const Ref<BattleResultVo>& battleVo, const Rows& leftArr, const Rows& rightArr,
                            int32_t topKillCount, int32_t bottomKillCount) {
    battleVo_ = battleVo ? battleVo : make<BattleResultVo>(); // the server may send no row for the player
    leftArr_ = leftArr;
    rightArr_ = rightArr;
    // Has to come before `showLists`, which hands the two lists on as they are.
    if (isInfection() || battleVo_->modeId == RoomMode::SURVIVAL || isPersonal()) rankAll();

    panel_ = make<SecondaryPanel>(WIDTH, HEIGHT);
    add(panel_);
    showHead(topKillCount, bottomKillCount);
    showLists();
    showHonours();
    if (battleVo_->levelUp > 0) showLevelUp();
}

/// For battles without sides: ranks all players together and divides them between the two lists.
void BattleResultView::rankAll() {
    constexpr size_t first = 8;
    std::vector<Ref<BattleResultVo>> all = leftArr_.items();
    const auto& others = rightArr_.items();
    all.insert(all.end(), others.begin(), others.end());
    // Empty rows go last, then more kills come first, then fewer deaths: 5 kills and 2 deaths
    // stand before 5 and 3, and both before 4 and 0. Full ties keep their order, with the left
    // side's rows ahead.
    std::ranges::stable_sort(all, {}, [](const Ref<BattleResultVo>& row) {
        return std::tuple(row->isNull, -row->killCount, row->deathCount);
    });
    leftArr_ = Rows::of();
    rightArr_ = Rows::of();
    for (size_t i = 0; i < all.size(); ++i) {
        // Rank and side are written into the row objects themselves, so every holder of a row sees
        // them. The ninth player (i = 8) gets rank 9 and side 2; with eight rows or fewer the
        // right list stays empty.
        all[i]->top = static_cast<int32_t>(i) + 1;
        all[i]->team = i < first ? 1 : 2;
        (i < first ? leftArr_ : rightArr_).push(all[i]);
    }
}

void BattleResultView::showHead(int32_t topKillCount, int32_t bottomKillCount) {
    const int32_t mode = battleVo_->modeId;
    const Ref<DisplayObject> ground = uiPicture("ui.common.ContentBg");
    ground->setWidth(918);
    ground->setHeight(503);
    centre(ground, 57);
    centre(uiPicture(isInfection()                ? "ui.evil.resultTitle"
                     : mode == RoomMode::SURVIVAL ? "ui.survive.resultTitle"
                     : isPersonal()               ? "ui.single.resultTitle"
                                                  : "ui.battleresult.title"),
           62);
    if (!isInfection() && mode != RoomMode::SURVIVAL && !isPersonal()) {
        const auto top = make<VBitmapText>(0, Font::T93C6DA_STYLE_24),
                   bottom = make<VBitmapText>(0, Font::TF4D083_STYLE_24);
        top->setText(toText(topKillCount));
        bottom->setText(toText(bottomKillCount));
        put(top, 128, 67);
        // Aligned by its right edge, so a longer number grows to the left: 40 wide, it starts at
        // 780.
        put(bottom, 820 - bottom->width(), 67);
    }
    if (mode == RoomMode::INFECTION) return; // nobody wins here, unlike in `INFECTION_VARIANT`
    const int32_t result = battleVo_->resultFlag;
    centre(uiPicture(result == BattleResultVo::WIN    ? "ui.battleresult.win"
                     : result == BattleResultVo::LOSE ? "ui.battleresult.lose"
                                                      : "ui.battleresult.pl"),
           20);
}

void BattleResultView::showLists() {
    const auto left = make<ResultListView>(battleVo_->modeId), right = make<ResultListView>(battleVo_->modeId);
    left->showInfo(leftArr_);
    right->showInfo(rightArr_);
    put(left, 21, 96);
    put(right, 477, 96);
    centre(make<BattleLocalResultView>(battleVo_), 336);
}

void BattleResultView::showHonours() {
    // A missing player gives an empty name, so the caption still appears and the others keep their
    // order.
    const auto nameOf = [](const Ref<PlayerName>& player) { return player ? player->n : std::string(); };
    double x = 30;
    for (const std::string& text : {"MVP: " + nameOf(battleVo_->mvp), "ACE: " + nameOf(battleVo_->ace),
                                    text("last_shot") + ": " + nameOf(battleVo_->lastShot)}) {
        const auto label = make<VLabel>(0, 0, 16, 0xFFFFFF, text);
        put(label, x, 510);
        // Each text starts 40 after the end of the one before: a first text 100 wide puts the
        // second at 30 + 100 + 40 = 170.
        x += label->textWidth() + 40;
    }
}

void BattleResultView::showLevelUp() {
    constexpr double shown = 2000;
    levelUp_ = make<LevelUpView>();
    put(levelUp_, (WIDTH - levelUp_->width()) / 2, (HEIGHT - levelUp_->height()) / 2);
    levelUpTimer_ = make<Timer>(shown, 1);
    levelUpTimer_->addEventListener(Timer::TIMER, guarded(this, [this] { levelUp_->dispose(); }));
    levelUpTimer_->start();
}

// The field is emptied before the timer is stopped, so a second call finds nothing left to stop.
void BattleResultView::onTimer(const Event* event) {
    if (const Ref<Timer> timer = std::exchange(closeTimer_, nullptr)) timer->stop();
    if (event) dispatchEvent(make<Event>(CLOSE_VIEW));
}

void BattleResultView::dispose() {
    if (const Ref<Timer> timer = std::exchange(levelUpTimer_, nullptr)) timer->stop();
    // Null stops the closing timer without sending `CLOSE_VIEW`, as the view is already on its way
    // out.
    onTimer(nullptr);
    BaseSprite::dispose();
}

} // namespace qm
