#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class SliderV;

/// The last changes of the player's goods, the newest at the end. Its user data is a list of `PropLogVO`.
class PropLogView : public BaseObject {
public:
    PropLogView() : BaseObject("ui.PropLogView", true, true) {}
    void setUserData(const Value& entries) override;
    Value logs() const { return userData(); }
    double position() const { return _position; } // 0 at the top, 1 at the end
    void setPosition(double share);
    using BaseObject::setPosition;

    Ref<TextField> txtTitle, txtTip, txtInfo;
    Ref<SliderV> slider;
    Ref<Button> btnClose;
    RECORD(PropLogView, (BaseObject), (txtTitle, txtTip, txtInfo, slider, btnClose))

protected:
    void built() override;

private:
    double _position = 0;
    int _lastLine = 1; // first visible line when scrolled to the end
};

} // namespace qm
