/*
 * Builds a row of tabs by cloning one template button, and keeps track of which of them is
 * selected. The constructor makes the first tab, and the others are placed relative to it. A tab's
 * index is its place in `tabBtns_`, for titles, selection and events alike. A click passes the
 * time lock, changes the selection and is then sent on as an event; `changeSelected` itself sends
 * none.
 */
#include "uikit/display/panel/VTabPanel.h"

#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "uikit/display/button/SelectButton.h"
#include "uikit/display/event/ListEvents.h"

namespace qm {

VTabPanel::VTabPanel(const Ref<DisplayObject>& tabBtnNormal, const Ref<DisplayObject>& tabBtnDown, double tabSpacing,
                     double firstTabX, double tabY)
    : baseButton_(make<SelectButton>(tabBtnNormal, tabBtnDown)), tabSpacing_(tabSpacing), tabY_(tabY) {
    // `setTabNum` and `setPanel` read the first tab, so it has to exist from the start.
    addTab(firstTabX);
}

void VTabPanel::addTab(double x) {
    auto tab = baseButton_->clone().as<SelectButton>();
    tab->setPosition(x, tabY_);
    tab->addEventListener(SelectButton::SELECT_CLICK, bind(this, &VTabPanel::tabClick));
    add(tab);
    tabBtns_.push_back(tab);
}

void VTabPanel::setTabNum(int count) {
    const Ref<SelectButton> first = tabBtns_.front();
    const double width = first->width();
    // Starts at 1 because the first tab exists. With that one at x 10, a width of 60 and a spacing
    // of 2, the next are at 72 and 134.
    for (int i = 1; i < count; ++i) addTab(first->x() + (width + tabSpacing_) * i);
}

// The two unnamed numbers are `x` and `y` of the declaration; they have no effect.
void VTabPanel::setTitle(int index, std::string_view title, uint32_t color, double fontSize, std::string_view font,
                         double, double, bool bold, bool italic, bool underline) {
    if (tabBtns_.empty()) return debugLine("tab按钮组为空");
    if (index < 0 || index >= static_cast<int>(tabBtns_.size()))
        return debugLine("索引大于Tab按钮组,请检查索引是否正确");
    tabBtns_[static_cast<size_t>(index)]->setTitle(color, fontSize, title, font, bold, italic, underline);
}

void VTabPanel::setPanel(const Ref<DisplayObject>& panelbg, double spacing) {
    panel_ = make<BaseSprite>();
    panel_->add(panelbg);
    // A spacing of 0 means the height of the tabs; another value is itself the y of the panel.
    panel_->setY(spacing == 0 ? tabBtns_.front()->y() : spacing);
    addAt(panel_, 0);
}

void VTabPanel::changeSelected(int index) {
    auto change = [&](int which, bool selected) {
        if (which < 0 || which >= static_cast<int>(tabBtns_.size())) return false;
        tabBtns_[static_cast<size_t>(which)]->setSelected(selected);
        return true;
    };
    // The old tab is released first, so that choosing the selected tab again leaves it selected.
    // At the start `preIndex_` is -1, which `change` skips.
    change(preIndex_, false);
    if (change(index, true)) preIndex_ = index;
}

void VTabPanel::tabClick(Event& event) {
    if (callDown_ != 0) {
        const int64_t now = Clock::runtimeMs();
        // A `lastTime_` of 0 means no click yet. With a lock of 2000 ms and a click at 5000, one
        // at 6500 is dropped and one at 7000 counts. A dropped click doesn't prolong the lock.
        if (lastTime_ != 0 && now - lastTime_ < callDown_) return;
        lastTime_ = now;
    }
    auto tab = std::find(tabBtns_.begin(), tabBtns_.end(), event.target);
    if (tab == tabBtns_.end()) return;
    const int index = static_cast<int>(tab - tabBtns_.begin());
    const std::string title = (*tab)->getTitleText();
    changeSelected(index);
    // Sent after the change, so listeners already read the new index from `preIndex`.
    dispatchEvent(make<VTabEvent>(VTabEvent::TAB_CLICK, index, false, false, title));
}

void VTabPanel::setTabBtnVisible(bool on) {
    for (auto& tab : tabBtns_) tab->setVisible(on);
}

void VTabPanel::dispose() {
    // The template was never added to the panel, so it needs its own call.
    baseButton_->dispose();
    BaseSprite::dispose();
    tabBtns_.clear();
}

} // namespace qm
