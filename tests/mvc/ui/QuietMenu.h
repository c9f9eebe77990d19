#pragma once
#include "mvc/ui/menu/IMenuView.h"

namespace qm {

/// The lobby's menu for tests that need one to be there.
struct QuietMenu : IMenuView {
    void destroy() override {}
    void setStatus(bool) override {}
    void setDisableTip(int32_t) override {}
    void resetInfo() override {}
    void refreshBuff() override {}
    void refreshMail(const List<Value>&) override {}
    void showName() override {}
    void swapBtnStatus() override {}
    void resetHead() override {}
    void selectedIndex(int32_t) override {}
    void showNewItem(bool) override {}
    void showNewMission(bool) override {}
    void missionShine() override {}
    void teamShine() override {}
};

} // namespace qm
