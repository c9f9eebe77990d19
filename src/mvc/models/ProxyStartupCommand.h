#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Makes and registers the lobby's models, once, before the mediators of the screens. The order matters: models listen
/// to the game server in it.
class ProxyStartupCommand : public Command {
public:
    void execute(const Notification& notification) override;
};

} // namespace qm
