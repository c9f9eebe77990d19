/*
 * Turns the poses of a skin's joint nodes into matrix rows and hands them to the draw list with
 * the mesh's surfaces. Drawing marks the list if the skin is in hand, stops if the shape is out of
 * sight, then computes one transform per joint. Joint names are resolved to descendant nodes on
 * first need and remembered until nodes below the skin change.
 */
#include "platform/scene/Skin.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/animation/SkinAnimation.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Material.h"

Skin::Skin(Ref<Geometry> geometry, std::string name, std::vector<Joint> joints)
    : Mesh(std::move(geometry), std::move(name)),
      joints_(std::make_shared<const std::vector<Joint>>(std::move(joints))) {}

// The found nodes aren't copied, as they belong to the other skin's tree. `found_` starts false,
// so the copy looks up its own.
Skin::Skin(const Skin& other)
    : Mesh(other),
      highlight(other.highlight),
      onTop(other.onTop),
      joints_(other.joints_),
      attachPoint_(other.attachPoint_) {}

Ref<Skin> Skin::of(const Mesh& mesh) {
    Ref<Skin> skin = make<Skin>(mesh.geometry, mesh.name);
    skin->surfaces = mesh.surfaces;
    static_cast<Pose&>(*skin) = mesh;
    skin->visible = mesh.visible, skin->ambient = mesh.ambient;
    return skin;
}

Ref<Node3D> Skin::copy() const { return make<Skin>(*this); }

// --- Joints ------------------------------------------------------------------------------------------------------

void Skin::findJoints() const {
    // The raw pointers own nothing. They stay usable because the tree below the skin owns the
    // nodes, and `descendantsChanged` clears `found_` when it changes.
    if (found_) return;
    found_ = true;
    nodes_.assign(joints_->size(), nullptr);
    for (size_t i = 0; i < nodes_.size(); ++i) nodes_[i] = find((*joints_)[i].name).get();
    attachNode_ = attachPoint_.joint.empty() ? nullptr : find(attachPoint_.joint).get();
}

Ref<Node3D> Skin::jointNode(int joint) const {
    findJoints();
    // A negative number becomes a huge `size_t`, so the one comparison rejects it too.
    size_t at = static_cast<size_t>(joint);
    return at < nodes_.size() && nodes_[at] ? Ref<Node3D>(nodes_[at]) : Ref<Node3D>();
}

std::string Skin::firstJoint(int surface) const {
    Ref<VertexData> numbers = geometry ? geometry->stream(VertexInput3D::joints) : Ref<VertexData>();
    Ref<VertexData> weights = geometry ? geometry->stream(VertexInput3D::weights) : Ref<VertexData>();
    if (!numbers || !weights || surface < 0 || static_cast<size_t>(surface) >= surfaces.size()) return {};
    const Surface& part = surfaces[static_cast<size_t>(surface)];
    // The lowest joint number with a positive weight wins, not the first one met; the number of
    // joints stands for "none". Vertices have four entries in both streams, so vertex 5 reads
    // entries 20 to 23.
    size_t first = joints_->size();
    for (uint32_t i = part.firstIndex; i < part.firstIndex + part.indexCount; ++i)
        for (size_t k = size_t{geometry->indices.at(i)} * 4, end = k + 4; k < end; ++k)
            if (weights->numbers.at(k) > 0) first = std::min(first, static_cast<size_t>(numbers->numbers.at(k)));
    return first < joints_->size() ? (*joints_)[first].name : std::string();
}

void Skin::posed(std::vector<Transform>& result) const {
    findJoints();
    result.resize(nodes_.size());
    for (size_t i = 0; i < nodes_.size(); ++i) {
        if (!nodes_[i]) {
            result[i] = {};
            continue;
        }
        // Climbs from the joint to the skin, putting each parent's transform on the left. The
        // skin's own transform is left out, so the result stays in its coordinates. In the bind
        // pose `fromSkin` cancels `place`, and the vertices don't move.
        Transform place = nodes_[i]->transform();
        for (const Node3D* node = nodes_[i]->parent().get(); node && node != this; node = node->parent().get())
            place = node->transform() * place;
        result[i] = place * (*joints_)[i].fromSkin;
    }
}

std::optional<Bounds> Skin::ownBounds() const {
    std::optional<Bounds> bounds = Mesh::ownBounds();
    if (!bounds || joints_->empty()) return bounds;
    // Animated limbs leave the bind pose's bounds, and dead bodies lie down. So the bounds reach as far as the body is
    // long, in all directions.
    Vector3 size = bounds->high - bounds->low;
    // A body of 1 x 0.5 x 2 gets a reach of 2, hence a cube with edges of 4 around its middle.
    double reach = std::max({size.x, size.y, size.z});
    Vector3 middle = bounds->centre(), all{reach, reach, reach};
    return Bounds{middle - all, middle + all};
}

// --- Drawing -----------------------------------------------------------------------------------------------------

static bool isOfKind(const Skin& skin, int modelKind) {
    return std::ranges::any_of(skin.surfaces, [modelKind](const Surface& surface) {
        return surface.material && surface.material->modelKind == modelKind;
    });
}

// The target may be a joint's node, so this walks up to the nearest skin, starting with the target
// itself.
const Skin* Skin::attachedTo() const {
    Ref<Node3D> node = attachPoint_.target.lock();
    while (node && !node.as<Skin>()) node = node->parent();
    return node ? node.as<Skin>().get() : nullptr;
}

bool Skin::inHand() const {
    constexpr int LINKS = 8; // longest chain of attached skins that is followed, in case it is circular
    const Skin* skin = this;
    // Arms count anywhere in the chain, a weapon only while it is attached itself.
    for (int link = 0; skin && link < LINKS; ++link, skin = skin->attachedTo())
        if (isOfKind(*skin, Material::ARMS) || (skin->attached() && isOfKind(*skin, Material::WEAPON_IN_HAND)))
            return true;
    return false;
}

static void addRows(std::vector<DrawList::Vector4>& rows, const Transform& t) {
    auto row = [&rows](double a, double b, double c, double d) {
        rows.push_back({static_cast<float>(a), static_cast<float>(b), static_cast<float>(c), static_cast<float>(d)});
    };
    row(t.a, t.b, t.c, t.d);
    row(t.e, t.f, t.g, t.h);
    row(t.i, t.j, t.k, t.l);
}

struct SkinScratch {
    std::vector<Transform> joints;
    std::vector<DrawList::Vector4> rows;
};

void Skin::draw(DrawList& list, const Transform& toWorld) {
    // Comes before the sight test, so the list is told even if the skin isn't drawn.
    if (inHand()) list.setInHand();
    if (!geometry || !geometry->bounds() || (bounds() && !list.inSight(*bounds(), toWorld))) return;
    DrawList::Piece piece;
    piece.highlight = highlight.get();
    piece.onTop = onTop;
    if (!joints_->empty()) {
        SkinScratch& scratch = perWorker<SkinScratch>();
        posed(scratch.joints);
        scratch.rows.clear();
        // Multiplied in doubles and narrowed to floats afterwards, so that large world coordinates
        // cancel against the camera's before precision is lost. Joint n fills rows 3n to 3n + 2.
        Transform toCamera = list.toCamera() * toWorld;
        for (const Transform& joint : scratch.joints) addRows(scratch.rows, toCamera * joint);
        piece.form = DrawData::Form::skin;
        piece.items = scratch.rows;
    }
    addSurfaces(list, toWorld, *geometry->bounds(), piece);
}
