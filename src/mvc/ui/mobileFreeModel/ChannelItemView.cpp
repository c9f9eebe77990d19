#include "mvc/ui/mobileFreeModel/ChannelItemView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/ui/channel/crowd.h"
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
    // The first free channel is for recruits, and the second one has number 1. Infection channels begin with number 1.
    const int32_t number = model == ChannelProxy::CHANNEL_FREE ? index : index + 1;
    channelName->setText(number == 0 ? text("fresherChannel") : type + text("number_" + toText(number)));
    showCrowd(Crowd::of(data->pN));
}

void ChannelItemView::showCrowd(const Crowd& crowd) {
    constexpr uint32_t colours[] = {0x00FF00, 0x0000FF, 0xFFFF00, 0xFF0000};
    channelBar->setValue(crowd.share);
    channelState->setText(text(crowd.text()));
    channelState->setColour(colours[crowd.level]);
    // Blue text can't be read on the dark background: it gets a bright glow.
    channelState->setFilters(crowd.level == Crowd::normal ? std::vector{Filter::glow(0xE9EEF3, 1, 8, 8, 6)}
                                                          : std::vector<Filter>());
}

void ChannelItemView::onTouch() {
    sendNotification(Names::MOBILE_ENTER_CHANNEL, Value::record({{"index", index_ + 1}, {"model", model_}}));
}

} // namespace qm
