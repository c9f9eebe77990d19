/*
 * Sets up the menu's buttons once, according to the flags given to the constructor. Continue,
 * settings, exit and invite end in `tell`, which dispatches a `BattleEvent` for others to act on.
 * The report button instead opens the complaint view directly through the UI manager. Only the
 * ladder points can change later, by `setPoint`.
 */
#include "battle/render/overlay/EscView2.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/BattleEvent.h"
#include "mvc/ui/tip/TextTips.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(EscView2)

void EscView2::built() {
    BaseObject::built();
    // Not in the `RECORD` list, so it is made here by hand. It must exist before `setUpInvite`,
    // which may move it.
    btnSue = make<TextButton>(content->child<Sprite>("btnKick"));
    btnContinue->setLabel(text(_isTrain ? "btl_continue_train" : "btl_continue"));
    btnSetting->setLabel(text("set_room"));
    btnContinue->clickHandler = bind(this, &EscView2::onContinue);
    btnSetting->clickHandler = guarded(this, [this] { tell(BattleEvent::ESC_SET); });
    btnExit->clickHandler = guarded(this, [this] { tell(BattleEvent::ESC_EXIT); });
    showExitLabel();
    setUpInvite();
    setUpReport();
}

/// Shows the button that copies an invitation link, but only to players of the one platform that has such links.
void EscView2::setUpInvite() {
    constexpr int32_t portal = 9;
    const bool onPortal = QMGameEngine::s().platform == portal;
    if (onPortal) {
        btnInvite->setLabel(text("btl_invite"));
        btnInvite->setTip(Ref<IToolTip>(&BattleTips::instance()), lang("invite_copy_tip"));
    }
    // Even on that platform the button is hidden if `_showInvite` is false.
    if (onPortal && _showInvite) {
        btnInvite->clickHandler = guarded(this, [this] { tell(BattleEvent::ESC_INVITE); });
        return;
    }
    btnInvite->setVisible(false);
    btnInvite->setDisable(true);
    constexpr double up = 10; // each button moves up this much more than the one below it
    // Closes the gap of the hidden button: these move up by 10, 20 and 30, while the exit button
    // stays. The shifts are relative, so running this twice would move them twice.
    btnContinue->setY(btnContinue->y() - up);
    btnSetting->setY(btnSetting->y() - 2 * up);
    btnSue->setY(btnSue->y() - 3 * up);
}

void EscView2::setUpReport() {
    btnSue->setLabel(text("sue"));
    btnSue->setDisable(!_canSue || PreLoader::s().isInvite);
    if (!btnSue->disable())
        btnSue->clickHandler = [] { QMThreadProxy::instance().renderThread()->uiManager->showComplaint(); };
}

void EscView2::showExitLabel() {
    // In a ladder match with 15 points at stake, "reduceLadderScore" with 15 is appended.
    // Training, other matches and 0 points show the plain label.
    std::string label = text(_isTrain ? "exit_train" : "exit");
    if (!_isTrain && _isLadder && _point > 0) label += lang("reduceLadderScore", _point);
    btnExit->setLabel(label);
}

void EscView2::setPoint(int32_t point) {
    _point = point;
    showExitLabel();
}

void EscView2::onContinue() {
    // Without a stage only this wish is dropped. The event still goes out.
    if (const Ref<Stage>& stage = QMGameEngine::s()._stage) stage->wantsFullScreen = true;
    tell(BattleEvent::ESC_CANCEL);
}

void EscView2::tell(const char* name) {
    auto event = make<BattleEvent>(name);
    event->isLadder = _isLadder;
    dispatchEvent(event);
}

void EscView2::dispose() {
    // Destroyed by itself because it was made by hand, and before the content that it wraps.
    btnSue->destroy();
    destroy();
}

} // namespace qm
