#pragma once
#include "platform/core/Function.h"

#include <string>

namespace qm {

class AlertView;

/// The one question that a mediator has on the screen. While it is open, further ones are dropped.
class Question : public Object {
public:
    bool isOpen() const { return static_cast<bool>(alert_); }
    /// OK doesn't close the question: `onOk` must call `close`. Empty labels stand for the usual ones.
    void ask(const std::string& text, const Function<void()>& onOk, const std::string& okLabel = "",
             const std::string& cancelLabel = "");
    void close();

private:
    Ref<AlertView> alert_;
};

} // namespace qm
