#pragma once
#include "battle/logic/model/player/QMBattleNetPlayer.h"

#include <numbers>
#include <optional>

namespace qm {

/// A computer-controlled enemy or ally in a challenge. Plays back status units (records of its state) like a remote
/// player, but writes them itself, from its own decisions.
class QMBattleLocalNPCPlayer : public QMBattleNetPlayer {
public:
    static constexpr int32_t AI_NONE = 1, AI_RUN = 2, AI_ATTACK_CUT = 3, AI_ATTACK_SHOOT = 4;
    static constexpr int32_t STATE_FREQ = 200; // milliseconds between two decisions
    static constexpr double RUN_SPEED = 100;   // distance covered per decision

    using QMBattleNetPlayer::QMBattleNetPlayer;
    void update(double deltaTime) override;
    void reborn(const Ref<PlayerReborn>& record) override;
    void hitByPlayer(const Ref<HitOne>& hit, const std::string& attacker) override;
    void die(const std::string& killBy, const std::string& killByWeapon, int32_t jishaFangshi,
             const std::string& killType, int32_t successiveKill) override;

    int32_t aiLevel = 1;
    bool isDebugPlayer = false;
    bool isTargeted = false; // whether one of its enemies has chosen it as a target

    // --- Values for the next status unit that it writes ----------------------------------------------------------
    void walk(bool on) { _walking = on; }
    void reload(bool on) { _reloading = on; }
    void jump(bool on) { _jumping = on; }
    void squat(bool on) { _squatting = on; }
    void fire(bool on) { _firing = on; }
    void move(double dx, double dy, double dz) { _position += {dx, dy, dz}; }
    void setPosition(double x, double y, double z) { _position = {x, y, z}; }

private:
    void AI();
    void sendStatusUnit();

    std::optional<int32_t> getAttackTarget();
    std::optional<Vector3> getPositionByBid(int32_t bid) const;
    bool sees(int32_t bid) const; // whether no wall hides the participant with this id
    Vector3 place() const;        // its model's position
    bool reachTarget(const Vector3& point, double threshold) const;
    void runToTarget(const Vector3& point, double threshold);
    void setDirectionToTarget(const Vector3& point);
    void makeRoom(); // steps away from NPCs that stand too close

    void attack(int32_t target, double range);
    void playShot();
    void attackUser();
    void attackNpc(int32_t target);
    void cutTarget(int32_t target) { attack(target, 100); }
    void shootTarget(int32_t target);
    void runCircle();
    static int32_t getNextCircleTargetIndex(const Vector3& position, double threshold);
    static int32_t nearestPathIndex(const Vector3& position);

    double _stateCount = 0; // milliseconds since the last decision
    Vector3 _position;
    double _rotationX = -std::numbers::pi / 2, _rotationZ = 0;
    bool _walking = false, _reloading = false, _jumping = false, _squatting = false, _firing = false;
    int32_t _attackTarget = 0;  // `bid` of the enemy that it has chosen as its target; 0: none yet
    int32_t _circleTarget = -1; // index of the next point on the closed path; -1: none yet
};

} // namespace qm
