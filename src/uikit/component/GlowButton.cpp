/*
 * Gives all its feedback through one glow filter: hovering sets it, leaving restores the resting
 * look, and a click runs `clickHandler`. `onOut` alone decides the resting look, so `setSelected`
 * calls it too.
 */
#include "uikit/component/GlowButton.h"

namespace qm {

GlowButton::GlowButton(const Skin& skin, bool interactive, bool autoBuild, int buildLayer)
    : BaseObject(skin, interactive, autoBuild, buildLayer) {}

void GlowButton::built() {
    BaseObject::built();
    addEventListener("rollOver", bind(this, &GlowButton::onOver));
    addEventListener("rollOut", bind(this, &GlowButton::onOut));
    addEventListener("click", bind(this, &GlowButton::onClick));
    // Overwrites a style that was set before the skin was built.
    setStyle();
}

void GlowButton::setStyle(uint32_t overColor, uint32_t selectedColor, double alpha, double blurX, double blurY) {
    overColor_ = overColor;
    selectedColor_ = selectedColor;
    alpha_ = alpha;
    blurX_ = blurX;
    blurY_ = blurY;
}

void GlowButton::glow(uint32_t rgb) { setFilters({Filter::glow(rgb, alpha_, blurX_, blurY_)}); }

void GlowButton::onOver() { glow(overColor_); }
void GlowButton::onOut() {
    if (selected_) glow(selectedColor_);
    else setFilters({});
}
void GlowButton::onClick() { clickHandler.execuse(); }

void GlowButton::setSelected(bool on) {
    if (selected_ == on) return;
    selected_ = on;
    // Even with the pointer over the button, the hover glow is gone until the next "rollOver".
    onOut();
}

void GlowButton::destroy() {
    // The pairs of event and method must match those in `built`.
    removeEventListener("rollOver", bind(this, &GlowButton::onOver));
    removeEventListener("rollOut", bind(this, &GlowButton::onOut));
    removeEventListener("click", bind(this, &GlowButton::onClick));
    BaseObject::destroy();
}

} // namespace qm
