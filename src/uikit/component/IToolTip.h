#pragma once
#include "platform/core/Value.h"

namespace qm {

/// Something shown beside a component while the pointer is over it. One serves many components.
class IToolTip {
public:
    virtual ~IToolTip() = default;
    virtual void setData(const Value& data) = 0;
    /// Where the component is: its corner on the stage and its size.
    virtual void setPosition(int x, int y, int width = 0, int height = 0) = 0;
    virtual void show() = 0;
    virtual void hide() = 0;
};

/// The menu that a click on a `MenuObject` opens. Unlike a tip's, its `setPosition` takes the owner's place in the
/// owner's parent, and shows the menu as well.
class IMenu : public IToolTip {};

} // namespace qm
