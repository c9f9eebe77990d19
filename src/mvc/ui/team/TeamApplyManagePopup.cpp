#include "mvc/ui/team/TeamApplyManagePopup.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/team/TeamApplyItem.h"
#include "mvc/ui/team/TeamView2.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(TeamApplyManagePopup)

static std::string text(std::string_view key) { return LanManager::instance().getLang(key); }

void TeamApplyManagePopup::built() {
    BaseObject::built();
    name = "applicants"; // scripts tell its rows from the page's
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {btnTitle, "teamManageApply"}, {btnLevel, "levelTitle"}, {btnName, "nick_ame"}, {btnOper, "operation"}};
    for (const auto& [head, key] : heads) {
        head->setLabel(text(key));
        head->setInteractiveEnable(false);
    }
    btnClose->clickHandler = guarded(this, [] {
        ApplicationFacade::getInstance().sendNotification(ApplicationConstants::DISPOSE_TEAM_APPLY_MANAGE_POPUP);
    });
    btnAgreeAll->setLabel(text("agreeAll"));
    btnAgreeAll->clickHandler = {bind(this, &TeamApplyManagePopup::answerAll), TeamApplyItem::AGREE};
    btnRefuseAll->setLabel(text("refuseAll"));
    btnRefuseAll->clickHandler = {bind(this, &TeamApplyManagePopup::answerAll), TeamApplyItem::REFUSE};
    txtEmpty->setText(text("applyManageEmpty"));

    slider->bindObj(list, &BaseList::setPosition);
    slider->setEnableMouseWheel(true);
    list->renderHandler = bind(this, &TeamApplyManagePopup::onRow);
    list->setRenderClass(RenderClass::of<TeamApplyItem>());
    addEventListener(TeamEvents::AGREE_TEAM_APPLY, bind(this, &TeamApplyManagePopup::onAnswer));
    showRows();
}

void TeamApplyManagePopup::showRows() {
    list->setLength(toInt32(_players.size()));
    list->setIndex(0);
    slider->setRange(double(list->items.size()), double(_players.size()));
    btnAgreeAll->setVisible(!_players.empty());
    btnRefuseAll->setVisible(!_players.empty());
    txtEmpty->setVisible(_players.empty());
}

void TeamApplyManagePopup::onRow(const Ref<TeamApplyItem>& row, int index) {
    row->setUserData(_players.at(static_cast<size_t>(index)));
}

void TeamApplyManagePopup::onAnswer(TeamEvents& event) {
    if (const Ref<TeamView2> screen = UIManager::instance().teamView) screen->dispatchEvent(event.clone());
    const auto answered =
        std::ranges::find_if(_players, [&](const Ref<PIf>& player) { return player->uid->aid == event.userId; });
    if (answered != _players.end()) _players.erase(answered);
    showRows();
}

void TeamApplyManagePopup::answerAll(int32_t answer) {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::AGREE_ALL);
    event->oper = answer;
    event->index = toInt32(_players.size());
    screen->dispatchEvent(event);
}

} // namespace qm
