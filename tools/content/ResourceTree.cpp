#include "tools/content/ResourceTree.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Errors.h"
#include "platform/core/Text.h"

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
const std::string versionOfVersions = "2"; // asked for by number, before anything else is known

std::string hash(std::string_view bytes) {
    unsigned char digest[16];
    crypto_generichash(digest, sizeof digest, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                       nullptr, 0);
    char hex[2 * sizeof digest + 1];
    return sodium_bin2hex(hex, sizeof hex, digest, sizeof digest);
}

/// Decimal digits: addresses and the client's cache know versions by them.
std::string version(const std::string& hash) {
    return std::to_string(std::stoull(hash.substr(0, 15), nullptr, 16) % 1'000'000'000);
}

void write(const fs::path& path, std::string_view bytes) {
    fs::path fresh = path.string() + "." + std::to_string(getpid());
    std::ofstream file(fresh, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) throw IoError("can't write " + path.string());
    fs::rename(fresh, path);
}

/// Drawings depend on the code that makes them.
std::string programStamp() {
    fs::path program = fs::read_symlink("/proc/self/exe");
    return std::to_string(fs::file_size(program)) + "/" +
           std::to_string(fs::last_write_time(program).time_since_epoch().count());
}

} // namespace

std::string readFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw IoError("can't read " + path.string());
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

std::string packed(std::string_view text) {
    ByteArray bytes(text);
    bytes.deflate();
    return bytes.toString();
}

ResourceTree::ResourceTree(fs::path folder) : folder_(std::move(folder)), kept_(folder_ / "kept") {
    fs::create_directories(kept_);
    readRecipes();
}

ResourceTree::Blob ResourceTree::keep(std::string_view bytes) {
    Blob blob = hash(bytes);
    if (!fs::exists(kept_ / blob)) write(kept_ / blob, bytes);
    return blob;
}

ResourceTree::Blob ResourceTree::keep(const std::string& recipe, const std::function<std::string()>& make) {
    std::string name = hash(recipe);
    auto known = recipes_.find(name);
    bool isKept = known != recipes_.end() && fs::exists(kept_ / known->second);
    return usedRecipes_[name] = isKept ? known->second : keep(make());
}

std::string ResourceTree::read(const Blob& blob) const { return readFile(kept_ / blob); }

void ResourceTree::place(const std::string& address, const Blob& blob) {
    places_[mainRoot + address] = places_[backupRoot + address] = blob;
}

void ResourceTree::addConfig(const std::string& path, const Blob& blob) {
    std::string key = path; // only the first "/" changes
    if (size_t slash = key.find('/'); slash != std::string::npos) key[slash] = '_';
    configVersions_[key] = version(blob);
    places_[mainRoot + configFolder + path + "." + version(blob) + ".qmdt"] = blob;
    places_[backupRoot + configFolder + path + ".qmdt"] = blob;
}

void ResourceTree::addPlain(const std::string& name, const std::string& backupName, const Blob& blob) {
    places_[mainRoot + configFolder + name] = places_[backupRoot + configFolder + backupName] = blob;
}

std::string ResourceTree::addFile(const std::string& path, const std::string& extension, const Blob& blob,
                                  std::string as) {
    if (as.empty()) as = version(blob);
    place(path + "." + as + extension, blob);
    return as;
}

std::string ResourceTree::addFolder(const std::string& path, const Files& files) {
    std::string content;
    for (auto& [name, blob] : files) content += name + " " + blob + "\n";
    std::string number = version(hash(content));
    for (auto& [name, blob] : files) place(path + "." + number + "/" + name, blob);
    return number;
}

void ResourceTree::addList(const std::string& path, const std::map<std::string, std::string>& entries, const char* key,
                           const char* value) {
    std::string text = "<list>\n";
    for (auto& [name, what] : entries)
        text += std::string("<i ") + key + "=\"" + escapeMarkup(name) + "\" " + value + "=\"" + escapeMarkup(what) +
                "\"/>\n";
    Blob blob = keep(packed(text + "</list>\n"));
    if (path == "versionversion") addPlain(path + "." + versionOfVersions + ".qmdt", path + ".qmdt", blob);
    else addConfig(path, blob);
}

void ResourceTree::finish() {
    for (auto& [list, entries] : versions) addList(list, entries, "key", "value");
    addList("resource", resources, "name", "url");
    addList("versionversion", configVersions_, "key", "value");

    fs::path fresh = folder_ / "fresh", old = folder_ / "old";
    fs::remove_all(fresh);
    fs::remove_all(old);
    std::set<fs::path> folders;
    for (auto& [path, blob] : places_) {
        fs::path file = fresh / path;
        if (folders.insert(file.parent_path()).second) fs::create_directories(file.parent_path());
        fs::create_hard_link(kept_ / blob, file);
    }
    fs::create_directories(old);
    for (auto& entry : fs::directory_iterator(fresh)) {
        fs::path name = entry.path().filename();
        if (fs::exists(folder_ / name)) fs::rename(folder_ / name, old / name);
        fs::rename(entry.path(), folder_ / name);
    }
    fs::remove_all(fresh);
    fs::remove_all(old);
    forgetUnused();
}

void ResourceTree::readRecipes() {
    std::ifstream file(kept_ / "recipes");
    std::string recipe, blob;
    std::getline(file, recipe);
    if (recipe != programStamp()) return;
    while (file >> recipe >> blob) recipes_[recipe] = blob;
}

void ResourceTree::forgetUnused() {
    std::string list = programStamp() + "\n";
    std::set<std::string> used{"recipes"};
    for (auto& [recipe, blob] : usedRecipes_) {
        list += recipe + " " + blob + "\n";
        used.insert(blob);
    }
    for (auto& [path, blob] : places_) used.insert(blob);
    write(kept_ / "recipes", list);
    for (auto& entry : fs::directory_iterator(kept_))
        if (!used.contains(entry.path().filename())) fs::remove(entry.path());
}
