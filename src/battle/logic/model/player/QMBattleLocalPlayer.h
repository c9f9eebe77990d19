#pragma once
#include "battle/logic/model/player/BattleParticipant.h"
#include "battle/logic/model/player/executor/BaseLocalExecutor.h"
#include "platform/scene/Vector3.h"

#include <cmath>

namespace qm {

class QMBattleLocalCharacter;
struct MonsterHitOne;
struct PlayerReborn;

/// The participant controlled by the user: deaths and spawns with their cameras and screens, reactions to hits,
/// invincibility, and statistics after a death. The body is a `QMBattleLocalCharacter`.
class QMBattleLocalPlayer : public BaseLocalExecutor, public BattleParticipant {
public:
    QMBattleLocalPlayer();
    ~QMBattleLocalPlayer() override;
    void init(const Ref<PlayerBattleVO>& record);
    void dispose();
    void update(double deltaTime) override;

    // --- Identity ------------------------------------------------------------------------------------------------
    std::string bid() const override;
    const std::string& xid() const override;
    Ref<QMBattleCharacter> character() const override;
    const Ref<QMBattleLocalCharacter>& localCharacter() const { return _character; }
    const Ref<StatusUnit>& getCurrentSC() const override { return _currentSu; }
    bool isInvincible() const override { return _isInvincible; }
    int32_t rttToServer() const override;
    int32_t sueBattleCnt() const override { return _sueBattleCnt; }
    int32_t sueDayCnt() const override { return _sueDayCnt; }
    void setSueBattleCnt(int32_t count) { _sueBattleCnt = count; }
    void setSueDayCnt(int32_t count) { _sueDayCnt = count; }

    // --- Lives and hits ------------------------------------------------------------------------------------------
    void reborn(const Ref<PlayerReborn>& record);
    void hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker); // `attacker`: peer address
    void hitByEvilPlayer(const Ref<HitOne>& hit, const std::string& attacker);
    void hitByMonster(const Ref<MonsterHitOne>& hit, int32_t monster); // `monster`: broadcast id
    int32_t lifeCycle() const { return _lifeCycle; }                   // the server's number of the current life
    Ref<PlayerReborn> lastReborn;
    void tryReborn(double deltaTime); // only for robot battles

    void setHp(int32_t hp);
    void restoreHp(int32_t hp);
    void restoreAmmo();
    /// Lets an electric grenade pull the player towards `target`. A null `direction` ends the pull.
    void pullByForce(const Vector3* direction, const Vector3& target = {}, double speed = 0);

    // --- The statistics screen shown after a death ---------------------------------------------------------------
    void showStatistics();
    void closeStatistics();
    bool isShowingStatistics() const { return _isShowingStatistics; }
    std::string lastKillByName, lastKillByWeapon;

    // --- Kills in a row, in robot battles ------------------------------------------------------------------------
    int32_t successiveKill() const override { return _successiveKill; }
    void setSuccessiveKill(int32_t count);
    void resetSuccessiveTimer() { _successiveTimer = 100; }

    std::string foe; // broadcast id of the last remote player to kill the local player

    // --- Movement keys that are held down, even while the character is dead --------------------------------------
    bool isForwardButtonDown = false, isBackwardButtonDown = false, isLeftwardButtonDown = false,
         isRightwardButtonDown = false;
    void moveAsHeld(); // moves the character as the held keys say, after a spawn or a change of body

private:
    void updateInvincibility(int32_t milliseconds);
    void guardFallOut();
    void updateStatistics(int32_t milliseconds);
    void updateRobotBattle(double deltaTime);
    void showHitShake();
    void showEvilHitShake();
    void stiffen(const HitOne& hit);
    void repel(const HitOne& hit, const std::string& attacker);
    void showAttackSource(const std::string& attacker);
    void die(const std::string& killer, const std::string& weapon, const std::string& killType, int32_t streak);
    void placeHoverCamera(const QMBattleCharacter* killer);

    Ref<QMBattleLocalCharacter> _character;
    int32_t _lifeCycle = 0;
    bool _isShowingStatistics = false;
    int32_t _statisticsTime = 0; // milliseconds left
    bool _isInvincible = false;
    int32_t _invincibleDuration = 0; // milliseconds of invincibility left; 0: countdown not started
    int32_t _successiveKill = 1;
    double _successiveTimer = NAN; // units of 50 ms until the kill streak ends; NaN: no kill yet
    double _rebornCountdown = -1;  // robot battles: milliseconds until the next spawn; below 0: spawns at once
    bool _fallOutSent = false;     // whether `guardFallOut` has reported a fall in this life
    int32_t _sueBattleCnt = 0, _sueDayCnt = 0;
};

} // namespace qm
