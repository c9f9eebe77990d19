/*
 * Draws textures from formulas: a picture is a function that gives an ink for a point, run for
 * each pixel through painted() or square(). Signs are depth functions, positive inside and
 * negative outside, in which max joins shapes, min intersects them and a soft step around zero
 * gives a smooth edge. The table in makers() ties names to pictures for effectPicture(), while
 * paintPicture() chooses a sign by the last character of the name. Both reuse the same signs at
 * different scales.
 */
#include "tools/models/EffectPictures.h"

#include "tools/models/Painting.h"
#include "tools/models/Particles.h"
#include "tools/models/Surfaces.h"

#include <functional>
#include <map>
#include <string>

namespace {

constexpr double TURN = 2 * std::numbers::pi;
const Ink white{1, 1, 1}, dark = Ink::of(0x1B1D20);

/// A point relative to the picture's middle: x and y run from -1 to 1, y downwards.
struct Spot {
    double x, y;
    double far() const { return std::hypot(x, y); }
    double angle() const { return std::atan2(y, x); }
};
template <class At>
Pixels square(int size, At&& at) {
    // Moves the origin to the middle: u 0.75 becomes x 0.5.
    return painted(size, size, [&](double u, double v) { return at(Spot{u * 2 - 1, v * 2 - 1}); });
}

// --- Signs: how deep a point lies inside them, negative outside --------------------------------------------------
using Sign = double (*)(const Spot&);
double crossSign(const Spot& s) {
    // Folding both axes with abs leaves one quadrant to describe. Each min below is a bar, its
    // half width or half length less the distance from the axis.
    double x = std::abs(s.x), y = std::abs(s.y);
    return std::max(std::min(0.26 - x, 0.8 - y), std::min(0.8 - x, 0.26 - y));
}
double starSign(const Spot& s) { return insideStar(s.x, s.y, 0.9, 0.38); }
double boltSign(const Spot& s) {
    // Three thick strokes, each a half width less the distance to a segment. Their ends overlap,
    // so that the bolt has no gaps.
    return std::max(
        0.17 - farFrom(s.x, s.y, 0.25, -0.8, -0.3, 0.1),
        std::max(0.16 - farFrom(s.x, s.y, -0.3, 0.08, 0.34, 0.02), 0.13 - farFrom(s.x, s.y, 0.32, 0, -0.2, 0.82)));
}
double coinSign(const Spot& s) {
    // A ring of radius 0.72 and half width 0.09, with an upright bar in its middle.
    return std::max(0.09 - std::abs(s.far() - 0.72),
                    std::max(std::min(0.13 - std::abs(s.x), 0.42 - std::abs(s.y)), 0.0 - 1));
}
double roundsSign(const Spot& s) { // three cartridges
    double inside = -1;
    for (double at : {-0.5, 0.0, 0.5}) {
        double x = std::abs(s.x - at);
        // The case runs from y -0.1 to 0.75 and the bullet below from -0.85 to -0.18, which leaves
        // a gap between them.
        inside = std::max(inside, std::min(0.17 - x, std::min(0.75 - s.y, s.y + 0.1)));
        inside = std::max(inside,
                          std::min(0.17 - x * (1 + 0.9 * std::max(0.0, -0.16 - s.y)) - 0.4 * std::max(0.0, -0.45 - s.y),
                                   std::min(-0.18 - s.y, s.y + 0.85)));
    }
    return inside;
}
double aimSign(const Spot& s) {
    // The bars begin 0.3 from the middle, which keeps the centre of the sight open; the last min
    // ends them at radius 0.92.
    double bars = std::max(std::min(0.07 - std::abs(s.x), std::abs(s.y) - 0.3),
                           std::min(0.07 - std::abs(s.y), std::abs(s.x) - 0.3));
    return std::max(0.07 - std::abs(s.far() - 0.58), std::min(bars, 0.92 - s.far()));
}
double snailSign(const Spot& s) { // an hourglass: time runs slowly
    double y = std::abs(s.y);
    // The half width grows with the distance from the neck, and the 0.04 taken off below 0.66
    // makes the glass slimmer. The second min adds the plates at top and bottom.
    return std::max(std::min(0.8 - y, 0.1 + 0.72 * y - std::abs(s.x)) - (y < 0.66 ? 0.04 : 0),
                    std::min(0.84 - y, std::min(y - 0.7, 0.72 - std::abs(s.x))));
}
double heartSign(const Spot& s) {
    // The sign of y is turned here so that up is positive; the two round lobes then lie at 0.28.
    double x = std::abs(s.x), y = -s.y;
    return std::max(0.4 - std::hypot(x - 0.36, y - 0.28),
                    std::min(0.5 + 0.16 * y - x * 0.72 + (y + 0.2) * 0.5, std::min(0.3 - y, y + 0.95)));
}
double arrowsSign(const Spot& s) { // two arrows that point up
    double inside = -1;
    for (double at : {-0.35, 0.25})
        inside = std::max(inside, 0.13 - std::abs(s.y - at - std::abs(s.x) * 0.8 + 0.1) * 0.78);
    return std::min(inside, 0.72 - std::abs(s.x));
}
double gunSign(const Spot& s) {
    double barrel = std::min(0.15 - std::abs(s.y + 0.2), std::min(s.x + 0.85, 0.9 - s.x));
    // The stock and the magazine are thick segments that start close to the barrel, so the three
    // parts join into one outline.
    double stock = 0.15 - farFrom(s.x, s.y, -0.45, -0.1, -0.62, 0.6), box = 0.1 - farFrom(s.x, s.y, 0.1, 0, 0.02, 0.5);
    return std::max({barrel, stock, box});
}
double skullSign(const Spot& s) {
    double x = std::abs(s.x), head = 0.62 - std::hypot(s.x, (s.y + 0.14) * 1.02),
           jaw = std::min(0.34 - x, std::min(0.74 - s.y, s.y));
    // Eyes and nose are negative inside the holes, the reverse of the other shapes, so the min at
    // the end cuts them out of the head.
    double eyes = std::hypot(x - 0.25, s.y + 0.06) - 0.17, nose = farFrom(s.x, s.y, 0, 0.2, 0, 0.28) - 0.05;
    // Repeats a thin upright gap every 0.17 along x, but only below y 0.48, where the teeth are.
    double teeth = std::max(std::abs(std::fmod(x + 0.06, 0.17) - 0.085) - 0.0, 0.48 - s.y) - 0.02;
    double horns = 0.11 - farFrom(x, s.y, 0.42, -0.55, 0.72, -0.92) - 0.1 * rise(0.4, 0.75, x);
    // The horns are joined after the cuts, so that no hole can reach into them.
    return std::max(std::min({std::max(head, jaw), eyes, nose, teeth}), horns);
}
double eagleSign(const Spot& s) { // seen from the front, with spread wings and the head in profile
    constexpr double feathers[][4] = {{0.14, -0.16, 0.2, 0.3},  {0.3, -0.26, 0.4, 0.28},   {0.46, -0.35, 0.6, 0.2},
                                      {0.62, -0.43, 0.8, 0.08}, {0.78, -0.52, 0.98, -0.1}, {0, 0.3, 0, 0.8},
                                      {0.04, 0.3, 0.2, 0.74},   {0.1, -0.2, 0.5, -0.42},   {0.5, -0.42, 0.98, -0.62}};
    // Taking off 0.08 makes the body thicker than the feathers: its half width is 0.165, theirs
    // 0.085.
    double near = farFrom(s.x, s.y, 0, -0.3, 0, 0.3) - 0.08;
    // The abs draws each feather on both sides. The beak below uses plain x and so points to the
    // right only.
    for (const auto& [x1, y1, x2, y2] : feathers) near = std::min(near, farFrom(std::abs(s.x), s.y, x1, y1, x2, y2));
    const double head = 0.17 - std::hypot(s.x, s.y + 0.54), beak = 0.07 - farFrom(s.x, s.y, 0.12, -0.58, 0.27, -0.5);
    return std::max({0.085 - near, head, beak});
}
double smileSign(const Spot& s) {
    // The factor 0.75 on y stretches the eyes to a half height of 0.2 against a half width of
    // 0.15.
    double eyes = 0.15 - std::hypot(std::abs(s.x) - 0.34, (s.y + 0.34) * 0.75);
    // Keeps only the part of the ring below y 0.12, which is the mouth.
    return std::max(eyes, std::min(0.11 - std::abs(s.far() - 0.66), s.y - 0.12));
}
double letterA(const Spot& s) {
    return std::max(
        0.12 - std::min(farFrom(std::abs(s.x), s.y, 0, -0.62, 0.46, 0.62), farFrom(s.x, s.y, -0.3, 0.2, 0.3, 0.2)),
        -1.0);
}
double letterB(const Spot& s) {
    double bow = 1;
    for (double at : {-0.31, 0.31}) {
        // To the right of x 0.08 a bow is a half circle; to the left it goes on as two level
        // strokes back to the stem.
        double round = s.x > 0.08 ? std::abs(std::hypot(s.x - 0.08, s.y - at) - 0.31)
                                  : std::min(farFrom(s.x, s.y, -0.34, at - 0.31, 0.08, at - 0.31),
                                             farFrom(s.x, s.y, -0.34, at + 0.31, 0.08, at + 0.31));
        // Limits each bow to its own half of the letter, with a small overlap where they meet in
        // the middle.
        if (std::abs(s.y - at) < 0.45) bow = std::min(bow, round);
    }
    return 0.12 - std::min(bow, farFrom(s.x, s.y, -0.34, -0.62, -0.34, 0.62));
}
// Dividing the coordinates shrinks the sign: with 0.56 its edge at 1 appears at 0.56. Callers
// multiply the depth by the same factor, so that edge widths stay in units of the picture.
Spot scaled(const Spot& s, double by, double down = 0) { return {s.x / by, (s.y - down) / by}; }

// --- Fire from a muzzle ------------------------------------------------------------------------------------------
/// Seen from the side: the muzzle is at the left, the flame's tip at the right.
Pixels sideFlash(int seed) {
    return painted(256, 128, [seed](double u, double v) {
        double away = std::abs(v * 2 - 1), torn = clouds(u * 5, v * 3, seed + 0.5, 4);
        // Narrows to 0.05 at both ends; this remainder also keeps the division below from dividing
        // by zero.
        double width = 0.75 * std::sqrt(u) * std::pow(1 - u, 0.8) * 1.7 + 0.05;
        double heat =
            std::clamp((width - away + 0.28 * torn * u) / width, 0.0, 1.0) * rise(1, 0.65, u) * rise(0, 0.05, u);
        Ink flame = mix(Ink{1, 0.45, 0.08}, Ink{1, 0.96, 0.72}, rise(0.15, 0.75, heat));
        return flame.faded(rise(0.02, 0.5, heat));
    });
}
/// A muzzle flash seen from the front: a ragged star.
Ink flash(const Spot& s, int rays, int seed) {
    double a = s.angle();
    // The absolute cosine has as many peaks in a full turn as there are rays, and the fifth power
    // makes them narrow.
    double reach = 0.42 + 0.4 * std::pow(std::abs(std::cos(a * rays / 2.0 + seed)), 5) +
                   0.16 * noise(std::cos(a) * 4, std::sin(a) * 4, seed + 0.5);
    double heat = std::clamp((reach - s.far()) / reach, 0.0, 1.0);
    Ink flame = mix(Ink{1, 0.42, 0.06}, Ink{1, 0.97, 0.8}, rise(0.08, 0.6, heat));
    // The second term adds a faint round glow that fills the gaps between the rays near the
    // centre.
    return flame.faded(std::min(1.0, rise(0, 0.4, heat) + 0.35 * std::pow(std::max(0.0, 1 - s.far()), 2)));
}

// --- Marks on walls and floors -----------------------------------------------------------------------------------
/// A small black hole. Its chipped rim is translucent, so that the wall's colour shows through.
Ink bulletHole(const Spot& s) {
    // The direction as a point on the unit circle, which gives the rims below an uneven outline
    // that closes without a seam.
    const double x = std::cos(s.angle()), y = std::sin(s.angle());
    const double hole = s.far() + 0.05 * noise(x * 1.5, y * 1.5, 4.5),
                 crater = s.far() + 0.09 * noise(x * 2, y * 2, 8.5);
    const Ink soot = Ink::of(0x0C0B0A).faded(0.3 * rise(0.6, 0.15, crater));
    const Ink chipped = Ink::of(0xE4DCD0).faded(0.4 * rise(0.32, 0.26, crater) * (0.7 + noise(s.x * 7, s.y * 7, 2.5)));
    // The order matters: the soot lies lowest, then the chipped rim, and the dark hole covers
    // both.
    return lay(lay(soot, chipped), Ink::of(0x0C0B0A).faded(rise(0.19, 0.1, hole)));
}
Ink knifeCut(const Spot& s) {
    // The distance is measured from a wavy line, so the cut is not straight.
    double away = std::abs(s.y + 0.1 * std::sin(s.x * 4) + 0.06 * noise(s.x * 6, 2)),
           width = 0.12 * std::max(0.0, 1 - s.x * s.x);
    Ink scar = mix(Ink::of(0x15120F), Ink::of(0xC9C0B4), rise(width * 0.5, width * 1.1, away));
    return scar.faded(rise(width * 1.7 + 0.01, width * 0.8, away));
}
Ink scorched(const Spot& s, const Ink& soot, const Ink& rim) {
    double rays =
        0.2 * noise(std::cos(s.angle()) * 6, std::sin(s.angle()) * 6, 1.5) + 0.16 * clouds(s.x * 4, s.y * 4, 3.5);
    double far = s.far() + rays;
    // The last factor uses the distance without noise, so the mark is gone at radius 1 however far
    // its rays reach.
    return mix(soot, rim, rise(0.2, 0.75, far)).faded(0.93 * rise(0.92, 0.2, far) * rise(1, 0.9, s.far()));
}
/// A splash in light grey, which the game tints.
Ink stain(const Spot& s, int seed) {
    double inside = 0.4 - s.far() + 0.34 * noise(std::cos(s.angle()) * 2.4, std::sin(s.angle()) * 2.4, seed + 0.5) +
                    0.1 * noise(s.x * 5, s.y * 5, seed);
    // Joins separate drops to the main splash. The factor 1.1 - far makes them smaller the farther
    // out they land: the upper limit of size falls from about 0.066 at 0.45 to 0.034 at 0.9.
    for (int drop = 0; drop < 16; ++drop) {
        double a = chance(drop, seed) * TURN, far = 0.45 + 0.45 * chance(drop, seed, 1),
               size = 0.02 + 0.07 * chance(drop, seed, 2) * (1.1 - far);
        inside = std::max(inside, size + 0.03 - std::hypot(s.x - far * std::cos(a), s.y - far * std::sin(a)));
    }
    double light = 0.78 + 0.22 * rise(0.02, 0.2, inside) - 0.12 * noise(s.x * 4, s.y * 4, seed + 7);
    return Ink{light, light, light}.faded(0.95 * rise(0, 0.05, inside));
}

// --- Light -------------------------------------------------------------------------------------------------------
Ink haloLight(const Spot& s) {
    // Combines a soft ring at radius 0.7 with a glow that is strongest in the middle.
    double ring = line(s.far() - 0.7, 0.04, 0.16), heart = std::pow(std::max(0.0, 1 - s.far()), 2.2);
    return mix(Ink{1, 0.12, 0.05}, Ink{1, 0.85, 0.7}, heart).faded(std::min(1.0, ring * 0.8 + heart));
}
Ink shockWave(const Spot& s) {
    double torn = 0.1 * clouds(s.x * 4, s.y * 4, 6.5), far = s.far() + torn;
    // The inner side fades in from 0.35 to 0.8 and the outer side ends from 0.85 to 0.97, which
    // gives the wave a soft inside and a sharp front.
    double ring = rise(0.35, 0.8, far) * rise(0.97, 0.85, far);
    return mix(Ink{1, 0.4, 0.08}, Ink{1, 0.95, 0.75}, rise(0.7, 0.9, far)).faded(ring * rise(1, 0.93, s.far()));
}
/// A beam of light along u, which fades out in the first and last eighth.
Pixels beam(const Ink& edge, double core, double streaks) {
    return painted(256, 64, [&](double u, double v) {
        double away = std::abs(v * 2 - 1), ends = rise(0, 0.125, u) * rise(1, 0.875, u);
        double light = std::pow(1 - away, 1.7), middle = disc(away, core, core + 0.08);
        // Maps the part between the faded ends to 0 to 1, so that it holds two whole waves. With
        // streaks 0 the factor stays 1 and the beam is even.
        double wave = 1 + streaks * std::sin((u - 0.125) / 0.75 * TURN * 2 + away * 3);
        return mix(edge, white, middle).faded(std::clamp((light * wave + middle) * ends, 0.0, 1.0));
    });
}
Pixels tracer() { // a streak with its head at the lower end
    return painted(32, 256, [](double u, double v) {
        // The light grows towards the head at v 1, and the last factor ends it softly over the
        // final 4 percent.
        double away = std::abs(u * 2 - 1), light = disc(away, 0.12, 0.8) * std::pow(v, 1.6) * rise(1, 0.96, v);
        return mix(Ink{1, 0.62, 0.16}, Ink{1, 1, 0.86}, light).faded(std::min(1.0, light * 1.3));
    });
}
Pixels rainbow() {
    return painted(64, 64, [](double u, double v) {
        constexpr uint32_t bands[] = {0xF2453D, 0xF78B2A, 0xF9D834, 0x4CC35B, 0x3A9BE8, 0x8A55D8};
        double at = v * 6;
        // The cap keeps the index valid at v 1. The next band is capped as well, so the last
        // colour blends into itself.
        int band = std::min(static_cast<int>(at), 5);
        Ink next = Ink::of(bands[std::min(band + 1, 5)]);
        // A band keeps its pure colour for 85 percent of its height and then passes over into the
        // next one.
        return mix(Ink::of(bands[band]), next, rise(0.85, 1, at - band)) * (1 + 0.08 * std::sin(u * TURN));
    });
}
/// An animation of 4 x 4 frames.
Pixels skillFrames() {
    return painted(256, 256, [](double u, double v) {
        // Numbers the cells row by row: u 0.3 and v 0.6 lie in column 1 of row 2, which is frame
        // 9.
        int frame = static_cast<int>(v * 4) * 4 + static_cast<int>(u * 4);
        Spot s{std::fmod(u * 4, 1) * 2 - 1, std::fmod(v * 4, 1) * 2 - 1};
        // The arms make one full turn over 16 frames. The added 0.1 keeps the logarithm finite in
        // the middle of a cell.
        double t = frame / 16.0, swirl = s.angle() + t * TURN + std::log(s.far() + 0.1) * 2.5;
        // Multiplying by 3 gives three arms, and as a whole number it hides the jump of the angle
        // by a full turn.
        double arms = 0.5 + 0.5 * std::sin(swirl * 3), ring = line(s.far() - 0.66, 0.06, 0.26);
        double lick = 0.5 + 0.6 * clouds(s.x * 2.5, (s.y + t * 2) * 2.5, t + 2.5, 3);
        Ink light = mix(Ink{0.75, 0.08, 0.25}, Ink{1, 0.75, 0.35}, arms * lick);
        return light.faded(std::clamp(ring * (0.35 + 0.5 * arms + 0.4 * lick), 0.0, 1.0));
    });
}

// --- Boxes and signs ---------------------------------------------------------------------------------------------
/// One side of a supply box, with a sign on it.
Pixels caseSide(uint32_t rgb, Sign sign, uint32_t mark) {
    Ink base = Ink::of(rgb);
    return square(256, [&](const Spot& s) {
        // The distance to the nearest side, 0 at the border and 1 in the middle.
        double edge = 1 - std::max(std::abs(s.x), std::abs(s.y));
        double light = 0.92 - 0.16 * s.y + 0.07 * clouds(s.x * 3, s.y * 3, 8.5, 4);
        Ink side = base * light;
        // Lightens the frame within about 0.16 of the border, strongly at the top left and weakly
        // at the bottom right, as if light fell from the top left.
        side = mix(side, base * 1.3, rise(0.17, 0.15, edge) * (s.x + s.y < 0 ? 0.8 : 0.15));
        side = mix(side, base * 0.45, line(edge - 0.17, 0.012, 0.03));
        // Puts a bolt in each of the four corners, lighter at its top than at its bottom.
        for (double x : {-0.84, 0.84})
            for (double y : {-0.84, 0.84})
                side = mix(side, Ink::of(0x9AA0A4) * (1.1 - (s.y - y) * 5),
                           disc(std::hypot(s.x - x, s.y - y), 0.06, 0.015));
        double inside = sign(scaled(s, 0.56)) * 0.56;
        // A darker surround, wider than the sign, goes on first so that the mark stands out from
        // the side.
        side = mix(side, base * 0.4, 0.6 * rise(-0.05, 0.02, inside));
        return mix(side, Ink::of(mark) * (1 - 0.15 * s.y), rise(-0.008, 0.012, inside));
    });
}
/// A sign that floats over a place in the battle.
Pixels floatingSign(uint32_t rgb, Sign sign) {
    Ink base = Ink::of(rgb);
    return square(128, [&](const Spot& s) {
        double far = s.far();
        Ink plate = mix(base * (0.8 - 0.25 * s.y), white, line(far - 0.86, 0.06, 0.03));
        plate = mix(plate, white, rise(-0.01, 0.02, sign(scaled(s, 0.6)) * 0.6));
        // Makes the picture transparent outside the disc, whose white border lies just within this
        // edge.
        return plate.faded(disc(far, 0.9, 0.03) * 0.95);
    });
}
Pixels siteMark(uint32_t rgb, Sign letter) {
    Ink base = Ink::of(rgb);
    return square(256, [&](const Spot& s) {
        // A disc above the middle and a wedge below it join into the outline of a map pin.
        double plate = 0.62 - std::hypot(s.x, s.y + 0.24),
               tip = std::min(0.45 - s.y * 0.5 - std::abs(s.x) * 1.1, std::min(s.y - 0.1, 0.92 - s.y));
        double inside = std::max(plate, tip);
        // Depths up to about 0.05 stay white, which gives a border of even width around the joined
        // outline.
        Ink sheet = mix(white, base * (0.95 - 0.3 * s.y), rise(0.045, 0.065, inside));
        // The shift of -0.24 is the one used for the disc, so the letter sits in its middle.
        sheet = mix(sheet, white, rise(-0.008, 0.012, letter(scaled(s, 0.52, -0.24)) * 0.52));
        return sheet.faded(0.9 * rise(0, 0.015, inside));
    });
}
Pixels plate(int height, const Ink& top, const Ink& bottom, bool isFilled) {
    return painted(128, height, [&](double u, double v) {
        // Measures in pixels, so that the border is equally wide on all sides although the plate
        // is not square.
        double edge = std::min(std::min(u, 1 - u) * 128, std::min(v, 1 - v) * height);
        Ink body = mix(top, bottom, v);
        // The filled kind gets a highlight a quarter of the way down and no frame; the other kind
        // has a light frame around a translucent body.
        if (isFilled) return mix(body, white, 0.35 * line(v - 0.25, 0.1, 0.1)).faded(rise(0, 1.5, edge));
        return mix(Ink::of(0xC8D0D6), body.faded(0.75), rise(1.5, 2.5, edge)).faded(rise(0, 1, edge));
    });
}
Ink shell(double u, double v, const Ink& base, uint32_t band) {
    // The sine makes the middle brightest, as on a cylinder seen from the side, and the disc adds
    // a narrow gleam at u 0.32.
    double round = 0.55 + 0.6 * std::sin(u * std::numbers::pi) + 0.3 * disc(std::abs(u - 0.32), 0.03, 0.1);
    double worn = 1 + 0.1 * clouds(u * 8, v * 8, 3.5, 4, 8);
    Ink metal = mix(base, Ink::of(band), rise(0.012, 0, std::abs(v - 0.3) - 0.05));
    return metal * (round * worn);
}
Ink guide(const Spot& s) { // the arrow that leads through the training
    // As x goes from -1 to 1 the sine runs through six periods, which gives six stripes.
    double stripes = 0.5 + 0.5 * std::sin((s.x + 1) * 6 * std::numbers::pi);
    return mix(Ink::of(0x2FBF5B), Ink::of(0xC8FF8A), 0.35 * stripes + 0.3 * (0.5 - 0.5 * s.y));
}

using Maker = std::function<Pixels()>;
// Holds functions and not finished pictures, so building the table paints nothing and a lookup
// runs a single maker.
std::map<std::string_view, Maker> makers() {
    return {
        {"buqiangtexiao", [] { return square(128, [](const Spot& s) { return flash(s, 4, 1); }); }},
        {"buqiangtexiao1", [] { return sideFlash(1); }},
        {"buqiangtexiao2", [] { return sideFlash(5); }},
        {"buqiangtexiao3", [] { return square(128, [](const Spot& s) { return flash(s, 6, 2); }); }},
        {"buqiangtexiao1_fp", [] { return square(256, [](const Spot& s) { return flash(s, 5, 3); }); }},
        {"gunlight", tracer},
        {"grenade",
         [] { return painted(128, 128, [](double u, double v) { return shell(u, v, Ink::of(0x5C6B3A), 0xE3B93A); }); }},
        {"dankeng", [] { return square(128, bulletHole); }},
        {"daokeng", [] { return square(256, knifeCut); }},
        {"supplybox", [] { return caseSide(0x6F7B45, starSign, 0xF2D36B); }},
        {"wuqixiang", [] { return caseSide(0x4F6670, gunSign, 0xE8EEF2); }},
        {"danyaoxiang", [] { return caseSide(0x66643C, roundsSign, 0xE9C75A); }},
        {"ammo", [] { return caseSide(0x8A6F2E, roundsSign, 0xFFE9A0); }},
        {"slow", [] { return caseSide(0x5B4A86, snailSign, 0xE0D2FF); }},
        {"boost", [] { return caseSide(0x2E7FA8, boltSign, 0xFFF08A); }},
        {"gold", [] { return caseSide(0xC08A1E, coinSign, 0xFFF2B0); }},
        {"shoot", [] { return caseSide(0xA8402E, aimSign, 0xFFE6DC); }},
        {"hp", [] { return caseSide(0x2F8C4C, heartSign, 0xFFE0E0); }},
        {"yiliaobao", [] { return caseSide(0xE6E8E4, crossSign, 0xD7262B); }},
        {"bullet",
         [] { return painted(64, 64, [](double u, double v) { return shell(u, v, Ink::of(0xC99A3E), 0x9E5A2B); }); }},
        {"arrow", [] { return square(64, guide); }},
        {"evilOnAbilityAtlas", skillFrames},
        {"laser", [] { return beam({0.15, 0.75, 1}, 0.14, 0.12); }},
        {"beam", [] { return beam({1, 1, 1}, 0.05, 0.06); }},
        {"particleEffect", [] { return particlePicture(false); }},
        {"particleEffectOp", [] { return particlePicture(true); }},
        {"charred",
         [] { return square(256, [](const Spot& s) { return scorched(s, Ink::of(0x0B0A09), Ink::of(0x2B241E)); }); }},
        {"xmasCharred",
         [] { return square(256, [](const Spot& s) { return scorched(s, Ink::of(0xF4FAFF), Ink::of(0x9FC4DE)); }); }},
        {"c4halo", [] { return square(128, haloLight); }},
        {"c4Explosition", [] { return square(256, shockWave); }},
        {"grenadeRibbon",
         [] {
             // The sine is 0 at both edges of the ribbon and 1 in the middle, so the ribbon fades
             // out across its width.
             return painted(64, 32, [](double, double v) {
                 return Ink{1, 1, 1}.faded(std::pow(std::sin(v * std::numbers::pi), 1.5));
             });
         }},
        {"grenadeRainbowRibbon", rainbow},
        {"nameplateBg", [] { return plate(32, Ink::of(0x2A3036), Ink::of(0x12161A), false); }},
        {"nameplateBlood", [] { return plate(20, Ink::of(0xFF6A5A), Ink::of(0xB51E1A), true); }},
        {"hpSupply", [] { return floatingSign(0x2F9E55, crossSign); }},
        {"levelSupply", [] { return floatingSign(0x2F7FC4, arrowsSign); }},
        {"weaponSupply", [] { return floatingSign(0xC8862B, roundsSign); }},
        {"jiguang", [] { return beam({1, 0.08, 0.05}, 0.1, 0); }},
        {"c4a", [] { return siteMark(0xD8452F, letterA); }},
        {"c4b", [] { return siteMark(0xD8452F, letterB); }},
        {"evil_mother", [] { return floatingSign(0x8E1F2C, skullSign); }},
        {"liudan",
         [] { return painted(64, 128, [](double u, double v) { return shell(u, v, Ink::of(0x56604A), 0xD8A52C); }); }},
    };
}

} // namespace

Pixels effectPicture(std::string_view name) {
    // Takes exactly one character after "blood" as the seed: blood3 gives seed 3. Longer names go
    // to the table, and a name that is not found there gives an empty Pixels.
    if (name.starts_with("blood") && name.size() == 6)
        return square(128, [seed = name.back() - '0'](const Spot& s) { return stain(s, seed); });
    const auto all = makers();
    auto found = all.find(name);
    return found == all.end() ? Pixels{} : found->second();
}

Pixels paintPicture(std::string_view name) {
    struct Motif {
        Sign sign;
        uint32_t outer, inner;
    };
    constexpr Motif motifs[] = {{starSign, 0x8F1F2A, 0xFFD166}, // the last digit of the spray's name picks one
                                {eagleSign, 0x234F9E, 0xF4F0E6},
                                {smileSign, 0x1E1E22, 0xFFE14A},
                                {heartSign, 0x3A1A3F, 0xFF5C7A},
                                {aimSign, 0x163B2E, 0x7DF0B2}};
    int number = name.empty() ? 0 : name.back() - '0';
    // A character below '0' would give a negative number, so it is raised to 0 before the cast.
    // The remainder wraps around the five motifs: 7 gives motif 2, the smile.
    const Motif& motif = motifs[static_cast<size_t>(std::max(0, number)) % std::size(motifs)];
    return square(256, [&](const Spot& s) {
        // The number also seeds the noise, so names ending in 2 and 7 share a motif but have
        // different ragged edges.
        double spray = 0.05 * clouds(s.x * 6, s.y * 6, number + 0.5, 4), far = s.far() + spray;
        // Adding part of the same noise to the depth makes the outline of the sign as uneven as
        // sprayed paint.
        double inside = motif.sign(scaled(s, 0.62)) * 0.62 + spray * 0.4;
        // Drips of paint.
        double run = 0;
        // Three drips start between y 0.4 and 0.5. Those farther from the middle end higher, at
        // about 0.83 for x -0.42.
        for (double x : {-0.42, -0.1, 0.33})
            run = std::max(run, disc(std::abs(s.x - x), 0.016, 0.014) *
                                    rise(0.96 - std::abs(x) * 0.3, 0.9 - std::abs(x) * 0.3, s.y) * rise(0.4, 0.5, s.y));
        // Keeps only the peaks of a fine noise, which leaves scattered specks that thin out
        // towards radius 0.98.
        double dots = rise(0.6, 0.75, noise(s.x * 40, s.y * 40, 3)) * rise(0.98, 0.82, s.far());
        Ink ground = Ink::of(motif.outer) * (1.1 - 0.3 * s.y);
        Ink ring = mix(ground, Ink::of(motif.inner), line(far - 0.72, 0.035, 0.025));
        Ink paint = mix(ring, Ink::of(motif.inner) * (1.05 - 0.15 * s.y), rise(-0.01, 0.02, inside));
        // The drips and specks change only the opacity; taking the largest value lets them show
        // outside the disc in the colour already worked out for that point.
        return paint.faded(std::max({0.96 * rise(0.86, 0.78, far), 0.9 * run, 0.5 * dots}));
    });
}
