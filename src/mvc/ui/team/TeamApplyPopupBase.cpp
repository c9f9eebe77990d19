/*
 * Keeps the list of applicants and redraws it after each answer. The derived class calls
 * makeRows() with its row class once its own parts are set up, and this draws the first rows. An
 * answer reaches onAnswer(), which passes it to the clan screen and drops the applicant.
 */
#include "mvc/ui/team/TeamApplyPopupBase.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/team/TeamApplyItemBase.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(TeamApplyPopupBase)

void TeamApplyPopupBase::built() {
    BaseObject::built();
    name = "applicants"; // so that UI test scripts find its rows, not those of the page below
    btnTitle->setInteractiveEnable(false);
    txtEmpty->setText(lang("applyManageEmpty"));
    list->setSlider(slider);
    addEventListener(TeamEvents::AGREE_TEAM_APPLY, bind(this, &TeamApplyPopupBase::onAnswer));
}

void TeamApplyPopupBase::makeRows(const RenderClass& rowClass) {
    list->renderHandler = bind(this, &TeamApplyPopupBase::onRow);
    list->setRenderClass(rowClass);
    showRows();
}

void TeamApplyPopupBase::showRows() {
    list->setLength(toInt32(_players.size()));
    list->setIndex(0);
    txtEmpty->setVisible(_players.empty());
}

void TeamApplyPopupBase::onRow(const Ref<TeamApplyItemBase>& row, int index) {
    row->setUserData(_players.at(static_cast<size_t>(index)));
}

void TeamApplyPopupBase::onAnswer(TeamEvents& event) {
    // The screen gets a copy, as this event is still being dispatched here.
    if (const Ref<BaseObject> to = screen()) to->dispatchEvent(event.clone());
    // The applicant goes without waiting for a reply. An id that isn't in the list removes nobody,
    // since erase() must not get end().
    const auto answered =
        std::ranges::find_if(_players, [&](const Ref<PIf>& player) { return player->uid->aid == event.userId; });
    if (answered != _players.end()) _players.erase(answered);
    showRows();
}

} // namespace qm
