/*
 * Turns notifications into popups, banners, toasts and changes to the player's balance.
 * `handleNotification` looks up the name in the table of `rows` and hands the body to the matching
 * action. Questions share the one reference `_alert`: most actions drop their request while it is
 * set, and closing the popup has to empty it again. Banners have a reference per kind; a new
 * banner ends the former one, and the banner's own closing notification comes back here to release
 * it.
 */
#include "mvc/ui/alert/UIAlertMediator.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/PropLogVO.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/alert/Banners.h"
#include "mvc/ui/alert/WeaponAlerts.h"
#include "mvc/ui/menu/IMenuView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/warehouse/renewal/UIReneListMediator.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ConfirmBody.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/Stage.h"

namespace qm {

// The one table serves both the subscription and the dispatch, so a new row is enough to make a
// notification both heard and handled.
std::span<const UIAlertMediator::Row> UIAlertMediator::rows() {
    using M = UIAlertMediator;
    static constexpr Row rows[] = {
        {Names::CHECK_BROKEN_WEAPON, &M::checkBroken},
        {Names::CHECK_OVERDUED_WEAPON_IN_PACK, &M::checkExpired},
        {Names::DISPOSE_ALERT, &M::disposeBroken},
        {Names::SHOW_EQUIP_WEAPON_ALERT, &M::showEquip},
        {Names::DISPOSE_EQUIP_WEAPON_ALERT, &M::disposeEquip},
        {Names::EQUIP_WEAPON, &M::equip},
        {Names::SHOW_CONFIRM_POPUP, &M::showConfirm},
        {Names::SHOW_ALERT_POPUP, &M::showMessage},
        {Names::SHOW_OVERRIDE_KEY_VIEW, &M::showOverrideKey},
        {Names::DISPOSE_OVERRIDE_KEY_VIEW, &M::closeAll},
        {Names::DISPOSE_ALL_POPUP, &M::closeAll},
        {Names::SHOW_LAST_BATTLE_VIEW, &M::showLastBattle},
        {Names::DISPOSE_LAST_BATTLE_VIEW, &M::closeQuestion},
        {Names::SHOW_LAST_BATTLE_FAIL_VIEW, &M::showLastBattleFail},
        {Names::DISPOSE_LAST_BATTLE_FAIL_VIEW, &M::closeQuestion},
        {Names::SHOW_MISSION_COMPLETED, &M::showMission},
        {Names::DISPOSE_MISSION_COMPLETED, &M::disposeMission},
        {Names::SHOW_AWARD_ALERT, &M::showAward},
        {Names::DISPOSE_AWARD_ALERT, &M::disposeAward},
        {Names::SHOW_LADDER_UNLOCK_ALERT, &M::showLadderUnlock},
        {Names::DISPOSE_LADDER_UNLOCK_ALERT, &M::disposeLadderUnlock},
        {Names::SHOW_AWARD_TIP, &M::grantAward},
    };
    return rows;
}

std::vector<std::string> UIAlertMediator::listNotificationInterests() {
    std::vector<std::string> names;
    for (const Row& row : rows()) names.emplace_back(row.name);
    return names;
}

// The first row with the name wins, and an unknown name does nothing. The body is passed on
// unread: the action must know what type it carries.
void UIAlertMediator::handleNotification(const Notification& notification) {
    for (const Row& row : rows())
        if (row.name == notification.name) return (this->*row.action)(notification.body);
}

// --- Weapons -----------------------------------------------------------------------------------------------------

void UIAlertMediator::checkBroken(const Value&) {
    if (warehouseProxy()->hasBrokenWeapon())
        sendNotification(Names::SHOW_TIP_VIEW, "背包中有武器耐久度为0，不能继续使用。请前往仓库维修");
}

// Goes through the six weapon slots of the packages and skips empty ones. The first expired weapon
// ends the search, so several of them still give one tip and one renewal list.
void UIAlertMediator::checkExpired(const Value&) {
    constexpr Ref<WeaponVO> PackageVO::* slots[] = {&PackageVO::primaryWeapon, &PackageVO::secondaryWeapon,
                                                    &PackageVO::meleeWeapon,   &PackageVO::grenade,
                                                    &PackageVO::flashBomb,     &PackageVO::somkeBomb};
    for (const auto& package : warehouseProxy()->packages.getArray())
        for (auto slot : slots)
            if (const Ref<WeaponVO>& weapon = (*package).*slot; weapon && weapon->isExpired()) {
                sendNotification(Names::SHOW_TIP_VIEW, "背包中有武器已过期，不能继续使用。请前往仓库续费");
                return offerRenewals();
            }
}

/// Lists the expired weapons and equipment for renewal, in the desktop lobby only.
void UIAlertMediator::offerRenewals() {
    if (!uiManager().containerView) return;
    const Ref<WarehouseProxy> owned = warehouseProxy();
    auto expired = List<Ref<CommodityVO>>::of();
    const auto add = [&expired](const auto& area) {
        for (const auto& goods : area.getArray())
            if (goods->isExpired()) expired.push(goods);
    };
    add(owned->weapons);
    add(owned->equipments);
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    // The mediator must be registered before the notification below is sent, or it would not hear
    // it. The check keeps a second expiry from registering it again.
    if (!facade.hasMediator(UIReneListMediator::NAME)) facade.registerMediator(make<UIReneListMediator>());
    sendNotification(Names::SHOW_RENE_LIST_VIEW, toBody(expired));
}

void UIAlertMediator::disposeBroken(const Value&) { uiManager().closePopup(uiManager().brokenWeaponAlert); }

void UIAlertMediator::goToWarehouse() {
    // Clears the flag for having quit a battle, as going to the warehouse also answers the popup.
    // The ladder and room views are then closed before the warehouse opens.
    stay();
    sendNotifications({Names::DISPOSE_LADDER_TM_VIEW, Names::DISPOSE_LADDER_SM_VIEW, Names::DISPOSE_ROOM_INFO_VIEW,
                       Names::DISPOSE_ROOM_VIEW});
    sendNotification(Names::RESET_CHATVIEW_VIESIBLE, false);
    sendNotification(Names::SHOW_WAREHOUSE_VIEW);
}
void UIAlertMediator::stay() { roomProxy()->quitFromBattle = false; }

void UIAlertMediator::showEquip(const Value& weapon) {
    // While an alert is held, it is put up again with the weapon it was made for.
    if (!_equipAlert) _equipAlert = make<EquipWeaponAlert>(weapon.as<WeaponVO>());
    uiManager().addPopup(_equipAlert);
}

void UIAlertMediator::disposeEquip(const Value&) { uiManager().closePopup(_equipAlert); }

void UIAlertMediator::equip(const Value& body) {
    const Ref<WeaponVO> weapon = body.as<WeaponVO>();
    // An index from 1 up means that the weapon is already in a package: with 2, the toast gets "2"
    // and no request is sent. This test comes before the expiry test, so an expired weapon in a
    // package gets the first toast.
    if (weapon->packIndex >= 1) return showToast("no_z_w", toText(weapon->packIndex));
    if (weapon->isExpired()) return showToast("weapon_out_date");
    sendNotification(Names::SHOW_LOAD_VIEW);
    // The alert is dismissed from the callback of this request, not at the click.
    warehouseProxy()->setWeaponToPackage(weapon, 1,
                                         guarded(this, [] { sendNotification(Names::DISPOSE_EQUIP_WEAPON_ALERT); }));
}

// --- Questions and messages --------------------------------------------------------------------------------------

/// Shows the alert. If `closesItself` is true, the callbacks of the alert's buttons must close it. Otherwise this
/// mediator closes the alert as soon as a button is clicked.
void UIAlertMediator::raise(const Ref<AlertView>& alert, bool closesItself) {
    _alert = alert;
    // AlertView sends "close" before it runs the button's callback. Closed this way, the alert is
    // already gone when the callback runs, so the callback can raise another question.
    if (!closesItself) alert->addEventListener("close", bind(this, &UIAlertMediator::closeAlert));
    uiManager().addPopup(alert);
}

// The checks of `_alert` elsewhere rely on this call to leave the reference empty. If it stayed
// set, later questions would be dropped.
void UIAlertMediator::closeAlert() { uiManager().closePopup(_alert); }

void UIAlertMediator::closeAll(const Value&) {
    closeAlert();
    sendNotification(Names::DISPOSE_EQUIP_WEAPON_ALERT);
    sendNotification(Names::DISPOSE_AWARD_ALERT);
}

/// The question closes only after its callback has run: a further question that the callback asks is dropped.
void UIAlertMediator::showConfirm(const Value& body) {
    const Ref<ConfirmBody> question = body.as<ConfirmBody>();
    // The default labels load together with the skin: before that, a question without its own labels is dropped.
    const bool hasTexts = AlertView::hasSkin() || !question->cancelLabel.empty();
    if (_alert || !hasTexts) return;
    const auto answer = [this](const Function<void()>& callback) {
        // Closing after the callback keeps `_alert` set while the callback runs.
        return Function<void()>(guarded(this, [this, callback] {
            callback();
            closeAlert();
        }));
    };
    // A body with just a cancel callback becomes a message with one button. `nullptr` is needed
    // for that: `answer` returns a filled function even around an empty callback, and AlertView
    // would then show OK. A body with neither callback does get an OK button.
    const bool onlyTells = question->cancelCallback && !question->okCallback && question->okLabel.empty();
    raise(make<AlertView>(question->info, onlyTells ? nullptr : answer(question->okCallback), question->okLabel,
                          answer(question->cancelCallback), question->cancelLabel));
}

void UIAlertMediator::showMessage(const Value& text) {
    // With the OK callback and label both missing, the alert has the cancel button alone, and that
    // button closes it.
    if (!_alert) raise(make<AlertView>(text.toText(), nullptr, "", bind(this, &UIAlertMediator::closeAlert)));
}

void UIAlertMediator::showOverrideKey(const Value& body) {
    if (_alert) return;
    raise(make<AlertView>("\"" + body["key"].toText() + "\"" + text("set_key_cover"), AlertView::answer(body["ok"]), "",
                          AlertView::answer(body["cancel"])),
          false);
}

void UIAlertMediator::showLastBattle(const Value&) {
    // An alert that is already held is put up again, whichever action raised it, instead of a new
    // question.
    if (_alert) return uiManager().addPopup(_alert);
    const Ref<LoginProxy> login = loginProxy();
    raise(make<AlertView>(lang("lastBattleConfirm"), bind(login, &LoginProxy::continueLastBattle), lang("enterBattle"),
                          bind(login, &LoginProxy::ignoreLastBattle), lang("runOff")),
          false);
}

void UIAlertMediator::showLastBattleFail(const Value&) {
    // Comes before the check, so the lobby is unlocked even if another alert is already held.
    lockLobby(false);
    if (_alert) return uiManager().addPopup(_alert);
    raise(make<AlertView>(lang("lastBattleFail"), nullptr, "", nullptr, lang("IKnow")), false);
}

// --- Banners and awards ------------------------------------------------------------------------------------------

/// Makes a new banner; a former one ends early.
template <class B, class... Texts>
static void renew(Ref<B>& held, const Texts&... texts) {
    // `destroy` sends the banner's closing notification, whose handler empties `held`. The copy
    // keeps the object alive until `destroy` returns. The new banner must be stored afterwards, or
    // that handler would remove it instead.
    if (const Ref<B> former = held) former->destroy();
    held = make<B>(texts...);
}
static void showBanner(const Ref<SlidingBanner>& banner) {
    const Ref<Sprite>& layer = UIManager::s().ALERT_CONTAINER;
    // A child's position counts from its layer, so the layer's offset is taken off. On a stage
    // 1200 wide, a banner 400 wide in a layer at x = 100 gets 400 - 100 = 300.
    banner->setPosition((UIManager::liveStageWidth() - banner->width()) / 2 - layer->x(),
                        (UIManager::liveStageHeight() - banner->height()) / 2 - layer->y());
    layer->add(banner);
    banner->start();
}
template <class B>
static void removeBanner(Ref<B>& held) {
    // Empties the reference first, so a repeated notification finds nothing to do. The local copy
    // holds the banner until it has left its parent.
    if (const Ref<B> banner = std::exchange(held, {})) banner->leaveParent();
}

void UIAlertMediator::showMission(const Value&) {
    if (const auto& menu = uiManager().menuView) menu->missionShine();
    renew(_missionAlert);
    showBanner(_missionAlert);
}
void UIAlertMediator::disposeMission(const Value&) { removeBanner(_missionAlert); }

void UIAlertMediator::showAward(const Value& body) {
    renew(_awardAlert, body["name"].toText(), body["url"].toText(), body["url_backup"].toText());
    showBanner(_awardAlert);
}
void UIAlertMediator::disposeAward(const Value&) { removeBanner(_awardAlert); }

void UIAlertMediator::showLadderUnlock(const Value& body) {
    renew(_ladderUnlockAlert, body["name"].toText(), body["url"].toText(), body["url_backup"].toText());
    LadderUnlockAlert& banner = *_ladderUnlockAlert;
    banner.setPosition((UIManager::liveStageWidth() - banner.width()) / 2,
                       (UIManager::liveStageHeight() - banner.height()) / 2);
    // An open ladder result becomes the parent, and the centred position is converted to its
    // coordinates. Otherwise the banner goes straight onto the stage, where no conversion is
    // needed.
    if (auto result = uiManager().ladderResultView.as<Sprite>()) {
        banner.setPosition(banner.x() - result->x(), banner.y() - result->y());
        result->add(_ladderUnlockAlert);
    } else {
        uiManager().stage()->add(_ladderUnlockAlert);
    }
    banner.start();
}
void UIAlertMediator::disposeLadderUnlock(const Value&) { removeBanner(_ladderUnlockAlert); }

void UIAlertMediator::grantAward(const Value& body) {
    // Other ids change no balance here, but still get the toast and the log entry below.
    constexpr int32_t gold = 9991, points = 9992, experience = 9994, medals = 9996;
    const int32_t id = body["id"].toInt32(), count = body["num"].toInt32();
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const auto report = [&](const char* key) { sendNotification(Names::GET_SYS_MSG, text(key) + toText(count)); };
    if (id == gold) {
        player.gold += count;
        report("get_coins");
    } else if (id == points) {
        player.integral += count;
        report("get_jifen");
    } else if (id == experience) {
        player.exp += count;
        // Must follow the addition, so that the level is worked out from the new experience. The
        // menu is told to refresh after that.
        player.execLevelUp();
        report("get_exp");
        sendNotification(Names::RESET_MENU_INFO);
    } else if (id == medals) {
        // Medals are added without a system message.
        player.medal += count;
    }
    sendNotification(Names::UPDATE_MONEY);

    const std::string name = PropConfig::instance().getAwardName(id);
    showToast("rangeTip7", name + "X" + toText(count));
    auto entry = make<PropLogVO>(PropLogVO::LOG_TYPE_2);
    // For an award named "Star" and a count of 5, the toast gets "StarX5" and the log "Star:5".
    entry->name = {name + ":" + toText(count)};
    sendNotification(Names::ADD_PROP_LOG, entry);
}

} // namespace qm
