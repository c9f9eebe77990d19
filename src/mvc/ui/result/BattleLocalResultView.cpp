/*
 * Draws the player's own part of the battle result: level progress on top, then the experience and
 * gold gained, then six counters. The constructor builds it all once from the result and the
 * current player's data, and nothing is updated afterwards. Each bar is a frame from bar() with
 * one or more pictures from fill() laid over it, so the order of the calls decides what covers
 * what.
 */
#include "mvc/ui/result/BattleLocalResultView.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

namespace {

constexpr double LENGTH = 367; // of a full bar
constexpr double CAPTION = 130, BAR = 250;
constexpr uint32_t BLUE = 0x5DC5EE, GREEN = 0x5BF300, ORANGE = 0xCD7F0C, GREY = 0x8FAEAF;

/// Returns how much of his level the player has completed; 1 is the whole level.
double progress(const PlayerVO& player) {
    const double begin = player.level > 1 ? LevelConfig::upExp(player.level - 1) : 0;
    const double length = LevelConfig::upExp(player.level) - begin;
    return length > 0 ? (player.exp - begin) / length : 1;
}

} // namespace

BattleLocalResultView::BattleLocalResultView(const Ref<BattleResultVo>& battleVo) {
    add(uiPicture("ui.battleresult.selfBg"));
    showLevel();
    showGain("exp_curgame", battleVo->exp, battleVo->expAdd, 46);
    const int32_t bonus = battleVo->vipyxb; // for membership; already included in `gold`
    // The membership part moves from the base to the bonus, leaving the total unchanged. With 120
    // gold, 20 of it for membership, and an addition of 30, the row shows 100+50.
    showGain("gold_curgame", battleVo->gold - bonus, battleVo->goldAddition + bonus, 80);
    showCounters(*battleVo);
}

Ref<DisplayObject> BattleLocalResultView::bar(double y) {
    const Ref<DisplayObject> frame = uiPicture("ui.battleresult.proContainer");
    frame->setPosition(BAR, y + 6);
    add(frame);
    return frame;
}

// Call this after bar() for the same `y`, so that the part lies over the frame. Its offsets put it
// 2 units inside the frame's left and top edges.
void BattleLocalResultView::fill(const char* picture, double length, double y) {
    const Ref<DisplayObject> part = uiPicture(picture);
    part->setPosition(BAR + 2, y + 8);
    part->setWidth(length);
    add(part);
}

void BattleLocalResultView::showLevel() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // The cap keeps both the bar and the percentage from passing 100% when the player has more
    // points than the level needs.
    const double share = std::min(progress(player), 1.0);
    const Ref<DisplayObject> badge = uiPicture(player.rankClass());
    badge->setPosition(16, 14);
    const auto rank = make<VLabel>(0, 0, 12, GREEN, player.rankName());
    rank->setPosition(badge->x() + badge->width() + 6, badge->y() + (badge->height() - rank->height()) / 2);
    const auto caption = make<VLabel>(0, 0, 18, BLUE, text("exp_total"));
    caption->setPosition(CAPTION, 12);
    const Ref<DisplayObject> frame = bar(12);
    fill("ui.battleresult.totalExpPro", std::max(share * LENGTH, 0.0), 12);
    // The conversion to an integer drops the fraction, so a share of 0.999 reads 99% and 100%
    // appears only for a completed level.
    const auto percent = make<VLabel>(0, 0, 18, BLUE, toText(toInt32(share * 100)) + "%");
    percent->setPosition(frame->x() + frame->width() + 12, 12);
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{badge, rank, caption, percent})
        add(part);
}

/// Shows a gain as a bar and as numbers, the bonus after the base.
void BattleLocalResultView::showGain(const char* key, int32_t base, int32_t bonus, double y) {
    const auto caption = make<VLabel>(0, 0, 18, BLUE, text(key));
    caption->setPosition(CAPTION, y);
    const Ref<DisplayObject> frame = bar(y);
    // The bonus picture is drawn at full length and the base part then covers its left end, so
    // what stays visible is the bonus. For 100+50 the base takes 367 * 100 / 150, about 245, and
    // leaves about 122. A sum of 0 is handled apart to avoid dividing by zero.
    fill("ui.battleresult.addition", base > 0 ? LENGTH : 0, y);
    fill("ui.battleresult.expPro", base + bonus == 0 ? 0 : LENGTH * base / (double(base) + bonus), y);
    const std::string number = toText(base), added = "+" + toText(bonus);
    const auto value = make<VLabel>(0, 0, 18, BLUE, number);
    // The two positions mark where the orange text lies in the whole string: for "100" and "+50"
    // they are 3 and 6.
    value->append(18, ORANGE, added, static_cast<int>(number.size()), static_cast<int>(number.size() + added.size()));
    value->setPosition(frame->x() + frame->width() + 12, y);
    add(caption);
    add(value);
}

void BattleLocalResultView::showCounters(const BattleResultVo& row) {
    // The three bomb counters show "--" outside bomb mode, to tell "does not apply" from a count
    // of 0.
    const auto ofBombs = [&](int32_t count) { return row.modeId == RoomMode::BOMB ? toText(count) : "--"; };
    const std::pair<const char*, std::string> counters[] = {
        {"put_c4", ofBombs(row.anfangC4)}, {"defuse_c4", ofBombs(row.chaichuC4)}, {"explode_c4", ofBombs(row.yinbaoC4)},
        {"daosha", toText(row.daosha)},    {"leisha", toText(row.zhadan)},        {"baotou", toText(row.baotou)},
    };
    int place = 0;
    for (const auto& [key, value] : counters) {
        const auto label = make<VLabel>(0, 0, 14, GREY, text(key) + ": " + value);
        // Fills rows of three from left to right. The fifth counter has place 4, so column 1 and
        // row 1, which gives x = 130 + 220 = 350 and y = 114 + 24 = 138.
        label->setPosition(CAPTION + 220 * (place % 3), 114 + 24 * (place / 3));
        add(label);
        ++place;
    }
}

} // namespace qm
