#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class Button;
class TextTab;
struct TopInfo;

/// A place in a ranking.
class RankItemView : public BaseObject {
public:
    explicit RankItemView(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& place) override;

    Ref<TextField> rank, playerName, value;

    RECORD(RankItemView, (BaseObject), (rank, playerName, value))
};

/// The rankings of players by one of four values over one of three periods. Each choice sends a `TopEvent`
/// "CHILD_CLICK", whose listener sets the rows.
class MobileRankView : public BaseObject {
public:
    MobileRankView() : BaseObject("ui.mobile.rankView", true, true) {}

    Ref<TextField> title, ranking, playerName, value;
    Ref<TextTab> rankTypeTab, rankTimeTab;
    Ref<BaseList> list;
    Ref<Button> closeBtn;

    void initRankData(); // asks for the first ranking
    void setRankData(const List<Ref<TopInfo>>& places);

    RECORD(MobileRankView, (BaseObject), (title, ranking, playerName, value, rankTypeTab, rankTimeTab, list, closeBtn))

protected:
    void built() override;

private:
    void onTab();
    void onRow(const Ref<RankItemView>& row, int index);

    List<Ref<TopInfo>> places_;
};

} // namespace qm
