/*
 * Moves a character on foot and chooses the animations to match. turn records keys and starts
 * jumps, squats and slow walking. For the local player, update then advances the model in short
 * sub-steps and brings the jump timer, the smoothing of each direction and the squat depth up to
 * date; run, idle and jump states are updated for every character. Jumping and climbing depend on
 * each other through isJumping, _jumpToFall, _wall and the character's onWall, so a change to one
 * has to keep the others consistent.
 */
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"

#include "battle/logic/model/buff/QMBattleSpeedBuff.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/net/NetView.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/sound/QMCharacterSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "platform/loop/Timer.h"

namespace qm {

namespace {
constexpr int32_t STAND_UP_RETRY = 500; // ms between attempts to stand up while there is no room
constexpr double SQUAT_TICKS = 3;       // duration of squatting down, in units of 50 ms

/// The leg animations for a range of directions of movement, relative to the view.
struct Sector {
    double from, to; // degrees, both included; where sectors overlap, the first one counts
    const char *standing, *squatting, *infected;
};
const Sector& sectorOf(double deltaRotZ) {
    static constexpr Sector sectors[] = {{-70, 70, "zhanliqianpao", "xiadunqianzou", "zhanliqianpao"},
                                         {110, 250, "zhanlihoupao", "xiadunhouzou", "zhanlihoupao"},
                                         {65, 115, "zhanlizuopao", "xiadunzuozou", "zhanlihengpao"},
                                         {245, 295, "zhanliyoupao", "xiadunyouzou", "zhanlihengpao"}};
    // Brings the angle into the span from -70 up to, but not including, 290, which the sectors
    // cover without a gap. -100 becomes 260 and takes the fourth sector, 300 becomes -60 and takes
    // the first, and 68 lies in two sectors and takes the first.
    double turn = std::fmod(deltaRotZ, 360);
    if (turn < 0) turn += 360;
    if (turn >= 290) turn -= 360;
    const auto holds = [&](const Sector& sector) { return turn >= sector.from && turn <= sector.to; };
    const auto found = std::ranges::find_if(sectors, holds);
    // Every finite angle is found above, so the fallback serves only values such as NaN.
    return found == std::end(sectors) ? sectors[0] : *found;
}
} // namespace

QMBattleCharacterMoveAbility::QMBattleCharacterMoveAbility(const Ref<QMBattleCharacter>& character)
    : QMBattleCharacterAbility(character) {}
QMBattleCharacterMoveAbility::~QMBattleCharacterMoveAbility() = default;

// --- Life cycle --------------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::init() {
    QMBattleCharacterAbility::init();
    const Ref<QMBattleCharacter> owner(&character());
    const auto slower = [&](double rate) {
        Ref<QMBattleSpeedBuff> buff = make<QMBattleSpeedBuff>(owner);
        buff->rate = rate;
        return buff;
    };
    // Each buff is made once and kept, so that the object removed later is the same one that was
    // added.
    _squatBuff = slower(owner->characterVO->squatMoveCoefficient);
    _moveSlowBuff = slower(owner->characterVO->slowMoveCoefficient);
}

void QMBattleCharacterMoveAbility::deactive() {
    QMBattleCharacterAbility::deactive();
    stopMove();
    _isJumpKeyDown = false; // so that a key held at death doesn't block jumps in the next life
    walkSlowly(false);
    // A retry that is still waiting would otherwise fire while the character is inactive.
    if (_squatUpingTimer) _squatUpingTimer->stop();
    // Ends the squat directly. squatUp would refuse to do so under a low ceiling.
    stopSquatDown();
    stopClimbWall();
}

void QMBattleCharacterMoveAbility::walkSlowly(bool slowly) {
    character().isMovingSlowly = slowly;
    if (slowly) character().addBuff(_moveSlowBuff);
    else character().removeBuff(_moveSlowBuff);
}

void QMBattleCharacterMoveAbility::dispose() {
    // The timer's callback is bound to this object, so it has to be stopped before the object goes
    // away.
    if (_squatUpingTimer) _squatUpingTimer->stop();
    _squatUpingTimer = nullptr;
    QMBattleCharacterAbility::dispose();
}

void QMBattleCharacterMoveAbility::stopMove() {
    // Releases the keys only. The smooth shares are left to run down in updateSmooth, so movement
    // fades out.
    for (WayState& way : _ways) way.key = false;
}

void QMBattleCharacterMoveAbility::turn(bool on, const std::string& action) {
    QMBattleCharacterAbility::turn(on, action);
    // Dead players can only release movement keys. Squatting already ended when they died.
    if (character().hp <= 0 && (on || action == ActionConstants::ACTION_SQUAT)) return;

    static constexpr std::string_view WAYS[] = {ActionConstants::ACTION_FORWARD, ActionConstants::ACTION_BACKWARD,
                                                ActionConstants::ACTION_LEFTWARD, ActionConstants::ACTION_RIGHTWARD};
    for (int way = FORWARD; way <= RIGHTWARD; ++way) {
        if (action != WAYS[way]) continue;
        _ways[way].key = on;
        // Drops what is left of the opposite direction at once, so that it doesn't work against
        // the new one while fading.
        if (on) _ways[opposite(static_cast<Way>(way))].smooth = 0;
    }
    if (action == ActionConstants::ACTION_JUMP) {
        if (on) startJump();
        else _isJumpKeyDown = false;
    } else if (action == ActionConstants::ACTION_SQUAT) {
        if (on) squatDown();
        else squatUp();
    } else if (action == ActionConstants::ACTION_SLOW) {
        walkSlowly(on);
    }
}

void QMBattleCharacterMoveAbility::call(int32_t functionID) const {
    // Does the job of the base class's private method of the same name, but with MoveAbilityRPC
    // messages. The base start and stop keep using their own.
    if (isLocal()) NetView::instance().call(newCall<MoveAbilityRPC>(functionID));
}

void QMBattleCharacterMoveAbility::showSquat(bool squatting) const {
    if (const Ref<QMLogicThread>& logicThread = QMThreadProxy::instance().logicThread())
        logicThread->addOneRenderCtrlCmd(make<RenderCtrlCmd>(RenderCtrlCmd::TYPE_PLAYER_SQUAT_DATA, squatting));
}

// --- Update ------------------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::update(double deltaTime) {
    // Characters of other players get no movement computed here, only states and animations.
    if (isLocal()) updateLocal(deltaTime);
    updateStates(deltaTime);
}

void QMBattleCharacterMoveAbility::updateLocal(double deltaTime) {
    Node3D& model = *character().model;
    // Squatting lowers the model below the ground. Lifts it back while the movement is computed.
    model.z += std::exchange(_lowered, 0);
    model.rotationZ = GeometryUtil::toRad(character().rotateZ);
    // Compared after the lowering is undone, because the previous position was also taken at
    // standing height. A gap of more than 100 is treated as a relocation, not as a step.
    if (GeometryUtil::distance(model.position(), _motion_pre_position) > 100) comeToRest();

    _collObjKnown = false;
    _updateTime = deltaTime;
    bool moves = true;
    double left = deltaTime;
    // Cuts the step into pieces no longer than the limit: with a limit of 0.5, a step of 1.2 runs
    // as 0.5, 0.5 and 0.2. The series ends early when moveCalculate returns false, and a remainder
    // of 0.01 or less is dropped.
    for (; left > LONGEST_SUB_STEP && moves; left -= LONGEST_SUB_STEP) moves = subStep(LONGEST_SUB_STEP);
    if (left > 0.01 && moves) subStep(left);

    _jumpTimer = std::max(_jumpTimer - QMBattle::deltaMilisecond(deltaTime), 0.0);
    updateSmooth(QMBattle::deltaMilisecondFloat(deltaTime));
    calcDistancesToOthers();
    updateSquat(deltaTime);
    // Remembers exactly how far the model is lowered, so that the next update can undo it. This
    // comes last because the movement above works at standing height.
    _lowered = _squatDownLength;
    model.z -= _lowered;
}

/// Ends all movement after the character was moved to another place, for example by a respawn.
void QMBattleCharacterMoveAbility::comeToRest() {
    for (WayState& way : _ways) way.smooth = 0;
    isJumping = _jumpToFall = _dropsOff = character().isFalling = false;
    _droppedAt.reset();
    _fallSpeed = _OriginFallSpeed;
    // Without this, the next estimate would turn the relocation into a huge velocity, and the
    // distance test in updateLocal would compare with the old place.
    _motion_pre_position = character().model->position();
    _motion_velocity = _motion_pre_velocity = {};
}

bool QMBattleCharacterMoveAbility::subStep(double deltaTime) {
    Vector3 displacement;
    calcDisplacement(deltaTime, displacement);
    const bool moved = moveCalculate(displacement, deltaTime);
    // Has to follow moveCalculate, because it reads the position that the move produced.
    estimateMotion(deltaTime);
    return moved;
}

void QMBattleCharacterMoveAbility::estimateMotion(double deltaTime) {
    const Vector3 place = character().model->position();
    _motion_pre_velocity = _motion_velocity;
    // Gives units per millisecond: 15 units in 50 ms make 0.3. The time must not be 0, which is
    // one reason why updateLocal skips tiny remainders.
    _motion_velocity = (place - _motion_pre_position) * (1 / QMBattle::deltaMilisecondFloat(deltaTime));
    _motion_pre_position = place;
}

void QMBattleCharacterMoveAbility::updateSmooth(double ms) {
    // _moveSmoothTime is the time for a full change between 0 and 1. If it were 200, a step of 50
    // ms would change each share by 0.25.
    const double change = ms / _moveSmoothTime;
    for (WayState& way : _ways) way.smooth = std::clamp(way.smooth + (way.key ? change : -change), 0.0, 1.0);
}

void QMBattleCharacterMoveAbility::updateSquat(double deltaTime) {
    const double full = character().sizeHeight - character().sizeSquatHeight;
    // The time needed doesn't depend on the depth. For a full depth of 60, a deltaTime of 1
    // changes it by 20, so three such steps complete the squat, and rising takes as long.
    const double change = full * deltaTime / SQUAT_TICKS;
    _squatDownLength = std::clamp(_squatDownLength + (isSquatingDown ? change : -change), 0.0, full);
}

void QMBattleCharacterMoveAbility::updateStates(double deltaTime) {
    QMBattleCharacter& owner = character();
    _stateJumpTimer -= QMBattle::deltaMilisecondFloat(deltaTime);
    if (_stateJumpTimer <= 0) {
        _stateJumpTimer = 0;
        // The legs leave the jump state here, and the checks below may turn them to running in the
        // same update.
        if (owner.lowerState() == QMBattleCharacter::STATE_JUMP) startLowerIdle();
    }
    if (isMoving) {
        if (owner.canChangeStateTo(QMBattleCharacter::STATE_RUN)) startRun();
        if (owner.canChangeLowerStateTo(QMBattleCharacter::STATE_RUN)) startLowerRun();
    } else {
        // Idle replaces only the run state, so an attack or a jump in progress isn't cut short
        // when the character stands still. Body and legs are tested apart because they have
        // separate states.
        if (owner.state() == QMBattleCharacter::STATE_RUN) startIdle();
        if (owner.lowerState() == QMBattleCharacter::STATE_RUN) startLowerIdle();
    }
    playRun();
}

void QMBattleCharacterMoveAbility::playRun() {
    QMBattleCharacter& owner = character();
    const bool running = owner.state() == QMBattleCharacter::STATE_RUN;
    const bool legsRun = owner.lowerState() == QMBattleCharacter::STATE_RUN && owner.hp > 0;
    if (!running && !legsRun) return;

    const Sector& sector = sectorOf(owner.deltaRotZ);
    // Squatting is tested first, so a squatting infected character uses the squatting clip and not
    // the infected one.
    const std::string legs = isSquatingDown ? sector.squatting : owner.isEvil() ? sector.infected : sector.standing;
    if (running) {
        owner.playAnimation("paodong", 0.85, false, true);
        const std::string armed = isSquatingDown ? "xiadundaiji" : "pao";
        if (owner.hp > 0)
            owner.playUpperAnimation(owner.upperSuffix(), owner.currentWeapon ? armed : legs, 1, false, true);
    }
    if (legsRun) owner.playLowerAnimation(legs, 1, false, true);
}

void QMBattleCharacterMoveAbility::startRun() { character().startRun(); }
void QMBattleCharacterMoveAbility::startLowerRun() { character().startLowerRun(); }
void QMBattleCharacterMoveAbility::startIdle() { character().startIdle(); }
void QMBattleCharacterMoveAbility::startLowerIdle() { character().startLowerIdle(); }

// --- Jump and squat ----------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::startJump() {
    QMBattleCharacter& owner = character();
    if (isLocal()) {
        const bool busy = isJumping || _jumpToFall || _isJumpKeyDown;
        // Set even when the jump is refused, so a key pressed in mid-air and held doesn't cause a
        // jump on landing. It has to be released first.
        _isJumpKeyDown = true;
        if (busy) return;
        if (!_canFall || owner.onWall) takeOff();
        call(AbilityRPC::FUNCTION_START_JUMP);
        showSquat(false);
    }
    // From here on the code also runs for other players' characters, which get the sound, the
    // state and the animation but no take-off.
    const Ref<Node3D>& model = owner.model;
    owner.characterSound->playJump(model->position(), model);
    _stateJumpTimer = owner.hangTime;
    owner.startJump();
    // The clip length is given in seconds, so a hangTime of 600 ms becomes 0.6.
    if (owner.hp > 0) owner.playLowerAnimation("tiao", _stateJumpTimer / 1000);
}

void QMBattleCharacterMoveAbility::takeOff() {
    isJumping = true;
    _jumpTimer = character().hangTime;
    // This and the copies below hold the state at the moment of take-off. Later key presses change
    // _ways.key but not these values.
    _jumpToDir = _curNormalDir;
    _jumpDir = Vector3{character().direction.x, character().direction.y, 0}.normalised();
    // Must come after _jumpToDir is set, because stopClimbWall resets _curNormalDir to straight up
    // and a jump off a wall would lose the wall's normal.
    if (character().onWall || !_wall) stopClimbWall();
    for (WayState& way : _ways) {
        way.jumpMoving = way.key;
        way.jumpSmooth = way.smooth;
    }
    _jumpMoveSpeed = character().speed();
}

/// How far a body with these radii could move from the current position, stopped by the map and other characters.
Vector3 QMBattleCharacterMoveAbility::freeWay(double radius, double radiusZ, const Vector3& displacement) {
    const QMBattleCharacter& owner = character();
    QMWorld& world = *QMBattle::getInstance()->world;
    // Between updates the model sits lower by _lowered, so that is added back. radiusZ then raises
    // the centre, so that the ellipsoid stands on the model's position instead of being centred on
    // it.
    const Vector3 centre = owner.model->position() + Vector3{0, 0, _lowered + radiusZ};
    const auto& near = world.getCollision(centre, displacement, owner.sizeLength + 20, owner.sizeWidth + 20, radiusZ);
    Vector3 destination;
    world.getCollider(radius, radius, radiusZ)->calculateDestination(centre, displacement, near, destination);
    Vector3 achieved = destination - centre;
    // Other characters are tested along the way that the map has left open, not along the whole
    // wished displacement. Movements of 0.01 or less skip this test.
    if (achieved.length() > 0.01) calcDesWithChas(centre, radiusZ, achieved, destination);
    return destination - centre;
}

void QMBattleCharacterMoveAbility::squatDown() {
    // A retry still waiting from an earlier attempt would otherwise raise the character during the
    // new squat.
    if (_squatUpingTimer) _squatUpingTimer->stop();
    startSquatDown();
}

void QMBattleCharacterMoveAbility::squatUp() {
    // This method is also the timer's callback, so the squat may already be over when it runs.
    if (!isSquatingDown || !isLocal()) return;
    const QMBattleCharacter& owner = character();
    // The height still missing to stand upright: with a standing half height of 90 and a squat
    // height of 110, it is 2 * 90 - 110 = 70. The test below then needs at least 69.9 of free way
    // upwards.
    const double toRise = 2 * standingHalfHeight() - owner.sizeSquatHeight;
    const double slim = 0.7 * owner.sizeWidth; // a narrower body, so that objects beside it don't block standing up
    if (freeWay(slim, owner.sizeSquatHeight / 2, {0, 0, toRise}).z >= toRise - 0.1) {
        if (_squatUpingTimer) _squatUpingTimer->stop();
        stopSquatDown();
        return;
    }
    if (!_squatUpingTimer) {
        // Made at the first blocked attempt and reused for later ones, so the listener is added
        // only once.
        _squatUpingTimer = make<Timer>(STAND_UP_RETRY);
        _squatUpingTimer->addEventListener(Timer::TIMER, bind(this, &QMBattleCharacterMoveAbility::squatUp));
    }
    _squatUpingTimer->start();
}

void QMBattleCharacterMoveAbility::startSquatDown() {
    if (character().hp <= 0) return;
    call(AbilityRPC::FUNCTION_START_SQUAT_DOWN);
    isSquatingDown = true;
    character().addBuff(_squatBuff);
    if (isLocal()) showSquat(true);
}

void QMBattleCharacterMoveAbility::stopSquatDown() {
    if (isLocal()) {
        call(AbilityRPC::FUNCTION_STOP_SQUAT_DOWN);
        showSquat(false);
    }
    // Clears the flag at once, while _squatDownLength returns to 0 step by step in updateSquat.
    isSquatingDown = false;
    character().removeBuff(_squatBuff);
}

// --- Ladders and walls -------------------------------------------------------------------------------------------

void QMBattleCharacterMoveAbility::climbWall(std::string_view wallName, const Vector3& characterCoords,
                                             const Vector3& displacement, double sWidth, double radiusZ,
                                             const std::vector<Ref<Node3D>>& objects, bool needJump) {
    // Matches the text anywhere in the name, so "ladder" also finds "ladder_02". Direct children
    // are tried below as well, but not their own children.
    const auto isNamed = [&](const Ref<Node3D>& node) { return node->name.find(wallName) != std::string::npos; };
    const Ref<EllipsoidCollider>& collider = QMBattle::getInstance()->world->getCollider(sWidth, sWidth, radiusZ);
    Vector3 point, plane;

    const auto touched = std::find_if(objects.begin(), objects.end(), [&](const Ref<Node3D>& object) {
        // The name is tested first, which spares other objects the collision test. The search ends
        // at the first hit, so plane belongs to the object found.
        return (isNamed(object) || std::ranges::any_of(object->children(), isNamed)) &&
               collider->getCollision(characterCoords, displacement, point, plane, object);
    });
    if (touched != objects.end()) {
        _wall = *touched;
        _colPlane = plane;
        QMUIDataCollector::show<CollideWallData>();
    } else if (_wall && !collider->getCollision(characterCoords, displacement, _wall)) {
        // The wall is let go only when the movement no longer meets it. Its absence from objects
        // alone isn't enough.
        stopClimbWall();
        _wall = nullptr;
        QMUIDataCollector::show<JumpToWallData>();
    }
    // Touching a wall doesn't attach the character by itself; that takes a jump or needJump.
    // Someone already on the wall isn't attached again.
    if ((isJumping || needJump) && !character().onWall && _wall) startClimbWall();
}

void QMBattleCharacterMoveAbility::startClimbWall() {
    // takeOff copies this direction, so a jump off the wall starts from the wall's normal instead
    // of straight up.
    _curNormalDir = _colPlane.normalised();
    // Ends the jump that led to the wall. Otherwise startJump would count the character as busy
    // and refuse a jump off it.
    isJumping = false;
    _jumpToFall = false;
    character().onWall = true;
}

void QMBattleCharacterMoveAbility::stopClimbWall() {
    // _wall is kept, so that climbWall can attach the character again while it still touches the
    // wall.
    _curNormalDir = {0, 0, 1};
    character().onWall = false;
}

} // namespace qm
