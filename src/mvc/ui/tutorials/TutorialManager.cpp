/*
 * Leads a new player through the lobby as a chain of steps. `gotoStep` is the one way from step to
 * step: it clears what the last one showed, stores the new one and lets `enter` act on it. Steps
 * advance by a click, by a server message or by `tick`, which asks `checkStep` each frame whether
 * the lobby has changed. `show` draws a step's cover, arrow and bubble and can be repeated at any
 * time, as after a resize. A step that finds its control missing, or waits too long, leads to
 * `STEP_FINISH`, which destroys the guide.
 */
#include "mvc/ui/tutorials/TutorialManager.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/entry/TrainCommand.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "constants/PlatformConstants.h"
#include "constants/SceneStateConstants.h"
#include "constants/TaskConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/achievement/CreateAchiProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/ui/alert/Banners.h"
#include "mvc/ui/alert/WeaponAlerts.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/tutorials/TutorialMediator.h"
#include "mvc/ui/tutorials/TutorialPages.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/Tween.h"
#include "platform/loop/Clock.h"
#include "uikit/utils/SearchUtil.h"
#include "util/CalWidthHeight.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/ZNetManager.h"

#include <algorithm>

namespace qm {

TutorialManager::Statics& TutorialManager::s() { return perWorker<Statics>(); }

namespace {

// The indexes are written out at the calls and aren't the `STEP_` constants.
void report(int32_t index) { sendNotification(Names::STA_TUTORIAL_STEP, index); }
// The step saved isn't always the current one: `startBattle` already saves the step after the
// battle.
void save(int32_t step) { sendNotification(Names::TUTORIAL_SET_STEP, step); }

UIManager& ui() { return UIManager::instance(); }

/// Finds a control of a screen by its instance name. Returns null while the screen isn't there.
template <class View>
Ref<DisplayObject> control(const Ref<View>& screen, std::string_view name) {
    const auto root = screen.template as<DisplayObject>();
    // A screen that exists but isn't on the stage counts as missing, since the guide couldn't
    // point at its controls.
    if (!root || !root->stage()) return {};
    return SearchUtil::findChildByProperty(root, &DisplayObject::name, std::string(name));
}

bool isNew() { return QMGameEngine::s().chaPlayer && QMGameEngine::s().chaPlayer->battleCount == 0; }

/// Whether a battle runs or loads.
bool isBattle() {
    const Ref<QMRenderThread> render = QMThreadProxy::instance().renderThread();
    return render && render->battleInfoManager->battleType != QMBattleInfoManager::BATTLE_UNKNOWN;
}
bool isMissionShown() {
    return bool(SearchUtil::findChildByClass<MissionCompleteAlert>(UIManager::s().ALERT_CONTAINER, 1));
}
Ref<EquipWeaponAlert> equipAlert() { return ui().getCurPopup().as<EquipWeaponAlert>(); }

/// Whether a popup is open that doesn't belong to the guide, such as an invitation or the question whether to leave.
bool isAsked() {
    const Ref<BaseObject>& popup = ui().getCurPopup();
    return popup && !equipAlert() && popup != ui().taskView.as<BaseObject>();
}

/// Whether an invitation has led the player to another screen. The guide ends then, because it would take him out of
/// his room or team.
bool isElsewhere() {
    using Scenes = SceneStateConstants;
    constexpr int32_t others[] = {Scenes::HALL_STATE, Scenes::ROOM_STATE, Scenes::LADDER_TEAM_MATCH_STATE,
                                  Scenes::RACE_STATE};
    return std::ranges::find(others, Scenes::state()) != std::end(others);
}

} // namespace

// --- Life --------------------------------------------------------------------------------------------------------

void TutorialManager::built() {
    s().instance = Ref(this);
    // Created before the first step, because `clear` uses the bubble without a check. The glow may
    // be missing and is checked everywhere.
    _bubble = make<TutorialAlert1>();
    _glow = LoadManager::getMC("ui.newguide.Shining");
    // The glow lies over the control to be clicked, so it must let the pointer through.
    if (_glow) _glow->pointer = _glow->childPointer = false;
    LogicMediatorManager::instance().createMediator<TutorialMediator>(TutorialMediator::NAME);
}

void TutorialManager::init() {
    const Ref<Stage> on = stage();
    _seen = Clock::runtimeMs();
    gotoStep(_step);
    // The first step may already have ended the guide, for example because its control is missing.
    // It has then left the stage and must not start listening.
    if (!stage()) return;
    on->addEventListener("enterFrame", guarded(this, [this] { tick(30); }));
    on->addEventListener("resize", guarded(this, [this] {
                             if (stage()) show(); // the lobby's own "resize" listener runs before this one
                         }));
}

void TutorialManager::destroy() {
    // The arrow is removed here because `clear` leaves it alone: between steps it stays, to glide
    // from one control to the next.
    if (_arrow) {
        hideArrow();
        _arrow->leaveParent();
    }
    clear();
    LogicMediatorManager::instance().removeMediator(TutorialMediator::NAME);
    // Needed if the guide ends while it still waits for the reward; otherwise `onReward` has
    // removed the handler itself.
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TutorialManager::onReward));
    leaveParent();
    if (Ref<Sprite> layer = std::exchange(ui().tutorialLayer, {})) layer->leaveParent();
    BaseObject::destroy();
}

void TutorialManager::tick(uint32_t) {
    if (!stage()) return;
    // Measures the time since the last frame and moves `_seen` on in one go: with `_seen` at 1000
    // and now at 1040, 40 ms have passed. As this happens before the return below, time spent on a
    // popup doesn't count as waiting.
    const int64_t now = Clock::runtimeMs(), passed = now - std::exchange(_seen, now);
    // Up to `STEP_NAME` the guide needn't hide from popups: its pages lie below them, and `STEP_TRAIN` shows none.
    const bool asked = _step > STEP_NAME && isAsked();
    // Hides the cover together with the rest, so that the popup can be clicked.
    setVisible(!asked);
    if (asked) return;
    _waited += passed;
    const bool ends = waitsInVain() || (_step > STEP_NAME && isElsewhere());
    // Moves only forward. `checkStep` answers with the current step when nothing has changed, and
    // that leaves the guide where it is.
    if (const int32_t next = ends ? STEP_FINISH : checkStep(); next > _step) gotoStep(next);
}

/// Whether the step has waited too long for a screen. The guide must end then, because its cover blocks all clicks.
bool TutorialManager::waitsInVain() const {
    constexpr int64_t patience = 15'000; // ms
    // These steps cover the whole stage without a hole, so the player couldn't free himself.
    // `_waited` starts at 0 with each step, and the limit must be exceeded, not just reached.
    const bool waits = _step == STEP_MATCH || _step == STEP_MISSIONCOMPLETE || _step == STEP_WAITEQUIP;
    return waits && _waited > patience;
}

/// Finds the step that fits what the lobby shows.
int32_t TutorialManager::checkStep() const {
    const auto match = ui().singleMatchView.as<DisplayObject>();
    // Only looks and changes nothing. Steps that end by a click or a message, such as
    // `STEP_OPENMATCH` and `STEP_AWARD`, fall to the default and stay.
    switch (_step) {
    case STEP_START: return STEP_NAME;
    case STEP_TRAIN: return isBattle() ? _step : STEP_MATCH;
    // A player who has already fought a battle skips the guide's own battle and goes on with the
    // missions.
    case STEP_MATCH: return !match ? _step : isNew() ? STEP_OPENMATCH : STEP_MISSION;
    // The match screen being on the stage again is the sign that the battle is over.
    case STEP_BATTLE: return match && match->stage() ? STEP_MISSIONCOMPLETE : _step;
    case STEP_MISSIONCOMPLETE: return isMissionShown() ? _step : STEP_MISSION;
    case STEP_MISSION: return ui().taskView ? STEP_AWARD : _step;
    case STEP_WAITEQUIP: return equipAlert() ? STEP_EQUIP : _step;
    case STEP_EQUIP: return equipAlert() ? _step : STEP_CLOSEMISSION;
    case STEP_CLOSEMISSION: return ui().taskView ? _step : STEP_LADDER1;
    default: return _step;
    }
}

// --- Steps -------------------------------------------------------------------------------------------------------

void TutorialManager::gotoStep(int32_t step) {
    // `enter` may go on to another step or destroy the guide; this reference keeps the object
    // alive until the outermost call has returned.
    const Ref<TutorialManager> alive(this);
    clear();
    _step = step;
    _waited = 0;
    if (const auto& player = QMGameEngine::s().chaPlayer) player->tutorialStep = step;
    enter();
}

void TutorialManager::clear() {
    graphics().clear();
    // The field is emptied before the page is destroyed, so nothing can reach a dying page through
    // it.
    if (auto page = std::exchange(_levels, {})) page->leaveParent(), page->destroy();
    if (auto page = std::exchange(_name, {})) page->leaveParent(), page->destroy();
    _bubble->leaveParent();
    if (_glow) _glow->leaveParent();
    // The button belongs to the match screen and may be gone already, hence the weak reference. A
    // button that still exists must lose the listener, or it would go on starting the guide's
    // battle.
    if (auto button = _match.lock()) button->removeEventListener("click", bind(this, &TutorialManager::onMatch));
    _match = {};
    if (const auto& on = ui().stage()) on->removeEventListener("mouseDown", bind(this, &TutorialManager::onPress));
}

void TutorialManager::enter() {
    switch (_step) {
    case STEP_FRESHER:
        _levels = make<TutorialView0>();
        add(_levels);
        show();
        return report(0);
    case STEP_TRAIN: report(1); return TrainCommand::instance().startNewBattle();
    case STEP_NAME: return askName();
    case STEP_MATCH:
        show();
        if (const auto& player = QMGameEngine::s().chaPlayer) player->storeGuide = 5;
        save(STEP_MATCH);
        openChannels(Names::SHOW_CHANNEL_LADDER);
        return sendNotification(Names::SHOW_LADDER_SM_VIEW);
    case STEP_OPENMATCH: return waitForMatch();
    case STEP_BATTLE: return startBattle();
    case STEP_MISSIONCOMPLETE: show(); return sendNotification(Names::SHOW_MISSION_COMPLETED);
    case STEP_MISSION: openChannels(Names::SHOW_CHANNEL_ALL); return showAndReport(16);
    case STEP_AWARD: return waitForReward();
    case STEP_WAITEQUIP: show(); return;
    // If the alert has been closed in the meantime, the guide goes on with the next step, whereas
    // `showAndReport` would end it.
    case STEP_EQUIP: return show() ? report(18) : gotoStep(STEP_CLOSEMISSION);
    case STEP_CLOSEMISSION: return showAndReport(19);
    case STEP_LADDER1: openChannels(Names::SHOW_CHANNEL_LADDER); return showPage(20);
    case STEP_LADDER2: return showPage(21);
    case STEP_LADDER3: return showPage(22);
    case STEP_FINISH:
        save(STEP_FINISH);
        report(23);
        return destroy();
    default: return;
    }
}

void TutorialManager::openChannels(const char* show) {
    sendNotification(Names::DISPOSE_CHANNEL_SELECT);
    sendNotification(show);
}

// Reports a step only if it could be shown. Without its control, such as `btnMission` in
// `STEP_MISSION`, the player couldn't follow the guide, so it ends.
void TutorialManager::showAndReport(int32_t index) {
    if (show()) report(index);
    else gotoStep(STEP_FINISH);
}

// --- What the steps do -------------------------------------------------------------------------------------------

void TutorialManager::askName() {
    // On this platform the name comes from the start parameters and nothing is typed. Elsewhere a
    // page asks for it.
    if (PreLoader::s().PLATFORM == PlatformConstants::P_lorimer) {
        showBusy();
        const auto& engine = QMGameEngine::s();
        createAchiProxy()->createAchievement(engine.PlatformParams["n"].toText(), toText(engine.creationCode), {});
    } else {
        _name = make<TutorialAlert0>();
        add(_name);
        // The page must be added before this call, which scales and centres it, and typing starts
        // only when it is in place.
        show();
        _name->startTyping();
    }
    report(13);
}

void TutorialManager::waitForMatch() {
    if (const Ref<DisplayObject> button = control(ui().singleMatchView, "btnMatch")) {
        _match = button;
        // The high priority lets `onMatch` run before the button's other listeners; only then can
        // it stop the event from reaching them.
        button->addEventListener("click", bind(this, &TutorialManager::onMatch), false, 10'000);
    }
    showAndReport(14);
}

/// Starts the guide's own battle instead of the match that the button would start.
void TutorialManager::onMatch(Event& event) {
    event.stopImmediatePropagation();
    gotoStep(STEP_BATTLE);
}

void TutorialManager::startBattle() {
    // `clear` doesn't hide the arrow, so a step that points at nothing has to.
    hideArrow();
    save(STEP_MISSION);
    sendNotification(Names::TUTORIAL_BATTLE_START);
    report(15);
}

void TutorialManager::waitForReward() {
    const auto missions = taskProxy();
    // One finished mission is enough to wait for its reward. With none, or without the missions,
    // the guide skips to closing the window.
    const bool waits = missions && std::ranges::any_of(missions->tasks.getArray(), [](const Ref<TaskVO>& task) {
                           return task->status == TaskStatus::FINISHED;
                       });
    if (!waits) return gotoStep(STEP_CLOSEMISSION);
    // Registered before the step is shown: if that fails, the guide is destroyed and takes the
    // handler away again.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TutorialManager::onReward));
    showAndReport(17);
}

void TutorialManager::onReward(const Value& message) {
    const auto reply = message.as<GetRewardRe>();
    // The handler also receives other messages and stays registered until a reward's reply comes.
    if (!reply) return;
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TutorialManager::onReward));
    constexpr int32_t taken = 1;
    // A reply with status 1 and two weapons leads to `STEP_WAITEQUIP`, where the alert for them is
    // awaited. Status 1 without weapons, or another status, leads straight to `STEP_CLOSEMISSION`.
    const bool weapons = reply->status == taken && reply->w.size() > 0;
    gotoStep(weapons ? STEP_WAITEQUIP : STEP_CLOSEMISSION);
    if (reply->status == taken) save(STEP_LADDER1);
}

void TutorialManager::showPage(int32_t index) {
    // Listens on the stage, so a press anywhere turns the page. It is added first because a page
    // that can't be shown ends the guide, and `clear` must then find the listener to remove it.
    ui().stage()->addEventListener("mouseDown", bind(this, &TutorialManager::onPress));
    showAndReport(index);
}

void TutorialManager::onPress() {
    // The press is meant for the popup that is open, not for the page.
    if (isAsked()) return;
    Input::replaced(*ui().stage()); // ignores the second click of a double click, which would turn another page
    // Relies on the constants of the three pages and `STEP_FINISH` following one another, so that
    // a press on the last page ends the guide.
    gotoStep(_step + 1);
}

// --- What they show ----------------------------------------------------------------------------------------------

/// Shows the step's arrow, text and cover at the control that the step is about. Called again when the window's size
/// changes, to move them. Returns false if the control is missing.
bool TutorialManager::show() {
    const auto& player = QMGameEngine::s().chaPlayer;
    switch (_step) {
    case STEP_FRESHER:
    // Pages are fitted to the window first and then share the cover without a hole.
    case STEP_NAME: placePages(); [[fallthrough]];
    case STEP_MATCH:
    case STEP_MISSIONCOMPLETE:
    case STEP_WAITEQUIP: cover(); return true;
    case STEP_OPENMATCH:
        // `pointAt` comes first in these chains: if the control is missing, it returns false and
        // no bubble appears. The name is escaped because the text may contain markup.
        return pointAt(control(ui().singleMatchView, "btnMatch"), Side::LEFT) &&
               say(lang("tutorialMatch", escapeMarkup(player ? player->name : "")), 100, 100);
    case STEP_MISSION:
        return pointAt(control(ui().menuView, "btnMission"), Side::BELOW) && say(lang("tutorialMission"), 100, 100);
    case STEP_AWARD: // in the open row
        return pointAt(control(ui().taskView, "btnGet"), Side::LEFT) && say(lang("tutorialAward"), 100, 100);
    case STEP_EQUIP:
        return pointAt(control(equipAlert(), "btnOk"), Side::ABOVE) && say(lang("tutorialEquip"), 100, 300);
    case STEP_CLOSEMISSION:
        // The frame must follow `pointAt`, whose cover clears everything drawn before.
        return pointAt(control(ui().taskView, "btnClose"), Side::BELOW) && frame(control(ui().taskView, "taskList")) &&
               say(lang("tutorialMission2"), 100, 100);
    case STEP_LADDER1: return tell("tutorialLadder1", 100, 150);
    case STEP_LADDER2: return tell("tutorialLadder2", 150, 280) && frame(control(ui().channelView, "lvList"));
    case STEP_LADDER3: return tell("tutorialLadder3", 100, 150);
    default: return true;
    }
}

void TutorialManager::placePages() {
    const double width = UIManager::liveStageWidth(), height = UIManager::liveStageHeight();
    if (_levels) {
        _levels->setWidth(width);
        _levels->setHeight(height);
    }
    if (!_name) return;
    // The page must be measured at its natural size. Without this, a second call after a resize
    // would scale the size that is already scaled.
    _name->setScale(1);
    const auto fit = CalWidthHeight::calWidthHeight(width, height, _name->width(), _name->height());
    _name->setScale(fit.scale);
    _name->setPosition((width - fit.width) / 2, (height - fit.height) / 2);
}

bool TutorialManager::pointAt(const Ref<DisplayObject>& control, Side from) {
    if (!control) return false;
    const Rect place = control->bounds(*stage());
    const double middleX = place.x + place.width / 2, middleY = place.y + place.height / 2;
    // The arrow ends at the middle of the chosen edge, turned towards the control. For one at
    // (100, 200) of 80 x 40, these are (100, 220) at 0 degrees from the left, (140, 200) at 90
    // from above and (140, 240) at -90 from below.
    if (from == Side::LEFT) pointFrom(place.x, middleY, 0);
    else if (from == Side::ABOVE) pointFrom(middleX, place.y, 90);
    else pointFrom(middleX, place.y + place.height, -90);
    cover(place);
    return true;
}

bool TutorialManager::frame(const Ref<DisplayObject>& area) {
    if (!area) return false;
    graphics().line(2, 0xFFFF00);
    graphics().rect(area->bounds(*stage()));
    graphics().line(0);
    return true;
}

bool TutorialManager::tell(const char* text, double x, double y) {
    // These pages explain something without a control to click, so there is no arrow and the cover
    // has no hole.
    hideArrow();
    cover();
    return say(lang(text), x, y);
}

// --- Drawing -----------------------------------------------------------------------------------------------------

/// Lays an invisible cover over the stage, which blocks all clicks outside the hole.
void TutorialManager::cover(const Rect& hole) {
    graphics().clear();
    // The fill is fully transparent but still catches the pointer.
    graphics().fill(0xFF00FF, 0);
    graphics().rect({0, 0, UIManager::liveStageWidth(), UIManager::liveStageHeight()});
    // Belongs to the same fill as the stage's rectangle and is therefore cut out of it. An empty
    // hole leaves the cover closed, and no glow is shown.
    if (hole.width > 0 && hole.height > 0) graphics().rect(hole);
    graphics().endFill();
    if (!_glow || hole.width <= 0 || hole.height <= 0) return;
    _glow->setPosition(hole.x, hole.y);
    _glow->setWidth(hole.width);
    _glow->setHeight(hole.height);
    add(_glow);
}

/// Shows a text in the bubble. `x` and `y` are counted from the lobby's top left corner, in pixels of a lobby of
/// 1280 x 720.
bool TutorialManager::say(const std::string& text, double x, double y) {
    const double scale = ui().lobbyScale() * places::SCALE;
    _bubble->setInfo(text);
    _bubble->setScale(scale);
    // Half of what the window has beyond the lobby is the lobby's left edge. In a window 1600
    // wide, with a lobby of 1200 and a scale of 1.5, an `x` of 100 lands at 200 + 150 = 350.
    _bubble->setPosition((UIManager::liveStageWidth() - UIManager::s().WIDTH) / 2 + x * scale,
                         (UIManager::liveStageHeight() - UIManager::s().HEIGHT) / 2 + y * scale);
    add(_bubble);
    // Always true, so that it can end the chains in `show`.
    return true;
}

void TutorialManager::pointFrom(double x, double y, double angle) {
    if (!_arrow) {
        _arrow = LoadManager::getMC("ui.TutorialArrow");
        // Without its picture the step goes on with cover and bubble alone.
        if (!_arrow) return;
        _arrow->pointer = _arrow->childPointer = false;
        // Only the first flight starts at the middle of the stage. Later ones start where the
        // arrow was last.
        _arrow->setPosition(UIManager::liveStageWidth() / 2, UIManager::liveStageHeight() / 2);
        add(_arrow);
    }
    _arrow->setScale(ui().lobbyScale() * places::SCALE);
    _arrow->setVisible(true);
    _arrow->play();
    // Stops a flight still under way, as after a resize, so that two tweens don't pull the arrow
    // to different places.
    Tween::stop(_arrow);
    Tween::to(_arrow, 1, {.x = x, .y = y, .rotation = angle});
}

void TutorialManager::hideArrow() {
    if (!_arrow) return;
    // The arrow is only hidden and stays on the layer, so that `pointFrom` can use it again.
    _arrow->setVisible(false);
    Tween::stop(_arrow);
    _arrow->stop();
}

} // namespace qm
