#pragma once
#include "tools/content/Tables.h"
#include "tools/models/Photo.h"
#include "tools/models/Sources.h"

#include <functional>
#include <map>
#include <mutex>
#include <set>

/// Takes photos of what finished packages hold: weapons and people by themselves, and scenes on maps. For several threads
/// at once.
class PhotoStudio {
public:
    /// Reads a file of the tree by its address without the version. Called on all threads.
    using Read = std::function<std::string(const std::string& path)>;
    PhotoStudio(const Tables& tables, Read read) : tables_(tables), read_(std::move(read)) {}

    /// Of goods by their name, on clear ground: as a weapon lies, as a figure stands.
    Pixels thing(const std::string& name, int width, int height) const;
    /// A figure down to its chest, or with `whole` down to its knees, people with a rifle.
    Pixels person(const std::string& name, int width, int height, bool whole) const;
    /// What people wear, on one without colours.
    Pixels worn(const std::string& name, int width, int height) const;
    static constexpr const char* wearer = "nan_lieying";
    /// As a block of content/pictures/photos.txt tells it.
    Pixels scene(const Sources::Block& photo);
    void forget(const std::string& map); // of which all scenes are taken

    /// What a scene is told by, and the files that a photo shows: while these stay, so does it.
    std::string textOf(const Sources::Block& photo) const;
    std::set<std::string> filesOf(const std::string& goods) const;
    std::set<std::string> filesOf(const std::string& who, const std::string& thing) const;
    std::set<std::string> filesOf(const Sources::Block& photo) const;

    /// What a figure by itself has in its hands.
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
