#pragma once
#include "platform/loop/EventLoop.h"
#include "platform/scene/Vector3.h"
#include "znet/relay/RelayHost.h"

#include <set>

namespace qm::sample {

/// Passes messages between the clients in a battle: status units (a player's position, view and the like) and remote
/// calls. Each client gets the messages of the players in its peer list, in batches.
class BroadcastRelay : public Object {
public:
    static constexpr int64_t BATCH_MS = 50;

    BroadcastRelay();
    void dispose();
    const Ref<RelayHost>& host() const { return host_; }

    /// `id`: the player's id on the main relay. `view`: direction of his view, of length 1.
    Function<void(int32_t id, const Vector3& place, const Vector3& view)> onMoved;
    void send(int32_t id, const Ref<ByteArray>& message); // to the player with this id, if he has joined

    // --- Orders to one client, or all of them --------------------------------------------------------------------
    void quit(const Ref<RelayLink>& link); // tells the client that it was dropped, and has to join again
    void pullBack(const Ref<RelayLink>& link, double x, double y, double z);
    void refuseJoins(int count) { refusals_ = count; }

private:
    struct Client {
        int32_t id = 0; // the player's id on the main relay, as in status units and peer lists
        std::set<int32_t> peers;
        std::vector<Ref<ByteArray>> waiting;
    };

    void requested(const Ref<RelayLink>& link, const std::string& servlet, const Value& message);
    void join(const Ref<RelayLink>& link, ByteArray& request);
    void changePeers(const Ref<RelayLink>& link, ByteArray& request);
    void transfer(const Ref<RelayLink>& link, const Ref<ByteArray>& envelope);
    void closed(const Ref<RelayLink>& link) { clients_.erase(link->broadcastId); }
    void sendBatches();

    Ref<RelayHost> host_ = make<RelayHost>();
    std::map<std::string, Client> clients_; // clients that have joined, by broadcast id on this relay
    int refusals_ = 0;
    CallId batches_ = 0;
};

} // namespace qm::sample
