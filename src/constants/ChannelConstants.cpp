#include "constants/ChannelConstants.h"

#include "config/LanManager.h"

namespace qm {

std::string ChannelConstants::getChannelName(int32_t index) {
    const LanManager& texts = LanManager::instance();
    if (index == 1) return texts.getLang("fresherChannel");
    return index > 6 ? "" : texts.getText("free_chl") + toText(index - 1);
}

} // namespace qm
