// Shows every component of the interface kit in a window.
#include "tools/gallery/Gallery.h"

#include "platform/display/input/Window.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/EventLoop.h"

#include <cstdio>

int main() {
    EventLoop loop;
    try {
        // Skins are loaded before the Gallery is made, since its pages look up pictures by name.
        // An exception from here on is printed and gives exit code 1.
        qm::Gallery::loadSkins();
        auto window = std::make_shared<Window>("Gallery", 1920, 1080);
        window->stage()->add(make<qm::Gallery>());
        loop.addSource(window);
        loop.run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "gallery: %s\n", error.what());
        return 1;
    }
}
