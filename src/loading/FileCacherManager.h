#pragma once
#include "platform/core/ByteArray.h"
#include "platform/loop/EventDispatcher.h"
#include "platform/services/StorageRecord.h"

#include <unordered_map>

namespace qm {

class BulkLoader;

/// Keeps loaded files on disk, with the version that their address names. Loaders then get the kept file instead of the
/// address, as long as version and length match.
///
/// Folder, name and version of a file come from its address. Only damaged files are ever deleted.
class FileCacherManager : public Object {
public:
    static FileCacherManager& instance();
    FileCacherManager();

    // --- Loading through the cache -------------------------------------------------------------------------------
    /// Adds the address, or the file that is kept for it. Without a "type" the options get "cache".
    bool addTaskToLoader(const Ref<BulkLoader>& loader, const std::string& address, Value props,
                         bool forceLoad = false);
    /// Starts the loader with these handlers, of which only `onComplete` is required. If the loader is empty,
    /// `onComplete` is called at once.
    void startLoader(const Ref<BulkLoader>& loader, const EventHandler& onProgress, const EventHandler& onComplete,
                     const EventHandler& onError);
    /// Whether the cache holds the address's file, in the version that the address names.
    bool hasBackUp(const std::string& address);
    std::string nearest(const std::string& address); // where to load it from: the kept file, or the address itself

    // --- Saving; callers may change `bytes` right after the call -------------------------------------------------
    // `hasBackUp` finds the file only if `totalLength` is the length of `bytes`
    void save(const std::string& path, const std::string& name, const std::string& version, const Ref<ByteArray>& bytes,
              int32_t totalLength = 0);
    /// Takes folder, name and version from the address.
    void save(const std::string& address, const Ref<ByteArray>& bytes);
    void realSave(const std::string& path, const std::string& name, const std::string& version,
                  const Ref<ByteArray>& bytes, int32_t totalLength);
    bool isWriting() const { return !_writes.empty(); } // whether files are still being written
    /// Deletes the kept file of that address; for damaged ones.
    void forget(const std::string& address);
    /// Asks the local storage for space, unless it has been granted already.
    void flushSpace();

    // --- Parts of an address; a "file:" address is that of a kept file -------------------------------------------
    static std::string getPath(std::string_view address); // folder
    static std::string getName(std::string_view address);
    std::string getVersion(const std::string& address);

    // These do nothing: kept files are only read by loaders, and nobody has to wait for writing.
    bool loadByteArray(const std::string&, const std::string&, const std::string&) { return false; }
    Ref<ByteArray> getByteArray(const std::string&) { return {}; }
    bool CacherRunning() const { return false; }
    bool forceSave = false; // set, but never read

    bool TEST_CLEAR = false;   // loads everything anew
    bool TEST_NO_SAVE = false; // keeps nothing

private:
    Ref<StorageRecord> record(const std::string& folder);          // empty when the local storage can't be used
    Value entry(const std::string& path, const std::string& name); // a kept file's length "len" and version "ver"
    void onWritten(const std::string& path, const std::string& name, const Value& about, uint64_t write, bool done);

    std::unordered_map<std::string, int64_t> _fileList; // sizes of the kept files
    std::unordered_map<std::string, Ref<StorageRecord>> _records;
    std::unordered_map<std::string, uint64_t> _writes; // number of the latest write of each file being written
    uint64_t _lastWrite = 0;
    bool _flushFlag = true; // space hasn't been granted yet
};

} // namespace qm
