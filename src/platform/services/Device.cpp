/*
 * Connects the program with the desktop it runs on. Screen, clipboard and file choice go to a
 * replaceable `Desktop` object, while links, saved files and the exit code are handled here. The
 * desktop and the exit code are kept per worker.
 */
#include "platform/services/Device.h"

#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Settings.h"
#include "platform/services/WholeFile.h"

#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {
struct State {
    std::shared_ptr<Device::Desktop> desktop = std::make_shared<Device::Desktop>();
    int exitCode = 0;
};
Device::Desktop& desktop() { return *perWorker<State>().desktop; }
} // namespace

void Device::Desktop::chooseFile(const std::string&, const std::string&, FileChosen done) {
    // Without a real desktop nothing is chosen: the answer is an empty name without content, given
    // on a later turn and not during the call.
    EventLoop::current().post([done] { done("", {}); });
}

void Device::use(std::shared_ptr<Desktop> next) {
    // Null brings back the plain `Desktop`, so `desktop()` has an object to refer to.
    perWorker<State>().desktop = next ? std::move(next) : std::make_shared<Desktop>();
}

Device::Size Device::screenSize() { return desktop().screenSize(); }
void Device::keepAwake(bool on) { desktop().keepAwake(on); }
void Device::setClipboard(const std::string& text) { desktop().setClipboard(text); }
std::string Device::clipboard() { return desktop().clipboard(); }
void Device::chooseFile(const std::string& description, const std::string& patterns, FileChosen done) {
    desktop().chooseFile(description, patterns, std::move(done));
}

std::string Device::osText() {
    utsname system{};
    return uname(&system) == 0 ? std::string(system.sysname) + " " + system.release : "Linux";
}

bool Device::openUrl(const std::string& address) {
    std::string start = toLower(std::string_view(address).substr(0, 8));
    if (!start.starts_with("http://") && !start.starts_with("https://")) {
        Log::warning("an address that is neither http nor https is not opened");
        return false;
    }
    std::string browser = Settings::text("browser").value_or("xdg-open");
    // The browser is started without a shell, so an address with spaces or & arrives as one
    // argument.
    char* words[] = {browser.data(), const_cast<char*>(address.c_str()), nullptr};
    pid_t child;
    if (posix_spawnp(&child, browser.c_str(), nullptr, nullptr, words, environ) != 0) {
        Log::warning("the browser can't be started");
        return false;
    }
    // A child that has ended stays in the process table until it is waited for. The thread does
    // that, so the caller isn't held up until the browser closes.
    std::thread([child] { waitpid(child, nullptr, 0); }).detach();
    return true;
}

std::string Device::saveFile(const std::string& name, const ByteArray& bytes) {
    if (name.find('/') != std::string::npos || !WholeFile::staysBelow(name)) throw ArgumentError("not a file name");
    fs::path wanted = Settings::folder() / "saved" / name, path = wanted;
    // Looks for a free name: if "a.png" exists, "a-2.png" is tried, then "a-3.png". Each try
    // starts from `wanted`, so the numbers don't pile up.
    for (int i = 2; fs::exists(path); ++i)
        path.replace_filename(wanted.stem().string() + "-" + std::to_string(i) + wanted.extension().string());
    WholeFile::write(path, bytes.view());
    Log::info("saved " + path.string());
    return path.string();
}

void Device::exit(int code) {
    perWorker<State>().exitCode = code;
    // Posted, so that the code running now finishes its turn before the loop is told to stop.
    EventLoop::current().post([] { EventLoop::current().stop(); });
}
int Device::exitCode() { return perWorker<State>().exitCode; }
