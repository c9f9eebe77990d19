#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class RaceApplyDetailPanel;
class RaceRolePanel;
class TextButton;
struct CmpDt;

/// Shows a competition's details, so that the player can register for it. Sends "ACCEPT_RACE" and "OPEN_EXCHANGE"
/// (`RaceEvent`). Its opener sets the handlers of `btnClose` and `btnLeave`.
class RaceApplyView : public BaseObject {
public:
    RaceApplyView() : BaseObject("ui.RaceApplyView", true, true) {}
    void setModeId(int32_t id, const Ref<CmpDt>& state);

    Ref<TextField> txtTitle, txtPrompt;
    Ref<Button> btnClose;
    Ref<TextButton> btnApply, btnLeave, btnConvert;
    Ref<RaceApplyDetailPanel> detailPanel;
    Ref<RaceRolePanel> rolePanel;
    RECORD(RaceApplyView, (BaseObject),
           (txtTitle, txtPrompt, btnClose, btnApply, btnLeave, btnConvert, detailPanel, rolePanel))

protected:
    void built() override;
};

} // namespace qm
