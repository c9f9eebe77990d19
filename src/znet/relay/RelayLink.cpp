/*
 * Runs the relay's end of one client's link. A packet enters at `received`, waits out the host's
 * delay and reaches `take`, which heeds nothing but a hello until the link is up. Later messages
 * go to the host's `onRequest`, change what this link accepts, or are passed on to other links. A
 * peer socket is stored twice, once in each of the two links, and each entry holds the number that
 * the other side uses. `connectPeer` makes both entries and `closePeer` removes both.
 */
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/data/ObjectCodec.h"
#include "platform/services/Random.h"
#include "znet/LinkPacket.h"
#include "znet/relay/RelayHost.h"
#include "znet/Wire.h"

namespace {

constexpr size_t MOST_PORTS = 16, MOST_SOCKETS = 256;
constexpr int ADDRESS_LENGTH = 20;

struct LastId {
    // Raised before use, so the first link of a worker gets 1001.
    int32_t id = 1000;
};

Ref<ByteArray> numbered(Say what, uint32_t number) {
    Ref<ByteArray> packet = LinkPacket::begin(what);
    packet->writeUint32(number);
    return packet;
}

} // namespace

RelayLink::RelayLink(const Ref<RelayHost>& host, const Ref<Wire>& wire)
    : broadcastId(toText(++perWorker<LastId>().id)),
      zAddress(Random::secureToken(ADDRESS_LENGTH)),
      host_(host),
      wire_(wire) {
    wire->received = bind(this, &RelayLink::received);
    wire->ended = bind(this, &RelayLink::ended);
}

void RelayLink::notify(const Value& message, bool reliable) {
    send(LinkPacket::with(LinkPacket::begin(Say::notify), message), reliable);
}

void RelayLink::drop() {
    wire_->close();
    // Called directly, since closing a wire need not report back to the end that closed it. Should
    // `ended` run again, it finds no sockets and no entry at the host.
    ended();
}

void RelayLink::ended() {
    // Cleared first, so `send` discards whatever is still meant for this client. `closePeer`
    // changes the map, which is why the loop asks for `begin()` anew each time.
    up_ = false;
    while (!sockets_.empty()) closePeer(sockets_.begin()->first);
    if (Ref<RelayHost> host = host_.lock()) host->linkEnded(Ref(this));
}

void RelayLink::send(const Ref<ByteArray>& packet, bool reliable) {
    Ref<RelayHost> host = host_.lock();
    // With `lose` at 0.25, a draw of 0.1 discards an unreliable packet and a draw of 0.7 lets it
    // pass. Reliable packets skip the draw.
    if (!host || !up_ || (!reliable && Random::random() < host->faults.lose)) return;
    host->later(Ref(this), [wire = wire_, packet, reliable] { wire->send(*packet, reliable); });
}

void RelayLink::received(const Ref<ByteArray>& packet) {
    Ref<RelayHost> host = host_.lock();
    if (!host) return;
    host->later(Ref(this), [this, packet] {
        // The try stands inside the call because, with a delay, it runs from the event loop, where
        // a try around `later` would no longer catch anything.
        try {
            take(static_cast<Say>(packet->readUint8()), *packet);
        } catch (const Error& error) {
            Log::warning(std::string("a broken message of a client was dropped: ") + error.what());
        }
    });
}

void RelayLink::take(Say what, ByteArray& packet) {
    if (!up_) {
        if (what == Say::hello) hello(packet);
        return;
    }
    switch (what) {
    case Say::request: {
        const std::string servlet = packet.readUTF();
        return host_.lock()->onRequest(Ref(this), servlet, decodeObject(packet));
    }
    case Say::takeBroadcasts: takesBroadcasts_ = true; return;
    case Say::leaveBroadcasts: takesBroadcasts_ = false; return;
    case Say::broadcast: return broadcast(packet);
    case Say::broadcastTo: return broadcastTo(packet);
    case Say::listen:
        // A port beyond the sixteenth is ignored without an answer.
        if (ports_.size() < MOST_PORTS) ports_.insert(packet.readUint16());
        return;
    case Say::stopListening: ports_.erase(packet.readUint16()); return;
    case Say::connect: return connectPeer(packet);
    case Say::object: return forward(packet);
    case Say::closed: return closePeer(packet.readUint32());
    default: throw FormatError("unknown kind of message");
    }
}

void RelayLink::hello(ByteArray& packet) {
    if (packet.readUint8() != LinkPacket::VERSION) return drop();
    // Has to come before `send`, which discards packets while the link is down. The welcome is
    // sent before `linkUp`, so that it precedes whatever `onLink` sends to the client.
    up_ = true;
    Ref<ByteArray> welcome = LinkPacket::begin(Say::welcome);
    welcome->writeInt32(toInt32(broadcastId));
    welcome->writeUTF(zAddress);
    send(welcome);
    host_.lock()->linkUp(Ref(this));
}

// The packet holds a 16-bit count, that many ids and then the object, which is left unread for
// `forwardTo`.
void RelayLink::broadcast(ByteArray& packet) {
    std::set<std::string> ids; // each once, however often it is named
    for (int left = packet.readUint16(); left > 0; --left) ids.insert(toText(packet.readInt32()));
    forwardTo(ids, packet);
}
void RelayLink::broadcastTo(ByteArray& packet) {
    std::set<std::string> addresses, ids;
    for (int left = packet.readUint16(); left > 0; --left) addresses.insert(packet.readUTF());
    // Addresses are turned into ids by a walk over the links that are up; an unknown address
    // matches none and is skipped.
    for (const Ref<RelayLink>& link : host_.lock()->links())
        if (addresses.contains(link->zAddress)) ids.insert(link->broadcastId);
    forwardTo(ids, packet);
}

/// The same packet to all, with the sender that this relay knows.
void RelayLink::forwardTo(const std::set<std::string>& ids, ByteArray& object) {
    Ref<ByteArray> forwarded = LinkPacket::begin(Say::broadcast);
    forwarded->writeInt32(toInt32(broadcastId));
    // The object's bytes are copied without being decoded.
    forwarded->writeBytes(object.readSpan(object.bytesAvailable()));
    for (const std::string& id : ids)
        if (Ref<RelayLink> link = host_.lock()->linkOf(id); link && link->takesBroadcasts_) link->send(forwarded);
}

// Clients number the sockets they open with odd numbers and the relay gives the accepting side
// even ones, so the two kinds cannot meet in one map. If A connects with 1 and B gets 2, A stores
// 1 with (B, 2) and B stores 2 with (A, 1).
void RelayLink::connectPeer(ByteArray& packet) {
    const uint32_t number = packet.readUint32();
    const std::string address = packet.readUTF();
    const int port = packet.readUint16();
    for (auto& other : host_.lock()->links()) {
        if (other->zAddress != address || !other->ports_.contains(port)) continue;
        // Leaving the loop here leads to the `closed` answer below, the same one that a caller
        // gets when nobody listens at the address and port.
        if (sockets_.size() >= MOST_SOCKETS || other->sockets_.size() >= MOST_SOCKETS || number % 2 == 0) break;
        const uint32_t theirs = other->lastSocket_ += 2;
        if (!sockets_.emplace(number, PeerSocket{other, theirs}).second) break;
        other->sockets_.emplace(theirs, PeerSocket{Ref(this), number});

        Ref<ByteArray> incoming = numbered(Say::incoming, theirs);
        incoming->writeUTF(zAddress);
        incoming->writeInt16(port);
        other->send(incoming);
        return send(numbered(Say::connected, number));
    }
    send(numbered(Say::closed, number));
}

void RelayLink::forward(ByteArray& packet) {
    auto found = sockets_.find(packet.readUint32());
    // An object for a number that is already closed is dropped quietly, as it may have crossed
    // with the closing.
    if (found == sockets_.end()) return;
    Ref<RelayLink> other = found->second.other.lock();
    if (!other) return;
    Ref<ByteArray> forwarded = numbered(Say::object, found->second.otherNumber);
    forwarded->writeBytes(packet.readSpan(packet.bytesAvailable()));
    other->send(forwarded, false);
}

void RelayLink::closePeer(uint32_t number) {
    auto found = sockets_.find(number);
    if (found == sockets_.end()) return;
    // Copied because the erase destroys the entry, whose contents are still needed to reach the
    // other side.
    const PeerSocket socket = found->second;
    sockets_.erase(found);
    Ref<RelayLink> other = socket.other.lock();
    // The other client is told only if its entry still existed, so a `closed` sent in reply finds
    // nothing and the exchange stops.
    if (other && other->sockets_.erase(socket.otherNumber)) other->send(numbered(Say::closed, socket.otherNumber));
}
