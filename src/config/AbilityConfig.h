#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class AbilityVO;

/// What weapons and characters can do, by their goods id.
class AbilityConfig {
public:
    static AbilityConfig& instance() { return perWorker<AbilityConfig>(); }
    void init(const Xml& file);

    HashMap<List<Ref<AbilityVO>>> props;
};

} // namespace qm
