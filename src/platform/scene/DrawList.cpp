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

// The order of drawing. Opaque things come nearest first, so that the rest is skipped; the others farthest first.
enum Layer { SKY, OPAQUE, MASKS, PAINTS, TRANSPARENT, TOP_OPAQUE, TOP_TRANSPARENT };

static bool nearestFirst(int layer) { return layer == OPAQUE || layer == TOP_OPAQUE; }

static float real(double number) { return static_cast<float>(number); }

static std::array<double, 3> channels(uint32_t colour, double factor) {
    return {(colour >> 16 & 0xFF) / 255.0 * factor, (colour >> 8 & 0xFF) / 255.0 * factor,
            (colour & 0xFF) / 255.0 * factor};
}

// --- one build

void DrawList::clear() {
    units_.clear(), order_.clear(), numbers_.clear(), lit_.clear(), omnis_.clear();
    ambient_ = directional_ = {};
    towardsLight_ = {};
    header_ = {};
}

void DrawList::build(const Camera& camera, Node3D& top) {
    clear();
    camera_ = &camera;
    fromCamera_ = camera.toGlobal();
    toCamera_ = fromCamera_.inverse();
    focalLength_ = camera.focalLength();
    header_.orthographic = camera.orthographic;
    header_.viewWidth = real(camera.viewWidth), header_.viewHeight = real(camera.viewHeight);
    double reach = camera.orthographic ? 1 : focalLength_; // world units or pixels from the middle to the edge
    header_.scaleX = real(reach * 2 / camera.viewWidth), header_.scaleY = real(reach * 2 / camera.viewHeight);
    header_.near = real(camera.near), header_.far = real(camera.far);

    if (top.visible) visit(top, {});
    settleLights();
    std::sort(order_.begin(), order_.end(), [](const Entry& a, const Entry& b) {
        if (a.layer != b.layer) return a.layer < b.layer;
        if (a.depth != b.depth) return nearestFirst(a.layer) ? a.depth < b.depth : a.depth > b.depth;
        return a.unit < b.unit;
    });
}

void DrawList::visit(Node3D& node, const Transform& parent) {
    Transform toWorld = parent * node.transform();
    if (!inSight(node, toWorld)) return;
    bool inHand = inHand_;
    node.draw(*this, toWorld);
    for (const Ref<Node3D>& child : node.children())
        if (child->visible) visit(*child, toWorld);
    inHand_ = inHand;
}

bool DrawList::inSight(const Node3D& node, const Transform& toWorld) const {
    if (!node.bounds()) return true;
    const Bounds& bounds = *node.bounds();
    Vector3 half = (bounds.high - bounds.low) * 0.5;
    double radius = toWorld.direction({half.x, 0, 0}).length() + toWorld.direction({0, half.y, 0}).length() +
                    toWorld.direction({0, 0, half.z}).length();
    Vector3 centre = toCamera_.point(toWorld.point(bounds.centre()));
    if (centre.z + radius < camera_->near || centre.z - radius > camera_->far) return false;
    auto beside = [&](double across, double viewSize) {
        if (camera_->orthographic) return std::abs(across) - viewSize / 2 > radius;
        double slope = viewSize / 2 / focalLength_;
        return std::abs(across) - centre.z * slope > radius * std::sqrt(1 + slope * slope);
    };
    return !beside(centre.x, camera_->viewWidth) && !beside(centre.y, camera_->viewHeight);
}

// --- pieces

void DrawList::add(const Material& material, const Piece& piece) {
    if (material.coat != Coat::fill && (!material.texture || material.texture->id == 0)) return;
    if (piece.stencil == Stencil::mask) { // marks the whole shape, whatever its picture
        addUnits(material, piece, false, -1, 2);
        return;
    }
    double alpha = material.alpha * material.multiply.alpha + material.add.alpha;
    if (alpha <= 0 && !piece.sky) return;

    double threshold = material.alphaThreshold;
    bool seeThrough = !piece.sky && (alpha < 1 || material.opacity || material.kind == Material::EFFECT ||
                                     material.kind == Material::TRANSPARENT_MAP);
    if (threshold <= 0) { // all of it in one pass
        addUnits(material, piece, seeThrough && material.transparentPass, seeThrough ? 1.0 / 512 : 0, 2);
        return;
    }
    if (material.opaquePass && threshold <= 1) addUnits(material, piece, false, threshold, 2);
    if (material.transparentPass) addUnits(material, piece, true, 1.0 / 512, threshold > 1 ? 2 : threshold);
}

static Slice sliceOf(const Material& material, const DrawList::Piece& piece, bool inHand) {
    if (piece.sky) return Slice::sky;
    if (piece.onTop) return Slice::top;
    bool held = material.modelKind == Material::ARMS || material.modelKind == Material::WEAPON_IN_HAND;
    return inHand || held ? Slice::arms : Slice::scene;
}

static int layerOf(const DrawList::Piece& piece, bool blended) {
    if (piece.sky) return SKY;
    if (piece.onTop) return blended ? TOP_TRANSPARENT : TOP_OPAQUE;
    if (piece.stencil == Stencil::mask) return MASKS;
    if (piece.stencil == Stencil::masked) return PAINTS;
    return blended ? TRANSPARENT : OPAQUE;
}

void DrawList::addUnits(const Material& material, const Piece& piece, bool blended, double alphaFrom,
                        double alphaBelow) {
    Unit unit;
    unit.slice = sliceOf(material, piece, inHand_);
    unit.stencil = piece.stencil;
    bool flat = material.kind == Material::EFFECT || piece.stencil != Stencil::none;
    unit.writeDepth = !blended && !flat && !piece.sky;
    unit.nearer = flat;
    unit.twoSided = piece.twoSided || piece.sky || piece.form == Form::sprites || piece.form == Form::strip;
    if (blended) unit.source = material.source(), unit.destination = material.destination();

    ProgramKey key{piece.form, material.coat, material.opacity && material.opacity->id != 0};
    bool lightMapped = key.coat == Coat::lightMap && material.lightMap && material.lightMap->id != 0;
    if (key.coat == Coat::lightMap && !lightMapped) key.coat = Coat::texture;
    if (key.coat != Coat::texture) key.opacityMap = false;
    unit.program = UploadQueues::instance().program(key);
    if (key.coat != Coat::fill) unit.textures[0] = material.texture->id;
    if (lightMapped) unit.textures[1] = material.lightMap->id;
    if (key.opacityMap) unit.textures[1] = material.opacity->id;

    Vector4 range{real(alphaFrom), real(alphaBelow),
                  key.coat == Coat::lightMap ? real(perWorker<LightMapBrightness>().value) : 1.0F, 0};
    int layer = layerOf(piece, blended);
    double depth = toCamera_.point(piece.centre).z;
    std::span<const Vector4> items = piece.items;
    do {
        std::span<const Vector4> some = items.first(std::min(items.size(), size_t{MAX_ITEMS}));
        items = items.subspan(some.size());
        uint32_t number = static_cast<uint32_t>(units_.size());
        writeUnit(material, piece, some, unit, key, range);
        if (number == units_.size()) return;
        order_.push_back({layer, depth, number});
        if (key.coat == Coat::vertexLit)
            lit_.push_back({number, toCamera_.point(piece.centre), piece.ambient, piece.highlight});
    } while (!items.empty() && piece.form != Form::skin);
}

void DrawList::writeUnit(const Material& material, const Piece& piece, std::span<const Vector4> items, Unit unit,
                         const ProgramKey& key, const Vector4& range) {
    bool quads = piece.form == Form::sprites || piece.form == Form::strip;
    const Geometry& geometry = quads ? *Geometry::quads() : *piece.geometry;
    unit.indices = geometry.id;
    unit.firstIndex = quads ? 0 : piece.firstIndex;
    unit.indexCount = quads              ? static_cast<uint32_t>(items.size() / 4 * 6)
                      : piece.indexCount ? piece.indexCount
                                         : static_cast<uint32_t>(geometry.indices.size());
    int streams = 0;
    for (VertexInput3D input : inputsOf(key)) {
        Ref<VertexData> stream = geometry.stream(input);
        if (!stream) return; // can't be drawn so
        unit.streams[streams++] = stream->id;
    }

    unit.first = static_cast<uint32_t>(numbers_.size());
    pushRows(piece.form == Form::mesh ? toCamera_ * piece.place : Transform{});
    auto [r, g, b] = channels(material.colour, 1);
    auto factor = [](double number) { return real(std::max(number, 0.0)); };
    double alpha = piece.sky ? 1 : std::clamp(material.alpha * material.multiply.alpha, 0.0, 1.0);
    push({factor(r * material.multiply.red), factor(g * material.multiply.green), factor(b * material.multiply.blue),
          real(alpha)});
    push({real(material.add.red), real(material.add.green), real(material.add.blue), real(material.add.alpha)});
    push(range);
    if (material.coat == Coat::vertexLit) {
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

// --- lights

void DrawList::add(const AmbientLight& light) {
    std::array<double, 3> colour = channels(light.colour, light.intensity);
    for (size_t i = 0; i < 3; ++i) ambient_[i] += colour[i];
}

void DrawList::add(const DirectionalLight& light, const Transform& toWorld) {
    directional_ = channels(light.colour, light.intensity);
    towardsLight_ = -toCamera_.direction(toWorld.direction(light.direction)).normalised();
}

void DrawList::add(const OmniLight& light, const Transform& toWorld) {
    if (camera_->lightLevel > 0 && !camera_->constrained) omnis_.push_back({&light, toCamera_.point(toWorld.place())});
}

void DrawList::settleLights() {
    for (const Lit& lit : lit_) {
        float* out = numbers_.data() + units_[lit.unit].first + size_t{LOOK} * 4;
        auto write = [&out](const Vector4& vector) { out = std::copy(vector.begin(), vector.end(), out); };
        write({real(ambient_[0] * lit.ambient), real(ambient_[1] * lit.ambient), real(ambient_[2] * lit.ambient), 0});
        write({real(towardsLight_.x), real(towardsLight_.y), real(towardsLight_.z), 0});
        write({real(directional_[0]), real(directional_[1]), real(directional_[2]), 0});
        int left = MAX_OMNI_LIGHTS;
        auto writeOmni = [&](const OmniLight& light, const Vector3& place, double begin, double end) {
            auto [r, g, b] = channels(light.colour, light.intensity);
            write({real(place.x), real(place.y), real(place.z), real(begin)});
            write({real(r), real(g), real(b), real(end)});
            --left;
        };
        if (lit.highlight && camera_->lightLevel > 0 && !camera_->constrained)
            writeOmni(*lit.highlight, toCamera_.point(lit.highlight->toGlobal().place()), 1e9, 2e9);
        for (const Omni& omni : omnis_) {
            if (left == 0) break;
            if (omni.light != lit.highlight && (omni.place - lit.centre).length() < omni.light->end + 200)
                writeOmni(*omni.light, omni.place, omni.light->begin, omni.light->end);
        }
    }
}

// --- bytes

template <class T>
static std::span<const uint8_t> bytesOf(const T* first, size_t count) {
    return {reinterpret_cast<const uint8_t*>(first), count * sizeof(T)};
}

void DrawList::write(ByteArray& bytes) const {
    Header header = header_;
    header.units = static_cast<uint32_t>(order_.size());
    header.numbers = static_cast<uint32_t>(numbers_.size());
    header.length =
        static_cast<uint32_t>(sizeof(Header) + order_.size() * sizeof(Unit) + numbers_.size() * sizeof(float));
    bytes.writeBytes(bytesOf(&header, 1));
    for (const Entry& entry : order_) bytes.writeBytes(bytesOf(&units_[entry.unit], 1));
    bytes.writeBytes(bytesOf(numbers_.data(), numbers_.size()));
}
