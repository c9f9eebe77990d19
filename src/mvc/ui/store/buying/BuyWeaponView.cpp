/*
 * Sells a weapon for a chosen duration, with a turnable preview, its ratings and its price, and
 * lets the player step through a list. Both the first display and each step go through setWeapon,
 * which renews texts, preview, durations and price together. If the offer is close to its end, a
 * timer watches it and refills the durations once it is over.
 */
#include "mvc/ui/store/buying/BuyWeaponView.h"

#include "config/LanManager.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/ladder/LadderWpUpBar.h"
#include "mvc/ui/store/buying/Choices.h"
#include "mvc/ui/store/Role3DView.h"
#include "mvc/ui/store/Turning.h"
#include "mvc/vo/commodity/WeaponRatings.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Timer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(BuyWeaponView)

void BuyWeaponView::built() {
    BaseObject::built();
    btnTitle->setLabel(text("goumai"));
    btnTitle->setDisable(true);
    txtLoadT->setText(text("weapon_info_ammo"));
    txtNumT->setText(text("useTime"));
    txtCostT->setText(text("price1"));
    dropNum->selectedHandler = bind(this, &BuyWeaponView::onDuration);
    // Must come before setWeapon, which draws the weapon in this preview.
    makePreview();
    setWeapon(weapon_);
    btnClose->clickHandler = bind(this, &BuyWeaponView::onCancel);
    btnBuy->clickHandler = bind(this, &BuyWeaponView::onBuy);

    while (place_ < list_.size() && list_.get(place_)->id != weapon_->id) ++place_;
    // If the list lacks the weapon, stepping counts from place 0, so the first step forward tries
    // place 1.
    if (place_ == list_.size()) place_ = 0;
    btnPrev->setVisible(!list_.none());
    btnNext->setVisible(!list_.none());
    btnPrev->clickHandler = {bind(this, &BuyWeaponView::step), -1};
    btnNext->clickHandler = {bind(this, &BuyWeaponView::step), 1};
}

void BuyWeaponView::makePreview() {
    constexpr double x = 16, y = 45;
    view_ =
        make<Role3DView>(QMGameEngine::s().chaPlayer, toText(weapon_->id), Role3DView::WEAPON_MODE, 0, 488, 342, 100);
    view_->setPosition(x * places::SCALE, y * places::SCALE);
    add(view_);
    for (const Ref<Button>& button : {btnNext, btnPrev, btnRotateLeft, btnRotateRight}) add(button); // above `view_`
    turning_ = make<Turning>(Ref<BaseObject>(this), view_, btnRotateLeft, btnRotateRight);
    turning_->begin();
}

void BuyWeaponView::destroy() {
    // The timer stops first, as a tick would work on the fields of a view being destroyed.
    if (timer_) timer_->stop();
    timer_ = nullptr;
    // The turning ends while the preview that it holds still exists.
    turning_->end();
    view_->destroy();
    BaseObject::destroy();
}

// --- The weapon --------------------------------------------------------------------------------------------------

void BuyWeaponView::setWeapon(const Ref<WeaponVO>& weapon) {
    weapon_ = weapon;
    // Drops what onTick noted about the former weapon's offer.
    onSale_ = false;
    txtName->setText(weapon->displayName());
    txtTip->setText(weapon->description());
    showRatings();
    view_->refreshRole(1, toText(weapon->id));
    Choices::durations(*dropNum, *weapon, original_);
    // The list has new entries, so the old index may mean another duration or none. This goes back
    // to the first and shows its price.
    onDuration(0);
    watchSale();
}

void BuyWeaponView::showRatings() {
    const Ref<TextField> captions[] = {txtDamage, txtAccurate, txtFlexible, txtPenetrate, txtFireRate};
    const Ref<LadderWpUpBar> bars[] = {barDamage, barAccurate, barFlexible, barPenetrate, barFireRate};
    std::vector<WeaponRating> ratings = weaponRatings(*weapon_);
    if (ratings.empty()) ratings = gunRatings(*weapon_); // the C4, without ratings of its own, shows a gun's
    // Rating i belongs to caption i and bar i. With three ratings, the last two captions are
    // emptied and their bars hidden, which also clears what the former weapon left there.
    for (size_t i = 0; i < std::size(bars); ++i) {
        const bool shown = i < ratings.size();
        captions[i]->setText(shown ? ratings[i].label : "");
        bars[i]->setVisible(shown);
        if (shown) bars[i]->setValue(toInt32(ratings[i].value), toInt32(ratings[i].value));
    }
    const int32_t kind = weapon_->weaponType();
    // Knives and bombs show no ammunition. Another weapon with 30 in the clip and 90 carried shows
    // "30/90".
    const bool loaded = kind != WeaponTypeConstants::KNIFE && kind != WeaponTypeConstants::BOMB;
    txtLoadT->setVisible(loaded);
    txtLoad->setText(loaded ? toText(weapon_->clipCapacity) + "/" + toText(weapon_->bulletsCarryingCapacity) : "");
}

/// Shows the next or previous weapon of the list, skipping other goods. The first one follows the last.
void BuyWeaponView::step(int offset) {
    // One round at most. If the present weapon is the only one, the last try comes back to it and
    // shows it afresh; with no weapon in the list, the view stays as it is.
    for (int tries = list_.size(); tries > 0; --tries) {
        // Adding the size keeps the remainder from going negative: from place 0 of 5, a step of -1
        // gives (0 - 1 + 5) % 5 = 4.
        place_ = (place_ + offset + list_.size()) % list_.size();
        if (const auto weapon = list_.get(place_).as<WeaponVO>()) return setWeapon(weapon);
    }
}

// --- The price ---------------------------------------------------------------------------------------------------

void BuyWeaponView::onDuration(int index) {
    index_ = index;
    showPrice();
}

void BuyWeaponView::showPrice() {
    // A negative currency marks a weapon that can't be bought; the button then says so and is
    // disabled.
    const bool soldOut = weapon_->currencyType() < 0;
    btnBuy->setLabel(text(soldOut ? "sellout" : "goumai"));
    btnBuy->setDisable(soldOut);
    txtCost->setText(Choices::price(*weapon_, index_, original_));
}

/// Checks each second during an offer's last ten minutes whether it has ended.
void BuyWeaponView::watchSale() {
    // In milliseconds: 600'000 / 1000 / 60 = 10 minutes.
    constexpr double near = 600'000;
    const double left = weapon_->lastTime();
    if (left > 0 && left < near) {
        if (!timer_) {
            timer_ = make<Timer>(1000);
            timer_->addEventListener("timer", bind(this, &BuyWeaponView::onTick));
        }
        timer_->start();
    } else if (left <= 0 && timer_) {
        // Here the timer is left from an earlier display, for instance after a step from a weapon
        // on offer to one without an offer.
        timer_->stop();
    }
}

void BuyWeaponView::onTick() {
    const bool running = weapon_->lastTime() > 0;
    if (running) onSale_ = true;
    // Goes on only once per offer. Ticks during the offer set `onSale_`; the first tick after its
    // end clears it and passes, and later ticks return here.
    if (running || !std::exchange(onSale_, false)) return;
    Choices::durations(*dropNum, *weapon_, original_);
    // The list may be shorter now that the offer is over. With three choices left, index 2 is
    // kept, while index 3 falls back to the first.
    const auto choices =
        static_cast<int32_t>((original_ ? weapon_->originalDurationType() : weapon_->durationType()).size());
    if (index_ > 0 && index_ < choices) dropNum->setIndex(index_);
    else onDuration(0);
}

// Sends the weapon shown at present, which after stepping may differ from the one that the view
// was opened with.
void BuyWeaponView::onBuy() {
    const auto event = make<StoreEvent>(StoreEvent::BUY, true, false, weapon_, index_);
    event->original = original_;
    dispatchEvent(event);
}
void BuyWeaponView::onCancel() { dispatchEvent(make<StoreEvent>(StoreEvent::CANCEL, true)); }

} // namespace qm
