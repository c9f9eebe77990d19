#include "battle/logic/model/object/paint/Polygon2D.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/Material.h"

#include <array>

namespace qm {

namespace {

constexpr int32_t PAINT_MASK = 0; // kind of texture to request from the render side

/// The material of the masks that keep spray paints within their walls. Its texture is completely transparent and
/// arrives later from the render side.
struct Mask {
    Ref<Material> material;

    const Ref<Material>& get() {
        if (material) return material;
        QMAssetsManager::instance().uploadBitmapTexure(PAINT_MASK);
        material = Material::textured({});
        material->opaquePass = false;
        material->alphaThreshold = 1.1;
        return material;
    }
};

} // namespace

Polygon2D::Polygon2D(const Ref<Triangle2D>& triangle) {
    perWorker<Mask>().get();
    setTo(triangle);
}
Polygon2D::~Polygon2D() = default;

void Polygon2D::setTexture(int32_t textureID) { perWorker<Mask>().get()->texture = make<TextureRef>(textureID); }

void Polygon2D::setTo(const Ref<Triangle2D>& triangle) {
    _triangles = {triangle};
    _points = {{triangle->gax, triangle->gay, triangle->gaz},
               {triangle->gbx, triangle->gby, triangle->gbz},
               {triangle->gcx, triangle->gcy, triangle->gcz}};
    triangle->ai = 0, triangle->bi = 1, triangle->ci = 2;
    posVec.clear(), texVec.clear(), indexVec.clear();
    maskSprite = {};
}

bool Polygon2D::addTriangle(const Ref<Triangle2D>& triangle) {
    const std::array<Point, 3> corners{{{triangle->gax, triangle->gay, triangle->gaz},
                                        {triangle->gbx, triangle->gby, triangle->gbz},
                                        {triangle->gcx, triangle->gcy, triangle->gcz}}};
    const std::array<uint32_t*, 3> indices{&triangle->ai, &triangle->bi, &triangle->ci};
    const auto known = static_cast<uint32_t>(_points.size());
    for (size_t i = 0; i < 3; ++i) {
        *indices[i] = static_cast<uint32_t>(std::find(_points.begin(), _points.end(), corners[i]) - _points.begin());
        for (size_t other = 0; other < i; ++other)
            if (*indices[i] < known && *indices[i] == *indices[other]) return false;
    }
    // Appends the corners that aren't in `_points` yet, in their order around the triangle. So if only the second
    // corner is there already, the third is appended before the first.
    const bool backwards = triangle->ai == known && triangle->bi < known;
    for (size_t step = 0; step < 3; ++step) {
        const size_t i = backwards ? 2 - step : step;
        if (*indices[i] != known) continue;
        *indices[i] = static_cast<uint32_t>(_points.size());
        _points.push_back(corners[i]);
    }
    _triangles.push_back(triangle);
    return true;
}

void Polygon2D::setupOutput() {
    posVec.clear(), indexVec.clear();
    for (const Point& point : _points) posVec.insert(posVec.end(), {point.x, point.y, point.z});
    texVec.assign(_points.size() * 2, 0);
    for (const Ref<Triangle2D>& t : _triangles) indexVec.insert(indexVec.end(), {t->ai, t->bi, t->ci});
    maskSprite = make<StaticSprite>(posVec, texVec, indexVec, perWorker<Mask>().get(), StaticSprite::MASK);
}

} // namespace qm
