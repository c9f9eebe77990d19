#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Progress;
struct ChannelInfo;
struct Crowd;

/// One channel of the free-mode screen: its name and how full it is. A touch enters it.
class ChannelItemView : public BaseObject {
public:
    explicit ChannelItemView(const Skin& skin) : BaseObject(skin, true, true) {}

    /// `type`: the name of the channel's kind. `index`: from 0. `model`: the kind itself, as in `ChannelProxy`.
    void setData(const Ref<ChannelInfo>& data, const std::string& type, int32_t index, int32_t model);

    Ref<TextField> channelName, channelState;
    Ref<Progress> channelBar;
    RECORD(ChannelItemView, (BaseObject), (channelName, channelState, channelBar))

protected:
    void built() override;

private:
    void onTouch();
    void showCrowd(const Crowd& crowd);

    int32_t index_ = 0, model_ = 0;
};

} // namespace qm
