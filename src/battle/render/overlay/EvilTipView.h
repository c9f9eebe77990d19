#pragma once
#include "platform/loop/Timer.h"
#include "uikit/component/BaseObject.h"

class Picture;

namespace qm {

class BitmapTextField;

/// Counts the seconds until the first infected appears, then shows a picture of him for a moment. The pictures
/// are centred horizontally at the view's position.
class EvilTipView : public BaseObject {
public:
    EvilTipView() : BaseObject(nullptr, false) {}
    ~EvilTipView() override;

    void showCountDown(int64_t starTime); // counts down ten seconds from `starTime`, runtime ms
    void evilMotherEmerge();
    void evilCollideWall(); // shows for a while how to jump
    void removeJumpTip();
    void destroy() override;

private:
    void showDigits();
    void onTick();
    void onEnd();

    Ref<BitmapTextField> _countdown;
    Ref<Timer> _countdownTime;
    int32_t _last = 0; // seconds left
    Ref<Picture> _zMotherIcon, _jumpTip;
    bool _showJumpTip = false;
};

} // namespace qm
