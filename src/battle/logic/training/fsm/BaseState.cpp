/*
 * Holds what the states of the training course share: the set of state objects, access to the
 * course, and short ways to the screen and the reports. A state is fetched through `s()`, which
 * returns the `States` that `perWorker` keeps, so the same objects serve again and again.
 * `complete` shows the bonus and counts the exercise, while `leave` plays the check point sound.
 */
#include "battle/logic/training/fsm/BaseState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/training/fsm/intro/IntroductionState.h"
#include "battle/logic/training/fsm/over/OverState.h"
#include "battle/logic/training/fsm/train/barrier/JumpPassState.h"
#include "battle/logic/training/fsm/train/cut/CutState.h"
#include "battle/logic/training/fsm/train/grenade/GrenadeState.h"
#include "battle/logic/training/fsm/train/move/MoveAlongLineState.h"
#include "battle/logic/training/fsm/train/move/MoveKeyStates.h"
#include "battle/logic/training/fsm/train/MoveToAreaState.h"
#include "battle/logic/training/fsm/train/ReturnToAreaState.h"
#include "battle/logic/training/fsm/train/shoot/NormalShootState.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "hub/QMGameEngine.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

// The members are built in the order of their declaration, not of this list. Since the objects are
// reused, a field of a state keeps its value until something resets it, even when the state is
// entered again.
BaseState::States::States()
    : STATE_IntroductionState(make<IntroductionState>()),
      STATE_MoveLeftState(make<MoveLeftState>()),
      STATE_MoveRightState(make<MoveRightState>()),
      STATE_MoveForwardState(make<MoveForwardState>()),
      STATE_MoveBackState(make<MoveBackState>()),
      STATE_MoveAlongLineState(make<MoveAlongLineState>()),
      STATE_JumpPassState(make<JumpPassState>()),
      STATE_NormalShootState(make<NormalShootState>()),
      STATE_GrenadeState(make<GrenadeState>()),
      STATE_CutState(make<CutState>()),
      STATE_OverState(make<OverState>()),
      STATE_MoveToArea(make<MoveToAreaState>()),
      STATE_ReturnToAreaState(make<ReturnToAreaState>()) {}
// Defined here, where the headers of the concrete states are included, so their types are complete
// when the set is destroyed.
BaseState::States::~States() = default;
const BaseState::States& BaseState::s() { return perWorker<States>(); }

QMTrain& BaseState::training() { return *QMTrain::getInstance(); }

void BaseState::leave() { training().soundController->btlSysEffectSound->playTrainCheckPoint(); }

void BaseState::complete() {
    showBonus("exp200");
    // `insert` reports true for a code not yet in the set, so while the set keeps it, a code
    // completed twice shows two bonuses but is counted once. An empty code isn't counted at all.
    if (!_code.empty() && _usedCode.insert(_code).second)
        RuntimeDataCollector::count(_code, QMGameEngine::s().innerSID + "." + QMGameEngine::getDay());
}

// --- To the screen -----------------------------------------------------------------------------------------------

void BaseState::showMainTip(const std::string& title, const std::string& content) {
    QMUIDataCollector::show<TrainShowMainTipData>(title, content);
}
void BaseState::showCornerTip(const std::string& text) { QMUIDataCollector::show<TrainShowCornerTipData>(text); }
void BaseState::showKey(int32_t keyCode) {
    QMUIDataCollector::show<TrainShowKeyData>(TrainShowKeyData::CMD_SHOWKEY, keyCode);
}
void BaseState::showBonus(const std::string& kind) { QMUIDataCollector::show<TrainShowBonusData>(kind); }
void BaseState::command(std::initializer_list<int32_t> commands) {
    // Each command becomes a record of its own, in the order given; an empty list sends nothing.
    for (int32_t one : commands) QMUIDataCollector::show<TrainUIData>(one);
}
// Goes to the status collector, unlike the tips, keys, bonuses and commands above, which go to the
// UI collector.
void BaseState::reportStep(int32_t step) { QMStatusDataCollector::instance().addStatusData(make<TrainStepData>(step)); }

} // namespace qm
