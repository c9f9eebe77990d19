#pragma once
#include "platform/core/Ref.h"

class TextureRef;

namespace qm {

/// The pair of textures that contains all particles. `init` also prepares every kind of particle effect, and must be
/// called before any effect is created.
class ParticleEffectResourceUploader {
public:
    struct Statics {
        Ref<TextureRef> srcDifRes, srcOpRes; // colours and opacity
    };
    static Statics& s();
    static void init();
};

} // namespace qm
