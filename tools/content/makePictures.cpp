/*
 * Draws the pictures of the client's interface from skin templates, photos and tables, and files
 * them in the resource tree. Pictures walks the tables and composes short texts in the format of
 * skin files; Painter turns each text into a PNG or JPEG, keyed by all that it depends on. Most
 * folders then pass through add(), which lets hand-made files replace generated ones and records
 * the folder's version. goods() has to run before achievements(), which reuses its icons. The
 * symbols that ladder() collects on the way are what makePictures returns.
 */
#include "tools/content/encodeJpeg.h"
#include "tools/content/encodePng.h"
#include "tools/content/makers.h"
#include "tools/content/ResourceTree.h"
#include "tools/content/SkinSources.h"
#include "tools/content/Snapshot.h"
#include "tools/content/Tables.h"

#include "platform/core/Errors.h"
#include "platform/core/Text.h"
#include "platform/gpu/Bitmap.h"

#include <cstdlib>
#include <set>

namespace fs = std::filesystem;

namespace {

/// Quotes a text as the format of skin files requires.
std::string textWord(const std::string& text) { return "\"" + replaceAll(text, "\"", "\\\"") + "\""; }

/// Draws with the templates of content/pictures, and caches the results.
class Painter {
public:
    Painter(const fs::path& sources, const Photos& photos, ResourceTree& tree)
        : sources_(sources), photos_(photos), tree_(tree), skins_(sources, photos) {
        // A directory is listed in no fixed order, so the set sorts the paths. Otherwise
        // templates_, which is part of each cache key, could differ between runs with the same
        // files.
        std::set<fs::path> files{sources / "skins/style"};
        for (auto& entry : fs::directory_iterator(sources / "pictures"))
            if (entry.is_regular_file() && entry.path().extension() != ".txt") files.insert(entry.path());
        for (const fs::path& file : files) templates_ += readFile(file);
    }

    /// Draws a picture as PNG. `lines`: what it shows, in the format of skin files; `size`: "WIDTHxHEIGHT".
    ResourceTree::Blob draw(const std::string& size, const std::string& lines) {
        return draw(size, lines, [](const Bitmap& bitmap) { return encodePng(bitmap); });
    }
    /// Draws a picture that a single template fills.
    ResourceTree::Blob draw(const std::string& size, const std::string& kind, const std::string& words,
                            const std::string& text = {}) {
        return draw(size, lineOf(kind, words, text));
    }
    /// Draws a picture that a photo fills, as JPEG.
    ResourceTree::Blob print(const std::string& size, const std::string& lines) {
        return draw(size, lines, [](const Bitmap& bitmap) {
            constexpr int quality = 80; // low, because the lobby's first package holds many of them
            return encodeJpeg({bitmap.width(), bitmap.height(), {bitmap.pixels().begin(), bitmap.pixels().end()}},
                              quality);
        });
    }
    ResourceTree::Blob print(const std::string& size, const std::string& kind, const std::string& words,
                             const std::string& text = {}) {
        return print(size, lineOf(kind, words, text));
    }

    /// Adds a folder. Files under the same path in content/pictures replace the generated ones.
    std::string addFolder(const std::string& path, ResourceTree::Files files) {
        // `files` is a copy, so a replacement affects this folder only: the caller's map keeps the
        // generated blobs. Only names that are already in the map are looked up; a file of another
        // name in content/pictures isn't added here.
        for (auto& [name, blob] : files)
            if (fs::path own = sources_ / "pictures" / path / name; fs::exists(own)) blob = tree_.keep(readFile(own));
        return tree_.addFolder(path, files);
    }

private:
    static std::string lineOf(const std::string& kind, const std::string& words, const std::string& text) {
        // For the kind "slot", the words "what=photo.a" and no text, this gives the line: -
        // picture.slot *x* what=photo.a "". The quotes stay even when the text is empty.
        return "  -  picture." + kind + "  *x*  " + words + "  " + textWord(text) + "\n";
    }
    ResourceTree::Blob draw(const std::string& size, const std::string& lines,
                            const std::function<std::string(const Bitmap&)>& encode) {
        // The symbol's name must be the one that snapshot() is asked for below. The size goes into
        // this text too, so the same lines at two sizes are two cache entries.
        const std::string text = "symbol drawing " + size + "\n" + lines;
        // The key joins the templates, the text and the files of the photos shown. An edit to any
        // template therefore changes the keys of all pictures, while a new photo changes only
        // those of the pictures that name it.
        return tree_.keep(templates_ + text + photosIn(lines), [&] {
            // The last argument 0 keeps a value that is already set in the environment, so another
            // driver can be chosen from outside.
            setenv("SDL_VIDEODRIVER", "offscreen", 0);
            skins_.setScratch(text);
            Ref<Bitmap> bitmap = snapshot(skins_, "drawing", {.ground = 0});
            // A fault in the skin text ends the run instead of yielding a partly drawn picture.
            // The message starts with the whole text, because that text exists in no file where
            // one could look it up.
            if (!skins_.faults.empty()) throw FormatError(text + "\n" + skins_.faults.front());
            return encode(*bitmap);
        });
    }
    /// File names of the photos that these lines show. They are hashes of the photos, and belong to the cache key.
    std::string photosIn(const std::string& lines) const {
        constexpr std::string_view photo = "photo.";
        std::string files;
        // Each round moves `at` behind "photo." and reads the name up to the next space or line
        // break. From "what=photo.a.flat fill=main" it takes "a.flat", since a dot doesn't end a
        // name. Names without a photo add nothing, and a name at the very end is still read,
        // because substr stops at the end of the text.
        for (size_t at = 0; (at = lines.find(photo, at)) != std::string::npos;) {
            at += photo.size();
            if (auto found = photos_.find(lines.substr(at, lines.find_first_of(" \n", at) - at));
                found != photos_.end())
                files += found->second.filename().string() + "\n";
        }
        return files;
    }

    fs::path sources_;
    const Photos& photos_;
    ResourceTree& tree_;
    // Shared by all drawings: each one puts its text in as the scratch before it takes the
    // snapshot, so these two steps belong together.
    SkinSources skins_;
    std::string templates_;
};

/// Where the client looks for pictures of goods (weapons, clothes ...) of these types. `inner` is a subfolder, or "".
struct GoodsFolder {
    // A type stands in one row of the list only, so goods land in one folder. Types that no row
    // names, such as 17, get no picture.
    std::set<int> types;
    const char* folder;
    // Names the folder in the version list. Rows with the same key are gathered into one folder,
    // so they must also agree on `folder`.
    const char* key;
    // Put in front of "small/" and "xiankuan/" as it is, so it needs its own slash at the end.
    const char* inner;
};
const GoodsFolder goodsFolders[] = {
    {{1}, "weapon", "propsWeaponPic", "shouqiang/"},
    {{2}, "weapon", "propsWeaponPic", "sandan/"},
    {{3}, "weapon", "propsWeaponPic", "chongfeng/"},
    {{4}, "weapon", "propsWeaponPic", "buqiang/"},
    {{19}, "weapon", "propsWeaponPic", "bayonet_rifle/"},
    {{5}, "weapon", "propsWeaponPic", "juji/"},
    {{6}, "weapon", "propsWeaponPic", "jiqiang/"},
    {{7, 8, 9}, "weapon", "propsWeaponPic", "zhadan/"},
    {{10}, "weapon", "propsWeaponPic", "dao/"},
    {{12, 15, 22, 23}, "daoju", "propsDaojuPic", ""},
    {{20, 21, 24, 25, 26, 27, 28, 29, 30, 40, 50}, "zhuangbei", "propsZhuangbeiPic", ""},
    {{14}, "box", "propsBoxPic", ""},
    {{13}, "materials", "propsMaterialsPic", ""},
    {{16}, "jiaose", "propsJiaosePic", ""},
    {{18}, "shenghuajuese", "propsShenghuaPic", ""},
    {{11}, "c4", "propsC4Pic", ""},
};

// Holds the state that the steps of run() hand to each other: icons from goods() to
// achievements(), unlocked maps and modes from step to step of the ladder, and symbols from
// ladder() to the result.
class Pictures {
public:
    Pictures(const fs::path& sources, const Tables& tables, const Photos& photos, ResourceTree& tree)
        : tables_(tables),
          texts_(readTexts(sources, tables)),
          photos_(photos),
          tree_(tree),
          painter_(sources, photos, tree) {}

    SymbolMap run() {
        goods();
        maps();
        ladder();
        pages("ladder/ladderRules", "assets/ladder/ladderRules", "ladderRulePic");
        pages("range/rangeRules", "assets/range", "rangeRulePic");
        activities();
        rewards();
        achievements();
        membership();
        guides();
        // Generates no pictures, but still adds the folder and records its version under this key.
        add("loadIconPic", "assets/load_icon", {});
        tree_.addPlain("loading.jpg", "loading.jpg", painter_.print("1920x1080", "loading", "what=photo.start"));
        return skins_;
    }

private:
    std::string add(const std::string& key, const std::string& path, const ResourceTree::Files& files) {
        // The version is stored and also returned, because ladder() gives the version of a folder
        // to further files.
        return tree_.versions["version"][key] = painter_.addFolder(path, files);
    }

    void goods() {
        std::map<std::string, ResourceTree::Files> folders; // files by their folder's key in the version list
        std::map<std::string, std::string> paths;
        for (const GoodsFolder& place : goodsFolders) {
            // Set before the rows are searched, so each key has a path even if no goods have its
            // types. The two extra icons below depend on that for propsDaojuPic.
            paths[place.key] = std::string("assets/props/") + place.folder;
            for (pugi::xml_node row : tables_.root("props/props").children()) {
                if (!row.attribute("type") || !place.types.contains(row.attribute("type").as_int())) continue;
                std::string name = row.attribute("name").value(), file = name + ".png";
                ResourceTree::Files& files = folders[place.key];
                // For goods "a" of type 4 the path is "buqiang/small/a.png", while dailyIcons_
                // holds the same blob as plain "a.png". The inner parentheses make a std::string
                // first; two C strings can't be added.
                files[place.inner + ("small/" + file)] = dailyIcons_[file] = small(row);
                const std::string what = "what=photo." + name;
                // Told by the photos rather than by the type: makePhotos adds ".whole" for persons
                // and ".flat" for weapons.
                const bool isPerson = photos_.contains(name + ".whole"), isWeapon = photos_.contains(name + ".flat");
                files[place.inner + ("xiankuan/" + file)] =
                    isWeapon ? painter_.draw("256x128", "slot", what) : small(row);
                if (isPerson) {
                    // Persons of type 18 have their small pictures in propsShenghuaPic, but
                    // "info/" and "head/" go here for both types. Adding a key to a std::map
                    // leaves the reference `files` valid.
                    ResourceTree::Files& people = folders["propsJiaosePic"];
                    people["info/" + file] = painter_.draw("240x320", "card", what + ".whole", text(row));
                    people["head/" + file] = painter_.draw("96x96", "photo", what);
                }
                if (row.attribute("tp").as_int() == 1)
                    ladderWeapons_[file] = painter_.draw("256x96", "flatWeapon", what + ".flat");
            }
        }
        // These two belong to no row of the table. They must be in the map before the loop below
        // adds the folders to the tree.
        folders["propsDaojuPic"]["small/gb.png"] = painter_.draw("128x128", "plain", "what=mark.coin");
        folders["propsDaojuPic"]["small/exp.png"] = painter_.draw("128x128", "plain", "what=mark.bolt fill=info");
        for (auto& [key, files] : folders) add(key, paths[key], files);
        tree_.resources["dailyIcon"] = "assets/dailyIcon";
        add("dailyIcon", "assets/dailyIcon", dailyIcons_);
        add("ldWps", "assets/ladder/wps", ladderWeapons_);
    }

    ResourceTree::Blob small(pugi::xml_node row) {
        std::string what = row.attribute("draw").value();
        // Checked before the photos, so a row needs the attribute `draw` even if a photo is shown
        // in place of the drawing.
        if (what.empty()) throw FormatError(std::string("nothing to draw for ") + row.attribute("name").value());
        const std::string name = row.attribute("name").value();
        // The order of these tests matters: weapons and persons have a photo under their plain
        // name too, so the bare name may be tested only after both suffixes. The sizes are half of
        // those in makePhotos: 512x256 becomes 256x128, 256x256 becomes 128x128, and 576x256
        // becomes 288x128.
        if (photos_.contains(name + ".flat")) return painter_.draw("256x128", "photo", "what=photo." + name);
        if (photos_.contains(name + ".whole")) return painter_.draw("128x128", "photo", "what=photo." + name);
        if (photos_.contains(name)) // worn by somebody of whom only a part shows: fills the frame up to its sides
            return painter_.draw("288x128", "photo", "what=photo." + name);
        return painter_.draw("128x128", "item", "what=" + what);
    }
    std::string text(pugi::xml_node row) const { return row.attribute("zh").value(); }

    void maps() {
        ResourceTree::Files small, loading, radar, tactics, challenge;
        for (pugi::xml_node map : tables_.root("roomConfig").child("maps").children()) {
            std::string key = map.attribute("key").value(), what = "what=photo." + key;
            small[key + ".jpg"] = painter_.print("640x360", "map", what, text(map));
            // The escaped "\\n" puts a backslash and an n into the skin text, not a real line
            // break, which would end the line of the skin file.
            loading[key + ".jpg"] =
                painter_.print("1920x1080", "loading", what, text(map) + "\\n" + map.attribute("zh_ms").value());
            loading[key + ".png"] = challenge[key + ".png"] = painter_.print("320x180", "outline", what);
            // The plan names no map, so the text and with it the cache key are equal for all maps:
            // one drawing per size serves them all.
            radar[key + ".png"] = painter_.draw("128x128", "plan", "");
            tactics[key + ".png"] = painter_.draw("512x512", "plan", "");
        }
        loading["inviteFriend.jpg"] =
            painter_.print("1920x1080", "loading", "what=photo.invite", "邀请好友\\n和朋友一起并肩作战，胜率更高");
        add("smallmapPic", "assets/smallmap", small);
        add("loadingMapPic", "assets/loading_map", loading);
        add("radarmapPic", "assets/radarMap", radar);
        add("tacticsmapPic", "assets/tactics_map", tactics);
        add("challengeMap", "assets/challenge/map", challenge);
    }

    void ladder() {
        // Colours by level, from 1 to 7. The index is clamped, so level 0 would be grey and level
        // 9 bad, like 7.
        constexpr const char* colours[] = {"grey", "good", "info", "main", "main", "bad", "bad"};
        std::map<std::string, ResourceTree::Files> badges;
        ResourceTree::Files steps;
        const pugi::xml_node levels = tables_.root("ladder/ladderLevel");
        // The maps and modes that are open from the start count as known, so no step announces
        // them as new.
        for (const std::string& id : split(levels.attribute("maps").value(), " ")) ladderMaps_.insert(id);
        for (const std::string& id : split(levels.attribute("modes").value(), " ")) ladderModes_.insert(id);
        for (pugi::xml_node level : levels.children()) {
            int id = level.attribute("id").as_int();
            std::string name = "l" + std::to_string(id),
                        fill = std::string("fill=") + colours[std::clamp(id, 1, 7) - 1];
            // Only the first element spells out std::pair; the braces after it take its type. The
            // badge of 48x48 in "levels4" is drawn without the number.
            for (auto [folder, size] :
                 {std::pair{"levels", "256x256"}, {"levels2", "128x128"}, {"levels3", "96x96"}, {"levels4", "48x48"}})
                badges[folder][name + ".png"] =
                    painter_.draw(size, "badge", fill, std::string(folder) == "levels4" ? "" : std::to_string(id));
            int count = 0;
            for (pugi::xml_node step : level.children()) {
                std::string key = name + "_" + std::to_string(++count);
                // ladderStep() marks what it shows as unlocked, so it must be called once per step
                // and in the order of the table. The second step of level 3 becomes "l3_2.png"
                // here and the symbol "ui.l3_2" below.
                ResourceTree::Blob picture = steps[key + ".png"] = ladderStep(step, count, fill);
                skins_["ui." + key] = make<ByteArray>(tree_.read(picture));
            }
        }
        for (auto& [folder, files] : badges) add(folder, "assets/ladder/" + folder, files);
        std::string version = add("levelRds", "assets/ladder/levelRds", steps);
        // The same blobs are also added one by one, with the version of the folder above.
        for (auto& [name, blob] : steps) tree_.addFile("assets/ladder/levelUnlock", "/" + name, blob, version);
    }

    /// Draws the picture of a step on the ladder: the map or mode that players unlock there. If there is nothing new,
    /// it shows the number of maps that they can choose from.
    ResourceTree::Blob ladderStep(pugi::xml_node step, int number, const std::string& fill) {
        const auto find = [&](const char* list, const std::string& id) {
            return tables_.root("roomConfig").child(list).find_child([&](pugi::xml_node row) {
                return id == row.attribute("id").value();
            });
        };
        const auto opened = [&](std::set<std::string>& known, const char* list, const char* attribute) {
            // With 1 and 2 known, the list "1 2 5 7" adds 5 and 7 and returns the row of 7, the
            // last new one. If nothing is new, `last` stays empty and so does the node, unless a
            // row has an empty id.
            std::string last;
            for (const std::string& id : split(step.attribute(attribute).value(), " "))
                if (known.insert(id).second) last = id;
            return find(list, last);
        };
        // Both lists are read before the choice below, so a new mode is marked as known even when
        // the picture is of a map.
        const pugi::xml_node map = opened(ladderMaps_, "maps", "maps"), mode = opened(ladderModes_, "modes", "mode");
        const std::vector<std::string> maps = split(step.attribute("maps").value(), " ");
        // Without a new map, the number of the step picks one from the list, so that neighbouring
        // steps show different maps. Step 5 with three maps takes maps[2], as 5 % 3 is 2.
        const pugi::xml_node shown = map ? map : find("maps", maps[static_cast<size_t>(number) % maps.size()]);

        std::string words = fill + " what=photo." + shown.attribute("key").value(),
                    says = std::to_string(maps.size()) + "张";
        // A new map goes before a new mode; if a step has both, the photo is of the map and the
        // text names the two. The commas keep both assignments in one branch.
        if (map) words += " kind=新地图", says = text(map) + (mode ? " " + text(mode) : "");
        else if (mode) words += " kind=新模式 of=bomb", says = text(mode);
        else words += " kind=可选地图";
        return painter_.print("283x230", "step", words, says);
    }

    /// Draws pages of rules, each with a title and lines of text.
    void pages(const char* table, const std::string& path, const std::string& key) {
        ResourceTree::Files files;
        // A page takes two lines, the page itself and its title, so the text is written out here;
        // lineOf() makes only a single line.
        for (pugi::xml_node page : tables_.root(table).children())
            files[page.attribute("url").value()] =
                painter_.draw("900x560", "  -  picture.page  *x*  " + textWord(page.attribute("draw").value()) +
                                             "\n  -  text  @72,48  *x60  title  " + textWord(text(page)) + "\n");
        add(key, path, files);
    }

    void activities() {
        ResourceTree::Files files;
        for (pugi::xml_node page : tables_.root("act/act").children()) {
            activity(page, files);
            for (pugi::xml_node tab : page.children("tab")) {
                activity(tab, files);
                buttons(tab, files);
                // The pictures of the button states may be named by the tab itself or by buttons
                // inside it, so both are searched.
                for (pugi::xml_node button : tab.children("button")) buttons(button, files);
            }
            for (pugi::xml_node button : page.children("button")) buttons(button, files);
            for (pugi::xml_node tip : page.children("tip"))
                files[tip.attribute("url").value()] =
                    painter_.draw("48x48", "plain", std::string("what=") + tip.attribute("draw").value());
        }
        files["kelvo/tutorial.jpg"] = painter_.print("1230x670", "map", "what=photo.xinshouyindao", "新手引导");
        for (auto [name, says] : {std::pair{"weapons", "武器资源\\n枪械、刀具与投掷物"},
                                  {"characters", "角色资源\\n双方阵营的全部角色"},
                                  {"infected", "生化资源\\n感染模式的全部角色"}})
            files[std::string("packages/") + name + ".jpg"] =
                painter_.print("1920x1080", "loading", std::string("what=photo.") + name, says);
        add("actassetsPic", "assets/act", files);
    }
    /// Draws the picture of an activity: a photo if there is one, else the drawing that the attribute `mark` names. The
    /// first line of the attribute `draw` is the title, the others are the text.
    void activity(pugi::xml_node row, ResourceTree::Files& files) {
        // Splits at a backslash followed by an n, as written in the table. "Sale\nHalf
        // price\nToday" gives the title "Sale" and the text "Half price\nToday", which is joined
        // again below with the same mark.
        std::vector<std::string> lines = split(row.attribute("draw").value(), "\\n");
        std::string title = lines.front();
        lines.erase(lines.begin());
        // The photo's name ends before the first dot: "x/spring.jpg" looks for "act.x/spring". A
        // file without a dot keeps its whole name.
        const std::string file = row.attribute("url").value(), photo = "act." + file.substr(0, file.find('.'));
        const std::string words = photos_.contains(photo)
                                      ? "scene  *x*  what=photo." + photo
                                      : "activity  *x*  of=" + std::string(row.attribute("mark").as_string("star"));
        files[file] =
            painter_.print("960x540", "  -  picture." + words + "  " + textWord(join(lines, "\\n")) +
                                          "\n  -  text  @96,108  *x56  title white  " + textWord(title) + "\n");
    }
    void buttons(pugi::xml_node row, ResourceTree::Files& files) {
        for (auto [state, ground] : {std::pair{"normal", "main"}, {"over", "mainOver"}, {"down", "mainDown"}})
            if (std::string file = row.attribute(state).value(); !file.empty())
                files[file] =
                    painter_.draw("160x52", "button", std::string("ground=") + ground, row.attribute("draw").value());
    }

    void rewards() {
        auto plain = [&](const std::string& words) { return painter_.draw("96x96", "plain", words); };
        add("rewardPic", "assets/reward",
            {{"gold.png", plain("what=mark.coin")},
             {"exp.png", plain("what=mark.bolt fill=info")},
             {"cuBox.png", plain("what=thing.box fill=bad")},
             {"agBox.png", plain("what=thing.box fill=ink")},
             {"auBox.png", plain("what=thing.box fill=main")}});
        ResourceTree::Files buffs;
        // Only the mark goes into the drawing, so these sixteen files come from five different
        // ones; the six with "clip", for example, have the same text and cache key.
        for (auto [file, mark] : {std::pair{"zhili.jpg", "bolt"},
                                  {"wqbhk.png", "shield"},
                                  {"fangyu.jpg", "shield"},
                                  {"sudu.jpg", "bolt"},
                                  {"wudi.jpg", "heart"},
                                  {"bqdjs.jpg", "clip"},
                                  {"cfqdjs.jpg", "clip"},
                                  {"sqdjs.jpg", "clip"},
                                  {"jjqdjs.jpg", "clip"},
                                  {"sdqdjs.jpg", "clip"},
                                  {"jqdjs.jpg", "clip"},
                                  {"bqdjrl.jpg", "grow"},
                                  {"cfqdjrl.jpg", "grow"},
                                  {"sqdjrl.jpg", "grow"},
                                  {"jjqdjrl.jpg", "grow"},
                                  {"jqdjrl.jpg", "grow"}})
            buffs[std::string("big/") + file] = painter_.draw("96x96", "medal", std::string("fill=info of=") + mark);
        add("buffPic", "assets/buff", buffs);
    }

    void achievements() {
        constexpr const char* marks[] = {"aim", "flag", "star", "box", "people"};
        ResourceTree::Files files;
        pugi::xml_node root = tables_.root("achi/achi");
        // The type is clamped to the five marks: a missing typeId reads as 0 and gives "aim",
        // while 9 gives "people".
        for (pugi::xml_node achi : root.child("achis").children())
            files[achi.attribute("id").value() + std::string(".jpg")] = painter_.draw(
                "96x96", "medal", std::string("of=") + marks[std::clamp(achi.attribute("typeId").as_int(), 1, 5) - 1]);
        // Needs the icons that goods() has drawn; before that call the map is empty.
        for (auto& [name, blob] : dailyIcons_) files["reward/prop/" + name] = blob;
        add("achiPic", "assets/achi", files);
    }

    void membership() {
        constexpr const char* marks[] = {"crown", "plus",     "star",   "coin",  "clip",
                                         "pen",   "calendar", "shield", "heart", "box"};
        constexpr const char* colours[] = {"main", "good", "info", "main", "bad"};
        ResourceTree::Files files;
        for (int privilege = 1; privilege <= 10; ++privilege) {
            std::string number = std::to_string(privilege), says = texts_.at("viptq" + number);
            // Keeps what stands before the first full-width colon as the title. Without a colon,
            // find() returns npos and the whole text stays.
            says = says.substr(0, says.find("："));
            for (int tier = 0; tier <= 4; ++tier) {
                // Privileges 1, 2 and 7 have just the picture without a tier; the other seven have
                // four more, 38 files in all. Privilege 3 at tier 2 is "vip_tq3_2.jpg", with the
                // mark "star" and the colour "info".
                if (tier > 0 && (privilege == 1 || privilege == 2 || privilege == 7)) continue;
                std::string name = "vip_tq" + number + (tier ? "_" + std::to_string(tier) : "") + ".jpg";
                files[name] = painter_.draw("704x192", "privilege",
                                            std::string("of=") + marks[privilege - 1] + " fill=" + colours[tier], says);
            }
        }
        tree_.resources["vipPic"] = "assets/vip";
        add("vipPic", "assets/vip", files);
    }

    /// Pages for players whose browser can't run the game yet. The first one names two kinds of browsers, and the
    /// client puts a download button to the left of each name.
    void guides() {
        const std::string folder = "assets/updatePlugin/";
        const auto page = [](const std::string& title, const std::string& text) {
            return "  -  picture.page  *x*  title=" + title + "  " + textWord(text) + "\n";
        };
        // Placed under a fixed path without add(), so no entry in the version list is made here,
        // and files in content/pictures are not looked up. The positions of the two names must fit
        // the places where the client puts its buttons.
        tree_.place(folder + "guide.jpg",
                    painter_.draw("900x560", page("请更新运行环境", "当前的运行环境版本过低，无法进入游戏。\\n"
                                                                    "请下载与浏览器相应的版本，安装后重新进入游戏。") +
                                                 "  -  text  @408,384  *x24  body  \"IE内核浏览器\"\n"
                                                 "  -  text  @408,443  *x24  body  \"其他浏览器\"\n"));
        // As high as the lines of the two names in the guide, 24, so that a button fits beside its
        // name.
        tree_.place(folder + "button.png",
                    painter_.draw("105x24", "  -  box   *x*  fill=main corner=3\n"
                                            "  -  text  *x*  center tiny bold dark  \"下载\"\n"));
        tree_.place(folder + "HWguide.jpg",
                    painter_.draw("900x560", page("请开启硬件加速", "硬件加速已被关闭，无法进入游戏。\\n"
                                                                    "1. 在画面上点击鼠标右键，选择“设置”\\n"
                                                                    "2. 勾选“启用硬件加速”\\n"
                                                                    "3. 重新进入游戏")));
    }

    const Tables& tables_;
    std::map<std::string, std::string> texts_;
    const Photos& photos_;
    ResourceTree& tree_;
    Painter painter_;
    // Filled by goods() under plain file names. The first also serves achievements(), the second
    // becomes the folder of ladder weapons.
    ResourceTree::Files dailyIcons_, ladderWeapons_;
    std::set<std::string> ladderMaps_, ladderModes_; // ids of the maps and modes that are unlocked so far
    // Pictures of the ladder's steps as symbols, filled by ladder() and returned by run().
    SymbolMap skins_;
};

} // namespace

SymbolMap makePictures(const fs::path& sources, const Tables& tables, const Photos& photos, ResourceTree& tree) {
    return Pictures(sources, tables, photos, tree).run();
}
