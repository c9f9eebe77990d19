/*
 * Joins arriving data into replies for onReceive_. socketDataHandler calls readResponse, which
 * gathers pieces in data_ for as long as breaksOff finds a JSON object still open. A close and an
 * I/O error both drop the waiting state and call onClose_.
 */
#include "config/CustomSocket.h"

#include "hub/QMGameEngine.h"
#include "platform/core/Errors.h"

namespace qm {

namespace {
/// Whether a text ends before the JSON object does that it begins with.
bool breaksOff(std::string_view text) {
    size_t at = text.find_first_not_of(" \t\r\n");
    // Text that does not begin with an object, such as "ok", counts as complete at once.
    if (at == std::string_view::npos || text[at] != '{') return false;
    int depth = 0;
    bool quoted = false;
    // The text {"a":[1 ends at depth 2 and so breaks off; with ]} added the depth returns to 0 and
    // it is complete.
    for (; at < text.size(); ++at) {
        char c = text[at];
        // Steps over the escaped character, so that an escaped quote does not end the string;
        // brackets inside strings are not counted.
        if (quoted && c == '\\') ++at;
        else if (c == '"') quoted = !quoted;
        else if (!quoted && (c == '{' || c == '[')) ++depth;
        else if (!quoted && (c == '}' || c == ']') && --depth == 0) return false;
    }
    return true;
}
} // namespace

CustomSocket::CustomSocket(Function<void(const std::string&)> onReceive, Function<void()> onClose)
    : onReceive_(std::move(onReceive)), onClose_(std::move(onClose)) {}

void CustomSocket::connect(const std::string& host, int port) {
    // Half a reply from an earlier connection must not be joined to the first data of this one.
    unfinished_ = false;
    Socket::connect(host, port);
    addEventListener(CLOSE, bind(this, &CustomSocket::closeHandler));
    addEventListener(CONNECT, bind(this, &CustomSocket::connectHandler));
    addEventListener(IO_ERROR, bind(this, &CustomSocket::ioErrorHandler));
    addEventListener(SECURITY_ERROR, bind(this, &CustomSocket::securityErrorHandler));
    addEventListener(DATA, bind(this, &CustomSocket::socketDataHandler));
}

void CustomSocket::writeln(const std::string& text) {
    try {
        writeUTFBytes(text + "\n");
    } catch (const IoError& error) { debugLine(error.what()); }
}

void CustomSocket::sendRequest() {
    debugLine("sendRequest");
    data_.clear();
    writeln("GET /");
    flush();
}

void CustomSocket::readResponse() {
    std::string arrived = readUTFBytes(bytesAvailable());
    data_ = unfinished_ ? data_ + arrived : arrived;
    // Beyond replyLimit waiting stops, and the text is passed on as it is, even with its object
    // still open.
    unfinished_ = data_.size() <= replyLimit && breaksOff(data_);
    if (unfinished_) return;
    debugLine("response:" + data_);
    onReceive_(data_);
}

void CustomSocket::connectHandler(Event& event) {
    debugLine("connectHandler: " + event.type);
    data_.clear();
}
void CustomSocket::socketDataHandler(Event& event) {
    debugLine("socketDataHandler: " + event.type);
    readResponse();
}
void CustomSocket::closeHandler(Event& event) {
    debugLine("closeHandler: " + event.type);
    unfinished_ = false;
    onClose_();
}
void CustomSocket::ioErrorHandler() {
    debugLine("ioErrorHandler,reconnect box fail");
    unfinished_ = false;
    onClose_();
}
void CustomSocket::securityErrorHandler(Event& event) { debugLine("securityErrorHandler: " + event.type); }

} // namespace qm
