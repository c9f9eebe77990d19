#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class RaceApplyView;
class RaceCenterPanel;
class RaceEvent;
class RaceInfoPanel;
class RaceRewardView;
class TextButton;

/// The competitions' screen, and its two popups. Sends "APPLY_RACE" to register the player for a competition, and
/// "EXCHANGE" to get him a prize.
class RaceView : public BaseObject {
public:
    RaceView() : BaseObject("ui.RaceView", true, true) {}
    void closeApplyView();
    void closeRewardView();
    void destroy() override;

    Ref<RaceInfoPanel> infoPanel;
    Ref<RaceCenterPanel> racePanel;
    Ref<TextButton> btnReward;
    Ref<RaceApplyView> applyView;   // null unless it is open
    Ref<RaceRewardView> rewardView; // null unless it is open
    RECORD(RaceView, (BaseObject), (infoPanel, racePanel, btnReward))

protected:
    void built() override;

private:
    void onChoice(RaceEvent& event);
    void openApplyView(int32_t race, const Value& state);
    void openRewardView();
    void onApply();
};

} // namespace qm
