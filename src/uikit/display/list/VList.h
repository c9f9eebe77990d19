/*
 * Holds the settings from which a list builds its rows, and the state of the selection. The
 * setters for the row class, sizes, spacing and info only store values that the next
 * setDataProvider reads; rows already shown don't change. The rows are disposed of when new data
 * arrives or when the list itself is disposed of.
 */
#pragma once
#include "uikit/display/list/ItemRender.h"

#include <functional>

namespace qm {

/// A list that shows a row for each entry, one below the other.
///
///     list->setItemClass(VList::classOf<ResultRow>());
///     list->setItemHeight(25);
///     list->setDataProvider(players);
class VList : public BaseSprite {
public:
    using ItemClass = Ref<ItemRender> (*)(const Value& data, const Value& info, double width, double height, int index);
    template <class T>
    static ItemClass classOf() {
        // Captures nothing, so the plus sign can turn the lambda into the plain function pointer
        // ItemClass. T needs a constructor that takes these five arguments; further ones need
        // defaults, as in DropListItem.
        return +[](const Value& data, const Value& info, double width, double height, int index) -> Ref<ItemRender> {
            return make<T>(data, info, width, height, index);
        };
    }

    explicit VList(const Value& info = {});

    // --- Before the data -----------------------------------------------------------------------------------------
    void setItemClass(ItemClass itemClass) { ItemClass_ = itemClass; }
    void setItemWidth(double width) { itemWidth_ = width; }
    double itemHeight() const { return itemHeight_; }
    void setItemHeight(double height) { itemHeight_ = height; }
    void setSpacing(double spacing) { spacing_ = spacing; }
    double firstY() const { return firstY_; }
    void setFirstY(double y) { firstY_ = y; }
    void setInfo(const Value& info) { info_ = info; }

    void setDataProvider(const Value& values); // throws without a row class
    void removeAll();
    const std::vector<Ref<ItemRender>>& items() const { return items_; }
    int itemLen() const { return static_cast<int>(items_.size()); }
    // Call it before setDataProvider, so that the rows are added over the picture. removeAll
    // leaves the picture in place.
    void setBg(const Ref<DisplayObject>& picture) { add(picture); }

    // --- Selection -----------------------------------------------------------------------------------------------
    void setSelectable(bool on);
    // Counts only after setSelectable(true), which has to come before the data.
    bool dfselected = true;                                  // the first row starts selected
    void setDispatchSelect(bool on) { dispatchSelet_ = on; } // whether it sends "SELECTED"
    void defaultSelect();
    void clearAllSelected();
    Value seletData; // of the selected row

    int listIndex = 0;
    Ref<DisplayObject> selectObejct;
    void dispose() override;

private:
    void onSelected(Event& event);
    void announce();

    ItemClass ItemClass_ = nullptr;
    Value info_, values_;
    std::vector<Ref<ItemRender>> items_;
    double itemWidth_ = 0, itemHeight_ = 0, spacing_ = 0, firstY_ = 0;
    bool selected_ = false, dispatchSelet_ = false;
    // With -1 for no choice, a first click on row 0 still counts as a change.
    int preIndex_ = -1, currIndex_ = -1;
};

} // namespace qm
