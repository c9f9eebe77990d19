/*
 * Builds ability objects from the rows of the ability table. AbilityVO::createVO looks up the
 * row's name in a fixed list, makes the class that belongs to it and lets that class's valueOfXML
 * fill it in. Each override first has the base read the common attributes, then takes its own,
 * mostly from the "shuxing" child. Classes without an override carry the common attributes alone.
 * The damage of a blast is also worked out here.
 */
#include "mvc/vo/ability/AbilityVO.h"

#include "mvc/vo/Attributes.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/services/Random.h"

namespace qm {

// --- All abilities -----------------------------------------------------------------------------------------------

namespace {
// Wraps make so that each class yields a function of the same type, which a plain table can hold.
template <class Row>
Ref<AbilityVO> makeRow() {
    return make<Row>();
}
struct Kind {
    std::string_view name;
    Ref<AbilityVO> (*make)();
};
// Names may share a class: "fire" and "missile" both make a FireAbilityVO. A new ability needs an
// entry here, or createVO returns none for it.
constexpr Kind kinds[] = {
    {"fire", makeRow<FireAbilityVO>},
    {"missile", makeRow<FireAbilityVO>},
    {"aim", makeRow<AimAbilityVO>},
    {"reload", makeRow<ReloadAbilityVO>},
    {"melee", makeRow<MeleeAbilityVO>},
    {"special_melee", makeRow<MeleeAbilityVO>},
    {"throw_and_explosion", makeRow<ThrowAbilityVO>},
    {"warmup", makeRow<WarmupAbilityVO>},
    {"plant", makeRow<PlantAbilityVO>},
    {"move", makeRow<MoveAbilityVO>},
    {"jet", makeRow<JetAbilityVO>},
    {"spurt", makeRow<SpurtAbilityVO>},
    {"crazy", makeRow<CrazyAbilityVO>},
    {"speedup", makeRow<SpeedUpAbilityVO>},
    {"shield_and_speedup", makeRow<ShieldAndSpeedUpAbilityVO>},
};
} // namespace

Ref<AbilityVO> AbilityVO::createVO(const Xml& entry) {
    const std::string name = entry.attr("name");
    for (const Kind& kind : kinds) {
        if (kind.name != name) continue;
        Ref<AbilityVO> row = kind.make();
        // The call is virtual, so the fields of the class just made are filled although the
        // pointer is to the base.
        row->valueOfXML(entry);
        return row;
    }
    Log::warning("no ability is called " + name);
    return {};
}

void AbilityVO::valueOfXML(const Xml& entry) { read(entry, "id", id, "name", name, "mainAction", mainAction); }

// --- Weapons -----------------------------------------------------------------------------------------------------

namespace {
// Attribute names are ignored: the order in which the attributes come is the order of the shots.
void append(std::vector<double>& numbers, const Xml& element) {
    for (const auto& [name, text] : element.attributes()) numbers.push_back(toNumber(text));
}
} // namespace

void FireAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry.child("shuxing"), "gjl", harmfulness, "sjxs", attenuation, "gjfdfw", attackingDomain, "shesu",
         firingRate, "lianfa", canRunningFire, "dfshu", shrapnelsPerBullet, "zdtj", bulletVolome, "djrl", clipCapacity,
         "xdfw", shotgunRange, "xdfwkd", shotgunRangeVariety);
    // The coefficients are read from the whole entry, not from its "shuxing" child.
    weaponCoefficients = WeaponCoefficientVO::valueOfXML(entry);
    // dx and dy are appended to and not cleared, so an object should be filled only once.
    append(dx, entry.child("dx"));
    append(dy, entry.child("dy"));
    // The leading 0 shifts the chances by one so that an index means the same shot as in dx and
    // dy: attributes 0.5 and 0.7 become {0, 0.5, 0.7}.
    rate = {0}; // the first shot has no direction to keep
    append(rate, entry.child("rate"));
}

void AimAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    const Xml shuxing = entry.child("shuxing");
    read(shuxing, "isSniper", isSniper, "qjsd", snipeAimRate, "jsjl", meleeDistance);
    // Zoom levels share one attribute, parted by blanks: "0.5 0.25" gives two levels.
    for (const std::string& level : split(shuxing.attr("stats"), " ")) stats.push_back(toNumber(level));
}

void ReloadAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry.child("shuxing"), "hdjsd", reloadTime);
}

void MeleeAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry, "anim", anim);
    read(entry.child("shuxing"), "gjl_c", meleeStab, "gjjl", meleeAttackDistance, "cc", meleeStabLength, "ck",
         meleeStabWidth, "cg", meleeStabHeight, "cjg", meleeStabInterval);
    weaponCoefficients = WeaponCoefficientVO::valueOfXML(entry);
}

void ThrowAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    // Blast, pull and flash values are all read whatever the grenade's kind; those that its row
    // leaves out become 0 or empty.
    read(entry.child("shuxing"), "gjl", harmfulness, "gjfdfw", attackingDomain, "pzxs", grenadeQuality, "effType",
         effectType, "ylfw", forceRange, "ylsj", forceTime, "ylsd", forceSpeed, "ylsh", forceDamage, "flashIntensity",
         flashIntensity, "flashTime", flashTime, "flashTimePlus", flashTimePlus, "color", color, "dp",
         distanceAttenuation, "imageType", imageType);
}

int32_t ThrowAbilityVO::damageAt(double harmfulness, double quality, double attackingDomain, double distance) {
    // Damage falls in a straight line with distance and is made whole before the random spread.
    // With harmfulness 160, quality 0.125 and distance 4 it is 160 * 0.5 = 80. It stays above 0
    // only while quality * distance is below 1.
    const int32_t damage = toInt32(harmfulness * (1 - quality * distance));
    // The draw is stretched around 0, so 0.5 changes nothing. With a spread of 0.5, a draw of 0.75
    // turns 80 into 100 and one of 0.25 turns it into 60.
    return toInt32(damage * (1 + (Random::random() * 2 - 1) * attackingDomain));
}

// --- Characters --------------------------------------------------------------------------------------------------

void JetAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry, "anim", anim);
    read(entry.child("shuxing"), "bomb", bombID, "cool", cooldown);
}

void SpurtAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry, "anim", anim);
    read(entry.child("shuxing"), "evilccsd", spurtSpeed, "evilccjl", spurtDistance, "cool", thumpCoolDown,
         "attackRange", attackRange, "damage", damage);
}

void CrazyAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    // These fields are integers, so read picks the integer overload of take; the two speed-up
    // abilities below use doubles.
    read(entry.child("shuxing"), "speedup", speedUp, "time", SkillDuration, "cool", skillCoolDown);
}

void SpeedUpAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry.child("shuxing"), "rate", rate, "duration", duration, "cool", cooldown);
}

void ShieldAndSpeedUpAbilityVO::valueOfXML(const Xml& entry) {
    AbilityVO::valueOfXML(entry);
    read(entry.child("shuxing"), "speedRate", speedRate, "shieldRate", shieldRate, "duration", duration, "cool",
         cooldown);
}

} // namespace qm
