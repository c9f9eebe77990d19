#pragma once
#include "platform/loop/Timer.h"
#include "platform/mvc/Mvc.h"

namespace qm {

class BulkLoader;
class BulkProgressEvent;
class ToolConfig;

/// What the lobby's models take from the start's loading; they put these in when they are registered.
struct LoadReceivers {
    Function<void(const Ref<ToolConfig>& defaults)> toolDefaults;          // of the settings model
    Function<void(const std::string& account, int32_t loadSeconds)> login; // begins it, with its mediator
    static LoadReceivers& s();
};

/// The last step of the start: loads the client's tables and the bundles of its interface, stage by stage, then logs in
/// or shows the resource download. Each stage that fails is loaded once more from the backup root; when that fails too,
/// the start ends there.
class LoadCommand : public Command {
public:
    LoadCommand();
    ~LoadCommand() override;
    void execute(const Notification& notification) override;

    /// The address of a configuration file with its own version in it.
    std::string convertConfigFile(const std::string& file) const;
};

} // namespace qm
