#pragma once
#include "battle/logic/model/effect/PooledEffect.h"

class Sprite3D;

namespace qm {

/// An animated picture above a character, shown for some time.
class QMBattleEvilOnAbilityEffect : public PooledEffect {
public:
    static constexpr int32_t totalSize = 256, unitSize = 64; // sides of the whole picture and of one frame, in pixels

    struct Statics {
        Ref<Material> material;
        int32_t interval = 0; // milliseconds since the previous update; the same for all these effects
        int32_t lastTime = 0;
    };
    static Statics& s();

    static void artResourceInit();
    QMBattleEvilOnAbilityEffect();

    void active(const Ref<Node3D>& matchObject3D, const Vector3& attachPosition, double timeout);
    void play();
    void stop();

private:
    Ref<Sprite3D> sprite_;
    Ref<Node3D> matchObject3D_;
    Vector3 attachPosition_;
    double timeout_ = 0, life_ = 0; // milliseconds
};

} // namespace qm
