#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <optional>
#include <span>

class Buffer;
class Program;
class Target;
class Texture;

enum class Factor {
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
enum class Compare { always, less, lessEqual, equal, greaterEqual };
enum class Cull { none, back, front }; // a front face runs counter-clockwise

struct RasterState {
    Factor source = Factor::one, destination = Factor::zero;
    bool writeColour = true, writeAlpha = true; // the second counts only with the first
    Compare depthTest = Compare::lessEqual;
    bool writeDepth = true;
    float depthNear = 0, depthFar = 1;    // the slice of the depth range
    float depthSlope = 0, depthUnits = 0; // offset; negative pulls towards the camera
    Cull cull = Cull::back;
    std::optional<Rect> scissor{}; // pixels from the target's top left
    // Stencil: draws where (stored & mask) equals `stencil`, or writes it there; -1 for neither.
    int stencilWrite = -1, stencilTest = -1;
};

/// One vertex input: its place in the list is its `location`.
struct VertexInput {
    Buffer* buffer = nullptr;
    int floats = 3;
    int stride = 0; // bytes from vertex to vertex; 0: without gaps
    int offset = 0;
};

/// A share of triangles drawn in one go by `GpuDevice::draw`.
struct DrawCall {
    Target* target = nullptr;
    Program* program = nullptr;
    std::span<const VertexInput> inputs;
    Buffer* indices = nullptr;
    int firstIndex = 0, indexCount = 0;
    std::span<Texture* const> textures; // for the samplers `texture0`, `texture1` ...
    RasterState state;
};
