/*
 * Takes the asset messages of the render side and fills the tables in which assets are looked up
 * by name or id. Outside a battle everything is parsed at once. During a battle the models of
 * characters, weapons and adornments, and the animations taken by `initAnimation`, wait in a queue
 * that `parseOneMesh3DModel` works off one step per call. The queue keeps its order, so the entry
 * that makes an asset known as complete is reached after the asset's models. Models are matched
 * with configuration entries by id, so those tables must be filled first.
 */
#include "battle/logic/assets/QMAssetsManager.h"

#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "config/AnimConfig.h"
#include "config/BoxWeaponConfig.h"
#include "config/MonsterConfig.h"
#include "config/PropConfig.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"

namespace qm {

QMAssetsManager& QMAssetsManager::instance() { return perWorker<QMAssetsManager>(); }

// The handlers keep a pointer to this manager, so it has to live as long as the thread can call
// them.
void QMAssetsManager::addCommands(QMLogicThread& thread) {
    auto on = [&]<class Data>(int32_t type, void (QMAssetsManager::*take)(const Data&)) {
        thread.ctrlCmdHandlers[type] = [this, take](const Value& data) {
            // A message whose content is missing or of another class is ignored, so the methods
            // below can rely on a reference to their own data class.
            if (const Ref<Data> content = data.as<Data>()) (this->*take)(*content);
        };
    };
    on(LogicCtrlCmd::TYPE_CHARACTER_MODEL_DATA, &QMAssetsManager::initCharacter);
    on(LogicCtrlCmd::TYPE_DOLL_MODEL_DATA, &QMAssetsManager::initDoll);
    on(LogicCtrlCmd::TYPE_ANIMATION_DATA, &QMAssetsManager::initAnimation);
    on(LogicCtrlCmd::TYPE_WEAPON_MODEL_DATA, &QMAssetsManager::initWeapon);
    on(LogicCtrlCmd::TYPE_BOX_WEAPON_MODEL_DATA, &QMAssetsManager::initBoxWeapon);
    on(LogicCtrlCmd::TYPE_ADORNMENT_MODEL_DATA, &QMAssetsManager::initAdornment);
    on(LogicCtrlCmd::TYPE_MONSTER_MODEL_DATA, &QMAssetsManager::initMonster);
    on(LogicCtrlCmd::TYPE_MONSTER_ANIMATION_DATA, &QMAssetsManager::initMonsterAnimation);
    on(LogicCtrlCmd::TYPE_EVIL_MODEL_DATA, &QMAssetsManager::initEvil);
    on(LogicCtrlCmd::TYPE_EVIL_ANIMATION_DATA, &QMAssetsManager::initEvilAnimation);
    on(LogicCtrlCmd::TYPE_EFFECT_MODEL_DATA, &QMAssetsManager::initEffectModels);
    on(LogicCtrlCmd::TYPE_EFFECT_ATF_DATA, &QMAssetsManager::initEffectTextures);
    on(LogicCtrlCmd::TYPE_MAP_INIT_DATA, &QMAssetsManager::initMap);
    on(LogicCtrlCmd::TYPE_SKYBOX_INIT_DATA, &QMAssetsManager::initSkybox);
}

// --- At once or a bit at a time ----------------------------------------------------------------------------------

static QMLogicThread* logicThread() { return QMThreadProxy::instance().logicThread().get(); }
// Without a logic thread this is false, and assets are parsed at once.
static bool inBattle() { return logicThread() && logicThread()->battle; }

/// Stored under an id to mark that all parts of its asset are there.
static Ref<QMAsset> mark() { return make<QMAsset>("whole"); }

// The asset may be used as a key holder right away, but during a battle its `modelList` stays
// empty until the queue reaches this entry.
void QMAssetsManager::addModel(const Ref<QMAsset>& asset, const std::string& name, const Ref<ByteArray>& bytes,
                               const std::string& cacheName) {
    if (inBattle()) _unParsedMesh3Ds.push_back({Pending::MODEL, asset, name, bytes, cacheName, {}});
    else asset->parserModel(name, bytes, cacheName);
}

// Has to be called after `addModel` for each part of the asset. During a battle the id then enters
// the table behind those parts, and whoever finds the id can count on the models having been dealt
// with.
void QMAssetsManager::addWhole(const Assets& table, const std::string& id, const Ref<QMAsset>& asset) {
    // The table is copied into the entry, and below into a temporary, before the push. This relies
    // on copies of such a table sharing their contents.
    if (inBattle()) _unParsedMesh3Ds.push_back({Pending::WHOLE, asset, id, {}, {}, table});
    else Assets(table).push(id, asset);
}

/// An entry that can't be parsed is dropped: it has already left the queue.
void QMAssetsManager::parseOneMesh3DModel() {
    if (_unParsedMesh3Ds.empty()) return;
    Pending entry = std::move(_unParsedMesh3Ds.front());
    _unParsedMesh3Ds.pop_front();
    // Unfinished work returns to the front, not the back, so one asset is completed before the
    // next begins. If a first model takes three steps and a second takes one, a mark queued behind
    // them is handled by the fifth call.
    if (!parse(entry)) _unParsedMesh3Ds.push_front(std::move(entry));
}

bool QMAssetsManager::parse(Pending& entry) {
    switch (entry.kind) {
    case Pending::MODEL: return entry.asset->parserModel(entry.name, entry.bytes, entry.cacheName, true, true);
    case Pending::ANIMATION:
        // The switch is looked up again on each step. That gives the same one each time, because
        // `switcherOf` stores the switches by name.
        return entry.asset->parseAnimation(entry.name, entry.bytes, switcherOf(*entry.asset), {}, true);
    case Pending::WHOLE: entry.table.push(entry.name, entry.asset);
    }
    return true;
}

// --- People and what they wear -----------------------------------------------------------------------------------

void QMAssetsManager::initCharacter(const CharacterModelData& data) {
    const std::string id = toText(data.chaID);
    const Ref<CharacterVO> character = PropConfig::instance().characters.getValue(id);
    // The id enters the table last, so finding it means that an earlier message has been handled
    // completely.
    if (!character || characterAssets.containsKey(id)) return;
    auto add = [&](const std::string& part, const Ref<ByteArray>& bytes, int32_t texture) {
        const std::string key = character->name + part;
        // A part needs both a model and a texture; a texture id of 0 counts as none. The check of
        // the key matters while an earlier message still waits in the queue: the id isn't in the
        // table yet, but the parts are, and they aren't queued twice.
        if (!bytes || texture == 0 || characterAssets.containsKey(key)) return;
        auto asset = make<QMAsset>(key);
        addModel(asset, key, bytes);
        asset->addMaterials(key, texture);
        // The part is listed at once, possibly before its model is parsed. Code that needs the
        // meshes has to look for the character's id instead.
        characterAssets.push(key, asset);
    };
    // The argument 1 goes with the `ct` models and 2 with the `t` models. Within each group the
    // two `Fp` parts share one texture and the two `Tp` parts another.
    add(character->getFp1ModelName(1), data.ctFp1Model, data.ctFpTextureID);
    add(character->getFp2ModelName(1), data.ctFp2Model, data.ctFpTextureID);
    add(character->getTpUpModelName(1), data.ctTpUpModel, data.ctTpTextureID);
    add(character->getTpLowModelName(1), data.ctTpLowModel, data.ctTpTextureID);
    add(character->getFp1ModelName(2), data.tFp1Model, data.tFpTextureID);
    add(character->getFp2ModelName(2), data.tFp2Model, data.tFpTextureID);
    add(character->getTpUpModelName(2), data.tTpUpModel, data.tTpTextureID);
    add(character->getTpLowModelName(2), data.tTpLowModel, data.tTpTextureID);
    addWhole(characterAssets, id, mark());
}

void QMAssetsManager::initDoll(const DollModelData& data) {
    // "doll" is the mark for the whole set and is pushed after the four parts. The parts are
    // parsed at once even during a battle, so no queue entry is needed.
    if (characterDollAssets.containsKey("doll")) return;
    for (auto& [key, bytes] : {std::pair{"dollnan_tp_up", data.nanTpUpModel},
                               {"dollnan_tp_low", data.nanTpLowModel},
                               {"dollnv_tp_up", data.nvTpUpModel},
                               {"dollnv_tp_low", data.nvTpLowModel}}) {
        if (!bytes || characterDollAssets.containsKey(key)) continue;
        auto asset = make<QMAsset>(key);
        constexpr bool upload = false; // collision bodies aren't drawn
        asset->parserModel(key, bytes, {}, upload);
        characterDollAssets.push(key, asset);
    }
    characterDollAssets.push("doll", mark());
}

void QMAssetsManager::initWeapon(const WeaponModelData& data) {
    const std::string id = toText(data.weaponID);
    const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(id);
    if (!weapon || weaponAssets.containsKey(id)) return;
    auto asset = make<QMAsset>(weapon->name);
    asset->addMaterials(weapon->name + "_material", data.textureID);
    // The model name is passed as the cache name too, so weapons with the same model share its
    // meshes and differ only in their texture. It is also the name under which `model()` finds the
    // mesh, not the longer one given first.
    addModel(asset, weapon->name + weapon->getFpModelName(), data.fpModel, weapon->getFpModelName());
    addModel(asset, weapon->name + weapon->getTpModelName(), data.tpModel, weapon->getTpModelName());
    // Unlike a character's parts, the weapon itself is the entry, so during a battle it can't be
    // found before both models have had their turn.
    addWhole(weaponAssets, id, asset);
}

void QMAssetsManager::initBoxWeapon(const BoxWeaponModelData& data) {
    const std::string id = toText(data.weaponID);
    const Ref<BoxWeaponVO> weapon = BoxWeaponConfig::getVO(id);
    // Box weapons share `weaponAssets` with the other weapons, so an id that either kind has taken
    // is skipped here.
    if (!weapon || weaponAssets.containsKey(id)) return;
    auto asset = make<QMAsset>(weapon->name);
    asset->parserModel(weapon->name + weapon->getFpModelName(), data.fpModel, weapon->getFpModelName());
    asset->addMaterials(weapon->name + "_material", data.textureID);
    weaponAssets.push(id, asset);
}

void QMAssetsManager::initAdornment(const AdornmentModelData& data) {
    const std::string id = toText(data.adornmentID);
    // The cast gives null for equipment of another class, and the message is then dropped like one
    // with an unknown id.
    const auto adornment = PropConfig::instance().equipments.getValue(id).as<AdornmentVO>();
    if (!adornment || adornmentAssets.containsKey(id)) return;
    auto asset = make<QMAsset>(adornment->name);
    asset->addMaterials(adornment->name + "_material", data.textureID);
    addModel(asset, adornment->name + adornment->getNanModelName(), data.nanModel, adornment->getNanModelName());
    addModel(asset, adornment->name + adornment->getNvModelName(), data.nvModel, adornment->getNvModelName());
    addWhole(adornmentAssets, id, asset);
}

// --- Monsters and the infected -----------------------------------------------------------------------------------

static void uploadAgain(const Ref<QMAsset>& asset) {
    // An infected's part may have no entry under its key, so null is allowed here.
    if (!asset) return;
    for (const Ref<QMModelAsset>& model : asset->modelList)
        for (const Ref<Mesh>& mesh : model->modelList) mesh->geometry->requestUpload();
}

void QMAssetsManager::initMonster(const MonsterModelData& data) {
    // A repeated message only makes the render side get the geometry again. The model and texture
    // id it carries are not used.
    if (monsterAssets.containsKey(data.name)) return uploadAgain(monsterAssets.getValue(data.name));
    auto asset = make<QMAsset>(data.name);
    asset->parserModel(data.name, data.model);
    asset->addMaterials(data.name, data.textureID);
    // Pushed after parsing: if the parser throws, the name stays free and a later message can
    // bring the monster again.
    monsterAssets.push(data.name, asset);
}

void QMAssetsManager::initEvil(const EvilModelData& data) {
    const std::string id = toText(data.evilID);
    const Ref<EvilVO> evil = PropConfig::instance().evils.getValue(id);
    if (!evil) return;
    // Read once before the parts are added, so all four parts are treated alike: either all are
    // parsed or all are uploaded again.
    const bool known = evilAssets.containsKey(id);
    auto add = [&](const std::string& part, const Ref<ByteArray>& bytes, int32_t texture) {
        const std::string key = evil->name + part;
        if (known) return uploadAgain(evilAssets.getValue(key));
        auto asset = make<QMAsset>(key);
        // The model and its material are named after the part alone, while the key in the table
        // has the infected's name in front. Lookups inside the asset must use the short name.
        asset->parserModel(part, bytes);
        asset->addMaterials(part, texture);
        // If two parts have the same name, the first keeps the key.
        if (!evilAssets.containsKey(key)) evilAssets.push(key, asset);
    };
    add(evil->getFp1ModelName(), data.fp1Model, data.fpTextureID);
    add(evil->getFp2ModelName(), data.fp2Model, data.fpTextureID);
    add(evil->getTpUpModelName(), data.tpUpModel, data.tpTextureID);
    add(evil->getTpLowModelName(), data.tpLowModel, data.tpTextureID);
    if (!known) evilAssets.push(id, mark());
}

// --- Movements ---------------------------------------------------------------------------------------------------

Ref<ClipSwitch> QMAssetsManager::switcherOf(const std::string& name) {
    if (Ref<ClipSwitch> known = _switchers.getValue(name)) return known;
    auto switcher = make<ClipSwitch>();
    switcher->controller = make<AnimationController>(switcher);
    _switchers.push(name, switcher);
    return switcher;
}

/// The `ClipSwitch` that plays an animation. Some animations share a switch, so that a body can blend between them.
Ref<ClipSwitch> QMAssetsManager::switcherOf(const QMAsset& animation) {
    // Reads the configuration without a check, so it must be set. `initAnimation` makes sure of
    // that before it parses or queues anything.
    const std::string shared = animation.config->config.attr("switcher");
    return switcherOf(shared.empty() ? animation.name : shared);
}

void QMAssetsManager::initAnimation(const AnimationData& data) {
    if (animAssets.containsKey(data.name)) return;
    auto asset = make<QMAsset>(data.name);
    asset->config = AnimConfig::s().anims.getValue(data.name);
    // Thrown before the asset is stored, so the name isn't taken by an animation that can't be
    // played.
    if (!asset->config) throw Error("no entry in the table for the animation " + data.name);
    // Stored before parsing, unlike a weapon. This keeps a repeated message from queueing the
    // animation twice, but during a battle the entry can exist before its movements do.
    animAssets.push(data.name, asset);
    if (inBattle()) _unParsedMesh3Ds.push_back({Pending::ANIMATION, asset, data.name, data.animation, {}, {}});
    else asset->parseAnimation(data.name, data.animation, switcherOf(*asset));
}

// Parses at once, even during a battle. The switch is chosen by the animation's own name; the
// "switcher" attribute has no effect here. With a null `config` the asset is still stored, but its
// clips are dropped by `takeClips`.
void QMAssetsManager::initAnimationOf(const Assets& table, const std::string& name, const Ref<ByteArray>& bytes,
                                      const Ref<AnimVO>& config) {
    if (table.containsKey(name)) return;
    auto asset = make<QMAsset>(name);
    asset->config = config;
    asset->parseAnimation(name, bytes, switcherOf(name));
    Assets(table).push(name, asset);
}

void QMAssetsManager::initMonsterAnimation(const MonsterAnimationData& data) {
    initAnimationOf(monsterAnimationAssets, data.name, data.animation,
                    MonsterConfig::s().animations.getValue(data.name));
}

void QMAssetsManager::initEvilAnimation(const EvilAnimationData& data) {
    Ref<AnimVO> config;
    for (const Ref<AnimVO>& entry : AnimConfig::s().evilAnims)
        if (entry->name == data.name) config = entry;
    initAnimationOf(evilAnimationAssets, data.name, data.animation, config);
}

// --- Effects and maps --------------------------------------------------------------------------------------------

void QMAssetsManager::initEffectModels(const EffectModelData& data) {
    // The effects come as one set: as soon as the table has an entry, later messages are ignored
    // as a whole, even if they bring new names.
    if (effectModelAssets.size() > 0) return;
    for (int i = 0; i < data.names.size(); ++i) {
        auto asset = make<QMAsset>(data.names.at(i));
        // `names` and `models` belong together by position, and the number of names decides how
        // many are read.
        asset->parserModel(asset->name, data.models.get(i));
        effectModelAssets.push(asset->name, asset);
    }
}

void QMAssetsManager::initEffectTextures(const EffectATFData& data) {
    if (effectATFResourceAssets.size() > 0) return;
    for (int i = 0; i < data.effectNames.size(); ++i)
        effectATFResourceAssets.push(data.effectNames.at(i), make<TextureRef>(data.effectATFIDs.get(i)));
}

static void addMaterials(QMAsset& asset, const List<std::string>& names, const List<int32_t>& ids) {
    for (int i = 0; i < names.size(); ++i) asset.addMaterials(names.at(i), ids.get(i));
}

void QMAssetsManager::initMap(const MapInitData& data) {
    // Tells the render side that all assets sent before the map have been taken, so that it continues to load.
    logicThread()->addOneRenderCtrlCmd(make<RenderCtrlCmd>(RenderCtrlCmd::TYPE_ANIMATION_READY_DATA));
    // A map isn't looked up first as other assets are, so each message parses its models anew, at
    // once and without the shared cache.
    auto asset = make<QMAsset>(data.name);
    for (int i = 0; i < data.modelNames.size(); ++i) asset->parserModel(data.modelNames.at(i), data.models.get(i));
    addMaterials(*asset, data.materialNames, data.materialIDs);
    mapAssets.push(data.name, asset);
    // Gets only the name, so the map has to be in the table before this call.
    uploadMap(data.name);
}

// A skybox has materials only. Its `modelList` stays empty, and there is nothing to parse or
// queue.
void QMAssetsManager::initSkybox(const SkyboxInitData& data) {
    if (skyboxAssets.containsKey(data.name)) return;
    auto asset = make<QMAsset>(data.name);
    addMaterials(*asset, data.materialNames, data.materialIDs);
    skyboxAssets.push(data.name, asset);
}

} // namespace qm
