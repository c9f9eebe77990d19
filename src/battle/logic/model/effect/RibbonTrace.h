#pragma once
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"

class Material;
class Ribbon;

namespace qm {

/// A trail made of a `Ribbon`. Active while the ribbon is visible.
class RibbonTrace : public IGrenadeTraceEffect {
public:
    void active(const Ref<Node3D>& attachObject, const Vector3& direction) override;
    void play() override;
    bool isActive() const override;

protected:
    RibbonTrace(const Ref<Ribbon>& ribbon, const Ref<Material>& material, const Vector3& offset = {});
    void runOut();
    void remove(); // removes the trail at once

private:
    const Ref<Ribbon> ribbon_;
    const Vector3 offset_; // position relative to the node that it follows
};

} // namespace qm
