/*
 * Draws a snapshot of each chosen skin under its name and arranges them in rows on pages, which
 * are saved as numbered PNG files. gallery() feeds Pages one picture at a time; Pages keeps the
 * place for the next one and writes a page out when it is full. The last page is written by the
 * closing finish().
 */
#include "tools/content/commands.h"
#include "tools/content/Snapshot.h"

#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Sprite.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace {

constexpr double pageWidth = 1600, pageHeight = 2000, gap = 16, label = 18;
constexpr double widest = 520, highest = 300; // larger skins are shown smaller

/// Fills pages with pictures, row by row.
class Pages {
public:
    explicit Pages(std::filesystem::path folder) : folder_(std::move(folder)) {}

    void add(const std::string& name, const Ref<Bitmap>& bitmap) {
        // A picture is shrunk but never enlarged: 1040 by 300 gets the scale 0.5 and takes 520 by
        // 150, plus 18 for its name.
        double scale = std::min({1.0, widest / bitmap->width(), highest / bitmap->height()});
        // Reserves about 7 pixels a letter, so that a long name doesn't run into the next picture.
        double width = std::max(bitmap->width() * scale, 7.0 * static_cast<double>(name.size()));
        double height = bitmap->height() * scale + label;
        if (x_ + width > pageWidth) x_ = gap, y_ += row_ + gap, row_ = 0;
        // Comes after the row change, because that moves y_ down; finish() puts the place back to
        // the top left.
        if (y_ + height > pageHeight) finish();

        auto picture = make<Picture>(bitmap);
        picture->setScale(scale);
        picture->setPosition(x_, y_ + label);
        auto text = make<TextField>(name, TextFormat{.size = 13, .colour = 0xC8D0D8});
        text->setAutoSize(AutoSize::left);
        text->setPosition(x_, y_);
        page_->add(picture);
        page_->add(text);
        x_ += width + gap;
        row_ = std::max(row_, height);
    }

    void finish() {
        if (page_->count() == 0) return;
        // Ends below the last row, so a half-filled page is less than 2000 high.
        Bitmap picture(static_cast<int>(pageWidth), static_cast<int>(std::min(pageHeight, y_ + row_ + gap)), false,
                       0x3A424A);
        draw(picture, *page_);
        std::filesystem::path file = folder_ / ("page" + std::to_string(++number_) + ".png");
        savePng(picture, file);
        std::printf("%s\n", file.c_str());
        page_ = make<Sprite>();
        x_ = y_ = gap;
        row_ = 0;
    }

private:
    std::filesystem::path folder_;
    Ref<Sprite> page_ = make<Sprite>();
    double x_ = gap, y_ = gap, row_ = 0;
    int number_ = 0;
};

} // namespace

int gallery(const Words& words) {
    // The 0 keeps a driver that the environment already names.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    std::filesystem::path folder = words.empty() ? "gallery" : words[0];
    std::string start = words.size() > 1 ? words[1] : "";
    std::filesystem::create_directories(folder);
    SkinSources sources(contentFolder());
    Pages pages(folder);
    for (auto& [name, skin] : sources.skins())
        if (name.starts_with(start))
            if (auto bitmap = snapshot(sources, name)) pages.add(name, bitmap);
    pages.finish();
    return 0;
}
