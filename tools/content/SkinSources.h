#pragma once
#include "platform/display/skin/Bundle.h"
#include "platform/display/skin/SkinLayout.h"

#include <deque>
#include <filesystem>
#include <map>

class Bitmap;

/// The files of rendered photos, by the name of the weapon, person or scene that they show.
using Photos = std::map<std::string, std::filesystem::path, std::less<>>;
/// The photos that the last content build left in this program's build folder; empty before the first build.
Photos lastPhotos();

/// The source texts of all skins, the drawings that make up the interface. Clients load them in bundles. Each bundle
/// has a folder in content/skins, and also contains the shared skins in `pieces` and the colours and text sizes in
/// `style`. The drawings in content/pictures belong to no bundle. A skin shows a photo as `photo.NAME`; the line
/// `bitmap ui.login.scene 1600x900 photo=login` puts a photo into a bundle.
class SkinSources : public SkinSource {
public:
    struct Skin {
        std::string bundle, file;
        int line = 0; // its first line in the file
        std::string text;
        SkinLine lines;
        Ref<ByteArray> picture; // image of a "bitmap", from a file or a photo
    };

    explicit SkinSources(const std::filesystem::path& content, Photos photos = lastPhotos());

    /// The keys of all bundles.
    std::vector<std::string> bundles() const;
    /// The contents of a bundle by name: its skins, the shared skins, and "style" with all colours and text sizes.
    SymbolMap pack(std::string_view bundle) const;
    const std::map<std::string, const Skin*, std::less<>>& skins() const { return names_; }
    Ref<Bitmap> bitmap(std::string_view name);
    const Photos& photos() const { return photos_; }
    /// Adds a temporary symbol, which replaces the last temporary one.
    void setScratch(std::string_view text);

    /// All faults found so far, as "file:line: what".
    std::vector<std::string> faults;
    void fault(std::string_view symbol, int line, std::string_view what) override;

    Symbol symbol(std::string_view name) override;
    Rect picture(std::string_view name) override;
    const SkinStyle& style() override { return style_; }

private:
    void readFile(const std::filesystem::path& file, const std::string& bundle);
    void add(Skin skin);
    Ref<ByteArray> photo(const SkinLine& line, std::string_view name) const;

    std::filesystem::path root_;
    Photos photos_;
    std::string styleText_;
    SkinStyle style_;
    std::deque<Skin> all_;
    Skin scratch_;
    std::map<std::string, const Skin*, std::less<>> names_;
    std::map<std::string, Ref<Bitmap>, std::less<>> bitmaps_;
};

/// The default folder of the sources: `content` in the working folder, or in the nearest folder above that has one.
std::filesystem::path contentFolder();
