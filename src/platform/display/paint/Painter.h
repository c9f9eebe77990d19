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

/// Draws display objects: takes their shapes in their own coordinates and turns them into textured quads for the GPU.
class Painter {
public:
    using Drawing = std::function<void(cairo_t*)>;

    /// Draws into the current render target of `quads`.
    explicit Painter(Quads& quads);
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // --- For `DisplayObject::paint` ------------------------------------------------------------------------------
    void fill(const Rect& area, uint32_t rgb, double alpha = 1);
    /// Shows what `draw` paints inside `area`, in the object's own coordinates. The pixels are kept in `raster`, and
    /// painted again only after `raster.drop()` or at another size on the screen. `even`: an area that can be stretched
    /// like the middle of a nine-slice image, so that most of it needn't be painted.
    void raster(Raster& raster, const Rect& area, const Drawing& draw, const Rect& even = {});
    void rasterOnce(const Rect& area, const Drawing& draw); // like `raster`, but keeps no pixels
    /// Shows the whole bitmap at the origin. Changed pixels are uploaded again.
    void bitmap(Raster& raster, const Ref<Bitmap>& bitmap);
    /// Whether a mask is being painted: then shapes count as opaque, whatever their alpha.
    bool solid() const { return state_.solid; }
    /// Clips everything drawn during its lifetime to an area.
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

    // --- For painting a tree -------------------------------------------------------------------------------------
    void setClip(const std::optional<Rect>& pixels); // in pixels of the target
    /// Draws an object with everything below it. `above`: its parent's transform to the target.
    void show(DisplayObject& object, const Matrix& above, double alpha = 1);
    /// Draws an object with the transform `place`, ignoring its own position, visibility and alpha.
    void showAt(DisplayObject& object, const Matrix& place);
    /// False when drawing into a bitmap: the objects' cached pixels are used where they fit, but not replaced.
    bool forScreen = true;
    /// Objects whose scale was changing, so that their cached pixels were stretched instead of painted at the new size.
    /// They look blurred until they are painted again.
    std::vector<WeakRef<DisplayObject>> unsettled;

private:
    struct State { // inherited from parents by the object that is being painted
        Matrix matrix;
        double parentScale = 1; // for filters, whose sizes are in the parent's units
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
    int depth_ = 0; // number of nested layers that are being drawn
    // Pixels for a single use, which must live until the GPU has drawn the quads.
    std::vector<Raster> passingRasters_;
    std::vector<std::unique_ptr<PaintLayer>> passingLayers_;
};
