#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/DrawData.h"

class Program;

/// Creates the shaders for a key. With `cut`, they discard texels outside the draw call's alpha range. Uniforms:
/// `view`: the projection: factors of x and y, then factor and offset of the depth;
/// `parallel`: 1 in orthographic views, else 0;
/// `unit`: all vectors of the draw call (`DrawData::Unit`);
/// `look`: three of these vectors: MULTIPLY, ADD and RANGE. The fourth number of RANGE is the least blue that a pixel
/// gets, because only the empty background may be pure black.
Ref<Program> shadersOf(const DrawData::ProgramKey& key, bool cut);

/// The number of vectors that describe lights in each draw call (`DrawData::Unit`) with this program.
constexpr int lightsOf(const DrawData::ProgramKey& key) {
    return key.coat == DrawData::Coat::vertexLit ? DrawData::FIXED_LIGHTS + 2 * DrawData::MAX_OMNI_LIGHTS : 0;
}
