#include "mvc/models/battle/leaveAllElse.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"

namespace qm {

void leaveAllElse(Accepted accepted) {
    model<RoomProxy>()->abandonRoom();
    model<HallProxy>()->abandonHall();
    // If the player has joined another team, no request to leave the former team is sent: the server itself has taken
    // him out of it. The same goes for squads.
    model<LadderProxy>()->abandonLadder(accepted != Accepted::LADDER_TEAM);
    model<TeamProxy>()->abandonSquad(accepted != Accepted::SQUAD);
    int32_t& kind = model<ChannelProxy>()->channelType; // the channel to return to; competitions have none
    if (accepted == Accepted::LADDER_TEAM) kind = ChannelProxy::CHANNEL_LADDER;
    else if (accepted == Accepted::SQUAD) kind = ChannelProxy::CHANNEL_TEAM;
    closeScreens();
    // The friends' panel may have closed with the popup that held it.
    if (accepted != Accepted::COMPETITION) sendNotification(Names::SHOW_FRIEND_VIEW);
}

} // namespace qm
