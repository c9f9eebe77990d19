/*
 * Sets up the menu's buttons from two tables and sends their clicks on as `MenuEvent`s, or shows a
 * toast when a button is locked. Two locks work together: `setStatus` switches all the buttons in
 * its list, and `lockClosed` afterwards locks some again for invited players, so it has to follow
 * each change. The selection is set by a click and can later be matched to the overlay that is
 * really open. Ticks run only while the mission or clan button shines, and both share one glow
 * value.
 */
#include "mvc/ui/menu/MorvaneMenuView.h"

#include "config/LanManager.h"
#include "constants/PlatformConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/MenuEvent.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/menu/VipButton.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/manager/AssetManager.h"
#include "zgamenet/logicServerData/Mail.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(MorvaneMenuView)

using Scenes = SceneStateConstants;

void MorvaneMenuView::built() {
    BaseObject::built();
    const struct {
        Ref<TextMaskButton> button;
        const char *label, *event;
    } words[] = {
        {btnPlayerInfo, "selfInfo", MenuEvent::INFO_CLICK}, {btnWarehouse, "top_warehouse", MenuEvent::WAREHOUSE_CLICK},
        {btnStore, "top_store", MenuEvent::STORE_CLICK},    {btnMission, "task", MenuEvent::TASK_CLICK},
        {btnActivity, "act", MenuEvent::ACT_CLICK},         {btnShooting, "shootRange", MenuEvent::SHOOTING_CLICK},
        {btnBattleGroup, "team", MenuEvent::TEAM_CLICK},
    };
    const struct {
        Ref<Button> button;
        const char *tip, *event;
    } icons[] = {
        {btnReturn, "top_return_btn", MenuEvent::RETURN_CLICK},
        {btnRank, "top", MenuEvent::TOP_CLICK},
        {btnAchievement, "cj", MenuEvent::ACHI_CLICK},
        {btnSetting, "top_set_btn", MenuEvent::SET_CLICK},
        {btnMail, "email", nullptr},
        {btnChirpService, "customerService", MenuEvent::CHIRP_CUSTOMER_CLICK},
        {btnBindChirp, "bindChirp", MenuEvent::CHIRP_BONDING_CLICKED},
        {btnAmber, "platformMember", MenuEvent::AMBER_CLICK},
    };
    const auto answers = [this](const Ref<Button>& button, const char* event) {
        // A locked button must still receive the mouse, or a click on it could not tell the player
        // why it is locked.
        button->mouseEnableWhenDisable = true;
        // The button owns this handler. A strong reference to the button in here would form a
        // cycle and keep it alive forever.
        button->clickHandler =
            guarded(this, [this, pressed = WeakRef<Button>(button), event] { onButton(pressed.lock(), event); });
    };
    for (const auto& [button, label, event] : words) {
        button->setLabel(text(label));
        answers(button, event);
    }
    for (const auto& [button, tip, event] : icons) {
        // This kind of tip appears below its button, because there is no room above the menu.
        button->setTip(Ref<IToolTip>(&MailToolTip::instance()), text(tip));
        answers(button, event);
    }
    // Replaces the handler that the loop has just set, which holds a null event for this button.
    // Mail takes its own path, which leaves the selection of the other buttons alone.
    btnMail->clickHandler = bind(this, &MorvaneMenuView::onMail);

    btnDownMicroClient->setLabel(text("downMicro"));
    btnDownMicroClient->setVisible(false);
    btnCharge->setVisible(false);

    showPlatform();
    mailAlert->setVisible(false);
    mailAlert->setX(btnMail->x() + 70); // beside the icon
    mailAlert->pointer = mailAlert->childPointer = false;
    // `setStatus` may not have been called yet, so an invited player's locks are set here from the
    // start.
    lockClosed();
    leaveOutVip();
}

/// Sets up the membership button, then removes it: the menu has no use for it, as membership has a screen of its own.
void MorvaneMenuView::leaveOutVip() {
    btnVip->clickHandler = guarded(this, [this] { dispatchEvent(make<MenuEvent>(MenuEvent::VIP_CLICK)); });
    showName();
    btnVip->destroy();
    btnVip->leaveParent();
    // `showName` checks for this null, so its later calls through the interface do nothing.
    btnVip = nullptr;
}

void MorvaneMenuView::showName() {
    if (const Ref<PlayerVO> player = QMGameEngine::s().chaPlayer; player && btnVip)
        btnVip->setVipLevel(player->vipLevel());
}

// Runs when the menu is built and again when `UIMenuMediator` has closed the binding popup, as the
// player's binding may have changed by then.
void MorvaneMenuView::showPlatform() {
    constexpr int32_t rewarded = 2;
    const Ref<PlayerVO> player = QMGameEngine::s().chaPlayer;
    const bool member = player && player->amberCrest && player->amberCrest->isAmber;
    // Without player data the button is hidden. With 1, which `UIMenuMediator` takes as bound, it
    // still shows, and only 2 hides it.
    btnBindChirp->setVisible(player && player->isBindChirp != rewarded);
    if (!btnBindChirp->visible()) btnAmber->setX(btnBindChirp->x()); // closes the gap
    btnAmber->setVisible(member || PreLoader::s().PLATFORM == PlatformConstants::P_beiqiao);
}

// --- Clicks ------------------------------------------------------------------------------------------------------

void MorvaneMenuView::onButton(const Ref<Button>& button, const char* event) {
    // Comes first, so that a click on a locked button neither moves the selection nor sends an
    // event.
    if (button->disable()) return tellWhyLocked();
    unselect();
    lockClosed();
    // Only these five can stay selected. Any other button, such as the ranking, just clears the
    // selection.
    for (const Ref<TextMaskButton>& selectable : {btnWarehouse, btnStore, btnMission, btnActivity, btnBattleGroup})
        if (button == selectable) button->setSelected(true);
    dispatchEvent(make<MenuEvent>(event));
    if (button == btnMission) missionNoShine();
    if (button == btnBattleGroup) teamNoShine();
}

void MorvaneMenuView::onMail() {
    if (btnMail->disable()) showToast("cancel_ready_tip");
    else dispatchEvent(make<MenuEvent>(MenuEvent::MAIL_CLICK));
}

void MorvaneMenuView::tellWhyLocked() {
    if (_disableTip == DISABLE_TIP_ROOM) showToast("cancel_ready_tip");
    else if (_disableTip == DISABLE_TIP_LADDER) showToast("cancelLadderMatchTip");
}

// --- Which are open ----------------------------------------------------------------------------------------------

void MorvaneMenuView::setStatus(bool value) {
    if (_disable != value) {
        _disable = value;
        // The braces need elements of one type, so the text buttons are converted to `Ref<Button>`
        // to stand beside the icons.
        for (const Ref<Button>& button :
             {Ref<Button>(btnPlayerInfo), Ref<Button>(btnWarehouse), Ref<Button>(btnStore), Ref<Button>(btnMission),
              Ref<Button>(btnActivity), Ref<Button>(btnShooting), Ref<Button>(btnBattleGroup), btnReturn, btnRank,
              btnAchievement, btnSetting, btnMail, btnChirpService, btnBindChirp, btnAmber})
            button->setDisable(value);
    }
    // Unlocking opens the store and the clan along with the rest, so they must be locked again for
    // invited players. This also runs when the value hasn't changed.
    lockClosed();
}

/// Locks the store and the clan for players who came by an invitation: the invitation leads into one room only.
void MorvaneMenuView::lockClosed() {
    if (!PreLoader::s().isInvite) return;
    btnStore->setDisable(true);
    btnBattleGroup->setDisable(true);
}

void MorvaneMenuView::unselect() {
    for (const Ref<TextMaskButton>& button : {btnWarehouse, btnStore, btnMission, btnActivity, btnBattleGroup})
        button->setSelected(false);
}

// Follows the overlay state instead of the last click. Missions and activities have no state here,
// so their buttons end up unselected.
void MorvaneMenuView::swapBtnStatus() {
    unselect();
    const int32_t overlay = Scenes::fuState();
    if (overlay == Scenes::WAREHOUSE_STATE) btnWarehouse->setSelected(true);
    if (overlay == Scenes::STORE_STATE) btnStore->setSelected(true);
    if (overlay == Scenes::TEAM_STATE) btnBattleGroup->setSelected(true);
}

// Counts from 1: warehouse, store, missions, achievements. With index 3, the counter takes the
// values 1 to 4, and only the missions' comparison is true, so the other three are unselected.
void MorvaneMenuView::selectedIndex(int32_t index) {
    int32_t place = 0;
    for (const Ref<Button>& button :
         {Ref<Button>(btnWarehouse), Ref<Button>(btnStore), Ref<Button>(btnMission), btnAchievement})
        button->setSelected(++place == index);
}

// --- News --------------------------------------------------------------------------------------------------------

void MorvaneMenuView::refreshMail(const List<Value>& mails) {
    // One unread mail is enough to show the alert. An empty list hides it, and entries that aren't
    // an `Em` don't count.
    mailAlert->setVisible(std::ranges::any_of(mails.items(), [](const Value& entry) {
        const auto mail = entry.as<Em>();
        return mail && !mail->isRead;
    }));
}

void MorvaneMenuView::showNewItem(bool value) { mark(_newIcon, btnWarehouse, value); }
void MorvaneMenuView::showNewMission(bool value) { mark(_newMission, btnMission, value); }

// `icon` is a reference to the member, so the sprite made at the first call is kept and later only
// shown or hidden. It is made even if that first call passes false.
void MorvaneMenuView::mark(Ref<Sprite>& icon, const Ref<DisplayObject>& button, bool on) {
    if (!icon) {
        icon = AssetManager::instance().getTimeclip("local.IconNew2");
        icon->pointer = icon->childPointer = false;
        // Aligns the lower edges. For a button at y 10 with height 40 and an icon of height 12, y
        // is 10 + 40 - 12 = 38, and both end at 50.
        icon->setPosition(button->x(), button->y() + button->height() - icon->height());
        content->add(icon);
    }
    icon->setVisible(on);
}

void MorvaneMenuView::shine(bool& which) {
    which = true;
    setTickEnable(true);
}
void MorvaneMenuView::noShine(bool& which, const Ref<DisplayObject>& button) {
    which = false;
    // The other button may still shine and needs the ticks. The flag is cleared before the
    // filters, as a set flag would make the next tick put the glow back.
    if (!_missionShine && !_teamShine) setTickEnable(false);
    button->setFilters({});
}
void MorvaneMenuView::missionNoShine() { noShine(_missionShine, btnMission); }
void MorvaneMenuView::teamNoShine() { noShine(_teamShine, btnBattleGroup); }

// The glow starts at 6, grows by 1 per tick to 10, shrinks to 1 and grows again, so a full cycle
// from 1 back to 1 takes 18 ticks. The limits are checked after the step, which turns the
// direction exactly at 10 and at 1. With both buttons shining, they pulse in step.
void MorvaneMenuView::tick(uint32_t) {
    constexpr double widest = 10, narrowest = 1;
    _glow += _glowBlink ? -1 : 1;
    if (_glow >= widest) _glowBlink = true;
    if (_glow <= narrowest) _glowBlink = false;
    const Filter glow = Filter::glow(0xFFFF00, 1, _glow, _glow);
    if (_missionShine) btnMission->setFilters({glow});
    if (_teamShine) btnBattleGroup->setFilters({glow});
}

} // namespace qm
