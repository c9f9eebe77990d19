#pragma once
#include "tools/content/Tables.h"
#include "tools/models/Photo.h"
#include "tools/models/Sources.h"

#include <functional>
#include <map>
#include <mutex>
#include <set>

/// Takes photos of what finished packages hold: weapons and people by themselves, and scenes on maps. For several
/// threads at once.
class PhotoStudio {
public:
    /// Reads a file of the tree by its address without the version. Called on all threads.
    using Read = std::function<std::string(const std::string& path)>;
    PhotoStudio(const Tables& tables, Read read) : tables_(tables), read_(std::move(read)) {}

    /// A weapon by its name, lying on a transparent ground.
    Pixels thing(const std::string& name, int width, int height) const;
    /// A figure down to its chest, or with `whole` down to its knees; people then hold a rifle.
    Pixels person(const std::string& name, int width, int height, bool whole) const;
    /// Something to wear, on a grey figure.
    Pixels worn(const std::string& name, int width, int height) const;
    static constexpr const char* wearer = "nan_lieying";
    /// A scene on a map, as a block of content/pictures/photos.txt describes it.
    Pixels scene(const Sources::Block& photo);
    void forget(const std::string& map); // frees a map that no scene needs any more

    /// The text that describes a scene, and the files that a photo shows. Together they make its cache key.
    std::string textOf(const Sources::Block& photo) const;
    std::set<std::string> filesOf(const std::string& goods) const;
    std::set<std::string> filesOf(const std::string& who, const std::string& thing) const;
    std::set<std::string> filesOf(const Sources::Block& photo) const;

    /// The thing that a figure holds in its own photo, or "".
    std::string thingOf(const std::string& who, bool whole) const;

private:
    using Parts = std::vector<std::shared_ptr<const PhotoScene::Triangles>>;
    struct Map {
        std::once_flag read;
        PhotoScene scene;
    };
    pugi::xml_node row(const std::string& goods) const;
    struct Clips {
        std::string legs, trunk;
    };
    Clips clipsOf(const std::string& who, const std::string& thing) const;
    std::string packageOf(const std::string& clips) const;
    const PhotoScene& map(const std::string& key);
    struct Cast;
    static Cast castOf(const Sources::Words& line);
    Parts figure(const Cast& cast) const;

    const Tables& tables_;
    const Read read_;
    std::mutex making_;
    std::map<std::string, std::unique_ptr<Map>> maps_;
};
