/*
 * Reads, lists and writes files below one root folder. The functions that take a file name or a
 * named folder turn it into a path through `inside`, so the check against leaving the root sits in
 * one place. Listings share `collect`, which differs only by iterator. `writeAsync` copies its
 * bytes into a job and hands it to the worker's `Writer`, which runs the jobs aside one after
 * another; the other functions work at once in the caller.
 */
#include "platform/services/Files.h"

#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Settings.h"
#include "platform/services/WholeFile.h"

#include <algorithm>
#include <deque>
#include <filesystem>
#include <fnmatch.h>

namespace fs = std::filesystem;

namespace {

fs::path root() { return Settings::folder() / "files"; }

fs::path inside(std::string_view relative) {
    if (!WholeFile::staysBelow(relative)) throw ArgumentError("a path leaves the storage folder");
    return root() / relative;
}

// Case is ignored and spaces around a pattern are dropped: "A.JPG" fits the second of "*.png;
// *.jpg". No patterns fit nothing.
bool fits(const std::string& name, const std::vector<std::string>& patterns) {
    return std::any_of(patterns.begin(), patterns.end(), [&](const std::string& pattern) {
        return fnmatch(trim(pattern).c_str(), name.c_str(), FNM_CASEFOLD) == 0;
    });
}

template <class Iterator>
std::vector<Files::Entry> collect(const fs::path& folder, const std::vector<std::string>& patterns) {
    std::vector<Files::Entry> found;
    std::error_code error;
    // An error ends the walk without a throw, so a missing folder gives an empty list.
    for (Iterator at(folder, error), end; !error && at != end; at.increment(error)) {
        std::error_code gone;
        std::string name = at->path().filename().string();
        if (!at->is_regular_file(gone) || name.ends_with(WholeFile::UNFINISHED) || !fits(name, patterns)) continue;
        auto size = static_cast<int64_t>(at->file_size(gone));
        // A file that vanished since it was listed has no usable size and is left out. Below "a",
        // the file "a/b/c.png" is named "b/c.png".
        if (!gone) found.push_back({at->path().lexically_relative(folder).generic_string(), size});
    }
    // Directory iterators promise no order.
    std::sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.name < b.name; });
    return found;
}

/// One write at a time, so that the last of two to the same file is the one that stays.
class Writer : public Object {
public:
    struct Job {
        fs::path path;
        std::vector<uint8_t> bytes;
        bool written = false;
    };
    // The running job stays at the front until it is finished, so a size of 1 means that nothing
    // was running before.
    void add(std::shared_ptr<Job> job, Function<void(bool)> done) {
        waiting_.push_back({std::move(job), std::move(done)});
        if (waiting_.size() == 1) writeFirst();
    }

private:
    void writeFirst() {
        runAside(
            [job = waiting_.front().first] {
                try {
                    WholeFile::write(job->path, job->bytes);
                    job->written = true;
                } catch (const std::exception& e) { Log::warning(e.what()); }
            },
            guarded(this, [this] { finishFirst(); }));
    }
    // The next write starts before `done` is called. `done` may add a job itself; on an emptied
    // queue that add starts the write, and a start after it would run the same job twice.
    void finishFirst() {
        auto [job, done] = std::move(waiting_.front());
        waiting_.pop_front();
        if (!waiting_.empty()) writeFirst();
        done(job->written);
    }
    std::deque<std::pair<std::shared_ptr<Job>, Function<void(bool)>>> waiting_;
};

} // namespace

std::string Files::path(std::string_view relative) { return inside(relative).string(); }
std::string Files::address(std::string_view relative) { return "file://" + path(relative); }

bool Files::exists(std::string_view relative) {
    std::error_code ignored;
    return fs::is_regular_file(inside(relative), ignored);
}

int64_t Files::size(std::string_view relative) {
    std::error_code error;
    auto bytes = fs::file_size(inside(relative), error);
    return error ? 0 : static_cast<int64_t>(bytes);
}

Ref<ByteArray> Files::read(std::string_view relative) {
    std::optional<std::vector<uint8_t>> bytes = WholeFile::read(inside(relative));
    return bytes ? make<ByteArray>(std::move(*bytes)) : Ref<ByteArray>();
}

std::vector<Files::Entry> Files::list(std::string_view folder, std::string_view patterns) {
    // The root has no relative name that `inside` would accept, so "" is handled apart.
    return collect<fs::directory_iterator>(folder.empty() ? root() : inside(folder), split(patterns, ";"));
}

std::vector<Files::Entry> Files::walk(std::string_view folder) {
    return collect<fs::recursive_directory_iterator>(folder.empty() ? root() : inside(folder), {"*"});
}

void Files::writeAsync(std::string_view relative, const Ref<ByteArray>& bytes, Function<void(bool)> done) {
    auto job = std::make_shared<Writer::Job>();
    job->path = inside(relative);
    std::span<const uint8_t> view = bytes->view();
    // Copied, because the caller may change the array while the job waits.
    job->bytes.assign(view.begin(), view.end());
    perWorker<Writer>().add(std::move(job), std::move(done));
}

void Files::write(std::string_view relative, const ByteArray& bytes) {
    WholeFile::write(inside(relative), bytes.view());
}

// A missing file is no error. An empty folder is removed too, a filled one stays.
void Files::remove(std::string_view relative) {
    std::error_code ignored;
    fs::remove(inside(relative), ignored);
}
