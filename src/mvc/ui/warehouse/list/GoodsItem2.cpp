/*
 * Shows one piece of goods in a list, either for sale or as the player's own, depending on
 * `s().scene`. `setUserData` leads to `reset`, which drops what belonged to the former goods and
 * then sets buttons, picture, texts and click listeners for the new ones. Clicks change no goods
 * here but are sent as events carrying `goods_`. `repairOf` decides what the repair button means,
 * both when it is labelled and when it is pressed.
 */
#include "mvc/ui/warehouse/list/GoodsItem2.h"

#include "config/LanManager.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/alert/Confirm.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/goods/GoodsHover.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

GoodsItem2::GoodsItem2(const Skin& skin) : BaseObject(skin), hover_(make<GoodsHover>()) {}

void GoodsItem2::built() {
    BaseObject::built();
    // Both helpers return null if the skin has no clip of that name. `bg` and the buttons may be
    // missing, and later code tests for them; `itemImage`, `flag` and the three text fields must
    // exist.
    const auto picture = [this](const char* name) {
        const Ref<Clip> clip = getChildTimeclipInstance(name);
        return clip ? make<PicContainer>(clip) : Ref<PicContainer>();
    };
    const auto button = [this](const char* name, void (GoodsItem2::*act)()) {
        const Ref<Clip> clip = getChildTimeclipInstance(name);
        if (!clip) return Ref<TextButton>();
        auto made = make<TextButton>(clip);
        made->clickHandler = bind(this, act);
        return made;
    };
    itemImage = picture("itemImage");
    itemImage->fitToBg = itemImage->keepScale = true;
    // Picture and texts take no pointer input, so they do not get in the way of the parts that
    // handle it.
    itemImage->pointer = itemImage->childPointer = false;
    flag = picture("flag");
    bg = picture("bg");
    btnRepair = button("btnRepair", &GoodsItem2::onRepair);
    btnDelete = button("btnDelete", &GoodsItem2::onDelete);
    btnBuy = button("btnBuy", &GoodsItem2::onBuy);
    txtName = getChildTextFieldInstance("txtName");
    txtDuring = getChildTextFieldInstance("txtDuring");
    txtPrice = getChildTextFieldInstance("txtPrice");
    for (const Ref<TextField>& field : {txtName, txtDuring, txtPrice}) {
        field->pointer = false;
        field->setText("");
    }
    // Without a background there is nothing to attach the hover to, and `reset` adds no click for
    // buying.
    if (!bg) return;
    bg->setGap(0);
    bg->fitToBg = true;
    hover_->on(bg);
}

// The notice is added to the lobby and not to this item, so it has to be closed here or it would
// outlive the item.
void GoodsItem2::destroy() {
    hover_->close();
    closeConfirm();
    BaseObject::destroy();
}

// --- What it shows -----------------------------------------------------------------------------------------------

void GoodsItem2::setUserData(const Value& goods) {
    BaseObject::setUserData(goods);
    reset(goods.as<CommodityVO>());
}

void GoodsItem2::reset(const Ref<CommodityVO>& goods) {
    goods_ = goods;
    hover_->setGoods(goods, s().scene);
    // A button pressed for the former goods must not swallow the first click on the new ones.
    pressed_ = false;
    flag->clear();
    // An item can be given goods many times, so the listeners of the last time go first. This
    // needs `bind` to give equal handlers for the same object and method. Without goods both stay
    // off.
    if (bg) bg->removeEventListener("click", bind(this, &GoodsItem2::onBuy));
    removeEventListener("click", bind(this, &GoodsItem2::onClick));
    if (!goods_) return;
    showButtons();
    itemImage->setUrl(goods_->smallUrl(), goods_->smallUrl_backup());
    const bool sold = s().scene == STORE;
    if (sold) {
        handCursor = true;
        if (bg) bg->addEventListener("click", bind(this, &GoodsItem2::onBuy));
        showPrice();
    } else {
        addEventListener("click", bind(this, &GoodsItem2::onClick));
    }
    txtName->setText(text(goods_->name));
    // `updateNaijiu` and `updateNum` write to this same field, so it is emptied before them. Goods
    // that are neither weapon nor props keep it empty.
    txtDuring->setText("");
    txtPrice->setVisible(sold);
    if (s().scene == WAREHOUSE) updateNaijiu();
    showPackageLabel();
    if (bg) GoodsLook::showGrade(*bg, goods_);
}

// Whether expired goods can be renewed. The two ids in `own` are excluded even if they count as
// expired.
bool GoodsItem2::renewable() const {
    constexpr int32_t own[] = {PropIDConstants::QM_KNIFE, PropIDConstants::QM_BOMB}; // goods that everybody has
    return goods_->isExpired() && std::ranges::find(own, goods_->id) == std::end(own);
}

// Tests the kind of goods first, then their state. Props can only be used, never renewed. An
// expired knife gets `renew` unless it is `QM_KNIFE`, an unexpired one gets none, and an unexpired
// gun gets `fix`. Other goods are renewed once expired, and equipment in use can be taken off.
GoodsItem2::Repair GoodsItem2::repairOf() const {
    if (const Ref<PropsVO> props = goods_.as<PropsVO>()) return props->canUsed != 0 ? Repair::use : Repair::none;
    if (goods_.as<WeaponVO>()) {
        // Compares the order of the type constants: those above `KNIFE` have no action, with
        // `BAYONET_RIFLE` as the one exception.
        if (goods_->type > CommodityTypeConstants::KNIFE && goods_->type != CommodityTypeConstants::BAYONET_RIFLE)
            return Repair::none;
        return renewable() ? Repair::renew : goods_->type == CommodityTypeConstants::KNIFE ? Repair::none : Repair::fix;
    }
    if (renewable()) return Repair::renew;
    return goods_.as<EquipmentVO>() && goods_->isInUse() ? Repair::takeOff : Repair::none;
}

void GoodsItem2::showButtons() {
    // Indexed by the value of `Repair`, so a new value there needs its label at the same place
    // here.
    constexpr const char* labels[] = {"", "xufei", "fix", "use", "jiechu"}; // in the order of `Repair`
    constexpr int32_t kept[] = {PropIDConstants::QM_KNIFE, PropIDConstants::QM_ROLE};
    const bool sold = s().scene == STORE;
    const Repair repair = sold ? Repair::none : repairOf();
    if (btnRepair) {
        btnRepair->setVisible(repair != Repair::none);
        btnRepair->setLabel(repair == Repair::none ? "" : text(labels[static_cast<size_t>(repair)]));
    }
    if (btnBuy) btnBuy->setVisible(sold), btnBuy->setLabel(text("goumai"));
    if (!btnDelete) return;
    btnDelete->setVisible(!sold);
    btnDelete->setLabel(text("cuihui"));
    // Goods that must be kept still show the button, but disabled. `onDelete` does not test the id
    // again.
    btnDelete->setDisable(std::ranges::find(kept, goods_->id) != std::end(kept));
}

void GoodsItem2::showPrice() {
    // The new players' guide to the store marks its weapons by `gst`. Until the guide is over, weapons with one of the
    // marks in `guided` show the price 0.
    constexpr int32_t guided[] = {1, 2, 4, 5}, guideOver = 4;
    const Ref<WeaponVO> weapon = goods_.as<WeaponVO>();
    // With `storeGuide` at 3, a weapon marked 2 shows 0 and one marked 3 its real price; from 4
    // on, all show the real one. Only the text differs: `onBuy` sends the goods as they are.
    const bool free = weapon && std::ranges::find(guided, weapon->gst) != std::end(guided) &&
                      QMGameEngine::s().chaPlayer->storeGuide < guideOver;
    txtPrice->setText(free ? "0" + text("rmb") : Price::of(*goods_, 0, false).text());
}

void GoodsItem2::updateNaijiu() {
    const Ref<WeaponVO> weapon = goods_.as<WeaponVO>();
    // Also avoids a division by zero. Otherwise 450 of 600 is shown as 75%.
    if (!weapon || weapon->durability <= 0) return;
    txtDuring->setText(toText(toInt32(100.0 * weapon->currDurable / weapon->durability)) + "%");
}

void GoodsItem2::updateNum() {
    if (const Ref<PropsVO> props = goods_.as<PropsVO>()) txtDuring->setText(text("shengyu") + toText(props->remainNum));
}

// Shows at most one mark: expiry comes first, then the package, then use. Props get their
// remaining number instead and no mark at all.
void GoodsItem2::showPackageLabel() {
    flag->clear();
    if (s().scene != WAREHOUSE || !goods_) return;
    if (goods_.as<PropsVO>()) return updateNum();
    const Ref<WeaponVO> weapon = goods_.as<WeaponVO>();
    const auto mark = [this](const Ref<DisplayObject>& picture) {
        flag->addBmp(picture);
        handCursor = false;
    };
    if (goods_->isExpired()) return mark(uiPicture("ui.warehouse.timeout"));
    // Pictures exist here for packages 1 to 5: `packIndex` 3 gives "ui.warehouse.equip3". Any
    // other value goes on to the test for use.
    if (weapon && weapon->packIndex >= 1 && weapon->packIndex <= 5)
        return mark(uiPicture("ui.warehouse.equip" + toText(weapon->packIndex)));
    if (goods_->isInUse()) mark(uiPicture(goods_.as<EvilVO>() ? "ui.evil.roleUse" : "ui.warehouse.equipRole"));
}

// --- What the player wants ---------------------------------------------------------------------------------------

void GoodsItem2::onRepair() {
    // Tells `onClick` that this click was meant for the button; otherwise repairing a weapon could
    // also equip it. The flag must be set before the item's own listener runs.
    pressed_ = true;
    // Worked out again at the press, so the event fits the present state of the goods even if the
    // label is older.
    switch (repairOf()) {
    case Repair::none: return;
    case Repair::fix: return dispatchEvent(make<GoodsEvent>(GoodsEvent::FIX_CLICK, true, false, goods_)), void();
    case Repair::renew: return dispatchEvent(make<WarehouseEvent>(WarehouseEvent::RENE_CLICK, goods_, true)), void();
    case Repair::use: return dispatchEvent(make<WarehouseEvent>(WarehouseEvent::USE_CLICK, goods_, true)), void();
    case Repair::takeOff: dispatchEvent(make<WarehouseEvent>(WarehouseEvent::UNEQUIP_CLICK, goods_, true));
    }
}

void GoodsItem2::onDelete() {
    pressed_ = true;
    if (s().scene == WAREHOUSE) dispatchEvent(make<WarehouseEvent>(WarehouseEvent::DESTROY_CLICK, goods_, true));
}

void GoodsItem2::onBuy() {
    // Reaching the limit is enough: at level 10, goods with `levelLimit` 10 can be bought. Below
    // it a notice appears and no event is sent.
    if (QMGameEngine::s().chaPlayer->level >= goods_->levelLimit) {
        dispatchEvent(make<StoreEvent>(StoreEvent::BUY, true, false, goods_));
        return;
    }
    // Closes an earlier notice first, so that repeated clicks do not pile them up.
    closeConfirm();
    notice_ = make<SureConfirm>();
    notice_->setText(text("buy_limit"));
    notice_->setLeftClick(bind(this, &GoodsItem2::closeConfirm));
    if (const Ref<ContainerView>& lobby = UIManager::instance().containerView) lobby->add(notice_);
}

void GoodsItem2::closeConfirm() {
    // `notice_` is emptied before the disposal, so a second call, even one made during it, finds
    // nothing to close.
    if (const Ref<SureConfirm> notice = std::exchange(notice_, nullptr)) notice->dispose();
}

void GoodsItem2::onClick() {
    // `std::exchange` stands first so that the flag is cleared in any scene and holds back one
    // click only.
    if (std::exchange(pressed_, false) || s().scene != WAREHOUSE) return;
    // Weapons go to a package, figures and equipment to the character. Props send nothing, since
    // they are used through the button.
    if (goods_.as<WeaponVO>()) dispatchEvent(make<WarehouseEvent>(WarehouseEvent::EQUIP_WEAPON_CLICK, goods_, true));
    else if (goods_.as<FigureVO>() || goods_.as<EquipmentVO>())
        dispatchEvent(make<WarehouseEvent>(WarehouseEvent::EQUIP_ROLE_CLICK, goods_, true));
}

} // namespace qm
