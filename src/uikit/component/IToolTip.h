#pragma once
#include "platform/core/Value.h"

namespace qm {

/// Something shown beside a component while the pointer is over it. Many components can share a tip.
class IToolTip {
public:
    virtual ~IToolTip() = default;
    virtual void setData(const Value& data) = 0;
    /// Tells the tip where the component is: its corner on the stage and its size.
    virtual void setPosition(int x, int y, int width = 0, int height = 0) = 0;
    virtual void show() = 0;
    virtual void hide() = 0;
};

/// The menu that a click on a `MenuObject` opens. Its `setPosition` differs from a tip's: its arguments give the
/// owner's place within the owner's parent, not on the stage, and the call also shows the menu.
class IMenu : public IToolTip {};

} // namespace qm
