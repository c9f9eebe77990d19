#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Makes and registers the lobby's models, once, before the mediators of the screens. Models that listen to
/// the game server from the start get each message in the order in which the models were made.
class ProxyStartupCommand : public Command {
public:
    void execute(const Notification& notification) override;
};

} // namespace qm
