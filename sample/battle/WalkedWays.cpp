/*
 * Builds a graph of passable ground from movements and searches it for ways. Each accepted
 * movement links the grid cells at its two ends in both directions, and the search then yields the
 * next place to head for. Height plays no part in choosing a cell.
 */
#include "sample/battle/WalkedWays.h"

#include "platform/core/Numbers.h"

#include <deque>

namespace qm::sample {

static constexpr double SIZE = 100; // of a cell, in world units

WalkedWays::Cell WalkedWays::enter(const Vector3& place) {
    const Cell cell{toInt32(std::floor(place.x / SIZE)), toInt32(std::floor(place.y / SIZE))};
    // A cell keeps the first position entered as its `middle`, which is rarely its centre.
    places_.try_emplace(cell, Place{place, {}});
    return cell;
}

void WalkedWays::walk(const Vector3& from, const Vector3& to) {
    constexpr double longest = 300;
    if ((to - from).length() > longest) return;
    const Cell one = enter(from), other = enter(to);
    if (one == other) return;
    places_[one].others.insert(other);
    places_[other].others.insert(one);
}

void WalkedWays::join(const Vector3& from, const Vector3& to) {
    const Vector3 way = to - from;
    Vector3 last = from;
    // Pieces of at most 100 units stay below the limit in `walk`: 250 units are entered at 0, 100,
    // 200 and 250.
    for (double gone = 0; gone < way.length(); gone += SIZE) {
        const Vector3 place = from + way.normalised() * gone;
        walk(last, place);
        last = place;
    }
    walk(last, to);
}

WalkedWays::Cell WalkedWays::nearest(const Vector3& place) const {
    Cell best;
    double least = INFINITY;
    for (const auto& [cell, known] : places_)
        if (const double distance = (known.middle - place).length(); distance < least) best = cell, least = distance;
    return best;
}

Vector3 WalkedWays::next(const Vector3& from, const Vector3& to) const {
    if (places_.empty()) return to;
    const Cell start = nearest(from), goal = nearest(to);
    // Backwards from the goal, so that the start learns its next place.
    std::map<Cell, Cell> onwards{{goal, goal}};
    // Breadth first, so the way crosses the fewest cells, which needn't be the shortest. `onwards`
    // also marks the cells already visited.
    for (std::deque<Cell> open{goal}; !open.empty() && !onwards.contains(start); open.pop_front())
        for (const Cell& other : places_.at(open.front()).others)
            if (onwards.try_emplace(other, open.front()).second) open.push_back(other);
    const auto found = onwards.find(start);
    if (found == onwards.end() || start == goal) return to;
    const Vector3& here = places_.at(start).middle;
    const double off = Vector3{here.x - from.x, here.y - from.y, 0}.length();
    // Whoever is more than 100 units off, heights aside, first goes to the nearest known place.
    return off > SIZE ? here : places_.at(found->second).middle;
}

// On arrival the search starts at the old heading, because the cell nearest to `from` may still be
// the previous one.
Vector3 WalkedWays::follow(std::optional<Vector3>& heading, const Vector3& from, const Vector3& to, double step) const {
    if (!heading) heading = next(from, to);
    else if (Vector3{heading->x - from.x, heading->y - from.y, 0}.length() <= step) heading = next(*heading, to);
    return *heading;
}

} // namespace qm::sample
