#pragma once
#include "platform/gpu/Bitmap.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Node3D;
class Skin;
class Sources;

/// Makes the sample models, movements and textures of people, monsters, weapons and what is worn, from the texts in
/// `content/models`. `holder` and `member` are the two halves of a name in a package, "HOLDER_MEMBER". The same texts
/// always give the same bytes.
class Models {
public:
    explicit Models(const std::filesystem::path& sources);
    ~Models();

    /// Makes `name` look like `other`, unless the sources describe `name` itself.
    void liken(const std::string& name, const std::string& other) { likes_[name] = other; }

    /// All text that the models and movements depend on, as a cache key.
    std::string text() const;

    /// A model or a set of clips as binary glTF; empty when no source describes it.
    std::string model(const std::string& holder, const std::string& member) const;
    /// A texture; it has no pixels when no source describes it.
    Pixels texture(const std::string& holder, const std::string& member) const;

private:
    using Objects = std::vector<Ref<Node3D>>;
    struct Look; // the source line that describes a person or monster, for one side of the battle
    struct Dressed;
    Dressed dress(const Look& look, const std::string& arm) const;
    std::string clips(const std::string& member) const;
    Look look(const std::string& holder, const std::string& member) const;
    Objects figure(const Look& look, const std::string& part) const;
    Objects doll(const std::string& member) const;
    Objects ownWeapon(const std::string& shape) const;
    Objects shownWeapon(const std::string& shape) const;
    Objects worn(const std::string& shape) const;
    /// Name of the source block for `name`, or else for what `liken` made it look like; "" if there is neither.
    std::string described(const std::string& kind, const std::string& name) const;

    std::unique_ptr<Sources> sources_;
    std::map<std::string, std::string> likes_;
};
