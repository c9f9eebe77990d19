#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class RaceApplyDetailPanel;
class RaceRolePanel;
class TextButton;
struct CmpDt;

/// All about a competition, before the player registers for it. Whoever opens it gives its buttons what they do; by
/// themselves they send "ACCEPT_RACE" and "OPEN_EXCHANGE" (`RaceEvent`).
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
