/*
 * Takes the photos that other pictures are built from: the scenes in the sources, and the weapons,
 * persons and worn goods of the props table. Gathering and taking are separate steps: scenes() and
 * goods() queue entries with a recipe and a closure, then run() hands the whole queue to the tree
 * and maps the photo names to files. makePictures looks the photos up by name and recognises
 * weapons by ".flat" and persons by ".whole", so a change to these suffixes has to be made on both
 * sides.
 */
#include "tools/content/encodeJpeg.h"
#include "tools/content/encodePng.h"
#include "tools/content/makers.h"
#include "tools/content/PhotoStudio.h"
#include "tools/content/ResourceTree.h"

#include "platform/gpu/Bitmap.h"

namespace fs = std::filesystem;

namespace {

class Photographer {
public:
    Photographer(const fs::path& sources, const Tables& tables, ResourceTree& tree)
        : tables_(tables),
          tree_(tree),
          scenes_(sources / "pictures"),
          studio_(tables, [&tree](const std::string& path) { return tree.read(tree.at(path)); }) {}

    Photos run() {
        scenes(), goods();
        std::vector<std::string> recipes;
        for (const Photo& photo : photos_) recipes.push_back(photo.recipe);
        // The callback gets an index into photos_, so recipes and blobs have to stay in the order
        // of photos_.
        const std::vector<ResourceTree::Blob> blobs =
            tree_.keepAll(recipes, [&](size_t i) { return photos_[i].take(); });
        Photos files;
        for (size_t i = 0; i < photos_.size(); ++i) {
            files[photos_[i].name] = tree_.fileOf(blobs[i]);
            tree_.addOwn("photos/" + photos_[i].name, blobs[i]);
        }
        return files;
    }

private:
    struct Photo {
        std::string name, recipe;
        std::function<std::string()> take;
    };
    void add(const std::string& name, const std::string& text, const std::set<std::string>& files,
             std::function<std::string()> take) {
        // The recipe identifies the photo in the tree, so whatever changes its look must be in
        // `text` or `files`. The set yields the files sorted, so equal inputs give equal recipes.
        std::string recipe = "photo " + text + "\n";
        for (const std::string& file : files) recipe += tree_.at(file) + "\n";
        photos_.push_back({name, recipe, std::move(take)});
    }

    /// Adds the scenes of one map after the other, so that each map is loaded only once.
    void scenes() {
        std::map<std::string, std::vector<std::string>> byMap;
        for (const std::string& name : scenes_.names("photo"))
            byMap[Sources::value(scenes_.at("photo", name).head, "map")].push_back(name);
        for (const auto& [map, names] : byMap) {
            // Shared by the closures of one map. With three scenes it starts at 3, and the take
            // that brings it to 0 makes the studio forget the map. Being atomic, it lets just one
            // take see the 0.
            const auto left = std::make_shared<std::atomic<size_t>>(names.size());
            for (const std::string& name : names) {
                const Sources::Block& photo = scenes_.at("photo", name);
                add(name, studio_.textOf(photo), studio_.filesOf(photo), [this, &photo, map = map, left] {
                    const Pixels scene = studio_.scene(photo);
                    // Large photos become parts of other pictures and are encoded again, so they need a higher quality.
                    std::string file = encodeJpeg(scene, scene.width < 1920 ? 82 : 92);
                    if (--*left == 0) studio_.forget(map);
                    return file;
                });
            }
        }
    }

    void goods() {
        for (pugi::xml_node row : tables_.root("props/props").children()) {
            const std::string name = row.attribute("name").value();
            const int type = row.attribute("type").as_int();
            // The groups don't overlap: 16 and 18 are persons, 1 to 11 and 19 weapons, and 25 to
            // 30 below are worn goods. Other types, such as 12, get no photo.
            const bool person = type == 16 || type == 18, weapon = (type >= 1 && type <= 11) || type == 19;
            const auto addCut = [&](const std::string& cut, std::function<Pixels()> take) {
                const std::string thing = person ? studio_.thingOf(name, !cut.empty()) : "";
                add(name + cut, name + cut + (person ? " " + studio_.poseOf(name, thing) : ""),
                    person ? studio_.filesOf(name, thing) : studio_.filesOf(name),
                    [take] { return encodePng(Bitmap(take())); });
            };
            if (weapon) {
                addCut("", [this, name] { return studio_.thing(name, 512, 256); });
                addCut(".flat", [this, name] { return studio_.thing(name, 480, 180); });
            }
            if (type >= 25 && type <= 30) {
                std::set<std::string> files = studio_.filesOf(name);
                // Wearer and goods are both visible, so the recipe needs the files of both; a file
                // that both use stays in the set once.
                files.merge(studio_.filesOf(PhotoStudio::wearer, {}));
                add(name, name + " " + studio_.poseOf(PhotoStudio::wearer, name), files,
                    [this, name] { return encodePng(Bitmap(studio_.worn(name, 576, 256))); });
            }
            if (person) {
                addCut("", [this, name] { return studio_.person(name, 256, 256, false); });
                addCut(".whole", [this, name] { return studio_.person(name, 480, 640, true); });
            }
        }
    }

    const Tables& tables_;
    ResourceTree& tree_;
    const Sources scenes_;
    PhotoStudio studio_;
    std::vector<Photo> photos_;
};

} // namespace

Photos makePhotos(const fs::path& sources, const Tables& tables, ResourceTree& tree) {
    return Photographer(sources, tables, tree).run();
}
