/*
 * Runs many numbered connections between clients over one relay link. Users hold the sockets,
 * which reach `PeerSockets` through a `WeakRef` and do nothing or raise "ioError" once it is gone.
 * `PeerSockets` maps connection numbers to sockets and ports to servers, writes the packets that
 * open, feed and close them, and turns the relay's packets into events. A socket is in use while
 * its number is in `sockets_`; `open_` is set later, when the other side has taken it.
 */
#include "znet/PeerSockets.h"

#include "platform/data/ObjectCodec.h"
#include "platform/loop/EventLoop.h"

namespace {
Ref<ByteArray> numbered(Say what, uint32_t number) {
    Ref<ByteArray> packet = LinkPacket::begin(what);
    packet->writeUint32(number);
    return packet;
}
Ref<ByteArray> forPort(Say what, int port) {
    Ref<ByteArray> packet = LinkPacket::begin(what);
    packet->writeInt16(port);
    return packet;
}
} // namespace

// --- The sockets as their users see them -------------------------------------------------------------------------

ZDatagramSocket::ZDatagramSocket(const Ref<PeerSockets>& link) : link_(link) {}

void ZDatagramSocket::connect(const std::string& zAddress, int port) {
    // Gives up the former number first, so late packets for it no longer find this socket.
    close();
    remote_ = zAddress;
    if (Ref<PeerSockets> link = link_.lock()) return link->connect(Ref(this), port);
    // On a later turn, so the caller can still add its listener after `connect`.
    EventLoop::current().post(guarded(this, [this] { dispatchEvent(IO_ERROR); }));
}

void ZDatagramSocket::send(const Value& object) {
    Ref<PeerSockets> link = link_.lock();
    if (link && open_) link->send(LinkPacket::with(numbered(Say::object, number_), object), false);
}

void ZDatagramSocket::close() {
    if (Ref<PeerSockets> link = link_.lock(); link && number_) link->close(*this);
}

ZDatagramServerSocket::ZDatagramServerSocket(const Ref<PeerSockets>& link) : link_(link) {}

void ZDatagramServerSocket::listen() {
    if (Ref<PeerSockets> link = link_.lock()) link->listen(Ref(this));
}

Ref<ZDatagramSocket> ZDatagramServerSocket::accept() {
    while (!waiting_.empty()) {
        Ref<ZDatagramSocket> socket = std::move(waiting_.front());
        waiting_.pop_front();
        // One that was closed while it waited is skipped: with a closed and an open one queued,
        // the first call gives the open one.
        if (socket->open_) return socket;
    }
    return {};
}

void ZDatagramServerSocket::close() {
    if (Ref<PeerSockets> link = link_.lock()) link->stopListening(*this);
}

// --- Behind them -------------------------------------------------------------------------------------------------

void PeerSockets::listen(const Ref<ZDatagramServerSocket>& server) {
    servers_[server->port_] = server;
    send(forPort(Say::listen, server->port_), true);
}

void PeerSockets::stopListening(const ZDatagramServerSocket& server) {
    auto found = servers_.find(server.port_);
    // A later `listen` may have given the port to another server, which must keep it.
    if (found == servers_.end() || found->second.get() != &server) return;
    send(forPort(Say::stopListening, server.port_), true);
    servers_.erase(found);
}

void PeerSockets::connect(const Ref<ZDatagramSocket>& socket, int port) {
    // Starts at 1 and steps by 2, giving 3, 5, 7: odd numbers, which can't meet the relay's even
    // ones.
    socket->number_ = last_ += 2;
    sockets_[socket->number_] = socket;
    Ref<ByteArray> packet = numbered(Say::connect, socket->number_);
    packet->writeUTF(socket->remote_);
    packet->writeInt16(port);
    send(packet, true);
}

void PeerSockets::close(ZDatagramSocket& socket) {
    const uint32_t number = std::exchange(socket.number_, 0);
    socket.open_ = false;
    // Tells the other side just when the number was still known here.
    if (sockets_.erase(number)) send(numbered(Say::closed, number), true);
}

void PeerSockets::take(Say what, ByteArray& packet) {
    const uint32_t number = packet.readUint32();
    if (what == Say::incoming) return incoming(number, packet);
    auto found = sockets_.find(number);
    if (found == sockets_.end()) return; // closed here meanwhile
    // Keeps the socket alive when its map entry is erased below.
    Ref<ZDatagramSocket> socket = found->second;
    if (what == Say::connected) {
        socket->open_ = true;
        socket->dispatchEvent(ZDatagramSocket::SUCCESS);
    } else if (what == Say::closed) {
        sockets_.erase(found);
        ended(socket);
    } else if (socket->open_) {
        LinkPacket::checkPeersObject(packet);
        socket->dispatchEvent(make<ZDatagramSocketDataEvent>(decodeObject(packet), socket));
    }
}

void PeerSockets::incoming(uint32_t number, ByteArray& packet) {
    const std::string from = packet.readUTF();
    const int port = packet.readUint16();
    Ref<ZDatagramSocket> socket = make<ZDatagramSocket>(Ref(this));
    socket->remote_ = from;
    socket->number_ = number;
    socket->open_ = true;
    sockets_[number] = socket;
    auto server = servers_.find(port);
    // The socket is already in `sockets_`, so that `close` finds its number and sends `closed`,
    // the refusal the other side waits for.
    if (server == servers_.end()) return socket->close();
    // A handler may stop the server and erase its map entry; this reference keeps it alive through
    // the event. The socket is queued first, so that the handler can `accept` it.
    Ref<ZDatagramServerSocket> listening = server->second;
    listening->waiting_.push_back(socket);
    listening->dispatchEvent(ZDatagramServerSocket::CONNECT);
}

void PeerSockets::ended(const Ref<ZDatagramSocket>& socket) {
    socket->number_ = 0;
    // A connection that never opened failed, and one that did was closed.
    const bool wasOpen = std::exchange(socket->open_, false);
    socket->dispatchEvent(wasOpen ? ZDatagramSocket::CLOSE : ZDatagramSocket::IO_ERROR);
}

void PeerSockets::linkEnded() {
    servers_.clear();
    // Empties the map before the events, so handlers that connect or close don't change what is
    // being walked.
    for (auto& [number, socket] : std::exchange(sockets_, {})) ended(socket);
}
