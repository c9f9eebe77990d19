#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Plays clips on the upper or lower half of a third-person body, and then turns one bone further: the spine, to follow
/// the view, or the pelvis, to follow the direction of movement.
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
