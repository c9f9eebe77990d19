/*
 * Lists the prizes of a draw, one row for each record, and finds their names in `ShootingConfig`
 * by the record's `id`.
 */
#include "mvc/ui/task/ShootRewardView.h"

#include "config/LanManager.h"
#include "config/ShootingConfig.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(ShootRewardItem)
RECORD_TABLE(ShootRewardView)

void ShootRewardItem::setUserData(const Value& entry) {
    BaseObject::setUserData(entry);
    const auto award = ShootingConfig::instance().awards.getValue(entry["id"].toText());
    const std::string count = lang("numGe", entry["num"].toInt32());
    // For an `id` that the table doesn't have, the row stays empty instead of showing a count
    // without a name.
    txtName->setText(award ? award->name() + "  " + count : "");
}

void ShootRewardView::built() {
    BaseObject::built();
    txtTip->setMarkup(text("rangeTip4"));
    btnOk->setLabel(text("confirm"));
    btnOk->clickHandler = guarded(this, [this] { dispatchEvent("close"); });
    list->renderHandler = bind(this, &ShootRewardView::onRow);
    list->setRenderClass(RenderClass::of<ShootRewardItem>());
    list->setLength(static_cast<int>(rewards_.size()));
    list->setSlider(slider);
}

void ShootRewardView::onRow(const Ref<ShootRewardItem>& row, int index) {
    // `at` throws for an index past the end. The list's length is taken from `rewards_` in
    // `built`, and `rewards_` doesn't change afterwards.
    row->setUserData(rewards_.at(static_cast<size_t>(index)));
}

} // namespace qm
