#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class MorvaneChannelItem;
class TextButton;
struct ChannelInfo;

/// The channels of one kind, and a button that enters the chosen channel.
class ChannelListView : public BaseObject {
public:
    static constexpr int CHANNELS = 6;
    void setListData(const List<Ref<ChannelInfo>>& list);

    Ref<BaseList> list;
    Ref<TextButton> btnEnter;
    RECORD(ChannelListView, (BaseObject), (list, btnEnter))

protected:
    ChannelListView(const Skin& skin, int32_t selected) : BaseObject(skin, true, true), selected_(selected) {}
    void built() override;
    virtual bool isOpen(int32_t /*index*/) const { return true; }
    virtual void fill(MorvaneChannelItem& row, const Ref<ChannelInfo>& channel, int32_t index) = 0;

private:
    void onRow(const Ref<MorvaneChannelItem>& row, int32_t index);
    void choose(int32_t index);
    void onEnter();

    List<Ref<ChannelInfo>> list_;
    int32_t selected_;
};

/// The channels of the free mode. Only the second one can be entered: the first is for recruits, the others are closed.
class MorvaneNormalChannelView : public ChannelListView {
public:
    explicit MorvaneNormalChannelView(const Skin& skin) : ChannelListView(skin, OPEN) {}

protected:
    static constexpr int32_t OPEN = 1;
    bool isOpen(int32_t index) const override { return index == OPEN; }
    void fill(MorvaneChannelItem& row, const Ref<ChannelInfo>& channel, int32_t index) override;
};

/// The infection channels.
class MorvaneEvilChannelView : public ChannelListView {
public:
    explicit MorvaneEvilChannelView(const Skin& skin) : ChannelListView(skin, 0) {}

protected:
    void fill(MorvaneChannelItem& row, const Ref<ChannelInfo>& channel, int32_t index) override;
};

} // namespace qm
