/*
 * Lists the gifts that can still be given and announces the chosen one with an `ASSIGN_AWARD`
 * event. `setUserData()` filters the gifts into `_gifts`, and both the row numbers and the
 * selected index refer to that filtered list, not to the user data. Once a gift has been given,
 * `refresh()` marks it and filters again.
 */
#include "mvc/ui/team/TeamPlayerAssignPanel.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamPlayerAssignItem)
RECORD_TABLE(TeamPlayerAssignPanel)

// --- A gift ------------------------------------------------------------------------------------------------------

void TeamPlayerAssignItem::setUserData(const Value& gift) {
    BaseObject::setUserData(gift);
    // `gid` tells what the gift is and leads to its name and type. The individual gift is
    // identified by `id`, which `onAssign()` sends.
    const int32_t id = gift.as<TGfIf>()->gid;
    const std::string name = PropConfig::instance().getAwardName(id);
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(id);
    txtName->setText(name);
    // Each record stands for a single gift, so the number is fixed. A gift without a configured
    // name shows no number either.
    txtNum->setText(name.empty() ? "" : "1");
    txtType->setText(goods ? goods->detailType() : "");
}

void TeamPlayerAssignItem::setSelected(bool on) {
    constexpr uint32_t CHOSEN = 0x00A8FF, PLAIN = 0xFFFFFF;
    _selected = on;
    for (const Ref<TextField>& field : {txtName, txtType, txtNum}) field->setColour(on ? CHOSEN : PLAIN);
}

// --- All of them -------------------------------------------------------------------------------------------------

void TeamPlayerAssignPanel::built() {
    BaseObject::built();
    const std::pair<Ref<TextButton>, const char*> heads[] = {
        {btnName, "goodsNameT"}, {btnType, "classT"}, {btnNum, "lastNumT"}};
    // The column heads are buttons only for their looks, so they don't react to the pointer.
    for (const auto& [head, key] : heads) {
        head->setLabel(lang(key));
        head->setInteractiveEnable(false);
    }
    txtEmpty->setText(lang("teamGiftEmpty"));
    btnAssign->setLabel(lang("assign"));
    btnAssign->clickHandler = bind(this, &TeamPlayerAssignPanel::onAssign);
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP); });
    list->renderHandler =
        guarded(this, [this](const Ref<BaseObject>& row, int index) { row->setUserData(_gifts.at(index)); });
    list->setRenderClass(RenderClass::of<TeamPlayerAssignItem>());
    list->selectByClick = true; // not by pointing, because the pointer passes other rows on its way to the button
    list->setSelectable(true);
    list->setSlider(slider);
    // Comes last because it already uses the list that was set up above. It gives the panel a
    // defined empty state until the gifts arrive.
    setUserData({});
}

void TeamPlayerAssignPanel::setUserData(const Value& gifts) {
    BaseObject::setUserData(gifts);
    const double now = QMGameEngine::getServerTime();
    // A new list is made instead of emptying the old one, because `refresh()` passes `_gifts`
    // itself in as the source of the loop below.
    _gifts = List<Ref<TGfIf>>::of();
    // Drops gifts already given (`ia`) and expired ones. At server time 1000 a gift with `et` 999
    // is left out, while one with 1000 is still offered.
    for (const Ref<TGfIf>& gift : listFrom<TGfIf>(gifts).items())
        if (!gift->ia && !(gift->et < now)) _gifts.push(gift);
    // The selection is cleared because the same index may now mean another gift, which would then
    // be given by mistake.
    list->markIndex(-1);
    list->setLength(_gifts.size());
    txtEmpty->setVisible(_gifts.empty());
}

// Marks the shared record itself, so other holders of it see the gift as given too. With gifts a,
// b and c, `refresh("b")` leaves a and c, with none selected.
void TeamPlayerAssignPanel::refresh(const std::string& id) {
    for (const Ref<TGfIf>& gift : _gifts.items())
        if (gift->id == id) gift->ia = 1;
    setUserData(toBody(_gifts));
}

void TeamPlayerAssignPanel::onAssign() {
    // With nothing selected there is no gift at the index, and the click has no effect.
    const Ref<TGfIf> gift = _gifts.get(list->selectedIndex());
    if (!gift) return;
    const auto event = make<TeamEvents>(TeamEvents::ASSIGN_AWARD);
    // `name` carries the gift's id, as `TeamMediator::onAssignAward()` expects. The event doesn't
    // say who gets the gift: whoever passes it on from this panel has to fill in `userId` and
    // `playerName`.
    event->name = gift->id;
    event->awardName = PropConfig::instance().getAwardName(gift->gid);
    dispatchEvent(event);
}

} // namespace qm
