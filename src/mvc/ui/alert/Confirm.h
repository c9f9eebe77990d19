#pragma once
#include "uikit/display/panel/VPopupPanel.h"

namespace qm {

/// Questions on the common background picture, in the middle of the lobby. Their owner adds them to the screen and
/// disposes of them.
class PicturedConfirm : public VConfirmPanel {
public:
    void setText(std::string_view message);

protected:
    struct Glow {
        double blur, strength;
    };
    PicturedConfirm(Glow glow, bool withCancel);

private:
    Glow glow_;
};

class Confirm : public PicturedConfirm {
public:
    Confirm() : PicturedConfirm({5, 1}, true) {}
};

/// A question with OK as its only button.
class SureConfirm : public PicturedConfirm {
public:
    SureConfirm() : PicturedConfirm({1, 4}, false) {}
};

class SurvivalConfirm : public PicturedConfirm {
public:
    SurvivalConfirm() : PicturedConfirm({5, 1}, true) {}
};

} // namespace qm
