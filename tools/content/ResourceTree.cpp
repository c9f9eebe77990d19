/*
 * Stores byte strings in the folder "kept" under the hash of their content, and collects in memory
 * which address shows which of them. `finish` then makes the tree on disk from hard links into
 * "kept". Results that are slow to make are looked up by the hash of their recipe, first in this
 * tree's own list and then in the shared folder. Callers must have added all files and filled
 * `versions` and `resources` before they call `finish`, because it writes the version lists and
 * deletes whatever wasn't used since the constructor ran.
 */
#include "tools/content/ResourceTree.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Errors.h"
#include "platform/core/Text.h"
#include "tools/models/sideBySide.h"

#include <fstream>
#include <set>
#include <sodium.h>
#include <sstream>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

const std::string mainRoot = "mobile/tempResource1/";
const std::string backupRoot = "mobile/tempResource/";
const std::string configFolder = "config.version/";
const std::string versionOfVersions = "2"; // clients request this version of the version list if they know no newer one

// 16 bytes give 32 hex digits, which serve as file names in both caches. The buffer has one more
// character for the closing zero.
std::string hash(std::string_view bytes) {
    unsigned char digest[16];
    crypto_generichash(digest, sizeof digest, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                       nullptr, 0);
    char hex[2 * sizeof digest + 1];
    return sodium_bin2hex(hex, sizeof hex, digest, sizeof digest);
}

/// Makes a version number from a hash. It has only digits, so that clients can find it in an address.
std::string version(const std::string& hash) {
    // 15 hex digits are 60 bits, so they fit in 64 bits without overflow. A hash that begins with
    // 00000003b9aca07 is 1000000007, which gives version 7.
    return std::to_string(std::stoull(hash.substr(0, 15), nullptr, 16) % 1'000'000'000);
}

// Writes under a name with the process number and then renames, so that another build sharing the
// folder sees either no file or a complete one.
void write(const fs::path& path, std::string_view bytes) {
    fs::path fresh = path.string() + "." + std::to_string(getpid());
    std::ofstream file(fresh, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing writes out what is still buffered, so the check after it also catches a disk that
    // became full at the end.
    file.close();
    if (!file) throw IoError("can't write " + path.string());
    fs::rename(fresh, path);
}

/// Reads lines of two words with a tab between them.
std::map<std::string, std::string> readPairs(const fs::path& path) {
    // A missing file gives an empty map, which callers take as "nothing known". Lines without a
    // tab are skipped, and only the first tab separates.
    std::map<std::string, std::string> pairs;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
        if (size_t tab = line.find('\t'); tab != std::string::npos) pairs[line.substr(0, tab)] = line.substr(tab + 1);
    return pairs;
}

/// The folder in the shared cache for everything drawn by one version of the drawing code. `maker`: hash of that code.
/// When the folder is created, the oldest ones of other versions are deleted, unless another build may still use them.
fs::path placeOf(const std::string& maker, const fs::path& shared) {
    // An empty result switches the shared cache off. An existing folder is returned without any
    // cleaning.
    if (shared.empty() || fs::exists(shared / maker)) return shared.empty() ? fs::path() : shared / maker;
    constexpr size_t most = 12;
    fs::create_directories(shared / maker);
    std::error_code gone; // ignored, because another build may delete the same folders
    std::map<fs::file_time_type, fs::path> byAge;
    for (auto& entry : fs::directory_iterator(shared)) byAge[entry.last_write_time(gone)] = entry.path();
    const auto inUse = fs::file_time_type::clock::now() - std::chrono::hours(2);
    // The new folder counts too. With 14 folders the two oldest go, but the loop stops at the
    // first that was changed within the last two hours.
    for (size_t left = byAge.size(); left > most && byAge.begin()->first < inUse; --left)
        fs::remove_all(byAge.extract(byAge.begin()).mapped(), gone);
    return shared / maker;
}

} // namespace

std::string readFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw IoError("can't read " + path.string());
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

ResourceTree::ResourceTree(fs::path folder, std::string_view maker, fs::path shared)
    : folder_(std::move(folder)), kept_(folder_ / "kept"), maker_(hash(maker)) {
    fs::create_directories(kept_);
    shared_ = placeOf(maker_, shared);
    recipes_ = readPairs(kept_ / "recipes");
    // Recipes don't contain the drawing code, so a list made by other code is worthless. The blobs
    // stay until `finish`, and equal results will find them again.
    if (recipes_["maker"] != maker_) recipes_.clear();
}

ResourceTree::Blob ResourceTree::keep(std::string_view bytes) {
    Blob blob = hash(bytes);
    if (!fs::exists(kept_ / blob)) write(kept_ / blob, bytes);
    return blob;
}

// Each way out enters the recipe in `usedRecipes_`; without that, `forgetUnused` would drop the
// result. The shared folder names files by recipe, "kept" by content, so a shared result is copied
// into "kept", where the tree's links need it.
ResourceTree::Blob ResourceTree::keep(const std::string& recipe, const std::function<std::string()>& make) {
    std::string name = hash(recipe);
    auto known = recipes_.find(name);
    bool isKept = known != recipes_.end() && fs::exists(kept_ / known->second);
    if (isKept) return usedRecipes_[name] = known->second;
    if (!shared_.empty() && fs::exists(shared_ / name)) return usedRecipes_[name] = keep(readFile(shared_ / name));
    const std::string bytes = make();
    if (!shared_.empty()) write(shared_ / name, bytes);
    return usedRecipes_[name] = keep(bytes);
}

// The same tests as in `keep`, but without copying or noting anything.
bool ResourceTree::isKept(const std::string& name) const {
    auto known = recipes_.find(name);
    return (known != recipes_.end() && fs::exists(kept_ / known->second)) ||
           (!shared_.empty() && fs::exists(shared_ / name));
}

std::vector<ResourceTree::Blob> ResourceTree::keepAll(const std::vector<std::string>& recipes,
                                                      const std::function<std::string(size_t)>& make) {
    std::vector<size_t> missing;
    for (size_t i = 0; i < recipes.size(); ++i)
        if (!isKept(hash(recipes[i]))) missing.push_back(i);
    std::vector<std::string> made(recipes.size());
    // Only `make` runs on several threads, each writing its own element of `made`. `keep` changes
    // maps without a lock, so it is called afterwards, one recipe at a time.
    sideBySide(missing.size(), [&](size_t i) { made[missing[i]] = make(missing[i]); });
    std::vector<Blob> blobs;
    // An empty element means that the result was cached a moment ago. If another build has deleted
    // the shared file since then, it is made here after all.
    for (size_t i = 0; i < recipes.size(); ++i)
        blobs.push_back(keep(recipes[i], [&] { return made[i].empty() ? make(i) : std::move(made[i]); }));
    return blobs;
}

ResourceTree::Blob ResourceTree::keepPacked(std::string_view text) {
    // The first line of the recipe keeps packed texts apart from other recipes. The view in the
    // lambda stays valid, because `keep` calls it before returning.
    return keep("packed\n" + std::string(text), [text] {
        ByteArray bytes(text);
        bytes.deflate();
        return bytes.toString();
    });
}

ResourceTree::Blob ResourceTree::keepBundle(const SymbolMap& symbols) {
    std::string recipe = "bundle\n";
    // Hashes stand in for the contents, so a change in any symbol changes the recipe while the
    // recipe stays short.
    for (auto& [name, bytes] : symbols) recipe += name + "\t" + (bytes ? hash(bytes->toString()) : "") + "\n";
    return keep(recipe, [&symbols] { return Bundle::write(symbols)->toString(); });
}

std::string ResourceTree::read(const Blob& blob) const { return readFile(fileOf(blob)); }

// Finds only what `addFile` and `addFolder` added; the other methods don't enter their files in
// `plain_`.
const ResourceTree::Blob& ResourceTree::at(const std::string& path) const {
    auto found = plain_.find(path);
    if (found == plain_.end()) throw ArgumentError("the tree holds no " + path);
    return found->second;
}

void ResourceTree::place(const std::string& address, const Blob& blob) {
    places_[mainRoot + address] = places_[backupRoot + address] = blob;
}

// With version 7, "props/props" becomes "props/props.7.qmdt" under the main root and
// "props/props.qmdt" under the backup, and is listed with the key "props_props".
void ResourceTree::addConfig(const std::string& path, const Blob& blob) {
    std::string key = path; // the path with "_" in place of its first "/"
    if (size_t slash = key.find('/'); slash != std::string::npos) key[slash] = '_';
    configVersions_[key] = version(blob);
    places_[mainRoot + configFolder + path + "." + version(blob) + ".qmdt"] = blob;
    places_[backupRoot + configFolder + path + ".qmdt"] = blob;
}

void ResourceTree::addPlain(const std::string& name, const std::string& backupName, const Blob& blob) {
    places_[mainRoot + configFolder + name] = places_[backupRoot + configFolder + backupName] = blob;
}

// The version isn't entered in `versions` here; that is left to the caller, who gets it returned.
std::string ResourceTree::addFile(const std::string& path, const std::string& extension, const Blob& blob,
                                  std::string as) {
    if (as.empty()) as = version(blob);
    place(path + "." + as + extension, blob);
    plain_[path + extension] = blob;
    return as;
}

std::string ResourceTree::addFolder(const std::string& path, const Files& files) {
    std::string content;
    for (auto& [name, blob] : files) content += name + " " + blob + "\n";
    // Made from all names and contents, so one changed, added or renamed file moves the whole
    // folder to a new address. `Files` is sorted, so equal folders get equal versions.
    std::string number = version(hash(content));
    for (auto& [name, blob] : files) {
        place(path + "." + number + "/" + name, blob);
        plain_[path + "/" + name] = blob;
    }
    return number;
}

void ResourceTree::addList(const std::string& path, const std::map<std::string, std::string>& entries, const char* key,
                           const char* value) {
    std::string text = "<list>\n";
    for (auto& [name, what] : entries)
        text += std::string("<i ") + key + "=\"" + escapeMarkup(name) + "\" " + value + "=\"" + escapeMarkup(what) +
                "\"/>\n";
    Blob blob = keepPacked(text + "</list>\n");
    // `addConfig` also notes the list's version for "versionversion". That list itself can't go
    // this way, as it would have to contain its own version.
    if (path != "versionversion") return addConfig(path, blob);
    for (const std::string& number : {versionOfVersions, version(blob)})
        addPlain(path + "." + number + ".qmdt", path + ".qmdt", blob);
}

// The order matters: the first lists enter their versions in `configVersions_`, from which the
// last one is made. Links must exist before unused blobs are deleted.
void ResourceTree::finish() {
    for (auto& [list, entries] : versions) addList(list, entries, "key", "value");
    addList("resource", resources, "name", "url");
    addList("versionversion", configVersions_, "key", "value");

    writePlaces();
    forgetUnused();
}

/// Updates the tree on disk: writes or deletes only the files that differ from the last build.
void ResourceTree::writePlaces() {
    std::map<std::string, Blob> before;
    if (fs::exists(folder_ / mainRoot)) before = readPairs(kept_ / "places");
    // Without a list of the last build's places, nothing tells which files are current, so both
    // roots are built from nothing.
    if (before.empty()) fs::remove_all(folder_ / "mobile");
    fs::remove(kept_ / "places"); // so that the next build begins anew if this one is interrupted

    std::string list, folder;
    for (auto& [path, blob] : places_) {
        list += path + "\t" + blob + "\n";
        if (auto known = before.find(path); known != before.end() && known->second == blob) continue;
        fs::path file = folder_ / path;
        // Paths come sorted, so neighbours mostly share a folder and it is created once for them.
        if (file.parent_path() != folder) fs::create_directories(folder = file.parent_path());
        // A link can't be made over an existing file. Writing into that file instead would change
        // the cached blob, because both are the same file on disk.
        fs::remove(file);
        fs::create_hard_link(kept_ / blob, file);
    }
    for (auto& [path, blob] : before) {
        if (places_.contains(path)) continue;
        fs::path file = folder_ / path;
        fs::remove(file);
        // Climbs from the deleted file and removes folders that became empty, up to the first that
        // still holds something or the tree's own folder.
        for (file = file.parent_path(); file != folder_ && fs::is_empty(file); file = file.parent_path())
            fs::remove(file);
    }
    write(kept_ / "places", list);
}

void ResourceTree::forgetUnused() {
    std::string list = "maker\t" + maker_ + "\n";
    // The two lists lie among the blobs and must survive the loop below.
    std::set<std::string> used{"recipes", "places"};
    for (auto& [recipe, blob] : usedRecipes_) {
        list += recipe + "\t" + blob + "\n";
        used.insert(blob);
    }
    // Blobs kept by content alone have no recipe, so only their places save them.
    for (auto& [path, blob] : places_) used.insert(blob);
    write(kept_ / "recipes", list);
    for (auto& entry : fs::directory_iterator(kept_))
        if (!used.contains(entry.path().filename())) fs::remove(entry.path());
}
