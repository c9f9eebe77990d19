#pragma once
#include "platform/services/StorageRecord.h"

#include <unordered_map>

struct sqlite3;

/// Records that last from run to run, in one file of the storage folder. Any text is a name. All holders of one name
/// share one record; each worker has its own connection to the file.
class LocalStorage {
public:
    /// Throws `IoError` when the storage can't be used.
    static Ref<StorageRecord> open(const std::string& name, const std::string& path = "/");

    LocalStorage() = default;
    ~LocalStorage();
    void dispose(); // writes out what is open

private:
    friend class StorageRecord;
    sqlite3* database();
    Ref<StorageRecord> read(const std::string& path, const std::string& name);
    void write(StorageRecord& record);

    sqlite3* database_ = nullptr;
    std::unordered_map<std::string, Ref<StorageRecord>> records_;
};
