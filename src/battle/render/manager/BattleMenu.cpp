// The escape menu over a battle, what it leads to, and the ways out.
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/overlay/ComplaintView.h"
#include "battle/render/overlay/EscView2.h"
#include "battle/render/overlay/QMBattleVanishText.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/BattleEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/mobileSet/MobileSetView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Device.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

using Info = QMBattleInfoManager;

// The pointer isn't checked, so this may be called only while a render thread exists.
static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
static const Ref<Stage>& stage() { return QMGameEngine::s()._stage; }

// --- The menu ----------------------------------------------------------------------------------------------------

void QMBattleUIManager::showEsc() {
    // A second call closes the menu and whatever it has led to. The flag is cleared first, so that
    // settingsClosed doesn't bring the menu back if it is called meanwhile.
    if (_isShowEsc) {
        _isShowEsc = false;
        disposeComplaint();
        disposeBattleTool();
        sendNotification(Names::DISPOSE_SET_VIEW);
        // disposeComplaint and disposeBattleTool may just have put the menu on the stage again, so
        // it still has to be made invisible.
        disposeEsc();
        return;
    }
    _isShowEsc = true;
    const QMBattleInfoManager& info = *render().battleInfoManager;
    const bool isTrain = info.battleType == Info::BATTLE_TRAIN, canSue = !info.isOffline();
    // The room may be missing. The menu then takes the ordinary branch below and offers no
    // invitation.
    const Ref<RoomVO> room = roomProxy() ? roomProxy()->room : nullptr;
    if (room && room->fightType == RoomVO::LADDER) {
        // Without a match record the penalty is worked out from a start time of 0.
        const Ref<LadderBattleVO>& match = info.ladderBattleVO();
        // The robot battle of the new players' guide has a ladder room, too, but leaving it costs no points.
        const int32_t point = info.isOffline() ? 0 : LadderVO::getQuitPoint(match ? match->startTime : 0);
        showEsc2(isTrain, true, canSue, point);
    } else {
        // Inviting needs a room that is neither evil nor in an evil channel, and neither a race
        // nor a team battle. The call below also requires the battle to be online.
        const bool takesFriends = room && !room->isEvil() && !room->inEvilChannel() &&
                                  room->fightType != RoomVO::RACE && room->fightType != RoomVO::TEAM_BATTLE;
        showEsc2(isTrain, false, canSue, 0, canSue && takesFriends);
    }
}

/// Shows the menu. It is made once a battle: its buttons stay, only `point` changes.
void QMBattleUIManager::showEsc2(bool isTrain, bool isLadder, bool canSue, int32_t point, bool showInvite) {
    if (_esc) {
        _esc->setPoint(point);
    } else {
        // The flags count only here. A later call with other flags reuses this menu and its
        // listeners.
        _esc = make<EscView2>(isTrain, isLadder, canSue, point, showInvite);
        _esc->addEventListener(BattleEvent::ESC_CANCEL, bind(this, &QMBattleUIManager::onEscCancel));
        _esc->addEventListener(BattleEvent::ESC_SET, bind(this, &QMBattleUIManager::onEscSet));
        _esc->addEventListener(BattleEvent::ESC_EXIT, bind(this, &QMBattleUIManager::onEscExit));
        _esc->addEventListener(BattleEvent::ESC_INVITE, bind(this, &QMBattleUIManager::onEscInvite));
    }
    resizeEsc();
    // disposeEsc may have made the menu invisible and hideEsc may have taken it off the stage, so
    // both are undone here.
    _esc->setVisible(true);
    stage()->add(_esc);
}

void QMBattleUIManager::resizeEsc() {
    constexpr double width = 1280, height = 720, part = 2.0 / 3; // the menu's design size, and its share of the stage
    fitToStage(_esc, width, height, part);
}

// Only makes the menu invisible: the object, its listeners and its place in the tree stay for the
// next showEsc2.
void QMBattleUIManager::disposeEsc() {
    if (_esc) _esc->setVisible(false);
}
// Takes the menu off the stage while a dialog covers for it. Visibility and _isShowEsc stay as
// they are, so showEscAgain needs only to add it again.
void QMBattleUIManager::hideEsc() {
    if (_esc) _esc->leaveParent();
}
void QMBattleUIManager::showEscAgain() {
    if (_esc) stage()->add(_esc);
}

void QMBattleUIManager::onEscCancel() {
    // Without this the next showEsc would take the menu for open and close it instead of showing
    // it.
    _isShowEsc = false;
    disposeEsc();
}

// --- Reports -----------------------------------------------------------------------------------------------------

void QMBattleUIManager::showComplaint() {
    // The dialog is made at the first report and kept, so its contents must be refreshed at each
    // showing.
    if (!_complaintView) _complaintView = make<ComplaintView>();
    _complaintView->updateContents();
    resizeComplaint();
    _complaintView->setVisible(true);
    stage()->add(_complaintView);
    hideEsc();
}
void QMBattleUIManager::resizeComplaint() {
    constexpr double width = 720, height = 480, part = 0.5; // the dialog's design size, and its share of the stage
    fitToStage(_complaintView, width, height, part);
}

void QMBattleUIManager::disposeComplaint() {
    // A closed dialog still exists but has no parent. Without the second test, each call would put
    // the menu back on the stage, even with no report open.
    if (!_complaintView || !_complaintView->parent()) return;
    _complaintView->setVisible(false);
    _complaintView->leaveParent();
    showEscAgain();
}

// --- Settings ----------------------------------------------------------------------------------------------------

void QMBattleUIManager::onEscSet() {
    // Removes settings that are still open, so that battleToolView isn't overwritten while its old
    // view is on the stage. This may bring the menu back, which is why hideEsc comes later.
    disposeBattleTool();
    // With the lobby's container present, its settings are requested by notification. Otherwise
    // the battle makes a view of its own.
    if (UIManager::instance().containerView) {
        for (const auto& layer : {UIManager::s().ALERT_CONTAINER, UIManager::s().MARQUEE_CONTAINER})
            stage()->add(layer); // above the chat
        hideEsc();
        return sendNotification(Names::SHOW_SET_VIEW);
    }
    battleToolView = make<MobileSetViewInBattle>();
    // Without a tool proxy the view still opens, but initData isn't called.
    if (const Ref<ToolProxy> tools = toolProxy()) battleToolView->initData(tools->userToolData, tools->initData);
    centreOnStage(battleToolView);
    stage()->add(battleToolView);
    hideEsc();
}

void QMBattleUIManager::settingsClosed() {
    // While the flag is set, the menu is merely waiting behind the settings. Once showEsc or
    // onEscCancel has cleared it, the menu stays away.
    if (_isShowEsc) showEscAgain();
}

void QMBattleUIManager::disposeBattleTool() {
    // The member is emptied before the view is destroyed, so a nested call finds nothing and
    // returns.
    const Ref<MobileSetViewInBattle> view = std::exchange(battleToolView, {});
    if (!view) return;
    view->destroy();
    view->leaveParent();
    showEscAgain();
}

// --- Friends -----------------------------------------------------------------------------------------------------

std::string QMBattleUIManager::inviteLink() const {
    const Ref<RoomVO> room = roomProxy() ? roomProxy()->room : nullptr;
    const PlayerVO& self = *QMGameEngine::s().chaPlayer;
    // A room with hID 3 and id 12 gives "it_hi=3" and "it_ri=12"; without a room both are 0. The
    // account and the session value are percent-encoded, because a "&" or "=" in them would break
    // up the query.
    return lang("invite_copyurl_discription1", self.name) + PlatformConstants::getInviteLink() +
           "?it_is=0&it_ct=" + toText(channelProxy()->channelType) + "&it_hi=" + toText(room ? room->hID : 0) +
           "&it_ri=" + toText(room ? room->id : 0) + "&it_ii=" + percentEncode(self.account) +
           "&it_sid=" + percentEncode(PreLoader::s().InnerSID);
}

void QMBattleUIManager::onEscInvite() {
    constexpr int32_t stay = 3000;
    vanishTextTip->show(text("invite_copy_suc"), stay);
    Device::setClipboard(inviteLink());
    // Closes the menu in the same way as the cancel button, which also clears _isShowEsc.
    onEscCancel();
    ZNetManager::instance().notifyServer("PlayerInvite");
}

// --- Out ---------------------------------------------------------------------------------------------------------

/// Leaves the battle. While the record panel of a finished challenge stage is open, only the menu closes: the battle
/// ends by itself, and its result brings the reward.
void QMBattleUIManager::onEscExit() {
    if (challengeRecord) return onEscCancel();
    // The menu isn't closed here: the render thread takes over and gets the battle's type.
    render().errorExist(render().battleInfoManager->battleType);
}

} // namespace qm
