#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class VButton;
class VInputText;
class VTextArea;

/// The frame of a dialog: a background in the middle of an invisible area, which keeps clicks beside the dialog from
/// what lies behind.
class VPopupPanel : public BaseSprite {
public:
    VPopupPanel(const Ref<DisplayObject>& bg, double width, double height);

    const Ref<BaseSprite>& bgContainer() const { return bgContainer_; } // the dialog's content goes in here
    void setBgContainer(const Ref<BaseSprite>& container) { bgContainer_ = container; }
    void setClose(const Ref<DisplayObject>& closeNormal = {}, const Ref<DisplayObject>& closeHover = {},
                  const Ref<DisplayObject>& closeDown = {});
    void close(const EventHandler& handler); // adds a handler for clicks on the close button

protected:
    Ref<BaseSprite> bgContainer_, templete_;
    Ref<DisplayObject> bg_;
    Ref<VButton> close_;
};

/// A dialog with a text, two buttons and, if wanted, a line to type in.
class VConfirmPanel : public VPopupPanel {
public:
    VConfirmPanel(const Ref<DisplayObject>& bg, double width, double height);

    /// Only the first call sets size, font and colour; later ones change the text alone.
    void setText(std::string_view value, double fontSize, uint32_t color, std::string_view font, double width = 0,
                 double height = 0, std::string_view align = "center");
    void setTipTextY(double y);
    void setInput(double width, double height, double y, double fontSize, uint32_t color, std::string_view font,
                  const Ref<DisplayObject>& background = {});
    void setButton(const Ref<DisplayObject>& normal, const Ref<DisplayObject>& hover, const Ref<DisplayObject>& down,
                   double x, double y, std::string_view title, uint32_t color, double fontSize, std::string_view font,
                   bool isLeft, bool isRotation = false);
    void setLeftClick(const EventHandler& handler); // call `setButton` first
    void setRightClick(const EventHandler& handler);

    const Ref<VButton>& leftButton() const { return leftButton_; }
    void setLeftButton(const Ref<VButton>& button) { leftButton_ = button; }
    const Ref<VInputText>& inpuText() const { return inpuText_; }

protected:
    Ref<VTextArea> textLabel_;
    Ref<VInputText> inpuText_;
    Ref<VButton> leftButton_, rightButton_;
};

} // namespace qm
