/*
 * Translates places within a picture into places on the page that holds it.
 */
#include "platform/layer2d/Texture2D.h"

Texture2D::Texture2D(const Ref<Texture>& page)
    : Texture2D(page, {0, 0, double(page->width()), double(page->height())}) {}

Texture2D::Texture2D(const Ref<Texture>& page, const Rect& part) : page_(page), part_(part) {}

Point Texture2D::onPage(double u, double v) const {
    if (page_->empty()) return {};
    // For a part 32 wide at x 64 of a page 256 wide, u = 0.5 gives 80 / 256 = 0.3125.
    return {(part_.x + u * part_.width) / page_->width(), (part_.y + v * part_.height) / page_->height()};
}
