#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/data/FunctionObject.h"
#include "uikit/utils/GreyFilter.h"

namespace qm {

/// A clip that shows its states by frames: 1 normal, 2 the pointer over it, 3 pressed or selected, 4 disabled. A skin
/// with fewer frames is greyed when disabled.
class Button : public BaseObject {
public:
    static constexpr Filter DISABLE_FILTER = GREY_FILTER; // also used by views to grey out pictures

    explicit Button(const Skin& content = {}, bool interactive = true, bool autoBuild = false, int buildLayer = 1);

    FunctionObject clickHandler;
    bool toggle = false; // each click toggles `selected` after calling the handler
    bool mouseEnableWhenDisable = false;

    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    bool disable() const { return disable_; }
    virtual void setDisable(bool on);

    void destory(); // removes its listeners from the skin

protected:
    void setSkin(const Skin& skin) override;

    virtual void buttonDownListener();
    virtual void buttonUpListener();
    virtual void buttonOutListener();
    virtual void buttonOverListener();
    virtual void buttonClickHandler();

    bool idle() const { return !selected_ && !disable_; } // whether its look follows the pointer
    void showFrame(int frame);
    Ref<Clip> skin_;

private:
    bool selected_ = false, disable_ = false;
};

class ILabel {
public:
    virtual ~ILabel() = default;
    virtual std::string label() const = 0;
    virtual void setLabel(std::string_view label) = 0;
};

/// A button with a label: what tab bars hold.
class ILabelBtn : public Button, public ILabel {
public:
    using Button::Button;
};

} // namespace qm
