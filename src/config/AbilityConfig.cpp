/*
 * Fills the ability table from XML. Each call empties it first, then stores one list for each prop
 * element, even when createVO yields nothing for its children.
 */
#include "config/AbilityConfig.h"

#include "mvc/vo/ability/AbilityVO.h"

namespace qm {

void AbilityConfig::init(const Xml& file) {
    props = {};
    for (const Xml& owner : file.child("props").children("prop")) {
        auto abilities = List<Ref<AbilityVO>>::of();
        for (const Xml& entry : owner.children())
            if (Ref<AbilityVO> ability = AbilityVO::createVO(entry)) abilities.push(ability);
        props.push(toText(toInt32(owner.attr("id"))), abilities);
    }
}

} // namespace qm
