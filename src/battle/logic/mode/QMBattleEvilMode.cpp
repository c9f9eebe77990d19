/*
 * Runs rounds in which a player's side depends on whether his character is infected, not on a
 * fixed team. Messages about rounds set the clock and the scores, while a change of type can open
 * a choice of roles for the local player. That choice is open as long as _chooseTime is above 0:
 * each step counts it down, a number key picks a role and sends it to the server, and the start or
 * end of a round closes it. It also limits positions on certain maps and tells humans about
 * supplies.
 */
#include "battle/logic/mode/QMBattleEvilMode.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "config/MapConfig.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Evil.h"

#include <array>

namespace qm {

using Hud = QMUIDataCollector;

void QMBattleEvilMode::init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) {
    QMBattleAdversarialMode::init(mode, data);
    _totalRoundTime = ROUND_TIME;
    // Someone who joins 20000 ms after the round began gets ROUND_TIME less 20000, not a full
    // round.
    _roundTimeLeft = toInt32(ROUND_TIME - (QMGameEngine::getServerTime() - data->bgnT));
    _winCount1 = data->t1wn;
    _winCount2 = data->t2wn;
}

void QMBattleEvilMode::update(double deltaTime) {
    QMBattleAdversarialMode::update(deltaTime);
    // With no choice open there is nothing to count. This also makes the choice run out just once,
    // as hideChooseRole sets the time to 0.
    if (_chooseTime <= 0) return;
    _chooseTime -= QMBattle::deltaMilisecondFloat(deltaTime);
    if (_chooseTime <= 0) hideChooseRole();
}

void QMBattleEvilMode::updateScoreBoard() { Hud::show<UpdateScoreBoardData>(_winCount1, _winCount2, _roundTimeLeft); }

/// The maps made for infection battles have special bounds; on all others the usual bounds apply.
bool QMBattleEvilMode::isAvailablePosition(const Vector3& position) const {
    struct Ground {
        int32_t map;
        std::array<Vector3, 4> area;
        double lowest, highest;
    };
    // Each area is given by its corners, and the heights are limits that are themselves outside.
    // On map 14 a z of -1000 is allowed and 0 is not; on map 16 a z of 2000 is allowed and 2100 is
    // not.
    static constexpr Ground grounds[] = {
        {14, {{{-4540, -5040}, {-4540, 4580}, {5285, 4580}, {5285, -5040}}}, -2000, -625},
        {16, {{{3820, 4220}, {-4360, 4220}, {-4360, -3885}, {3820, -3885}}}, -600, 2100},
    };
    const int32_t map = QMBattle::getInstance()->room->mode->map->id;
    for (const Ground& ground : grounds)
        if (ground.map == map)
            return GeometryUtil::isInPolygon(position, ground.area) && position.z > ground.lowest &&
                   position.z < ground.highest;
    return QMBattleAdversarialMode::isAvailablePosition(position);
}

// --- Sides -------------------------------------------------------------------------------------------------------

int32_t QMBattleEvilMode::sideOf(const IQMBattlePlayer& player) const {
    // A player without a character counts as side 1. The answer changes as soon as his character
    // is infected, so it shouldn't be stored.
    const Ref<QMBattleCharacter> character = player.character();
    return character && character->isEvil() ? 2 : 1;
}

bool QMBattleEvilMode::isPartnership(const Ref<IQMBattlePlayer>& local, const Ref<IQMBattlePlayer>& net) const {
    // Whoever can't be judged counts as a comrade: a missing player, one without a character, or
    // the local player compared with himself. Only two different players with characters are
    // compared by side.
    if (!local || !net || local->bid() == net->bid() || !local->character() || !net->character()) return true;
    return sideOf(*local) == sideOf(*net);
}

// --- Rounds ------------------------------------------------------------------------------------------------------

void QMBattleEvilMode::handleEvilRoundStart(const Ref<EvilRoundStart>&) {
    _totalRoundTime = _roundTimeLeft = ROUND_TIME;
    Hud::show<UpdateLevelData>(1);
    Hud::show<EvilCountDown2Data>();
    // A choice still open from before would otherwise go on accepting keys in the new round.
    hideChooseRole();
}

void QMBattleEvilMode::handleEvilRoundOver(const Ref<EvilRoundOver>& data) {
    // The winner's number also selects the message. With any other number no message appears, but
    // the scores are still taken over.
    if (data->wwin == 1 || data->wwin == 2) Hud::show<VanishTextTipShow2Data>(data->wwin);
    // The order matches sideOf: the first count belongs to side 1 and the second to side 2, the
    // infected.
    _winCount1 = data->hwn;
    _winCount2 = data->ewn;
    updateScoreBoard();
    hideChooseRole();
    _endTip = false;
}

// --- Roles -------------------------------------------------------------------------------------------------------

/// Lets the local player choose a role when he has just been infected, but not if he has become a mother (a special
/// kind of infected).
void QMBattleEvilMode::handleChangeType(const Ref<ChangeType>& chg) {
    QMBattleAdversarialMode::handleChangeType(chg);
    // For other players the inherited handling is all that happens, so their changes don't touch
    // an open choice.
    if (!QMBattle::getInstance()->playerController->isLocalPlayerByBid(chg->bid)) return;
    constexpr int32_t infected = 2;
    // The constant is in seconds and the countdown in milliseconds. Any other type sets 0, which
    // makes handleInput ignore the number keys.
    _chooseTime = chg->type == infected ? CHANGE_TYPE_TIME * 1000 : 0;
    if (chg->type == infected) Hud::show<ChangeTypeData>(chg, CHANGE_TYPE_TIME);
    // Set whenever _chooseTime is, so handleInput can use it without a check for null while the
    // time is above 0.
    _choice = chg;
}

void QMBattleEvilMode::hideChooseRole() {
    // This is what stops the keys from choosing; the message below only concerns the display.
    _chooseTime = 0;
    Hud::show<HideChooseRoleData>();
}

bool QMBattleEvilMode::handleInput(const std::string& keyCode, bool pushDown) {
    // The inherited handling sees every key, pressed or released, but its answer isn't used. The
    // result is true only if the key chose a role.
    QMBattleAdversarialMode::handleInput(keyCode, pushDown);
    if (_chooseTime <= 0 || !pushDown) return false;
    // The key arrives as the decimal text of its code: "51" gives 51 - 48 = 3, which is the third
    // role, at index 2. The check below keeps out other keys and numbers beyond the list.
    const int32_t number = toInt32(keyCode) - '0';
    if (number < 1 || number > 9 || number > _choice->sks.size()) return false;
    const CharacterRole& role = *_choice->sks.at(number - 1);
    if (role.ia <= 0) return false;
    QMNetDataCollector::instance().addNetData(make<ChooseRoleData>(role.r, _choice->type));
    // Closing at once keeps a second key press from sending another choice.
    hideChooseRole();
    return true;
}

// --- Supplies ----------------------------------------------------------------------------------------------------

void QMBattleEvilMode::tellOfBoxes(const BattleBoxSync& bs, const char* tip) {
    // The infected get no tip, nor does anybody when the list of boxes is empty. The text is
    // passed in so that derived modes can use their own.
    const Ref<QMBattleLocalPlayer>& local = QMBattle::getInstance()->playerController->localPlayer;
    if (local->characterType() == CharacterConstants::TYPE_HUMAN && !bs.boxes.empty())
        Hud::show<VanishTextTipShowData>(tip);
}
void QMBattleEvilMode::handleBoxSync(const Ref<BattleBoxSync>& bs) { tellOfBoxes(*bs, "shenghua_human_tishi"); }
void QMBattleEvilMode::handleWeaponAmmoFull(const Ref<WeaponAmmoFull>&) {
    Hud::show<VanishTextTipShowData>("shenghua_human_tish3");
}

} // namespace qm
