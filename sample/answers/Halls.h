#pragma once
#include "sample/World.h"

namespace qm {
struct ChannelInfo;
}

namespace qm::sample {

/// The six halls of a channel, with the number of people in each.
List<Ref<ChannelInfo>> hallsOf(const World& world, int32_t channel);

} // namespace qm::sample
