#pragma once
#include "uikit/display/panel/VPopupPanel.h"

namespace qm {

/// A question in the middle of the lobby. All such questions have the same background picture. The owner adds the
/// question to the screen and disposes of it.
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
