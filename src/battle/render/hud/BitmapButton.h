#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "platform/display/tree/TextFormat.h"

class Texture2D;

namespace qm {

/// A picture to press, with or without a caption. It shrinks while pressed, unless it has a picture for the pressed
/// state.
class BitmapButton : public OverlayUIItem {
public:
    /// Throws `ArgumentError` without a picture.
    explicit BitmapButton(const Ref<Texture2D>& upState, const std::string& text = "",
                          const Ref<Texture2D>& downState = {});

    void onTouch(SimpleTouch& event) override;

    bool enabled() const { return _enabled; }
    void setEnabled(bool on);
    void setUpState(const Ref<Texture2D>& texture);
    void setDownState(const Ref<Texture2D>& texture);
    double scaleWhenDown, alphaWhenDisabled = 0.5;

    // --- The caption: in the middle of its area, and small enough for it -----------------------------------------
    const std::string& text() const { return _text; }
    void setText(const std::string& text);
    const Rect& textBounds() const { return _textBounds; } // the whole button by default
    void setTextBounds(const Rect& bounds);
    const TextFormat& format() const { return _format; } // only font, size, colour and alignment are used
    void setFormat(const TextFormat& format);
    enum class VAlign { top, center, bottom };
    void setTextVAlign(VAlign align);

protected:
    Ref<Sprite2D> _contents;
    Ref<Image2D> _background;

private:
    void showUp();
    void placeText();
    Ref<Texture2D> _upState, _downState;
    bool _enabled = true, _isDown = false;

    Ref<BitmapText> _textField; // only while there is a caption
    std::string _text;
    Rect _textBounds;
    TextFormat _format{.font = "Verdana", .size = 12, .align = TextAlign::centre};
    VAlign _textVAlign = VAlign::center;
};

} // namespace qm
