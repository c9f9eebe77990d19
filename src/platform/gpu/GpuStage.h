#pragma once
#include "platform/gpu/GpuContext.h"
#include "platform/loop/EventDispatcher.h"

class Quads;

/// The layer beneath the whole display tree: shows the front picture of the 3D view and the HUD.
class GpuStage : public EventDispatcher {
public:
    static constexpr std::string_view CONTEXT_CREATED = "contextCreated";
    static constexpr std::string_view ERROR = "error";

    static GpuStage& instance();
    GpuStage();

    /// "baseline" or "baselineConstrained". "contextCreated" or "error" comes on a later turn of the loop; and
    /// "contextCreated" again after each loss.
    void requestContext(std::string_view profile);
    /// Empty until created and while lost.
    const Ref<GpuContext>& context() const { return context_; }

    double x = 0, y = 0;
    double width = 0, height = 0; // to which its picture is stretched; 0 leaves it the picture's own
    bool visible = true;

    /// Draws the front picture if visible. The display tree calls it first when it paints.
    void compose(Quads& quads);
    /// The same for a target that the picture covers, pixel by pixel, which is faster; false when it doesn't.
    bool cover(Target& target);
    /// Where that is; empty when there is nothing to draw.
    Rect area() const;
    /// Another number after each picture that was presented.
    uint32_t picture() const { return picture_; }

    /// For tests: the next contexts report these driver texts.
    void scriptDrivers(std::vector<std::string> texts);

private:
    friend class GpuContext;
    void create();
    void onLost();
    std::string nextDriver();
    Ref<GpuContext> context_;
    std::vector<std::string> scripted_;
    bool asked_ = false;
    uint32_t picture_ = 0;
};
