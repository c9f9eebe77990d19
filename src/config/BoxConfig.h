#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class BoxVO;

/// The boxes that lie about in battles, by type.
class BoxConfig {
public:
    static BoxConfig& instance() { return perWorker<BoxConfig>(); }
    void init(const Xml& file);

    HashMap<Ref<BoxVO>> boxes;
};

} // namespace qm
