#pragma once
#include "platform/core/Ref.h"

#include <algorithm>
#include <vector>

namespace qm {

/// The boxes of one controller: those on the map, and hidden ones for the next use.
template <class Box>
class BoxStock {
public:
    std::vector<Ref<Box>> shown, idle; // both in the order in which the boxes were added

    /// Takes out the first idle box for which `fits` is true; null if there is no such box.
    template <class Fits>
    Ref<Box> take(Fits fits) {
        const auto found = std::find_if(idle.begin(), idle.end(), [&](const Ref<Box>& box) { return fits(*box); });
        if (found == idle.end()) return {};
        Ref<Box> box = *found;
        idle.erase(found);
        return box;
    }
    Ref<Box> find(int32_t id) const {
        const auto found = std::find_if(shown.begin(), shown.end(), [&](const Ref<Box>& box) { return box->id == id; });
        return found == shown.end() ? Ref<Box>() : *found;
    }
    void remove(Ref<Box> box) {
        if (!box || std::erase(shown, box) == 0) return;
        box->hide();
        idle.push_back(box);
    }
    void clear() {
        while (!shown.empty()) remove(shown.front());
    }
    void update(double deltaTime) {
        for (const Ref<Box>& box : shown) box->update(deltaTime);
    }
    void dispose() {
        clear();
        for (const Ref<Box>& box : idle) box->dispose();
        idle.clear();
    }
};

} // namespace qm
