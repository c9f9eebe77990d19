#pragma once
#include "mvc/vo/commodity/CommodityVO.h"

#include <cmath>

namespace qm {

class FrontSightVO;
class WeaponCoefficientVO;
struct WeaponInfo;

/// What a weapon's row says and all its copies share. Kinds of weapons read different parts; reals that a kind has no
/// use for stay not-a-number. Lengths are in world units, times in seconds.
struct WeaponData {
    // --- Ladder and store ----------------------------------------------------------------------------------------
    int32_t gst = 0; // mark of the store's guide
    int32_t wt = 0;  // frame of its tile
    std::string nl;  // id of the weapon at the next ladder level
    int32_t ldLevel = 0;
    int32_t level = 0; // badge in the tip
    int32_t um = 0;    // currency of an upgrade: 1 game coins, 2 paid currency
    List<std::string> umGold, umRealMoney;
    double durability = NAN; // when whole

    // --- Ratings in tips, 0 to 100 -------------------------------------------------------------------------------
    double killability_s = NAN, flexible_s = NAN, accurate_s = NAN, fRate_s = NAN, penetrate_s = NAN;
    double scope_s = NAN, distance_s = NAN;

    // --- Ammunition ----------------------------------------------------------------------------------------------
    int32_t clipCapacity = 0, bulletsCarryingCapacity = 0;
    int32_t pveBulletsCarryingMultiple = 0; // of the spare rounds in survival battles

    // --- Damage --------------------------------------------------------------------------------------------------
    double harmfulness = NAN;     // of a bullet, pellet or blast
    double attenuation = NAN;     // lost with each unit of distance
    double attackingDomain = NAN; // random spread, as a share
    Ref<WeaponCoefficientVO> weaponCoefficients;
    double meleeChop = NAN, meleeStab = NAN; // of a slash and a stab
    int32_t repelDistance = 0;               // pushes infected characters back

    // --- Grenades ------------------------------------------------------------------------------------------------
    double grenadeQuality = NAN; // damage lost with each unit from the blast, as a share
    double grenadeExplodeDetention = NAN;
    double grenadeInitialSpeed = NAN, grenadeSpring = NAN, grenadeInitialHeight = NAN;

    // --- In the hand ---------------------------------------------------------------------------------------------
    double weight = NAN;
    double deployRate = NAN; // time to draw it
    Ref<FrontSightVO> frontSight;
    double frontSightRecoverRate = NAN;
    double aimingMoveCoefficient = NAN; // on the speed while zoomed in

    // --- Looks and sound -----------------------------------------------------------------------------------------
    std::string mc; // model, when it is not its own
    std::string fpAnim, tpAnim, showAnim;
    double animFireTime = NAN, animReloadTime = NAN;
    int32_t effectType = 0;
    std::string soundType;
};

/// A weapon. A third kind of record is the copy that a challenge stage makes with `clone`.
class WeaponVO : public CommodityVO, public WeaponData {
public:
    static constexpr int32_t KING_WEAPON_LEVEL = 7; // ladder level
    static constexpr int32_t CATEGORY_NORMAL = 0, CATEGORY_LADDER = 1;
    static constexpr int32_t BROKEN_DURABILITY = 0;

    static Ref<WeaponVO> valueOfXML(const Xml& row);
    static Ref<WeaponVO> getData(const Ref<WeaponInfo>& info); // none for an unknown id
    void clone(const Ref<WeaponVO>& source);

    // --- Kinds, by goods id; false for ids that the catalogue lacks ----------------------------------------------
    static bool isPrimaryWeapon(int32_t id), isSecondaryWeapon(int32_t id), isMeleeWeapon(int32_t id);
    static bool isShootingWeapon(int32_t id), isThorwingWeapon(int32_t id), isC4(int32_t id);
    static bool isShotgun(int32_t id), isSniper(int32_t id), isMachineGun(int32_t id), isBayonetRifle(int32_t id);
    static bool isGrenadeWeapon(int32_t id), isFlashbangWeapon(int32_t id), isSmokebangWeapon(int32_t id);
    static bool isSnipeRifle(int32_t id);   // a rifle that sniper battles allow
    static bool isQiChui(int32_t id);       // a shotgun that reloads its whole clip at once
    static bool isDoubleWeapon(int32_t id); // one for each hand
    static bool isLaserWeapon(int32_t id);

    /// The battle's slots. Throws for what has none.
    static constexpr int32_t PRIMARY_INDEX = 1, SECOND_INDEX = 2, MELLE_INDEX = 3, THROWING_INDEX = 4, C4_INDEX = 5;
    static int32_t getWeaponIndex(int32_t id);
    int32_t weaponType() const; // 1 primary, 2 secondary, 3 melee, 4 throwing, else -1

    int32_t categroy = CATEGORY_NORMAL;
    std::string series; // of a king weapon
    int32_t getKingSeason() const;
    double getUmGoldByIndex(int32_t index) const, getUmRealMoneyByIndex(int32_t index) const; // upgrade prices

    double currDurable = 1;
    int32_t packIndex = 0; // package that holds the owned weapon; 0 none
    bool isInUse() const override { return packIndex > 0; }
    int32_t ammoNumber = 0; // of a challenge: -1 fires without end
    int32_t getBulletsCarryingCapacity() const;

    double evilPromotion = NAN; // extra damage to infected characters, as a share
    double meleeDistance = NAN; // an enemy that is nearer brings the crosshair back
    double c4ExplosionRange = NAN;

    // --- Its 3D assets -------------------------------------------------------------------------------------------
    std::string getFpModelName() const, getTpModelName() const;
    std::string modelVersion() const, materialVersion() const;
    std::string modelUrl() const, backupModelUrl() const;
    std::string materialUrl() const, backupMaterialUrl() const;
    std::string ladderWpUpUrl() const, ladderWpUpUrl_backup() const; // picture

private:
    void readStore(const Xml& row);
    void readKind(const Xml& row);
    void readBattle(const Xml& row);
    std::string modelName() const { return mc.empty() ? name : mc; }
    double upgradePrice(const List<std::string>& prices, int32_t index) const;
};

} // namespace qm
