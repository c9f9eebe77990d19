#pragma once
#include "platform/loop/EventDispatcher.h"
#include "znet/ZNetEvents.h"

class ZDatagramServerSocket;
class ZDatagramSocket;

/// One link to a relay server, from `ZNetSocketManagerFactory`. Events, each with the link as `target`: "complete",
/// "close", "notify", "broadcast", always on later turns.
///
/// Messages are any `Value`: objects travel under their alias and are read with the aliases of the other end.
class IZNetSocketManager : public EventDispatcher {
public:
    static constexpr std::string_view COMPLETE = ZNetSocketManagerInitEvent::COMPLETE;
    static constexpr std::string_view CLOSE = ZNetSocketManagerCloseEvent::CLOSE;
    static constexpr std::string_view NOTIFY = ZNetSocketManagerServerNotificationEvent::NOTIFY;
    static constexpr std::string_view BROADCAST = ZNetSocketManagerBroadcastEvent::BROADCAST;

    static constexpr std::string_view HTTP_SEPARATOR = "\r\n";

    /// Up to `tries` attempts of `timeoutMs` each, `retryDelayMs` apart, then exactly one "complete". The address is
    /// scheme, host and port; the scheme is only a label. A link that never came up raises no "close".
    virtual void init(const std::string& address, const std::string& service, int tries = 3, int timeoutMs = 10000,
                      int retryDelayMs = 6000) = 0;
    virtual bool isInitialized() const = 0;
    virtual std::string getLocalZAddress() const = 0; // the link's peer address; "" until it is up
    virtual std::string getBroadcastID() const = 0;   // decimal digits; "" until it is up
    virtual void close() = 0;                         // raises nothing here, "close" at the other end

    /// The request is "http://0/" and the servlet's name. Arrives once, in order with the link's other reliable
    /// messages; on a link that is not up it is dropped.
    virtual void notifyServer(const std::string& request, const Value& message) = 0;
    /// May be lost, never doubled, and waits for no other message.
    virtual void notifyServerUnreliable(const std::string& request, const Value& message) = 0;

    /// "broadcast" messages of other clients come while at least one address is added.
    virtual void addBroadcastStratus(const std::string& address) = 0;
    virtual void removeBroadcastStratus(const std::string& address) = 0;
    virtual bool hasBroadcastStratus(const std::string& address) const = 0;
    virtual std::vector<std::string> listBroadcastStratus() const = 0;
    virtual void broadcastByBroadcastID(const Value& message, const std::vector<std::string>& ids) = 0;
    virtual void broadcastByZAddress(const Value& message, const std::vector<std::string>& zAddresses) = 0;

    virtual Ref<ZDatagramServerSocket> createZDatagramServerSocket(bool flag = false) = 0;
    virtual Ref<ZDatagramSocket> createZDatagramSocket(bool flag = false) = 0;
};
