#pragma once
#include "platform/data/Record.h"

namespace qm {

/// What the render side tells the logic worker, besides input and the server's messages.
struct LogicCtrlCmd : Object {
    static constexpr int32_t TYPE_TOOL_CONFIG_DATA = 30, TYPE_TOOL_CONFIG_DATA_CHANGE = 601;
    static constexpr int32_t TYPE_BATTLE_BEGIN_STATE_DATA = 37;

    explicit LogicCtrlCmd(int32_t type = 0, Value data = {}) : type(type), data(std::move(data)) {}
    int32_t type;
    Value data;
};

/// The player's settings, little-endian: all of them, or the two volumes after a single change.
struct ToolConfigData : Object {
    Ref<ByteArray> toolData;
};

} // namespace qm
