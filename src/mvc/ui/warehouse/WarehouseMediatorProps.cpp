/*
 * Checks requests, sends them to the model and updates the screen from the answers. Using a prop
 * starts in `onUse` and passes `canUse`, which may ask a question and start `use` again with
 * `replace` set. A rename card takes another way: `use` opens a popup, whose input comes back to
 * `changeName` as a notification, and the card is taken once the server has accepted the name.
 * Operations confirmed through `question_` close it before they call the model.
 */
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/LadderEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/goods/Shortage.h"
#include "mvc/ui/ladder/WeaponUpgrade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/list/WarehouseListView.h"
#include "mvc/ui/warehouse/WarehouseMediator.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/input/Input.h"
#include "uikit/component/TextButton.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Warehouse.h"

// What only the desktop warehouse offers: using props, renaming, more room, upgrades of ladder weapons.
namespace qm {

namespace {

PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
// Gives the regular price at the first price index, or an empty text if the configuration doesn't
// know the goods.
std::string priceText(int32_t id) {
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(id);
    return goods ? Price::of(*goods, 0, true).text() : "";
}

} // namespace

Ref<WarehouseView3> WarehouseMediator::desktop() const { return screen_.as<WarehouseView3>(); }

void WarehouseMediator::resetSizes() {
    const WarehouseProxy& model = *warehouseProxy();
    if (auto view = desktop()) view->resetWsSize(model.weaponSize, model.propSize, model.materiaSize);
}

// --- Using props -------------------------------------------------------------------------------------------------

void WarehouseMediator::onUse(WarehouseEvent& event) {
    Input::replaced(*screen_); // ignores the second click of a double click, which would use another item of the stack
    const Ref<PropsVO> props = event.commodity.as<PropsVO>();
    unlocked([this, props] { use(props, false); });
}

/// The running buff that the card would end, because both have the same effect.
static Ref<PropsVO> replacedBy(const PropsVO& card) {
    for (const Ref<Buff>& buff : player().buffs.items()) {
        // A running buff carries only an id, so its effect has to be looked up in the
        // configuration, where ids are text keys.
        const Ref<PropsVO> other = PropConfig::instance().props.getValue(toText(buff->dj));
        if (other && other->effectType == card.effectType) return other;
    }
    return {};
}

// Tells the player why a prop can't be used. False may also mean that a question is open: its
// confirmation calls `use` again with `replace` set.
bool WarehouseMediator::canUse(const Ref<PropsVO>& props, bool replace) {
    constexpr int maxBuffs = 8;
    const std::vector<Ref<Buff>> buffs = player().buffs.items();
    const char* refusal = nullptr;
    // The first reason that applies is shown. With 7 buffs running another is allowed, with 8 it
    // is refused, even if it would replace one. A gift for level 10 is refused at level 9 and
    // accepted at level 10.
    if (props->type == CommodityTypeConstants::BUFF && buffs.size() >= maxBuffs) refusal = "buff_full";
    else if (props->type == CommodityTypeConstants::GIFT && player().level < props->levelLimit) refusal = "p_l_lm";
    else if (props->type != CommodityTypeConstants::GIFT &&
             std::ranges::any_of(buffs, [&](const auto& buff) { return buff->dj == props->id; }))
        refusal = "buff_exist";
    if (refusal) {
        showToast(refusal);
        return false;
    }
    // Gifts and props without a positive effect type replace nothing. `replace` is true once the
    // player has agreed, which keeps the question from coming up again.
    const bool mayReplace = props->type != CommodityTypeConstants::GIFT && props->effectType > 0 && !replace;
    const Ref<PropsVO> replaced = mayReplace ? replacedBy(*props) : Ref<PropsVO>();
    if (!replaced) return true;
    const std::string question = lang("buff_has", replaced->displayName(), props->displayName());
    replaceQuestion_->ask(question,
                          guarded(this,
                                  [this, props] {
                                      replaceQuestion_->close();
                                      // Goes through the lock and all checks again, because the
                                      // buffs may have changed while the question was open.
                                      unlocked([this, props] { use(props, true); });
                                  }),
                          lang("confirm"), lang("cancel0"));
    // The prop isn't used yet; the confirmation above carries on from here.
    return false;
}

void WarehouseMediator::use(const Ref<PropsVO>& props, bool replace) {
    if (!canUse(props, replace)) return;
    // Opening the popup doesn't spend the card. `takeCard` does that after a successful rename.
    if (props->id == CommodityVO::CHANGE_NAME_CARD || props->id == CommodityVO::CHANGE_TEAM_NAME_CARD)
        return sendNotification(Names::SHOW_CHANGE_NAME_VIEW, props);
    warehouseProxy()->useDaoju(props, guarded(this, [this, props] {
                                   if (screen_) used(props);
                               }));
}

void WarehouseMediator::used(const Ref<PropsVO>& props) {
    if (props->type == CommodityTypeConstants::BUFF) sendNotification(Names::REFRESH_BUFF);
    // This prop adds room, so the sizes shown have to follow the model.
    if (props->id == PropIDConstants::KC) resetSizes();
    // The count isn't lowered here; it has to be up to date when this runs. With 2 left, only this
    // prop's display changes. With 0 left, the page is rebuilt below, so that the prop disappears.
    if (props->remainNum > 0)
        if (auto view = desktop()) view->useUpdate(props);
    // A gift rebuilds the page even if some are left, since its contents may have added goods.
    if (props->remainNum <= 0 || props->type == CommodityTypeConstants::GIFT) refreshCurPage();
}

// --- Renaming ----------------------------------------------------------------------------------------------------

/// `card`: the new name, and the slot and id of the card that pays for it.
void WarehouseMediator::changeName(const Value& card) {
    const std::string name = card["name"].toText();
    const int32_t slot = card["slot"].toInt32();
    // Any other id is treated as a card for the team's name.
    if (card["id"].toInt32() == CommodityVO::CHANGE_NAME_CARD)
        warehouseProxy()->changeName(name, slot,
                                     guarded(this, [this, card](ChNaRe& reply) { onNameChanged(card, reply); }));
    else
        warehouseProxy()->changeTeamName(
            name, slot, guarded(this, [this, card](ChBTNaRe& reply) { onTeamNameChanged(card, reply); }));
}

void WarehouseMediator::onNameChanged(const Value& card, ChNaRe& reply) {
    constexpr int32_t taken = 0, changed = 1;
    const std::string name = card["name"].toText();
    // The popup stays open after a refusal, so the player can try another name, and the card is
    // kept.
    if (reply.state == taken) return showToast("r_n_rep", name);
    if (reply.state != changed) return showAlert("changeNameFail");
    showToast("changeNameSuccess");
    // Changes the local player as well, as the reply is used only for its state.
    player().name = name;
    takeCard(card);
    sendNotification(Names::DISPOSE_CHANGE_NAME_VIEW);
}

void WarehouseMediator::onTeamNameChanged(const Value& card, ChBTNaRe& reply) {
    constexpr int32_t changed = 0, changedByOther = 6;
    if (reply.state == changed) {
        showToast("changeTeamNameSuccess");
        player().teamName = card["name"].toText();
        takeCard(card);
        return sendNotification(Names::DISPOSE_CHANGE_NAME_VIEW);
    }
    // Someone else has already renamed the team: takes over the name from the reply and closes the
    // popup, but keeps the card. The code then goes on to the message below.
    if (reply.state == changedByOther) {
        player().teamName = reply.name;
        sendNotification(Names::DISPOSE_CHANGE_NAME_VIEW);
    }
    // Turns the state into the number of a message: -1 gives 1, 1 gives 2, and 6 gives 7. State 0
    // has returned above, and results outside 1 to 7 show nothing.
    const int32_t reason = reply.state == -1 ? 1 : reply.state + 1;
    if (reason >= 1 && reason <= 7) showToast("changeTeamNameFailed" + toText(reason));
}

void WarehouseMediator::takeCard(const Value& card) {
    const std::string slot = card["slot"].toText();
    HashMap<Ref<PropsVO>>& props = warehouseProxy()->props;
    // Takes one card from the stack and removes the slot when none is left: 2 becomes 1 and stays,
    // 1 becomes 0 and goes. If the slot is already empty, nothing is changed.
    if (const Ref<PropsVO> item = props.getValue(slot); item && --item->remainNum <= 0) props.remove(slot);
    // The model is corrected even without a screen, because the answer to a rename may come after
    // the warehouse has closed.
    if (screen_) init(false);
}

// --- More room ---------------------------------------------------------------------------------------------------

void WarehouseMediator::onExpand() {
    unlocked([this] {
        question_->ask(text("storage_open", priceText(PropIDConstants::KC)), bind(this, &WarehouseMediator::expand));
    });
}

void WarehouseMediator::expand() {
    // The last argument of `kcWarehouseOrPack` selects the purchase: 0 for more slots, or the
    // number of the package that `openPackage` wants.
    constexpr int32_t moreSlots = 0;
    question_->close();
    showBusy();
    warehouseProxy()->kcWarehouseOrPack(guarded(this,
                                                [this] {
                                                    if (!screen_) return;
                                                    resetSizes();
                                                    screen_->updateMoney();
                                                }),
                                        moreSlots);
}

void WarehouseMediator::onOpenPackage(WarehouseEvent& event) {
    constexpr int32_t keys[] = {PropIDConstants::KP_3, PropIDConstants::KP_4, PropIDConstants::KP_5};
    const int32_t number = event.index;
    // Only packages 3 to 5 are opened with a key. The check also keeps the index below within the
    // table: 3 reads entry 0, and 5 reads entry 2.
    if (number < 3 || number > 5) return;
    const int32_t id = keys[number - 3];
    const Ref<CommodityVO> key = PropConfig::instance().getCommodity(id);
    // The duration is given in minutes, and -1 means without end, which is also assumed if the key
    // is unknown. For example, 10080 minutes / 60 / 24 are shown as 7 days.
    const double minutes = key ? toNumber(key->originalDuration().get(0)) : -1;
    const std::string lasts = minutes == -1 ? text("last_forever") : text("last_nday", toText(minutes / 60 / 24));
    question_->ask(text("open_pks1", priceText(id)) + toText(number) + text("open_pks2") + "\n" + lasts,
                   guarded(this, [this, number] { openPackage(number); }));
}

void WarehouseMediator::openPackage(int32_t number) {
    question_->close();
    showBusy();
    warehouseProxy()->kcWarehouseOrPack(guarded(this,
                                                [this, number] {
                                                    if (!screen_) return;
                                                    // Packages are numbered from 1, but `resetPack`
                                                    // counts from 0, so package 3 is passed as 2.
                                                    if (auto view = desktop()) view->resetPack(number - 1);
                                                    screen_->updateMoney();
                                                }),
                                        number);
}

// Asks for the password before the confirmation, so the question only appears to a player who may
// delete goods.
void WarehouseMediator::onDeleteAllTimeout() {
    unlocked(
        [this] { question_->ask(lang("deleteAllTimeoutConfirm"), bind(this, &WarehouseMediator::deleteAllTimeout)); });
}

void WarehouseMediator::deleteAllTimeout() {
    question_->close();
    warehouseProxy()->destroyAll(guarded(this, [this] {
        // The goods are destroyed even if the screen has closed in the meantime; only its update
        // is left out.
        if (!screen_) return;
        if (auto view = desktop()) view->warehouse->btnExpand->setVisible(false);
        refreshCurPage();
    }));
}

// --- Ladder weapons ----------------------------------------------------------------------------------------------

void WarehouseMediator::onUpgrade(LadderEvent& event) { upgrade_->ask(event.w, event.nextWeapon); }

// Reached through the callback that `onRegister` sets. On a screen other than the desktop
// warehouse there is nothing to update.
void WarehouseMediator::onUpgraded() {
    if (auto view = desktop()) view->levelupWeapon();
}

// --- Popups ------------------------------------------------------------------------------------------------------

void WarehouseMediator::onShowLog() { sendNotification(Names::SHOW_PROP_LOG_VIEW); }
// Sent without a body, so the lock's popup opens with no action waiting for the password.
void WarehouseMediator::onLock() { sendNotification(Names::SHOW_WAREHOUSELOCK_VIEW); }

} // namespace qm
