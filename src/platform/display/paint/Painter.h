#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <functional>
#include <memory>

class Bitmap;
class DisplayObject;
class Raster;
typedef struct _cairo cairo_t;

/// Takes what objects show, in their own coordinates, and makes quads of it.
class Painter {
public:
    Painter();
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    void fill(const Rect& area, uint32_t rgb, double alpha = 1);
    /// Shows what `draw` paints inside `area`, own coordinates throughout. It runs once for a size on the screen; the
    /// pixels are kept in `raster` until `raster.drop()`.
    void raster(Raster& raster, const Rect& area, const std::function<void(cairo_t*)>& draw);
    /// The whole bitmap at the origin; new pixels are taken over into what `raster` keeps.
    void bitmap(Raster& raster, const Bitmap& bitmap);

    /// Nothing shows outside while one lives.
    class Clip {
    public:
        Clip(Painter& painter, const Rect& area);
        ~Clip();
        Clip(const Clip&) = delete;
        Clip& operator=(const Clip&) = delete;

    private:
        Painter& painter_;
    };

    /// The object with everything below it, as the screen shows it.
    void show(DisplayObject& object, const Matrix& place);

private:
    struct State;
    std::unique_ptr<State> state_;
};
