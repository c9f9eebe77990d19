/*
 * Shows one prize with its picture, name and price, or a locked empty place. `setUserData` fills
 * everything from a prize row, and the picture object keeps the goods that the name and the button
 * depend on. A click doesn't exchange anything itself: it sends the prize and its displayed texts
 * to the competitions' screen.
 */
#include "mvc/ui/race/RaceRewardItem.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/ui/race/GoodsPicture.h"
#include "mvc/ui/race/prizeName.h"
#include "mvc/ui/race/RaceView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(RaceRewardItem)

void RaceRewardItem::built() {
    BaseObject::built();
    picture_ = make<GoodsPicture>(imgIcon, imgBg);
    btnEx->setLabel(lang("exchange"));
    btnEx->clickHandler = bind(this, &RaceRewardItem::onExchange);
    uiLock->setVisible(false);
}

void RaceRewardItem::destroy() {
    // The card belongs to `picture_`, which `built` makes itself, so it is closed here before the
    // base class takes the item apart.
    picture_->closeCard();
    BaseObject::destroy();
}

const Ref<CommodityVO>& RaceRewardItem::commodity() const { return picture_->goods(); }
void RaceRewardItem::setCommodity(int32_t id) {
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(id);
    // Set before `show`, so that the picture is drawn with the right fitting for its kind of
    // goods.
    imgIcon->fitToBg = !goods.as<PropsVO>();
    picture_->show(goods);
}

/// Returns a condition for the prize, such as "first place in a masters' competition"; "" if `races` is empty. `races`:
/// ids of the competitions that count; the text names only the grade of the first one. `key`: the place's language key.
static std::string placeOf(const List<std::string>& races, const char* key) {
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(races.get(0));
    const Ref<RaceModeVO> mode = race ? RaceModeConfig::getVO(race->fj) : nullptr;
    return mode ? lang(key, lang("race_" + mode->name)) : "";
}

// Joins the parts of the price with single spaces and leaves out those that are 0 or empty. A
// prize with a score of 300, no medals and one condition gives the score's text, a space and the
// condition.
static std::string priceOf(const RaceRewardVO& prize) {
    const std::string parts[] = {prize.score != 0 ? toText(prize.score) + lang("race_jlfa_tip1") : "",
                                 prize.medal != 0 ? lang("race_jlfa_tip2", prize.medal) : "",
                                 prize.masterscore != 0 ? lang("race_jlfa_tip3", prize.masterscore) : "",
                                 placeOf(prize.f(), "race_jpdh_gj"),
                                 placeOf(prize.s(), "race_jpdh_yj"),
                                 placeOf(prize.t(), "race_jpdh_jj")};
    std::string price;
    for (const std::string& part : parts)
        if (!part.empty()) price += (price.empty() ? "" : " ") + part;
    return price;
}

void RaceRewardItem::setUserData(const Value& data) {
    constexpr int32_t notForExchange = -1;
    BaseObject::setUserData(data);
    const Ref<RaceRewardVO> prize = data.as<RaceRewardVO>();
    name = prize ? "prize" + toText(prize->ID) : ""; // so that UI test scripts find the prize
    setCommodity(prize ? prize->propid : 0);
    // Read after `setCommodity`, which puts the new goods into `picture_`.
    const Ref<CommodityVO>& goods = commodity();
    txtName->setText(prize && goods ? prizeName(*goods, prize->rewardtime) : "");
    txtPrice->setText(prize ? priceOf(*prize) : "");
    // A prize whose goods are unknown keeps its price but has no name and can't be exchanged. A
    // `numlimit` of -1 shows the prize in full and disables just the button.
    btnEx->setDisable(!prize || !goods || prize->numlimit == notForExchange);
    uiLock->setVisible(!prize);
}

void RaceRewardItem::onExchange() {
    const Ref<RaceView>& screen = UIManager::instance().raceView;
    if (!screen) return;
    // The texts are passed as displayed, so the receiver needn't build the name and price again.
    const Value wish = Value::record({{"data", userData()}, {"price", txtPrice->text()}, {"name", txtName->text()}});
    screen->dispatchEvent(make<RaceEvent>(RaceEvent::EXCHANGE, wish));
}

} // namespace qm
