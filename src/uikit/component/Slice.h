#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Several objects of which one shows, the first to begin with.
class Slice : public Object {
public:
    /// Null entries are left out, and have no index.
    explicit Slice(const std::vector<Ref<DisplayObject>>& items);

    int index() const { return curIndex_; }
    void setIndex(int index); // out of range: nothing happens
    void setVisible(bool on); // shows or hides the current item

protected:
    virtual void perShow() {}
    virtual void showEffect(); // hides the old item and shows the new one

    std::vector<Ref<DisplayObject>> items_;
    int curIndex_ = 0, oldIndex_ = 0;
};

/// Shows one of its skin's children at a time; index 0 is the topmost.
class SliceContainer : public BaseObject {
public:
    explicit SliceContainer(const Skin& skin = {});
    int index() const;
    void setIndex(int index);

protected:
    void built() override;
    Ref<Slice> slice_;
};

} // namespace qm
