#pragma once
#include "platform/display/skin/Bundle.h"
#include "platform/display/skin/SkinLayout.h"

#include <deque>
#include <filesystem>
#include <map>

class Bitmap;

/// Files of photos by name: of weapons, people and scenes.
using Photos = std::map<std::string, std::filesystem::path, std::less<>>;
/// As the build beside this program has taken them; none before the first one.
Photos lastPhotos();

/// The skins as written: a folder for each bundle, pieces and style for all. With them come the drawings of
/// content/pictures, which are in no bundle. A skin shows a photo as `photo.NAME`; `bitmap ui.login.scene 1600x900 photo=login`
/// puts one into a bundle.
class SkinSources : public SkinSource {
public:
    struct Skin {
        std::string bundle, file;
        int line = 0; // where it begins
        std::string text;
        SkinLine lines;
        Ref<ByteArray> picture; // of a "bitmap" with a drawn one
    };

    explicit SkinSources(const std::filesystem::path& content, Photos photos = lastPhotos());

    /// Bundles by key, without those of pieces.
    std::vector<std::string> bundles() const;
    /// All symbols of a bundle, with the pieces and the style that its skins stand on.
    SymbolMap pack(std::string_view bundle) const;
    const std::map<std::string, const Skin*, std::less<>>& skins() const { return names_; }
    Ref<Bitmap> bitmap(std::string_view name);
    const Photos& photos() const { return photos_; }
    /// A symbol that stands in no file; it takes the place of the one before.
    void setScratch(std::string_view text);

    /// "file:line: what" for all that was wrong so far.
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

/// Where the sources lie when a command isn't told: in the working folder, or beside the build.
std::filesystem::path contentFolder();
