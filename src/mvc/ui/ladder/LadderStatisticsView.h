#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;

/// A number with its name.
struct LadderStatistic {
    std::string label, value;
};

class LadderStatisticsItem : public BaseObject {
public:
    explicit LadderStatisticsItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void show(const LadderStatistic& row);

    Ref<TextField> txtT, txtValue;
    RECORD(LadderStatisticsItem, (BaseObject), (txtT, txtValue))
};

/// The numbers of a player's ladder record.
class LadderStatisticsView : public BaseObject {
public:
    explicit LadderStatisticsView(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& record) override; // a `GlInfRe`; anything else empties the list
    const std::vector<LadderStatistic>& listData() const { return rows_; }

    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(LadderStatisticsView, (BaseObject), (list, slider))

protected:
    void built() override;

private:
    void onRow(const Ref<LadderStatisticsItem>& row, int index);
    std::vector<LadderStatistic> rows_;
};

} // namespace qm
