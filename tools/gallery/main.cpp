// gallery           shows every component of the interface kit in a window
// gallery FOLDER    writes a picture of each page
#include "tools/gallery/Gallery.h"

#include "platform/display/input/Input.h"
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
            int page = 0;
            stage->add(make<qm::Gallery>());
            UiDriver driver(stage);
            // Something is open on each page.
            for (const char* steps :
                 {"press main0", "click tabs.item1\nclick dropOne.btn", "click tabs.item2\npress tipped",
                  "click tabs.item3\nclick channels", "click vOpen"}) {
                driver.run(steps);
                driver.pause(1000);
                const std::string file = std::string(words[1]) + "/page" + std::to_string(page++) + ".png";
                driver.shot(file);
                std::printf("%s\n", file.c_str());
                stage->input().release();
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
