#pragma once
#include "platform/display/tree/StateButton.h"
#include "uikit/display/button/BaseButton.h"

namespace qm {

/// A button of three pictures, with sounds. "click" comes for every click, "CLICK" only when the time since the last
/// one is long enough.
class VButton : public BaseButton {
public:
    static constexpr std::string_view CLICK = "CLICK";

    /// `hit`: the area that reacts to the mouse, by default the normal picture. `callDown`: whole seconds between two
    /// "CLICK"s.
    explicit VButton(const Ref<DisplayObject>& normal = {}, const Ref<DisplayObject>& hover = {},
                     const Ref<DisplayObject>& down = {}, const Ref<DisplayObject>& hit = {}, int callDown = 0);

    void afterMake(); // only `make` calls it
    virtual void initButton();
    void disposeBtn();
    void reverseButton();  // upside down
    void reverseYButton(); // mirrors the button horizontally
    void setCallDown(int seconds) { callDown_ = seconds * 1000; }
    void setTextStroke(uint32_t color);

    Ref<DisplayObject> normalSate() const { return normal_; }
    Ref<DisplayObject> hoverSate() const { return hover_; }
    Ref<DisplayObject> downSate() const { return down_; }
    void setNormalSate(const Ref<DisplayObject>& picture) { normal_ = picture; }
    void setHoverSate(const Ref<DisplayObject>& picture) { hover_ = picture; }
    void setDownSate(const Ref<DisplayObject>& picture) { down_ = picture; }
    void setHitState(const Ref<DisplayObject>& picture) { hit_ = picture; }
    /// Shows the pictures set by `setNormalSate`, `setHoverSate` and `setDownSate`. Call it after them.
    void changeButton();

    void setOver(EventHandler handler) { addEventListener("mouseOver", std::move(handler)); }
    void setOut(EventHandler handler) { addEventListener("mouseOut", std::move(handler)); }
    void setDown(EventHandler handler) { addEventListener("mouseDown", std::move(handler)); }
    void setUp(EventHandler handler) { addEventListener("mouseUp", std::move(handler)); }

    Ref<BaseSprite> clone() override;

protected:
    Ref<DisplayObject> hover_, down_, hit_;
    Ref<StateButton> button_;

private:
    void onClick();
    void onOver();
    int callDown_;
    int64_t lastTime_ = 0;
};

} // namespace qm
