/*
 * Runs a battle against robots on top of the common one. init() prepares a start state locally,
 * builds the controllers from it and adds one for the robots; quit() marks the mode as over and
 * counts the event before the base class quits.
 */
#include "battle/logic/battle/QMRobotBattle.h"

#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

Ref<QMRobotBattle> QMRobotBattle::creatNewInstance() {
    s()._instance = nullptr;
    return newInstance<QMRobotBattle>();
}

QMRobotBattle::QMRobotBattle() { setBattleType(BATTLE_ROBOT); }
QMRobotBattle::~QMRobotBattle() = default;

void QMRobotBattle::init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                         const Ref<ToolConfig>& userToolData) {
    QMBattle::init(room, players, userToolData);
    const Ref<BattleBeginState> begin = beginAlone();
    // The scores must be set before initController() receives the state.
    begin->fm->t1kc = 13; // both teams start with kills, as if the battle were well under way
    begin->fm->t2kc = 7;
    initController(begin);
    robotController = make<QMBattleRobotController>();
    sendReady();
    QMStatusDataCollector::instance().addStatusData(make<SetGuideData>());
}

void QMRobotBattle::quit() {
    // The mode controller may not exist yet if the battle is left early, hence the check.
    if (modeController) modeController->setIsBattleOver(true);
    RuntimeDataCollector::count(Code::ROBOT_BATTLE_OVER, QMGameEngine::s().innerSID + "." + QMGameEngine::getDay());
    QMBattle::quit();
}

} // namespace qm
