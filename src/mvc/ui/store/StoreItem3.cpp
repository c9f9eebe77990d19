/*
 * Draws one item of the store with its price, remaining time and stock, and sends events when the
 * player clicks. `setUserData` stores the goods and calls `draw`, which leaves parts of the work
 * to `drawPrice`, `countDown` and `drawStock`; near the end of an offer a timer calls `draw`
 * again. The tiles of a worker share the flag `original`, which is read anew at each drawing and
 * purchase, so it has to be set before the tiles get their goods.
 */
#include "mvc/ui/store/StoreItem3.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/goods/GoodsHover.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Timer.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"

namespace qm {

RECORD_TABLE(StoreItem3)

static void showFrame(const BaseObject& view, int frame) {
    // Views whose content isn't a `Clip` have no frames to choose from and are left alone.
    if (const auto clip = view.content.as<Clip>()) clip->show(frame);
}

StoreItem3::StoreItem3() : BaseObject("ui.ShopItemNew", true, true), hover_(make<GoodsHover>()) {}

void StoreItem3::built() {
    BaseObject::built();
    for (const auto& picture : {img, imgBg}) {
        picture->fitToBg = picture->keepScale = true;
        picture->setGap(0);
    }
    // The picture doesn't take the mouse, so that clicks and hovering reach `imgBg`, which has the
    // listeners.
    img->setInteractiveEnable(false);
    price->setInteractiveEnable(false);
    limitBuyIcon->setVisible(false);
    btnSee->setLabel(lang("see"));
    btnSee->setVisible(false);
    btnBuy->clickHandler = bind(this, &StoreItem3::onBuy);
    hover_->on(imgBg, false);
    imgBg->addEventListener("click", bind(this, &StoreItem3::onTry));
    addEventListener("rollOver", guarded(this, [this] { light(true); }));
    addEventListener("rollOut", guarded(this, [this] { light(false); }));
}

void StoreItem3::light(bool on) { showFrame(*this, on ? 2 : 1); }

void StoreItem3::destroy() {
    // The timer calls `draw` on this tile, so it has to stop before the tile is torn down.
    if (timer_) timer_->stop();
    timer_ = nullptr;
    hover_->close();
    BaseObject::destroy();
}

// --- What it shows -----------------------------------------------------------------------------------------------
// Tiles are used again for other goods: everything is set anew

void StoreItem3::setUserData(const Value& goods) {
    BaseObject::setUserData(goods);
    const auto shown = goods.as<CommodityVO>();
    if (!shown) return;
    hover_->setGoods(shown);
    goods_ = shown;
    draw();
}

void StoreItem3::draw() {
    const CommodityVO& goods = *goods_;
    const bool original = s().original;
    const int32_t currency = original ? goods.originalCurrencyType() : goods.currencyType();
    const double left = original ? goods.originalLastTime() : goods.lastTime();

    // Frames count from 1 and tags from 0: tag 2 shows frame 3. The regular price takes frame 1,
    // the same as tag 0.
    showFrame(*iconTag, original ? 1 : goods.tag() + 1);
    showFrame(*iconEver,
              GoodsLook::everFrame((original ? goods.originalDuration() : goods.duration()).contains("-1"), currency));
    img->setUrl(goods.smallUrl(), goods.smallUrl_backup());
    GoodsLook::showGrade(*imgBg, goods_);
    txtName->setColour(currency == 2 ? GoodsLook::RMB_COLOR : GoodsLook::GB_COLOR);
    txtName->setText(goods.displayName());
    txtLast->setText(left > 0 ? lang("lastTime", DateUtil::timeToLastDate(left)) : "");
    drawPrice(goods);

    // Without a currency above 0 the goods can't be bought. Stock and `canntBuy` count only for
    // offers: a `limitNum` of 0 is sold out, while a negative one doesn't block the purchase.
    const bool soldOut = currency <= 0 || (!original && (goods.limitNum == 0 || goods.canntBuy));
    btnBuy->setLabel(lang(soldOut ? "sellout" : "goumai"));
    btnBuy->setDisable(soldOut);
    countDown(left);
    // Has to come after `txtLast` is set above, because for counted offers the number of pieces
    // replaces the remaining time.
    drawStock(goods);
}

void StoreItem3::drawPrice(const CommodityVO& goods) {
    const auto first = [](const std::vector<std::string>& texts) { return texts.empty() ? "" : texts.front(); };
    const bool original = s().original, counted = dynamic_cast<const PropsVO*>(&goods);
    const int32_t currency = original ? goods.originalCurrencyType() : goods.currencyType();
    // `Price` is asked only if there is a currency; otherwise the amount is 0.
    const int32_t amount = currency > 0 ? toInt32(Price::of(goods, 0, original).amount) : 0;
    const int32_t former = original ? 0 : goods.limitDiscount();
    const std::string regular = first(goods.originalDurationDescription());
    // The former price is passed on only if it isn't below the present one: 100 against 80 stays,
    // 50 against 80 becomes 0. Props get an empty text in place of a duration.
    price->setPrice(amount, currency, former >= amount ? former : 0,
                    counted    ? ""
                    : original ? regular
                               : first(goods.durationDescription()),
                    regular);
}

/// Shows how many pieces an offer has left, and until when it lasts.
void StoreItem3::drawStock(const CommodityVO& goods) {
    const bool original = s().original;
    // Pieces are shown only for offers whose tag is `TAG_LIMIT_NUM_0` or above. 0 pieces still
    // count; a negative number doesn't.
    const bool counted = !original && goods.tag() >= CommodityVO::TAG_LIMIT_NUM_0 && goods.limitNum >= 0;
    limitBuyIcon->setVisible(!original && goods.limitBuyNum() == 1 && goods.isLimit());
    // Clears the tip that earlier goods may have left on this tile.
    if (!counted) return iconTag->setTip({});
    constexpr int32_t date = 1;
    txtLast->setText(lang("lastNum", toText(goods.limitNum)));
    iconTag->setTip(Ref<IToolTip>(&MailToolTip::instance()),
                    lang("limitNumTip", lang("activityTime", DateUtil::formatTime(goods.activityStartTime(), date),
                                             DateUtil::formatTime(goods.activityEndTime(), date))));
}

/// Draws the tile anew each second during an offer's last ten minutes.
void StoreItem3::countDown(double left) {
    // In milliseconds: with 599,999 left the timer starts, with 600,000 not yet.
    constexpr double near = 600'000;
    if (left > 0 && left < near) {
        if (!timer_) {
            timer_ = make<Timer>(1000);
            timer_->addEventListener("timer", bind(this, &StoreItem3::draw));
        }
        // `draw` also comes here on each tick, so a timer that is running isn't started again.
        if (!timer_->running()) timer_->start();
    } else if (left <= 0 && timer_) {
        // The tick that finds no time left ends the countdown. The timer object is kept, so later
        // goods can start it again.
        timer_->stop();
    }
}

// --- What the player does ----------------------------------------------------------------------------------------

void StoreItem3::onTry() {
    if (!goods_) return;
    const int32_t type = goods_->type;
    // For goods of other types a click on the picture sends nothing.
    if (CommodityVO::isWeapon(type) || CommodityVO::isRole(type) || CommodityVO::isAdornment(type))
        dispatchEvent(make<StoreEvent>(StoreEvent::SHOW, true, false, goods_));
}

void StoreItem3::onBuy() {
    if (!goods_) return;
    // A level equal to the limit is enough: with limit 10, level 9 gets the alert and level 10
    // goes on.
    if (QMGameEngine::s().chaPlayer->level < goods_->levelLimit) return showAlert("buy_limit");
    const auto event = make<StoreEvent>(StoreEvent::PRE_BUY, true, false, goods_);
    // Records which price the tile was using, so that the purchase is handled on the same basis.
    event->original = s().original;
    dispatchEvent(event);
}

} // namespace qm
