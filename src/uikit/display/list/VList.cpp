/*
 * Turns a list of data into rows and keeps track of the chosen one. setDataProvider throws the old
 * rows away and builds new ones with the row class, so that class, the sizes and the spacing must
 * be set before. A row's SELECTED_ITEM bubbles up to onSelected, which marks that row, clears the
 * others and, if dispatching is on and the index has changed, sends SELECTED with the old and the
 * new index.
 */
#include "uikit/display/list/VList.h"

#include "uikit/display/event/ListEvents.h"

namespace qm {

VList::VList(const Value& info) : info_(info) {}

void VList::setDataProvider(const Value& values) {
    seletData = {};
    removeAll();
    values_ = values.isList() ? values : Value::list();
    // The old rows are gone by now, so after this exception the list is empty.
    if (!ItemClass_) throw ArgumentError("ItemClass为null");
    int index = 0;
    for (const Value& entry : values_.items().items()) {
        auto row = ItemClass_(entry, info_, itemWidth_, itemHeight_, index);
        // With a first y of 10, a height of 25 and a spacing of 5, the row at index 2 lies at 70.
        row->setY(firstY_ + (itemHeight_ + spacing_) * index);
        add(row);
        items_.push_back(row);
        if (selected_ && index == 0 && dfselected) {
            row->setSelected(true);
            // Null shows the mark without an event, so currIndex_ doesn't change and SELECTED
            // isn't sent for this row.
            row->onMouseUp(nullptr);
            seletData = row->itemObject();
        }
        ++index;
    }
}

void VList::removeAll() {
    for (auto& row : std::exchange(items_, {})) row->dispose();
    values_ = {};
}

void VList::setSelectable(bool on) {
    selected_ = on;
    addEventListener(VListEvent::SELECTED_ITEM, bind(this, &VList::onSelected));
}

void VList::onSelected(Event& event) {
    const int index = static_cast<VListEvent&>(event)._index;
    for (auto& row : items_) {
        if (row->index() != index) {
            row->clearSelectedState();
            continue;
        }
        row->setSelected(true);
        seletData = row->itemObject();
    }
    if (!dispatchSelet_ || index == currIndex_) return;
    preIndex_ = currIndex_;
    currIndex_ = index;
    announce();
}

void VList::announce() {
    auto event = make<VListEvent>(VListEvent::SELECTED);
    event->preIndex = preIndex_;
    event->currIndex = currIndex_;
    dispatchEvent(event);
}

void VList::defaultSelect() {
    // Announces index 0 whatever setDispatchSelect says; the rows themselves aren't marked.
    preIndex_ = -1;
    currIndex_ = 0;
    announce();
}

void VList::clearAllSelected() {
    for (auto& row : items_) row->clearSelectedState();
}

void VList::dispose() {
    removeAll();
    BaseSprite::dispose();
}

} // namespace qm
