#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

struct ChannelInfo;

/// A channel: its name and how full it is.
class MorvaneChannelItem : public BaseObject {
public:
    explicit MorvaneChannelItem(const Skin& skin) : BaseObject(skin, true, true) {}

    /// `type`: the name of the channel's kind. `index`: from 0. `evil`: an infection channel. Of the other channels,
    /// the one at index 0 is for recruits.
    void setData(const Ref<ChannelInfo>& data, const std::string& type, int32_t index, bool evil = true);
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    void destroy() override;

    Ref<TextField> txtName, txtState;
    Ref<Sprite> bar, barBlue, barGreen, barAmber, barRed;
    RECORD(MorvaneChannelItem, (BaseObject), (txtName, txtState, bar, barBlue, barGreen, barAmber, barRed))

protected:
    void built() override;

private:
    void showCrowd(int32_t players);
    void glow();
    void onDoubleClick();

    int32_t index_ = -1;
    bool selected_ = false;
    double barX_ = 0;
};

} // namespace qm
