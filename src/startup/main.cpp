// quillmere [--config FILE] [--data DIR] [--set key=value ...]
//
// Settings: "window.width" and "window.height"; "window.fullscreen", 1 or 0, by itself 1 unless a width is given;
// "script", a file with steps that are played on the window instead of a player's: the program then ends with the
// script, with code 1 when a step fails; "battle", one to begin with, "robots" or "training", or "challenge" for the
// list of stages; "lobby", which one follows the login: "desktop", or "mobile".
#include "mvc/facade/ApplicationFacade.h"
#include "platform/core/Log.h"
#include "platform/display/input/Window.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"
#include "platform/services/WholeFile.h"
#include "startup/DesktopKeys.h"
#include "startup/FirstBattle.h"
#include "startup/StartUp.h"

#include <iostream>
#include <malloc.h>

using namespace qm;

namespace {

int play(const std::string& file, const Ref<Stage>& stage) {
    const auto bytes = WholeFile::read(file);
    if (!bytes) throw IoError("there is no script " + file);
    try {
        UiDriver(stage, nullptr, false).run({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
        return 0;
    } catch (const UiError& error) {
        std::cerr << "script: " << error.what() << "\n";
        return 1;
    }
}

int run() {
    auto window = std::make_shared<Window>("Quillmere", toInt32(Settings::number("window.width", 1280)),
                                           toInt32(Settings::number("window.height", 720)));
    window->mayFillScreen = Settings::number("window.fullscreen", Settings::text("window.width") ? 0 : 1) != 0;
    window->stage()->closeIsBack = true;
    EventLoop::current().addSource(window);
    Worker::setStart([] { StartUp::beginInBackground(); });
    EventLoop::current().post([stage = window->stage()] { StartUp::begin(stage); });
    const auto keys = make<DesktopKeys>(window->stage());
    if (auto battle = Settings::text("battle"))
        ApplicationFacade::getInstance().registerMediator(make<FirstBattle>(*battle));

    if (auto script = Settings::text("script")) return play(*script, window->stage());
    EventLoop::current().run();
    return Device::exitCode();
}

} // namespace

/// By itself the C library would keep for good what each battle has freed.
static void returnFreedMemory() {
    constexpr int mib = 1 << 20;
    ::mallopt(M_MMAP_THRESHOLD, mib);
    ::mallopt(M_TRIM_THRESHOLD, 64 * mib);
    ::mallopt(M_ARENA_MAX, 2);
}

int main(int count, char** words) {
    returnFreedMemory();
    Log::nameThread("main");
    EventLoop loop;
    try {
        const auto others = Settings::start({words + 1, words + count}, "quillmere");
        if (!others.empty()) throw ArgumentError("there is no option " + others.front());
        if (Settings::text("log") == "debug") Log::setLevel(Log::Level::debug);
        return run();
    } catch (const std::exception& error) {
        std::cerr << "quillmere: " << error.what() << "\n";
        return 1;
    }
}
