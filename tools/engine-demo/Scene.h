#pragma once
#include "platform/scene/Camera.h"
#include "platform/scene/Material.h"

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

Ref<Scene> yardScene();
Ref<Scene> effectScene();

/// A texture that the render half has made, by its name; an empty one for an unknown name.
Ref<TextureRef> picture(const std::string& name);
