#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class GoodsTip;
class PicContainer;
class TextButton;

/// A reward that the player can get for medals, once a day: goods, game coins or experience.
class TaskAwardNewItem : public BaseObject {
public:
    explicit TaskAwardNewItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtNum;
    Ref<TextButton> btnChange;
    Ref<PicContainer> awardImg;

    /// `exchanged`: 0 if today's exchange hasn't been made yet.
    void setData(int32_t exchanged, int32_t index);
    void destroy() override;

    RECORD(TaskAwardNewItem, (BaseObject), (txtNum, btnChange, awardImg))

protected:
    void built() override;

private:
    void onChange();
    void showTip();
    void moveTip();
    void hideTip();

    int32_t exchanged_ = 0, index_ = 0;
    Ref<GoodsTip> tip_;
};

} // namespace qm
