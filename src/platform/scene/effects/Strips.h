#pragma once
#include "platform/scene/DrawList.h"
#include "platform/scene/Node3D.h"

#include <deque>

/// A strip along its own `axis`, turned about it towards the camera.
class BeamSprite : public Node3D {
public:
    /// Of the picture's length the share `middle` repeats every `tile` units between two end caps.
    BeamSprite(double width, double length, double middle, double tile, Ref<Material> material);

    double width, length;
    double originOffset = 0; // starts it further back
    Vector3 axis{0, 0, -1};
    Ref<Material> material;
    void follow(const Ref<Node3D>& node) { followed_ = node; } // stands where that node stands, turned like it

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    double middle_, tile_;
    WeakRef<Node3D> followed_;
};

/// A band that a moving node draws behind itself. Its owner keeps it until `visible` is off.
class Ribbon : public Node3D {
public:
    /// Without a time to each segment every update adds one.
    Ribbon(double width, int segments, double secondsPerSegment = 0, bool upright = false);

    Ref<Material> material;
    /// A zero direction has it face the camera.
    void attach(const Ref<Node3D>& node, const Vector3& offset = {}, const Vector3& direction = {});
    void update();                // once a step
    void die() { dying_ = true; } // runs out, then `visible` is off

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    struct Section {
        Vector3 place, side; // half the width to the right
    };
    double width_, secondsPerSegment_;
    int segments_;
    bool upright_, dying_ = false;
    WeakRef<Node3D> node_;
    Vector3 offset_, direction_;
    std::deque<Section> sections_; // the newest first
    double last_ = 0;
};
