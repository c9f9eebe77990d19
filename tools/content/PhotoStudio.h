#pragma once
#include "tools/content/Tables.h"
#include "tools/models/Photo.h"
#include "tools/models/Sources.h"

#include <functional>
#include <map>
#include <mutex>
#include <set>

/// Renders "photos" from the models in finished packages: pictures of single weapons and people, and of scenes on maps.
/// Several threads may use it at once.
class PhotoStudio {
public:
    /// Reads a file of the resource tree by its path without the version, such as
    /// "assets/weapon/dao_junren/material.reel". Called on all threads.
    using Read = std::function<std::string(const std::string& path)>;
    PhotoStudio(const Tables& tables, Read read) : tables_(tables), read_(std::move(read)) {}

    /// A weapon by its name, on a transparent background.
    Pixels thing(const std::string& name, int width, int height) const;
    /// A person or monster from the head down to the chest. With `whole` it is shown down to the knees, and people hold
    /// a rifle.
    Pixels person(const std::string& name, int width, int height, bool whole) const;
    /// Something to wear, on a person shown in plain grey.
    Pixels worn(const std::string& name, int width, int height) const;
    static constexpr const char* wearer = "nan_lieying";
    /// A scene on a map, as a block of content/pictures/photos.txt describes it.
    Pixels scene(const Sources::Block& photo);
    void forget(const std::string& map); // frees a map that no scene needs any more

    /// What a photo's cache key is made from: the text that describes its scene, people's poses, and the addresses of
    /// all files that it shows.
    std::string textOf(const Sources::Block& photo) const;
    /// What the goods tables say of a person's pose with a thing that he holds or wears; "": none.
    std::string poseOf(const std::string& who, const std::string& thing) const;
    std::set<std::string> filesOf(const std::string& goods) const;
    std::set<std::string> filesOf(const std::string& who, const std::string& thing) const;
    std::set<std::string> filesOf(const Sources::Block& photo) const;

    /// The weapon that a person or monster holds in a photo taken with `person`, or "".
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
