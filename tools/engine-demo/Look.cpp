/*
 * Saves a numbered picture of a map for each camera place it is given. All views are read and
 * checked before the map is loaded or a GPU context opened, so a bad one stops the run early. The
 * map and its sky go into Stock before addMap() builds the tree, and then one tree, camera and
 * Drawing serve all views, with only the camera moved in between.
 */
#include "platform/display/testing/Png.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "tools/content/Tables.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/Drawing.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Scene.h"
#include "tools/engine-demo/Stock.h"
#include "tools/models/Sources.h"

#include <filesystem>
#include <iostream>

namespace demo {

/// Empty for a map that hangs up its own.
static std::string skyOf(const std::string& map) {
    const Tables tables("content/tables");
    const pugi::xml_node maps = tables.root("roomConfig").child("maps");
    // pugixml answers a missing node or attribute with an empty one, so an unknown map or one
    // without a skybox gives an empty text.
    return maps.find_child_by_attribute("key", map.c_str()).child("skybox").attribute("key").value();
}

void showMap(const std::string& map, const std::string& folder, const std::vector<std::string>& views) {
    constexpr int width = 1280, height = 720;
    std::vector<std::vector<double>> places;
    for (const std::string& view : views) {
        std::vector<double>& numbers = places.emplace_back();
        for (const std::string& word : wordsOf(view)) numbers.push_back(Sources::number(word));
        // For example "0 -700 150 0 0 90" stands at {0, -700, 150} and looks at {0, 0, 90}.
        if (numbers.size() != 6)
            throw FormatError("six numbers tell where the camera stands and at what it looks: " + view);
    }
    Stock::instance().addMap(map, skyOf(map));
    const Ref<Stage> stage = openStage(width, height);
    const StepClock clock;
    const Ref<Node3D> root = make<Node3D>();
    const Ref<Camera> camera = make<Camera>();
    root->addChild(camera);
    addMap(*root);
    camera->viewWidth = width, camera->viewHeight = height;
    Drawing drawing(width, height);
    std::filesystem::create_directories(folder);
    for (size_t i = 0; i < places.size(); ++i) {
        const std::vector<double>& at = places[i];
        camera->setPosition({at[0], at[1], at[2]});
        camera->lookAt(at[3], at[4], at[5]);
        // Numbers start at 1, in the order of the views.
        const std::string file = folder + "/" + map + "-" + std::to_string(i + 1) + ".png";
        savePng(*drawing.draw(*camera), file);
        std::cout << file << "\n";
    }
}

} // namespace demo
