#pragma once
#include "platform/core/Function.h"
#include "platform/core/Value.h"

#include <map>
#include <memory>
#include <string>

class LinkFrame;
class RelayHost;
class ScriptedNet;
class Wire;

/// A client's link, seen from the relay.
class RelayLink : public Object {
public:
    RelayLink(RelayHost& host, const Ref<Wire>& wire);

    const std::string broadcastId; // decimal digits of a positive int32, one for all relays of the worker
    const std::string zAddress;

    void notify(const Value& message, bool reliable = true);
    void drop(); // the client's end hears a "close"
    bool isUp() const { return up_; }

    Value data; // for the relay's owner

private:
    friend class RelayHost;
    void received(const Ref<ByteArray>& packet);
    void closed();

    WeakRef<RelayHost> host_;
    Ref<Wire> wire_;
    bool up_ = false, wantsBroadcasts_ = false;
    struct Peers;
    std::shared_ptr<Peers> peers_; // its ends of peer sockets
};

/// What goes wrong on demand.
struct RelayFaults {
    int refuse = 0;  // so many of the next links
    int delayMs = 0; // each way
    double lose = 0; // share of the messages that may be lost
};

/// A relay server's end of the links: accepts them, hands over requests, forwards broadcasts and peer sockets.
class RelayHost : public Object {
public:
    RelayHost();
    ~RelayHost() override;

    /// Port 0 takes any free one. Gives back the port; throws `IoError` when it is taken.
    int listen(int port = 0);
    /// On a scripted net instead, under this host and port.
    void listen(ScriptedNet& net, const std::string& address);
    void close();

    Function<void(const Ref<RelayLink>&)> onLink;
    Function<void(const Ref<RelayLink>&, const std::string& servlet, const Value& message)> onRequest;
    Function<void(const Ref<RelayLink>&)> onClosed;

    std::vector<Ref<RelayLink>> links() const;
    Ref<RelayLink> linkOf(const std::string& broadcastId) const;

    RelayFaults faults;

private:
    friend class RelayLink;
    struct State;
    std::shared_ptr<State> state_;
};
