#pragma once
#include "platform/core/PerWorker.h"
#include "platform/scene/Vector3.h"

namespace qm {

/// What the local player did in this step of the training course, and how often he has hit an exercise's targets.
class QMTrainRecord : public Object {
public:
    /// The record of the running course; null in all other battles.
    static Ref<QMTrainRecord> current() { return perWorker<Current>().record.lock(); }
    void makeCurrent() { perWorker<Current>().record = Ref(this); }

    // Of several positions in one step, the last one counts.
    void setShootPosition(const Vector3& pos) { shotPosition = pos, newShot = true; }
    void setExplosionPosition(const Vector3& pos) { explosionPosition = pos, newExplosion = true; }
    void setCutPosition(const Vector3& pos) { cutPosition = pos, newCut = true; }
    void clean() { newShot = newExplosion = newCut = false; }

    int32_t shootHitTimes = 0, grenadeHitTimes = 0, cutHitTimes = 0;
    bool newShot = false, newExplosion = false, newCut = false;
    Vector3 localPosition, shotPosition, explosionPosition, cutPosition;

private:
    struct Current {
        WeakRef<QMTrainRecord> record;
    };
};

} // namespace qm
