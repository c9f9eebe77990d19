#pragma once
#include "platform/core/PerWorker.h"

#include <string>

class Xml;

namespace qm {

/// Lines that the chat of the lobby repeats.
struct SysmsgConfig {
    struct Message {
        std::string content;
        int32_t interval = 0; // seconds
    };
    struct Statics {
        std::vector<Message> msgs;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
