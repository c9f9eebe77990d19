#pragma once
#include "platform/core/List.h"
#include "platform/core/Value.h"
#include "platform/loop/EventDispatcher.h"

class IZNetSocketManager;
class ZNetSocketManagerServerNotificationEvent;

namespace qm {

struct ChannelServerUrls;
class ZChannelNetConnection;
class ZGameSession;

/// The way to the game server: requests by servlet name go out here, replies and pushes come to the registered
/// handlers. Keeps the connections to the relay servers and moves the player between them. Primordial worker only.
///
///     ZNetManager::instance().notifyServer("ListRoom", {});
///     ZNetManager::instance().registerServerNotifyHandler(bind(this, &RoomProxy::onMessage)); // void (const Value&)
class ZNetManager : public EventDispatcher {
public:
    using ServerNotifyHandler = Function<void(const Value&)>;
    using OnConnected = Function<void(const Ref<ZChannelNetConnection>&)>;
    using Callback = Function<void()>;

    struct Statics {
        std::string _selfIp = "none", _selfIsp = "none", _selfArea = "none"; // from the geo look-up
        /// Names the message or step that a handler is at; error statistics carry it.
        std::string ServerMsgStackInfo = "outside";
    };
    static Statics& s();
    static ZNetManager& instance();
    ZNetManager();

    // --- Requests, and the messages of the server ----------------------------------------------------------------
    /// Goes to the battle connection while `inLadderBattle()`, else to the state connection.
    void notifyServer(const std::string& serverletName, const Value& obj = {});
    void notifyServerUnreliable(const std::string& serverletName, const Value& obj = {}); // battle connection only
    /// Each handler gets every message, tests its class and ignores the others. One added during a message waits for
    /// the next; one removed before its turn is skipped.
    void registerServerNotifyHandler(const ServerNotifyHandler& f);
    void removeServerNotifyHandler(const ServerNotifyHandler& f) { _serverNofityHandlers.remove(f); }

    // --- Opening connections -------------------------------------------------------------------------------------
    void initStateServerChannelZNet(const ChannelServerUrls& newChannelUrls, OnConnected onSuc, Callback onFailed);
    void connectChannelZNet(const ChannelServerUrls& newChannelUrls, OnConnected onSuc, Callback onFailed);
    void connectOnlyLogicZNet(const ChannelServerUrls& newChannelUrls, OnConnected onSuc, Callback onFailed);
    /// Opens the battle connection and switches to it; calls `onSuc` at once when it stands. `onFailed` hears whether
    /// the server was reached and only the switch failed.
    void connectBattleZNetIfNeed(const ChannelServerUrls& newChannelUrls, Callback onSuc,
                                 Function<void(bool reached)> onFailed);
    bool checkIfNeedReconnectBattleServerZNet(const ChannelServerUrls& newChannelUrls) const;

    // --- The connection that was opened last becomes the battle or the state connection; false when it is not up -
    bool battleServerChannelZnetSwitchToNewChannelZNet();
    bool stateServerChannelZNetSwitchNewZNet();

    // --- Zones; inside the call when the player is there already -------------------------------------------------
    void enterHallZone(Callback OnEnterSuc, Callback OnEnterFail);
    void enterLadderGameZone(Callback OnEnterSuc, Callback OnEnterFail);
    void changeZServer(const std::string& address, const std::string& bID, const std::string& p2pID, Callback onSuc,
                       Callback onFail, int32_t channelIndex);

    // --- A battle on a battle server, of whatever kind -----------------------------------------------------------
    void joinLadderBattle();
    void exitLadderBattle();
    bool inLadderBattle() const { return _inLadderBattle; }

    // --- State ---------------------------------------------------------------------------------------------------
    const Ref<ZGameSession>& gameSession() const { return _curGameSession; }
    std::string selfBroadcastID() const; // "" without connection
    std::string selfZAddr() const;
    bool checkCurZNetConnection() const;
    bool checkCurZNetLogicConnection() const;
    bool reachesServer() const; // requests go out, of a battle too
    bool getTransZNetInitComplete() const;
    bool getTransZNetIniting() const;
    std::string getZServerStatus() const; // for the debug console

    // --- The battle connection's broadcast links: used as a pair, close first ------------------------------------
    void closeBattleBroadcastSMs();
    void reconnectBattleBroadcastSMs();

private:
    using Channel = Ref<ZChannelNetConnection>;
    using Open = void (ZChannelNetConnection::*)(Callback, Callback, OnConnected);

    void getSelfGeo();
    void serverNotifyHandler(ZNetSocketManagerServerNotificationEvent& event);
    void feedFrom(const Channel& channel);
    void release(Channel& slot); // which is empty then

    void open(Channel ZNetManager::* slot, const ChannelServerUrls& urls, Open how, const OnConnected& onSuc,
              const Callback& onFailed);
    void connect(const ChannelServerUrls& urls, Open how, const OnConnected& onSuc, const Callback& onFailed);
    void channelClosed(const Channel& channel);
    void enterZone(int32_t channelIndex, const char* name, const Callback& onSuc, const Callback& onFail);
    void zServerChanged(const Value& message);
    void disposeSession();
    void copyOwnIds() const;
    Channel routed() const { return _inLadderBattle ? _battleServerChannelNet : _stateServerChannelNet; }

    Channel _battleServerChannelNet, _connectingChannelNet, _stateServerChannelNet;
    Ref<ZGameSession> _curGameSession;
    bool _inLadderBattle = false;
    List<ServerNotifyHandler> _serverNofityHandlers;

    struct ZoneChange {
        Channel target;
        Callback onSuc, onFail;
        int32_t channelIndex = 0;
    } _zoneChange; // whose reply is awaited
};

} // namespace qm
