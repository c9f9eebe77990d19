#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class SliceContainer;

/// A battle of the clan. Its user data is a `TBtlIf`.
class TeamFigntEventItem : public BaseObject {
public:
    explicit TeamFigntEventItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& battle) override;

    Ref<BaseObject> iconWin, iconLose;
    Ref<TextField> txtWinTimes, txtWin, txtTeamName0, txtVs, txtMode, txtTeamName1, txtTime;
    Ref<SliceContainer> bg; // backgrounds of a lost and a won battle
    RECORD(TeamFigntEventItem, (BaseObject),
           (iconWin, iconLose, txtWinTimes, txtWin, txtTeamName0, txtVs, txtMode, txtTeamName1, txtTime, bg))
};

} // namespace qm
