// The visible parts of a character: bodies, adornments, invincibility.
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/adornment/QMBattleAdornment.h"
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/IQMBattlePlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/QMLogicThread.h"
#include "battle/logic/util/QMAdornmentPoolUtil.h"
#include "battle/logic/util/QMModel3DPoolUtil.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/scene/collider/SkinCollider.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Skin.h"

namespace qm {

// --- Taking bodies from the pool ---------------------------------------------------------------------------------

void QMBattleCharacter::initModel(const Ref<PlayerBattleVO>& playerBattleVO) {
    // The root survives a repeated init, so its old bodies go back to the pool first.
    // `restoreModel` leaves `_inited` as it is, and `checkAndInitModels` returns early while that
    // flag is set for the player's own body. The flag must therefore be cleared before a repeated
    // init that is to take new bodies.
    if (model) restoreModel();
    else model = make<Node3D>();
    checkAndInitModels(playerBattleVO);

    const Ref<IQMBattlePlayer> owner = belongTo();
    model->name = characterVO->name + toText(owner->team());
    QMBattle::getInstance()->world->addCharacter(model);
    if (model->userData.none()) model->userData = Value::record();
    model->userData.set("xaddr", owner->xid());
    model->userData.set("bid", owner->bid());
    model->userData.set("modelType", "fptp");
}

// May be called repeatedly to poll for the player's own body. If the assets for the role aren't
// there on the first call, a default body is set up and `_fakeModel` is set. Later calls change
// nothing until the assets are present, then swap the bodies once.
void QMBattleCharacter::checkAndInitModels(const Ref<PlayerBattleVO>& playerBattleVO) {
    if (_inited && !_fakeModel) return;
    const std::string role = toText(playerBattleVO->player->rid);
    const bool present = QMAssetsManager::instance().characterAssets.containsKey(role);
    if (_inited && !present) return;

    // Must be read before `_inited` is set below; it tells a swap from the first setup.
    const bool replaced = _inited;
    restoreModel();
    modelChaName = present ? role : toText(PropIDConstants::QM_ROLE);
    modelEvilName = toText(evilRoleID);
    initModels();
    _fakeModel = !present;
    _inited = true;
    // The new bodies bring their own animation players, which have no clip set for the current
    // weapon yet. `checkAndInitAnimations` does nothing until this flag is cleared.
    attatchedAnimations = false;
    // After a swap the new arms lack the highlight and both bodies are hidden, so both are put
    // right here. On the first setup, `init` does the highlight as a later part.
    if (!replaced) return;
    initHightLight();
    updateVisible();
    debugLine("init real model: " + role);
}

void QMBattleCharacter::initModels() {
    initFirstPersonModel();
    initThirdPersonModel();
    // Runs after both bodies exist, because the held weapon and the adornments outlive a swap of
    // bodies.
    if (currentWeapon) currentWeapon->resetAttachPoint();
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->resetAttachPoint();
}

void QMBattleCharacter::initFirstPersonModel() {
    QMModel3DPoolUtil& pools = QMModel3DPoolUtil::instance();
    // Human arms are pooled by role and team, infected ones by role alone. `initThirdPersonModel`
    // makes the same choice.
    const Ref<FpModelRecord> record =
        isEvil() ? pools.popFromFpEvilsPool(modelEvilName) : pools.popFromFpChasPool(modelChaName, belongTo()->team());
    fpModel = record->model;
    fpModel->visible = false;
    _fpMaterial = record->material;
    fpAnimation = record->animations;
    model->addChild(fpModel);
}

void QMBattleCharacter::initThirdPersonModel() {
    QMModel3DPoolUtil& pools = QMModel3DPoolUtil::instance();
    Ref<TpModelRecord> record;
    try {
        record = isEvil() ? pools.popFromTpEvilsPool(modelEvilName)
                          : pools.popFromTpChasPool(modelChaName, belongTo()->team());
    } catch (const std::exception& error) {
        QMThreadProxy::instance().logicThread()->createLogErrorMessage(
            QMBattle::s().EnterFrameStackInfo + ".init new local third body model error." + error.what());
    }
    // Reached with a null record both when the pool threw, which is logged above, and when it
    // returned null. The arms are already in place then; the next `checkAndInitModels` hands them
    // back through `restoreModel`.
    if (!record) throw Error("Can't init new local third body model");

    tpModel = record->model;
    tpMaterial = record->tpMaterial;
    invincibleMaterial = record->wudiMaterial;
    tpColliders = record->colliders;
    tpUpperBodyAnimation = record->upperBodyAnimation;
    tpLowerBodyAnimation = record->lowerBodyAnimation;
    tpModel->visible = false;
    tpModel->scaleX = tpModel->scaleY = tpModel->scaleZ = TP_SCALE;
    model->addChild(tpModel);
    // `restoreModel` must take the same colliders out of the world before the body returns to the
    // pool.
    for (const Ref<SkinCollider>& collider : tpColliders) QMBattle::getInstance()->world->addCollider(collider);
}

void QMBattleCharacter::initHightLight() {
    const Ref<MapConfig> map = RoomConfig::instance().maps.getValue(QMBattle::getInstance()->mapName);
    if (!map || map->omniLights.empty()) return;
    // Looks at no more than the first two children of the arms, and the minimum keeps the index in
    // range if there are fewer. Children that aren't skins are skipped.
    for (int i = 0; i < std::min(fpModel->numChildren(), 2); ++i)
        if (const Ref<Skin> skin = fpModel->childAt(i).as<Skin>()) skin->highlight = map->omniLights.front();
}

// --- Returning bodies to the pool --------------------------------------------------------------------------------

static bool isHuman(const Node3D& body) { return body.userData["type"].toInt32() == CharacterConstants::TYPE_HUMAN; }

// Each body is checked and cleared separately, so a second call does nothing. The pool is chosen
// by the type stored in the body itself, not by `type`, which may already have changed to the new
// type of the character.
void QMBattleCharacter::restoreModel() {
    QMModel3DPoolUtil& pools = QMModel3DPoolUtil::instance();
    if (fpModel) {
        auto record = make<FpModelRecord>();
        record->model = fpModel;
        record->material = _fpMaterial;
        // `std::exchange` hands the list to the record and leaves the member empty, so the
        // character no longer updates players that belong to the pool.
        record->animations = std::exchange(fpAnimation, {});
        model->removeChild(fpModel);
        if (isHuman(*fpModel)) pools.pushToFpChasPool(record);
        else pools.pushToFpEvilsPool(record);
        fpModel = {};
    }
    if (tpModel) {
        // The body may be returned in the middle of invincibility or a flash; without this, its
        // next user would get it with the invincible material.
        wear(tpModel, tpMaterial);
        for (const Ref<SkinCollider>& collider : tpColliders) QMBattle::getInstance()->world->removeCollider(collider);
        auto record = make<TpModelRecord>();
        record->model = tpModel;
        record->colliders = std::exchange(tpColliders, {});
        record->tpMaterial = tpMaterial;
        record->wudiMaterial = invincibleMaterial;
        record->upperBodyAnimation = std::exchange(tpUpperBodyAnimation, {});
        record->lowerBodyAnimation = std::exchange(tpLowerBodyAnimation, {});
        model->removeChild(tpModel);
        if (isHuman(*tpModel)) pools.pushToTpChasPool(record);
        else pools.pushToTpEvilsPool(record);
        tpModel = {};
    }
}

void QMBattleCharacter::disposeModel() {
    // Has to come before `model` is cleared, since the bodies are removed from it as children.
    restoreModel();
    QMWorld& world = *QMBattle::getInstance()->world;
    if (nameBoard) world.removeObject(nameBoard);
    nameBoard = {};
    if (model) world.removeCharacter(model);
    model = {};
    _inited = false;
}

// --- Adornments --------------------------------------------------------------------------------------------------

void QMBattleCharacter::initAdornments(const HashMap<Ref<BattleAdornment>>& adornments) {
    // Returns the previous set first, so that a repeated init doesn't wear adornments twice.
    // Infected characters end up with none.
    disposeAdornments();
    if (type != CharacterConstants::TYPE_HUMAN) return;
    for (const Ref<BattleAdornment>& entry : adornments.getArray()) {
        const Ref<AdornmentVO> row = PropConfig::instance().getCommodity(entry->id).as<AdornmentVO>();
        if (!row) continue;
        const Ref<QMBattleAdornment> adornment = QMAdornmentPoolUtil::instance().pop(row, Ref(this));
        adornment->team = entry->team;
        adornment->init(row);
        adornmentList.push_back(adornment);
    }
}

void QMBattleCharacter::disposeAdornments() {
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) {
        // Hidden and disposed of before the push, because the pool may hand the adornment to
        // another character afterwards.
        adornment->model->visible = false;
        adornment->dispose();
        QMAdornmentPoolUtil::instance().push(adornment);
    }
    adornmentList.clear();
}

// --- Visibility --------------------------------------------------------------------------------------------------

void QMBattleCharacter::showBodies(bool arms) {
    fpModel->visible = arms;
    tpModel->visible = !arms;
    for (const Ref<QMBattleAdornment>& adornment : adornmentList) adornment->model->visible = !arms;
}

void QMBattleCharacter::updateVisible() {
    const bool followed = isFollowed();
    if (fpModel) fpModel->visible = hasReborn && followed;
    if (tpModel) tpModel->visible = hasReborn && !followed;
}

// Reaches only direct children of the body that are skins; deeper nodes keep their material.
void QMBattleCharacter::wear(const Ref<Node3D>& body, const Ref<Material>& material) {
    if (!body) return;
    for (const Ref<Node3D>& child : body->children())
        if (const Ref<Skin> skin = child.as<Skin>()) skin->setMaterial(material);
}

void QMBattleCharacter::startInvincibility() { wear(tpModel, invincibleMaterial); }
void QMBattleCharacter::endInvincibility() { wear(tpModel, tpMaterial); }

// A flash can stop while the invincible material is on, so the normal one is put back in either
// phase.
void QMBattleCharacter::endFlash() {
    _isFlashing = false;
    endInvincibility();
}

void QMBattleCharacter::updatePlugin(double deltaTime) {
    if (!_isFlashing) return;
    _flashTimer += QMBattle::deltaMilisecondFloat(deltaTime);
    // Toggles only in updates where the whole milliseconds of the timer are even: at 116.7 the
    // material changes, at 133.4 it stays. The rhythm of the flash thus depends on the length of
    // the steps.
    if (toInt32(_flashTimer) % 2) return;
    _flashStatus = 1 - _flashStatus;
    if (_flashStatus) startInvincibility();
    else endInvincibility();
}

} // namespace qm
