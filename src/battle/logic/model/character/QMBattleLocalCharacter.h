#pragma once
#include "battle/logic/model/character/QMBattleCharacter.h"

#include <array>

namespace qm {

struct BulletHit;
struct HitOne;
class QMBattleCameraController;
class QMBattleLocalPlayer;
class QMBattleMode;
class QMBattlePlayerController;

/// The character of the player who sits here: carries the player's packages of weapons, aims with some help, proposes its
/// hits, and writes the status unit that the others get.
class QMBattleLocalCharacter : public QMBattleCharacter {
public:
    explicit QMBattleLocalCharacter(const Ref<IQMBattlePlayer>& belongTo);
    ~QMBattleLocalCharacter() override;

    void init(const Ref<PlayerBattleVO>& playerBattleVO) override;
    void update(double deltaTime) override;
    void dispose() override;

    // --- lives
    void reborn(const Vector3& pos, double rotateZ, int32_t hp, int32_t armor, int32_t curPack, int32_t curWeaponID);
    void die(const std::string& animType) override;
    void reset(); // between two lives
    void setHp(int32_t hp, bool heal = false);
    void evilAbilityUpgrade(int32_t level, int32_t maxHp, int32_t hp) override;
    void personalRecover(int32_t hp) override;
    void showStiffnessEffect(double time, double slowRate);
    std::string animType() const override { return _animType; }

    // --- packages and weapons. Slots that are occupied form a ring
    int32_t curWeaponIndex = 0, nextWeaponIndex = 0, preWeaponIndex = 0; // slots, as the display last heard
    int32_t curWeaponPacIndex() const override { return _currentWeaponPacIndex; }
    Ref<QMBattleWeapon> getWeapon(int32_t slot) const override;
    Ref<QMBattleWeapon> bombWeapon() const override { return getWeapon(PACKAGE_SLOT_BOMB); }
    Ref<QMBattleWeapon> getNextWeapon() const override;
    Ref<QMBattleWeapon> getNextWeaponExceptCurrent() const override;
    Ref<QMBattleWeapon> getDiscardWeapon() const override;
    void changeWeapon(int32_t weaponID) override;
    void changePack(int32_t prePackIndex, int32_t nextPackIndex) override;
    int32_t canChangePackgeTo(int32_t index) override; // refusals show a tip
    void proposeChangeWeapon(int32_t weaponId) override;
    /// 1 and 2: the slot before and after the one in hand; else that slot.
    void proposeChangeWeaponIndex(int32_t weaponIndex) override;
    void proposeChangeWeaponPack(int32_t packIndex) override;
    void proposeDiscardWeapon() override;
    void setWeaponUsed() override { _isWeaponUsed = true; } // the package stays until the next life
    void restoreAmmo();

    // --- hits
    void setupShotgunHitPropose(const std::vector<HitWhats>& hitWhats, int32_t attackType = 0) override;
    void calculateHit(const HitWhats& hitWhat, int32_t attackType, BulletHit& normalHitPropose,
                      BulletHit& npcHitPropose);

    void painting() override;
    void playKillSound(int32_t status, int32_t jishacishu) override;
    void updateStatusUnit();

    double RotateSmooth = 0.9; // share of what is left to turn that one step turns
    int32_t curState = 0;      // of the aim's help: 0 free, 1 pulls, 2 holds, 3 follows

protected:
    void initWeapons(const Ref<PlayerBattleVO>& playerBattleVO) override;
    void disposeWeapons() override;

private:
    static constexpr int32_t _heartBeatThreshold = 10;
    static constexpr std::array<int32_t, 7> _weaponIndexOrdered{1, 2, 3, 4, 6, 7, 5};

    // --- aim
    struct Sighting;
    Sighting sight(const QMBattleCharacter& enemy) const;
    void updateAim();
    void checkHeld(), followHeld(const Sighting& sighting);
    void searchEnemy(double averageZ, double averageX);
    void turnTo(const Sighting& sighting);
    void holdView(double averageX);
    void releaseAim(), releaseAim(double smooth);
    void updateView();
    void updateTurn(double deltaTime);

    // --- weapons
    Ref<QMBattleWeapon> makeWeapon(const Ref<WeaponVO>& weapon);
    void resetPackWeapons(int32_t packIndex);
    void resetThrowable(int32_t packIndex, int32_t slot, const Ref<WeaponVO>& weapon);
    void takeInHand(const Ref<QMBattleWeapon>& weapon);
    void showWeapons(int32_t slot, int32_t weaponID);
    int32_t occupiedFrom(int32_t position, int32_t step, int32_t otherwise) const;
    void playDeath(const std::string& animType);

    // --- hits
    void proposeOn(const QMBattleWeaponHitWhatContent& content, int32_t attackType, double loss, HitOne& hit) const;
    double damageAt(const QMBattleWeaponHitWhatContent& content, double loss) const;
    int32_t spread(int32_t damage) const;

    WeakRef<QMBattleLocalPlayer> localPlayer_;
    int32_t _currentWeaponPacIndex = 1;
    bool _isWeaponUsed = false;
    std::string _animType;

    WeakRef<QMBattleCharacter> _lastLockedPlayer;
    Vector3 orgLockedPostion;
    double _backTargetRotationZ = 0, _backTargetRotationX = 0;
    bool _isXNeedRotate = false;
    std::vector<double> _accumulateZDelta, _accumulateXDelta;
    double _sumZDelta = 0, _sumXDelta = 0;
    double _lastRotationZ = 0, _accumulateRotationZ = 0;
    WeakRef<QMBattleMode> mode_;

    int32_t _dyingCount = 0; // ms
    int32_t _maxPaintTime = 0;
    bool _firstPaint = false;
    bool _stiffing = false;
    int32_t _stiffTimer = 0, _stiffTotalTime = 0; // ms
    double _stiffRate = 0;
};

} // namespace qm
