#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Registers the mediators of all screens once, at startup: after the models, before the resources are loaded. The
/// order matters, because the mediators receive notifications in the order of their registration.
class UIStartupCommand : public Command {
public:
    void execute(const Notification& notification) override;
};

/// The names under which the mediators of the screens register.
std::vector<std::string> screenMediators();

} // namespace qm
