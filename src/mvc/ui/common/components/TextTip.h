#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/IToolTip.h"

class Shape;

namespace qm {

/// A bubble with a text, above the control under the pointer, or below the control if there is no room above. All
/// controls share one bubble.
class TextTip : public BaseObject, public IToolTip {
public:
    static TextTip& instance();
    TextTip();

    void setData(const Value& text) override;
    void setPosition(int x, int y, int width = 0, int height = 0) override;
    void show() override;
    void hide() override { leaveParent(); }

private:
    Ref<Shape> ground_;
    Ref<TextField> text_;
};

} // namespace qm
