/*
 * Waits for the notification that the lobby is shown after login and then starts what its kind
 * names; an unknown kind throws only then, not at construction.
 */
#include "startup/FirstBattle.h"

#include "battle/render/entry/RobotBattle.h"
#include "battle/render/entry/TrainCommand.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/loop/EventLoop.h"

namespace qm {

std::vector<std::string> FirstBattle::listNotificationInterests() { return {Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN}; }

void FirstBattle::handleNotification(const Notification&) {
    if (kind_ != "robots" && kind_ != "training" && kind_ != "challenge")
        throw ArgumentError("there is no battle " + kind_);
    // Posted with its own copy of the kind, so the start needs nothing of this mediator when it
    // runs.
    EventLoop::current().post([kind = kind_] {
        if (kind == "robots") startRobotBattle();
        else if (kind == "training") TrainCommand::instance().startNewBattle();
        else sendNotification(Names::SHOW_CHALLENGE_VIEW);
    });
}

} // namespace qm
