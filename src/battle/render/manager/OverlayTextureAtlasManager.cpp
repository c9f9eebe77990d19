#include "battle/render/manager/OverlayTextureAtlasManager.h"

#include "loading/loadingtypes/BundleItems.h"
#include "loading/LoadManager.h"
#include "loading/RenderSide.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/display/skin/Symbols.h"
#include "platform/gpu/GpuStage.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/TextureAtlas.h"

namespace qm {

namespace {

constexpr const char *PRELOAD = "normalMesh3d", *STATIC = "resUIassets_battle_ui_static_atf",
                     *WEAPONS = "resUIassets_battle_ui_weapon_atf";

struct Loaded {
    std::map<std::string, Ref<TextureAtlas>> atlases;
    Ref<Texture2D> radarMask, barMask;
    const Ref<Texture2D> missing = make<Texture2D>(make<Texture>(1, 1));
};
Loaded& loaded() { return perWorker<Loaded>(); }

/// Reads the data named `member` from the loaded package `item`. Searches all loaders for the package, because the
/// training course has a loader of its own. A package that can be unloaded (`unloadable`) keeps its data itself; the
/// data of all others is in the global register `Symbols`.
Ref<ByteArray> read(const std::string& item, const std::string& member) {
    const Ref<BulkLoader> loader = BulkLoader::whichLoaderHasItem(item);
    const auto package = loader ? loader->get(item).as<CacheBinaryItem>() : Ref<CacheBinaryItem>();
    if (package && package->unloadable) return package->getBinaryDataByName(member);
    return Symbols::instance().has(member) ? Symbols::instance().bytes(member) : Ref<ByteArray>();
}

/// Makes a texture and uploads it early, because the first picture of a battle needs all of the HUD's textures.
Ref<Texture> readTexture(const std::string& item, const std::string& member) {
    auto texture = make<Texture>(read(item, member + "Atf"));
    if (GpuStage::instance().context()) texture->uploadSoon();
    return texture;
}

/// Reads the atlas, unless it was read before. False while its package is not loaded yet.
bool readAtlas(const std::string& item, const std::string& prefix, const std::string& name) {
    if (loaded().atlases.contains(name)) return true;
    const Ref<ByteArray> description = read(item, prefix + name + "Xml");
    if (description)
        loaded().atlases[name] =
            make<TextureAtlas>(readTexture(item, prefix + name), Xml::parse(std::string_view(description->toString())));
    return bool(description);
}

/// Frees the preloaded packages once all of them are loaded: by then their 3D assets have been read, too.
void dropPreload() {
    const Ref<BulkLoader> preload = LoadManager::getLoader(PRELOAD);
    if (!preload || !preload->isFinished()) return;
    LoadManager::removeLoader(PRELOAD);
    RenderSide::s().assets->setLoader({});
}

} // namespace

void OverlayTextureAtlasManager::atlasInit() {
    const std::string prefix = "assets_static_atf_";
    if (!loaded().radarMask) {
        for (const char* name : {FULL_SCREEN_EFFECT, RADAR_AND_MAP, GAME_INFORMATION, SNIPER_AIMING_CROSS, TOP_PANEL})
            if (!readAtlas(STATIC, prefix, name)) return;
        loaded().radarMask = make<Texture2D>(readTexture(STATIC, prefix + "radarShaderMask"));
        loaded().barMask = make<Texture2D>(readTexture(STATIC, prefix + "barShaderMask"));
    }
    if (readAtlas(WEAPONS, "assets_weapon_atf_", WEAPON)) dropPreload();
}

Ref<TextureAtlas> OverlayTextureAtlasManager::getTextureAtlas(const std::string& key) {
    atlasInit();
    const auto found = loaded().atlases.find(key);
    return found == loaded().atlases.end() ? Ref<TextureAtlas>() : found->second;
}

Ref<Texture2D> OverlayTextureAtlasManager::radarMaskTexture() {
    atlasInit();
    return loaded().radarMask ? loaded().radarMask : loaded().missing;
}
Ref<Texture2D> OverlayTextureAtlasManager::barMaskTexture() {
    atlasInit();
    return loaded().barMask ? loaded().barMask : loaded().missing;
}

Ref<Texture2D> OverlayTextureAtlasManager::texture(const std::string& atlas, const std::string& name) {
    const Ref<TextureAtlas> pictures = getTextureAtlas(atlas);
    if (const Ref<Texture2D> found = pictures ? pictures->getTexture(name) : Ref<Texture2D>()) return found;
    if (pictures) Log::warning("the HUD lacks the picture " + atlas + "." + name);
    return loaded().missing;
}

Ref<Image2D> OverlayTextureAtlasManager::picture(const std::string& atlas, const std::string& name) {
    return make<Image2D>(texture(atlas, name));
}

std::vector<Ref<Image2D>> OverlayTextureAtlasManager::pictures(const std::string& atlas, const std::string& name,
                                                               int first, int last) {
    std::vector<Ref<Image2D>> all;
    for (int i = first; i <= last; ++i) all.push_back(picture(atlas, name + toText(i)));
    return all;
}

} // namespace qm
