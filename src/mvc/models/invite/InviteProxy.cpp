/*
 * Sends invitations to friends and decides which incoming ones the player gets to see. Outgoing
 * requests are built from the player's own record. Incoming ones reach getInvite only between
 * regiterGetInvite and removeGetInvite, and must pass its checks before a notification shows them;
 * one that fails is dropped without an answer.
 */
#include "mvc/models/invite/InviteProxy.h"

#include "config/ToolConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

void InviteProxy::inviteFriend(const List<std::string>& ids) {
    Ref<Invite> request = make<Invite>();
    for (const std::string& account : ids.items()) {
        Ref<UserID> id = make<UserID>();
        id->aid = account;
        // The list holds accounts only, so each friend is given the player's own platform.
        id->pf = QMGameEngine::s().chaPlayer->platform;
        request->fids.push(id);
    }
    tellServer(request);
}

void InviteProxy::getFriends() {
    Ref<GetFriendList> request = make<GetFriendList>();
    request->fids = QMGameEngine::s().chaPlayer->friends;
    askServer<GetFriendListRe>(
        request, guarded(this, [](GetFriendListRe& reply) { sendNotification(Names::SHOW_FRIEND_DATA, Ref(&reply)); }));
}

// --- Received ----------------------------------------------------------------------------------------------------

void InviteProxy::regiterGetInvite() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &InviteProxy::getInvite));
}
void InviteProxy::removeGetInvite() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &InviteProxy::getInvite));
}

void InviteProxy::getInvite(const Value& result) {
    // Other server messages arrive here too and are left to their own handlers.
    if (!result.is<InviteRe>()) return;
    ZNetManager::s().ServerMsgStackInfo = "InviteRe";
    Ref<InviteRe> invitation = result.as<InviteRe>();
    constexpr int32_t refuses = 0;
    const Ref<ToolConfig>& settings = toolProxy()->userToolData;
    if (QMGameEngine::s().chaPlayer->inBlacks(invitation->fid->aid)) return;
    // The value 0 means that invitations are refused. While the settings are still null, this
    // check lets the invitation through.
    if (settings && settings->rejectInvitation == refuses) return;

    using Scenes = SceneStateConstants;
    const bool idleInHall = Scenes::state() == Scenes::HALL_STATE && Scenes::fuState() == 0 && !raceProxy()->isInRace();
    // The inviter's hall must be the one the player is in: an invitation from hall 3 isn't shown
    // to a player in hall 2.
    if (idleInHall && channelProxy()->channelIndex == invitation->hID)
        sendNotification(Names::SHOW_RECEIVE_INVITE_VIEW, invitation);
}

} // namespace qm
