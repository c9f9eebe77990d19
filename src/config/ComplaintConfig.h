#pragma once
#include "platform/core/PerWorker.h"

#include <string>

class Xml;

namespace qm {

/// What a player can be reported for, as keys of texts.
struct ComplaintConfig {
    struct Statics {
        std::vector<std::string> comp_reasons;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
