/*
 * Paints one side of a sky box. `skyPicture` finds the side by its name, turns each point of the
 * picture into a direction of length 1 and asks `Sky` for the colour there; z points up. `Sky::at`
 * lays the parts over one another from far to near: air with the sun's glow, stars, sun, clouds,
 * haze, mountains and hills. A later part hides the earlier ones, so their order matters.
 */
#include "tools/models/SkyPictures.h"

#include "platform/core/Errors.h"
#include "platform/scene/Vector3.h"
#include "tools/models/Painting.h"

#include <map>

namespace {

/// One side of the sky box: the direction of its middle, and the directions in which its picture runs right and down.
struct Face {
    Vector3 middle, right, down;
};
// Neighbouring sides must agree at their common edge: halfway down, u = 1 on `skybox_front` gives
// (1, 1, 0), and so does u = 0 on `skybox_right`.
const std::map<std::string_view, Face> faces = {
    {"skybox_left", {{-1, 0, 0}, {0, 1, 0}, {0, 0, -1}}},   {"skybox_right", {{1, 0, 0}, {0, -1, 0}, {0, 0, -1}}},
    {"skybox_back", {{0, -1, 0}, {-1, 0, 0}, {0, 0, -1}}},  {"skybox_front", {{0, 1, 0}, {1, 0, 0}, {0, 0, -1}}},
    {"skybox_bottom", {{0, 0, -1}, {1, 0, 0}, {0, -1, 0}}}, {"skybox_top", {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}}}};

/// Computes a sky's colour from the direction alone, so that the sides have no seams.
class Sky {
public:
    // `sunHeight` is the sine of the sun's elevation, and the other two are scaled to make the
    // length 1: 3, 4 and 0.6 become (0.48, 0.64, 0.6). `sunX` and `sunY` must not both be 0,
    // because their length is a divisor.
    explicit Sky(const SkyLook& look) : look_(look) {
        double flat = std::sqrt(std::max(0.0, 1 - look.sunHeight * look.sunHeight));
        double length = std::hypot(look.sunX, look.sunY);
        sun_ = {look.sunX / length * flat, look.sunY / length * flat, look.sunHeight};
    }

    Ink at(const Vector3& to) const {
        double up = to.z, toSun = std::max(0.0, to.x * sun_.x + to.y * sun_.y + to.z * sun_.z);
        Ink sun = Ink::of(look_.sun), horizon = Ink::of(look_.horizon);
        Ink air = mix(horizon, Ink::of(look_.zenith), std::pow(std::max(0.0, up), 0.55));
        air = mix(air, sun, 0.55 * std::pow(toSun, 24) + 0.18 * std::pow(toSun, 5));
        if (look_.stars > 0) air = lay(air, stars(to));
        air = mix(air, Ink{1, 1, 1}, disc(1 - toSun, 0.00035, 0.0002));
        // Only above the horizon, since `cloud` divides by z + 0.14.
        if (up > 0) air = lay(air, cloud(to, toSun));
        air = mix(air, horizon, 0.7 * rise(0.09, 0, std::abs(up)));
        return hills(to, look_.peaks > 0 ? mountains(to, air) : air);
    }

private:
    /// A flat layer of clouds high above, lit by the sun.
    Ink cloud(const Vector3& to, double toSun) const {
        double reach = 1 / (to.z + 0.14), x = to.x * reach * 1.15, y = to.y * reach * 1.15;
        auto thick = [](double ax, double ay, int layers) {
            return clouds(ax, ay, 2.5, layers) + 0.5 * noise(ax * 0.4, ay * 0.4, 8.5);
        };
        double here = thick(x, y, 6), gap = 0.62 - look_.clouds * 0.9;
        double cover = rise(gap, gap + 0.42, here);
        if (cover <= 0) return {1, 1, 1, 0};
        // A cloud is bright where it is thinner a little further towards the sun, that is, on the
        // side that faces it.
        double lit = std::clamp(0.5 + 1.4 * (here - thick(x + sun_.x * 0.12, y + sun_.y * 0.12, 3)), 0.0, 1.0);
        Ink bright = Ink::of(look_.cloud), dark = mix(bright * 0.62, Ink::of(look_.zenith), 0.25);
        Ink body = mix(dark, mix(bright, Ink::of(look_.sun), 0.5 * std::pow(toSun, 4)), lit * (1 - 0.35 * cover) + 0.2);
        return body.faded(0.94 * cover * rise(0, 0.16, to.z));
    }
    Ink stars(const Vector3& to) const {
        double scale = 130;
        // A cast alone rounds towards 0 and would merge the two cells on either side of 0 into
        // one.
        int x = static_cast<int>(std::floor(to.x * scale)), y = static_cast<int>(std::floor(to.y * scale)),
            z = static_cast<int>(std::floor(to.z * scale));
        if (chance(x, y, z) > 0.012 * look_.stars) return {1, 1, 1, 0};
        double far = std::hypot(to.x * scale - x - 0.5, to.y * scale - y - 0.5, to.z * scale - z - 0.5);
        // Draws a new number for the brightness, as the one tested above is small for all stars.
        return Ink{0.9, 0.94, 1}.faded(disc(far, 0.1, 0.4) * rise(0, 0.25, to.z) * (0.4 + 0.6 * chance(x, y, z + 999)));
    }
    /// Mountains behind the hills, found by ray marching: snow, and rock where it is too steep for that.
    Ink mountains(const Vector3& to, const Ink& air) const {
        const double flat = std::hypot(to.x, to.y), x = to.x / flat, y = to.y / flat, slope = to.z / flat;
        // Straight up, `flat` is 0 and `slope` infinite, which also ends here, before `x` and `y`
        // are used.
        if (!(slope > 0 && slope < look_.peaks)) return air;
        auto height = [&](double ax, double ay) {
            double sum = 0, high = 0.7;
            for (double fine = 0.9; fine < 16; fine *= 2.1, high *= 0.4)
                sum += high * (1 - 1.9 * std::abs(noise(ax * fine, ay * fine, 30 + fine)));
            return look_.peaks * 2.4 * sum * rise(0.5, 2.6, std::hypot(ax, ay));
        };
        // The step shrinks from 0.08 to 0.02, 0.005 and 0.00125, so the third hit ends the loop,
        // just in front of the surface. Without a hit, `far` reaches 4.
        double far = 0.8, step = 0.08;
        while (far < 4 && step > 0.002) // after each hit, goes back a step and continues with smaller ones
            if (height(x * far, y * far) < slope * far) far += step;
            else far -= step, step /= 4;
        if (far >= 4) return air;
        const double ax = x * far, ay = y * far, here = height(ax, ay), side = 0.03;
        // The fall in height over `side` along x and along y, with `side` itself as z, gives a
        // vector perpendicular to the slope.
        Vector3 face{here - height(ax + side, ay), here - height(ax, ay + side), side};
        face = face.normalised();
        const double light = std::max(0.0, face.x * sun_.x + face.y * sun_.y + face.z * sun_.z);
        const Ink snow = mix(Ink::of(0x86A4CC), Ink::of(0xFFF9EE), rise(0, 0.75, light));
        const Ink stone = mix(Ink::of(0x4C5C7C), Ink::of(0xA09690), light);
        return mix(mix(stone, snow, rise(0.4, 0.6, face.z)), Ink::of(look_.horizon),
                   0.12 + 0.1 * far + 0.5 * rise(0.14, 0, slope));
    }
    /// Two rows of hazy hills, and the land below them.
    Ink hills(const Vector3& to, const Ink& air) const {
        double flat = std::hypot(to.x, to.y), x = to.x / std::max(flat, 1e-6), y = to.y / std::max(flat, 1e-6);
        double height = to.z / std::max(flat, 1e-6);
        if (height > 2 * look_.hills + 0.02) return air;
        Ink land = Ink::of(look_.land), haze = Ink::of(look_.horizon), ground = mix(haze, land, 0.55);
        // `x` and `y` lie on a circle, so a ridge meets itself after a full turn.
        auto ridge = [&](double seed, double high) {
            return high * (0.55 + 0.5 * clouds(x * 2.2 + seed, y * 2.2, seed, 5)) + 0.004;
        };
        Ink result = mix(air, mix(haze, land, 0.28), rise(0.0025, -0.0025, height - ridge(3.5, look_.hills * 1.6)));
        result = mix(result, ground, rise(0.0025, -0.0025, height - ridge(9.5, look_.hills * 0.8)));
        return mix(result, land * 0.8, rise(-0.02, -0.5, to.z));
    }

    // Only a reference: the look must outlive this object.
    const SkyLook& look_;
    Vector3 sun_;
};

} // namespace

Pixels skyPicture(const SkyLook& look, std::string_view name) {
    auto found = faces.find(name);
    if (found == faces.end()) throw ArgumentError("no side of the sky is called " + std::string(name));
    const Face& face = found->second;
    Sky sky(look);
    return painted(512, 512, [&](double u, double v) {
        Vector3 to = face.middle + face.right * (u * 2 - 1) + face.down * (v * 2 - 1);
        // `at` expects the length 1, but the corners of a side are sqrt(3) away.
        return sky.at(to * (1 / std::hypot(to.x, to.y, to.z)));
    });
}
