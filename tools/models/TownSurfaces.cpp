/*
 * Computes the colour of a single point of a town surface, where u and v run across and down the
 * picture and a base ink tints all or part of it. Each pattern layers noise and cell lookups into
 * one ink, and the plants also fade out points beyond their outline. The table at the end binds
 * these functions to their pattern names.
 */
#include "tools/models/Patterns.h"

namespace {

// Branches start on a point of another line, such as 39, 30 and 13, 84, so move both together.
const Strokes cracks = {{{35, 25}, {39, 30}, {38, 35}, {42, 40}, {41, 45}},
                        {{39, 30}, {45, 32}},
                        {{84, 3}, {81, 9}, {83, 14}, {79, 20}},
                        {{66, 75}, {61, 70}, {62, 64}, {57, 59}},
                        {{12, 99}, {15, 91}, {13, 84}, {17, 78}},
                        {{13, 84}, {8, 80}}};

/// Clay walls, two storeys per picture. Each storey is darker at its foot, and has cracks and a patch of bare bricks.
Ink clay(double u, double v, const Ink& base) {
    const Cell storey = cellAt(u, v, 1, 2);
    const double rain = clouds(u * 24, v * 4, 201, 4, 4), smear = clouds(u * 8, v * 8, 202, 4, 8);
    const double foot = rise(0.62, 0.68, storey.v + 0.012 * clouds(u * 8, v * 2, 203, 3, 2));
    Ink clay = base * (grain(u, v, 0.12) + 0.09 * rain + 0.06 * smear);
    clay = mix(clay, mix(base, Ink::of(0x8A5030), 0.45) * (grain(u, v, 0.12) + 0.08 * smear), 0.55 * foot);
    clay = clay * (1 - 0.22 * rise(0.86, 1, storey.v + 0.1 * smear));
    const double crack = disc(farFrom(cracks, u + 0.008 * clouds(u * 24, v * 24, 204, 3, 24), v), 0.0006, 0.0016);
    clay = mix(clay, base * 0.45, 0.8 * crack);
    // One patch per storey. The unequal factors make it wide and low: without noise it reaches
    // 0.13 / 1.1 = 0.118 sideways but only 0.065 up or down.
    const double x = u - (storey.y == 0 ? 0.3 : 0.74), y = v - (storey.y == 0 ? 0.2 : 0.78);
    const double bare = std::hypot(x * 1.1, y * 2) + 0.05 * clouds(u * 12, v * 12, 206, 4, 12);
    if (bare > 0.13) return clay;
    const int row = static_cast<int>(v * 40);
    // Odd rows shift by 0.03, about half a brick of 1 / 17 = 0.059.
    const Cell brick = cellAt(u + (row & 1) * 0.03, v, 17, 40);
    const Ink fired =
        mix(base, Ink::of(0xA05C38), 0.6) * ((0.75 + 0.35 * chance(brick.x, brick.y, 207)) * grain(u, v, 0.2));
    const Ink wall = mix(base * 0.6, fired, rise(0.0015, 0.004, brick.edge(1 / 17.0, 1 / 40.0)));
    // Bricks give way to clay between 0.112 and 0.12; from there to 0.13 a lighter rim remains.
    return mix(wall * (0.85 + 0.15 * rise(0.11, 0.09, bare + 0.3 * y)), clay * 1.12, rise(0.112, 0.12, bare));
}

/// Fruit on a market stall, in three trays: oranges, pomegranates, limes.
Ink fruit(double u, double v, const Ink& base) {
    const Cell tray = cellAt(u, v, 3, 1);
    const double edge = tray.edge(1 / 3.0, 0.6);
    if (edge < 0.018) return base * (grain(u, v, 0.15) * (edge < 0.009 ? 1.1 : 0.8));
    // Indexed by tray column, so it needs as many entries as there are trays.
    const Ink kinds[] = {Ink::of(0xF08C1E), Ink::of(0xB8283C), Ink::of(0x7CB03A)};
    const Nearest one = nearestAt(u * 18, v * 8, 18, 8, 0.3, 208, [](double x, double y, int, int row) {
        return std::hypot(x - 0.25 * (row & 1), y); // every other row is shifted
    });
    const double far = one.far, who = chance(one.column, one.row, 210), light = 0.25 * (one.row & 1) - one.x - one.y;
    // Height of a ball: 1 at the centre, 0 from far = 0.645 on, where max keeps the root real.
    const double round = std::sqrt(std::max(0.0, 1 - far * far * 2.4));
    const Ink skin = kinds[tray.x] * (0.35 + 0.6 * round + 0.3 * light * round + 0.16 * (who - 0.5));
    return mix(skin, Ink{1, 1, 1}, 0.45 * disc(std::hypot(far, light - 0.5), 0.2, 0.2));
}

/// A shrub in flower that hangs over a wall: leaves above, long clusters below, transparent between them.
Ink bougain(double u, double v, const Ink& base) {
    const double hang = 0.68 + 0.4 * noise(u * 5, 0.5, 211) + 0.1 * noise(u * 17, 0.5, 212),
                 side = std::min(u, 1 - u) * 3.2;
    // The smallest margin to the lower edge, sides and top; negative means outside.
    const double inside = std::min({hang - v, side - 0.5 * v, v - 0.1 * (1 + noise(u * 9, 0.5, 213))});
    const Nearest one =
        nearestAt(u * 46, v * 30, 46, 30, 1, 214, [](double x, double y, int, int) { return std::hypot(x, y); });
    const double far = one.far, who = chance(one.column, one.row, 216);
    // The leaf threshold climbs from 0.25 at the top to 1 at v = 0.5, leaving flowers below.
    // Scaling by far makes the outline follow whole leaves.
    const bool isLeaf = who > 0.25 + 1.5 * v, isThere = inside > 0.1 * far;
    const Ink bloom = isLeaf ? Ink::of(0x5C9438) : mix(base, Ink::of(0xFF8CC0), 0.5 * who);
    const double depth = 0.78 + 0.4 * who - 0.2 * one.y - 0.25 * far;
    return ((!isLeaf && far < 0.12 ? Ink::of(0xFFF0C8) : bloom) * depth).faded(isThere ? 1 : 0);
}

/// A palm leaf that hangs from its stalk, transparent between its fingers.
Ink palmleaf(double u, double v, const Ink& base) {
    // The half width starts near 0.56, peaks at v = 0.38 and closes at v = 1.
    const double across = std::abs(u - 0.5) * 2,
                 wide = 0.98 * std::sqrt(std::sin(std::pow(0.06 + 0.94 * v, 0.8) * std::numbers::pi));
    // Adding 22 keeps fmod's argument positive, as the slant can reach -3.52. Up to across = 0.4
    // the gap is not positive, so the fingers join there.
    const double finger = std::fmod((v - 0.16 * across) * 22 + 22, 1), gap = 0.9 * (across - 0.4);
    const bool isStalk = across < 0.09 * (1.2 - v), isFinger = across < wide && finger > gap;
    const double light = 0.6 + 0.45 * (finger - std::max(0.0, gap)) + 0.3 * across + (u < 0.5 ? 0.1 : 0);
    return isStalk ? mix(base, Ink::of(0xC8B070), 0.5) : (base * light).faded(isFinger ? 1 : 0);
}

} // namespace

const Patterns townPatterns = {
    {"clay", clay},
    {"fruit", fruit},
    {"bougain", bougain},
    {"palmleaf", palmleaf},
};
