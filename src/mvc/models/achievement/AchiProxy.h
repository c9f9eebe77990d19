#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/data/HashMap.h"

namespace qm {

struct Achi;

/// The player's progress in the achievements.
class AchiProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "AchiProxy";
    AchiProxy() : BaseProxy(NAME) {}

    HashMap<Ref<Achi>> achis; // by id
    void getPlayerAchis(const Function<void()>& callback = {});

    void regComplete(); // listens for completed achievements from now on
    void completeAchi(const Value& result);
};

} // namespace qm
