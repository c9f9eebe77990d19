#include "mvc/ui/team/TeamItem2.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamItem2)

void TeamItem2::show(const TIf& clan, int32_t index, SquadSize type, bool own) {
    constexpr uint32_t OWN = 0xFFFF00, OTHER = 0xFFFFFF;
    const LanManager& texts = LanManager::instance();
    const std::pair<Ref<TextField>, std::string> fields[] = {
        {txtRank, toText(clan.ck > 0 ? clan.ck : index + 1)},
        {txtName, clan.na},
        {txtLeader, clan.cna},
        {txtMember, toText(clan.mn) + "/" + toText(clan.mv)},
        {txtLevel, texts.getLang("levelNo", clan.lv)},
        {txtWin, texts.getLang("winNo", type == SquadSize::THREE ? clan.fwc : clan.wc)},
    };
    for (const auto& [field, text] : fields) {
        field->setColour(own ? OWN : OTHER);
        field->setText(text);
    }
}

} // namespace qm
