#include "tools/models/ColourSheet.h"

#include "tools/models/Painting.h"
#include "tools/models/Sources.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

static constexpr int FIELD = 32, SIZE = FIELD * ColourField::SIDE;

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

/// 1 on a line at `at`, 0 further off than `width`.
static double stroke(double x, double at, double width) { return std::max(0.0, 1 - std::abs(x - at) / width); }

/// What a soft one adds to plain light at a place of its field: 0 to 1 from the front or top round to the other side, and
/// 0 to 1 down, or along.
static double relief(std::string_view name, double round, double down) {
    if (name == "cloth" || name == "trousers") {
        // Folds run aslant; they gather where limbs bend and where they end. A seam runs down the side.
        const double gathered = stroke(down, 0.08, 0.12) + stroke(down, 0.5, 0.14) + 1.2 * stroke(down, 0.92, 0.14);
        const double folds = noise(round * 3 + down * 4, down * 13 - round * 3, 7);
        const double creases = std::sin((down * 17 + std::sin(round * 5) * 0.5) * 2 * std::numbers::pi);
        return folds * 0.16 + creases * gathered * 0.07 - 0.14 * stroke(round, 0.5, 0.04);
    }
    if (name == "vest") { // webbing in rows, sewn down in places
        const double row = down * 7 - std::floor(down * 7), stitch = round * 8 - std::floor(round * 8);
        return 0.10 * stroke(row, 0.3, 0.2) - 0.16 * stroke(row, 0.62, 0.16) - 0.06 * stroke(stitch, 0.5, 0.14);
    }
    if (name == "gear") // a flap lies over the rest
        return (down < 0.34 ? 0.08 : -0.03) - 0.22 * stroke(down, 0.38, 0.06) - 0.10 * stroke(down, 0.97, 0.1);
    if (name == "boots") return -0.3 * stroke(round, 1, 0.25) + 0.05 * std::sin(down * 40) * (round < 0.3);
    if (name == "hair") return 0.12 * noise(round * 14, down * 2, 3);
    return 0;
}

/// Lighter in front and above, darker behind and at both ends: some figures are shown without any other light.
static double softLight(const std::string& name, double round, double down) {
    const double ends = std::pow(std::abs(2 * down - 1), 6), behind = round * round * (3 - 2 * round);
    return 1.12 - 0.24 * behind - 0.12 * down - 0.14 * ends + relief(name, round, down);
}

/// The colour before any light: plain, "camo" with two more, or "wound" from strips of two.
static uint32_t patterned(const Sources::Words& line, int seed, double round, double down) {
    const std::string kind = line.size() > 3 ? line[2] : "";
    uint32_t rgb = colourOf(line.at(1));
    if (kind == "camo") {
        if (noise(round * 4, down * 9, seed) > 0.1) rgb = colourOf(line[3]);
        if (noise(round * 5, down * 11, seed + 40) > 0.2) rgb = colourOf(line.at(4));
    } else if (kind == "wound") {
        const double turn = down * 7 + round * 0.8;
        const double across = turn - std::floor(turn);
        if (static_cast<int>(turn) % 3 == 0) rgb = colourOf(line[3]);
        rgb = shaded(rgb, 1.08 - 0.4 * stroke(across, 0.1, 0.25) - 0.1 * across);
    }
    return rgb;
}

static void paint(Pixels& sheet, const Sources::Words& line, Sculpture::Surface surface) {
    const ColourField field = ColourField::of(line.at(0));
    const int left = field.number % ColourField::SIDE * FIELD, top = field.number / ColourField::SIDE * FIELD;
    for (int y = 0; y < FIELD; ++y)
        for (int x = 0; x < FIELD; ++x) {
            const double round = (x + 0.5) / FIELD, down = (y + 0.5) / FIELD;
            const double light = surface == Sculpture::SOFT ? softLight(line[0], round, down)
                                 : line[0] == "glow"        ? 1
                                                            : hardLight(line[0], down);
            sheet.argb[static_cast<size_t>((top + y) * SIZE + left + x)] =
                shaded(patterned(line, field.number, round, down), light);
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
