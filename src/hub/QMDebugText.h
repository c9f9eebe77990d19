#pragma once
#include "platform/core/Function.h"

#include <deque>
#include <string>

namespace qm {

/// The debug sink, one a worker. The primordial one keeps the last lines and may echo them into the battle chat; the
/// logic worker's hands each line to the render side with the next frame.
class QMDebugText : public Object {
public:
    static constexpr int lineLimit = 40; // counting the empty line after the last line break

    void appendText(const std::string& line);
    std::string text() const;
    bool showInChat = false;

    /// Set by whoever can show a line in the battle chat, or send it on with a frame.
    Function<void(const std::string&)> echo, forward;

private:
    std::deque<std::string> lines_; // without the empty last one
};

} // namespace qm
