/*
 * Brings the player into a hall and fetches the lists of halls. `joinHall` picks the relay channel
 * for later battles and asks the server; the hall is recorded once the server agrees. The two
 * fetching methods differ in the operation they send, and leave their result in the login model.
 * `getChannelName` derives its text from the recorded hall and the channel type.
 */
#include "mvc/models/channel/ChannelProxy.h"

#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "constants/ProtocolConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"

namespace qm {

/// Returns the channel whose relay servers carry the battles of `hall`, or the last channel if the configuration
/// doesn't have that one.
static int32_t battleChannel(int32_t hall) {
    const auto channels = static_cast<int32_t>(ServerConfig::s().channel_server_urls.size());
    // With five channels, halls 1 and 5 get channel 2, halls 3 and 4 get 3, and hall 2 gets 4.
    // With exactly three, every hall gets 2, the last one.
    int32_t choice = 4;
    if (channels == 3 || hall == 1 || hall == 5) choice = 2;
    else if (hall == 3 || hall == 4) choice = 3;
    // With four channels, hall 2 falls back from 4 to 3. An empty list gives 0 rather than -1.
    return std::max(std::min(choice, channels - 1), 0);
}

void ChannelProxy::joinHall(int32_t cIndex, const Function<void()>& callback, const Function<void()>& refused) {
    ServerConfig::s().battleZServerId = battleChannel(cIndex);
    Ref<EnterHall> request = make<EnterHall>();
    request->hID = cIndex;
    askServer<EnterHallRe>(request, guarded(this, [=, this](const EnterHallRe& reply) {
                               if (reply.rlt != ProtocolConstants::SUCCESS) {
                                   refuse("j_c_fail");
                                   return refused();
                               }
                               // Recorded before the notification and the callback, so that both
                               // find the new hall in the model.
                               channelIndex = cIndex;
                               isInHall = true;
                               sendNotification(Names::GET_PACKAGE_BY_JOIN_HALL);
                               callback();
                           }));
}

void ChannelProxy::joinInHall(int32_t type, const Function<void()>& callback) { fetchHalls(type, 0, callback); }
void ChannelProxy::refreshHall(int32_t type, const Function<void()>& callback) { fetchHalls(type, 1, callback); }

void ChannelProxy::fetchHalls(int32_t type, int32_t operation, const Function<void()>& callback) {
    askServer<RefreshRe>(make<Refresh>(type, operation), [callback](const RefreshRe& reply) {
        // Replaces the list in the login model before `callback`, which can read it there. The
        // login must have left a `loginResult`.
        loginProxy()->loginResult->his = reply.his;
        callback();
    });
}

// In the free channel hall 1 is the beginners' hall, so the numbers of the others shift by one:
// hall 3 is called number 2. Evil halls keep their number. The other channel types yield an empty
// name.
std::string ChannelProxy::getChannelName() {
    auto numbered = [&](const char* kind, int32_t number) { return text(kind) + text("number_" + toText(number)); };
    if (channelType == CHANNEL_EVIL) return numbered("evil", channelIndex);
    if (channelType != CHANNEL_FREE) return "";
    return channelIndex == 1 ? lang("fresherChannel") : numbered("free", channelIndex - 1);
}

} // namespace qm
