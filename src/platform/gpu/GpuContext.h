#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <optional>
#include <string>

class Target;

/// Two pictures for the 3D view and the HUD: they draw into the back one, `present` makes it the front one, which the
/// stage shows. What is not presented is never seen.
class GpuContext : public Object {
public:
    explicit GpuContext(std::string driverText) : driverText_(std::move(driverText)) {}

    /// The kind of driver and its name, as in "OpenGL llvmpipe".
    const std::string& driverText() const { return driverText_; }

    /// Opaque black pictures of that size. The same or a smaller size makes nothing anew; an empty one
    /// counts as one pixel.
    void configureBackBuffer(int width, int height, int antialias = 0);
    const Ref<Target>& backPicture() const { return back_; } // empty until configured
    int antialias() const { return antialias_; }
    void clear(); // the whole back picture to opaque black, whatever the scissor
    /// Pixels from the top left; limits the 3D draw only. An empty one lifts the limit.
    void setScissorRectangle(double x, double y, double width, double height);
    const std::optional<Rect>& scissorRectangle() const { return scissor_; }
    void present();

    /// The stage has no context afterwards, and nothing is left on the GPU; a new request creates again.
    void dispose();

private:
    friend class GpuStage;
    std::string driverText_;
    Ref<Target> front_, back_;
    int antialias_ = 0;
    std::optional<Rect> scissor_;
};
