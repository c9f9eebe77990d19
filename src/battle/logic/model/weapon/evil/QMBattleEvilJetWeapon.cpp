/*
 * Flies a thrown projectile from launch to explosion. requestThrowing only sends the launch data,
 * while startThrowing places the model and sets it going. update then moves it until the fuse has
 * burnt down, and explode shows the splash, hides the model and harms the local player. initModel
 * must come first, since the other steps use _vo and _model. _isRunning links the steps:
 * startThrowing sets it, explode clears it, and without it update does nothing.
 */
#include "battle/logic/model/weapon/evil/QMBattleEvilJetWeapon.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/effect/particles/BioGrenadeTraceEffect.h"
#include "battle/logic/model/effect/particles/SplashExplosionEffect.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/calculator/Launch.h"
#include "battle/logic/model/weapon/calculator/SelfHit.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/sound/QMBioGrenadeSound.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "config/PropConfig.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"
#include "zgamenet/logicServerData/Evil.h"

namespace qm {

QMBattleEvilJetWeapon::QMBattleEvilJetWeapon() = default;
QMBattleEvilJetWeapon::~QMBattleEvilJetWeapon() = default;

void QMBattleEvilJetWeapon::initModel(const std::string& id) {
    _modelId = id;
    _vo = PropConfig::instance().weapons.getValue(id);
    _model = make<Node3D>();
    _weaponSound = make<QMBioGrenadeSound>();
    _weaponSound->init("grenade/evil/");
    const Ref<QMAsset> asset = QMAssetsManager::instance().weaponAssets.getValue(id);
    const Ref<QMModelAsset> shape = asset && _vo ? asset->model(_vo->getFpModelName()) : Ref<QMModelAsset>();
    // _model is then an empty node, which can still be moved along the flight but shows no body.
    if (!shape || asset->materials.empty()) return;
    const Ref<Material> material = Material::textured(asset->materials.front()->textureResource);
    for (const Ref<Mesh>& mesh : shape->modelList) {
        if (!mesh.as<Skin>()) continue;
        // A clone is changed so that the asset's own mesh keeps its material, name and parent.
        const Ref<Skin> skin = mesh->clone<Skin>();
        skin->setMaterial(material);
        skin->name = "weapon";
        _model->addChild(skin);
    }
}

void QMBattleEvilJetWeapon::startThrowing() {
    const Launch launch = Launch::from(*holdBy(), _vo->grenadeInitialHeight, _vo->grenadeInitialSpeed);
    _model->setPosition(launch.place);
    _flight = {launch.direction, launch.speed, _vo->grenadeExplodeDetention};
    // The same object can be thrown again, so the time of the previous flight must be cleared.
    _explosionTimer = 0;
    _isRunning = true;
    _effect = make<BioGrenadeTraceEffect>(_flight.fuse, _model);
    _effect->setPosition(launch.place);
    QMBattle::getInstance()->world->addParticleEffect(_effect);
    show();
}

void QMBattleEvilJetWeapon::requestThrowing() {
    Launch launch = Launch::from(*holdBy(), _vo->grenadeInitialHeight, _vo->grenadeInitialSpeed);
    // Rounding has to come before write, so that the request carries the rounded values.
    launch.round();
    EvilJet request;
    launch.write(request);
    QMNetDataCollector::instance().addNetData(make<EvilJetData>(request.encode()));
}

void QMBattleEvilJetWeapon::update(double deltaTime) {
    if (!_isRunning) return;
    Vector3 place = _model->position();
    // fly works on a copy of the position, which is written back to the model below.
    _flight.fly(place, deltaTime, _vo->grenadeSpring, meetsMap);
    _model->setPosition(place);
    _explosionTimer += QMBattle::deltaMilisecond(deltaTime);
    // The timer counts milliseconds and the fuse seconds: a fuse of 2 ends in the first update
    // that takes the timer above 2000. The model has already moved by then, so it explodes at its
    // newest position.
    if (_explosionTimer > _flight.fuse * 1000) explode();
}

void QMBattleEvilJetWeapon::explode() {
    // Cleared first, so that later updates don't set off the same projectile again.
    _isRunning = false;
    const Vector3 point = _model->position();
    _weaponSound->playBang(point);
    const auto splash = make<SplashExplosionEffect>();
    splash->setPosition(point);
    QMBattle::getInstance()->world->addParticleEffect(splash);
    hide();
    harm(point);
}

void QMBattleEvilJetWeapon::harm(const Vector3& point) const {
    const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
    const Vector3 offset = point - players.localPlayer->localCharacter()->model->position();
    const int32_t damage =
        ThrowAbilityVO::damageAt(_vo->harmfulness, _vo->grenadeQuality, _vo->attackingDomain, offset.length());
    const Ref<QMBattleCharacter> owner = holdBy();
    // A hit needs a shooter, so there is no damage if nobody holds the weapon any more.
    if (damage < 1 || !owner) return;
    const Ref<BulletHit> hit = selfHit(toInt32(owner->belongTo()->bid()), toText(_vo->id), damage, offset);
    if (QMBattle::battleType() != QMBattle::BATTLE_TRAIN && QMBattle::battleType() != QMBattle::BATTLE_ROBOT)
        sendHit(*hit);
}

void QMBattleEvilJetWeapon::show() {
    _model->visible = true;
    QMBattle::getInstance()->world->addProp(_model);
}

void QMBattleEvilJetWeapon::hide() {
    // There is no model before initModel or after dispose, so both hide and dispose may be called
    // then, even repeatedly.
    if (!_model) return;
    _model->visible = false;
    QMBattle::getInstance()->world->removeProp(_model);
}

void QMBattleEvilJetWeapon::dispose() {
    // Must come before the model is released, because hide needs it to take it out of the world.
    hide();
    _model = nullptr;
}

} // namespace qm
