/*
 * Runs a list with many marks on top of a list component that selects one row at a time. A click
 * goes to `onSelect`, which changes `marked_` and refreshes the rows, and `onOk` turns the marked
 * indices into accounts. `players_` and `marked_` belong together: the marks are indices into the
 * players.
 */
#include "mvc/ui/invite/InvitePopupBase.h"

#include "config/LanManager.h"
#include "mvc/events/InviteEvent.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(InvitePopupBase)

void InvitePopupBase::built() {
    BaseObject::built();
    btnTitle->setDisable(true);
    btnOk->setLabel(lang("confirm"));
    btnCancel->setLabel(lang("cancel0"));
    txtLevelT->setText(lang("level"));
    txtNameT->setText(lang("nick_ame"));
    txtTeamT->setText(lang("team"));
    btnOk->clickHandler = bind(this, &InvitePopupBase::onOk);
    btnCancel->clickHandler = btnClose->clickHandler = bind(this, &InvitePopupBase::cancel);
}

void InvitePopupBase::makeRows(const RenderClass& rowClass, const Function<void(const Ref<BaseObject>&, int)>& onRow) {
    // A second click on the same row must reach `onSelect` too, as it removes the mark.
    list->selectByClick = list->repeatSelect = true;
    list->renderHandler = onRow;
    list->setRenderClass(rowClass);
    list->setSelectable(true);
    list->markIndex(-1);
    list->selectedHandler = bind(this, &InvitePopupBase::onSelect);
    list->setSlider(slider);
}

void InvitePopupBase::showUnmarked() {
    // Old marks would point at whoever now stands in those rows.
    marked_.clear();
    btnOk->setDisable(true);
    list->setLength(static_cast<int>(players_.size()));
}

bool InvitePopupBase::isMarked(int index) const { return std::ranges::find(marked_, index) != marked_.end(); }

void InvitePopupBase::onSelect(int index) {
    if (index < 0) return;
    // With marks {2, 5}, a click on 2 leaves {5}. Another click on 2 gives {5, 2}, so that player
    // is now invited last.
    if (std::erase(marked_, index) == 0) marked_.push_back(index);
    btnOk->setDisable(marked_.empty());
    list->refresh();
}

void InvitePopupBase::onOk() {
    std::vector<Ref<UserID>> players;
    for (const int index : marked_) players.push_back(players_.at(static_cast<size_t>(index)).id);
    invite(players);
}

void InvitePopupBase::invite(const std::vector<Ref<UserID>>& players) {
    const auto event = make<InviteEvent>(InviteEvent::SURE);
    for (const Ref<UserID>& player : players) event->ids.push(player->aid);
    dispatchEvent(event);
}
void InvitePopupBase::cancel() { dispatchEvent(make<InviteEvent>(InviteEvent::CANCEL)); }

} // namespace qm
