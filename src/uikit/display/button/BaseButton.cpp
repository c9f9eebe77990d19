/*
 * Lays a title over the picture normal_, whose size decides where the title goes, so a subclass
 * must set normal_ before setTitle(). The first setTitle() creates the label; the size, border and
 * shadow calls need it to exist, while the position calls do without it. copyOf() gives subclasses
 * separate pictures for their clones.
 */
#include "uikit/display/button/BaseButton.h"

#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

void BaseButton::setTitle(uint32_t color, double fontSize, std::string_view text, std::string_view font, bool bold,
                          bool italic, bool underline) {
    if (!title_) {
        title_ = make<VLabel>(0, 0, fontSize, color, text, font, bold, italic, underline, "center");
        title_->setAutoSize(AutoSize::centre);
        title_->setY((normal_->height() - title_->height()) / 2);
        add(title_);
    }
    title_->setText(text);
    // Worked out on each call, since the width changes with the text: a title 40 wide on a picture
    // 100 wide gets x = 30.
    title_->setX((normal_->width() - title_->width()) / 2);
}

std::string BaseButton::getTitleText() const { return title_ ? title_->text() : ""; }

void BaseButton::setTitleSize(double width, double height, AutoSize align) {
    title_->setAutoSize(align);
    title_->setWidth(width);
    title_->setHeight(height);
    // Uses the width of the text, not the `width` just set.
    title_->setX((normal_->width() - title_->textWidth()) / 2);
}

void BaseButton::setTitleBorderColor(uint32_t color) { title_->setFilters({Filter::glow(color, 1, 3, 3, 10)}); }
void BaseButton::setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength) {
    title_->setShadowFilter(dist, angle, color, liness, stength);
}

double BaseButton::getTitleX() const { return title_ ? title_->x() : 0; }
void BaseButton::setTitleX(double x) {
    if (title_) title_->setX(x);
}
void BaseButton::setTitleY(double y) {
    if (title_) title_->setY(y);
}

void BaseButton::setIcon(const Ref<DisplayObject>& bitmap, double) {
    bitmap->setX(30);
    add(bitmap);
}

void BaseButton::setEnable(bool on) {
    BaseSprite::setEnable(on);
    // Replaces the filters of the whole button; the glow and shadow sit on the title and stay.
    if (on) setFilters({});
    else setFilters({DISABLE_FILTER});
}

Ref<DisplayObject> BaseButton::copyOf(const Ref<DisplayObject>& picture) {
    if (!picture) return {};
    Ref<Bitmap> pixels;
    if (auto shown = picture.as<Picture>()) {
        if (shown->bitmap()) pixels = shown->bitmap()->clone();
    } else if (const Rect area = picture->content().outward(); !area.empty()) {
        // Sized by the right and bottom edges because drawing starts at the origin: content from x
        // = 10 to x = 50 needs 50 columns, not 40.
        pixels = make<Bitmap>(toInt32(area.right()), toInt32(area.bottom()));
        draw(*pixels, *picture);
    }
    auto copy = make<Picture>(pixels);
    // A cloned bitmap has its own size, so the shown size is set again: 50 pixels stretched to 100
    // stay stretched.
    copy->setWidth(picture->width());
    copy->setHeight(picture->height());
    return copy;
}

} // namespace qm
