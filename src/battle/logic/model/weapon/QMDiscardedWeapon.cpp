/*
 * Puts a weapon that lies on the ground into the world as a node, and tells whether the local
 * player could take it. initModel builds the node from the weapon's assets, show and hide add and
 * remove it, and dispose hides it before dropping it. initModel doesn't store its argument in the
 * field `wid`, which show reads, so that field has to be set separately. canPick reads the node's
 * position and needs initModel to have run.
 */
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "config/PropConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

#include <numbers>

namespace qm {

QMDiscardedWeapon::QMDiscardedWeapon() = default;
QMDiscardedWeapon::~QMDiscardedWeapon() = default;

void QMDiscardedWeapon::initModel(int32_t wid) {
    // Created before the checks below, so a weapon without assets still has a position for
    // canPick, while show skips it for having no child.
    model = make<Node3D>();
    const std::string key = toText(wid);
    const Ref<QMAsset> asset = QMAssetsManager::instance().weaponAssets.getValue(key);
    const Ref<WeaponVO> record = PropConfig::instance().weapons.getValue(key);
    if (!asset || !record) return;
    model->name = record->name;
    const Ref<QMModelAsset> shape = asset->model(record->getTpModelName());
    if (!shape || asset->materials.empty()) return;
    for (const Ref<Mesh>& mesh : shape->modelList) {
        if (!mesh.as<Skin>() || mesh->name == "texiao") continue;
        // The material, name and children are changed on a clone, because the asset keeps its own
        // mesh for later weapons.
        const Ref<Skin> skin = mesh->clone<Skin>();
        skin->setMaterial(Material::textured(asset->materials.front()->textureResource));
        skin->name = "weapon";
        if (skin->numChildren()) skin->removeChild(skin->childAt(0)); // the hand's bone, which would move the weapon
        model->addChild(skin);
        return;
    }
}

bool QMDiscardedWeapon::canPick() const {
    const Ref<QMBattleLocalPlayer>& player = QMBattle::getInstance()->playerController->localPlayer;
    const Vector3 offset = player->localCharacter()->model->position() - model->position();
    // Compares squares: offsets of 100 and 140 give 29600, within 32400. A height difference of
    // exactly 80 is already too much.
    return GeometryUtil::horizontalLength2(offset) <= MAX_PICK_DISTANCE * MAX_PICK_DISTANCE &&
           std::abs(offset.z) < Z_THRESHOLD;
}

void QMDiscardedWeapon::show() {
    QMWorld& world = *QMBattle::getInstance()->world;
    if (!model || !model->numChildren() || world.containsObject(model)) return;
    world.addObject(model);
    Node3D& weapon = *model->childAt(0);
    weapon.visible = true;
    if (wid == 1000) { // the bomb
        weapon.rotationX = 0.6;
        weapon.z = -70;
        weapon.y = 110;
    } else {
        weapon.rotationY = std::numbers::pi / 2;
        weapon.x = -140;
    }
}

void QMDiscardedWeapon::hide() {
    QMWorld& world = *QMBattle::getInstance()->world;
    if (model && world.containsObject(model)) world.removeObject(model);
}

void QMDiscardedWeapon::dispose() {
    hide();
    model = nullptr;
}

} // namespace qm
