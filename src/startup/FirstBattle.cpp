#include "startup/FirstBattle.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/battle/RobotBattle.h"
#include "mvc/manager/train/TrainCommand.h"
#include "platform/loop/EventLoop.h"

namespace qm {

std::vector<std::string> FirstBattle::listNotificationInterests() {
    return {ApplicationConstants::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN};
}

void FirstBattle::handleNotification(const Notification&) {
    const bool robots = kind_ == "robots";
    if (!robots && kind_ != "training") throw ArgumentError("there is no battle " + kind_);
    EventLoop::current().post([robots] {
        if (robots) startRobotBattle();
        else TrainCommand::instance().startNewBattle();
    });
}

} // namespace qm
