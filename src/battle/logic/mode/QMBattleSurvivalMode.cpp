/*
 * Runs the client's side of battles fought in rounds against monsters. Round numbers come in with
 * server messages, while the local player's distance to three supply points decides which tips
 * appear and what the E key does. Supplies and upgrades are only requested here, through
 * QMNetDataCollector. The count of lives ties buying, death and rebirth together: a successful
 * purchase adds one, a rebirth uses one, and a death with none left opens the offer to buy.
 */
#include "battle/logic/mode/QMBattleSurvivalMode.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/ability/characterAbility/QMBattlePveAbility.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/effect/QMBattleNameplate.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Pve.h"

#include <array>

namespace qm {

using Hud = QMUIDataCollector;

static QMBattlePlayerController& players() { return *QMBattle::getInstance()->playerController; }
static double distanceTo(const Vector3& place) {
    const Ref<Node3D>& model = players().localPlayer->character()->model;
    // Without a body the distance is infinite, so no supply point is in reach and update closes
    // the upgrade view.
    return model ? GeometryUtil::distance(model->position(), place) : INFINITY;
}

QMBattleSurvivalMode::QMBattleSurvivalMode() = default;
QMBattleSurvivalMode::~QMBattleSurvivalMode() = default;

void QMBattleSurvivalMode::init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) {
    // Starts the round clock, which the base update reads.
    QMBattleMode::init(mode, data);
    Hud::show<ShowScoreBoardData>(players().localPlayer->team(), toText(mode->winTarget),
                                  RoomSetVO::modeNameId(mode->modeId));
    Hud::show<UpdateSurvivalScoreData>(_round);
    // The markers stand a little beside their supply points, by 20 or 50 units along y. Distances
    // are measured to the points themselves, not to the markers.
    addMarker("hpSupply", POSITION_HP_SUPPLY.x, POSITION_HP_SUPPLY.y + 20);
    addMarker("weaponSupply", POSITION_WEAPON_SUPPLY.x, POSITION_WEAPON_SUPPLY.y - 50);
    addMarker("levelSupply", POSITION_LEVEL_SUPPLY.x, POSITION_LEVEL_SUPPLY.y - 50);
}

void QMBattleSurvivalMode::addMarker(const std::string& picture, double x, double y) {
    auto marker = make<QMBattleNameplate>();
    marker->spriteWidth = marker->spriteHeight = 64;
    marker->offset.z = 250;
    marker->init();
    marker->setMaterial(picture);
    marker->setX(x), marker->setY(y), marker->setZ(0);
    _markers.push_back(marker);
}

// --- Where the local player is -----------------------------------------------------------------------------------

bool QMBattleSurvivalMode::isAvailablePosition(const Vector3& position) const {
    // The corners run around the rectangle in order, as a polygon test needs; swapping two
    // neighbours would make the edges cross. The area spans x from -1550 to 1550 and y from -750
    // to 750.
    static constexpr std::array<Vector3, 4> MOVE_AREA{{{-1550, -750}, {-1550, 750}, {1550, 750}, {1550, -750}}};
    // The map's own bounds still apply. The base class calls this check in every update, so a
    // player who leaves the area or rises above z = 200 is put back.
    return QMBattleMode::isAvailablePosition(position) && GeometryUtil::isInPolygon(position, MOVE_AREA) &&
           position.z <= 200;
}

void QMBattleSurvivalMode::update(double deltaTime) {
    QMBattleMode::update(deltaTime);
    const auto tip = [](const char* key) { Hud::show<VanishTextTipShowData>(key, "", 500); };
    // At most one tip is shown per update; where supply points overlap, health goes before weapons
    // and weapons before upgrades. useSupply tests in the same order, so tip and key agree.
    if (distanceTo(POSITION_HP_SUPPLY) < SUPPLY_DISTANCE) tip("shengcun_tishi2");
    else if (distanceTo(POSITION_WEAPON_SUPPLY) < SUPPLY_DISTANCE) tip("shengcun_tishi3");
    else if (distanceTo(POSITION_LEVEL_SUPPLY) < SUPPLY_DISTANCE) tip("shengcun_tishi4");
    // Walking away closes the upgrade view without a key press. The record is sent in each update
    // spent out of reach, whether the view is open or not.
    if (distanceTo(POSITION_LEVEL_SUPPLY) > SUPPLY_DISTANCE) closeUpgrades();
}

// --- Rounds ------------------------------------------------------------------------------------------------------

void QMBattleSurvivalMode::handlePveRoundStart(const Ref<PveRoundStart>& data) {
    // Stored first, because both records below show the new number.
    _round = data->rdNo;
    QMBattle::getInstance()->soundController->btlSysEffectSound->playPveRoundStart();
    Hud::show<VanishTextTipShowData>("shengcun_tishi6", toText(_round));
    Hud::show<UpdateSurvivalScoreData>(_round);
}
void QMBattleSurvivalMode::handlePveRoundOver(const Ref<PveRoundOver>&) {
    Hud::show<VanishTextTipShowData>("shengcun_tishi5", toText(_round));
}
// Only updates the number, without showing it; the tip at the end of the round then uses it.
void QMBattleSurvivalMode::handlePveMonsterState(const Ref<PveMonsterState>& data) { _round = data->rdNo; }

// --- Lives -------------------------------------------------------------------------------------------------------

void QMBattleSurvivalMode::showRebornDialogue(bool show) {
    if (show) Hud::show<ShowRebornTipData>();
    else Hud::show<DisposeRebornTipData>();
}

void QMBattleSurvivalMode::showLifeOffer(bool show) {
    // Remembered so that handleInput knows whether the space key may bring the dialogue back.
    _offersLife = show;
    if (show) Hud::show<TopTextTipShowData>("shengcun_tishi7");
    else Hud::show<TopTextTipCloseData>();
}

void QMBattleSurvivalMode::handleReborn(const Ref<PlayerReborn>& reb) {
    QMBattleMode::handleReborn(reb);
    // The base class handles the camera; the dialogue, chat and lives below concern the local
    // player alone.
    if (!players().isLocalPlayerByBid(reb->bid)) return;
    Hud::show<BattleUIData>(BattleUIData::CMD_CHATCLOSE);
    showRebornDialogue(false);
    showLifeOffer(false);
    // A life bought while dead raises the count from 0 to 1, and this rebirth takes it back to 0.
    // The test keeps the count from going below 0.
    if (_lifes > 0) --_lifes; // without a life, the player comes back with the next round
}

void QMBattleSurvivalMode::handleLocalDeath(const std::string&, const std::string&, const std::string&, int32_t) {
    // With a life in hand there is nothing to offer, so the dialogue and the chat stay closed.
    if (_lifes != 0) return;
    Hud::show<BattleUIData>(BattleUIData::CMD_CHATOPEN);
    showRebornDialogue(true);
    showLifeOffer(true);
}

void QMBattleSurvivalMode::handleBuyItemReply(const Ref<PveBuyItemRe>& data) {
    // The reply carries the buyer's bid; purchases by others must not touch this player's money or
    // lives.
    if (!players().isLocalPlayerByBid(data->bid)) return;
    const auto tip = [](const char* key) { Hud::show<VanishTextTipShowData>(key); };
    if (data->rt == PveBuyItemRe::VD_NOT_ENOUGH) return tip("shengcun_respawnfail");
    if (data->rt == PveBuyItemRe::NOT_FIRST_BUY) return tip("shengcun_respawnnore");
    // Any other failure ends here without a tip, and so does a successful purchase of something
    // other than a life.
    if (data->rt != PveBuyItemRe::SUCCEED || data->type != PveBuyItem::LIFE) return;
    tip("shengcun_tishi8");
    // A reference, so the subtraction changes the player's own record, and the status message
    // below carries the new amount.
    double& money = QMGameEngine::s().chaPlayer->realMoney;
    money -= PveBuyItem::LIFE_RMB_COST;
    QMStatusDataCollector::instance().addStatusData(make<UpdateRealMoneyData>(money));
    ++_lifes;
}

// --- Supplies ----------------------------------------------------------------------------------------------------

static void request(int32_t kind, int32_t ability = 0) {
    // The ability matters only for upgrades; ammo and health requests leave it at 0.
    QMNetDataCollector::instance().addNetData(make<PveSupplyData>(kind, ability));
}
void QMBattleSurvivalMode::restoreAmmo() { request(PveSupply::SUPPLY_AMMO); }
void QMBattleSurvivalMode::restoreHp() { request(PveSupply::SUPPLY_HP); }

void QMBattleSurvivalMode::closeUpgrades() {
    _showsUpgrades = false;
    Hud::show<DisposeLevelUpViewData>();
}

// Health and ammo go first, so near those points E never opens the upgrade view. Elsewhere E works
// as a switch: an open view is closed before the distance is looked at, and a closed one opens
// only within reach.
void QMBattleSurvivalMode::useSupply() {
    if (distanceTo(POSITION_HP_SUPPLY) < SUPPLY_DISTANCE) return restoreHp();
    if (distanceTo(POSITION_WEAPON_SUPPLY) < SUPPLY_DISTANCE) return restoreAmmo();
    if (_showsUpgrades) return closeUpgrades();
    if (distanceTo(POSITION_LEVEL_SUPPLY) >= SUPPLY_DISTANCE) return;
    const QMBattlePveAbility& levels = *players().localPlayer->character()->pveAbility;
    // Levels are passed on one higher than they are stored, so a stored 0 appears as 1.
    Hud::show<ShowLevelUpViewData>(levels.firingRateLevel + 1, levels.harmfulnessLevel + 1, levels.reloadRateLevel + 1,
                                   levels.moveSpeedLevel + 1, levels.grenadeVolumeLevel + 1);
    _showsUpgrades = true;
}

bool QMBattleSurvivalMode::handleInput(const std::string& keyCode, bool pushDown) {
    if (!pushDown) return false;
    // The text holds a decimal code, so "49" becomes 49 and equals '1', and "69" equals 'E'.
    const int32_t key = toInt32(keyCode);
    // Worked out before closeUpgrades clears _showsUpgrades, so the result below still reports the
    // key as used up.
    const bool chooses = _showsUpgrades && key >= '1' && key <= '5';
    if (key == ' ' && _offersLife) showRebornDialogue(true); // reopens the dialogue if its button has closed it
    else if (key == 'E') useSupply();
    else if (chooses) {
        // The digit itself names the ability: '3' - '0' requests ability 3. Key 5 sends no request
        // and just closes the view.
        if (key < '5') request(PveSupply::SUPPLY_ABILITY, key - '0'); // firing rate, damage, reloading or speed
        closeUpgrades();
    }
    // Only a choice in the upgrade view uses up the key. E and space are acted on but still
    // reported as unused.
    return chooses;
}

} // namespace qm
