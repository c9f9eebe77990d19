/*
 * Carries text over a non-blocking TCP connection that is driven by the event loop. `connect` has
 * the host name looked up aside, then the addresses found are tried one after another until one
 * accepts. An attempt is a loop source with its own epoll descriptor, whose readiness leads to
 * connecting, sending or receiving. Outgoing and incoming bytes gather in two buffers, which the
 * socket's calls share with the loop's turns. The socket holds its attempt strongly and is held
 * weakly in return; a late result is dropped when `connection_` has changed meanwhile.
 */
#include "platform/services/Socket.h"

#include "platform/core/Text.h"
#include "platform/loop/EventLoop.h"

#include <algorithm>
#include <cstring>
#include <netdb.h>
#include <sys/epoll.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

constexpr size_t BYTES_A_TURN = 64 * 1024;
constexpr size_t MOST_UNREAD = 64u << 20;

struct Address {
    sockaddr_storage address;
    socklen_t length;
};

std::vector<Address> resolve(const std::string& host, int port) {
    addrinfo wanted{}, *found = nullptr;
    // Without a socket type the answer would list an address once for each type. The family stays
    // open, so both IPv4 and IPv6 addresses may come.
    wanted.ai_socktype = SOCK_STREAM;
    std::vector<Address> addresses;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0) return addresses;
    for (addrinfo* a = found; a; a = a->ai_next) {
        Address& next = addresses.emplace_back();
        std::memcpy(&next.address, a->ai_addr, a->ai_addrlen);
        next.length = a->ai_addrlen;
    }
    freeaddrinfo(found);
    return addresses;
}

/// How many of the bytes are whole characters; the rest of the last one may still be on its way.
size_t wholeCharacters(std::string_view bytes) {
    // Looks back for the lead byte of the last character. For 61 E2 82 it skips 82, finds E2 at
    // back = 2, which needs 3 bytes, and gives 3 - 2 = 1. If the last three bytes are all
    // continuation bytes, everything counts.
    for (size_t back = 1; back <= std::min<size_t>(3, bytes.size()); ++back) {
        auto byte = static_cast<uint8_t>(bytes[bytes.size() - back]);
        if ((byte & 0xC0) == 0x80) continue;
        size_t length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : byte >= 0xC0 ? 2 : 1;
        return length > back ? bytes.size() - back : bytes.size();
    }
    return bytes.size();
}

} // namespace

/// One attempt with all that belongs to it. The loop holds it; the socket looks at it.
struct Socket::Connection : LoopSource, std::enable_shared_from_this<Connection> {
    explicit Connection(Socket* socket) : owner(Ref(socket)) {}
    ~Connection() override {
        disconnect();
        ::close(epoll);
    }

    int fileDescriptor() const override { return epoll; }
    int64_t nextDue() const override { return owner.alive() ? INT64_MAX : 0; } // without its socket it leaves the loop
    void ready() override;

    void tryNext();
    void proceedConnecting();
    void readSome();
    bool writeSome();
    void disconnect() {
        // The exchange makes a second call harmless. Closing also takes the descriptor out of the
        // epoll set, so the next address can be added afresh.
        if (descriptor >= 0) ::close(std::exchange(descriptor, -1));
        connected = false;
    }
    void leave() {
        disconnect();
        EventLoop::current().removeSource(this);
    }
    void watch(int operation) const {
        epoll_event event{};
        // A finished attempt to connect shows as writable. Later EPOLLOUT is asked for only while
        // bytes wait, since an idle connection is nearly always writable and would keep waking the
        // loop.
        event.events = EPOLLIN | (!connected || !out.empty() ? EPOLLOUT : 0u);
        epoll_ctl(epoll, operation, descriptor, &event);
    }

    // Weak, because the socket already holds this object; a strong reference would keep both
    // alive.
    WeakRef<Socket> owner;
    std::vector<Address> addresses; // not yet tried
    int epoll = epoll_create1(EPOLL_CLOEXEC);
    int descriptor = -1;
    bool connected = false;
    std::string in, out;
};

void Socket::Connection::ready() {
    // A handler may call `close` or `connect`, which drops the socket's and the loop's hold on
    // this object. This one lasts until the method returns.
    auto self = shared_from_this();
    Ref<Socket> socket = owner.lock();
    if (!socket) return leave();
    epoll_event event{};
    if (descriptor < 0 || epoll_wait(epoll, &event, 1, 0) < 1) return;
    if (!connected) return proceedConnecting();
    // Sending comes first, because `readSome` may run handlers that close the connection.
    if (event.events & EPOLLOUT) writeSome();
    if (event.events & (EPOLLIN | EPOLLERR | EPOLLHUP)) readSome();
}

void Socket::Connection::tryNext() {
    // Stands if no connect was tried, as after a lookup without result; otherwise the last failed
    // connect replaces it.
    int error = EHOSTUNREACH;
    while (!addresses.empty()) {
        Address next = addresses.front();
        addresses.erase(addresses.begin());
        disconnect();
        descriptor = ::socket(next.address.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
        if (descriptor < 0) continue;
        if (::connect(descriptor, reinterpret_cast<sockaddr*>(&next.address), next.length) == 0 || errno == EINPROGRESS)
            return watch(EPOLL_CTL_ADD);
        error = errno;
    }
    leave();
    if (Ref<Socket> socket = owner.lock()) socket->fail(IO_ERROR, std::strerror(error));
}

void Socket::Connection::proceedConnecting() {
    int error = 0;
    socklen_t size = sizeof error;
    // Writable says only that the attempt is over; SO_ERROR says how it ended. `ready` holds the
    // socket meanwhile, so `owner.lock()` isn't null here.
    getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error && !addresses.empty()) return tryNext();
    if (error) {
        leave();
        return owner.lock()->fail(IO_ERROR, std::strerror(error));
    }
    connected = true;
    watch(EPOLL_CTL_MOD);
    owner.lock()->dispatchEvent(CONNECT);
}

void Socket::Connection::readSome() {
    size_t before = in.size();
    in.resize(before + BYTES_A_TURN);
    ssize_t count = ::recv(descriptor, in.data() + before, BYTES_A_TURN, 0);
    int error = errno;
    in.resize(before + static_cast<size_t>(std::max<ssize_t>(count, 0)));
    if (count < 0 && (error == EAGAIN || error == EINTR)) return;
    // Zero is the orderly end by the other side; a broken connection takes the same path and
    // raises CLOSE too. What has arrived stays readable, since `leave` doesn't touch `in`.
    if (count <= 0) {
        leave();
        owner.lock()->dispatchEvent(CLOSE);
    } else if (in.size() > MOST_UNREAD) {
        leave();
        owner.lock()->fail(IO_ERROR, "too much unread data");
    } else {
        owner.lock()->dispatchEvent(DATA);
    }
}

/// A connection that broke is found out by reading.
bool Socket::Connection::writeSome() {
    // Without MSG_NOSIGNAL, sending on a broken connection would raise SIGPIPE, which by default
    // ends the process.
    ssize_t count = ::send(descriptor, out.data(), out.size(), MSG_NOSIGNAL);
    if (count > 0) out.erase(0, static_cast<size_t>(count));
    watch(EPOLL_CTL_MOD);
    return count > 0;
}

// --- The socket --------------------------------------------------------------------------------------------------

Socket::Socket() = default;
Socket::~Socket() = default;

void Socket::connect(const std::string& host, int port) {
    close();
    auto connection = connection_ = std::make_shared<Connection>(this);
    if (port < 1 || port > 65535) {
        // Posted, so that the error comes after `connect` has returned. A `close` or another
        // `connect` before then changes `connection_` and silences it.
        EventLoop::current().post(guarded(this, [this, connection] {
            if (connection_ == connection) fail(SECURITY_ERROR, "no such port");
        }));
        return;
    }
    EventLoop::current().addSource(connection);
    auto addresses = std::make_shared<std::vector<Address>>();
    runAside([=] { *addresses = resolve(host, port); }, guarded(this, [this, connection, addresses] {
                 if (connection_ != connection) return;
                 connection->addresses = std::move(*addresses);
                 connection->tryNext();
             }));
}

void Socket::close() {
    // The member is emptied first, so a lookup still under way finds another value and is ignored.
    // Unread bytes go with the connection.
    if (auto connection = std::exchange(connection_, nullptr)) connection->leave();
}

bool Socket::connected() const { return connection_ && connection_->connected; }

void Socket::fail(std::string_view type, const std::string& text) { dispatchEvent(make<ErrorEvent>(type, text)); }

void Socket::writeUTFBytes(std::string_view text) {
    if (!connected()) throw IoError("the socket is not connected");
    connection_->out += text;
    connection_->watch(EPOLL_CTL_MOD);
}

void Socket::flush() {
    if (!connected()) throw IoError("the socket is not connected");
    // Stops when the kernel takes no more; the rest stays in `out` and follows when the descriptor
    // is writable again.
    while (!connection_->out.empty() && connection_->writeSome()) {}
}

uint32_t Socket::bytesAvailable() const {
    if (!connection_) return 0;
    const std::string& in = connection_->in;
    // After the end no further bytes can complete a character, so a cut one counts as well.
    return static_cast<uint32_t>(connection_->connected ? wholeCharacters(in) : in.size());
}

std::string Socket::readUTFBytes(uint32_t length) {
    if (length > bytesAvailable()) throw RangeError("end of data");
    // Also covers the case without a connection: there zero is the one length that passes the
    // check above, and `connection_` must not be touched.
    if (length == 0) return "";
    std::string text = validUtf8(std::string_view(connection_->in).substr(0, length));
    connection_->in.erase(0, length);
    return text;
}
