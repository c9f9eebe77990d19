/*
 * Builds a small scene from the show assets of a character or a weapon and draws it into a new
 * bitmap on each call of `render`. `init` only stores what to show; `update` then tries to build
 * it, again and again, until the assets are there. The setters store a value and raise a flag, and
 * `render` works through the flags once the first build is complete. The body comes first, because
 * the weapon and the adornments hang on it. Its animation is chosen anew whenever `_isAttached`
 * has been cleared.
 */
#include "battle/render/assets/Model3DViewUtil.h"

#include "battle/logic/model/animation/character/QMBattleChaShowAnimation.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/assets/QMShowAsset.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuStage.h"
#include "platform/render/View3D.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

namespace qm {

static QMRenderAssetsManager& assets() { return QMRenderAssetsManager::instance(); }

Model3DViewUtil::Model3DViewUtil()
    : _container(make<Node3D>()),
      _turned(make<Node3D>()),
      _model(make<Node3D>()),
      _camera(make<Camera>()),
      _renderData(make<ByteArray>()) {
    // The camera is a sibling of `_turned`, not its child, so turning the model leaves the view
    // where it is.
    _container->addChild(_turned);
    _container->addChild(_camera);
    _turned->addChild(_model);
    _camera->near = 0.1;
    _camera->far = 2000;
    // Without perspective the camera's distance doesn't change the size of the model; only
    // `viewWidth` and `viewHeight` do.
    _camera->orthographic = true;
}
Model3DViewUtil::~Model3DViewUtil() = default;

bool Model3DViewUtil::init(int32_t type, const std::string& id, int32_t width, int32_t height, double cameraDist,
                           double viewScale) {
    // Until the first build is complete, a further call simply overwrites the values of the one
    // before.
    if (initComplete) return true;
    _type = type;
    (type == WEAPON ? _chaWeaponId : _id) = id;
    _width = width;
    _height = height;
    _cameraDist = cameraDist;
    _viewScale = viewScale;
    constexpr double eyes = 10;
    // A weapon gets its view size later, in `fitWeapon`, because it depends on the kind of weapon.
    // A character's is known now: a width of 200 with a scale of 0.5 shows 100 units of the scene.
    if (type == WEAPON) {
        _camera->setPosition({0, -cameraDist, 0});
        _camera->lookAt(0, 0, 0);
    } else {
        _camera->viewWidth = width * viewScale;
        _camera->viewHeight = height * viewScale;
        _camera->setPosition({cameraDist, eyes, 0});
        _camera->lookAt(0, eyes, 0);
    }
    return true;
}

bool Model3DViewUtil::update() {
    // `_chaComplete` keeps a finished character from being built again in each frame in which only
    // its weapon is still missing. Once `initComplete` is true it stays so, and later changes go
    // through `applyChanges`.
    if (!initComplete)
        initComplete = _type == WEAPON ? buildWeapon() : (_chaComplete || buildCharacter()) && buildWeapon();
    return initComplete;
}

// --- Changes -----------------------------------------------------------------------------------------------------

void Model3DViewUtil::setChaId(const std::string& id) {
    if (_type != CHARACTER || id == _id) return;
    _id = id;
    // The adornments are marked too, because `buildCharacter` removes them together with the old
    // body.
    _chaChanged = _adChanged = true;
    // Until the new body is built, `render` returns its blank bitmap instead of the old character.
    _chaComplete = false;
}
void Model3DViewUtil::setChaTeam(int32_t team) {
    if (team == _chaTeam) return;
    _chaTeam = team;
    _chaChanged = _adChanged = true;
    _chaComplete = false;
}
void Model3DViewUtil::setChaWeaponId(const std::string& id) {
    if (id == _chaWeaponId) return;
    _chaWeaponId = id;
    // `_chaComplete` stays as it is: the character is still drawn while the new weapon loads.
    _chaWeaponChanged = true;
}
void Model3DViewUtil::setAdornments(const List<int32_t>& ids) {
    if (ids == _adornments) return;
    _adornments = ids;
    _adChanged = true;
}

// --- The character -----------------------------------------------------------------------------------------------

/// Whether an asset has models and materials: packages may lack them.
static bool isWhole(const Ref<QMShowAsset>& asset) {
    // The callers take `front()` of both lists, so they must make this test first.
    return asset && !asset->modelList.empty() && !asset->materials.empty();
}
// One texture, that of the first material, covers all meshes of the asset.
static Ref<Material> lookOf(const QMShowAsset& asset) {
    return Material::textured(asset.materials.front()->textureResource);
}

/// Copies a mesh as a skin with the given material. Only skins can be attached to bones.
static Ref<Skin> copyOf(const Mesh& mesh, const Ref<Material>& material) {
    // A mesh that is a skin already is cloned, so that the new material and the later attachment
    // don't touch the asset, which stays in the manager's map for the next build.
    const Ref<Skin> skin = dynamic_cast<const Skin*>(&mesh) ? mesh.clone<Skin>() : Skin::of(mesh);
    skin->setMaterial(material);
    return skin;
}

bool Model3DViewUtil::buildCharacter() {
    const auto& characters = PropConfig::instance().characters;
    // An unknown id is replaced in `_id` itself, so everything after this line works with the
    // default role.
    if (!characters.containsKey(_id)) _id = toText(PropIDConstants::QM_ROLE);
    const Ref<CharacterVO> character = characters.getValue(_id);
    if (!character || !assets().parseShowCharacter(_id) || !assets().parseShowAnimations()) return false;
    _chaName = character->name;
    // The key joins the character's name and the model's name for the team, which is why a change
    // of team needs a complete rebuild.
    const Ref<QMShowAsset> upper =
                               assets().showCharacterAssets.getValue(_chaName + character->getTpUpModelName(_chaTeam)),
                           lower =
                               assets().showCharacterAssets.getValue(_chaName + character->getTpLowModelName(_chaTeam));
    if (!isWhole(upper) || !isWhole(lower)) return false;

    const Ref<Material> look = lookOf(*upper);
    _upperAnimation = make<QMBattleChaShowAnimation>();
    _lowerAnimation = make<QMBattleChaShowAnimation>();
    // The head is optional. Without this reset, a character that has none would keep the head of
    // the one before.
    _chaHeadSkin = _chaUpSkin = _chaLowSkin = nullptr;
    // In the upper model, the mesh with this name is the torso and any other is taken as the head.
    // If several meshes claim the same place, the last one wins.
    for (const Ref<Mesh>& mesh : upper->modelList.front()->modelList)
        (mesh->name == "shangbanshen" ? _chaUpSkin : _chaHeadSkin) = copyOf(*mesh, look);
    for (const Ref<Mesh>& mesh : lower->modelList.front()->modelList) _chaLowSkin = copyOf(*mesh, look);
    if (!_chaUpSkin || !_chaLowSkin) return false;
    _upperAnimation->init(character->showUpAnim, _chaUpSkin);
    _upperAnimation->setSkinAttached2(_chaHeadSkin);
    _lowerAnimation->init(character->showLowAnim, _chaLowSkin);

    // The parts form a chain that starts at the legs: the torso hangs on the lower skin, and the
    // head and the hands' weapons hang on the torso.
    _chaUpSkin->attach("Bip001", _chaLowSkin, "Bip001");
    // This also takes out the weapons and the adornments. The map is cleared to match,
    // `hangWeapons` puts the weapons back below, and `applyChanges` rebuilds the adornments.
    _model->removeChildren();
    _adornmentModels.clear();
    _model->addChild(_chaLowSkin);
    _model->addChild(_chaUpSkin);
    if (_chaHeadSkin) {
        _chaHeadSkin->attach("Bip001 Spine3", _chaUpSkin, "Bip001 Spine3");
        _model->addChild(_chaHeadSkin);
    }
    hangWeapons();
    _model->z = -110;
    // The two players are new and have no animation yet, so `animate` has to attach one.
    _isAttached = false;
    return _chaComplete = true;
}

// --- The weapon --------------------------------------------------------------------------------------------------

void Model3DViewUtil::hangWeapons() {
    // Also called after a change of character, when the skins of the weapon still exist and need
    // the hands of the new body. A weapon shown alone is only added to the scene.
    for (const auto& [skin, hand] :
         {std::pair{_chaWeaponSkin, "Bip001 R Hand"}, std::pair{_chaWeaponSkin_l, "Bip001 L Hand"}}) {
        if (!skin) continue;
        if (_type == CHARACTER && _chaUpSkin) skin->attach(hand, _chaUpSkin, hand);
        _model->addChild(skin);
    }
}

void Model3DViewUtil::dropWeapon() {
    // Both hands are emptied, or a single weapon that follows a pair would leave the old one in
    // the left hand.
    for (Ref<Skin>* skin : {&_chaWeaponSkin, &_chaWeaponSkin_l}) {
        if (*skin) _model->removeChild(*skin);
        *skin = nullptr;
    }
}

/// Builds the weapon, which is shown alone or in the character's hands. While its model isn't loaded, the hands are
/// empty, but keep the pose for the previous weapon.
bool Model3DViewUtil::buildWeapon() {
    dropWeapon();
    if (_chaWeaponId.empty()) {
        // Having no weapon counts as built. The pose is chosen again, since the one for the old
        // weapon no longer fits.
        _isAttached = false;
        return true;
    }
    const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(_chaWeaponId);
    if (!weapon || !assets().parseShowWeapon(_chaWeaponId)) return false;
    const Ref<QMShowAsset> asset = assets().showWeaponAssets.getValue(_chaWeaponId);
    if (!isWhole(asset)) return false;
    const Ref<Material> look = lookOf(*asset);
    // An asset can hold several models, of which only the one with this name is shown.
    for (const Ref<QMShowModelAsset>& model : asset->modelList)
        if (model->name == weapon->getTpModelName())
            for (const Ref<Mesh>& mesh : model->modelList) addWeapon(*mesh, look);
    hangWeapons();
    if (_type == WEAPON) fitWeapon(*weapon);
    _isAttached = false;
    return true;
}

/// Adds a mesh of the weapon. Paired weapons have one mesh for each hand.
void Model3DViewUtil::addWeapon(const Mesh& mesh, const Ref<Material>& material) {
    if (mesh.name == "texiao") return; // the muzzle flash
    const size_t left = mesh.name.find("_l");
    // The "_l" must not be at the start: "gun_l" has it at 3 and goes to the left hand, while
    // "_left" has it at 0 and goes to the right, as does "gun", which has none.
    Ref<Skin>& skin = left != std::string::npos && left > 0 ? _chaWeaponSkin_l : _chaWeaponSkin;
    skin = copyOf(mesh, material);
    if (_type != WEAPON) return;
    skin->removeChildren(); // without joints, the mesh always keeps the pose in which it was modelled
    skin->setPosition({0, 0, -150});
}

// Replaces the scale given to `init` by one for the kind of weapon; the first kind that matches
// counts. A smaller scale makes the weapon look larger: at a width of 200, a grenade is seen in a
// view of 30 units and a sniper rifle in one of 80.
void Model3DViewUtil::fitWeapon(const WeaponVO& weapon) {
    const int32_t id = weapon.id;
    const bool thrown =
        WeaponVO::isGrenadeWeapon(id) || WeaponVO::isFlashbangWeapon(id) || WeaponVO::isSmokebangWeapon(id);
    _viewScale = thrown                                                           ? 0.15
                 : WeaponVO::isSniper(id)                                         ? 0.4
                 : WeaponVO::isMachineGun(id)                                     ? 0.3
                 : WeaponVO::isMeleeWeapon(id) || WeaponVO::isSecondaryWeapon(id) ? 0.2
                                                                                  : 0.25;
    // Undoes the offset of -150 that `addWeapon` gave the skin, so this must run after the meshes
    // were added.
    if (thrown)
        if (const Ref<Skin>& skin = _chaWeaponSkin ? _chaWeaponSkin : _chaWeaponSkin_l) skin->z = 0;
    _camera->viewWidth = _width * _viewScale;
    _camera->viewHeight = _height * _viewScale;
}

// --- Adornments --------------------------------------------------------------------------------------------------

bool Model3DViewUtil::buildAdornments() {
    // Each attempt starts from nothing. If an adornment isn't ready, those before it stay visible,
    // and the next call removes them and begins again.
    for (const auto& [anchor, group] : std::exchange(_adornmentModels, {})) _model->removeChild(group);
    for (int32_t id : _adornments.items())
        if (!wear(id)) return false;
    return true;
}

bool Model3DViewUtil::wear(int32_t id) {
    const std::string key = toText(id);
    const auto adornment = PropConfig::instance().equipments.getValue(key).as<AdornmentVO>();
    if (!adornment) return false;
    // A joint carries one adornment at a time: of two ids with the same anchor, the later one
    // replaces the earlier.
    if (auto worn = _adornmentModels.find(adornment->anchor); worn != _adornmentModels.end()) {
        _model->removeChild(worn->second);
        _adornmentModels.erase(worn);
    }
    if (!assets().parseShowAdornments(key)) return false;
    const bool female = _chaName.find("nv") != std::string::npos;
    const Ref<QMShowAsset> asset =
        assets().showAdornmentAssets.getValue(female ? adornment->getNvName() : adornment->getNanName());
    if (!isWhole(asset)) return false;
    // The group lets all meshes of an adornment be removed in one step.
    auto group = make<Node3D>();
    const Ref<Material> look = lookOf(*asset);
    for (const Ref<Mesh>& mesh : asset->modelList.front()->modelList) {
        const Ref<Skin> skin = copyOf(*mesh, look);
        skin->attach(adornment->anchor, _model, adornment->anchor);
        group->addChild(skin);
    }
    _model->addChild(group);
    _adornmentModels[adornment->anchor] = group;
    return true;
}

// --- Pictures ----------------------------------------------------------------------------------------------------

bool Model3DViewUtil::isLoading() const {
    // Once the first build is complete, a character's pending weapon or adornments no longer
    // count. A weapon shown alone needs a skin for at least one hand.
    return !initComplete || (_type == CHARACTER ? !_chaComplete : !_chaWeaponSkin && !_chaWeaponSkin_l);
}

Ref<Bitmap> Model3DViewUtil::render(double rotX, double rotY, double rotZ) {
    if (update()) applyChanges();
    if (!initComplete || (_type == CHARACTER && !_chaComplete)) return make<Bitmap>(100, 100);
    if (_type == CHARACTER) animate();
    // The angles go to the parent of `_model`, so the character's own offset of -110 turns along
    // with it.
    _turned->rotationX = rotX;
    _turned->rotationY = rotY;
    _turned->rotationZ = rotZ;
    return draw();
}

/// Applies pending changes. Those whose assets are still missing stay pending.
void Model3DViewUtil::applyChanges() {
    if (_type == CHARACTER) {
        // The builders return whether they succeeded, so a failed one leaves its flag raised for
        // the next frame.
        if (_chaChanged) _chaChanged = !buildCharacter();
        // Without a body there is nothing to hang things on; the other flags wait.
        if (!_chaComplete) return;
    }
    if (_chaWeaponChanged) _chaWeaponChanged = !buildWeapon();
    if (_type == CHARACTER && _adChanged) _adChanged = !buildAdornments();
}

void Model3DViewUtil::animate() {
    constexpr double loopSeconds = 3;
    if (_isAttached) {
        _upperAnimation->update();
        _lowerAnimation->update();
        return;
    }
    const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(_chaWeaponId);
    // The name of the set ends in the weapon's `showAnim`, or in "_weaponAnim1" if the weapon is
    // unknown.
    const std::string kind = "_" + (weapon ? weapon->showAnim : "weaponAnim1");
    const std::string upper = _upperAnimation->animationConfig + kind, lower = _lowerAnimation->animationConfig + kind;
    // Both halves must have their set before either starts, so that legs and torso move in step.
    // Otherwise the next frame tries again.
    if (!_upperAnimation->Attach(upper) || !_lowerAnimation->Attach(lower)) return;
    _isAttached = true;
    for (const auto& [player, set] : {std::pair{_upperAnimation, upper}, std::pair{_lowerAnimation, lower}}) {
        player->playAnimation(set, QMBattleChaShowAnimation::DAIJI, loopSeconds, false, true);
        player->update();
    }
}

Ref<Bitmap> Model3DViewUtil::draw() {
    const auto pixels = [this](int32_t length) {
        // Rounding comes before the multiplication, so the size is a multiple of `fineness`: a
        // length of 101 at a resolution of 0.5 gives 51, and 102 pixels at a fineness of 2. The
        // minimum of 1 prevents an empty bitmap.
        return std::max(toInt32(std::round(length * resolution)), 1) * fineness;
    };
    auto bitmap = make<Bitmap>(pixels(_width), pixels(_height));
    GpuStage& gpu = GpuStage::instance();
    const Ref<Stage>& stage = QMGameEngine::s()._stage;
    if (!gpu.context() || !stage) return bitmap;
    // Only the part that lies on the stage is drawn. With a stage 1600 pixels wide, a bitmap of
    // 300 pixels placed at 1500 gets a view of 100.
    const Rect seen = Rect{gpu.x, gpu.y, double(bitmap->width()), double(bitmap->height())}.common(
        {0, 0, double(stage->stageWidth() * fineness), double(stage->stageHeight() * fineness)});
    if (seen.empty()) return bitmap;
    const auto view = make<View3D>(toInt32(seen.width), toInt32(seen.height));
    gpu.visible = true;
    _camera->buildDrawUnits();
    assets().uploadShowProgram();
    // The buffer is used again in each frame: rewound once to overwrite the old data, and once
    // more to read the new.
    _renderData->setPosition(0);
    _camera->writeDrawData(*_renderData);
    view->renderPrepare(gpu);
    _renderData->setPosition(0);
    view->decodeToRender(*_renderData);
    view->render();
    // The picture must be fetched before `present`, after which the content of the back buffer
    // can't be relied on.
    view->copyTo(*bitmap);
    gpu.visible = false;
    view->present();
    gpu.context()->clear();
    return bitmap;
}

} // namespace qm
