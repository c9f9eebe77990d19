/*
 * Reads and writes files in one piece and checks relative paths by their parts. Reading gives
 * nothing on failure, while writing throws; a new content is prepared beside the target and then
 * renamed over it.
 */
#include "platform/services/WholeFile.h"

#include "platform/core/Errors.h"
#include "platform/core/Text.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <utility>

namespace fs = std::filesystem;

namespace {

class Descriptor {
public:
    explicit Descriptor(int number) : number_(number) {}
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() { close(); }
    int number() const { return number_; }
    bool close() {
        // Marked closed beforehand, so the destructor can't close a number that may by then belong
        // to another file.
        int closing = std::exchange(number_, -1);
        return closing < 0 || ::close(closing) == 0;
    }

private:
    int number_;
};

bool writeAll(int file, std::span<const uint8_t> bytes) {
    while (!bytes.empty()) {
        ssize_t count = ::write(file, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) return false;
        bytes = bytes.subspan(static_cast<size_t>(count));
    }
    return true;
}

} // namespace

bool WholeFile::staysBelow(std::string_view relative) {
    // The system calls stop at a zero byte and would open a shorter path than the one checked
    // here.
    if (relative.find('\0') != std::string_view::npos) return false;
    for (const std::string& part : split(relative, "/"))
        if (part.empty() || part == "." || part == "..") return false;
    return true;
}

std::optional<std::vector<uint8_t>> WholeFile::read(const fs::path& path) {
    Descriptor file(::open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)); // a pipe must not hold us up
    struct stat about{};
    if (file.number() < 0 || fstat(file.number(), &about) != 0 || !S_ISREG(about.st_mode)) return {};
    std::vector<uint8_t> bytes(static_cast<size_t>(about.st_size));
    size_t filled = 0;
    // The size is that of the moment of opening. A file that shrinks meanwhile ends the loop early
    // and the vector is cut to what came; bytes added later are left out.
    while (filled < bytes.size()) {
        ssize_t count = ::read(file.number(), bytes.data() + filled, bytes.size() - filled);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return {};
        if (count == 0) break;
        filled += static_cast<size_t>(count);
    }
    bytes.resize(filled);
    return bytes;
}

void WholeFile::write(const fs::path& path, std::span<const uint8_t> bytes) {
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    fs::path aside = path;
    aside += UNFINISHED;
    Descriptor file(::open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600));
    // The order matters: the data must be on disk before the rename, or a crash could leave the
    // real name with incomplete content. The rename replaces the target in one step, so readers
    // see the old file or the new one.
    bool written = file.number() >= 0 && writeAll(file.number(), bytes) && fdatasync(file.number()) == 0 &&
                   file.close() && ::rename(aside.c_str(), path.c_str()) == 0;
    if (written) return;
    // Read before the removal below, which may change errno.
    std::string why = std::strerror(errno);
    if (file.number() >= 0) fs::remove(aside, ignored);
    throw IoError("a file can't be written: " + why);
}
