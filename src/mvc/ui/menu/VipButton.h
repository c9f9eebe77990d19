#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

class BitmapTextField;
class Button;

/// A button with the player's membership level; for non-members it shows no number.
class VipButton : public BaseObject {
public:
    explicit VipButton(const Skin& skin) : BaseObject(skin, true, true) {}

    FunctionObject clickHandler; // for a click anywhere on it
    int32_t vipLevel() const { return _vipLevel; }
    void setVipLevel(int32_t level);
    void destroy() override;

    Ref<BitmapTextField> txtVip;
    Ref<Button> btn;
    RECORD(VipButton, (BaseObject), (txtVip, btn))

protected:
    void built() override;

private:
    void onOut() { setVipLevel(_vipLevel); }
    void onClick() { clickHandler.execuse(); }

    int32_t _vipLevel = 0;
};

} // namespace qm
