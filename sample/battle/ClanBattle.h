#pragma once
#include "sample/battle/Occasion.h"

namespace qm::sample {

struct Squad;

/// A battle between squads of two clans. Whose links break may come back; afterwards each squad is together again.
class ClanBattle : public Occasion {
public:
    ClanBattle(World& world, const Ref<CreateRoom>& settings, const Ref<Squad>& first, const Ref<Squad>& second);

    void call(const Ref<Player>& player, int32_t entry, bool again) override;
    void left(const Fighter& fighter) override;
    void settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) override;
    void ended() override;
    bool keepsPlaces() const override { return true; }
    bool isDecided(const std::vector<Ref<Fighter>>& fighters) const override; // one side is alone

private:
    struct Side {
        Ref<Squad> squad;
        std::string clan, captain;
        int32_t run; // of wins, before it
    };
    World& world_;
    const Side sides_[2];
    int32_t lastLeft_ = 0; // side of who left last
};

} // namespace qm::sample
