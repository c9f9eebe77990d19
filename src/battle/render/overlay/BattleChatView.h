#pragma once
#include "platform/core/Value.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

/// The battle's chat panel.
class BattleChatView : public Sprite {
public:
    /// A line: "tp" kind, "ct" content, "f" from whom, "isfb".
    void setMessage(const Value& /*message*/) {}
    void focusOnInput() {}
};

} // namespace qm
