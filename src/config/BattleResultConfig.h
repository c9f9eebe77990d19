#pragma once
#include "platform/core/PerWorker.h"

class Xml;

namespace qm {

/// Factors of what a battle earns.
class BattleResultConfig {
public:
    static BattleResultConfig& instance() { return perWorker<BattleResultConfig>(); }
    static void fill(const Xml& file);

    double shuliangxishu = 0;                      // kills
    double shijianxishu = 0;                       // time
    double shenglixishu = 0, shibaixishu = 0;      // victory, defeat
    double teshuxishu = 0;                         // special
    int32_t moshi = 0;                             // mode
    double beishaxishu = 0, zuidalianshaxishu = 0; // deaths, longest streak
    double youxiaoshanghai = 0;                    // effective damage
};

} // namespace qm
