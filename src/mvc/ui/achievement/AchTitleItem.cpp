/*
 * Shows a category with its completed and total counts, as text and as a bar, and swaps two
 * backgrounds to highlight it. The highlight follows the pointer and falls back to the selection
 * when the pointer leaves.
 */
#include "mvc/ui/achievement/AchTitleItem.h"

#include "mvc/vo/achi/AchiVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(AchTitleItem)

Value AchTitleItem::entry(const Ref<AchiTypeVO>& type, const AchiTypeNum& count) {
    const Value numbers = Value::record({{"totalNum", count.totalNum}, {"proNum", count.proNum}});
    return Value::record({{"type", type}, {"tNum", numbers}});
}

void AchTitleItem::built() {
    BaseObject::built();
    bar->setProgress();
    light(false);
    addEventListener("rollOver", guarded(this, [this] { light(true); }));
    // `selected_` is read when the pointer leaves, so a row chosen while hovered stays lit.
    addEventListener("rollOut", guarded(this, [this] { light(selected_); }));
}

void AchTitleItem::setUserData(const Value& entry) {
    BaseObject::setUserData(entry);
    const int32_t total = entry["tNum"]["totalNum"].toInt32(), completed = entry["tNum"]["proNum"].toInt32();
    name = "type" + toText(entry["type"].as<AchiTypeVO>()->id); // test scripts find the item by this name
    txtName->setText(entry["type"].as<AchiTypeVO>()->name);
    txtProgress->setText(toText(completed) + "/" + toText(total));
    // A category without achievements gets an empty bar instead of a division by zero; 3 of 4
    // gives 0.75.
    bar->setPercent(total > 0 ? double(completed) / total : 0);
}

void AchTitleItem::setSelected(bool on) {
    selected_ = on;
    light(on);
}

void AchTitleItem::light(bool on) {
    bg1->setVisible(!on);
    bg2->setVisible(on);
}

} // namespace qm
