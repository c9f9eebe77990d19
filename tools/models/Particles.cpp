/*
 * Paints the sheet of particle pictures, as colours or as opacity in shades of grey.
 * `particlePicture` assigns painters to cells; `Sheet` runs a painter for each pixel of a cell,
 * hands it a `Spot` and gets back an `Ink`. Painters don't know the size of the picture or which
 * of the two is being made, so the same cell numbers yield colours and opacity that match,
 * although the two pictures differ in size. Moving particles read their frame from the `Spot`.
 */
#include "tools/models/Particles.h"

#include "tools/models/Painting.h"

namespace {

constexpr double TURN = 2 * std::numbers::pi;

/// A point in one frame of a particle's animation: x and y run from -1 to 1, y downwards.
struct Spot {
    double x, y;
    int frame, frames;
    double far() const { return std::hypot(x, y); }
    double angle() const { return std::atan2(y, x); }
    double time() const { return double(frame) / frames; }
    /// Noise that changes from frame to frame and loops after the last one.
    double churn(double fine, int layers = 4, double depth = 0) const {
        // One trip round a circle of radius 0.45 in the noise, so the step from the last frame to
        // the first is as small as the others. `depth` picks another slice, for a second noise
        // that doesn't follow the first.
        double a = time() * TURN;
        return clouds(x * fine + 0.45 * std::cos(a), y * fine + 0.45 * std::sin(a), 5.5 + depth, layers);
    }
};

// --- Smoke -------------------------------------------------------------------------------------------------------
/// A puff of smoke, opaque up to the share `solid` of its radius.
Ink puff(const Spot& s, double thick, double solid = 0.25) {
    double body = s.churn(1.7), edge = s.far() + 0.34 * s.churn(1.3, 3, 9);
    // `rise` falls here, since its first limit is the larger: full where the ragged `edge` is
    // below `solid`, gone at 0.96. The factor with `s.far()` clears the rim however far the noise
    // pushes outwards, so the square cell never cuts off the puff. With `thick` at 1.7 the last
    // factor is 1 even where `body` is -0.9.
    double alpha = rise(0.96, solid, edge) * rise(1, 0.9, s.far()) * std::clamp(thick + 0.75 * body, 0.0, 1.0);
    double light = 0.82 + 0.3 * body - 0.16 * s.y;
    return Ink{light, light, light}.faded(alpha);
}
Ink smoke(const Spot& s) { return puff(s, 0.8); }
Ink cloud(const Spot& s) { return puff(s, 1.7, 0.6); }

// --- Fire --------------------------------------------------------------------------------------------------------
Ink glowing(double heat) { // black, red, yellow, white with rising heat
    // Red fills up first, then green, then blue: heat 0.4 gives about 0.96, 0.41 and 0, an orange.
    return {std::min(1.0, heat * 2.4), std::clamp(heat * 1.9 - 0.35, 0.0, 1.0),
            std::clamp(heat * 2.2 - 1.15, 0.0, 1.0)};
}
double flames(const Spot& s) {
    double lick = clouds(s.x * 1.6, s.y * 1.2 + s.time() * 2, 7.5 + s.time(), 4);
    double round = s.far() * 0.95 + 0.42 * lick + 0.12 * s.y;
    return rise(0.98, 0.1, round) * rise(1, 0.86, s.far());
}
Ink fire(const Spot& s) {
    double heat = flames(s);
    return glowing(heat * 0.95).faded(0.75 * rise(0.02, 0.8, heat));
}
/// An exploding ball of fire: bright at first, then torn.
double burst(const Spot& s) {
    double t = s.time(), size = 0.42 + 0.5 * std::sqrt(t);
    double torn = clouds(s.x * 2.3 / (0.6 + t), s.y * 2.3 / (0.6 + t), 3.5 + t, 5);
    double rays = 0.12 * std::sin(s.angle() * 11 + 5 * noise(s.angle() * 2, 1)) * (1 - t);
    // Depth as a share of `size`: before noise and rays it is 1 in the middle and 0 at the ball's
    // edge. The noise weighs more with time, the rays less.
    double inside = (size - s.far() + 0.34 * torn * (0.5 + t) + rays) / size;
    return std::clamp(inside * 1.5, 0.0, 1.0) * rise(1, 0.88, s.far()) * (1 - 0.25 * t);
}
Ink blast(const Spot& s) {
    double heat = burst(s);
    return glowing(heat * (1.1 - 0.35 * s.time())).faded(rise(0, 0.75, heat));
}
/// Fire in another colour, with a bright core.
Ink tinted(double heat, const Ink& colour) {
    Ink tint = mix(colour * 0.75, Ink{1, 1, 1}, rise(0.5, 1.2, heat));
    return tint.faded(rise(0, 0.75, heat));
}

// --- Light -------------------------------------------------------------------------------------------------------
Ink glow(const Spot& s) {
    // In the corners `far` exceeds 1. Without the max, pow would get a negative base with a
    // fractional exponent and return NaN.
    double light = std::pow(std::max(0.0, 1 - s.far()), 1.8);
    return Ink{1, 0.9, 0.72}.faded(light);
}
Ink ball(const Spot& s) {
    double light = std::pow(std::max(0.0, 1 - s.far()), 1.3) + disc(s.far(), 0.3, 0.25);
    return Ink{1, 1, 1}.faded(std::min(1.0, light));
}
Ink spark(const Spot& s) {
    double light = disc(s.far(), 0.02, 0.1) + 0.5 * std::pow(std::max(0.0, 1 - s.far()), 5);
    return mix(Ink{1, 0.75, 0.35}, Ink{1, 1, 0.95}, disc(s.far(), 0.1, 0.35)).faded(std::min(1.0, light));
}
/// Four rays with a soft glow between them.
Ink star(const Spot& s) {
    // A ray narrows towards its tip, because the distance from its axis is scaled up along it: it
    // ends 0.28 from the axis at the centre, but 0.085 halfway out. The last factor fades it to 0
    // at the cell's edge.
    double cross = std::max(disc(std::abs(s.x) * (3 + 14 * std::abs(s.y)), 0.1, 0.75) * (1 - std::abs(s.y)),
                            disc(std::abs(s.y) * (3 + 14 * std::abs(s.x)), 0.1, 0.75) * (1 - std::abs(s.x)));
    double light = std::min(1.0, cross + 0.8 * std::pow(std::max(0.0, 1 - s.far()), 3));
    return mix(Ink{1, 0.86, 0.4}, Ink{1, 1, 1}, light).faded(light);
}
Ink flake(const Spot& s) {
    // Folds the circle into mirrored twelfths, so the one arm drawn below appears six times. 4 *
    // TURN keeps fmod's argument positive, as a negative one would give a negative remainder.
    double sector = std::abs(std::fmod(s.angle() + 4 * TURN, TURN / 6) - TURN / 12);
    double along = s.far() * std::cos(TURN / 12 - sector), across = s.far() * std::sin(TURN / 12 - sector);
    double arm = line(across, 0.08, 0.05) * rise(0.86, 0.76, along);
    // Twigs leave the arm at 45 degrees, where `along - at` equals `across`, and end about 0.3 to
    // the side.
    for (double at : {0.4, 0.6}) arm = std::max(arm, line(along - at - across, 0.07, 0.05) * rise(0.3, 0.22, across));
    return Ink{0.86, 0.95, 1}.faded(arm);
}

// --- Things ------------------------------------------------------------------------------------------------------
Ink cross(const Spot& s) {
    double x = std::abs(s.x), y = std::abs(s.y);
    auto shape = [x, y](double wide, double high) {
        double soft = 0.05;
        return std::max(rise(wide + soft, wide, x) * rise(high + soft, high, y),
                        rise(high + soft, high, x) * rise(wide + soft, wide, y));
    };
    Ink red = mix(Ink{1, 0.25, 0.2}, Ink{0.8, 0.04, 0.05}, 0.5 + 0.5 * s.y);
    return mix(Ink{1, 0.9, 0.88}, red, shape(0.2, 0.68)).faded(shape(0.28, 0.76));
}
/// A splinter with five uneven sides.
Ink shard(const Spot& s, int seed, const Ink& colour) {
    double inside = 1;
    for (int side = 0; side < 5; ++side) {
        // A side turns by less than half a step, so neighbours are 36 to 108 degrees apart. As
        // that is under 180 degrees, the five sides always close to a shape.
        double a = (side + 0.5 * chance(side, seed)) * TURN / 5;
        double reach = 0.42 + 0.25 * chance(side, seed, 2);
        inside = std::min(inside, reach - (s.x * std::cos(a) + s.y * std::sin(a)));
    }
    double light = 0.8 + 0.5 * (s.x * -0.5 - s.y * 0.6) + 0.2 * noise(s.x * 4, s.y * 4, seed);
    return (colour * light).faded(rise(0, 0.07, inside));
}
/// Three small chips in one cell, because a single one that filled it would look like a slab.
Ink fragment(const Spot& s) {
    constexpr struct {
        double x, y, size;
    } chips[] = {{-0.3, 0.2, 0.4}, {0.45, -0.4, 0.28}, {0.4, 0.5, 0.18}};
    // Starts transparent, yet in the chips' colour, because `lay` keeps the ground's colour where
    // both are clear and the colour picture shows it. The spots for `shard` leave out frame and
    // frames, which become 0, so `shard` must not ask for `time()`.
    Ink all{1, 0.97, 0.92, 0};
    for (int seed = 4; const auto& chip : chips)
        all = lay(all, shard({(s.x - chip.x) / chip.size, (s.y - chip.y) / chip.size}, seed++, {1, 0.97, 0.92}));
    return all;
}
Ink piece(const Spot& s) { return shard(s, 8, {0.95, 0.95, 0.95}); }
Ink dust(const Spot& s) { return puff(s, 0.9); }
Ink drop(const Spot& s) {
    double far = std::hypot(s.x, s.y);
    Ink liquid = mix(Ink{0.32, 0.13, 0.05}, Ink{0.72, 0.42, 0.2}, rise(0.7, 0, far));
    return mix(liquid, Ink{1, 1, 1}, disc(std::hypot(s.x + 0.25, s.y + 0.3), 0.08, 0.16)).faded(disc(far, 0.62, 0.12));
}
Ink dumpling(const Spot& s) {
    double y = s.y + 0.25, inside = 0.8 - std::hypot(s.x, y * 1.15);
    bool isFolded = y < 0.12 + 0.05 * std::cos(s.x * 22);
    Ink dough = Ink{1, 0.95, 0.84} * (0.95 - 0.28 * s.y + 0.06 * std::cos(s.x * 22) * (isFolded ? 1 : 0));
    return dough.faded(rise(0, 0.06, inside) * rise(-0.32, -0.24, y));
}
Ink football(const Spot& s) {
    // `z` is the height of the ball's surface, for a radius of about 0.894, the root of 0.8. The
    // disc below reaches a little further, where max keeps the root real.
    double far = s.far(), z = std::sqrt(std::max(0.0, 0.8 - far * far));
    double dark = 0;
    // The football's twelve dark patches are centred on the corners of an icosahedron.
    constexpr double g = 0.5257, h = 0.8507;
    constexpr double patches[12][3] = {{0, g, h},  {0, -g, h},  {0, g, -h}, {0, -g, -h}, {g, h, 0},  {-g, h, 0},
                                       {g, -h, 0}, {-g, -h, 0}, {h, 0, g},  {-h, 0, g},  {h, 0, -g}, {-h, 0, -g}};
    // The product divided by the radius is the cosine of the angle to a patch's centre: dark up to
    // about 22 degrees, white from 26.
    for (auto& p : patches) dark = std::max(dark, rise(0.9, 0.925, (s.x * p[0] + s.y * p[1] + z * p[2]) / 0.894));
    double light = 0.55 + 0.55 * (z * 0.8 - s.x * 0.35 - s.y * 0.4);
    return (mix(Ink{1, 1, 1}, Ink{0.1, 0.1, 0.12}, dark) * light).faded(disc(far, 0.86, 0.05));
}
Ink patch(const Spot& s, bool isDark) {
    double corners = 1;
    for (int side = 0; side < 5; ++side)
        corners =
            std::min(corners, 0.66 - (s.x * std::cos(side * TURN / 5 + 0.3) + s.y * std::sin(side * TURN / 5 + 0.3)));
    Ink leather = isDark ? Ink{0.16, 0.16, 0.18} : Ink{0.96, 0.96, 0.94};
    return (leather * (0.9 - 0.3 * s.y)).faded(rise(0, 0.07, corners));
}
Ink moon(const Spot& s) {
    double shadow = std::hypot(s.x - 0.34, s.y + 0.12);
    double alpha = disc(s.far(), 0.74, 0.05) * rise(0.6, 0.7, shadow);
    return (Ink{1, 0.95, 0.7} * (1 + 0.12 * clouds(s.x * 3, s.y * 3, 2.5)))
        .faded(std::max(alpha, 0.35 * std::pow(std::max(0.0, 1 - s.far()), 2)));
}
Ink halo(const Spot& s) {
    double ring = line(s.far() - 0.72, 0.06, 0.12), shine = 0.45 * rise(0.72, 0.2, s.far());
    return Ink{1, 0.93, 0.66}.faded(std::min(1.0, ring + shine + 0.3 * disc(s.far(), 0.5, 0.02)));
}

// --- Electric ----------------------------------------------------------------------------------------------------
Ink bolt(double away, double width) {
    double core = disc(std::abs(away), width, width * 2), shine = 0.5 * rise(0.34, 0, std::abs(away));
    return mix(Ink{0.45, 0.6, 1}, Ink{1, 1, 1}, core).faded(std::min(1.0, core + shine));
}
double jagged(double along, double seed) {
    return 0.34 * noise(along * 2.3, seed * 3.1) + 0.16 * noise(along * 6, seed * 5.3) + 0.07 * noise(along * 14, seed);
}
Ink arc(const Spot& s) { // lightning across the whole cell
    // The seeds contain the frame number, so the lightning jumps to a new course with each frame
    // instead of flowing.
    double one = s.y - 1.6 * jagged(s.x + 3, s.frame + 1), other = s.y + 0.2 - 2 * jagged(s.x + 9, s.frame + 21);
    Ink main = bolt(one, 0.035), branch = bolt(other, 0.015);
    return lay(branch.faded(0.7), main).faded(rise(1, 0.7, std::abs(s.x)) * rise(1, 0.8, std::abs(s.y)));
}
Ink upright(const Spot& s) { // a bolt that rises from the middle of the lower edge
    // The sway is multiplied by 0 at the lower edge and by 1 at the upper, which pins the foot to
    // the middle.
    return bolt(s.x - 1.5 * jagged(s.y + 2, 4) * (1 - s.y) * 0.5, 0.05).faded(rise(-1, -0.6, s.y));
}
Ink whirl(const Spot& s) {
    // Three arms, a whole number, so that the sine matches where atan2 jumps from pi to -pi. The
    // logarithm winds them into spirals; 0.05 keeps it finite at the centre.
    double arms = 0.5 + 0.5 * std::sin(s.angle() * 3 + std::log(s.far() + 0.05) * 7);
    return mix(Ink{0.45, 0.2, 0.9}, Ink{0.95, 0.85, 1}, arms).faded(arms * rise(1, 0.5, s.far()));
}
Ink hole(const Spot& s) {
    double arms = 0.5 + 0.5 * std::sin(s.angle() * 4 + std::log(s.far() + 0.05) * 9);
    Ink rim = mix(Ink{0.2, 0.06, 0.4}, Ink{0.8, 0.65, 1}, arms * rise(0.2, 0.6, s.far()));
    return mix(rim, Ink{0.01, 0, 0.03}, rise(0.5, 0.3, s.far())).faded(rise(0.98, 0.5, s.far() + 0.12 * arms));
}

// --- Larger particles --------------------------------------------------------------------------------------------
Ink splash(const Spot& s) {
    double t = s.time(), reach = 0.3 + 0.6 * std::sqrt(t);
    // Cosine and sine lead round a circle in the noise, so the arms have no seam where the angle
    // jumps.
    double arms = 0.5 + 0.5 * noise(std::cos(s.angle()) * 3.5, std::sin(s.angle()) * 3.5, 2.5);
    double inside = reach * (0.45 + 0.75 * arms) - s.far() + 0.12 * clouds(s.x * 4, s.y * 4, t + 1.5);
    double wet = rise(0, 0.12, inside) * rise(1, 0.9, s.far()) * (1 - 0.45 * t);
    return mix(Ink{0.2, 0.55, 0.05}, Ink{0.8, 1, 0.35}, rise(0.02, 0.4, inside)).faded(wet);
}
Ink snake(const Spot& s) {
    double path = 0.42 * std::sin(s.y * 4.4), width = 0.15 * rise(1, 0.2, s.y) + 0.03;
    double inside = width - std::abs(s.x - path), scales = std::sin(s.y * 60) * std::sin((s.x - path) * 60);
    // Head and eye repeat the 0.42 and 4.4 of `path` to sit on the body, so a change there must be
    // made here too.
    double head = 0.17 - std::hypot(s.x - 0.42 * std::sin(-0.74 * 4.4), (s.y + 0.74) * 0.8);
    double eye = disc(std::hypot(s.x - 0.42 * std::sin(-0.74 * 4.4) + 0.06, s.y + 0.78), 0.025, 0.02);
    Ink skin = Ink{0.82, 0.86, 0.92} * (0.75 + 1.6 * std::max(inside, head) + 0.12 * scales);
    return mix(skin, Ink{0.7, 0.05, 0.05}, eye)
        .faded(std::max(rise(0, 0.03, inside) * rise(0.95, 0.85, std::abs(s.y)), rise(0, 0.03, head)));
}
/// The glow around a box: rising light with sparks.
Ink aura(const Spot& s, const Ink& colour) {
    double columns = 0.5 + 0.5 * noise(s.x * 5, (s.y + s.time() * 2) * 1.2, 4);
    double lights = rise(0.5, 0.62, noise(s.x * 9, (s.y + s.time() * 2) * 6, 8));
    double ring = rise(1, 0.5, std::abs(s.x)) * rise(-1, 0.6, s.y) * rise(1, 0.75, s.y);
    return mix(colour, Ink{1, 1, 1}, lights).faded(ring * std::min(1.0, 0.65 * columns + lights));
}
Ink shield(const Spot& s) {
    double wisps = 0.5 + 0.7 * s.churn(2.2, 4), rim = line(s.far() - 0.78, 0.05, 0.2);
    double sheen = 0.3 * rise(0.8, 0.2, std::hypot(s.x + 0.25, s.y + 0.3));
    double alpha = std::clamp(rim * (0.55 + 0.6 * wisps) + sheen + 0.2 * disc(s.far(), 0.78, 0.04) * wisps, 0.0, 1.0);
    return mix(Ink{0.2, 0.6, 1}, Ink{0.85, 0.97, 1}, rim * wisps).faded(alpha);
}

// The index is the tier in `particlePicture`, so reordering these colours moves them to other
// cells.
const Ink tiers[] = {Ink::of(0x5D6166), Ink::of(0x5F8A5C), Ink::of(0xD5D5D5),
                     Ink::of(0xFFE400), Ink::of(0x89BAC9), Ink::of(0xB266B2)};
Ink badge(const Spot& s, const Ink& colour) {
    double x = std::abs(s.x), y = s.y;
    // The least distance to a border, measured along x or y. The lower border is flat near the
    // middle and slants up from |x| = 0.09: at the side it has risen from 0.86 to about 0.17.
    double plate = std::min(0.72 - x, std::min(y + 0.8, 0.86 - y - std::max(0.0, x * 1.1 - 0.1)));
    double emblem = insideStar(s.x, y + 0.05, 0.42, 0.18);
    Ink metal = colour * (1 - 0.35 * y + 0.1 * noise(x * 3, y * 3, 2));
    Ink face = mix(metal * 0.55, metal, rise(0.1, 0.13, plate));
    face = mix(face, mix(metal, Ink{1, 1, 1}, 0.5), rise(0.07, 0.09, plate) * rise(0.14, 0.12, plate));
    return mix(face, Ink{1, 0.98, 0.9}, rise(0, 0.03, emblem)).faded(rise(0, 0.03, plate));
}

using At = Ink (*)(const Spot&);

// Holds one picture and fills it cell by cell. `columns` is chosen per call, so small and large
// cells share the picture; callers must keep them apart, as a later draw overwrites an earlier
// one.
class Sheet {
public:
    explicit Sheet(bool isOpacity) : isOpacity_(isOpacity), picture(isOpacity ? empty(2048) : empty(1024)) {}

    /// Draws `count` frames from the cell `first` on. Cells are numbered row by row, with `columns` cells in each row.
    template <class Paint>
    void draw(int columns, int first, int count, Paint&& paint) {
        for (int frame = 0; frame < count; ++frame) {
            int cell = first + frame;
            copy(picture, columns, cell, [&](double x, double y) {
                Ink tint = paint(Spot{x, y, frame, count});
                if (isOpacity_) return Ink{tint.a, tint.a, tint.a};
                // Painters leave their colour in place where they are transparent, so the colour
                // picture is filled beyond the edges of the shapes.
                tint.a = 1;
                return tint;
            });
        }
    }

private:
    static Pixels empty(int side) {
        return {side, side, std::vector<uint32_t>(static_cast<size_t>(side) * static_cast<size_t>(side), 0xFF000000)};
    }
    template <class Colour>
    static void copy(Pixels& into, int columns, int cell, Colour&& colour) {
        // `columns` must divide the width and `cell` be below columns * columns, or the writes
        // leave the picture. With 32 columns a cell is 64 pixels wide for opacity and 32 for
        // colours.
        int side = into.width / columns, left = cell % columns * side, top = cell / columns * side;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x)
                into.argb[static_cast<size_t>(top + y) * static_cast<size_t>(into.width) +
                          static_cast<size_t>(left + x)] =
                    colour((x + 0.5) / side * 2 - 1, (y + 0.5) / side * 2 - 1).argb();
    }
    bool isOpacity_;

public:
    Pixels picture;
};

} // namespace

// The grids of 32, 16 and 8 columns lie over the same picture: a cell of 16 columns covers 2 x 2
// of the smallest, one of 8 columns 4 x 4. To find a free cell, convert: cell 208 of 16 columns
// starts row 13, which is rows 26 and 27 of the finest grid.
Pixels particlePicture(bool isOpacity) {
    Sheet sheet(isOpacity);
    // `At` is a plain function pointer, so painters passed here can't capture; those that need
    // `colour` call `draw` directly.
    auto still = [&](int cell, At paint) { sheet.draw(32, cell, 1, paint); };
    sheet.draw(32, 0, 8, smoke);
    sheet.draw(32, 8, 8, cloud);
    sheet.draw(32, 16, 16, fire);
    still(32, ball), still(33, cross), still(34, glow), still(35, spark), still(37, dust), still(38, piece);
    still(39, moon), still(41, fragment), still(42, star), still(43, star), still(44, flake), still(45, drop);
    still(46, dumpling), still(47, star);
    sheet.draw(32, 48, 8, splash);
    sheet.draw(32, 56, 8, fire);
    still(64, whirl), still(65, upright);
    still(68, [](const Spot& s) { return patch(s, true); });
    still(69, football), still(70, star);
    still(71, [](const Spot& s) { return patch(s, false); });
    still(72, piece), still(73, [](const Spot& s) { return shard(s, 12, {0.2, 0.2, 0.22}); });
    sheet.draw(32, 80, 8, blast);
    sheet.draw(32, 88, 8, [](const Spot& s) { return tinted(burst(s), {0.55, 0.85, 1}); });
    sheet.draw(32, 112, 8, arc);
    sheet.draw(32, 120, 8, [](const Spot& s) { return tinted(flames(s), {0.75, 0.95, 0.9}); });
    for (int tier = 0; tier < 6; ++tier) {
        // A tier fills the right half of one row of 32, first burst, then flames: cells 144 to 159
        // for tier 0, 304 to 319 for tier 5. The badges are larger cells, 245 to 250 of 16
        // columns.
        const Ink& colour = tiers[tier];
        sheet.draw(32, 144 + 32 * tier, 8, [&](const Spot& s) { return tinted(burst(s), colour); });
        sheet.draw(32, 152 + 32 * tier, 8, [&](const Spot& s) { return tinted(flames(s), colour); });
        sheet.draw(16, 245 + tier, 1, [&](const Spot& s) { return badge(s, colour); });
    }
    sheet.draw(16, 208, 8, [](const Spot& s) { return aura(s, {1, 0.76, 0.2}); });
    sheet.draw(16, 224, 8, [](const Spot& s) { return aura(s, {0.25, 0.6, 1}); });
    sheet.draw(16, 240, 1, glow), sheet.draw(16, 241, 1, hole), sheet.draw(16, 243, 1, snake);
    sheet.draw(16, 244, 1, halo);
    sheet.draw(8, 40, 8, shield);
    // A member of a local isn't moved on return by itself; without std::move the whole picture
    // would be copied, 16 MiB for opacity.
    return std::move(sheet.picture);
}
