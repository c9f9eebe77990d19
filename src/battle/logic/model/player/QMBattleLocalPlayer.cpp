/*
 * Runs the user's own player through its lives. In each logic step, update first moves the
 * character on, then lets the timers for the statistics panel and the spawn protection run, and
 * checks for a fall out of the map. reborn and die are counterparts: one shows the battle
 * interface and the first-person view and starts synchronisation, the other takes these back and
 * turns a hovering camera to the killer. init has to come first, since nearly everything else
 * works on the character that it creates. In robot battles the player also arranges his own return
 * to life.
 */
#include "battle/logic/model/player/QMBattleLocalPlayer.h"

#include "battle/logic/battle/QMRobotBattle.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleRobotController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/buff/QMBattleFreezeBuff.h"
#include "battle/logic/model/camera/QMBattleHoverCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "constants/BattleConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/scene/Node3D.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Hit.h"

// The local player, except for its reactions to hits, which are in QMBattleLocalPlayerHits.cpp.
namespace qm {

namespace {

constexpr int32_t STATISTICS_TIME = 5000, ROBOT_REBORN_TIME = 3000; // milliseconds
// Limits for the model's height: it is held down to HIGHEST, and below LOWEST the player counts as
// fallen out.
constexpr double LOWEST = -15000, HIGHEST = 3000;

/// The room's settings; all zero for battles without a room.
Ref<RoomSetVO> roomMode() {
    const Ref<RoomSetVO> mode = QMBattle::getInstance()->modeController->getMode();
    return mode ? mode : make<RoomSetVO>();
}

} // namespace

QMBattleLocalPlayer::QMBattleLocalPlayer() = default;
QMBattleLocalPlayer::~QMBattleLocalPlayer() = default;

void QMBattleLocalPlayer::init(const Ref<PlayerBattleVO>& record) {
    takeRecord(record);
    _character = make<QMBattleLocalCharacter>(Ref<IQMBattlePlayer>(Ref(this)));
    _character->init(record);
    _character->type = CharacterConstants::TYPE_HUMAN;
    // Between init and the first spawn nothing is synchronised and the battle interface stays
    // hidden; reborn switches both on.
    setSyncFrequence(NEVER);
    QMUIDataCollector::show<SetBattleUIVisibleData>(false);
}

void QMBattleLocalPlayer::dispose() {
    // May be called before init, when there is no character yet.
    if (_character) _character->dispose();
}

// Bid, address and round-trip time are read from the engine at each call, so no copy here can
// become outdated.
std::string QMBattleLocalPlayer::bid() const { return toText(QMGameEngine::s().chaPlayer->bID); }
const std::string& QMBattleLocalPlayer::xid() const { return QMGameEngine::s().chaPlayer->address; }
Ref<QMBattleCharacter> QMBattleLocalPlayer::character() const { return _character; }
int32_t QMBattleLocalPlayer::rttToServer() const { return QMGameEngine::s().rttToServer; }

// --- Update, called in each logic step ---------------------------------------------------------------------------

void QMBattleLocalPlayer::update(double deltaTime) {
    if (!_character) return;
    // Comes first, so that the checks below see the hp and the height of this step.
    _character->update(deltaTime);
    QMBattle::s().EnterFrameStackInfo = "PlayerControllerUpdate.LocalPlayerOnTick2";
    updateStatistics(QMBattle::deltaMilisecond(deltaTime));
    updateInvincibility(QMBattle::deltaMilisecond(deltaTime));
    guardFallOut();
    if (QMBattle::battleType() == QMBattle::BATTLE_ROBOT) updateRobotBattle(deltaTime);
}

void QMBattleLocalPlayer::updateStatistics(int32_t milliseconds) {
    if (!_isShowingStatistics) return;
    if (_statisticsTime > 0) _statisticsTime -= milliseconds;
    // The panel closes in the step that uses up the time: with steps of 40 ms, 5000 ms last for
    // 125 steps.
    if (_statisticsTime > 0) return;
    _statisticsTime = 0;
    closeStatistics();
}

void QMBattleLocalPlayer::updateInvincibility(int32_t milliseconds) {
    // The protection does not run down while the player is dead.
    if (!_isInvincible || _character->hp <= 0) return;
    // Zero means that the duration has not been worked out for this life; reborn sets it so. The
    // settings are in seconds: 3 from the room and 1.5 from the character make 4500 ms. If both
    // are zero, the protection ends in this same step.
    if (_invincibleDuration == 0)
        _invincibleDuration = toInt32((roomMode()->invincibleTime + _character->invincibleTime) * 1000);
    if (_invincibleDuration > milliseconds) {
        _invincibleDuration -= milliseconds;
    } else {
        _isInvincible = false;
        _invincibleDuration = 0;
    }
}

/// If the player has fallen out of the map, reports once per life that he has killed himself.
void QMBattleLocalPlayer::guardFallOut() {
    Node3D& model = *_character->model;
    // Applies in every step, even to a dead player, since it stands before the checks.
    model.z = std::min(model.z, HIGHEST);
    if (_character->hp <= 0 || model.z >= LOWEST || _fallOutSent) return;
    // Stays set until die clears it, so no second report goes out while the death is still being
    // confirmed.
    _fallOutSent = true;
    model.z = LOWEST;

    const Ref<BulletHit> proposal = selfHit(toInt32(bid()), KillTypeConstants::TYPE_SUICIDE, 500);
    // Whoever decides about hits in this kind of battle receives the proposal: the server, the
    // robot controller or the player controller. Other battles without a server do nothing with
    // it.
    if (QMBattle::hasServer()) sendHit(*proposal);
    else if (QMBattle::battleType() == QMBattle::BATTLE_ROBOT)
        QMRobotBattle::getInstance()->robotController->handleSetHitPropose(proposal);
    else if (QMBattle::battleType() == QMBattle::BATTLE_CHALLENGE)
        QMBattle::getInstance()->playerController->handleBulletHit(proposal);
}

void QMBattleLocalPlayer::updateRobotBattle(double deltaTime) {
    // Once the timer has run out, the series of kills falls back to 1, not to 0.
    if (_successiveTimer < 0) _successiveKill = 1;
    else _successiveTimer -= deltaTime;
    if (_character->hp <= 0) tryReborn(deltaTime);
}

void QMBattleLocalPlayer::tryReborn(double deltaTime) {
    // Counts only while the player is dead, and a value of exactly 0 still waits. From 3000 with
    // steps of 40 ms, 76 steps bring it to -40, and the 77th revives him.
    if (_rebornCountdown >= 0) {
        _rebornCountdown -= QMBattle::deltaMilisecondFloat(deltaTime);
        return;
    }
    const Ref<VipVO>& vip = QMGameEngine::s().chaPlayer->vip;
    const Ref<PackageVO> package = _character->weaponPackages.getValue("1");
    Ref<PlayerReborn> record = make<PlayerReborn>();
    // Must be the player's own number, because reborn ignores records for anyone else.
    record->bid = QMGameEngine::s().chaPlayer->bID;
    record->x = -787, record->y = -1549, record->z = 225;
    record->r = 184;
    record->hp = 100 + (vip ? vip->hp : 0);
    record->pk = 1;
    // The primary weapon of package 1, or 0 if the package or the weapon is missing.
    record->wp = package && package->primaryWeapon ? package->primaryWeapon->id : 0;
    reborn(record);
    // Called here, because there is no server to report the spawn.
    QMBattle::getInstance()->modeController->mode->handleReborn(record);
    // Set again after the spawn, so that the next death waits for the full time.
    _rebornCountdown = ROBOT_REBORN_TIME;
}

void QMBattleLocalPlayer::setSuccessiveKill(int32_t count) {
    _successiveKill = count;
    // The timer is reset along with the count, because updateRobotBattle discards the series as
    // soon as the timer is below zero.
    resetSuccessiveTimer();
}

// --- From one life to the next -----------------------------------------------------------------------------------

void QMBattleLocalPlayer::reborn(const Ref<PlayerReborn>& record) {
    if (!record || record->bid != QMGameEngine::s().chaPlayer->bID) return;
    const Ref<QMBattle> battle = QMBattle::getInstance();
    lastReborn = record;
    battle->cameraController->setCameraType(QMBattleCameraController::FIRSTPERSON);
    battle->cameraController->reset();
    // This comes first, because the steps below depend on the character whose view is shown.
    battle->cameraController->setFistPersonTarget(_character);
    debugLine("local player reborn!");

    // An infected player turns human again before the values of the new life are applied.
    if (_character->isEvil()) _character->changeType(CharacterConstants::TYPE_HUMAN);
    _character->reborn({double(record->x), double(record->y), double(record->z)}, record->r, record->hp, record->amr,
                       record->pk, record->wp);
    _character->targetRotationZ = record->r;
    moveAsHeld();
    // Undoes the NEVER that init or die has set.
    setSyncFrequence(200);
    _playerRecount->damageOrKillRec = List<Ref<DamageOrKillData>>::of();

    QMUIDataCollector::show<SetBattleUIVisibleData>(true);
    // The panel from the last death may still be open if the spawn came before its time was up.
    closeStatistics();
    // Shows the same sum, in seconds, from which updateInvincibility works out the real duration,
    // so both have to change together.
    QMUIDataCollector::show<ShowCountDownData>(2, roomMode()->invincibleTime + _character->invincibleTime);
    QMUIDataCollector::show<UpdateHpData>(_character->hp, toInt32(_character->armor), record->hp, record->amr, false);
    _isInvincible = true;
    // Makes updateInvincibility work out the duration anew, even if some of the last protection
    // was left.
    _invincibleDuration = 0;
    _lifeCycle = record->lc;

    // A spawn without freeze time ends here, so steps meant for every spawn belong above this
    // line.
    if (!(record->cd > 0)) return;
    Ref<QMBattleFreezeBuff> freeze = make<QMBattleFreezeBuff>(_character);
    // The record gives seconds and the buff takes milliseconds: 3 becomes 3000.
    freeze->duration = record->cd * 1000;
    _character->addBuff(freeze);
    debugLine("reborn freeze time: " + toText(freeze->duration));
    QMUIDataCollector::show<RebornFreezeTimeData>(freeze->duration);
}

void QMBattleLocalPlayer::moveAsHeld() {
    // Movement keys held down through the spawn are passed on again, so the user does not have to
    // release and press them for the new life to react.
    for (const auto& [held, action] : {std::pair{isForwardButtonDown, ActionConstants::ACTION_FORWARD},
                                       {isBackwardButtonDown, ActionConstants::ACTION_BACKWARD},
                                       {isLeftwardButtonDown, ActionConstants::ACTION_LEFTWARD},
                                       {isRightwardButtonDown, ActionConstants::ACTION_RIGHTWARD}})
        if (held) _character->turn(true, action);
}

void QMBattleLocalPlayer::die(const std::string& killer, const std::string& weapon, const std::string& killType,
                              int32_t streak) {
    const Ref<QMBattle> battle = QMBattle::getInstance();
    debugLine("local player dead!");
    if (_character->type != CharacterConstants::TYPE_HUMAN) QMUIDataCollector::show<ChangeToData>(_character->type);
    battle->modeController->mode->handleLocalDeath(killer, weapon, killType, streak);
    battle->modeController->mode->handleDeath(_character);
    QMUIDataCollector::show<AttackSourceHideData>();

    // The killer is given by his xid. Nobody is found for deaths without a remote killer, such as
    // a fall, and the steps below then do without one.
    const Ref<QMBattleNetPlayer> other = battle->playerController->getNetPlayerByXid(killer);
    const Ref<QMBattleCharacter> killedBy = other ? other->character() : Ref<QMBattleCharacter>();
    // Keeps its earlier value if no killer was found.
    if (other) foe = other->bid();
    _isShowingStatistics = true;
    _statisticsTime = STATISTICS_TIME;
    _fallOutSent = false;
    setSyncFrequence(NEVER);

    const bool head =
        killType == KillTypeConstants::TYPE_HEADSHOT || killType == KillTypeConstants::TYPE_CROSSWALL_HEADSHOT;
    // The first matching case decides: no known killer, then a hit to the head, and only then the
    // direction in which the two stand to each other.
    _character->die(!killedBy ? "qiansi" : head ? "baotousi" : fallingAway(*_character, *killedBy));
    QMUIDataCollector::show<SetBattleUIVisibleData>(false);
    // Has to come before placeHoverCamera, which turns the camera only while it is hovering.
    battle->cameraController->setCameraType(QMBattleCameraController::HOVER);
    placeHoverCamera(killedBy.get());
    if (!battle->modeController->mode->willBeReborn())
        QMUIDataCollector::show<HideCountDownData>(); // the countdown of the protection after a spawn
    else if (battle->isRebornImmediately()) QMUIDataCollector::show<ShowCountDownData>(1, roomMode()->birthTime);
}

/// Places the camera above the body and turns it towards the killer.
void QMBattleLocalPlayer::placeHoverCamera(const QMBattleCharacter* killer) {
    const Ref<QMBattleCameraController>& cameras = QMBattle::getInstance()->cameraController;
    const Node3D& model = *_character->model;
    // Used as they are when there is no killer: a fixed tilt, and the direction that the body
    // faces.
    double rotationX = -120, rotationZ = GeometryUtil::toDegree(model.rotationZ);
    Vector3 place = model.position();
    if (killer) {
        const Vector3 way = killer->model->position() - place;
        // Tilt measured from straight up: a killer at the same height gives -90, one directly
        // above gives 0.
        rotationX = -GeometryUtil::toDegree(GeometryUtil::angleBetween(way, {0, 0, 1}));
        rotationZ = GeometryUtil::toDegree(GeometryUtil::angleBetween({way.x, way.y, 0}, {0, 1, 0}));
        // The angle to the y axis has no sign, so way.x supplies it: a killer along +x gives -90,
        // one along -x gives 90.
        if (way.x > 0) rotationZ = -rotationZ;
        // Raised only after the angles have been taken, so these hold for the way from the body to
        // the killer, not from the camera.
        place.z += 50;
    }
    cameras->resetHoverCamera();
    cameras->relocateHoverCamera(place);
    if (!cameras->isHovering()) return;
    cameras->hoverCamera->targetRotationX = rotationX;
    cameras->hoverCamera->targetRotationZ = rotationZ;
}

void QMBattleLocalPlayer::showStatistics() {
    // Does nothing until both the weapon and the name of the last killer are known.
    if (lastKillByWeapon.empty() || lastKillByName.empty()) return;
    _isShowingStatistics = true;
    _statisticsTime = STATISTICS_TIME;
    QMUIDataCollector::show<ShowStatisticsData>(lastKillByWeapon, lastKillByName, 1);
}

void QMBattleLocalPlayer::closeStatistics() {
    // Clearing the flag is enough to stop updateStatistics; time left over does no harm, because
    // die and showStatistics set it afresh.
    _isShowingStatistics = false;
    QMUIDataCollector::show<DisposeStatisticsData>();
}

// --- Supplies, and the pull of electric grenades -----------------------------------------------------------------

void QMBattleLocalPlayer::setHp(int32_t hp) { _character->setHp(hp); }

void QMBattleLocalPlayer::restoreHp(int32_t hp) {
    // The argument is the new value itself, not an amount to add.
    setHp(hp);
    QMBattle::getInstance()->soundController->btlSysEffectSound->playPveRestoreHp();
}

void QMBattleLocalPlayer::restoreAmmo() {
    _character->restoreAmmo();
    QMBattleSystemEffectSound& cues = *QMBattle::getInstance()->soundController->btlSysEffectSound;
    // Ammunition is refilled in every kind of battle, but only these two play a sound for it.
    if (QMBattle::battleType() == QMBattle::BATTLE_SURVIVAL) cues.playPveRestoreAmmo();
    if (QMBattle::battleType() == QMBattle::BATTLE_EVIL) cues.playEvilAmmoSupply();
}

void QMBattleLocalPlayer::pullByForce(const Vector3* direction, const Vector3& target, double speed) {
    // A null direction ends the pull: direction and target return to default vectors and the speed
    // to 0, whatever else is passed in.
    _character->pullByForce = direction;
    _character->pullDir = direction ? *direction : Vector3();
    _character->pullTarget = direction ? target : Vector3();
    _character->pullSpeed = direction ? toInt32(speed) : 0;
}

} // namespace qm
