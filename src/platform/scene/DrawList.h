#pragma once
#include "platform/scene/DrawData.h"
#include "platform/scene/Transform.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

class ByteArray;
class AmbientLight;
class Camera;
class DirectionalLight;
class Geometry;
class Material;
class Node3D;
class OmniLight;

/// What a camera sees in one build. Nodes add to it from `Node3D::draw`; it finds programs, splits surfaces into their
/// opaque and transparent passes, chooses lights and sorts all into the order of drawing. Its memory is kept.
class DrawList {
public:
    using Vector4 = std::array<float, 4>;

    /// One draw to be.
    struct Piece {
        DrawData::Form form = DrawData::Form::mesh;
        const Geometry* geometry = nullptr;      // none for sprites and strips
        uint32_t firstIndex = 0, indexCount = 0; // 0: all
        Transform place;                         // of a mesh, to the world
        std::span<const Vector4> items;          // as `DrawData::Form` says; any number of quads
        Vector3 centre;                          // in the world, for the order and for lights
        double reach = 0;                        // from there to the corners of what it fills
        double ambient = 1;
        const OmniLight* highlight = nullptr;
        bool onTop = false;
        bool twoSided = false;
        bool sky = false;
        bool lying = false; // on a wall or the ground: whatever else is seen through comes over it
        DrawData::Stencil stencil = DrawData::Stencil::none;
        int decal = 0; // by `decalAt`: what is masked shows only on masks of its own decal
    };
    /// Adds nothing when the material has no texture or nothing of it would show.
    void add(const Material& material, const Piece& piece);

    // Lights count for all pieces of the build, whichever was added first.
    void add(const AmbientLight& light);
    void add(const DirectionalLight& light, const Transform& toWorld);
    void add(const OmniLight& light, const Transform& toWorld);

    /// What the calling node and all below it add is held in the hand of whoever looks: it never sinks into a wall.
    void setInHand() { inHand_ = true; }

    /// The number of a decal, told by its place. The one that is asked for first lies on top of the others.
    int decalAt(const std::optional<Bounds>& place);

    /// Whether any of a box can be seen.
    bool inSight(const Bounds& bounds, const Transform& toWorld) const;

    // --- For nodes that turn towards the camera or shrink with distance ------------------------------------------
    const Camera& camera() const { return *camera_; }
    const Transform& toCamera() const { return toCamera_; } // from the world
    const Transform& fromCamera() const { return fromCamera_; }
    double focalLength() const { return focalLength_; }

    // --- For the camera ------------------------------------------------------------------------------------------
    void build(const Camera& camera, Node3D& top);
    void write(ByteArray& bytes) const; // nothing before the first build and after `clear`
    void clear();
    size_t size() const { return order_.size(); }

private:
    struct Entry {
        int layer = 0;
        double depth = 0;
        uint32_t unit = 0;
    };
    struct PointLight {
        const Node3D* light;
        Vector3 place; // to the camera
        std::array<double, 3> colour;
        double begin, end;
        double distance = 0; // to what is lit at the moment
    };
    struct Lit { // a unit that waits for its lights
        uint32_t unit;
        Vector3 centre; // to the camera
        double ambient;
        const OmniLight* highlight;
    };
    void visit(Node3D& node, const Transform& parent);
    void addUnits(const Material& material, const Piece& piece, bool blended, double alphaFrom, double alphaBelow);
    void writeUnit(const Material& material, const Piece& piece, std::span<const Vector4> items, DrawData::Unit unit,
                   const DrawData::ProgramKey& key, const Vector4& range);
    void push(const Vector4& vector) { numbers_.insert(numbers_.end(), vector.begin(), vector.end()); }
    void pushRows(const Transform& transform);
    PointLight pointLight(const OmniLight& light, const Transform& toWorld) const;
    void settle(const Lit& lit);

    const Camera* camera_ = nullptr;
    bool built_ = false;
    Transform toCamera_, fromCamera_;
    double focalLength_ = 1;
    bool inHand_ = false;
    DrawData::Header header_;
    std::vector<DrawData::Unit> units_;
    std::vector<Entry> order_;
    std::vector<float> numbers_;
    std::vector<Lit> lit_;
    std::vector<PointLight> points_;
    std::vector<std::optional<Bounds>> decals_;
    std::array<double, 3> ambient_{}, directional_{};
    Vector3 towardsLight_; // the first directional one, to the camera; zero without any
};
