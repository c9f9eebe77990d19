#include "tools/models/ColourSheet.h"

#include "tools/models/Sources.h"

#include <algorithm>
#include <array>
#include <cmath>

static constexpr int FIELD = 32, SIZE = FIELD * ColourField::SIDE;

static uint32_t chance(uint32_t x, uint32_t y, uint32_t z) {
    uint32_t n = x * 374761393 + y * 668265263 + z * 2147483647;
    n = (n ^ n >> 13) * 1274126177;
    return (n ^ n >> 16) & 0xFF;
}

/// 0 to 255, smooth between the corners of a grid.
static double blotches(double x, double y, uint32_t seed) {
    double left = std::floor(x), top = std::floor(y), u = x - left, v = y - top;
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    auto at = [&](double dx, double dy) {
        return double(chance(static_cast<uint32_t>(left + dx), static_cast<uint32_t>(top + dy), seed));
    };
    return (at(0, 0) * (1 - u) + at(1, 0) * u) * (1 - v) + (at(0, 1) * (1 - u) + at(1, 1) * u) * v;
}

static uint32_t shaded(uint32_t rgb, double light) {
    uint32_t result = 0xFF;
    for (int shift : {16, 8, 0}) {
        double part = double(rgb >> shift & 0xFF) * light + std::max(0.0, light - 1.1) * 70; // dark things shine, too
        result = result << 8 | static_cast<uint32_t>(std::clamp(part, 0.0, 255.0));
    }
    return result;
}

static uint32_t colourOf(const std::string& word) { return static_cast<uint32_t>(std::stoul(word, nullptr, 16)); }

/// Of hard things, from the worn edges above to what lies in holes; metal shines.
static double hardLight(const std::string& name, double height) {
    constexpr std::array<double, 8> dull{1.24, 1.16, 1.08, 1, 0.92, 0.84, 0.74, 0.2},
        shining{1.5, 1.4, 1.06, 0.82, 1.04, 0.9, 0.66, 0.16};
    const bool shines = name == "metal" || name == "steel" || name == "glass";
    const auto& lights = shines ? shining : dull;
    const double place = height * 7;
    const size_t before = static_cast<size_t>(std::min(place, 6.0));
    return std::lerp(lights[before], lights[before + 1], place - double(before));
}

static void paint(Pixels& sheet, const Sources::Words& line, Sculpture::Surface surface) {
    int field = ColourField::of(line.at(0)).number;
    const bool camouflage = line.size() > 4 && line[2] == "camo";
    for (int y = 0; y < FIELD; ++y)
        for (int x = 0; x < FIELD; ++x) {
            uint32_t rgb = colourOf(line.at(1)), seed = static_cast<uint32_t>(field);
            if (camouflage && blotches(x / 6.0, y / 2.2, seed) > 150) rgb = colourOf(line[3]);
            if (camouflage && blotches(x / 5.0, y / 1.8, seed + 40) > 175) rgb = colourOf(line[4]);
            // Lighter above, darker in the folds at both ends, and a little grain.
            double height = (y + 0.5) / FIELD, ends = std::pow(std::abs(2 * height - 1), 6);
            double light = 1.06 - 0.12 * height - 0.16 * ends +
                           (chance(static_cast<uint32_t>(x), static_cast<uint32_t>(y), seed) / 255.0 - 0.5) * 0.05;
            if (surface == Sculpture::HARD) light = line[0] == "glow" ? 1 : hardLight(line[0], height);
            int left = field % ColourField::SIDE * FIELD, top = field / ColourField::SIDE * FIELD;
            sheet.argb[static_cast<size_t>((top + y) * SIZE + left + x)] = shaded(rgb, light);
        }
}

Pixels colourSheet(const Sources& sources, const std::string& colours, Sculpture::Surface surface) {
    Pixels sheet{SIZE, SIZE, std::vector<uint32_t>(SIZE * SIZE, 0xFF808080)};
    for (const Sources::Words& line : sources.at("colours", colours).lines) {
        if (line[0] == "like") sheet = colourSheet(sources, line.at(1), surface);
        else paint(sheet, line, surface);
    }
    return sheet;
}
