#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class RaceOverStateResult;
class RaceOverStateSelect;
class RaceOverStateTopThree;
class RaceOverStateWait;
struct CmpRt;

/// The result of a competition's round: one of several panels, below a banner. After a while the panel sends
/// "CLOSE_RESULT_VIEW", which closes the view.
class RaceOverView : public BaseObject {
public:
    RaceOverView() : BaseObject("ui.RaceOverView", true, true) {}

    Ref<CmpRt> cmprt;
    /// `result`: a `CmpRt`. Its competition must be in `RaceInfoConfig`, because the competition's rules decide
    /// which panel is shown.
    void setUserData(const Value& result) override;

    Ref<RaceOverStateTopThree> topState;  // the podium
    Ref<RaceOverStateResult> resultState; // the competition is over for the player
    Ref<RaceOverStateSelect> selectState; // the player goes on and waits for the next round
    Ref<RaceOverStateWait> waitState;     // never shown so far
    Ref<Sprite> race1, race2, race3;      // banners of the podium
    Ref<Sprite> race4;                    // banner of the other panels
    RECORD(RaceOverView, (BaseObject), (topState, resultState, selectState, waitState, race1, race2, race3, race4))

protected:
    void built() override;

private:
    void show(BaseObject& panel, const Ref<Sprite>& banner);
};

} // namespace qm
