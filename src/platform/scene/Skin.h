#pragma once
#include "platform/scene/Mesh.h"

#include <memory>

class OmniLight;
class SkinAnimation;

/// A mesh that follows its joints: nodes below it, found by name, the root joint first. A joint that is gone leaves its
/// vertices in the bind pose; a skin without any draws as it was modelled.
class Skin : public Mesh {
public:
    struct Joint {
        std::string name;
        Transform fromSkin; // from the skin's coordinates to the joint's, in the bind pose
    };
    explicit Skin(Ref<Geometry> geometry = {}, std::string name = {}, std::vector<Joint> joints = {});
    Skin(const Skin& other); // plays nothing of its own yet
    /// A copy of a plain mesh, without its children, that can be attached, highlighted and drawn on top like a skin.
    static Ref<Skin> of(const Mesh& mesh);
    Skin* asSkin() override { return this; }

    const std::vector<Joint>& joints() const { return *joints_; }
    /// The first joint that vertices of a surface follow; "" when there is none.
    std::string firstJoint(int surface = 0) const;
    /// The node of a joint; empty when it is gone.
    Ref<Node3D> jointNode(int joint) const;
    /// For each joint, from the bind pose to the present one, in the skin's coordinates. The list is filled anew.
    void posed(std::vector<Transform>& result) const;

    Ref<OmniLight> highlight; // a light that always reaches it
    bool onTop = false;       // drawn over the whole scene

    // --- Attach points, settled by `updateAttachPoints` ----------------------------------------------------------
    /// Lays its own joint on the joint or plain node of that name at or below `onto`, in place and rotation; the scale
    /// stays the skin's own. False when either is missing. When the target is gone the skin stays where it was.
    bool attach(std::string_view ownJoint, const Ref<Node3D>& onto, std::string_view name);
    void clearAttach(); // it stands again as it did before it was attached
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
    bool inHand() const; // first-person arms and weapons, and what is attached to them; but not what was thrown

    std::shared_ptr<const std::vector<Joint>> joints_; // shared by all copies
    AttachPoint attachPoint_;
    bool unsettled_ = false;       // during `updateAttachPoints`
    Ref<SkinAnimation> animation_; // none until a clip switch knows it
    mutable bool found_ = false;
    mutable std::vector<Node3D*> nodes_;   // of the joints, while `found_`
    mutable Node3D* attachNode_ = nullptr; // the attach point's joint, while `found_`
};

/// Settles all skins at and below a node, chains in the order of their links.
void updateAttachPoints(Node3D& container);
