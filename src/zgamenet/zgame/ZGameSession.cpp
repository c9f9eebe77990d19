/*
 * Builds and tears down the session, keeps the tables of the other players and sorts what they
 * say. Broadcasts on the logic link and data from direct links both end in received(), which drops
 * senders that are not in _others; units from the broadcast relays enter through the first
 * unitReceived(). On either way isNew() lets a battle time of a player through once, and
 * LogicInbox carries the unit on. _others and _bid2xid have to change together, since messages
 * arrive under either kind of id. An empty _channelConnection marks a disposed session.
 */
#include "zgamenet/zgame/ZGameSession.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/data/Aliases.h"
#include "platform/loop/Timer.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/executor/io/BroadcastMessages.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"
#include "zgamenet/zgame/LogicInbox.h"
#include "znet/IZNetSocketManager.h"
#include "znet/ZDatagramSocket.h"

// The session and its others. The relays stand in ZGameSessionRelays.cpp, direct links in ZGameSessionLinks.cpp.
namespace qm {

namespace {

constexpr double JOIN_EXPIRES_MS = 15'000, UPLOAD_MS = 120'000;
constexpr int _ZNET_NODE_PORT = 9160;
constexpr uint32_t UNIT_BYTES = 19;

void registerAliases() {
    aliases().add<JoinBroadcastChannel>("s.Join");
    aliases().add<JoinBroadcastChannelRe>("s.JoinRe");
    aliases().add<QuitBroadcastChannel>("s.Quit");
    aliases().add<ChangePeers>("s.Chg");
    aliases().add<PullBack>("s.Pull");
}

} // namespace

ZGameSession::ZGameSession(const Ref<ZChannelNetConnection>& channel)
    : _channelConnection(channel),
      _joinBCExpireTimer(make<Timer>(JOIN_EXPIRES_MS)),
      _dataUploadTimer(make<Timer>(UPLOAD_MS)) {
    channel->setGameSession(Ref(this));
    // relayNotified() tells the relays' messages apart by these types, so they are registered
    // before any link is listened to.
    registerAliases();
    if (const Link& logic = channel->logicZNetSM()) {
        logic->addEventListener(IZNetSocketManager::BROADCAST, bind(this, &ZGameSession::broadcastReceived));
        _ssocket = logic->createZDatagramServerSocket(false);
        // The listener is in place before listen(), so that no early connection goes unheard.
        // Without a logic link there is no server socket, and _ssocket stays empty.
        _ssocket->addEventListener(ZDatagramServerSocket::CONNECT, bind(this, &ZGameSession::peerConnects));
        _ssocket->bind(_ZNET_NODE_PORT);
        _ssocket->listen();
    }
    for (const Link& link : channel->transferZNetSMs().items()) addTransferZNetSM(link);
    _dataUploadTimer->addEventListener(Timer::TIMER, bind(this, &ZGameSession::uploadCounts));
    _dataUploadTimer->start();
    // Not started here: sendJoinBroadcastChannel() does that with each request.
    _joinBCExpireTimer->addEventListener(Timer::TIMER, bind(this, &ZGameSession::joinExpired));
}

void ZGameSession::dispose() {
    // Emptying the member first makes a second call return at once. The local reference keeps the
    // channel for the steps below, which still need its links.
    const Ref<ZChannelNetConnection> channel = std::exchange(_channelConnection, {});
    if (!channel) return;
    if (const Link& logic = channel->logicZNetSM())
        logic->removeEventListener(IZNetSocketManager::BROADCAST, bind(this, &ZGameSession::broadcastReceived));
    for (const Link& link : channel->transferZNetSMs().items()) removeTransferZNetSM(link);
    if (_ssocket) std::exchange(_ssocket, {})->close();
    _appMsgHandlers.clear();
    for (Ref<Timer>* timer : {&_joinBCExpireTimer, &_dataUploadTimer}) std::exchange(*timer, {})->stop();
}

// --- The others --------------------------------------------------------------------------------------------------

void ZGameSession::addOthersExecutor(const std::string& xid, const std::string& bid) {
    // A player who is added again with another bid must not stay reachable under the old one. With
    // bid 7 first and 9 later, the entry for 7 goes and 9 leads to the player.
    if (auto former = _others.find(xid); former != _others.end()) _bid2xid.erase(former->second.bid);
    _others[xid] = {xid, bid};
    _bid2xid[bid] = xid;
    // Sends nothing while an earlier join awaits its answer; the newcomer then reaches the relays
    // with the ChangePeers that follows a successful answer.
    sendJoinBroadcastChannel();
}

void ZGameSession::removeOthersExecutor(const std::string& xid) {
    const auto found = _others.find(xid);
    // Copied, because the erase below destroys the entry. That erase comes before the join, so
    // that the relays are told only of the players who are left.
    const std::string bid = found == _others.end() ? "" : found->second.bid;
    _others.erase(xid);
    sendJoinBroadcastChannel();
    _rttVals.erase(xid);
    if (const auto link = _csockets.find(xid); link != _csockets.end()) {
        link->second->close();
        _csockets.erase(link);
    }
    _bid2xid.erase(bid);
}

// removeOthersExecutor() goes on using its argument after it has erased the entry, so the loop
// hands it a copy of the key and not a reference into the map.
void ZGameSession::quit() {
    while (!_others.empty()) removeOthersExecutor(std::string(_others.begin()->first));
    // The removals above may have sent a join. Its timer would otherwise run out after the battle
    // and let joinExpired() reopen the relays. After dispose() there is no timer.
    if (_joinBCExpireTimer) _joinBCExpireTimer->stop();
    // Battle times tell units apart, so times kept from this battle would make equal ones in the
    // next look like duplicates.
    _alreadyReceivedSuFrame.clear();
    _bid2xid.clear();
    _serFirst = _ppFirst = _ppSend = _serSend = _bsuCnt = 0;
}

std::string ZGameSession::getP2pIDFromBroadcastID(const std::string& bid) const {
    const auto found = _bid2xid.find(bid);
    return found == _bid2xid.end() ? "" : found->second;
}

// --- What they say -----------------------------------------------------------------------------------------------

void ZGameSession::broadcastAppMsg(const Value& data) {
    if (_others.empty() || !_channelConnection || !_channelConnection->logicZNetSM()) return;
    std::vector<std::string> ids;
    for (const auto& [xid, other] : _others) ids.push_back(other.bid);
    _channelConnection->logicZNetSM()->broadcastByBroadcastID(Value::record({{"type", "app"}, {"data", data}}), ids);
}

void ZGameSession::broadcastReceived(ZNetSocketManagerBroadcastEvent& event) {
    const std::string& bid = event.fromBroadcastId;
    // An unknown bid becomes "", for which received() finds no player. Without a bid the peer
    // address is taken as it is.
    received(bid.empty() ? event.fromZAddress : getP2pIDFromBroadcastID(bid), event.bytes);
}

/// The sender is the one that the relay names, never the one of the message.
void ZGameSession::received(const std::string& xid, const Value& message) {
    const auto sender = _others.find(xid);
    if (sender == _others.end()) return;
    const std::string type = message["type"].toText();
    if (type == "ppsu") unitReceived(sender->second, message["su"].bytes());
    else if (type == "app") _appMsgHandlers.call(std::string(xid), message["data"]);
}

bool ZGameSession::isNew(const NetExecutor& sender, int32_t deltaTime) {
    // insert() reports false for a time that is already in the set. When the unit of time 1200
    // comes over a relay and then over a direct link, the first call gives true and the second
    // false.
    return _alreadyReceivedSuFrame[sender.xid].insert(deltaTime).second;
}

/// From a relay.
void ZGameSession::unitReceived(const NetExecutor& sender, const StatusUnit& su) {
    if (!isNew(sender, su.deltaTime)) return;
    ++_serFirst;
    LogicInbox::s().addOneSU(su.toSendableSU(toInt32(sender.bid)));
}

/// Over a direct link, where nobody has checked that it moves its sender and not another player.
void ZGameSession::unitReceived(const NetExecutor& sender, const Ref<ByteArray>& su) {
    if (!su || su->length() != UNIT_BYTES) return;
    su->setPosition(0);
    if (su->readUint8() != StatusUnit::TYPE_SU) return;
    const int32_t deltaTime = StatusUnit::peekDeltaTime(*su);
    const int32_t bid = su->readInt32();
    su->setPosition(0);
    // The order matters: isNew() records the time, so a unit with a foreign bid has to fail before
    // it. Otherwise the sender's own unit of that time would later be dropped as a duplicate.
    if (bid != toInt32(sender.bid) || !isNew(sender, deltaTime)) return;
    ++_ppFirst;
    LogicInbox::s().addOneSU(su);
}

void ZGameSession::uploadCounts() {
    const std::string key = PreLoader::s().InnerSID + "." + QMGameEngine::getHour();
    const std::pair<Code::Id, int32_t&> counts[] = {{Code::RECEIVE_SERVER_BROADCAST_BATTLESTATE_FIRST, _serFirst},
                                                    {Code::RECEIVE_P2P_BATTLESTATE_FIRST, _ppFirst},
                                                    {Code::PLAYER_BATTLESTATE_P2P_SEND, _ppSend},
                                                    {Code::PLAYER_BATTLESTATE_SERVER_BROADCAST_SEND, _serSend}};
    // `count` refers to the member itself, so the exchange reads and resets it in one step. Zero
    // counts are not sent.
    for (const auto& [id, count] : counts)
        if (const int32_t amount = std::exchange(count, 0); amount > 0) RuntimeDataCollector::count(id, key, amount);
}

} // namespace qm
