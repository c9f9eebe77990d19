/*
 * Reads infected characters from table rows, with attacks in the child `shuxing`, the climbing
 * coefficient in `xishu` and the skill in `skill`, and makes the player's own object from an entry
 * and its info.
 */
#include "mvc/vo/commodity/EvilVO.h"

#include "mvc/vo/Attributes.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

Ref<EvilVO> EvilVO::valueOfXML(const Xml& row) {
    auto evil = make<EvilVO>();
    evil->readFigure(row);
    read(row.child("shuxing"), "hj", evil->bulletProof, "evilgjl", evil->attack, "evilzjl", evil->thump, "evilfw",
         evil->attackRange, "evilpl", evil->attackInterval, "eviljz", evil->frozenTime, "evilccsd", evil->spurtSpeed,
         "evilccjl", evil->spurtDistance, "evilzjlq", evil->thumpCoolDown, "evilyzsd", evil->frozenSpeed);
    read(row.child("xishu"), "pqxs", evil->climbMoveCoefficient);
    evil->readSkill(row.child("skill"));
    return evil;
}

void EvilVO::readSkill(const Xml& skill) {
    // Must be read first, as it decides which attributes count: `bomb` is read for a jet alone,
    // `cool` for both kinds. With another type the skill's numbers stay 0.
    read(skill, "type", skillType);
    if (skillType == SKILL_JET) read(skill, "bomb", bombID, "cool", skillCoolDown);
    if (skillType == SKILL_CRAZY)
        read(skill, "speedup", speedUp, "dmg", damageUp, "dmgiv", damageIntervalUp, "dmgrg", damageRangeUp, "time",
             SkillDuration, "cool", skillCoolDown);
}

Ref<EvilVO> EvilVO::getData(const Ref<EquipmentInfo>& info) {
    Ref<EvilVO> entry = info ? entryOf<EvilVO>(info->id) : Ref<EvilVO>();
    if (!entry) return {};
    auto evil = make<EvilVO>();
    evil->takeOwned(*entry, *info);
    return evil;
}

} // namespace qm
