// The models of a weapon in first-person and third-person view, attached to the bones of the hands.
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/model/animation/weapon/QMBattleShootingWeaponFPAnimation.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/effect/spark/NormalFPSpark.h"
#include "battle/logic/model/effect/spark/NormalTPSpark.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/BoxWeaponVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

namespace qm {

namespace {
// Meshes with exactly these names are effects and get a spark instead of the weapon's material.
constexpr std::string_view FIRE = "texiao", LEFT_FIRE = "texiao_l", LASER = "jiguang";

/// Whether a mesh's name contains the mark of this hand ("_l" or "_r"), but not at the start.
bool isFor(std::string_view hand, std::string_view name) {
    // "gun_l" has the mark "_l" at 3 and matches, while "_long" has it at 0 and does not. A
    // missing mark gives npos, the largest size_t, so `at > 0` alone would accept it.
    const size_t at = name.find(hand);
    return at != std::string_view::npos && at > 0;
}

Ref<QMAsset> assetOf(const std::string& id) { return QMAssetsManager::instance().weaponAssets.getValue(id); }

// Uses the texture of the asset's first material; an asset without materials gets a material with
// a null texture.
Ref<Material> materialOf(const QMAsset& asset, int kind) {
    return Material::vertexLit(asset.materials.empty() ? Ref<TextureRef>() : asset.materials.front()->textureResource,
                               kind);
}
} // namespace

void QMBattleWeapon::initModel() {
    // A second init() keeps the node and only empties it, so references to `_model` stay valid.
    if (_model) _model->removeChildren();
    else _model = make<Node3D>();
    _inited = false;
    initModels();
    // The weapon stays hidden until active() shows it.
    _model->visible = false;
    QMBattle::getInstance()->world->addObject(_model);
}

void QMBattleWeapon::initModels() {
    // Ends the retries: once the weapon's own models are built, `fakeModel` is false and later
    // updates stop here.
    if (_inited && !fakeModel) return;
    const auto& assets = QMAssetsManager::instance().weaponAssets;
    const std::string ownId = toText(_vo->id), shownId = toText(_voShow->id);
    // Both assets are needed, because the first-person model is built from the shown weapon and
    // the third-person model from the weapon itself.
    const bool complete = assets.containsKey(ownId) && assets.containsKey(shownId);
    // The substitute is already built. Without this return it would be rebuilt on each update
    // while the assets are loading.
    if (_inited && !complete) return;
    // Has to be set before buildModels(), since the model name and the animation sets chosen there
    // depend on it.
    fakeModel = !complete;
    if (fakeModel) {
        const int32_t standBy = standByID();
        fakeModelVO = PropConfig::instance().getWeapon(standBy);
        buildModels(toText(standBy), toText(standBy));
    } else {
        buildModels(shownId, ownId);
    }
    _inited = true;
}

// Picks a substitute of the same kind as the weapon. Its record also supplies the animation sets
// returned by fpAnim() and tpAnim(), so arms and body match the substitute model.
int32_t QMBattleWeapon::standByID() const {
    const int32_t id = _vo->id;
    if (WeaponVO::isSecondaryWeapon(id)) return 1;
    if (WeaponVO::isMeleeWeapon(id)) return PropIDConstants::QM_KNIFE;
    return WeaponVO::isThorwingWeapon(id) ? PropIDConstants::QM_BOMB : 315;
}

// The arms follow the shown look, whereas tpAnim() follows the weapon's own record, just as the
// two models do.
const std::string& QMBattleWeapon::fpAnim() const {
    return fakeModel && fakeModelVO ? fakeModelVO->fpAnim : _voShow->fpAnim;
}
const std::string& QMBattleWeapon::tpAnim() const {
    return fakeModel && fakeModelVO ? fakeModelVO->tpAnim : _vo->tpAnim;
}

void QMBattleWeapon::buildModels(const std::string& shownId, const std::string& ownId) {
    _model->removeChildren();
    // Animations and flashes belong to the skins just removed. They are cleared because the new
    // model may lack a flash or a left hand, and the old ones would then stay in use.
    disposeAnimation();
    fpFireModel = fpLeftFireModel = tpFireModel = nullptr;
    initFirstPersonModel(shownId);
    initThirdPersonModel(ownId);
    resetAttachPoint();
    // If the weapon is in hand, the holder's animations were set up for the previous model, so
    // they are marked as not attached and set up again.
    if (const Ref<QMBattleCharacter> holder = holdBy(); holder && holder->currentWeapon == Ref(this)) {
        holder->attatchedAnimations = false;
        holder->checkAndInitAnimations();
    }
}

// --- First-person model ------------------------------------------------------------------------------------------

void QMBattleWeapon::initFirstPersonModel(const std::string& name) {
    // The node is created even if the asset is missing. It then has no children, and
    // resetAttachPoint() still finds both nodes.
    fpModel = make<Node3D>("fpModel" + name);
    fpModel->visible = false;
    _model->addChild(fpModel);
    const Ref<QMAsset> asset = assetOf(name);
    if (!asset) return;
    const std::string wanted = fakeModel ? fakeModelVO->getFpModelName() : _voShow->getFpModelName();
    const Ref<QMModelAsset> model = asset->model(wanted);
    if (!model) return;
    const Ref<Material> material = materialOf(*asset, Material::WEAPON_IN_HAND);
    // Skins are cloned because they are renamed and attached per weapon. Renaming the asset's own
    // mesh would lose the hand mark for the next weapon that uses it.
    for (const Ref<Mesh>& mesh : model->modelList)
        if (mesh.as<Skin>()) addFirstPersonSkin(mesh->clone<Skin>(), material);
}

void QMBattleWeapon::addFirstPersonSkin(const Ref<Skin>& skin, const Ref<Material>& material) {
    fpModel->addChild(skin);
    // Tested before the hand marks, since "texiao_l" also contains "_l" and would otherwise be
    // taken for a left-hand weapon.
    if (skin->name == FIRE || skin->name == LASER || skin->name == LEFT_FIRE) return addSpark(skin);
    skin->setMaterial(material);
    const bool left = isFor("_l", skin->name);
    // A hand mark means a pair of weapons, which starts with the right hand. A mesh without a mark
    // leaves `fireTurn` alone.
    if (left || isFor("_r", skin->name)) fireTurn = 1;
    // attachFirstPerson() chooses the bone by these names: "gun_l" becomes "weapon_l" and goes to
    // the left hand, "gun_r" becomes "weapon".
    skin->name = left ? "weapon_l" : "weapon";
    (left ? _fpLeftAnimation : fpAnimation) = newAnimation(skin);
}

void QMBattleWeapon::addSpark(const Ref<Skin>& skin) {
    NormalFPSpark::instance().generateSkin(skin);
    // The laser needs only the spark; it has no flash to show or hide and no animation.
    if (skin->name == LASER) return;
    const bool left = skin->name == LEFT_FIRE;
    (left ? fpLeftFireModel : fpFireModel) = skin;
    (left ? fpLeftFireEffectAnimation : fpFireEffectAnimation) = newAnimation(skin);
}

// The animation is only prepared here; checkAndInitAnimations() attaches it later.
Ref<QMBattleAnimation> QMBattleWeapon::newAnimation(const Ref<Skin>& skin) const {
    const auto animation = make<QMBattleShootingWeaponFPAnimation>();
    animation->init(fpAnim(), skin);
    return animation;
}

// --- Third-person model ------------------------------------------------------------------------------------------

void QMBattleWeapon::initThirdPersonModel(const std::string& name) {
    tpModel = make<Node3D>("tpModel" + name);
    tpModel->visible = false;
    tpModel->scaleX = tpModel->scaleY = tpModel->scaleZ = QMBattleCharacter::TP_SCALE;
    _model->addChild(tpModel);
    const Ref<QMAsset> asset = assetOf(name);
    // Looked up by `name` and not taken from `_vo`, because `name` may be the id of the
    // substitute.
    const Ref<WeaponVO> record = PropConfig::instance().weapons.getValue(name);
    const Ref<QMModelAsset> model = asset && record ? asset->model(record->getTpModelName()) : Ref<QMModelAsset>();
    if (!model) return;
    const Ref<Material> material = materialOf(*asset, Material::BODY_WEAPON);
    for (const Ref<Mesh>& mesh : model->modelList) {
        // The flash mesh is skipped, as addMuzzlePoint() adds a flash of its own for this view.
        if (!mesh.as<Skin>() || mesh->name == FIRE) continue;
        const Ref<Skin> skin = mesh->clone<Skin>();
        skin->setMaterial(material);
        skin->name = isFor("_l", skin->name) ? "weapon_l" : "weapon";
        tpModel->addChild(skin);
    }
    // Comes after the loop because it searches the meshes just added.
    addMuzzlePoint();
}

void QMBattleWeapon::addMuzzlePoint() {
    // A model without this point gets no flash, and `tpFireModel` stays null.
    if (!tpModel->find("texiaodian")) return;
    const Ref<QMAsset> asset = QMAssetsManager::instance().effectModelAssets.getValue("texiao1_tp");
    if (!asset || asset->modelList.empty() || asset->modelList.front()->modelList.empty()) return;
    const Ref<Skin> original = asset->modelList.front()->modelList.front().as<Skin>();
    if (!original) return;
    tpFireModel = original->clone<Skin>();
    perWorker<NormalTPSpark>().generateSkin(tpFireModel);
    tpFireModel->visible = false;
    tpModel->addChild(tpFireModel);
    // The flash hangs on the weapon, not on a hand, so it follows the weapon wherever that is
    // attached.
    tpFireModel->attach("Bone049", tpModel, "texiaodian");
}

// --- On the bones ------------------------------------------------------------------------------------------------

void QMBattleWeapon::resetAttachPoint() {
    const Ref<QMBattleCharacter> holder = holdBy();
    if (!holder || !fpModel || !tpModel) return;
    for (const Ref<Node3D>& child : fpModel->children())
        if (const Ref<Skin> skin = child.as<Skin>()) attachFirstPerson(*skin, holder->fpModel);
    for (const Ref<Node3D>& child : tpModel->children())
        if (const Ref<Skin> skin = child.as<Skin>(); skin && skin != tpFireModel)
            attachThirdPerson(*skin, holder->tpModel);
}

void QMBattleWeapon::attachFirstPerson(Skin& skin, const Ref<Node3D>& arms) {
    // Cleared first so that no link to a former holder's arms remains; without arms the skin stays
    // unattached.
    skin.clearAttach();
    if (!arms) return;
    if (skin.name == LEFT_FIRE || skin.name == "weapon_l") skin.attach("lianjiedian_l", arms, "Hand021");
    else if (!skin.attach("lianjiedian", arms, "Hand003")) skin.attach("Bip001", arms, "Bip001");
}

void QMBattleWeapon::attachThirdPerson(Skin& skin, const Ref<Node3D>& body) {
    skin.clearAttach();
    // The right hand is tried first for each skin. A "weapon_l" goes to the left hand only if that
    // attempt fails.
    if (!body || skin.attach("Bip001 R Hand", body, "Bip001 R Hand")) return;
    if (isFor("_l", skin.name)) skin.attach("Bip001 L Hand", body, "Bip001 L Hand");
}

void QMBattleWeapon::updateModelPosition() {
    const Ref<QMBattleCharacter> holder = holdBy();
    // With `updatePosition` off, the model stays where it was last placed.
    if (!updatePosition || !holder || !holder->model || !_model) return;
    const Node3D& body = *holder->model;
    _model->setPosition(body.position());
    _model->rotationX = body.rotationX;
    _model->rotationY = body.rotationY;
    _model->rotationZ = body.rotationZ;
}

void QMBattleWeapon::restoreModel() {
    if (!_model) {
        QMGameEngine::s().debugText->appendText("model null: " + _vo->name);
        return;
    }
    // Only the link to the child nodes goes now. `fpModel`, `tpModel` and the animations remain
    // set until buildModels() replaces them.
    _model->removeChildren();
    _inited = false; // so that the next update builds the models again
}

} // namespace qm
