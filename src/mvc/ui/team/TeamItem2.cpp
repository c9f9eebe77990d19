/*
 * Adds level and wins to the row of a clan. This show hides the base's one, which isn't virtual,
 * so rows have to be filled through this type.
 */
#include "mvc/ui/team/TeamItem2.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamItem2)

void TeamItem2::show(const TIf& clan, int32_t index, SquadSize type, bool own) {
    TeamItemBase::show(clan, index, own);
    fill(txtLevel, lang("levelNo", clan.lv), own);
    fill(txtWin, lang("winNo", type == SquadSize::THREE ? clan.fwc : clan.wc), own);
}

} // namespace qm
