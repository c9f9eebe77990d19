#pragma once
#include "platform/scene/DrawList.h"
#include "platform/scene/Node3D.h"

// The pictures of strips lie along them: the left edge at the beginning, the right one at the end.

/// A strip along its own `axis`, turned about it towards the camera.
class BeamSprite : public Node3D {
public:
    /// Of the picture's length the share `middle` repeats every `tile` units between two end caps.
    BeamSprite(double width, double length, double middle, double tile, Ref<Material> material);

    double width, length;
    double originOffset = 0; // starts it further back
    Vector3 axis{0, 0, -1};
    Ref<Material> material;
    /// Stands from now on where that node stands, and keeps its own direction. An empty one ends it.
    void follow(const Ref<Node3D>& node) { followed_ = node; }

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    double middle_, tile_;
    WeakRef<Node3D> followed_;
    std::vector<DrawList::Vector4> items_; // only kept for its memory
};

/// A band that a moving node draws behind itself, in the world. Its owner keeps it until `visible` is off.
class Ribbon : public Node3D {
public:
    /// Without a time to each segment every update adds one. An upright one hangs like a curtain.
    Ribbon(double width, int segments, double secondsPerSegment = 0, bool upright = false);

    Ref<Material> material;
    /// Begins anew behind that node. Offset and direction are the world's; across the direction lies the band, and a zero
    /// one has it face the camera.
    void attach(const Ref<Node3D>& node, const Vector3& offset = {}, const Vector3& direction = {});
    void update();                // once a step
    void die() { dying_ = true; } // runs out, then `visible` is off; so it is when the node is gone

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    struct Section {
        Vector3 place;
        double time;
    };
    double life() const { return segments_ * segmentTime_; }

    double width_, segmentTime_;
    int segments_;
    bool timed_, dying_ = false;
    Vector3 across_; // fixed; zero while it faces the camera
    bool upright_;
    WeakRef<Node3D> node_;
    Vector3 offset_;
    std::vector<Section> sections_; // the oldest first; the last one moves along until its time is full
    double now_ = 0;                // seconds, or updates
    std::vector<DrawList::Vector4> items_;
};
