/*
 * Packs the models and textures of maps, skies, effects and paintings into bundles for the client.
 * Packer collects the names of each package from the tables, the scenery and the row files, and
 * passes them to models() or textures(), which key the bundle by its holder, names and source text
 * and build it inside the tree's keep(). Textures are painted side by side on several threads and
 * meet in one Encoder, so equal pictures are encoded once, even across packages. Every bundle
 * stores its parts as "holder_name".
 */
#include "tools/content/encodePng.h"
#include "tools/content/lettersOf.h"
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Errors.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/display/skin/Bundle.h"
#include "platform/gpu/Bitmap.h"
#include "tools/models/EffectPictures.h"
#include "tools/models/Scenery.h"
#include "tools/models/sideBySide.h"

#include <mutex>
#include <unordered_map>

namespace fs = std::filesystem;

namespace {

using Names = std::vector<std::string>;

// Split at single spaces. The pieces of the literal are joined without a separator, so each but
// the last must end with a space, or two names would run together.
const char* const effectTextures =
    "buqiangtexiao buqiangtexiao1 buqiangtexiao2 buqiangtexiao3 buqiangtexiao1_fp gunlight grenade dankeng daokeng "
    "supplybox wuqixiang danyaoxiang ammo slow boost gold shoot hp bullet arrow yiliaobao evilOnAbilityAtlas laser "
    "particleEffect particleEffectOp charred c4halo blood1 blood2 blood3 blood4 c4Explosition grenadeRibbon "
    "grenadeRainbowRibbon xmasCharred beam nameplateBg nameplateBlood hpSupply levelSupply weaponSupply jiguang c4a "
    "c4b "
    "evil_mother liudan";

/// Encodes equal pictures only once. Several threads may use it at once.
class Encoder {
public:
    // The lock covers only the search for the entry; the slow encoding runs outside it. That works
    // because an unordered_map keeps references to its entries valid while others are added.
    // Threads with an equal picture wait in call_once for the first one, and different pictures
    // are encoded at the same time.
    std::string encode(Pixels pixels) {
        std::string_view bytes(reinterpret_cast<const char*>(pixels.argb.data()),
                               pixels.argb.size() * sizeof(uint32_t));
        std::unique_lock lock(lock_);
        // The width is part of the key because the same bytes can be 2x8 or 4x4 pixels. The key
        // copies the bytes, so `pixels` can be moved away below.
        auto& [once, file] = known_[std::to_string(pixels.width) + " " + std::string(bytes)];
        lock.unlock();
        std::call_once(once, [&, &file = file] { file = encodePng(Bitmap(std::move(pixels))); });
        return file;
    }

private:
    std::mutex lock_;
    std::unordered_map<std::string, std::pair<std::once_flag, std::string>> known_;
};

class Packer {
public:
    Packer(const fs::path& sources, const Tables& tables, ResourceTree& tree)
        : sources_(sources), tables_(tables), tree_(tree), scenery_(sources / "models", lettersOf) {}

    void run() {
        pugi::xml_node rooms = tables_.root("roomConfig");
        for (pugi::xml_node map : rooms.child("maps").children()) addMap(map.attribute("key").value());
        // The attribute `value` lists the faces of the sky, and each becomes one texture of the
        // package.
        for (pugi::xml_node sky : rooms.child("skyboxes").children()) {
            std::string key = sky.attribute("key").value();
            addFolder(
                "skyboxVersion", "assets/skybox/", key,
                {{"material.reel", textures(key, scenery_.skyText(key), split(sky.attribute("value").value(), " "),
                                            [&](const std::string& face) { return scenery_.sky(key, face); })}});
        }
        effects();
    }

private:
    /// Packs models. `text` is what their look depends on: they are made again when it changes.
    template <class Make>
    ResourceTree::Blob models(const std::string& holder, const std::string& text, const Names& names, Make&& make) {
        return tree_.keep("models " + holder + " " + join(names, " ") + text, [&] {
            SymbolMap symbols;
            for (const std::string& name : names) symbols[holder + "_" + name] = bytesOf(make(name));
            return Bundle::write(symbols)->toString();
        });
    }
    /// Packs textures, like `models`. `make` is called on several threads.
    template <class Make>
    ResourceTree::Blob textures(const std::string& holder, const std::string& text, const Names& names, Make&& make) {
        return tree_.keep("textures " + holder + " " + join(names, " ") + text, [&] {
            // One slot per name, made beforehand: each thread writes only its own slot, so no lock
            // is needed and the order of finishing doesn't matter.
            std::vector<std::string> files(names.size());
            sideBySide(names.size(), [&](size_t i) {
                Pixels pixels = make(names[i]);
                // Stops with the name of the texture, so that a missing painter can't end up as an
                // empty picture in the bundle.
                if (pixels.argb.empty()) throw FormatError("nothing paints the texture " + names[i]);
                files[i] = encoder_.encode(std::move(pixels));
            });
            SymbolMap symbols;
            for (size_t i = 0; i < names.size(); ++i) symbols[holder + "_" + names[i]] = bytesOf(files[i]);
            return Bundle::write(symbols)->toString();
        });
    }
    static Ref<ByteArray> bytesOf(const std::string& text) { return make<ByteArray>(std::string_view(text)); }

    void addFolder(const std::string& list, const std::string& place, const std::string& key,
                   const ResourceTree::Files& files) {
        tree_.versions[list][key] = tree_.addFolder(place + key, files);
    }
    void addMap(const std::string& key) {
        // Part of the key of both packages, so a change to it makes the models and the textures
        // again. For a map "m", a part "a" is stored as "m_a" and a texture "a" as "m_material_a".
        const std::string text = scenery_.text(key);
        addFolder("mapVersion", "assets/map/", key,
                  {{key + ".reel",
                    models(key, text, scenery_.parts(key), [&](auto& name) { return scenery_.part(key, name); })},
                   {"material.reel", textures(key + "_material", text, scenery_.textures(key),
                                              [&](auto& name) { return scenery_.texture(key, name); })}});
    }

    /// Adds a package that clients find by its name in the resource list.
    void addNamed(const std::string& name, const ResourceTree::Blob& blob) {
        std::string path = "assets/effect/" + name;
        tree_.resources[name] = path;
        tree_.versions["version"][name] = tree_.addFile(path, ".reel", blob);
    }
    void effects() {
        Names members, paints;
        for (pugi::xml_node effect : tables_.root("effect/effect").children())
            members.push_back(std::string(effect.attribute("name").value()) + "_effect");
        // The whole text is in the key, so an edit to one effect makes the package of all effects
        // again.
        const std::string text = readFile(sources_ / "models/effects/effects.txt");
        addNamed("effectReel", models("effect", text, members, [&](const std::string& member) {
                     // Cuts off only the suffix that was added above: "fire_big_effect" becomes
                     // "fire_big" again.
                     std::string name = member.substr(0, member.rfind('_')), model = scenery_.effect(name);
                     if (model.empty()) throw FormatError("content/models/effects describes no " + name);
                     return model;
                 }));
        // This package and the paintings pass no source text, so apart from the holder only their
        // names are in the key.
        addNamed("battleEffectReel", textures("battleEffect", {}, split(effectTextures, " "), effectPicture));
        // makeRows packs this same file for the client, so the paintings come from the list that
        // the client gets.
        Value rows = json::parse(readFile(sources_ / "rows/paintConfig.json"));
        for (int i = 0; i < rows.size(); ++i) paints.push_back(rows[i]["assetName"].toText());
        addNamed("painting", textures("painting", {}, paints, paintPicture));
    }

    const fs::path& sources_;
    const Tables& tables_;
    ResourceTree& tree_;
    Scenery scenery_;
    // One for all packages, so a texture that several maps share is encoded the first time only.
    Encoder encoder_;
};

} // namespace

void makeScenery(const fs::path& sources, const Tables& tables, ResourceTree& tree) {
    Packer(sources, tables, tree).run();
}
