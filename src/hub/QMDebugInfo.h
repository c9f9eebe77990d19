#pragma once
#include "platform/core/Ref.h"

#include <optional>
#include <string>

class Stage;

namespace qm {

/// Answers developers' questions: texts that begin with "-", typed into the console or the battle chat. The body is in
/// `battle/render/`.
struct QMDebugInfo {
    /// Nothing when it is no such question; the chat then sends the line.
    static std::optional<std::string> getDebugInfo(const std::string& query);
};

/// A console over the stage that the tilde key shows and hides. A second start changes nothing.
struct DebugConsole {
    static void startOnStage(const Ref<Stage>& stage);
};

} // namespace qm
