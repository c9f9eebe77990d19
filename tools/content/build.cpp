/*
 * Builds the whole resource folder from the content sources. One resource tree and one set of
 * tables are passed through all makers in turn, and the results of some makers feed later ones.
 * The tree gets the text of the drawing code and a cache folder at the start, and is finished
 * after the last maker.
 */
#include "tools/content/commands.h"
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Errors.h"

#include <set>

namespace {

/// All source code that pictures, models and sounds depend on; empty outside the repository.
std::string drawingCode(const std::filesystem::path& repository) {
    // Sorted, because folders are listed in no fixed order and the same code must always give the
    // same text.
    std::set<std::filesystem::path> files;
    for (const char* folder :
         {"src/platform/gpu", "src/platform/display", "src/platform/scene", "tools/content", "tools/models"})
        if (std::filesystem::exists(repository / folder))
            for (auto& entry : std::filesystem::recursive_directory_iterator(repository / folder))
                if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") files.insert(entry.path());
    std::string code;
    for (const std::filesystem::path& file : files) code += readFile(file);
    return code;
}

/// The folder in the user's cache for drawings that all builds share; empty without a home folder.
std::filesystem::path sharedDrawings() {
    // An empty variable counts as unset; otherwise the path would be relative to the working
    // folder.
    if (const char* cache = std::getenv("XDG_CACHE_HOME"); cache && *cache)
        return std::filesystem::path(cache) / "quillmere";
    if (const char* home = std::getenv("HOME"); home && *home) return std::filesystem::path(home) / ".cache/quillmere";
    return {};
}

} // namespace

void buildTree(const std::filesystem::path& sources, const std::filesystem::path& folder) {
    // The code is looked up in the folder above the sources, so these must lie directly in the
    // repository.
    ResourceTree tree(folder, drawingCode(sources / ".."), sharedDrawings());
    Tables tables(sources / "tables");
    makeTables(sources, tables, tree);
    makeRows(sources, tree);
    makeLanguage(sources, tables, tree);
    makePackages(sources, tables, tree);
    makeScenery(sources, tables, tree);
    // Photos come before pictures, skins and the HUD, which all take them; skins also need the
    // result of the pictures.
    const Photos photos = makePhotos(sources, tables, tree);
    makeSkins(sources, photos, makePictures(sources, tables, photos, tree), tree);
    makeHud(sources, tables, photos, tree);
    makeSounds(sources, tree);
    tree.finish();
}

int build(const Words& words) {
    if (words.size() != 2) throw ArgumentError("from which sources, into which folder?");
    buildTree(words[0], words[1]);
    return 0;
}
