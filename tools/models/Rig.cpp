/*
 * Holds a skeleton's bind pose and bends copies of it. `Rig` stores places in the whole figure's
 * coordinates, `Figure` stores each joint relative to its parent. `at` multiplies these up to the
 * root, and `put` converts a place back; `turn`, `move` and `reach` all end in `put`, so children
 * follow their parent.
 */
#include "tools/models/Rig.h"

#include <algorithm>
#include <numbers>

// --- Rig ---------------------------------------------------------------------------------------------------------

int Rig::find(std::string_view name) const {
    auto found = std::ranges::find(joints, name, &Joint::name);
    return found == joints.end() ? -1 : static_cast<int>(found - joints.begin());
}

int Rig::at(std::string_view name) const {
    int joint = find(name);
    if (joint < 0) throw ArgumentError("no joint " + std::string(name));
    return joint;
}

std::vector<Skin::Joint> Rig::binds() const {
    std::vector<Skin::Joint> binds;
    for (const Joint& joint : joints) binds.push_back({joint.name, joint.bind.inverse()});
    return binds;
}

std::vector<Ref<Node3D>> Rig::nodes() const {
    std::vector<Ref<Node3D>> nodes;
    for (const Joint& joint : joints) {
        Ref<Node3D> node = nodes.emplace_back(make<Node3D>(joint.name));
        if (joint.parent < 0) {
            node->setTransform(joint.bind);
            continue;
        }
        size_t parent = static_cast<size_t>(joint.parent);
        // A bind pose is the parent's bind pose times the local one, so the parent's inverse
        // leaves the local part. `nodes[parent]` exists already because parents come first in
        // `joints`.
        node->setTransform(joints[parent].bind.inverse() * joint.bind);
        nodes[parent]->addChild(node);
    }
    return nodes;
}

Transform turned(double x, double y, double z) {
    constexpr double radians = std::numbers::pi / 180;
    Pose pose;
    pose.rotationX = x * radians, pose.rotationY = y * radians, pose.rotationZ = z * radians;
    return pose.toTransform();
}

Transform moved(const Vector3& place) {
    Transform result;
    result.d = place.x, result.h = place.y, result.l = place.z;
    return result;
}

// --- Figure ------------------------------------------------------------------------------------------------------

Figure::Figure(const Rig& rig) : rig_(rig), scales_(rig.joints.size(), 1) {
    for (const Rig::Joint& joint : rig.joints)
        locals_.push_back(joint.parent < 0 ? joint.bind
                                           : rig.joints[static_cast<size_t>(joint.parent)].bind.inverse() * joint.bind);
}

Transform Figure::at(int joint) const {
    Transform place;
    for (; joint >= 0; joint = rig_.joints[static_cast<size_t>(joint)].parent) place = local(joint) * place;
    return place;
}

void Figure::put(std::string_view name, const Transform& place) {
    size_t joint = static_cast<size_t>(rig_.at(name));
    int parent = rig_.joints[joint].parent;
    locals_[joint] = parent < 0 ? place : at(parent).inverse() * place;
}

void Figure::turn(std::string_view joint, const Transform& rotation) {
    Transform now = at(joint);
    Vector3 place = now.place();
    // Without its position the joint turns about itself; otherwise `rotation` would swing it
    // around the figure's origin.
    now.d = now.h = now.l = 0;
    put(joint, moved(place) * rotation * now);
}

void Figure::move(std::string_view joint, const Vector3& way) { put(joint, moved(way) * at(joint)); }

/// The rotation whose x axis is `along`, and whose z axis is as close to `hinge` as possible.
static Transform frame(const Vector3& along, const Vector3& hinge) {
    // `hinge` must not be parallel to `along`, or nothing is left of it to normalise.
    Vector3 x = along.normalised(), z = (hinge - x * hinge.dot(x)).normalised(), y = z.cross(x);
    return {x.x, y.x, z.x, 0, x.y, y.y, z.y, 0, x.z, y.z, z.z, 0};
}

// Solves the triangle of both bones and the way to the goal. With bones of 3 and 4 and a distance
// of 5, `along` is (9 - 16 + 25) / 10 = 1.8 and `aside` 2.4: the middle joint lies 1.8 ahead and
// 2.4 towards `bulge`. `bulge` must not point straight along the way.
void Figure::reach(const Limb& limb, const Transform& goal, const Vector3& bulge) {
    const Vector3 top = rig_.place(limb.top), middle = rig_.place(limb.middle), end = rig_.place(limb.end);
    const double upper = (middle - top).length(), lower = (end - middle).length();
    const Vector3 from = at(limb.top).place();
    const Vector3 way = goal.place() - from, ahead = way.normalised();
    // The limb is never stretched quite straight, so that the direction in which it bends is always defined.
    const double distance = std::clamp(way.length(), std::abs(upper - lower) + 0.01, (upper + lower) * 0.9995);
    const double along = (upper * upper - lower * lower + distance * distance) / (2 * distance);
    const double aside = std::sqrt(std::max(upper * upper - along * along, 0.0));
    Vector3 out = (bulge - ahead * bulge.dot(ahead)).normalised();
    const Vector3 joint = from + ahead * along + out * aside, tip = from + ahead * distance;
    const Vector3 hinge = out.cross(ahead);

    // Turns a bone from its direction in the bind pose to the new one and keeps its twist about
    // the hinge. The top must be laid before the middle and the end, since `put` measures from the
    // parent's current place.
    auto lay = [&](const std::string& name, const Vector3& bindWay, const Vector3& place, const Vector3& wayNow) {
        Transform bind = rig_.joints[static_cast<size_t>(rig_.at(name))].bind;
        bind.d = bind.h = bind.l = 0;
        put(name, moved(place) * frame(wayNow, hinge) * frame(bindWay, limb.hinge).inverse() * bind);
    };
    lay(limb.top, middle - top, from, joint - from);
    lay(limb.middle, end - middle, joint, tip - joint);
    // The end takes the goal's rotation, but its position is `tip`, which falls short of a goal
    // out of reach.
    Transform hand = goal;
    hand.d = tip.x, hand.h = tip.y, hand.l = tip.z;
    put(limb.end, hand);
}
