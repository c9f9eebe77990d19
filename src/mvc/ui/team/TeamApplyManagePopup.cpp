/*
 * Adds buttons for answering all applicants at once to the list of the base class. Single answers
 * are handled by the base class, which forwards them to whatever screen() returns, here the clan
 * screen. answerAll() sends its event to that same screen directly.
 */
#include "mvc/ui/team/TeamApplyManagePopup.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/TeamApplyItem.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"

namespace qm {

RECORD_TABLE(TeamApplyManagePopup)

void TeamApplyManagePopup::built() {
    TeamApplyPopupBase::built();
    btnTitle->setLabel(lang("teamManageApply"));
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {btnLevel, "levelTitle"}, {btnName, "nick_ame"}, {btnOper, "operation"}};
    for (const auto& [head, key] : heads) {
        head->setLabel(lang(key));
        head->setInteractiveEnable(false);
    }
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_APPLY_MANAGE_POPUP); });
    btnAgreeAll->setLabel(lang("agreeAll"));
    btnAgreeAll->clickHandler = {bind(this, &TeamApplyManagePopup::answerAll), TeamApplyItem::AGREE};
    btnRefuseAll->setLabel(lang("refuseAll"));
    btnRefuseAll->clickHandler = {bind(this, &TeamApplyManagePopup::answerAll), TeamApplyItem::REFUSE};
    // Comes last, because it calls showRows(), which in this class also sets the visibility of the
    // two buttons.
    makeRows(RenderClass::of<TeamApplyItem>());
}

void TeamApplyManagePopup::showRows() {
    TeamApplyPopupBase::showRows();
    btnAgreeAll->setVisible(!_players.empty());
    btnRefuseAll->setVisible(!_players.empty());
}

Ref<BaseObject> TeamApplyManagePopup::screen() const { return UIManager::instance().teamView; }

// Sends one event for everybody, with the number of applicants in `index` and no ids: when three
// in the list are refused, `oper` is 1 and `index` is 3.
void TeamApplyManagePopup::answerAll(int32_t answer) {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::AGREE_ALL);
    event->oper = answer;
    event->index = toInt32(_players.size());
    screen->dispatchEvent(event);
}

} // namespace qm
