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

/// The draw calls of one frame. Nodes add their surfaces in `Node3D::draw`; the list finds programs, splits surfaces
/// into opaque and transparent passes, chooses lights and sorts everything. Reuses its memory from frame to frame.
class DrawList {
public:
    using Vector4 = std::array<float, 4>;

    /// A surface to draw.
    struct Piece {
        DrawData::Form form = DrawData::Form::mesh;
        const Geometry* geometry = nullptr;      // null for sprites and strips
        uint32_t firstIndex = 0, indexCount = 0; // `indexCount` 0: all indices
        Transform place;                         // from a mesh's vertices to the world
        std::span<const Vector4> items;          // see `DrawData::Form`; many quads are split into several draw calls
        Vector3 centre;                          // in the world; decides the drawing order and which lights are used
        double reach = 0;                        // distance from `centre` to the corners of its bounds
        double ambient = 1;
        const OmniLight* highlight = nullptr;
        bool onTop = false;
        bool twoSided = false;
        bool sky = false;
        bool lying = false; // lies on a wall or the ground, so it is drawn before all other transparent surfaces
        DrawData::Stencil stencil = DrawData::Stencil::none;
        int decal = 0; // number from `decalAt`, which links masked surfaces to the mask that they show on
    };
    /// Ignores surfaces without a texture and invisible ones.
    void add(const Material& material, const Piece& piece);

    // Lights count for all surfaces of the frame, in whichever order they are added.
    void add(const AmbientLight& light);
    void add(const DirectionalLight& light, const Transform& toWorld);
    void add(const OmniLight& light, const Transform& toWorld);

    /// To be called by a node in `draw`: marks it and all nodes below it as first-person arms and weapons, which are
    /// drawn in front of the scene, so that they never sink into walls.
    void setInHand() { inHand_ = true; }

    /// Returns the number that stands for all decals with these bounds. Decals with lower numbers cover the others.
    int decalAt(const std::optional<Bounds>& place);

    /// Whether any part of a box is inside the view.
    bool inSight(const Bounds& bounds, const Transform& toWorld) const;

    // --- For nodes that turn towards the camera or shrink with distance ------------------------------------------
    const Camera& camera() const { return *camera_; }
    const Transform& toCamera() const { return toCamera_; } // from world to camera space
    const Transform& fromCamera() const { return fromCamera_; }
    double focalLength() const { return focalLength_; }

    // --- For the camera ------------------------------------------------------------------------------------------
    void build(const Camera& camera, Node3D& top);
    void write(ByteArray& bytes) const; // writes nothing before the first build or after `clear`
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
        Vector3 place; // in camera space
        std::array<double, 3> colour;
        double begin, end;
        double distance = 0; // to the surface that is being lit
    };
    struct Lit { // a draw call with vertex lighting; its lights are chosen after all nodes were visited
        uint32_t unit;
        Vector3 centre; // in camera space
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
    Vector3 towardsLight_; // direction to the first directional light, in camera space; zero if there is none
};
