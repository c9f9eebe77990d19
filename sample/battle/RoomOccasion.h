#pragma once
#include "sample/battle/Occasion.h"

namespace qm::sample {

/// A battle of a room's players, who return to the room afterwards.
class RoomOccasion : public Occasion {
public:
    RoomOccasion(World& world, const Room& room);

    void call(const Ref<Player>& player, int32_t entry, bool again) override;
    void left(const Fighter& fighter) override;
    void ended() override;

private:
    World& world_;
};

} // namespace qm::sample
