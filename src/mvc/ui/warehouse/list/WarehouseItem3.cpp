/*
 * Fills a tile with one owned commodity and turns the player's clicks into events or notifications
 * for others to carry out; of the goods themselves it changes only `isNew`. setUserData() keeps
 * the goods and calls draw(), which derives texts, marks and time left from them, so `goods_` must
 * be set before drawing. drawMarks() stores the chosen action in `action_` and onAction() later
 * acts on it, so that the button does what its label said. Near the end of the goods' time a timer
 * calls draw() again.
 */
#include "mvc/ui/warehouse/list/WarehouseItem3.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/goods/GoodsHover.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Timer.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"

namespace qm {

using Slots = WeaponTypeConstants;

RECORD_TABLE(WarehouseItem3)

static void showFrame(const BaseObject& view, int frame) {
    // A view whose content isn't a `Clip` is left as it is.
    if (const auto clip = view.content.as<Clip>()) clip->show(frame);
}

WarehouseItem3::WarehouseItem3() : BaseObject("ui.WarehouseItemNew", true, true), hover_(make<GoodsHover>()) {}

void WarehouseItem3::built() {
    BaseObject::built();
    for (const auto& picture : {img, imgBg}) {
        picture->fitToBg = picture->keepScale = true;
        picture->setGap(0);
    }
    // Click and hover are attached to `imgBg`, so the picture and the marks are made
    // non-interactive and leave the pointer to it.
    img->setInteractiveEnable(false);
    for (const auto& mark : {iconBagId, iconTimeout, iconNew, iconEver, iconEquiped, iconEvilEquiped}) {
        mark->setInteractiveEnable(false);
        // `iconEver` alone starts out visible, because drawMarks() switches its frame and not its
        // visibility.
        mark->setVisible(mark == iconEver);
    }
    btnLevelup->setLabel(text("levelUp"));
    btnLevelup->clickHandler = bind(this, &WarehouseItem3::onLevelup);
    btnFix->setLabel(text("fix"));
    btnFix->clickHandler = bind(this, &WarehouseItem3::onAction);
    btnDiscard->setLabel(text("cuihui"));
    btnDiscard->clickHandler = bind(this, &WarehouseItem3::onDiscard);
    hover_->on(imgBg);
    imgBg->addEventListener("click", bind(this, &WarehouseItem3::onWear));
    addEventListener("rollOver", guarded(this, [this] { light(true); }));
    addEventListener("rollOut", guarded(this, [this] { light(false); }));
}

void WarehouseItem3::light(bool on) { showFrame(*this, on ? 2 : 1); }

void WarehouseItem3::destroy() {
    // There is a timer only if drawTime() has needed one.
    if (timer_) timer_->stop();
    timer_ = nullptr;
    hover_->close();
    BaseObject::destroy();
}

// --- What it shows -----------------------------------------------------------------------------------------------
// Tiles are used again for other goods: everything is set anew

void WarehouseItem3::setUserData(const Value& goods) {
    const auto shown = goods.as<CommodityVO>();
    // A value that isn't a commodity is ignored: the tile goes on showing its former goods.
    if (!shown) return;
    BaseObject::setUserData(goods);
    hover_->setGoods(shown);
    goods_ = shown;
    draw();
}

// Serves as the timer's handler too, so it works from `goods_` alone and can be repeated at any
// time. A tick thereby also updates the marks and the action of goods that have expired since the
// last one.
void WarehouseItem3::draw() {
    const CommodityVO& goods = *goods_;
    const uint32_t colour = GoodsLook::ownedNameColour(goods);
    img->setUrl(goods.smallUrl(), goods.smallUrl_backup());
    GoodsLook::showGrade(*imgBg, goods_);
    txtName->setColour(colour);
    txtName->setText(goods.displayName());
    txtDuring->setColour(colour);
    txtDuring->setText(condition());
    btnLevelup->setVisible(CommodityVO::canLevelup(goods_));
    drawMarks();
    drawTime();
}

// Gives the quantity left for props and the durability in per cent for weapons that wear out, cut
// to a whole number: 2 of 3 gives "66%". Other goods give an empty text, as do weapons without a
// positive `durability`, which would otherwise be a divisor of 0.
std::string WarehouseItem3::condition() const {
    if (const auto props = goods_.as<PropsVO>()) return text("shengyu") + toText(props->remainNum);
    const auto weapon = goods_.as<WeaponVO>();
    const bool wears = weapon && weapon->weaponType() != Slots::KNIFE &&
                       weapon->weaponType() != Slots::BOMB; // knives and throwables don't wear out
    if (!wears || !(weapon->durability > 0)) return "";
    return toText(toInt32(100 * weapon->currDurable / weapon->durability)) + "%";
}

// The order of the checks matters: expiry comes first, so expired props or weapons offer renewal
// instead of use or repair. Expired ladder weapons offer nothing. A primary or secondary weapon
// offers repair whatever its durability is.
WarehouseItem3::Action WarehouseItem3::actionOf() const {
    const auto weapon = goods_.as<WeaponVO>();
    if (goods_->isExpired())
        return weapon && weapon->categroy == WeaponVO::CATEGORY_LADDER ? Action::none : Action::renew;
    if (const auto props = goods_.as<PropsVO>()) return props->canUsed != 0 ? Action::use : Action::none;
    if (const auto equipment = goods_.as<EquipmentVO>())
        return equipment->equipState == 1 ? Action::takeOff : Action::none;
    return weapon && (weapon->weaponType() == Slots::PRIMARY || weapon->weaponType() == Slots::SECONDARY)
               ? Action::fix
               : Action::none;
}

void WarehouseItem3::drawMarks() {
    // The action's value is the index, so a new action needs its label at the same place. The
    // first entry only fills the place of `none`, for which the button is hidden.
    constexpr const char* labels[] = {"fix", "fix", "xufei", "use", "jiechu"}; // in the order of `Action`
    action_ = actionOf();
    btnFix->setVisible(action_ != Action::none);
    btnFix->setLabel(text(labels[static_cast<size_t>(action_)]));

    const auto weapon = goods_.as<WeaponVO>();
    // Goods that aren't weapons count as package 0, which clears the number that a reused tile may
    // still show.
    const int32_t package = weapon ? weapon->packIndex : 0;
    iconBagId->setVisible(package > 0);
    txtBagId->setText(package > 0 ? toText(package) : "");
    // Weapons have the package number as their mark, so this one is left to other goods in use,
    // except `EvilVO`.
    iconEquiped->setVisible(!weapon && !goods_.as<EvilVO>() && goods_->isInUse());
    iconTimeout->setVisible(goods_->isExpired());
    iconNew->setVisible(goods_->isNew);
    showFrame(*iconEver, GoodsLook::everFrame(goods_->endDate < 0, goods_->currencyType()));
}

/// Shows the time left. When less than ten minutes are left, draws the tile anew each minute.
void WarehouseItem3::drawTime() {
    constexpr double near = 600'000;
    // In milliseconds. A negative `endDate`, which stands for goods without an end, makes this
    // negative too: no text and no timer. With 90'000 left the timer starts; its first tick finds
    // about 30'000 left, and the second finds the time over and stops it.
    const double left = goods_->endDate - QMGameEngine::getServerTime();
    txtLast->setText(left > 0 ? lang("lastTime", DateUtil::timeToLastDate(left)) : "");
    if (left > 0 && left < near) {
        // The timer is made once and then started and stopped as needed, so the listener isn't
        // added twice.
        if (!timer_) {
            timer_ = make<Timer>(60'000);
            timer_->addEventListener("timer", bind(this, &WarehouseItem3::draw));
        }
        if (!timer_->running()) timer_->start();
    } else if (left <= 0 && timer_) {
        timer_->stop();
    }
}

// --- What the player does ----------------------------------------------------------------------------------------

void WarehouseItem3::onWear() {
    // Weapons and the things a character wears go out as different events; goods of other types
    // send nothing.
    if (goods_.as<WeaponVO>()) dispatchEvent(make<WarehouseEvent>(WarehouseEvent::EQUIP_WEAPON_CLICK, goods_, true));
    else if (goods_.as<CharacterVO>() || goods_.as<EquipmentVO>())
        dispatchEvent(make<WarehouseEvent>(WarehouseEvent::EQUIP_ROLE_CLICK, goods_, true));
}

// Clears the flag in the goods as well as the mark, or the next draw() would show the mark again.
void WarehouseItem3::seen() {
    iconNew->setVisible(false);
    goods_->isNew = false;
}

void WarehouseItem3::onAction() {
    if (!goods_) return;
    seen();
    const auto want = [this](const char* type) { dispatchEvent(make<WarehouseEvent>(type, goods_, true)); };
    // Uses the action from the last draw() and doesn't work it out anew, so the click matches the
    // label the player saw.
    switch (action_) {
    case Action::none: return;
    case Action::fix: dispatchEvent(make<GoodsEvent>(GoodsEvent::FIX_CLICK, true, false, goods_)); return;
    case Action::renew: return want(WarehouseEvent::RENE_CLICK);
    case Action::use: return want(WarehouseEvent::USE_CLICK);
    case Action::takeOff: return want(WarehouseEvent::UNEQUIP_CLICK);
    }
}

void WarehouseItem3::onDiscard() {
    if (!goods_) return;
    seen();
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::DESTROY_CLICK, goods_, true));
}

void WarehouseItem3::onLevelup() {
    const auto weapon = goods_.as<WeaponVO>();
    if (!weapon) return;
    const Ref<WeaponVO> next = PropConfig::instance().weapons.getValue(weapon->nl);
    // Without a following weapon the player gets a tip that names the current one, and no event is
    // sent.
    if (!next) return sendNotification(Names::SHOW_TIP_VIEW, weapon->displayName() + text("ladder_weaponuprade_max"));
    const auto event = make<LadderEvent>(LadderEvent::LD_UPGRADE_W_CLICK, true);
    event->w = weapon;
    event->nextWeapon = next;
    dispatchEvent(event);
}

} // namespace qm
