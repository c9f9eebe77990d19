#pragma once
#include "tools/models/Mannequin.h"

class Material;

namespace demo {

/// A player's figure, from the models in stock.
class Figure : public Mannequin {
public:
    /// Without a weapon's material its hands are empty.
    static Ref<Figure> seenByOthers(const Ref<Material>& body, const Ref<Material>& weapon = {});
    static Ref<Figure> seenByHimself(const Ref<Material>& arms, const Ref<Material>& weapon);
    void play(const Ref<Skin>& skin, const std::string& movements, const std::string& clip, double speed = 1);
    void fire(); // at the muzzle of the weapon that others see
};

} // namespace demo
