/*
 * Paints soft overlays and masks from formulas: each picture is a function of u and v, treated as
 * 0 to 1 and handed to `painted` with a size in pixels. One table maps names to makers, and both
 * public functions go through it, so the list and the lookup can't disagree. Listing the names
 * paints nothing, because a picture is made only when its maker is called.
 */
#include "tools/models/LightPictures.h"

#include "platform/core/Errors.h"
#include "tools/models/Painting.h"

#include <functional>
#include <map>

namespace {

const Ink white{1, 1, 1};

/// A vignette: coloured along the edges, transparent in the middle.
Pixels rim(const Ink& colour, double clear, double strength) {
    return painted(256, 144, [&](double u, double v) {
        // Dividing by the square root of 2 makes the distance 1 in the corners and 1 / 1.414 =
        // 0.71 in the middle of an edge, before the clouds make the boundary uneven. A `clear` of
        // 0.6 therefore lies inside all four edges.
        double far = std::hypot(u * 2 - 1, v * 2 - 1) / std::numbers::sqrt2 + 0.06 * clouds(u * 5, v * 5, 2.5, 3);
        return colour.faded(strength * rise(clear, 1, far));
    });
}

/// Speed lines that run outwards from the middle.
Pixels speed(int frame) {
    return painted(320, 180, [frame](double u, double v) {
        double x = u * 2 - 1, y = v * 2 - 1, far = std::hypot(x, y), angle = std::atan2(y, x);
        // Samples the noise on a circle instead of by the angle itself, so there is no seam where
        // `atan2` jumps from pi to -pi. `frame` selects another slice of the noise, which gives
        // each frame its own streaks.
        double streak = noise(std::cos(angle) * 14, std::sin(angle) * 14, frame + 0.5);
        return Ink{0.8, 0.92, 1}.faded(0.55 * rise(0.15, 0.5, streak) * rise(0.55, 1.2, far + 0.2 * streak));
    });
}

/// View through a rifle scope: crosshairs in a circle, black around it.
Pixels scope() {
    return painted(1024, 1024, [](double u, double v) {
        double x = u * 2 - 1, y = v * 2 - 1, far = std::hypot(x, y), thin = 0.0016;
        double hair =
            std::max(line(x, 2 * thin, thin) * (std::abs(y) < 0.94), line(y, 2 * thin, thin) * (std::abs(x) < 0.94));
        // Without `abs` on y, the vertical post exists on one side of the middle only; the
        // horizontal one exists on both.
        double post = std::max(line(x, 0.012, thin) * (y > 0.32), line(y, 0.012, thin) * (std::abs(x) > 0.32));
        double ticks = 0;
        for (int i = 1; i <= 5; ++i) {
            // Runs from 0.055 to 0.275, so the ticks end before the posts begin at 0.32.
            double at = i * 0.055;
            ticks = std::max(ticks, line(std::abs(x) - at, 2 * thin, thin) * (std::abs(y) < 0.012));
            ticks = std::max(ticks, line(y - at, 2 * thin, thin) * (std::abs(x) < 0.012 + 0.004 * i));
        }
        double ring = std::max(line(far - 0.945, 0.008, thin), 0.5 * line(far - 0.5, thin, thin));
        double glass = 0.55 * rise(0.7, 0.97, far);
        double shade = std::max({rise(0.93, 0.96, far), glass, hair, post, ticks, ring});
        double dot = disc(far, 0.004, 0.002);
        return mix(Ink{0.01, 0.01, 0.012}, Ink{0.95, 0.12, 0.08}, dot).faded(std::max(shade, dot));
    });
}

std::map<std::string, std::function<Pixels()>> makers() {
    return {
        {"fullScreenEffect.attackTwinkle", [] { return rim({0.85, 0.03, 0.02}, 0.6, 0.5); }},
        {"fullScreenEffect.amber", [] { return rim({1, 0.66, 0.1}, 0.3, 0.6); }},
        {"fullScreenEffect.red", [] { return rim({1, 0.08, 0.04}, 0.3, 0.65); }},
        {"fullScreenEffect.flashbang", [] { return painted(8, 8, [](double, double) { return white; }); }},
        {"fullScreenEffect.flashbang_amber",
         [] {
             return painted(256, 256, [](double u, double v) {
                 double far = std::hypot(u * 2 - 1, v * 2 - 1), rays = noise(std::atan2(v - 0.5, u - 0.5) * 5, 3);
                 return Ink{1, 0.8, 0.35}.faded(rise(1, 0.1, far + 0.15 * rays));
             });
         }},
        {"fullScreenEffect.effect1", [] { return speed(1); }},
        {"fullScreenEffect.effect2", [] { return speed(2); }},
        {"fullScreenEffect.effect3", [] { return speed(3); }},
        {"fullScreenEffect.effect4", [] { return speed(4); }},
        {"gameInformation.healBG",
         [] {
             return painted(128, 128, [](double u, double v) {
                 return Ink{0.35, 1, 0.5}.faded(0.5 * rise(1, 0, std::hypot(u * 2 - 1, v * 2 - 1)));
             });
         }},
        {"sniperAimingCross.sniperAimCross", scope},
        {"sniperAimingCross.sniperAimCrossBlack",
         [] { return painted(96, 16, [](double, double) { return Ink{0.01, 0.01, 0.012}; }); }},
        // Shade behind texts on photos.
        {"shadeAbove",
         [] { return painted(4, 128, [](double, double v) { return Ink{}.faded(0.75 * rise(1, 0, v)); }); }},
        {"shadeBelow",
         [] { return painted(4, 128, [](double, double v) { return Ink{}.faded(0.85 * rise(0, 0.9, v)); }); }},
        {"radarShaderMask",
         [] {
             return painted(256, 256, [](double u, double v) {
                 return white.faded(disc(std::hypot(u * 2 - 1, v * 2 - 1), 0.97, 0.02));
             });
         }},
        {"barShaderMask",
         [] {
             return painted(512, 32, [](double u, double v) { // a bar with slanting ends
                 // Distances in pixels from the two ends, hence the factor 512, the picture's
                 // width. At v = 0 the bar spans 14 to 512, at v = 1 it spans 0 to 498, so the
                 // ends are parallel. The nearer end decides the opacity.
                 double left = u * 512 - (1 - v) * 14, right = (1 - u) * 512 - v * 14;
                 return white.faded(rise(0, 2, std::min(left, right)));
             });
         }},
    };
}

} // namespace

std::vector<std::string> lightPictures() {
    std::vector<std::string> names;
    for (auto& [name, make] : makers()) names.push_back(name);
    return names;
}

Pixels lightPicture(const std::string& name) {
    // The table must stay alive in a variable, because `found` points into it until the maker has
    // run.
    const auto all = makers();
    auto found = all.find(name);
    if (found == all.end()) throw ArgumentError("no picture of light is called " + name);
    return found->second();
}
