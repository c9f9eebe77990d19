#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class VButton;

/// A framed panel on an invisible background as large as the lobby. Children are added to the frame, and the panel's
/// size is that of the frame.
class FramedPanel : public BaseSprite {
public:
    void addChild(const Ref<DisplayObject>& child) { container_->add(child); }
    void removeChild(const Ref<DisplayObject>& child) { container_->remove(child); }
    double width() const override { return container_->width(); }
    double height() const override { return container_->height(); }

protected:
    FramedPanel(const char* frame, double width, double height, bool takesPointer);
    Ref<Sprite> container_;
};

/// A panel in the middle of the lobby. Clicks beside it reach what lies below.
class TPanel : public FramedPanel {
public:
    TPanel(double width, double height);
    int getChildIndex(const Ref<DisplayObject>& child) const { return container_->indexOf(child); }
    void addChildAt(const Ref<DisplayObject>& child, int index) { container_->addAt(child, index); }
};

/// A panel with a button that sends "close", once; the owner takes the panel away. Nothing below can be clicked.
class SecondaryPanel : public FramedPanel {
public:
    static constexpr const char* CLOSE = "close";
    explicit SecondaryPanel(double width = 811, double height = 575);

private:
    void onClose();
    Ref<VButton> close_;
};

} // namespace qm
