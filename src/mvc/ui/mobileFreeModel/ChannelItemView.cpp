#include "mvc/ui/mobileFreeModel/ChannelItemView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"
#include "zgamenet/logicServerData/Login.h"

namespace qm {

RECORD_TABLE(ChannelItemView)

void ChannelItemView::built() {
    childPointer = false;
    handCursor = true;
    setVisible(false); // until the channel is known
    addEventListener("click", bind(this, &ChannelItemView::onTouch));
}

void ChannelItemView::setData(const Ref<ChannelInfo>& data, const std::string& type, int32_t index, int32_t model) {
    setVisible(static_cast<bool>(data));
    if (!data) return;
    index_ = index;
    model_ = model;
    channelName->setText(type + LanManager::instance().getText("number_" + toText(index + 1)));
    showFill(std::clamp(data->pN / FULL, 0.0, 1.0));
}

void ChannelItemView::showFill(double share) {
    constexpr uint32_t blue = 0x0000FF;
    constexpr struct {
        double above;
        const char* text;
        uint32_t colour;
    } states[] = {{0.99, "channel_full", 0xFF0000},
                  {0.7, "channel_crowd", 0xFFFF00},
                  {0.3, "channel_normal", blue},
                  {-1, "channel_empty", 0x00FF00}};
    const auto& state = *std::ranges::find_if(states, [&](const auto& s) { return share > s.above; });
    channelBar->setValue(share);
    channelState->setText(LanManager::instance().getText(state.text));
    channelState->setColour(state.colour);
    // Blue can't be read on a dark ground: it gets a bright one.
    channelState->setFilters(state.colour == blue ? std::vector{Filter::glow(0xE9EEF3, 1, 8, 8, 6)}
                                                  : std::vector<Filter>());
}

void ChannelItemView::onTouch() {
    ApplicationFacade::getInstance().sendNotification(ApplicationConstants::MOBILE_ENTER_CHANNEL,
                                                      Value::record({{"index", index_ + 1}, {"model", model_}}));
}

} // namespace qm
