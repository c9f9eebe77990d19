// gallery           shows every component of the interface kit in a window
// gallery FOLDER    writes a picture of each page
#include "tools/gallery/Gallery.h"

#include "platform/display/input/Window.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Settings.h"

#include <cstdio>
#include <cstdlib>

int main(int count, char** words) {
    if (count > 1) setenv("SDL_VIDEODRIVER", "offscreen", 0);
    EventLoop loop;
    try {
        qm::Gallery::loadSkins();
        if (count > 1) {
            auto stage = make<Stage>(1920, 1080);
            stage->add(make<qm::Gallery>());
            UiDriver driver(stage);
            for (int page = 0; page < 4; ++page) {
                const std::string name = std::to_string(page);
                if (page > 0) driver.click("tabs.item" + name);
                driver.pause(1000);
                driver.shot(std::string(words[1]) + "/page" + name + ".png");
            }
        } else {
            auto window = std::make_shared<Window>("Gallery", 1920, 1080);
            window->stage()->add(make<qm::Gallery>());
            loop.addSource(window);
            loop.run();
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "gallery: %s\n", error.what());
        return 1;
    }
}
