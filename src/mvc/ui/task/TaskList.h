#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class ContainerV;
class TaskNewItem;
class TaskVO;

/// The missions whose reward has not been taken, those with a reward waiting first. One row is open.
class TaskList : public BaseObject {
public:
    void setDataProvider(const HashMap<Ref<TaskVO>>& tasks);
    int length() const { return static_cast<int>(items_.size()); }
    void setPosition(double position); // scrolls: 0 is the top, 1 the bottom
    using BaseObject::setPosition;

    void selectItemByIndex(int index);
    void selectItem(const Ref<TaskNewItem>& row); // called by a row that has opened or closed
    void resetItem(const Ref<TaskVO>& task);
    void refresh();
    void clear();

protected:
    void built() override;

private:
    Ref<TaskNewItem> createItem(const Ref<TaskVO>& task);

    Ref<ContainerV> container_;
    std::vector<Ref<TaskNewItem>> items_, spare_;
    Ref<TaskNewItem> selected_;
    double position_ = 0;
};

} // namespace qm
