/*
 * Simulates an explosive projectile from launch to blast. After init() has created the model,
 * active() sets the course and registers the missile with the weapon controller. Each update()
 * then moves it and runs down its timer; a participant, the map or the timer leads to explosion().
 * That plays the effects, reports hits if the local player fired it, and ends in deactive(), which
 * hands the missile back to the controller for another active().
 */
#include "battle/logic/model/object/QMBattleMissile.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleMode.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/object/effectModel.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/model/weapon/IQMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMRegularGrenadeSound.h"
#include "battle/logic/util/GeometryUtil.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm {

namespace {

constexpr double GRAVITY = 0.05; // decrease of the vertical speed per millisecond
constexpr double STEPS = 1.5;    // a step of 50 ms in units of 1/30 s, because speeds are per 1/30 s
constexpr double RADIUS = 10;

} // namespace

QMBattleMissile::QMBattleMissile(int32_t type) : _type(type), _sound(make<QMRegularGrenadeSound>()) {
    _sound->init("grenade/regular/");
}
QMBattleMissile::~QMBattleMissile() = default;

void QMBattleMissile::init() {
    _name = "liudan";
    initModel();
}
void QMBattleMissile::initModel() { model = effectModel(_name); }

void QMBattleMissile::active(const Vector3& position, const Vector3& speed, double life) {
    model->setPosition(position);
    const Vector3 level{speed.x, speed.y, 0};
    // The angles have no sign, so the signs of speed.z and speed.y supply it below. A speed of
    // (10, 0, 10) gives a climb of 45 degrees and a heading of 0, hence rotationY = pi/4 and
    // rotationZ = pi.
    const double climb = GeometryUtil::angleBetween(speed, level),
                 heading = GeometryUtil::angleBetween(level, {1, 0, 0});
    model->rotationY = speed.z > 0 ? climb : -climb;
    model->rotationZ = (speed.y > 0 ? heading : -heading) + std::numbers::pi;
    _currentSpeed = speed;
    _explosionTimer = life;
    // Two different distances: within 10 of a participant the missile goes off, and the blast then
    // reaches participants within 200.
    _range = 10;
    _damageRange = 200;
    _isActive = _isFlying = true;
    QMBattle::getInstance()->weaponController->addMissile(Ref(this));
}

void QMBattleMissile::deactive() {
    _isActive = false;
    belongTo = nullptr; // so that unused missiles don't keep characters in memory
    weapon = nullptr;
    // Holds a reference across both calls, so that leaving the controller's list can't destroy the
    // missile while this method is still running.
    const Ref<QMBattleMissile> self(this);
    QMBattle::getInstance()->weaponController->pushMissile(self);
    QMBattle::getInstance()->weaponController->removeMissile(self);
}

void QMBattleMissile::update(double deltaTime) {
    if (!_isActive) return;
    if (_isFlying) updateFly(deltaTime);
    // Asked again because updateFly() may have exploded the missile; without this, a timer running
    // out in the same step would set off a second explosion.
    if (_isActive) updateTimer(deltaTime);
}

/// Moves the missile, or lets it explode where it is if it would hit something in this step.
void QMBattleMissile::updateFly(double deltaTime) {
    // Gravity acts before the move. With a vertical speed of 10 and a step of 50 ms, the speed
    // drops by 2.5 to 7.5, and the missile rises by 7.5 * 1.5 = 11.25 units.
    _currentSpeed.z -= GRAVITY * QMBattle::deltaMilisecondFloat(deltaTime);
    const Vector3 way = _currentSpeed * (deltaTime * STEPS);
    // Participants are tested at the position before the move, the map along the whole way of this
    // step.
    if (calcPlayers() || QMBattle::getInstance()->world->isBlocked(model->position(), way, RADIUS)) explosion();
    else model->setPosition(model->position() + way);
    model->visible = true;
}

void QMBattleMissile::updateTimer(double deltaTime) {
    // A life of 120 ms in steps of 50 ms runs 70, 20, -30 and so explodes in the third step. A
    // life of 0 explodes in the first.
    if (_explosionTimer > 0) _explosionTimer -= QMBattle::deltaMilisecond(deltaTime);
    if (_explosionTimer <= 0) explosion();
}

/// Whether a point lies in an upright cylinder around the character.
bool QMBattleMissile::inReach(const QMBattleCharacter& character, const Vector3& point, double reach) {
    const Vector3 way = point - character.model->position();
    // The cylinder's radius is the mean of width and length plus the reach: 40 and 60 with a reach
    // of 200 give 250. Comparing squares saves the root. The height is extended by the reach at
    // both ends, so a blast below the feet or above the head counts too.
    const double radius = (character.sizeWidth + character.sizeLength) / 2 + reach;
    return GeometryUtil::horizontalLength2(way) < radius * radius && way.z > -reach &&
           way.z < character.sizeHeight + reach;
}

bool QMBattleMissile::calcPlayers() {
    const auto& players = QMBattle::getInstance()->playerController->netPlayers;
    return std::any_of(players.begin(), players.end(), [&](const auto& player) {
        const Ref<QMBattleCharacter> character = player.second->character();
        // A participant may have no character at the moment, and is then passed over.
        return character && inReach(*character, model->position(), _range);
    });
}

void QMBattleMissile::explosion() {
    const Vector3 point = model->position();
    QMBattle::getInstance()->effectController->addExplosionEffect(1, point);
    _sound->playBang(point);
    if (belongTo && QMBattle::getInstance()->playerController->isLocalPlayer(belongTo)) proposeHits(point);
    // Has to come last: proposeHits() still reads belongTo and weapon, which deactive() clears.
    deactive();
}

void QMBattleMissile::proposeHits(const Vector3& point) {
    const Ref<QMBattlePlayerController>& players = QMBattle::getInstance()->playerController;
    const Ref<IQMBattlePlayer> shooter = belongTo->belongTo();
    const auto tryHit = [&](const Ref<IQMBattlePlayer>& target) {
        // This also runs for the shooter paired with itself, so the mode's answer for that pair
        // decides whether players can hurt themselves.
        if (QMBattle::getInstance()->modeController->mode->isPartnership(shooter, target)) return;
        const Ref<QMBattleCharacter> character = target->character();
        if (character && inReach(*character, point, _damageRange)) proposeHit(toInt32(target->bid()), point);
    };
    // The shooter is the local player here and so is tried separately from the remote players.
    tryHit(shooter);
    for (const auto& [xid, player] : players->netPlayers) tryHit(player);
}

void QMBattleMissile::proposeHit(int32_t target, const Vector3& point) {
    const int32_t type = QMBattle::battleType();
    // In these two battle types the blast is seen and heard, but no hit is reported.
    if (type == QMBattle::BATTLE_TRAIN || type == QMBattle::BATTLE_ROBOT) return;
    const Ref<QMBattleLocalPlayer>& local = QMBattle::getInstance()->playerController->localPlayer;
    Ref<HitOne> hit = make<HitOne>();
    hit->id = target;
    hit->hiT = "cha";
    hit->hiW = "body";
    hit->hiP = point;
    hit->wID = weapon ? toText(weapon->vo()->id) : "0";
    // The full damage goes to each target, however far it is from the centre of the blast.
    hit->dmgHp = toInt32(damage);
    hit->hiTf = hit->hiTt = local->getCurrentSC()->deltaTime;
    Ref<BulletHit> proposal = make<BulletHit>();
    proposal->fID = toInt32(belongTo->belongTo()->bid());
    proposal->hPR.push(hit);
    sendHit(*proposal);
}

} // namespace qm
