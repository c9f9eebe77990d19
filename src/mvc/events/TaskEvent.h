#pragma once
#include "platform/loop/Event.h"

namespace qm {

class TaskVO;

/// The task list.
class TaskEvent : public Event {
public:
    static constexpr const char* GET_REWARD = "GET_REWARD";

    explicit TaskEvent(std::string type, bool bubbles = false, bool cancelable = false, Ref<TaskVO> task = {})
        : Event(std::move(type), bubbles, cancelable), task(std::move(task)) {}

    Ref<TaskVO> task; // whose reward is claimed
};

} // namespace qm
