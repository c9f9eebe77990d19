/*
 * Reads models, animations and textures from loaded packages, passes them to the logic worker as
 * commands, and releases them again. The `parse` methods build each shared command once and keep
 * it, and `sendPreResourceToLogic` sends those that exist by then. Of the shared effect textures
 * the logic worker gets only names and ids; the textures themselves stay here. Model and texture
 * bytes that must be freed early are recorded in two lists when they are read. Anything sent
 * through `send` makes the next `disposeAll3DResources` do its work again.
 */
#include "battle/render/assets/QMRenderAssetsManager.h"

#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "config/EffectConfig.h"
#include "config/PaintConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/loadingtypes/BundleItems.h"
#include "loading/LoadManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "platform/core/PerWorker.h"
#include "platform/display/skin/Symbols.h"
#include "platform/gpu/GpuStage.h"
#include "platform/render/ProgramResource.h"
#include "platform/render/Streams.h"
#include "platform/render/TextureResource.h"
#include "platform/sound/SoundStore.h"

namespace qm {

QMRenderAssetsManager& QMRenderAssetsManager::instance() { return perWorker<QMRenderAssetsManager>(); }

// --- Packages ----------------------------------------------------------------------------------------------------

/// Reads the data named "HOLDER_MEMBER" of a loaded package. Packages marked as `unloadable` hold their data
/// themselves; the data of all others is in the global table `Symbols`.
Ref<ByteArray> QMRenderAssetsManager::read(const Ref<BulkLoader>& loader, const std::string& item,
                                           const std::string& holder, const std::string& member) {
    if (!loader) return {};
    // For example, the holder "doll" and the member "nan_tp_up" give "doll_nan_tp_up".
    const std::string name = holder + "_" + member;
    // `item` matters only for packages that hold their own data. If the item isn't found or is of
    // another type, the name is looked up in `Symbols`.
    const auto package = loader->get(item).as<CacheBinaryItem>();
    const Ref<ByteArray> bytes =
        package && package->unloadable ? package->getBinaryDataByName(name) : Symbols::instance().bytes(name);
    // Missing and empty data look the same to callers, who need to test only for null.
    if (!bytes || bytes->length() == 0) return {};
    bytes->setShareable(true); // so that the bytes reach the logic worker without a copy
    return bytes;
}

// The item is the package's name with "_model" added, so "monster" is read from "monster_model".
// The bytes are recorded, and `deleteModels` will empty them, so whoever keeps the result must be
// done with it by then.
Ref<ByteArray> QMRenderAssetsManager::getModel(const Ref<BulkLoader>& loader, const std::string& package,
                                               const std::string& holder, const std::string& member) {
    const Ref<ByteArray> bytes = read(loader, package + "_model", holder, member);
    if (bytes) _listModelDatas.push_back(bytes);
    return bytes;
}

Ref<ByteArray> QMRenderAssetsManager::getAnimation(const Ref<BulkLoader>& loader, const std::string& package,
                                                   const std::string& member) {
    // Here the package's name is both the item and the start of the data's name. The effects and
    // their textures use this path too. Nothing is recorded, so `disposeByteArrays` leaves these
    // bytes alone.
    return read(loader, package, package, member);
}
Ref<ByteArray> QMRenderAssetsManager::getMonsterModel(const std::string& name) {
    return getModel(_monsterLoader, "monster", "NPC", name);
}
Ref<ByteArray> QMRenderAssetsManager::getMonsterAnimation(const std::string& name) const {
    // The item and the prefix differ here: the data is in "monster_animation", but its names begin
    // with "animationNPC_".
    return read(_monsterLoader, "monster_animation", "animationNPC", name);
}
Ref<ByteArray> QMRenderAssetsManager::getEvilAnimation(const std::string& name) const {
    return read(_evilLoader, "evil_animation", "animationEvil", name);
}
Ref<ByteArray> QMRenderAssetsManager::getShowAnimation(const std::string& name) const {
    return getAnimation(_loader, "animationShow", name);
}
Ref<ByteArray> QMRenderAssetsManager::getEffectModel(const Ref<BulkLoader>& loader, const std::string& name) {
    // The word appears on both sides of the name: "grenade" becomes "effect_grenade_effect".
    return getAnimation(loader, "effect", name + "_effect");
}
Ref<TextureResource> QMRenderAssetsManager::getEffectATF(const Ref<BulkLoader>& loader, const std::string& name) {
    // Unlike `readTexture`, this neither records the bytes nor starts an upload, and it returns a
    // resource in every case.
    return make<TextureResource>(getAnimation(loader, "battleEffect", name));
}
Ref<TextureResource> QMRenderAssetsManager::getPaintATF(const Ref<BulkLoader>& loader, const std::string& name) {
    return make<TextureResource>(getAnimation(loader, "painting", name));
}

// Returns null if the package lacks the texture. The bytes are recorded for `disposeByteArrays`,
// and the upload is requested at once if there is a GPU context.
Ref<TextureResource> QMRenderAssetsManager::readTexture(const Ref<BulkLoader>& loader, const std::string& item,
                                                        const std::string& holder, const std::string& member) {
    const Ref<ByteArray> bytes = getATFMaterial(loader, item, holder, member);
    if (!bytes) return {};
    _listMatiralDatas.push_back(bytes);
    auto texture = make<TextureResource>(bytes);
    if (GpuStage::instance().context()) texture->uploadSoon();
    return texture;
}

// --- To the logic worker -----------------------------------------------------------------------------------------

void QMRenderAssetsManager::send(const Ref<LogicCmdBundle>& bundle) {
    if (bundle->ctrlCmds.empty()) return;
    // From here on there is something to release, which `disposeAll3DResources` checks. An empty
    // bundle doesn't get this far and so doesn't count.
    _isAll3DReleased = false;
    // Without a render thread the bundle is dropped, and the caller isn't told.
    if (const Ref<QMRenderThread>& thread = QMThreadProxy::instance().renderThread()) thread->sendCmdToLogic(bundle);
}

void QMRenderAssetsManager::send(int32_t type, const Ref<Record>& data) {
    auto bundle = make<LogicCmdBundle>();
    bundle->ctrlCmds.push(make<LogicCtrlCmd>(type, data));
    send(bundle);
}

/// Sends the assets that all battles share, without those that aren't loaded yet.
void QMRenderAssetsManager::sendPreResourceToLogic() {
    auto bundle = make<LogicCmdBundle>();
    bundle->ctrlCmds = List<Ref<LogicCtrlCmd>>::of();
    // A command is null until its `parse` method has run.
    for (const Ref<LogicCtrlCmd>& command : {_cmdDollModel, _cmdEffectModel, _cmdEffectTexture})
        if (command) bundle->ctrlCmds.push(command);
    // The two large pictures of all particles left the GPU with the last battle. No shot should have to wait for them.
    if (effectATFResourceAsset && GpuStage::instance().context())
        for (const Ref<QMRenderMaterialAsset>& effect : effectATFResourceAsset->materials)
            if (effect->name.starts_with("particleEffect")) effect->textureResource->uploadSoon();
    // Goes past `send`, so a bundle without commands is passed on as well, and `_isAll3DReleased`
    // keeps its value. The render thread must exist at this point.
    QMThreadProxy::instance().renderThread()->sendPreResourceToLogic(bundle);
}

// --- Assets that all battles share -------------------------------------------------------------------------------

void QMRenderAssetsManager::parseDoll() {
    // The command is kept for all later battles. Call this only when the package is loaded: a
    // model that is missing now is stored as null and not read again.
    if (_cmdDollModel) return;
    auto data = make<DollModelData>();
    // Uses `read` rather than `getModel`, which would record the bytes. `deleteModels` would then
    // empty them, and the kept command would have nothing to send in the next battle.
    auto model = [this](const char* member) { return read(_loader, "doll_model", "doll", member); };
    data->nanTpUpModel = model("nan_tp_up");
    data->nanTpLowModel = model("nan_tp_low");
    data->nvTpUpModel = model("nv_tp_up");
    data->nvTpLowModel = model("nv_tp_low");
    _cmdDollModel = make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_DOLL_MODEL_DATA, data);
}

void QMRenderAssetsManager::parseEffectModels() {
    if (_cmdEffectModel) return;
    auto data = make<EffectModelData>();
    for (const std::string& name : EffectConfig::s().effects) {
        // Names and models belong together by their index, so a name is added even if its model is
        // missing.
        data->names.push(name);
        data->models.push(getEffectModel(_loader, name));
    }
    _cmdEffectModel = make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_EFFECT_MODEL_DATA, data);
}

// Each name is a member of the package "battleEffect", so "hp" is read as "battleEffect_hp". It is
// also the name under which the logic worker receives the texture's id. The first entry supplies
// the `textureId` of the whole asset.
static constexpr const char* EFFECT_TEXTURES[] = {"buqiangtexiao",
                                                  "buqiangtexiao1",
                                                  "buqiangtexiao2",
                                                  "buqiangtexiao3",
                                                  "buqiangtexiao1_fp",
                                                  "gunlight",
                                                  "grenade",
                                                  "dankeng",
                                                  "daokeng",
                                                  "supplybox",
                                                  "wuqixiang",
                                                  "danyaoxiang",
                                                  "ammo",
                                                  "slow",
                                                  "boost",
                                                  "gold",
                                                  "shoot",
                                                  "hp",
                                                  "bullet",
                                                  "arrow",
                                                  "yiliaobao",
                                                  "evilOnAbilityAtlas",
                                                  "laser",
                                                  "particleEffect",
                                                  "particleEffectOp",
                                                  "charred",
                                                  "c4halo",
                                                  "blood1",
                                                  "blood2",
                                                  "blood3",
                                                  "blood4",
                                                  "c4Explosition",
                                                  "grenadeRibbon",
                                                  "grenadeRainbowRibbon",
                                                  "xmasCharred",
                                                  "beam",
                                                  "nameplateBg",
                                                  "nameplateBlood",
                                                  "hpSupply",
                                                  "levelSupply",
                                                  "weaponSupply",
                                                  "jiguang",
                                                  "c4a",
                                                  "c4b",
                                                  "evil_mother",
                                                  "liudan"};

void QMRenderAssetsManager::parseEffectTextures() {
    if (_cmdEffectTexture) return;
    // This asset holds the references that keep the textures alive, since the command contains
    // nothing but their ids.
    effectATFResourceAsset = make<QMRenderAsset>("effect");
    auto data = make<EffectATFData>();
    // Fills three lists in step, so that a position means the same texture in each of them.
    auto add = [&](const std::string& name, const Ref<TextureResource>& texture) {
        effectATFResourceAsset->parserATFMaterials(name, texture);
        data->effectNames.push(name);
        data->effectATFIDs.push(texture->id());
    };
    for (const char* name : EFFECT_TEXTURES) add(name, getEffectATF(_loader, name));
    // The paints come from another package but follow the effects in the same lists, so they are
    // found by name in the same way.
    for (const Ref<PaintVO>& paint : PaintConfig::getAllPaints())
        add(paint->assetName, getPaintATF(_loader, paint->assetName));
    _cmdEffectTexture = make<LogicCtrlCmd>(LogicCtrlCmd::TYPE_EFFECT_ATF_DATA, data);
}

// --- After the GPU context was lost and created again ------------------------------------------------------------

template <class... Kinds, class Work>
static void eachRegistry(Work work) {
    (work(static_cast<AnyRegistry&>(Registry<Kinds>::instance())), ...);
}

void QMRenderAssetsManager::refreshAll3DResources() {
    // The registries are visited in the order in which they are listed, from the index streams to
    // the programs.
    eachRegistry<IndexStream, VertexStream, TextureResource, ProgramResource>(
        [](AnyRegistry& registry) { registry.refreshAll(); });
}
void QMRenderAssetsManager::uploadAll3DResources() {
    // Hands the current context to each registry, so the new context must exist before this is
    // called.
    eachRegistry<IndexStream, VertexStream, TextureResource, ProgramResource>(
        [](AnyRegistry& registry) { registry.uploadInUse(GpuStage::instance().context()); });
}

// --- Releasing memory --------------------------------------------------------------------------------------------

static void empty(std::vector<Ref<ByteArray>>& list) {
    // The list is already empty when the loop starts, and the old content lives until the loop
    // ends. `clear` empties the arrays themselves, so other holders of a reference lose the data
    // too.
    for (const Ref<ByteArray>& bytes : std::exchange(list, {})) bytes->clear();
}

// Affects only what `getModel` recorded. The models of the dolls and effects remain, because they
// are read in other ways.
void QMRenderAssetsManager::deleteModels() {
    empty(_listModelDatas);
    debugLine("删除前台进程Model!");
}

void QMRenderAssetsManager::disposeByteArrays() {
    // Models can be dropped alone through `deleteModels`; here the bytes of the textures go as
    // well.
    deleteModels();
    empty(_listMatiralDatas);
}

void QMRenderAssetsManager::disposeLoaders() {
    // Makes a second call harmless. Only the loader of the animations is given up; the others
    // stay.
    if (!_animationLoader) return;
    // The manager knows the loader by its name, which must be read before the reference is
    // dropped.
    LoadManager::removeLoader(_animationLoader->name());
    _animationLoader = {};
}

void QMRenderAssetsManager::disposeAll3DResources() {
    // Several calls in a row release only once, until `send` clears the flag.
    if (!_isAll3DReleased) {
        _isAll3DReleased = true;
        releaseBattleResources();
        _unPassedAssets.clear();
        disposeNameBoardBitmapTexture();
        // `effectATFResourceAsset` isn't in this list: its textures are shared by all battles, and
        // `sendPreResourceToLogic` uploads two of them again for the next one.
        for (Assets* assets : {&characterAssets, &weaponAssets, &adornmentAssets, &monsterAssets, &evilAssets,
                               &mapAssets, &skyboxAssets})
            *assets = {};
        // The records of what was sent must go together with the assets, or they would still name
        // things that are gone.
        for (auto* sent : {&_animationsSent, &_weaponAnimationsSent, &_weaponModelsSent, &_adornmentModelsSent,
                           &_boxWeaponModelsSent})
            sent->clear();
        Mesh3DLoadThread::instance().dispose();
        // The bytes are emptied after the maps above were cleared, so no asset in them is left
        // with empty data.
        disposeByteArrays();
        SoundStore::instance().disposeAll();
        _toBeLoadedSounds.clear();
    }
    debugLine("前台释放所有3D资源!");
}

} // namespace qm
