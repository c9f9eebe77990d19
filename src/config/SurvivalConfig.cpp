/*
 * Sorts the file's groups by position into two reward tables, keyed by id as text.
 */
#include "config/SurvivalConfig.h"

#include "mvc/vo/survival/SurvivalVO.h"

namespace qm {

void SurvivalConfig::fill(const Xml& file) {
    s().rewards = {};
    s().converts = {};
    bool boxes = true; // the first group; all others are exchanges
    for (const Xml& group : file.children()) {
        for (const Xml& element : group.children())
            if (boxes) {
                Ref<BoxReward> box = BoxReward::valueOfXML(element);
                s().rewards.push(toText(box->id), box);
            } else {
                Ref<ConvertReward> exchange = ConvertReward::valueOfXML(element);
                s().converts.push(toText(exchange->id), exchange);
            }
        // Reset after the group and not after an element, so that an empty first group still
        // counts and the exchanges are not read as boxes.
        boxes = false;
    }
}

} // namespace qm
