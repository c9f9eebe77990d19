#include "battle/render/manager/OverlayTextureAtlasManager.h"

#include "loading/LoadManager.h"
#include "loading/RenderSide.h"
#include "loading/loadingtypes/BundleItems.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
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

/// The training course loads the packages by itself.
Ref<CacheBinaryItem> package(const std::string& id) {
    if (const Ref<BulkLoader> preload = LoadManager::getLoader(PRELOAD))
        if (const auto item = preload->get(id).as<CacheBinaryItem>()) return item;
    const Ref<BulkLoader> other = BulkLoader::whichLoaderHasItem(id);
    return other ? other->get(id).as<CacheBinaryItem>() : Ref<CacheBinaryItem>();
}

Ref<Texture> read(const CacheBinaryItem& from, const std::string& member) {
    return make<Texture>(from.getBinaryDataByName(member + "Atf"));
}

void readAtlas(const CacheBinaryItem& from, const std::string& prefix, const std::string& name) {
    const Ref<ByteArray> description = from.getBinaryDataByName(prefix + name + "Xml");
    if (!description) return Log::warning("the HUD lacks its pictures " + name);
    loaded().atlases[name] =
        make<TextureAtlas>(read(from, prefix + name), Xml::parse(std::string_view(description->toString())));
}

} // namespace

void OverlayTextureAtlasManager::atlasInit() {
    if (!loaded().atlases.empty()) return;
    const Ref<CacheBinaryItem> fixed = package(STATIC), weapons = package(WEAPONS);
    if (!fixed || !weapons) return;
    const std::string prefix = "assets_static_atf_";
    for (const char* name : {FULL_SCREEN_EFFECT, RADAR_AND_MAP, GAME_INFORMATION, SNIPER_AIMING_CROSS, TOP_PANEL})
        readAtlas(*fixed, prefix, name);
    loaded().radarMask = make<Texture2D>(read(*fixed, prefix + "radarShaderMask"));
    loaded().barMask = make<Texture2D>(read(*fixed, prefix + "barShaderMask"));
    readAtlas(*weapons, "assets_weapon_atf_", WEAPON);
    // Nobody else needs what was loaded ahead: the 3D assets in it were read when it came.
    LoadManager::removeLoader(PRELOAD);
    RenderSide::s().assets->setLoader({});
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
