#pragma once
#include "platform/core/List.h"
#include "platform/data/Xml.h"

namespace qm {

class WeaponCoefficientVO;

/// An ability of a weapon or a character, with the values that it works with: a row of the ability table. Lengths are
/// in world units.
class AbilityVO : public Object {
public:
    int32_t id = 0;
    std::string name;       // picks the class, here and in the battle
    std::string mainAction; // the input that switches it on and off

    /// None for an unknown name.
    static Ref<AbilityVO> createVO(const Xml& entry);
    virtual void valueOfXML(const Xml& entry);
};

// --- Weapons -----------------------------------------------------------------------------------------------------

/// Shots and missiles.
class FireAbilityVO : public AbilityVO {
public:
    double harmfulness = 0;
    double attenuation = 0;     // damage lost with each unit of distance
    double attackingDomain = 0; // random spread of the damage, as a share
    double firingRate = 0;      // shots a second
    int32_t canRunningFire = 0; // holding the key goes on firing
    int32_t shrapnelsPerBullet = 0;
    double bulletVolome = 0;  // radius of a bullet
    int32_t clipCapacity = 0; // shots until the spray repeats
    Ref<WeaponCoefficientVO> weaponCoefficients;
    double shotgunRange = 0, shotgunRangeVariety = 0; // spread of pellets, and its growth with each shot

    // The spray, shot by shot: sideways step, upward kick, and the chance that the step keeps its direction.
    std::vector<double> dx, dy, rate;

    void valueOfXML(const Xml& entry) override;
};

class AimAbilityVO : public AbilityVO {
public:
    int32_t isSniper = 0;      // a scope, which a shot drops for a while
    std::vector<double> stats; // zoom levels, as factors on the field of view
    double snipeAimRate = 0;   // seconds until the scope is back
    double meleeDistance = 0;  // above 0: near enemies matter

    void valueOfXML(const Xml& entry) override;
};

class ReloadAbilityVO : public AbilityVO {
public:
    double reloadTime = 0; // seconds
    void valueOfXML(const Xml& entry) override;
};

class MeleeAbilityVO : public AbilityVO {
public:
    std::string anim;
    double meleeStab = 0;            // damage
    int32_t meleeAttackDistance = 0; // reach
    int32_t meleeStabLength = 0, meleeStabWidth = 0, meleeStabHeight = 0;
    double meleeStabInterval = 0; // seconds a swing takes; it hits at half of it
    Ref<WeaponCoefficientVO> weaponCoefficients;

    void valueOfXML(const Xml& entry) override;
};

class ThrowAbilityVO : public AbilityVO {
public:
    double harmfulness = 0, attackingDomain = 0;
    double grenadeQuality = 0; // damage lost with each unit from the blast, as a share
    int32_t effectType = 0;
    /// What a blast does from so far away: by chance a little more or less.
    int32_t damageAt(double distance) const { return damageAt(harmfulness, grenadeQuality, attackingDomain, distance); }
    static int32_t damageAt(double harmfulness, double quality, double attackingDomain, double distance);

    // --- Electric grenades pull towards the blast first ----------------------------------------------------------
    double forceRange = 0;
    int32_t forceTime = 0; // seconds
    int32_t forceSpeed = 0;
    int32_t forceDamage = 0; // for each 100 ms

    // --- Flashbangs ----------------------------------------------------------------------------------------------
    double flashIntensity = 0;               // 0 to 1
    double flashTime = 0, flashTimePlus = 0; // ms at full strength, and of fading
    uint32_t color = 0;
    double distanceAttenuation = 0;
    std::string imageType;

    void valueOfXML(const Xml& entry) override;
};

class WarmupAbilityVO : public AbilityVO {};
class PlantAbilityVO : public AbilityVO {};

// --- Characters --------------------------------------------------------------------------------------------------
// Times in seconds; speeds are factors on the character's own.

class MoveAbilityVO : public AbilityVO {};

class JetAbilityVO : public AbilityVO {
public:
    int32_t bombID = 0; // the weapon that it throws
    double cooldown = 0;
    std::string anim;

    void valueOfXML(const Xml& entry) override;
};

class SpurtAbilityVO : public AbilityVO {
public:
    int32_t spurtSpeed = 0, spurtDistance = 0;
    int32_t thumpCoolDown = 0;
    // The strike at its end.
    double attackRange = 0, damage = 0;
    std::string anim;

    void valueOfXML(const Xml& entry) override;
};

class CrazyAbilityVO : public AbilityVO {
public:
    int32_t speedUp = 0;
    int32_t SkillDuration = 0, skillCoolDown = 0;

    void valueOfXML(const Xml& entry) override;
};

class SpeedUpAbilityVO : public AbilityVO {
public:
    double rate = 0;
    double duration = 0, cooldown = 0;

    void valueOfXML(const Xml& entry) override;
};

class ShieldAndSpeedUpAbilityVO : public AbilityVO {
public:
    double speedRate = 0;
    double shieldRate = 0; // share of the damage that is held off
    double duration = 0, cooldown = 0;

    void valueOfXML(const Xml& entry) override;
};

} // namespace qm
