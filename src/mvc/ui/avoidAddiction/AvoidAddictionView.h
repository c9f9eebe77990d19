#pragma once
#include "uikit/display/panel/VPopupPanel.h"

namespace qm {

/// A notice on the time that an under-age player has been online. It blocks clicks on everything below.
class AvoidAddictionView : public VPopupPanel {
public:
    static constexpr std::string_view CLOSE = "close", CHECK = "check"; // events, each sent once

    explicit AvoidAddictionView(const std::string& text, bool noClose = false);
    void showCheckBtn();

private:
    Ref<VButton> addButton(const std::string& name, double aside);
    void onClose();
    void onCheck();
    Ref<VButton> closeBtn_, checkBtn_;
};

} // namespace qm
