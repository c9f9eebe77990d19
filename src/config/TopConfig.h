#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

/// A kind of leaderboard.
class TopInfoConfig : public Object {
public:
    explicit TopInfoConfig(int32_t id);

    int32_t id;
    std::string name;
    HashMap<Ref<TopInfoConfig>> children; // of a top-level one
};

struct TopConfig {
    struct Statics {
        HashMap<Ref<TopInfoConfig>> topTypes;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
