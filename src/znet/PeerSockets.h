#pragma once
#include "znet/LinkPacket.h"
#include "znet/ZDatagramSocket.h"

#include <map>

/// The peer sockets of one link.
class PeerSockets : public Object {
public:
    /// Sends through the link.
    Function<void(const Ref<ByteArray>& packet, bool reliable)> send;

    void listen(const Ref<ZDatagramServerSocket>& server);
    void stopListening(const ZDatagramServerSocket& server);
    void connect(const Ref<ZDatagramSocket>& socket, int port);
    void close(ZDatagramSocket& socket);

    void take(Say what, ByteArray& packet); // from the relay
    void linkEnded();

private:
    void incoming(uint32_t number, ByteArray& packet);
    void ended(const Ref<ZDatagramSocket>& socket);

    std::map<uint32_t, Ref<ZDatagramSocket>> sockets_; // open ones and those that connect
    std::map<int, Ref<ZDatagramServerSocket>> servers_;
    uint32_t last_ = 1; // the client's numbers are odd, the relay's even
};
