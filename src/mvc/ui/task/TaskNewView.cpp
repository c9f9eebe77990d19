/*
 * Fills the mission page: a scrolling list of missions, the player's medal count and a list of
 * medal exchanges. setDataProvider() keeps the mission map and rebuilds the list, and resetItem()
 * extends that map after a claim and passes it through setDataProvider() again. The exchange list
 * draws its entries through onAward(), which reads the flags stored by setExchanged().
 */
#include "mvc/ui/task/TaskNewView.h"

#include "config/LanManager.h"
#include "config/TaskConfig.h"
#include "constants/TaskConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/task/TaskAwardNewItem.h"
#include "mvc/ui/task/TaskList.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "zgamenet/logicServerData/Task.h"

namespace qm {

RECORD_TABLE(TaskNewView)

using places::SCALE;

void TaskNewView::built() {
    BaseObject::built();
    txtTargetT->setText(lang("taskTarget"));
    txtProgressT->setText(lang("taskProgress"));
    txtStateT->setText(lang("taskState"));
    showMedals();

    list_ = make<TaskList>();
    list_->name = "taskList"; // so that the guide for new players finds the list
    list_->setPosition(6 * SCALE, 36 * SCALE);
    add(list_);
    // The slider scrolls by moving the whole list through its setPosition().
    slider->bindObj(list_, &TaskList::setPosition);
    slider->setEnableMouseWheel(true);

    awardList->renderHandler = bind(this, &TaskNewView::onAward);
    awardList->setRenderClass(RenderClass::of<TaskAwardNewItem>());
}

void TaskNewView::setDataProvider(const HashMap<Ref<TaskVO>>& tasks) {
    tasks_ = tasks;
    list_->setDataProvider(tasks);
    constexpr double page = 352 * SCALE, row = 28 * SCALE;
    // The extra row makes room for the open mission, which is twice as high as a closed one. Ten
    // missions need 10 * 28 + 28 = 308 units, which fits the page of 352; twelve need 364.
    slider->setRange(page, list_->length() * row + row);
    list_->selectItemByIndex(0);
    noTasks->setVisible(list_->length() == 0);
}

// --- Claimed -----------------------------------------------------------------------------------------------------

void TaskNewView::resetItem(const Ref<TaskVO>& task, const List<Ref<MissionStatus>>& next) {
    constexpr int32_t mainLine = 1; // `id / 1000` of the missions that form a series
    list_->resetItem(task);
    // Integer division: ids 1000 to 1999 give 1. Other missions have only their own row reset.
    if (task->id / 1000 == mainLine) {
        for (const Ref<MissionStatus>& entry : next.items()) {
            const Ref<TaskVO> row = entry ? TaskConfig::s().tasks.getValue(toText(entry->id)) : Ref<TaskVO>();
            // The configured mission serves as a template. Progress and status go into a clone, so
            // the shared table stays unchanged. A null entry or an unknown id gives no follower
            // and is skipped.
            const Ref<TaskVO> follower = row ? row->clone() : Ref<TaskVO>();
            if (!follower) continue;
            follower->progress = entry->pg;
            // The status is derived from the progress: 3 of 3 is FINISHED, 2 of 3 is DOING.
            follower->status = entry->pg >= follower->overNum ? TaskStatus::FINISHED : TaskStatus::DOING;
            tasks_.push(toText(follower->id), follower);
        }
        // Rebuilds the list with the followers, which also moves the selection back to the first
        // row.
        setDataProvider(tasks_);
    }
    changeExchange();
}

// --- Medals ------------------------------------------------------------------------------------------------------

void TaskNewView::setExchanged(const List<int32_t>& flags) {
    exchanged_ = flags;
    // The flags must be stored first, because onAward() looks them up by index when the list draws
    // its entries.
    awardList->setLength(flags.size());
}

void TaskNewView::onAward(const Ref<TaskAwardNewItem>& item, int index) { item->setData(exchanged_.get(index), index); }

void TaskNewView::changeExchange() {
    awardList->refresh();
    showMedals();
}

void TaskNewView::showMedals() {
    txtMedalNum->setText(text("medal_num") + ": " + toText(QMGameEngine::s().chaPlayer->medal));
}

} // namespace qm
