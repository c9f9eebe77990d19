#pragma once
#include "platform/core/Object.h"

namespace qm {

/// The level of a character in an infection battle, and its effects.
class QMBattleEvilAbility : public Object {
public:
    void init() {}

    int32_t level() const { return _level; }
    void setLevel(int32_t level) { _level = level; }
    double harmfulness() const { return 1 + 0.1 * _level; } // factor on the damage that the character does
    int32_t hp = 0;

private:
    int32_t _level = 0;
};

} // namespace qm
