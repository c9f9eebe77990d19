/*
 * Paints the surfaces of a city street point by point. Each pattern in streetPatterns is a
 * function that gets a point, with v running downwards, and a base colour, and returns the Ink
 * there. It keeps no state, so the order of the points doesn't matter. Inside a pattern, layers go
 * from back to front: each one covers what came before, and a frame, where there is one, comes
 * last. cellAt splits the picture into repeated parts, and chance, fed with a cell's indices and a
 * further number, makes these parts differ from each other.
 */
#include "tools/models/Patterns.h"

// Points on a grid of 100 by 100, with y running downwards. A stroke is closed if it ends where it
// began, like the head at {30, 10}. Both `cat` and `shutterCat` draw these strokes, so a change
// shows in both.
const Strokes catStrokes = {
    {{30, 10}, {41, 20}, {59, 20}, {70, 10}, {75, 34}, {67, 48}, {50, 54}, {33, 48}, {25, 34}, {30, 10}},
    {{36, 35}, {40, 30}, {44, 35}},
    {{56, 35}, {60, 30}, {64, 35}},
    {{47, 40}, {50, 43}, {53, 40}},
    {{10, 36}, {27, 39}},
    {{11, 46}, {28, 43}},
    {{90, 36}, {73, 39}},
    {{89, 46}, {72, 43}},
    {{35, 53}, {28, 68}, {26, 85}, {34, 92}, {66, 92}, {74, 85}, {72, 68}, {65, 53}},
    {{44, 90}, {44, 74}},
    {{56, 90}, {56, 74}},
    {{76, 90}, {88, 86}, {92, 75}, {86, 65}, {90, 56}}};

namespace {

/// A shop window: its bars in front of the colour `inside`.
Ink behindPanes(double u, double v, const Ink& inside) {
    // `bar` is the distance to the nearest third of the width: at u = 0.5 it is 0.5 / 3 = 0.167,
    // at u = 1/3 it is 0. The bars at 0 and 1 vanish in the frame.
    double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v)), bar = std::abs(std::fmod(u * 3 + 0.5, 1) - 0.5) / 3;
    return mix(Ink::of(0x23242C), inside, rise(0.022, 0.03, edge) * rise(0.006, 0.01, bar));
}

/// An open shop: lamps over shelves of boxes, bottles and tins with price tags, and a shopkeeper.
Ink shop(double u, double v, const Ink& base) {
    const Cell ware = cellAt(u, v, 14, 4), lamp = cellAt(u, v, 3, 1);
    auto own = [&ware](int what) { return chance(ware.x, ware.y, what); };
    const double shine = std::hypot((lamp.u - 0.5) * 0.8, v - 0.13);
    Ink ink = mix(base, Ink{1, 1, 1}, 0.7 * rise(0.4, 0, shine)) * (1.05 - 0.4 * v);
    if (std::abs(lamp.u - 0.5) < 0.005 && v < 0.1) ink = Ink::of(0x4A3A34);
    if (v > 0.09 && v < 0.14 && std::abs(lamp.u - 0.5) < (v - 0.07) * 1.6)
        ink = Ink::of(0xB8503C) * (0.8 + 4 * (v - 0.09));
    const uint32_t colours[] = {0xD8453C, 0x3C8FC4, 0xE8B43A, 0x4FA66A, 0xEDE6D6, 0xB0508C};
    // A ware stands on the shelf at 0.93 and takes up 0.35 to 0.8 of the cell's height. With
    // `high` = 0.5 its top lies at 0.43, and `down` runs from 0 there to 1 at the shelf.
    const double x = std::abs(ware.u - 0.5), high = 0.35 + 0.45 * own(32),
                 down = (ware.v - 0.93 + high) / high; // 0 at the ware's top
    // Three outlines: a bottle with a narrow neck, a shape with a round top, and a box. `down` is
    // negative above the ware, hence the max before the root.
    const double wide = own(33) < 0.35  ? (down < 0.35 ? 0.12 : 0.3)
                        : own(33) < 0.6 ? 0.4 * std::sqrt(std::max(0.0, down))
                                        : 0.38;
    // Row 0 stays free for the lamps, and places where own(31) is 0.82 or more stay empty. The
    // same number picks the colour: 0.25 gives 25 % 6 = 1, the second one.
    if (ware.y > 0 && own(31) < 0.82 && down > 0 && ware.v < 0.93 && x < wide) {
        ink = mix(Ink::of(colours[static_cast<int>(own(31) * 100) % 6]), base, 0.2) * (1.12 - 0.25 * v - 0.7 * x * x);
        if (down > 0.5 && down < 0.75) ink = mix(ink, Ink::of(0xFFF6E4), 0.6);
    }
    if (ware.y > 0 && ware.v >= 0.93) ink = x < 0.2 ? Ink::of(0xF4EEDC) : base * 0.4;
    const double side = std::abs(u - 0.5), head = std::hypot(side / 0.042, (v - 0.47) / 0.062);
    // Above the shoulders the half width is -1, so side - shoulders is at least 1 there and no
    // body is painted. Below, it grows from 0.035 to 0.085 at v = 0.59. Several other figures here
    // use the same trick.
    const double shoulders = v > 0.53 ? 0.035 + 0.05 * std::sqrt(std::min(1.0, (v - 0.53) / 0.06)) : -1;
    ink = mix(ink, side < 0.045 && v > 0.6 ? Ink::of(0x2C4A5C) : Ink::of(0xE8E0D0),
              rise(0.004, -0.004, side - shoulders));
    const bool isEye = std::hypot(side - 0.016, v - 0.475) < 0.005;
    return behindPanes(u, v, mix(ink, Ink::of(v < 0.45 || isEye ? 0x2A2020 : 0xE8B890), rise(1.06, 0.94, head)));
}

/// The front of a vending machine: lit cans and bottles with a button below each.
Ink cans(double u, double v, const Ink& base) {
    const Cell can = cellAt(u, v, 7, 5);
    auto own = [&can](int what) { return chance(can.x, can.y, what); };
    const uint32_t tins[] = {0xD8342C, 0x2C7CC4, 0xF0B428, 0x3CA05C, 0xF4F0E4, 0xE06CA0, 0x6A4AA8};
    const double x = std::abs(can.u - 0.5), top = can.y % 2 == 0 ? 0.14 : 0.3;
    const bool isBottle = can.y % 2 == 0, isNeck = isBottle && can.v < 0.32;
    Ink ink = mix(base, Ink{1, 1, 1}, 0.55) * (0.92 + 0.12 * can.v);
    if (can.v > top && can.v < 0.8 && x < (isNeck ? 0.1 : 0.27)) {
        // chance has to stay below 1 here, as 7 times its value is the index into seven colours.
        ink = Ink::of(tins[static_cast<int>(own(41) * 7)]);
        if (can.v > 0.46 && can.v < 0.64) ink = mix(ink, Ink{1, 1, 1}, 0.75);
        ink = ink * (1.15 - 1.6 * x);
    } else if (can.v > 0.84) ink = x < 0.2 && can.v < 0.95 ? Ink::of(own(42) < 0.2 ? 0xFF5040 : 0x50C8FF) : base * 0.35;
    return mix(Ink::of(0x23242C), ink, rise(0.02, 0.03, std::min(std::min(u, 1 - u), std::min(v, 1 - v))));
}

/// A noodle house: guests at the counter, seen from behind, steam in the light, and a curtain with painted bowls above.
Ink diner(double u, double v, const Ink& base) {
    const Cell seat = cellAt(u, v, 5, 1), jar = cellAt(u, v, 17, 1);
    const auto own = [&seat](int what) { return chance(seat.x, 7, what); };
    const double x = seat.u - 0.5, lamp = std::hypot((u - 0.5) * 0.7, v - 0.42);
    Ink ink = mix(base * 0.8, Ink::of(0xFFF2D4), 0.85 * rise(0.55, 0.05, lamp));
    // Shelves with jars behind the counter, blurred by the steam
    const double jarHigh = 0.05 + 0.05 * chance(jar.x, 3, 31), jarDown = (v - 0.56 + jarHigh) / jarHigh;
    const double jarWide = 0.34 - 0.14 * rise(0.3, 0.1, jarDown);
    ink = mix(ink, base * (0.45 + 0.3 * chance(jar.x, 3, 32)),
              0.75 * rise(jarWide + 0.08, jarWide - 0.08, std::abs(jar.u - 0.5)) * rise(0, 0.1, jarDown) * (v < 0.56));
    ink = mix(ink, Ink::of(0x6A3A24), line(v - 0.566, 0.012, 0.004));
    ink = mix(ink, Ink::of(0xFFF6E6), 0.5 * rise(-0.1, 0.7, clouds(u * 5, v * 3, 37, 4, 5)) * rise(0.85, 0.6, v));
    ink = mix(ink, Ink::of(0x7A4428) * (1.2 - 0.4 * rise(0.8, 0.82, v)), rise(0.782, 0.79, v));
    // Where own(34) is 0.8 or more the seat stays empty. The guest is painted as neck, shirt, then
    // head, so that each covers the edge of the one before. `shirts` has one colour per seat and
    // needs as many entries as `seat` has columns.
    if (own(34) < 0.8) {
        const uint32_t shirts[] = {0x34486A, 0x7A3A30, 0x3A3640, 0x40583E, 0x8A7A66};
        const double side = x + 0.1 * (own(36) - 0.5), top = 0.6 + 0.05 * own(35), down = v - top;
        const double head = std::hypot(side / 0.135, (down - 0.045) / 0.05), neck = rise(0.075, 0.055, std::abs(side));
        const double back = down > 0.1 ? 0.1 + 0.21 * std::sqrt(std::min(1.0, (down - 0.1) / 0.07)) : -1;
        const double edge = std::abs(side) - back, rim = 0.55 * rise(-0.06, 0, edge) * rise(0.3, 0.1, down);
        ink = mix(ink, Ink::of(0x9A6242), neck * rise(0.06, 0.07, down) * rise(0.14, 0.12, down));
        ink = mix(ink, mix(Ink::of(shirts[seat.x]) * (1 - 1.3 * down), base, rim), rise(0.015, -0.015, edge));
        ink = mix(ink, mix(Ink::of(own(37) < 0.3 ? 0x5A3A2A : 0x2C201E), base, 0.45 * rise(0.7, 1, head)),
                  rise(1.08, 0.92, head));
    }
    // The curtain consists of six cloths. The light behind them shines through.
    const double across = cellAt(u, v, 6, 1).u - 0.5, y = (v - 0.235) / 0.21; // position in the bowl's picture
    // Near a cloth's sides `slit` falls to 0 and opens a gap; above v = 0.12 the added 1 closes
    // it, so the cloths hang together at the top. The sum can exceed 1, hence the min below.
    const double hem = 0.37 + 0.006 * std::sin(u * 40), slit = rise(0.015, 0.03, 0.5 - std::abs(across)) + (v < 0.12);
    const double folds = 0.9 + 0.14 * std::sin(u * 95 + 2 * std::sin(u * 17)) * rise(0.05, 0.35, v);
    const double cloth = rise(hem + 0.004, hem - 0.004, v) * std::min(1.0, slit);
    const bool isBowl = y > 0.02 && y < 0.24 && std::hypot(across, y - 0.02) < 0.27;
    const bool isRim = std::abs(y + 0.02) < 0.025 && std::abs(across) < 0.31;
    // Gives three wavy lines: the remainder is below 0.06 up to 0.03 from the middle, and again
    // from 0.11 to 0.17 on either side.
    const bool isSteam = y > -0.36 && y < -0.1 && std::abs(across) < 0.2 &&
                         std::fmod(std::abs(across + 0.03 * std::sin(y * 26)) + 0.03, 0.14) < 0.06;
    const Ink dye = isBowl || isRim || isSteam ? Ink::of(0xF2E6CE) : Ink::of(0x2C3C6E);
    ink = mix(ink, mix(dye, base, 0.12 + 0.12 * rise(0.1, 0.35, v)) * folds, cloth);
    if (v > 0.045 && v < 0.06) ink = Ink::of(0x8A5A34);
    return behindPanes(u, v, ink);
}

/// Three dresses on their stands, each in a light of its own.
Ink dresses(double u, double v, const Ink& base) {
    Cell bay = cellAt(u, v, 3, 1);
    const uint32_t silks[] = {0xC8304C, 0x2C8C8C, 0xE0A030};
    const double x = std::abs(bay.u - 0.5), down = (v - 0.27) / 0.55; // 0 at the shoulders, 1 at the hem
    // Half the width: 0.17 at the shoulders, 0.1 at the waist, where `down` is 0.35, and 0.295 at
    // the hem. Both branches give 0.1 at the waist, so the outline has no step.
    const double wide = down < 0.35 ? 0.17 - 0.2 * down : 0.1 + 0.3 * (down - 0.35);
    Ink ink = mix(base * 0.55, mix(base, Ink{1, 1, 1}, 0.5), rise(0.5, 0.1, x + 0.2 * (1 - v))) * (v > 0.9 ? 0.6 : 1);
    if (x < 0.02 && v > 0.2 && v < 0.93) ink = Ink::of(0x3A3038);
    if (std::hypot(x / 0.07, (v - 0.17) / 0.055) < 1) ink = Ink::of(0xF0E4D8);
    if (down > 0 && down < 1 && x < wide) {
        const double fold = down > 0.4 ? 0.12 * std::sin(bay.u * 70) : 0;
        ink = std::abs(down - 0.36) < 0.025 ? Ink::of(0x2A2028) : Ink::of(silks[bay.x]) * (1.05 + fold - 0.8 * x);
    }
    return behindPanes(u, v, ink);
}

/// Bills on a board, pasted over each other.
Ink posters(double u, double v, const Ink& base) {
    Ink ink = base * grain(u, v, 0.2);
    const uint32_t papers[] = {0xD84C3C, 0xE8B84A, 0x3C7C9C, 0xE4DCCC, 0x8A4C8C, 0x4C8C6C};
    // Later bills cover earlier ones. They hang in six columns and two rows: bill 8 gets column 2
    // and, by integer division, row 1, so its middle lies near u = 0.42, v = 0.75. x and y are
    // measured in columns and rows.
    for (int bill = 0; bill < 12; ++bill) {
        auto own = [bill](int what) { return chance(bill, what, 36); };
        const double x = (u - (bill % 6 + 0.5 + 0.3 * (own(1) - 0.5)) / 6) * 6,
                     y = (v - (bill / 6 + 0.5 + 0.14 * (own(2) - 0.5)) / 2) * 2;
        // A turn by a small angle without sine and cosine: `lean` is at most 0.08 either way,
        // where the difference hardly shows.
        const double lean = 0.16 * (own(3) - 0.5), across = x + lean * y, down = y - lean * x;
        // The last condition tears off the lower left corner. As down - across can't exceed 0.89
        // on a bill, those with own(4) above 0.68 stay whole. Skipping the point keeps what lies
        // below the bill visible.
        if (std::abs(across) > 0.47 || std::abs(down) > 0.42 || down - across > 0.55 + 0.5 * own(4)) continue;
        const Ink paper = Ink::of(papers[static_cast<int>(own(5) * 6)]),
                  print = Ink::of(own(6) < 0.5 ? 0x2A2430 : 0xF6EEDC);
        const bool isText =
            std::abs(across) < 0.36 && (std::abs(down + 0.29) < 0.06 || (down > 0.2 && std::fmod(down * 14, 1) > 0.5));
        const bool isPicture = std::hypot(across + 0.1 * own(7), (down + 0.02) * 1.2) < 0.15 + 0.08 * own(8);
        ink = (isText || isPicture ? mix(paper, print, 0.85) : paper) * grain(u, v, 0.18);
    }
    return ink;
}

/// The windows of a bus or a train at night, with passengers.
Ink riders(double u, double v, const Ink& base) {
    const Cell pane = cellAt(u, v, 4, 1), seat = cellAt(u, v, 12, 1);
    const double x = std::abs(seat.u - 0.5), own = chance(seat.x, 2, 37), top = 0.34 + 0.12 * chance(seat.x, 3, 37);
    const Ink light = mix(base, Ink{1, 1, 1}, 0.5 * rise(0.7, 0, v)) * (1.02 - 0.3 * v);
    const Ink room = mix(light, base * 0.55, rise(0.71, 0.73, v));
    const double head = std::hypot(x / 0.2, (v - top - 0.12) / 0.13), down = (v - top - 0.22) / 0.2; // 0 at the neck
    const double shoulders = down > 0 ? 0.1 + 0.3 * std::sqrt(std::min(1.0, down)) : -1;
    const Ink shade = mix(Ink::of(own < 0.2 ? 0x4A4058 : 0x34303C), base, 0.12);
    // The larger of head and shoulders counts, so that the passenger is one flat shadow without a
    // seam at the neck.
    const double isThere = own < 0.5 ? std::max(rise(1.12, 0.88, head), rise(0.06, -0.06, x - shoulders)) : 0;
    return mix(Ink::of(0x23242C), mix(room, shade, isThere),
               rise(0.02, 0.035, std::min(pane.u, 1 - pane.u)) * rise(0.03, 0.06, std::min(v, 1 - v)));
}

/// The windscreen of a bus, with the driver and passengers behind him.
Ink windscreen(double u, double v, const Ink& base) {
    const double x = (u - 0.72) * 1.6, y = v - 0.42, wheel = std::hypot((u - 0.72) * 1.2, (v - 0.98) * 1.6);
    // `size` is half the width of the head, which is 1.2 times as high as wide. The shoulders
    // begin 1.3 sizes below the middle of the face and widen from 1 to 3 sizes.
    const auto person = [](double across, double down, double size) { // (0, 0) is the middle of the face
        const double shoulders =
            down > 1.3 * size ? size * (1 + 2 * std::sqrt(std::min(1.0, (down / size - 1.3)))) : -1;
        return std::max(rise(1.06, 0.94, std::hypot(across / size, down / size / 1.2)),
                        rise(0.01, -0.01, std::abs(across) - shoulders));
    };
    Ink ink = mix(base, Ink{1, 1, 1}, 0.5 * rise(0.6, 0, v)) * (1.02 - 0.35 * v);
    for (const double at : {0.12, 0.3, 0.47})
        ink = mix(ink, mix(Ink::of(0x4A4058), base, 0.25), person((u - at) * 1.6, v - 0.4 - 0.1 * at, 0.06));
    // First the whole driver in the colour of his jacket, then the ellipse of his head again in
    // the colour of skin; its 0.12 is 0.1 * 1.2 from `person`. The wheel comes after him, as it is
    // in front.
    ink = mix(ink, Ink::of(0x2C4A6A), person(x, y, 0.1));
    ink = mix(ink, Ink::of(0xE8B890), rise(1.06, 0.94, std::hypot(x / 0.1, y / 0.12)));
    if (std::abs(x) < 0.12 && y > -0.14 && y < -0.03) ink = Ink::of(0x22344C);      // his cap
    if (std::hypot(std::abs(x) - 0.035, y - 0.01) < 0.012) ink = Ink::of(0x2A2020); // his eyes
    ink = mix(ink, Ink::of(0x2A2028), line(wheel - 0.26, 0.022, 0.01));
    const double edge = std::min(std::min(u, 1 - u) * 1.6, std::min(v, 1 - v));
    return mix(Ink::of(0x23242C), ink, rise(0.03, 0.045, edge) * rise(0.008, 0.014, std::abs(u - 0.5)));
}

/// White road paint, worn by wheels and rain. Partly transparent, so that the road shows through.
Ink roadPaint(double u, double v, const Ink& base) {
    const double worn = rise(-0.1, 0.45, clouds(u * 6, v * 6, 87, 4, 6));
    // The factor is 0.82 on fresh paint and 0.82 * 0.2 = 0.164 where the paint is fully worn.
    return (base * grain(u, v, 0.1)).faded(0.82 * (1 - 0.8 * worn));
}

/// The screen of a game machine: rows of invaders, shots, and the player's gun.
Ink invaders(double u, double v, const Ink& base) {
    constexpr int shape[] = {0x18, 0x3C, 0x7E, 0xDB, 0xFF, 0x24, 0x5A, 0xA5}; // 8 by 8 points
    const Cell one = cellAt(u, v, 6, 6);
    // A cell has 10 by 10 points; taking off 1 leaves an empty border around the figure, with x
    // and y from -1 to 8. The range is tested before the shift and the array access, which can't
    // take a negative number.
    const int x = static_cast<int>(one.u * 10) - 1, y = static_cast<int>(one.v * 10) - 1;
    const bool isPoint = x >= 0 && x < 8 && y >= 0 && y < 8 && (shape[y] >> x & 1) != 0;
    const uint32_t rows[] = {0, 0xFF5AA0, 0xFFD84A, 0x5AE0FF};
    if (one.y > 0 && one.y < 4 && one.x > 0 && one.x < 5 && isPoint) return Ink::of(rows[one.y]);
    const bool isShip = v > 0.86 && v < 0.94 && std::abs(u - 0.6) < (v < 0.89 ? 0.02 : 0.07);
    const bool isShot = std::abs(u - 0.6) < 0.01 && v > 0.7 && v < 0.78;
    return isShip || isShot ? mix(base, Ink{1, 1, 1}, 0.3) : base * (0.1 + 0.05 * std::sin(v * 256 * std::numbers::pi));
}

const Strokes teacupStrokes = {{{20, 50}, {23, 70}, {32, 84}, {60, 84}, {69, 70}, {72, 50}, {20, 50}},
                               {{72, 55}, {85, 55}, {88, 64}, {82, 72}, {69, 73}},
                               {{12, 92}, {80, 92}},
                               {{32, 42}, {28, 34}, {35, 26}, {31, 18}},
                               {{46, 40}, {42, 30}, {50, 20}, {45, 10}},
                               {{60, 42}, {56, 34}, {63, 26}, {59, 18}}};

// Draws strokes as glowing tubes. The glow on the board fades with the distance, from 0.6 at the
// middle of a tube to 0.6 * exp(-2.2) = 0.07 at a distance of 0.1. The tube itself is painted over
// it, much paler than the base.
Ink bentTubes(const Strokes& strokes, double u, double v, const Ink& base) {
    const double far = farFrom(strokes, u, v);
    const Ink board = mix(base * 0.08, base, 0.6 * std::exp(-far * 22));
    return mix(board, mix(base, Ink{1, 1, 1}, 0.65), disc(far, 0.009, 0.006));
}
Ink cat(double u, double v, const Ink& base) { return bentTubes(catStrokes, u, v, base); }
Ink teacup(double u, double v, const Ink& base) { return bentTubes(teacupStrokes, u, v, base); }

/// The inside of a lit window: a lamp's light, and curtains on both sides.
Ink room(double u, double v, const Ink& base) {
    const double far = std::hypot((u - 0.62) * 1.2, v - 0.2), fold = 0.08 * std::sin(u * 90);
    return mix(base * 0.8, mix(base, Ink::of(0xFFF4D8), 0.6), rise(0.75, 0.05, far)) *
           (1.05 - 0.3 * v + fold * rise(0.3, 0.1, std::min(u, 1 - u)));
}
// u counts 0.7 times, so the frame reaches 0.05 of the height but 0.07 of the width into the
// picture. A crossbar lies at v = 0.3.
Ink windowFrame(double u, double v, const Ink& inside) {
    const double edge = std::min(std::min(u, 1 - u) * 0.7, std::min(v, 1 - v));
    return mix(Ink::of(0x23242C), inside, rise(0.035, 0.05, edge) * rise(0.008, 0.014, std::abs(v - 0.3)));
}
// The person is a shadow of head, hair and shoulders, joined by taking the largest of the three.
// The curtains hang in front of it, so they are mixed in later, and the frame comes last.
Ink lodger(double u, double v, const Ink& base) {
    const Ink shade = Ink::of(0x3A2A34);
    const double curtain = 0.2 + 0.07 * std::sin(v * 5 + 1), x = std::abs(u - 0.47);
    const double head = std::hypot(x / 0.1, (v - 0.47) / 0.075),
                 hair = std::hypot((u - 0.455) / 0.125, (v - 0.48) / 0.1);
    const double shoulders = v > 0.58 ? 0.09 + 0.17 * std::sqrt(std::min(1.0, (v - 0.58) / 0.14)) : -1;
    Ink ink = room(u, v, base);
    ink = mix(ink, shade,
              0.9 * std::max({rise(1.06, 0.96, head), rise(1.06, 0.96, hair), rise(0.01, -0.01, x - shoulders)}));
    const Ink cloth = mix(base, Ink::of(0xB84A5C), 0.55) * (0.75 + 0.2 * std::sin(u * 80));
    return windowFrame(u, v, mix(ink, cloth, rise(0.01, -0.01, std::min(u, 1 - u) - curtain)));
}

/// A cat and a plant on the sill, a paper lamp above them.
Ink sill(double u, double v, const Ink& base) {
    const Ink shade = Ink::of(0x2C2430);
    Ink ink = room(u, v, base);
    ink = mix(ink, Ink::of(0xFFF8E4), rise(1.1, 0.9, std::hypot((u - 0.64) / 0.15, (v - 0.2) / 0.08)));
    const double x = u - 0.34, body = std::hypot(x / (0.11 + 0.05 * rise(0.6, 0.9, v)), (v - 0.81) / 0.15);
    const double head = std::hypot(x / 0.095, (v - 0.62) / 0.06),
                 ear = std::max(std::abs(std::abs(x) - 0.062) * 1.4 - (v - 0.53) * 0.6, 0.53 - v);
    // Distance from a ring around (0.5, 0.86), of which `isCat` uses just the part below v = 0.84.
    const double tail = std::abs(std::hypot((u - 0.5) / 1.2, v - 0.86) - 0.07);
    const bool isCat = body < 1 || head < 1 || (ear < 0 && v < 0.62) || (tail < 0.018 && v > 0.84);
    // A full turn times 3.2 gives about 20 leaves. atan2 goes down to -pi and the product to
    // -10.1, so adding 20 keeps fmod's argument positive.
    const double leaf = std::hypot((u - 0.76) * 1.2, v - 0.74),
                 ray = std::fmod(std::atan2(v - 0.86, u - 0.76) * 3.2 + 20, 1);
    const bool isPlant =
        (std::abs(u - 0.76) < 0.07 && v > 0.85) || (leaf < 0.17 && v < 0.86 && std::abs(ray - 0.5) < 0.3);
    if (isCat) ink = shade;
    else if (isPlant) ink = v > 0.85 ? Ink::of(0x9A4A34) : Ink::of(0x2E5238);
    return windowFrame(u, v, v > 0.95 ? base * 0.4 : ink);
}

/// A town house, a storey in each picture: small tiles below a ledge, above it plaster with cables and slips of paper.
Ink tenement(double u, double v, const Ink& base) {
    // `ledge` splits the wall into three: tiles from 0.02 on, the ledge itself from 0 to 0.02,
    // where the brightness falls from 1.25 to 0.75, and the plaster above it.
    const double ledge = v - 0.56;
    const Cell tile = cellAt(u, v, 24, 24);
    if (ledge > 0.02) {
        const double own = chance(tile.x, tile.y, 83),
                     shine = 1.1 - 0.2 * (tile.u + tile.v) * rise(0.1, 0.2, tile.edge(1, 1));
        const Ink glaze = mix(mix(base, Ink::of(0xE4E0D0), 0.3), Ink::of(0x3C5A60), own < 0.16 ? 0.5 : 0.2 * own);
        const Ink tiles = mix(base * 0.45, glaze * shine, rise(0.05, 0.12, tile.edge(1, 1)));
        // The comparison counts as 0 or 1, so the few tiles with `own` above 0.985 give way almost
        // entirely to a dark gap.
        return mix(tiles, base * 0.5, (own > 0.985) * 0.9) * (grain(u, v, 0.08) * (1 - 0.25 * rise(0.85, 1, v)));
    }
    if (ledge > 0) return base * (1.25 - 25 * ledge);
    const double rain = clouds(u * 16, v * 2, 84, 4, 2), damp = rise(0.25, 0.6, clouds(u * 4, v * 4, 85, 4, 4));
    Ink wall = mix(base, base * 0.72, damp) * (grain(u, v, 0.1) + 0.1 * rain);
    for (const double at : {0.07, 0.1, 0.13}) { // cables that sag between their hooks
        // The sag is 0 at u = 0, 0.5 and 1, so the cables meet where two pictures stand side by
        // side. Lower cables sag more: 0.031 for the first, 0.039 for the last.
        const double far = v - at - 0.022 * std::abs(std::sin(u * 2 * std::numbers::pi)) * (1 + 6 * at);
        wall = mix(wall * (1 - 0.25 * line(far - 0.008, 0.006, 0.008)), Ink::of(0x26262E), line(far, 0.005, 0.003));
    }
    const uint32_t papers[] = {0xE8E0C8, 0xE8C46A, 0xD88A8A, 0xA8C8D4};
    for (int slip = 0; slip < 3; ++slip) {
        auto own = [slip](int what) { return chance(slip, what, 86); };
        const double x = u - 0.1 - 0.8 * own(1), y = v - 0.3 - 0.2 * own(2), lean = 0.3 * (own(3) - 0.5);
        const double across = (x + lean * y) / 0.035, down = (y - lean * x) / 0.022;
        if (std::abs(across) > 1 || std::abs(down) > 1) continue;
        // Adding 4 keeps fmod's argument positive in the upper half of the slip, where `down` is
        // negative.
        const bool isPrint = std::abs(across) < 0.8 && std::abs(down) < 0.7 && std::fmod(down * 1.6 + 4, 1) > 0.45;
        wall = Ink::of(papers[static_cast<int>(own(4) * 4)]) * (isPrint ? 0.45 : 0.95);
    }
    return wall;
}

/// A clipped hedge; somebody has hung small lights into it.
Ink hedge(double u, double v, const Ink& base) {
    // Turns a point into the leaf's own directions, length and width. The leaf's outline and its
    // shading both use it and so agree on the angle. 3.2 is about half a turn, which is enough for
    // an outline that looks the same upside down.
    const auto across = [](double x, double y, int column, int row) {
        const double turn = 3.2 * chance(column, row, 63);
        return std::pair(x * std::cos(turn) + y * std::sin(turn), y * std::cos(turn) - x * std::sin(turn));
    };
    const Nearest one = nearestAt(u * 16, v * 16, 16, 16, 0.8, 61, [&](double x, double y, int column, int row) {
        const auto [length, width] = across(x, y, column, row);
        return std::hypot(length * 0.8, width * 1.6);
    });
    const double who = chance(one.column, one.row, 64),
                 side = across(one.x, one.y, one.column, one.row).second - 0.5 * one.y;
    const Ink leaf = mix(base, Ink::of(0x9CB858), 0.35 * who) * (0.75 + 0.5 * who + 0.5 * side);
    Ink ink = mix(base * 0.3, leaf, rise(0.62, 0.4, one.far));
    const Cell bulb = cellAt(u, v, 4, 4);
    // Bulbs stay between 0.3 and 0.7 of their cell. At a distance of 0.3 the glow is down to 0.5 *
    // exp(-2.7) = 0.03, so the cell's border hardly shows.
    const double light =
        std::hypot(bulb.u - 0.3 - 0.4 * chance(bulb.x, bulb.y, 65), bulb.v - 0.3 - 0.4 * chance(bulb.x, bulb.y, 66));
    ink = mix(ink, Ink::of(0xFFC870), 0.5 * std::exp(-light * 9));
    return mix(ink, Ink::of(0xFFF4D0), disc(light, 0.045, 0.03));
}

/// An air conditioner: the grille before its fan, and the slots beside it.
Ink fan(double u, double v, const Ink& base) {
    // The factor 1.43 makes the fan round in a picture 1.43 times as wide as high. Its circle ends
    // at u = 0.37 + 0.42 / 1.43 = 0.66, before the slots begin at 0.74.
    const double edge = std::min(std::min(u, 1 - u), std::min(v, 1 - v)), x = (u - 0.37) * 1.43, y = v - 0.5,
                 far = std::hypot(x, y);
    // Three times the angle gives three blades without a break where atan2 jumps by a full turn;
    // far * 9 bends them. `ring` is 0.5 in the middle of a wire of the grille.
    const double ring = std::abs(std::fmod(far * 16, 1) - 0.5), blade = std::sin(3 * std::atan2(y, x) + far * 9);
    Ink ink = base * (grain(u, v, 0.08) * (1.05 - 0.15 * v));
    if (far < 0.42) ink = ring > 0.34 || far < 0.06 ? base * 0.9 : Ink::of(0x22262C) * (1 + 0.7 * rise(0, 0.4, blade));
    else if (u > 0.74 && u < 0.93 && v < 0.7) ink = ink * (std::fmod(v * 12, 1) < 0.4 ? 0.5 : 1);
    const double run = rise(0.1, 0.6, noise(u * 12, v * 1.5, 67)) * v;
    return mix(ink, Ink::of(0x6A4A34), 0.5 * run) * (0.6 + 0.4 * rise(0, 0.03, edge));
}

/// The painted side of a game machine: faintly glowing rings, bolts and waves.
Ink arcade(double u, double v, const Ink& base) {
    const uint32_t paints[] = {0xFF4FA0, 0x35D6F0, 0xFFD84A, 0xB070FF};
    Ink ink = base * (0.9 + 0.1 * v);
    const Cell sign = cellAt(u, v, 4, 4);
    auto own = [&sign](int what) { return chance(sign.x, sign.y, what); };
    const double turn = 6.3 * own(71), a = sign.u - 0.35 - 0.3 * own(72), b = sign.v - 0.35 - 0.3 * own(73);
    const double x = a * std::cos(turn) + b * std::sin(turn), y = b * std::cos(turn) - a * std::sin(turn);
    double far = 1;
    // Each case gives a distance that is near or below 0 on the lines of its sign, so that one
    // `rise` after the switch paints them all. own(74) * 5 is cut to 0 to 4, and the default case
    // takes the 4.
    switch (static_cast<int>(own(74) * 5)) {
    case 0: far = std::abs(std::hypot(x, y) - 0.16); break;
    case 1: far = std::abs(x) < 0.26 ? std::abs(y - 0.07 * std::sin(x * 30)) : 1; break;
    case 2: far = std::max(std::abs(y) - 0.02, std::abs(x) - 0.2); break;
    case 3: far = std::abs(std::max(std::abs(x) * 1.7 + y, -y * 1.3) - 0.14); break;
    default: far = std::hypot(x, y) - 0.04; break;
    }
    return mix(ink, Ink::of(paints[static_cast<int>(own(75) * 4)]), 0.85 * rise(0.05, 0.03, far));
}

/// Graffiti on a closed shutter: strokes with an outline.
Ink sprayed(const Strokes& strokes, double u, double v, const Ink& base, const Ink& paint, const Ink& other) {
    const double slat = std::fmod(v * 22, 1), run = rise(0.1, 0.6, noise(u * 24, v * 2, 76));
    Ink sheet = base * (grain(u, v, 0.08) * (0.72 + 0.4 * slat));
    sheet = mix(sheet, Ink::of(0x6A4A38), 0.35 * run);
    const double far = farFrom(strokes, u, (v - 0.12) / 0.8) + 0.004 * noise(u * 20, v * 20, 77);
    const double cloud = std::hypot((u - 0.5) / 0.46, (v - 0.5) / 0.42) + 0.12 * noise(u * 5, v * 5, 78);
    sheet = mix(sheet, other * (0.75 + 0.35 * slat), 0.75 * rise(1, 0.9, cloud));
    // The dark line reaches 0.05 from the stroke and the paint over it 0.03, so an outline of
    // about 0.02 stays visible.
    sheet = mix(sheet, Ink::of(0x1E1A28), rise(0.05, 0.042, far));
    return mix(sheet, mix(paint, Ink::of(0xFFF0E0), rise(0.7, 0.2, v)) * (0.8 + 0.3 * slat), rise(0.03, 0.024, far));
}
Ink shutterCat(double u, double v, const Ink& base) {
    return sprayed(catStrokes, u, v, base, Ink::of(0xF0508C), Ink::of(0x3C7CB4));
}
const Strokes fishStrokes = {
    {{12, 50}, {30, 32}, {52, 28}, {70, 40}, {88, 28}, {84, 50}, {88, 72}, {70, 60}, {52, 72}, {30, 68}, {12, 50}},
    {{27, 45}, {29, 47}},
    {{40, 34}, {45, 50}, {40, 66}},
    {{54, 42}, {60, 50}, {54, 58}},
    {{20, 14}, {23, 18}},
    {{32, 8}, {36, 13}}};
Ink shutterFish(double u, double v, const Ink& base) {
    return sprayed(fishStrokes, u, v, base, Ink::of(0xF0A03C), Ink::of(0x7A4A9C));
}

/// A bicycle on a transparent background. The picture is 1.7 times as wide as high.
Ink bicycle(double u, double v, const Ink& base) {
    const double x = u * 1.7, y = v;
    auto bar = [x, y](double ax, double ay, double bx, double by) { return farFrom(x, y, ax, ay, bx, by); };
    Ink ink = base.faded(0);
    for (const double hub : {0.33, 1.37}) {
        // atan2 * 8 / pi runs from -8 to 8, which makes 16 spokes; adding 16 keeps fmod's argument
        // positive. Multiplying by `far` below turns the angle into a length, so that a spoke is
        // equally thick from hub to rim.
        const double far = std::hypot(x - hub, y - 0.68),
                     spoke = std::abs(std::fmod(std::atan2(y - 0.68, x - hub) * 8 / std::numbers::pi + 16, 1) - 0.5);
        if (far < 0.3 && (far > 0.255 || far < 0.03)) ink = Ink::of(far > 0.27 ? 0x22222A : 0xB4BCC0);
        else if (far < 0.26 && spoke * far < 0.016) ink = Ink::of(0x9AA2A8);
    }
    const double frame = std::min({bar(0.33, 0.68, 0.6, 0.3), bar(0.33, 0.68, 0.78, 0.7), bar(0.78, 0.7, 0.58, 0.22),
                                   bar(0.6, 0.3, 1.22, 0.26), bar(0.78, 0.7, 1.23, 0.32), bar(1.2, 0.18, 1.37, 0.68)});
    if (frame < 0.022) ink = base * (1.15 - 12 * frame);
    if (bar(0.5, 0.19, 0.66, 0.19) < 0.032 || bar(1.2, 0.14, 1.1, 0.1) < 0.02) ink = Ink::of(0x3A2A24);
    if (std::abs(x - 1.36) < 0.15 - 0.12 * (y - 0.1) && y > 0.1 && y < 0.32) // a basket
        ink = std::fmod(x * 18, 1) < 0.35 || std::fmod(y * 18, 1) < 0.35 ? Ink::of(0xB08A58) : ink;
    return ink;
}

/// Steam that rises from a pot, partly transparent.
Ink steam(double u, double v, const Ink& base) {
    // The constant 3 makes the sway depend on the height alone, so the column bends as a whole.
    // `wide`, its extent to each side, is 0.12 at the pot and 0.42 at the top.
    const double sway = 0.12 * clouds(3, v * 2.5, 79, 2), wide = 0.12 + 0.3 * (1 - v);
    const double inner = rise(wide, wide * 0.2, std::abs(u - 0.5 + sway)), curl = clouds(u * 4, v * 5 + 3, 80, 4);
    // The clamp keeps dense curls from raising the opacity above 0.5 and thin ones from pushing it
    // below 0. The factors with v let the steam fade out at the top and at the pot.
    return base.faded(0.5 * inner * rise(0, 0.4, v) * rise(1, 0.85, v) * std::clamp(0.7 + 1.1 * curl, 0.0, 1.0));
}

/// A paper lantern: paper over hoops, with a wooden rim above and below, and the flame's light in the middle.
Ink lantern(double u, double v, const Ink& base) {
    const double hoop = std::abs(std::fmod(v * 9, 1) - 0.5), light = std::hypot((u - 0.5) * 0.8, v - 0.55);
    const Ink paper = mix(base, Ink::of(0xFFF0B8), 0.75 * rise(0.6, 0, light)) * (0.86 + 0.14 * rise(0.5, 0.36, hoop));
    return mix(paper, Ink::of(0x4A2418), rise(0.09, 0.06, std::min(v, 1 - v)));
}

/// A lit advertisement for the night market: a large moon over roofs, lanterns, and a rabbit that looks up.
Ink advert(double u, double v, const Ink& base) {
    const double edge = std::min(std::min(u, 1 - u) * 0.67, std::min(v, 1 - v)),
                 moon = std::hypot(u - 0.5, (v - 0.62) * 1.45);
    Ink ink = mix(base * 0.55, mix(base, Ink::of(0xFF7AA8), 0.6), rise(0.1, 0.95, v));
    ink = mix(ink, Ink::of(0xFFE6B0), 0.5 * rise(0.55, 0.3, moon));
    ink = mix(ink, Ink::of(0xFFF2D0) * (0.97 + 0.05 * clouds(u * 5, v * 7, 81, 3)), rise(0.31, 0.3, moon));
    // Each seventh of the width is a roof with a height of its own, and its ends lie 0.02 higher
    // than its middle.
    const double roof =
        0.88 - 0.05 * chance(static_cast<int>(u * 7), 1, 82) - 0.04 * std::abs(std::fmod(u * 7, 1) - 0.5);
    const double x = u - 0.5, body = std::hypot(x / 0.1, (v - 0.83) / 0.07),
                 head = std::hypot((x - 0.03) / 0.06, (v - 0.745) / 0.036);
    const double ears = std::min(std::hypot((x - 0.005) / 0.017, (v - 0.69) / 0.045),
                                 std::hypot((x - 0.05) / 0.017, (v - 0.69) / 0.045));
    if (v > roof || std::min({body, head, ears}) < 1) ink = Ink::of(0x2A1E4A);
    for (const double at : {0.16, 0.84}) {
        const double lamp = std::hypot((u - at) / 0.075, (v - 0.44 - 0.09 * (at > 0.5)) / 0.045);
        if (lamp < 1) ink = Ink::of(0xFF5A3C) * (1.15 - 0.3 * lamp);
    }
    return mix(Ink::of(0x2A2C34), ink, rise(0.02, 0.028, edge));
}

} // namespace

// The painting functions are local to this file, so other code reaches them through this table, by
// name. Helpers such as `room`, `bentTubes` and `sprayed` aren't listed, as they only serve other
// patterns.
const Patterns streetPatterns = {
    {"shop", shop},
    {"cans", cans},
    {"diner", diner},
    {"dresses", dresses},
    {"posters", posters},
    {"riders", riders},
    {"windscreen", windscreen},
    {"roadpaint", roadPaint},
    {"invaders", invaders},
    {"cat", cat},
    {"teacup", teacup},
    {"lodger", lodger},
    {"sill", sill},
    {"hedge", hedge},
    {"tenement", tenement},
    {"fan", fan},
    {"arcade", arcade},
    {"bicycle", bicycle},
    {"steam", steam},
    {"lantern", lantern},
    {"advert", advert},
    {"shutter_cat", shutterCat},
    {"shutter_fish", shutterFish},
};
