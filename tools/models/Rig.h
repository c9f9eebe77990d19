#pragma once
#include "platform/scene/Skin.h"

#include <string>
#include <vector>

/// The skeleton of a person, monster or weapon in its bind pose: people spread their arms and face -y.
class Rig {
public:
    struct Joint {
        std::string name;
        int parent;     // -1: none
        Transform bind; // position and rotation in the coordinates of the whole figure
    };
    std::vector<Joint> joints; // parents first

    int find(std::string_view name) const; // -1 when there is none
    int at(std::string_view name) const;   // throws
    Vector3 place(std::string_view name) const { return joints[static_cast<size_t>(at(name))].bind.place(); }

    /// The joints with their inverse bind poses, as `Skin` needs them.
    std::vector<Skin::Joint> binds() const;
    /// The joints as a tree of scene nodes. The first node is the root.
    std::vector<Ref<Node3D>> nodes() const;
};

Transform turned(double x, double y, double z); // rotation in degrees, about z last
Transform moved(const Vector3& place);

/// A rig that can be brought into any pose. Positions and directions are in the figure's coordinates.
class Figure {
public:
    explicit Figure(const Rig& rig);

    Transform at(int joint) const;
    Transform at(std::string_view joint) const { return at(rig_.at(joint)); }
    void put(std::string_view joint, const Transform& place);
    /// Rotates a joint about its position. Its children follow.
    void turn(std::string_view joint, const Transform& rotation);
    void move(std::string_view joint, const Vector3& way);
    void scale(std::string_view joint, double factor) { scales_[static_cast<size_t>(rig_.at(joint))] = factor; }

    /// A limb of three joints.
    struct Limb {
        std::string top, middle, end;
        Vector3 hinge; // axis about which the middle joint bends, in the bind pose
    };
    /// Bends a limb so that its end gets the position and rotation `goal`. The middle joint bends out towards `bulge`.
    void reach(const Limb& limb, const Transform& goal, const Vector3& bulge);

    const Rig& rig() const { return rig_; }
    const Transform& local(int joint) const { return locals_[static_cast<size_t>(joint)]; }
    double scaleOf(int joint) const { return scales_[static_cast<size_t>(joint)]; }

private:
    const Rig& rig_;
    std::vector<Transform> locals_;
    std::vector<double> scales_;
};
