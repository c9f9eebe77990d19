#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

class Node3D;

namespace qm {

/// A trail behind something that flies or runs.
class IGrenadeTraceEffect : public Object {
public:
    virtual void active(const Ref<Node3D>& attachObject, const Vector3& direction) = 0;
    virtual void play() = 0; // to be called once per step
    virtual void stop() = 0;
    virtual bool isActive() const = 0;
};

} // namespace qm
