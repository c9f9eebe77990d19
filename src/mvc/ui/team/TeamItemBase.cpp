/*
 * Fills the columns that lists of clans share, in one colour for the player's own clan and another
 * for the rest.
 */
#include "mvc/ui/team/TeamItemBase.h"

#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamItemBase)

void TeamItemBase::show(const TIf& clan, int32_t index, bool own) {
    // Without a rank of its own the clan gets its place in the list, counted from 1: index 4 shows
    // as 5.
    fill(txtRank, toText(clan.ck > 0 ? clan.ck : index + 1), own);
    fill(txtName, clan.na, own);
    fill(txtLeader, clan.cna, own);
    fill(txtMember, toText(clan.mn) + "/" + toText(clan.mv), own);
}

void TeamItemBase::fill(const Ref<TextField>& field, const std::string& text, bool own) {
    field->setColour(own ? OWN : OTHER);
    field->setText(text);
}

} // namespace qm
