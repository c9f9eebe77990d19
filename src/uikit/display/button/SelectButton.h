#pragma once
#include "uikit/display/button/BaseButton.h"

namespace qm {

/// A button of two pictures: normal and selected. Sends "select" on a click, but ignores clicks while selected.
class SelectButton : public BaseButton {
public:
    static constexpr std::string_view SELECT_CLICK = "select";

    SelectButton(const Ref<DisplayObject>& normal, const Ref<DisplayObject>& down);

    int status() const { return status_; } // 1 normal, 2 selected
    void changeStatus();
    void setSelected(bool on);
    void changed(bool value) { changed_ = value; } // whether a click changes the status by itself
    void setHover(const Ref<DisplayObject>& hover);
    Ref<BaseSprite> clone() override;

private:
    void onClick();
    void onOver();
    void onOut();

    Ref<DisplayObject> down_, hover_;
    int status_ = 1;
    bool changed_ = false;
};

} // namespace qm
