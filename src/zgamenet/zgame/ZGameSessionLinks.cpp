/*
 * Opens, measures and closes the direct links. An accepted link goes straight to linkUp(), one
 * from connectTo() when its SUCCESS arrives; linkUp() enters it in _csockets, where broadcastSU()
 * looks for receivers, and starts the test. Two probes go out, the other side echoes them in
 * linkData(), and checkRoundTrip() decides after 1500 ms whether the link stays. Events and timers
 * can come late, so holds() is asked before they change a link's entries.
 */
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/IZNetSocketManager.h"
#include "znet/ZDatagramSocket.h"

#include <limits>

// A session's direct links to other clients. One that is slower than the relays is closed.
namespace qm {

namespace {

constexpr int _ZNET_NODE_PORT = 9160;
// The unknown value lies above the limit, so a link that has answered no probe fails the same test
// as a slow one.
constexpr int32_t SERVER_RELAY_RTT = 400, UNKNOWN_RTT = std::numeric_limits<int32_t>::max();
constexpr int64_t TEST_MS = 1500;

int32_t now() { return toInt32(static_cast<double>(Clock::runtimeMs())); }

} // namespace

bool ZGameSession::holds(const Socket& link) const {
    const auto found = _csockets.find(link->getRemoteZAddress());
    // The address alone is not enough: a second link to the same player takes the first one's
    // place in the table, and a late CLOSE of the first must not remove it.
    return _channelConnection && found != _csockets.end() && found->second == link;
}

void ZGameSession::forget(const Socket& link) {
    _rttVals[link->getRemoteZAddress()] = UNKNOWN_RTT;
    _csockets.erase(link->getRemoteZAddress());
}

// --- Opening -----------------------------------------------------------------------------------------------------

void ZGameSession::peerConnects() {
    const Socket link = _ssocket ? _ssocket->accept() : Socket();
    if (!link) return;
    debugLine("hello " + link->getRemoteZAddress());
    listen(link);
    linkUp(link);
}

void ZGameSession::connectTo(const std::string& dst) {
    if (!_channelConnection || !_channelConnection->logicZNetSM()) return;
    if (_csockets.contains(dst)) return debugLine("connecting destination : " + dst + " already connected.");
    debugLine("csocket connecting to : " + dst);
    const Socket link = _channelConnection->logicZNetSM()->createZDatagramSocket(false);
    // The listeners come before connect(), so that neither SUCCESS nor an early error is missed.
    listen(link);
    link->connect(dst, _ZNET_NODE_PORT);
}

void ZGameSession::listen(const Socket& link) {
    link->addEventListener(ZDatagramSocket::SUCCESS, bind(this, &ZGameSession::linkConnected));
    link->addEventListener(ZDatagramSocket::IO_ERROR, bind(this, &ZGameSession::linkEnded));
    link->addEventListener(ZDatagramSocket::CLOSE, bind(this, &ZGameSession::linkEnded));
    link->addEventListener(ZDatagramSocket::DATA, bind(this, &ZGameSession::linkData));
}

void ZGameSession::linkConnected(Event& event) {
    if (!_channelConnection) return;
    const Socket link = event.target.as<ZDatagramSocket>();
    debugLine("connect to " + link->getRemoteZAddress() + " success.");
    linkUp(link);
}

void ZGameSession::linkUp(const Socket& link) {
    _csockets[link->getRemoteZAddress()] = link;
    testRoundTrip(link);
}

void ZGameSession::linkEnded(Event& event) {
    const Socket link = event.target.as<ZDatagramSocket>();
    const bool failed = event.type == ZDatagramSocket::IO_ERROR;
    debugLine("socket to" + link->getRemoteZAddress() + (failed ? " io error" : " closed"));
    // Mirrors listen(): a listener added there has to be taken off here as well. With them gone, a
    // CLOSE that follows an IO_ERROR is not handled a second time.
    link->removeEventListener(ZDatagramSocket::SUCCESS, bind(this, &ZGameSession::linkConnected));
    link->removeEventListener(ZDatagramSocket::IO_ERROR, bind(this, &ZGameSession::linkEnded));
    link->removeEventListener(ZDatagramSocket::CLOSE, bind(this, &ZGameSession::linkEnded));
    link->removeEventListener(ZDatagramSocket::DATA, bind(this, &ZGameSession::linkData));
    if (holds(link)) forget(link);
}

// --- Data, and the time that it takes ----------------------------------------------------------------------------

void ZGameSession::linkData(ZDatagramSocketDataEvent& event) {
    if (!_channelConnection) return;
    Value message = event.data;
    const std::string type = message["type"].toText();
    if (type == "rtt") {
        // Only the type changes and `st` goes back as it came, so the prober compares two readings
        // of its own clock: sent at 5000 and back at 5120 makes 120 ms. The clocks of the two
        // clients need not agree.
        message.set("type", "rttre");
        event.sock->send(message);
    } else if (type == "rttre") {
        roundTripMeasured(event.sock, toInt32(double(now()) - message["st"].toNumber()));
    } else {
        received(event.sock->getRemoteZAddress(), message);
    }
}

void ZGameSession::testRoundTrip(const Socket& link) {
    // Starts afresh, or the average of a former link to this address would count for the new one.
    _rttVals[link->getRemoteZAddress()] = UNKNOWN_RTT;
    for (int i = 0; i < 2; ++i) link->send(Value::record({{"type", "rtt"}, {"st", now()}}));
    EventLoop::current().after(TEST_MS, guarded(this, [this, link] { checkRoundTrip(link); }));
}

void ZGameSession::roundTripMeasured(const Socket& link, int32_t sample) {
    if (!holds(link)) return;
    int32_t& value = _rttVals[link->getRemoteZAddress()];
    // The first sample must not be averaged with the huge unknown value, so the average starts
    // from 0. Two samples of 200 give 50, then 87.5 before toInt32(); two of 1000 give 250, then
    // 437.5, which is over the limit.
    if (value == UNKNOWN_RTT) value = 0;
    value = toInt32(value * 0.75 + sample * 0.25);
    debugLine("rtt to " + link->getRemoteZAddress() + " = " + toText(value));
}

void ZGameSession::checkRoundTrip(const Socket& link) {
    if (!holds(link) || _rttVals[link->getRemoteZAddress()] <= SERVER_RELAY_RTT) return;
    debugLine("close socket to " + link->getRemoteZAddress());
    // Should close() report CLOSE at once, linkEnded() has already forgotten the link; forget()
    // works by address and can be repeated.
    link->close();
    forget(link);
}

} // namespace qm
