#pragma once
#include "platform/core/HandlerList.h"
#include "platform/core/Value.h"
#include "zgamenet/zgame/NetExecutor.h"

#include <map>
#include <set>

class Event;
class IZNetSocketManager;
class Timer;
class ZDatagramServerSocket;
class ZDatagramSocket;
class ZDatagramSocketDataEvent;
class ZNetSocketManagerBroadcastEvent;
class ZNetSocketManagerServerNotificationEvent;

namespace qm {

class StatusUnit;
class ZChannelNetConnection;
struct StatusUnitEnvelope;

/// This client's end of the battle's peer protocol, on one channel: tells the broadcast relays who plays, sends the own
/// status units and remote calls to them, and hands what the others sent to the render thread, each unit once.
///
/// Primordial worker only; `ZNetManager` holds the current one.
class ZGameSession : public Object {
public:
    static constexpr const char* QMBATTLECHATMSG = "battlechatmsg"; // `data` of a battle chat line
    using AppMsgHandler = Function<void(const std::string& xid, const Value& data)>;

    explicit ZGameSession(const Ref<ZChannelNetConnection>& channel);
    virtual void dispose();

    // --- The others, by peer address; each change asks the relays anew -------------------------------------------
    void addOthersExecutor(const std::string& xid, const std::string& bid);
    void removeOthersExecutor(const std::string& xid);
    void quit(); // the battle has ended
    int32_t othersNum() const { return static_cast<int32_t>(_others.size()); }
    std::string getP2pIDFromBroadcastID(const std::string& bid) const; // "" when there is none

    /// Tells the relays whose data this client wants; not while an answer is awaited or links are down.
    virtual void sendJoinBroadcastChannel();

    // --- To all others -------------------------------------------------------------------------------------------
    void broadcastSU(const Ref<ByteArray>& su);  // an encoded status unit; may be lost
    void broadcastRPC(const Ref<ByteArray>& ba); // an encoded remote call
    void broadcastAppMsg(const Value& data);
    void registerAppMsgHandler(const AppMsgHandler& f) { _appMsgHandlers.add(f); }
    void removeAppMsgHandler(const AppMsgHandler& f) { _appMsgHandlers.remove(f); }

    /// A direct link to another client, beside the relays.
    void connectTo(const std::string& dst);

    // --- The channel tells which broadcast links come and go -----------------------------------------------------
    void addTransferZNetSM(const Ref<IZNetSocketManager>& link);
    void removeTransferZNetSM(const Ref<IZNetSocketManager>& link);

    // --- For the watchdog over silent relays ---------------------------------------------------------------------
    int32_t lastReceiveBcTime = 0;
    const Ref<Timer>& joinBCExpireTimer() const { return _joinBCExpireTimer; } // runs while an answer is awaited

    // --- For developers: when the last status unit went out, and the bytes sent so far ---------------------------
    int32_t lastSendBcTime = 0;
    int32_t broadcastSULength = 0, broadcastRPCLength = 0;

private:
    using Link = Ref<IZNetSocketManager>;
    using Socket = Ref<ZDatagramSocket>;

    // --- Relays --------------------------------------------------------------------------------------------------
    void joinExpired();
    void reopenRelays();
    bool mayReopenRelays() const;
    Link linkInTurn() const; // empty when it is down
    void toAllRelays(const char* servlet, const Ref<ByteArray>& message) const;
    List<int32_t> othersIds() const;
    void relayNotified(ZNetSocketManagerServerNotificationEvent& event);
    void bytesReceived(const Ref<ByteArray>& bytes);
    void itemReceived(const StatusUnitEnvelope& item);
    void joinAnswered(int32_t rlt);
    void sendChangePeers();

    // --- What the others say, whichever way it came --------------------------------------------------------------
    void broadcastReceived(ZNetSocketManagerBroadcastEvent& event);
    void received(const std::string& xid, const Value& message);
    void unitReceived(const NetExecutor& sender, const StatusUnit& su);
    void unitReceived(const NetExecutor& sender, const Ref<ByteArray>& su);
    bool isNew(const NetExecutor& sender, int32_t deltaTime);

    // --- Direct links --------------------------------------------------------------------------------------------
    void peerConnects();
    void listen(const Socket& link);
    void linkUp(const Socket& link);
    void linkConnected(Event& event);
    void linkEnded(Event& event);
    void linkData(ZDatagramSocketDataEvent& event);
    void testRoundTrip(const Socket& link);
    void roundTripMeasured(const Socket& link, int32_t sample);
    void checkRoundTrip(const Socket& link);
    bool holds(const Socket& link) const; // false for one that was replaced, and once disposed
    void forget(const Socket& link);

    void uploadCounts();

    Ref<ZChannelNetConnection> _channelConnection; // empty once disposed
    Ref<ZDatagramServerSocket> _ssocket;
    Ref<Timer> _joinBCExpireTimer, _dataUploadTimer;
    int32_t _changePeerCnt = 1;
    int32_t _bsuCnt = 0; // gives each status unit the next relay

    std::map<std::string, NetExecutor> _others; // by peer address, as the next three
    std::map<std::string, Socket> _csockets;
    std::map<std::string, int32_t> _rttVals;
    std::map<std::string, std::set<int32_t>> _alreadyReceivedSuFrame; // battle times of their units
    std::map<std::string, std::string> _bid2xid;
    HandlerList<const std::string&, const Value&> _appMsgHandlers;

    // --- Since the last upload: who was first to bring a unit, and units sent ------------------------------------
    int32_t _serFirst = 0, _ppFirst = 0, _ppSend = 0, _serSend = 0;
};

/// The session of all that runs without relays: it never joins.
class FakeZGameSession : public ZGameSession {
public:
    using ZGameSession::ZGameSession;
    void sendJoinBroadcastChannel() override {}
};

} // namespace qm
