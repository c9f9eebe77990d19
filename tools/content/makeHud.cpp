/*
 * Paints the HUD's pictures and packs them into three bundles that go into the resource tree. For
 * each bundle makeHud() builds a cache key from source texts and photo names; the painting happens
 * inside the function handed to keep(). There a HudPainter collects pictures from skins, light
 * pictures, photos and maps into an Atlas, whose pack() gives one PNG sheet and an XML list of
 * places. The weapon icons for the kill list skip the atlas and go in as single PNG files.
 */
#include "tools/content/encodePng.h"
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Snapshot.h"
#include "tools/content/Tables.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/display/skin/Bundle.h"
#include "platform/gpu/Bitmap.h"
#include "tools/models/LightPictures.h"
#include "tools/models/Painting.h"
#include "tools/models/Scenery.h"

#include <set>

namespace fs = std::filesystem;

namespace {

/// Pictures by name on one sheet.
class Atlas {
public:
    // A second picture with the same name replaces the first.
    void add(const std::string& name, const Ref<Bitmap>& picture) { pictures_[name] = picture; }

    struct Files {
        std::string picture, text;
    };
    /// Packs the pictures row by row, the tallest first, with transparent gaps.
    Files pack() const {
        constexpr int width = 2048, gap = 2;
        std::vector<std::pair<std::string, Ref<Bitmap>>> order(pictures_.begin(), pictures_.end());
        // Equal heights keep the map's order by name, so the arrangement depends only on the
        // pictures and their names.
        std::ranges::stable_sort(order, [](auto& a, auto& b) { return a.second->height() > b.second->height(); });
        std::map<std::string, Point> places;
        int x = gap, y = gap, row = 0, right = 0;
        for (auto& [name, picture] : order) {
            // Pictures of 50 by 60 and 100 by 40 go to (2, 2) and (54, 2). x is then 156 and
            // already includes the closing gap, so the sheet becomes 156 wide and 2 + 60 + 2 = 64
            // high.
            if (x + picture->width() + gap > width) x = gap, y += row + gap, row = 0;
            places[name] = Point{double(x), double(y)};
            x += picture->width() + gap, row = std::max(row, picture->height()), right = std::max(right, x);
        }
        Bitmap sheet(right, y + row + gap);
        std::string text = "<atlas>\n";
        for (auto& [name, picture] : pictures_) {
            Point place = places[name];
            sheet.copy(*picture, picture->bounds(), place);
            text += "<picture name=\"" + escapeMarkup(name) + "\" x=\"" + toText(place.x) + "\" y=\"" +
                    toText(place.y) + "\" width=\"" + toText(picture->width()) + "\" height=\"" +
                    toText(picture->height()) + "\"/>\n";
        }
        return {encodePng(sheet), text + "</atlas>\n"};
    }

private:
    std::map<std::string, Ref<Bitmap>> pictures_;
};

/// A brighter copy of a picture with a light outline, so that it stands out against any scene of a battle.
Ref<Bitmap> outlined(const Bitmap& picture) {
    const auto alphaAt = [&](int x, int y) { return (picture.pixel(x, y) >> 24) / 255.0; };
    return make<Bitmap>(painted(picture.width(), picture.height(), [&](double u, double v) {
        const int x = static_cast<int>(u * picture.width()), y = static_cast<int>(v * picture.height());
        const Ink here = Ink::of(picture.pixel(x, y), alphaAt(x, y)) * 1.35;
        // Only the four direct neighbours count. Beside a fully opaque pixel the outline has an
        // opacity of 0.8; with nothing but transparent neighbours it has 0.
        const double beside = std::max({alphaAt(x - 1, y), alphaAt(x + 1, y), alphaAt(x, y - 1), alphaAt(x, y + 1)});
        return lay(Ink::of(0xDCE4EC, 0.8 * beside), here);
    }));
}

/// Draws the pictures of the battle's HUD: those of content/pictures/hud.skin, overlays of light and shade, weapons,
/// and the maps from above.
class HudPainter {
public:
    HudPainter(const fs::path& sources, const Tables& tables, const Photos& photos)
        : tables_(tables), texts_(readTexts(sources, tables)), skins_(sources, photos), scenery_(sources / "models") {}

    // Gathers one sheet's pictures: for "topPanel" a skin "hud.topPanel.bar" becomes "bar", and a
    // light picture "topPanel.glow" becomes "glow". Light pictures come later, so they win over a
    // skin of the same name. Three of the sheets get further pictures that no skin is named for.
    Atlas atlas(const std::string& name) {
        Atlas atlas;
        std::string start = "hud." + name + ".";
        // The names are collected first, so that the walk over the skins is finished before draw()
        // works with skins_.
        std::vector<std::string> drawn;
        for (auto& [symbol, skin] : skins_.skins())
            if (symbol.starts_with(start)) drawn.push_back(symbol);
        for (const std::string& symbol : drawn) atlas.add(symbol.substr(start.size()), draw(symbol));
        for (const std::string& light : lightPictures())
            if (light.starts_with(name + "."))
                atlas.add(light.substr(name.size() + 1), make<Bitmap>(lightPicture(light)));
        if (name == "weapon") addWeapons(atlas);
        if (name == "radarAndMap") addMaps(atlas);
        if (name == "gameInformation") addInfected(atlas), addSides(atlas);
        return atlas;
    }

    /// A picture of each weapon by its name.
    std::map<std::string, Ref<Bitmap>> weapons(const std::string& size) {
        std::map<std::string, Ref<Bitmap>> pictures;
        for (pugi::xml_node row : tables_.root("props/props").children()) {
            const std::string name = row.attribute("name").value();
            // A weapon without a ".flat" photo gets no entry. makeHud() puts the file names of
            // these photos into the cache key.
            if (skins_.photos().contains(name + ".flat"))
                pictures[name] = outlined(*draw(size, "hud.gun what=photo." + name + ".flat"));
        }
        return pictures;
    }

private:
    Ref<Bitmap> draw(const std::string& symbol) {
        Ref<Bitmap> picture = snapshot(skins_, symbol, {.ground = 0});
        if (!picture) throw FormatError("no picture " + symbol);
        // Any fault that the skins have reported by now stops the whole bundle, so it isn't packed
        // with a faulty picture.
        if (!skins_.faults.empty()) throw FormatError(skins_.faults.front());
        return picture;
    }
    Ref<Bitmap> draw(const std::string& size, const std::string& kind, const std::string& more = {}) {
        // Writes a scratch skin named "drawing" of the given size, with kind on its first line and
        // further lines from more. The name is reused, so the picture is taken at once, before
        // another call sets the scratch skin again.
        skins_.setScratch("symbol drawing " + size + "\n  -  " + kind + "  *x*\n" + more);
        return draw("drawing");
    }

    void addWeapons(Atlas& atlas) {
        // Each weapon appears twice on the sheet, in two sizes told apart by the prefix.
        for (auto& [name, picture] : weapons("180x68")) atlas.add("bottom_" + name, picture);
        for (auto& [name, picture] : weapons("96x36")) atlas.add("kill_" + name, picture);
    }
    void addMaps(Atlas& atlas) {
        for (pugi::xml_node map : tables_.root("roomConfig").child("maps").children()) {
            std::vector<double> radar;
            for (const std::string& word : split(map.child("radarmap").attribute("points").value(), " "))
                radar.push_back(toNumber(word));
            std::string key = map.attribute("key").value();
            atlas.add(key, make<Bitmap>(scenery_.plan(key, radar)));
        }
    }
    void addInfected(Atlas& atlas) {
        // Rows of type 18 are also the ones that makePackages() packs as infected. The entry is
        // named by the row's id, while its photo is found by the row's name.
        for (pugi::xml_node row : tables_.root("props/props").children())
            if (row.attribute("type").as_int() == 18)
                atlas.add(std::string("Change_Evil_Avatar_") + row.attribute("id").value(),
                          draw("130x130", std::string("photo.") + row.attribute("name").value(),
                               "  -  hud.word  @0,-0  *x28  small bold white  \"" +
                                   std::string(row.attribute("zh").value()) + "\"\n"));
    }
    /// Adds pictures of the two sides' names, worded as in the rest of the interface.
    void addSides(Atlas& atlas) {
        // at() throws if the texts lack one of these keys.
        atlas.add("Text_CT_new", draw("88x36", "hud.word hudSmall info \"" + texts_.at("team1") + "\""));
        atlas.add("Text_T_new", draw("88x36", "hud.word hudSmall main \"" + texts_.at("team2") + "\""));
    }

    const Tables& tables_;
    const std::map<std::string, std::string> texts_;
    SkinSources skins_;
    Scenery scenery_;
};

std::string sourceTexts(const fs::path& sources) {
    // The set sorts the files, so the key doesn't depend on the order in which the file system
    // lists them. The folders below are read one level deep and without .txt files; goods.txt
    // counts because it is named here.
    std::set<fs::path> files{sources / "skins/style", sources / "tables/roomConfig.xml", sources / "lang/goods.txt"};
    for (const char* folder : {"pictures", "skins/pieces", "tables/props/props"})
        for (auto& entry : fs::directory_iterator(sources / folder))
            if (entry.is_regular_file() && entry.path().extension() != ".txt") files.insert(entry.path());
    std::string texts;
    for (const fs::path& file : files) texts += readFile(file);
    return texts;
}

// The text of each map that addMaps() draws, as a further part of the cache key.
std::string mapTexts(const fs::path& sources, const Tables& tables) {
    const Scenery scenery(sources / "models");
    std::string texts;
    for (pugi::xml_node map : tables.root("roomConfig").child("maps").children())
        texts += scenery.text(map.attribute("key").value());
    return texts;
}

} // namespace

void makeHud(const fs::path& sources, const Tables& tables, const Photos& photos, ResourceTree& tree) {
    // Goes into the keys of all three bundles, so a change in one of these files renews them all.
    std::string texts = sourceTexts(sources);
    // The cache key includes the photos' file names, which are hashes of their content.
    for (pugi::xml_node row : tables.root("props/props").children())
        for (const char* cut : {"", ".flat"})
            if (auto photo = photos.find(row.attribute("name").value() + std::string(cut)); photo != photos.end())
                texts += photo->second.filename().string() + "\n";
    using Put = std::function<void(const std::string& name, const std::string& bytes)>;
    // Adds one bundle. Whatever changes its pictures must be part of texts or more, because a blob
    // kept under an unchanged key would still hold the old ones.
    auto addBundle = [&](const std::string& package, const std::string& more,
                         const std::function<void(HudPainter&, const Put&)>& fill) {
        auto blob = tree.keep("hud " + package + texts + more, [&] {
            setenv("SDL_VIDEODRIVER", "offscreen", 0);
            SymbolMap symbols;
            HudPainter painter(sources, tables, photos);
            fill(painter, [&](const std::string& name, const std::string& bytes) {
                symbols[name] = make<ByteArray>(std::string_view(bytes));
            });
            return Bundle::write(symbols)->toString();
        });
        std::string path = "assets/effect/" + package;
        tree.resources[package] = path;
        tree.versions["version"][package] = tree.addFile(path, ".reel", blob);
    };
    auto add = [&](const std::string& package, const std::string& more, const std::vector<std::string>& atlases,
                   const std::vector<std::string>& masks) {
        // Makes two symbols per atlas, such as assets_weapon_atf_weaponAtf for the sheet and
        // assets_weapon_atf_weaponXml for the places. A mask is a single light picture and has no
        // list of places.
        addBundle(package, more, [&](HudPainter& painter, const Put& put) {
            for (const std::string& name : atlases) {
                Atlas::Files files = painter.atlas(name).pack();
                put(package + "_" + name + "Atf", files.picture), put(package + "_" + name + "Xml", files.text);
            }
            for (const std::string& mask : masks)
                put(package + "_" + mask + "Atf", encodePng(Bitmap(lightPicture(mask))));
        });
    };
    // Only this bundle contains maps, so only its key takes in their texts.
    add("assets_static_atf", mapTexts(sources, tables),
        {"fullScreenEffect", "radarAndMap", "gameInformation", "sniperAimingCross", "topPanel"},
        {"radarShaderMask", "barShaderMask"});
    add("assets_weapon_atf", {}, {"weapon"}, {});
    // Weapon icons for the list of kills on a battle's loading screen. Only clients started by an invitation load them.
    addBundle("weaponKillIcon", {}, [](HudPainter& painter, const Put& put) {
        for (auto& [name, picture] : painter.weapons("64x24")) put("icon.kill_" + name, encodePng(*picture));
    });
}
