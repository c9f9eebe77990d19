#pragma once
#include "platform/data/Record.h"

namespace qm {

/// A first-person look that the game-box client puts on all weapons of one of its types. A row of the box-weapon table.
class BoxWeaponVO : public Record {
public:
    int32_t id = 0;
    std::string name;
    std::string mc;   // model, when it is not its own
    int32_t type = 0; // `GameBoxWeaponType`
    std::string fpAnim, showAnim;

    std::string getFpModelName() const { return modelName() + "_fp"; }
    std::string modelVersion() const, materialVersion() const;
    std::string modelUrl() const, backupModelUrl() const;
    std::string materialUrl() const, backupMaterialUrl() const;

    RECORD(BoxWeaponVO, (Record), (id, name, mc, type, fpAnim, showAnim))

private:
    std::string modelName() const { return mc.empty() ? name : mc; }
};

/// As what a battle weapon shows itself in first person.
class ShowWeaponVO : public Object {
public:
    int32_t id = 0;
    std::string name, mc;
    int32_t type = 0;
    std::string fpAnim, showAnim;
    int32_t effectType = 0;

    std::string getFpModelName() const { return (mc.empty() ? name : mc) + "_fp"; }
};

} // namespace qm
