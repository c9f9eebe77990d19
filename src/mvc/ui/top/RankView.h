#pragma once
#include "uikit/component/BaseObject.h"

struct Record;

namespace qm {

class BaseList;
class Button;
class DropList2;
class RankBtns;
class RankItem;
class SliderV;

/// The rankings, each over four periods: five rankings of players, such as by experience or by kills, and one of clans.
/// Sends each choice as a `TopEvent`; the listener answers by setting the rows, `TopInfo`s or `TTopInfo`s.
class RankView : public BaseObject {
public:
    RankView() : BaseObject("ui.RankView", true, true) {}

    void setDataProvider(const List<Ref<Record>>& places);
    void setTarget(int32_t category); // sets the titles of the columns
    /// Deselects all buttons. `clickBtn`: the group of buttons in which the ranking of clans was chosen; null for a
    /// ranking of players. For clans, `dropMode` chooses the squad size.
    void resetBtns(const Ref<RankBtns>& clickBtn = {});
    void showTeamMode(bool visible);

    Ref<TextField> txtT, txtRankT, txtNameT, txtExpT, txtTrendT, txtTip, txtModeT;
    Ref<RankBtns> rankTotal, rankMonth, rankWeek, rankDay;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<DropList2> dropMode;
    Ref<Button> btnClose;
    RECORD(RankView, (BaseObject),
           (txtT, txtRankT, txtNameT, txtExpT, txtTrendT, txtTip, txtModeT, rankTotal, rankMonth, rankWeek, rankDay,
            list, slider, dropMode, btnClose))

protected:
    void built() override;

private:
    void onRow(const Ref<RankItem>& row, int index);
    void onMode(int entry);

    List<Ref<Record>> places_;
    WeakRef<RankBtns> teamGroup_;
};

} // namespace qm
