// Aim assistance for touch screens: a view that turns towards an enemy is pulled onto the enemy and held there.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Camera.h"

namespace qm {

static constexpr double SMOOTH = 0.9; // `RotateSmooth` without assistance

/// The position of an enemy relative to the line of sight.
struct QMBattleLocalCharacter::Sighting {
    double side = 0;           // positive: the enemy is to the left
    double miss = 0;           // horizontal distance between the line of sight and the body
    double above = 0;          // height by which the line of sight misses the body; positive: the line is too low
    bool pitched = false;      // whether the line of sight passes above or below the body
    double yaw = 0, pitch = 0; // view angles that aim at the body, in degrees; `pitch` is only set if `pitched`
    double score() const { return miss * miss + (pitched ? above * above : 0); }
};

QMBattleLocalCharacter::Sighting QMBattleLocalCharacter::sight(const QMBattleCharacter& enemy) const {
    const Vector3 way = enemy.model->position() - model->position();
    const double h = GeometryUtil::horizontalLength(direction), r = GeometryUtil::horizontalLength(way);
    const double height = direction.z / h * r + QMBattle::getInstance()->cameraController->currentCamera->camera()->z;
    const double feet = enemy.model->z;
    const double head = feet + (enemy.isSquatingDown() ? enemy.getCurrentSquatHeight() : enemy.getCurrentHeight());
    const auto degrees = [](double sine) { return GeometryUtil::toDegree(std::asin(GeometryUtil::adjustToOne(sine))); };

    Sighting result;
    result.side = GeometryUtil::crossProduct2D(direction, way);
    result.miss = result.side / GeometryUtil::dotProduct2D(direction, way) * r;
    result.yaw = degrees(result.side / (r * h)) + rotateZ;
    result.pitched = height < feet || height > head;
    if (result.pitched) {
        const double top = height < feet ? feet : head;
        result.above = top - height;
        result.pitch = degrees(result.above * r / (std::hypot(r, top) * std::hypot(r, height))) + rotateX;
    }
    return result;
}

void QMBattleLocalCharacter::aimAt(const Sighting& sighting) {
    if (std::isnan(sighting.yaw)) return; // the enemy is directly above or below
    _isXNeedRotate = sighting.pitched;
    targetRotationZ = _backTargetRotationZ = sighting.yaw;
    if (sighting.pitched) targetRotationX = _backTargetRotationX = sighting.pitch;
}

// --- Update, called in each logic step ---------------------------------------------------------------------------

double QMBattleLocalCharacter::Recent::average(double next) {
    if (count == 3) std::shift_left(values.begin(), values.end(), 1);
    else ++count;
    values[static_cast<size_t>(count - 1)] = next;
    double sum = 0;
    for (int i = 0; i < count; ++i) sum += values[static_cast<size_t>(i)];
    return sum / count;
}

void QMBattleLocalCharacter::updateAim() {
    if (QMBattle::getInstance()->isTurnedByMouse) return release();
    if (const Ref<QMBattleCharacter> held = _lastLockedPlayer.lock()) checkHeld(*held);
    else if (curState != FREE) release();

    const double averageZ = _accumulateZDelta.average(targetRotationZ - rotateZ);
    const double averageX = _accumulateXDelta.average(targetRotationX - rotateX);
    constexpr double still = 0.1;
    if (std::abs(averageZ) > still || std::abs(averageX) > still) {
        if (curState == FREE) searchEnemy(averageZ, averageX);
        else if (curState == PULL) RotateSmooth = std::min(RotateSmooth + 0.1, SMOOTH);
    } else if (curState == PULL) {
        curState = HOLD;
        RotateSmooth = SMOOTH;
        _lastRotationZ = targetRotationZ;
        _accumulateRotationZ = 0;
    }
    if (curState == HOLD) holdView(averageX);
}

void QMBattleLocalCharacter::forgetEnemy() {
    curState = FREE;
    _accumulateZDelta = _accumulateXDelta = {};
    _lastLockedPlayer = {};
}

void QMBattleLocalCharacter::release() {
    forgetEnemy();
    RotateSmooth = SMOOTH;
}

static bool canBeAimedAt(const QMBattleCharacter& enemy) { return enemy.hp > 0 && enemy.model && enemy.model->visible; }

void QMBattleLocalCharacter::checkHeld(const QMBattleCharacter& enemy) {
    constexpr double moved = 20, lost = 80;
    if (!canBeAimedAt(enemy)) return release();
    const bool looks = curDeltaX != 0 || curDeltaY != 0;
    if (curState == FOLLOW && looks) return forgetEnemy();

    const Vector3 place = enemy.model->position();
    if (curState == HOLD && GeometryUtil::distance2(place, orgLockedPostion) > moved * moved) curState = FOLLOW;
    if (curState == FOLLOW) {
        if (looks || direction.cross(place - model->position()).length() > lost) return release();
        aimAt(sight(enemy));
        RotateSmooth = 0.3;
    }
    if (curState == HOLD) return;
    targetRotationZ = _backTargetRotationZ;
    if (_isXNeedRotate) targetRotationX = _backTargetRotationX;
}

/// Among the enemies towards whom the view is turning, aims at the one nearest to the line of sight.
void QMBattleLocalCharacter::searchEnemy(double averageZ, double averageX) {
    constexpr double reach = 60;
    if (GeometryUtil::horizontalLength(direction) == 0) return;
    const QMBattle& battle = *QMBattle::getInstance();
    const Ref<IQMBattlePlayer> own = belongTo();
    Ref<QMBattleCharacter> best;
    Sighting bestSighting;
    for (const auto& [address, player] : battle.playerController->netPlayers) {
        const Ref<QMBattleCharacter> enemy = player->character();
        if (!enemy || !canBeAimedAt(*enemy) || battle.modeController->mode->isPartnership(own, player)) continue;
        const Sighting sighting = sight(*enemy);
        const bool towards = sighting.side * averageZ >= 0 && (!sighting.pitched || sighting.above * averageX >= 0);
        if (!towards || !(sighting.score() < (best ? bestSighting.score() : reach * reach))) continue;
        best = enemy;
        bestSighting = sighting;
    }
    if (!best) return release();
    aimAt(bestSighting);
    RotateSmooth = 0.1;
    curState = PULL;
    _lastLockedPlayer = best;
    orgLockedPostion = best->model->position();
}

/// Keeps the view on the enemy during small movements of the finger.
void QMBattleLocalCharacter::holdView(double averageX) {
    constexpr double slack = 10;
    const Ref<QMBattleCharacter> held = _lastLockedPlayer.lock();
    if (held && canBeAimedAt(*held)) {
        const Sighting sighting = sight(*held);
        if (sighting.pitched && sighting.above * averageX < 0) {
            _isXNeedRotate = false;
            return release();
        }
    }
    if (curDeltaX == 0) return;
    _accumulateRotationZ += std::exchange(curDeltaX, 0);
    if (std::abs(_accumulateRotationZ) <= slack) {
        targetRotationZ = _lastRotationZ;
        return;
    }
    _accumulateRotationZ = 0;
    release();
}

} // namespace qm
