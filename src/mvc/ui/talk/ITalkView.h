#pragma once
#include "platform/core/Value.h"

namespace qm {

/// The lobby's chat panel: an event dispatcher too, which sends `ChatEvent`s.
class ITalkView {
public:
    virtual ~ITalkView() = default;
    virtual void destroy() = 0;
    /// A text is a line of the system's; else what `ChatVO::of` takes.
    virtual void setMessage(const Value& line) = 0;
    /// Opens the talk with one player.
    virtual void setSiliao(const std::string& name, const std::string& account, int32_t quality, int32_t level) = 0;
    virtual void updataShowState() = 0; // folds it in some scenes
};

} // namespace qm
