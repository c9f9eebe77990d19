#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Stands for the mediator of a screen that the lobby has.
struct StandingScreen : Mediator {
    using Mediator::Mediator;
    std::vector<std::string> listNotificationInterests() override { return {"SHOW"}; }
};

} // namespace qm
