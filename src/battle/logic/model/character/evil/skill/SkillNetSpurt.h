#pragma once
#include "battle/logic/model/character/evil/skill/SkillNetBase.h"

namespace qm {

/// The skill that all infected characters share. Battles don't use this class.
class SkillNetSpurt : public SkillNetBase {
public:
    using SkillNetBase::SkillNetBase;
};

} // namespace qm
