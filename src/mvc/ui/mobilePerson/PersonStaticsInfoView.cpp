/*
 * Writes a player's career counts into their fields and derives two ratios from them. Null or data
 * of another type leaves the fields unchanged.
 */
#include "mvc/ui/mobilePerson/PersonStaticsInfoView.h"

#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Numbers.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(PersonStaticsInfoView)

static std::string ratio(int32_t count, int32_t by) { return by == 0 ? "0" : toFixed(double(count) / by, 2); }

void PersonStaticsInfoView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<PlayerVO> player = data.as<PlayerVO>();
    if (!player) return;
    for (const auto& [field, count] :
         {std::pair(jisha, player->killCount), std::pair(siwang, player->deadCount),
          std::pair(leisha, player->bombKill), std::pair(baotou, player->hsCount), std::pair(daosha, player->knifeKill),
          std::pair(shengli, player->winCount), std::pair(shibai, player->failCount)})
        field->setText(toText(count));
    // The division is done in `double`: 3 kills and 4 deaths give 0.75, not 0. With no deaths the
    // field shows "0", however many kills there are.
    jsswbi->setText(ratio(player->killCount, player->deadCount));
    shengfubi->setText(ratio(player->winCount, player->failCount));
}

} // namespace qm
