#pragma once
#include "platform/data/HashMap.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/scene/Vector3.h"

#include <map>
#include <string>
#include <vector>

class Node3D;

namespace qm {

class IQMBattlePlayer;
class PackageVO;
class QMBattleAdornment;
class QMBattleEvilAbility;
class QMBattlePveAbility;
class QMBattleWeapon;
class QMBattleWeaponHitWhatContent;
class QMCharacterSound;
class WeaponVO;

/// The public interface of a character in a battle. Sends the event "attack" or "reload" when it begins to attack
/// or reload. Angles are in degrees, lengths in world units.
class IQMBattleCharacter : public EventDispatcher {
public:
    using WeaponSlots = std::map<int32_t, Ref<QMBattleWeapon>>;
    using HitWhats = std::vector<Ref<QMBattleWeaponHitWhatContent>>;

    Ref<IQMBattlePlayer> belongTo() const { return belongTo_.lock(); } // the player that owns it
    Ref<Node3D> model;                                                 // root of its 3D models, at the feet
    std::string modelChaName = "2501"; // id of the body that is shown: a default one until the player's own is loaded

    // --- Health --------------------------------------------------------------------------------------------------
    int32_t hp = 0; // to be changed by `setHp`, which updates the HUD
    double armor = 0;
    int32_t maxArmor = 0;
    double invincibleTime = 0;    // seconds after a spawn
    bool isDying = false;         // died a moment ago
    bool isBeingAttacked = false; // was hit a moment ago
    /// The slowdown after a hit: its duration in seconds, and the share of speed lost.
    double hitStiffnessTime = 0, hitStiffnessSlowRate = 0;

    // --- View: the pitch is 0 straight up and -90 level; a yaw of 0 faces -y, 90 faces +x ------------------------
    double rotateX = -90, rotateZ = 0;
    double targetRotationX = -90, targetRotationZ = 0; // the angles to which the view turns
    double lastRotateX = 0, lastRotateZ = 0;           // how far the view was from its target before the last step
    Vector3 direction{0, -1, 0};                       // unit vector of the view in the last step
    Vector3 getDirection() const;                      // unit vector of the current view
    Vector3 getRight() const;                          // horizontal

    // --- Motion --------------------------------------------------------------------------------------------------
    double runSpeed = 0;    // world units per 50 ms
    double anquangaodu = 0; // largest height of a fall without damage
    double burden = 0;      // weight that it can carry
    bool isFalling = false, onWall = false, onRoof = false, isMovingSlowly = false;
    bool isMovingForward = false, isMovingBackward = false, isMovingLeftward = false, isMovingRightward = false;
    virtual bool isJumping() const = 0;
    virtual bool isMoving() const = 0;
    virtual bool isSquatingDown() const = 0;
    virtual Vector3 curMoveSpeed() const = 0;

    // --- Size ----------------------------------------------------------------------------------------------------
    double sizeLength = 0, sizeWidth = 0, sizeHeight = 0, sizeSquatHeight = 0;
    double getCurrentHeight() const { return sizeHeight; }

    // --- Adornments and abilities --------------------------------------------------------------------------------
    std::vector<Ref<QMBattleAdornment>> adornmentList;
    Ref<QMCharacterSound> characterSound;     // null before the set-up
    Ref<QMBattlePveAbility> pveAbility;       // upgrades from survival battles
    Ref<QMBattleEvilAbility> evilAbility;     // its level as an infected character
    virtual std::string animType() const = 0; // the animation of its last death

    // --- Weapons -------------------------------------------------------------------------------------------------
    HashMap<Ref<PackageVO>> weaponPackages; // the player's sets of weapons (packages), "1" to "5"
    /// The weapons by package and slot. Remote characters keep all their weapons in package 0, by weapon id.
    std::map<int32_t, WeaponSlots> weaponList;
    Ref<QMBattleWeapon> currentWeapon; // may be null
    bool isFiring = false, isReloading = false;
    bool shieldInput = false; // true: ignores the keys for weapons and spray paint
    virtual int32_t curWeaponPacIndex() const = 0;
    virtual Ref<QMBattleWeapon> bombWeapon() const = 0;
    virtual int32_t getWeaponIndexById(int32_t wId) const = 0; // the weapon's slot in the current package; -1: none
    virtual Ref<QMBattleWeapon> getDiscardWeapon() const = 0;
    virtual Ref<QMBattleWeapon> getNextWeaponExceptCurrent() const = 0;

    virtual void changeWeapon(int32_t weaponID) = 0;
    virtual void changePack(int32_t prePackIndex, int32_t nextPackIndex) = 0;
    virtual int32_t canChangePackgeTo(int32_t index) = 0; // id of the weapon to hold after the change; 0: can't change
    virtual void proposeChangeWeapon(int32_t weaponId) = 0;
    virtual void proposeChangeWeaponIndex(int32_t weaponIndex) = 0;
    virtual void proposeChangeWeaponSlot(int32_t slot) = 0;
    virtual void proposeChangeWeaponPack(int32_t packIndex) = 0;
    virtual void proposeDiscardWeapon() = 0;
    virtual void setWeaponUsed() = 0;
    virtual void createNewThrowingWeapon(const Ref<WeaponVO>& weaponVO) = 0;

    // --- Fighting ------------------------------------------------------------------------------------------------
    virtual void proposeShot() = 0;
    virtual void stopShot() = 0;
    virtual void proposeReload() = 0;
    virtual void setupHitPropose(const HitWhats& hitWhat, int32_t attackType = 0) = 0;
    virtual void setupShotgunHitPropose(const std::vector<HitWhats>& hitWhats, int32_t attackType = 0) = 0;

    // --- Clips; `time`: duration in seconds; `fadeTime`: the share of `time` in which the clip fades in ----------
    virtual void playAnimation(const std::string& index, double time, bool resetToStart = false, bool loop = false,
                               double fadeTime = 0.1) = 0; // on the first-person arms and weapon
    virtual void playUpperAnimation(const std::string& type_suffix, const std::string& index, double time,
                                    bool reset = false, bool loop = false) = 0;
    virtual void playLowerAnimation(const std::string& index, double time, bool reset = false, bool loop = false) = 0;

    // --- Reactions to events of the battle -----------------------------------------------------------------------
    virtual void evilAbilityUpgrade(int32_t level, int32_t maxHp, int32_t hp) = 0;
    virtual void personalRecover(int32_t hp) = 0;
    virtual bool getRadioGender() const = 0; // true: male
    virtual void painting() = 0;
    virtual void playKillSound(int32_t status, int32_t jishacishu) = 0;
    virtual void dispose() = 0;

    // These do nothing, because the move ability handles squatting and jumping.
    void squatDown() {}
    void squatUp() {}
    void handleJumpKeyDown() {}
    void handleJumpKeyUp() {}

protected:
    explicit IQMBattleCharacter(const Ref<IQMBattlePlayer>& belongTo);
    ~IQMBattleCharacter() override;

private:
    WeakRef<IQMBattlePlayer> belongTo_;
};

} // namespace qm
