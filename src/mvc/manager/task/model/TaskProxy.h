#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Missions and the shooting range.
class TaskProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "TaskProxy";
    TaskProxy() : BaseProxy(NAME) {}

    int32_t overTasks = 0; // 1: a completed mission waits to be shown
    bool hasNewMision = false;
    void checkNewMission() {}
    void getExchanged(const Function<void(int32_t)>& /*callback*/) {}
    void showShootingRangeTip() {}
};

} // namespace qm
