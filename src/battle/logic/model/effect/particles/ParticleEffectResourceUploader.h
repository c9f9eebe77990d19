#pragma once
#include "platform/core/Ref.h"

class TextureRef;

namespace qm {

/// The one pair of textures that all particles are cut from. `init` also prepares every kind of particle effect: before
/// it none can be made.
class ParticleEffectResourceUploader {
public:
    struct Statics {
        Ref<TextureRef> srcDifRes, srcOpRes; // colours and opacity
    };
    static Statics& s();
    static void init();
};

} // namespace qm
