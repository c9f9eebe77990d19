/*
 * Runs a battle of timed rounds around two bomb sites. Setting up reads the sites from the map and
 * works out the time left in the current round; starting then marks both sites with a wave, so it
 * has to come later. Each step measures where the local player stands, passes that to the bomb,
 * advances it and sends its state to the display. The bomb itself belongs to the weapon controller
 * and is shared with it. The scores are totals sent by the server.
 */
#include "battle/logic/mode/QMBattleBombMode.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/effect/QMBattleC4WaveEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/MapConfig.h"
#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

static QMBattleBomb& bomb() { return *QMBattle::getInstance()->weaponController->bomb(); }

// --- Beginning and end -------------------------------------------------------------------------------------------

void QMBattleBombMode::init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) {
    QMBattleAdversarialMode::init(mode, data);
    _totalRoundTime = ROUND_TIME;
    // Someone who joins late gets only the rest of the round: 30000 ms after its beginning, 150000
    // - 30000 = 120000 ms are left.
    _roundTimeLeft = toInt32(ROUND_TIME - (QMGameEngine::getServerTime() - data->bgnT));
    findSites();
    _winCount1 = data->t1wn;
    _winCount2 = data->t2wn;
    QMUIDataCollector::show<AddBombWidgetData>();
}

/// Reads the map's bomb sites. On a map without them nobody can plant.
void QMBattleBombMode::findSites() {
    const Ref<MapConfig> map = RoomConfig::instance().maps.getValue(QMBattle::getInstance()->room->mode->map->key);
    // Two sites take six numbers, and a seventh may give the radius. With fewer than six the
    // radius stays NaN, and since every comparison with NaN is false, isIn finds nobody near a
    // site.
    if (!map || map->bombPoints().size() < 6) return;
    const std::vector<double>& points = map->bombPoints();
    siteA = {points[0], points[1], points[2]};
    siteB = {points[3], points[4], points[5]};
    // A list of exactly six numbers gets the usual radius of 500. A seventh number of 0 leaves the
    // radius NaN, so planting stays impossible.
    const double radius = points.size() > 6 ? points[6] : BOMB_AREA;
    if (radius != 0) _plantRadius = radius;
}

void QMBattleBombMode::start() {
    QMBattleAdversarialMode::start();
    const auto now = static_cast<double>(Clock::runtimeMs());
    QMBattleEffectController& effects = *QMBattle::getInstance()->effectController;
    effects.c4Wave()->active(siteA, {0, 0, 1}, now, "a");
    effects.c4Wave()->active(siteB, {0, 0, 1}, now, "b");
}

void QMBattleBombMode::handleBattleOver(const List<Ref<BattleResultVo>>& result) {
    QMUIDataCollector::show<ShowResultsData>(result, _winCount1, _winCount2);
}

// --- A step ------------------------------------------------------------------------------------------------------

void QMBattleBombMode::update(double deltaTime) {
    QMBattleAdversarialMode::update(deltaTime);
    QMBattleBomb& it = bomb();
    // Both flags are set before the bomb's own step, so that it works with the player's present
    // position. The display comes last and gets the state after that step.
    it.isInPlantArea = isIn(siteA, _plantRadius) || isIn(siteB, _plantRadius);
    it.isInRemoveArea = isIn({it.x(), it.y(), it.z()}, BOMB_REMOVE_DISTANCE);
    it.update(deltaTime);
    QMUIDataCollector::show<UpdateBombWidgetData>(deltaTime, it.state(), it.isHeldBySelf(), it.isInPlantArea,
                                                  it.isInRemoveArea);
}

bool QMBattleBombMode::isIn(const Vector3& center, double distance) const {
    // Without a model the player counts as outside. The limit itself is outside too: for a
    // distance of 500, 499.9 is in and 500 is not.
    const Ref<Node3D>& model = QMBattle::getInstance()->playerController->localPlayer->character()->model;
    return model && GeometryUtil::distance(center, model->position()) < distance;
}

void QMBattleBombMode::updateScoreBoard() {
    QMUIDataCollector::show<UpdateScoreBoardData>(_winCount1, _winCount2, _roundTimeLeft);
}

// --- Rounds ------------------------------------------------------------------------------------------------------

static void tellWinner(const std::string& winner) {
    // Any other value announces no winner, but the caller still takes over the scores.
    if (winner != "1" && winner != "2") return;
    constexpr int32_t LOST = 3, WON = 4;
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    const Ref<QMBattleLocalPlayer>& local = battle->playerController->localPlayer;
    const bool male = !local || !local->character() || local->character()->getRadioGender();
    // Team 2 is the one with the bomb. If "1" wins and the local player isn't on the bomb team,
    // both sides of the comparison are false, so he has won.
    const bool won = bomb().isBombTeam() == (winner == "2");
    QMUIDataCollector::show<VanishTextTipShow2Data>(won ? WON : LOST);
    QMBattleMessageRadioSound& radio = *battle->soundController->btlMsgRadio;
    won ? radio.playRoundEndWin(male) : radio.playRoundEndLose(male);
}

void QMBattleBombMode::handleRoundOver(const Ref<RoundOver>& data) {
    // The winner is told first, because that asks the bomb which team the local player is on, and
    // the bomb ends its round further down.
    tellWinner(data->wwin);
    _winCount1 = data->t1wn;
    _winCount2 = data->t2wn;
    updateScoreBoard();
    bomb().handleRoundOver();
    _endTip = false;
}

void QMBattleBombMode::handleReborn(const Ref<PlayerReborn>& reb) {
    QMBattleAdversarialMode::handleReborn(reb);
    // A rebirth counts as the beginning of a round, whoever is reborn, so the clock goes back to
    // the full 150000 ms.
    _roundTimeLeft = ROUND_TIME;
}

void QMBattleBombMode::handleLocalDeath(const std::string& killBy, const std::string& killByWeapon,
                                        const std::string& killType, int32_t liansha) {
    QMBattleAdversarialMode::handleLocalDeath(killBy, killByWeapon, killType, liansha);
    // The dead player stops planting or defusing.
    bomb().onMouseUp();
    // Both calls are made without asking what he was doing, so each has to cope with a player who
    // wasn't at the bomb.
    bomb().requestQuitRemove();
}

} // namespace qm
