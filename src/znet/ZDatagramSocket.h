#pragma once
#include "platform/loop/EventDispatcher.h"
#include "znet/ZNetEvents.h"

#include <deque>

class PeerSockets;

/// Objects there and back between two clients of one relay, which forwards them and names their sender; some may be
/// lost. Ends with the link that it was made on. Events: "success", "data", "close" (by the other end), "ioError".
class ZDatagramSocket : public EventDispatcher {
public:
    static constexpr std::string_view SUCCESS = "success";
    static constexpr std::string_view DATA = ZDatagramSocketDataEvent::DATA;
    static constexpr std::string_view CLOSE = "close";
    static constexpr std::string_view IO_ERROR = "ioError";

    explicit ZDatagramSocket(const Ref<PeerSockets>& link);

    void connect(const std::string& zAddress, int port); // nobody listening there is an "ioError"
    void send(const Value& object);                      // without connection it is dropped
    void close();                                        // raises nothing here
    const std::string& getRemoteZAddress() const { return remote_; }

private:
    friend class PeerSockets;
    friend class ZDatagramServerSocket;
    WeakRef<PeerSockets> link_;
    std::string remote_;
    uint32_t number_ = 0; // of the connection, on this link; 0: none
    bool open_ = false;
};

/// Takes connections of other clients. The port is a number within the link, not one of the machine. Event: "connect".
class ZDatagramServerSocket : public EventDispatcher {
public:
    static constexpr std::string_view CONNECT = "connect";

    explicit ZDatagramServerSocket(const Ref<PeerSockets>& link);

    void bind(int port) { port_ = port; }
    void listen();
    Ref<ZDatagramSocket> accept(); // empty when nobody waits
    void close();

private:
    friend class PeerSockets;
    WeakRef<PeerSockets> link_;
    int port_ = 0;
    std::deque<Ref<ZDatagramSocket>> waiting_;
};
