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
/// `content/models`. Members go by the names under which packages hold them. The same bytes each time.
class Models {
public:
    explicit Models(const std::filesystem::path& sources);
    ~Models();

    /// What is called `name` looks like `other`, unless the sources describe it by its own name.
    void liken(const std::string& name, const std::string& other) { likes_[name] = other; }

    /// All that tells how they look and move: while that stays, so do they.
    std::string text() const;

    /// A model or a set of clips as binary glTF; empty when no source describes it.
    std::string model(const std::string& holder, const std::string& member) const;
    /// Likewise without pixels.
    Pixels texture(const std::string& holder, const std::string& member) const;

private:
    using Objects = std::vector<Ref<Node3D>>;
    struct Look; // of one side of a figure
    struct Dressed;
    Dressed dress(const Look& look, const std::string& arm) const;
    std::string clips(const std::string& member) const;
    Look look(const std::string& holder, const std::string& member) const;
    Objects figure(const Look& look, const std::string& part) const;
    Objects doll(const std::string& member) const;
    Objects ownWeapon(const std::string& shape) const;
    Objects shownWeapon(const std::string& shape) const;
    Objects worn(const std::string& shape) const;
    std::string described(const std::string& kind, const std::string& name) const; // the block's name; "" without one

    std::unique_ptr<Sources> sources_;
    std::map<std::string, std::string> likes_;
};
