#pragma once
#include "loading/BulkLoader.h"

namespace qm {

/// What the loaders of one worker share: their names, and the kinds of items.
struct BulkLoaders {
    BulkLoaders();
    static BulkLoaders& s();

    // --- The loaders ---------------------------------------------------------------------------------------------
    int enter(const Ref<BulkLoader>& loader); // adds a loader and returns its number; throws when its name is taken
    void leave(const std::string& name) { all.erase(name); }
    void dispose(); // removes all listeners, which may form reference cycles with their loaders
    std::map<std::string, Ref<BulkLoader>> all;
    int made = 0;

    // --- The kinds, and the file extensions that they are guessed by ---------------------------------------------
    std::map<std::string, BulkLoader::ItemMaker> kinds;
    std::vector<std::string> availableTypes;
    struct Extensions {
        std::string type;
        std::vector<std::string> list;
    };
    std::vector<Extensions> builtIn, registered;
    static std::vector<std::string>* listOf(std::vector<Extensions>& lists, std::string_view type);
};

} // namespace qm
