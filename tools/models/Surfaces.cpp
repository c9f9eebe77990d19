/*
 * Paints pictures of materials by calculation: a pattern function gets a position (u, v), with v
 * growing downwards, and a base colour, and returns the ink there. The functions keep no state of
 * their own, so a pixel doesn't depend on those painted before it. `patternOf` finds a function by
 * its name in the table below or in four others, and the picture functions at the end hand it to
 * `painted`. Some patterns build on others, as `wet` does on `asphalt`, `crate` on `plank` and
 * `mill` on `masonry`, so a change to one of these shows in several materials.
 */
#include "tools/models/Surfaces.h"

#include "platform/core/Errors.h"
#include "tools/models/Patterns.h"

namespace {

Ink sand(double u, double v, const Ink& base) {
    // The v term makes 14 whole waves from top to bottom, so that it ends in the phase it began
    // with. The clouds only shift the phase, which bends the ripples.
    double ripple = std::sin((v * 14 + 0.35 * clouds(u * 4, v * 4, 1, 3, 4)) * 2 * std::numbers::pi);
    double stone = rise(0.42, 0.5, noise(u * 32, v * 32, 5, 32));
    return mix(base * (grain(u, v, 0.22) + 0.035 * ripple), base * 0.72, 0.5 * stone);
}

Ink snow(double u, double v, const Ink& base) {
    double hollow = clouds(u * 4, v * 4, 2, 4, 4);
    Ink shade = Ink::of(0x9DB4CC);
    // Shade appears where `hollow` is below 0.24 and grows as it sinks. At -0.76 it reaches its
    // limit of a quarter, so even deep hollows stay snow.
    return mix(base * grain(u, v, 0.05), shade, std::clamp(0.06 - 0.25 * hollow, 0.0, 0.25));
}

/// Snow that the wind has driven into waves.
Ink drifts(double u, double v, const Ink& base) {
    // `calm` fades the waves out where its clouds are high, so that the ripples come in patches
    // instead of covering the whole picture.
    const double field = clouds(u * 4, v * 4, 172, 4, 4), calm = rise(0.3, -0.2, clouds(u * 4, v * 4, 173, 3, 4));
    // Both factors, 16 and 4, are whole numbers, so the slanted waves themselves continue across
    // the edges of the picture.
    const double wave = std::sin((v * 16 + u * 4 + 2.4 * field) * 2 * std::numbers::pi);
    return mix(base, Ink::of(0x8CA8CC), std::clamp(0.12 - 0.3 * field + 0.13 * calm * wave, 0.0, 0.4)) *
           grain(u, v, 0.05);
}

/// Rock split by frost into blocks, each shaded differently, with snow on the ledges.
Ink rock(double u, double v, const Ink& base) {
    const double bend = 0.5 * clouds(u * 4, v * 4, 71, 2, 4), x = u * 4 + bend, y = v * 4 + 0.3 * bend;
    // Distance is measured along two slanted axes, and the larger one counts. Points of equal
    // distance therefore form a leaning parallelogram, which makes blocks with straight sides
    // instead of round cells.
    const Nearest block = nearestAt(x, y, 4, 4, 0.6, 72, [](double dx, double dy, int, int) {
        return std::max(std::abs(dx + 0.3 * dy) * 1.2, std::abs(dy - 0.4 * dx));
    });
    // `above` is positive in the upper part of a block, since y grows downwards. A small `joint`
    // means that two blocks are almost equally near, which is the case along the border between
    // them.
    const double who = chance(block.column, block.row, 74), above = -block.y, joint = block.next - block.far;
    const double light = 0.9 + 0.16 * who - 0.25 * block.x + 0.12 * above + 0.2 * clouds(u * 8, v * 4, 70, 4, 4);
    const Ink stone = mix(base, Ink::of(0xA8917C), 0.2 * who) * (light * grain(u, v, 0.14));
    const double crack = rise(0.06, 0.02, joint) * rise(-0.25, 0.35, clouds(u * 4, v * 4, 75, 3, 4));
    // Three conditions are multiplied, so snow needs all of them: a place near a joint, in the
    // upper part of a block, on a block whose `who` is above 0.3. The other blocks stay bare.
    const double ledge = rise(0.18, 0.1, joint - 0.1 * bend) * rise(0.2, 0.4, above) * rise(0.3, 0.45, who);
    return mix(mix(stone, base * 0.55, 0.6 * crack), Ink::of(0xF0F5FA), ledge);
}

/// The branches of a fir, seen from one side: twigs hang down from under the snow.
Ink fir(double u, double v, const Ink& base) {
    double twig = clouds(u * 24, v * 8, 75, 3, 8), tip = rise(0.1, 0.5, clouds(u * 16, v * 16, 76, 2, 16));
    Ink green = mix(base * (0.75 + 0.5 * twig + 0.2 * v), base * 1.5, 0.35 * tip);
    // `below` is the signed distance from the ragged lower edge of the snow. It steers three
    // things at once: snow darkens just above the edge, twigs are darkest right under it and have
    // their full light 0.08 further down, and the two change places at zero.
    double edge = 0.42 + 0.22 * clouds(u * 6, v * 2, 80, 3, 2), below = v - edge;
    Ink snow = Ink::of(0xF6FAFD) * (1 - 0.16 * rise(-0.12, 0, below));
    return mix(snow, green * (0.7 + 0.3 * rise(0, 0.08, below)), rise(-0.01, 0.015, below));
}

/// Bags of sand, laid like bricks.
Ink sandbags(double u, double v, const Ink& base) {
    int row = static_cast<int>(v * 4);
    // A bag is half the picture wide, so a shift of 0.25 moves odd rows by half a bag. The added 1
    // is a whole picture, thus two bags, and `bag.x % 2` below takes it out again.
    Cell bag = cellAt(u + (row & 1) * 0.25 + 1, v, 2, 4);
    double x = std::abs(bag.u * 2 - 1), y = bag.v * 2 - 1, weave = std::sin(u * 400) * std::sin(v * 400);
    // The high powers keep the bag flat over most of its face and let it drop steeply at the rim.
    // In a corner the sum would be 1 - 1 - 1 = -1, so it is cut off at 0 before the square root.
    double round = std::max(0.0, 1 - std::pow(x, 8) - std::pow(std::abs(y), 4));
    double light = 0.45 + 0.55 * std::sqrt(round) - 0.16 * y + 0.14 * (chance(bag.x % 2, bag.y, 81) - 0.5);
    return base * (light * (grain(u, v, 0.12) + 0.03 * weave));
}

/// Clear, deep ice with long cracks and patches of blown snow.
Ink ice(double u, double v, const Ink& base) {
    double deep = clouds(u * 4, v * 4, 77, 4, 4);
    // Cracks follow the lines on which the noise passes through 0. The factors 4 and 2 stretch one
    // set upwards, 2 and 6 the other sideways. Both together can exceed 1 where they cross, hence
    // the limit in the next line.
    double crack = line(noise(u * 4, v * 2, 78, 2), 0, 0.022) + 0.5 * line(noise(u * 2, v * 6, 79, 2), 0, 0.02);
    Ink clear = mix(base * (1 + 0.25 * deep), Ink::of(0xF4FAFF), 0.45 * std::min(1.0, crack));
    return mix(clear, Ink::of(0xEFF5FA), 0.85 * rise(0.12, 0.4, deep));
}

Ink grass(double u, double v, const Ink& base) {
    // `field` serves twice: it makes the grass lighter and, from 0.28 up, lets the earth through.
    // Bare patches therefore lie in the middle of light ones, without a hard change.
    double blades = clouds(u * 32, v * 16, 4, 3, 16), field = clouds(u * 4, v * 4, 6, 3, 4);
    Ink earth = Ink::of(0x7A6748) * grain(u, v, 0.3);
    return mix(base * (1 + 0.45 * blades + 0.15 * field), earth, 0.75 * rise(0.28, 0.6, field));
}

Ink asphalt(double u, double v, const Ink& base) {
    // The first factor alone would draw long unbroken lines. The second one, from another noise,
    // blanks them in places, so that cracks begin and end.
    double crack = line(clouds(u * 4, v * 4, 8, 4, 4), 0.012, 0.02) * rise(0, 0.3, noise(u * 4, v * 4, 11, 4));
    return mix(base * grain(u, v, 0.3), Ink::of(0x1C1C1E), 0.55 * crack);
}

Ink concrete(double u, double v, const Ink& base) {
    Cell panel = cellAt(u, v, 2, 2);
    // `edge` gets the size of a panel, 0.5 by 0.5, so the seam is measured in parts of the whole
    // picture. The bolts below use the panel's own coordinates: their radius of 0.012 is 0.006 of
    // the picture.
    double stain = clouds(u * 4, v * 8, 12, 5, 4), seam = disc(panel.edge(0.5, 0.5), 0.004, 0.006);
    double light = grain(u, v, 0.1) * (1 + 0.1 * stain) * (0.97 + 0.06 * chance(panel.x, panel.y, 1));
    double bolt = 0;
    for (double x : {0.1, 0.9})
        for (double y : {0.1, 0.9}) bolt += disc(std::hypot(panel.u - x, panel.v - y), 0.012, 0.016);
    // A bolt and a seam may overlap, and 0.75 + 0.6 would mix in more than the whole dark colour.
    return mix(base * light, base * 0.45, std::min(1.0, 0.75 * seam + 0.6 * bolt));
}

/// A wall of clay: brushed, with lines where rain has run.
Ink plaster(double u, double v, const Ink& base) {
    // The noise is eight times finer across than down, which draws it out into upright streaks.
    // `broken` comes from separate clouds, so the holes don't follow the rain.
    double rain = clouds(u * 16, v * 2, 7, 4, 2), broken = rise(0.55, 0.7, clouds(u * 4, v * 4, 23, 5, 4));
    Ink below = base * (0.76 + 0.1 * noise(u * 16, v * 32, 2, 16));
    return mix(base * (grain(u, v, 0.1) + 0.08 * rain), below, broken);
}

Ink cloth(double u, double v, const Ink& base) {
    // 64 threads each way and three folds across are whole numbers of waves, so the weave
    // continues on the neighbouring copy. Noise moves the folds a little but not the threads.
    double weave = std::sin(u * 64 * 2 * std::numbers::pi) * std::sin(v * 64 * 2 * std::numbers::pi);
    double fold = std::sin((u * 3 + 0.15 * noise(u * 4, v * 4, 2, 4)) * 2 * std::numbers::pi);
    return base * (0.96 + 0.05 * weave + 0.1 * fold);
}

Ink brick(double u, double v, const Ink& base) {
    // Odd rows move by 0.125, half of a brick's width of 0.25.
    int row = static_cast<int>(v * 10);
    Cell stone = cellAt(u + (row & 1) * 0.125 + 1, v, 4, 10);
    double edge = stone.edge(0.25, 0.1) + 0.003 * noise(u * 32, v * 32, 6, 32);
    // The modulo gives both halves of a brick cut by the picture's edge the same shade. In an odd
    // row u = 0.95 leads to 2.075 * 4, column 8, and u = 0.05 to 1.175 * 4, column 4; both become
    // 0.
    double own = 0.8 + 0.35 * chance(stone.x % 4, stone.y, 2);
    // Brightness climbs from 0.9 at the rim to 1.02 further in, which makes the brick look
    // rounded. The mortar ends at 0.008, so only the outer part of this slope is hidden.
    double light = rise(0.004, 0.016, edge) * 0.12 + 0.9;
    Ink mortar = mix(base, Ink::of(0xB8B0A4), 0.75) * 0.85;
    return mix(mortar * grain(u, v, 0.2), base * (own * light * grain(u, v, 0.22)), rise(0.004, 0.008, edge));
}

Ink tiles(double u, double v, const Ink& base) {
    Cell tile = cellAt(u, v, 4, 4);
    double edge = tile.edge(0.25, 0.25);
    // The term with `tile.u` and `tile.v` runs from +1 in the upper left corner to -1 in the lower
    // right one: a tile gets 5 percent lighter and darker there, as if lit from the upper left.
    double light = (0.9 + 0.16 * chance(tile.x, tile.y, 3)) * (1 + 0.05 * (1 - tile.u - tile.v)) * grain(u, v, 0.06);
    return mix(base * 0.5, base * light, rise(0.003, 0.008, edge));
}

/// Sandstone as wind and water have laid it down: bands of several shades, hollow where they are soft.
Ink strata(double u, double v, const Ink& base) {
    const double wave = 0.4 * clouds(u * 4, v * 4, 81, 3, 4);
    // With a fixed first coordinate the noise changes only with v, which gives level bands. `wave`
    // bends both sets by nearly the same height, wave / 8 and 3 * wave / 32, so that fine bands
    // follow the broad ones.
    const double band = noise(0.5, v * 8 + wave, 82, 8), fine = noise(0.5, v * 32 + 3 * wave, 83, 32);
    const double hollow = rise(0.2, 0.45, fine) * rise(-0.2, 0.3, clouds(u * 8, v * 8, 84, 3, 8));
    const Ink red = mix(base, Ink::of(0xA0522D), 0.4), pale = mix(base, Ink::of(0xFFF0CC), 0.35);
    // High values of `band` turn pale, low ones red. Between -0.05 and 0 neither applies and the
    // base colour remains.
    const Ink stone = mix(mix(base, pale, rise(0, 0.3, band)), red, rise(-0.05, -0.35, band));
    return mix(stone * (grain(u, v, 0.14) + 0.12 * fine), base * 0.55, 0.55 * hollow);
}

/// The upright grooves of a stone column, and the joint between two of its blocks.
Ink flutes(double u, double v, const Ink& base) {
    // `groove` is 1 on the ridges and 0 in the middle between them, eight times across.
    const double groove = std::abs(std::fmod(u * 8, 1) - 0.5) * 2;
    // The joint is split between the top and the bottom edge, so its halves meet when pictures are
    // stacked.
    const double worn = rise(0.35, 0.6, clouds(u * 4, v * 4, 92, 4, 4)), joint = line(std::min(v, 1 - v), 0.008, 0.01);
    // The root gives the groove a round profile: brightness is 1.12 on a ridge and 0.88 at the
    // deepest point. Where the stone is fully worn it is 1 throughout, and the groove vanishes.
    const double light = 1 - (1 - worn) * (0.24 * std::sqrt(1 - groove * groove) - 0.12);
    return mix(base * (light * (grain(u, v, 0.1) + 0.08 * clouds(u * 4, v * 2, 93, 3, 2))), base * 0.45, 0.7 * joint);
}

/// Hewn blocks without mortar, no two of one width or shade; their faces keep the strokes of chisels.
Ink ashlar(double u, double v, const Ink& base) {
    constexpr double rows[] = {0, 0.22, 0.5, 0.71, 1};
    const int row = v < rows[1] ? 0 : v < rows[2] ? 1 : v < rows[3] ? 2 : 3;
    // `first` lies between 0.05 and 0.3 and `second` at most 0.58 further, so both joints stay
    // inside the picture and neither block gets too narrow.
    const double first = 0.25 * chance(row, 0, 86) + 0.05, second = first + 0.36 + 0.22 * chance(row, 1, 86);
    const bool isBetween = u >= first && u < second;
    // A row has two blocks. One lies between the joints, the other runs over the picture's edge.
    // With joints at 0.1 and 0.6 the latter starts at 0.6 for u = 0.95, but at -0.4 for u = 0.05.
    // This gives x = 0.35 and 0.45 on one block 0.5 wide.
    const double left = isBetween ? first : second - (u < first);
    const double width = isBetween ? second - first : 1 - second + first;
    const double x = u - left, y = v - rows[row], height = rows[row + 1] - rows[row];
    const double worn = 0.005 * clouds(u * 16, v * 16, 85, 3, 16);
    const double edge = std::min(std::min(x, width - x), std::min(y, height - y)) + worn;
    const double own = chance(row, isBetween, 90), stain = clouds(u * 4, v * 2, 87, 4, 2);
    // The sign of 40 depends on the block, so the strokes lean one way on some blocks and the
    // other way on the rest.
    const double chisel = std::sin((u * 24 + v * (own < 0.5 ? 40 : -40)) * 2 * std::numbers::pi);
    // A point nearer to the top or left side is lightened, one nearer to the bottom or right side
    // darkened. It takes effect only close to an edge, because `face` multiplies it by a term that
    // is gone from 0.022 inwards.
    const double light = std::min(y, x) < std::min(height - y, width - x) ? 0.14 : -0.12; // rounded edges
    const double chip = rise(0.45, 0.6, clouds(u * 8, v * 8, 88, 4, 8));
    const Ink stone =
        mix(mix(base, Ink::of(0xFFF0CC), 0.3 * own), Ink::of(0xB8683C), 0.22 * chance(row, isBetween, 94));
    const Ink face = stone * (grain(u, v, 0.13) + 0.1 * stain + 0.025 * chisel + light * rise(0.022, 0.008, edge));
    return mix(mix(face, stone * 0.8, 0.5 * chip), base * 0.5, 0.8 * rise(0.007, 0.002, edge));
}

/// A wall full of signs that were cut into it and painted: rings, combs, steps, eyes, wings and men, between two bands.
Ink relief(double u, double v, const Ink& base) {
    // Height of the carving at a point, with 0 for the untouched wall. It is a function of its own
    // because it is needed at two points for the light.
    auto depth = [](double x, double y) {
        // Moving by 1 means 6 columns and 4 rows. The modulo in the choice of the sign removes
        // this again, so the same sign is found.
        const Cell sign = cellAt(x + 1, y + 1, 6, 4);
        const double a = sign.u - 0.5, b = sign.v - 0.5, far = std::hypot(a, b);
        if (std::abs(b) > 0.42) return rise(0.42, 0.45, std::abs(b));
        switch (static_cast<int>(chance(sign.x % 6, sign.y % 4, 89) * 6)) {
        case 0: return line(far - 0.24, 0.09, 0.03) + disc(far, 0.08, 0.03);
        case 1:
            // Teeth of the comb stand 0.2 of a cell apart. `std::fmod` keeps the sign of its
            // argument, so 1, which is five whole teeth, is added to `a` to keep the left half
            // from going wrong.
            return disc(std::abs(a), 0.3, 0.02) *
                   (b < -0.1 ? line(std::fmod(a + 1, 0.2) - 0.1, 0.07, 0.03) : line(b, 0.2, 0.03));
        // Rounding turns a slope into a staircase: each fifth of the cell's width steps up by
        // 0.12.
        case 2: return disc(std::abs(b + std::round(a * 5) * 0.12), 0.07, 0.02) * disc(std::abs(a), 0.32, 0.02);
        case 3: return disc(std::hypot(a, b * 2.2), 0.3, 0.03) - disc(far, 0.07, 0.02);
        case 4:
            // The parabola bends the wings downwards or upwards with the square of the distance
            // from the middle; the second product is the upright body between them.
            return disc(std::abs(a), 0.3, 0.02) * disc(std::abs(b + 0.25 - 1.6 * a * a), 0.08, 0.02) +
                   line(a, 0.08, 0.03) * disc(std::abs(b), 0.3, 0.02);
        default:
            return disc(std::abs(a), 0.11, 0.03) * disc(std::abs(b - 0.06), 0.24, 0.02) +
                   disc(std::hypot(a, b + 0.27), 0.09, 0.02);
        }
    };
    const uint32_t paints[] = {0x2A8A90, 0xA83C28, 0x2F5C9C, 0xE0A030};
    const Cell sign = cellAt(u, v, 6, 4);
    const bool isBand = std::abs(sign.v - 0.5) > 0.42;
    // Bands of neighbouring rows touch and need one colour. The lower band of row 0 gives (0 + 1)
    // % 2 and the upper band of row 1 gives (1 + 0) % 2, so both use paint 1.
    const Ink paint =
        Ink::of(paints[isBand ? (sign.y + (sign.v > 0.5)) % 2 : static_cast<int>(chance(sign.x, sign.y, 95) * 4)]);
    // Comparing the height with that of a point slightly to the lower right shows the slope, which
    // lightens one side of a stroke and darkens the other. Strokes that overlap add up to more
    // than 1, so both heights are capped.
    const double here = std::min(1.0, depth(u, v)), light = here - std::min(1.0, depth(u + 0.006, v + 0.006));
    const double worn = rise(0.15, 0.5, clouds(u * 4, v * 4, 90, 4, 4));
    const Ink stone = base * (grain(u, v, 0.12) + 0.08 * clouds(u * 4, v * 2, 91, 4, 2));
    return mix(stone * (1 - (1 - worn) * 0.16 * here), paint, 0.7 * here * (1 - worn)) *
           (1 + 0.35 * (1 - worn) * light);
}

/// The stone door of a tomb: painted frames, a winged sun, and signs in two columns.
Ink slab(double u, double v, const Ink& base) {
    const uint32_t frames[] = {0xA83C28, 0xE0C890, 0x2F5C9C, 0xE0C890, 0xE0A030};
    // The factor 0.56 brings distances across to the scale of those down, for a door 0.56 times as
    // wide as high. Only `v` itself enters `edge`, not 1 - v, so the frames run up the sides and
    // over the top but not along the bottom.
    const double side = std::min(u, 1 - u) * 0.56, edge = std::min(side, v), worn = clouds(u * 4, v * 7, 97, 4);
    const Ink stone = base * (grain(u, v, 0.14) * (1 - 0.3 * rise(0.85, 1, v)));
    // Counts frames from outside, each 0.026 wide, after a bare border of 0.02. An `edge` of 0.085
    // gives 2.5: the middle of the third frame. The check for negative values has to come before
    // the number is used as an index.
    const double inner = (edge - 0.02) / 0.026;
    if (inner < 0) return stone;
    if (inner < 5) {
        const double groove = std::min(std::fmod(inner, 1), 1 - std::fmod(inner, 1));
        return mix(stone, Ink::of(frames[static_cast<int>(inner)]), 0.75 * rise(0.45, 0.1, worn)) *
               (0.72 + 0.28 * rise(0, 0.2, groove));
    }
    if (v < 0.36) { // the sun with its wings
        const double x = std::abs(u - 0.5) * 0.56, y = v - 0.24, sun = std::hypot(x, y);
        // Negative inside the wing. Its middle line sinks by 0.12 per unit away from the sun, and
        // its thickness shrinks to nothing between 0.1 and 0.16. As `x` is a distance from the
        // centre, both wings come from one formula.
        const double wing = std::abs(y + 0.01 - 0.12 * x) - 0.045 * rise(0.16, 0.1, x);
        const double feather = std::abs(std::fmod(x * 60, 1) - 0.5);
        Ink ink = mix(stone, Ink::of(feather < 0.12 ? 0xE0C890 : 0x2A8A90), 0.8 * rise(0.004, -0.004, wing));
        // The sun is mixed in after the wings so that it covers the place where they meet.
        ink = mix(ink, Ink::of(0xB8402A), 0.9 * rise(0.046, 0.042, sun));
        return mix(stone, ink, rise(0.45, 0.1, worn));
    }
    const double leaf = std::abs(u - 0.5);
    // The scale fits the signs to the two halves of the door: the border between the first two
    // columns, x = 1/6, lies at u = 0.24 + 0.1667 / 0.64 = 0.5, right where `leaf` draws the dark
    // line.
    return relief((u - 0.24) * 0.64, (v - 0.36) * 1.69, base) * (0.6 + 0.4 * rise(0.004, 0.012, leaf));
}

/// Blue glaze with golden bands, as on the headcloths of kings.
Ink faience(double u, double v, const Ink& base) {
    const double band = std::fmod(v * 4, 1), worn = rise(0.3, 0.5, clouds(u * 4, v * 4, 96, 4, 4));
    const Ink glaze = base * (grain(u, v, 0.08) + 0.1 * std::sin(band * std::numbers::pi));
    // The gold covers the middle of each of the four bands, 0.16 to both sides, and softens
    // outside that. Wear is mixed in last, so it eats away gold and glaze alike.
    const Ink both = mix(glaze, Ink::of(0xD8A03C) * grain(u, v, 0.1), disc(std::abs(band - 0.5), 0.16, 0.03));
    return mix(both, Ink::of(0xD8B484) * grain(u, v, 0.12), 0.6 * worn);
}

/// Boards side by side, upright.
Ink plank(double u, double v, const Ink& base) {
    Cell board = cellAt(u, v, 6, 1);
    double own = 0.82 + 0.3 * chance(board.x, 0, 4);
    // The board's number is the seed of the noise, so the rings break off at the joints instead of
    // running on through the neighbouring board.
    double rings = std::sin((u * 40 + 3 * clouds(u * 12, v * 2, board.x, 3, 2)) * 2 * std::numbers::pi);
    double nail = 0;
    // Dividing by 6 brings the distance across the board to the scale of `v`; without it the nails
    // would be ovals.
    for (double y : {0.06, 0.5, 0.94}) nail += disc(std::hypot((board.u - 0.5) / 6, v - y), 0.004, 0.004);
    Ink wood = base * (own * (grain(u, v, 0.16) + 0.07 * rings));
    // The height of 9 stretches distances to the ends of the board, so that practically only its
    // long sides get a dark joint.
    return mix(mix(wood, base * 0.3, disc(board.edge(1 / 6.0, 9), 0.002, 0.006)), Ink::of(0x33302C),
               std::min(1.0, nail));
}

/// Bark of a trunk that lies on its side.
Ink bark(double u, double v, const Ink& base) {
    // Seven times finer down than across: the furrows run sideways, along the lying trunk.
    const double furrow = clouds(u * 4, v * 28, 161, 4, 4), knot = rise(0.3, 0.55, noise(u * 5, v * 5, 162, 5));
    return base * ((1 + 0.5 * furrow - 0.35 * knot) * grain(u, v, 0.2));
}

/// Water that froze while it fell.
Ink icicles(double u, double v, const Ink& base) {
    // Here the noise is seven times finer across than down, so the strands hang. `drop` has equal
    // scales and makes some regions whiter than others.
    const double strand = clouds(u * 14, v * 2, 163, 3, 2), drop = clouds(u * 4, v * 4, 164, 3, 4);
    return mix(base * (0.9 + 0.45 * strand), Ink::of(0xF8FCFF), 0.8 * rise(0.05, 0.5, strand + 0.4 * drop));
}

/// One side of a box: boards in a frame with a brace across.
Ink crate(double u, double v, const Ink& base) {
    double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v));
    // The distance from the diagonal u = v, measured at right angles to it. The point (0.6, 0.5)
    // is 0.1 / 1.414 = 0.071 away and thus just outside the brace.
    double brace = std::abs(u - v) / std::numbers::sqrt2;
    bool isFrame = edge < 0.11 || brace < 0.07;
    double inner = edge < 0.11 ? 0.11 - edge : 0.07 - brace;
    // In the top and bottom parts of the frame, `v` takes the place of `u` as the position across
    // the boards, so their grain runs along the bar. Behind the frame the boards stand upright.
    Ink wood = plank(isFrame && (v < 0.11 || v > 0.89) ? v : u, isFrame ? u * 0.5 : v, base);
    if (isFrame) return mix(wood * 1.14, base * 0.32, disc(std::min(inner, edge), 0.003, 0.008));
    // The distance to the nearest part of the frame darkens the boards beside it, which makes them
    // look set back.
    double shadow = std::min(edge - 0.11, brace - 0.07);
    return wood * (0.62 + 0.22 * rise(0, 0.05, shadow));
}

/// Plates with rivets along their edges.
Ink steel(double u, double v, const Ink& base) {
    Cell plate = cellAt(u, v, 2, 2);
    double edge = plate.edge(0.5, 0.5), brushed = noise(u * 4, v * 64, 5, 4);
    Cell rivet = cellAt(u, v, 16, 16);
    // A plate spans 8 cells of the rivet grid, so cells 0 and 7 are the ones along its sides. The
    // others get no rivet.
    bool atEdge = rivet.x % 8 == 0 || rivet.x % 8 == 7 || rivet.y % 8 == 0 || rivet.y % 8 == 7;
    double dot = atEdge ? disc(std::hypot(rivet.u - 0.5, rivet.v - 0.5), 0.16, 0.08) : 0;
    Ink sheet = base * (grain(u, v, 0.08) + 0.07 * brushed + 0.05 * (plate.u - plate.v));
    return mix(mix(sheet, base * 1.3, 0.6 * dot), base * 0.4, disc(edge, 0.003, 0.005));
}

/// Painted sheets in rows, as ships and cranes are made of: welded, with streaks below the seams.
Ink sheets(double u, double v, const Ink& base) {
    const int row = static_cast<int>(std::floor(v * 3));
    Cell sheet = cellAt(u + (row & 1) * 0.25 + 1, v, 2, 3);
    // Streaks are strongest directly under a seam and fade to nothing at the bottom of the sheet,
    // because `sheet.v` grows downwards from the seam.
    double edge = sheet.edge(0.5, 1 / 3.0), run = rise(0.1, 0.7, noise(u * 32, v * 2, 14, 2)) * (1 - sheet.v);
    double light = grain(u, v, 0.05) * (1.04 - 0.08 * sheet.v) * (0.98 + 0.04 * chance(sheet.x % 2, sheet.y, 6));
    double worn = rise(0.3, 0.7, clouds(u * 4, v * 4, 16, 5, 4));
    Ink paint = mix(mix(base * light, base * 0.72, 0.5 * run), base * 0.8, 0.6 * worn);
    // The light line lies 0.008 away from the seam and stands for the weld's raised border. The
    // dark seam is drawn over it last.
    return mix(mix(paint, base * 1.15, 0.5 * line(edge - 0.008, 0.004, 0.004)), base * 0.7,
               0.7 * disc(edge, 0.001, 0.003));
}

/// Diagonal warning stripes: dark ones on the colour `base`.
Ink stripes(double u, double v, const Ink& base) {
    // Adding 8 changes no stripe, as it is a whole number of them.
    double part = std::fmod((u + v) * 4 + 8, 1);
    Ink dark = Ink::of(0x222226);
    // One factor begins the dark stripe near 0.5, the other ends it just before 1. With only the
    // first, the change back to the base colour at the wrap would be a hard, jagged edge.
    Ink paint = mix(base, dark, rise(0.47, 0.53, part) * rise(1, 0.95, part));
    return mix(paint, Ink::of(0x8C8880), 0.8 * rise(0.4, 0.6, clouds(u * 8, v * 8, 15, 4, 8))) * grain(u, v, 0.12);
}

/// Woven wire with holes.
Ink fence(double u, double v, const Ink& base) {
    // u - v falls to -1, so the product can be -8, and `std::fmod` would return negative
    // remainders. The whole number 16 prevents this without moving the wires.
    double a = std::fmod((u + v) * 8 + 16, 1), b = std::fmod((u - v) * 8 + 16, 1);
    double one = std::abs(a - 0.5), other = std::abs(b - 0.5), wire = std::min(one, other);
    // The nearer of the two diagonals decides. Opacity ends at 0.085, so what lies beyond is a
    // hole, and the brightness falls from the middle of the wire outwards to look round.
    return (base * (1.15 - 3 * wire)).faded(rise(0.085, 0.05, wire));
}

/// Two rails and rungs with air between.
Ink ladder(double u, double v, const Ink& base) {
    double rung = std::abs(std::fmod(v * 4, 1) - 0.5) / 4, rail = std::min(std::abs(u - 0.1), std::abs(u - 0.9));
    double bar = std::min(rung - 0.022, u > 0.1 && u < 0.9 ? rail - 0.07 : rail - 0.07);
    if (rail < 0.07) bar = rail - 0.07;
    // Brightness falls from 1.2 in the middle of a bar to about 0.71 at the rim of a rail (7 *
    // 0.07) and 0.8 at the rim of a rung (18 * 0.022), which makes both look round.
    double round = rail < 0.07 ? 1.2 - rail * 7 : 1.2 - rung * 18;
    return (base * (round * grain(u, v, 0.15))).faded(rise(0.004, -0.002, bar));
}

/// A target to shoot at, with coloured rings.
Ink target(double u, double v, const Ink& base) {
    // Doubled, so that 1 is reached at the middle of a side. Corners lie further out and show the
    // board behind the card.
    double far = std::hypot(u - 0.5, v - 0.5) * 2;
    Ink card = Ink::of(0xEDE8DC) * grain(u, v, 0.06);
    // Rings are 0.2 wide: the remainder is below 1 for 0 to 0.2, 0.4 to 0.6 and 0.8 to 1. The
    // innermost one is then replaced by the golden centre.
    Ink ring = std::fmod(far * 5, 2) < 1 ? base : card;
    double lines = 0;
    for (double at : {0.2, 0.4, 0.6, 0.8}) lines += line(far - at, 0.01, 0.012);
    Ink board = mix(far < 0.2 ? Ink::of(0xF2C53D) : ring, Ink::of(0x2A2522), std::min(0.8, lines));
    return mix(board, Ink::of(0x9A7A50) * grain(u, v, 0.3), rise(0.97, 1.0, far));
}

/// A window with a frame and a sky in it.
Ink window(double u, double v, const Ink& base) {
    double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v));
    double bar = std::min(std::abs(u - 0.5), std::abs(v - 0.45));
    Ink glass = mix(Ink::of(0x41596B), Ink::of(0x9FBCCB), rise(0.3, 0.9, u * 0.6 + (1 - v) * 0.6));
    glass = glass * (1 + 0.25 * line(u - v * 0.5 - 0.25, 0.12, 0.02));
    bool isFrame = edge < 0.07 || bar < 0.025;
    // The cross bars keep the brightness 0.9 + 2 * 0.07 = 1.04, since `edge` is capped there,
    // while the outer frame darkens towards the rim. Glass is darker next to the frame, as if it
    // lay deeper.
    return isFrame ? base * (0.9 + 2 * std::min(edge, 0.07)) : glass * (0.7 + 0.3 * rise(0.07, 0.13, edge));
}

/// Transparent panes with a sheen, and with streaks where the light runs over them.
Ink glass(double u, double v, const Ink& base) {
    // From top to bottom the argument grows by 0.5, exactly one period, and from left to right by
    // two. The streaks therefore meet again at the edges of the picture.
    double streak = line(std::fmod(u + v * 0.5 + 2, 0.5) - 0.2, 0.08, 0.03) +
                    line(std::fmod(u + v * 0.5 + 2, 0.5) - 0.3, 0.02, 0.02);
    return mix(base, Ink{1, 1, 1}, 0.5 * std::min(1.0, streak)).faded(0.24 + 0.14 * std::min(1.0, streak));
}

/// The surface of a lamp, nearly even.
Ink glow(double u, double v, const Ink& base) {
    return mix(base, Ink{1, 1, 1}, 0.35 + 0.2 * clouds(u * 4, v * 4, 52, 3, 4));
}

/// Tongues of fire on a transparent background.
Ink flame(double u, double v, const Ink& base) {
    // The factor 1 - v holds the foot still and lets the tips sway most.
    const double sway = 0.16 * (1 - v) * clouds(u * 2 + 0.3, v * 3, 53, 2, 3);
    const double x = std::abs(u - 0.5 + sway), tongue = 0.13 * clouds(u * 9, v * 1.5, 54, 2, 9);
    // Positive inside the flame. The power of 0.8 widens it from the tip downwards, and the ninth
    // power takes back up to half the width close to the foot. The tongues fray the outline more
    // at the top than at the bottom.
    const double inner = 0.44 * std::pow(v, 0.8) * (1 - std::pow(v, 9) * 0.5) + tongue * (1.2 - v) - x;
    const Ink hot = mix(base, Ink::of(0xFFF6C8), rise(0.1, 0.3, inner) * rise(0.2, 0.7, v));
    return mix(Ink::of(0xF0501C), hot, rise(0.0, 0.12, inner)).faded(rise(0, 0.05, inner));
}

/// Waves. The ground shows through if the water is rendered as transparent.
Ink water(double u, double v, const Ink& base) {
    double swell = clouds(u * 4, v * 8, 61, 4, 4);
    // `swell` also shifts the finer noise, so that the crests bend with the larger waves. The
    // product in the return line then keeps them off the troughs.
    double crest = line(clouds(u * 8 + 0.4 * swell, v * 16, 62, 3, 8), 0.03, 0.12);
    return mix(base * (0.9 + 0.3 * swell), Ink::of(0xDCEFF6), 0.3 * crest * rise(-0.2, 0.4, swell)).faded(0.82);
}

/// Asphalt after rain. Its puddles are half transparent. If the asphalt is rendered as transparent, an upside-down copy
/// of the map below it looks like a reflection in them.
Ink wet(double u, double v, const Ink& base) {
    double depth = clouds(u * 3, v * 3, 71, 4, 3), puddle = rise(0.12, 0.2, depth);
    double ripple = clouds(u * 16, v * 16, 72, 2, 16);
    // The stone already darkens from a depth of -0.1, well before the water starts at 0.12. This
    // leaves a damp rim round a puddle.
    Ink water = base * (0.62 + 0.12 * ripple), stone = asphalt(u, v, base) * (1 - 0.45 * rise(-0.1, 0.15, depth));
    return mix(stone.faded(0.94), water.faded(0.6 + 0.08 * ripple), puddle);
}

/// Paving like `tiles`, but with smaller slabs, and with puddles in its middle that reflect like those of `wet`.
Ink puddles(double u, double v, const Ink& base) {
    const double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v));
    // Up to 0.9 is taken off near the edges and nothing from 0.2 inwards. Puddles thus don't reach
    // the border, where they would be cut off beside the next copy.
    const double depth = clouds(u * 4, v * 4, 73, 3, 4) - 0.02 - 0.9 * rise(0.2, 0, edge);
    // One and a half copies of `tiles` make 4 * 1.5 = 6 slabs, a whole number, so the border of
    // the picture still falls on a joint.
    const Ink stone = tiles(std::fmod(u * 1.5, 1), std::fmod(v * 1.5, 1), base) * (1 - 0.35 * rise(-0.25, 0, depth));
    return mix(stone, (base * 0.45).faded(0.62), rise(0, 0.04, depth));
}

/// A house at night with rows of windows, some of them lit.
Ink flats(double u, double v, const Ink& base) {
    Cell flat = cellAt(u, v, 6, 6);
    // Positive inside the window, which takes the middle 0.6 of the flat in both directions.
    double inner = std::min(std::min(flat.u - 0.2, 0.8 - flat.u), std::min(flat.v - 0.18, 0.78 - flat.v));
    double who = chance(flat.x, flat.y, 21);
    // One number per flat picks the light: below 0.2, 0.3 and 0.36 the window is lit in one of
    // three colours, from there on it is dark. The order matters, since a later case relies on the
    // earlier ones having failed.
    Ink light = who < 0.2    ? Ink::of(0xFFC46E)
                : who < 0.3  ? Ink::of(0xFFE9C4)
                : who < 0.36 ? Ink::of(0x7FC8F0)
                             : base * 0.55;
    Ink pane = light * (0.75 + 0.35 * flat.v) * (std::abs(flat.u - 0.5) < 0.02 ? 0.5 : 1);
    return mix(base * grain(u, v, 0.12), pane, rise(0, 0.02, inner));
}

/// Smooth plates on a wall, some with slots for air.
Ink panels(double u, double v, const Ink& base) {
    Cell plate = cellAt(u, v, 2, 2);
    double edge = plate.edge(0.5, 0.5), seam = disc(edge, 0.0025, 0.003), rim = disc(edge, 0.012, 0.003);
    // Slots appear in one of the four plates only. They cover the plate's height from 0.12 to
    // 0.28; times 25 this is 3 to 7, which makes four whole slots.
    bool hasSlots = plate.x == 1 && plate.y == 1 && std::abs(plate.u - 0.5) < 0.2 && std::abs(plate.v - 0.2) < 0.08;
    double slot = hasSlots ? line(std::fmod(plate.v * 25, 1) - 0.5, 0.2, 0.1) : 0;
    double light = grain(u, v, 0.035) * (1.02 - 0.05 * plate.v) + 0.07 * rim;
    return mix(base * light, base * 0.42, std::max(seam, 0.8 * slot));
}

/// Something that grows over walls, with veins that glow.
Ink growth(double u, double v, const Ink& base) {
    // Veins follow the line where the clouds pass a middle value, so they wind and branch without
    // being drawn one by one.
    double lumps = clouds(u * 6, v * 6, 81, 4, 6), vein = line(clouds(u * 4, v * 4, 82, 3, 4), 0.015, 0.05);
    return mix(base * (0.42 + 0.5 * lumps), mix(base, Ink{1, 1, 1}, 0.35), 0.8 * vein);
}

/// Plates whose paint has blistered; rust runs down from the holes.
Ink rusty(double u, double v, const Ink& base) {
    // The second term is eight times finer across than down. It drags the outline of the blisters
    // into upright runs, so holes and streaks come from a single threshold.
    double blister = clouds(u * 4, v * 4, 101, 5, 4) + 0.35 * clouds(u * 16, v * 2, 102, 3, 2);
    double old = clouds(u * 8, v * 8, 103, 4, 8), bare = rise(-0.02, 0.06, blister),
           rim = line(blister - 0.02, 0.01, 0.05);
    Ink rust = mix(Ink::of(0x8A4A26), Ink::of(0xB8683A), rise(-0.2, 0.4, old)) * grain(u, v, 0.3);
    Ink plate = steel(u, v, base) * (1 + 0.12 * clouds(u * 4, v * 2, 104, 3, 2));
    // The factor 1 - bare keeps the light rim on the paint side of a hole. Rust would hide the
    // seams that `steel` has drawn, so they are darkened once more over everything.
    return mix(mix(plate, rust, 0.92 * bare), plate * 1.12, 0.4 * rim * (1 - bare)) *
           (1 - 0.45 * disc(cellAt(u, v, 2, 2).edge(0.5, 0.5), 0.002, 0.005));
}

/// A yard of concrete slabs: cracked, with grass in the joints and moss that spreads from there.
Ink overgrown(double u, double v, const Ink& base) {
    Cell slab = cellAt(u, v, 3, 3);
    double seam = slab.edge(1 / 3.0, 1 / 3.0) + 0.006 * noise(u * 32, v * 32, 161, 32),
           wet = clouds(u * 3, v * 3, 162, 4, 3);
    double crack = line(clouds(u * 4, v * 4, 163, 4, 4), 0.006, 0.016) * rise(0, 0.25, noise(u * 4, v * 4, 164, 4));
    Ink stone = base * ((0.92 + 0.14 * chance(slab.x, slab.y, 165)) * (1 + 0.16 * clouds(u * 6, v * 6, 166, 4, 6)) *
                        grain(u, v, 0.14));
    // Wetness widens the strip of moss along the joints by up to 0.035. The second term adds moss
    // on open stone, but only where it is very wet. The sum may pass 1 and is capped below.
    double green = rise(0.04, 0.0, seam - 0.035 * rise(-0.3, 0.4, wet)) +
                   0.8 * rise(0.3, 0.42, wet + 0.3 * noise(u * 32, v * 32, 167, 32));
    Ink moss = mix(Ink::of(0x6E7A34), Ink::of(0x9AA04A), rise(-0.3, 0.4, clouds(u * 32, v * 32, 168, 3, 32))) *
               grain(u, v, 0.3);
    Ink earth = Ink::of(0x5A4C3A) * grain(u, v, 0.2);
    return mix(mix(stone, earth, 0.8 * std::max(crack, rise(0.009, 0.004, seam))), moss,
               std::min(1.0, green) * rise(-0.4, 0, clouds(u * 16, v * 16, 169, 2, 16)));
}

/// Small bricks, sooty here and washed out there; some have fallen out.
Ink masonry(double u, double v, const Ink& base) {
    // The shift for odd rows is 0.0625, half of a brick's width of 1/8. `own` is taken modulo 8 so
    // that a brick cut by the picture's edge keeps one shade.
    int row = static_cast<int>(v * 20);
    Cell stone = cellAt(u + (row & 1) * 0.0625 + 1, v, 8, 20);
    double edge = stone.edge(0.125, 0.05), own = chance(stone.x % 8, stone.y, 105);
    double soot = clouds(u * 3, v * 3, 106, 4, 3), salt = rise(0.2, 0.6, clouds(u * 4, v * 2, 107, 4, 2));
    Ink face = mix(base, Ink::of(0x6A4038), own < 0.12 ? 0.3 : 0) *
               ((0.88 + 0.2 * own) * (1 + 0.22 * soot) * grain(u, v, 0.2));
    Ink mortar = mix(base, Ink::of(0xB0A090), 0.6) * (0.72 + 0.2 * soot);
    // Bricks with `own` above 0.994 are halved in brightness and look like holes. This comes after
    // the salt, which would otherwise whiten the hole.
    return mix(mix(mortar, face, rise(0.002, 0.006, edge)), Ink::of(0xC8B8A4), 0.3 * salt) * (own > 0.994 ? 0.5 : 1);
}

/// Broken bricks and dust.
Ink rubble(double u, double v, const Ink& base) {
    const Nearest brick = nearestAt(u * 14, v * 18, 14, 18, 0.7, 151, [](double x, double y, int column, int row) {
        // The piece's own cell number fixes its angle, so the neighbouring pixels agree on it. The
        // larger of the two turned distances gives a rectangle, and the factor 1.5 makes it that
        // much longer than wide.
        const double turn = chance(column, row, 153) * 3;
        return std::max(std::abs(x * std::cos(turn) + y * std::sin(turn)),
                        1.5 * std::abs(y * std::cos(turn) - x * std::sin(turn)));
    });
    const double far = brick.far, who = chance(brick.column, brick.row, 154);
    Ink dust = mix(base, Ink::of(0xA89880), 0.6) * grain(u, v, 0.25);
    Ink piece = (who < 0.25 ? Ink::of(0xB0A694) : base * (0.7 + 0.5 * who)) * grain(u, v, 0.2);
    // A piece ends at its own outline or where another one is equally near, whichever comes first,
    // so that pieces don't merge.
    return mix(dust * (0.6 + 0.4 * rise(0.4, 0.7, far)), piece, rise(0.46, 0.4, far) * rise(0, 0.08, brick.next - far));
}

/// Old whitewash on bricks, worn off at the edges. Made for walls that are four times as wide as high.
Ink whitewash(double u, double v, const Ink& base) {
    // `u` counts four times because of the wall's shape, which keeps the worn strip equally wide
    // on all sides.
    const double edge = std::min(std::min(u, 1 - u) * 4, std::min(v, 1 - v)), worn = clouds(u * 16, v * 4, 181, 5);
    // `base` is the colour of the whitewash, so the bricks below bring their own. They repeat four
    // times along the wall to keep their shape.
    const Ink bricks = masonry(std::fmod(u * 4, 1), v, Ink::of(0xB26A4A));
    return mix(bricks, mix(base * grain(u, v, 0.08), bricks, 0.2), rise(0.42, 0.3, worn + rise(0.07, 0, edge) * 0.5));
}

/// The front of an old mill: a brick wall with tall windows, most of their panes dull.
Ink mill(double u, double v, const Ink& base) {
    Cell bay = cellAt(u, v, 2, 1);
    // Above v = 0.3 the window ends in a half circle. A bay is half the picture wide, so `x` is
    // halved before measuring and the result doubled again. At v = 0.3 both formulas give `x`, so
    // the sides run into the arch without a step.
    double x = std::abs(bay.u - 0.5), arch = v < 0.3 ? std::hypot(x * 0.5, (v - 0.3) * 1) * 2 : x;
    double inner = v > 0.86 ? -1 : 0.3 - arch, sill = v > 0.86 && v < 0.91 && x < 0.36 ? 1 : 0;
    // The window, 0.6 by 0.72, is divided into 4 by 6 panes. Outside it the quotients can be
    // negative, and the added 1 keeps them above zero.
    Cell pane = cellAt((bay.u - 0.2) / 0.6 + 1, (v - 0.14) / 0.72 + 1, 4, 6);
    bool isBar = pane.edge(1, 1) < 0.08;
    // Adding 8 per bay separates the pane numbers of the two windows, which would otherwise show
    // the same broken and dull panes.
    double who = chance(pane.x + 8 * bay.x, pane.y, 108);
    Ink glass = who < 0.35 ? Ink::of(0x262626) : mix(Ink::of(0x425052), Ink::of(0xE0B088), who > 0.9 ? 0.6 : 0.2 * who);
    Ink wall = masonry(u, v, base) * (std::abs(v - 0.97) < 0.03 ? 0.8 : 1);
    wall = mix(wall, Ink::of(0xB4A48E) * grain(u, v, 0.1), sill);
    return mix(wall * (0.75 + 0.25 * rise(0, 0.05, std::abs(inner))), isBar ? Ink::of(0x3A332E) : glass,
               rise(0, 0.01, inner));
}

/// A grating of iron bars over darkness, worn bright where people walk.
Ink grating(double u, double v, const Ink& base) {
    Cell mesh = cellAt(u, v, 24, 8);
    // A cell is three times as high as wide, hence the different limits: 0.16 of 1/24 and 0.06 of
    // 1/8 are both about 0.007, so upright and level bars look equally thick.
    double bar = std::max(rise(0.3, 0.38, std::abs(mesh.u - 0.5)), rise(0.42, 0.46, std::abs(mesh.v - 0.5)));
    double frame = rise(0.02, 0.014, cellAt(u, v, 1, 1).edge(1, 1)),
           rust = rise(0, 0.4, clouds(u * 4, v * 4, 110, 4, 4));
    Ink iron = mix(base * grain(u, v, 0.1), Ink::of(0x8A5030), 0.7 * rust);
    return mix(base * 0.5, iron, std::max(bar, frame));
}

/// A railing of two bars on posts. A picture shows two such railings, one above the other.
Ink railing(double u, double v, const Ink& base) {
    double row = std::fmod(v * 2, 1), post = std::abs(u - 0.5) - 0.022;
    // Negative inside a bar. The upper one reaches from 0.005 to 0.095 of the row, the lower one
    // from 0.47 to 0.53. The opacity is either 1 or 0, without a soft edge.
    double bar = std::min(std::abs(row - 0.05) - 0.045, std::abs(row - 0.5) - 0.03);
    double worn = rise(0.1, 0.3, clouds(u * 8, v * 8, 109, 4, 8));
    return mix(base, Ink::of(0x7A4A2C), worn).faded(std::min(post, bar) < 0 ? 1 : 0) *
           (std::abs(row - 0.05) < 0.02 ? 1.15 : 0.9);
}

/// An old window of 4 by 4 panes: some are dull, some missing, some broken with splinters left in the frame.
Ink panes(double u, double v, const Ink& base) {
    Cell pane = cellAt(u, v, 4, 4);
    double edge = std::min(std::min(pane.u, 1 - pane.u), std::min(pane.v, 1 - pane.v)),
           who = chance(pane.x, pane.y, 111);
    if (edge < 0.07) return Ink::of(0x4A4038) * (0.8 + 4 * edge);
    // The pane's number moves the noise, so panes break along different lines.
    double splinter = std::hypot(pane.u - 0.5, pane.v - 0.5) +
                      0.16 * noise(pane.u * 5 + 7 * pane.x, pane.v * 5 + 5 * pane.y, 112, 64);
    Ink glass = base * (0.9 + 0.25 * clouds(u * 8, v * 8, 113, 3, 8) + 0.15 * (1 - pane.v));
    // Below 0.3 the pane is missing, below 0.55 broken, and otherwise whole. A broken one keeps
    // glass only where `splinter` is above about 0.45, which is near the frame.
    double gone = who < 0.3 ? 1 : who < 0.55 ? rise(0.46, 0.44, splinter) : 0;
    return glass.faded(0.62 * (1 - gone));
}

/// Stalks and leaves, transparent between them. Can't be tiled.
Ink weeds(double u, double v, const Ink& base) {
    double cover = 0, light = 0;
    for (int blade = 0; blade < 26; ++blade) {
        double foot = 0.12 + 0.76 * chance(blade, 1, 121),
               lean = (foot - 0.5) * 0.7 + 0.5 * (chance(blade, 2, 121) - 0.5);
        // `up` is 0 at the foot and 1 at the tip of the blade. Above the tip it exceeds 1 and the
        // blade is skipped.
        double high = 0.45 + 0.53 * chance(blade, 3, 121), up = (1 - v) / high;
        if (up > 1) continue;
        // The square bends a blade more and more towards its tip. `wide` is measured from the
        // middle line to one side and shrinks to 0.004 at the tip.
        double far = std::abs(u - foot - lean * up * up * 0.55), wide = 0.026 * (1 - up) * (1 + 2 * up) + 0.004;
        // Blades with higher numbers replace the light of earlier ones and so stand in front.
        if (far < wide) cover = 1, light = 0.6 + 0.5 * up + 0.35 * (chance(blade, 4, 121) - 0.4);
    }
    return (base * light).faded(cover);
}

/// A tree's crown with gaps that show the sky. Can't be tiled.
Ink crown(double u, double v, const Ink& base) {
    // The crown is widest where v to the power of 0.7 is one half, at about v = 0.37, and so sits
    // above the middle.
    double wide = 0.44 * std::sqrt(std::max(0.0, std::sin(std::pow(v, 0.7) * std::numbers::pi)));
    double inner = (wide - std::abs(u - 0.5)) * 2.4 + std::min(0.5, wide * 2) * clouds(u * 5, v * 5, 171, 3);
    double leaf = clouds(u * 34, v * 42, 172, 2),
           light = 0.85 + 0.45 * clouds(u * 7, v * 7, 173, 3) + 0.25 * (0.5 - v) + 0.4 * leaf;
    // Deep inside, `inner` outweighs the leaf noise and gaps are rare. Towards the outline it
    // shrinks, and single leaves and holes appear.
    return (base * light).faded(inner > 0.1 && leaf + inner * 0.5 > 0.06 ? 1 : 0);
}

/// Ivy on a wall. Can't be tiled.
Ink ivy(double u, double v, const Ink& base) {
    // `reach` grows with the distance from the sides and from the top, so the ivy is dense at the
    // foot and thins out upwards. The tendrils then push this border in and out.
    double reach = std::min(std::min(u, 1 - u) * 2.2, v * 1.1) - 0.2 * (1 - v), tendril = clouds(u * 5, v * 3, 175, 4);
    double leaf = clouds(u * 18, v * 36, 176, 2), inner = reach + 0.55 * tendril - 0.06;
    return (base * (0.75 + 0.8 * leaf + 0.3 * tendril)).faded(inner > 0 && leaf + 1.5 * inner > 0.05 ? 1 : 0);
}

/// Light that falls through dusty air: softer towards its edges.
Ink beam(double u, double v, const Ink& base) {
    // Both ends and both sides run down to 0, so the edge of the picture can't be seen in the
    // beam.
    double edge = rise(0, 0.35, std::min(u, 1 - u)), end = rise(0, 0.12, v) * rise(1, 0.55, v);
    return base.faded(0.2 * edge * end * (1 + 0.3 * noise(u * 6, v * 2, 131, 6)));
}

/// Railway sleepers on gravel, for a track along x.
Ink sleepers(double u, double v, const Ink& base) {
    Cell one = cellAt(u, v, 2, 1);
    // Positive inside a sleeper. There are two cells across, so one is 0.5 wide, and doubling the
    // distance along `v` brings it to the same scale.
    double edge = std::min(0.2 - std::abs(one.u - 0.5), (0.43 - std::abs(v - 0.5)) * 2);
    Ink stones = base * (0.72 + 0.5 * chance(static_cast<int>(u * 48), static_cast<int>(v * 48), 141) +
                         0.2 * clouds(u * 16, v * 16, 142, 3, 16));
    Ink wood = Ink::of(0x5E4A3A) * (grain(u, v, 0.3) + 0.12 * std::sin(v * 3 + 60 * one.u));
    return mix(stones, wood, rise(-0.01, 0.02, edge));
}

/// The screen of an instrument: a curve, lines of text, columns.
Ink display(double u, double v, const Ink& base) {
    Cell cell = cellAt(u, v, 24, 16);
    double shown = std::min(cell.u, cell.v) < 0.07 ? 0.12 : 0;
    // The noise gets a fixed second coordinate and so depends on `u` alone: one height for a
    // position, as a curve needs.
    if (u < 0.62) shown = std::max(shown, line(v - 0.28 - 0.16 * noise(u * 12, 3, 91, 12), 0.012, 0.02));
    // The row of cells decides how far a line of text reaches, between 0.15 and 0.6. In the same
    // way the column of cells decides the height of a bar in the next line.
    bool isText = v > 0.64 && v < 0.94 && u > 0.045 && u < 0.15 + 0.45 * chance(0, cell.y, 93) && cell.v > 0.45;
    bool isColumn = u > 0.67 && u < 0.95 && v < 0.94 && v > 0.85 - 0.7 * chance(cell.x, 0, 92) && cell.u > 0.3;
    return mix(base * 0.2, mix(base, Ink{1, 1, 1}, 0.3), isText || isColumn ? 0.85 : shown);
}

/// A knotted carpet, longer than wide: diamonds in a field, borders round them, fringes at both ends.
Ink carpet(double u, double v, const Ink& base) {
    const Ink wool = Ink::of(0xF2DDB0), night = Ink::of(0x24375E), ochre = Ink::of(0xDB8F2E);
    // The factor 1.5 makes up for the carpet's length, and 0.03 is the fringe, so the borders
    // start behind it and look equally wide on all sides.
    const double end = std::min(v, 1 - v), edge = std::min(std::min(u, 1 - u), (end - 0.03) * 1.5);
    if (end < 0.03) return wool * (std::fmod(u * 40, 1) < 0.6 ? 0.95 : 0.5);
    Ink dye = base;
    if (edge < 0.03) dye = night;
    else if (edge < 0.13) dye = std::fmod((u + v * 1.5) * 10, 1) < 0.5 ? wool : ochre;
    else if (edge < 0.16) dye = night;
    else {
        const Cell field = cellAt(u, v, 2, 3);
        // Adding the two distances instead of taking a root makes points of equal distance form a
        // diamond.
        const double far = std::abs(field.u - 0.5) + std::abs(field.v - 0.5);
        dye = far < 0.1 ? wool : far < 0.22 ? night : far < 0.3 ? ochre : far < 0.42 ? base * 0.72 : base;
    }
    return dye * (grain(u, v, 0.14) * (0.96 + 0.06 * std::sin(v * 128 * std::numbers::pi)));
}

/// Fully transparent, for words without a surface behind them. It still has the words' colour, `base`, because their
/// edges are blended with it.
Ink paint(double, double, const Ink& base) { return base.faded(0); }

/// Cloth that hangs smooth.
Ink banner(double u, double v, const Ink& base) { return base * (0.94 + 0.1 * clouds(u * 9, v, 171, 3)); }

/// Four rows of spectators; some seats are free.
Ink crowd(double u, double v, const Ink& base) {
    Cell seat = cellAt(u, v, 5, 4);
    auto own = [&seat](int what) { return chance(seat.x, seat.y, what); };
    const uint32_t shirts[] = {0xD8584A, 0x4A86C8, 0xE8C04A, 0xE8E4DC, 0x5AA06E, 0x3C4454, 0xE88A3C};
    // A distance from the person's middle, so the body and both arms are mirrored. Middle and
    // height vary from seat to seat to break up the grid.
    const double x = std::abs(seat.u - 0.42 - 0.16 * own(101)), top = 0.1 + 0.12 * own(102);
    const Ink skin = mix(Ink::of(0xF0C8A0), Ink::of(0x8A5A3C), own(103));
    Ink ink = base * (seat.v > 0.5 && std::abs(seat.u - 0.5) < 0.42 ? 1 : 0.5);
    if (own(104) < 0.12) return ink;
    // From here on, what is painted later covers what came before: arms, then shirt, then head.
    // Exchanging the steps would put the shirt over the chin or the arms over the shirt.
    if (own(105) < 0.25 && std::abs(x - 0.3) < 0.05 && seat.v > top - 0.06) ink = skin; // arms up
    // Multiplying by 7 picks one of the seven shirts and relies on `chance` staying below 1.
    if (x < 0.3 + 0.1 * seat.v && seat.v > top + 0.3) ink = Ink::of(shirts[static_cast<int>(own(106) * 7)]);
    if (std::hypot(x / 0.17, (seat.v - top - 0.16) / 0.16) < 1)
        ink = seat.v < top + 0.12 ? mix(Ink::of(0x2C2420), Ink::of(0xB08850), own(107) * own(107)) : skin;
    return ink * (1.05 - 0.3 * seat.v);
}

// The keys are the names that callers pass to `patternOf`, so renaming one breaks them without an
// error from the compiler. A new function is reachable only after it has been entered here.
const Patterns patterns = {
    {"rock", rock},         {"fir", fir},           {"sandbags", sandbags},   {"ice", ice},
    {"sand", sand},         {"snow", snow},         {"grass", grass},         {"asphalt", asphalt},
    {"concrete", concrete}, {"plaster", plaster},   {"cloth", cloth},         {"brick", brick},
    {"tiles", tiles},       {"plank", plank},       {"crate", crate},         {"metal", metal},
    {"steel", steel},       {"stripes", stripes},   {"fence", fence},         {"ladder", ladder},
    {"target", target},     {"banner", banner},     {"window", window},       {"glass", glass},
    {"glow", glow},         {"water", water},       {"sheets", sheets},       {"strata", strata},
    {"flutes", flutes},     {"ashlar", ashlar},     {"relief", relief},       {"slab", slab},
    {"wet", wet},           {"puddles", puddles},   {"flats", flats},         {"panels", panels},
    {"growth", growth},     {"rusty", rusty},       {"overgrown", overgrown}, {"masonry", masonry},
    {"rubble", rubble},     {"mill", mill},         {"grating", grating},     {"railing", railing},
    {"panes", panes},       {"weeds", weeds},       {"crown", crown},         {"ivy", ivy},
    {"beam", beam},         {"sleepers", sleepers}, {"display", display},     {"crowd", crowd},
    {"flame", flame},       {"carpet", carpet},     {"faience", faience},     {"whitewash", whitewash},
    {"bark", bark},         {"icicles", icicles},   {"drifts", drifts},       {"paint", paint},
};

} // namespace

Ink metal(double u, double v, const Ink& base) {
    // Cutting the wave off flattens ridges and troughs from a height of about 0.45, as 2.2 * 0.455
    // = 1, which leaves steep sides between flat strips.
    double wave = std::sin(u * 10 * 2 * std::numbers::pi), ridge = std::clamp(wave * 2.2, -1.0, 1.0);
    // The cosine tells rising sides from falling ones, so one is lit and the other in shadow. The
    // second factor restricts this to the sides.
    double side = std::cos(u * 10 * 2 * std::numbers::pi) * rise(0.5, 0.2, std::abs(wave));
    // Rust gets a bonus of up to 0.25 within 0.12 of the upper and lower edge, where it therefore
    // starts first.
    double rust = rise(0.35, 0.75, clouds(u * 8, v * 2, 31, 5, 2) + 0.25 * rise(0.12, 0, std::min(v, 1 - v)));
    Ink paint = base * ((0.9 + 0.08 * ridge + 0.2 * side) * grain(u, v, 0.06));
    return mix(paint, Ink::of(0x6E3F22) * grain(u, v, 0.4), 0.8 * rust);
}

static Pattern patternOf(std::string_view name) {
    // The tables are searched in this order and the first hit counts, so a name in `patterns`
    // hides the same name in the others.
    for (const Patterns* some : {&patterns, &streetPatterns, &sitePatterns, &townPatterns, &portPatterns})
        if (const auto found = some->find(name); found != some->end()) return found->second;
    throw ArgumentError("no surface looks like " + std::string(name));
}

Pixels surfacePicture(std::string_view pattern, uint32_t rgb) {
    const Ink base = Ink::of(rgb);
    // The lookup happens once, while the function object is made. An unknown name therefore throws
    // before any pixel is painted.
    return painted(SURFACE_SIZE, SURFACE_SIZE,
                   [&, at = patternOf(pattern)](double u, double v) { return at(u, v, base); });
}

Pixels neonPicture(const Pixels& letters, uint32_t rgb) {
    constexpr int reach = 15, step = 5; // pixels: radius of a tube's glow, and distance between its samples
    const int width = letters.width, height = letters.height;
    // Reads the lowest byte of the pixel as brightness from 0 to 1. Places outside the picture
    // count as dark, so the samples of the glow may reach over the edge.
    auto lit = [&](int x, int y) {
        const bool isInside = x >= 0 && y >= 0 && x < width && y < height;
        return isInside ? (letters.argb[static_cast<size_t>(y * width + x)] & 0xFF) / 255.0 : 0;
    };
    const Ink colour = Ink::of(rgb);
    return painted(width, height, [&](double u, double v) {
        const int x = static_cast<int>(u * width), y = static_cast<int>(v * height);
        double near = 0, all = 0;
        for (int dy = -reach; dy <= reach; dy += step)
            for (int dx = -reach; dx <= reach; dx += step) {
                // Samples weigh less with distance: 1/10 in the middle, 1/460 in a corner of the
                // square. Dividing by `all` later makes the glow 1 when all 49 samples are fully
                // lit.
                const double share = 1 / (10.0 + dx * dx + dy * dy);
                near += share * lit(x + dx, y + dy), all += share;
            }
        const double edge = std::min(std::min(x, width - x), std::min(y, height - y)), frame = line(edge - 9, 3, 4);
        // The larger of glow and frame counts, not their sum, so the board doesn't get too bright
        // where a letter comes close to the frame.
        const Ink board = mix(colour * 0.1, colour, 0.75 * std::max(near / all, 0.8 * frame));
        // The tube itself is drawn last, in a nearly white shade of the colour, sharp against the
        // soft glow.
        return mix(board, mix(colour, Ink{1, 1, 1}, 0.6), lit(x, y));
    });
}

// With "paint" the words take the base colour, as there is no ground to contrast with. Whitewash
// gets a fixed red, and other grounds a colour derived from the base.
static Ink paintFor(std::string_view pattern, const Ink& base) {
    if (pattern == "paint") return base;
    return pattern == "whitewash" ? Ink::of(0xB02C20) : readableOn(base);
}

Pixels letteredPicture(const Pixels& letters, std::string_view pattern, uint32_t rgb) {
    const Pattern ground = patternOf(pattern);
    const Ink base = Ink::of(rgb), paint = paintFor(pattern, base);
    return painted(letters.width, letters.height, [&](double u, double v) {
        // The index stays within the letters only for u and v below 1, because the position is not
        // checked here as it is in `neonPicture`. The result has the size of `letters`, so one
        // pixel matches one pixel.
        const auto x = static_cast<size_t>(u * letters.width), y = static_cast<size_t>(v * letters.height);
        const double letter = (letters.argb[y * static_cast<size_t>(letters.width) + x] & 0xFF) / 255.0;
        return paintOn(ground(u, v, base), base, paint, letter, u, v);
    });
}
