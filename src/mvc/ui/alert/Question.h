#pragma once
#include "platform/core/Function.h"

#include <string>

namespace qm {

class AlertView;

/// A popup in which a mediator asks the player something. While it is open, further questions are dropped.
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
