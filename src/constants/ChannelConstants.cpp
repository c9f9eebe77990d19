/*
 * Channel 1 has its own name, 2 to 6 are numbered from 1, so 3 ends in "2", and above 6 the name
 * is empty.
 */
#include "constants/ChannelConstants.h"

#include "config/LanManager.h"

namespace qm {

std::string ChannelConstants::getChannelName(int32_t index) {
    if (index == 1) return lang("fresherChannel");
    return index > 6 ? "" : text("free_chl") + toText(index - 1);
}

} // namespace qm
