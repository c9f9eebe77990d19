/*
 * Reads ladder levels from their table, works out a player's level and the cost of leaving a
 * match, and names the pictures. The level follows from points and, at the top, from the ranking;
 * getQuitPoint then uses it as an index into the cost tables.
 */
#include "mvc/vo/ladder/LadderVO.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

LadderRewardVO LadderRewardVO::valueOfXML(const Xml& entry) {
    LadderRewardVO reward;
    read(entry, "nfp", reward.floorPoint, "maps", reward.maps, "mode", reward.modes, "weapons", reward.weapons, "tip",
         reward.tip);
    return reward;
}

Ref<LadderVO> LadderVO::valueOfXML(const Xml& entry) {
    auto level = make<LadderVO>();
    read(entry, "id", level->id, "pf", level->floatPoint, "pu", level->upPoint, "upgrade", level->upgradWeaponLock);
    // Each child is a step, in the table's order. The vector counts from 0, the pictures of the
    // steps from 1.
    for (const Xml& reward : entry.children()) level->rewards.push_back(LadderRewardVO::valueOfXML(reward));
    return level;
}

int32_t LadderVO::getLevel(int32_t points, int32_t rank) {
    constexpr int32_t topPlayers = 100;
    if (points < 0) return 1;
    int32_t level = 1;
    // Each threshold reached adds one: 1450 points pass 1000, 1200 and 1400, which gives level 4.
    for (int32_t threshold : LADDER_LEVEL) level += points >= threshold;
    if (level <= static_cast<int32_t>(LADDER_LEVEL.size())) return level;
    // From 2000 points on the sum is 6 and the ranking decides: up to place 100 gives 7, later
    // places 6, and a negative rank 1.
    if (rank < 0) return 1;
    return rank > topPlayers ? level : level + 1;
}

int32_t LadderVO::getQuitPoint(double startTime) {
    constexpr double freeMs = 10000;
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    // The negated test also lets a NaN start time cost nothing.
    if (!player || !(QMGameEngine::getServerTime() - startTime > freeMs)) return 0;
    // Levels run from 1 to 7, so the entry at 0 is never used. At 1100 points, level 2, leaving
    // costs 3 points with a membership and 5 without.
    const auto level = static_cast<size_t>(getLevel(player->ladderPoint, player->ladderTop));
    return player->vipLevel() > 0 ? QUIT_POINT_VIP[level] : QUIT_POINT_NOVIP[level];
}

// --- Pictures ----------------------------------------------------------------------------------------------------

namespace {
AssetFolder badges() { return AssetFolder::of("assets/ladder/levels2", "levels2"); }
AssetFolder smallBadges() { return AssetFolder::of("assets/ladder/levels4", "levels4"); }
AssetFolder stepPictures() { return AssetFolder::of("assets/ladder/levelRds", "levelRds"); }
AssetFolder unlocked() { return AssetFolder::of("assets/ladder/levelUnlock", "levelRds"); }
} // namespace

std::string LadderVO::name() const { return text("lad_l" + toText(id)); }
std::string LadderVO::picture() const { return "l" + toText(id) + ".png"; }
std::string LadderVO::stepPicture(int32_t index) const { return "l" + toText(id) + "_" + toText(index) + ".png"; }
std::string LadderVO::level2Image() const { return badges().url(picture()); }
std::string LadderVO::level2Image_backup() const { return badges().backup(picture()); }
std::string LadderVO::level4Image() const { return smallBadges().url(picture()); }
std::string LadderVO::level4Image_backup() const { return smallBadges().backup(picture()); }
std::string LadderVO::getRewardImage(int32_t index) const { return stepPictures().url(stepPicture(index)); }
std::string LadderVO::getRewardImage_backup(int32_t index) const { return stepPictures().backup(stepPicture(index)); }
// A skin's name rather than a path: step 2 of level 3 is `ui.l3_2`, while its backup is the file
// l3_2.png.
std::string LadderVO::getUnlockImage(int32_t index) const { return "ui.l" + toText(id) + "_" + toText(index); }
std::string LadderVO::getUnlockImage_backup(int32_t index) const { return unlocked().backup(stepPicture(index)); }

} // namespace qm
