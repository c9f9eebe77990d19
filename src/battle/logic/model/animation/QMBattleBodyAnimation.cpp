/*
 * Stores one bone's extra rotation in radians; the setters take effect at the next update, which
 * passes it on.
 */
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"

#include <algorithm>
#include <numbers>

namespace qm {

using std::numbers::pi;

QMBattleBodyAnimation::QMBattleBodyAnimation(std::string bone) : _bones{std::move(bone)}, _spineRotation(1) {}

void QMBattleBodyAnimation::setSpineRotationZ(double rotZ) {
    // For 225 the bend is 45 degrees, or 0.785, and z becomes 0.55. Whole turns drop out before
    // the limit applies.
    const double bend = std::remainder((270 - rotZ) * pi / 180, 2 * pi);
    _spineRotation[0].z = std::clamp(bend * 0.7, -1.0, 1.0);
}

void QMBattleBodyAnimation::setSpineRotationX(double rotX) { _spineRotation[0].x = -rotX * pi / 180; }

void QMBattleBodyAnimation::resetSpineRotation() { _spineRotation[0] = {}; }

void QMBattleBodyAnimation::update() { updateWith(_bones, _spineRotation); }

} // namespace qm
