/*
 * Turns colours and positions into values that callers paint with: blending, the shape of a star
 * and repeatable noise. `scramble` is the one source of randomness: `chance` scales its hash,
 * `noise` picks the gradients of grid points with it, and `clouds` adds up layers of `noise`.
 * Nothing here keeps state, so equal arguments give equal results in whatever order the calls
 * come.
 */
#include "tools/models/Painting.h"

static uint32_t byteOf(double part) { return static_cast<uint32_t>(std::clamp(part, 0.0, 1.0) * 255 + 0.5); }

uint32_t Ink::argb() const { return byteOf(a) << 24 | byteOf(r) << 16 | byteOf(g) << 8 | byteOf(b); }

Ink mix(const Ink& from, const Ink& to, double part) {
    auto between = [part](double one, double other) { return one + (other - one) * part; };
    return {between(from.r, to.r), between(from.g, to.g), between(from.b, to.b), between(from.a, to.a)};
}

Ink lay(const Ink& ground, const Ink& over) {
    double alpha = over.a + ground.a * (1 - over.a);
    // Two fully transparent colours would make the division below 0 / 0, so the ground's colour
    // stays, with alpha 0.
    if (alpha <= 0) return {ground.r, ground.g, ground.b, 0};
    Ink result = mix(ground, over, over.a / alpha);
    result.a = alpha;
    return result;
}

double insideStar(double x, double y, double outer, double inner) {
    constexpr double half = std::numbers::pi / 5; // angle between a point of the star and the next notch
    // Folds the star onto half a point: 0 at a point, `half` at a notch. Adding 21 * half keeps
    // fmod's argument positive, as atan2 goes down to -5 * half; the odd number puts a point
    // straight up.
    double angle = std::abs(std::fmod(std::atan2(x, -y) + 21 * half, 2 * half) - half), far = std::hypot(x, y);
    double alongX = inner * std::cos(half) - outer, alongY = inner * std::sin(half);
    return (far * std::sin(angle) * alongX - (far * std::cos(angle) - outer) * alongY) / std::hypot(alongX, alongY);
}

static uint32_t scramble(int x, int y, int z) {
    uint32_t h = static_cast<uint32_t>(x) * 0x8DA6B343U ^ static_cast<uint32_t>(y) * 0xD8163841U ^
                 static_cast<uint32_t>(z) * 0xCB1AB31FU;
    h = (h ^ h >> 15) * 0x2C1B3C6DU;
    h = (h ^ h >> 12) * 0x297A2D39U;
    return h ^ h >> 15;
}

double chance(int x, int y, int z) { return (scramble(x, y, z) >> 8) / 16777216.0; }

/// What the random gradient of a grid point contributes to the noise at the offset (x, y, z) from that point.
static double slope(uint32_t hash, double x, double y, double z) {
    double u = (hash & 8) ? y : x, v = (hash & 12) == 0 ? y : (hash & 12) == 8 ? x : z;
    return ((hash & 1) ? -u : u) + ((hash & 2) ? -v : v);
}

double noise(double x, double y, double z, int period) {
    double fx = std::floor(x), fy = std::floor(y), fz = std::floor(z);
    int ix = static_cast<int>(fx), iy = static_cast<int>(fy), iz = static_cast<int>(fz);
    x -= fx, y -= fy, z -= fz;
    auto ease = [](double t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    // The second % brings negative grid points into range: with a period of 4, -1 becomes 3.
    auto wrap = [period](int i) { return period ? (i % period + period) % period : i; };
    double ex = ease(x), ey = ease(y), ez = ease(z), sum = 0;
    for (int k = 0; k < (z == 0 ? 1 : 2); ++k)
        for (int j = 0; j < 2; ++j)
            for (int i = 0; i < 2; ++i) {
                double weight = (i ? ex : 1 - ex) * (j ? ey : 1 - ey) * (k ? ez : 1 - ez);
                sum += weight * slope(scramble(wrap(ix + i), wrap(iy + j), iz + k) >> 4, x - i, y - j, z - k);
            }
    return sum;
}

double clouds(double x, double y, double z, int layers, int period) {
    double sum = 0, strength = 1, whole = 0;
    for (int layer = 0; layer < layers; ++layer) {
        sum += strength * noise(x, y, z + layer * 17.0, period);
        whole += strength;
        // `period` doubles along with x and y, so that finer layers repeat over the same distance.
        x *= 2, y *= 2, z *= 2, strength /= 2, period *= 2;
    }
    return sum / whole * 1.6;
}
