#pragma once
#include "platform/display/tree/TextField.h"
#include "uikit/display/base/BaseSprite.h"

#include <string_view>

namespace qm {

/// A short message above everything else, on a dark background that fits the text. Mouse events pass through it.
class TipView : public BaseSprite {
public:
    static constexpr uint32_t COLOR_GREEN = 0x00FF1E, COLOR_RED = 0xFF0000;
    TipView() { setEnable(false); }
    void show(std::string_view text, uint32_t colour = COLOR_GREEN);

    /// Moves the text up inside this view, above the text of the later message. The views themselves rise in an
    /// animation of their own.
    void makeRoomFor(const TipView& later);

    /// The text box's size, without the background, so that views are centred by the text.
    double width() const override { return text_ ? text_->width() : 0; }
    double height() const override { return text_ ? text_->height() : 0; }

private:
    void drawGround();

    Ref<TextField> text_;
};

} // namespace qm
