#pragma once
#include "platform/core/Value.h"

class Material;
class Node3D;
class Skin;
class TextureRef;
struct Pixels;

namespace demo {

/// What packages bring to a battle, by name: the ids of textures, and models and movements as bytes. The primordial
/// worker makes it, the logic worker gets a copy.
struct Stock {
    Value textures = Value::record(), models = Value::record();

    static Stock& instance(); // of this worker
    void fill();
    void addTexture(const std::string& name, const Pixels& pixels);
    void addModel(const std::string& name, const std::string& bytes);
    /// As "map/PART" and "skybox_left" ...; without a sky's name, the map's own hangs above it.
    void addMap(const std::string& map, const std::string& sky);

private:
    void addPeople();
    void addEffects();
    std::vector<Ref<Object>> held_;
};

Ref<TextureRef> picture(const std::string& name);
/// For what lies on walls and flies about.
Ref<Material> effectMaterial(const std::string& texture);
/// The objects of a model, dressed, with their geometry on its way to the render half.
std::vector<Ref<Node3D>> model(const std::string& name, const Ref<Material>& material);

} // namespace demo
