#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ComplexTab;
class RaceRewardVO;
class ScrollListV;

/// What the points of competitions can be exchanged for.
class RaceRewardView : public BaseObject {
public:
    RaceRewardView() : BaseObject("ui.RaceRewardView", true, true) {}
    void updataSelfInfos();

    Ref<ComplexTab> uiTab;
    Ref<BaseObject> tabBg;
    Ref<ScrollListV> list;
    Ref<Button> btnClose; // the view's opener sets its handler
    Ref<TextField> txtTitle, txtPrompt, txtGloryTitle, txtGloryValue, txtMedalTitle, txtMedalValue, txtScoreTitle,
        txtScoreValue;
    RECORD(RaceRewardView, (BaseObject),
           (uiTab, tabBg, list, btnClose, txtTitle, txtPrompt, txtGloryTitle, txtGloryValue, txtMedalTitle,
            txtMedalValue, txtScoreTitle, txtScoreValue))

protected:
    void built() override;

private:
    void onTab(int index);
};

} // namespace qm
