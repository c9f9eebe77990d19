// engine-demo --shots FOLDER    draws the 3D engine's scenes on two threads, as a battle does, and checks them
#include "tools/engine-demo/Demo.h"

#include "platform/core/PerWorker.h"
#include "platform/gpu/Bitmap.h"
#include "platform/loop/EventLoop.h"
#include "platform/loop/Worker.h"
#include "platform/scene/UploadQueues.h"
#include "tools/engine-demo/LogicSide.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Stock.h"

#include <filesystem>
#include <iostream>

using namespace demo;

struct Checks {
    int failed = 0;
};

void demo::check(bool holds, const std::string& what) {
    std::cout << (holds ? "ok    " : "FAILS ") << what << "\n";
    perWorker<Checks>().failed += !holds;
}

int main(int count, char** words) {
    if (count != 3 || std::string(words[1]) != "--shots") {
        std::cerr << "usage: engine-demo --shots FOLDER\n";
        return 2;
    }
    std::string folder = std::string(words[2]) + "/";
    std::filesystem::create_directories(folder);
    EventLoop loop;
    try {
        Stock::instance().fill();
        Worker::setStart(startLogicSide);
        showYard(folder);
        showEffects(folder);
        showHud(folder);
        showPreviews(folder);
    } catch (const std::exception& error) { check(false, error.what()); }
    return perWorker<Checks>().failed > 0 ? 1 : 0;
}
