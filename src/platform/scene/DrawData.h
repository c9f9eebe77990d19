#pragma once
#include <cstdint>

// The draw data of one frame, written by the scene half of the engine (`scene/`) for the render half (`render/`):
//
//   Header
//   Unit[Header::units]      the draw calls, in drawing order
//   float[Header::numbers]   the data of all draw calls
//
// The structures are copied as they lie in memory, because both halves run in one process. In the draw data they may be
// unaligned. Draw calls refer to geometry, textures and shader programs by id. Coordinates are in camera space (+x
// right, +y down, +z ahead).

/// The meaning of a stream of vertex data.
enum class VertexInput3D : uint8_t {
    position, // x, y, z
    uv,       // texture coordinates; (0, 0) is the top left
    lightUv,  // texture coordinates in the light map
    normal,   // x, y, z
    joints,   // indices of the four joints that move the vertex
    weights,  // how much each of the four `joints` moves the vertex
    corner    // a corner in `Geometry::quads`: x from -1 (left) to 1, y from -1 (top) to 1, the quad's index
};

namespace DrawData {

// The smallest id of geometry, vertex streams and shader programs made by the primordial worker (the application's
// first thread). Those made by a battle's worker have smaller ids.
constexpr int32_t PRIMORDIAL_IDS = 1 << 30;

constexpr uint16_t TAG = 0x4433; // "3D"; if "ss" (status data) comes instead, the frame has no draw data

struct Header {
    uint16_t tag = TAG;
    uint16_t orthographic = 0;
    uint32_t length = 0;                 // bytes of all draw data, this header included
    float viewWidth = 0, viewHeight = 0; // pixels
    float scaleX = 0, scaleY = 0;        // factors for x and y, from camera space to clip space; y is negated, too
    float near = 0, far = 0;
    uint32_t units = 0, numbers = 0;
};

/// How a shader program places its vertices. All forms except `mesh` need items: vectors of four floats in the data of
/// the draw call.
enum class Form : uint8_t {
    mesh,
    skin,    // three items per joint: the rows of its transform from the bind pose to camera space
    sprites, // quads that face the camera (`Geometry::quads`). Four items per quad: its centre; the offsets (x, y) from
             // there to the right edge and to the bottom edge; texture area (left, top, right, bottom); colour factor
    strip    // quads joined in a row (`Geometry::quads`). Four items per quad: the left and right corner of its first
             // edge, then of its second edge. x, y, z: the corner's position. w: in left corners the edge's texture
             // coordinate u, in right corners the edge's alpha. v is 0 on the left and 1 on the right
};

/// How a surface gets its colour.
enum class Coat : uint8_t { texture, lightMap, vertexLit, fill };

/// Identifies a shader program. `scene/` sends only its `number()`, from which `render/` makes the shaders.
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

/// The vertex streams that a shader program reads, in the order of `Unit::streams`.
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

/// One draw call. Its data begins at index `first` of the frame's floats and consists of vectors of four: those listed
/// in `Look`, then `lights` vectors that describe lights, then `items` vectors for the vertices (see `Form`).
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
    uint8_t nearer = 0; // whether it is drawn slightly nearer to the camera, so that walls don't hide their decals
    uint8_t mark = 1;   // the stencil value that a mask writes and a masked unit requires
};

/// Indices of the vectors with which the data of every draw call begins (see `Unit`).
enum Look {
    PLACE, // three rows: the transform to camera space; identity if the vertices already are in camera space
    MULTIPLY = PLACE + 3, // red, green, blue, alpha
    ADD,                  // red, green, blue, alpha: added after the multiplication
    RANGE,                // texels are drawn if their alpha is at least x and below y; z: factor of the light map
    LOOK                  // the number of vectors listed above
};

// The `lights` of vertex-lit surfaces: ambient colour; direction towards the directional light; its colour; then for
// each omni light two vectors: position and `begin`, colour and `end` (see `OmniLight`).
constexpr int FIXED_LIGHTS = 3, MAX_OMNI_LIGHTS = 4;

constexpr int MAX_ITEMS = 224;            // most items in one draw call (see `Form`)
constexpr int MAX_JOINTS = MAX_ITEMS / 3; // most joints of one skin
constexpr int QUADS = MAX_ITEMS / 4;      // the number of quads in `Geometry::quads`

} // namespace DrawData
