#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class RangeRuleVO;
class ShootAwardVO;
class ShootChangeItemVO;

/// What the shooting range gives.
class ShootingConfig {
public:
    static ShootingConfig& instance() { return perWorker<ShootingConfig>(); }
    static void fill(const Xml& file);
    static void fillRules(const Xml& file);

    HashMap<Ref<ShootAwardVO>> awards;           // by `sn`
    HashMap<Ref<ShootChangeItemVO>> changeItems; // by place: had for weapon parts
    std::vector<Ref<RangeRuleVO>> rules;         // pictures
};

} // namespace qm
