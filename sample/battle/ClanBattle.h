#pragma once
#include "sample/battle/Occasion.h"

namespace qm::sample {

struct Squad;

/// A battle between squads of two clans. Disconnected players may return. Afterwards each squad is back in its room.
class ClanBattle : public Occasion {
public:
    ClanBattle(World& world, const Ref<CreateRoom>& settings, const Ref<Squad>& first, const Ref<Squad>& second);

    void call(const Ref<Player>& player, int32_t entry, bool again) override;
    void left(const Fighter& fighter) override;
    void settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) override;
    void ended() override;
    bool keepsPlaces() const override { return true; }
    bool isDecided(const std::vector<Ref<Fighter>>& fighters) const override; // true when only one side is left

private:
    struct Side {
        Ref<Squad> squad;
        std::string clan, captain;
        int32_t run; // battles that the squad won in a row before this one
    };
    World& world_;
    const Side sides_[2];
    int32_t lastLeft_ = 0; // side of the last player who left
};

} // namespace qm::sample
