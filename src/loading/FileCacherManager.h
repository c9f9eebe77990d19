#pragma once
#include "platform/core/ByteArray.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/StorageRecord.h"

#include <unordered_map>

namespace qm {

class BulkLoader;

/// What was loaded once is kept as a file, with the version in its address. A loader is then given that file instead of
/// the address, as long as version and length fit.
///
/// Folder, name and version of a file come from its address. Nothing is ever deleted but what turned out to be damaged.
class FileCacherManager : public Object {
public:
    static FileCacherManager& instance();
    FileCacherManager();

    // --- Loading through the cache -------------------------------------------------------------------------------
    /// Adds the address, or the file that is kept for it. Without a "type" the options get "cache".
    bool addTaskToLoader(const Ref<BulkLoader>& loader, const std::string& address, Value props,
                         bool forceLoad = false);
    /// Starts with these handlers, of which only `onComplete` must be there. With nothing to load it is called at once.
    void startLoader(const Ref<BulkLoader>& loader, const EventHandler& onProgress, const EventHandler& onComplete,
                     const EventHandler& onError);
    /// Whether the cache holds the file of that address in its version.
    bool hasBackUp(const std::string& address);
    std::string nearest(const std::string& address); // where to load it from: the kept file, or the address itself

    // --- Keeping; callers may reuse their bytes at once ----------------------------------------------------------
    // Current only if the length given is that of the bytes
    void save(const std::string& path, const std::string& name, const std::string& version, const Ref<ByteArray>& bytes,
              int32_t totalLength = 0);
    void save(const std::string& address, const Ref<ByteArray>& bytes); // under the address' own names
    void realSave(const std::string& path, const std::string& name, const std::string& version,
                  const Ref<ByteArray>& bytes, int32_t totalLength);
    bool isWriting() const { return !_writes.empty(); } // what was saved last isn't kept yet
    /// The file of that address is damaged.
    void forget(const std::string& address);
    /// Asks for room, until it is granted.
    void flushSpace();

    // --- Names; a "file:" address is one of the cache's own ------------------------------------------------------
    static std::string getPath(std::string_view address); // folder
    static std::string getName(std::string_view address);
    std::string getVersion(const std::string& address);

    // Kept bytes are only read by loaders, and nobody has to wait for the writing.
    bool loadByteArray(const std::string&, const std::string&, const std::string&) { return false; }
    Ref<ByteArray> getByteArray(const std::string&) { return {}; }
    bool CacherRunning() const { return false; }
    bool forceSave = false; // not read

    bool TEST_CLEAR = false;   // loads everything anew
    bool TEST_NO_SAVE = false; // keeps nothing

private:
    Ref<StorageRecord> record(const std::string& folder);          // empty when the local storage can't be used
    Value entry(const std::string& path, const std::string& name); // "len" and "ver"
    void onWritten(const std::string& path, const std::string& name, const Value& about, uint64_t write, bool done);

    std::unordered_map<std::string, int64_t> _fileList; // sizes
    std::unordered_map<std::string, Ref<StorageRecord>> _records;
    std::unordered_map<std::string, uint64_t> _writes; // the last one of each file that is being written
    uint64_t _lastWrite = 0;
    bool _flushFlag = true; // room is still to be granted
};

} // namespace qm
