#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class ComplexTab;
class ScaleBar;
class SliderV;
class TextButton;
struct GfSpIfR;
struct TBtls;

/// The clan's recent battles, its activity points, and the gifts that it gets for these points. Its user data is a
/// `TBtls`.
class TeamActivePanel : public BaseObject {
public:
    explicit TeamActivePanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& battles) override;
    void refresh(); // called when the clan's detail has changed
    void setAwardState(const Ref<GfSpIfR>& gifts);
    void awardShine() { awardAlert->setVisible(true); }
    void awardNoShine() { awardAlert->setVisible(false); }
    void specialAwardShine() { specialAwardAlert->setVisible(true); }
    void specialAwardNoShine() { specialAwardAlert->setVisible(false); }

    Ref<ComplexTab> tab;
    Ref<TextField> txtCurScoreT, txtCurScore, txtMaxScoreT, txtMaxScore, txtTeamActiveT, txtTeamActive;
    Ref<TextField> txtTime, txtMyActive, txtEmpty;
    Ref<BaseList> fightList;
    Ref<SliderV> slider;
    Ref<TextButton> btnAward, btnSpecialAward;
    Ref<BaseObject> awardAlert, specialAwardAlert;
    Ref<ScaleBar> activeBar;
    Ref<TextButton> activePointer0, activePointer1, activePointer2, activePointer3, activePointer4;
    Ref<BaseObject> activeBarPointer; // marks how many activity points the clan can reach today
    // Unused parts of the skin: the list for the hidden second tab, a button into battle, and the bar's background.
    Ref<BaseList> list;
    Ref<TextButton> btnFight;
    Ref<BaseObject> activeBarHotArea;
    RECORD(TeamActivePanel, (BaseObject),
           (tab, txtCurScoreT, txtCurScore, txtMaxScoreT, txtMaxScore, txtTeamActiveT, txtTeamActive, txtTime,
            txtMyActive, txtEmpty, fightList, slider, btnAward, btnSpecialAward, awardAlert, specialAwardAlert,
            activeBar, activePointer0, activePointer1, activePointer2, activePointer3, activePointer4, activeBarPointer,
            list, btnFight, activeBarHotArea))

protected:
    void built() override;

private:
    void placeFlags();
    double placeOf(int32_t active) const; // returns the x on the bar
    void showGifts();
    std::string giftsOf(int32_t level) const;

    std::vector<Ref<TextButton>> _flags; // one for each level
    Ref<TBtls> _battles;
    Ref<GfSpIfR> _gifts; // null until the server has sent them
    double _barWidth = 0;
};

} // namespace qm
