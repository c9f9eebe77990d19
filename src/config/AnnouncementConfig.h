#pragma once
#include "platform/core/PerWorker.h"

#include <string>

class Xml;

namespace qm {

/// What the lobby recommends.
struct AnnouncementConfig {
    struct Statics {
        std::string gun_init, gun_free, gun_evil; // weapons: goods ids
        std::string map;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
