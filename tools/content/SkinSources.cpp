/*
 * Reads all skin files into memory, cuts them into single skins and finds these by name, for
 * packing into bundles and for drawing. The constructor does all the reading; afterwards `pack`
 * gives a bundle's contents, while `symbol`, `bitmap` and `picture` answer what drawing code asks.
 * Mistakes in the skins' text are collected in `faults` with file and line, so that one run can
 * show many. `names_` holds pointers into `all_`, whose elements must therefore stay in place when
 * it grows.
 */
#include "tools/content/SkinSources.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/gpu/Bitmap.h"
#include "tools/content/encodePng.h"
#include "tools/content/ResourceTree.h"
#include "tools/models/LightPictures.h"

#include <algorithm>
#include <set>

namespace fs = std::filesystem;

namespace {

// Folders that aren't bundles: `pieces` go into every bundle, `pictures` into none.
constexpr std::string_view pieces = "pieces", pictures = "pictures";
constexpr uint32_t unknownPhoto = 0xFF4A525A; // colour shown in place of photos before the first build

} // namespace

fs::path contentFolder() {
    // Climbs from the current folder and takes the nearest match. The root of the file system
    // itself isn't tried.
    for (fs::path folder = fs::current_path(); folder != folder.root_path(); folder = folder.parent_path())
        if (fs::exists(folder / "content/skins/style")) return folder / "content";
    throw IoError("no folder content/ here or above");
}

Photos lastPhotos() {
    Photos photos;
    // Found from the running program, not the current folder: /work/build/bin/tool looks in
    // /work/build/content/photos. If that doesn't exist the result is empty, which `photo` and
    // `bitmap` take as a sign to show a plain colour.
    const fs::path folder = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "content/photos";
    if (fs::exists(folder))
        for (auto& entry : fs::directory_iterator(folder)) photos[entry.path().filename()] = entry.path();
    return photos;
}

SkinSources::SkinSources(const fs::path& content, Photos photos)
    : root_(content / "skins"), photos_(std::move(photos)) {
    styleText_ = ::readFile(root_ / "style");
    style_ = SkinStyle(parseSkin(styleText_));
    std::set<fs::path> files; // sorted, so that their order is the same everywhere
    for (auto& entry : fs::recursive_directory_iterator(root_))
        if (entry.path().extension() == ".skin") files.insert(entry.path());
    // The first folder below "skins" names the bundle: skins/shop/list.skin belongs to "shop", and
    // so do files in deeper folders.
    for (const fs::path& file : files) readFile(file, fs::relative(file, root_).begin()->string());
    files.clear();
    for (auto& entry : fs::directory_iterator(content / pictures))
        if (entry.path().extension() == ".skin") files.insert(entry.path());
    for (const fs::path& file : files) readFile(file, std::string(pictures));
}

void SkinSources::readFile(const fs::path& path, const std::string& bundle) {
    // Relative to the folder above "content", so that messages begin with "content/". The root is
    // made absolute first, because a short relative path may not have two parents.
    std::string file = fs::relative(path, fs::absolute(root_).parent_path().parent_path()).string();
    std::vector<std::string> lines = split(::readFile(path), "\n");
    std::vector<size_t> starts;
    for (size_t i = 0; i < lines.size(); ++i) {
        if (lines[i].empty() || lines[i][0] == ' ' || lines[i][0] == '#') continue;
        if (lines[i].starts_with("symbol ") || lines[i].starts_with("bitmap ")) starts.push_back(i);
        else faults.push_back(file + ":" + std::to_string(i + 1) + ": neither symbol nor bitmap");
    }
    // An end mark, so that the last skin has an end like the others. Starts 3 and 10 in a file of
    // 20 lines give the ranges 3 to 9 and 10 to 19.
    starts.push_back(lines.size());
    for (size_t i = 0; i + 1 < starts.size(); ++i) {
        Skin skin{bundle, file, static_cast<int>(starts[i]) + 1, {}, {}, {}};
        for (size_t line = starts[i]; line < starts[i + 1]; ++line) {
            // Comments become empty lines instead of vanishing, because `fault` computes places in
            // the file from line numbers in this text. A "#" counts only as the first character of
            // a line.
            bool isComment = lines[line].find_first_not_of(' ') == std::string::npos || lines[line][0] == '#';
            skin.text += isComment ? "\n" : lines[line] + "\n";
        }
        // Leaves exactly one line break at the end, so comments and gaps before the next skin
        // don't change the packed text. In "symbol a" with three breaks, the last other character
        // is at 7 and erasing starts at 9.
        skin.text.erase(skin.text.find_last_not_of('\n') + 2);
        try {
            skin.lines = parseSkin(skin.text).front();
        } catch (const FormatError& error) {
            faults.push_back(file + ":" + std::to_string(skin.line) + ": in this skin, " + error.what());
            continue;
        }
        // The words before this are the kind and the name. A file is looked up beside the skin
        // file that names it.
        for (size_t word = 2; word < skin.lines.words.size(); ++word) {
            const std::string_view text = skin.lines.word(word);
            if (text.starts_with("file="))
                skin.picture = make<ByteArray>(::readFile(path.parent_path() / text.substr(5)));
            if (text.starts_with("photo=")) skin.picture = photo(skin.lines, text.substr(6));
        }
        add(std::move(skin));
    }
}

Ref<ByteArray> SkinSources::photo(const SkinLine& line, std::string_view name) const {
    if (auto found = photos_.find(name); found != photos_.end()) return make<ByteArray>(::readFile(found->second));
    // Once photos exist, an unknown name is an error. Without any, a picture of the size in the
    // skin's third word is made, so "64x36" gives 64 by 36 pixels and layouts keep their measures.
    if (!photos_.empty()) throw FormatError("content/pictures tells of no photo " + std::string(name));
    const std::vector<std::string> size = split(std::string(line.word(2)), "x");
    return make<ByteArray>(encodePng(Bitmap(toInt32(size.at(0)), toInt32(size.at(1)), false, unknownPhoto)));
}

void SkinSources::add(Skin skin) {
    const Skin& kept = all_.emplace_back(std::move(skin));
    for (const std::string& name : expandNames(kept.lines.word(1))) {
        // One skin may define several names. The first definition of a name stays in force and
        // later ones are only reported.
        auto [known, isNew] = names_.try_emplace(name, &kept);
        if (isNew) continue;
        faults.push_back(kept.file + ":" + std::to_string(kept.line) + ": " + name + " is written twice, first in " +
                         known->second->file + ":" + std::to_string(known->second->line));
    }
}

void SkinSources::setScratch(std::string_view text) {
    // The text is parsed before the assignment, so a text that fails to parse leaves the last
    // drawing in place.
    scratch_ = {std::string(pictures), "a drawing", 1, std::string(text), parseSkin(text).front(), {}};
    // Unlike `add`, this replaces a skin of the same name without reporting a fault.
    names_.insert_or_assign(std::string(scratch_.lines.word(1)), &scratch_);
}

std::vector<std::string> SkinSources::bundles() const {
    std::set<std::string> keys;
    for (const Skin& skin : all_)
        if (skin.bundle != pieces && skin.bundle != pictures) keys.insert(skin.bundle);
    return {keys.begin(), keys.end()};
}

SymbolMap SkinSources::pack(std::string_view bundle) const {
    SymbolMap symbols{{"style", make<ByteArray>(std::string_view(styleText_))}};
    // A skin with several names is packed under each of them, with its whole text every time. If
    // it has a picture, the picture's bytes go in and the text stays out.
    for (auto& [name, skin] : names_)
        if (skin->bundle == bundle || skin->bundle == pieces)
            symbols[name] = skin->picture ? skin->picture : make<ByteArray>(std::string_view(skin->text));
    return symbols;
}

void SkinSources::fault(std::string_view symbol, int line, std::string_view what) {
    auto found = names_.find(expandNames(symbol).front());
    std::string place = found == names_.end()
                            ? std::string(symbol)
                            : found->second->file + ":" + std::to_string(found->second->line + line - 1);
    std::string text = place + ": " + std::string(what);
    // The same fault can turn up each time a symbol is drawn, but is listed once.
    if (std::find(faults.begin(), faults.end(), text) == faults.end()) faults.push_back(text);
}

SkinSource::Symbol SkinSources::symbol(std::string_view name) {
    auto found = names_.find(name);
    if (found == names_.end() || found->second->picture) return {};
    auto names = expandNames(found->second->lines.word(1));
    // The number is the name's position among all names of the skin, counted from 0, so that one
    // text can serve several symbols. Unknown names and pictures give an empty symbol.
    return {&found->second->lines, static_cast<int>(std::find(names.begin(), names.end(), name) - names.begin())};
}

Ref<Bitmap> SkinSources::bitmap(std::string_view name) {
    constexpr std::string_view photo = "photo.", light = "light.";
    // Decoded once and then kept. A name that nothing matches leaves null here and is looked up
    // again next time.
    Ref<Bitmap>& bitmap = bitmaps_[std::string(name)];
    if (bitmap) return bitmap;
    // Light pictures come first, then pictures from skins, then photos by name. Cutting off the
    // prefix is limited to the name's length, because `substr` throws beyond the end: "cup" gives
    // an empty rest.
    if (name.starts_with(light)) bitmap = make<Bitmap>(lightPicture(std::string(name.substr(light.size()))));
    else if (auto found = names_.find(name); found != names_.end() && found->second->picture)
        bitmap = make<Bitmap>(decodePixels(found->second->picture->view()));
    else if (auto taken = photos_.find(name.substr(std::min(name.size(), photo.size())));
             name.starts_with(photo) && taken != photos_.end())
        bitmap = make<Bitmap>(decodePixels(make<ByteArray>(::readFile(taken->second))->view()));
    else if (name.starts_with(photo) && photos_.empty()) bitmap = make<Bitmap>(16, 9, false, unknownPhoto);
    return bitmap;
}

Rect SkinSources::picture(std::string_view name) {
    // Decodes the whole picture to learn its size, but `bitmap` keeps it for drawing. Unknown
    // names give an empty rectangle.
    Ref<Bitmap> found = bitmap(name);
    return found ? found->bounds() : Rect();
}
