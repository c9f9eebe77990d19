/*
 * Answers settings from four layers of key and value, and decides where the application stores its
 * files. `start` sorts the command line into a new `Run`, finds the storage folder, reads the
 * user's own file there and then installs the `Run` in the thread's `WorkerStatics`. The other
 * functions reach it through `run`, which makes one with a temporary folder if none was installed.
 * They need a thread that has `WorkerStatics`.
 */
#include "platform/services/Settings.h"

#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"

#include <array>
#include <cmath>
#include <cstdlib>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>

namespace fs = std::filesystem;

namespace {

using Table = std::map<std::string, std::string, std::less<>>;

/// One run of the application, shared by its workers.
struct Run {
    // The order is the precedence: `text` searches from the first, so `given` beats all others.
    // `layerCount` only sizes the array.
    enum Layer { given, configured, users, defaults, layerCount };

    // Guards `layers`. `folder` and `temporary` are set before the run is shared and are read
    // without it.
    std::mutex mutex;
    std::array<Table, layerCount> layers;
    fs::path folder;
    bool temporary = false;

    // Runs when the last holder lets go; a folder that was chosen or found is kept.
    ~Run() {
        std::error_code ignored;
        if (temporary) fs::remove_all(folder, ignored);
    }
};

std::shared_ptr<Run> temporaryRun() {
    auto run = std::make_shared<Run>();
    std::string name = (fs::temp_directory_path() / "storage-XXXXXX").string();
    // mkdtemp writes the name it chose over the X's, in place.
    if (!mkdtemp(name.data())) throw IoError("no temporary storage folder");
    run->folder = name;
    run->temporary = true;
    return run;
}

Run& run() {
    WorkerStatics* statics = WorkerStatics::current();
    if (!statics) throw Error("settings were asked for on a thread without event loop");
    if (!statics->inheritance) statics->inheritance = temporaryRun();
    // The cast relies on nothing but a `Run` being put into `inheritance`.
    return *static_cast<Run*>(statics->inheritance.get());
}

// Splits at the first "=" and trims only the key: "a = b=c" gives "a" the value " b=c". A later
// pair replaces an earlier one with the same key.
void addPair(Table& table, std::string_view pair) {
    size_t end = pair.find('=');
    std::string key = trim(pair.substr(0, end));
    if (end == std::string_view::npos || key.empty()) throw ArgumentError("a setting is written key=value");
    table.insert_or_assign(key, std::string(pair.substr(end + 1)));
}

void addLines(Table& table, const std::string& text) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        // "#" marks a comment only as the very first character.
        if (trim(line).empty() || line.front() == '#') continue;
        addPair(table, line);
    }
}

void addFile(Table& table, const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream text;
    if (!file || !(text << file.rdbuf() || file.eof())) throw IoError("a settings file can't be read");
    addLines(table, validUtf8(text.str()));
}

fs::path usersFolder(std::string_view application) {
    const char* data = std::getenv("XDG_DATA_HOME");
    // A relative XDG_DATA_HOME is passed over, as its standard asks.
    if (data && *data == '/') return fs::path(data) / application;
    const char* home = std::getenv("HOME");
    if (!home || !*home) throw ArgumentError("no home folder: name a storage folder with --data");
    return fs::path(home) / ".local/share" / application;
}

void makePrivate(const fs::path& folder) {
    std::error_code error;
    // Only a folder made just now gets its mode set; an existing one keeps its own.
    if (fs::create_directories(folder, error)) fs::permissions(folder, fs::perms::owner_all, error);
    if (error) throw IoError("the storage folder can't be made");
}

} // namespace

// Gives back the words it doesn't know, in order: "--set a=1 x" returns "x". The run is installed
// last, so a throw on the way leaves the former one in force.
std::vector<std::string> Settings::start(const std::vector<std::string>& words, std::string_view application) {
    auto next = std::make_shared<Run>();
    std::vector<std::string> others;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word != "--set" && word != "--config" && word != "--data") {
            others.push_back(word);
            continue;
        }
        if (++i == words.size()) throw ArgumentError(word + " needs a value");
        if (word == "--set") addPair(next->layers[Run::given], words[i]);
        if (word == "--config") addFile(next->layers[Run::configured], words[i]);
        if (word == "--data") next->folder = fs::absolute(words[i]);
    }
    if (next->folder.empty()) next->folder = usersFolder(application);
    makePrivate(next->folder);

    // Can be read only now, since "--data" may have moved the folder.
    fs::path own = next->folder / "settings";
    if (fs::exists(own)) {
        fs::permissions(own, fs::perms::owner_read | fs::perms::owner_write); // it may hold keys
        addFile(next->layers[Run::users], own);
    }
    WorkerStatics* statics = WorkerStatics::current();
    if (!statics) throw Error("settings belong to a thread with an event loop");
    statics->inheritance = next;
    return others;
}

std::optional<std::string> Settings::text(std::string_view key) {
    Run& all = run();
    std::lock_guard lock(all.mutex);
    // The first layer that has the key wins, even with an empty value. The text is copied while
    // the lock is held.
    for (const Table& layer : all.layers)
        if (auto found = layer.find(key); found != layer.end()) return found->second;
    return {};
}

double Settings::number(std::string_view key, double otherwise) {
    std::optional<std::string> value = text(key);
    double number = value ? toNumber(*value) : otherwise;
    // A value that comes out as NaN counts as absent.
    return std::isnan(number) ? otherwise : number;
}

// Goes into the topmost layer, so it hides the other three for each worker sharing this run. It
// isn't saved to a file.
void Settings::set(std::string_view key, std::string_view value) {
    Run& all = run();
    std::lock_guard lock(all.mutex);
    all.layers[Run::given].insert_or_assign(std::string(key), std::string(value));
}

void Settings::addDefaults(std::string_view lines) {
    Run& all = run();
    std::lock_guard lock(all.mutex);
    addLines(all.layers[Run::defaults], std::string(lines));
}

fs::path Settings::folder() { return run().folder; }
