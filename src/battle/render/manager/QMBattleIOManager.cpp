/*
 * Turns touches, view movements and keys into events for the logic worker. A touch that begins in
 * the left half is a stick that presses the movement keys; one in the right half turns the view
 * and shoots by tapping. Both are first offered to the HUD and stay with whoever got them until
 * they end. Turns add up in `pending_` until `adjustMouseMove` sends them. Keys enter at
 * `handleInput`, where chat, package and leave dialog may hold them back. `init` makes the touch
 * records and the timer that the handlers need, and `dispose` drops them.
 */
#include "battle/render/manager/QMBattleIOManager.h"

#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/overlay/PackageView.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "config/ToolConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"

namespace qm {

using Info = QMBattleInfoManager;

namespace {

// Codes by which the logic worker knows shooting and the weapon's special action, whichever keys they are bound to.
constexpr const char *PRIMARY = "1", *SECONDARY = "2";
// How long a single tap holds the trigger: `endLook` presses it, and `onShotTimer` releases it
// after this time.
constexpr int32_t SHOT_MS = 25;
// `onSystemKey` swallows these during a battle, both press and release.
constexpr int SYSTEM_KEYS[] = {Keys::BACK, Keys::MENU, Keys::SEARCH, Keys::HOME};
constexpr int FIRST = 1; // priority above all other listeners

QMRenderThread& thread() { return *QMThreadProxy::instance().renderThread(); }
QMBattleInfoManager& info() { return *thread().battleInfoManager; }
QMBattleUIManager& overlay() { return *thread().uiManager; }
OverlayUIManager& hud() { return OverlayUIManager::instance(); }

// Sends the logic worker a command whose data has one field to set. The member pointer gives both
// the class and the field: `&ChgWpPackData::packIndex` makes a `ChgWpPackData` and fills in its
// `packIndex`.
template <class Data, class Field, class Content>
void tellLogic(int32_t type, Field Data::* field, Content content) {
    auto data = make<Data>();
    (*data).*field = content;
    thread().addOneCtrlCmd(make<LogicCtrlCmd>(type, data));
}

// An action without a key matches no code.
bool isKey(const Ref<KeyCode>& bound, const std::string& code) { return bound && bound->code == code; }

} // namespace

QMBattleIOManager::Statics& QMBattleIOManager::s() { return perWorker<Statics>(); }
QMBattleIOManager::QMBattleIOManager() = default;
QMBattleIOManager::~QMBattleIOManager() = default;

// --- A battle ----------------------------------------------------------------------------------------------------

void QMBattleIOManager::listen(bool on) {
    // One table serves for adding and removing, so the two can't drift apart. The handlers are
    // bound anew on each call; removal therefore relies on two bindings of the same object and
    // method counting as equal.
    const std::pair<std::string_view, EventHandler> events[] = {
        {"touchBegin", bind(this, &QMBattleIOManager::onTouchBegin)},
        {"touchMove", bind(this, &QMBattleIOManager::onTouchMove)},
        {"touchEnd", bind(this, &QMBattleIOManager::onTouchEnd)},
        {"keyDown", bind(this, &QMBattleIOManager::onSystemKey)},
        {"keyUp", bind(this, &QMBattleIOManager::onSystemKey)}};
    for (const auto& [event, handler] : events)
        if (on) stage_->addEventListener(event, handler, false, FIRST);
        else stage_->removeEventListener(event, handler);
    listenToMouse(on);
}

void QMBattleIOManager::init(const Ref<QMRenderPlayer>& localPlayer, const Ref<ToolConfig>& userConfig) {
    stage_ = QMGameEngine::s()._stage;
    localPlayer_ = localPlayer;
    userConfig_ = userConfig;
    // Reset before the record is made, as the record is part of the state and would be wiped with
    // it.
    stick_ = {};
    stick_.record = make<SimpleTouch>(userConfig);
    look_ = {};
    look_.record = make<SimpleTouch>(userConfig);
    shotTimer_ = make<Timer>(SHOT_MS);
    shotTimer_->addEventListener(Timer::TIMER, bind(this, &QMBattleIOManager::onShotTimer));
    // `dispose` tests for the stage in the same way, so `closeIsBack` is put back exactly when it
    // was changed here.
    if (stage_) {
        listen(true);
        // In a battle, closing the window ends the program. In the lobby it acts as the back key, which battles ignore.
        closeWasBack_ = std::exchange(stage_->closeIsBack, false);
    }
    overlay().showChatView();
    // While this is false, `adjustMouseMove` sends no turns and `passes` holds back nearly all key
    // presses.
    isFullScreenInteractive_ = true;
    tellLogic(LogicCtrlCmd::TYPE_FULL_SCREEN_DATA, &FullScreenData::fullScreen, true);
}

/// Forgets all keys and touches that are held, so that none of them goes on in the next battle.
void QMBattleIOManager::dispose() {
    // Needs the stage, so it has to happen before `stage_` is emptied below.
    if (stage_) {
        listen(false);
        stage_->closeIsBack = closeWasBack_;
        lockMouse(false);
    }
    // Stopped first, so that no shot is released after the battle is gone.
    if (shotTimer_) shotTimer_->stop();
    shotTimer_ = nullptr;
    isChatOpen_ = isPackageOpen_ = isFullScreenInteractive_ = false;
    isRenaming_ = s().showRename = isMouseFree_ = isMouse_ = false;
    // This drops the touch records too; `init` makes new ones before it listens for touches again.
    stick_ = {};
    look_ = {};
    pending_ = previous_ = rest_ = {};
    // Together with the empty `pending_`, this means that there is no turn to send.
    consumed_ = true;
    history_.reset();
    stage_ = nullptr;
    localPlayer_ = nullptr;
    userConfig_ = nullptr;
}

void QMBattleIOManager::onSystemKey(KeyboardEvent& event) {
    // Other keys go on to the later listeners untouched.
    if (std::ranges::find(SYSTEM_KEYS, event.code) == std::end(SYSTEM_KEYS)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
}

// --- Touches -----------------------------------------------------------------------------------------------------

void QMBattleIOManager::onTouchBegin(TouchEvent& event) {
    constexpr int mouse = 0;
    if (s().hasKeys && event.pointId == mouse) return; // an unlocked mouse only acts on what lies over the battle
    // `dispose` doesn't reset this, so it outlasts the battle.
    s().hasFingers = true;
    hud().showControls();
    // Blocks new touches only. Those already held still get their moves and their end, so the keys
    // they pressed are released.
    if (isPackageOpen_ || overlay().isShowEsc()) return;
    // The side is decided once, when the touch begins: a finger that crosses the middle keeps its
    // role. The exact middle counts as right.
    if (event.stageX < stage_->stageWidth() / 2) beginStick(event);
    else beginLook(event);
}
void QMBattleIOManager::onTouchMove(TouchEvent& event) {
    const Point to{event.stageX, event.stageY};
    // The holder is tested as well as the ID, since a touch that began while input was blocked
    // belongs to neither side.
    if (stick_.holder != Holder::none && event.pointId == stick_.id) moveStick(to);
    if (look_.holder != Holder::none && event.pointId == look_.id) moveLook(to);
}
void QMBattleIOManager::onTouchEnd(TouchEvent& event) {
    const Point at{event.stageX, event.stageY};
    if (stick_.holder != Holder::none && event.pointId == stick_.id) endStick(at);
    if (look_.holder != Holder::none && event.pointId == look_.id) endLook(at);
}

/// Offers a touch to the HUD's items. True if one of them has taken it.
bool QMBattleIOManager::offerTouch(bool left, const char* phase, Point at, Point movement) {
    // One record serves the whole touch. Position, movement and phase are written afresh for each
    // call, because the HUD converts the position in place.
    SimpleTouch& touch = left ? *stick_.record : *look_.record;
    touch.ID = left ? stick_.id : look_.id;
    touch.globalX = at.x, touch.globalY = at.y;
    touch.moveGlobalX = movement.x, touch.moveGlobalY = movement.y;
    touch.phase = phase;
    // Reported when a touch on the right begins and ends, but not while it moves.
    touch.isDoubleClicked = !left && touch.phase != "moved" && look_.doubleTap;
    // Cleared first, because the answer is read from it below. A value left over from the last
    // phase would hand the touch to the HUD.
    touch.isDown = false;
    if (left) hud().hitTestLeft(touch);
    else hud().hitTestRight(touch);
    return touch.isDown;
}

// --- The stick ---------------------------------------------------------------------------------------------------

void QMBattleIOManager::beginStick(const TouchEvent& event) {
    // A second finger on the left is ignored while the first is down.
    if (stick_.holder != Holder::none) return;
    stick_.id = event.pointId;
    // Cut to whole pixels, as `moveStick` does with the later positions before it compares them.
    stick_.anchor = stick_.last = {std::trunc(event.stageX), std::trunc(event.stageY)};
    if (offerTouch(true, "began", stick_.anchor)) {
        stick_.holder = Holder::hud;
        return;
    }
    stick_.holder = Holder::game;
    stick_.horizontal.clear();
    stick_.vertical.clear();
    // The thumb is down but hasn't moved yet. `endStick` sets `LEFT_NO_TOUCHED` instead, when it
    // has left the screen.
    info().curDirection = Info::DIRECTION_NONE;
    info().curOffsetX = info().curOffsetY = 0;
}

void QMBattleIOManager::moveStick(Point to) {
    // Stage pixels. The HUD hears of a move only when it exceeds this, and `last` stays put until
    // then, so small steps add up: of two steps of 8 pixels the first is held back and the second
    // is reported as 16.
    constexpr double handOver = 13;
    // The game measures from the anchor rather than from the last position, so a thumb that rests
    // away from the anchor keeps its direction.
    if (stick_.holder == Holder::game)
        return pushStick(std::trunc(to.x) - stick_.anchor.x, std::trunc(to.y) - stick_.anchor.y);
    const Point moved{to.x - stick_.last.x, to.y - stick_.last.y};
    if (std::hypot(moved.x, moved.y) <= handOver) return;
    offerTouch(true, "moved", to, moved);
    stick_.last = to;
}

/// Presses the movement keys for the direction in which the thumb has moved from the place that it first touched.
void QMBattleIOManager::pushStick(double dx, double dy) {
    // Applied to each axis alone: 100 to the right and 20 down counts as exactly right. When both
    // axes are inside the zone, the keys are released although the thumb is still down.
    constexpr double deadZone = 25, pi = std::numbers::pi;
    if (std::abs(dx) <= deadZone) dx = 0;
    if (std::abs(dy) <= deadZone) dy = 0;
    if (dx == 0 && dy == 0) {
        info().curDirection = Info::DIRECTION_NONE;
        return releaseStick();
    }
    // Divides the circle into eight parts of 45 degrees, numbered clockwise from straight up. Up
    // is -90 degrees here, since y grows downwards; adding 112.5 gives 22.5, the middle of part 0.
    // Right gives 112.5 and part 2, down 202.5 and part 4, left 292.5 and part 6. The extra full
    // turn keeps the sum positive, as `fmod` would keep a minus sign.
    const double angle = std::fmod(2 * pi + std::atan2(dy, dx) + 5 * pi / 8, 2 * pi);
    const int32_t direction = toInt32(angle / (pi / 4));
    info().curDirection = direction;
    info().curOffsetX = dx;
    info().curOffsetY = dy;

    const ToolConfig& keys = *userConfig_;
    // A named object, because the references below may be bound to it.
    const Ref<KeyCode> none;
    // The ranges need the direction constants to run clockwise as the parts do. A diagonal lies in
    // a horizontal and a vertical range, so it holds two keys at once.
    auto between = [direction](int32_t first, int32_t last) { return direction >= first && direction <= last; };
    const Ref<KeyCode>& horizontal = between(Info::DIRECTION_FORWARD_RIGHT, Info::DIRECTION_BACK_RIGHT) ? keys.right
                                     : between(Info::DIRECTION_BACK_LEFT, Info::DIReCTION_FORWARD_LEFT) ? keys.left
                                                                                                        : none;
    const Ref<KeyCode>& vertical = between(Info::DIRECTION_BACK_RIGHT, Info::DIRECTION_BACK_LEFT) ? keys.back
                                   : direction == Info::DIRECTION_RIGHT || direction == Info::DIRECTION_LEFT
                                       ? none
                                       : keys.forward;
    // An empty code makes `hold` release what is held.
    hold(stick_.horizontal, horizontal ? horizontal->code : "");
    hold(stick_.vertical, vertical ? vertical->code : "");
}

// Sends changes only, so a thumb that stays in one direction causes no further events. From left
// to right, it first releases left and then presses right; the two keys are not down together.
void QMBattleIOManager::hold(std::string& held, const std::string& wanted) {
    if (held == wanted) return;
    if (!held.empty()) thread().addOneKeyEvent(held, false);
    if (!wanted.empty()) thread().addOneKeyEvent(wanted, true);
    held = wanted;
}
void QMBattleIOManager::releaseStick() {
    hold(stick_.horizontal, "");
    hold(stick_.vertical, "");
}

void QMBattleIOManager::endStick(Point at) {
    if (stick_.holder == Holder::game) {
        releaseStick();
        info().curDirection = Info::LEFT_NO_TOUCHED;
        info().curOffsetX = info().curOffsetY = 0;
    } else {
        offerTouch(true, "ended", at);
    }
    // Reset after the HUD has been told, since `offerTouch` still reads the ID.
    stick_.holder = Holder::none;
    stick_.id = -1;
}

// --- The view ----------------------------------------------------------------------------------------------------

static constexpr int64_t TAP_MS = 250; // the longest tap, and the longest gap before the second one

void QMBattleIOManager::beginLook(const TouchEvent& event) {
    if (look_.holder != Holder::none) return;
    const int64_t now = Clock::runtimeMs();
    look_.id = event.pointId;
    look_.last = {event.stageX, event.stageY};
    look_.firstMove = true;
    // `stamp` is the end of the first tap here. If that was at 1000, a touch at 1200 makes a
    // double tap, while one at 1250 comes too late.
    look_.doubleTap = look_.tapped && now - look_.stamp < TAP_MS;
    if (look_.doubleTap) {
        // The shot of the first tap may still be running, and its timer would release the trigger
        // in the middle of the second one.
        shotTimer_->stop();
    } else {
        // From here `stamp` is the beginning of this touch, by which `endLook` judges whether it
        // was a tap. A double tap skips this and keeps `tapped`, so its end can't count as another
        // first tap.
        look_.tapped = false;
        look_.stamp = now;
    }
    const bool taken = offerTouch(false, "began", look_.last);
    // A double tap that the HUD doesn't want holds the trigger down until the finger lifts.
    if (!taken && look_.doubleTap) shoot(true);
    else if (taken && look_.shooting) shoot(false); // the timer that would have ended the shot was stopped above
    look_.holder = taken ? Holder::hud : Holder::game;
}

void QMBattleIOManager::moveLook(Point to) {
    // About 17 pixels: a move of 10 by 10 gives 200 and is ignored, one of 12 by 13 gives 313 and
    // counts. `last` isn't moved meanwhile, so a slow drag gets past it in the end. Only `turn`
    // clears `firstMove`, so steps that go to the HUD have to exceed this each time.
    constexpr double leastSquared = 290; // squared pixels: a trembling finger can still tap
    const Point moved{to.x - look_.last.x, to.y - look_.last.y};
    if (look_.firstMove && moved.x * moved.x + moved.y * moved.y <= leastSquared) return;
    if (look_.holder == Holder::game) turn(moved.x, moved.y);
    else offerTouch(false, "moved", to, moved);
    look_.last = to;
}

/// Turns the view. A nearly horizontal or vertical move counts as exactly so.
void QMBattleIOManager::turn(double dx, double dy) {
    // With 16 by 9, 16 is more than 14.4 and the turn is purely horizontal. With 5 by 10, 5 is at
    // most 6.25 and it is purely vertical. With 10 by 10, both parts stay.
    constexpr double level = 1.6, upright = 0.625, perStep = 0.1, firstPart = 0.05;
    if (std::abs(dx) > level * std::abs(dy)) dy = 0;
    else if (std::abs(dx) <= upright * std::abs(dy)) dx = 0;
    // The player's setting works as a factor around 1: a setting of 0 gives 1, 10 gives 2, and -5
    // gives 0.5.
    dx *= perStep * (userConfig_->xAxis + 10);
    dy *= perStep * (userConfig_->yAxis + 10);
    // The first move contains the whole distance that `moveLook` held back, so it counts for a
    // twentieth; otherwise the view would jump. Clearing `firstMove` also tells `endLook` that
    // this touch is no tap.
    if (std::exchange(look_.firstMove, false)) {
        dx *= firstPart;
        dy *= firstPart;
    }
    addTurn({dx, dy}, false);
}
void QMBattleIOManager::addTurn(Point by, bool isMouse) {
    isMouse_ = isMouse;
    // Starts a new sum if the last one has been sent, else adds to it: moves of 3 and 4 between
    // two sendings go out as 7.
    if (std::exchange(consumed_, false)) pending_ = {};
    pending_ = pending_ + by;
}

void QMBattleIOManager::endLook(Point at) {
    if (look_.holder == Holder::game) {
        const int64_t now = Clock::runtimeMs();
        // Ends the fire that a double tap held.
        if (look_.doubleTap && look_.shooting) shoot(false);
        // A first tap: the finger hardly moved and lifted again in time.
        if (!look_.tapped && look_.firstMove && now - look_.stamp < TAP_MS) {
            look_.tapped = true;
            look_.stamp = now;
            shoot(true);
            // Stopping before starting gives this shot its full time even if the timer of an
            // earlier one still runs.
            shotTimer_->stop();
            shotTimer_->start();
        }
    } else {
        offerTouch(false, "ended", at);
    }
    look_.holder = Holder::none;
    look_.id = -1;
}

// `shooting` records what the logic worker was last told, so that the look methods know whether a
// release is still due.
void QMBattleIOManager::shoot(bool down) {
    thread().addOneKeyEvent(PRIMARY, down);
    look_.shooting = down;
}
void QMBattleIOManager::onShotTimer() {
    shotTimer_->stop();
    // During a double tap the trigger belongs to the finger, and `endLook` releases it.
    if (!look_.doubleTap) shoot(false);
}

void QMBattleIOManager::adjustMouseMove() {
    if (!isFullScreenInteractive_ || isPackageOpen_ || overlay().isShowEsc()) return;
    Point turned;
    // Nothing new has arrived. Forgetting the previous turn means that the first one after a pause
    // goes out unsmoothed.
    if (consumed_) {
        previous_ = {};
    } else {
        turned = pending_;
        if (!isMouse_ && previous_ != Point{} && history_) { // smooths the trembling of a finger
            // A weighted mean of this turn and the one in `history_`. If `MouseSmooth` were 0.5, a
            // turn of 10 after one of 4 would be sent as 7. `history_` then takes the raw 10, so
            // the smoothing doesn't feed on its own results.
            turned.x = MouseSmooth * pending_.x + (1 - MouseSmooth) * history_->x;
            turned.y = MouseSmooth * pending_.y + (1 - MouseSmooth) * history_->y;
            history_ = pending_;
        }
        if (!history_) history_ = pending_;
        previous_ = pending_;
        consumed_ = true;
    }
    if (isMouse_) { // only whole pixels are sent; slow aiming needs the rest, too
        // With 0.6 pixels a call, the first sends 0 and keeps 0.6; the second has 1.2, sends 1 and
        // keeps 0.2. Cutting towards zero makes this work the same way for negative turns.
        const Point whole = turned + rest_;
        turned = {std::trunc(whole.x), std::trunc(whole.y)};
        rest_ = whole - turned;
    }
    // Sent even when the turn is zero.
    thread().addMouseMoveEvent(turned.x, turned.y, isMouse_ ? UserCmd::BY_MOUSE : UserCmd::BY_FINGER);
    pending_ = {};
}

// --- Keys --------------------------------------------------------------------------------------------------------

void QMBattleIOManager::handleInput(const std::string& keyCode, bool pushDown) {
    constexpr std::string_view map = "192", escape = "27";
    // While a name is typed, the keys belong to the text. There is no configuration before `init`
    // or after `dispose`.
    if (isRenaming_ || !userConfig_) return;
    // The map shows as long as its key is held. The key isn't used up by this and goes on below.
    if (keyCode == map && info().battleType != Info::BATTLE_TRAIN)
        if (const Ref<TacticsMapView3D2> item = hud().tacticsMap()) pushDown ? item->show() : item->hide();
    // Only the press is handled here; the release goes on to the logic worker like that of any
    // other key.
    if (keyCode == escape && pushDown) return handleEscape();
    // With the chat open neither handler is asked, so typing a digit or the package key switches
    // nothing.
    if (!isChatOpen_ && (isPackageOpen_ ? handlePackageKey(keyCode, pushDown) : handleBattleKey(keyCode, pushDown)))
        return;

    // If shooting is bound to code 74, then 74 is sent as "1".
    const std::string code = isKey(userConfig_->shot, keyCode)       ? PRIMARY
                             : isKey(userConfig_->weaponSp, keyCode) ? SECONDARY
                                                                     : keyCode;
    if (passes(code, pushDown)) thread().addOneKeyEvent(code, pushDown);
    if (isChatOpen_ && overlay().battleTalkView) overlay().battleTalkView->focusOnInput();
}

/// Closes what is open, else asks whether to leave.
void QMBattleIOManager::handleEscape() {
    // One press closes one thing, the chat before the package.
    if (isChatOpen_) chatClose();
    else if (isPackageOpen_) packageClose();
    else overlay().showEsc();
}

/// True when the key has been dealt with here and goes no further. The same holds for `handleBattleKey`.
bool QMBattleIOManager::handlePackageKey(const std::string& keyCode, bool pushDown) {
    // The codes of the digit keys are those of the characters: "51" is '3', and 51 - 49 + 1 gives
    // index 3.
    constexpr int32_t one = '1', five = '5';
    // Releases go on, so that a key pressed before the package opened doesn't stay down in the
    // logic worker.
    if (!pushDown) return false;
    if (const int32_t digit = toInt32(keyCode); digit >= one && digit <= five) {
        const int32_t index = digit - one + 1;
        packageClose();
        tellLogic(LogicCtrlCmd::TYPE_CHG_WP_PACK_DATA, &ChgWpPackData::packIndex, index);
        overlay().packageView()->onSelectPackIndex(index);
        return true;
    }
    // The key that opened the package closes it as well.
    if (!isKey(userConfig_->switchPackage, keyCode)) return false;
    packageClose();
    return true;
}

bool QMBattleIOManager::handleBattleKey(const std::string& keyCode, bool pushDown) {
    constexpr std::string_view larger = "85", smaller = "73";
    const bool isListKey = isKey(userConfig_->checkStatistics, keyCode) && info().battleType != Info::BATTLE_TRAIN;
    // The player list shows while its key is held, so a release hides it. A press in the leave
    // dialog or outside of full screen hides it too. In training the key has no such meaning and
    // goes on like any other.
    if (!pushDown || overlay().isShowEsc() || !isFullScreenInteractive_) {
        if (const Ref<PlayerListView3D2> list = hud().playerList(); isListKey && list) list->hide();
        return isListKey;
    }
    // These two keys change the size of the view and still go on to the logic worker.
    if (keyCode == larger) overlay().setViewLevel(overlay().viewLevel() + 1);
    if (keyCode == smaller) overlay().setViewLevel(overlay().viewLevel() - 1);
    // The key counts as dealt with even when `openPackage` refuses.
    if (isKey(userConfig_->switchPackage, keyCode)) {
        openPackage();
        return true;
    }
    if (isListKey) hud().showPlayerList();
    return isListKey;
}

void QMBattleIOManager::openPackage() {
    if (info().isOffline()) return; // no packages to choose from
    // Only a living human chooses a package.
    if (!localPlayer_ || localPlayer_->hp <= 0 || localPlayer_->characterType != CharacterConstants::TYPE_HUMAN) return;
    // From now on `handleInput` asks `handlePackageKey`, and `passes` and `adjustMouseMove` hold
    // back presses and turns.
    isPackageOpen_ = true;
    overlay().showPackage();
}

/// Whether a key goes to the logic worker. A release always does: otherwise the key would stay pressed there.
bool QMBattleIOManager::passes(const std::string& code, bool pushDown) const {
    constexpr std::string_view space = "32";
    if (!pushDown) return true;
    // Stands before the tests below, so in survival this key gets through even when they would
    // block it.
    if (isChatOpen_ && info().battleType == Info::BATTLE_SURVIVAL && code == space) return true;
    if (!isFullScreenInteractive_ || isPackageOpen_ || overlay().isShowEsc()) return false;
    // With the chat open, shooting and the special action still work, while typed letters don't
    // move the player.
    return !isChatOpen_ || code == PRIMARY || code == SECONDARY;
}

// --- What blocks the input ---------------------------------------------------------------------------------------

void QMBattleIOManager::packageClose() {
    isPackageOpen_ = false;
    overlay().disposePackage();
}

void QMBattleIOManager::chatOpen() {
    // Renaming already has the keys.
    if (isRenaming_) return;
    isChatOpen_ = true;
    overlay().bottomTextTip->showText(text("btl_openchat_tip"), 0x669933, QMBattleTextTipWidget::outline());
}

void QMBattleIOManager::chatClose() {
    isChatOpen_ = false;
    overlay().bottomTextTip->closeText();
    if (const Ref<BattleChatView>& chat = overlay().battleTalkView) chat->close();
}

void QMBattleIOManager::showRenameView(bool show) {
    isRenaming_ = s().showRename = show;
    // While the view shows, the flag is false and blocks turns and key presses. Afterwards it is
    // true only if the stage really is in interactive full screen.
    isFullScreenInteractive_ = !show && stage_ && stage_->displayState == DisplayState::fullScreenInteractive;
}

void QMBattleIOManager::lockMouse(bool lock) {
    if (!stage_) return;
    // Locking needs interactive full screen, but unlocking is allowed at any time, as `dispose`
    // relies on it.
    if (isFullScreenInteractive_ || !lock) stage_->pointerLocked = lock;
    stage_->cursorVisible = !lock;
}

} // namespace qm
