#pragma once
#include "battle/logic/model/character/QMBattleCharacter.h"

#include <deque>

namespace qm {

class StatusUnit;

/// A remote player's character, played back from the status units (records of its state) that its client sends. Turns
/// its legs in the direction of movement and shows a name plate to its partners. Robots derive from it.
class QMBattleNetCharacter : public QMBattleCharacter {
public:
    static constexpr int32_t NAME_BOARD_WIDTH = 256, NAME_BOARD_HEIGHT = 64;
    // `SU_SYNC_FREQ`: ms between two status units. The `CHASE` constants say how much faster the playback runs to catch
    // up while several status units are waiting.
    static constexpr int32_t SU_SYNC_FREQ = 200, LOW_SPEED_CHASE_MIN_SU_COUNT = 1, LOW_SPEED_CHASE_MAX_SU_COUNT = 5,
                             WARNING_SU_COUNT = 10;
    static constexpr double LOW_SPEED_CHASE_RATIO = 0.2, MAX_LOW_SPEED_CHASE = 1.5, HIGH_SPEED_CHASE_RATIO = 1;

    using QMBattleCharacter::QMBattleCharacter;

    void update(double deltaTime) override;
    /// Moves the character from the current status unit towards the next one; faster if more status units are waiting.
    void calculateNextSu(int32_t milliseconds, const Ref<StatusUnit>& next, const Ref<StatusUnit>& current,
                         const std::deque<Ref<StatusUnit>>& queue);

    // --- Lives ---------------------------------------------------------------------------------------------------
    virtual void reborn(const Vector3& pos, double rotateZ, int32_t weaponID, int32_t hp, int32_t armor);
    void die(const std::string& animType) override;
    void setHp(int32_t hp); // doesn't change the maximum
    void evilAbilityUpgrade(int32_t level, int32_t maxHp, int32_t hp) override;
    void personalRecover(int32_t hp) override;

    void changeWeapon(int32_t weaponID) override;
    void createNewThrowingWeapon(const Ref<WeaponVO>& weaponVO) override;

    // --- Name plate ----------------------------------------------------------------------------------------------
    void resetNameboard() override; // shows the plate of a living partner of the local player, else hides it
    void setNameBoardText(const std::string& text) override;
    void setNameboardTexture(int32_t textureId);
    void removeNameBoard();

    void setCanBeSeenBehindWall(bool seen) override; // true: shown in red through walls

protected:
    void initModel(const Ref<PlayerBattleVO>& playerBattleVO) override;
    void initWeapons(const Ref<PlayerBattleVO>& playerBattleVO) override;
    void disposeWeapons() override;

    Vector3 _movedDeltaPos;                        // the character's movement in the last logic step
    double _lowerRotZ = 0;                         // yaw of the legs
    int32_t _dyingCount = 0, _isDeadTimeCount = 0; // ms since its death; `_dyingCount`: only up to 3 s

private:
    /// After a small turn of the body on the spot, the legs are aligned with it within `_lowerRotTotalDelay` ms. They
    /// only move in the last `_lowerRotChasingDelay` ms.
    static constexpr int32_t _lowerRotTotalDelay = 4000, _lowerRotChasingDelay = 350;

    WeaponSlots& weapons() { return weaponList[0]; } // its weapons by weapon id
    Ref<QMBattleWeapon> weaponById(int32_t weaponID);

    void updateDying(int32_t milliseconds);
    void updateAlive(double deltaTime);
    void turnLegs(const Vector3& way, bool vertical, int32_t milliseconds);
    void showWeapon();
    void playSteps();

    void createNameBoard();
    void requestPlate(const std::optional<std::string>& text = {});
    bool isPartner() const; // whether it is on the local player's side

    int32_t _lowerRotDelay = 0; // ms until the legs are aligned with the body
    int32_t _unheardMs = 0;     // ms since it ran out of status units
};

} // namespace qm
