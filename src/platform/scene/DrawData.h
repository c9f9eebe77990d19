#pragma once
#include <cstdint>

// One frame, as the scene half of the engine (`scene/`) writes it for the render half (`render/`):
//
//   Header, `units` times Unit in the order of drawing, `numbers` floats
//
// Both halves run in one process, so structures are copied byte by byte, to any address. Units name geometry, textures
// and programs by their ids. All coordinates are in camera space (+z ahead, +x right, +y down).

/// The meaning of a stream of vertex data.
enum class VertexInput3D : uint8_t {
    position, // x, y, z
    uv,       // (0, 0) is the picture's top left
    lightUv,  // the same for the light map
    normal,   // x, y, z
    joints,   // indices of four joints
    weights,  // the weights of these joints
    corner    // a corner in `Geometry::quads`: x from -1 (left) to 1, y from -1 (top) to 1, the quad's index
};

namespace DrawData {

// Geometry, streams and programs made by the primordial worker (the program's first one) have ids from this number on;
// those made by a battle's worker have smaller ids.
constexpr int32_t PRIMORDIAL_IDS = 1 << 30;

constexpr uint16_t TAG = 0x4433; // "3D"; a frame without a 3D picture has "ss" in this place

struct Header {
    uint16_t tag = TAG;
    uint16_t orthographic = 0;
    uint32_t length = 0;                 // bytes of the whole frame, this header included
    float viewWidth = 0, viewHeight = 0; // pixels
    float scaleX = 0, scaleY = 0;        // map x and y (in perspective x / z and y / z) to -1 ... 1 within the view
    float near = 0, far = 0;
    uint32_t units = 0, numbers = 0;
};

/// How a program gets its vertices. Items are vectors of four floats.
enum class Form : uint8_t {
    mesh,
    skin,    // three items per joint: the rows of its transform from the bind pose to camera space
    sprites, // four items per quad that faces the camera: centre; half axes (right x, y, down x, y); texture part
             // (left, top, right, bottom); colour factor. Drawn with `Geometry::quads`
    strip    // four items per quad, one per corner: near left with u, near right with alpha, far left with u, far right
             // with alpha; v runs from 0 on the left to 1 on the right. Drawn with `Geometry::quads`
};

/// How a surface gets its colour.
enum class Coat : uint8_t { texture, lightMap, vertexLit, fill };

/// Identifies a program. The render half gets only `number()`, not shader code, and makes the shaders itself.
struct ProgramKey {
    Form form = Form::mesh;
    Coat coat = Coat::texture;
    bool opacityMap = false; // whether the red channel of a second texture is the alpha

    uint32_t number() const {
        return static_cast<uint32_t>(form) | static_cast<uint32_t>(coat) << 8 | (opacityMap ? 1U << 16 : 0U);
    }
    static ProgramKey of(uint32_t number) {
        return {static_cast<Form>(number & 0xFF), static_cast<Coat>(number >> 8 & 0xFF), (number >> 16 & 1) != 0};
    }
    bool operator==(const ProgramKey&) const = default;
};

/// The vertex streams that a program reads, in this order.
struct Inputs {
    VertexInput3D all[6];
    int count = 0;
    const VertexInput3D* begin() const { return all; }
    const VertexInput3D* end() const { return all + count; }
};
constexpr Inputs inputsOf(const ProgramKey& key) {
    Inputs inputs{};
    auto take = [&inputs](VertexInput3D input) { inputs.all[inputs.count++] = input; };
    if (key.form == Form::sprites || key.form == Form::strip) {
        take(VertexInput3D::corner);
        return inputs;
    }
    take(VertexInput3D::position);
    if (key.coat != Coat::fill) take(VertexInput3D::uv);
    if (key.coat == Coat::lightMap) take(VertexInput3D::lightUv);
    if (key.coat == Coat::vertexLit) take(VertexInput3D::normal);
    if (key.form == Form::skin) take(VertexInput3D::joints), take(VertexInput3D::weights);
    return inputs;
}

enum class Factor : uint8_t {
    zero,
    one,
    sourceAlpha,
    oneMinusSourceAlpha,
    sourceColour,
    oneMinusSourceColour,
    destinationAlpha,
    oneMinusDestinationAlpha,
    destinationColour,
    oneMinusDestinationColour
};

/// The part of the depth range in which a surface is drawn. Later parts lie nearer and cover the earlier ones.
enum class Slice : uint8_t { sky, scene, arms, top };

/// A `mask` surface marks the pixels that it covers; a `masked` one is drawn only on marked pixels.
enum class Stencil : uint8_t { none, mask, masked };

/// One draw call. Its numbers begin at `first`, in vectors of four: those of `enum Look`, then as many for lights as
/// `lights` says, then as many for vertices as `items` says.
struct Unit {
    int32_t program = 0;
    int32_t indices = 0;
    uint32_t firstIndex = 0, indexCount = 0;
    int32_t streams[6] = {};  // in the order of `inputsOf`; unused ones are 0
    int32_t textures[2] = {}; // the picture, then the opacity map or light map
    uint32_t first = 0;
    uint16_t lights = 0, items = 0;
    Factor source = Factor::one, destination = Factor::zero;
    Slice slice = Slice::scene;
    Stencil stencil = Stencil::none;
    uint8_t writeDepth = 1;
    uint8_t twoSided = 0;
    uint8_t nearer = 0; // whether it is drawn slightly nearer, so that a decal shows on its wall
    uint8_t mark = 1;   // the stencil value that a mask writes and a masked unit requires
};

/// Indices of the vectors with which every unit begins.
enum Look {
    PLACE, // three rows: the transform to camera space; identity if the vertices already are in camera space
    MULTIPLY = PLACE + 3, // red, green, blue, alpha
    ADD,                  // red, green, blue, alpha: added after the multiplication
    RANGE,                // lowest alpha drawn; alpha from which nothing is drawn; factor of the light map; unused
    LOOK                  // the number of these vectors
};

// The `lights` of vertex-lit surfaces: ambient colour; direction towards the directional light; its colour; then for
// each omni light two vectors: position and `begin`, colour and `end` (see `OmniLight`).
constexpr int FIXED_LIGHTS = 3, MAX_OMNI_LIGHTS = 4;

constexpr int MAX_ITEMS = 224;            // most vectors for vertices in one draw call
constexpr int MAX_JOINTS = MAX_ITEMS / 3; // most joints of one skin
constexpr int QUADS = MAX_ITEMS / 4;      // the number of quads in `Geometry::quads`

} // namespace DrawData
