/*
 * Draws the prizes of the board and moves the glow between them. The board wraps the numbered
 * clips of its skin in `ShootingItem`s and hands each one its prize by place. `selectedIndex_` and
 * the glow change together in `setSelectedIndex`, which puts out the old place before it lights
 * the new one.
 */
#include "mvc/ui/task/ShootRotary.h"

#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/manager/AssetManager.h"

namespace qm {

RECORD_TABLE(ShootingItem)

// --- A prize -----------------------------------------------------------------------------------------------------

void ShootingItem::built() {
    BaseObject::built();
    bg->fitToBg = bg->keepScale = true;
    glowBg->pointer = glowBg->childPointer = false;
    glowBg->setVisible(false);
}

void ShootingItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    award_ = data.as<ShootAwardVO>();
    if (!award_) return;
    setTip(Ref<IToolTip>(&ChangeTip::instance()), award_->name());
    bg->setUrl(award_->img(), award_->img_backup());
    setIsNew(award_->isNew);
}

void ShootingItem::setIsNew(bool on) {
    // `isNew_` starts as false, so an item that has never been new returns here and gets no badge.
    // The first true makes the badge, and later changes only show or hide it.
    if (isNew_ == on) return;
    isNew_ = on;
    if (!badge_) {
        badge_ = AssetManager::instance().getTimeclip("local.IconNew2");
        badge_->pointer = badge_->childPointer = false;
        add(badge_);
    }
    badge_->setVisible(on);
}

// --- The board ---------------------------------------------------------------------------------------------------

void ShootRotary::built() {
    BaseObject::built();
    for (int32_t i = 0; i < SLOTS; ++i)
        if (const auto clip = getChildTimeclipInstance("item" + toText(i))) items_.push_back(make<ShootingItem>(clip));
}

void ShootRotary::setUserData(const Value& awards) {
    BaseObject::setUserData(awards);
    const List<Value> rows = awards.items();
    for (size_t i = 0; i < items_.size(); ++i) items_[i]->setUserData(rows.get(static_cast<int>(i)));
}

void ShootRotary::setSelectedIndex(int32_t index) {
    if (index == selectedIndex_) return;
    light(false);
    selectedIndex_ = index;
    light(true);
}

void ShootRotary::light(bool on) {
    // The test lets -1 through as "none": nothing is lit or put out for it.
    if (selectedIndex_ >= 0 && selectedIndex_ < std::ssize(items_))
        items_[static_cast<size_t>(selectedIndex_)]->setSelected(on);
}

} // namespace qm
