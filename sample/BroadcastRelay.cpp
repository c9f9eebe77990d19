/*
 * Relays battle traffic between clients that have joined, collecting it per receiver and sending
 * it on a timer. A client's request arrives as bytes: "J" registers it with its id and peer list,
 * "C" replaces that list, and "T" posts an envelope. An envelope is checked, reported through
 * onMoved if it holds a status, and queued for the clients whose peer list names the sender. The
 * timer empties the queues in batches. The clients_ map ties these steps together, so traffic from
 * a link that hasn't joined is dropped.
 */
#include "sample/BroadcastRelay.h"

#include "platform/core/Log.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"
#include "zgamenet/zgame/executor/io/StatusUnitEnvelope.h"

namespace qm::sample {

namespace {

constexpr int32_t JOINED = 0, JOIN_AGAIN = 1;
constexpr int32_t UNIT_BATCH = 1;
// The count goes out as a signed byte, whose largest value is 127.
constexpr size_t ITEMS_A_BATCH = 127;

Value order(std::string_view alias, std::initializer_list<std::pair<std::string_view, Value>> members = {}) {
    Value message = Value::record(members);
    message.setTypeName(alias);
    return message;
}

std::set<int32_t> readIds(ByteArray& bytes) {
    std::set<int32_t> ids;
    // One byte gives the count, so a list holds at most 255 ids; duplicates collapse in the set.
    for (int left = bytes.readUint8(); left > 0; --left) ids.insert(bytes.readInt32());
    return ids;
}

/// Returns the item in an envelope: a player's status or a remote call. Throws if any bytes follow the item, because
/// clients would read them as another item, whose sender nobody has checked.
StatusUnitEnvelope read(const ByteArray& envelope) {
    Ref<ByteArray> batch = make<ByteArray>();
    // The leading 1 is the item count, which turns the bare envelope into a batch of one that
    // readBatch accepts.
    batch->writeInt8(1);
    batch->writeBytes(envelope);
    // Writing left the position at the end, and reading has to start at the count.
    batch->setPosition(0);
    const std::vector<StatusUnitEnvelope> items = StatusUnitEnvelope::readBatch(*batch);
    if (items.empty() || batch->bytesAvailable() > 0) throw FormatError("not one whole envelope");
    return items[0];
}

Vector3 placeIn(const StatusUnit& unit) {
    const auto axis = [&](int state) { return unit.executorStatus(state).toNumber(); };
    return {axis(StatusUnit::CHAPOSX), axis(StatusUnit::CHAPOSY), axis(StatusUnit::CHAPOSZ)};
}

Vector3 viewIn(const StatusUnit& unit) {
    // A stored angle of -pi/2 becomes pitch 0. With heading 0 the view is then (0, -1, 0).
    const double pitch = unit.executorStatus(StatusUnit::CHAROTX).toNumber() + std::numbers::pi / 2; // 0: level
    const double heading = unit.executorStatus(StatusUnit::CHAROTZ).toNumber();
    return {std::sin(heading) * std::cos(pitch), -std::cos(heading) * std::cos(pitch), std::sin(pitch)};
}

} // namespace

BroadcastRelay::BroadcastRelay() {
    host_->onRequest = bind(this, &BroadcastRelay::requested);
    host_->onClosed = bind(this, &BroadcastRelay::closed);
    batches_ = EventLoop::current().every(BATCH_MS, bind(this, &BroadcastRelay::sendBatches));
}

void BroadcastRelay::dispose() {
    // The timer would otherwise go on sending through a disposed host.
    EventLoop::current().cancel(batches_);
    host_->dispose();
}

void BroadcastRelay::requested(const Ref<RelayLink>& link, const std::string& servlet, const Value& message) {
    Ref<ByteArray> bytes = message.bytes();
    if (!bytes) throw FormatError("a broadcast relay takes bytes only");
    if (servlet == "J") join(link, *bytes);
    else if (servlet == "C") changePeers(link, *bytes);
    else if (servlet == "T") transfer(link, bytes);
    else Log::info("no answer to " + servlet);
}

void BroadcastRelay::join(const Ref<RelayLink>& link, ByteArray& request) {
    if (refusals_ > 0) {
        --refusals_;
        return link->notify(order("s.JoinRe", {{"rlt", JOIN_AGAIN}}));
    }
    Client client;
    client.id = request.readInt32();
    request.readUint8(); // skips the kind of battle
    const uint32_t relays = request.readUint8();
    // Six bytes per relay: two relays make 12 bytes to pass over before the peer list starts.
    request.readSpan(relays * 6); // skips the port of each relay, and this client's id there
    client.peers = readIds(request);
    // Joining again on the same link replaces the entry, and with it the old peers and any
    // messages still waiting.
    clients_[link->broadcastId] = client;
    link->notify(order("s.JoinRe", {{"rlt", JOINED}}));
}

void BroadcastRelay::changePeers(const Ref<RelayLink>& link, ByteArray& request) {
    // The value is unused, but reading it moves the position on to the list.
    request.readInt16(); // skips the number of this change to the peer list
    auto client = clients_.find(link->broadcastId);
    if (client != clients_.end()) client->second.peers = readIds(request);
}

void BroadcastRelay::transfer(const Ref<RelayLink>& link, const Ref<ByteArray>& envelope) {
    auto poster = clients_.find(link->broadcastId);
    if (poster == clients_.end()) return;
    const StatusUnitEnvelope item = read(*envelope);
    // A remote call carries its sender's id itself; a status has it in the envelope. Either must
    // equal the id given on joining.
    const int32_t sender = item.rpc ? item.rpc->bid : item.bid;
    if (sender != poster->second.id) return Log::warning("an envelope in another player's name was dropped");
    if (item.su && onMoved) onMoved(sender, placeIn(*item.su), viewIn(*item.su));
    // The receivers share one envelope object, so it mustn't be changed once queued. The sender
    // gets his own message back only if his peer list names him.
    for (auto& [id, client] : clients_)
        if (client.peers.contains(sender)) client.waiting.push_back(envelope);
}

void BroadcastRelay::send(int32_t id, const Ref<ByteArray>& message) {
    for (auto& [link, client] : clients_)
        if (client.id == id) host_->linkOf(link)->notify(message);
}

void BroadcastRelay::sendBatches() {
    for (auto& [id, client] : clients_) {
        // Taking the whole queue leaves an empty one for the next tick. With 300 messages the loop
        // sends batches of 127, 127 and 46.
        const auto waiting = std::exchange(client.waiting, {});
        for (size_t first = 0; first < waiting.size(); first += ITEMS_A_BATCH) {
            const size_t count = std::min(ITEMS_A_BATCH, waiting.size() - first);
            Ref<ByteArray> batch = make<ByteArray>();
            batch->writeInt8(UNIT_BATCH);
            batch->writeInt8(static_cast<int32_t>(count));
            for (size_t i = 0; i < count; ++i) batch->writeBytes(*waiting[first + i]);
            host_->linkOf(id)->notify(batch);
        }
    }
}

void BroadcastRelay::quit(const Ref<RelayLink>& link) {
    clients_.erase(link->broadcastId);
    link->notify(order("s.Quit"));
}

void BroadcastRelay::pullBack(const Ref<RelayLink>& link, double x, double y, double z) {
    link->notify(order("s.Pull", {{"x", x}, {"y", y}, {"z", z}}));
}

} // namespace qm::sample
