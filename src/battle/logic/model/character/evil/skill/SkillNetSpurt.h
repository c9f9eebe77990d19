#pragma once
#include "battle/logic/model/character/evil/skill/SkillNetBase.h"

namespace qm {

/// The skill that all infected characters share.
class SkillNetSpurt : public SkillNetBase {
public:
    using SkillNetBase::SkillNetBase;
};

} // namespace qm
