#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class AnimVO;

/// The animation sets. A file adds to what is there.
struct AnimConfig {
    struct Statics {
        HashMap<Ref<AnimVO>> anims;
        std::vector<Ref<AnimVO>> evilAnims; // of infected characters
        std::vector<Ref<AnimVO>> showAnims; // of previews
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file), fillEvil(const Xml& file), fillShow(const Xml& file);
};

} // namespace qm
