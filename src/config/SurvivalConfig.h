#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class BoxReward;
class ConvertReward;

/// What survival battles earn.
struct SurvivalConfig {
    struct Statics {
        HashMap<Ref<BoxReward>> rewards;      // boxes, by score
        HashMap<Ref<ConvertReward>> converts; // for survival points
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
