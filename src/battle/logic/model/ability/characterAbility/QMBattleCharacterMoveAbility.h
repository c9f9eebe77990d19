#pragma once
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterAbility.h"

#include <optional>

class EllipsoidCollider;
class Node3D;
class Timer;

namespace qm {

class QMBattleSpeedBuff;

/// Running, jumping, squatting, falling and climbing. Only the local player's movement is simulated; remote players'
/// movement is played back from the data that their clients send.
class QMBattleCharacterMoveAbility : public QMBattleCharacterAbility, public IRPCMoveAbility {
public:
    explicit QMBattleCharacterMoveAbility(const Ref<QMBattleCharacter>& character);
    ~QMBattleCharacterMoveAbility() override;

    void init() override;
    void turn(bool on, const std::string& action = {}) override;
    void update(double deltaTime) override;
    void deactive() override;
    void dispose() override;
    void stopMove(); // releases the four direction keys

    // --- States and clips ----------------------------------------------------------------------------------------
    void startRun() override;
    void startLowerRun() override;
    void startIdle() override;
    void startLowerIdle() override;

    // --- Jump and squat ------------------------------------------------------------------------------------------
    void startJump() override;
    void squatDown();
    void squatUp(); // stands up at once, or as soon as there is room
    void startSquatDown() override;
    void stopSquatDown() override;

    // --- Motion; each update is divided into short sub-steps -----------------------------------------------------
    void calcDisplacement(double deltaTime, Vector3& displacement);
    bool moveCalculate(Vector3 displacement, double deltaTime); // returns false if the character didn't move
    /// Corrects a movement so that it doesn't lead into other characters.
    void calcDesWithChas(const Vector3& characterCoords, double radiusZ, Vector3& delta, Vector3& destination);
    void calcDistancesToOthers();

    // --- Ladders, and walls for infected characters --------------------------------------------------------------
    void climbWall(std::string_view wallName, const Vector3& characterCoords, const Vector3& displacement,
                   double sWidth, double radiusZ, const std::vector<Ref<Node3D>>& objects, bool needJump);
    void startClimbWall();
    void stopClimbWall();

    // --- Keys ----------------------------------------------------------------------------------------------------
    bool isMovingForward() const { return _ways[FORWARD].key; }
    bool isMovingBackward() const { return _ways[BACKWARD].key; }
    bool isMovingLeftward() const { return _ways[LEFTWARD].key; }
    bool isMovingRightward() const { return _ways[RIGHTWARD].key; }
    void setIsMovingForward(bool on) { _ways[FORWARD].key = on; }
    void setIsMovingBackward(bool on) { _ways[BACKWARD].key = on; }
    void setIsMovingLeftward(bool on) { _ways[LEFTWARD].key = on; }
    void setIsMovingRightward(bool on) { _ways[RIGHTWARD].key = on; }

    bool isMoving = false;
    bool isJumping = false;
    bool isSquatingDown = false;
    Vector3 currentMoveSpeed; // w: 1 straight forward, -1 straight backward, else 0

    // --- Switched by other abilities and modes -------------------------------------------------------------------
    bool canClimb = true;
    bool takeFallDamage = true;
    bool freeze = false;

private:
    enum Way { FORWARD, BACKWARD, LEFTWARD, RIGHTWARD };
    struct WayState {
        bool key = false;
        double smooth = 0;       // 0 to 1: share of the full speed; takes `_moveSmoothTime` to rise or fall
        bool jumpMoving = false; // `key` when the current jump began
        double jumpSmooth = 0;   // `smooth` when the current jump began
    };
    static Way opposite(Way way) { return static_cast<Way>(way ^ 1); }
    static constexpr double _moveSmoothTime = 350;  // ms
    static constexpr double LONGEST_SUB_STEP = 0.5; // ticks of 50 ms
    static constexpr double _jumpMaxSpeed = 0.767;
    static constexpr double _OriginFallSpeed = -3, _DeltaFallSpeed = -4;

    void walkSlowly(bool slowly);
    void updateLocal(double deltaTime);
    void comeToRest();
    bool subStep(double deltaTime);
    void estimateMotion(double deltaTime);
    void updateSmooth(double ms);
    void updateSquat(double deltaTime);
    void updateStates(double deltaTime);
    void playRun();

    void takeOff();
    Vector3 freeWay(double radius, double radiusZ, const Vector3& displacement);
    void call(int32_t functionID) const;
    void showSquat(bool squatting) const; // updates the squat button on the screen

    void bePulled(double deltaTime, Vector3& displacement);
    void moveWay(Way way, const Vector3& along, double deltaTime, Vector3& displacement);
    double diagonalFactor(Way way) const;
    double carryJump(Way way, double diagonal, double deltaTime, Vector3& displacement);
    void endCarry();
    Vector3 takeOffDirection(Way way) const;
    void rise(double deltaTime, Vector3& displacement);

    double halfHeight() const, standingHalfHeight() const;
    bool isLiftedTooLong(double deltaTime, const Vector3& from, const Vector3& to);
    void slideWide(const Vector3& displacement, double radius, double radiusZ, Vector3& achieved) const;
    void climb(const Vector3& centre, const Vector3& displacement, double radius, double radiusZ);
    bool dropOff(const Vector3& centre, Vector3& displacement, Vector3& destination);
    bool sinks(const Vector3& centre, const std::vector<Ref<Node3D>>& objects) const;
    bool canStand(const Vector3& centre) const;
    void moveTo(const Vector3& place, double deltaTime);
    void land(const Vector3& achieved, const Vector3& displacement, double deltaTime);
    void hitGround(double impact);
    void playSteps(const Vector3& achieved, double deltaTime, bool moving);

    struct Other {
        Vector3 place;
        double reach; // smallest allowed horizontal distance between the two characters
        bool squats;
    };
    void push(const Other& other, const Vector3& from, double radiusZ, Vector3& delta, Vector3& destination) const;

    WayState _ways[4];
    bool _isJumpKeyDown = false;

    // --- Jump and fall -------------------------------------------------------------------------------------------
    bool _jumpToFall = false; // whether the character is falling after a jump
    double _jumpTimer = 0;    // remaining ms of the upward part of a jump
    Vector3 _jumpToDir{0, 0, 1}, _jumpDir;
    double _jumpMoveSpeed = 0;
    double _stateJumpTimer = 0;                // remaining ms of the jump's animation
    double _fallSpeed = _OriginFallSpeed;      // world units per 50 ms; negative: downwards
    bool _canFall = false;                     // whether there is nothing to stand on
    bool _fallsFreely = false, _stays = false; // `_fallsFreely`: in free fall; `_stays`: stands still on the ground
    /// Whether the character was stuck on an edge in mid-air and now falls. It ignores direction keys until it lands.
    bool _dropsOff = false;
    /// Where the character last dropped off an edge, to keep it from climbing back; null once it has stopped moving.
    std::optional<Vector3> _droppedAt;
    double _avoidClimbingCnt = 0;

    // --- Surface -------------------------------------------------------------------------------------------------
    Vector3 _curNormalDir{0, 0, 1};
    Ref<Node3D> _wall;
    Vector3 _colPlane;

    // --- Squat ---------------------------------------------------------------------------------------------------
    double _squatDownLength = 0; // by how much squatting lowers the character; changes gradually
    double _lowered = 0;         // how far squatting lowers the model now; 0 while movement is computed
    Ref<Timer> _squatUpingTimer;
    Ref<QMBattleSpeedBuff> _squatBuff, _moveSlowBuff;

    // --- Motion in the last update; velocities in world units per ms ---------------------------------------------
    Vector3 _motion_pre_position, _motion_velocity, _motion_pre_velocity;

    Vector3 _body;                        // radii of the body in this sub-step
    std::vector<Ref<Node3D>> _collObjVec; // meshes that may be touched during one update
    bool _collObjKnown = false;
    double _updateTime = 0; // duration of the current update, in ticks of 50 ms
};

} // namespace qm
