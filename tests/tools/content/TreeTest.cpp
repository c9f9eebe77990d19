/*
 * Tests the resource tree from two sides. The first two tests read the tree named by CONTENT_DIR
 * through Root, going from the version lists to addresses and from there to the files, so a wrong
 * version shows up as a missing file. The others work in temporary Folders and check missing
 * texts, row templates, and what packing makes again or reuses. CONTENT_DIR must be set for the
 * tests that use the packed tree, and the relative paths need a working directory that holds
 * content, src and tools.
 */
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/Tables.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/data/ObjectCodec.h"
#include "platform/data/Xml.h"
#include "platform/display/skin/Bundle.h"

#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

namespace fs = std::filesystem;
using testing::ElementsAre, testing::StartsWith, testing::UnorderedElementsAre;

namespace {

// A temporary folder that is deleted with its object. A copy would share the path and delete it
// too early, so hand it on by reference.
struct Folder {
    // The process number keeps parallel runs apart, and the counter keeps the folders of one run
    // apart.
    fs::path path =
        fs::temp_directory_path() / ("tree-test-" + std::to_string(getpid()) + "-" + std::to_string(next()));
    Folder() { fs::create_directories(path); }
    ~Folder() { fs::remove_all(path); }
    static int next() {
        static std::atomic<int> count = 0;
        return ++count;
    }
};

/// Asks for files as the client does: by the addresses that the lists of one root give.
struct Root {
    fs::path path;
    bool versioned; // configuration files carry their version here

    // A missing file is recorded as a failure and answered with an empty array, so the test can go
    // on and name further missing files.
    Ref<ByteArray> get(const std::string& address) const {
        EXPECT_TRUE(fs::exists(path / address)) << path / address;
        return fs::exists(path / address) ? make<ByteArray>(std::string_view(readFile(path / address)))
                                          : make<ByteArray>();
    }
    // Without versions the address is just the name. With them, the version is looked up under the
    // name with its first slash replaced: task/tasks is listed as task_tasks, while the address
    // keeps the slash and becomes config.version/task/tasks.<version>.qmdt.
    Ref<ByteArray> config(const std::string& name) const {
        if (!versioned) return get("config.version/" + name + ".qmdt");
        std::string key = name;
        if (size_t slash = key.find('/'); slash != std::string::npos) key[slash] = '_';
        // A name that is not listed yields an empty version, hence an address with two dots in a
        // row, which get() then reports as missing.
        return get("config.version/" + name + "." + list(*get("config.version/versionversion.2.qmdt"), "key")[key] +
                   ".qmdt");
    }
    // Inflates the array in place, so pass one that was freshly read and is not needed in its
    // packed form afterwards.
    static Xml xml(ByteArray& bytes) {
        bytes.inflate();
        return Xml::parse(bytes.toString());
    }
    // Lists come in two shapes: those keyed by "key" hold their value in the attribute value,
    // others, such as the resource list keyed by "name", hold it in url. If a key occurs twice,
    // the later entry wins.
    static std::map<std::string, std::string> list(ByteArray& bytes, const char* key) {
        std::map<std::string, std::string> entries;
        for (const Xml& entry : xml(bytes).children())
            entries[entry.attr(key)] = entry.attr(std::string(key) == "key" ? "value" : "url");
        return entries;
    }
};

// What start-up asks for beside the lists and the row tables.
const char* const documents[] = {"roomConfig",
                                 "battleresult/battleResult",
                                 "props/props",
                                 "anim/animConfig",
                                 "task/tasks",
                                 "act/act",
                                 "toolConfig/toolConfig",
                                 "level/level",
                                 "task/reward_cost",
                                 "props/discount",
                                 "mapxml/gongdi",
                                 "sysmsg/sysmsg",
                                 "effect/effect",
                                 "props/hotProps",
                                 "achi/achi",
                                 "battleloading/loadContents",
                                 "top/type",
                                 "produce/produce",
                                 "announcement",
                                 "shield",
                                 "shield2",
                                 "randomName",
                                 "vip/vip",
                                 "zserver/zserver",
                                 "Survive/monster",
                                 "anim/animNPCConfig",
                                 "Survive/survive_reward",
                                 "challenge/challenge",
                                 "ladder/ladderLevel",
                                 "ladder/ladderRules",
                                 "act/codeGift",
                                 "anim/animShowConfig",
                                 "anim/animEvilConfig",
                                 "range/reward",
                                 "range/rangeRules",
                                 "token/strings",
                                 "complaints/complaints",
                                 "ability/abilities",
                                 "box/box",
                                 "mapVersion",
                                 "chaVersion",
                                 "skyboxVersion",
                                 "weaponVersion",
                                 "boxWeaponVersion",
                                 "adornmentVersion",
                                 "animVersion"};
// These names are looked up twice: the resource list gives the path, the version list the version,
// and together they make path.version.reel. A new bundle therefore has to be in both lists.
const char* const bundles[] = {"evilUI",           "inBattleReel", "uiReel",   "localReel",
                               "battleResult",     "logo",         "icon",     "font",
                               "weaponKillIcon",   "trainReel",    "VDMobile", "morvaneUi",
                               "battleEffectReel", "effectReel",   "painting", "assets_static_atf",
                               "assets_weapon_atf"};

/// The tree that the build has packed.
fs::path packedTree() { return std::getenv("CONTENT_DIR"); }

// Maps paths below mobile to file bytes, so keys start with the root's name, such as
// tempResource1/. Folders are left out, which means that an empty one makes no difference in a
// comparison.
std::map<std::string, std::string> contents(const fs::path& tree) {
    std::map<std::string, std::string> files;
    for (auto& entry : fs::recursive_directory_iterator(tree / "mobile"))
        if (entry.is_regular_file()) files[fs::relative(entry.path(), tree / "mobile")] = readFile(entry.path());
    return files;
}

} // namespace

TEST(Tree, holdsEverythingThatTheClientLoadsAtStartUp) {
    for (Root root :
         {Root{packedTree() / "mobile/tempResource1", true}, Root{packedTree() / "mobile/tempResource", false}}) {
        // For this root config() never touches the version list, so its presence needs a check of
        // its own.
        if (!root.versioned) root.get("config.version/versionversion.qmdt");
        auto versions = Root::list(*root.config("version"), "key");
        for (const char* name : documents) EXPECT_NO_THROW(Root::xml(*root.config(name))) << name;
        // These two are only checked for being there and not empty; they are not parsed as XML.
        for (const char* name : {"token/token_release", "token/icon"})
            EXPECT_GT(root.config(name)->length(), 0u) << name;

        Xml tables = Root::xml(*root.config("configResource"));
        // An exact count: adding or removing a row table means changing this number too.
        EXPECT_EQ(tables.child("data").children("resource").size(), 26u);
        for (const Xml& table : tables.child("data").children("resource")) {
            std::string file = table.attr("url");
            // Drops five characters, the length of ".qmdt", because config() appends the version
            // and that ending itself.
            auto rows = root.config(file.substr(0, file.size() - 5));
            EXPECT_GT(decodeObject(*rows).size(), 0) << file;
        }
        // The file name and the key of its version differ: res_zh takes the version listed under
        // language.
        for (auto [file, key] : {std::pair{"res_zh", "language"}, {"act_zh", "actLanguage"}}) {
            auto texts = root.get("assets/" + std::string(file) + "." + versions[key] + ".qmdt");
            texts->inflate();
            EXPECT_TRUE(json::parse(texts->toString()).isRecord());
        }
        auto paths = Root::list(*root.config("resource"), "name");
        for (const char* name : bundles)
            EXPECT_NO_THROW(Bundle::read(*root.get(paths[name] + "." + versions[name] + ".reel"))) << name;
        // The version keys shorten some kinds: the folder character.<version> takes its version
        // from soundCha, and system from soundSys.
        for (const char* kind : {"character", "system", "weapon", "ambient"})
            EXPECT_TRUE(fs::exists(root.path /
                                   ("assets/sound/" + std::string(kind) + "." +
                                    versions[std::string("sound") + (kind == std::string("character") ? "Cha"
                                                                     : kind == std::string("system")  ? "Sys"
                                                                     : kind == std::string("weapon")  ? "Weapon"
                                                                                                      : "Ambient")])));
    }
}

TEST(Tree, holdsPicturesAndPackagesOfEveryProp) {
    Root root{packedTree() / "mobile/tempResource1", true};
    auto versions = Root::list(*root.config("version"), "key");
    auto weapons = Root::list(*root.config("weaponVersion"), "key");
    auto people = Root::list(*root.config("chaVersion"), "key");
    // Here the version belongs to the folder and not to the file, as in
    // assets/smallmap.<version>/<key>.jpg.
    auto expect = [&](const std::string& folder, const std::string& version, const std::string& file) {
        EXPECT_TRUE(fs::exists(root.path / "assets" / (folder + "." + version) / file)) << folder << " " << file;
    };
    // For a goods type: the folder under props, the key of that folder's version, and the
    // subfolder inside it. A row of type 10 named x must have
    // assets/props/weapon.<version>/dao/small/x.png.
    const std::map<int, std::array<std::string, 3>> folders = {{1, {"weapon", "propsWeaponPic", "shouqiang/"}},
                                                               {4, {"weapon", "propsWeaponPic", "buqiang/"}},
                                                               {8, {"weapon", "propsWeaponPic", "zhadan/"}},
                                                               {10, {"weapon", "propsWeaponPic", "dao/"}},
                                                               {19, {"weapon", "propsWeaponPic", "bayonet_rifle/"}},
                                                               {11, {"c4", "propsC4Pic", ""}},
                                                               {12, {"daoju", "propsDaojuPic", ""}},
                                                               {13, {"materials", "propsMaterialsPic", ""}},
                                                               {14, {"box", "propsBoxPic", ""}},
                                                               {16, {"jiaose", "propsJiaosePic", ""}},
                                                               {18, {"shenghuajuese", "propsShenghuaPic", ""}},
                                                               {25, {"zhuangbei", "propsZhuangbeiPic", ""}}};
    const std::string killPath = Root::list(*root.config("resource"), "name")["weaponKillIcon"];
    // Read once before the loop, since all weapon rows look up their kill icon in this one bundle.
    const SymbolMap kills = Bundle::read(*root.get(killPath + "." + versions["weaponKillIcon"] + ".reel"));
    std::set<int> types;
    for (const Xml& row : Root::xml(*root.config("props/props")).children()) {
        int type = toInt32(row.attr("type"));
        // Rows may share a model: mc names it, and an empty mc means that the row's own name is
        // the model. Only the model bundle below goes by this name; the picture, the material and
        // the kill icon go by the row's name.
        std::string name = row.attr("name"), model = row.attr("mc").empty() ? name : row.attr("mc");
        types.insert(type);
        // Types without an entry in the table have no picture check, but they still count in
        // types.
        if (auto place = folders.find(type); place != folders.end()) {
            auto& [folder, key, inner] = place->second;
            expect("props/" + folder, versions[key], inner + "small/" + name + ".png");
        }
        if ((type >= 1 && type <= 11) || type == 19) {
            auto symbols =
                Bundle::read(*root.get("assets/weapon/" + model + "." + weapons[model] + "/" + model + ".reel"));
            // The model's name stands twice in the symbol, so model x needs x_x_fp.
            EXPECT_TRUE(symbols.contains(model + "_" + model + "_fp")) << name;
            expect("weapon/" + name, weapons[name], "material.reel");
            EXPECT_TRUE(kills.contains("icon.kill_" + name)) << name;
        }
        if (type == 16) {
            auto symbols = Bundle::read(*root.get("assets/character/" + name + "." + people[name] + "/material.reel"));
            EXPECT_TRUE(symbols.contains(name + "_material_ct_fp_" + name));
        }
    }
    // Guards the checks above, which would pass without looking at anything if the rows of a type
    // were gone.
    for (int type : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 18, 19, 20, 21, 24, 25, 30, 40, 50})
        EXPECT_TRUE(types.contains(type)) << "no goods of type " << type;
    for (const Xml& map : Root::xml(*root.config("roomConfig")).child("maps").children()) {
        expect("smallmap", versions["smallmapPic"], map.attr("key") + ".jpg");
        expect("loading_map", versions["loadingMapPic"], map.attr("key") + ".jpg");
    }
}

TEST(Tree, listsTextsThatTheCodeNamesButNoFileHas) {
    Folder folder;
    // The faults name src/a.cpp although the function is given only the content folder, so src has
    // to lie beside content.
    fs::create_directories(folder.path / "src");
    fs::create_directories(folder.path / "content");
    fs::copy("content/tables", folder.path / "content/tables", fs::copy_options::recursive);
    fs::copy("content/lang", folder.path / "content/lang", fs::copy_options::recursive);
    std::ofstream(folder.path / "src/a.cpp")
        << "getText(\"confirm\");\ngetLang(\"vipName\" + level);\n"
           "getLang(\"nobody\" + x);\nLanManager::instance().getText(\"vipName\");\n"
           "box.text(\"nobody\");\nshowToast(\"nobody\");\n";
    EXPECT_THAT(missingTexts(folder.path / "content"),
                ElementsAre("src/a.cpp:3: no text for nobody", "src/a.cpp:4: no text for vipName",
                            "src/a.cpp:6: no text for nobody"));
}

TEST(Tree, aChangedRowChangesOnlyItsOwnFiles) {
    // A repository with one other row, whose tree has been packed before: only what has changed is made again.
    Folder repository, tree;
    // The code is only linked, while content is copied because a table in it gets changed. The
    // link targets must be absolute, since a relative one would be resolved from the temporary
    // folder.
    for (const char* code : {"src", "tools"}) fs::create_directory_symlink(fs::absolute(code), repository.path / code);
    fs::copy("content", repository.path / "content", fs::copy_options::recursive);
    fs::copy(packedTree(), tree.path, fs::copy_options::recursive);
    fs::path table = repository.path / "content/tables/props/hotProps.xml";
    // Relies on a row with the id 353. Without one the table stays as it is, nothing is packed
    // anew, and the expectation below fails.
    std::string changedTable = replaceAll(readFile(table), "id=\"353\"", "id=\"354\"");
    // The stream is a temporary, so the file is written out and closed before buildTree reads it.
    std::ofstream(table) << changedTable;
    buildTree(repository.path / "content", tree.path);

    auto before = contents(packedTree());
    std::set<std::string> changed;
    // A file counts if its path is new or its bytes differ. An address that has disappeared from
    // the new tree does not count.
    for (auto& [path, bytes] : contents(tree.path))
        if (auto known = before.find(path); known == before.end() || known->second != bytes) changed.insert(path);
    // In tempResource the changed files keep their names; in tempResource1 the table and one list
    // move to new addresses, and versionversion.2.qmdt changes in place. That path also fits the
    // last prefix, but the matcher pairs paths and entries one to one, so both files must be
    // there.
    EXPECT_THAT(changed, UnorderedElementsAre("tempResource/config.version/props/hotProps.qmdt",
                                              "tempResource/config.version/versionversion.qmdt",
                                              StartsWith("tempResource1/config.version/props/hotProps."),
                                              "tempResource1/config.version/versionversion.2.qmdt",
                                              StartsWith("tempResource1/config.version/versionversion.")))
        << "what players have fetched has another address now";
}

TEST(Tree, packingOverAnOldTreeEqualsPackingFromNothing) {
    Folder old, fresh;
    // Packs the same three addresses with a text that varies and a drawing whose recipe stays the
    // same. The contents are read only after finish(), when the tree is complete.
    auto pack = [](const Folder& folder, const std::string& text) {
        ResourceTree tree(folder.path, "maker");
        tree.addConfig("props/props", tree.keep(text));
        tree.addFile("assets/icon", ".png", tree.keep("icon", [] { return std::string("drawn"); }));
        tree.addFolder("assets/weapon", {{"a.png", tree.keep(text)}});
        tree.finish();
        return contents(folder.path);
    };
    pack(old, "before");
    // Comparing whole trees also catches leftovers: a file that only the "before" run needed would
    // make the old folder differ from the fresh one.
    EXPECT_EQ(pack(old, "after"), pack(fresh, "after"));
}

TEST(Tree, addsAllChildrenOfARowThatItsTemplateLacks) {
    Folder folder;
    // The row replaces the template's sky and adds two children of one name. A merge that checked
    // for an existing birth while adding would take the first for the template's and lose the
    // second.
    std::ofstream(folder.path / "maps.xml") << R"(<maps><template name="ground"><sky key="day"/></template>
        <map like="ground"><sky key="night"/><birth x="1"/><birth x="2"/></map></maps>)";
    const Tables tables(folder.path);
    const pugi::xml_node map = tables.root("maps").child("map");
    std::vector<std::string> keys;
    for (pugi::xml_node child : map.children()) keys.push_back(child.first_attribute().value());
    EXPECT_THAT(keys, ElementsAre("night", "1", "2"));
}

TEST(Tree, reusesDrawingsOfAnotherTree) {
    Folder one, two, shared;
    int drawn = 0;
    // Each call gives a different text, so the content tells which call made it and the counter
    // tells how many there were.
    auto draw = [&drawn] { return "drawing " + std::to_string(++drawn); };
    // This tree is gone at the end of the statement and has its own folder, so the next one can
    // get the drawing only through the shared folder.
    const auto blob = ResourceTree(one.path, "maker", shared.path).keep("recipe", draw);
    ResourceTree other(two.path, "maker", shared.path);
    EXPECT_EQ(other.keep("recipe", draw), blob);
    EXPECT_EQ(other.read(blob), "drawing 1");
    // The same recipe under another maker must be drawn again, which makes the second and last
    // drawing.
    ResourceTree(two.path, "another maker", shared.path).keep("recipe", draw);
    EXPECT_EQ(drawn, 2);
}
