#pragma once
#include "platform/scene/Skin.h"

class ClipSwitch;
class Material;

namespace demo {

/// A player's figure: skins that hang on each other's bones, each with its movements.
class Figure : public Object {
public:
    Ref<Node3D> root = make<Node3D>();

    /// Without a weapon's material its hands are empty.
    static Ref<Figure> seenByOthers(const Ref<Material>& body, const Ref<Material>& weapon = {});
    static Ref<Figure> seenByHimself(const Ref<Material>& arms, const Ref<Material>& weapon);
    Ref<Skin> add(const std::string& modelName, const std::string& skin, const Ref<Material>& material);
    void play(const Ref<Skin>& skin, const std::string& movements, const std::string& clip, double speed = 1);
    void step();
    void pose(double part); // as all that it plays is after a share of the clip
    void fire();            // at the muzzle of the weapon that others see

private:
    struct Player {
        Ref<Skin> skin;
        Ref<ClipSwitch> clips;
        std::vector<Ref<Node3D>> joints;
    };
    std::vector<Player> players_;
};

} // namespace demo
