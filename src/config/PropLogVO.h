#pragma once
#include "platform/core/Ref.h"

#include <string>
#include <vector>

namespace qm {

/// A line of the warehouse's log.
class PropLogVO : public Object {
public:
    static constexpr int32_t LOG_TYPE_0 = 0; // a box was opened: the box, then what it held
    static constexpr int32_t LOG_TYPE_1 = 1; // destroyed or run out
    static constexpr int32_t LOG_TYPE_2 = 2; // received
    static constexpr int32_t LOG_TYPE_3 = 3; // reward of a task or of the shooting range, or exchanged
    static constexpr int32_t LOG_TYPE_4 = 4; // no one writes it
    static constexpr int32_t LOG_TYPE_5 = 5; // used

    explicit PropLogVO(int32_t type) : type(type) {}

    int32_t type;
    std::vector<std::string> name; // what it is about: "name" or "name:count"
    std::string toString() const;
};

} // namespace qm
