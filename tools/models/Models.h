#pragma once
#include "platform/gpu/Bitmap.h"

#include <filesystem>
#include <memory>
#include <string>

/// Makes the sample models, movements and textures of people, monsters, weapons and what is worn, from the texts in
/// `content/models`. Members go by the names under which packages hold them, "holder_member". The same bytes each time.
class Models {
public:
    explicit Models(const std::filesystem::path& sources);
    ~Models();

    /// What is called `name` is built like `shape`, a name in the sources.
    void liken(const std::string& name, const std::string& shape);

    /// Binary glTF; empty when no source describes it.
    std::string model(const std::string& member) const;
    /// Likewise empty for what no source describes.
    Pixels texture(const std::string& member) const;

private:
    struct Sources;
    std::unique_ptr<Sources> sources_;
};
