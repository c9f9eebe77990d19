#include "sample/battle/Terrain.h"

#include "config/MapConfig.h"
#include "platform/core/Numbers.h"
#include "platform/scene/collider/EllipsoidCollider.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Mesh.h"
#include "platform/scene/parsers/ModelParser.h"
#include "platform/services/Random.h"
#include "sample/Catalogue.h"

#include <algorithm>
#include <numeric>

namespace qm::sample {

static constexpr double SIZE = 70;                // side length of a grid square
static constexpr double WIDTH = 35, HEIGHT = 166; // radius and height of a body
static constexpr double STEP = 20, KNEE = 28;     // highest step to climb; obstacles below the knee are ignored
static constexpr double TO_PLAN = 1;              // extra body radius when planning paths, so that nobody gets stuck
static constexpr double EYES = 155, CHEST = 120;  // heights above the feet; sight is tested from eyes to chest

const Terrain& Terrain::of(const MapConfig& map) {
    Ref<Terrain>& known = perWorker<std::map<std::string, Ref<Terrain>>>()[map.key];
    if (!known) known = make<Terrain>(map);
    return *known;
}

// --- Reading a map -----------------------------------------------------------------------------------------------

/// The corners of all triangles that stop bodies and bullets.
static std::vector<Vector3> solidsOf(const MapConfig& map) {
    std::vector<Vector3> corners;
    for (const auto& [name, bytes] : partsOf(map)) {
        if (name.find("wuxing") != std::string::npos) continue;   // parts that are visible, but no obstacle
        if (name.find("shengcun") != std::string::npos) continue; // barriers of survival battles: `Area` replaces them
        ModelParser parser;
        parser.parse(bytes);
        Node3D model;
        for (const Ref<Node3D>& object : parser.objects()) model.addChild(object);
        for (const Ref<Node3D>& node : model.descendants())
            if (const Ref<Mesh> mesh = node.as<Mesh>())
                for (const uint32_t corner : mesh->geometry->indices)
                    corners.push_back(mesh->localToGlobal(mesh->geometry->position(corner)));
    }
    return corners;
}

static Ref<Node3D> meshOf(const std::vector<Vector3>& corners) {
    std::vector<uint32_t> indices(corners.size());
    std::iota(indices.begin(), indices.end(), 0);
    std::vector<float> numbers;
    for (const Vector3& corner : corners)
        for (const double number : {corner.x, corner.y, corner.z}) numbers.push_back(static_cast<float>(number));
    const Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(numbers));
    return make<Mesh>(geometry);
}

Terrain::Terrain(const MapConfig& map)
    : point_(make<EllipsoidCollider>(1, 1, 1)),
      ball_(make<EllipsoidCollider>(1, 1, 1)),
      body_(make<EllipsoidCollider>(WIDTH, WIDTH, (HEIGHT - KNEE) / 2)) {
    enterSolids(solidsOf(map), map.size / 2);
    if (!solids_) return;
    const auto lies = [&](const Vector3& place) { return groundAt(place).has_value(); };
    const auto birth = std::ranges::find_if(map.team1Borns, lies), other = std::ranges::find_if(map.team2Borns, lies);
    // There are no paths if a side has no spawn point on the ground, as on the training map.
    if (birth == map.team1Borns.end() || other == map.team2Borns.end()) return;
    spread(*groundAt(*birth));
    const Lengths ways = waysTo(cellAt(*birth, {}), {}), others = waysTo(cellAt(*other, {}), {});
    for (size_t cell = 0; cell < cells_.size(); ++cell) cells_[cell].further = std::abs(ways[cell] - others[cell]);
}

Terrain::Square Terrain::squareOf(const Vector3& place) {
    return {toInt32(std::round(place.x / SIZE)), toInt32(std::round(place.y / SIZE))};
}
/// The block of four by four squares in which a square lies.
Terrain::Square Terrain::blockOf(const Square& square) { return {square.first >> 2, square.second >> 2}; }

/// Sorts the triangles into `floors_` and `walls_`. `reach`: distance from the middle of the map to its edges; beyond
/// them clients have no collisions.
void Terrain::enterSolids(const std::vector<Vector3>& corners, double reach) {
    constexpr double steepest = 0.6; // ground is too steep to stand on if its normal's `z` is less
    constexpr Vector3 pace{PACE + WIDTH + 2, PACE + WIDTH + 2, 0};
    if (corners.empty()) return;
    solids_ = meshOf(corners);
    const auto held = [&](const Vector3& place) {
        return squareOf({std::clamp(place.x, -reach, reach), std::clamp(place.y, -reach, reach), 0});
    };
    std::map<Square, std::vector<Vector3>> near;
    for (auto corner = corners.begin(); corner != corners.end(); corner += 3) {
        Bounds box{*corner, *corner};
        box.add(corner[1]), box.add(corner[2]);
        const auto enter = [&](auto& lists, const Square& first, const Square& last) {
            for (int32_t x = first.first; x <= last.first; ++x)
                for (int32_t y = first.second; y <= last.second; ++y) {
                    std::vector<Vector3>& list = lists[Square(x, y)];
                    list.insert(list.end(), corner, corner + 3);
                }
        };
        enter(near, blockOf(held(box.low - pace)), blockOf(held(box.high + pace)));
        if ((corner[1] - corner[0]).cross(corner[2] - corner[0]).normalised().z > steepest)
            enter(floors_, held(box.low), held(box.high));
    }
    for (const auto& [block, found] : near) walls_[block] = meshOf(found);
}

/// Finds all cells (nodes of the paths) by walking from a spawn point. Other places might lie inside an obstacle, and a
/// collision test there wouldn't show it, because triangles stop only movements from their front.
void Terrain::spread(const Vector3& birth) {
    std::map<Square, std::vector<size_t>> known; // cells by square: several if one lies above another
    const auto cellOf = [&](const Vector3& place) {
        for (const size_t cell : known[squareOf(place)])
            if (std::abs(cells_[cell].place.z - place.z) < HEIGHT / 2) return cell;
        return cells_.size();
    };
    const auto enter = [&](const Vector3& place) {
        known[squareOf(place)].push_back(cells_.size());
        cells_.push_back({place, {}});
    };
    enter(birth);
    for (size_t cell = 0; cell < cells_.size(); ++cell)
        for (int32_t side = 0; side < 9; ++side) {
            const Vector3 place = cells_[cell].place;
            const auto [x, y] = squareOf(place);
            const Vector3 middle{(x + side % 3 - 1) * SIZE, (y + side / 3 - 1) * SIZE, place.z};
            if (cellOf(middle) <= cell) continue; // this pair of cells was already tested from the other cell
            const Vector3 reached = walk(place, middle, TO_PLAN);
            if (reached.x != middle.x || reached.y != middle.y) continue;
            const size_t other = cellOf(reached);
            if (other == cells_.size()) enter(reached);
            const auto length = static_cast<float>((reached - place).length());
            cells_[cell].others.emplace_back(other, length);
            cells_[other].others.emplace_back(cell, length);
        }
    for (const auto& [square, floors] : known)
        for (const size_t cell : floors) cells_[cell].isOnOneFloor = floors.size() == 1;
}

// --- Walking -----------------------------------------------------------------------------------------------------

/// The ground at `place`, unless it lies far above or below, or is too steep to stand on.
std::optional<Vector3> Terrain::groundAt(const Vector3& place) const {
    constexpr double far = 36;
    const auto square = floors_.find(squareOf(place));
    if (square == floors_.end()) return {};
    std::optional<Vector3> ground;
    const std::vector<Vector3>& floors = square->second;
    for (auto corner = floors.begin(); corner != floors.end(); corner += 3) {
        const auto isInside = [&](const Vector3& one, const Vector3& other) {
            return (other.x - one.x) * (place.y - one.y) >= (other.y - one.y) * (place.x - one.x);
        };
        if (!isInside(corner[0], corner[1]) || !isInside(corner[1], corner[2]) || !isInside(corner[2], corner[0]))
            continue;
        const Vector3 normal = (corner[1] - corner[0]).cross(corner[2] - corner[0]), way = place - corner[0];
        const double z = corner->z - (normal.x * way.x + normal.y * way.y) / normal.z;
        if (std::abs(z - place.z) < far && (!ground || z > ground->z)) ground = {place.x, place.y, z};
    }
    return ground;
}

/// Whether the ground between two places is flat or a slope, without a step higher than `step`.
bool Terrain::isEven(const Vector3& from, const Vector3& to, double step) const {
    constexpr double flat = 2, closest = 3;
    if (std::abs(to.z - from.z) < flat) return true;
    if (std::hypot(to.x - from.x, to.y - from.y) < closest) return std::abs(to.z - from.z) <= step;
    const std::optional<Vector3> middle = groundAt((from + to) * 0.5);
    return middle && isEven(from, *middle, step) && isEven(*middle, to, step);
}

Vector3 Terrain::walk(const Vector3& from, const Vector3& to, double spare) const {
    if (!solids_) return to;
    const Vector3 way{to.x - from.x, to.y - from.y, 0}, middle{0, 0, (HEIGHT + KNEE) / 2};
    body_->radiusX = body_->radiusY = WIDTH + spare;
    const double paces = way.length() / PACE;
    Vector3 place = from;
    for (double pace = 1, last = std::ceil(paces); pace <= last; ++pace) {
        const Vector3 there = pace == last ? to : from + way * (pace / paces);
        const std::optional<Vector3> next = groundAt({there.x, there.y, place.z});
        if (!next || !isEven(place, *next, STEP - 4 * spare) ||
            body_->getCollision(place + middle, *next - place, walls_.at(blockOf(squareOf(place)))))
            break;
        place = *next;
    }
    return place;
}

Vector3 Terrain::step(const Vector3& from, const Vector3& to) const { return walk(from, to, 0); }

bool Terrain::isStraight(const Vector3& from, const Vector3& to, double spare) const {
    const Vector3 reached = walk(from, to, spare);
    return reached.x == to.x && reached.y == to.y && std::abs(reached.z - to.z) < HEIGHT / 2;
}

// --- Paths -------------------------------------------------------------------------------------------------------

/// All cells within `reach`, with their distances.
std::vector<std::pair<double, size_t>> Terrain::cellsAround(const Vector3& place, double reach) const {
    std::vector<std::pair<double, size_t>> around;
    for (size_t cell = 0; cell < cells_.size(); ++cell)
        if (const Vector3 way = cells_[cell].place - place; way.dot(way) < reach * reach)
            around.emplace_back(way.length(), cell);
    return around;
}

size_t Terrain::cellAt(const Vector3& place, const Area& area) const {
    size_t nearest = cells_.size();
    double least = INFINITY;
    for (size_t cell = 0; cell < cells_.size(); ++cell) {
        const Vector3 way = cells_[cell].place - place;
        if (way.dot(way) < least && area.holds(cells_[cell].place)) nearest = cell, least = way.dot(way);
    }
    return nearest;
}

/// The last cell of a path to `place`: usually the nearest one. If no straight walk leads from it to `place` (on a
/// roof, behind a wall), the nearest cell with a free view of `place`.
size_t Terrain::cellBefore(const Vector3& place, const Area& area) const {
    constexpr double near = 6 * SIZE;
    const size_t nearest = cellAt(place, area);
    if (nearest == cells_.size() || isStraight(cells_[nearest].place, place, 0)) return nearest;
    auto others = cellsAround(place, near);
    std::ranges::sort(others);
    const auto found = std::ranges::find_if(others, [&](const auto& one) {
        const Vector3& other = cells_[one.second].place;
        return area.holds(other) && isFree(other, place);
    });
    return found == others.end() ? nearest : found->second;
}

const Terrain::Lengths& Terrain::waysTo(size_t goal, const Area& area) const {
    constexpr size_t most = 1000; // cached lists, each of some 10 KB
    if (ways_.size() > most) ways_.clear();
    const auto [known, isNew] = ways_.try_emplace({area, goal}, cells_.size(), HUGE_VALF);
    Lengths& lengths = known->second;
    if (!isNew) return lengths;
    lengths[goal] = 0;
    std::vector<size_t> open{goal};
    for (size_t i = 0; i < open.size(); ++i)
        for (const auto& [other, length] : cells_[open[i]].others) {
            const float longer = lengths[open[i]] + length;
            if (longer >= lengths[other] || !area.holds(cells_[other].place)) continue;
            lengths[other] = longer;
            open.push_back(other);
        }
    return lengths;
}

/// The first cell of the shortest path from `place`, reachable in a straight line. `cells_.size()` if there is none.
size_t Terrain::cellAfter(const Vector3& place, const Lengths& lengths) const {
    constexpr double near = 3.5 * SIZE;
    auto starts = cellsAround(place, near);
    for (auto& [length, cell] : starts) length += lengths[cell];
    std::erase_if(starts, [](const auto& one) { return one.first == HUGE_VAL; });
    std::ranges::sort(starts);
    const auto start =
        std::ranges::find_if(starts, [&](auto& one) { return isStraight(place, cells_[one.second].place, 0); });
    return start == starts.end() ? cells_.size() : start->second;
}

/// The next place, one `PACE` away, on the way back to the network of paths, for somebody who was pushed off it.
Vector3 Terrain::outOfNook(const Vector3& from, const Lengths& lengths) const {
    constexpr size_t most = 150;
    constexpr int32_t directions = 16;
    std::vector<Vector3> places{from}, firsts{from}; // places reached, and the first place on the way to each
    for (size_t i = 0; i < places.size() && i < most; ++i) {
        if (cellAfter(places[i], lengths) != cells_.size()) return firsts[i];
        for (int32_t direction = 0; direction < directions; ++direction) {
            const double angle = direction * 2 * std::numbers::pi / directions;
            const Vector3 place = step(places[i], places[i] + Vector3{std::cos(angle), std::sin(angle), 0} * PACE);
            const auto isKnown = [&](const Vector3& other) { return (other - place).length() < PACE / 2; };
            if (std::ranges::any_of(places, isKnown)) continue;
            places.push_back(place);
            firsts.push_back(i == 0 ? place : firsts[i]);
        }
    }
    return from;
}

Vector3 Terrain::next(const Vector3& from, const Vector3& to, const Area& area) const {
    constexpr size_t ahead = 8; // cells to look ahead
    const size_t goal = cellBefore(to, area);
    if (goal == cells_.size()) return to;
    const Lengths& lengths = waysTo(goal, area);
    size_t cell = cellAfter(from, lengths);
    if (cell == cells_.size()) return outOfNook(from, lengths);

    // The furthest waypoint that can be reached in a straight line.
    std::vector<Vector3> way{cells_[cell].place};
    while (cell != goal && way.size() < ahead) {
        const auto further = [&](const auto& other) { return lengths[other.first] + other.second; };
        cell = std::ranges::min_element(cells_[cell].others, {}, further)->first;
        way.push_back(cells_[cell].place);
    }
    if (way.size() < ahead && isStraight(way.back(), to, TO_PLAN)) way.push_back(to);
    const auto beyond =
        std::partition_point(way.begin() + 1, way.end(), [&](auto& place) { return isStraight(from, place, TO_PLAN); });
    const bool isThere = (way.front() - from).length() < 1;
    return isThere && beyond == way.begin() + 1 && beyond != way.end() ? *beyond : beyond[-1];
}

/// The place of a random cell that passes the test; the origin if there is none.
Vector3 Terrain::anyCell(const std::function<bool(const Cell&)>& isGood) const {
    std::vector<Vector3> places;
    for (const Cell& cell : cells_)
        if (isGood(cell)) places.push_back(cell.place);
    if (places.empty()) return {};
    return places[static_cast<size_t>(Random::random() * static_cast<double>(places.size()))];
}

Vector3 Terrain::somewhere(const Area& area) const {
    return anyCell([&](const Cell& cell) { return area.holds(cell.place); });
}

Vector3 Terrain::midway(double further) const {
    return anyCell([&](const Cell& cell) { return cell.further < further; });
}

Vector3 Terrain::midwayOnOneFloor(double further) const {
    const auto isGood = [&](const Cell& cell) { return cell.isOnOneFloor && cell.further < further; };
    return std::ranges::any_of(cells_, isGood) ? anyCell(isGood) : midway(further);
}

Vector3 Terrain::nearest(const Vector3& place, const Area& area) const {
    const size_t cell = cellAt(place, area);
    return cell == cells_.size() ? place : cells_[cell].place;
}

// --- Sight and collisions ----------------------------------------------------------------------------------------

bool Terrain::isFree(const Vector3& from, const Vector3& to) const {
    const Vector3 eyes = from + Vector3{0, 0, EYES}, chest = to + Vector3{0, 0, CHEST};
    return !solids_ || !point_->getCollision(eyes, chest - eyes, solids_);
}

bool Terrain::meets(const Vector3& from, const Vector3& way, double radius, Vector3& normal) const {
    Vector3 point;
    ball_->radiusX = ball_->radiusY = ball_->radiusZ = radius;
    return solids_ && ball_->getCollision(from, way, point, normal, solids_);
}

} // namespace qm::sample
