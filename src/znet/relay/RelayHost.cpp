/*
 * Takes in wires from a real socket or a scripted net and keeps their links: half-open ones in a
 * set, greeted ones by broadcast id. The links drive the moves themselves by calling `linkUp` and
 * `linkEnded`, from which `onLink` and `onClosed` are raised.
 */
#include "znet/relay/RelayHost.h"

#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Random.h"
#include "znet/EnetHost.h"
#include "znet/relay/ScriptedNet.h"

namespace {

constexpr int64_t HELLO_MS = 3000; // so long may a link stay half-open
constexpr size_t MOST_HALF_OPEN = 128;

struct Identity {
    Seal::KeyPair key = Seal::KeyPair::fresh();
};

} // namespace

int RelayHost::listen(int port) {
    socket_ = EnetHost::listen(port, perWorker<Identity>().key, bind(this, &RelayHost::accepted));
    return socket_->port();
}

void RelayHost::listen(const Ref<ScriptedNet>& net, const std::string& address) {
    net_ = net;
    address_ = address;
    net->listen(address, bind(this, &RelayHost::accepted));
}

std::string RelayHost::publicKey() { return Seal::toHex(perWorker<Identity>().key.open); }

void RelayHost::dispose() {
    // The map is emptied before the loop because `drop` comes back through `linkEnded`, which
    // erases from `links_`. It finds nothing there, so `onClosed` stays silent here.
    for (auto& [id, link] : std::exchange(links_, {})) link->drop();
    halfOpen_.clear();
    if (socket_) std::exchange(socket_, {})->stopListening();
    if (net_) std::exchange(net_, {})->stopListening(address_);
}

void RelayHost::accepted(const Ref<Wire>& wire) {
    if (faults.refuse > 0 || halfOpen_.size() >= MOST_HALF_OPEN) {
        // With `refuse` at 2, two wires are closed and the third is let in. The maximum keeps the
        // count at 0 when the half-open limit was the reason.
        faults.refuse = std::max(faults.refuse - 1, 0);
        return wire->close();
    }
    Ref<RelayLink> link = make<RelayLink>(Ref(this), wire);
    halfOpen_.insert(link);
    EventLoop::current().after(HELLO_MS, guarded(link, [link = link.get()] {
                                   if (!link->isUp()) link->drop();
                               }));
}

void RelayHost::linkUp(const Ref<RelayLink>& link) {
    halfOpen_.erase(link);
    // Stored before `onLink`, so the callback can already find the link by its id.
    links_[link->broadcastId] = link;
    onLink(link);
}

void RelayHost::linkEnded(const Ref<RelayLink>& link) {
    halfOpen_.erase(link);
    // The erase count keeps `onClosed` from being raised for a link that never said hello, or
    // twice for the same one.
    if (links_.erase(link->broadcastId)) onClosed(link);
}

Ref<RelayLink> RelayHost::linkOf(const std::string& broadcastId) const {
    auto found = links_.find(broadcastId);
    return found == links_.end() ? Ref<RelayLink>() : found->second;
}

std::vector<Ref<RelayLink>> RelayHost::links() const {
    std::vector<Ref<RelayLink>> all;
    for (auto& [id, link] : links_) all.push_back(link);
    return all;
}

void RelayHost::later(const Ref<Object>& receiver, const Function<void()>& call) const {
    if (faults.delayMs <= 0) return call();
    EventLoop::current().after(faults.delayMs, guarded(receiver, [call] { call(); }));
}
