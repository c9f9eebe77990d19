/*
 * Adds the clan's level and a progress bar to the clan details. The base class handles the rest
 * and asks allows which buttons the player's post permits.
 */
#include "mvc/ui/team/TeamInfoView2.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamLevelConfig.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamInfoView2)

void TeamInfoView2::built() {
    TeamInfoBase::built();
    // Keeps the width of the bar before it takes a value, as the scale on which the pointer is
    // placed.
    _barWidth = barLevel->width();
}

void TeamInfoView2::setUserData(const Value& detail) {
    TeamInfoBase::setUserData(detail);
    if (const auto clan = detail.as<TIfR>(); clan && clan->tid > 0) showLevel(*clan);
}

/// The bar goes from the honour of the present level to that of the next.
void TeamInfoView2::showLevel(const TIfR& clan) {
    const int32_t level = TeamLevelConfig::getLvByHonor(clan.hnr);
    const int32_t from = TeamLevelConfig::getHonorByLv(level);
    // Keeps the span at 1 or more, so that share never divides by zero when the next level needs
    // no more honour than this one.
    const int32_t next = std::max(TeamLevelConfig::getHonorByLv(level + 1), from + 1);
    // Takes dhnr out and adds the whole daily limit: with hnr 200, dhnr 50 and a limit of 100,
    // reach is 250. On a bar from 100 to 300 the pointer then stands at 0.75.
    const int32_t reach = clan.hnr - clan.dhnr + TeamConfig::teamDailyHonorLimit();
    const auto share = [&](int32_t honour) { return double(honour - from) / (next - from); };
    txtLevel->setText("LV" + toText(level));
    barLevel->setValue(std::min(share(clan.hnr), 1.0));
    pointer->setVisible(share(reach) <= 1);
    pointer->setX(barLevel->x() + std::clamp(share(reach), 0.0, 1.0) * _barWidth - pointer->width() / 2);
    barLevel->setTip(Ref<IToolTip>(&MailToolTip::instance()), lang("teamHonorTip", clan.hnr, next, reach));
}

bool TeamInfoView2::allows(int32_t post, int32_t right) const {
    return post > 0 && TeamDutyConfig::getRightsByPost(post).contains(right);
}

} // namespace qm
