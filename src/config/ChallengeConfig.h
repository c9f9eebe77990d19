#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class ChallengeLevel;

/// The stages of the challenge mode. Goods and maps come first: each stage takes its own from them.
struct ChallengeConfig {
    struct Statics {
        HashMap<Ref<ChallengeLevel>> challenges;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
