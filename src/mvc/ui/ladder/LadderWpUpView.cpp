/*
 * Lists the player's ladder weapons and compares the chosen one with its next level. Choosing a
 * weapon looks up its successor, then fills name, ratings, lock, price and model, and last applies
 * the sale state of king weapons, which overrides parts of what was set before. The level-up
 * button changes nothing itself: it dispatches an event with both weapons. After an upgrade the
 * weapons are filtered anew and the same position is chosen again.
 */
#include "mvc/ui/ladder/LadderWpUpView.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/KingWindow.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/ladder/LadderWpUpBar.h"
#include "mvc/ui/ladder/LadderWpUpItem.h"
#include "mvc/ui/store/Role3DView.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(LadderWpUpView)

static const PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

void LadderWpUpView::built() {
    constexpr double window = 700 * places::SCALE, width = 262 * places::SCALE, height = 105 * places::SCALE;
    BaseObject::built();
    // Gathers the king weapons of all seasons into one list, which `isKing` searches.
    for (const auto& season : SeasonKingWpConfig::rows())
        for (const std::string& id : season->wpArray().items()) kingIds_.push_back(toInt32(id));
    // Keeps the place that the layout gives the price, because `updataState` moves it for a king
    // weapon on sale.
    costHome_ = {txtCost->x(), txtCost->y()};

    weaponList->setRender(RenderClass::of<LadderWpUpItem>(), 1, Rect{0, 0, window, height}, toInt32(width),
                          toInt32(height));
    weaponList->setSelectable(true);
    // Must be set before the first entry is selected at the end of this method.
    weaponList->selectedHandler = bind(this, &LadderWpUpView::selectWeapon);
    btnTitle->setLabel(text("weapon_up"));
    btnTitle->setDisable(true);
    btnLevelUp->setLabel(text("levelUp"));
    btnLevelUp->clickHandler = bind(this, &LadderWpUpView::onLevelUp);
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_LD_WP_UP_VIEW); };
    txtGST->setText(text("rmb") + ":");
    txtGCoinT->setText(text("youxibi") + ":");
    showMoney();

    // Takes the weapons out of `owned_` and leaves it empty, as they are needed only for this
    // first fill.
    getWeapons(std::exchange(owned_, {}));
    weaponList->setUserData(weapons_);
    weaponList->setSelectedIndex(0);
}

void LadderWpUpView::destroy() {
    // There is no model as long as no weapon has been chosen, for example when the player owns no
    // ladder weapon.
    if (model_) model_->destroy();
    BaseObject::destroy();
}

void LadderWpUpView::showMoney() {
    txtGS->setText(toText(player().realMoney));
    txtGCoin->setText(toText(player().gold));
}

// --- The weapons -------------------------------------------------------------------------------------------------

void LadderWpUpView::getWeapons(const HashMap<Ref<WeaponVO>>& weapons) {
    // Starts a new list on each call, so weapons from an earlier call do not pile up.
    weapons_ = List<Ref<WeaponVO>>::of();
    for (const Ref<WeaponVO>& weapon : weapons.getArray())
        if (weapon->categroy == WeaponVO::CATEGORY_LADDER) weapons_.push(weapon);
}

void LadderWpUpView::resetInfo(const HashMap<Ref<WeaponVO>>& weapons, const Ref<WeaponVO>&) {
    getWeapons(weapons);
    weaponList->setUserData(weapons_);
    // The choice is kept by position, not by weapon. If that position no longer exists,
    // `selectWeapon` returns and the former details stay.
    selectWeapon(index_);
}

void LadderWpUpView::selectWeapon(int index) {
    const Ref<WeaponVO> weapon = weapons_.get(index);
    // Covers an empty list and an index outside it; the last valid choice then remains.
    if (!weapon) return;
    index_ = index;
    weapon_ = weapon;
    next_ = PropConfig::instance().weapons.getValue(weapon->nl);
    // Without a successor the weapon stands in for its own next level, so the methods below can
    // use `next_` without a null test.
    if (!next_) next_ = weapon;
    resetInfo2(*next_, *weapon_);
    // Has to come after `resetInfo2`: for a king weapon it replaces the lock, the button's state
    // and the price's visibility set there.
    updataState();
}

bool LadderWpUpView::isKing() const {
    // Tests the next level, not the weapon owned, as it is the next one that would be bought.
    return weapon_ && std::ranges::find(kingIds_, toInt32(weapon_->nl)) != kingIds_.end();
}

// --- The chosen one ----------------------------------------------------------------------------------------------

void LadderWpUpView::resetInfo2(const WeaponVO& next, const WeaponVO& weapon) {
    // The ids are equal when there is no next level; then the tip is hidden and the price is
    // empty.
    const bool rises = next.id != weapon.id;
    txtName->setText(next.displayName());
    txtTip->setText(next.ladderDescription());
    txtTip->setVisible(rises);
    showRatings(next, weapon);
    showLocked();
    txtCost->setText(rises ? text("price") + "  " + Price::ofUpgrade(weapon).text() : "");
    showModel();
}

void LadderWpUpView::showRatings(const WeaponVO& next, const WeaponVO& weapon) {
    // Each entry ties a caption and a bar to the data member that is read from both weapons, so a
    // further rating needs only a further entry. A knife has its own caption for the fire rate.
    const struct {
        Ref<TextField> caption;
        const char* label;
        Ref<LadderWpUpBar> bar;
        double WeaponData::* value;
    } ratings[] = {
        {txtDamage, "weapon_info_damage", barDamage, &WeaponData::killability_s},
        {txtAccurate, "weapon_info_acc", barAccurate, &WeaponData::accurate_s},
        {txtFlexible, "weapon_info_moti", barFlexible, &WeaponData::flexible_s},
        {txtPenetrate, "weapon_info_pen", barPenetrate, &WeaponData::penetrate_s},
        {txtFireRate, next.weaponType() == WeaponTypeConstants::KNIFE ? "weapon_info_frate" : "weapon_info_frate1",
         barFireRate, &WeaponData::fRate_s},
    };
    for (const auto& rating : ratings) {
        rating.caption->setText(text(rating.label));
        rating.bar->setValue(toInt32(weapon.*rating.value), toInt32(next.*rating.value));
    }
    // A clip growing from 30 to 35 gives "30+5"; with 90 carried bullets before and after, the
    // whole text is "30+5/90".
    const auto growth = [](int32_t from, int32_t to) {
        return toText(from) + (to > from ? "<font color='#A7C78F'>+" + toText(to - from) + "</font>" : "");
    };
    txtLoadT->setText(text("weapon_info_ammo"));
    txtLoad->setMarkup(growth(weapon.clipCapacity, next.clipCapacity) + "/" +
                       growth(weapon.bulletsCarryingCapacity, next.bulletsCarryingCapacity));
}

/// Marks a weapon at its highest level by a crown, and an upgrade that needs a higher ladder level by a lock.
void LadderWpUpView::showLocked() {
    constexpr int lock = 1, crown = 2;
    // An empty reason hides the icon and clears the text, so one call serves both cases.
    const auto tell = [this](int icon, const std::string& why) {
        lockIcon->setVisible(!why.empty());
        if (const auto clip = lockIcon->content.as<Clip>()) clip->show(icon);
        txtLock->setText(why);
    };
    // An empty `nl` marks the highest level. Returning here keeps the crown from being replaced by
    // the lock test below.
    if (weapon_->nl.empty()) {
        tell(crown, weapon_->displayName() + text("ladder_weaponuprade_max"));
        return btnLevelUp->setDisable(true);
    }
    // May be null for a level that is not configured; then no lock is shown, as there is no name
    // to put in the text.
    const Ref<LadderVO> level = LadderConfig::s().levels.getValue(toText(next_->ldLevel));
    const bool locked = next_->ldLevel > LadderVO::getLevel(player().ladderPoint, player().ladderTop);
    tell(lock, locked && level ? level->name() + text("ladder_weaponuprade_level") : "");
    // Disables the button from the king level on. For a king weapon `updataState` decides again,
    // by whether the sale is open.
    btnLevelUp->setDisable(next_->ldLevel >= WeaponVO::KING_WEAPON_LEVEL);
}

/// Shows whether king weapons can be bought now: they are sold only for some days after a season.
void LadderWpUpView::updataState() {
    constexpr double above = 10 * places::SCALE;
    const bool king = isKing();
    txtTime->setVisible(king);
    // Undoes what an earlier choice may have left: a king weapon hides the price or moves it.
    txtCost->setVisible(true);
    txtCost->setPosition(costHome_.x, costHome_.y);
    if (const auto& log = QMGameEngine::s().debugText)
        log->appendText("*******************天梯赛季 : " + toText(player().ladderSeason));
    // Other weapons keep the lock and the button state from `showLocked`.
    if (!king) return;

    const KingWindow window = KingWindow::now();
    const std::string days = toText(window.days) + text("day");
    txtTime->setMarkup("<b>" +
                       (window.state == KingWindow::OVER     ? text("kingStateOver")
                        : window.state == KingWindow::BEFORE ? lang("kingStateBefore", days)
                                                             : lang("kingStateStart", days)) +
                       "</b>");
    // The state of the sale takes the place of the crown or lock.
    lockIcon->setVisible(false);
    txtLock->setText("");
    const bool open = window.state == KingWindow::OPEN;
    btnLevelUp->setDisable(!open);
    txtCost->setVisible(open);
    // The right edges are aligned: with the button at 300, 120 wide, and a price 80 wide, the
    // price starts at 340.
    if (open) // above the button, as the remaining days of the sale stand beside it
        txtCost->setPosition(btnLevelUp->x() + btnLevelUp->width() - txtCost->width(),
                             btnLevelUp->y() - above - txtCost->height());
}

void LadderWpUpView::showModel() {
    constexpr Point place{8 * places::SCALE, 196 * places::SCALE};
    // The model is made at the first choice and reused for later ones, which only refresh it with
    // the next level's id.
    if (!model_) {
        model_ =
            make<Role3DView>(QMGameEngine::s().chaPlayer, toText(next_->id), Role3DView::WEAPON_MODE, 0, 450, 250, 100);
        model_->rotate = true;
        model_->setPosition(place.x, place.y);
        model_->setInteractiveEnable(false);
        add(model_);
    }
    model_->refreshRole(0, toText(next_->id));
}

void LadderWpUpView::onLevelUp() {
    // Reads the choice at the moment of the click, so the event carries the pair that is on
    // display.
    const auto wish = make<LadderEvent>(LadderEvent::LD_UPGRADE_W_CLICK, true);
    wish->w = weapon_;
    wish->nextWeapon = next_;
    dispatchEvent(wish);
}

} // namespace qm
