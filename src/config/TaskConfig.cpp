/*
 * Builds the task table and the medal exchange tables. fill picks a class by the task's id, lets
 * the object read its own element and then notes the day count of sign-in tasks; fillRewardCost
 * numbers the kinds of exchange by their place in the file.
 */
#include "config/TaskConfig.h"

#include "mvc/vo/task/TaskVO.h"
#include "platform/data/Xml.h"

namespace qm {

namespace {

/// The last digit of such a task's id is its place in the row of days, from 1.
void noteDays(const TaskVO& task) {
    if (task.id < 5001 || task.id > 5999 || task.id % 10 == 0) return;
    auto& days = TaskConfig::s().continue_days;
    size_t place = static_cast<size_t>(task.id % 10 - 1);
    // Tasks may come in any order: 5003 as the first one makes three places, the first two 0 until
    // their tasks follow.
    if (place >= days.size()) days.resize(place + 1);
    days[place] = task.overNum;
}

Ref<TaskVO> taskFor(int32_t id) {
    bool normal = (id >= 1001 && id <= 4999) || (id >= 5001 && id <= 5999);
    return normal ? Ref<TaskVO>(make<NormalTaskVO>()) : make<TaskVO>();
}

} // namespace

void TaskConfig::fill(const Xml& file) {
    s().tasks = {};
    s().continue_days.clear();
    for (const Xml& element : file.children()) {
        // The id is read ahead of the rest because it decides which class is made.
        Ref<TaskVO> task = taskFor(toInt32(element.child("property").attr("id")));
        task->xmlToData(element);
        s().tasks.push(toText(task->id), task);
        noteDays(*task);
    }
}

void TaskConfig::fillRewardCost(const Xml& file) {
    s().reward_cost.clear();
    s().reward = {};
    for (const Xml& kind : file.children()) {
        std::string number = toText(static_cast<int32_t>(s().reward_cost.size()));
        s().reward_cost.push_back(toInt32(kind.attr("cost")));
        for (const std::string& pair : splitList(kind.attr("reward"), " ")) {
            // In the first kind, "3:50" is stored as "50" under "03". A pair without a colon is
            // skipped.
            size_t colon = pair.find(':');
            if (colon != std::string::npos) s().reward.push(number + pair.substr(0, colon), pair.substr(colon + 1));
        }
    }
}

} // namespace qm
