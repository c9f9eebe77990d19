#pragma once
#include "platform/loop/EventLoop.h"
#include "znet/Seal.h"
#include "znet/Wire.h"

#include <enet/enet.h>

class EnetWire;

/// A UDP socket with the connections on it: many for a relay, one for a client. Leaves the loop by itself when it
/// neither listens nor has a connection left.
class EnetHost : public LoopSource, public std::enable_shared_from_this<EnetHost> {
public:
    static constexpr size_t MOST_CONNECTIONS = 1024;
    /// After so long without a word a connection has ended; the setting "link.silence" says otherwise for later hosts.
    /// Either end may be held up for a while, and nothing opens a connection of the lobby again.
    static constexpr uint32_t SILENCE_MS = 20'000;

    /// A sealed wire to a relay. The settings name the key that it must prove.
    static Ref<Wire> connect(const std::string& host, int port);

    /// Gives every new connection of this machine to `accepted`. Throws `IoError` when the port is taken; 0 takes any.
    static std::shared_ptr<EnetHost> listen(int port, const Seal::KeyPair& key,
                                            Function<void(const Ref<Wire>&)> accepted);
    int port() const { return host_->address.port; }
    void stopListening(); // ends all connections, and frees the port at once

    EnetHost(const ENetAddress* address, size_t connections);
    ~EnetHost() override;
    int fileDescriptor() const override { return host_ ? host_->socket : -1; }
    int64_t nextDue() const override { return due_; }
    void ready() override;

private:
    friend class EnetWire;
    struct Connection {
        WeakRef<EnetWire> wire;
        size_t queuedBytes = 0; // given to ENet, not yet out of its hands
    };

    void join(); // the loop
    void handle(ENetEvent& event);
    void opened(ENetPeer* peer);
    void lost(ENetPeer* peer);
    bool dropSilent(); // true while a connection is left
    bool send(ENetPeer* peer, std::span<const uint8_t> bytes, bool reliable);
    void disconnect(ENetPeer* peer);
    void wakeSoon() { due_ = 0; }
    Connection& at(const ENetPeer* peer) { return connections_[static_cast<size_t>(peer - host_->peers)]; }

    ENetHost* host_;
    std::vector<Connection> connections_; // by place of the peer
    int64_t due_ = 0;
    uint32_t heardAt_ = 0, listeningSince_ = 0; // on ENet's clock
    const uint32_t silence_;                    // ms
    bool listening_ = false;
    Seal::KeyPair key_{};
    Function<void(const Ref<Wire>&)> accepted_;
};
