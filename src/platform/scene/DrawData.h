#pragma once
#include <cstdint>

// The picture of one moment, as the scene half writes it for the render half:
//
//   Header, `units` times Unit in the order of drawing, `numbers` floats
//
// Both halves run in one process, so the structures travel as they lie in memory, at any address. A unit names geometry,
// textures and program by their ids; all places are relative to the camera (+z ahead, +x right, +y down).

/// What a stream of vertex data holds.
enum class VertexInput3D : uint8_t {
    position, // x, y, z
    uv,       // (0, 0) is the picture's top left
    lightUv,  // of the light map
    normal,   // x, y, z
    joints,   // numbers of four joints
    weights,  // and how much each counts
    corner // of `Geometry::quads`: from the left (-1) to the right (1), from the top (-1) down (1), the quad's number
};

namespace DrawData {

// Ids name geometry, streams and programs of a battle's worker below this number, those of the primordial worker from it on.
constexpr int32_t PRIMORDIAL_IDS = 1 << 30;

constexpr uint16_t TAG = 0x4433; // "3D"; where a frame holds none, "ss" follows

struct Header {
    uint16_t tag = TAG;
    uint16_t orthographic = 0;
    uint32_t length = 0;                 // of everything, this header included
    float viewWidth = 0, viewHeight = 0; // pixels
    float scaleX = 0, scaleY = 0;        // from the camera's x and y to -1 ... 1, after the division by z
    float near = 0, far = 0;
    uint32_t units = 0, numbers = 0;
};

/// What the vertices of a program are.
enum class Form : uint8_t {
    mesh,
    skin,    // three items a joint: the rows that take points of the bind pose to the camera
    sprites, // four items a quad that faces the camera: centre; half axes (right x, y, down x, y); texture part (left,
             // top, right, bottom); colour factor. Drawn with `Geometry::quads`
    strip    // four items a quad: near left and u; near right and alpha; far left and u; far right and alpha; v runs
             // from 0 on the left to 1 on the right. Drawn with `Geometry::quads`
};

/// How surfaces are coloured.
enum class Coat : uint8_t { texture, lightMap, vertexLit, fill };

/// All that tells one program from another. Its number travels as the program's bytes.
struct ProgramKey {
    Form form = Form::mesh;
    Coat coat = Coat::texture;
    bool opacityMap = false; // a second texture whose red is the alpha

    uint32_t number() const {
        return static_cast<uint32_t>(form) | static_cast<uint32_t>(coat) << 8 | (opacityMap ? 1U << 16 : 0U);
    }
    static ProgramKey of(uint32_t number) {
        return {static_cast<Form>(number & 0xFF), static_cast<Coat>(number >> 8 & 0xFF), (number >> 16 & 1) != 0};
    }
    bool operator==(const ProgramKey&) const = default;
};

/// The streams that a program takes, in this order.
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

/// The part of the depth range that a unit takes: what lies in a nearer one covers all others.
enum class Slice : uint8_t { sky, scene, arms, top };

enum class Stencil : uint8_t { none, mask, masked }; // marks where it is drawn; shows only where marked

/// One draw. The floats from `first` on: LOOK vectors of four, then `lights` and `items` of them.
struct Unit {
    int32_t program = 0;
    int32_t indices = 0;
    uint32_t firstIndex = 0, indexCount = 0;
    int32_t streams[6] = {};  // as `inputsOf` tells; the rest 0
    int32_t textures[2] = {}; // the picture; opacity or light map
    uint32_t first = 0;
    uint16_t lights = 0, items = 0;
    Factor source = Factor::one, destination = Factor::zero;
    Slice slice = Slice::scene;
    Stencil stencil = Stencil::none;
    uint8_t writeDepth = 1;
    uint8_t twoSided = 0;
    uint8_t nearer = 0; // drawn a little towards the camera, for what lies on a wall
    uint8_t mark = 1;   // what a mask writes, and what the masked seeks
};

/// The vectors that every unit begins with.
enum Look {
    PLACE,                // three rows, from the vertices to the camera; of forms that are there already, identity
    MULTIPLY = PLACE + 3, // red, green, blue, alpha
    ADD,                  // the same, added afterwards
    RANGE,                // alpha from (included), alpha below which (excluded), factor of the light map, none
    LOOK                  // their number
};

// `lights` of vertex-lit surfaces: ambient colour; direction to the directional light; its colour; and for each omni
// light its place with where it begins, and its colour with where it ends.
constexpr int FIXED_LIGHTS = 3, MAX_OMNI_LIGHTS = 4;

constexpr int MAX_ITEMS = 224;            // vectors of four in one unit
constexpr int MAX_JOINTS = MAX_ITEMS / 3; // of one skin
constexpr int QUADS = MAX_ITEMS / 4;      // in `Geometry::quads`

} // namespace DrawData
