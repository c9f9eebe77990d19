#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

/// Any skin, with a glow while the pointer is over it and another while it is selected. No frames, no sounds.
class GlowButton : public BaseObject {
public:
    explicit GlowButton(const Skin& skin = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);

    FunctionObject clickHandler;
    /// Applies from the next glow on.
    void setStyle(uint32_t overColor = 0xFFFFFF, uint32_t selectedColor = 0xFF0000, double alpha = 0.5,
                  double blurX = 20, double blurY = 20);
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    void destroy() override;

protected:
    void built() override;

private:
    void onOver();
    void onOut();
    void onClick();
    void glow(uint32_t rgb);

    bool selected_ = false;
    uint32_t overColor_ = 0, selectedColor_ = 0;
    double alpha_ = 0, blurX_ = 0, blurY_ = 0;
};

} // namespace qm
