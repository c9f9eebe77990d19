/*
 * Opens channels to the relay servers and moves the player between them. `connect()` puts a new
 * channel into `_connectingChannelNet`, and once it is up a switch method moves it to the battle
 * or the state slot and releases the one it replaces; the first state connection goes straight
 * into its slot. Changing zones adds a request: the new channel is opened, the server is asked
 * over the current one, and the switch follows when it agrees. `_inLadderBattle` selects the slot
 * that requests and the player's own ids come from, so the ids are copied again after it changes.
 */
#include "config/ServerConfig.h"
#include "constants/ProtocolConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/RoomModel.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"
#include "znet/IZNetSocketManager.h"

// Which relay servers the player is connected to, and how it moves between them.
namespace qm {

namespace {

Ref<RoomModel> roomModel() { return ApplicationFacade::getInstance().retrieveProxy("RoomProxy").as<RoomModel>(); }

/// The port stands behind the first ":"; 0 when there is none.
int32_t portOf(const std::string& address) {
    // The port ends at a second ":" or at the end of the text. In "relay:80:1" the colons stand at
    // 5 and 8, so 8 - 5 - 1 = 2 characters are taken, "80". Without a second colon the length
    // becomes huge and `substr` stops at the end.
    const size_t colon = address.find(':');
    if (colon == std::string::npos) return 0;
    return toInt32(address.substr(colon + 1, address.find(':', colon + 1) - colon - 1));
}

} // namespace

// --- Opening -----------------------------------------------------------------------------------------------------

void ZNetManager::open(Channel ZNetManager::* slot, const ChannelServerUrls& urls, Open how, const OnConnected& onSuc,
                       const Callback& onFailed) {
    const Channel channel = make<ZChannelNetConnection>(urls);
    this->*slot = channel;
    const WeakRef<ZChannelNetConnection> opened = channel; // which keeps these callbacks
    const Callback up = guarded(this, [=, this] {
        // The handlers are attached before `onSuc` runs, so that the reply to a request it sends
        // over this channel is heard.
        feedFrom(opened.lock());
        onSuc(opened.lock());
    });
    const Callback failed = guarded(this, [=, this] {
        // `onFailed` may already open the next connection in the same slot, so the slot is emptied
        // only while it still holds the failed channel. The strong reference keeps that channel
        // alive until it is disposed.
        const Channel lost = opened.lock();
        onFailed();
        lost->dispose();
        if (this->*slot == lost) this->*slot = {};
    });
    ((*channel).*how)(up, failed, bind(this, &ZNetManager::channelClosed));
}

void ZNetManager::initStateServerChannelZNet(const ChannelServerUrls& newChannelUrls, OnConnected onSuc,
                                             Callback onFailed) {
    const OnConnected up = guarded(this, [this, onSuc](const Channel& channel) {
        _curGameSession = make<FakeZGameSession>(channel);
        onSuc(channel);
    });
    open(&ZNetManager::_stateServerChannelNet, newChannelUrls, &ZChannelNetConnection::initOnlyLogicZNetOnce, up,
         onFailed);
}

void ZNetManager::connect(const ChannelServerUrls& urls, Open how, const OnConnected& onSuc, const Callback& onFailed) {
    // One attempt is kept at a time. Disposing the earlier one drops its callbacks, so its caller
    // hears neither success nor failure.
    if (_connectingChannelNet) std::exchange(_connectingChannelNet, {})->dispose();
    // A server that is in no list has no address.
    if (urls.MAIN_Z_SERVER_URL.empty()) return EventLoop::current().post(onFailed);
    open(&ZNetManager::_connectingChannelNet, urls, how, onSuc, onFailed);
}

void ZNetManager::connectChannelZNet(const ChannelServerUrls& newChannelUrls, OnConnected onSuc, Callback onFailed) {
    connect(newChannelUrls, &ZChannelNetConnection::initOnlyOnce, onSuc, onFailed);
}
void ZNetManager::connectOnlyLogicZNet(const ChannelServerUrls& newChannelUrls, OnConnected onSuc, Callback onFailed) {
    connect(newChannelUrls, &ZChannelNetConnection::initOnlyLogicZNetOnce, onSuc, onFailed);
}

bool ZNetManager::checkIfNeedReconnectBattleServerZNet(const ChannelServerUrls& newChannelUrls) const {
    const Channel& battle = _battleServerChannelNet;
    // The standing connection is kept when it has the same main address and its logic link is up;
    // its broadcast links are not asked.
    return !battle || battle->logicZServerURL() != newChannelUrls.MAIN_Z_SERVER_URL || !battle->logicZNetInitComplete();
}

void ZNetManager::connectBattleZNetIfNeed(const ChannelServerUrls& newChannelUrls, Callback onSuc,
                                          Function<void(bool)> onFailed) {
    if (!checkIfNeedReconnectBattleServerZNet(newChannelUrls)) return onSuc();
    const std::string address = newChannelUrls.MAIN_Z_SERVER_URL;
    const OnConnected connected = guarded(this, [=, this] {
        const bool switched = battleServerChannelZnetSwitchToNewChannelZNet();
        debugLine(switched ? "change zserver success!" : "switchToNewChannelZNet Failed" + address);
        if (switched) onSuc();
        else onFailed(true);
    });
    connectChannelZNet(newChannelUrls, connected, [=] {
        debugLine("Changing zServer failed:" + address);
        onFailed(false);
    });
}

void ZNetManager::channelClosed(const Channel& channel) {
    // Nothing is reopened or released here. After its logic link has ended, the channel stays in
    // its slot with `logicZNetInitComplete()` false, which is how `reachesServer()` and
    // `checkIfNeedReconnectBattleServerZNet()` notice it.
    if (channel == _stateServerChannelNet || channel == _battleServerChannelNet) debugLine("connect_break");
}

// --- What feeds the dispatch -------------------------------------------------------------------------------------

void ZNetManager::feedFrom(const Channel& channel) {
    if (!channel->logicZNetSM()) return;
    channel->logicZNetSM()->addEventListener(IZNetSocketManager::NOTIFY, bind(this, &ZNetManager::serverNotifyHandler));
}

void ZNetManager::release(Channel& slot) {
    // The slot is emptied first, so nothing called from here on finds the channel through it. The
    // message handler must come off before `dispose()`, which empties the logic link it is
    // attached to.
    const Channel channel = std::exchange(slot, {});
    if (!channel) return;
    if (const auto& link = channel->logicZNetSM())
        link->removeEventListener(IZNetSocketManager::NOTIFY, bind(this, &ZNetManager::serverNotifyHandler));
    channel->dispose();
}

// --- Switching ---------------------------------------------------------------------------------------------------

void ZNetManager::disposeSession() {
    if (Ref<ZGameSession> session = std::exchange(_curGameSession, {})) session->dispose();
}

bool ZNetManager::battleServerChannelZnetSwitchToNewChannelZNet() {
    const Channel next = _connectingChannelNet;
    // Nothing is touched until the new channel is known to be complete, so after false the old
    // session and battle connection are as they were.
    if (!next || !next->logicZNetInitComplete() || !next->transZNetInitComplete()) return false;
    disposeSession();
    release(_battleServerChannelNet);
    _battleServerChannelNet = std::exchange(_connectingChannelNet, {});
    _curGameSession = make<ZGameSession>(next);
    feedFrom(next);
    if (_stateServerChannelNet) _stateServerChannelNet->disposeTransferZServers();
    return true;
}

/// During a battle its session is left alone.
bool ZNetManager::stateServerChannelZNetSwitchNewZNet() {
    const Channel next = _connectingChannelNet;
    if (!next || !next->logicZNetInitComplete()) return false;
    // The battle slot is tested, not `_inLadderBattle`, because the session belongs to the battle
    // connection from the switch on, before `joinLadderBattle()` is called.
    if (!_battleServerChannelNet) disposeSession();
    release(_stateServerChannelNet);
    _stateServerChannelNet = std::exchange(_connectingChannelNet, {});
    feedFrom(next);
    if (!_battleServerChannelNet) _curGameSession = make<FakeZGameSession>(next);
    return true;
}

// --- Zones -------------------------------------------------------------------------------------------------------

void ZNetManager::enterHallZone(Callback OnEnterSuc, Callback OnEnterFail) {
    enterZone(ServerConfig::roomMainZServerId, "hall", OnEnterSuc, OnEnterFail);
}
void ZNetManager::enterLadderGameZone(Callback OnEnterSuc, Callback OnEnterFail) {
    enterZone(ServerConfig::ladderMainZServerId, "ladde", OnEnterSuc, OnEnterFail);
}

void ZNetManager::enterZone(int32_t channelIndex, const char* name, const Callback& onSuc, const Callback& onFail) {
    const std::string change = std::string(" change zserver when join ") + name + " zone";
    if (ServerConfig::s().mainZServerId == channelIndex) {
        debugLine("don't need to" + change);
        return onSuc();
    }
    const auto& channels = ServerConfig::s().channel_server_urls;
    // A negative index becomes a huge `size_t`, -1 the largest one, and fails the range test like
    // an index past the end. The target then has no address, and `connect()` answers that by
    // posting `onFail`.
    const auto index = static_cast<size_t>(channelIndex);
    const ChannelServerUrls target = index < channels.size() ? channels[index] : ChannelServerUrls();
    debugLine("Need to" + change);
    debugLine("Try to connect..." + target.MAIN_Z_SERVER_URL);
    const OnConnected connected = guarded(this, [=, this](const Channel& channel) {
        debugLine("in changeZServer");
        // The ids are those of the new channel, although the request itself travels over the
        // connection in use.
        changeZServer(target.MAIN_Z_SERVER_URL, channel->selfBroadcastID(), channel->selfZAddr(), onSuc, onFail,
                      channelIndex);
    });
    connectOnlyLogicZNet(target, connected, onFail);
}

void ZNetManager::changeZServer(const std::string& address, const std::string& bID, const std::string& p2pID,
                                Callback onSuc, Callback onFail, int32_t channelIndex) {
    Ref<ChangeZServer> request = make<ChangeZServer>();
    request->xSer = portOf(address);
    request->bID = toInt32(bID);
    request->p2pID = p2pID;
    debugLine("in changeZServer prepare to sending");
    // An earlier change that was never answered is forgotten: its reply must not be taken for this one's.
    _zoneChange = {_connectingChannelNet, std::move(onSuc), std::move(onFail), channelIndex};
    removeServerNotifyHandler(bind(this, &ZNetManager::zServerChanged));
    // Registered before the request goes out, so that the reply cannot arrive unheard.
    registerServerNotifyHandler(bind(this, &ZNetManager::zServerChanged));
    notifyServer(ChangeZServer::servletName, request);
}

void ZNetManager::zServerChanged(const Value& message) {
    if (!message.is<ChangeZServerRe>()) return;
    debugLine("receive ChangeZServerRe");
    s().ServerMsgStackInfo = "ChangeZServerRe";
    removeServerNotifyHandler(bind(this, &ZNetManager::zServerChanged));

    // The pending change is taken out before any callback runs, so that a callback can start the
    // next change without it being wiped here.
    const ZoneChange change = std::exchange(_zoneChange, {});
    // The channel opened for this change must still be the connecting one. If a newer `connect()`
    // has replaced it, `onFail` is called even though the server agreed.
    const bool opened = change.target && change.target == _connectingChannelNet;
    // The switch stands last because it takes effect when evaluated: it must not run after a
    // refusal or for another channel.
    if (message.as<ChangeZServerRe>()->rlt != ProtocolConstants::SUCCESS || !opened ||
        !stateServerChannelZNetSwitchNewZNet())
        return change.onFail();
    copyOwnIds();
    ServerConfig::s().mainZServerId = change.channelIndex;
    change.onSuc();
}

// --- Battles -----------------------------------------------------------------------------------------------------

void ZNetManager::joinLadderBattle() {
    // The flag changes first, because `copyOwnIds()` reads through `routed()` and would otherwise
    // copy the ids of the state connection.
    _inLadderBattle = true;
    copyOwnIds();
    if (Ref<RoomModel> room = roomModel()) room->enterBattle();
}

void ZNetManager::exitLadderBattle() {
    if (!_inLadderBattle) return;
    // Cleared before the ids are copied, so that they come from the state connection again, and
    // before the battle channel is released, so that requests no longer head for it.
    _inLadderBattle = false;
    copyOwnIds();
    if (Ref<RoomModel> room = roomModel()) room->exitBattle();
    disposeSession();
    release(_battleServerChannelNet);
    if (_stateServerChannelNet) _curGameSession = make<FakeZGameSession>(_stateServerChannelNet);
}

void ZNetManager::closeBattleBroadcastSMs() {
    if (_battleServerChannelNet) _battleServerChannelNet->closeBroadcastSMs();
}
void ZNetManager::reconnectBattleBroadcastSMs() {
    if (_battleServerChannelNet) _battleServerChannelNet->reconnectBroadcastSMs();
}

// --- State -------------------------------------------------------------------------------------------------------

std::string ZNetManager::selfBroadcastID() const {
    const Channel channel = routed();
    return channel ? channel->selfBroadcastID() : "";
}
std::string ZNetManager::selfZAddr() const {
    const Channel channel = routed();
    return channel ? channel->selfZAddr() : "";
}

void ZNetManager::copyOwnIds() const {
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    if (!player) return;
    player->bID = toInt32(selfBroadcastID());
    player->address = selfZAddr();
}

bool ZNetManager::checkCurZNetLogicConnection() const {
    return _stateServerChannelNet && _stateServerChannelNet->logicZNetInitComplete();
}
bool ZNetManager::checkCurZNetConnection() const {
    // A channel opened with the logic link alone reports its broadcast side as complete, so for it
    // this equals `checkCurZNetLogicConnection()`.
    return checkCurZNetLogicConnection() && _stateServerChannelNet->transZNetInitComplete();
}
bool ZNetManager::reachesServer() const {
    // Asks the connection `notifyServer` would use, whereas the two checks above ask the state
    // connection even during a battle.
    const Channel channel = routed();
    return channel && channel->logicZNetInitComplete();
}
bool ZNetManager::getTransZNetInitComplete() const {
    return _battleServerChannelNet && _battleServerChannelNet->transZNetInitComplete();
}
bool ZNetManager::getTransZNetIniting() const {
    return _battleServerChannelNet && _battleServerChannelNet->transZNetIniting();
}

std::string ZNetManager::getZServerStatus() const {
    auto logic = [](const Channel& channel) {
        return channel->logicZNetInitComplete() ? " connected, " : " not connected, ";
    };
    std::string status = "status: ";
    if (_stateServerChannelNet) status += std::string("state") + logic(_stateServerChannelNet);
    const Channel& battle = _battleServerChannelNet;
    // With a state connection that is up and no battle connection, the text is "status: state
    // connected, "; the transfer part describes the battle channel alone.
    if (!battle) return status;
    status += std::string("battle") + logic(battle);
    if (battle->transZNetInitComplete()) status += "transfer connected, ";
    else if (battle->transZNetIniting()) status += "transfer not connected, connecting......";
    else status += "transfer not connected, not connecting!";
    return status + " transfer reconnect count = " + toText(battle->transReconnectCount());
}

} // namespace qm
