#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TaskVO;
class TextButton;
class VRichText;

/// A mission. The chosen one is open: it also shows what it gives, and the button that claims it.
class TaskNewItem : public BaseObject {
public:
    TaskNewItem() : BaseObject("ui.TaskItem", true, true) {}

    Ref<TextField> txtTarget, txtProgress, txtState;
    Ref<TextButton> btnGet;
    Ref<Clip> bg1, bg2, taskLine;

    void setUserData(const Value& task) override;
    const Ref<TaskVO>& itemData() const { return task_; }
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    double height() const override;

    RECORD(TaskNewItem, (BaseObject), (txtTarget, txtProgress, txtState, btnGet, bg1, bg2, taskLine))

protected:
    void built() override;

private:
    void showRewards();
    void showBackground(bool lit);
    void onGet();

    Ref<TaskVO> task_;
    Ref<VRichText> rewards_;
    bool selected_ = false;
};

} // namespace qm
