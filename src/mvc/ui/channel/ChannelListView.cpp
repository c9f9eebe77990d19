/*
 * Shows the channels of one kind as rows, keeps one of them selected and sends its number when the
 * player enters. The base class handles selection and events, while subclasses decide which rows
 * are open and how a row is filled. `built` prepares the rows once; `setListData` then stores the
 * channels and sets the list's length, and `onRow` fills the rows.
 */
#include "mvc/ui/channel/ChannelListView.h"

#include "config/LanManager.h"
#include "mvc/events/ChannelEvent.h"
#include "mvc/ui/channel/MorvaneChannelItem.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(ChannelListView)

void ChannelListView::built() {
    BaseObject::built();
    btnEnter->setLabel(text("go_chl"));
    btnEnter->clickHandler = bind(this, &ChannelListView::onEnter);
    list->renderHandler = bind(this, &ChannelListView::onRow);
    list->setRenderClass(RenderClass::of<MorvaneChannelItem>());
    for (int32_t i = 0; i < static_cast<int32_t>(list->items.size()); ++i) {
        const Ref<BaseObject>& row = list->items[static_cast<size_t>(i)];
        // A closed row gets no listener, so a click can't select it.
        if (isOpen(i)) row->addEventListener("click", guarded(this, [this, i] { choose(i); }));
        else row->setAlpha(0.4);
    }
    // Keeps the list empty until `setListData` brings the channels.
    list->setLength(0);
    choose(selected_);
}

void ChannelListView::setListData(const List<Ref<ChannelInfo>>& list) {
    list_ = list;
    // The number of rows is fixed. If four channels come, rows 4 and 5 get null from `onRow`.
    this->list->setLength(CHANNELS);
}

void ChannelListView::onRow(const Ref<MorvaneChannelItem>& row, int32_t index) {
    fill(*row, index < list_.size() ? list_.get(index) : nullptr, index);
}

void ChannelListView::choose(int32_t index) {
    selected_ = index;
    for (size_t i = 0; i < list->items.size(); ++i) {
        const Ref<BaseObject>& row = list->items[i];
        const bool chosen = static_cast<int32_t>(i) == index;
        row->setSelected(chosen);
        if (chosen && row->parent()) row->parent()->add(row); // to the front: the next row would cover its glow
    }
}

void ChannelListView::onEnter() {
    // Rows count from 0 but channels from 1, so row 1 is sent as channel 2.
    dispatchEvent(make<ChannelEvent>(ChannelEvent::JOIN_CHANNEL, true, false, selected_ + 1));
}

void MorvaneNormalChannelView::fill(MorvaneChannelItem& row, const Ref<ChannelInfo>& channel, int32_t index) {
    row.setData(channel, text("free"), index, false);
}
void MorvaneEvilChannelView::fill(MorvaneChannelItem& row, const Ref<ChannelInfo>& channel, int32_t index) {
    row.setData(channel, text("evil"), index);
}

} // namespace qm
