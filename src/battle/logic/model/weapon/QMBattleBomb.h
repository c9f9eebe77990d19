#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string>

class Timer;

namespace qm {

class QMBattleLocalBombWeapon;
class QMBattleWeaponAbility;
class QMC4Sound;
class WeaponVO;
struct C4Sync;

/// The bomb of a bomb battle. The server decides the bomb's state; this class plays its sounds and effects, and tells
/// the server when the local player plants or defuses it.
class QMBattleBomb : public Object {
public:
    static constexpr int32_t STATE_INVALID = 0, STATE_HELD = 1, STATE_DISCARDED = 2, STATE_PLANTED = 3,
                             STATE_REMOVING = 4, STATE_REMOVED = 5, STATE_EXPLODING = 6;
    static constexpr int32_t weaponTypeId = 1000;
    static constexpr int32_t PLANT_TIME = 5000, UNPACK_TIME = 7000; // ms
    static constexpr int32_t CHECK_PERIOD = 20;                     // ticks of 50 ms; beeps come in every second period

    QMBattleBomb();
    ~QMBattleBomb() override;
    void init();
    void dispose();
    void update(double deltaTime);

    // --- Messages of the server ----------------------------------------------------------------------------------
    void handleChange(const Ref<C4Sync>& sync); // throws for impossible changes
    void handleRoundOver();

    // --- Actions of the local player -----------------------------------------------------------------------------
    void onMouseDown();
    void onMouseUp();
    void onRemoveKeyDown();
    void onRemoveKeyUp();
    void requestPlant();
    void requestStartRemove();
    void requestQuitRemove();
    void finishRemoveTimer();

    bool canPlant() const, canRemove() const;
    bool isBombTeam() const, isHeldBySelf() const;
    bool isRemovingBomb() const, isSettingBomb() const; // while either is true, other key presses are ignored
    bool pointToTheBomb() const;

    int32_t holder() const { return _holder; } // 0: nobody
    int32_t state() const { return _state; }
    double x() const { return _place.x; }
    double y() const { return _place.y; }
    double z() const { return _place.z; }
    void getPosition(Vector3& position) const { position = _place; }
    const Ref<QMC4Sound>& c4Sound() const { return _c4Sound; }

    bool isInPlantArea = false, isInRemoveArea = false; // set by the battle's mode
    Ref<QMBattleLocalBombWeapon> bombObject;            // the local player's bomb weapon; stays set after it is dropped

private:
    enum Work { PLANTING = 1, DEFUSING = 2 }; // values that the HUD's progress bar expects
    using Change = void (QMBattleBomb::*)(C4Sync& sync);
    static Change findChange(int32_t current, int32_t target);
    void setXYZ(const C4Sync& sync);
    void setBombState(const C4Sync& sync);

    void quitGame(C4Sync& sync);
    void discardBomb(C4Sync& sync);
    void plantBomb(C4Sync& sync);
    void pickUpBomb(C4Sync& sync);
    void initializeBomb(C4Sync& sync);
    void startRemoveBomb(C4Sync& sync);
    void quitRemovingBomb(C4Sync& sync);
    void finishRemovingBomb(C4Sync& sync);
    void bombTimeUp(C4Sync& sync);
    void unchanged(C4Sync&) {}

    void giveToLocalPlayer();
    void tellHolder(int32_t holder) const;
    void reportDamage() const;
    void request(int32_t state, const Vector3& place, int32_t holder) const;
    void startCountdown(int32_t ms, Work kind, void (QMBattleBomb::*done)());
    void stopCountdown();
    void tip(const char* bombTeam, const char* others, const std::string& name = {}) const;
    void beep();
    void sendStatus();
    static Ref<QMBattleWeaponAbility> plantAbility();

    int32_t _holder = 0, _state = STATE_INVALID;
    Vector3 _place;        // the position that the server has sent
    Vector3 _soundPlace;   // where the bomb's sounds are played
    double _startTime = 0; // ms since the bomb was planted
    double _latency = 0;   // ticks of 50 ms since the current `CHECK_PERIOD` began
    bool _flicker = true;
    Ref<QMC4Sound> _c4Sound;
    Ref<Timer> _plantTimer; // runs during planting or defusing
    bool _planting = false;
    int32_t _syncCount = 1;
    Ref<WeaponVO> _vo;
};

} // namespace qm
