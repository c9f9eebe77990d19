#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class LadderRuleVO;
class LadderVO;

/// The levels of the ranked ladder, each with four steps.
struct LadderConfig {
    struct Statics {
        HashMap<Ref<LadderVO>> levels;
        std::vector<Ref<LadderRuleVO>> rules;                               // pictures
        std::vector<std::string> defaultMaps, defaultModes, defaultWeapons; // ids, before the first step
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
    static void fillRules(const Xml& file);

    /// How many steps the score has reached, over all levels. In the top level it counts as all of them.
    static int32_t getLevelLockByScore(int32_t score);
};

} // namespace qm
