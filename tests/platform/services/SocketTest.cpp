/*
 * Drives Socket against a real listener on the loopback interface, using plain system calls for
 * the other end. The fixture's listeners note the latest event type, and until() turns the loop
 * until the expected one appears. Each test connects, takes the accepted descriptor, then checks
 * data, failures or hang-ups from both sides.
 */
#include "platform/services/Socket.h"

#include "platform/data/Json.h"
#include "TurnUntil.h"

#include <gmock/gmock.h>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

/// The other end, on a free port of this machine.
struct Listener {
    // Port 0 in the zeroed address lets the system choose, and getsockname() then tells which port
    // it was.
    Listener() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        bind(listening, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        listen(listening, 4);
    }
    ~Listener() { close(listening); }
    // Blocks until a connection is waiting, so it is called after "connect" was reported. The
    // caller closes the descriptor.
    int take() const { return accept(listening, nullptr, nullptr); }

    int listening = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
};

struct Sockets : testing::Test {
    Sockets() {
        for (std::string_view type :
             {Socket::CONNECT, Socket::DATA, Socket::CLOSE, Socket::IO_ERROR, Socket::SECURITY_ERROR})
            socket->addEventListener(type, [this](Event& event) { last = event.type; });
    }
    // Only the latest type is kept, so of two events in one turn the first goes unseen. Clearing
    // it lets the same type be awaited again.
    bool until(std::string_view type) {
        bool came = turnUntil([&] { return last == type; });
        last.clear();
        return came;
    }
    Listener other;
    Ref<Socket> socket = make<Socket>();
    std::string last;
};

TEST_F(Sockets, ATextSplitInsideACharacterArrivesWhole) {
    socket->connect("localhost", other.port);
    ASSERT_TRUE(until("connect"));
    int end = other.take();
    const std::string sent = R"({"kill":"帐_","blood":1})";
    // The character takes three bytes in UTF-8. It starts at byte 9, so a cut at 10 sends only its
    // first byte, which must be held back until the rest arrives.
    const size_t cut = sent.find("帐") + 1;

    std::string received;
    send(end, sent.data(), cut, 0);
    ASSERT_TRUE(until("data"));
    received += socket->readUTFBytes(socket->bytesAvailable());
    EXPECT_EQ(received, R"({"kill":")");
    send(end, sent.data() + cut, sent.size() - cut, 0);
    ASSERT_TRUE(until("data"));
    received += socket->readUTFBytes(socket->bytesAvailable());
    EXPECT_EQ(json::parse(received)["kill"], Value("帐_"));
    EXPECT_THROW(socket->readUTFBytes(1), RangeError);

    socket->writeUTFBytes("GET /\n");
    socket->flush();
    char line[6];
    // Waits for all six bytes of the line, even if they come in pieces.
    EXPECT_EQ(recv(end, line, sizeof line, MSG_WAITALL), 6);
    close(end);
    ASSERT_TRUE(until("close"));
    EXPECT_THROW(socket->writeUTFBytes("x"), IoError);
}

TEST_F(Sockets, FailuresAreToldLaterAndTheSocketConnectsAgain) {
    socket->connect("localhost", 1);
    EXPECT_EQ(last, "");
    EXPECT_TRUE(until("ioError"));
    // The .invalid ending is reserved and does not resolve. The port 70000 below exceeds 65535 and
    // counts as a security error instead.
    socket->connect("no.such.host.invalid", 80);
    EXPECT_TRUE(until("ioError"));
    socket->connect("localhost", 70000);
    EXPECT_TRUE(until("securityError"));

    socket->connect("127.0.0.1", other.port);
    ASSERT_TRUE(until("connect"));
    int first = other.take();
    // Connecting again replaces the open connection. The listener's queue completes it without
    // another take().
    socket->connect("127.0.0.1", other.port);
    ASSERT_TRUE(until("connect"));
    char byte;
    EXPECT_EQ(recv(first, &byte, 1, 0), 0); // the former connection ended
    close(first);
}

TEST_F(Sockets, ADroppedSocketHangsUp) {
    socket->connect("127.0.0.1", other.port);
    ASSERT_TRUE(until("connect"));
    int end = other.take();
    // Drops the last reference; after one turn the other end must read 0, the end of the stream.
    socket = nullptr;
    EventLoop::current().turn();
    char byte;
    EXPECT_EQ(recv(end, &byte, 1, 0), 0);
    close(end);
}

} // namespace
