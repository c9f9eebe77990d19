/*
 * Turns the scene tree into one frame's sorted draw calls. `build` stores the camera's values,
 * then `visit` passes this list to the `draw` of the visible nodes, and the `add` overloads gather
 * units, their floats and the lights. Vertex-lit units at first only get room for their lights,
 * which `settle` fills once the whole tree has been visited. Sorting moves only `order_`, so unit
 * numbers and float offsets stay valid until `write` copies everything out.
 */
#include "platform/scene/DrawList.h"

#include "platform/core/ByteArray.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Material.h"
#include "platform/scene/UploadQueues.h"

#include <algorithm>

using namespace DrawData;

// The drawing order. Within opaque layers the nearest surfaces come first, so that the GPU skips what they hide; large
// ones such as the ground come after what stands on them. Within the other layers the farthest come first.
enum Layer { OPAQUE, SKY, PAINTS, DECALS, TRANSPARENT, TOP_OPAQUE, TOP_TRANSPARENT };

// Limits of a texel's alpha. `SOLID`: drawn as opaque from here on; `VISIBLE`: invisible below this; `ALL`: above every
// alpha, so no upper limit.
constexpr double SOLID = 0.98, VISIBLE = 1.0 / 512, ALL = 2;

// In these layers `Entry::depth` sorts upwards, in the others downwards.
static bool nearestFirst(int layer) { return layer == OPAQUE || layer == TOP_OPAQUE; }

static float real(double number) { return static_cast<float>(number); }

static std::array<double, 3> channels(uint32_t colour, double factor) {
    return {(colour >> 16 & 0xFF) / 255.0 * factor, (colour >> 8 & 0xFF) / 255.0 * factor,
            (colour & 0xFF) / 255.0 * factor};
}

// --- One build ---------------------------------------------------------------------------------------------------

void DrawList::clear() {
    units_.clear(), order_.clear(), numbers_.clear(), lit_.clear(), points_.clear(), decals_.clear();
    ambient_ = directional_ = {};
    towardsLight_ = {};
    header_ = {};
    built_ = false;
}

void DrawList::build(const Camera& camera, Node3D& top) {
    // Empties the lists first, because offsets and unit numbers count from the start of this
    // build.
    clear();
    camera_ = &camera;
    fromCamera_ = camera.toGlobal();
    toCamera_ = fromCamera_.inverse();
    focalLength_ = camera.focalLength();
    header_.orthographic = camera.orthographic;
    header_.viewWidth = real(camera.viewWidth), header_.viewHeight = real(camera.viewHeight);
    // `reach`: pixels per unit of x / z; in orthographic views, pixels per unit of x.
    double reach = camera.orthographic ? 1 : focalLength_;
    // Maps the view's edge to 1 in clip space. With 800 pixels and a focal length of 500, `scaleX`
    // is 1.25; a point at x = 400, z = 500 then lands at 0.8 * 1.25 = 1.
    header_.scaleX = real(reach * 2 / camera.viewWidth), header_.scaleY = real(reach * 2 / camera.viewHeight);
    header_.near = real(camera.near), header_.far = real(camera.far);
    built_ = true;

    if (top.visible) visit(top, {});
    // Only now are all lights known. During the visit, a light later in the tree would be missed
    // by the shapes before it.
    for (const Lit& lit : lit_) settle(lit);
    // Equal depths fall back to the order in which the units were added, which keeps the result
    // the same from frame to frame and the batches of one piece in sequence.
    std::sort(order_.begin(), order_.end(), [](const Entry& a, const Entry& b) {
        if (a.layer != b.layer) return a.layer < b.layer;
        if (a.depth != b.depth) return nearestFirst(a.layer) ? a.depth < b.depth : a.depth > b.depth;
        return a.unit < b.unit;
    });
}

// `inHand_` is saved before the node draws and restored after its children, so a change made in
// `draw` holds for that subtree but not for its siblings. A hidden child hides its whole subtree.
void DrawList::visit(Node3D& node, const Transform& parent) {
    Transform toWorld = parent * node.transform();
    bool inHand = inHand_;
    node.draw(*this, toWorld);
    for (const Ref<Node3D>& child : node.children())
        if (child->visible) visit(*child, toWorld);
    inHand_ = inHand;
}

// Tests the box in camera space against the near and far planes and the view's four sides. It is
// rejected only if it lies wholly outside one of them, so a box near a corner of the view may pass
// without being visible.
bool DrawList::inSight(const Bounds& bounds, const Transform& toWorld) const {
    Transform place = toCamera_ * toWorld;
    Vector3 half = (bounds.high - bounds.low) * 0.5;
    Vector3 centre = place.point(bounds.centre());
    // Half the box's extent along a direction in camera space.
    auto reach = [&](const Vector3& along) {
        // Each line projects one axis of the transformed box onto `along` and scales it by half
        // the box's size on that axis. The absolute values add up to the farthest corner, whatever
        // the rotation.
        return std::abs((along.x * place.a + along.y * place.e + along.z * place.i) * half.x) +
               std::abs((along.x * place.b + along.y * place.f + along.z * place.j) * half.y) +
               std::abs((along.x * place.c + along.y * place.g + along.z * place.k) * half.z);
    };
    double depth = reach({0, 0, 1});
    if (centre.z + depth < camera_->near || centre.z - depth > camera_->far) return false;

    bool flat = camera_->orthographic;
    double right = camera_->viewWidth / 2, down = camera_->viewHeight / 2; // the view's edges at depth `focalLength_`
    for (const Vector3& outwards : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}}) {
        double edge = outwards.x != 0 ? right : down;
        // In perspective, the side planes pass through the camera. For an edge of 400 and a focal
        // length of 500 the right one has the normal (500, 0, -400): the point (400, 0, 500) gives
        // 0 and lies on it, larger results lie outside. The normal needn't have length 1, because
        // `reach` is scaled by it as well.
        Vector3 normal = flat ? outwards : outwards * focalLength_ - Vector3{0, 0, edge};
        if (normal.dot(centre) - reach(normal) > (flat ? edge : 0)) return false;
    }
    return true;
}

// Returns the same number for equal places, so that pieces of one decal share their stencil mark
// and their position in the drawing order. An absent place counts as a place of its own. Numbers
// start at 0 in each build.
int DrawList::decalAt(const std::optional<Bounds>& place) {
    auto found = std::find(decals_.begin(), decals_.end(), place);
    if (found == decals_.end()) found = decals_.insert(found, place);
    return static_cast<int>(found - decals_.begin());
}

// --- Pieces ------------------------------------------------------------------------------------------------------

void DrawList::add(const Material& material, const Piece& piece) {
    // Every coat but `fill` reads a texture, so without a usable one there is nothing to draw.
    if (material.coat != Coat::fill && (!material.texture || material.texture->id == 0)) return;
    if (piece.sky || piece.stencil == Stencil::mask) { // drawn whole, whatever the material's alpha
        addUnits(material, piece, false, -1, ALL);
        return;
    }
    double alpha = material.alpha * material.multiply.alpha + material.add.alpha;
    // Written as a negation so that an alpha that isn't a number is rejected, too.
    if (!(alpha > 0)) return;

    bool wholeAlpha = alpha >= 1 && !material.opacity;
    double threshold = material.alphaThreshold;
    // Nothing in such a material can be see-through by its own settings, so one opaque unit
    // without alpha limits is enough.
    if (threshold <= 0 && material.opaquePass && wholeAlpha && material.kind != Material::EFFECT) {
        addUnits(material, piece, false, -1, ALL);
        return;
    }
    // The solid texels of fences and the like are drawn as opaque, so that they hide what is behind them in any drawing
    // order. Only their soft edges are blended.
    bool ordinary = material.source() == Factor::sourceAlpha && material.destination() == Factor::oneMinusSourceAlpha;
    // A texel with alpha 0.99 is drawn by the first unit, one with 0.5 by the second, and one
    // below 1/512 by neither. The limits meet at `SOLID`, so no texel is drawn twice.
    if (material.kind == Material::TRANSPARENT_MAP && wholeAlpha && ordinary && material.transparentPass) {
        addUnits(material, piece, false, SOLID, ALL);
        addUnits(material, piece, true, VISIBLE, SOLID);
        return;
    }
    // A threshold of 0.5 gives an opaque unit for alpha from 0.5 up and a blended one for 1/512 up
    // to 0.5, each only if the material allows that pass. Outside 0 to 1 the threshold doesn't
    // split, and the blended unit takes every visible texel.
    bool parted = threshold > 0 && threshold <= 1;
    if (parted && material.opaquePass) addUnits(material, piece, false, threshold, ALL);
    if (material.transparentPass) addUnits(material, piece, true, VISIBLE, parted ? threshold : ALL);
}

static Slice sliceOf(const DrawList::Piece& piece, bool inHand) {
    if (piece.sky) return Slice::sky;
    if (piece.onTop) return Slice::top;
    return inHand ? Slice::arms : Slice::scene;
}

// The order of the tests matters: sky comes before everything, and a piece on top keeps its own
// layers even if it has a stencil role.
static int layerOf(const DrawList::Piece& piece, bool blended) {
    if (piece.sky) return SKY;
    if (piece.onTop) return blended ? TOP_TRANSPARENT : TOP_OPAQUE;
    if (piece.stencil != Stencil::none) return PAINTS;
    if (!blended) return OPAQUE;
    return piece.lying ? DECALS : TRANSPARENT;
}

void DrawList::addUnits(const Material& material, const Piece& piece, bool blended, double alphaFrom,
                        double alphaBelow) {
    Unit unit;
    unit.slice = sliceOf(piece, inHand_);
    unit.stencil = piece.stencil;
    // Decal 0 gets mark 1, decal 254 gets 255, and decal 255 starts again at 1. The mark thus fits
    // into a byte, and 0 stays free for unmarked pixels.
    unit.mark = static_cast<uint8_t>(1 + piece.decal % 255);
    bool flat = material.kind == Material::EFFECT || piece.stencil != Stencil::none;
    unit.writeDepth = !blended && !flat && !piece.sky;
    unit.nearer = flat;
    unit.twoSided = piece.twoSided || piece.sky || piece.form == Form::sprites || piece.form == Form::strip;
    // Opaque units keep the defaults `one` and `zero`, which replace the colour behind them.
    if (blended) unit.source = material.source(), unit.destination = material.destination();

    ProgramKey key{piece.form, material.coat, material.opacity && material.opacity->id != 0};
    // Coats that lack their data fall back to `texture`, because a program whose inputs are
    // missing would make `writeUnit` drop the piece. The key must be final before its program is
    // requested below.
    if (key.coat == Coat::vertexLit && !(piece.geometry && piece.geometry->stream(VertexInput3D::normal)))
        key.coat = Coat::texture;
    bool lightMapped = key.coat == Coat::lightMap && material.lightMap && material.lightMap->id != 0;
    if (key.coat == Coat::lightMap && !lightMapped) key.coat = Coat::texture;
    // The opacity map and the light map share the second texture slot, so only the plain `texture`
    // coat may use an opacity map.
    if (key.coat != Coat::texture) key.opacityMap = false;
    unit.program = UploadQueues::instance().program(key);
    if (key.coat != Coat::fill) unit.textures[0] = material.texture->id;
    if (lightMapped) unit.textures[1] = material.lightMap->id;
    if (key.opacityMap) unit.textures[1] = material.opacity->id;

    Vector4 range{real(alphaFrom), real(alphaBelow),
                  key.coat == Coat::lightMap ? real(perWorker<LightMapBrightness>().value) : 1.0F, 0};
    int layer = layerOf(piece, blended);
    double depth = toCamera_.point(piece.centre).z;
    if (!std::isfinite(depth)) return; // a broken position can't be sorted
    // Sorts by the piece's far side. Ground at depth 100 with a reach of 5000 counts as 5100 and
    // comes after a crate at 300 with a reach of 50.
    if (nearestFirst(layer)) depth += piece.reach;
    // Decals are drawn one after the other, each right after its mask, so that masks of other decals don't affect it.
    if (layer == PAINTS) depth = piece.decal + (piece.stencil == Stencil::mask ? 0.5 : 0);
    std::span<const Vector4> items = piece.items;
    // Runs once even without items, as meshes have none. 300 sprite items become batches of 224
    // and 76, that is 56 and 19 quads. A skin isn't continued in a second batch, because its
    // vertices refer to joints by their index in one set of items.
    do {
        std::span<const Vector4> some = items.first(std::min(items.size(), size_t{MAX_ITEMS}));
        items = items.subspan(some.size());
        uint32_t number = static_cast<uint32_t>(units_.size());
        writeUnit(material, piece, some, unit, key, range);
        // No unit was added, so an entry in `order_` would point at a unit that doesn't exist.
        if (number == units_.size()) return;
        order_.push_back({layer, depth, number});
        if (key.coat == Coat::vertexLit)
            lit_.push_back({number, toCamera_.point(piece.centre), piece.ambient, piece.highlight});
    } while (!items.empty() && piece.form != Form::skin);
}

// Completes its own copy of `unit`, so each batch starts from the same values. The check for
// missing streams comes before the first float is pushed; a failure therefore leaves `numbers_`
// and `units_` untouched.
void DrawList::writeUnit(const Material& material, const Piece& piece, std::span<const Vector4> items, Unit unit,
                         const ProgramKey& key, const Vector4& range) {
    bool quads = piece.form == Form::sprites || piece.form == Form::strip;
    const Geometry& geometry = quads ? *Geometry::quads() : *piece.geometry;
    unit.indices = geometry.id;
    unit.firstIndex = quads ? 0 : piece.firstIndex;
    // Four items describe a quad and six indices draw it: 8 items give 12 indices. For other
    // forms, an `indexCount` of 0 means all indices of the geometry.
    unit.indexCount = quads              ? static_cast<uint32_t>(items.size() / 4 * 6)
                      : piece.indexCount ? piece.indexCount
                                         : static_cast<uint32_t>(geometry.indices.size());
    int streams = 0;
    for (VertexInput3D input : inputsOf(key)) {
        Ref<VertexData> stream = geometry.stream(input);
        // Geometry without separate light map coordinates uses its ordinary ones.
        if (!stream && input == VertexInput3D::lightUv) stream = geometry.stream(VertexInput3D::uv);
        if (!stream) return; // the geometry lacks a vertex attribute that the program reads
        unit.streams[streams++] = stream->id;
    }

    unit.first = static_cast<uint32_t>(numbers_.size());
    // Only meshes are placed by these rows. The items of the other forms already lead to camera
    // space, so they get the identity.
    pushRows(piece.form == Form::mesh ? toCamera_ * piece.place : Transform{});
    auto [r, g, b] = channels(material.colour, 1);
    auto factor = [](double number) { return real(std::max(number, 0.0)); };
    double alpha = piece.sky ? 1 : std::clamp(material.alpha * material.multiply.alpha, 0.0, 1.0);
    push({factor(r * material.multiply.red), factor(g * material.multiply.green), factor(b * material.multiply.blue),
          real(alpha)});
    push({real(material.add.red), real(material.add.green), real(material.add.blue), real(material.add.alpha)});
    push(range);
    // Reserves 3 + 2 * 4 = 11 vectors, or 44 floats, which must lie between the look and the
    // items. They start as zeros, and slots for omni lights that `settle` doesn't need stay so.
    if (key.coat == Coat::vertexLit) {
        unit.lights = FIXED_LIGHTS + 2 * MAX_OMNI_LIGHTS;
        numbers_.resize(numbers_.size() + size_t{unit.lights} * 4);
    }
    unit.items = static_cast<uint16_t>(items.size());
    for (const Vector4& item : items) push(item);
    units_.push_back(unit);
}

void DrawList::pushRows(const Transform& t) {
    push({real(t.a), real(t.b), real(t.c), real(t.d)});
    push({real(t.e), real(t.f), real(t.g), real(t.h)});
    push({real(t.i), real(t.j), real(t.k), real(t.l)});
}

// --- Lights ------------------------------------------------------------------------------------------------------

void DrawList::add(const AmbientLight& light) {
    std::array<double, 3> colour = channels(light.colour, light.intensity);
    // Ambient lights add up without an upper limit.
    for (size_t i = 0; i < 3; ++i) ambient_[i] += colour[i];
}

// Far beyond the 1e6 at which further directional lights are placed, so these never reach the
// range where light fades.
constexpr double EVERYWHERE = 1e9;

void DrawList::add(const DirectionalLight& light, const Transform& toWorld) {
    // Negated, because the shader data holds the direction towards the light, not the one in which
    // it shines.
    Vector3 towards = -toCamera_.direction(toWorld.direction(light.direction)).normalised();
    std::array<double, 3> colour = channels(light.colour, light.intensity);
    // Further directional lights become omni lights so far away that their direction is the same everywhere.
    if (towardsLight_ == Vector3{}) towardsLight_ = towards, directional_ = colour;
    else points_.push_back({&light, towards * 1e6, colour, EVERYWHERE, 2 * EVERYWHERE});
}

DrawList::PointLight DrawList::pointLight(const OmniLight& light, const Transform& toWorld) const {
    return {&light, toCamera_.point(toWorld.place()), channels(light.colour, light.intensity), light.begin, light.end};
}

void DrawList::add(const OmniLight& light, const Transform& toWorld) {
    if (camera_->lightLevel > 0 && !camera_->constrained) points_.push_back(pointLight(light, toWorld));
}

// Writes in the order that the reserved vectors have: ambient, direction, directional colour, then
// pairs for omni lights. `left` keeps the pairs within the four reserved; a fifth would overwrite
// the unit's items or the next unit's floats.
void DrawList::settle(const Lit& lit) {
    float* out = numbers_.data() + units_[lit.unit].first + size_t{LOOK} * 4;
    auto write = [&out](const Vector3& vector, double w) {
        for (double number : {vector.x, vector.y, vector.z, w}) *out++ = real(number);
    };
    auto colour = [](const std::array<double, 3>& c, double factor = 1) { return Vector3{c[0], c[1], c[2]} * factor; };
    write(colour(ambient_, lit.ambient), 0);
    write(towardsLight_, 0);
    write(colour(directional_), 0);

    int left = MAX_OMNI_LIGHTS;
    auto writePoint = [&](const PointLight& light) {
        write(light.place, light.begin);
        write(colour(light.colour), light.end);
        --left;
    };
    // Goes first, so that nearer lights can't take its slot. The huge range keeps it at full
    // strength at any distance.
    if (lit.highlight && camera_->lightLevel > 0 && !camera_->constrained) {
        PointLight highlight = pointLight(*lit.highlight, lit.highlight->toGlobal());
        highlight.begin = EVERYWHERE, highlight.end = 2 * EVERYWHERE;
        writePoint(highlight);
    }

    constexpr double BODY = 200; // largest distance from a lit shape's centre to its surface
    // `distance` holds only for the shape being settled, so it is measured and sorted anew for
    // each one.
    for (PointLight& light : points_) light.distance = (light.place - lit.centre).length();
    std::sort(points_.begin(), points_.end(),
              [](const PointLight& a, const PointLight& b) { return a.distance < b.distance; });
    // The highlight may also be among the scene's lights and mustn't count twice. With an `end` of
    // 500, a light 650 from the centre is still used, one at 750 isn't.
    for (const PointLight& light : points_)
        if (left > 0 && light.light != lit.highlight && light.distance < light.end + BODY) writePoint(light);
}

// --- Bytes -------------------------------------------------------------------------------------------------------

template <class T>
static std::span<const uint8_t> bytesOf(const T* first, size_t count) {
    return {reinterpret_cast<const uint8_t*>(first), count * sizeof(T)};
}

void DrawList::write(ByteArray& bytes) const {
    // Writing nothing, rather than an empty header, leaves the frame without draw data.
    if (!built_) return;
    Header header = header_;
    header.units = static_cast<uint32_t>(order_.size());
    header.numbers = static_cast<uint32_t>(numbers_.size());
    header.length =
        static_cast<uint32_t>(sizeof(Header) + order_.size() * sizeof(Unit) + numbers_.size() * sizeof(float));
    bytes.writeBytes(bytesOf(&header, 1));
    // Units go out in drawing order while the floats keep theirs, as each unit finds its data
    // through `first`.
    for (const Entry& entry : order_) bytes.writeBytes(bytesOf(&units_[entry.unit], 1));
    bytes.writeBytes(bytesOf(numbers_.data(), numbers_.size()));
}
