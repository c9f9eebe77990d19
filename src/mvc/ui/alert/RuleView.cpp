/*
 * Shows rule pages as pictures beside a list of their names. `built` copies the pages for the
 * chosen type and fills the list, and a selection there leads through `onSelected` to the picture.
 * The close button and the mediator both end in `destroy`.
 */
#include "mvc/ui/alert/RuleView.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/ShootingConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/RulePageVO.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"

namespace qm {

RECORD_TABLE(RuleView)

void RuleItem::setUserData(const Value& page) {
    TextButton::setUserData(page);
    setLabel(lang(page.as<RulePageVO>()->name));
}

void RuleView::built() {
    // A type other than `LADDER_RULE` gets the shooting rules.
    const bool ladder = _type == LADDER_RULE;
    if (ladder) _list.assign(LadderConfig::s().rules.begin(), LadderConfig::s().rules.end());
    else _list.assign(ShootingConfig::instance().rules.begin(), ShootingConfig::instance().rules.end());

    btnTitle->setLabel(text(ladder ? "ladder_rule" : "rangeRule"));
    btnTitle->setInteractiveEnable(false);
    btnClose->clickHandler = bind(this, &RuleView::destroy);
    pic->alignCenter = false;
    nameList->setRender(RenderClass::of<RuleItem>(), 1, Rect{0, 0, 200, 510}, 200, 30);
    nameList->selectedHandler = bind(this, &RuleView::onSelected);
    nameList->setSelectable(true);
    nameList->setUserData(List<Ref<RulePageVO>>::of(_list));
    // Comes last, as the handler and the pages must be in place for the first page to appear. An
    // empty list has no entry to select, so no picture is requested.
    if (!_list.empty()) nameList->setSelectedIndex(0);
}

void RuleView::onSelected(int index) {
    // The index counts in `_list`, which the name list shows in the same order. `at` throws on an
    // index outside it, including a negative one.
    const RulePageVO& page = *_list.at(static_cast<size_t>(index));
    pic->setUrl(page.getPath(), page.getPath_backup());
}

/// Does its work only once, as the mediator that gets the notification calls `destroy` again.
void RuleView::destroy() {
    // The flag is set before the notification goes out, so the nested call returns here.
    if (std::exchange(_ended, true)) return;
    sendNotification(Names::DISPOSE_LD_RULE_VIEW);
    BaseObject::destroy();
}

} // namespace qm
