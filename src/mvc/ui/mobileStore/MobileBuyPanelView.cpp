/*
 * Lets the player choose a duration or a count for one commodity and reports his decision as an
 * event. built fills the panel and calls showChoices, which picks a tab bar to fit the choices;
 * selecting a button there updates the price. The same index later goes out with the BUY event, so
 * labels, price and order must agree on the order of choices.
 */
#include "mvc/ui/mobileStore/MobileBuyPanelView.h"

#include "config/LanManager.h"
#include "mvc/events/mobile/MobileStoreEvent.h"
#include "mvc/ui/mobileStore/AttributePanelView.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(MobileBuyPanelView)

void MobileBuyPanelView::built() {
    commodityPic->setSize(620, 280);
    commodityPic->setUrl(commodity_->smallUrl(), commodity_->smallUrl_backup());
    btnOk->setLabel(lang("goumai"));
    btnOk->clickHandler = bind(this, &MobileBuyPanelView::onOk);
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = bind(this, &MobileBuyPanelView::onCancel);
    showChoices();
    attriPanel->initView(commodity_);
}

std::vector<std::string> MobileBuyPanelView::getDurationType() const {
    std::vector<std::string> labels;
    // Props with a list of counts are sold by number. Props without one fall through to the
    // durations below.
    if (auto counted = commodity_.as<PropsVO>(); counted && !counted->buyNumArr.empty()) {
        for (const std::string& count : counted->buyNumArr.items()) labels.push_back(count + text("num"));
        return labels;
    }
    labels = original_ ? commodity_->originalDurationType() : commodity_->durationType();
    // The label at this index stands without the suffix: with three labels and an index of 2, only
    // labels 0 and 1 get it.
    const int32_t forever = original_ ? commodity_->getOriginalForeverIndex() : commodity_->getForeverIndex();
    for (size_t i = 0; i < labels.size(); ++i)
        if (static_cast<int32_t>(i) != forever) labels[i] += text("tian");
    return labels;
}

void MobileBuyPanelView::showChoices() {
    const Ref<TextTab> rows[] = {timeTab1, timeTab2, timeTab3, timeTab4, timeTab5};
    for (const Ref<TextTab>& row : rows) row->setVisible(false);
    const std::vector<std::string> labels = getDurationType();
    // Three labels choose rows[2], which is timeTab3. The test for an empty list must come first,
    // as size() - 1 would wrap around for zero; no labels, or more than five, fall back to
    // timeTab1.
    choices_ = labels.empty() || labels.size() > std::size(rows) ? timeTab1 : rows[labels.size() - 1];
    choices_->setVisible(true);
    choices_->setLabels(labels);
    choices_->selectedHandler = bind(this, &MobileBuyPanelView::setPrice);
    // This comes after the handler is bound, so that choosing the first button also shows its
    // price.
    choices_->setIndex(0);
}

void MobileBuyPanelView::setPrice(int index) {
    commodityPrice->setText("价格:" + Price::of(*commodity_, index, original_).text());
}

void MobileBuyPanelView::onOk() {
    Ref<MobileStoreEvent> event =
        make<MobileStoreEvent>(MobileStoreEvent::BUY, true, false, commodity_, choices_->index());
    event->original = original_;
    dispatchEvent(event);
}
void MobileBuyPanelView::onCancel() { dispatchEvent(make<MobileStoreEvent>(MobileStoreEvent::CANCEL, false, true)); }

} // namespace qm
