/*
 * Keeps one of several objects visible by hiding the old one and showing the new one when the
 * index changes. `SliceContainer` hands its skin's children to a `Slice` in `built`, and passes
 * index calls on to it.
 */
#include "uikit/component/Slice.h"

namespace qm {

Slice::Slice(const std::vector<Ref<DisplayObject>>& items) {
    for (auto& item : items) {
        if (!item) continue;
        if (!items_.empty()) item->setVisible(false);
        items_.push_back(item);
    }
}

void Slice::setIndex(int index) {
    if (index == curIndex_ || index < 0 || index >= static_cast<int>(items_.size())) return;
    // `perShow` runs while `curIndex_` is still the old item's; `showEffect` needs both indexes
    // updated.
    perShow();
    oldIndex_ = curIndex_;
    curIndex_ = index;
    showEffect();
}

void Slice::setVisible(bool on) { items_.at(static_cast<size_t>(curIndex_))->setVisible(on); }

void Slice::showEffect() {
    items_[static_cast<size_t>(oldIndex_)]->setVisible(false);
    items_[static_cast<size_t>(curIndex_)]->setVisible(true);
}

SliceContainer::SliceContainer(const Skin& skin) : BaseObject(skin) {}

void SliceContainer::built() {
    BaseObject::built();
    auto layers = content->children();
    std::reverse(layers.begin(), layers.end());
    slice_ = make<Slice>(layers);
}

int SliceContainer::index() const { return slice_->index(); }
void SliceContainer::setIndex(int index) { slice_->setIndex(index); }

} // namespace qm
