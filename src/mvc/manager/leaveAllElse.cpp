#include "mvc/manager/leaveAllElse.h"

#include "mvc/base/ModelAccess.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/battle/leaveLobby.h"
#include "mvc/manager/channel/ChannelProxy.h"
#include "mvc/manager/ladder/LadderProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/manager/team/TeamProxy.h"

namespace qm {

namespace {
struct Models : ModelAccess {
    using ModelAccess::channelProxy, ModelAccess::ladderProxy, ModelAccess::roomProxy, ModelAccess::teamProxy;
};
} // namespace

/// Of two teams, or two squads, the server itself ends the former one.
void leaveAllElse(Accepted accepted) {
    Models::roomProxy()->abandonRoom();
    Models::ladderProxy()->abandonLadder(accepted != Accepted::LADDER_TEAM);
    Models::teamProxy()->abandonSquad(accepted != Accepted::SQUAD);
    int32_t& kind = Models::channelProxy()->channelType; // to which the way back leads; competitions have none
    if (accepted == Accepted::LADDER_TEAM) kind = ChannelProxy::CHANNEL_LADDER;
    else if (accepted == Accepted::SQUAD) kind = ChannelProxy::CHANNEL_TEAM;
    closeScreens();
    // The panel of friends has gone with a popup that held it.
    if (accepted != Accepted::COMPETITION) sendNotification(Names::SHOW_FRIEND_VIEW);
}

} // namespace qm
