#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/DrawData.h"

class Program;

/// Creates the shaders for a key. With `cut` they discard texels outside the alpha range of the `DrawData::Unit`.
/// Uniforms: `view` (factors of x and y, factor and offset of the depth), `parallel` (1: orthographic), `unit` (all
/// vectors of the unit) and `look` (the unit's MULTIPLY, ADD and RANGE; the fourth number of RANGE is the least blue of
/// a drawn pixel, which tells it from the black background).
Ref<Program> shadersOf(const DrawData::ProgramKey& key, bool cut);

/// The number of vectors that describe lights in each draw call (`DrawData::Unit`) with this program.
constexpr int lightsOf(const DrawData::ProgramKey& key) {
    return key.coat == DrawData::Coat::vertexLit ? DrawData::FIXED_LIGHTS + 2 * DrawData::MAX_OMNI_LIGHTS : 0;
}
