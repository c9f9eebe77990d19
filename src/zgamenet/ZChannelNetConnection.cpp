/*
 * Opens and keeps the relay links of one channel. The logic link and the broadcast links come up
 * independently through events, and each side notes its result in a flag that `succeed()` checks
 * before it reports. A broadcast link is known by its index, which is also that of its address,
 * and a handler that no longer finds its link in the list leaves the links in use alone. A lost
 * broadcast link is replaced under the same index, while the loss of the logic link is reported to
 * the owner. Closing therefore depends on taking links out of the list, or setting `_isClosing`,
 * before their close events are handled.
 */
#include "zgamenet/ZChannelNetConnection.h"

#include "battle/protocol/QMThreadProxy.h"
#include "config/ServerConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/ZNetSocketManagerFactory.h"

namespace qm {

namespace {

constexpr int32_t _MAX_TRY = 5, _SM_INIT_TIMEOUT = 3000, _RETRY_DELAY = 300;
constexpr std::string_view COMPLETE = IZNetSocketManager::COMPLETE, CLOSE = IZNetSocketManager::CLOSE;

void initLink(const Ref<IZNetSocketManager>& link, const std::string& address) {
    link->init("rtmfp://" + address, "introduction", _MAX_TRY, _SM_INIT_TIMEOUT, _RETRY_DELAY);
}

void count(Code::Id id) { RuntimeDataCollector::count(id, PreLoader::s().InnerSID + "." + QMGameEngine::getHour()); }

/// What fails while links are let go of must not hold up the caller.
template <class Act>
void quietly(const char* failure, Act act) {
    try {
        act();
    } catch (const std::exception&) { debugLine(failure); }
}

} // namespace

ZChannelNetConnection::ZChannelNetConnection(const ChannelServerUrls& urls)
    : _logicZServerURL(urls.MAIN_Z_SERVER_URL),
      _transferZServerURLs(urls.BroadcastZserverURL),
      _transferZNetSMs(List<Link>::of()) {}

void ZChannelNetConnection::initOnlyOnce(Callback onSuc, Callback onFail, OnClose onClose) {
    start(false, std::move(onSuc), std::move(onFail), std::move(onClose));
}
void ZChannelNetConnection::initOnlyLogicZNetOnce(Callback onSuc, Callback onFail, OnClose onClose) {
    start(true, std::move(onSuc), std::move(onFail), std::move(onClose));
}

void ZChannelNetConnection::start(bool onlyLogic, Callback onSuc, Callback onFail, OnClose onClose) {
    // The flag is not reset anywhere in this class, so a second start is ignored together with its
    // callbacks, even after a failure.
    if (std::exchange(_initing, true)) return;
    _onSuc = std::move(onSuc);
    _onFail = std::move(onFail);
    _onClose = std::move(onClose);
    // Set before the links are opened, since `succeed()` counts the broadcast side of such a
    // channel as up.
    _isOnlyLogicZNet = onlyLogic;
    _isClosing = false;
    initLogic();
    if (!onlyLogic) initBroadcast();
}

void ZChannelNetConnection::succeed() {
    // Both sides call this, so success is reported by whichever comes up last. The callback is
    // taken out of its member before it runs, so a later call does not run it again.
    if (_logicZNetInitComplete && transZNetInitComplete()) std::exchange(_onSuc, {})();
}
void ZChannelNetConnection::fail() { std::exchange(_onFail, {})(); }

// --- The logic link ----------------------------------------------------------------------------------------------

void ZChannelNetConnection::initLogic() {
    _logicZNetSM = ZNetSocketManagerFactory::getZNetSocketManager();
    _logicZNetSM->addEventListener(CLOSE, bind(this, &ZChannelNetConnection::logicClosed));
    _logicZNetSM->addEventListener(COMPLETE, bind(this, &ZChannelNetConnection::logicInited));
    initLink(_logicZNetSM, _logicZServerURL);
    _logicInitTime = toInt32(static_cast<double>(Clock::runtimeMs()));
    debugLine("initing logic server: " + _logicZServerURL);
}

void ZChannelNetConnection::logicInited(ZNetSocketManagerInitEvent& event) {
    if (!_logicZNetSM) return; // disposed meanwhile
    _logicZNetSM->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::logicInited));
    _logicZNetInitComplete = event.isSuccess;
    if (!event.isSuccess) {
        debugLine("cannot init logic ZNet!");
        count(Code::ZNET_FAILURE);
        if (event.isEnded) count(Code::ZNET_SOCKET_CLOSE);
        return fail();
    }
    _selfZAddr = _logicZNetSM->getLocalZAddress();
    _selfBroadcastID = _logicZNetSM->getBroadcastID();
    debugLine("init logic server connection complete!");
    debugLine("self is " + _selfZAddr);
    debugLine("broadcastID is " + _selfBroadcastID);
    const double cost = static_cast<double>(Clock::runtimeMs()) - _logicInitTime;
    count(Code::inBucket(Code::ZNET_INIT_SUC_COST, {1000, 3000, 5000, 10000, 15000, 30000}, cost));
    _logicZNetSM->addBroadcastStratus("rtmfp://" + _logicZServerURL + "/introduction");
    succeed();
}

/// Nothing opens it again.
void ZChannelNetConnection::logicClosed(Event& event) {
    debugLine("logic sm closed.");
    _logicZNetInitComplete = false;
    event.target->removeEventListener(CLOSE, bind(this, &ZChannelNetConnection::logicClosed));
    _onClose(Ref(this));
}

// --- The broadcast links -----------------------------------------------------------------------------------------

void ZChannelNetConnection::broadcastSide(bool complete, bool initing) {
    _transZNetInitComplete = complete;
    _transZNetIniting = initing;
}

bool ZChannelNetConnection::allBroadcastLinksUp() const {
    // Goes by the number of addresses, not of links, because `initBroadcast()` is still filling
    // the list while links may already report. With three addresses and two links so far, index 2
    // has no link and the answer is false.
    const int addresses = static_cast<int>(_transferZServerURLs.size());
    for (int i = 0; i < addresses; ++i)
        if (!_transferZNetSMs.get(i) || !_transferZNetSMs.at(i)->isInitialized()) return false;
    return true;
}

void ZChannelNetConnection::initBroadcast() {
    if (_transferZServerURLs.empty()) {
        QMThreadProxy::terminateLogicThread();
        // Posted, so that `onFail` does not run inside the call that started the channel.
        return EventLoop::current().post(bind(this, &ZChannelNetConnection::fail));
    }
    for (const std::string& address : _transferZServerURLs) {
        const Link link = openBroadcastLink(&ZChannelNetConnection::broadcastInited);
        // The link enters the list before it is initialized, since `broadcastInited` ignores a
        // success whose link it cannot find there.
        _transferZNetSMs.push(link);
        initLink(link, address);
        _transZNetIniting = true;
        _transReconnectCount = 0;
        debugLine("initing broadcast server: " + address);
    }
}

ZChannelNetConnection::Link ZChannelNetConnection::openBroadcastLink(OnInited inited) {
    const Link link = ZNetSocketManagerFactory::getZNetSocketManager();
    link->addEventListener(CLOSE, bind(this, &ZChannelNetConnection::broadcastClosed));
    link->addEventListener(COMPLETE, bind(this, inited));
    return link;
}

void ZChannelNetConnection::broadcastInited(ZNetSocketManagerInitEvent& event) {
    const Link link = event.target.as<IZNetSocketManager>();
    const int index = _transferZNetSMs.indexOf(link);
    if (!event.isSuccess) {
        debugLine("cannot init transfer ZNet!");
        broadcastSide(false, false);
        link->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::broadcastInited));
        return fail();
    }
    if (index < 0) return; // replaced meanwhile
    debugLine("one broadcast sm init complete! " + urlAt(index));
    debugLine("broadcastID is " + link->getBroadcastID());
    // Each link that comes up asks for all of them: of two, the first returns here and the second
    // goes on to `succeed()`.
    if (!allBroadcastLinksUp()) return;
    debugLine("All broadcast sms init complete!");
    link->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::broadcastInited));
    broadcastSide(true, false);
    succeed();
}

void ZChannelNetConnection::broadcastClosed(Event& event) {
    const Link link = event.target.as<IZNetSocketManager>();
    const int index = _transferZNetSMs.indexOf(link);
    debugLine("######broadcast sm closed." + toText(link->isInitialized()) + " index = " + toText(index));
    link->removeEventListener(CLOSE, bind(this, &ZChannelNetConnection::broadcastClosed));
    link->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::broadcastInited));
    // The link may stem from the first opening or from a reopening, so the handlers of both are
    // taken off.
    link->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::broadcastReInited));
    if (index < 0) {
        std::erase(_invalidTransferZNetSMs, link); // replaced: those in use are not touched by it
        return;
    }
    broadcastSide(false, false);
    if (!_isClosing) reInitBroadcastSM(link);
}

// The link is taken by value because its entry in the list is overwritten below, while the old
// link must still be moved to the replaced ones.
void ZChannelNetConnection::reInitBroadcastSM(Link link) {
    const int index = _transferZNetSMs.indexOf(link);
    if (index < 0) return;
    const Link fresh = openBroadcastLink(&ZChannelNetConnection::broadcastReInited);
    _transferZNetSMs.set(index, fresh);
    _invalidTransferZNetSMs.push_back(std::move(link));
    initLink(fresh, urlAt(index));
    _transZNetIniting = true;
    // Counts replaced links, not rounds: reconnecting a channel with two broadcast links adds 2.
    // `initBroadcast()` and the dispose methods set it back to 0.
    ++_transReconnectCount;
    debugLine("Reiniting broadcast server: " + urlAt(index));
}

void ZChannelNetConnection::broadcastReInited(ZNetSocketManagerInitEvent& event) {
    const Link link = event.target.as<IZNetSocketManager>();
    const int index = _transferZNetSMs.indexOf(link);
    if (!event.isSuccess) {
        debugLine("cannot reinit  transfer ZNet!");
        broadcastSide(false, false);
        link->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::broadcastReInited));
        // A failed reopening is told through `onClose`, because `onFail` belongs to the opening
        // and may have been used up.
        return _onClose(Ref(this));
    }
    if (index < 0) return; // replaced meanwhile
    debugLine("one broadcast sm reinit complete! " + urlAt(index));
    debugLine("broadcastID is " + link->getBroadcastID());
    const Ref<ZGameSession> session = _gameSession.lock();
    if (session) session->addTransferZNetSM(link);
    if (!allBroadcastLinksUp()) return;
    debugLine("All broadcast sms reInit complete!");
    link->removeEventListener(COMPLETE, bind(this, &ZChannelNetConnection::broadcastReInited));
    broadcastSide(true, false);
    if (session) session->sendJoinBroadcastChannel();
    else succeed(); // lost and opened again before the channel was reported up
}

void ZChannelNetConnection::closeBroadcastSMs() {
    quietly("close TransferZServers error!", [this] {
        const Ref<ZGameSession> session = _gameSession.lock();
        // The links stay open and in the list; they are just taken from the session, last one
        // first. Without a session the loop does not run, but the flags below are still cleared,
        // so the broadcast side counts as down until a reconnect completes.
        for (int i = _transferZNetSMs.size(); session && i-- > 0;)
            session->removeTransferZNetSM(_transferZNetSMs.at(i));
        broadcastSide(false, false);
    });
}

void ZChannelNetConnection::reconnectBroadcastSMs() {
    quietly("Reconnect TransferZServers error!", [this] {
        if (_isClosing) return;
        _transZNetInitComplete = false;
        // Links that are up are replaced too. Each new one takes the index of the old, so the size
        // of the list does not change during the loop.
        for (int i = _transferZNetSMs.size(); i-- > 0;) reInitBroadcastSM(_transferZNetSMs.at(i));
    });
}

void ZChannelNetConnection::reconnectTransferZServers(Callback onSuc, Callback onFail) {
    _onSuc = std::move(onSuc);
    _onFail = std::move(onFail);
    if (transZNetInitComplete()) return;
    // Each link leaves the list before it is closed, so `broadcastClosed` does not find it and
    // opens no replacement. `initBroadcast()` then fills the empty list in the order of the
    // addresses, which keeps the indexes matching.
    closeAllBroadcastLinks();
    initBroadcast();
}

// --- The end -----------------------------------------------------------------------------------------------------

void ZChannelNetConnection::closeAllBroadcastLinks() {
    while (!_transferZNetSMs.empty()) _transferZNetSMs.removeAt(_transferZNetSMs.size() - 1)->close();
    _transZNetInitComplete = false;
}

void ZChannelNetConnection::disposeTransferZServers() {
    quietly("dispose TransferZServers error!", [this] {
        // The field is tested rather than `transZNetInitComplete()`, which is true for a channel
        // with the logic link alone as well. Such a channel has nothing to close here and is not
        // marked as closing.
        if (_transZNetInitComplete) {
            _isClosing = true;
            closeAllBroadcastLinks();
        }
        _transZNetIniting = false;
        _transReconnectCount = 0;
    });
}

void ZChannelNetConnection::dispose() {
    quietly("dispose znet error!", [this] {
        // The callbacks are dropped first, so the closes below no longer reach the owner.
        _onSuc = {};
        _onFail = {};
        _onClose = {};
        _isClosing = true;
        // The member is emptied before the close, so a `logicInited` that still arrives returns at
        // once.
        if (const Link link = std::exchange(_logicZNetSM, {})) link->close();
        _logicZNetInitComplete = false;
        closeAllBroadcastLinks();
        _transZNetIniting = false;
        _transReconnectCount = 0;
        // The list is moved out before the loop, because `broadcastClosed` erases a closed link
        // from the member. If the event comes during `close()`, it then finds an empty list and
        // the one being walked stays intact.
        for (const Link& link : std::exchange(_invalidTransferZNetSMs, {})) link->close();
    });
}

} // namespace qm
