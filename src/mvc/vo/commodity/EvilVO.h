#pragma once
#include "mvc/vo/commodity/CharacterVO.h"

#include <cmath>

namespace qm {

/// An infected character, with attacks and a skill of its own.
class EvilVO : public FigureVO {
public:
    static constexpr int32_t TYPE_ATTACK_NORMAL = 0, TYPE_ATTACK_HARD = 1;
    static constexpr const char* SKILL_JET = "jet";
    static constexpr const char* SKILL_CRAZY = "crazy";

    static Ref<EvilVO> valueOfXML(const Xml& row);
    static Ref<EvilVO> getData(const Ref<EquipmentInfo>& info); // none for an unknown id

    double bulletProof = NAN;
    double climbMoveCoefficient = NAN;

    // --- Attacks -------------------------------------------------------------------------------------------------
    int32_t attack = 0, thump = 0; // light and heavy
    int32_t attackRange = 0;
    double attackInterval = NAN;
    int32_t thumpCoolDown = 0;
    double frozenTime = NAN, frozenSpeed = NAN;
    int32_t spurtSpeed = 0, spurtDistance = 0;

    // --- Skill: one of the two kinds -----------------------------------------------------------------------------
    std::string skillType;
    int32_t skillCoolDown = 0;
    int32_t bombID = 0; // jet: the weapon that it throws
    int32_t speedUp = 0, damageUp = 0, damageRangeUp = 0, SkillDuration = 0;
    double damageIntervalUp = 0;

    std::string getFp1ModelName() const { return "fp1"; }
    std::string getFp2ModelName() const { return "fp2"; }
    std::string getTpUpModelName() const { return "tp_up"; }
    std::string getTpLowModelName() const { return "tp_low"; }
    std::string getFpMaterialName() const { return "fp_" + name; }
    std::string getTpMaterialName() const { return "tp_" + name; }

private:
    void readSkill(const Xml& skill);
};

} // namespace qm
