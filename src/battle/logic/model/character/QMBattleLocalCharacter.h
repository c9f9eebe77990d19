#pragma once
#include "battle/logic/model/character/QMBattleCharacter.h"

#include <array>

namespace qm {

class HitProposal;
class QMBattleSpeedBuff;

/// The local player's character: carries the player's packages (sets of weapons), assists aiming, reports its hits, and
/// writes the status unit (a record of its state) that is sent to the other players.
class QMBattleLocalCharacter : public QMBattleCharacter {
public:
    explicit QMBattleLocalCharacter(const Ref<IQMBattlePlayer>& belongTo);
    ~QMBattleLocalCharacter() override;

    void update(double deltaTime) override;
    void dispose() override;

    // --- Lives ---------------------------------------------------------------------------------------------------
    void reborn(const Vector3& pos, double rotateZ, int32_t hp, int32_t armor, int32_t curPack, int32_t curWeaponID);
    void die(const std::string& animType) override;
    void reset(); // called between two lives
    void setHp(int32_t hp, bool heal = false);
    void evilAbilityUpgrade(int32_t level, int32_t maxHp, int32_t hp) override;
    void personalRecover(int32_t hp) override;
    void showStiffnessEffect(double time, double slowRate); // slows the character down after a hit; `time`: in seconds
    std::string animType() const override { return _animType; }

    // --- Packages and weapons ------------------------------------------------------------------------------------
    // When the player steps through the weapons, the last occupied slot is followed by the first one.
    int32_t curWeaponIndex = 0, nextWeaponIndex = 0, preWeaponIndex = 0; // slots, as last sent to the HUD
    int32_t curWeaponPacIndex() const override { return _currentWeaponPacIndex; }
    Ref<QMBattleWeapon> getWeapon(int32_t slot) const override { return weaponAt(_currentWeaponPacIndex, slot); }
    Ref<QMBattleWeapon> bombWeapon() const override { return getWeapon(PACKAGE_SLOT_BOMB); }
    Ref<QMBattleWeapon> getNextWeapon() const override;
    Ref<QMBattleWeapon> getNextWeaponExceptCurrent() const override;
    Ref<QMBattleWeapon> getDiscardWeapon() const override;
    void changeWeapon(int32_t weaponID) override;
    void changePack(int32_t prePackIndex, int32_t nextPackIndex) override;
    int32_t canChangePackgeTo(int32_t index) override; // shows a tip if it refuses
    void proposeChangeWeapon(int32_t weaponId) override;
    /// `weaponIndex`: 1 selects the previous weapon, 2 the next one; any other number is a slot.
    void proposeChangeWeaponIndex(int32_t weaponIndex) override;
    void proposeChangeWeaponSlot(int32_t slot) override;
    void proposeChangeWeaponPack(int32_t packIndex) override;
    void proposeDiscardWeapon() override;
    void setWeaponUsed() override { _isWeaponUsed = true; } // forbids changing the weapon package until the next life
    void restoreAmmo();

    void setupShotgunHitPropose(const std::vector<HitWhats>& hitWhats, int32_t attackType = 0) override;
    void painting() override;
    void playKillSound(int32_t status, int32_t jishacishu) override;
    void updateStatusUnit();

    // --- Aim assistance ------------------------------------------------------------------------------------------
    enum AimState : int32_t { FREE = 0, PULL = 1, HOLD = 2, FOLLOW = 3 };
    int32_t curState = FREE;
    double RotateSmooth = 0.9; // share of the remaining angle by which it turns in each step

protected:
    void initWeapons(const Ref<PlayerBattleVO>& playerBattleVO) override;
    void disposeWeapons() override;
    virtual void resetWeaponSpecialAbilityStat() {} // called before a newly selected weapon is activated

private:
    // --- Lives ---------------------------------------------------------------------------------------------------
    void showBody();
    void updateDying(double deltaTime);
    void updateTurn(double deltaTime);
    void updateView();

    // --- Weapons -------------------------------------------------------------------------------------------------
    Ref<QMBattleWeapon> weaponAt(int32_t packIndex, int32_t slot) const;
    Ref<QMBattleWeapon> makeWeapon(const Ref<WeaponVO>& weapon);
    void makePackage(int32_t packIndex, PackageVO& package);
    void resetPackWeapons(int32_t packIndex);
    void restoreGrenade();
    void takeInHand(const Ref<QMBattleWeapon>& weapon);
    void showAmmo(int32_t weaponID) const;
    void showRing(int32_t slot);
    int32_t neighbour(int32_t slot, int32_t step) const; // the next occupied slot in the direction `step`

    // --- Aim assistance ------------------------------------------------------------------------------------------
    struct Sighting;
    Sighting sight(const QMBattleCharacter& enemy) const;
    void updateAim();
    void checkHeld(const QMBattleCharacter& enemy);
    void searchEnemy(double averageZ, double averageX);
    void aimAt(const Sighting& sighting);
    void holdView(double averageX);
    void release();     // ends the assistance, and restores the normal turning speed
    void forgetEnemy(); // ends the assistance, but keeps its slower turning speed

    static constexpr int32_t _heartBeatThreshold = 10;
    static constexpr std::array<int32_t, 7> _weaponIndexOrdered{1, 2, 3, 4, 6, 7, 5};

    int32_t _currentWeaponPacIndex = 1;
    bool _isWeaponUsed = false;

    // --- Aim assistance; angles in degrees -----------------------------------------------------------------------
    /// How far the view still had to turn in each of the last three steps. `average` adds a value and returns the mean.
    struct Recent {
        std::array<double, 3> values{};
        int count = 0;
        double average(double next);
    };
    Recent _accumulateZDelta, _accumulateXDelta;
    WeakRef<QMBattleCharacter> _lastLockedPlayer;
    Vector3 orgLockedPostion;
    double _backTargetRotationZ = 0, _backTargetRotationX = 0;
    bool _isXNeedRotate = false;
    double _lastRotationZ = 0, _accumulateRotationZ = 0;

    std::string _animType;
    int32_t _dyingCount = 0; // ms since its death
    int32_t _maxPaintTime = 0;
    bool _firstPaint = false;
    Ref<QMBattleSpeedBuff> _stiffness; // the slowdown after the last hit
};

} // namespace qm
