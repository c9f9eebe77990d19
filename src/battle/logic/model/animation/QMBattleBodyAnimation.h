#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Half of a third-person body. It bends one bone on top of what its clip makes of it: the upper half the spine with the
/// look, the lower half the pelvis after the way.
class QMBattleBodyAnimation : public QMBattleAnimation {
public:
    void setSpineRotationZ(double rotZ); // pitch in degrees
    void setSpineRotationX(double rotX); // twist in degrees
    void resetSpineRotation();
    void update() override;

protected:
    explicit QMBattleBodyAnimation(std::string bone);

private:
    std::vector<std::string> _bones;
    std::vector<Vector3> _spineRotation; // of the bone
};

} // namespace qm
