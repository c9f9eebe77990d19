/*
 * Fills in what this row adds to the common member row: the member's identity and a bar for
 * today's activity.
 */
#include "mvc/ui/team/TeamPlayerItem2.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerItem2)

TeamPlayerItem2::TeamPlayerItem2(const Skin& skin) : TeamPlayerItemBase(skin, Names::SHOW_TEAM_PLAYER_MANAGE_POPUP) {}

std::string TeamPlayerItem2::postName(int32_t post) const { return TeamDutyConfig::getPostName(post); }

void TeamPlayerItem2::setUserData(const Value& member) {
    // Must run first, because it stores the member from which `colour()` below picks the colour.
    TeamPlayerItemBase::setUserData(member);
    const auto shown = member.as<MIf>();
    if (!shown) return;
    txtActiveLevel->setText(TeamMemberIdentityConfig::getIdentityName(shown->idt));
    txtActiveLevel->setColour(colour());
    const int32_t limit = TeamConfig::memberDailyActiveLimit();
    // With a limit of 200, an activity of 50 gives 0.25 and one of 300 is capped at 1. The cast
    // avoids integer division, and a limit of 0 gives an empty bar instead of a division by zero.
    barActive->setValue(limit > 0 ? std::min(double(shown->das) / limit, 1.0) : 0);
    barActive->setTip(Ref<IToolTip>(&ChangeTip::instance()), lang("activeTip", shown->das, limit, shown->tas));
}

} // namespace qm
