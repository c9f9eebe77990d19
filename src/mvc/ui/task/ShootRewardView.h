#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;
class TextButton;

/// A prize, and how often it was won: a record of `id` (its number on the board) and `num`.
class ShootRewardItem : public BaseObject {
public:
    explicit ShootRewardItem(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<TextField> txtName;
    void setUserData(const Value& entry) override;
    RECORD(ShootRewardItem, (BaseObject), (txtName))
};

/// Shows the prizes won at the shooting range by several bullets fired at once. Sends "close".
class ShootRewardView : public BaseObject {
public:
    explicit ShootRewardView(const std::vector<Value>& rewards)
        : BaseObject("ui.RewardListPopup", true, true), rewards_(rewards) {}

    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<TextButton> btnOk;
    Ref<TextField> txtTip;

    RECORD(ShootRewardView, (BaseObject), (list, slider, btnOk, txtTip))

protected:
    void built() override;

private:
    void onRow(const Ref<ShootRewardItem>& row, int index);

    std::vector<Value> rewards_;
};

} // namespace qm
