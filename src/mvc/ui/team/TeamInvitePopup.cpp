/*
 * Lists clan mates and lets the player mark several of them for an invitation. The marks are
 * indexes into _members, kept in the popup and not in the rows: a click changes _marked, and the
 * refresh brings the marks to the rows through onRow. The popup only reports the outcome as an
 * event and leaves closing to its listener.
 */
#include "mvc/ui/team/TeamInvitePopup.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/team/TeamMemberIdentityConfig.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/ui/common/uiPicture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(TeamInviteItem)
RECORD_TABLE(TeamInvitePopup)

// --- A clan mate -------------------------------------------------------------------------------------------------

void TeamInviteItem::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
}

void TeamInviteItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const auto member = data.as<BTmt>();
    if (!member) return;
    // A row can be filled again for another member, so the former icon has to go before the new
    // one is added.
    iconLevel->clear();
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(member->lv)));
    txtLevel->setText(LanManager::instance().getText("lvl_" + toText(member->lv)));
    txtName->setText(member->nk);
    txtTeam->setText(TeamMemberIdentityConfig::getIdentityName(member->idt));
}

void TeamInviteItem::setMarked(bool on) { bg->setSelected(on); }

// --- The popup ---------------------------------------------------------------------------------------------------

void TeamInvitePopup::built() {
    BaseObject::built();
    const LanManager& texts = LanManager::instance();
    btnTitle->setLabel(texts.getText("team"));
    btnTitle->setDisable(true);
    btnOk->setLabel(texts.getLang("confirm"));
    btnCancel->setLabel(texts.getLang("cancel0"));
    txtLevelT->setText(texts.getLang("level"));
    txtNameT->setText(texts.getLang("nick_ame"));
    txtTeamT->setText(texts.getLang("team"));
    txtEmpty->setText(texts.getLang("teamInviteEmpty"));
    btnOk->clickHandler = bind(this, &TeamInvitePopup::onOk);
    btnCancel->clickHandler = btnClose->clickHandler = bind(this, &TeamInvitePopup::onCancel);

    // A click on the row chosen last must be reported too, because a second click takes the mark
    // away.
    list->selectByClick = list->repeatSelect = true;
    list->renderHandler = bind(this, &TeamInvitePopup::onRow);
    list->setRenderClass(RenderClass::of<TeamInviteItem>());
    list->setSelectable(true);
    // Starts with no row chosen; onSelect ignores negative indexes.
    list->markIndex(-1);
    list->selectedHandler = bind(this, &TeamInvitePopup::onSelect);
    slider->bindObj(list, &BaseList::setPosition);
    slider->setEnableMouseWheel(true);
}

void TeamInvitePopup::setDataProvider(const List<Ref<BTmt>>& members) {
    _members = members;
    // Old marks would point at other people in the new list.
    _marked.clear();
    txtEmpty->setVisible(members.empty());
    list->setLength(members.size());
    slider->setRange(double(list->items.size()), members.size());
}

void TeamInvitePopup::onRow(const Ref<TeamInviteItem>& row, int index) {
    row->setUserData(_members.at(index));
    // Sets the mark either way, since the row may have shown a marked member before.
    row->setMarked(std::ranges::count(_marked, index) > 0);
}

void TeamInvitePopup::onSelect(int index) {
    if (index < 0) return;
    // Toggles: erase returns how many entries it removed, and 0 means that the row wasn't marked.
    // Clicks on rows 2, 0 and 2 leave just 0.
    if (std::erase(_marked, index) == 0) _marked.push_back(index);
    list->refresh();
}

void TeamInvitePopup::onOk() {
    // With nobody marked the button does nothing, and the popup stays.
    if (_marked.empty()) return;
    const auto event = make<InviteEvent>(InviteEvent::SURE);
    event->ids = List<std::string>::of();
    // The accounts go out in the order in which the player marked them.
    for (const int index : _marked) event->ids.push(_members.at(index)->a->aid);
    dispatchEvent(event);
}
void TeamInvitePopup::onCancel() { dispatchEvent(make<InviteEvent>(InviteEvent::CANCEL)); }

} // namespace qm
