#include "znet/EnetHost.h"

#include "platform/core/Numbers.h"
#include "platform/loop/Clock.h"
#include "platform/services/Settings.h"
#include "znet/EnetWire.h"

#include <enet/time.h>

namespace {

constexpr int64_t TICK_MS = 20;      // ENet repeats lost packets and pings at such times
constexpr uint32_t HELD_UP_MS = 500; // between two looks; whoever spoke meanwhile was not heard
constexpr uint32_t REPEAT_MS = 1000; // a lost packet is repeated at least this often
constexpr int EVENTS_A_TURN = 64;
constexpr uint8_t LANES = 2;
constexpr size_t SEAL_BYTES = 64;
constexpr size_t MOST_QUEUED = 16u << 20;

/// ENet waits twice as long before each repetition: after a few seconds without network it would hardly try any more.
void repeatSoon(ENetPeer* peer, uint32_t now) {
    const ENetListIterator end = enet_list_end(&peer->sentReliableCommands);
    for (auto at = enet_list_begin(&peer->sentReliableCommands); at != end; at = enet_list_next(at)) {
        auto* sent = reinterpret_cast<ENetOutgoingCommand*>(at);
        sent->roundTripTimeout = std::min(sent->roundTripTimeout, REPEAT_MS);
    }
    if (ENET_TIME_GREATER(peer->nextTimeout, now + REPEAT_MS)) peer->nextTimeout = now + REPEAT_MS;
}

} // namespace

EnetHost::EnetHost(const ENetAddress* address, size_t connections)
    : host_(enet_host_create(address, connections, LANES, 0, 0)),
      connections_(connections),
      silence_(toUint32(Settings::number("link.silence", SILENCE_MS))) {
    if (!host_) throw IoError("no UDP socket, or its port is taken");
    host_->maximumPacketSize = Wire::LONGEST_PACKET + SEAL_BYTES;
    host_->maximumWaitingData = 2 * host_->maximumPacketSize;
}

EnetHost::~EnetHost() {
    if (!host_) return;
    for (size_t i = 0; i < host_->peerCount; ++i) enet_peer_disconnect_now(&host_->peers[i], 0);
    enet_host_destroy(host_);
}

std::shared_ptr<EnetHost> EnetHost::listen(int port, const Seal::KeyPair& key,
                                           Function<void(const Ref<Wire>&)> accepted) {
    const ENetAddress address{htonl(INADDR_LOOPBACK), toUint16(port)};
    auto host = std::make_shared<EnetHost>(&address, MOST_CONNECTIONS);
    host->listening_ = true;
    host->key_ = key;
    host->accepted_ = std::move(accepted);
    host->join();
    return host;
}

void EnetHost::stopListening() {
    listening_ = false;
    accepted_ = {};
    if (!host_) return;
    enet_host_flush(host_);
    for (size_t i = 0; i < host_->peerCount; ++i) enet_peer_disconnect_now(&host_->peers[i], 0);
    enet_host_destroy(std::exchange(host_, nullptr));
    EventLoop::current().removeSource(this);
}

void EnetHost::join() { EventLoop::current().addSource(shared_from_this()); }

void EnetHost::ready() {
    auto self = shared_from_this(); // a callback may let go of it
    due_ = Clock::runtimeMs() + TICK_MS;
    ENetEvent event;
    for (int i = 0; host_ && enet_host_service(host_, &event, 0) > 0; ++i) {
        EventLoop::current().guard([&] { handle(event); });
        if (i == EVENTS_A_TURN) return wakeSoon();
    }
    if (host_ && !dropSilent() && !listening_) EventLoop::current().removeSource(this);
}

void EnetHost::handle(ENetEvent& event) {
    if (event.type == ENET_EVENT_TYPE_CONNECT) return opened(event.peer);
    if (event.type == ENET_EVENT_TYPE_DISCONNECT) return lost(event.peer);
    const std::unique_ptr<ENetPacket, void (*)(ENetPacket*)> packet(event.packet, enet_packet_destroy);
    if (Ref<EnetWire> wire = at(event.peer).wire.lock())
        wire->arrived({packet->data, packet->dataLength}, event.channelID);
}

void EnetHost::opened(ENetPeer* peer) {
    // Without this, unreliable packets are thinned out whenever the round trips vary.
    enet_peer_throttle_configure(peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
    // ENet would give up on what was not acknowledged, even if the answer waits in the socket; `dropSilent` knows
    // better.
    enet_peer_timeout(peer, 0, UINT32_MAX, UINT32_MAX);
    if (!listening_) {
        if (Ref<EnetWire> wire = at(peer).wire.lock()) wire->connected();
        return;
    }
    Ref<EnetWire> wire = make<EnetWire>();
    wire->host_ = shared_from_this();
    wire->peer_ = peer;
    at(peer).wire = wire;
    accepted_(wire);
}

void EnetHost::lost(ENetPeer* peer) {
    if (Ref<EnetWire> wire = std::exchange(at(peer).wire, {}).lock()) wire->end();
}

bool EnetHost::dropSilent() {
    const uint32_t now = host_->serviceTime;
    const uint32_t before = std::exchange(heardAt_, now);
    if (ENET_TIME_DIFFERENCE(now, before) > HELD_UP_MS) listeningSince_ = now;
    bool any = false;
    for (size_t i = 0; host_ && i < host_->peerCount; ++i) {
        ENetPeer* peer = &host_->peers[i];
        if (peer->state == ENET_PEER_STATE_DISCONNECTED) continue;
        any = true;
        if (at(peer).wire.identity() && !at(peer).wire.alive()) disconnect(peer); // nobody holds it any more
        if (!peer->lastReceiveTime) continue;
        repeatSoon(peer, now);
        if (ENET_TIME_DIFFERENCE(now, peer->lastReceiveTime) < silence_) continue;
        if (ENET_TIME_DIFFERENCE(now, listeningSince_) < silence_) continue;
        enet_peer_reset(peer);
        EventLoop::current().guard([&] { lost(peer); });
    }
    return any;
}

bool EnetHost::send(ENetPeer* peer, std::span<const uint8_t> bytes, bool reliable) {
    if (!host_) return true; // on its way out
    size_t& queued = at(peer).queuedBytes;
    if (queued + bytes.size() > MOST_QUEUED) return false;
    // A long unreliable packet goes in unreliable parts, else one lost part would hold up the lane.
    const uint32_t flags = reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), flags);
    packet->userData = &queued;
    packet->freeCallback = [](ENetPacket* sent) { *static_cast<size_t*>(sent->userData) -= sent->dataLength; };
    queued += bytes.size();
    if (enet_peer_send(peer, reliable ? 0 : 1, packet) < 0) enet_packet_destroy(packet);
    wakeSoon();
    return true;
}

void EnetHost::disconnect(ENetPeer* peer) {
    if (!host_) return;
    at(peer).wire = {};
    if (peer->state == ENET_PEER_STATE_CONNECTED) enet_peer_disconnect_later(peer, 0);
    else enet_peer_reset(peer);
    wakeSoon();
}
