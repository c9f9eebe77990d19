/*
 * Reserves rectangles on shared pages: a request goes to the first page with room, and there to
 * the shelf of least height that fits. A slot shares ownership of its page, and its destructor
 * gives the place back to it. A reserved place includes a border of one pixel on each side, while
 * the slot's own coordinates start inside it, so code that passes between the two shifts positions
 * by 1 and adds 2 to sizes.
 */
#include "platform/display/paint/Atlas.h"

#include "platform/core/PerWorker.h"
#include "platform/gpu/Texture.h"

#include <algorithm>
#include <optional>

namespace {
constexpr int pageSide = 1024;
// With its border, a picture of 400 needs a shelf of 404, so a new page can take it and the search
// in `place` ends.
constexpr int largestShared = 400; // pixels; pictures with a longer side get a texture of their own
} // namespace

/// A shared texture, divided into shelves from top to bottom, and each shelf into places from left to right.
struct AtlasPage {
    struct Gap {
        int from, to;
    };
    struct Shelf {
        int top, height;
        // Sorted, never empty and never touching: `take` removes used-up gaps, and `giveBack`
        // merges neighbours.
        std::vector<Gap> gaps;
        int used = 0;
    };
    Ref<Texture> texture = make<Texture>(pageSide, pageSide);
    std::vector<Shelf> shelves;

    /// Reserves a free place of this size. Returns its left and top; null if the page has none.
    std::optional<std::pair<int, int>> take(int width, int height) {
        Shelf* best = nullptr;
        // For a height of 20, a shelf in use may be at most 34 high, which limits waste. An empty
        // one may have any height that suffices.
        for (Shelf& shelf : shelves)
            if (shelf.height >= height && (shelf.used == 0 || shelf.height <= height + height / 2 + 4) &&
                (!best || shelf.height < best->height) && gapIn(shelf, width) != shelf.gaps.end())
                best = &shelf;
        if (!best) best = addShelf((height + 3) & ~3);
        if (!best) return {};
        auto gap = gapIn(*best, width);
        const int left = gap->from;
        gap->from += width;
        if (gap->from == gap->to) best->gaps.erase(gap);
        ++best->used;
        return std::pair(left, best->top);
    }

    void giveBack(int left, int top, int width) {
        auto shelf = std::find_if(shelves.begin(), shelves.end(), [&](auto& s) { return s.top == top; });
        auto& gaps = shelf->gaps;
        // Freeing 10 to 30 between the gaps 0 to 10 and 30 to 1024 leaves a single gap, 0 to 1024.
        auto next = std::find_if(gaps.begin(), gaps.end(), [&](auto& g) { return g.from >= left; });
        next = gaps.insert(next, {left, left + width});
        if (auto after = std::next(next); after != gaps.end() && after->from == next->to) {
            next->to = after->to;
            gaps.erase(after);
        }
        if (next != gaps.begin() && std::prev(next)->to == next->from) {
            std::prev(next)->to = next->to;
            gaps.erase(next);
        }
        // Only empty shelves at the end can go, because a new shelf's top is derived from the last
        // one. Their space can then be divided anew.
        --shelf->used;
        while (!shelves.empty() && shelves.back().used == 0) shelves.pop_back();
    }

private:
    static std::vector<Gap>::iterator gapIn(Shelf& shelf, int width) {
        return std::find_if(shelf.gaps.begin(), shelf.gaps.end(), [&](auto& g) { return g.to - g.from >= width; });
    }
    Shelf* addShelf(int height) {
        const int top = shelves.empty() ? 0 : shelves.back().top + shelves.back().height;
        if (top + height > pageSide) return nullptr;
        shelves.push_back({top, height, {{0, pageSide}}});
        return &shelves.back();
    }
};

AtlasSlot::~AtlasSlot() {
    if (page) page->giveBack(x - 1, y - 1, width + 2);
}

void AtlasSlot::update(const Bitmap& bitmap) {
    version = bitmap.version();
    if (!page) return texture->update(bitmap);
    const int w = width + 2, h = height + 2;
    std::vector<uint32_t> argb(static_cast<size_t>(w) * static_cast<size_t>(h));
    auto out = argb.begin();
    // Both loops run one past each edge, where the clamp turns -1 into 0 and `width` into `width -
    // 1`.
    for (int line = -1; line <= height; ++line)
        for (int column = -1; column <= width; ++column)
            *out++ = toPremultiplied(bitmap.pixel(std::clamp(column, 0, width - 1), std::clamp(line, 0, height - 1)));
    texture->update(PixelView{argb.data(), w, h, w}, x - 1, y - 1);
}

Rect AtlasSlot::part(double fromX, double fromY, double partWidth, double partHeight) const {
    const double w = texture->width(), h = texture->height();
    return {(x + fromX) / w, (y + fromY) / h, partWidth / w, partHeight / h};
}

Atlas& Atlas::instance() { return perWorker<Atlas>(); }
Atlas::Atlas() = default;
Atlas::~Atlas() = default;

Ref<AtlasSlot> Atlas::place(int width, int height) {
    auto slot = make<AtlasSlot>();
    slot->width = width;
    slot->height = height;
    if (std::max(width, height) > largestShared) {
        slot->texture = make<Texture>(width, height);
        return slot;
    }
    std::optional<std::pair<int, int>> found;
    for (size_t i = 0; !found; ++i) {
        if (i == pages_.size()) pages_.push_back(std::make_shared<AtlasPage>());
        found = pages_[i]->take(width + 2, height + 2);
        if (found) slot->page = pages_[i];
    }
    slot->texture = slot->page->texture;
    slot->x = found->first + 1;
    slot->y = found->second + 1;
    // The place may still hold the pixels of a freed slot.
    slot->texture->clear(found->first, found->second, width + 2, height + 2);
    return slot;
}
