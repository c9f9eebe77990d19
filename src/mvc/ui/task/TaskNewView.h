#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;
class TaskAwardNewItem;
class TaskList;
class TaskVO;
struct MissionStatus;

/// The missions, the player's medals, and the rewards that he can get for medals.
class TaskNewView : public BaseObject {
public:
    explicit TaskNewView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtTargetT, txtProgressT, txtStateT, txtMedalNum;
    Ref<BaseList> awardList;
    Ref<SliderV> slider;
    Ref<Sprite> noTasks; // says that the list is empty

    /// `tasks`: the model's own map, by id. `resetItem` adds follow-up missions to it.
    void setDataProvider(const HashMap<Ref<TaskVO>>& tasks);
    /// `flags`: one for each of the six exchanges; 1 if it was made today.
    void setExchanged(const List<int32_t>& flags);
    void changeExchange();
    /// Called when the reward of `task` was claimed. Also adds the missions that follow it.
    void resetItem(const Ref<TaskVO>& task, const List<Ref<MissionStatus>>& nextMissionProgress);

    RECORD(TaskNewView, (BaseObject), (txtTargetT, txtProgressT, txtStateT, txtMedalNum, awardList, slider, noTasks))

protected:
    void built() override;

private:
    void onAward(const Ref<TaskAwardNewItem>& item, int index);
    void showMedals();

    Ref<TaskList> list_;
    HashMap<Ref<TaskVO>> tasks_;
    List<int32_t> exchanged_;
};

} // namespace qm
