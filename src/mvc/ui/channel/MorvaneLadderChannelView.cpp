/*
 * Shows the player's standing on the ladder and the rewards of its levels, and offers the single
 * and the group match. built() sets up an empty list, and showDynamicInfo() later fills in the
 * numbers, sets the list's length and moves it to the player's level. The list then calls
 * onReward() for its cells, which also updates the score bar. Levels and rewards come from the
 * ladder configuration, the points from the player object of the game engine.
 */
#include "mvc/ui/channel/MorvaneLadderChannelView.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(MorvaneLadderAwardItem)
RECORD_TABLE(MorvaneLadderChannelView)

static int32_t ownPoints() { return QMGameEngine::s().chaPlayer->ladderPoint; }

// The levels whose rewards are shown, and the rewards per level. Players of level 7 see the rewards of level 6.
static constexpr int32_t LEVELS = 6, STEPS = 4;

// --- A reward ----------------------------------------------------------------------------------------------------

void MorvaneLadderAwardItem::built() {
    BaseObject::built();
    award->fitToBg = false;
    award->offsetX = 5 * places::SCALE;
    award->offsetY = -10 * places::SCALE;
}

// A reward is unlocked as soon as the points reach its floor: with a floor of 1200, 1199 points
// leave it locked and 1200 open it. The text with the missing score is visible just while it is
// locked.
void MorvaneLadderAwardItem::setData(const LadderRewardVO& r, const std::string& url, const std::string& url_backup) {
    const bool locked = ownPoints() < r.floorPoint;
    lock->setVisible(locked);
    award->setUrl(url, url_backup);
    txtInfo->setVisible(locked);
    if (locked) txtInfo->setText(toText(r.floorPoint) + text("score_unLock"));
}

// --- The page ----------------------------------------------------------------------------------------------------

void MorvaneLadderChannelView::built() {
    BaseObject::built();
    // The inner handler copies the event name and the pointer to the view, not a reference to this
    // local helper, so it can outlive built().
    const auto tells = [this](const Ref<TextButton>& button, const char* label, const char* event) {
        button->setLabel(text(label));
        button->clickHandler = guarded(this, [this, event] { dispatchEvent(make<LadderEvent>(event, true)); });
    };
    tells(btnSingleMatch, "singleMatch", LadderEvent::ENTER_SINGLE_GAME);
    tells(btnGroupMatch, "groupMatch", LadderEvent::ENTER_TEAM_GAME);
    btnSeeAward->setVisible(false);
    scoreBar->setPercent(0);
    ladderLvIcon->fitToBg = ladderLvIcon->keepScale = true;
    tellTimes();

    lvList->renderHandler = bind(this, &MorvaneLadderChannelView::onReward);
    lvList->setRenderClass(RenderClass::of<MorvaneLadderAwardItem>());
    // No rewards are listed until showDynamicInfo() sets the real length.
    lvList->setLength(0);
    // Comes last because it walks the cells that the list holds by now and copies their size and
    // place.
    coverRewards();
}

void MorvaneLadderChannelView::tellTimes() {
    auto times = make<TextField>("", TextFormat{.size = 14 * places::SCALE, .colour = 0xFFFFFF});
    times->pointer = false;
    times->setAutoSize(AutoSize::left);
    times->setFilters({Filter::glow(0, 1, 3, 3, 10)});
    times->setText(text("ladderOpenTip0"));
    // Text, format and automatic sizing are set before this, as centring needs the final width.
    // Under a button 120 wide, a text of 80 starts 20 to the right of the button's left edge.
    times->setPosition(btnGroupMatch->x() + (btnGroupMatch->width() - times->width()) / 2,
                       btnGroupMatch->y() + btnGroupMatch->height() + 8 * places::SCALE);
    content->add(times);
}

void MorvaneLadderChannelView::coverRewards() {
    for (const auto& cell : lvList->items) {
        auto cover = make<BaseObject>();
        // A fill with zero alpha: the cover has an area to point at but hides nothing of the
        // reward below.
        cover->graphics().fill(0, 0);
        cover->graphics().rect({0, 0, cell->width(), cell->height()});
        // Cell positions are relative to the list, whereas the cover is added to `content`, so the
        // list's own position is added.
        cover->setPosition(lvList->x() + cell->x(), lvList->y() + cell->y());
        content->add(cover);
        // Covers are stored in cell order; onReward() relies on this when it picks one by step.
        tips_.push_back(cover);
    }
}

// Points and level are read from the player object; `info` supplies just the number of players
// online. If the level has no configuration, the icon stays as it was.
void MorvaneLadderChannelView::showDynamicInfo(const Ref<GlCInfRe>& info) {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const int32_t level = LadderVO::getLevel(player.ladderPoint, player.ladderTop);
    txtOnlineNum->setText(text("online_players") + toText(info->n));
    if (const Ref<LadderVO> own = LadderConfig::s().levels.getValue(toText(level)))
        ladderLvIcon->setUrl(own->level2Image(), own->level2Image_backup());
    txtScore->setText(toText(player.ladderPoint));
    lvList->setLength(LEVELS * STEPS);
    // Moves to the first reward of the player's level: level 1 gives 0, level 3 gives 8, and level
    // 7 is treated as 6 and gives 20, the start of the last four of 24 entries.
    lvList->setIndex((std::min(level, LEVELS) - 1) * STEPS);
}

/// Fills the cell of a reward. The four visible rewards belong to one level; the bar shows how far the player's points
/// have got in that level.
void MorvaneLadderChannelView::onReward(const Ref<MorvaneLadderAwardItem>& cell, int32_t entry) {
    // Levels count from 1 and steps from 0, so entry 9 is step 1 of level 3. The images count
    // their steps from 1, hence the `step + 1` below.
    const Ref<LadderVO> level = LadderConfig::s().levels.getValue(toText(entry / STEPS + 1));
    const int32_t step = entry % STEPS;
    // A level that is missing or has too few rewards leaves the cell, its tip and the bar as they
    // were.
    if (!level || level->rewards.size() <= static_cast<size_t>(step)) return;
    const LadderRewardVO& reward = level->rewards[static_cast<size_t>(step)];
    cell->setData(reward, level->getRewardImage(step + 1), level->getRewardImage_backup(step + 1));
    // The covers stay put while the entries change, so the tip is set anew each time. The
    // configured text spells line breaks as a backslash and an n, which are turned into real ones.
    if (tips_.size() > static_cast<size_t>(step))
        tips_[static_cast<size_t>(step)]->setTip(Ref<IToolTip>(&ChangeTip::instance()),
                                                 replaceAll(reward.tip, "\\n", "\n"));
    // Written again for each cell, with the same result as long as the visible cells belong to one
    // level.
    txtMinScore->setText(toText(level->floatPoint));
    txtMaxScore->setText(toText(level->upPoint));
    // As a double, so the division below keeps its fraction. From 1000 to 1500, a player with 1200
    // points gets 0.4; points outside the level are clamped to 0 or 1, and an empty span gives 0
    // instead of dividing by zero.
    const double span = level->upPoint - level->floatPoint;
    scoreBar->setPercent(span > 0 ? std::clamp((ownPoints() - level->floatPoint) / span, 0.0, 1.0) : 0);
}

} // namespace qm
