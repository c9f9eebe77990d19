#pragma once
#include "platform/core/PerWorker.h"

#include <string>

class Xml;

namespace qm {

/// The names of the models in the package of battle effects. A file adds to what is there.
struct EffectConfig {
    struct Statics {
        std::vector<std::string> effects;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
