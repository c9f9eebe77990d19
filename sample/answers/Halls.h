#pragma once
#include "sample/World.h"

namespace qm {
struct ChannelInfo;
}

namespace qm::sample {

/// The six halls of a channel, with everybody in them.
List<Ref<ChannelInfo>> hallsOf(const World& world, int32_t channel);

} // namespace qm::sample
