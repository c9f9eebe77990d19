#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class TaskVO;

/// The tasks, and what medals are exchanged for.
struct TaskConfig {
    struct Statics {
        HashMap<Ref<TaskVO>> tasks;
        std::vector<int32_t> continue_days; // of the tasks for signing in day after day
        std::vector<int32_t> reward_cost;   // medals, by kind of exchange
        HashMap<std::string> reward;        // by kind and rank, "03": an amount, or from kind 3 on a goods id
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
    static void fillRewardCost(const Xml& file);
};

} // namespace qm
