#include "mvc/manager/leaveAllElse.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/battle/leaveLobby.h"
#include "mvc/manager/channel/ChannelProxy.h"
#include "mvc/manager/hall/HallProxy.h"
#include "mvc/manager/ladder/LadderProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/manager/team/TeamProxy.h"

namespace qm {

/// Of two teams, or two squads, the server itself ends the former one.
void leaveAllElse(Accepted accepted) {
    model<RoomProxy>()->abandonRoom();
    model<HallProxy>()->abandonHall();
    model<LadderProxy>()->abandonLadder(accepted != Accepted::LADDER_TEAM);
    model<TeamProxy>()->abandonSquad(accepted != Accepted::SQUAD);
    int32_t& kind = model<ChannelProxy>()->channelType; // to which the way back leads; competitions have none
    if (accepted == Accepted::LADDER_TEAM) kind = ChannelProxy::CHANNEL_LADDER;
    else if (accepted == Accepted::SQUAD) kind = ChannelProxy::CHANNEL_TEAM;
    closeScreens();
    // The panel of friends has gone with a popup that held it.
    if (accepted != Accepted::COMPETITION) sendNotification(Names::SHOW_FRIEND_VIEW);
}

} // namespace qm
