// Chat, packs, and what only some kinds of battle show over the picture.
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/overlay/EvilTipView.h"
#include "battle/render/overlay/LevelUpView.h"
#include "battle/render/overlay/OverlayPlaces.h"
#include "battle/render/overlay/PackageView.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "constants/ChatConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ChatEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/chat/ChatProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/alert/Confirm.h"
#include "mvc/ui/challenge/ChallengeRecordView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/talk/ChatMediator.h"
#include "mvc/ui/tip/HintViews.h"
#include "mvc/ui/tutorials/KeyTutorials.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/Stage.h"
#include "util/CalWidthHeight.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

// Dereferences the render thread without a check, so callers must run while that thread exists.
static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
// May be empty. showChatView and showKeyLessons test it and do nothing then; the other methods use
// the stage directly and need it to exist.
static const Ref<Stage>& stage() { return QMGameEngine::s()._stage; }
/// Takes a view out of its slot and off the stage.
template <class View>
static Ref<View> takeOff(Ref<View>& slot) {
    // The slot is emptied before the view leaves its parent, so code that runs during the removal
    // already finds no view. The returned reference keeps the view alive until the caller has
    // disposed of it. An empty slot gives an empty result, which makes the dispose methods built
    // on this harmless when called twice.
    const Ref<View> view = std::exchange(slot, {});
    if (view) view->leaveParent();
    return view;
}

// --- Chat --------------------------------------------------------------------------------------------------------

void QMBattleUIManager::showChatView() {
    // Must come first: resizeChatView, called below, reads the stage's height without a test of
    // its own.
    if (!stage()) return;
    // The listeners are added only when the view is made, so showing the chat again doesn't handle
    // one line twice.
    if (!battleTalkView) {
        battleTalkView = make<BattleChatView>();
        battleTalkView->addEventListener(ChatEvent::CHAT_SEND_MSG, bind(this, &QMBattleUIManager::onChatSend));
        battleTalkView->addEventListener(ChatEvent::CHAT_TOO_FAST, bind(this, &QMBattleUIManager::onChatTooFast));
        battleTalkView->addEventListener(ChatEvent::CHAT_LOW_LEVEL, bind(this, &QMBattleUIManager::onChatLowLevel));
    }
    if (!ApplicationFacade::getInstance().hasMediator(ChatMediator::NAME))
        LogicMediatorManager::instance().createMediator<ChatMediator>(ChatMediator::NAME);
    // Placed before it is added, so the view doesn't appear at its old size and place first.
    resizeChatView();
    stage()->add(battleTalkView);
}

// Does nothing until showChatView has made the view. The scale follows the stage's height alone;
// the width plays no part.
void QMBattleUIManager::resizeChatView() {
    // On a stage 1080 pixels high the scale is 1.5, so the view lies at x = 3 and y = 1080 - 190 *
    // 1.5 = 795, which puts its lower edge on the stage's bottom.
    constexpr double left = 2, height = 190, drawnFor = 720; // pixels
    if (!battleTalkView) return;
    const double scale = stage()->stageHeight() / drawnFor;
    battleTalkView->setScale(scale);
    battleTalkView->setPosition(left * scale, stage()->stageHeight() - height * scale);
}

// Empties the slot, so the next showChatView makes a new view and adds its listeners again.
void QMBattleUIManager::disposeChatView() {
    if (const Ref<BattleChatView> chat = takeOff(battleTalkView)) chat->dispose();
}

// The cast is unchecked: register this handler only for events that are ChatEvents, as
// showChatView does.
void QMBattleUIManager::onChatSend(Event& event) {
    const Value& line = static_cast<ChatEvent&>(event).chatContent;
    // Sent for both kinds of line, before the branch below decides who else receives it.
    sendNotification(Names::UPDATE_CHAT_VIEW, line);
    if (line["tp"].toInt32() == ChatConstants::SILIAO)
        chatProxy()->sendMessage(line); // goes to one reader, not to the battle
    else broadcastChatMsg(line["ct"].toText(), line["tp"].toInt32());
}
void QMBattleUIManager::onChatTooFast() { sendNotification(Names::GET_SYS_MSG, text("chat_too_fast")); }
void QMBattleUIManager::onChatLowLevel() { sendNotification(Names::GET_SYS_MSG, text("chat_low_level")); }

// Sends the line two ways: to the game session with status and sender's name, and to the server as
// a Chat that is given only the text.
void QMBattleUIManager::broadcastChatMsg(const std::string& content, int32_t status) {
    ZNetManager& net = ZNetManager::instance();
    // Without a session this part is skipped and only the server gets the line. The local player
    // is also read only in this branch, so it need not exist when there is no session.
    if (net.gameSession())
        net.gameSession()->broadcastAppMsg(
            Value::record({{"data", ZGameSession::QMBATTLECHATMSG},
                           {"content", content},
                           {"status", status},
                           {"name", render().battleInfoManager->localPlayer->playerBattleVo->player->name},
                           {"isFB", PreLoader::chatBox()}}));
    auto line = make<Chat>();
    line->ct = content;
    net.notifyServer(Chat::serverletName, line);
}

// Drops the line when there is no chat view; nothing is kept for a view that is made later. The
// keys "tp" and "ct" are the ones that onChatSend reads.
void QMBattleUIManager::updateChatView(const std::string& content, int32_t status, const std::string& fromName,
                                       bool isFromBox) {
    if (battleTalkView)
        battleTalkView->setMessage(
            Value::record({{"tp", status}, {"ct", content}, {"f", fromName}, {"isfb", isFromBox}}));
}

// --- Packs -------------------------------------------------------------------------------------------------------

/// Makes the view, hidden at first.
Ref<PackageView> QMBattleUIManager::makePackageView() {
    // Without a room proxy the view starts with an empty map. showPackage2 replaces the packs
    // before it shows the view.
    auto view = make<PackageView>(roomProxy() ? roomProxy()->currentPackages : HashMap<Ref<PackageVO>>());
    view->addEventListener(PackageView::PACKAGE_NULL_EVENT, [] { showToast("battle_package_null"); });
    view->setVisible(false);
    return view;
}

// Makes the view on first use and then returns the same one, which stays hidden until
// showPackage2.
Ref<PackageView> QMBattleUIManager::packageView() {
    if (!_packageView) {
        // The slot must be filled before resizePackage runs, because that method returns at once
        // on an empty slot and the view would be added without scale or place.
        _packageView = makePackageView();
        resizePackage();
        stage()->add(_packageView);
    }
    return _packageView;
}

// Fits the view to the stage, centres it and leaves 125 pixels free below it. With a stage 720
// high and a view 200 high after scaling, y is 720 - 200 - 125 = 395.
void QMBattleUIManager::resizePackage() {
    constexpr double below = 125;
    if (!_packageView) return;
    const double width = stage()->stageWidth(), height = stage()->stageHeight();
    // Measured in the view's own coordinates, so that the scale set by an earlier call doesn't
    // enter the new one.
    const Rect own = _packageView->content->bounds(*_packageView);
    // Has to come before the placing: the height read below must be the scaled one.
    _packageView->setScale(CalWidthHeight::calWidthHeight(width, height, own.width, own.height).scale);
    OverlayPlaces::centreX(*_packageView);
    _packageView->setY(height - _packageView->height() - below);
}

// Needs a room proxy, unlike makePackageView, which can do without one.
void QMBattleUIManager::showPackage() { showPackage2(roomProxy()->currentPackages); }

void QMBattleUIManager::showPackage2(const HashMap<Ref<PackageVO>>& weapons) {
    const Ref<PackageView> view = packageView();
    // The new packs are set before refresh, so that it works with them and not with those of the
    // last showing.
    view->weapons = weapons;
    view->setVisible(true);
    view->refresh();
}

// Doesn't change the pack itself: it passes the index on as a control command and then has the
// input manager close the packs.
void QMBattleUIManager::changePackage(int32_t index) {
    auto data = make<CanChgWpPackData>();
    data->packIndex = index;
    render().addOneCtrlCmd(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_CAN_CHG_WP_PACK_DATA, data));
    render().ioManager->packageClose();
}

// Only hides the view. It stays in its slot and on the stage, and packageView hands it out again,
// whereas the other dispose methods empty their slots.
void QMBattleUIManager::disposePackage() {
    if (_packageView) _packageView->setVisible(false);
}
void QMBattleUIManager::swapPackage(int32_t index) {
    if (_packageView) _packageView->showItems(index);
}
// The type becomes part of the text's key: type 2 shows "no_s_w2".
void QMBattleUIManager::showSwapPkTip(int32_t type) { showToast("no_s_w" + toText(type)); }

// --- Survival ----------------------------------------------------------------------------------------------------

void QMBattleUIManager::showRebornTip() {
    // Frees the mouse so that the player can click the offer. This and the closing of the tip
    // below also happen when the offer is already open.
    render().ioManager->lockMouse(false);
    // While the player writes in the chat, the tip stays: it says that Enter sends the text.
    if (!battleTalkView || !battleTalkView->isFocus()) bottomTextTip->closeText();
    // One offer at a time: a repeated call keeps the open one.
    if (survivalRebornTip) return;
    survivalRebornTip = make<Confirm>();
    survivalRebornTip->setText(text("shengcun_outoflives") + "\n" +
                               text("shengcun_respawncost", toText(PveBuyItem::LIFE_RMB_COST)));
    // The left button buys, the right one only closes. onBuyLife closes the offer as well, so both
    // ways empty the slot and a later call can offer again.
    survivalRebornTip->setLeftClick(bind(this, &QMBattleUIManager::onBuyLife));
    survivalRebornTip->setRightClick(bind(this, &QMBattleUIManager::disposeRebornTip));
    constexpr double belowTopTip = 0.04; // share of the stage's height: leaves room for the tip at the top
    OverlayPlaces::centre(survivalRebornTip, belowTopTip);
    stage()->add(survivalRebornTip);
}

void QMBattleUIManager::onBuyLife() {
    // Money equal to the cost is enough. Nothing is deducted here; the purchase is only requested
    // from the server.
    if (QMGameEngine::s().chaPlayer->realMoney < PveBuyItem::LIFE_RMB_COST) {
        showToast("shengcun_respawnfail");
    } else if (render().battleInfoManager->battleType == QMBattleInfoManager::BATTLE_SURVIVAL) {
        auto request = make<PveBuyItem>();
        request->type = PveBuyItem::LIFE;
        ZNetManager::instance().notifyServer(PveBuyItem::servlet, request);
    }
    // Reached on each path: after too little money, after a request, and in another kind of
    // battle, where nothing is sent.
    disposeRebornTip();
}

void QMBattleUIManager::disposeRebornTip() {
    if (const Ref<Confirm> offer = takeOff(survivalRebornTip)) offer->dispose();
}

void QMBattleUIManager::showLevelUpView(int32_t fireRateLevel, int32_t attackAddLevel, int32_t reloadSpeedLevel,
                                        int32_t moveSpeedLevel, int32_t bombNumLevel) {
    // While a panel is open, a new call is ignored together with its levels. Call
    // disposeLevelUpView first to show other ones.
    if (levelUpView) return;
    levelUpView =
        make<battleOverlay::LevelUpView>(fireRateLevel, attackAddLevel, reloadSpeedLevel, moveSpeedLevel, bombNumLevel);
    OverlayPlaces::centre(levelUpView);
    stage()->add(levelUpView);
}
void QMBattleUIManager::disposeLevelUpView() {
    if (const Ref<battleOverlay::LevelUpView> panel = takeOff(levelUpView)) panel->dispose();
}

// --- Infection, challenge ----------------------------------------------------------------------------------------

void QMBattleUIManager::evilCountdown(int64_t startTime) {
    // The view is reused, so a second call restarts the countdown from the new start time in the
    // same panel.
    if (!evilTipView) evilTipView = make<EvilTipView>();
    // The place is given as a function of the stage's size, not as fixed numbers: 1280 by 720
    // pixels give x = 640 and y = 216.
    UIManager::instance().keepPlaced(evilTipView, [](DisplayObject& panel) {
        panel.setPosition(stage()->stageWidth() / 2.0, stage()->stageHeight() * 0.3);
    });
    stage()->add(evilTipView);
    evilTipView->showCountDown(startTime);
}
void QMBattleUIManager::disposeEvilTip() {
    if (const Ref<EvilTipView> panel = takeOff(evilTipView)) panel->destroy();
}

void QMBattleUIManager::showChallengeRecord(int32_t srcRecord, int32_t newRecord) {
    // A record that arrives while another is shown is ignored.
    if (challengeRecord) return;
    challengeRecord = make<ChallengeRecordView>(srcRecord, newRecord);
    // The panel's close event leads to disposeChallengeRecord, which empties the slot and so lets
    // the next record appear.
    challengeRecord->addEventListener(ChallengeRecordView::CLOSE,
                                      bind(this, &QMBattleUIManager::disposeChallengeRecord));
    OverlayPlaces::centre(challengeRecord);
    stage()->add(challengeRecord);
}
void QMBattleUIManager::disposeChallengeRecord() {
    if (const Ref<ChallengeRecordView> panel = takeOff(challengeRecord)) panel->dispose();
}

// --- Hints -------------------------------------------------------------------------------------------------------

void QMBattleUIManager::showFsTip() {
    if (!fullscreenTipView) fullscreenTipView = make<FullscreenTipView>();
    // Centred on each call, also for a view that exists already, since the stage may have changed
    // its size in between.
    OverlayPlaces::centre(fullscreenTipView);
    stage()->add(fullscreenTipView);
}
void QMBattleUIManager::disposeFsTip() {
    if (const Ref<FullscreenTipView> tip = takeOff(fullscreenTipView)) tip->dispose();
}

static bool isOrdinaryBattle(const RoomVO& room) {
    // These types are ruled out first, whatever the channel. A ladder room then counts as ordinary
    // even in the evil channel, while a room of another type in that channel counts only if it is
    // evil itself.
    const bool isMatch = room.fightType == RoomVO::RACE || room.fightType == RoomVO::TEAM_BATTLE;
    if (isMatch || room.fightType == RoomVO::CHALLENGE) return false;
    return room.fightType == RoomVO::LADDER || room.isEvil() || !room.inEvilChannel();
}

/// Teaches the keys to invited players, and to others in their first battle, unless they use a touch screen.
void QMBattleUIManager::showKeyLessons() {
    const bool isTrain = render().battleInfoManager->battleType == QMBattleInfoManager::BATTLE_TRAIN;
    if (QMBattleIOManager::s().isForFingers() || isTrain || !stage()) return;
    const Ref<RoomVO>& room = render().battleInfoManager->roomVO();
    // Invited players get their lessons without a look at the room, and their `firstBattle` flag
    // stays as it is. For others the flag is cleared last, after the room has passed the test, so
    // a match or challenge played first doesn't use up the lessons.
    if (PreLoader::s().isInvite) _keyLessons = make<InviteTutorialManager>();
    else if (room && isOrdinaryBattle(*room) && std::exchange(QMGameEngine::s().firstBattle, false))
        _keyLessons = make<FirstBattleTutorialManager>();
    else return;
    stage()->add(_keyLessons);
    _keyLessons->start();
}
void QMBattleUIManager::disposeKeyLessons() {
    // Emptied first, so a second call, even one made while the lessons are being destroyed, finds
    // nothing to do. Here the view is destroyed before it leaves its parent, the reverse of
    // takeOff's order.
    const Ref<KeyTutorial> lessons = std::exchange(_keyLessons, {});
    if (!lessons) return;
    lessons->destroy();
    lessons->leaveParent();
}

} // namespace qm
