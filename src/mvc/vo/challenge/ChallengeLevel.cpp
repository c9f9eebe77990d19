/*
 * Builds a challenge level from its XML element: goal and rewards, map, starting place, the
 * player's weapons, and the robots of both sides. Weapons and the map are looked up in PropConfig
 * and RoomConfig, which must be loaded first. Teammates and enemies go through the same robotsOf,
 * with different attribute names.
 */
#include "mvc/vo/challenge/ChallengeLevel.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/Attributes.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/Log.h"
#include "platform/core/Text.h"

namespace qm {

namespace {

// An index past the end gives an empty text, so callers may read short lists without checking
// their length.
std::string part(const std::vector<std::string>& parts, size_t index) {
    return index < parts.size() ? parts[index] : std::string();
}

/// "x,y,z,direction"
void readPlace(std::string_view text, Vector3& position, int32_t& direction) {
    // "10,20,5,90" gives the position (10, 20, 5) and the direction 90.
    const std::vector<std::string> parts = split(text, ",");
    position = {toNumber(part(parts, 0)), toNumber(part(parts, 1)), toNumber(part(parts, 2))};
    direction = toInt32(part(parts, 3));
}

/// "id ammunition", or an id alone.
Ref<WeaponVO> weaponOf(const std::string& text) {
    if (text.empty()) return {};
    const std::vector<std::string> parts = split(text, " ");
    Ref<WeaponVO> entry = PropConfig::instance().weapons.getValue(parts[0]);
    if (!entry) {
        Log::debug("a challenge has an unknown weapon: " + parts[0]);
        return {};
    }
    // The entry belongs to the shared weapon table, so the level's ammunition is set on a copy and
    // the table stays unchanged.
    auto weapon = make<WeaponVO>();
    weapon->clone(entry);
    // "12 90" is weapon 12 with 90 rounds; "12" alone keeps the ammunition that clone left.
    if (parts.size() > 1) weapon->ammoNumber = toInt32(parts[1]);
    return weapon;
}

/// Characters, weapons and places are parallel lists.
ChallengeRoundAI robotsOf(const Xml& group, std::string_view ids, std::string_view weapons, std::string_view places) {
    ChallengeRoundAI robots;
    const std::vector<std::string> roleIds = splitList(group.attr(ids), " ");
    const std::vector<std::string> weaponIds = splitList(group.attr(weapons), " ");
    const std::vector<std::string> positions = splitList(group.attr(places), " ");
    // The characters set the number of robots. Surplus weapons or places are ignored, and missing
    // ones are read as empty texts.
    for (size_t i = 0; i < roleIds.size(); ++i) {
        ChallengeAI ai;
        ai.roleId = toInt32(roleIds[i]);
        ai.wId = toInt32(part(weaponIds, i));
        readPlace(part(positions, i), ai.pos, ai.dir);
        // The level of skill stands on the group, so its robots all share it.
        read(group, "AILevel", ai.aiLevel);
        robots.ai.push_back(ai);
    }
    return robots;
}

} // namespace

Ref<ChallengeLevel> ChallengeLevel::valueOfXML(const Xml& element) {
    auto level = make<ChallengeLevel>();
    read(element, "id", level->id, "diff", level->difficulty, "target", level->target, "times", level->times, "exp",
         level->exp, "gold", level->gold);
    // Only the id is in the element; the map itself comes from RoomConfig.
    level->map = RoomConfig::instance().mapById(toInt32(element.attr("mapId")));
    readPlace(element.attr("bornPs"), level->bornPos, level->bornDir);
    level->primaryWeapon = weaponOf(element.attr("pWid"));
    level->secondWeapon = weaponOf(element.attr("sWid"));
    level->grenade = weaponOf(element.attr("bWid"));
    level->knife = weaponOf(element.attr("kWid"));
    for (const Xml& group : element.child("aiTeammate").children("ai")) {
        level->teammate.push_back(robotsOf(group, "tmIds", "tmWids", "tmPs"));
        // Teammates name their round in an attribute. Enemies get none set, and simply follow the
        // order of the round elements.
        read(group, "round", level->teammate.back().round);
    }
    for (const Xml& round : element.child("rounds").children("round"))
        level->enemy.push_back(robotsOf(round, "enemyIds", "enemyWids", "enemyPs"));
    return level;
}

// Only target 1 has a text; others give an empty one.
std::string ChallengeLevel::targetStr() const { return target == 1 ? text("clg_t1") : ""; }

} // namespace qm
