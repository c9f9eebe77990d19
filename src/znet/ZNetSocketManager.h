/*
 * Declares the client's end of a link to a relay. The messages travel over a `Wire` that the
 * `Dial` given to the constructor supplies, so the same class runs over real sockets and over a
 * scripted net. The getters answer at once from stored fields and do not ask the relay.
 */
#pragma once
#include "platform/loop/EventLoop.h"
#include "znet/IZNetSocketManager.h"
#include "znet/LinkPacket.h"
#include "znet/Wire.h"

class PeerSockets;

/// A link over whatever wire it is given.
class ZNetSocketManager : public IZNetSocketManager {
public:
    using Dial = Function<Ref<Wire>(const std::string& host, int port)>;
    explicit ZNetSocketManager(Dial dial);

    void init(const std::string& address, const std::string& service, int tries, int timeoutMs,
              int retryDelayMs) override;
    bool isInitialized() const override { return up_; }
    // Does not look at `up_`: the string is empty until a value has been stored.
    std::string getLocalZAddress() const override { return zAddress_; }
    std::string getBroadcastID() const override { return broadcastId_; }
    void close() override;

    void notifyServer(const std::string& request, const Value& message) override;
    void notifyServerUnreliable(const std::string& request, const Value& message) override;
    void addBroadcastStratus(const std::string& address) override;
    void removeBroadcastStratus(const std::string& address) override;
    bool hasBroadcastStratus(const std::string& address) const override;
    // Hands out a copy, so a caller may add or remove addresses while it walks the list.
    std::vector<std::string> listBroadcastStratus() const override { return broadcasts_; }
    void broadcastByBroadcastID(const Value& message, const std::vector<std::string>& ids) override;
    void broadcastByZAddress(const Value& message, const std::vector<std::string>& zAddresses) override;

    Ref<ZDatagramServerSocket> createZDatagramServerSocket(bool) override;
    Ref<ZDatagramSocket> createZDatagramSocket(bool) override;

private:
    void tryOnce();
    void hello();
    void tryFailed(bool ended = false); // it didn't just last too long
    void dropWire();

    void post(const std::string& request, const Value& message, bool reliable);
    void send(const Ref<ByteArray>& packet, bool reliable);
    void received(const Ref<ByteArray>& packet);
    void take(Say what, ByteArray& packet);
    void ended();

    Dial dial_;
    Ref<Wire> wire_;
    std::string host_, service_;
    int port_ = 0, triesLeft_ = 0, timeoutMs_ = 0, retryDelayMs_ = 0;
    // One id serves both uses. Overwriting it while a timer is still pending would lose the handle
    // by which that timer can be cancelled.
    CallId alarm_ = 0; // the end of a try, or the next one
    bool up_ = false;
    std::vector<std::string> broadcasts_; // where they were asked for
    std::string zAddress_, broadcastId_;
    Ref<PeerSockets> sockets_;
};
