#include "hub/QMDebugText.h"

#include "platform/core/Text.h"

namespace qm {

namespace {
constexpr size_t frameLimit = 65535; // bytes that a line's record in a frame can hold
}

void QMDebugText::appendText(const std::string& line) {
    if (forward) {
        forward(std::string(cutUtf8(line, frameLimit)));
        return;
    }
    if (showInChat) echo(line);
    for (std::string& part : split(line, "\n")) lines_.push_back(std::move(part));
    // One at most: a text of several lines makes room for them for good.
    if (static_cast<int>(lines_.size()) + 1 > lineLimit) lines_.pop_front();
}

std::string QMDebugText::text() const {
    std::string all;
    for (const std::string& line : lines_) all += line + "\n";
    return all;
}

} // namespace qm
