#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"
#include "platform/display/paint/Region.h"

#include <vector>

class Bitmap;
class DisplayObject;
class Stage;
class Target;

/// Brings the stage to the window, above the 3D view. Only what has changed since the last time is drawn, into a picture
/// that is kept; where nearly all has changed, as in a battle, into the window itself.
class StagePainter : public Object {
public:
    explicit StagePainter(Stage& stage);
    ~StagePainter() override;

    /// False when nothing has changed: the window stays as it is.
    bool paint();
    void repaint() { all_ = true; } // the window has lost its picture
    /// The whole window as it shows now.
    Ref<Bitmap> picture();

private:
    void collect(DisplayObject& object, const Matrix& above, const Rect& within, bool quiet);
    void lookBelow(); // has the 3D view changed?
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
