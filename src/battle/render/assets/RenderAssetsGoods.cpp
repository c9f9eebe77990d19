// Models, textures and animations of characters, weapons, adornments, infected characters and monsters.
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "config/AnimConfig.h"
#include "config/BoxWeaponConfig.h"
#include "config/MonsterConfig.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/render/TextureResource.h"

#include <algorithm>

namespace qm {

/// The name of the goods' model. Several goods may share one model.
template <class Goods>
static const std::string& modelOf(const Goods& goods) {
    // Goods named "a" whose `mc` is "b" take their models from "b", while their texture is still
    // looked up under "a".
    return goods.mc.empty() ? goods.name : goods.mc;
}

/// Reads assets immediately; during battles queues them instead, to read one per frame.
bool QMRenderAssetsManager::inTurn(std::initializer_list<Reader> readers, const std::string& id) {
    // Stays true when the readers are only queued, so during a battle true means "queued", not
    // "loaded".
    bool whole = true;
    for (Reader reader : readers) {
        // The reader stands before `&& whole`, so it runs even if an earlier one failed; swapping
        // the operands would skip it.
        if (RenderSide::s().thread->inBattle) _unPassedAssets.emplace_back(reader, id);
        else whole = (this->*reader)(id) && whole;
    }
    return whole;
}

// Takes the oldest entry, so the readers of one weapon run in the order in which they were queued.
// The reader's result is dropped: an entry that fails is not queued again.
void QMRenderAssetsManager::oneAssetPerFrame() {
    if (_unPassedAssets.empty()) return;
    // Copied rather than referenced, because `pop_front` destroys the entry before the reader is
    // called.
    const auto [reader, id] = _unPassedAssets.front();
    _unPassedAssets.pop_front();
    (this->*reader)(id);
}

/// Reads the texture of goods that have only one.
Ref<TextureResource> QMRenderAssetsManager::readTexture(const std::string& goods) {
    // For goods "x" this looks in the file "x_material" for the data "x_material_x".
    return readTexture(_achiLoader, goods + "_material", goods + "_material", goods);
}

// --- Characters --------------------------------------------------------------------------------------------------

bool QMRenderAssetsManager::parseCharacter(const std::string& id, bool) {
    // The reader uses the configuration entry without a check, so unknown ids must be turned away
    // before they are read or queued.
    if (!PropConfig::instance().characters.containsKey(id)) return false;
    return characterAssets.containsKey(id) || inTurn({&QMRenderAssetsManager::readCharacter}, id);
}

// Reads four pairs of models with one texture each: `fp` and `tp`, for variants 1 and 2. Results
// collect in the local `assets` and reach `characterAssets` only when all pairs succeed, so a
// failed attempt leaves that table unchanged and can be repeated.
bool QMRenderAssetsManager::readCharacter(const std::string& id) {
    // Checked again here because the same id can be queued twice before its first entry is read.
    if (characterAssets.containsKey(id)) return true;
    const CharacterVO& character = *PropConfig::instance().characters.getValue(id);
    const std::string& name = character.name;
    auto data = make<CharacterModelData>();
    data->chaID = character.id;
    Assets assets;
    // Two models share one texture, which is kept with the first model.
    auto pair = [&](const std::string& first, Ref<ByteArray>& firstBytes, const std::string& second,
                    Ref<ByteArray>& secondBytes, const std::string& material, int32_t& textureId) {
        firstBytes = getModel(_achiLoader, name, name, first);
        secondBytes = getModel(_achiLoader, name, name, second);
        const Ref<TextureResource> texture = readTexture(_achiLoader, name + "_material", name + "_material", material);
        // All three parts are required; a pair lacking one stores nothing, not even locally.
        if (!firstBytes || !secondBytes || !texture) return false;
        textureId = texture->id();
        for (auto& [model, bytes] : {std::pair(first, firstBytes), std::pair(second, secondBytes)}) {
            auto asset = make<QMRenderAsset>(name + model);
            asset->rawModel = bytes;
            assets.push(asset->name, asset);
        }
        // With name "a", `first` "m1" and `second` "m2", the assets are "am1" and "am2", and only
        // "am1" gets the texture.
        assets.getValue(name + first)->parserATFMaterials(first, texture);
        return true;
    };
    const CharacterVO& c = character;
    // The `||` chain stops at the first incomplete pair, so the remaining files aren't read in
    // vain.
    if (!pair(c.getFp1ModelName(1), data->ctFp1Model, c.getFp2ModelName(1), data->ctFp2Model, c.getFpMaterialName(1),
              data->ctFpTextureID) ||
        !pair(c.getTpUpModelName(1), data->ctTpUpModel, c.getTpLowModelName(1), data->ctTpLowModel,
              c.getTpMaterialName(1), data->ctTpTextureID) ||
        !pair(c.getFp1ModelName(2), data->tFp1Model, c.getFp2ModelName(2), data->tFp2Model, c.getFpMaterialName(2),
              data->tFpTextureID) ||
        !pair(c.getTpUpModelName(2), data->tTpUpModel, c.getTpLowModelName(2), data->tTpLowModel,
              c.getTpMaterialName(2), data->tTpTextureID))
        return false;
    for (const std::string& key : assets.keys()) characterAssets.push(key, assets.getValue(key));
    // An asset without content, stored for its key alone: finding the id in the table means that
    // the character is complete.
    characterAssets.push(id, make<QMRenderAsset>("cha"));
    send(LogicCtrlCmd::TYPE_CHARACTER_MODEL_DATA, data);
    return true;
}

// --- Weapons -----------------------------------------------------------------------------------------------------

bool QMRenderAssetsManager::parseWeapon(const std::string& id, bool) {
    // The two readers keep separate records of what is done. A weapon whose model is already
    // loaded can therefore still get its animations, and animations are read even if the model or
    // texture is missing.
    return PropConfig::instance().weapons.containsKey(id) &&
           inTurn({&QMRenderAssetsManager::readWeapon, &QMRenderAssetsManager::readWeaponAnimations}, id);
}

bool QMRenderAssetsManager::readWeapon(const std::string& id) {
    if (weaponAssets.containsKey(id)) return true;
    const WeaponVO& weapon = *PropConfig::instance().weapons.getValue(id);
    const std::string& model = modelOf(weapon);
    auto data = make<WeaponModelData>();
    data->weaponID = weapon.id;
    const Ref<ByteArray> held = getModel(_achiLoader, model, model, weapon.getFpModelName()),
                         seen = getModel(_achiLoader, model, model, weapon.getTpModelName());
    // Weapons can share a model, which is sent just once. If "a" and "b" both use model "m", the
    // message for "a" carries both models and its texture id, and the one for "b" only the ids,
    // with its model fields left empty.
    const bool isKnown = _weaponModelsSent.contains(model);
    if (!isKnown) {
        // Missing bytes are a failure only for a model that was not sent yet; those of a known
        // model may have been released since.
        if (!held || !seen) return false;
        data->fpModel = held;
        data->tpModel = seen;
    }
    const Ref<TextureResource> texture = readTexture(weapon.name);
    if (!texture) return false;
    data->textureID = texture->id();
    auto asset = make<QMRenderAsset>(weapon.name);
    // Can be null here if the model is known and its bytes are gone.
    asset->rawModel = seen;
    asset->parserATFMaterials(weapon.name + "_material", texture);
    weaponAssets.push(id, asset);
    // Recorded only after the texture was found too. Were it done earlier, a failed attempt would
    // make the next one send the weapon without its models.
    _weaponModelsSent.insert(model);
    send(LogicCtrlCmd::TYPE_WEAPON_MODEL_DATA, data);
    return true;
}

bool QMRenderAssetsManager::readWeaponAnimations(const std::string& id) {
    // `insert` reports whether the id is new, so this line both checks and records it. Since that
    // happens before reading, later calls return at once even if an animation was missing.
    if (!_weaponAnimationsSent.insert(id).second) return true;
    const WeaponVO& weapon = *PropConfig::instance().weapons.getValue(id);
    auto bundle = make<LogicCmdBundle>();
    // A set, because the arms and both upper bodies can name the same package, which then needs
    // removing only once. Another weapon using that package later finds the names of its sent
    // animations in `_animationsSent` and doesn't need the file for them.
    std::set<std::string> packages;
    packages.insert(addArms(*bundle, weapon.fpAnim));
    for (const char* body : {"tpUpAnim1_", "tpUpAnim2_"}) packages.insert(addUpper(*bundle, body, weapon.tpAnim));
    send(bundle);
    // The animations were sent and aren't needed here any more.
    if (_achiLoader)
        for (const std::string& package : packages)
            if (!package.empty()) _achiLoader->remove(package);
    return true;
}

// The package is named by the entry's "reel" attribute. An animation without an entry gives "",
// which `addArms` and `addUpper` treat as nothing to read.
static std::string packageOf(const std::string& animation) {
    const Ref<AnimVO> entry = AnimConfig::s().anims.getValue(animation);
    return entry ? entry->config.attr("reel") : "";
}

// Adds three animations from one package. For package "p" these are "weapon_p", which the logic
// worker knows as plain "p", and "fpAnim1_p" and "fpAnim2_p" under their own names. The package
// name is returned even if all of them were sent before, so that the caller can still remove the
// file.
std::string QMRenderAssetsManager::addArms(LogicCmdBundle& bundle, const std::string& animation) {
    const std::string package = packageOf(animation);
    if (package.empty()) return {};
    addAnimation(bundle, _achiLoader, package, "weapon_" + package, package);
    for (const char* arm : {"fpAnim1_", "fpAnim2_"}) addAnimation(bundle, _achiLoader, package, arm + package);
    return package;
}

std::string QMRenderAssetsManager::addUpper(LogicCmdBundle& bundle, const std::string& body,
                                            const std::string& animation) {
    // The body is part of the configuration key and, separately, of the member's name. With body
    // "tpUpAnim1_" and animation "x", the entry "tpUpAnim1_x" is looked up; if its package is "p",
    // the member read is "tpUpAnim1_p".
    const std::string package = packageOf(body + animation);
    if (!package.empty()) addAnimation(bundle, _achiLoader, package, body + package);
    return package;
}

/// `name`: the name under which the logic worker finds the animation; "": the same as `member`.
void QMRenderAssetsManager::addAnimation(LogicCmdBundle& bundle, const Ref<BulkLoader>& loader,
                                         const std::string& package, const std::string& member,
                                         const std::string& name) {
    const std::string& known = name.empty() ? member : name;
    // Tested before reading, since the package of an animation that was sent may already have been
    // removed.
    if (_animationsSent.contains(known)) return;
    const Ref<ByteArray> bytes = getAnimation(loader, package, member);
    // Not recorded as sent, so a later call for the same name looks for it again.
    if (!bytes) return debugLine("no animation " + member + " in " + package);
    _animationsSent.insert(known);
    _listModelDatas.push_back(bytes);
    auto data = make<AnimationData>();
    data->name = known;
    data->animation = bytes;
    // Only added to the bundle; the caller sends it, so that several animations travel together.
    bundle.ctrlCmds.push(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_ANIMATION_DATA, data));
}

/// Reads the animations of legs and of deaths, which all weapons share.
void QMRenderAssetsManager::parseAnimations() {
    // On a repeated call `addAnimation` skips what was sent, and `send` ignores a bundle that
    // stays empty.
    auto bundle = make<LogicCmdBundle>();
    for (const char* name : {"tpLowAnim1", "tpLowAnim2"}) addAnimation(*bundle, _animationLoader, "tpLowAnim", name);
    for (const char* name : {"tpUpAnim1_siwangAnim_tp", "tpUpAnim2_siwangAnim_tp"})
        addAnimation(*bundle, _animationLoader, "siwangAnim_tp", name);
    send(bundle);
}

/// Reads the common animations and those of the weapons used in the training course.
void QMRenderAssetsManager::parseTrainAnimations() {
    parseAnimations();
    // Calls the reader directly instead of through `inTurn`, so these are read at once even during
    // a battle. The check is needed because the reader expects a configured weapon.
    for (const char* weapon : {"1", "305", "901", "801"})
        if (PropConfig::instance().weapons.containsKey(weapon)) readWeaponAnimations(weapon);
}

// --- Adornments, and the weapon looks that the game-box client can set -------------------------------------------

bool QMRenderAssetsManager::parseAdornment(const std::string& id, bool) {
    // The equipment table can hold other kinds of goods too; the cast gives null for those.
    // `readAdornment` relies on this check, as it uses the cast's result directly.
    if (!PropConfig::instance().equipments.getValue(id).as<AdornmentVO>()) return false;
    return adornmentAssets.containsKey(id) || inTurn({&QMRenderAssetsManager::readAdornment}, id);
}

bool QMRenderAssetsManager::readAdornment(const std::string& id) {
    if (adornmentAssets.containsKey(id)) return true;
    const AdornmentVO& adornment = *PropConfig::instance().equipments.getValue(id).as<AdornmentVO>();
    const std::string& model = modelOf(adornment);
    auto data = make<AdornmentModelData>();
    data->adornmentID = adornment.id;
    const Ref<ByteArray> nan = getModel(_achiLoader, model, model, adornment.getNanModelName()),
                         nv = getModel(_achiLoader, model, model, adornment.getNvModelName());
    // As with weapons, adornments that share a model send it once, and later messages carry only
    // the ids.
    if (!_adornmentModelsSent.contains(model)) {
        if (!nan || !nv) return false;
        data->nanModel = nan;
        data->nvModel = nv;
    }
    const Ref<TextureResource> texture = readTexture(adornment.name);
    if (!texture) return false;
    data->textureID = texture->id();
    auto male = make<QMRenderAsset>(adornment.getNanModelName()),
         female = make<QMRenderAsset>(adornment.getNvModelName());
    male->rawModel = nan;
    female->rawModel = nv;
    male->parserATFMaterials(adornment.name + "_material", texture);
    // There is one texture for both models, so the materials are made once and handed to the
    // second asset.
    female->setATFMaterials(male->materials);
    // These keys come from `getNanName` and `getNvName`, whereas the assets themselves carry the
    // model names.
    adornmentAssets.push(adornment.getNanName(), male);
    adornmentAssets.push(adornment.getNvName(), female);
    // Marks the adornment as complete, like the "cha" asset of characters.
    adornmentAssets.push(id, make<QMRenderAsset>("ad"));
    _adornmentModelsSent.insert(model);
    send(LogicCtrlCmd::TYPE_ADORNMENT_MODEL_DATA, data);
    return true;
}

bool QMRenderAssetsManager::parseBoxWeapon(const std::string& id, bool) {
    const Ref<BoxWeaponVO> weapon = BoxWeaponConfig::getVO(id);
    if (!weapon) return false;
    // Box weapons share this table with ordinary weapons, so an id that either method stored
    // counts as loaded.
    if (weaponAssets.containsKey(id)) return true;
    const std::string& model = modelOf(*weapon);
    auto data = make<BoxWeaponModelData>();
    data->weaponID = weapon->id;
    // A known model isn't even looked up. Otherwise only the `fp` model is read, and it must
    // exist.
    if (!_boxWeaponModelsSent.contains(model)) {
        data->fpModel = getModel(_achiLoader, model, model, weapon->getFpModelName());
        if (!data->fpModel) return false;
    }
    const Ref<TextureResource> texture = readTexture(weapon->name);
    if (!texture) return false;
    data->textureID = texture->id();
    auto asset = make<QMRenderAsset>(weapon->name);
    asset->parserATFMaterials(weapon->name + "_material", texture);
    weaponAssets.push(id, asset);
    _boxWeaponModelsSent.insert(model);
    send(LogicCtrlCmd::TYPE_BOX_WEAPON_MODEL_DATA, data);

    auto bundle = make<LogicCmdBundle>();
    // Only the arms are added, no upper bodies. Unlike in `readWeaponAnimations`, the package
    // stays in the loader.
    addArms(*bundle, weapon->fpAnim);
    send(bundle);
    return true;
}

// --- Monsters ----------------------------------------------------------------------------------------------------

/// The names of all monster models: the standard models of the three kinds of monsters, then all others in the monster
/// configuration that the logic worker gets.
static std::vector<std::string> monsterModels() {
    std::vector<std::string> models;
    for (std::string_view model :
         {MonsterConfig::MODEL_BEETLE, MonsterConfig::MODEL_MUMMY, MonsterConfig::MODEL_SKELETON})
        models.emplace_back(model);
    const Xml table = Xml::fromValue(RenderSide::s().thread->XMLsToLogic["monsterConfig"]);
    // The search covers the standard models as well, so one that the configuration also lists is
    // not read twice. New names keep the order of the configuration.
    for (const Xml& monster : table.child("monsters").children("monster"))
        if (const std::string model = monster.attr("model"); std::ranges::find(models, model) == models.end())
            models.push_back(model);
    return models;
}

void QMRenderAssetsManager::parseMonsters() {
    auto bundle = make<LogicCmdBundle>();
    for (const std::string& model : monsterModels()) {
        auto data = make<MonsterModelData>();
        data->name = model;
        data->model = getMonsterModel(data->name);
        // All monsters share one texture file: for model "m" the data is "NPC_material_m" in
        // "monster_material".
        const Ref<TextureResource> texture =
            readTexture(_monsterLoader, "monster_material", "NPC_material", data->name);
        // Stored even without a texture, so each model has an entry in `monsterAssets`; its
        // texture id then keeps the default value.
        auto asset = make<QMRenderAsset>(data->name);
        if (texture) {
            data->textureID = texture->id();
            asset->parserATFMaterials(data->name, texture);
        }
        monsterAssets.push(data->name, asset);
        bundle->ctrlCmds.push(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_MONSTER_MODEL_DATA, data));
    }
    send(bundle);
    sendMonsterAnimations();
    // The loader is released last, after models, textures and animations were read. Its name is
    // needed for the removal, so the reference is cleared only afterwards, and a further call
    // would find no loader.
    if (_monsterLoader) LoadManager::removeLoader(_monsterLoader->name());
    _monsterLoader = {};
}

void QMRenderAssetsManager::sendMonsterAnimations() {
    auto bundle = make<LogicCmdBundle>();
    for (const Ref<AnimVO>& entry : MonsterConfig::s().animations.getArray()) {
        auto data = make<MonsterAnimationData>();
        data->name = entry->name;
        data->animation = getMonsterAnimation(entry->name);
        // Entries without data are left out, while `parseMonsters` sends a message for each model
        // regardless.
        if (data->animation) bundle->ctrlCmds.push(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_MONSTER_ANIMATION_DATA, data));
    }
    send(bundle);
}

// --- Infected characters -----------------------------------------------------------------------------------------

void QMRenderAssetsManager::parseEvils() {
    auto bundle = make<LogicCmdBundle>();
    for (const Ref<EvilVO>& evil : PropConfig::instance().evils.getArray()) {
        const std::string& name = evil->name;
        auto data = make<EvilModelData>();
        data->evilID = evil->id;
        auto model = [&](const std::string& part) { return getModel(_evilLoader, name, name, part); };
        // Returns the texture's id, or 0 if there is none. An asset is created only when a texture
        // was found, and it holds just that texture: the model bytes go into the message alone.
        auto texture = [&](const std::string& part, const std::string& member) {
            const Ref<TextureResource> made = readTexture(_evilLoader, name + "_material", name + "_material", member);
            if (!made) return 0;
            auto asset = make<QMRenderAsset>(name + part);
            asset->parserATFMaterials(part, made);
            evilAssets.push(asset->name, asset);
            return made->id();
        };
        data->fp1Model = model(evil->getFp1ModelName());
        data->fp2Model = model(evil->getFp2ModelName());
        data->tpUpModel = model(evil->getTpUpModelName());
        data->tpLowModel = model(evil->getTpLowModelName());
        // Each pair of models shares one texture, kept under the name of its first: for "e" with
        // the part "fp1" the key is "efp1".
        data->fpTextureID = texture(evil->getFp1ModelName(), evil->getFpMaterialName());
        data->tpTextureID = texture(evil->getTpUpModelName(), evil->getTpMaterialName());
        bundle->ctrlCmds.push(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_EVIL_MODEL_DATA, data));
    }
    send(bundle);
    // Must come before the loader is released below, so that packages are still held while the
    // animations are read.
    parseEvilAnimations();
    if (_evilLoader) LoadManager::removeLoader(_evilLoader->name());
    _evilLoader = {};
}

void QMRenderAssetsManager::parseEvilAnimations() {
    auto bundle = make<LogicCmdBundle>();
    // The list comes from the animation configuration and not from the characters above, so it is
    // walked once for all of them.
    for (const Ref<AnimVO>& entry : AnimConfig::s().evilAnims) {
        auto data = make<EvilAnimationData>();
        data->name = entry->name;
        data->animation = getEvilAnimation(entry->name);
        if (data->animation) bundle->ctrlCmds.push(make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_EVIL_ANIMATION_DATA, data));
    }
    send(bundle);
}

} // namespace qm
