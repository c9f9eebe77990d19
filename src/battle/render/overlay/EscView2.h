#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;

/// The menu over a battle. It reports the player's choice by the "ESC_" events (`BattleEvent`).
class EscView2 : public BaseObject {
public:
    /// `canSue`: players can be reported. `point`: what leaving costs in a ladder match.
    EscView2(bool isTrain, bool isLadder, bool canSue, int32_t point, bool showInvite = false)
        : BaseObject("ui.EscView2", true, true),
          _isTrain(isTrain),
          _isLadder(isLadder),
          _canSue(canSue),
          _showInvite(showInvite),
          _point(point) {}

    Ref<TextButton> btnContinue, btnSetting, btnExit, btnInvite, btnSue;
    Ref<BaseObject> bg;
    void setPoint(int32_t point);
    void dispose();

    RECORD(EscView2, (BaseObject), (btnContinue, btnSetting, btnExit, btnInvite, bg))

protected:
    void built() override;

private:
    void setUpInvite();
    void setUpReport();
    void showExitLabel();
    void tell(const char* event);
    void onContinue();

    const bool _isTrain, _isLadder, _canSue, _showInvite;
    int32_t _point;
};

} // namespace qm
