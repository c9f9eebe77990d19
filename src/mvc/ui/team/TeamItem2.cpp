#include "mvc/ui/team/TeamItem2.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamItem2)

void TeamItem2::show(const TIf& clan, int32_t index, SquadSize type, bool own) {
    const LanManager& texts = LanManager::instance();
    TeamItemBase::show(clan, index, own);
    fill(txtLevel, texts.getLang("levelNo", clan.lv), own);
    fill(txtWin, texts.getLang("winNo", type == SquadSize::THREE ? clan.fwc : clan.wc), own);
}

} // namespace qm
