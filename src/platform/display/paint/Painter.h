#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"
#include "platform/display/paint/Raster.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

class Bitmap;
class DisplayObject;
class PaintLayer;
class Quads;
class Target;
struct Filter;
typedef struct _cairo cairo_t;

/// Takes what objects show, in their own coordinates, and makes quads of it.
class Painter {
public:
    using Drawing = std::function<void(cairo_t*)>;

    /// Into the target that the quads go to at present.
    explicit Painter(Quads& quads);
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // --- For the objects -----------------------------------------------------------------------------------------
    void fill(const Rect& area, uint32_t rgb, double alpha = 1);
    /// Shows what `draw` paints inside `area`, own coordinates throughout. It runs once for a size on the screen; the
    /// pixels are kept in `raster` until `raster.drop()`. Nothing changes sideways between the left and right edge of
    /// `even`, nor downwards between its top and bottom: most of that is stretched instead of drawn.
    void raster(Raster& raster, const Rect& area, const Drawing& draw, const Rect& even = {});
    void rasterOnce(const Rect& area, const Drawing& draw); // keeps nothing
    /// The whole bitmap at the origin; new pixels are taken over.
    void bitmap(Raster& raster, const Ref<Bitmap>& bitmap);
    /// A mask is painted: geometry counts, whatever its alpha.
    bool solid() const { return state_.solid; }
    /// While one lives, nothing shows outside.
    class Clip {
    public:
        Clip(Painter& painter, const Rect& area);
        ~Clip();
        Clip(const Clip&) = delete;
        Clip& operator=(const Clip&) = delete;

    private:
        Painter& painter_;
        std::optional<Rect> before_;
    };

    // --- For whoever paints a tree -------------------------------------------------------------------------------
    void setClip(const std::optional<Rect>& pixels); // of the target
    /// The object with everything below it, as the screen shows it.
    void show(DisplayObject& object, const Matrix& above, double alpha = 1);
    /// The same without its own place, visibility and alpha.
    void showAt(DisplayObject& object, const Matrix& place);
    /// Off: what objects keep for the screen is used where it fits, and left as it is.
    bool forScreen = true;
    /// Objects whose scale was still moving: to be painted once more.
    std::vector<WeakRef<DisplayObject>> unsettled;

private:
    struct State { // of the object that is being painted
        Matrix matrix;
        double parentScale = 1; // filters count in units of the parent
        double alpha = 1;
        std::optional<Rect> clip;
        bool adding = false, masked = false, coloured = false, solid = false;
    };
    void showObject(DisplayObject& object);
    void showColoured(DisplayObject& object);
    void showContent(DisplayObject& object);
    void showLayer(DisplayObject& object);
    void showApart(DisplayObject& object);
    bool applyMask(DisplayObject& object);
    bool needsLayer(const DisplayObject& object) const;

    void drawLayer(DisplayObject& object, PaintLayer& layer);
    void applyFilter(const Filter& filter, const Ref<Target>& from, const Ref<Target>& to);
    PaintLayer& layerOf(DisplayObject& object, bool kept);
    void drawInto(const Ref<Target>& target, const Rect& area, const std::function<void()>& draw);
    Ref<Target> scratch(int number, const Rect& area) const;

    void drawRaster(Raster& raster, const Rect& area, double scaleX, double scaleY, const Drawing& draw,
                    const Rect& even = {}) const;
    void showRaster(const Raster& raster);
    Matrix onWholePixels(Point own) const;

    Quads& quads_;
    State state_;
    DisplayObject* object_ = nullptr;
    int depth_ = 0; // of pictures inside pictures
    // What the quads need until they are drawn.
    std::vector<Raster> passingRasters_;
    std::vector<std::unique_ptr<PaintLayer>> passingLayers_;
};
