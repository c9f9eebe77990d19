// Models for the lobby's previews, made from battle assets and their textures.
#include "battle/logic/assets/QMAsset.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/assets/QMShowAsset.h"
#include "battle/render/QMRenderThread.h"
#include "config/AnimConfig.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/render/Uploads.h"
#include "platform/scene/animation/ClipSwitch.h"

namespace qm {

// True if the battle asset is already there. Otherwise this requests it and returns false, so the
// caller has to ask again later; nothing here waits for the load.
bool QMRenderAssetsManager::isWanted(const Assets& assets, const std::string& id) {
    if (assets.containsKey(id)) return true;
    const Mesh3DLoadThread& loading = Mesh3DLoadThread::instance();
    // An id that `Mesh3DLoadThread` already holds, waiting or loaded, isn't queued a second time.
    if (!loading.toBeLoadedMesh3Ds.contains(id) && !loading.loadedMesh3Ds.contains(id)) toBeLoadedMesh3Ds.insert(id);
    _isAll3DReleased = false; // so that `disposeAll3DResources` stops the loading if a battle begins meanwhile
    RenderSide::s().thread->loadResource();
    return false;
}

/// Takes the bytes of the model out of a battle asset. Null if a battle has already released them.
static Ref<ByteArray> takeRaw(const Ref<QMRenderAsset>& asset) {
    // The exchange empties `rawModel`, so the bytes of an asset can be taken once and a second
    // call gets null. Empty bytes count as missing too.
    const Ref<ByteArray> bytes = asset ? std::exchange(asset->rawModel, {}) : Ref<ByteArray>();
    return bytes && bytes->length() > 0 ? bytes : Ref<ByteArray>();
}

// A character needs four models: an upper and a lower one for each of the two sides. False means
// "not yet" or "unknown id", and the call can be repeated until it returns true.
bool QMRenderAssetsManager::parseShowCharacter(const std::string& id) {
    const Ref<CharacterVO> character = PropConfig::instance().characters.getValue(id);
    if (!character) return false;
    if (showCharacterAssets.containsKey(id)) return true;
    if (!isWanted(characterAssets, id)) {
        debugLine("charactor not ready! id:" + id);
        return false;
    }
    for (int32_t side : {1, 2}) {
        const std::string upper = character->name + character->getTpUpModelName(side);
        for (const std::string& name : {upper, character->name + character->getTpLowModelName(side)}) {
            // Models finished by an earlier call that stopped halfway are skipped. Without this,
            // `takeRaw` would find their bytes already taken and the character could never be
            // completed.
            if (showCharacterAssets.containsKey(name)) continue;
            const Ref<ByteArray> bytes = takeRaw(characterAssets.getValue(name));
            if (!bytes) return false;
            auto asset = make<QMShowAsset>(name);
            asset->parserModel(name, bytes);
            // The lower model has no texture of its own here: both models of a side use the first
            // material of the upper one.
            asset->addMaterials(name, characterAssets.getValue(upper)->materials.front()->textureResource);
            showCharacterAssets.push(name, asset);
        }
    }
    // This asset has no model; it only marks the id as complete for the check at the top. It must
    // be added last, or a character with missing parts would count as finished.
    showCharacterAssets.push(id, make<QMShowAsset>("scha"));
    uploadShowGeometry();
    return true;
}

bool QMRenderAssetsManager::parseShowWeapon(const std::string& id) {
    const Ref<WeaponVO> weapon = PropConfig::instance().weapons.getValue(id);
    if (!weapon) return false;
    if (showWeaponAssets.containsKey(id)) return true;
    if (!isWanted(weaponAssets, id)) {
        debugLine("weapon not ready! id:" + id);
        return false;
    }
    // A weapon is a single model, so its asset is stored under the id itself and no extra mark is
    // needed.
    return show(showWeaponAssets, id, weapon->name, weapon->getTpModelName(), weaponAssets.getValue(id));
}

/// Adds an asset for previews to `table`, made from a battle asset. Assets with the same `model` share its meshes.
bool QMRenderAssetsManager::show(const ShowAssets& table, const std::string& key, const std::string& name,
                                 const std::string& model, const Ref<QMRenderAsset>& from) {
    const Ref<ByteArray> bytes = takeRaw(from);
    // Missing bytes are no obstacle if an earlier asset has already put the same `model` into the
    // cache. For example, if two items use one model and the bytes of the second are gone, the
    // second still gets the cached meshes and its own texture.
    if (!from || (!bytes && !QMShowAsset::s().modelAssetCache.containsKey(model))) return false;
    auto asset = make<QMShowAsset>(name);
    asset->parserModel(name + model, bytes, model);
    asset->addMaterials(name + "_material", from->materials.front()->textureResource);
    ShowAssets(table).push(key, asset);
    uploadShowGeometry();
    return true;
}

// An adornment has two variants, each with its own key and model. As with characters, the id is
// added as a mark only when both are in the table, and a repeated call makes just the variant that
// is still missing.
bool QMRenderAssetsManager::parseShowAdornments(const std::string& id) {
    const auto adornment = PropConfig::instance().equipments.getValue(id).as<AdornmentVO>();
    if (!adornment) return false;
    if (showAdornmentAssets.containsKey(id)) return true;
    if (!isWanted(adornmentAssets, id)) return false;
    const AdornmentVO& it = *adornment;
    for (auto& [key, model] : {std::pair{it.getNanName(), it.getNanModelName()}, {it.getNvName(), it.getNvModelName()}})
        if (!showAdornmentAssets.containsKey(key) &&
            !show(showAdornmentAssets, key, it.name, model, adornmentAssets.getValue(key)))
            return false;
    showAdornmentAssets.push(id, make<QMShowAsset>("sad"));
    return true;
}

// Stops at the first animation whose bytes aren't available yet. Those made before it stay in the
// table, so the next call goes on from there.
bool QMRenderAssetsManager::parseShowAnimations() {
    for (const Ref<AnimVO>& entry : AnimConfig::s().showAnims) {
        if (showAnimationAssets.containsKey(entry->name)) continue;
        const Ref<ByteArray> bytes = getShowAnimation(entry->name);
        if (!bytes) return false;
        auto switcher = make<ClipSwitch>();
        switcher->controller = make<AnimationController>(switcher);
        auto asset = make<QMAsset>(entry->name);
        asset->config = entry;
        // The parser fills the switcher made above, which is then stored in `_switcherDict` under
        // the same name as its asset, so both can be found by the animation's name.
        asset->parseAnimation(entry->name, bytes, switcher, entry->name);
        showAnimationAssets.push(entry->name, asset);
        _switcherDict.push(entry->name, switcher);
    }
    return true;
}

// Previews are built and rendered in the same worker, so their uploads are taken directly instead of being received
// from the logic worker.
void QMRenderAssetsManager::uploadShowGeometry() { takeUploads(); }
void QMRenderAssetsManager::uploadShowProgram() { takeUploads(); }

} // namespace qm
