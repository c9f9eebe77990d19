#pragma once
#include "platform/scene/Mesh.h"

#include <memory>

class OmniLight;
class SkinAnimation;

/// A mesh deformed by its joints, which are descendants found by name. While the joints are in their bind pose, the
/// mesh has the shape in which it was modelled. Vertices whose joints are missing always keep that shape.
class Skin : public Mesh {
public:
    struct Joint {
        std::string name;
        Transform fromSkin; // from the skin's coordinates to the joint's, in the bind pose
    };
    explicit Skin(Ref<Geometry> geometry = {}, std::string name = {}, std::vector<Joint> joints = {});
    Skin(const Skin& other); // the copy plays no animation
    /// Copies a plain mesh without its children, so that it can be attached, highlighted and drawn on top like a skin.
    static Ref<Skin> of(const Mesh& mesh);
    Skin* asSkin() override { return this; }

    const std::vector<Joint>& joints() const { return *joints_; }
    /// The name of the first joint that a surface's vertices follow; "": none.
    std::string firstJoint(int surface = 0) const;
    /// The node of a joint; null if it is missing.
    Ref<Node3D> jointNode(int joint) const;
    /// Stores for each joint the transform from the bind pose to the current pose, in the skin's coordinates.
    void posed(std::vector<Transform>& result) const;

    Ref<OmniLight> highlight; // a light that always reaches this skin; null: none
    bool onTop = false;       // drawn over the whole scene

    // --- Attach points, applied by `updateAttachPoints` ----------------------------------------------------------
    /// Attaches the skin so that `ownJoint` has the position and rotation of the joint or node `name` at or below
    /// `onto`. The skin keeps its scale, and its place once the target is gone. Returns false if either joint is
    /// missing.
    bool attach(std::string_view ownJoint, const Ref<Node3D>& onto, std::string_view name);
    void clearAttach(); // restores position and rotation from before `attach`
    bool attached() const { return attachPoint_.target.alive(); }

protected:
    Ref<Node3D> copy() const override;
    std::optional<Bounds> ownBounds() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
    void descendantsChanged() override { found_ = false; }

private:
    friend class AttachPoints;
    friend class SkinAnimation;
    struct AttachPoint {
        std::string joint;
        WeakRef<Node3D> target;
        Pose before;
    };
    void setAttachPoint(AttachPoint attachPoint);
    void setPlaceAndRotation(Pose pose);
    void findJoints() const;
    const Skin* attachedTo() const;
    bool inHand() const; // whether it, or a skin that it is attached to, is first-person arms or a held weapon

    std::shared_ptr<const std::vector<Joint>> joints_; // shared by all copies
    AttachPoint attachPoint_;
    bool unsettled_ = false;       // still to be placed by the current `updateAttachPoints`
    Ref<SkinAnimation> animation_; // null until the skin is registered with a `ClipSwitch`
    mutable bool found_ = false;
    mutable std::vector<Node3D*> nodes_;   // the joints' nodes; valid while `found_`
    mutable Node3D* attachNode_ = nullptr; // this skin's joint that is put on the attach target; valid while `found_`
};

/// Places all attached skins at and below a node. A skin is placed after the one to which it is attached.
void updateAttachPoints(Node3D& container);
