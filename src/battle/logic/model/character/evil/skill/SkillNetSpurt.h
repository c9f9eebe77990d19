#pragma once
#include "battle/logic/model/character/evil/skill/SkillNetBase.h"

namespace qm {

/// The one that all infected characters share; battles don't use it either.
class SkillNetSpurt : public SkillNetBase {
public:
    using SkillNetBase::SkillNetBase;
};

} // namespace qm
