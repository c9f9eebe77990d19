/*
 * Runs a training course on top of the common battle. init() starts the battle, revives the player
 * at the course's spawn point and creates the state machine and the controller of the training
 * objects. In each frame the base class steps first, then the state machine, then the objects.
 * Keys go to the base class and then to the current state, whose type decides which handler gets
 * them. The record and the position come from the mode inside `modeController`, so they can be
 * asked for only once that exists.
 */
#include "battle/logic/battle/QMTrain.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleTrainMode.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/training/fsm/intro/IntroductionState.h"
#include "battle/logic/training/fsm/over/OverState.h"
#include "battle/logic/training/fsm/QMTrainStateMachine.h"
#include "battle/logic/training/fsm/train/move/MoveTrainState.h"
#include "battle/logic/training/QMBattleTrainObjectController.h"
#include "battle/logic/training/QMTrainArrow.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

Ref<QMTrain> QMTrain::creatNewInstance() {
    s()._instance = nullptr;
    return newInstance<QMTrain>();
}

QMTrain::QMTrain() {
    setBattleType(BATTLE_TRAIN);
    // Fixed in the constructor, so the map is known before init() runs.
    mapName = "xinshouyindao";
}
QMTrain::~QMTrain() = default;

// --- Beginning and end -------------------------------------------------------------------------------------------

void QMTrain::init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                   const Ref<ToolConfig>& userToolData) {
    // Reported before the common setup; quit() sends the matching end record.
    QMNetDataCollector::instance().addNetData(make<TrainStartData>());
    QMBattle::init(room, players, userToolData);
    initController(beginAlone());
    sendReady();

    playerController->localPlayer->reborn(firstReborn());

    // Created before the object controller: onEnterFrame() tests only the latter and then uses
    // both.
    _stateMachine = make<QMTrainStateMachine>();
    _trainObjectController = make<QMBattleTrainObjectController>();
    _trainObjectController->init();
}

Ref<PlayerReborn> QMTrain::firstReborn() const {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const Vector3& place = QMBattleTrainMode::SPAWN;
    auto reborn = make<PlayerReborn>();
    reborn->bid = player.bID;
    reborn->x = toInt32(place.x), reborn->y = toInt32(place.y), reborn->z = toInt32(place.z);
    reborn->hp = 100 + (player.vip ? player.vip->hp : 0);
    reborn->pk = 1;
    // `wp` takes a weapon id, as in QMChallenge::firstReborn(), but here it is fixed and not
    // looked up in a package.
    reborn->wp = 305;
    return reborn;
}

void QMTrain::quit() {
    RuntimeDataCollector::count(Code::QUIT_TRAINING, QMGameEngine::s().innerSID + "." + QMGameEngine::getDay());
    // Read before stop() is called below, while the state is still the one the player left in. The
    // end record says 1 if that was OverState and 2 otherwise, also when no state machine exists.
    const bool finished = _stateMachine && _stateMachine->current_state.as<OverState>();
    QMNetDataCollector::instance().addNetData(make<TrainEndData>(finished ? 1 : 2));
    if (_stateMachine) _stateMachine->stop();
    QMBattle::quit();
    for (int32_t hide :
         {TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSECORNERTIP, TrainUIData::CMD_DISPOSETABVIEW})
        QMUIDataCollector::show<TrainUIData>(hide);
}

// --- A step ------------------------------------------------------------------------------------------------------

void QMTrain::onEnterFrame(double deltaTime) {
    QMBattle::onEnterFrame(deltaTime);
    // Tested after the base class has stepped, so a battle that stops during that step does no
    // more training work.
    if (!isRunning || !_trainObjectController) return;
    // Comes before the state machine works, so that an introduction ended here counts in the same
    // step.
    checkInteractive();
    _stateMachine->work();
    _stateMachine->update();
    _trainObjectController->update();
    // Cleaned last, so that the state machine and the objects can still read what happened in this
    // step.
    trainRecord()->clean();
}

/// Ends the course's introduction as soon as the render side accepts the player's input. He needn't press the fire key.
void QMTrain::checkInteractive() {
    // exchange() stores the new value and returns the old one, so only a change from false to true
    // gets through. For false, true, true, false, true that is the second and the fifth step. The
    // change is used up even if the introduction isn't the current state.
    if (std::exchange(_wasInteractive, isFullScreenInteractive) || !isFullScreenInteractive) return;
    if (const auto introduction = _stateMachine->current_state.as<IntroductionState>())
        introduction->mouseDownHandler();
}

void QMTrain::handleInput(const std::string& keyCode, bool pushDown) {
    QMBattle::handleInput(keyCode, pushDown);
    const Ref<BaseState> state = _stateMachine ? _stateMachine->current_state : nullptr;
    if (!state) return;
    auto is = [&](const Ref<KeyCode>& key) { return key && key->code == keyCode; };
    // The fire key ends here: a press finishes the introduction, and the exercises below never see
    // it.
    if (is(userConfig->shot)) {
        if (const auto introduction = state.as<IntroductionState>(); introduction && pushDown)
            introduction->mouseDownHandler();
        return;
    }
    if (is(userConfig->weaponSp)) return;
    // The exercises take numbers, so the text "87" becomes 87.
    const int32_t code = toInt32(keyCode);
    if (const auto exercise = state.as<TrainState>())
        pushDown ? exercise->keyDownHandler(code) : exercise->keyUpHandler(code);
    // Not an alternative to the test above: a state that is of both types gets both calls. Both
    // use the state fetched at the top, even if the first handler has made the machine switch.
    if (const auto exercise = state.as<MoveTrainState>())
        pushDown ? exercise->moveKeyDownHandler(code) : exercise->moveKeyUpHandler(code);
}

// --- What the exercises ask for ----------------------------------------------------------------------------------

QMBattleTrainMode& QMTrain::trainMode() const { return *castTo<QMBattleTrainMode>(modeController->mode); }
const Ref<QMTrainRecord>& QMTrain::trainRecord() const { return trainMode().trainRecord(); }
const Vector3& QMTrain::currentPosition() const { return trainMode().currentPosition(); }
Ref<QMTrainArrow> QMTrain::arrow() const { return _trainObjectController ? _trainObjectController->arrow() : nullptr; }

void QMTrain::showLevelFinish(int32_t level) {
    const auto& boxes = _trainObjectController->awardBoxesPool;
    // Levels count from 1. With three boxes, level 1 takes index 0 and level 3 index 2, while 0
    // and 4 are ignored.
    if (level < 1 || level > static_cast<int32_t>(boxes.size())) return;
    const Ref<Skin>& box = boxes[static_cast<size_t>(level - 1)];
    // The box stays in the pool as well, so the indices of the other levels don't shift.
    _trainObjectController->awardBoxes.push_back(box);
    world->addObject(box);
}

} // namespace qm
