#include "mvc/ui/team/older/TeamJoinManageView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/older/TeamJoinItem.h"
#include "mvc/ui/team/older/TeamView.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(TeamJoinManageView)

TeamJoinManageView::TeamJoinManageView(const Ref<TeamView>& screen, const List<Ref<PIf>>& players)
    : TeamApplyPopupBase("ui.TeamJoinManageView", players), _screen(screen) {}

void TeamJoinManageView::built() {
    TeamApplyPopupBase::built();
    const LanManager& texts = LanManager::instance();
    btnTitle->setLabel(texts.getLang("teamApply"));
    txtLevelT->setText(texts.getLang("levelTitle"));
    txtNameT->setText(texts.getLang("nick_ame"));
    txtOperT->setText(texts.getLang("operation"));
    btnCancel->setLabel(texts.getLang("cancel0"));
    btnClose->clickHandler = btnCancel->clickHandler = guarded(
        this, [] { ApplicationFacade::getInstance().sendNotification(ApplicationConstants::DISPOSE_TEAM_APPLY_VIEW); });
    makeRows(RenderClass::of<TeamJoinItem>());
}

Ref<BaseObject> TeamJoinManageView::screen() const { return _screen.lock(); }

} // namespace qm
