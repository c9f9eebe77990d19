#pragma once
#include "platform/gpu/Bitmap.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

/// The maps, skies and models of effects, built from the texts in `content/models`. The same bytes each time.
class Scenery {
public:
    /// White words on black, "/" between their lines. Without this signs stay empty.
    using Letters = std::function<Pixels(const std::string& words)>;
    explicit Scenery(const std::filesystem::path& sources, Letters letters = {});
    ~Scenery();

    /// Parts of a map, and their textures: each part has one of its name, most a light map "NAME_l" too. Throws for a map
    /// that no source describes.
    std::vector<std::string> parts(const std::string& map) const;
    std::vector<std::string> textures(const std::string& map) const;
    /// All that tells how the map looks: while that stays, so does it.
    std::string text(const std::string& map) const;

    std::string part(const std::string& map, const std::string& name) const; // binary glTF
    Pixels texture(const std::string& map, const std::string& name) const;
    /// From above, as the radar's six numbers place the world on it.
    Pixels plan(const std::string& map, const std::vector<double>& radar) const;

    /// A side of a sky by the sky's key, "skybox_left" ...
    Pixels sky(const std::string& key, const std::string& face) const;
    std::string skyText(const std::string& key) const;

    /// Models of effects; empty for one that no source describes.
    std::string effect(const std::string& name) const;

private:
    struct Sources;
    std::unique_ptr<Sources> sources_;
};
