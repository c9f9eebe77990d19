/*
 * Shows one attachment as a tile with name, amount, picture and state. `setAttData` may run again
 * on the same tile, so it sets each property for both states, taken or not.
 */
#include "mvc/ui/mail/MailAttachItem.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"
#include "zgamenet/logicServerData/Mail.h"

namespace qm {

RECORD_TABLE(MailAttachItem)

void MailAttachItem::built() {
    BaseObject::built();
    pic->fitToBg = pic->keepScale = true;
    childPointer = false; // clicks go to the tile, not to its parts
}

void MailAttachItem::setAttData(const Ref<Att>& attachment) {
    attachment_ = attachment;
    // Without an attachment the tile is only hidden and keeps its old contents.
    setVisible(static_cast<bool>(attachment));
    if (!attachment) return;
    const PropConfig& goods = PropConfig::instance();
    std::string name = goods.getAwardName(attachment->id);
    // With `dur` 7 and `num` 2, the name is followed by the "numDays" text for 7 and then "x2".
    if (attachment->dur > 0) name += text("numDays", toText(attachment->dur));
    name += "x" + toText(attachment->num);

    const bool taken = attachment->isRec != 0;
    pic->setUrl(goods.getAwardPic(attachment->id), goods.getAwardPic_backup(attachment->id));
    txtName->setMarkup(taken ? lang("mailAttachGot", name) : name);
    // A taken attachment no longer reacts to the pointer.
    pointer = handCursor = !taken;
    setTip(taken ? Ref<IToolTip>() : Ref<IToolTip>(&ChangeTip::instance()), lang("receiveAttach"));
    pic->setFilters(taken ? std::vector<Filter>{Button::DISABLE_FILTER} : std::vector<Filter>{});
    iconGot->setVisible(taken);
}

} // namespace qm
