#pragma once
#include "platform/loop/EventDispatcher.h"
#include "platform/services/ServiceEvents.h"

#include <memory>

/// A TCP connection that carries text. Events: "connect", "data", "close" (by the other end), "ioError",
/// "securityError". `connect` may be called again on the same object; it drops the former connection.
class Socket : public EventDispatcher {
public:
    static constexpr std::string_view CONNECT = "connect";
    static constexpr std::string_view DATA = "data";
    static constexpr std::string_view CLOSE = "close";
    static constexpr std::string_view IO_ERROR = ErrorEvent::IO_ERROR;
    static constexpr std::string_view SECURITY_ERROR = ErrorEvent::SECURITY_ERROR;

    Socket();
    ~Socket() override;

    virtual void connect(const std::string& host, int port);
    void close(); // raises nothing here
    bool connected() const;

    /// Sent at `flush`, at the latest on the next turn. Throws `IoError` without connection.
    void writeUTFBytes(std::string_view text);
    void flush();

    /// What waits to be read. A character whose last bytes are still on their way does not count yet.
    uint32_t bytesAvailable() const;
    std::string readUTFBytes(uint32_t length); // `RangeError` above what is available

private:
    struct Connection;
    void fail(std::string_view type, const std::string& text);
    std::shared_ptr<Connection> connection_;
};
