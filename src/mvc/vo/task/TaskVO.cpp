/*
 * Fills tasks from their XML definitions and makes fresh copies of normal ones for tracking
 * progress.
 */
#include "mvc/vo/task/TaskVO.h"

#include "mvc/vo/Attributes.h"
#include "platform/core/Text.h"

namespace qm {

void TaskVO::xmlToData(const Xml& element) {
    const Xml property = element.child("property");
    read(property, "id", id, "taskType", taskType, "targetType", targetType, "overNum", overNum);
    // Starts a new list instead of emptying the old one, which earlier copies may share.
    reward = List<TaskRewardVO>::of();
    for (const std::string& entry : splitList(property.attr("reward"), " ")) {
        const std::vector<std::string> parts = split(entry, ":");
        // An entry without a count gets 0.
        reward.push({toInt32(parts[0]), parts.size() > 1 ? toInt32(parts[1]) : 0});
    }
}

void NormalTaskVO::xmlToData(const Xml& element) {
    TaskVO::xmlToData(element);
    read(element.child("property"), "modeName", modeName, "mapName", mapName);
}

Ref<TaskVO> NormalTaskVO::clone() const {
    auto copy = make<NormalTaskVO>(*this);
    // The definition is copied whole, so only the player's part is reset.
    copy->progress = copy->status = 0;
    return copy;
}

} // namespace qm
