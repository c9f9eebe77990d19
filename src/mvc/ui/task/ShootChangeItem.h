#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ChangeTip;
class PicContainer;
class ShootChangeItemVO;
struct RIRe;

/// Goods that the player can get for weapon parts. A click asks for the exchange, or shows why it isn't possible.
class ShootChangeItem : public BaseObject {
public:
    explicit ShootChangeItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<PicContainer> imgGun;
    Ref<TextField> txtName;
    Ref<Button> btnBg;
    Ref<ChangeTip> tip; // shown while the exchange is possible

    Ref<RIRe> ri; // set it before `setUserData`
    void setUserData(const Value& item) override;
    const Ref<ShootChangeItemVO>& info() const { return item_; }
    bool changeEnable() const { return changeEnable_; }
    void setChangeEnable(bool on);
    double cdTime() const { return cdTime_; } // server time from which the exchange is possible again
    void setCdTime(double time);

    RECORD(ShootChangeItem, (BaseObject), (imgGun, txtName, btnBg, tip))

protected:
    void built() override;

private:
    bool cooledDown() const;
    void showTip();
    void onClick();

    Ref<ShootChangeItemVO> item_;
    bool changeEnable_ = false;
    double cdTime_ = 0;
};

} // namespace qm
