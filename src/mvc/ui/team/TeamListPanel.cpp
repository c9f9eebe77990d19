/*
 * Turns the paged list into a ranking for one squad size. The drop list is the one place where the
 * size is kept: mode reads it, order sends it to the server, and the rows use it to pick the win
 * count. Choosing another size therefore starts the list anew.
 */
#include "mvc/ui/team/TeamListPanel.h"

#include "config/LanManager.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/team/TeamItem2.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamListPanel)

void TeamListPanel::built() {
    TeamListBase::built();
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {btnRank, "rank"},         {btnTeamName, "teamName"}, {btnLeader, "teamLeader"},
        {btnMember, "teamMember"}, {btnLevel, "teamLevel"},   {btnWin, "winTimes"},
    };
    for (const auto& [head, key] : heads) {
        head->setLabel(lang(key));
        head->setInteractiveEnable(false);
    }
    txtModeT->setText(lang("teamBattleModeTitle"));
    // The order matters, because mode takes index 0 for SIX and any other for THREE.
    dropMode->setDataProvider(List<std::string>::of({nameOf(SquadSize::SIX), nameOf(SquadSize::THREE)}));
    dropMode->selectedHandler = guarded(this, [this] { askAnew(); });
    btnSearch->setTip(Ref<IToolTip>(&ChangeTip::instance()), lang("teamSearchTip"));
    // Comes last: rendering a row reads dropMode through mode.
    makeRows(RenderClass::of<TeamItem2>(), bind(this, &TeamListPanel::onRow));
}

SquadSize TeamListPanel::mode() const { return dropMode->index() == 0 ? SquadSize::SIX : SquadSize::THREE; }

void TeamListPanel::onRow(const Ref<TeamItem2>& row, int index) {
    row->show(clan(index), place(index), mode(), isOwn(clan(index)));
}

} // namespace qm
