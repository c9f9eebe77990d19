#pragma once
#include "platform/core/Value.h"

namespace qm {

/// The lobby's chat panel. Its implementations are event dispatchers, too, and send `ChatEvent`s.
class ITalkView {
public:
    virtual ~ITalkView() = default;
    virtual void destroy() = 0;
    /// Adds a line: the text of a system message, or anything that `ChatVO::of` accepts.
    virtual void setMessage(const Value& line) = 0;
    /// Opens the talk with one player.
    virtual void setSiliao(const std::string& name, const std::string& account, int32_t quality, int32_t level) = 0;
    virtual void updataShowState() = 0; // folds the panel if the present screen needs the space
};

} // namespace qm
