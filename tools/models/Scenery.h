#pragma once
#include "platform/gpu/Bitmap.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

/// Builds the maps, skies and models of effects from the texts in `content/models`. The same texts always give the same
/// bytes.
class Scenery {
public:
    /// Draws white text on black; "/" begins a new line. Without this function signs stay empty.
    using Letters = std::function<Pixels(const std::string& words)>;
    explicit Scenery(const std::filesystem::path& sources, Letters letters = {});
    ~Scenery();

    /// The names of a map's parts. Throws for a map that no source describes, as `textures` does.
    std::vector<std::string> parts(const std::string& map) const;
    /// The names of a map's textures. Each part has a texture of its own name, and most have a light map "NAME_l".
    std::vector<std::string> textures(const std::string& map) const;
    /// All text that the map's look depends on, as a cache key.
    std::string text(const std::string& map) const;

    std::string part(const std::string& map, const std::string& name) const; // binary glTF
    Pixels texture(const std::string& map, const std::string& name) const;
    /// The map from above. `radar` is the 2 x 3 matrix, row by row, that turns world coordinates into pixels.
    Pixels plan(const std::string& map, const std::vector<double>& radar) const;

    /// One side of a sky, such as "skybox_left".
    Pixels sky(const std::string& key, const std::string& face) const;
    std::string skyText(const std::string& key) const;

    /// The model of an effect; empty when no source describes it.
    std::string effect(const std::string& name) const;

private:
    struct Sources;
    std::unique_ptr<Sources> sources_;
};
