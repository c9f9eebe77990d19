/*
 * Joins the broadcast relays, sends them the own units and calls, and takes in what they notify.
 * sendJoinBroadcastChannel() asks the relays that are up and starts _joinBCExpireTimer, which
 * holds back further joins until it is stopped. A successful answer is followed by ChangePeers, a
 * failed one by a new join, and silence by reopened links, unless the battle's type or links still
 * opening forbid it. Sent units take the relays in turn through _bsuCnt. Incoming bytes are
 * batches for bytesReceived(); other messages are told apart by type in relayNotified().
 */
#include "battle/protocol/CurrentBattle.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/PoolUtil.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Timer.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/executor/io/BroadcastMessages.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnitEnvelope.h"
#include "zgamenet/zgame/LogicInbox.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/IZNetSocketManager.h"
#include "znet/ZDatagramSocket.h"

// How a session speaks with the broadcast relays.
namespace qm {

namespace {

constexpr int32_t CHALLENGE = -4; // type of battle

int32_t now() { return toInt32(static_cast<double>(Clock::runtimeMs())); }
bool inSurvival() { return CurrentBattle::s().battleType == RoomMode::SURVIVAL; }
std::string request(const char* servlet) { return std::string("http://0/") + servlet; }
// "host:9100" gives 9100. Without a colon find() returns npos, npos + 1 wraps to 0, and the whole
// text is read as the number.
int32_t portOf(const std::string& address) { return toInt32(address.substr(address.find(':') + 1)); }

std::string listed(const List<int32_t>& numbers) {
    std::string text;
    for (int32_t number : numbers.items()) text += (text.empty() ? "" : ",") + toText(number);
    return text;
}

constexpr const char* TRANSFER = "T";

} // namespace

void ZGameSession::addTransferZNetSM(const Link& link) {
    link->addEventListener(IZNetSocketManager::NOTIFY, bind(this, &ZGameSession::relayNotified));
}
void ZGameSession::removeTransferZNetSM(const Link& link) {
    link->removeEventListener(IZNetSocketManager::NOTIFY, bind(this, &ZGameSession::relayNotified));
}

// --- Joining -----------------------------------------------------------------------------------------------------

List<int32_t> ZGameSession::othersIds() const {
    List<int32_t> ids = List<int32_t>::of();
    for (const auto& [xid, other] : _others) ids.push(toInt32(other.bid));
    return ids;
}

void ZGameSession::toAllRelays(const char* servlet, const Ref<ByteArray>& message) const {
    for (const Link& link : _channelConnection->transferZNetSMs().items())
        if (link && link->isInitialized()) link->notifyServer(request(servlet), message);
}

void ZGameSession::sendJoinBroadcastChannel() {
    // The channel has to be tested first: after dispose() the timer is empty too and must not be
    // asked. A running timer means that a request is still open.
    if (!_channelConnection || !_channelConnection->transZNetInitComplete() || _joinBCExpireTimer->running()) return;
    // Without others there is nothing to ask for, except in survival, which joins with an empty
    // list of peers.
    if (_others.empty() && !inSurvival()) return;
    _joinBCExpireTimer->start();

    JoinBroadcastChannel join;
    join.mbid = toInt32(_channelConnection->selfBroadcastID());
    join.tp = inSurvival() ? JoinBroadcastChannel::SURVIVAL : JoinBroadcastChannel::ORDINARY;
    // Ports and ids are paired by index, so both loops have to follow the channel's order. The
    // number sent is that of the ids, and encode() throws when there are fewer ports.
    for (const std::string& address : _channelConnection->transferZServerURLs()) join.xSver.push(portOf(address));
    for (const Link& link : _channelConnection->transferZNetSMs().items())
        join.bID.push(toInt32(link->getBroadcastID()));
    join.xSverNum = join.bID.size();
    join.peers = othersIds();
    join.peersNum = join.peers.size();
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    debugLine("send join broadcast channel msg! aid:" + (player ? player->account : "") +
              " zservers:" + listed(join.xSver) + " bids:" + listed(join.bID) + " peers:" + listed(join.peers));
    toAllRelays(JoinBroadcastChannel::servletName, join.encode());
}

void ZGameSession::joinAnswered(int32_t rlt) {
    // Stopped before all else, because the new request below would be held back while it runs.
    _joinBCExpireTimer->stop();
    if (rlt == JoinBroadcastChannelRe::FAILED) {
        debugLine("receive join failed by broadcast server.");
        return sendJoinBroadcastChannel();
    }
    debugLine("receive join success by broadcast server.");
    _bsuCnt = 0;
    _changePeerCnt = 1;
    sendChangePeers();
}

/// Others may have come while the answer was awaited.
void ZGameSession::sendChangePeers() {
    ChangePeers change;
    change.peers = othersIds();
    change.peersNum = change.peers.size();
    change.cnt = _changePeerCnt++;
    toAllRelays(ChangePeers::servletName, change.encode());
    debugLine("send change peers to broadcast server : " + listed(change.peers) + " cnt:" + toText(change.cnt));
}

// --- Joining again -----------------------------------------------------------------------------------------------

bool ZGameSession::mayReopenRelays() const {
    // False only while links are being opened, so that an attempt under way is not torn down.
    return _channelConnection->transZNetInitComplete() || !_channelConnection->transZNetIniting();
}

/// The channel asks for the join once the links are up.
void ZGameSession::reopenRelays() {
    _channelConnection->closeBroadcastSMs();
    _channelConnection->reconnectBroadcastSMs();
    // Counts as a sign of life, so that the watchdog measures silence from here and not from the
    // last word of the old links.
    lastReceiveBcTime = now();
    // The join for the new links would be held back if the timer of the old request still ran.
    _joinBCExpireTimer->stop();
}

void ZGameSession::joinExpired() {
    if (!_channelConnection) return;
    // Stopped even when nothing is reopened, so that a later change among the others can send a
    // join again.
    _joinBCExpireTimer->stop();
    if (CurrentBattle::s().battleType != CHALLENGE && mayReopenRelays()) reopenRelays();
}

// --- Sending -----------------------------------------------------------------------------------------------------

ZGameSession::Link ZGameSession::linkInTurn() const {
    if (!_channelConnection || _channelConnection->transferZNetSMs().empty()) return {};
    const List<Link>& links = _channelConnection->transferZNetSMs();
    // With two links, the counts 1, 2 and 3 pick the links 1, 0 and 1. No other link stands in for
    // one that is down; the callers then leave out the send.
    const Link link = links.at(_bsuCnt % links.size());
    return link && link->isInitialized() ? link : Link();
}

void ZGameSession::broadcastSU(const Ref<ByteArray>& su) {
    // Direct links get the unit inside a record, since received() sorts by type; the relay gets
    // the bare bytes. The direct links are served first, so they have the unit even when the relay
    // in turn is down.
    const Value wrapped = Value::record({{"type", "ppsu"}, {"su", su}});
    for (const auto& [xid, other] : _others)
        if (const auto link = _csockets.find(xid); link != _csockets.end()) {
            link->second->send(wrapped);
            ++_ppSend;
        }
    if (_others.empty() && !inSurvival()) return;
    // Moves on before the link is tested, so a relay that is down misses its own turns and does
    // not hold up the units after it.
    ++_bsuCnt;
    const Link relay = linkInTurn();
    if (!relay) return;
    relay->notifyServerUnreliable(request(TRANSFER), su);
    lastSendBcTime = now();
    // One send stands for a unit to each other player: with three others it adds 3, as three
    // direct links add to _ppSend. The bytes below are counted once.
    _serSend += othersNum();
    broadcastSULength += static_cast<int32_t>(su->length());
}

void ZGameSession::broadcastRPC(const Ref<ByteArray>& ba) {
    // A call does not move _bsuCnt, so it takes the relay whose turn the latest unit had. It goes
    // by notifyServer() and not the unreliable form, as no later call makes up for a lost one.
    const Link relay = linkInTurn();
    if (!relay) return;
    relay->notifyServer(request(TRANSFER), ba);
    broadcastRPCLength += static_cast<int32_t>(ba->length());
}

// --- Receiving ---------------------------------------------------------------------------------------------------

void ZGameSession::relayNotified(ZNetSocketManagerServerNotificationEvent& event) {
    if (!_channelConnection) return;
    // Set for whatever arrives, even a failed join or an unknown message, since the watchdog looks
    // for silence.
    lastReceiveBcTime = now();
    const Value message = event.data[0];
    if (const Ref<ByteArray> bytes = message.bytes(); bytes && bytes->length() > 0) return bytesReceived(bytes);
    if (const auto answer = message.as<JoinBroadcastChannelRe>()) return joinAnswered(answer->rlt);
    if (message.as<QuitBroadcastChannel>()) {
        debugLine("receive quit from broadcast server!!!");
        if (mayReopenRelays()) reopenRelays();
    } else if (message.as<PullBack>()) {
        debugLine("receive pullback from broadcast server!!!");
        const Ref<PullBackData> data = make<PullBackData>();
        fill(*data, message);
        LogicInbox::s().addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_PULL_BACK_DATA, data));
    } else {
        debugLine("receive unkown data from broadcast server:" + message.toText());
    }
}

void ZGameSession::bytesReceived(const Ref<ByteArray>& bytes) {
    bytes->setPosition(0);
    const int32_t protocol = bytes->readUint8();
    if (protocol == StatusUnit::PROTOCOL_STATUSUNIT)
        for (const StatusUnitEnvelope& item : StatusUnitEnvelope::readBatch(*bytes)) {
            itemReceived(item);
            // The unit returns to the pool here, so itemReceived() must not keep it; what goes to
            // the inbox is made from it by toSendableSU().
            if (item.su) PoolUtil::instance().restoreStatusUnit(item.su);
        }
    if (protocol == MStatusArray::PROTOCOL_MSTATUSARRAY) LogicInbox::s().addOneMSA(bytes);
}

/// Only the other players move and call, each for himself.
void ZGameSession::itemReceived(const StatusUnitEnvelope& item) {
    // Items name their sender by number, while _bid2xid is keyed by decimal digits, hence
    // toText(). An unknown id gives "", finds no player, and the item is dropped.
    const auto sender = _others.find(getP2pIDFromBroadcastID(toText(item.rpc ? item.rpc->bid : item.bid)));
    if (sender == _others.end()) return;
    if (item.rpc) {
        // Calls do not pass isNew(): broadcastRPC() gives each to a single relay and to no direct
        // link. After encoding, the buffer is rewound for its reader.
        Ref<ByteArray> call = make<ByteArray>();
        item.rpc->encode(*call);
        call->setPosition(0);
        return LogicInbox::s().addOneSU(call);
    }
    // An item without a call has to carry a unit, as it is dereferenced unchecked.
    unitReceived(sender->second, *item.su);
}

} // namespace qm
