/*
 * Paints the texture sheet of a figure and bakes relief, shade and highlights into its colours.
 * The colours block becomes one dye per colour field, and each dye points to a material: one
 * function for the height of the surface, one for its colour. paintFigure lays out the patches and
 * then works patch by patch. It first gathers a Spot and a height for each texel, since the slope
 * at a texel needs its neighbours' heights. Then it mixes the colour, lets a face or the material
 * refine it, and multiplies in the light, with occlusion taken from a coarse grid.
 */
#include "tools/models/FigurePaint.h"

#include "tools/models/BlockTree.h"
#include "tools/models/Painting.h"
#include "tools/models/Sources.h"
#include "tools/models/SurfacePatch.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

namespace {

/// A point to paint. `patch`: the side of a tube or box, unrolled flat. All lengths are in the figure's units.
struct Spot {
    // A reference, like `bounds` below, so a Spot must not outlive the patch and the extent it was
    // made from.
    const SurfacePatch& patch;
    Vector3 place, normal;
    double bend = 0;
    double across = 0, down = 0;
    const Bounds& bounds; // the extent of the patch

    double fromEnd() const { return std::min(down, patch.height() - down); }
    /// Height within the patch: 0 at its bottom, 1 at its top.
    double upright() const { return (place.z - bounds.low.z) / std::max(bounds.high.z - bounds.low.z, 0.1); }
    /// Distance to the nearest edge of a box.
    double fromEdge() const {
        // The axis that the surface faces is left out, because the distance to the surface's own
        // side is about 0. With normal (0, 0, 1), the distances in x and y count.
        double nearest = 1e9;
        for (double Vector3::* axis : {&Vector3::x, &Vector3::y, &Vector3::z})
            if (std::abs(normal.*axis) < 0.6)
                nearest = std::min({nearest, place.*axis - bounds.low.*axis, bounds.high.*axis - place.*axis});
        return nearest;
    }
};

/// A material: how far each point of its surface stands out, and its unlit colour.
struct Stuff {
    // In figure units. The lighting takes differences between neighbouring texels, so a constant
    // added to the result changes nothing there; `strapped` and `polished`, however, use the
    // height itself to choose a brightness.
    double (*relief)(const Spot&);
    // `base` is the dye's colour with its pattern already in it. For a patch with a face,
    // Face::paint takes the place of this function.
    Ink (*colour)(const Spot&, const Ink& base);
    double gloss = 0; // strength of highlights
};

/// Height of evenly spaced ridges, 0 to 1: one at `at`, and the others `each` apart.
double rows(double x, double each, double at, double width) {
    // The remainder is the signed distance to the nearest ridge, at most half of `each`. With
    // ridges 4.2 apart from 0, x = 10 gives 1.6, which is outside a ridge of width 1.35.
    const double off = std::abs(std::remainder(x - at, each));
    return rise(width, width * 0.4, off);
}
// A larger `fine` gives smaller features. `depth` shifts the sample, so that two patterns of the
// same fineness don't coincide.
double noiseAt(const Vector3& p, double fine, double depth = 0) {
    return noise(p.x * fine + depth, p.y * fine, p.z * fine);
}
Ink inkOf(const std::string& word) { return Ink::of(Sources::colour(word)); }
Ink plain(const Spot&, const Ink& base) { return base; }
double flat(const Spot&) { return 0; }

// --- Cloth -------------------------------------------------------------------------------------------------------

/// Folds that run diagonally round a limb, with more of them at joints and at the ends.
double folds(const Spot& s) {
    const Vector3& p = s.place;
    // Arms stretch out along x, while legs and trunk run along z. At (30, 0, 140) the length is
    // therefore 30 and the slant starts at 30 + 70 = 100, before noise bends it.
    const bool isArm = std::abs(p.x) > 20 && p.z > 120;
    const double along = isArm ? p.x : p.z, one = isArm ? p.z : p.x;
    const double slant = along + (one * 0.5 + p.y * 0.35) + noiseAt(p, 0.06, 5) * 12;
    // Turns the zero crossings of noise into crests: 1 where x is 0, and 0 once |x| reaches about
    // 0.59. A higher `sharp` makes the crests narrower.
    const auto ridge = [](double x, double sharp) { return std::pow(1 - std::min(1.0, std::abs(x) * 1.7), sharp); };
    const double large = ridge(noise(slant * 0.11, one * 0.035, p.y * 0.035 + 9), 2.2);
    const double small = ridge(noise(slant * 0.21, one * 0.06, p.y * 0.06 + 2), 2.6);
    // Weight of the small folds. On a straight limb far from its ends it is 0.25, so they add at
    // most 0.19; at an end it is 0.95, which allows 0.71.
    const double gathered = 0.25 + s.bend + 0.7 * rise(10, 2, s.fromEnd());
    return 1.1 * large + 0.75 * gathered * small;
}
double cloth(const Spot& s) {
    // A raised edge with a groove 1.3 from the end, where the seam of the hem runs.
    const double hem = 0.2 * rise(1.5, 1.1, s.fromEnd()) - 0.25 * line(s.fromEnd() - 1.3, 0.3, 0.3);
    return folds(s) + hem;
}
Ink woven(const Spot& s, const Ink& base) {
    return base * (1 + 0.05 * noiseAt(s.place, 0.9) + 0.06 * noiseAt(s.place, 0.12));
}

// --- Equipment worn over the cloth -------------------------------------------------------------------------------

/// Rows of webbing, sewn down at short distances; a binding runs round its ends.
double webbing(const Spot& s) {
    const double binding = 0.35 * rise(1.3, 1, s.fromEnd());
    // Short patches, and sides that face up or down, have no room for rows and get the binding
    // alone.
    if (s.patch.height() < 9 || std::abs(s.normal.z) > 0.6) return binding;
    const double band = rows(s.place.z, 4.2, 0, 1.35), sewn = rows(s.place.x, 3.8, 1.9, 0.35);
    // The larger of the two, not the sum, so that a band doesn't pile up on the binding. A stitch
    // pulls the band down from 0.16 to 0.04.
    return std::max(binding, band * (0.16 - 0.12 * sewn));
}
Ink strapped(const Spot& s, const Ink& base) {
    // The height doubles as brightness: the gaps get 0.92 of the base colour, a band of height
    // 0.16 about 1.06.
    const double height = webbing(s);
    return woven(s, base * (0.92 + 0.9 * height));
}
/// The relief of pouches and belts: tall boxes get a flap with a strap, everything else only stitched edges.
double pouch(const Spot& s) {
    // A smooth patch has just its two ends as edges; a box is measured to all the edges of the
    // side.
    const double high = s.bounds.high.z - s.bounds.low.z, edge = s.patch.isSmooth ? s.fromEnd() : s.fromEdge();
    const double seam = 0.2 * line(edge - 0.75, 0.25, 0.3);
    if (s.patch.isSmooth || high < 6 || std::abs(s.normal.z) > 0.6) return -seam;
    // The strap lies 0.9 to either side of the middle and reaches down to about a third of the
    // height. The flap ends at about 0.6, so the strap shows below it.
    const double strap = disc(std::abs(s.place.x - s.bounds.centre().x), 0.9, 0.3) * rise(0.3, 0.36, s.upright());
    return 0.4 * rise(0.56, 0.62, s.upright()) + 0.25 * strap - seam;
}
Ink sewn(const Spot& s, const Ink& base) {
    // Same choice of edge and same distance of 0.75 as in `pouch`, so that the lighter thread lies
    // in the groove of the seam. Change both together.
    const double edge = s.patch.isSmooth ? s.fromEnd() : s.fromEdge();
    return woven(s, base) * (1 + 0.2 * line(edge - 0.75, 0.2, 0.25) + 0.1 * rise(0.5, 0.1, edge));
}
double armour(const Spot& s) { // cloth over hard plates, worn along its edges
    return 0.3 * rise(0, 1.4, s.fromEnd()) + 0.08 * noiseAt(s.place, 0.3);
}
Ink scuffed(const Spot& s, const Ink& base) {
    const double worn = rise(0.34, 0.6, clouds(s.place.x * 0.35, s.place.y * 0.35, s.place.z * 0.35, 3));
    // The last unit before an end is up to 12% lighter, as if rubbed.
    const double rim = rise(1, 0.3, s.fromEnd()) * 0.12;
    return base * (1 + 0.09 * worn + rim + 0.04 * noiseAt(s.place, 1.1));
}

// --- Boots, gloves, hair -----------------------------------------------------------------------------------------

double laces(const Spot& s) {
    const Vector3& p = s.place;
    // Distance from the middle line of either boot, at x = 10.2 and x = -10.2. For x = -11 it is
    // 0.8.
    const double middle = std::abs(std::abs(p.x) - 10.2);
    const bool isFront = s.normal.y < -0.35 || (p.y < 0 && p.y > -13 && s.normal.z > 0.5);
    if (!isFront || middle > 2.6 || p.z < 5) return 0;
    // `along` changes both up the shin and along the top of the foot, so the laces cross on both.
    // The two families of lines slant in opposite ways and make crosses 2.6 apart.
    const double along = p.z - p.y * 0.9, cross = std::min(std::abs(std::remainder(along + middle * 0.7, 2.6)),
                                                           std::abs(std::remainder(along - middle * 0.7, 2.6)));
    // The second term cuts a furrow on either side of the laces: its two factors overlap just
    // between 1.9 and 2.6 from the middle.
    return 0.5 * rise(0.5, 0.2, cross) - 0.4 * rise(2.6, 2.3, middle) * rise(1.9, 2.2, middle);
}
double leather(const Spot& s) {
    // Creases lie where the noise crosses zero, as with the ridges in `folds`; squaring them below
    // makes them narrower.
    const double creases = 1 - std::min(1.0, std::abs(noise(s.place.z * 0.5, s.place.y * 0.45, s.place.x * 0.16)) * 3);
    return laces(s) + 0.22 * creases * creases * (0.4 + s.bend) + 0.2 * rise(1.1, 0.8, s.fromEnd());
}
Ink polished(const Spot& s, const Ink& base) {
    // Starts at a height of 0.1, so the furrows beside the laces, which are negative, keep the
    // colour of the leather.
    const double lace = rise(0.1, 0.3, laces(s));
    return mix(scuffed(s, base), base * 1.9, lace * 0.6);
}
/// 1 on the padded outside of a hand, which its own thumb shows, too; 0 inside it.
double outsideOf(const Spot& s) { return rise(0.1, 0.3, s.normal.y * 0.6 + s.normal.z * 0.8); }
/// Leather with a padded back of the hand, and a crease at each joint.
double glove(const Spot& s) {
    const double along = std::abs(s.place.x); // 74 to 80: between wrist and knuckles
    const bool isFinger = s.patch.height() < 15;
    // A finger has no padding; on the hand it fades out at the wrist and at the knuckles.
    const double padded = isFinger ? 0 : rise(73.4, 74.4, along) * rise(80.8, 79.8, along);
    return 0.07 * noiseAt(s.place, 1.6) + 0.4 * outsideOf(s) * padded - 0.4 * rise(0.55, 0.95, s.bend) +
           0.3 * rise(1.1, 0.8, s.fromEnd());
}
Ink stitched(const Spot& s, const Ink& base) {
    // The seam runs where the padded outside turns into the inside, halfway through the change.
    const double outside = outsideOf(s), seam = line(outside - 0.5, 0.15, 0.3);
    return base * (0.74 + 0.4 * outside + 0.06 * noiseAt(s.place, 1.3) - 0.3 * seam);
}
double strands(const Spot& s) {
    // Noise that changes about 13 and 17 times faster across than down is drawn out into strands
    // along the patch.
    return 0.35 * noise(s.across * 1.6, s.down * 0.12, 2) + 0.2 * noise(s.across * 3.5, s.down * 0.2, 7);
}
Ink combed(const Spot& s, const Ink& base) { return base * (1 + 0.5 * noise(s.across * 2.4, s.down * 0.1, 4)); }

// --- Hard things -------------------------------------------------------------------------------------------------

Ink pane(const Spot& s, const Ink& base) { // glass that reflects the sky and a bright streak
    // Streaks recur every 15 units of x + 0.8z, so they run diagonally over the glass.
    const double sky = s.upright(), streak = line(std::remainder(s.place.x + s.place.z * 0.8 - 1, 15), 1.6, 0.7);
    return mix(base * (0.75 + 0.75 * sky), Ink{0.86, 0.95, 1}, 0.3 * streak + 0.12 * sky);
}

// --- Monsters ----------------------------------------------------------------------------------------------------

/// Sinews under a hide.
double hide(const Spot& s) {
    const Vector3& p = s.place;
    const double sinew = 1 - std::min(1.0, std::abs(noise(p.x * 0.14, p.y * 0.14 + 3, p.z * 0.14)) * 3.6);
    return 0.9 * noiseAt(p, 0.11) + 0.5 * sinew * sinew + 0.25 * noiseAt(p, 0.6);
}
double horn(const Spot& s) {
    // The rings are counted along the patch rather than in z, so they stay square to the horn
    // whichever way it points.
    return 0.5 * noise(s.down * 0.7, s.across * 0.1, 3) + 0.3 * noiseAt(s.place, 0.5) - 0.4 * rows(s.down, 5.2, 0, 0.5);
}
double bone(const Spot& s) { return 0.25 * noiseAt(s.place, 0.35) + 0.12 * noiseAt(s.place, 0.9); }
Ink weathered(const Spot& s, const Ink& base) {
    return base * (1 + 0.35 * clouds(s.place.x * 0.2, s.place.y * 0.2, s.place.z * 0.2, 3));
}

using StuffName = std::pair<std::string_view, Stuff>;
// Materials by name. A colour field takes the material of its own name unless its line says `as=`,
// so a field with no entry here needs that word. Dyes keep pointers to these entries, which last
// as long as the program.
constexpr std::array STUFFS{
    StuffName{"skin", {flat, plain}},           StuffName{"cloth", {cloth, woven}},
    StuffName{"trousers", {cloth, woven}},      StuffName{"vest", {webbing, strapped}},
    StuffName{"gear", {pouch, sewn}},           StuffName{"boots", {leather, polished, 0.25}},
    StuffName{"gloves", {glove, stitched}},     StuffName{"helmet", {armour, scuffed, 0.1}},
    StuffName{"hair", {strands, combed, 0.1}},  StuffName{"metal", {flat, scuffed, 0.6}},
    StuffName{"steel", {flat, scuffed, 0.7}},   StuffName{"accent", {cloth, sewn}},
    StuffName{"glass", {flat, pane}},           StuffName{"hide", {hide, weathered}},
    StuffName{"horn", {horn, weathered, 0.15}}, StuffName{"bone", {bone, weathered, 0.08}},
    StuffName{"plate", {armour, scuffed, 0.2}}, StuffName{"grip", {flat, plain}},
    StuffName{"wood", {flat, plain}},
};

// --- Faces -------------------------------------------------------------------------------------------------------

/// A face painted from the numbers of a "face" block. Positions are seen from the front:
///
///     eyes 3.2 163.2 1.5 0.62 5a4632    distance from the middle, height, half width, half height, colour
///     brows 2.2 0.5 0.3                 height above the eyes, thickness, drop of the outer ends
///     lips 156 2.2 0.7 a5655a           height, half width, thickness, colour
///     beard 0.5                         darkness
///     hair 171 -3                       where cropped hair begins: above this height, behind this y
class Face {
public:
    // A kind of line that is missing leaves the defaults below in place; an unknown one throws, so
    // a misspelt word is noticed.
    Face(const Sources& sources, const std::string& name, const Ink& hair) : hair_(hair) {
        for (const Sources::Words& line : sources.at("face", name).lines) {
            auto n = [&line](size_t i) { return Sources::number(line.at(i)); };
            if (line[0] == "eyes") eye_ = {n(1), n(2), n(3), n(4), inkOf(line.at(5))};
            else if (line[0] == "brows") brow_ = {n(1), n(2), n(3)};
            else if (line[0] == "lips") lips_ = {n(1), n(2), n(3), inkOf(line.at(4))};
            else if (line[0] == "beard") beard_ = n(1);
            else if (line[0] == "hair") cropped_ = {n(1), n(2)};
            else throw FormatError("a face has no " + line[0]);
        }
    }

    // Layers go from the bottom up: skin, cheeks, beard, cropped hair, then eyes and mouth. The
    // latter fade out with `ahead` as the surface turns away from the front, which is towards -y.
    Ink paint(const Spot& s, const Ink& skin) const {
        const Vector3& p = s.place;
        Ink ink = skin * (1 + 0.03 * noiseAt(p, 0.8));
        const double ahead = rise(0.15, -0.3, s.normal.y);
        // Cheeks and nose are redder; a beard darkens the jaw.
        const double cheek = disc(std::hypot(std::abs(p.x) - 4, (p.z - eye_.up + 4.4) * 1.1), 0.6, 2.8) * ahead;
        ink = mix(ink, Ink{0.78, 0.36, 0.3}, 0.13 * cheek);
        // The upper limit of the beard climbs by 0.34 per unit beyond 2.2 from the middle, towards
        // the ears. With lips at 156, the beard is full up to 156.9 in the middle and up to 158.9
        // at x = 8.2.
        const double jaw = rise(lips_.up + 2.4, lips_.up + 0.9, p.z - 0.34 * std::max(0.0, std::abs(p.x) - 2.2));
        const double stubble = 0.8 + 0.35 * noiseAt(p, 2.4);
        ink = mix(ink, mix(hair_, skin, 0.35), beard_ * jaw * stubble * rise(8, 5, p.y + 4));
        // Hair grows above one height or behind one depth, whichever gives more. The second part
        // stops a little below the eyes, so that the neck stays bare.
        const double grown = std::max(rise(cropped_.above - 0.8, cropped_.above + 0.5, p.z),
                                      rise(-1, 0.6, p.y - cropped_.behind) * rise(eye_.up - 4, eye_.up - 2, p.z));
        ink = mix(ink, hair_ * (1 + 0.4 * noiseAt(p, 1.8)), 0.88 * grown);
        if (ahead <= 0) return ink;
        return mix(ink, mouth(p, eye(p, ink)), ahead);
    }

private:
    // Both eyes come from |x|. `out` counts half widths from the centre of the eye: -1 at the
    // corner by the nose, 1 at the outer one. For an eye at 3.2 with half width 1.5, x = -4.7
    // gives 1. The tilt in `up` lifts the outer corner slightly.
    Ink eye(const Vector3& p, Ink ink) const {
        const double out = (std::abs(p.x) - eye_.out) / eye_.wide, up = p.z - eye_.up - 0.12 * out * eye_.high;
        const double round = std::max(0.0, 1 - out * out);
        // Both lids reach 0 at the corners and so meet there. The lower one bulges three quarters
        // as far as the upper.
        const double lid = eye_.high * std::pow(round, 0.6), under = -eye_.high * 0.75 * round;
        // The brow shades the eye socket, most of all beside the nose.
        ink = ink * (1 - 0.26 * disc(std::hypot(out * 0.8 + 0.35, (up - 0.5) / 1.7), 0.35, 0.9));
        ink = ink * (1 - 0.22 * line(up - lid - 0.55, 0.12, 0.22) * rise(1.25, 0.8, std::abs(out)));
        // Beyond the corners both lids are 0, and `inside` would still be about a half at up = 0:
        // without this test, a thin line of eyeball would run across the face.
        if (std::abs(out) < 1) {
            const double inside = rise(-0.06, 0.06, std::min(lid - up, up - under));
            // The centre of the iris lies 0.08 towards the nose. Its radius is nearly the height
            // of the upper lid, so the lids cut it off and it doesn't stare.
            const double far = std::hypot(std::abs(p.x) - eye_.out + 0.08, up - 0.04), iris = eye_.high * 0.98;
            Ink ball = Ink{0.9, 0.88, 0.86} * (0.72 + 0.28 * rise(lid, lid - 0.6, up));
            ball = mix(ball, eye_.colour * (0.7 + 0.8 * rise(0.3, -0.5, up)), disc(far, iris - 0.08, 0.12));
            ball = mix(ball, eye_.colour * 0.35, line(far - iris + 0.06, 0.1, 0.12));
            ball = mix(ball, Ink{0.04, 0.03, 0.03}, disc(far, iris * 0.4, 0.1));
            // The glint uses the signed x: it lies 0.2 towards -x from the iris centre in both
            // eyes, the side the light comes from. Mirrored like the rest, the eyes would seem to
            // have two lights.
            ball =
                mix(ball, Ink{1, 1, 1},
                    0.9 * disc(std::hypot(p.x + (p.x < 0 ? 1 : -1) * (eye_.out - 0.08) + 0.2, up - 0.26), 0.08, 0.12));
            ink = mix(ink, ball, inside);
        }
        const double lashes = line(up - lid, 0.16, 0.14) * rise(1.12, 1, std::abs(out));
        ink = mix(ink, hair_ * 0.45, 0.9 * lashes);
        ink = mix(ink, hair_ * 0.8, 0.4 * line(up - under, 0.06, 0.12) * rise(1.05, 0.9, std::abs(out)));
        // The brow climbs by 0.26 per half width, and past 0.2 the drop works against it. With 2.2
        // and a drop of 0.3, it is at 2.2 for along = 0 and at 2.22 for along = 1.
        const double along = out - 0.1, high = brow_.above - brow_.down * std::max(0.0, along - 0.2) + 0.26 * along;
        // Tapers outwards: the factor is 1 at along = -1 and 0.24 at along = 1, before both ends
        // fade.
        const double thick = brow_.thick * (0.62 - 0.38 * along) * rise(1.5, 0.9, std::abs(along));
        return mix(ink, hair_ * (0.8 + 0.3 * noise(p.x * 3 + p.z, p.z * 1.2, 3)),
                   0.92 * rise(thick, thick * 0.55, std::abs(up - high)) * (thick > 0));
    }

    Ink mouth(const Vector3& p, Ink ink) const {
        const double out = std::abs(p.x) / lips_.wide, up = p.z - lips_.up, round = std::max(0.0, 1 - out * out);
        // The upper lip dips in the middle. For a thickness of 0.7 it reaches 0.33 above the line
        // of the mouth there, and the lower lip 0.74 below it.
        const double bow = lips_.thick * (0.75 * std::sqrt(round) - 0.28 * disc(out, 0, 0.3)),
                     under = lips_.thick * 1.05 * std::sqrt(round);
        // As with the eye, the outlines coincide beyond the corners and would leave a thin streak
        // of lip.
        if (out < 1) {
            const double inside = rise(-0.1, 0.1, std::min(bow - up, up + under));
            ink = mix(ink, lips_.colour * (up > 0 ? 0.86 : 1.08), 0.8 * inside);
        }
        // The line between the lips waves a little and turns up at the corners: from 0.05 below
        // the middle height to about 0.11 above it.
        ink = mix(ink, lips_.colour * 0.3,
                  0.85 * line(up + 0.05 * std::cos(out * 6) - 0.16 * out * out, 0.1, 0.16) * rise(1.06, 0.9, out));
        ink = ink * (1 - 0.16 * disc(std::hypot(p.x / 1.6, up + under + 0.55), 0.1, 0.5)); // shade below the lower lip
        // The shallow groove from the upper lip towards the nose.
        return ink * (1 - 0.1 * line(p.x, 0.5, 0.4) * rise(bow, bow + 0.3, up) * rise(2.2, 1.6, up));
    }

    struct {
        double out = 3.2, up = 163.2, wide = 1.5, high = 0.6;
        Ink colour;
    } eye_;
    struct {
        double above = 2.2, thick = 0.5, down = 0.3;
    } brow_;
    struct {
        double up = 156, wide = 2.2, thick = 0.7;
        Ink colour;
    } lips_;
    // Limits that no point of a figure reaches, so a face without a "hair" line has no cropped
    // hair.
    struct {
        double above = 1e9, behind = 1e9;
    } cropped_;
    double beard_ = 0;
    // Also colours the beard, brows and lashes.
    Ink hair_;
};

// --- Colours -----------------------------------------------------------------------------------------------------

/// A line of a "colours" block: what is coloured, its colour, and optionally a pattern or another material.
///
///     cloth 4f6678 camo 3b4c5c 6d8496     blotches of two more colours
///     cloth cfc3a0 wound b3a47c           wrapped strips of two colours
///     vest 4c4a48 as=horn                 made of horn instead of a vest's cloth
struct Dye {
    const Stuff* stuff = nullptr; // null: it glows, and has no material
    Ink colour{0.5, 0.5, 0.5};
    std::string pattern;
    // With a single extra colour in the line, both entries hold it.
    std::array<Ink, 2> more;

    Ink at(const Spot& s) const {
        const Vector3& p = s.place;
        // The second colour goes over the first and has a higher threshold, so it covers less. The
        // noise changes faster in z, which makes the blotches wider than they are tall.
        if (pattern == "camo") {
            const double wide = clouds(p.x * 0.055, p.y * 0.055, p.z * 0.085, 3),
                         other = clouds(p.x * 0.07 + 9, p.y * 0.07, p.z * 0.11, 3);
            return mix(mix(colour, more[0], rise(0.05, 0.1, wide)), more[1], rise(0.22, 0.27, other));
        }
        // An unknown pattern raises no error and leaves the plain colour.
        if (pattern != "wound") return colour;
        // Strips are 3.4 wide, and one round of the patch adds a whole turn, so the edges of the
        // strips meet where the patch closes. At down = 6.8 and half the width, turn is 2.5 before
        // noise: strip 2, halfway through it.
        const double turn = s.down / 3.4 + s.across / s.patch.width() + 0.25 * noiseAt(p, 0.1),
                     part = turn - std::floor(turn);
        const Ink& strip = static_cast<int>(std::floor(turn)) % 3 == 0 ? more[0] : colour;
        // Each strip starts dark, at 0.63 of its colour, as if under the edge of the one before,
        // and is at 1.06 after a fifth of its width.
        return strip * (1.08 - 0.45 * rise(0.2, 0, part) - 0.1 * part);
    }
};

// Later lines win. Fields without a line keep a Dye's defaults: grey, and with no material, so
// they are painted unlit.
std::array<Dye, ColourField::NAMES.size()> dyesOf(const Sources& sources, const std::string& colours) {
    std::array<Dye, ColourField::NAMES.size()> dyes;
    for (const Sources::Words& line : sources.at("colours", colours).lines) {
        // Replaces all the dyes, including those from lines above it, so "like" belongs at the top
        // of a block.
        if (line[0] == "like") {
            dyes = dyesOf(sources, line.at(1));
            continue;
        }
        Dye& dye = dyes[static_cast<size_t>(ColourField::of(line[0]).number)];
        // Resets the whole dye, so that no pattern or material inherited through "like" survives a
        // new line.
        dye = {nullptr, inkOf(line.at(1)), "", {}};
        const std::string stuff = Sources::value(line, "as", line[0]);
        for (const auto& [name, made] : STUFFS)
            if (name == stuff) dye.stuff = &made;
        if (!dye.stuff && stuff != "glow") throw FormatError("nothing is made of " + stuff);
        // A pattern needs at least four words. `vest 4c4a48 as=horn` has three, so its last word
        // isn't taken for a pattern.
        if (line.size() > 3) {
            dye.pattern = line[2];
            for (size_t i = 0; i < 2; ++i) dye.more[i] = inkOf(line.at(std::min(i + 3, line.size() - 1)));
        }
    }
    return dyes;
}

// --- Light -------------------------------------------------------------------------------------------------------

constexpr Vector3 TO_LIGHT{-0.32, -0.6, 0.73}; // towards the baked-in light; some figures get no other light

/// Ambient occlusion on a patch, sampled on a coarse grid: 1 where nothing is in the light's way.
class Shade {
public:
    Shade(const SurfacePatch& patch, const BlockTree& solids)
        : columns_(pointsOn(patch.width())), rows_(pointsOn(patch.height())), patch_(patch) {
        // Samples are stored row by row, which the filling below and `at` rely on. The small
        // offsets keep the outermost ones just inside the patch.
        for (int y = 0; y < rows_; ++y)
            for (int x = 0; x < columns_; ++x)
                open_.push_back(openAt(patch.at(patch.width() * (x + 0.02) / (columns_ - 0.96),
                                                patch.height() * (y + 0.02) / (rows_ - 0.96)),
                                       solids));
        // Samples inside another solid take the mean of their visible neighbours, or the solid would have a black
        // outline.
        const std::vector<double> seen = open_;
        // Reads from the copy `seen`, so that a filled sample doesn't pass its value on to the
        // next. Where no neighbour is visible either, 0.6 stands in.
        for (int i = 0; i < columns_ * rows_; ++i) {
            if (seen[static_cast<size_t>(i)] > 0) continue;
            double sum = 0, count = 0;
            for (int y = std::max(i / columns_ - 1, 0); y <= std::min(i / columns_ + 1, rows_ - 1); ++y)
                for (int x = std::max(i % columns_ - 1, 0); x <= std::min(i % columns_ + 1, columns_ - 1); ++x)
                    if (const double open = seen[static_cast<size_t>(y * columns_ + x)]; open > 0) sum += open, ++count;
            open_[static_cast<size_t>(i)] = count > 0 ? sum / count : 0.6;
        }
    }
    // Blends the four samples around the point. The cell index stops at the last but one, so that
    // its right and lower neighbours exist; at the far edge the blend is then fully theirs.
    double at(double across, double down) const {
        const double x = std::clamp(across / patch_.width(), 0.0, 1.0) * (columns_ - 1),
                     y = std::clamp(down / patch_.height(), 0.0, 1.0) * (rows_ - 1);
        const int column = std::min(static_cast<int>(x), columns_ - 2), row = std::min(static_cast<int>(y), rows_ - 2);
        auto open = [&](int i, int j) { return open_[static_cast<size_t>((row + j) * columns_ + column + i)]; };
        return std::lerp(std::lerp(open(0, 0), open(1, 0), x - column), std::lerp(open(0, 1), open(1, 1), x - column),
                         y - row);
    }

private:
    // Samples lie at most about 1.8 units apart: a length of 10 gets ceil(5.56) + 1 = 7 of them.
    static int pointsOn(double length) { return std::max(3, static_cast<int>(std::ceil(length / 1.8)) + 1); }
    // The weighted share of rays that hit nothing within `reach`. Rays start 0.35 off the surface,
    // so that they don't hit the solid they leave from.
    static double openAt(const SurfacePatch::Point& point, const BlockTree& solids) {
        constexpr int rays = 20;
        constexpr double reach = 26;
        double open = 0, all = 0;
        for (int i = 0; i < rays; ++i) {
            const Vector3 to = rayFrom(point.normal, i, rays);
            // Light from above counts more: 1.6 straight up, 0.4 straight down.
            const double counts = 1 + 0.6 * to.z;
            all += counts;
            if (solids.isFree(point.place + point.normal * 0.35, to, reach)) open += counts;
        }
        return open / all;
    }
    int columns_, rows_;
    const SurfacePatch& patch_;
    std::vector<double> open_;
};

} // namespace

// `otherFace`, unless empty, replaces the face of each patch that has a drawing; patches without
// one stay without a face.
Pixels paintFigure(const Sources& sources, const std::string& colours, const std::vector<SurfacePatch*>& patches,
                   int side, const std::string& otherFace) {
    // Must come first, since the scale and position of each patch are read below. The layout has
    // to leave PATCH_MARGIN texels round each patch, because the margins are painted too.
    layOut(patches, side);
    const std::vector<Block> solids = solidsOf(patches);
    std::vector<const Block*> all;
    // The tree is built from pointers into `solids`, so that vector must stay alive and unchanged
    // while the tree is in use.
    for (const Block& solid : solids) all.push_back(&solid);
    const BlockTree tree(all);
    const auto dyes = dyesOf(sources, colours);
    const Vector3 toLight = TO_LIGHT.normalised();

    Pixels sheet{side, side, std::vector<uint32_t>(static_cast<size_t>(side) * static_cast<size_t>(side), 0xFF808080)};
    for (const SurfacePatch* patch : patches) {
        const Dye& dye = dyes[static_cast<size_t>(patch->colour.number)];
        std::optional<Face> face;
        if (!patch->drawing.empty())
            face.emplace(sources, otherFace.empty() ? patch->drawing : otherFace,
                         dyes[static_cast<size_t>(ColourField::of("hair").number)].colour);
        // Starts from the first point, so a patch needs at least one; starting from zero would
        // stretch the extent to the origin.
        Bounds bounds{patch->points[0].place, patch->points[0].place};
        for (const SurfacePatch::Point& point : patch->points) bounds.add(point.place);

        // Texels per figure unit. With a scale of 0.002 and a side of 1024 it is about 2.05, so a
        // width of 10 takes 21 columns plus the margins.
        const double texels = patch->scale * side;
        const int columns = static_cast<int>(std::ceil(patch->width() * texels)) + 2 * PATCH_MARGIN;
        const int rows = static_cast<int>(std::ceil(patch->height() * texels)) + 2 * PATCH_MARGIN;
        std::vector<Spot> spots;
        std::vector<double> heights;
        for (int y = 0; y < rows; ++y)
            for (int x = 0; x < columns; ++x) {
                // Clamping repeats the edge of the patch in its margin, so that filtering the
                // texture doesn't draw in the grey background.
                const double across = std::clamp((x + 0.5 - PATCH_MARGIN) / texels, 0.0, patch->width());
                const double down = std::clamp((y + 0.5 - PATCH_MARGIN) / texels, 0.0, patch->height());
                const auto [place, normal, bend] = patch->at(across, down);
                spots.push_back({*patch, place, normal, bend, across, down, bounds});
                // A glowing dye still adds a height, which keeps both vectors in step under one
                // index.
                heights.push_back(dye.stuff ? dye.stuff->relief(spots.back()) : 0);
            }
        const Shade shade(*patch, tree);
        const int left = static_cast<int>(std::lround(patch->left * side)) - PATCH_MARGIN;
        const int top = static_cast<int>(std::lround(patch->top * side)) - PATCH_MARGIN;
        auto at = [columns](int x, int y) { return static_cast<size_t>(y * columns + x); };
        for (int y = 0; y < rows; ++y)
            for (int x = 0; x < columns; ++x) {
                const Spot& spot = spots[at(x, y)];
                Ink ink = dye.at(spot);
                if (face) ink = face->paint(spot, ink);
                else if (dye.stuff) ink = dye.stuff->colour(spot, ink);
                if (dye.stuff) {
                    // The relief of folds and seams tilts the surface, as a normal map does.
                    const size_t right = at(std::min(x + 1, columns - 1), y), before = at(std::max(x - 1, 0), y);
                    const size_t below = at(x, std::min(y + 1, rows - 1)), above = at(x, std::max(y - 1, 0));
                    const Vector3 toRight = (spots[right].place - spots[before].place).normalised();
                    const Vector3 toBelow = (spots[below].place - spots[above].place).normalised();
                    // Two texels lie between the neighbours, so the difference times texels / 2 is
                    // the slope per unit. At 2 texels per unit, a difference of 0.3 tilts the
                    // normal by 0.3.
                    const Vector3 leaning = spot.normal - toRight * ((heights[right] - heights[before]) * texels / 2) -
                                            toBelow * ((heights[below] - heights[above]) * texels / 2);
                    const Vector3 facing = leaning.normalised();
                    const double open = shade.at(spot.across, spot.down);
                    // Ranges from 0.48 where everything is blocked to 1.1 in the open, then a
                    // little more for surfaces that face up or forward.
                    double light = (0.48 + 0.62 * open) * (1 + 0.09 * spot.normal.z - 0.05 * spot.normal.y);
                    // Adds just what the relief changes in the light; where the surface is even,
                    // the factor stays 1.
                    light *= 1 + 0.55 * (facing.dot(toLight) - spot.normal.dot(toLight));
                    ink = ink * light;
                    // A highlight as seen from the front: strongest where the surface faces
                    // halfway between the light and a viewer at -y. `open` keeps it out of
                    // recesses.
                    const double shine =
                        dye.stuff->gloss * open *
                        std::pow(std::max(0.0, facing.dot((toLight + Vector3{0, -1, 0.1}).normalised())), 14);
                    ink = mix(ink, Ink{0.92, 0.96, 1}, 0.55 * shine);
                }
                // The colour arithmetic above may have changed the alpha; the sheet has to be
                // opaque.
                ink.a = 1;
                sheet.argb[static_cast<size_t>((top + y) * side + left + x)] = ink.argb();
            }
    }
    return sheet;
}
