#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"
#include "platform/display/paint/Region.h"

#include <vector>

class Bitmap;
class DisplayObject;
class Stage;
class Target;

/// Draws the stage into the window, above the 3D view. Only changes are drawn, into a canvas that is kept between
/// frames. If nearly everything has changed, as in battles, the stage is drawn directly into the window.
class StagePainter : public Object {
public:
    explicit StagePainter(Stage& stage);
    ~StagePainter() override;

    /// Returns false if nothing has changed, so that the window can stay as it is.
    bool paint();
    void repaint() { all_ = true; } // to be called when the window has lost its contents
    /// A copy of the window's current contents.
    Ref<Bitmap> picture();

private:
    void collect(DisplayObject& object, const Matrix& above, const Rect& within, bool quiet);
    void lookBelow(); // marks the 3D view's area for repainting if the view has changed
    void paintInto(const Ref<Target>& target, const std::vector<Rect>& areas);
    void refreshCanvas();
    Rect whole() const;

    Stage& stage_;
    Region region_;
    bool all_ = true;
    Ref<Target> canvas_;
    bool canvasFresh_ = false;
    std::vector<WeakRef<DisplayObject>> unsettled_;
    Rect belowArea_;
    uint64_t belowPicture_ = 0;
};
