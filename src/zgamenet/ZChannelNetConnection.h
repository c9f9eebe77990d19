#pragma once
#include "platform/core/Function.h"
#include "platform/core/List.h"

#include <string>
#include <vector>

class Event;
class IZNetSocketManager;
class ZNetSocketManagerInitEvent;

namespace qm {

struct ChannelServerUrls;
class ZGameSession;

/// The links of one channel: the logic link to its main relay server, which carries requests and server messages, and
/// for a battle one broadcast link to each broadcast relay server. Started once; every new connection is a new channel.
class ZChannelNetConnection : public Object {
public:
    using Callback = Function<void()>;
    using OnClose = Function<void(const Ref<ZChannelNetConnection>&)>;

    explicit ZChannelNetConnection(const ChannelServerUrls& urls);

    /// `onSuc` or `onFail`, once: when the last link is up, or the first one fails. `onClose`: the logic link ended, or
    /// a broadcast link could not be opened again.
    void initOnlyOnce(Callback onSuc, Callback onFail, OnClose onClose);
    void initOnlyLogicZNetOnce(Callback onSuc, Callback onFail, OnClose onClose); // without broadcast links
    void dispose();

    // --- The broadcast links; one that is lost opens again by itself ---------------------------------------------
    void closeBroadcastSMs(); // the session lets go of them
    void reconnectBroadcastSMs();
    void reInitBroadcastSM(Ref<IZNetSocketManager> link);
    void disposeTransferZServers(); // for good
    void reconnectTransferZServers(Callback onSuc, Callback onFail);

    // --- State ---------------------------------------------------------------------------------------------------
    const Ref<IZNetSocketManager>& logicZNetSM() const { return _logicZNetSM; } // empty when disposed
    const List<Ref<IZNetSocketManager>>& transferZNetSMs() const { return _transferZNetSMs; }
    const std::string& logicZServerURL() const { return _logicZServerURL; }
    const std::vector<std::string>& transferZServerURLs() const { return _transferZServerURLs; }
    const std::string& selfZAddr() const { return _selfZAddr; }
    const std::string& selfBroadcastID() const { return _selfBroadcastID; }
    bool logicZNetInitComplete() const { return _logicZNetInitComplete; }
    bool transZNetInitComplete() const { return _transZNetInitComplete || _isOnlyLogicZNet; }
    bool transZNetIniting() const { return _transZNetIniting; }
    int32_t transReconnectCount() const { return _transReconnectCount; }
    void setGameSession(const Ref<ZGameSession>& session) { _gameSession = session; }

private:
    using Link = Ref<IZNetSocketManager>;
    using OnInited = void (ZChannelNetConnection::*)(ZNetSocketManagerInitEvent&);

    void start(bool onlyLogic, Callback onSuc, Callback onFail, OnClose onClose);
    void initLogic();
    void logicInited(ZNetSocketManagerInitEvent& event);
    void logicClosed(Event& event);
    void initBroadcast();
    Link openBroadcastLink(OnInited inited);
    void closeAllBroadcastLinks();
    void broadcastInited(ZNetSocketManagerInitEvent& event);
    void broadcastReInited(ZNetSocketManagerInitEvent& event);
    void broadcastClosed(Event& event);
    bool allBroadcastLinksUp() const;
    const std::string& urlAt(int index) const { return _transferZServerURLs.at(static_cast<size_t>(index)); }
    void broadcastSide(bool complete, bool initing);
    void succeed();
    void fail();

    const std::string _logicZServerURL;
    const std::vector<std::string> _transferZServerURLs;
    WeakRef<ZGameSession> _gameSession;
    Link _logicZNetSM;
    bool _logicZNetInitComplete = false, _transZNetInitComplete = false, _transZNetIniting = false;
    int32_t _transReconnectCount = 0;
    std::string _selfZAddr, _selfBroadcastID;
    bool _isClosing = false, _initing = false, _isOnlyLogicZNet = false;
    Callback _onSuc, _onFail;
    OnClose _onClose;
    int32_t _logicInitTime = 0;
    List<Link> _transferZNetSMs;               // by index of the address
    std::vector<Link> _invalidTransferZNetSMs; // replaced ones, open until `dispose`
};

} // namespace qm
