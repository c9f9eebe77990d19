/*
 * Renders a scene of triangles into a picture in software, with textures, shadows, transparency
 * and depth of field. Meshes first become triangles in world space, three corners each.
 * `takePhoto` then builds an `Exposure`, whose constructor prepares the shadow maps and projects
 * each triangle, and whose `develop` rasterises the picture in strips of rows. Within a strip the
 * opaque surfaces come first, because the transparent ones are tested against their depths and
 * blended over their colours. Blurring comes last, since it reads finished pixels and distances
 * from neighbouring strips. Textures are unpacked when they are first sampled.
 */
#include "tools/models/Photo.h"

#include "platform/scene/Geometry.h"
#include "platform/scene/Skin.h"

#include <deque>
#include <tuple>

// --- Triangles of a scene ----------------------------------------------------------------------------------------

std::shared_ptr<const PhotoScene::Triangles> trianglesOf(Mesh& mesh, const PhotoScene::Coat& coat) {
    // A stream that the geometry lacks becomes an empty span, which the loop below tests for. The
    // spans own nothing, so the geometry must keep its streams alive and unchanged until the loop
    // ends.
    const auto numbers = [&](VertexInput3D input) {
        Ref<VertexData> data = mesh.geometry->stream(input);
        return data ? std::span<const float>(data->numbers) : std::span<const float>();
    };
    const std::span<const float> places = mesh.geometry->positions(), normals = numbers(VertexInput3D::normal),
                                 uvs = numbers(VertexInput3D::uv), lights = numbers(VertexInput3D::lightUv),
                                 joints = numbers(VertexInput3D::joints), weights = numbers(VertexInput3D::weights);
    const Transform place = mesh.toGlobal();
    std::vector<Transform> posed;
    // `posed` stays empty for a mesh without a skin, and that is how the loop tells the two kinds
    // apart. A posed mesh must have joints and weights, four of each per vertex.
    if (const Skin* skin = mesh.asSkin()) skin->posed(posed);
    auto triangles = std::make_shared<PhotoScene::Triangles>();
    triangles->coat = coat;
    triangles->corners.reserve(mesh.geometry->indices.size());
    // Walks the indices and not the vertices, so a vertex shared by several triangles is repeated.
    // Three corners in a row then form a triangle, as `floorAt`, the shadow maps and `Exposure`
    // all expect.
    for (const uint32_t index : mesh.geometry->indices) {
        const size_t i = index;
        const Vector3 from{places[i * 3], places[i * 3 + 1], places[i * 3 + 2]};
        const Vector3 facing =
            normals.empty() ? Vector3{} : Vector3{normals[i * 3], normals[i * 3 + 1], normals[i * 3 + 2]};
        PhotoScene::Corner corner{from, facing};
        if (!posed.empty()) {
            // The sums below must start from zero, not from the unposed corner. Nothing divides by
            // the total weight, so the weights of a vertex have to add up to 1: with 0.75 and
            // 0.25, the place is three quarters of the way towards the first joint's result.
            corner = {};
            for (size_t j = i * 4; j < i * 4 + 4; ++j) {
                if (weights[j] == 0) continue;
                const Transform& joint = posed.at(static_cast<size_t>(joints[j]));
                corner.place += joint.point(from) * weights[j], corner.normal += joint.direction(facing) * weights[j];
            }
        }
        // The mesh's own transform comes last, after the joints. Normals may lose their unit
        // length here and when they are interpolated later, so `colourOf` normalises them before
        // lighting.
        corner.place = place.point(corner.place), corner.normal = place.direction(corner.normal);
        if (!uvs.empty()) corner.u = uvs[i * 2], corner.v = uvs[i * 2 + 1];
        if (!lights.empty()) corner.lightU = lights[i * 2], corner.lightV = lights[i * 2 + 1];
        triangles->corners.push_back(corner);
    }
    return triangles;
}

// Finds the highest surface at (x, y) that isn't above `below`, or nothing if there is none. Each
// triangle is viewed from straight above, so its winding doesn't matter, and its height is
// interpolated at the point.
std::optional<double> floorAt(const PhotoScene& scene, double x, double y, double below) {
    std::optional<double> floor;
    for (const auto& part : scene.all)
        for (size_t i = 0; i + 2 < part->corners.size(); i += 3) {
            const Vector3 &a = part->corners[i].place, &b = part->corners[i + 1].place, &c = part->corners[i + 2].place;
            // Twice the signed area as seen from above. Upright triangles have almost none; they
            // are skipped, because the divisions below would blow up and a wall is no floor.
            const double whole = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
            if (std::abs(whole) < 1e-6) continue;
            // The weights of corners b and c; a has the rest. For a = (0, 0), b = (4, 0), c = (0,
            // 4) and the point (1, 1), `whole` is 16 and both weights are 4 / 16 = 0.25. Corner
            // heights of 10, 14 and 18 then give 10 + 1 + 2 = 13.
            const double atB = ((x - a.x) * (c.y - a.y) - (c.x - a.x) * (y - a.y)) / whole,
                         atC = ((b.x - a.x) * (y - a.y) - (x - a.x) * (b.y - a.y)) / whole;
            if (atB < 0 || atC < 0 || atB + atC > 1) continue;
            const double height = a.z + atB * (b.z - a.z) + atC * (c.z - a.z);
            if (height <= below) floor = std::max(floor.value_or(height), height);
        }
    return floor;
}

// --- Paint -------------------------------------------------------------------------------------------------------

void PhotoPaint::unpack() {
    // Paint that already has its pixels skips the decoding. Otherwise the file's bytes are dropped
    // once decoded, as they aren't needed again.
    if (levels_.empty()) {
        levels_.push_back(decodePixels({reinterpret_cast<const uint8_t*>(file_.data()), file_.size()}));
        file_.clear();
    }
    // A picture without pixels becomes a single transparent one, so that sampling always has a
    // level with at least one pixel to read.
    if (levels_[0].argb.empty()) levels_[0] = {1, 1, {0}};
    // Adds ever smaller copies, each half as wide and high, down to 1 x 1. A side of 1 stays 1
    // while the other shrinks. Halves are rounded down, so the last column or row of an odd size
    // is left out: 5 columns become 2, made from columns 0 to 3.
    while (levels_.back().width > 1 || levels_.back().height > 1) {
        const Pixels& fine = levels_.back();
        Pixels half{std::max(1, fine.width / 2), std::max(1, fine.height / 2), {}};
        const int stepX = fine.width > 1 ? 2 : 1, stepY = fine.height > 1 ? 2 : 1;
        half.argb.reserve(static_cast<size_t>(half.width) * static_cast<size_t>(half.height));
        for (int y = 0; y < half.height; ++y)
            for (int x = 0; x < half.width; ++x) {
                uint32_t sum[4] = {}, count = 0;
                for (int dy = 0; dy < stepY; ++dy)
                    for (int dx = 0; dx < stepX; ++dx, ++count) {
                        const uint32_t argb =
                            fine.argb[static_cast<size_t>((y * stepY + dy) * fine.width + x * stepX + dx)];
                        const uint32_t alpha = argb >> 24;
                        sum[0] += alpha;
                        // Colours are weighted by alpha, or the hidden colour of transparent
                        // pixels would leak into the edges. Two opaque red pixels and two
                        // transparent black ones give an alpha of 510 / 4 = 127, and a red of
                        // 130050 / 510 = 255, still pure red. The largest sum, 4 * 255 * 255, fits
                        // easily.
                        for (int i = 1; i < 4; ++i) sum[i] += (argb >> (24 - 8 * i) & 0xFF) * alpha;
                    }
                uint32_t mixed = sum[0] / count << 24;
                if (sum[0] > 0)
                    for (int i = 1; i < 4; ++i) mixed |= sum[i] / sum[0] << (24 - 8 * i);
                half.argb.push_back(mixed);
            }
        levels_.push_back(std::move(half));
    }
}

// Blends the four pixels around a point and repeats the picture beyond its borders. Colours are
// weighted by alpha here too, and the result is divided by it again, so it isn't premultiplied.
Ink PhotoPaint::between(double u, double v, const Pixels& pixels) const {
    // Pixel centres lie at halves, hence the 0.5. With 4 columns, u = 0 gives x = -0.5, so column
    // -1, wrapped to 3, and column 0 count equally. `left` runs from -1 to the width - 1, so
    // `wrap` never has to correct by more than one width.
    const double x = (u - std::floor(u)) * pixels.width - 0.5, y = (v - std::floor(v)) * pixels.height - 0.5;
    const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
    const double right = x - left, down = y - top;
    const auto wrap = [](int at, int size) { return at < 0 ? at + size : at >= size ? at - size : at; };
    const int xs[] = {wrap(left, pixels.width), wrap(left + 1, pixels.width)};
    const int ys[] = {wrap(top, pixels.height), wrap(top + 1, pixels.height)};
    Ink sum{0, 0, 0, 0};
    for (int i = 0; i < 4; ++i) {
        const uint32_t argb = pixels.argb[static_cast<size_t>(ys[i / 2] * pixels.width + xs[i % 2])];
        const double share = (i % 2 ? right : 1 - right) * (i / 2 ? down : 1 - down) * (argb >> 24);
        sum.r += share * (argb >> 16 & 0xFF), sum.g += share * (argb >> 8 & 0xFF), sum.b += share * (argb & 0xFF);
        sum.a += share;
    }
    if (sum.a <= 0) return {0, 0, 0, 0};
    // The colour sums hold share * alpha * colour, both on a scale of 255. Dividing by the alpha
    // sum leaves the colour, and the other 255 brings it to a range of 0 to 1.
    const double scale = 1 / (255 * sum.a);
    return {sum.r * scale, sum.g * scale, sum.b * scale, sum.a / 255};
}

// Blends two neighbouring levels, so that no border shows where the level changes. Level 2.3 takes
// levels 2 and 3, with a share of 0.3 for level 3. The second lookup is saved when its share would
// be below 0.05, or when there is no smaller level.
Ink PhotoPaint::between(double u, double v, double level) const {
    const size_t last = levels_.size() - 1, lower = std::min(static_cast<size_t>(level), last);
    const double part = level - static_cast<double>(lower);
    const Ink fine = between(u, v, levels_[lower]);
    return part < 0.05 || lower == last ? fine : mix(fine, between(u, v, levels_[lower + 1]), part);
}

// Samples the paint for one pixel of the picture. (uWide, vWide) is how far the texture moves per
// pixel to the right, and (uHigh, vHigh) per pixel down. If all four are 0, as for light maps and
// the sky, this is one look at the full-size level.
Ink PhotoPaint::at(double u, double v, double uWide, double vWide, double uHigh, double vHigh) {
    // Builds the levels on first use, and just once even if several threads sample the same paint.
    // Nothing may read `levels_` before this.
    std::call_once(unpacked_, [this] { unpack(); });
    const double width = levels_[0].width, height = levels_[0].height;
    double longer = std::hypot(uWide * width, vWide * height), shorter = std::hypot(uHigh * width, vHigh * height);
    double du = uWide, dv = vWide;
    if (shorter > longer) std::swap(shorter, longer), du = uHigh, dv = vHigh;
    // Anisotropic filtering: takes several samples along a long, narrow parallelogram.
    const int looks = std::clamp(static_cast<int>(std::ceil(longer / std::max(shorter, 1.0))), 1, 8);
    // Splitting the long side among the looks allows a finer level. A pixel that covers 16 x 4
    // texels gets 16 / 4 = 4 looks at level log2(16 / 4) = 2, where a single look would need level
    // 4 and blur the short side too. The looks then sit at -3/8, -1/8, 1/8 and 3/8 of the long
    // side.
    const double level = std::log2(std::max(1.0, longer / looks));
    Ink sum{0, 0, 0, 0};
    for (int i = 0; i < looks; ++i) {
        const double along = (i + 0.5) / looks - 0.5;
        const Ink ink = between(u + du * along, v + dv * along, level);
        sum.r += ink.r * ink.a, sum.g += ink.g * ink.a, sum.b += ink.b * ink.a, sum.a += ink.a;
    }
    if (sum.a <= 0) return {0, 0, 0, 0};
    return {sum.r / sum.a, sum.g / sum.a, sum.b / sum.a, sum.a / looks};
}

namespace {

using Corner = PhotoScene::Corner;

// --- Triangles projected onto a picture --------------------------------------------------------------------------

/// A triangle projected onto a picture. `depth` is 1 / distance, or the height in a shadow map, because these change
/// linearly across the picture.
struct Flat {
    double x[3], y[3], depth[3];

    // Twice the signed area. It is negative for corners that run counterclockwise as seen in the
    // picture, because y points down. `shares` divides by it, so callers have to drop triangles
    // with almost no area first.
    double area() const { return (x[1] - x[0]) * (y[2] - y[0]) - (x[2] - x[0]) * (y[1] - y[0]); }
    /// Barycentric coordinates of a point.
    std::array<double, 3> shares(double px, double py) const {
        const double whole = area();
        const double a = ((x[1] - px) * (y[2] - py) - (x[2] - px) * (y[1] - py)) / whole;
        const double b = ((x[2] - px) * (y[0] - py) - (x[0] - px) * (y[2] - py)) / whole;
        return {a, b, 1 - a - b};
    }
};

/// The pixels of one row that a triangle covers, as a range of columns.
struct Span {
    int from, to; // `to` excluded
};
// Gives the columns whose sample point, at column + `shift`, lies inside the triangle at height
// `y`. The left border is included and the right one isn't, so ranges that meet at the same x
// neither overlap nor leave a gap. From 2.3 to 5.5 with a shift of 0.5, the columns are ceil(1.8)
// = 2 up to but not including ceil(5.0) = 5.
Span spanOf(const Flat& flat, double y, double shift, int width) {
    double low = 1e9, high = -1e9;
    for (int i = 0; i < 3; ++i) {
        const int j = (i + 1) % 3;
        // Only edges that cross the row count. A level edge has both ends on the same side and is
        // skipped, so the division below is never by zero.
        if ((flat.y[i] <= y) == (flat.y[j] <= y)) continue;
        const double x = flat.x[i] + (y - flat.y[i]) / (flat.y[j] - flat.y[i]) * (flat.x[j] - flat.x[i]);
        low = std::min(low, x), high = std::max(high, x);
    }
    // No edge crosses this row, and the starting values are still in place.
    if (low > high) return {0, 0};
    return {static_cast<int>(std::ceil(std::clamp(low - shift, 0.0, double(width)))),
            static_cast<int>(std::ceil(std::clamp(high - shift, 0.0, double(width))))};
}

/// Calls `row(y, span, depth at its first column, change of depth per column)` for each row that a triangle covers
/// between `top` (included) and `bottom` (excluded).
template <class Row>
void eachRow(const Flat& flat, double shiftX, double shiftY, int width, int top, int bottom, Row&& row) {
    const auto [low, high] = std::minmax({flat.y[0], flat.y[1], flat.y[2]});
    // Rows follow the same rule as columns: the top border is included and the bottom one isn't.
    // The limits of -1 and 1e6 keep a top far above the picture, or a bottom far below it, from
    // overflowing an int.
    const int first = std::max(top, static_cast<int>(std::ceil(std::max(low - shiftY, -1.0))));
    const int last = std::min(bottom, static_cast<int>(std::ceil(std::min(high - shiftY, 1e6))));
    if (first >= last) return;
    // Depth is a plane over the picture, so its value at (0, 0) and its change per column and per
    // row describe it fully. Each row then needs just one addition per pixel instead of
    // barycentric coordinates.
    const std::array<double, 3> zero = flat.shares(0, 0), right = flat.shares(1, 0), down = flat.shares(0, 1);
    double start = 0, stepX = 0, stepY = 0;
    for (size_t i = 0; i < 3; ++i) {
        start += zero[i] * flat.depth[i];
        stepX += (right[i] - zero[i]) * flat.depth[i], stepY += (down[i] - zero[i]) * flat.depth[i];
    }
    for (int y = first; y < last; ++y) {
        const Span span = spanOf(flat, y + shiftY, shiftX, width);
        if (span.from < span.to)
            row(y, span, static_cast<float>(start + stepX * (span.from + shiftX) + stepY * (y + shiftY)),
                static_cast<float>(stepX));
    }
}

// --- Shade -------------------------------------------------------------------------------------------------------

/// A shadow map for a distant light: the height of the topmost surface, as the light sees it.
class ShadeMap {
public:
    ShadeMap(const Vector3& to, const Bounds& around, int size) : to_(to.normalised()), size_(size) {
        // Two axes across the light's direction span the map. The cross product with the vertical
        // almost vanishes for a light straight above, so the x axis takes its place there.
        right_ = (std::abs(to_.z) > 0.99 ? Vector3{1, 0, 0} : to_.cross({0, 0, 1})).normalised();
        down_ = to_.cross(right_);
        middle_ = around.centre();
        const double radius = (around.high - around.low).length() / 2;
        // The sphere around the box just fills the map, so the whole box fits whatever the light's
        // direction. A radius of 50 in a map of 1000 texels gives 10 texels per unit. Anything
        // else in the scene is cut off at the map's borders.
        scale_ = size / (2 * radius);
        heights_.assign(static_cast<size_t>(size) * static_cast<size_t>(size), -1e9F);
    }
    double texel() const { return 1 / scale_; }

    void add(const Corner* corners) {
        Flat flat;
        for (int i = 0; i < 3; ++i) {
            const Vector3 place = corners[i].place - middle_;
            flat.x[i] = place.dot(right_) * scale_ + size_ / 2.0, flat.y[i] = place.dot(down_) * scale_ + size_ / 2.0;
            flat.depth[i] = place.dot(to_);
        }
        if (std::abs(flat.area()) < 1e-9) return;
        eachRow(flat, 0.5, 0.5, size_, 0, size_, [&](int y, Span span, float height, float step) {
            float* at = &heights_[static_cast<size_t>(y) * static_cast<size_t>(size_)];
            // Keeps the height nearest to the light, so the order of triangles doesn't matter.
            // Neither does their winding, as only the size of the area was tested.
            for (int x = span.from; x < span.to; ++x, height += step) at[x] = std::max(at[x], height);
        });
    }
    /// The shaded share of a square around `place`, 0 to 1. The square is `2 * reach + 1` texels wide; it counts as lit
    /// if part of it is outside the shadow map. Only surfaces more than `above` higher than `place` cast shadows on it.
    double over(const Vector3& place, double above, int reach) const {
        const Vector3 from = place - middle_;
        // Subtracting 0.5 puts whole numbers at texel centres, where `add` took its samples.
        const double x = from.dot(right_) * scale_ + size_ / 2.0 - 0.5,
                     y = from.dot(down_) * scale_ + size_ / 2.0 - 0.5;
        const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(std::floor(y));
        if (left < reach || top < reach || left + reach + 1 >= size_ || top + reach + 1 >= size_) return 0;
        const float height = static_cast<float>(from.dot(to_) + above);
        const double partX = x - left, partY = y - top;
        double sum = 0;
        for (int dy = -reach; dy <= reach + 1; ++dy)
            for (int dx = -reach; dx <= reach + 1; ++dx) {
                if (heights_[static_cast<size_t>(top + dy) * static_cast<size_t>(size_) +
                             static_cast<size_t>(left + dx)] <= height)
                    continue;
                // The square slides smoothly over the texels: inner ones count fully, those at its
                // borders only in part. With a reach of 1 and `partX` at 0.25, the four columns
                // weigh 0.75, 1, 1 and 0.25. They add up to 3, the width that the result is
                // divided by, so shadow edges don't jump from texel to texel.
                sum += (dx == -reach      ? 1 - partX
                        : dx == reach + 1 ? partX
                                          : 1) *
                       (dy == -reach      ? 1 - partY
                        : dy == reach + 1 ? partY
                                          : 1);
            }
        return sum / ((2 * reach + 1) * (2 * reach + 1));
    }

private:
    Vector3 to_, right_, down_, middle_;
    int size_;
    double scale_ = 1;
    std::vector<float> heights_;
};

/// Lights the things that have no light map, and casts their shadows on the map.
class Lighting {
public:
    Lighting(const PhotoScene& scene, const PhotoView& view) : view_(view), toSun_(view.toSun.normalised()) {
        for (const auto& part : scene.all)
            if (part->coat.lit)
                for (const Corner& corner : part->corners) {
                    if (!around_) around_ = Bounds{corner.place, corner.place};
                    around_->add(corner.place);
                }
        // Without lit things there are no sky directions and no maps. `onMap` then returns 1
        // early, and `on` isn't called, because `colourOf` uses it for lit coats only.
        if (!around_) return;
        // Directions spread over the sky, more of them high up.
        for (int i = 0; i < SKIES; ++i) {
            // Heights run from sqrt(0.5 / 32) = 0.125 to sqrt(31.5 / 32) = 0.99. Each step turns
            // by 2.39996 radians, about 137.5 degrees, so directions of similar height point to
            // different sides.
            const double height = std::sqrt((i + 0.5) / SKIES), turn = i * 2.39996,
                         flat = std::sqrt(1 - height * height);
            skies_.push_back({{flat * std::cos(turn), flat * std::sin(turn), height}, {}});
        }
        const int fine = std::clamp(view.width, 480, 2048); // resolution of the shadow maps, to match the picture's
        // Each direction gets its own small shadow map, a quarter as wide as the sun's. `fill`
        // reads `around_`, so the box must be complete by now.
        for (SkyLight& sky : skies_) sky.shade = fill(scene, sky.to, fine / 4, false);
        sunOnThings_ = fill(scene, toSun_, fine, false);
        const bool isMap = std::ranges::any_of(scene.all, [](auto& part) { return !part->coat.lit; });
        if (isMap && !view.isLamp) sunOnMap_ = fill(scene, toSun_, fine / 2, true);
    }

    // Computes the colour of a lit surface from the sun, the open sky above and the ground below.
    // `normal` and `toEye` must have unit length. The result is always opaque, whatever the alpha
    // of `paint`.
    Ink on(const Vector3& place, const Vector3& normal, const Vector3& toEye, const Ink& paint, double gloss) const {
        double open = 0, most = 0;
        for (const SkyLight& sky : skies_) {
            // Light wraps around the surface: a direction still counts a little when it lies
            // somewhat behind, until the dot product falls to -1/3.
            const double facing = 0.25 + 0.75 * normal.dot(sky.to);
            if (facing <= 0) continue;
            const double texel = sky.shade->texel();
            // Testing from a point lifted off the surface, and ignoring anything barely higher,
            // stops the coarse map from shading a surface with itself. Both margins are measured
            // in texels, so they follow the map's resolution.
            open += facing * (1 - sky.shade->over(place + normal * (1.5 * texel), 0.7 * texel, 0));
            most += std::max(0.0, sky.to.z);
        }
        const double above = open / std::max(most, 1e-6), below = 0.5 - 0.5 * normal.z;
        const double sun = sunAt(place, normal);
        const double lit = sun * std::max(0.0, normal.dot(toSun_));
        const Vector3 half = (toSun_ + toEye).normalised();
        const double shine = gloss * sun * std::pow(std::max(0.0, normal.dot(half)), 40);
        // Reflection of the sky, strongest at the outlines.
        const Vector3 mirrored = normal * (2 * normal.dot(toEye)) - toEye;
        const double edge = std::pow(1 - std::max(0.0, normal.dot(toEye)), 3);
        const double rim = rise(0.4, 1, 1 - std::max(0.0, normal.dot(toEye))) * above;
        const double sheen = gloss * (0.08 + 0.5 * edge) * rise(-0.1, 0.9, mirrored.z) * above;
        // One formula for red, green and blue, chosen by a member pointer. The paint tints only
        // the light that the surface scatters; highlight, sheen and rim are added on top in the
        // colour of their light.
        const auto seen = [&](double Ink::* c) {
            return paint.*c * (view_.sun.*c * lit + view_.sky.*c * above + view_.ground.*c * below) +
                   view_.sun.*c * shine + view_.sky.*c * sheen + view_.edge.*c * rim;
        };
        return {seen(&Ink::r), seen(&Ink::g), seen(&Ink::b), 1};
    }

    /// How much of its light a place on the map still gets in the shadow of people and things, 0 to 1.
    double onMap(const Vector3& place) const {
        constexpr double far = 90;
        // Things can't cast shadows on a place that is higher than all of them, so the maps
        // needn't be read.
        if (!around_ || place.z > around_->high.z) return 1;
        double left = 1;
        if (sunOnThings_ && view_.shade > 0)
            if (const double shade = sunOnThings_->over(place, 1, 2);
                shade > 0 && (!sunOnMap_ || sunOnMap_->over(place, 12, 0) < 0.5))
                left -= view_.shade * shade;
        // Further than `far` to the side of the things, their effect on the sky's light is left
        // out, which saves 32 lookups per pixel.
        if (place.x < around_->low.x - far || place.y < around_->low.y - far || place.x > around_->high.x + far ||
            place.y > around_->high.y + far)
            return left;
        double hidden = 0, all = 0;
        // High directions weigh more. If half of the weighted sky is hidden, the place keeps 1 -
        // 0.75 * 0.5 = 0.625 of what the sun's shadow left it, and a quarter remains even under a
        // fully hidden sky.
        for (const SkyLight& sky : skies_) hidden += sky.to.z * sky.shade->over(place, 1, 0), all += sky.to.z;
        return left * (1 - 0.75 * hidden / all);
    }

private:
    static constexpr int SKIES = 32;
    struct SkyLight {
        Vector3 to;
        std::optional<ShadeMap> shade;
    };
    // Draws a shadow map of either the map's surfaces or the lit things, depending on `map`.
    // Transparent surfaces cast no shadow. Both kinds use the box around the lit things, so map
    // surfaces matter only where they can shade that region.
    std::optional<ShadeMap> fill(const PhotoScene& scene, const Vector3& to, int size, bool map) const {
        ShadeMap shade(to, *around_, size);
        for (const auto& part : scene.all)
            if (!part->coat.clear && part->coat.lit != map)
                for (size_t i = 0; i + 2 < part->corners.size(); i += 3) shade.add(&part->corners[i]);
        return shade;
    }
    double sunAt(const Vector3& place, const Vector3& normal) const {
        const double texel = sunOnThings_->texel();
        // The point is moved off the surface by a bit more than a texel, so that a thing doesn't
        // shade itself but still casts shadows on its other parts.
        const double own = sunOnThings_->over(place + normal * (1 + texel), texel, 1);
        return (1 - own) * (sunOnMap_ ? 1 - sunOnMap_->over(place, 12, 1) : 1);
    }

    const PhotoView& view_;
    Vector3 toSun_;
    std::optional<Bounds> around_; // bounding box of everything that is `lit`
    std::vector<SkyLight> skies_;
    std::optional<ShadeMap> sunOnThings_, sunOnMap_;
};

// --- The picture -------------------------------------------------------------------------------------------------

class Exposure {
public:
    Exposure(const PhotoScene& scene, const PhotoView& view)
        : scene_(scene), view_(view), width_(view.width), height_(view.height), lighting_(scene, view) {
        ahead_ = (view.at - view.from).normalised();
        // The view must not point straight up or down, where this cross product is zero. `down_`
        // follows from the other two axes, as picture rows run downwards.
        right_ = ahead_.cross({0, 0, 1}).normalised();
        down_ = ahead_.cross(right_);
        const double lean = view.lean * std::numbers::pi / 180, c = std::cos(lean), s = std::sin(lean);
        // Leaning turns both axes around the view direction. The new right is held in a local,
        // because the new `down_` still needs the old `right_`.
        const Vector3 right = right_ * c + down_ * s;
        down_ = down_ * c - right_ * s, right_ = right;
        // The distance in pixels at which the picture spans the angle `wide`, which is in degrees;
        // dividing by 360 also halves it. A width of 1000 and an angle of 90 give 500 / tan(45
        // degrees) = 500.
        focal_ = width_ / 2.0 / std::tan(view.wide * std::numbers::pi / 360);
        for (const auto& part : scene.all)
            for (size_t i = 0; i + 2 < part->corners.size(); i += 3) place(*part, &part->corners[i]);
    }

    Pixels develop() {
        const size_t count = static_cast<size_t>(width_) * static_cast<size_t>(height_);
        picture_.resize(count), far_.resize(count);
        // Working in strips keeps the sample buffers small: they hold 8 samples per pixel for 48
        // rows, not for the whole picture. A height of 100 needs 3 strips, the last with 4 rows.
        constexpr int strip = 48;
        std::vector<std::vector<uint32_t>> strips(static_cast<size_t>((height_ + strip - 1) / strip));
        for (uint32_t i = 0; i < shown_.size(); ++i) {
            const auto [low, high] = std::minmax({shown_[i].flat.y[0], shown_[i].flat.y[1], shown_[i].flat.y[2]});
            // Lists the triangle in each strip that it may touch, with a row to spare. Rows 40 to
            // 100 widen to 39 and 101, which are strips 0 to 2. A triangle above or below the
            // picture lands in the first or last strip, where it covers no rows.
            const int from = static_cast<int>(std::clamp(low - 1, 0.0, height_ - 1.0)) / strip,
                      to = static_cast<int>(std::clamp(high + 1, 0.0, height_ - 1.0)) / strip;
            for (int at = from; at <= to; ++at) strips[static_cast<size_t>(at)].push_back(i);
        }
        for (size_t i = 0; i < strips.size(); ++i)
            expose(strips[i], static_cast<int>(i) * strip, std::min(height_, static_cast<int>(i + 1) * strip));
        if (view_.sharp > 0) blur();
        Pixels pixels{width_, height_, {}};
        pixels.argb.reserve(count);
        for (const Dot& dot : picture_) {
            // Colours are premultiplied up to here, and the picture wants them plain. The lower
            // limit avoids dividing by zero where nothing was drawn.
            const double alpha = std::max(double{dot.a}, 1e-6);
            pixels.argb.push_back(Ink{dot.r / alpha, dot.g / alpha, dot.b / alpha, dot.a}.argb());
        }
        return pixels;
    }

private:
    // Sample points within a pixel: one in each row and column of an 8 x 8 grid.
    static constexpr int LOOKS = 8;
    static constexpr double ASIDE[LOOKS] = {1, 7, 11, 15, 5, 3, 13, 9}, BELOW[LOOKS] = {9, 3, 13, 7, 15, 5, 11, 1};
    static double aside(int look) { return ASIDE[look] / 16; }
    static double below(int look) { return BELOW[look] / 16; }
    static constexpr uint32_t NOTHING = UINT32_MAX;

    struct Dot { // a colour with premultiplied alpha
        float r, g, b, a;
    };
    static Dot dotOf(const Ink& ink) {
        return {static_cast<float>(ink.r), static_cast<float>(ink.g), static_cast<float>(ink.b),
                static_cast<float>(ink.a)};
    }
    // A projected triangle with pointers to its coat and corners. The corners belong to the scene,
    // or to `made_` if clipping created them, so both must outlive `shown_`.
    struct Shown {
        Flat flat;
        const PhotoScene::Coat* coat;
        std::array<const Corner*, 3> corners;
    };

    /// Projects a triangle, clipped where it is too near to the camera.
    void place(const PhotoScene::Triangles& part, const Corner* corners) {
        constexpr double near = 3;
        double far[3];
        for (int i = 0; i < 3; ++i) far[i] = (corners[i].place - view_.from).dot(ahead_);
        // Distances are measured along the view direction. A triangle with all its corners nearer
        // than `near` can't be seen, and dropping it here also removes everything behind the
        // camera.
        if (std::max({far[0], far[1], far[2]}) < near) return;
        std::vector<std::pair<const Corner*, double>>& cut = cut_;
        cut.clear();
        // Walks around the triangle, keeps the corners that are far enough away and adds one
        // wherever an edge crosses the limit. That leaves three or four corners in their old
        // order, so the winding survives. An edge from distance 1 to 5 is cut at (3 - 1) / (5 - 1)
        // = 0.5.
        for (int i = 0; i < 3; ++i) {
            const Corner &one = corners[i], &next = corners[(i + 1) % 3];
            const double from = far[i], to = far[(i + 1) % 3];
            if (from >= near) cut.emplace_back(&one, from);
            if ((from >= near) == (to >= near)) continue;
            const double part = (near - from) / (to - from);
            Corner corner{one.place + (next.place - one.place) * part, one.normal + (next.normal - one.normal) * part};
            corner.u = std::lerp(one.u, next.u, part), corner.v = std::lerp(one.v, next.v, part);
            corner.lightU = std::lerp(one.lightU, next.lightU, part);
            corner.lightV = std::lerp(one.lightV, next.lightV, part);
            cut.emplace_back(&made_.emplace_back(corner), near);
        }
        // Splits the corners into triangles that all start at the first one. Each distance is at
        // least `near`, so the divisions below can't fail.
        for (size_t i = 2; i < cut.size(); ++i) {
            Shown shown{{}, &part.coat, {cut[0].first, cut[i - 1].first, cut[i].first}};
            const double distances[] = {cut[0].second, cut[i - 1].second, cut[i].second};
            double low = 1e9, high = -1e9;
            for (size_t c = 0; c < 3; ++c) {
                const Vector3 place = shown.corners[c]->place - view_.from;
                shown.flat.x[c] = width_ / 2.0 + focal_ * place.dot(right_) / distances[c];
                shown.flat.y[c] = height_ / 2.0 + focal_ * place.dot(down_) / distances[c];
                shown.flat.depth[c] = 1 / distances[c];
                low = std::min(low, shown.flat.x[c]), high = std::max(high, shown.flat.x[c]);
            }
            if (high < 0 || low > width_ || shown.flat.area() > -1e-7) continue; // off the picture, or seen from behind
            shown_.push_back(shown);
        }
    }

    size_t at(int x, int y) const {
        return static_cast<size_t>(y) * static_cast<size_t>(width_) + static_cast<size_t>(x);
    }

    void expose(const std::vector<uint32_t>& numbers, int top, int bottom) {
        const size_t rows = static_cast<size_t>(bottom - top), count = rows * static_cast<size_t>(width_);
        // The depth is 1 / distance, so 0 means infinitely far and larger values are nearer. All
        // first samples of the strip are stored together, then all second ones, and so on. Strips
        // share these buffers and must be rendered one after another.
        depths_.assign(count * LOOKS, 0), seen_.assign(count * LOOKS, NOTHING);
        for (uint32_t number : numbers) {
            if (shown_[number].coat->clear) continue;
            for (int look = 0; look < LOOKS; ++look)
                eachRow(shown_[number].flat, aside(look), below(look), width_, top, bottom,
                        [&](int y, Span span, float depth, float step) {
                            const size_t start = static_cast<size_t>(look) * count + at(0, y - top);
                            for (int x = span.from; x < span.to; ++x, depth += step)
                                if (const size_t i = start + static_cast<size_t>(x); depth > depths_[i])
                                    depths_[i] = depth, seen_[i] = number;
                        });
        }
        for (int y = top; y < bottom; ++y)
            for (int x = 0; x < width_; ++x) solid(x, y, at(x, y - top), count);
        clear(numbers, top, bottom, count);
    }

    /// Colours a pixel with the opaque surfaces at its samples. Each surface is shaded only once.
    void solid(int x, int y, size_t first, size_t count) {
        Ink sum{0, 0, 0, 0};
        double depth = 0;
        uint32_t done = 0;
        for (int look = 0; look < LOOKS; ++look) {
            if (done >> look & 1) continue;
            const uint32_t number = seen_[first + static_cast<size_t>(look) * count];
            double px = 0, py = 0;
            int share = 0;
            // Gathers all samples that show the same triangle and marks them in `done`. The
            // surface is shaded at their mean position, which lies inside the triangle, so
            // textures aren't read beyond its borders. With 6 samples on a wall and 2 on the sky,
            // the shares are 0.75 and 0.25.
            for (int other = look; other < LOOKS; ++other)
                if (seen_[first + static_cast<size_t>(other) * count] == number) {
                    done |= 1U << other, ++share;
                    px += aside(other), py += below(other);
                    depth += depths_[first + static_cast<size_t>(other) * count];
                }
            const Ink ink = number == NOTHING ? skyAt(x + px / share, y + py / share)
                                              : colourOf(shown_[number], x + px / share, y + py / share);
            const double part = double(share) / LOOKS * (number == NOTHING ? ink.a : 1);
            sum.r += ink.r * part, sum.g += ink.g * part, sum.b += ink.b * part, sum.a += part;
        }
        picture_[at(x, y)] = dotOf(sum);
        // Averages 1 / distance and turns it back into a distance. Samples of the sky add 0, and a
        // pixel of nothing but sky ends up at 800000, far enough for the strongest blur.
        far_[at(x, y)] = static_cast<float>(LOOKS / std::max(depth, 1e-5));
    }

    /// Adds the transparent surfaces, from back to front.
    void clear(const std::vector<uint32_t>& numbers, int top, int bottom, size_t count) {
        struct Piece {
            uint32_t pixel, number;
            float depth;
            int looks;
        };
        std::vector<Piece> pieces;
        // Counters for one row, reused for each triangle. They must all be 0 before the next row
        // starts, which is why the loop that collects the pieces resets them.
        std::vector<int> meets(static_cast<size_t>(width_));
        std::vector<float> depths(static_cast<size_t>(width_));
        for (uint32_t number : numbers) {
            if (!shown_[number].coat->clear) continue;
            for (int y = top; y < bottom; ++y) {
                int from = width_, to = 0;
                for (int look = 0; look < LOOKS; ++look)
                    eachRow(shown_[number].flat, aside(look), below(look), width_, y, y + 1,
                            [&](int, Span span, float depth, float step) {
                                from = std::min(from, span.from), to = std::max(to, span.to);
                                const size_t start = static_cast<size_t>(look) * count + at(0, y - top);
                                // Counts the samples where the surface lies in front of the opaque
                                // ones. The depth kept is therefore above 0, and dividing by it
                                // later is safe from zero.
                                for (int x = span.from; x < span.to; ++x, depth += step)
                                    if (const size_t i = static_cast<size_t>(x); depth > depths_[start + i])
                                        ++meets[i], depths[i] = depth;
                            });
                for (int x = from; x < to; ++x)
                    if (int& looks = meets[static_cast<size_t>(x)]; looks > 0) {
                        pieces.push_back(
                            {static_cast<uint32_t>(at(x, y)), number, depths[static_cast<size_t>(x)], looks});
                        looks = 0;
                    }
            }
        }
        // The smallest 1 / distance comes first within a pixel, so the furthest piece is blended
        // first. The triangle's number settles ties, which keeps the result the same from run to
        // run.
        std::ranges::sort(pieces, {},
                          [](const Piece& piece) { return std::tuple(piece.pixel, piece.depth, piece.number); });
        for (const Piece& piece : pieces) {
            const int x = static_cast<int>(piece.pixel) % width_, y = static_cast<int>(piece.pixel) / width_;
            const Ink ink = colourOf(shown_[piece.number], x + 0.5, y + 0.5);
            const double part = ink.a * piece.looks / LOOKS;
            Dot& below = picture_[piece.pixel];
            below = dotOf({below.r * (1 - part) + ink.r * part, below.g * (1 - part) + ink.g * part,
                           below.b * (1 - part) + ink.b * part, below.a * (1 - part) + part});
            // Only a surface that hides most of the pixel sets its distance. Through a clearer
            // one, the blur still follows what lies behind it.
            if (part > 0.5) far_[piece.pixel] = 1 / piece.depth;
        }
    }

    /// Barycentric coordinates in the triangle itself, corrected for perspective.
    static std::array<double, 3> sharesAt(const Flat& flat, double x, double y) {
        // Shares measured in the picture are wrong on a slanted surface, as its far part looks
        // shorter. Midway between corners at distances 2 and 6, the weights 0.5 / 2 and 0.5 / 6
        // become 0.75 and 0.25, so the point is really nearer to the close corner.
        std::array<double, 3> shares = flat.shares(x, y);
        double sum = 0;
        for (size_t i = 0; i < 3; ++i) sum += shares[i] *= flat.depth[i];
        for (double& share : shares) share /= sum;
        return shares;
    }
    Ink colourOf(const Shown& shown, double x, double y) const {
        // The same surface is also measured one pixel to the right and one below. The differences
        // in u and v tell the paint how much texture the pixel covers. Those points may lie
        // outside the triangle, where the shares simply continue.
        const std::array<double, 3> here = sharesAt(shown.flat, x, y), beside = sharesAt(shown.flat, x + 1, y),
                                    below = sharesAt(shown.flat, x, y + 1);
        const PhotoScene::Coat& coat = *shown.coat;
        Vector3 place, normal;
        double u = 0, v = 0, uWide = 0, vWide = 0, uHigh = 0, vHigh = 0, lightU = 0, lightV = 0;
        for (size_t i = 0; i < 3; ++i) {
            const Corner& corner = *shown.corners[i];
            place += corner.place * here[i], normal += corner.normal * here[i];
            u += corner.u * here[i], v += corner.v * here[i];
            uWide += corner.u * (beside[i] - here[i]), vWide += corner.v * (beside[i] - here[i]);
            uHigh += corner.u * (below[i] - here[i]), vHigh += corner.v * (below[i] - here[i]);
            lightU += corner.lightU * here[i], lightV += corner.lightV * here[i];
        }
        const Ink paint = coat.paint->at(u, v, uWide, vWide, uHigh, vHigh);
        if (coat.lit)
            return lighting_.on(place, normal.normalised(), (view_.from - place).normalised(), paint, coat.gloss);
        // Surfaces of the map get the shadows of things on top of their light map. Transparent
        // ones are left out.
        const double left = coat.clear ? 1 : lighting_.onMap(place);
        if (!coat.lightMap) return paint * left;
        const Ink light = coat.lightMap->at(lightU, lightV, 0, 0, 0, 0);
        return {paint.r * light.r * left, paint.g * light.g * left, paint.b * light.b * left, paint.a};
    }

    Ink skyAt(double x, double y) const {
        // The first side stands for all: if it is set, the other five must be too. Without a sky
        // the background stays transparent.
        if (!scene_.sky[0]) return {0, 0, 0, 0};
        const Vector3 to = ahead_ * focal_ + right_ * (x - width_ / 2.0) + down_ * (y - height_ / 2.0);
        // For each side of the sky: the direction of its middle, and its picture's right and down.
        static constexpr Vector3 sides[6][3] = {
            {{-1, 0, 0}, {0, 1, 0}, {0, 0, -1}},  {{1, 0, 0}, {0, -1, 0}, {0, 0, -1}},
            {{0, -1, 0}, {-1, 0, 0}, {0, 0, -1}}, {{0, 1, 0}, {1, 0, 0}, {0, 0, -1}},
            {{0, 0, -1}, {1, 0, 0}, {0, -1, 0}},  {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}},
        };
        size_t side = 0;
        // The side whose middle is closest to the direction is the one that it hits. Dividing by
        // that component then gives -1 to 1 across the side.
        for (size_t i = 1; i < 6; ++i)
            if (to.dot(sides[i][0]) > to.dot(sides[side][0])) side = i;
        const double ahead = to.dot(sides[side][0]);
        // Maps -1 to 1 onto the picture, but stays a little inside its borders. Paint repeats, so
        // a sample right at the border would mix in the opposite edge and show a seam.
        const auto inside = [](double part) { return std::clamp(0.5 + part / 2, 0.002, 0.998); };
        return scene_.sky[side]->at(inside(to.dot(sides[side][1]) / ahead), inside(to.dot(sides[side][2]) / ahead), 0,
                                    0, 0, 0);
    }

    /// Depth of field: blurs what is further away than `view_.sharp`.
    void blur() {
        // Reads from a copy, or pixels that are already blurred would be blurred again into their
        // neighbours.
        const std::vector<Dot> sharp = picture_;
        constexpr int looks = 28;
        const double most = height_ / 110.0;
        const auto radiusAt = [&](size_t pixel) { return most * rise(view_.sharp, view_.sharp * 4, far_[pixel]); };
        for (int y = 0; y < height_; ++y)
            for (int x = 0; x < width_; ++x) {
                const double radius = radiusAt(at(x, y));
                if (radius < 0.4) continue;
                const Dot& here = sharp[at(x, y)];
                Ink sum{here.r, here.g, here.b, here.a};
                double weight = 1;
                for (int i = 0; i < looks; ++i) {
                    // The points form a spiral, and the square root spreads them evenly over the
                    // disc instead of crowding them in the middle. The radius grows with the
                    // picture: at 1100 rows it is 10 pixels at most.
                    const double far = std::sqrt((i + 0.5) / looks) * radius, turn = i * 2.39996;
                    const int px = std::clamp(static_cast<int>(std::lround(x + far * std::cos(turn))), 0, width_ - 1),
                              py = std::clamp(static_cast<int>(std::lround(y + far * std::sin(turn))), 0, height_ - 1);
                    // Sharp pixels don't bleed into blurred ones.
                    const double share = std::min(1.0, radiusAt(at(px, py)) / radius);
                    const Dot& ink = sharp[at(px, py)];
                    sum.r += ink.r * share, sum.g += ink.g * share, sum.b += ink.b * share, weight += share;
                }
                picture_[at(x, y)] = dotOf({sum.r / weight, sum.g / weight, sum.b / weight, sum.a});
            }
    }

    const PhotoScene& scene_;
    const PhotoView& view_;
    int width_, height_;
    Lighting lighting_;
    Vector3 ahead_, right_, down_;
    double focal_ = 1;
    std::vector<std::pair<const Corner*, double>> cut_;
    std::deque<Corner> made_; // new corners of clipped triangles
    std::vector<Shown> shown_;
    std::vector<float> depths_; // depth at each sample of the rows being rendered
    std::vector<uint32_t> seen_;
    std::vector<Dot> picture_;
    std::vector<float> far_;
};

} // namespace

// `Exposure` keeps references to `scene` and `view` and pointers to the scene's corners, so
// neither may change until the picture is done.
Pixels takePhoto(const PhotoScene& scene, const PhotoView& view) { return Exposure(scene, view).develop(); }
