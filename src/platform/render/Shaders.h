#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/DrawData.h"

class Program;

/// The shaders of a key. With `cut` they leave out texels outside the unit's range of alpha. Inputs: `view` (factors of x
/// and y, factor and offset of the depth), `parallel` (1 without perspective), `unit` (all its vectors) and `look` (its
/// MULTIPLY, ADD and RANGE, the last with the least blue as its fourth number).
Ref<Program> shadersOf(const DrawData::ProgramKey& key, bool cut);

/// How many vectors for lights a unit of that key has.
constexpr int lightsOf(const DrawData::ProgramKey& key) {
    return key.coat == DrawData::Coat::vertexLit ? DrawData::FIXED_LIGHTS + 2 * DrawData::MAX_OMNI_LIGHTS : 0;
}
