/*
 * Declares a popup that keeps the ranking it was last given and lets a list draw from it row by
 * row. The ranking and the player's own rank come in through two independent calls.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class LadderTopItem2;
class SliderV;
class TextButton;
class TextMask;
struct GldTInf;

/// The ladder's ranking, and the player's own place in it.
class LadderTopView2 : public BaseObject {
public:
    LadderTopView2() : BaseObject("ui.LadderRank", true, true) {}
    void setDataProvider(const List<Ref<GldTInf>>& places);
    void showMyRank(int32_t rank);

    Ref<TextMask> txtTitle;
    Ref<TextField> txtRankT, txtNameT, txtScoreT, txtMyRank, txtTip, txtEmpty;
    Ref<TextButton> btnClose;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(LadderTopView2, (BaseObject),
           (txtTitle, txtRankT, txtNameT, txtScoreT, txtMyRank, txtTip, txtEmpty, btnClose, list, slider))

protected:
    void built() override;

private:
    void onRow(const Ref<LadderTopItem2>& row, int index);
    // `onRow` reads from here by index, so replace it together with the list's length.
    List<Ref<GldTInf>> places_;
};

} // namespace qm
