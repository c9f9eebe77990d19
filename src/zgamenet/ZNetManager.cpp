/*
 * Sends requests to the game server over the logic link of the chosen channel and hands incoming
 * messages to the registered handlers. `serverNotifyHandler` walks a copy of the handler list, so
 * that handlers can register and remove others while a message is under way. The text in
 * `ServerMsgStackInfo` is shared with them, so that an error count can name the step that failed.
 * Building the manager also starts the look-up of the player's address and area, whose results go
 * to the statics.
 */
#include "zgamenet/ZNetManager.h"

#include "config/ServerConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/core/PerWorker.h"
#include "platform/data/Json.h"
#include "zgamenet/EasyLoader.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "znet/IZNetSocketManager.h"

// The conversation with the game server; the connections are in ZNetManagerConnections.cpp.
namespace qm {

ZNetManager::Statics& ZNetManager::s() { return perWorker<Statics>(); }
ZNetManager& ZNetManager::instance() { return perWorker<ZNetManager>(); }

ZNetManager::ZNetManager() {
    registerAliases();
    getSelfGeo();
}

// --- Requests ----------------------------------------------------------------------------------------------------

void ZNetManager::notifyServer(const std::string& serverletName, const Value& obj) {
    // A channel that was disposed still exists but has an empty logic link, so both are tested.
    const Channel channel = routed();
    if (!channel || !channel->logicZNetSM()) return debugLine("no connection for " + serverletName);
    channel->logicZNetSM()->notifyServer(std::string(ServerConfig::SERVER_URL) + serverletName, obj);
}

void ZNetManager::notifyServerUnreliable(const std::string& serverletName, const Value& obj) {
    const Channel& channel = _battleServerChannelNet;
    if (!channel || !channel->logicZNetSM()) return debugLine("no connection for " + serverletName);
    channel->logicZNetSM()->notifyServerUnreliable(std::string(ServerConfig::SERVER_URL) + serverletName, obj);
}

// --- Messages of the server --------------------------------------------------------------------------------------

void ZNetManager::registerServerNotifyHandler(const ServerNotifyHandler& f) {
    // Backwards, because a removal shifts just the entries behind it, which have been tested
    // already.
    for (int i = _serverNofityHandlers.size(); i-- > 0;)
        if (!_serverNofityHandlers.at(i)) _serverNofityHandlers.removeAt(i); // its owner is gone
    if (!_serverNofityHandlers.contains(f)) _serverNofityHandlers.push(f);
}

void ZNetManager::serverNotifyHandler(ZNetSocketManagerServerNotificationEvent& event) {
    const Value message = event.data[0];
    if (message.none()) return;
    std::string& step = s().ServerMsgStackInfo;
    step = "dispatching";
    const auto copy = _serverNofityHandlers.items();
    try {
        for (size_t i = 0; i < copy.size(); ++i) {
            const int place = static_cast<int>(i);
            // Comparing the old index first spares the search. If A, B and C are registered and A
            // removes itself, B has moved from 1 to 0; the comparison fails, but `contains` finds
            // B and it is still called.
            const bool unmoved = place < _serverNofityHandlers.size() && _serverNofityHandlers.at(place) == copy[i];
            if (!unmoved && !_serverNofityHandlers.contains(copy[i])) continue;
            // Set anew for each handler, so that an error is not counted under the step its
            // predecessor named.
            step = "unknown";
            copy[i](message);
        }
    } catch (const std::exception& error) {
        RuntimeDataCollector::count(Code::HANDLE_SERVER_MESSAGE_ERROR,
                                    QMGameEngine::getDay() + "." + step + "." + error.what());
        throw;
    }
    step = "outside";
}

// --- Where the player is -----------------------------------------------------------------------------------------

void ZNetManager::getSelfGeo() {
    // The initial "none" stands until an answer has been parsed; a failed load or unreadable text
    // leaves it in place.
    if (s()._selfIp != "none") return;
    Ref<EasyLoader> loader = make<EasyLoader>();
    loader->loadAndProcess(make<UrlRequest>(ServerConfig::WHOIS_SERVER_URL()), [](Event& event) {
        Value answer;
        try {
            answer = json::parse(event.target.as<EasyLoader>()->text());
        } catch (const FormatError&) { return; }
        Statics& self = s();
        self._selfIp = answer["ip"].toText();
        self._selfIsp = answer["isp"].toText();
        self._selfArea = answer["countryName"].toText() + answer["regionName"].toText() + answer["city"].toText();
        const std::string server = PreLoader::s().InnerSID + ".";
        if (!self._selfIsp.empty()) RuntimeDataCollector::count(Code::USER_ISP, server + self._selfIsp);
        if (!self._selfArea.empty()) RuntimeDataCollector::count(Code::USER_AREA, server + self._selfArea);
    });
}

} // namespace qm
