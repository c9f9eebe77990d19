#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class SelectButton;

/// A row of tabs in front of a background. A click on a tab selects it and sends "TAB_CLICK_1" (`VTabEvent`).
class VTabPanel : public BaseSprite {
public:
    VTabPanel(const Ref<DisplayObject>& tabBtnNormal, const Ref<DisplayObject>& tabBtnDown, double tabSpacing = 2,
              double firstTabX = 0, double tabY = 0);

    void setTabNum(int count); // call it only once
    void setTitle(int index, std::string_view title, uint32_t color = 0, double fontSize = 13,
                  std::string_view font = "Microsoft Yahei", double x = 0, double y = 0, bool bold = false,
                  bool italic = false, bool underline = false);
    void setPanel(const Ref<DisplayObject>& panelbg, double spacing = 0);
    const Ref<BaseSprite>& panel() const { return panel_; }
    void changeSelected(int index);
    int preIndex() const { return preIndex_; } // the selected tab, -1 for none
    const std::vector<Ref<SelectButton>>& tabBtns() const { return tabBtns_; }
    void setTabBtnVisible(bool on);
    void setCallDown(int seconds) { callDown_ = seconds * 1000; } // least time between two clicks that select a tab
    void dispose() override;

protected:
    virtual void tabClick(Event& event);
    Ref<BaseSprite> panel_;
    int preIndex_ = -1;

private:
    void addTab(double x);
    std::vector<Ref<SelectButton>> tabBtns_;
    Ref<SelectButton> baseButton_;
    double tabSpacing_, tabY_;
    int callDown_ = 0;
    int64_t lastTime_ = 0;
};

} // namespace qm
