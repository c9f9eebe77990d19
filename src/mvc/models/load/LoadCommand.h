#pragma once
#include "platform/data/Xml.h"
#include "platform/loop/Timer.h"
#include "platform/mvc/Mvc.h"

#include <map>

namespace qm {

class BulkLoader;
class BulkProgressEvent;

/// The last step of the start: loads the client's tables and the bundles of its interface, stage by stage, then logs in
/// or shows the resource download. A stage that fails is loaded once more, from the backup root and past the cache. If
/// that fails, too, a popup says so, and the start ends there.
class LoadCommand : public Command {
public:
    LoadCommand();
    ~LoadCommand() override;
    void execute(const Notification& notification) override;

    /// The address of a configuration file, with its own version in it.
    std::string convertConfigFile(const std::string& file) const;

private:
    enum StageId { VERSION, TABLE_LIST, TABLES, CONFIG, UI, STAGE_COUNT };
    struct Stage;
    static const Stage& rules(StageId id);

    // --- The list of the configuration files' own versions comes first -------------------------------------------
    void loadVersionList();
    void onVersionList();
    void onNoVersionList();

    // --- A stage -------------------------------------------------------------------------------------------------
    void begin(StageId id, bool backup = false);
    void onProgress(BulkProgressEvent& event);
    void onComplete();
    void onError();
    void giveUp();
    void detach();

    // --- What is in each -----------------------------------------------------------------------------------------
    // Readers throw on a damaged file, before they have changed any table
    void addConfig(std::string_view id, const std::string& address, int32_t weight, bool versioned = true);
    void addVersions(), addTableList(), addTables(), addConfigs(), addBundles();
    void readVersions(), readTableList(), readTables(), readConfigs(), readBundles();
    void checkUnread();
    Xml document(std::string_view id);
    /// Reads a file. If it is damaged, removes it from the cache and throws.
    template <class Read>
    auto whole(std::string_view id, Read read);

    // --- The end -------------------------------------------------------------------------------------------------
    void countLoadTime(int32_t seconds) const;
    void goOn(int32_t seconds);

    StageId stage_ = VERSION;
    bool backup_ = false; // the stage is loaded from the backup root
    Ref<BulkLoader> loader_;
    Ref<Timer> progressStuckTimer_;
    int64_t startTime_ = 0;
    bool triedAgain_ = false;

    std::map<std::string, std::string> vvDict_; // versions of the configuration files
    Xml configXML_;                             // the list of tables
    Value XMLsToLogic_;                         // what the logic worker reads its tables from
};

} // namespace qm
