#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

class PicContainer;

/// A button with pictures from the resource server for three states: normal, with the pointer over it, and pressed or
/// selected. If the picture for one of the last two states is missing, the button keeps its current picture.
class ButtonActivity : public BaseObject {
public:
    std::string normalUrl, overUrl, downUrl;
    FunctionObject clickHandler; // called on release

    void setSkin(const std::string& normal, const std::string& over, const std::string& down);
    void setSkinBackup(const std::string& normal, const std::string& over, const std::string& down); // after `setSkin`

    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    bool disable() const { return disable_; }
    void setDisable(bool on);
    void destroy() override;

protected:
    void built() override;
    using BaseObject::setSkin;

private:
    enum Look { NORMAL, OVER, DOWN };
    void showLook(Look look);
    void onDown();
    void onUp();
    void onOver();
    void onOut();

    Ref<PicContainer> picNormal, picOver, picDown;
    bool selected_ = false, disable_ = false;
};

/// Makes tabs of picture buttons: one is selected at a time, none at first. The group itself isn't added to the screen.
class TabActivity : public BaseObject {
public:
    explicit TabActivity(const std::vector<Ref<ButtonActivity>>& buttons) : buttons_(buttons) {}

    Function<void(int)> selectedHandler;
    int index() const { return index_; }
    void setIndex(int index);
    void destory(); // also removes the buttons from the screen and destroys them

protected:
    void built() override;

private:
    std::vector<Ref<ButtonActivity>> buttons_;
    int index_ = -1;
};

} // namespace qm
