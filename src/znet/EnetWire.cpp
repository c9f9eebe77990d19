/*
 * Carries the packets of one link over ENet, at the client's end and at the relay's. A client's
 * wire looks up the host name, connects, sends a greeting and waits for the answer; the relay's
 * wire waits in `connecting` for that greeting. From `sealed` on, `send` and `arrived` pass
 * packets through `seal_`. `state_` decides how arriving bytes are read, and `over` is final.
 */
#include "znet/EnetWire.h"

#include "platform/core/Log.h"
#include "platform/core/Numbers.h"
#include "platform/services/Settings.h"

#include <netdb.h>
#include <netinet/in.h>

namespace {

/// On another thread; ENet speaks IPv4 only.
std::optional<ENetAddress> resolve(const std::string& host, int port) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_DGRAM;
    if (host.empty() || port <= 0 || port > UINT16_MAX) return {};
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &found) != 0) return {};
    // `s_addr` is already in network byte order, as ENet wants its host; the port stays in the
    // machine's order.
    const ENetAddress address{reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr.s_addr, toUint16(port)};
    freeaddrinfo(found);
    return address;
}

bool isThisMachine(const ENetAddress& address) { return ntohl(address.host) >> 24 == IN_LOOPBACKNET; }

} // namespace

Ref<Wire> EnetHost::connect(const std::string& host, int port) {
    Ref<EnetWire> wire = make<EnetWire>();
    // Carries the result from the lookup to the step after it; still empty, it tells `connectTo`
    // that the lookup failed.
    auto address = std::make_shared<std::optional<ENetAddress>>();
    runAside([=] { *address = resolve(host, port); },
             guarded(wire, [wire = wire.get(), address, host] { wire->connectTo(*address, host); }));
    return wire;
}

void EnetWire::connectTo(std::optional<ENetAddress> address, const std::string& name) {
    // `close` may have come while the name was looked up.
    if (state_ == State::over) return;
    if (!address) return end();
    name_ = name;
    host_ = std::make_shared<EnetHost>(nullptr, 1);
    peer_ = enet_host_connect(host_->host_, &*address, 2, 0);
    host_->at(peer_).wire = Ref(this);
    host_->join();
}

// The greeting goes straight to the host, unsealed, since both ends lack keys until the answer.
void EnetWire::connected() {
    const Seal::Bytes greeting = seal_.greet();
    state_ = State::greeted;
    host_->send(peer_, greeting, true);
}

void EnetWire::send(const ByteArray& packet, bool reliable) {
    if (state_ != State::sealed) return;
    if (packet.length() > LONGEST_PACKET) return Log::warning("a message is too long for its link, and was dropped");
    // Reliable and unreliable packets count in lanes of their own, so a lost or late unreliable
    // one can't make a reliable one look repeated.
    if (host_->send(peer_, seal_.seal(packet.view(), reliable ? 0 : 1), reliable)) return;
    Log::warning("a link takes no more data, and was ended");
    host_->disconnect(peer_);
    // Ends on a later turn, since a `Wire` must not call back inside a call. If `close` comes
    // first, `end` finds `over` and stays silent.
    EventLoop::current().post(bind(this, &EnetWire::end));
}

void EnetWire::close() {
    if (std::exchange(state_, State::over) == State::over) return;
    // There is no peer yet while the name is being looked up.
    if (peer_) host_->disconnect(peer_);
    host_ = {};
}

void EnetWire::end() {
    if (std::exchange(state_, State::over) == State::over) return;
    host_ = {};
    ended();
}

void EnetWire::arrived(std::span<const uint8_t> bytes, uint8_t lane) {
    // The client leaves `connecting` before it greets, so this branch serves the relay's end.
    if (state_ == State::connecting) return answerGreeting(bytes);
    if (state_ == State::greeted) return takeAnswer(bytes);
    if (state_ == State::over) return;
    if (auto packet = seal_.open(bytes, lane)) received(make<ByteArray>(std::move(*packet)));
    else Log::warning("a packet with a broken seal was dropped");
}

void EnetWire::answerGreeting(std::span<const uint8_t> greeting) {
    auto answer = seal_.answer(greeting, host_->key_);
    if (!answer) return close();
    host_->send(peer_, *answer, true);
    // The answer itself had to go out unsealed: the client can't make the keys without it.
    state_ = State::sealed;
}

void EnetWire::takeAnswer(std::span<const uint8_t> answer) {
    const auto key = seal_.finish(answer);
    // A broken answer and an untrusted key end alike, before `opened` could let the caller send
    // anything.
    if (key && trusts(*key)) {
        state_ = State::sealed;
        return opened();
    }
    Log::error("the relay at " + name_ + " does not prove the key that is set for it");
    host_->disconnect(peer_);
    end();
}

bool EnetWire::trusts(const Seal::Key& key) const {
    // A set key must match. A setting that isn't 64 hex digits reads as none, which equals no key,
    // so the link is refused. Without a setting, just a relay on this machine is accepted.
    if (auto wanted = Settings::text("relay.key." + name_)) return Seal::fromHex(*wanted) == key;
    return isThisMachine(peer_->address);
}
