// engine-demo --shots FOLDER            draws the 3D engine's scenes on two threads, as a battle does, and checks them
// engine-demo --lineup FILE PICTURE     draws figures beside each other, as `content/models` now has them; a line each:
//
//     view 0 -700 150  0 0 90                                    where the camera stands, and at what it looks
//     nan_lieying/ct zhanliqianpao/pao 0.25  -80 0 30 bq/weapon.rifle
//
// The figure and its side, the clips of legs and trunk and the share of them that is over, x, y and turn, and what it
// holds: the kind of its hold, and a shape. `evil_shijia` and `beetle_tp` have no sides and hold nothing.
//
// engine-demo --look MAP FOLDER VIEW...   takes pictures of a map, as `content/models` now has it: '0 -700 150  0 0 90'
// is
//                                         where the camera stands, and at what it looks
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
    const std::string mode = count > 1 ? words[1] : "";
    if (!(mode == "--shots" && count == 3) && !(mode == "--lineup" && count == 4) && !(mode == "--look" && count > 4)) {
        std::cerr << "usage: engine-demo --shots FOLDER | --lineup FILE PICTURE | --look MAP FOLDER VIEW...\n";
        return 2;
    }
    EventLoop loop;
    try {
        if (mode == "--lineup") {
            showLineUp(words[2], words[3]);
            return 0;
        }
        if (mode == "--look") {
            showMap(words[2], words[3], {words + 4, words + count});
            return 0;
        }
        std::string folder = std::string(words[2]) + "/";
        std::filesystem::create_directories(folder);
        Stock::instance().fill();
        Worker::setStart(startLogicSide);
        showYard(folder);
        showEffects(folder);
        showHud(folder);
        showPreviews(folder);
    } catch (const std::exception& error) { check(false, error.what()); }
    return perWorker<Checks>().failed > 0 ? 1 : 0;
}
