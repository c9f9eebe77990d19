#pragma once
#include "platform/core/Value.h"

namespace qm {

/// The desktop top menu. Every implementation is also an event dispatcher.
class IMenuView {
public:
    virtual ~IMenuView() = default;
    virtual void destroy() = 0;
    virtual void setStatus(bool value) = 0; // true locks it
    virtual void setDisableTip(int32_t value) = 0;
    virtual void resetInfo() = 0;
    virtual void refreshBuff() = 0;
    virtual void refreshMail(const List<Value>& mails) = 0;
    virtual void showName() = 0;
    virtual void swapBtnStatus() = 0;
    virtual void resetHead() = 0;
    virtual void selectedIndex(int32_t index) = 0;
    virtual void showNewItem(bool value) = 0;
    virtual void showNewMission(bool value) = 0;

    // The button of the missions or of the clan glows until it is pressed.
    virtual void missionShine() = 0;
    virtual void teamShine() = 0;
};

} // namespace qm
