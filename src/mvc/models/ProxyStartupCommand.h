#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Makes and registers the lobby's models, once, before the mediators of the screens. The order of the models matters:
/// they register for the game server's messages in this order.
class ProxyStartupCommand : public Command {
public:
    void execute(const Notification& notification) override;
};

} // namespace qm
