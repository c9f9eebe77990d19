#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates half of a third-person body and rotates one bone in addition to the clip: the upper half's spine follows
/// the view, the lower half's pelvis the direction of movement.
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
    std::vector<Vector3> _spineRotation; // additional rotation of each of the `_bones`
};

} // namespace qm
