/*
 * Brings up a link to a relay, with retries, and turns its packets into events and calls into
 * packets. `init` starts a try: dial, `hello` when the wire opens, and `up_` when the relay's
 * `welcome` arrives. Until then a timeout or an ended wire costs one try. Afterwards `send` passes
 * packets out, and `take` raises events or hands packets to `sockets_`. `alarm_` holds either the
 * timeout of a try or the pause before the next, so `dropWire` stops both.
 */
#include "znet/ZNetSocketManager.h"

#include "platform/core/Log.h"
#include "platform/data/ObjectCodec.h"
#include "znet/PeerSockets.h"

// `close` also makes the first `sockets_`, which the rest of the class uses unchecked.
ZNetSocketManager::ZNetSocketManager(Dial dial) : dial_(std::move(dial)) { close(); }

// --- Up and down -------------------------------------------------------------------------------------------------

void ZNetSocketManager::init(const std::string& address, const std::string& service, int tries, int timeoutMs,
                             int retryDelayMs) {
    close();
    const size_t scheme = address.find("://");
    const std::string place = scheme == std::string::npos ? address : address.substr(scheme + 3);
    const size_t colon = place.find(':');
    host_ = place.substr(0, colon);
    port_ = colon == std::string::npos ? 0 : toInt32(place.substr(colon + 1));
    service_ = service;
    triesLeft_ = tries;
    timeoutMs_ = timeoutMs;
    retryDelayMs_ = retryDelayMs;
    tryOnce();
}

void ZNetSocketManager::tryOnce() {
    // Counted at the start, so with 3 tries 2 are left during the first, and even `tries` of 0
    // makes one.
    --triesLeft_;
    wire_ = dial_(host_, port_);
    // Setting these after the dial is early enough, since a `Wire` calls back from the loop and
    // never inside a call.
    wire_->opened = bind(this, &ZNetSocketManager::hello);
    wire_->received = bind(this, &ZNetSocketManager::received);
    wire_->ended = bind(this, &ZNetSocketManager::ended);
    // Runs until `welcome`, not just until the wire opens, so a relay that connects but stays
    // silent also costs a try.
    alarm_ = EventLoop::current().after(timeoutMs_, guarded(this, [this] { tryFailed(); }));
}

void ZNetSocketManager::hello() {
    Ref<ByteArray> packet = LinkPacket::begin(Say::hello);
    packet->writeInt8(LinkPacket::VERSION);
    packet->writeUTF(service_);
    // Goes to the wire directly, because `send` drops everything until `up_` is set.
    wire_->send(*packet, true);
}

// With the defaults, a silent relay takes 3 × 10000 + 2 × 6000 = 42000 ms until "complete" reports
// failure.
void ZNetSocketManager::tryFailed(bool ended) {
    dropWire();
    if (triesLeft_ > 0) alarm_ = EventLoop::current().after(retryDelayMs_, bind(this, &ZNetSocketManager::tryOnce));
    else dispatchEvent(make<ZNetSocketManagerInitEvent>(false, ended));
}

void ZNetSocketManager::dropWire() {
    EventLoop::current().cancel(std::exchange(alarm_, 0));
    // `close` on a wire doesn't raise `ended`, so giving up a try here isn't counted a second
    // time.
    if (Ref<Wire> wire = std::exchange(wire_, {})) wire->close();
}

void ZNetSocketManager::ended() {
    // Ending before `welcome` is how a refusal shows; it uses up a try like a timeout.
    if (!up_) return tryFailed(true);
    up_ = false;
    wire_ = {};
    // Peer sockets hear of the end before the link's own "close" is raised.
    sockets_->linkEnded();
    dispatchEvent(make<ZNetSocketManagerCloseEvent>());
}

void ZNetSocketManager::close() {
    dropWire();
    up_ = false;
    broadcasts_.clear();
    sockets_ = make<PeerSockets>(); // the former ones end unheard
    sockets_->send = bind(this, &ZNetSocketManager::send);
}

// --- To the relay ------------------------------------------------------------------------------------------------

void ZNetSocketManager::notifyServer(const std::string& request, const Value& message) { post(request, message, true); }
void ZNetSocketManager::notifyServerUnreliable(const std::string& request, const Value& message) {
    post(request, message, false);
}

void ZNetSocketManager::post(const std::string& request, const Value& message, bool reliable) {
    constexpr std::string_view SERVER = "http://0/";
    const std::string servlet = request.starts_with(SERVER) ? request.substr(SERVER.size()) : request;
    if (!up_) return Log::debug("dropped, since its link is not up: " + servlet);
    Ref<ByteArray> packet = LinkPacket::begin(Say::request);
    packet->writeUTF(servlet);
    send(LinkPacket::with(packet, message), reliable);
}

void ZNetSocketManager::addBroadcastStratus(const std::string& address) {
    if (!hasBroadcastStratus(address)) broadcasts_.push_back(address);
    // The address itself stays here; the relay is told just that broadcasts are wanted.
    send(LinkPacket::begin(Say::takeBroadcasts), true);
}
void ZNetSocketManager::removeBroadcastStratus(const std::string& address) {
    // The relay is told when the last address goes; removing an unknown one sends nothing.
    if (std::erase(broadcasts_, address) && broadcasts_.empty()) send(LinkPacket::begin(Say::leaveBroadcasts), true);
}
bool ZNetSocketManager::hasBroadcastStratus(const std::string& address) const {
    return std::ranges::find(broadcasts_, address) != broadcasts_.end();
}

void ZNetSocketManager::broadcastByBroadcastID(const Value& message, const std::vector<std::string>& ids) {
    Ref<ByteArray> packet = LinkPacket::begin(Say::broadcast);
    // For ids "7" and "12" this writes 2, 7 and 12: with the leading byte, 1 + 2 + 8 = 11 bytes,
    // and the object takes the rest.
    packet->writeInt16(static_cast<int32_t>(ids.size()));
    for (const std::string& id : ids) packet->writeInt32(toInt32(id));
    send(LinkPacket::with(packet, message), true);
}

void ZNetSocketManager::broadcastByZAddress(const Value& message, const std::vector<std::string>& zAddresses) {
    Ref<ByteArray> packet = LinkPacket::begin(Say::broadcastTo);
    packet->writeInt16(static_cast<int32_t>(zAddresses.size()));
    for (const std::string& address : zAddresses) packet->writeUTF(address);
    send(LinkPacket::with(packet, message), true);
}

// The socket belongs to the present `sockets_`, which `init` and `close` replace, so it has to be
// made after `init`.
Ref<ZDatagramServerSocket> ZNetSocketManager::createZDatagramServerSocket(bool) {
    return make<ZDatagramServerSocket>(sockets_);
}
Ref<ZDatagramSocket> ZNetSocketManager::createZDatagramSocket(bool) { return make<ZDatagramSocket>(sockets_); }

void ZNetSocketManager::send(const Ref<ByteArray>& packet, bool reliable) {
    // `up_` is set only while there is a wire, so it needs no check of its own.
    if (up_) wire_->send(*packet, reliable);
}

// --- From the relay ----------------------------------------------------------------------------------------------

void ZNetSocketManager::received(const Ref<ByteArray>& packet) {
    // A message that can't be read costs itself, not the link.
    try {
        take(static_cast<Say>(packet->readUint8()), *packet);
    } catch (const Error& error) {
        Log::warning(std::string("a broken message of a relay was dropped: ") + error.what());
    }
}

void ZNetSocketManager::take(Say what, ByteArray& packet) {
    if (what == Say::welcome && !up_) {
        // Both fields are read before anything else changes: a `welcome` cut short throws, and the
        // timeout still runs.
        broadcastId_ = toText(packet.readInt32());
        zAddress_ = packet.readUTF();
        // Otherwise the timeout would drop the link that just came up.
        EventLoop::current().cancel(std::exchange(alarm_, 0));
        // Set before the event, so that a "complete" handler can send at once.
        up_ = true;
        dispatchEvent(make<ZNetSocketManagerInitEvent>(true));
    } else if (!up_) {
        return;
    } else if (what == Say::notify) {
        dispatchEvent(make<ZNetSocketManagerServerNotificationEvent>(decodeObject(packet)));
    } else if (what == Say::broadcast) {
        const std::string from = toText(packet.readInt32());
        // Comes after the sender's id, so the limit applies to the object alone, and before the
        // decoding it is meant to spare.
        LinkPacket::checkPeersObject(packet);
        dispatchEvent(make<ZNetSocketManagerBroadcastEvent>(from, decodeObject(packet)));
    } else {
        // What is left is about peer connections and begins with a number, which `PeerSockets`
        // reads.
        sockets_->take(what, packet);
    }
}
