#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

#include <string_view>

class Sprite3D;

namespace qm {

/// The letter that floats above a bomb site.
class QMBattleC4WaveEffect : public PooledEffect {
public:
    static void artResourceInit();
    QMBattleC4WaveEffect();

    void active(const Vector3& pVec, const Vector3& nVec, double currentTime, std::string_view aorb); // "a" or "b"
    void play(double currentTime);
    void stop();

    double haloRadius() const { return _haloRadius; }
    void setHaloRadius(double radius);

private:
    double _haloRadius = 128;
    double z = 0; // the height around which the letter bobs
    Ref<Sprite3D> c4aSprite3D, c4bSprite3D, cSprite3D;
};

} // namespace qm
