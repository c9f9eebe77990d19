#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class ComplexButton;
class LadderFamousItem;
class SliderV;
class TextButton;
class TextMask;
struct GSnRkIf;

/// The best players of each ladder season. Choosing a season sends "SEASON_SELECTED".
class LadderFamousView : public BaseObject {
public:
    LadderFamousView() : BaseObject("ui.LadderFamousView", true, true, 2) {}
    void setUserData(const Value& ranking) override; // a `GSnRkR`: the season's best players
    int32_t season() const;                          // from 1

    Ref<BaseList> uiTitle, uiList;
    Ref<SliderV> uiSlider;
    Ref<BaseObject> uiFamous; // the ranking's parts, hidden while it is empty
    Ref<TextMask> txtTitle;
    Ref<TextField> txtRank, txtName, txtScore, txtPrompt, txtMix;
    Ref<TextButton> btnClose;
    RECORD(LadderFamousView, (BaseObject),
           (uiTitle, uiList, uiSlider, uiFamous, txtTitle, txtRank, txtName, txtScore, txtPrompt, txtMix, btnClose))

protected:
    void built() override;

private:
    void onTab(const Ref<ComplexButton>& tab, int index);
    void onSeason(int index);
    void onRow(const Ref<LadderFamousItem>& row, int index);
    std::string ownPlace() const;

    List<Ref<GSnRkIf>> places_;
};

} // namespace qm
