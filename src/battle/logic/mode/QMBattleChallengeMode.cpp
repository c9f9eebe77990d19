/*
 * Leads the local player through the rounds of a challenge with three timers: one counts down to a
 * round, one brings him back after death and one delays the results. Each step compares the dead
 * enemies with the number of enemies; once all are dead, either the countdown to the next round
 * begins or the server is asked to end the challenge. Its answer is kept until the results are
 * shown, and then the battle is left.
 */
#include "battle/logic/mode/QMBattleChallengeMode.h"

#include "battle/logic/battle/QMChallenge.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

using Hud = QMUIDataCollector;

static const Ref<ChallengeLevel>& level() { return QMChallenge::s().levelInfo; }
static QMBattleLocalNpcController& npcs() { return *QMBattle::getInstance()->localNpcController; }

QMBattleChallengeMode::QMBattleChallengeMode()
    : _endTimer(make<Timer>(5000, 1)), _rebornTimer(make<Timer>(5000, 1)), _roundTimer(make<Timer>(1000, 5)) {
    _endTimer->addEventListener(Timer::TIMER, bind(this, &QMBattleChallengeMode::completeChallenge));
    _rebornTimer->addEventListener(Timer::TIMER, bind(this, &QMBattleChallengeMode::localPlayerReborn));
    _roundTimer->addEventListener(Timer::TIMER, bind(this, &QMBattleChallengeMode::countDown));
    _roundTimer->addEventListener(Timer::TIMER_COMPLETE, bind(this, &QMBattleChallengeMode::startRound));
    // The level gives its times as text in seconds, so "90" becomes 90000 ms. The level must
    // therefore be chosen before this object is made.
    _roundTimeLeft = toInt32(toNumber(level()->times.at(2)) * 1000);
}
QMBattleChallengeMode::~QMBattleChallengeMode() = default;

void QMBattleChallengeMode::init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) {
    QMBattleMode::init(mode, data);
    Hud::show<ShowScoreBoardData>(QMBattle::getInstance()->playerController->localPlayer->team(),
                                  toText(mode->winTarget), RoomSetVO::modeNameId(mode->modeId));
}

void QMBattleChallengeMode::dispose() {
    QMBattleMode::dispose();
    // The timers call back into this object, so none may go on running once it is disposed of.
    for (const Ref<Timer>& timer : {_endTimer, _rebornTimer, _roundTimer}) timer->reset();
}

void QMBattleChallengeMode::updateScoreBoard() { Hud::show<UpdateScoreBoardData>(0, 0, _roundTimeLeft); }

// --- Rounds ------------------------------------------------------------------------------------------------------

void QMBattleChallengeMode::update(double deltaTime) {
    QMBattleMode::update(deltaTime);
    // This stays true in step after step until new enemies are there, so nextRound has to bear
    // being called again and again. Counts of 0 and 0 pass as well.
    if (npcs().enemyDied >= npcs().enemyNum()) nextRound();
}

void QMBattleChallengeMode::nextRound() {
    if (level()->isRoundExist(_round)) {
        // Without this check each step would restart the countdown, and it would never reach its
        // end.
        if (_roundTimer->running()) return;
        _roundTimer->reset();
        _roundTimer->start();
        Hud::show<VanishTextTipShowData>("shengcun_tishi1");
    } else if (!std::exchange(_endRequested, true)) {
        // The exchange returns the old value of the flag, so the request goes out once, however
        // many steps pass before the answer.
        QMNetDataCollector::instance().addNetData(make<ChlgEndData>());
    }
}

void QMBattleChallengeMode::countDown() {
    // With five repeats, a count of 1 shows 4 and a count of 5 shows 0.
    const int32_t left = _roundTimer->repeatCount() - _roundTimer->currentCount();
    Hud::show<VanishTextTipShowData>(toText(left), "", 1000, VanishTextTipShowData::PLAIN_TEXT);
}

void QMBattleChallengeMode::startRound() {
    // Players get full ammunition when they are reborn; for one who hasn't died, this is the only refill.
    QMBattle::getInstance()->playerController->localPlayer->restoreAmmo();
    // The enemies get the old value of _round, which then names the following round. With rounds 0
    // to 2, it is 3 after the last start, and nextRound finds no such round.
    npcs().initNpcs(level(), _round++);
    _roundTimer->reset();
}

// --- The local player --------------------------------------------------------------------------------------------

void QMBattleChallengeMode::handleLocalDeath(const std::string&, const std::string&, const std::string&, int32_t) {
    // The reset gives the full 5000 ms from this death, even if an earlier wait was still running.
    _rebornTimer->reset();
    _rebornTimer->start();
}

void QMBattleChallengeMode::localPlayerReborn() {
    QMBattle::getInstance()->playerController->localPlayer->reborn(QMChallenge::getInstance()->localReborn);
}

// --- The end -----------------------------------------------------------------------------------------------------

void QMBattleChallengeMode::handleChallengeEnd(const Ref<ChlgEndR>& data) {
    if (data->ib == 0) Hud::show<ShowChallengeRecordData>(level()->rd, data->tm);
    Hud::show<ShowEndAnimData>(data->win == 0 ? 1 : data->win == 1 ? 2 : 0);
    // Must be stored before the timer runs out, because completeChallenge reads it without a check
    // for null.
    _result = data;
    _endTimer->reset();
    _endTimer->start();
    // A player who died shortly before the end would otherwise be reborn while the end is being
    // shown.
    _rebornTimer->reset();
}

void QMBattleChallengeMode::completeChallenge() {
    Hud::show<ShowChallengeResultData>(level()->id, _result->win, _result->ib, _result->tm, _result->exp,
                                       _result->gold);
    // Leaving comes last, after the results have been handed to the display.
    QMBattle::getInstance()->quit();
}

} // namespace qm
