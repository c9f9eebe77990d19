#pragma once
#include "platform/core/Function.h"
#include "platform/core/Value.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <unordered_set>

class EnetHost;
class RelayHost;
class ScriptedNet;
class Wire;
enum class Say : uint8_t;

/// A client's link, seen from the relay.
class RelayLink : public Object {
public:
    RelayLink(const Ref<RelayHost>& host, const Ref<Wire>& wire);

    const std::string broadcastId; // decimal digits of a positive int32, one for all relays of the worker
    const std::string zAddress;    // the client's peer address

    void notify(const Value& message, bool reliable = true);
    void drop(); // the client hears a "close"
    bool isUp() const { return up_; }

private:
    friend class RelayHost;
    struct PeerSocket {
        WeakRef<RelayLink> other;
        uint32_t otherNumber;
    };

    void send(const Ref<ByteArray>& packet, bool reliable = true);
    void received(const Ref<ByteArray>& packet);
    void take(Say what, ByteArray& packet);
    void hello(ByteArray& packet);
    void broadcast(ByteArray& packet);
    void broadcastTo(ByteArray& packet);
    void forwardTo(const std::set<std::string>& ids, ByteArray& object);
    void connectPeer(ByteArray& packet);
    void forward(ByteArray& packet);
    void closePeer(uint32_t number);
    void ended();

    WeakRef<RelayHost> host_;
    Ref<Wire> wire_;
    bool up_ = false, takesBroadcasts_ = false;
    std::set<int> ports_;                    // where peer sockets may connect
    std::map<uint32_t, PeerSocket> sockets_; // by this client's number
    uint32_t lastSocket_ = 0;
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
    /// On this machine only. Port 0 takes any free one. Gives back the port; throws `IoError` when it is taken.
    int listen(int port = 0);
    /// On a scripted net instead, under this host and port.
    void listen(const Ref<ScriptedNet>& net, const std::string& address);
    void dispose(); // ends all links and frees the port
    /// What clients may be told to ask for, by the setting "relay.key.HOST". One for all relays of the worker.
    static std::string publicKey();

    Function<void(const Ref<RelayLink>&)> onLink;
    Function<void(const Ref<RelayLink>&, const std::string& servlet, const Value& message)> onRequest;
    Function<void(const Ref<RelayLink>&)> onClosed;

    Ref<RelayLink> linkOf(const std::string& broadcastId) const; // empty when there is none
    std::vector<Ref<RelayLink>> links() const;

    RelayFaults faults;

private:
    friend class RelayLink;
    void accepted(const Ref<Wire>& wire);
    void linkUp(const Ref<RelayLink>& link);
    void linkEnded(const Ref<RelayLink>& link);
    void later(const Ref<Object>& receiver, const Function<void()>& call) const; // after the delay

    std::shared_ptr<EnetHost> socket_;
    Ref<ScriptedNet> net_;
    std::string address_;                         // on that net
    std::unordered_set<Ref<RelayLink>> halfOpen_; // have not said hello
    std::map<std::string, Ref<RelayLink>> links_; // by broadcast id
};
