/*
 * Picks the mode object that fits the room, drives it during the battle and turns the server's
 * final message into results. `init` searches two tables, makes the mode and starts it; steps and
 * deaths are then passed on to it. `handleBattleOver` stops the updates, collects the results and,
 * mostly after a timer, hands them to the mode and quits the battle. The functions for results use
 * none of the controller's fields, as they also have to work without a controller, and so they
 * check for missing players and sound.
 */
#include "battle/logic/controller/QMBattleModeController.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattleBianyiMode.h"
#include "battle/logic/mode/QMBattleBombMode.h"
#include "battle/logic/mode/QMBattleChallengeMode.h"
#include "battle/logic/mode/QMBattleGrenadeMode.h"
#include "battle/logic/mode/QMBattleMeleeMode.h"
#include "battle/logic/mode/QMBattlePersonalMode.h"
#include "battle/logic/mode/QMBattlePistolMode.h"
#include "battle/logic/mode/QMBattleSniperMode.h"
#include "battle/logic/mode/QMBattleSurvivalMode.h"
#include "battle/logic/mode/QMBattleTrainMode.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleMessageRadioSound.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/ZServerConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Pve.h"

namespace qm {

QMBattleModeController::QMBattleModeController() = default;
QMBattleModeController::~QMBattleModeController() = default;

Ref<RoomSetVO> QMBattleModeController::getMode() const { return _room->mode; }

// --- The choice of the mode --------------------------------------------------------------------------------------

namespace {

// Which message opens the battle: `standard` is the same for both sides, while `team` and `bomb`
// have one for each side.
enum class Radio { standard, team, bomb };

// Holds a function instead of a mode, so that the tables can be constants and a mode is made only
// once it is chosen.
struct Choice {
    std::string_view key; // a `modeName` in the table `byName`, a `modeNameId` in the table `byKey`
    Ref<QMBattleMode> (*make)();
    Radio start;
};

// Gives the makers of all modes one signature, whatever class they make, so that their addresses
// fit `Choice::make`.
template <class Mode>
Ref<QMBattleMode> newMode() {
    return make<Mode>();
}

constexpr Choice byName[] = {
    {"TrainMode", newMode<QMBattleTrainMode>, Radio::standard},
    {"Challenge", newMode<QMBattleChallengeMode>, Radio::standard},
};
// Several keys may share a class: the three that begin with `gerenjingji` all make a
// `QMBattlePersonalMode`. Keys are compared whole, so a key that begins with another one needn't
// come before it.
constexpr Choice byKey[] = {
    {"duikang", newMode<QMBattleAdversarialMode>, Radio::team},
    {"daozhan", newMode<QMBattleMeleeMode>, Radio::team},
    {"baopo", newMode<QMBattleBombMode>, Radio::bomb},
    {"juzhan", newMode<QMBattleSniperMode>, Radio::team},
    {"leizhan", newMode<QMBattleGrenadeMode>, Radio::team},
    {"shengcun", newMode<QMBattleSurvivalMode>, Radio::team},
    {"shouqiangzhan", newMode<QMBattlePistolMode>, Radio::team},
    {"shenghua", newMode<QMBattleEvilMode>, Radio::team},
    {"gerenjingji_juji", newMode<QMBattlePersonalMode>, Radio::team},
    {"gerenjingji_shouqiang", newMode<QMBattlePersonalMode>, Radio::team},
    {"gerenjingji", newMode<QMBattlePersonalMode>, Radio::team},
    {"shuangrenzhan", newMode<QMBattleAdversarialMode>, Radio::team},
    {"shuangrenzhan_shouqiang", newMode<QMBattlePistolMode>, Radio::team},
    {"shuangrenzhan_dao", newMode<QMBattleMeleeMode>, Radio::team},
    {"evilVariability", newMode<QMBattleBianyiMode>, Radio::team},
};

// The name decides first and the id only if no name matches, so a room named `Challenge` gets the
// challenge mode whatever its `modeId` is. A new mode needs a row in one of the tables, or the
// battle's start ends in the error below.
const Choice& choose(const RoomSetVO& room) {
    for (const Choice& choice : byName)
        if (choice.key == room.modeName()) return choice;
    const std::string key = RoomSetVO::modeNameId(room.modeId);
    for (const Choice& choice : byKey)
        if (choice.key == key) return choice;
    throw Error("battle mode error");
}

void playStart(Radio message) {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    const Ref<QMBattleLocalPlayer>& local = battle->playerController->localPlayer;
    QMBattleMessageRadioSound& radio = *battle->soundController->btlMsgRadio;
    // The local player and his character must exist by now, as neither is checked. Team 1 hears
    // the CT messages, each other team the T ones.
    const bool male = local->character()->getRadioGender(), ct = local->team() == 1;
    switch (message) {
    case Radio::standard: return radio.playStageStartDefault(male);
    case Radio::team: return ct ? radio.playStageStartAdvCT(male) : radio.playStageStartAdvT(male);
    case Radio::bomb: return ct ? radio.playStageStartBombCT(male) : radio.playStageStartBombT(male);
    }
}

} // namespace

void QMBattleModeController::init(const Ref<RoomVO>& room, const Ref<BattleModeData>& data) {
    _room = room;
    // Throws for an unknown mode, before `mode` is touched.
    const Choice& choice = choose(*room->mode);
    // The member is set before the mode's own `init` runs, so code called from there already finds
    // the mode in this controller.
    mode = choice.make();
    playStart(choice.start);
    mode->init(room->mode, data);
}

// --- The battle's course -----------------------------------------------------------------------------------------

void QMBattleModeController::update(double deltaTime) {
    if (!_isBattleOver && mode) mode->update(deltaTime);
}

void QMBattleModeController::setIsBattleOver(bool over) {
    _isBattleOver = over;
    // Calls the mode directly, because `update` above does nothing once the battle is over. A step
    // of 0 lets the mode react without time passing.
    if (over && mode) mode->update(0);
}

void QMBattleModeController::handlePlayerDie(const Ref<PlayerDie>& pd) {
    if (mode) mode->handlePlayerDie(pd);
}

// Results carry the battle id as text, so the local player's number is converted before comparing.
static bool isLocal(const BattleResultVo& result) { return result.bid == toText(QMGameEngine::s().chaPlayer->bID); }

/// Shows the results after the end's animation, or at once if the local player is the only one left.
void QMBattleModeController::handleBattleOver(const Ref<BattleOver>& data) {
    constexpr double endAnimation = 8000;
    debugLine("-------battle is over!-------");
    QMStatusDataCollector::instance().addStatusData(make<BattleQuitWithoutWinLooseData>());
    // Set directly and not through `setIsBattleOver`, so the mode gets no last update here.
    _isBattleOver = true;
    // This also starts the end's animation and radio message, so it must run once for each end of
    // a battle.
    resultArr = checkResult(data);
    // `checkResult` adds the local player if the server left him out, so an empty list from the
    // server also ends here, without the wait.
    if (resultArr.size() == 1 && isLocal(*resultArr.at(0))) return sendFinalResultAndBattleOver();
    // Fires once. If `dispose` comes first, it stops the timer, and the results are then not
    // handed over.
    _finalEndTimer = make<Timer>(endAnimation, 1);
    _finalEndTimer->addEventListener(Timer::TIMER, bind(this, &QMBattleModeController::sendFinalResultAndBattleOver));
    _finalEndTimer->start();
}

void QMBattleModeController::sendFinalResultAndBattleOver() {
    dropTimer();
    // The mode gets the results before the battle quits, while it is still in place.
    if (mode) mode->handleBattleOver(resultArr);
    QMBattle::getInstance()->quit();
}

void QMBattleModeController::dropTimer() {
    // The member is emptied before the reset, so a second call finds null and does nothing. Both
    // the normal end and `dispose` can therefore call this.
    if (const auto timer = std::exchange(_finalEndTimer, nullptr)) timer->reset();
}

void QMBattleModeController::dispose() {
    dropTimer();
    _room = nullptr;
    // The member is null while the old mode disposes of itself, so an update or a death reported
    // meanwhile is ignored. `resultArr` is kept and can still be read afterwards.
    if (const auto old = std::exchange(mode, nullptr)) old->dispose();
}

// --- Results -----------------------------------------------------------------------------------------------------

namespace {

Ref<LadderResultVO> ladderResultOf(const LadderResult& r) {
    auto result = make<LadderResultVO>();
    result->deltaLadderScore = r.gaiS;
    result->preLadderScore = r.preS;
    result->rank = r.rank;
    result->userId = r.ac;
    result->maxLadderScore = r.maxS;
    return result;
}

Ref<BattleResultVo> resultOf(const PlayerBattleResult& r) {
    auto result = make<BattleResultVo>();
    result->bid = toText(r.bid);
    result->selfName = r.nm;
    result->team = r.tm;
    result->top = r.top;
    result->killCount = r.kcnt, result->deathCount = r.dcnt;
    result->daosha = r.ds, result->baotou = r.bt, result->zhadan = r.ls;
    result->anfangC4 = r.sc4, result->chaichuC4 = r.rc4, result->yinbaoC4 = r.bc4;
    result->youxiaoshuchu = r.yxsc, result->zuidaliansha = r.zdls;
    result->exp = r.exp, result->expAdd = r.expA, result->expAddType = r.expAT, result->totalExp = r.totalExp;
    result->vipexp = r.vipexp, result->cardexp = r.cardexp, result->vipyxb = r.vipyxb;
    result->gold = r.yxb;
    result->levelUp = r.lvup;
    result->vipQuality = r.vipQuality, result->vipLevel = r.vipLevel;
    result->teamname = r.teamname;
    // The last three parts are optional in the message. Where one is null, the fields that it
    // would fill keep their defaults.
    if (r.prt) result->score = r.prt->score, result->boxType = r.prt->bxTp;
    if (r.lrt) result->ladderResult = ladderResultOf(*r.lrt);
    if (r.crt) result->raceResult = make<CmpRt>(*r.crt);
    return result;
}

/// The local player's result when the server has sent none.
Ref<BattleResultVo> emptyResult() {
    auto result = make<BattleResultVo>();
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    result->bid = toText(player->bID);
    result->selfName = make<PlayerName>();
    result->selfName->n = player->name;
    result->selfName->sid = ZServerConfig::stateServerId();
    // The battle may have no player data yet; the team then keeps its default.
    if (players && players->localPlayerVO) result->team = players->localPlayerVO->team;
    return result;
}

// A winner that is neither this team nor its counterpart means a tie.
int32_t flagByTeam(int32_t team, int32_t winner) {
    if (team == winner) return BattleResultVo::WIN;
    return PlayerBattleVO::counterTeam(team) == winner ? BattleResultVo::LOSE : BattleResultVo::TIE;
}

// Depends on the winner alone, so everybody gets the same flag.
int32_t survivalFlag(int32_t winner) {
    return winner == BattleOver::HUMAN ? BattleResultVo::WIN : BattleResultVo::LOSE;
}

void playResult(int32_t flag) {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    QMUIDataCollector::instance().addUIData(make<ShowEndAnimData>(flag));
    // The animation is shown in each case, but bomb battles get no radio message from here, nor
    // does a battle without sound.
    if (QMBattle::battleType() == QMBattle::BATTLE_BOMB || !battle->soundController) return;
    const Ref<QMBattleMessageRadioSound>& radio = battle->soundController->btlMsgRadio;
    if (!radio) return;
    const Ref<QMBattlePlayerController>& players = battle->playerController;
    const auto character = players && players->localPlayer ? players->localPlayer->character() : nullptr;
    // Without a character the male voice is used, so a battle that ends early still has its
    // message.
    const bool male = !character || character->getRadioGender();
    if (flag == BattleResultVo::WIN) radio->playRoundEndWin(male);
    else if (flag == BattleResultVo::LOSE) radio->playRoundEndLose(male);
    else radio->playRoundEndDraw(male);
}

} // namespace

List<Ref<BattleResultVo>> QMBattleModeController::checkResult(const Ref<BattleOver>& data) {
    debugLine("-----collecting battle result-----");
    const int32_t winner = toInt32(data->wwin), type = QMBattle::battleType();
    auto results = List<Ref<BattleResultVo>>::of();
    // The ace, the MVP and the last shot belong to the whole battle; each result gets a copy of
    // them.
    auto add = [&](const Ref<BattleResultVo>& result) {
        result->ace = data->ace, result->mvp = data->mvp, result->lastShot = data->lastk;
        results.push(result);
    };

    // Below each possible count, so that a first result with 0 kills already raises it.
    int32_t topKills = -1;
    bool localListed = false;
    for (const Ref<PlayerBattleResult>& one : data->pbrs.items()) {
        const Ref<BattleResultVo> result = resultOf(*one);
        topKills = std::max(topKills, result->killCount);
        // Survival goes by the side that won, `BATTLE_EVIL` counts as won for everybody listed,
        // and the rest compare teams.
        result->resultFlag = type == QMBattle::BATTLE_SURVIVAL ? survivalFlag(winner)
                             : type == QMBattle::BATTLE_EVIL   ? BattleResultVo::WIN
                                                               : flagByTeam(result->team, winner);
        if (isLocal(*result)) {
            localListed = true;
            if (RoomSetVO::isPersonal(type))
                result->resultFlag = result->killCount == topKills ? BattleResultVo::WIN : BattleResultVo::LOSE;
            playResult(result->resultFlag);
        }
        add(result);
    }
    // The caller relies on finding the local player among the results, so one is made up for him
    // and put last. In personal modes it counts as lost, as there are no kills to compare.
    if (!localListed) {
        const Ref<BattleResultVo> result = emptyResult();
        result->resultFlag = type == QMBattle::BATTLE_SURVIVAL ? survivalFlag(winner)
                             : RoomSetVO::isPersonal(type)     ? BattleResultVo::LOSE
                                                               : flagByTeam(result->team, winner);
        playResult(result->resultFlag);
        add(result);
    }
    return results;
}

} // namespace qm
