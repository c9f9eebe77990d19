#pragma once
#include "platform/scene/Camera.h"
#include "platform/scene/Material.h"

namespace demo {

/// What the logic worker shows of a battle.
class Scene : public Object {
public:
    static constexpr int STEP_MS = 37;

    Ref<Node3D> root = make<Node3D>();
    Ref<Camera> camera = make<Camera>();
    Vector3 mark; // a point that shows in pure magenta

    virtual void step() {} // `STEP_MS` have passed

protected:
    Scene();
    /// A small box in the mark's colour.
    void showMark(const Vector3& place);
};

void addDaylight(Node3D& root);
void addMap(Node3D& root); // that of the stock, with its sky
Ref<Scene> yardScene(bool firstPerson);
Ref<Scene> effectScene();

} // namespace demo
