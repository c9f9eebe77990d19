#pragma once
#include "sample/battle/Occasion.h"

namespace qm::sample {

/// A battle for points on the ladder, the ranking of players. Disconnected players may return. Leaving costs points, as
/// the battle's menu warns.
class LadderMatch : public Occasion {
public:
    using Party = std::vector<Ref<Player>>;
    LadderMatch(World& world, const Ref<CreateRoom>& settings, const Party& first, const Party& second, bool isTeam);

    void call(const Ref<Player>& player, int32_t entry, bool again) override;
    void begin(LdBgnRe& start) const override;
    void describe(const Fighter& fighter, LdBgnReI& info) const override;
    void left(const Fighter& fighter) override;
    bool changesSides() override;
    void settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) override;
    bool keepsPlaces() const override { return true; }
    bool isDecided(const std::vector<Ref<Fighter>>& fighters) const override; // true when only one side is left

private:
    int32_t stake(int32_t winner) const; // points that side `winner` gains and the other loses
    int32_t withBonus(int32_t points, const Player& player) const; // adds the bonus of a VIP membership
    void flee(const Fighter& fighter) const;

    World& world_;
    const bool isTeam_;
    int32_t average_[3] = {}; // average points, by side
};

} // namespace qm::sample
