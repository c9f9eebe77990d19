/*
 * Derives a folder, a name and a version from a file's address and keeps the file's bytes on disk
 * under that folder and name. The version and the expected length go into a storage record per
 * folder, while `_fileList` holds the sizes found on disk. A kept file is used only if both
 * sources agree. Saving is asynchronous: `realSave` numbers each write, and `onWritten` enters the
 * file only if its write is still the latest one. `nearest` then decides whether a loader gets the
 * kept file or the address.
 */
#include "loading/FileCacherManager.h"

#include "hub/QMGameEngine.h"
#include "loading/BulkLoader.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/services/Files.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/WholeFile.h"

namespace qm {

namespace {

constexpr std::string_view folder = "vd_mobile/"; // of the cache, in the storage folder
constexpr std::string_view digits = "0123456789";

bool isLocal(std::string_view address) { return address.starts_with("file:"); }
bool isDigit(char c) { return digits.find(c) != digits.npos; }

/// An address is only split into folder and name at a "/" that follows one of these characters: the "n" of "weapon/" is
/// one, the "p" of "map/" isn't. Files already in the cache are only found again if these characters stay the same.
bool isMarker(char c) { return isDigit(c) || std::string_view("acefginost|+.").find(c) != std::string_view::npos; }

/// The last "/" that comes directly after a marker, and after which `fits` accepts the rest of the address; `npos` if
/// there is none.
template <class Fits>
size_t lastSlash(std::string_view address, Fits fits) {
    // `at` stays at 1 or above in the body, so `at - 1` is valid. An empty address ends the loop
    // at once.
    for (size_t at = address.size(); at-- > 1;)
        if (address[at] == '/' && isMarker(address[at - 1]) && fits(address.substr(at + 1))) return at;
    return std::string_view::npos;
}

/// The last "." before a digit.
size_t versionPoint(std::string_view text) {
    for (size_t at = text.size(); at-- > 0;)
        if (text[at] == '.' && at + 1 < text.size() && isDigit(text[at + 1])) return at;
    return std::string_view::npos;
}

} // namespace

FileCacherManager& FileCacherManager::instance() { return perWorker<FileCacherManager>(); }

FileCacherManager::FileCacherManager() {
    // The keys have to be folder, "/" and name, as `hasBackUp` looks files up in that form and
    // `onWritten` enters them so.
    for (const Files::Entry& file : Files::walk("vd_mobile")) _fileList[file.name] = file.size;
}

// --- Names -------------------------------------------------------------------------------------------------------

std::string FileCacherManager::getPath(std::string_view address) {
    if (isLocal(address)) {
        // The folder is the part between the last two slashes: "map" for a kept file that ends in
        // "/map/map_ak.reel".
        std::string_view before = address.substr(0, address.rfind('/'));
        return std::string(before.substr(before.rfind('/') + 1));
    }
    size_t slash = lastSlash(
        address, [](std::string_view rest) { return !rest.empty() && rest.front() != '/' && rest.front() != '.'; });
    // Without a fitting slash the whole address serves as the folder.
    if (slash == address.npos) return std::string(address);
    std::string_view rest = address.substr(slash + 1);
    // The folder is the first part after the slash. "assets/map/ak.12.reel" splits after "assets",
    // as "p" is no marker, and gives "map". "assets/weapon/ak.12.reel" splits after "weapon" and
    // gives "ak".
    return std::string(rest.substr(0, rest.find_first_of("/.")));
}

std::string FileCacherManager::getName(std::string_view address) {
    if (isLocal(address)) return std::string(address.substr(address.rfind('/') + 1));
    // The condition differs from that in `getPath`, so the two may split one address at different
    // slashes. It also guarantees that `versionPoint(name)` below finds something.
    size_t slash = lastSlash(address, [](std::string_view rest) { return versionPoint(rest) != rest.npos; });
    std::string name(slash == address.npos ? address : address.substr(slash + 1));
    if (slash != address.npos) {
        size_t point = versionPoint(name);
        size_t end = std::min(name.find_first_not_of(digits, point + 1), name.size());
        // Cuts out the point and the digits, so that all versions of a file share one name:
        // "map/ak.12.reel" becomes "map/ak.reel", and after the replacement below "map_ak.reel".
        name.erase(point, end - point);
    }
    std::replace(name.begin(), name.end(), '/', '_');
    return name;
}

std::string FileCacherManager::getVersion(const std::string& address) {
    // The name of a kept file no longer contains the version, so it comes from the record.
    if (isLocal(address)) return entry(getPath(address), getName(address))["ver"].toText();
    std::string version;
    for (size_t at = 0; at < address.size(); ++at) {
        if (address[at] != '.') continue;
        size_t end = std::min(address.find_first_not_of(digits, at + 1), address.size());
        // Only digits between a "." and one of ".|/" count: "ak.12.reel" has version 12, but
        // "ak.12" has none. Later matches overwrite earlier ones, so the last one counts.
        if (end == at + 1 || end == address.size() ||
            std::string_view(".|/").find(address[end]) == std::string_view::npos)
            continue;
        version = address.substr(at + 1, end - at - 1);
        at = end; // also skips the "." after the version, so that the 2 in "a.1.2.reel" isn't read: the version is 1
    }
    return version;
}

// --- What is there -----------------------------------------------------------------------------------------------

Ref<StorageRecord> FileCacherManager::record(const std::string& path) {
    // If opening fails, the entry stays empty, and the next call tries again.
    Ref<StorageRecord>& kept = _records[path];
    if (kept) return kept;
    try {
        kept = LocalStorage::open("VD_" + path);
    } catch (const IoError& error) { Log::warning(error.what()); }
    return kept;
}

Value FileCacherManager::entry(const std::string& path, const std::string& name) {
    Ref<StorageRecord> kept = record(path);
    return kept ? kept->get(name) : Value();
}

bool FileCacherManager::hasBackUp(const std::string& address) {
    std::string path = getPath(address), name = getName(address);
    auto file = _fileList.find(path + "/" + name);
    if (file == _fileList.end() || file->second <= 0) return false;
    Value kept = entry(path, name);
    // "len" is the length announced when saving, and the other side is the size on disk, so a file
    // cut short is rejected. For a "file:" address the version comes from this same record, which
    // leaves the length as the real test.
    return !kept.none() && kept["ver"].toText() == getVersion(address) && kept["len"].toInt64() == file->second;
}

// --- Keeping -----------------------------------------------------------------------------------------------------

void FileCacherManager::save(const std::string& address, const Ref<ByteArray>& bytes) {
    if (bytes)
        save(getPath(address), getName(address), getVersion(address), bytes, static_cast<int32_t>(bytes->length()));
}

void FileCacherManager::save(const std::string& path, const std::string& name, const std::string& version,
                             const Ref<ByteArray>& bytes, int32_t totalLength) {
    // The version "error" marks content that isn't to be kept.
    if (!TEST_NO_SAVE && version != "error") realSave(path, name, version, bytes, totalLength);
}

void FileCacherManager::realSave(const std::string& path, const std::string& name, const std::string& version,
                                 const Ref<ByteArray>& bytes, int32_t totalLength) {
    if (!bytes || bytes->length() == 0) return;
    std::string file = path + "/" + name;
    if (!WholeFile::staysBelow(file)) return; // addresses mustn't lead out of the cache
    if (auto there = _fileList.find(file); there != _fileList.end() && there->second == totalLength) return;
    // The count runs across all files and isn't reset by `forget`. If a file is forgotten and
    // saved again, the older write therefore can't take the new entry for its own.
    uint64_t write = _writes[file] = ++_lastWrite;
    Value about = Value::record({{"len", totalLength}, {"ver", version}});
    Files::writeAsync(std::string(folder) + file, bytes, guarded(this, [this, path, name, about, write](bool done) {
                          if (!done) Log::warning("write to file error!");
                          onWritten(path, name, about, write, done);
                      }));
}

void FileCacherManager::onWritten(const std::string& path, const std::string& name, const Value& about, uint64_t write,
                                  bool done) {
    std::string file = path + "/" + name;
    auto last = _writes.find(file);
    if (last == _writes.end()) return Files::remove(std::string(folder) + file); // `forget` was called meanwhile
    if (last->second != write) return;                                           // a newer write is under way
    // Comes before the check of `done`, so that a failed write doesn't leave `isWriting` true.
    _writes.erase(last);
    if (!done) return;
    // Measures the file instead of taking "len", as `hasBackUp` compares the two. If the record
    // can't be opened below, the file stays listed, but `hasBackUp` doesn't accept it.
    _fileList[file] = Files::size(std::string(folder) + file);
    if (Ref<StorageRecord> kept = record(path)) {
        kept->set(name, about);
        kept->flush();
    }
}

void FileCacherManager::forget(const std::string& address) {
    std::string path = getPath(address), name = getName(address), file = path + "/" + name;
    if (!WholeFile::staysBelow(file)) return;
    // Tells `onWritten` to delete the file again if a write of it is still under way.
    _writes.erase(file);
    _fileList.erase(file);
    Files::remove(std::string(folder) + file);
    if (Ref<StorageRecord> kept = record(path)) {
        kept->remove(name);
        kept->flush();
    }
}

void FileCacherManager::flushSpace() {
    constexpr double room = 500'000'000;
    if (TEST_NO_SAVE || !_flushFlag) return;
    try {
        Ref<StorageRecord> config = LocalStorage::open("VD_CONFIG");
        config->set("VD_res_version", "VD");
        // With any other answer the flag stays set, and the next call asks again.
        if (config->flush(room) != StorageRecord::FLUSHED) return;
        _flushFlag = false;
        debugLine("Saved to the local storage");
    } catch (const IoError& error) { debugLine(error.what()); }
}

// --- Loading through the cache -----------------------------------------------------------------------------------

bool FileCacherManager::addTaskToLoader(const Ref<BulkLoader>& loader, const std::string& address, Value props, bool) {
    if (!props.has("type")) props.set("type", "cache");
    loader->add(nearest(address), props);
    return true;
}

std::string FileCacherManager::nearest(const std::string& address) {
    const bool kept = !TEST_CLEAR && hasBackUp(address);
    return kept ? Files::address(std::string(folder) + getPath(address) + "/" + getName(address)) : address;
}

void FileCacherManager::startLoader(const Ref<BulkLoader>& loader, const EventHandler& onProgress,
                                    const EventHandler& onComplete, const EventHandler& onError) {
    if (loader->itemsTotal() == 0) return onComplete(*make<Event>(std::string(BulkLoader::COMPLETE)));
    // The listeners are added before the start, so that they miss no event. They aren't removed
    // here: callers that use the loader again have to do that, as `Mesh3DLoadThread::endStep`
    // does.
    loader->addEventListener(BulkLoader::PROGRESS, onProgress);
    loader->addEventListener(BulkLoader::COMPLETE, onComplete);
    loader->addEventListener(BulkLoader::ERROR, onError);
    loader->start();
}

} // namespace qm
