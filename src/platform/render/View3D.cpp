#include "platform/render/View3D.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Log.h"
#include "platform/gpu/DrawCall.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/gpu/Program.h"
#include "platform/gpu/Target.h"
#include "platform/gpu/Texture.h"
#include "platform/render/ProgramResource.h"
#include "platform/render/Shaders.h"
#include "platform/render/Streams.h"
#include "platform/render/TextureResource.h"

#include <cstring>

using namespace DrawData;

// --- Draw data ---------------------------------------------------------------------------------------------------

void View3D::clear() {
    header_ = {};
    units_.clear(), numbers_.clear();
}

void View3D::decodeToRender(ByteArray& frame) {
    clear();
    std::span<const uint8_t> rest = frame.view().subspan(frame.length() - frame.bytesAvailable());
    if (rest.size() < 2 || (rest[0] == 's' && rest[1] == 's')) return;
    Header header;
    if (rest.size() < sizeof header) throw RangeError("draw data without its head");
    std::memcpy(&header, rest.data(), sizeof header);
    if (header.tag != TAG || header.length < sizeof header) throw FormatError("no draw data");
    if (header.length > rest.size()) throw RangeError("draw data that is cut off");
    frame.setPosition(frame.position() + header.length);
    take(rest.first(header.length));
}

/// Whether the frame holds all floats to which a draw call refers, and the draw call's values are valid. Its geometry,
/// program and textures are looked up later, in `View3D::draw`.
static bool fits(const Unit& unit, size_t numbers) {
    size_t vectors = size_t{LOOK} + unit.lights + unit.items;
    return unit.lights <= FIXED_LIGHTS + 2 * MAX_OMNI_LIGHTS && unit.items <= MAX_ITEMS && unit.first <= numbers &&
           vectors * 4 <= numbers - unit.first && unit.source <= DrawData::Factor::oneMinusDestinationColour &&
           unit.destination <= DrawData::Factor::oneMinusDestinationColour && unit.slice <= Slice::top &&
           unit.stencil <= Stencil::masked;
}

void View3D::take(std::span<const uint8_t> data) {
    std::memcpy(&header_, data.data(), sizeof header_);
    data = data.subspan(sizeof header_);
    if (uint64_t{header_.units} * sizeof(Unit) + uint64_t{header_.numbers} * sizeof(float) != data.size()) {
        Log::warning("draw data of another length than it tells");
        return;
    }
    units_.resize(header_.units), numbers_.resize(header_.numbers);
    size_t units = units_.size() * sizeof(Unit);
    if (!units_.empty()) std::memcpy(units_.data(), data.data(), units);
    if (!numbers_.empty()) std::memcpy(numbers_.data(), data.data() + units, data.size() - units);
    std::erase_if(units_, [this](const Unit& unit) { return !fits(unit, numbers_.size()); });
}

// --- The picture -------------------------------------------------------------------------------------------------

void View3D::renderPrepare(GpuStage& stage) {
    const Ref<GpuContext>& context = stage.context();
    context_ = context;
    if (!context) return;
    context->configureBackBuffer(width, height, context->antialias());
    context->setScissorRectangle(0, 0, 0, 0); // no rectangle; an earlier view may have set one
    context->clear();
}

void View3D::render() {
    Ref<GpuContext> context = context_.lock();
    if (!context || !context->backPicture()) return;
    Target& target = *context->backPicture();
    whole_ = true;
    for (const Unit& unit : units_) whole_ &= draw(unit, target, *context);
}

void View3D::present() {
    if (Ref<GpuContext> context = context_.lock()) context->present();
}

void View3D::copyTo(Bitmap& bitmap) {
    Ref<GpuContext> context = context_.lock();
    if (context && context->backPicture()) GpuDevice::instance().read(*context->backPicture(), bitmap);
}

// --- One unit ----------------------------------------------------------------------------------------------------

namespace {

/// The resources that one draw call uses; missing ones are null.
struct Parts {
    Ref<ProgramResource> program;
    Ref<IndexStream> indices;
    Ref<VertexStream> streams[6];
    int streamCount = 0;
    Ref<TextureResource> textures[2];
    int textureCount = 0;

    bool find(const Unit& unit);
    Texture* texture(int number) const;

private:
    bool findTextures(const Unit& unit);
};

/// A white texture that replaces light maps whose picture is missing.
struct FullLight {
    Ref<TextureResource> white = make<TextureResource>(Bitmap(1, 1, true, 0xFFFFFFFF));
};

bool Parts::find(const Unit& unit) {
    program = Registry<ProgramResource>::instance().get(unit.program);
    indices = Registry<IndexStream>::instance().get(unit.indices);
    if (!program || !indices || unit.lights != lightsOf(program->key())) return false;
    if (unit.firstIndex > indices->count() || unit.indexCount > indices->count() - unit.firstIndex) return false;
    streamCount = inputsOf(program->key()).count;
    for (int i = 0; i < streamCount; ++i) {
        streams[i] = Registry<VertexStream>::instance().get(unit.streams[i]);
        if (!streams[i] || streams[i]->vertices() < indices->vertices()) return false;
    }
    return findTextures(unit);
}

bool Parts::findTextures(const Unit& unit) {
    const ProgramKey& key = program->key();
    if (key.coat == Coat::fill) return true;
    textureCount = key.opacityMap || key.coat == Coat::lightMap ? 2 : 1;
    for (int i = 0; i < textureCount; ++i) {
        textures[i] = Registry<TextureResource>::instance().get(unit.textures[i]);
        if (i == 1 && key.coat == Coat::lightMap && textures[i] && textures[i]->empty())
            textures[i] = perWorker<FullLight>().white;
        if (!textures[i] || textures[i]->empty()) return false;
    }
    return true;
}

Texture* Parts::texture(int number) const {
    Texture* texture = textures[number]->texture();
    // A texture repeats only if some texture coordinates lie outside 0 to 1. Otherwise it is clamped, because filtering
    // a repeated texture blends the colours of its opposite edges.
    Inputs inputs = inputsOf(program->key());
    const bool isLight = number == 1 && program->key().coat == Coat::lightMap;
    VertexInput3D places = isLight ? VertexInput3D::lightUv : VertexInput3D::uv;
    auto stream = std::find(inputs.begin(), inputs.end(), places) - inputs.begin();
    texture->setRepeat(stream < inputs.count && streams[stream]->repeats());
    texture->setEnlarged(isLight);
    return texture;
}

struct DepthRange {
    float near, far;
};
/// The part of the depth buffer's range for the sky, the scene, first-person arms or things on top. Nearer slices cover
/// farther ones. The scene has the largest slice, because it needs the most precision.
DepthRange depthOf(Slice slice) {
    static constexpr DepthRange ranges[] = {{1, 1}, {0.1F, 1}, {0.02F, 0.1F}, {0, 0.02F}};
    return ranges[static_cast<size_t>(slice)];
}

/// Whether the transform mirrors, which reverses the winding order of faces.
bool mirrors(const float* rows) {
    const float *x = rows, *y = rows + 4, *z = rows + 8;
    return x[0] * (y[1] * z[2] - y[2] * z[1]) - x[1] * (y[0] * z[2] - y[2] * z[0]) +
               x[2] * (y[0] * z[1] - y[1] * z[0]) <
           0;
}

// Blend factors are converted from `DrawData::Factor` to `::Factor` by their numbers, so these must agree.
static_assert(static_cast<int>(::Factor::oneMinusSourceAlpha) ==
              static_cast<int>(DrawData::Factor::oneMinusSourceAlpha));
static_assert(static_cast<int>(::Factor::oneMinusDestinationColour) ==
              static_cast<int>(DrawData::Factor::oneMinusDestinationColour));

RasterState rasterOf(const Unit& unit, const float* rows) {
    RasterState state;
    state.source = static_cast<::Factor>(unit.source), state.destination = static_cast<::Factor>(unit.destination);
    state.writeColour = unit.stencil != Stencil::mask;
    state.writeAlpha = false; // the frame stays opaque
    state.writeDepth = unit.writeDepth != 0;
    DepthRange depth = depthOf(unit.slice);
    state.depthNear = depth.near, state.depthFar = depth.far;
    // Far away, the depth buffer can't tell a decal from its wall, so decals are moved a few depth steps nearer.
    if (unit.nearer) state.depthSlope = -1, state.depthUnits = -8;
    state.cull = unit.twoSided ? Cull::none : mirrors(rows) ? Cull::front : Cull::back;
    if (unit.stencil == Stencil::mask) state.stencilWrite = unit.mark;
    if (unit.stencil == Stencil::masked) state.stencilTest = unit.mark;
    return state;
}

/// The lowest blue value that a draw call may write. Pure black marks the empty background, so black surfaces get a
/// trace of blue. Additive surfaces don't, because the traces of several would add up.
float leastBlue(const Unit& unit) {
    bool covers =
        unit.destination == DrawData::Factor::zero || unit.destination == DrawData::Factor::oneMinusSourceAlpha;
    return covers ? 1.0F / 255 : 0;
}

void setView(Program& program, const Header& header) {
    float span = header.far - header.near;
    float factor = header.orthographic ? 2 / span : (header.far + header.near) / span;
    float offset = header.orthographic ? -(header.far + header.near) / span : -2 * header.far * header.near / span;
    program.set("view", std::array{header.scaleX, header.scaleY, factor, offset});
    program.set("parallel", header.orthographic ? 1.0F : 0.0F);
}

} // namespace

/// Carries out one draw call. Returns false if one of its resources is missing.
bool View3D::draw(const Unit& unit, Target& target, const GpuContext& context) {
    Parts parts;
    if (!parts.find(unit)) return false;
    const float* vectors = vectorsOf(unit);
    const float* range = vectors + size_t{RANGE} * 4;
    Program& program = *parts.program->program(range[0] > 0 || range[1] <= 1);
    setView(program, header_);
    size_t count = (size_t{LOOK} + unit.lights + unit.items) * 4;
    program.set("unit", std::span(vectors, count));
    std::array<float, 12> look;
    std::copy_n(vectors + size_t{MULTIPLY} * 4, look.size(), look.begin());
    look.back() = leastBlue(unit);
    program.set("look", look);

    VertexInput inputs[6];
    for (int i = 0; i < parts.streamCount; ++i)
        inputs[i] = {parts.streams[i]->buffer(), parts.streams[i]->floatsPerVertex()};
    Texture* textures[2] = {};
    for (int i = 0; i < parts.textureCount; ++i) textures[i] = parts.texture(i);

    bool skin = parts.program->key().form == Form::skin;
    RasterState state = rasterOf(unit, skin && unit.items >= 3 ? vectors + (size_t{LOOK} + unit.lights) * 4 : vectors);
    state.scissor = context.scissorRectangle();
    GpuDevice::instance().draw({&target, &program, std::span(inputs, static_cast<size_t>(parts.streamCount)),
                                parts.indices->buffer(), static_cast<int>(unit.firstIndex),
                                static_cast<int>(unit.indexCount),
                                std::span(textures, static_cast<size_t>(parts.textureCount)), state});
    return true;
}
