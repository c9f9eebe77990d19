/*
 * Shows the unclaimed missions as a scrolling column of rows. setDataProvider filters and sorts
 * the tasks, then fills the container with rows, taking them first from spare_, where clear puts
 * the old ones. A row that opens or closes reports to selectItem, which closes the previously open
 * row and has the column laid out again.
 */
#include "mvc/ui/task/TaskList.h"

#include "constants/TaskConstants.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/task/TaskNewItem.h"
#include "mvc/vo/task/TaskVO.h"
#include "uikit/component/Progress.h"

#include <algorithm>

namespace qm {

using places::SCALE;

static constexpr Rect WINDOW{0, 0, 676 * SCALE, 350 * SCALE};

void TaskList::built() {
    BaseObject::built();
    container_ = make<ContainerV>();
    container_->gap = toInt32(2 * SCALE);
    add(container_);
    setViewport(WINDOW);
}

void TaskList::setDataProvider(const HashMap<Ref<TaskVO>>& tasks) {
    clear();
    std::vector<Ref<TaskVO>> open;
    for (const Ref<TaskVO>& task : tasks.getArray())
        if (task->status < TaskStatus::GETED) open.push_back(task);
    // The comparison is turned round, so the higher status comes first and, within a status, the
    // higher id. Status and id pairs (1, 5), (0, 9), (1, 7) end up as (1, 7), (1, 5), (0, 9).
    std::ranges::stable_sort(open, [](const Ref<TaskVO>& a, const Ref<TaskVO>& b) {
        return std::tie(a->status, a->id) > std::tie(b->status, b->id);
    });
    for (const Ref<TaskVO>& task : open) items_.push_back(createItem(task));
    position_ = 0;
    refresh();
}

Ref<TaskNewItem> TaskList::createItem(const Ref<TaskVO>& task) {
    Ref<TaskNewItem> row;
    if (spare_.empty()) {
        row = make<TaskNewItem>();
    } else {
        row = spare_.back();
        spare_.pop_back();
    }
    row->parentObject = Ref(this);
    row->setUserData(task);
    container_->add(row);
    return row;
}

void TaskList::clear() {
    for (const Ref<TaskNewItem>& row : items_) spare_.push_back(row);
    items_.clear();
    container_->removeAll();
}

// Matches by id, so a new object for the same mission also reaches its row. A mission that isn't
// listed changes nothing.
void TaskList::resetItem(const Ref<TaskVO>& task) {
    for (const Ref<TaskNewItem>& row : items_)
        if (row->itemData()->id == task->id) row->setUserData(task);
}

// --- The open row ------------------------------------------------------------------------------------------------

void TaskList::selectItemByIndex(int index) {
    if (index >= 0 && index < length()) items_[static_cast<size_t>(index)]->setSelected(true);
}

void TaskList::selectItem(const Ref<TaskNewItem>& row) {
    if (!row->selected()) return refresh();
    // selected_ takes the new row before the old one closes, so the nested call, which sees a
    // closed row, only lays out. A closed row stays in selected_; opening it again finds before
    // equal to row and goes straight to the layout.
    const Ref<TaskNewItem> before = std::exchange(selected_, row);
    if (before && before != row) before->setSelected(false); // calls this function again, which lays out the rows
    else refresh();
}

void TaskList::refresh() {
    // The rows must be placed first, as setPosition reads the bottom of the last one.
    container_->refresh();
    setPosition(position_);
}

void TaskList::setPosition(double position) {
    position_ = position;
    double height = 0;
    for (const Ref<TaskNewItem>& row : items_) height = row->y() + row->height();
    // If the rows end 100 below the window, position 0.5 moves the container to -50. Rows that fit
    // give 0 and stay at the top.
    container_->setY(-std::max(height - WINDOW.height, 0.0) * position);
}

} // namespace qm
