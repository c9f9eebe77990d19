/*
 * Fills one item of the shop from a weapon and decides whether its button can be pressed. The
 * decision is made while the weapon is set, from the answer that the parent holds at that moment,
 * so a later answer needs the weapon to be set again. A click sends an event with the weapon that
 * is then the user data.
 */
#include "mvc/ui/ladder/KingWeaponItem.h"

#include "config/LanManager.h"
#include "mvc/events/KingWeaponEvent.h"
#include "mvc/ui/goods/GoodsHover.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

RECORD_TABLE(KingWeaponItem)

KingWeaponItem::KingWeaponItem() : BaseObject("ui.KingWeaponItem", true, true), hover_(make<GoodsHover>()) {}
// Defined here because the header only declares GoodsHover, while its full type is known in this
// file.
KingWeaponItem::~KingWeaponItem() = default;

void KingWeaponItem::built() {
    BaseObject::built();
    txtSeason->setContainText("s1234567890");
    txtSeason->spacing = -2;
    txtSeason->setAlign(BitmapTextField::ALIGN_LEFT);
    img->fitToBg = img->keepScale = true;
    hover_->on(img);
    btnBuy->setLabel(text("goumai"));
    btnBuy->clickHandler = bind(this, &KingWeaponItem::onBuy);
}

void KingWeaponItem::destroy() {
    hover_->close();
    BaseObject::destroy();
}

void KingWeaponItem::setUserData(const Value& goods) {
    BaseObject::setUserData(goods);
    const Ref<WeaponVO> weapon = goods.as<WeaponVO>();
    hover_->setGoods(weapon);
    txtSeason->setText("s" + toText(weapon->getKingSeason()));
    // An item can be given another weapon, so the former picture is removed before the next is
    // requested.
    img->clear();
    img->setUrl(weapon->ladderWpUpUrl(), weapon->ladderWpUpUrl_backup());
    txtName->setText(weapon->displayName());
    txtCost->setText(text("price") + "  " + Price::of(*weapon, 0, false).text());
    btnBuy->setDisable(!mayBuy(*weapon));
}

/// Whether the player may buy the weapon, according to the server's answer, which is the shop's user data.
bool KingWeaponItem::mayBuy(const WeaponVO& weapon) const {
    const Ref<BaseObject> shop = parentObject.lock();
    const Ref<IsSnKngR> rights = shop ? shop->userData().as<IsSnKngR>() : nullptr;
    // Season and series are looked up in separate lists, and both must be found. The weapon holds
    // its series as text, the answer as numbers. Without a parent or an answer the result is
    // false, which keeps the button disabled.
    return rights && rights->ksns.contains(weapon.getKingSeason()) && rights->k_xls.contains(toInt32(weapon.series));
}

void KingWeaponItem::onBuy() {
    const auto wish = make<KingWeaponEvent>(KingWeaponEvent::BUY);
    wish->weapon = userData().as<WeaponVO>();
    dispatchEvent(wish);
}

} // namespace qm
