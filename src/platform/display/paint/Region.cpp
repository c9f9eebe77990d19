#include "platform/display/paint/Region.h"

#include <numeric>

namespace {
double pixelsOf(const Rect& r) { return r.width * r.height; }
constexpr size_t mostAreas = 8;
} // namespace

void Region::add(const Rect& area, const Rect& within) {
    // One pixel larger on each side, because drawings are moved onto whole pixels.
    Rect next = area.empty() ? Rect{} : area.outward().grown(1).common(within);
    if (next.empty()) return;
    // Areas are joined if they overlap, or if joining them adds few pixels.
    for (size_t i = 0; i < areas_.size();) {
        const Rect both = areas_[i].joined(next);
        const bool cheap = pixelsOf(both) <= 1.3 * (pixelsOf(areas_[i]) + pixelsOf(next));
        if (!cheap && !areas_[i].intersects(next) && areas_.size() < mostAreas) {
            ++i;
            continue;
        }
        next = both;
        areas_.erase(areas_.begin() + static_cast<ptrdiff_t>(i));
        i = 0;
    }
    areas_.push_back(next);
}

double Region::pixels() const {
    return std::accumulate(areas_.begin(), areas_.end(), 0.0, [](double sum, auto& r) { return sum + pixelsOf(r); });
}
