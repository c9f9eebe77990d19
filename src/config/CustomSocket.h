#pragma once
#include "platform/services/Socket.h"

namespace qm {

/// A connection on which each arrival of text is one reply. A reply that breaks off inside a JSON object waits for the
/// next arrival.
class CustomSocket : public Socket {
public:
    static constexpr size_t replyLimit = 64 * 1024; // bytes of an unfinished one

    CustomSocket(Function<void(const std::string&)> onReceive, Function<void()> onClose);
    void connect(const std::string& host, int port) override;

private:
    void writeln(const std::string& text);
    void sendRequest();
    void readResponse();

    void closeHandler(Event& event);
    void connectHandler(Event& event);
    void ioErrorHandler();
    void securityErrorHandler(Event& event);
    void socketDataHandler(Event& event);

    std::string data_; // the last reply, or the beginning of one
    bool unfinished_ = false;
    Function<void(const std::string&)> onReceive_;
    Function<void()> onClose_;
};

} // namespace qm
