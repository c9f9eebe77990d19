/*
 * Packs models, textures and animation clips into bundles and enters them in the resource tree.
 * makePackages() loads the models and runs a Packer, which goes through the tables and describes
 * each bundle as a Package, a list of holders and members. Package::keep() turns that list into a
 * blob. Files of goods, characters and the doll are gathered in folders_ and added at the end of
 * run(), since several rows can contribute to one folder; monsters and animations go into the tree
 * directly.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/display/skin/Bundle.h"
#include "tools/content/encodeJpeg.h"
#include "tools/content/encodePng.h"
#include "tools/content/standIns.h"
#include "tools/models/Models.h"

namespace {

using Names = std::vector<std::string>;

/// A file that contains several models, clips or textures. Clients find each of these members by the name
/// "HOLDER_MEMBER"; the holder is the weapon, character ... that the member belongs to.
class Package {
public:
    explicit Package(const Models& samples) : samples_(samples) {}
    Package& models(const std::string& holder, const Names& members) { return add(holder, members, false); }
    Package& textures(const std::string& holder, const Names& members) { return add(holder, members, true); }
    ResourceTree::Blob keep(ResourceTree& tree) const {
        // The key lists the members in their order and ends with the text of the models, so a
        // change in either makes a new key.
        std::string recipe = "package";
        for (const Member& member : members_)
            recipe += (member.isTexture ? " texture " : " model ") + member.holder + " " + member.name;
        return tree.keep(recipe + "\n" + samples_.text(), [&] {
            SymbolMap symbols;
            // The holder "gun" with the member "gun_fp" becomes the symbol "gun_gun_fp".
            for (const Member& member : members_)
                symbols[member.holder + "_" + member.name] = make<ByteArray>(std::string_view(bytesOf(member)));
            return Bundle::write(symbols)->toString();
        });
    }

private:
    struct Member {
        std::string holder, name;
        bool isTexture;
    };
    Package& add(const std::string& holder, const Names& members, bool areTextures) {
        for (const std::string& member : members) members_.push_back({holder, member, areTextures});
        return *this;
    }
    /// The bytes of a member, or a stand-in if no source describes it yet.
    std::string bytesOf(const Member& member) const {
        if (member.isTexture) {
            // The width decides between the formats below: 128 pixels still give PNG, 256 give
            // JPEG.
            const Pixels pixels = samples_.texture(member.holder, member.name);
            if (pixels.argb.empty()) return standInTexture(member.holder + member.name);
            // PNG for weapons, which have few colours with sharp edges; JPEG for the painted textures of people.
            return pixels.width > 128 ? encodeJpeg(pixels) : encodePng(Bitmap(pixels));
        }
        const std::string model = samples_.model(member.holder, member.name);
        return model.empty() ? standInModel() : model;
    }

    const Models& samples_;
    std::vector<Member> members_;
};

class Packer {
public:
    Packer(const Tables& tables, const Value& boxWeapons, Models& samples, ResourceTree& tree)
        : tables_(tables), boxWeapons_(boxWeapons), samples_(samples), tree_(tree) {}

    void run() {
        goods();
        doll();
        monsters();
        animations();
        // Has to follow goods() and doll(), which fill folders_; a file entered later would be
        // missing from its folder.
        for (auto& [list, folders] : folders_)
            for (auto& [name, files] : folders)
                tree_.versions[list][name] = tree_.addFolder(places_[list] + name, files);
    }

private:
    Package package() const { return Package(samples_); }

    void goods() {
        for (pugi::xml_node row : tables_.root("props/props").children()) {
            std::string name = row.attribute("name").value(), model = row.attribute("mc").value();
            int type = row.attribute("type").as_int();
            // The shape is the first word of the draw attribute: "rifle long" gives "rifle".
            // Without a space, find() returns npos and substr() takes the whole text.
            std::string drawing = row.attribute("draw").value(), shape = drawing.substr(0, drawing.find(' '));
            samples_.liken(name, shape);
            if (!model.empty()) samples_.liken(model, shape);
            // Types 1 to 11 and 19 become weapons, 25 to 30 adornments, 16 characters and 18
            // infected; rows of other types add no package.
            if ((type >= 1 && type <= 11) || type == 19) addShared("weapon", name, model, {"_fp", "_tp"});
            if (type >= 25 && type <= 30) addShared("adornment", name, model, {"_nan", "_nv"});
            if (type == 16) addCharacter(name);
            if (type == 18) addInfected(name);
        }
        for (int i = 0; i < boxWeapons_.size(); ++i) {
            std::string name = boxWeapons_[i]["name"].toText();
            samples_.liken(name, boxWeapons_[i]["fpAnim"].toText());
            addShared("boxWeapon", name, boxWeapons_[i]["mc"].toText(), {"_fp"});
        }
    }

    /// Adds a weapon or adornment: its own texture, and its model, which others may share.
    void addShared(const std::string& kind, const std::string& name, std::string model, const Names& parts) {
        // An empty model stands for the name itself. With the name "a" and the model "b", folder b
        // gets b.reel and folder a gets material.reel; if both are equal, one folder holds both
        // files. Goods that share a model write the same entry again.
        if (model.empty()) model = name;
        std::string list = kind + "Version";
        places_[list] = "assets/" + toLower(kind) + "/";
        Names members;
        for (const std::string& part : parts) members.push_back(model + part);
        folders_[list][model][model + ".reel"] = package().models(model, members).keep(tree_);
        folders_[list][name]["material.reel"] = package().textures(name + "_material", {name}).keep(tree_);
    }

    void addFigure(const std::string& name, const Package& models, const Package& textures) {
        places_["chaVersion"] = "assets/character/";
        // Replaces whatever the folder held, so both files have to be given together.
        folders_["chaVersion"][name] = {{"model.reel", models.keep(tree_)}, {"material.reel", textures.keep(tree_)}};
    }
    void addCharacter(const std::string& name) {
        Names models, textures;
        // Gives eight models, from ct_fp1 to t_tp_low, and four textures, such as ct_fp_ followed
        // by the name.
        for (std::string side : {"ct", "t"}) {
            for (const char* part : {"_fp1", "_fp2", "_tp_up", "_tp_low"}) models.push_back(side + part);
            for (const char* part : {"_fp_", "_tp_"}) textures.push_back(side + part + name);
        }
        addFigure(name, package().models(name, models), package().textures(name + "_material", textures));
    }
    void addInfected(const std::string& name) {
        // Unlike those of a character, these parts have no side in their names.
        addFigure(name, package().models(name, {"fp1", "fp2", "tp_up", "tp_low"}),
                  package().textures(name + "_material", {"fp_" + name, "tp_" + name}));
    }
    void doll() {
        // The doll has a model but no textures here. The path for this list is set in addFigure().
        folders_["chaVersion"]["doll"]["model.reel"] =
            package().models("doll", {"nan_tp_up", "nan_tp_low", "nv_tp_up", "nv_tp_low"}).keep(tree_);
    }

    void monsters() {
        Names models;
        for (pugi::xml_node monster : tables_.root("Survive/monster").child("monsters").children())
            models.push_back(monster.attribute("model").value());
        // Models and textures have the same member names; the holders NPC and NPC_material tell
        // them apart.
        tree_.versions["version"]["npcUI"] =
            tree_.addFolder("assets/NPC", {{"NPC.reel", package().models("NPC", models).keep(tree_)},
                                           {"material.reel", package().textures("NPC_material", models).keep(tree_)}});
    }

    void animations() {
        std::map<std::string, Names> packages; // sets of clips by package
        for (pugi::xml_node set : tables_.root("anim/animConfig").children()) {
            std::string package = set.attribute("reel").value(), name = set.attribute("value").value();
            // A set named like its package gets a prefix: "knife" in the package "knife" becomes
            // the member "weapon_knife".
            packages[package].push_back(name == package ? "weapon_" + name : name);
        }
        auto all = [&](const char* table) {
            Names names;
            for (pugi::xml_node set : tables_.root(table).children()) names.push_back(set.attribute("value").value());
            return names;
        };
        // These assign instead of appending, so each of the three packages has exactly the sets of
        // its own table.
        packages["animationEvil"] = all("anim/animEvilConfig");
        packages["animationNPC"] = all("anim/animNPCConfig");
        packages["animationShow"] = all("anim/animShowConfig");
        for (auto& [name, members] : packages)
            tree_.versions["animVersion"][name] =
                tree_.addFile("assets/animation/" + name, ".reel", package().models(name, members).keep(tree_));
        // Lists the same version in a second place; it must follow the loop, which creates the
        // entry.
        tree_.versions["version"]["animationShow"] = tree_.versions["animVersion"]["animationShow"];
    }

    const Tables& tables_;
    const Value& boxWeapons_;
    Models& samples_;
    ResourceTree& tree_;
    // The files of each folder, by version list (such as "weaponVersion") and folder name
    std::map<std::string, std::map<std::string, ResourceTree::Files>> folders_;
    // The path under which a version list's folders lie, such as "assets/weapon/", by version list
    std::map<std::string, std::string> places_;
};

} // namespace

/// Makes the packages of weapons, adornments, characters, monsters and animations, with the members that clients
/// look for.
void makePackages(const std::filesystem::path& sources, const Tables& tables, ResourceTree& tree) {
    Models samples(sources / "models");
    // Packer refers to the parsed JSON, a temporary that lives until the end of this statement, so
    // run() has to be called within it.
    Packer(tables, json::parse(readFile(sources / "rows/boxWeaponConfig.json")), samples, tree).run();
}
