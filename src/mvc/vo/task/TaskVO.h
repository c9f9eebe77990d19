#pragma once
#include "platform/data/Xml.h"

namespace qm {

/// What a task gives: goods, or a currency (`CommodityVO::GB_ID` and the like).
struct TaskRewardVO {
    int32_t id = 0;
    int32_t num = 0;
};

/// A task: its definition in the table, or the player's copy with the progress that the server reports.
class TaskVO : public Object {
public:
    static constexpr int32_t MICRO_RUNTIME_TASK_ID = 1300; // only in editions 3 and 10

    int32_t id = 0;
    int32_t taskType = 0, targetType = 0; // `TaskConstants`
    int32_t overNum = 0;                  // progress that completes it
    List<TaskRewardVO> reward;            // shared by the copies

    int32_t progress = 0;
    int32_t status = 0; // `TaskStatus`

    /// Reads an element of the task table.
    virtual void xmlToData(const Xml& element);
    /// A copy without progress; none of a plain task.
    virtual Ref<TaskVO> clone() const { return {}; }
};

class NormalTaskVO : public TaskVO {
public:
    std::string modeName, mapName;

    void xmlToData(const Xml& element) override;
    Ref<TaskVO> clone() const override;
};

} // namespace qm
