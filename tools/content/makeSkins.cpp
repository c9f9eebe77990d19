/*
 * Packs skins into bundles, one per key, and files each one in the resource tree. The keys are a
 * fixed list, two special names and whatever bundles the sources define, merged in a set so that a
 * name in several of them is packed once. Bundles other than the two special ones also get an
 * entry among the resources and the versions.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/SkinSources.h"

#include <set>

namespace {

// The bundles that clients request. They are all made, even those without skins of their own.
constexpr std::string_view bundles[] = {
    "evilUI", "inBattleReel", "morvaneUi", "VDMobile",   "uiReel", "localReel", "font",         "teamUI",
    "vipUI",  "icon",         "trainReel", "taskuiReel", "wsReel", "hallReel",  "battleResult", "battleLoadingReel",
    "logo",
};
constexpr std::string_view loadingScreen = "loading", ownPackage = "app", mainBundle = "uiReel";

} // namespace

void makeSkins(const std::filesystem::path& sources, const Photos& photos, const SymbolMap& pictures,
               ResourceTree& tree) {
    SkinSources skins(sources, photos);
    std::set<std::string, std::less<>> keys(std::begin(bundles), std::end(bundles));
    keys.insert({std::string(loadingScreen), std::string(ownPackage)});
    for (const std::string& key : skins.bundles()) keys.insert(key);
    for (const std::string& key : keys) {
        SymbolMap symbols = skins.pack(key);
        // The pictures must join before `keepBundle` turns the symbols into the blob that is
        // stored.
        if (key == mainBundle) symbols.insert(pictures.begin(), pictures.end());
        auto blob = tree.keepBundle(symbols);
        if (key == ownPackage) {
            tree.addOwn(key + ".reel", blob);
        } else if (key == loadingScreen) {
            tree.addPlain("loading.1.reel", "loading.reel", blob);
        } else {
            tree.resources[key] = "assets/ui/" + key;
            tree.versions["version"][key] = tree.addFile("assets/ui/" + key, ".reel", blob);
        }
    }
}
