/*
 * Paints a sheet of 128 by 128 pixels, divided into 16 fields, from the lines of a named colour
 * source. The lines are applied in order, so a later one paints over an earlier one for the same
 * field. For each pixel, paint() takes a base colour from patterned() and a brightness from
 * hardLight(), and shaded() combines them.
 */
#include "tools/models/ColourSheet.h"

#include "tools/models/ColourField.h"
#include "tools/models/Painting.h"
#include "tools/models/Sources.h"

#include <algorithm>
#include <array>
#include <cmath>

static constexpr int FIELD = 32, SIZE = FIELD * ColourField::SIDE;

static uint32_t shaded(uint32_t rgb, double light) {
    // The three shifts below move this 0xFF up into the alpha byte, which makes the pixel opaque.
    uint32_t result = 0xFF;
    for (int shift : {16, 8, 0}) {
        // The added part starts above a light of 1.1: at 1.5 a black channel becomes 28.
        double part = double(rgb >> shift & 0xFF) * light + std::max(0.0, light - 1.1) * 70; // lightens even black
        result = result << 8 | static_cast<uint32_t>(std::clamp(part, 0.0, 255.0));
    }
    return result;
}

/// Brightness of a hard material, from worn edges (`height` 0) to holes (1). Metal and glass shine.
static double hardLight(const std::string& name, double height) {
    constexpr std::array<double, 8> dull{1.24, 1.16, 1.08, 1, 0.92, 0.84, 0.74, 0.2},
        shining{1.5, 1.4, 1.06, 0.82, 1.04, 0.9, 0.66, 0.16};
    const bool shines = name == "metal" || name == "steel" || name == "glass";
    const auto& lights = shines ? shining : dull;
    const double place = height * 7;
    // The cap at 6 keeps the next entry within the table for a height of 1. At 0.5 the place is
    // 3.5, so dull gives 0.96.
    const size_t before = static_cast<size_t>(std::min(place, 6.0));
    return std::lerp(lights[before], lights[before + 1], place - double(before));
}

/// Returns a point's colour before shading: the colour in `line` or, in a camouflage pattern ("camo"), one of three.
static uint32_t patterned(const Sources::Words& line, int seed, double round, double down) {
    uint32_t rgb = Sources::colour(line.at(1));
    if (line.size() > 4 && line[2] == "camo") {
        if (noise(round * 4, down * 9, seed) > 0.1) rgb = Sources::colour(line[3]);
        // Comes second, so the third colour wins where both patches overlap.
        if (noise(round * 5, down * 11, seed + 40) > 0.2) rgb = Sources::colour(line[4]);
    }
    return rgb;
}

static void paint(Pixels& sheet, const Sources::Words& line) {
    const ColourField field = ColourField::of(line.at(0));
    const int left = field.number % ColourField::SIDE * FIELD, top = field.number / ColourField::SIDE * FIELD;
    for (int y = 0; y < FIELD; ++y)
        for (int x = 0; x < FIELD; ++x) {
            // Samples the pixel's middle, so down stays between 0 and 1 without reaching either.
            const double round = (x + 0.5) / FIELD, down = (y + 0.5) / FIELD;
            const double light = line[0] == "glow" ? 1 : hardLight(line[0], down);
            sheet.argb[static_cast<size_t>((top + y) * SIZE + left + x)] =
                shaded(patterned(line, field.number, round, down), light);
        }
}

Pixels colourSheet(const Sources& sources, const std::string& colours) {
    Pixels sheet{SIZE, SIZE, std::vector<uint32_t>(SIZE * SIZE, 0xFF808080)};
    for (const Sources::Words& line : sources.at("colours", colours).lines) {
        // Replaces the whole sheet, including what earlier lines painted, so it belongs before the
        // lines that change single fields.
        if (line[0] == "like") sheet = colourSheet(sources, line.at(1));
        else paint(sheet, line);
    }
    return sheet;
}
