#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Makes and registers the lobby's models, once, before the mediators of the screens. Models that listen to
/// the game server from the start get its messages in the order in which they are made.
class ProxyStartupCommand : public Command {
public:
    void execute(const Notification& notification) override;
};

} // namespace qm
