/*
 * Keeps the score of a battle between two teams, names its best player and tells the interface
 * about both. A death updates the players' records, may count for a team, and ends in a new search
 * for the ace. With a server, the team totals arrive ready-made through `handlePlayerDie`; against
 * robots `handleKill` adds them up, and both ways meet in `showKills`. `init` has to come first,
 * because it sets the goal, the counts and the time that the rest compares. `_waitTime` is shared
 * too: once it isn't 0, a robot battle is decided and its score is frozen.
 */
#include "battle/logic/mode/QMBattleAdversarialMode.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/LanManager.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

static const QMBattlePlayerController& players() { return *QMBattle::getInstance()->playerController; }
static bool isRobotBattle() { return QMBattle::battleType() == QMBattle::BATTLE_ROBOT; }
static void show(const Ref<UIData>& data) { QMUIDataCollector::instance().addUIData(data); }
static QMBattleSystemEffectSound& cues() { return *QMBattle::getInstance()->soundController->btlSysEffectSound; }

// --- Beginning and end -------------------------------------------------------------------------------------------

void QMBattleAdversarialMode::init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) {
    QMBattleMode::init(mode, data);
    _totalRoundTime = toInt32(mode->totalTime * 1000.0);
    // A robot battle begins with the full time. Otherwise the time already played is taken off:
    // with a `totalTime` of 600, a player who joins 90 seconds after `bgnT` has 510000
    // milliseconds left.
    _roundTimeLeft =
        isRobotBattle() ? _totalRoundTime : toInt32(_totalRoundTime - (QMGameEngine::getServerTime() - data->bgnT));

    _winRule = mode->winRule;
    // Other rules leave the goal as it was. A goal of -1 is shown as an empty text on the score
    // board.
    if (_winRule == text("rule_kill") || _winRule == text("rule_round"))
        _winingGoal = static_cast<int32_t>(mode->winTarget);
    _team1KillCnt = data->t1kc;
    _team2KillCnt = data->t2kc;
    if (QMBattle::battleType() != QMBattle::BATTLE_TRAIN)
        show(make<ShowScoreBoardData>(players().localPlayer->team(), _winingGoal == -1 ? "" : toText(_winingGoal),
                                      RoomSetVO::weaponByModeId(mode->modeId)));
    _isBattleOver = false;
}

void QMBattleAdversarialMode::handleBattleOver(const List<Ref<BattleResultVo>>& result) {
    show(make<ShowResultsData>(result, _team1KillCnt, _team2KillCnt));
    _isBattleOver = true;
}

// --- A step ------------------------------------------------------------------------------------------------------

void QMBattleAdversarialMode::update(double deltaTime) {
    QMBattleMode::update(deltaTime);
    keepWeaponRule();
    if (isRobotBattle()) checkRobotBattleOver(deltaTime);
    tellLastMinute();

    // Summed before the early return below, so that the steps without a sync are counted too.
    _dtSum += deltaTime;
    // The old value is tested: after a sync the count is 1, so nine steps return here and the
    // tenth, which reads 10, goes on.
    if (_syncCount++ % 10 != 0) return;
    _syncCount = 1;
    QMStatusDataCollector::instance().addStatusData(make<ModeStatusData>(_curAceBId, _curGrayAceBIds));
    // Hands over the time of all steps since the last update and starts the sum again at 0.
    show(make<TacticsMapUpdateData>(std::exchange(_dtSum, 0)));
}

void QMBattleAdversarialMode::updateScoreBoard() {
    show(make<UpdateScoreBoardData>(_team1KillCnt, _team2KillCnt, _roundTimeLeft));
}

// Moves a living player from a forbidden weapon to the first allowed one, in the order of the
// slots from 1. If no slot holds an allowed weapon, nothing happens. This runs at each step, so
// the change is proposed again for as long as the forbidden weapon stays in hand.
void QMBattleAdversarialMode::keepWeaponRule() const {
    const Ref<QMBattleLocalCharacter>& character = players().localPlayer->localCharacter();
    if (character->hp <= 0 || !character->currentWeapon || isWeaponAllowed(character->currentWeapon->vo()->id)) return;
    for (int32_t slot = 1; slot <= QMBattleCharacter::PACKAGE_SLOT_NUM; ++slot)
        if (const Ref<QMBattleWeapon> weapon = character->getWeapon(slot); weapon && isWeaponAllowed(weapon->vo()->id))
            return character->proposeChangeWeapon(weapon->vo()->id);
}

/// Ends a battle against robots once it is won or its time is over: there is no server to do it.
void QMBattleAdversarialMode::checkRobotBattleOver(double deltaTime) {
    constexpr double endAnimation = 100;
    if (QMBattle::getInstance()->modeController->isBattleOver()) return;
    // A negative goal can't be reached, so such a battle ends by time alone.
    const bool isWon = _winingGoal >= 0 && std::max(_team1KillCnt, _team2KillCnt) >= _winingGoal;
    if (!isWon && _roundTimeLeft > 0) return;
    // `_waitTime` is 0 only until the first step after the decision has added its time, so the end
    // animation is requested once. `handleKill` reads the same value to ignore later kills.
    if (_waitTime == 0) {
        // The lead as the local player sees it: at 30 to 25, team 1 gets 5 and wins, while any
        // other team gets -5 and loses.
        const int32_t lead = (_team1KillCnt - _team2KillCnt) * (players().localPlayer->team() == 1 ? 1 : -1);
        show(make<ShowEndAnimData>(lead > 0   ? BattleResultVo::WIN
                                   : lead < 0 ? BattleResultVo::LOSE
                                              : BattleResultVo::TIE));
    }
    _waitTime += deltaTime;
    // Reported only after the wait, and again at each step until the mode controller says that the
    // battle is over.
    if (_waitTime > endAnimation) QMStatusDataCollector::instance().addStatusData(make<RobotBattleOverData>());
}

// `told` is the caller's own flag. It is set by the first call, and later calls with the same flag
// show and play nothing.
static void tell(bool& told, const std::string& tip) {
    if (std::exchange(told, true)) return;
    show(make<AddBattleEndTipData>(tip));
    cues().playEndTipSound();
}

void QMBattleAdversarialMode::tellLastMinute() {
    // With whole milliseconds this is true from 60999 down to 60000, which spans many steps.
    // `_endTip` makes one message of them.
    if (_roundTimeLeft / 1000 == 60) tell(_endTip, "ui.battle.Last1m");
}

// --- Kills -------------------------------------------------------------------------------------------------------

void QMBattleAdversarialMode::handlePlayerDie(const Ref<PlayerDie>& pd) { showKills(pd->s1, pd->s2); }

/// Counts the kills of a battle against robots, where no server does. Once the battle is decided, they change nothing.
void QMBattleAdversarialMode::handleKill(int32_t team) {
    // Each comparison adds 1 or 0, so a kill by team 1 turns 4 and 7 into 5 and 7. The new totals
    // go through `showKills` like those of a server.
    if (isRobotBattle() && _waitTime == 0) showKills(_team1KillCnt + (team == 1), _team2KillCnt + (team == 2));
}

// Takes totals, not increases: whatever was counted before is replaced.
void QMBattleAdversarialMode::showKills(int32_t team1, int32_t team2) {
    _team1KillCnt = team1;
    _team2KillCnt = team2;
    if (_winRule == text("rule_kill")) {
        // The counts stop at the goal, so with a goal of 50 a 51st kill still shows 50. They are
        // limited before the remaining kills are computed, which therefore never fall below 0.
        _team1KillCnt = std::min(_team1KillCnt, _winingGoal);
        _team2KillCnt = std::min(_team2KillCnt, _winingGoal);
        tellLastTen(_winingGoal - _team1KillCnt, 1);
        tellLastTen(_winingGoal - _team2KillCnt, 2);
    }
    updateScoreBoard();
}

// Speaks up at exactly 10 remaining kills, such as 40 of 50. The own team and the enemy have
// separate flags, so each can be announced once. A local player outside teams 1 and 2 hears
// neither.
void QMBattleAdversarialMode::tellLastTen(int32_t left, int32_t team) {
    const int32_t own = players().localPlayer->team();
    if (left != 10 || (own != 1 && own != 2)) return;
    if (own == team) tell(_lastTenS, "ui.battle.Last10pSelf");
    else tell(_lastTenE, "ui.battle.Last10pEnemy");
}

int32_t QMBattleAdversarialMode::sideOf(const IQMBattlePlayer& player) const { return player.team(); }

void QMBattleAdversarialMode::handleLocalDeath(const std::string& killBy, const std::string& killByWeapon,
                                               const std::string& killType, int32_t liansha) {
    // The death counts even if `killBy` belongs to nobody known. In that case no kill is credited,
    // and only the search for the ace follows.
    ++players().localPlayer->playerRecount()->totalDeadCnt;
    if (const auto killer = players().getNetPlayerByXid(killBy)) killedByOther(killer, killByWeapon, killType, liansha);
    else if (players().isLocalPlayerByXid(killBy)) killedByOneself(killByWeapon, killType);
    // Comes after the records have changed, because both kills and deaths decide who is the ace.
    checkAcePlayer();
}

/// Counts a robot's streak of kills. In battles with a server, the server counts the streaks.
static void countStreak(const Ref<QMBattleNetPlayer>& killer) {
    if (!isRobotBattle()) return;
    if (const auto robot = killer.as<QMBattleRobotPlayer>()) robot->setLiansha(robot->liansha() + 1);
}

// Credits the killer before anything is shown: first the killer's own record and streak, then the
// team through `handleKill`. That call has an effect only against robots; otherwise the team's
// total waits for `handlePlayerDie`.
void QMBattleAdversarialMode::killedByOther(const Ref<QMBattleNetPlayer>& killer, const std::string& killByWeapon,
                                            const std::string& killType, int32_t liansha) {
    const Ref<QMBattleLocalPlayer>& local = players().localPlayer;
    ++killer->playerRecount()->totalKillCnt;
    countStreak(killer);
    local->lastKillByWeapon = killByWeapon;
    local->lastKillByName = killer->name();
    handleKill(killer->team());
    QMBattle::getInstance()->effectController->killerBoard()->show(killer->xid());
    show(make<AppendKillTextData>(killer->name(), sideOf(*killer), local->name(), sideOf(*local), killByWeapon,
                                  killType, liansha));
    keepLastDamage(*local->playerRecount());
    show(make<ShowStatisticsData>(killByWeapon, killer->name(), killer->level()));
}

// Removes entries from the front until 7 are left, so a list of 9 loses its first two.
void QMBattleAdversarialMode::keepLastDamage(QMBattlePlayerRecord& record) {
    while (record.damageOrKillRec.size() > 7) record.damageOrKillRec.removeAt(0);
}

// Gives no kill to any player or team; the death has already been counted by `handleLocalDeath`. A
// suicide is shown without a kill type and without a weapon in the statistics.
void QMBattleAdversarialMode::killedByOneself(const std::string& killByWeapon, const std::string& killType) {
    const Ref<QMBattleLocalPlayer>& local = players().localPlayer;
    const bool suicide = killByWeapon == KillTypeConstants::TYPE_SUICIDE;
    show(make<AppendKillTextData>(local->name(), sideOf(*local), local->name(), sideOf(*local), killByWeapon,
                                  suicide ? "" : killType, 1));
    show(make<ShowStatisticsData>(suicide ? "" : killByWeapon, local->name(), local->level()));
}

// Tells four cases apart: killed by the local player, by oneself, by another net player, or with
// someone unknown. The last one changes no record and shows no text. The local player is looked
// for by a check of its own, since `getNetPlayerByXid` serves the others.
void QMBattleAdversarialMode::handleNetDeath(const std::string& killed, const std::string& killBy,
                                             const std::string& killByWeapon, const std::string& killType,
                                             int32_t liansha) {
    const Ref<QMBattleLocalPlayer>& local = players().localPlayer;
    const auto dead = players().getNetPlayerByXid(killed), killer = players().getNetPlayerByXid(killBy);
    // Reads `dead` without a check, so it may only be called in branches that have tested it.
    auto tellKill = [&](const IQMBattlePlayer& by, const std::string& type, int32_t streak) {
        show(make<AppendKillTextData>(by.name(), sideOf(by), dead->name(), sideOf(*dead), killByWeapon, type, streak));
    };
    if (dead && players().isLocalPlayerByXid(killBy)) {
        tellKill(*local, killType, liansha);
        ++local->playerRecount()->totalKillCnt;
        // Only robot battles count the streak here, as the server does it elsewhere.
        if (isRobotBattle()) local->setSuccessiveKill(local->successiveKill() + 1);
        handleKill(local->team());
    } else if (dead && killer == dead) {
        // Nobody earns a kill for this death. The case has to stand before the general one below,
        // which would credit the player with killing himself.
        if (killByWeapon == KillTypeConstants::TYPE_SUICIDE) tellKill(*dead, "", 1);
        else tellKill(*dead, killType, liansha);
    } else if (dead && killer) {
        ++killer->playerRecount()->totalKillCnt;
        countStreak(killer);
        handleKill(killer->team());
        tellKill(*killer, killType, liansha);
    }
    checkAcePlayer();
}

// --- The ace -----------------------------------------------------------------------------------------------------

/// The ace has the most kills, and of several such players the fewest deaths. In a tie the present ace stays.
void QMBattleAdversarialMode::checkAcePlayer() {
    const Ref<QMBattleLocalPlayer>& local = players().localPlayer;
    auto isLocalAce = [&] { return _curAceBId == local->bid(); };
    const bool wasAce = isLocalAce();
    // Without a present ace the bar is 0 kills and 0 deaths. A challenger needs at least one kill
    // to pass it, so nobody becomes the ace before the first kill.
    int32_t kills = 0, deaths = 0;
    auto lead = [&](const IQMBattlePlayer& player) {
        kills = player.playerRecount()->totalKillCnt;
        deaths = player.playerRecount()->totalDeadCnt;
        _curAceBId = player.bid();
    };
    auto challenge = [&](const IQMBattlePlayer& player) {
        const QMBattlePlayerRecord& record = *player.playerRecount();
        // Strictly better is required. Against 8 kills and 3 deaths, 8 and 2 takes the lead, but 8
        // and 3 doesn't.
        if (record.totalKillCnt > kills || (record.totalKillCnt == kills && record.totalDeadCnt < deaths)) lead(player);
    };

    // The present ace sets the bar before anyone challenges it; this is what lets the ace keep the
    // title in a tie.
    if (wasAce) lead(*local);
    else if (const auto ace = players().getNetPlayerByBid(_curAceBId)) lead(*ace); // null if the ace has left
    for (const auto& [xid, player] : players().netPlayers)
        if (player->bid() != _curAceBId) challenge(*player);
    // The local player comes last, so a net player who has just taken the lead keeps it in a tie
    // with the local one.
    if (!isLocalAce()) challenge(*local);

    const bool isAce = isLocalAce();
    // The sound marks the moment of becoming the ace, not each later check that confirms it.
    if (isAce && !wasAce) cues().playAceGoldSound();
    // Needs the final ace: `kills` now holds that player's count, and the list leaves out
    // `_curAceBId`.
    const bool isGray = rebuildGrayAces(kills);
    show(make<ShowAceData>(isAce, isGray && !isAce));
}

/// Lists all players with almost as many kills as the ace, and returns whether the local player is among them.
bool QMBattleAdversarialMode::rebuildGrayAces(int32_t bestKills) {
    const std::string local = players().localPlayer->bid();
    // Has to be read before the list is replaced, or each rebuild would look like a new entry and
    // play the sound again.
    const bool wasGray = _curGrayAceBIds.contains(local);
    _curGrayAceBIds = List<std::string>::of();
    auto test = [&](const IQMBattlePlayer& player) {
        const std::string bid = player.bid();
        // With 10 kills for the ace the limit is 8.5, so 9 are enough and 8 are not. With 0 the
        // comparison fails for everyone without kills, and the list stays empty at the start.
        if (bid != _curAceBId && player.playerRecount()->totalKillCnt > 0.85 * bestKills) _curGrayAceBIds.push(bid);
    };
    for (const auto& [xid, player] : players().netPlayers) test(*player);
    test(*players().localPlayer);

    const bool isGray = _curGrayAceBIds.contains(local);
    if (isGray && !wasGray) cues().playAceGraySound();
    return isGray;
}

} // namespace qm
