/*
 * Draws each pair of character and font once into a cell of one shared texture and builds texts as
 * rows of quads that show these cells. addText registers a text and has fillBitmapText ask
 * getCharPointInBitmap for its letters one by one; a new letter gets a cell from findNextLocation
 * and is drawn there by drawChar. `order_` owns the entries, `locations_` points into it, and
 * `spare_` counts the unmarked entries at its front, so the three must change together.
 */
#include "battle/render/manager/OverlayBitmapTextManager.h"

#include "battle/render/hud/BitmapText.h"
#include "platform/core/Errors.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/display/text/drawLetters.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/Texture.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

// Letters are drawn twice as large as they are measured, so that larger texts stay sharp.
static constexpr int DETAIL = 2;

OverlayBitmapTextManager& OverlayBitmapTextManager::instance() { return perWorker<OverlayBitmapTextManager>(); }

// Letters at a quarter of their size can't be read, so the smallest mipmap has half the size.
OverlayBitmapTextManager::OverlayBitmapTextManager()
    : page_(make<Texture>(BITMAP_WIDTH * DETAIL, BITMAP_WIDTH * DETAIL, Sampling{.mipmaps = true, .lastMipmap = 1})) {}

// --- Texts -------------------------------------------------------------------------------------------------------

void OverlayBitmapTextManager::addText(const Ref<BitmapText>& text) {
    if (std::exchange(text->isKnown_, true)) return;
    // Registered before it is filled: if the filling leads to a recount, countNeeded must see this
    // text, or its later letters could take the cells of its earlier ones.
    texts_.push_back(text);
    fillBitmapText(*text);
}

void OverlayBitmapTextManager::fillBitmapText(BitmapText& text) {
    const TextFormat& format = text.format();
    // For size 28 the scale is 2: a quad gets 2 / 2 = 1, because cells hold doubled pixels, and a
    // letter 8 wide moves x on by (8 + 1) * 2 = 18.
    const double scale = format.size / FONT_SIZE;
    text.reset();
    double x = 0;
    try {
        for (const std::string& character : split(text.text(), "")) {
            const BitmapCharLocation& location = getCharPointInBitmap(character, format.font);
            const Rect cell{double(location.x * DETAIL), double(location.y * DETAIL), BITMAP_CELL_WIDTH * DETAIL,
                            BITMAP_CELL_HEIGHT * DETAIL};
            const auto quad = make<Image2D>(make<Texture2D>(page_, cell));
            quad->x = x;
            quad->scaleX = quad->scaleY = scale / DETAIL;
            quad->color = format.colour;
            text.addImage(*quad);
            x += (location.width + MARGIN) * scale;
        }
    } catch (const Error& error) { Log::warning(std::string("a text of the HUD is cut: ") + error.what()); }
}

void OverlayBitmapTextManager::dispose() {
    // Clearing the mark lets addText register and fill the same text again.
    for (const Ref<BitmapText>& text : std::exchange(texts_, {})) text->isKnown_ = false;
    locations_.clear();
    order_.clear();
    spare_ = 0;
    page_->clear(0, 0, page_->width(), page_->height());
}

// --- Letters -----------------------------------------------------------------------------------------------------

const OverlayBitmapTextManager::BitmapCharLocation&
OverlayBitmapTextManager::getCharPointInBitmap(const std::string& character, const std::string& font) {
    const std::string key = character + font;
    if (const auto found = locations_.find(key); found != locations_.end()) {
        // Marks the letter before it is returned, so that the next new letter of the same text
        // can't take its cell.
        need(found->second);
        return *found->second;
    }
    BitmapCharLocation location;
    location.key = key;
    // The cell must be known before drawChar paints into it and sets the width, and both before
    // the entry is copied into the list. If no cell is free, the error leaves nothing half
    // entered.
    findNextLocation(location);
    drawChar(character, font, location);
    order_.push_back(location);
    locations_[key] = std::prev(order_.end());
    return order_.back();
}

void OverlayBitmapTextManager::findNextLocation(BitmapCharLocation& location) {
    // 32 columns, so 800 cells fill 25 rows, 500 of 512 units. Letter number 33, counted from 0,
    // goes to x = 16, y = 20.
    constexpr int columns = BITMAP_WIDTH / BITMAP_CELL_WIDTH;
    if (const int count = static_cast<int>(order_.size()); count < TOTAL_WORDS) {
        location.x = count % columns * BITMAP_CELL_WIDTH;
        location.y = count / columns * BITMAP_CELL_HEIGHT;
        return;
    }
    // Marks can be out of date, since texts change after they were counted. So it recounts before
    // it gives up.
    if (spare_ == 0) countNeeded();
    if (spare_ == 0) throw Error("words overflow!");
    --spare_;
    // A reference into the list: read place and key before pop_front destroys the entry.
    const BitmapCharLocation& oldest = order_.front();
    location.x = oldest.x;
    location.y = oldest.y;
    locations_.erase(oldest.key);
    order_.pop_front();
}

void OverlayBitmapTextManager::countNeeded() {
    for (BitmapCharLocation& location : order_) location.isNeeded = false;
    // Starts with all letters as spare; need takes one off for each distinct letter in use. With
    // 800 letters and 790 in use, 10 remain, at the front.
    spare_ = static_cast<int>(order_.size());
    for (const Ref<BitmapText>& text : texts_)
        for (const std::string& character : split(text->text(), ""))
            if (const auto found = locations_.find(character + text->format().font); found != locations_.end())
                need(found->second);
}

/// Marks a letter as needed. If the letter was unmarked, moves it to the end of `order_`: the first letters are
/// replaced first.
void OverlayBitmapTextManager::need(Order::iterator location) {
    if (std::exchange(location->isNeeded, true)) return;
    order_.splice(order_.end(), order_, location);
    --spare_;
}

void OverlayBitmapTextManager::drawChar(const std::string& character, const std::string& font,
                                        BitmapCharLocation& location) {
    constexpr Point place{MARGIN * DETAIL, (BITMAP_CELL_HEIGHT - FONT_SIZE) / 2 * DETAIL};
    TextFormat format;
    format.font = font;
    format.size = FONT_SIZE * DETAIL;
    // White, so that each quad's colour can tint it; this is why the key holds no colour.
    format.colour = 0xFFFFFF;
    format.bold = true;
    Bitmap cell(BITMAP_CELL_WIDTH * DETAIL, BITMAP_CELL_HEIGHT * DETAIL);
    location.width = drawLetters(cell, character, format, place, MARGIN * DETAIL) / DETAIL;
    page_->update(cell, location.x * DETAIL, location.y * DETAIL);
}

} // namespace qm
