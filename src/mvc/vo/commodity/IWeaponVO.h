#pragma once
#include "platform/data/Record.h"

namespace qm {

/// What a weapon's look consists of.
class IWeaponVO : public Record {
public:
    int32_t id = 0;
    std::string name;
    std::string mc; // model, when it is not its own
    int32_t type = 0;
    std::string fpAnim, showAnim;

    std::string getFpModelName() const { return modelName() + "_fp"; }

    RECORD(IWeaponVO, (Record), (id, name, mc, type, fpAnim, showAnim))

protected:
    std::string modelName() const { return mc.empty() ? name : mc; }
};

} // namespace qm
