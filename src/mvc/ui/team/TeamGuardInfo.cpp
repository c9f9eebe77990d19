/*
 * Writes the clan's name and its two win counts into the panel; without clan data the former texts
 * stay.
 */
#include "mvc/ui/team/TeamGuardInfo.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamGuardInfo)

void TeamGuardInfo::setUserData(const Value& player) {
    BaseObject::setUserData(player);
    const auto clan = player.as<TpIfR>();
    if (!clan) return;
    txtTitle->setText(clan->tmN);
    txtWinTime->setText(lang("winTimesTip", clan->wc, clan->fwc));
}

} // namespace qm
