#pragma once
#include "platform/scene/DrawList.h"
#include "platform/scene/Node3D.h"

// Textures run along strips: their left edge lies at the beginning, their right edge at the end.

/// A strip along `axis`, rotated about it to face the camera.
class BeamSprite : public Node3D {
public:
    /// The middle part of the texture repeats every `tile` units between two end caps. `middle`: its share of the
    /// texture.
    BeamSprite(double width, double length, double middle, double tile, Ref<Material> material);

    double width, length;
    double originOffset = 0; // how far behind the node the strip starts, in world units
    Vector3 axis{0, 0, -1};
    Ref<Material> material;
    /// From now on, the strip takes its position, but not its direction, from `node`. Null: stops following.
    void follow(const Ref<Node3D>& node) { followed_ = node; }

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    double middle_, tile_;
    WeakRef<Node3D> followed_;
    std::vector<DrawList::Vector4> items_; // a member only to reuse its memory
};

/// A trail behind a moving node, in world coordinates. Its owner removes it once `visible` is false.
class Ribbon : public Node3D {
public:
    /// `secondsPerSegment`: if 0, each update adds a segment. `upright`: the trail stands vertically, like a curtain.
    Ribbon(double width, int segments, double secondsPerSegment = 0, bool upright = false);

    Ref<Material> material;
    /// Starts a new trail behind a node. `offset`: from the node to the trail. `direction`: across the trail, from edge
    /// to edge; zero: the trail faces the camera; ignored if the trail is upright. Both are in world axes.
    void attach(const Ref<Node3D>& node, const Vector3& offset = {}, const Vector3& direction = {});
    void update();                // to be called in every step of the game logic
    void die() { dying_ = true; } // fades out and hides the trail; `update` does this if the trail's node is gone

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
    Vector3 across_; // fixed direction of the trail's width; zero: the trail faces the camera
    bool upright_;
    WeakRef<Node3D> node_;
    Vector3 offset_;
    std::vector<Section> sections_; // the oldest first; the last one moves with the node until its segment is complete
    double now_ = 0;                // time in seconds, or in updates if `secondsPerSegment` is 0
    std::vector<DrawList::Vector4> items_;
};
