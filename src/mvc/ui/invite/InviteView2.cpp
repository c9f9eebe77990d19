#include "mvc/ui/invite/InviteView2.h"

#include "config/LanManager.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/ui/invite/InviteItem2.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(InviteView2)

void InviteView2::built() {
    BaseObject::built();
    name = "inviteView"; // by which scripts find it
    const LanManager& texts = LanManager::instance();
    btnTitle->setLabel(texts.getLang("friend"));
    btnTitle->setDisable(true);
    btnOk->setLabel(texts.getLang("confirm"));
    btnCancel->setLabel(texts.getLang("cancel0"));
    txtLevelT->setText(texts.getLang("level"));
    txtNameT->setText(texts.getLang("nick_ame"));
    txtTeamT->setText(texts.getLang("team"));
    txtEmpty->setText(texts.getLang("inviteEmpty"));
    btnOk->clickHandler = bind(this, &InviteView2::onOk);
    btnCancel->clickHandler = btnClose->clickHandler = bind(this, &InviteView2::onCancel);

    list->selectByClick = list->repeatSelect = true; // a second click takes the mark back
    list->renderHandler = bind(this, &InviteView2::onRow);
    list->setRenderClass(RenderClass::of<InviteItem2>());
    list->setSelectable(true);
    list->markIndex(-1);
    list->selectedHandler = bind(this, &InviteView2::onSelect);
    slider->bindObj(list, &BaseList::setPosition);
    slider->setEnableMouseWheel(true);
    setDataProvider(List<Ref<GetFriendListInfo>>::of());
}

void InviteView2::setDataProvider(const List<Ref<GetFriendListInfo>>& friends) {
    friends_ = friends;
    marked_.clear();
    txtEmpty->setVisible(friends.empty());
    list->setLength(friends.size());
    slider->setRange(static_cast<double>(list->items.size()), friends.size());
}

void InviteView2::onRow(const Ref<InviteItem2>& row, int index) {
    row->setUserData(friends_.at(index));
    row->setMarked(std::ranges::find(marked_, index) != marked_.end());
}

void InviteView2::onSelect(int index) {
    if (index < 0) return;
    if (std::erase(marked_, index) == 0) marked_.push_back(index);
    list->refresh();
}

void InviteView2::onOk() {
    if (marked_.empty()) return;
    const auto event = make<InviteEvent>(InviteEvent::SURE);
    event->ids = List<std::string>::of();
    for (const int index : marked_) event->ids.push(friends_.at(index)->aid->aid);
    dispatchEvent(event);
}

void InviteView2::onCancel() { dispatchEvent(make<InviteEvent>(InviteEvent::CANCEL)); }

} // namespace qm
