#pragma once
#include "sample/battle/Occasion.h"
#include "sample/battle/Protection.h"

namespace qm {
class RaceInfoVO;
struct CmpRt;
} // namespace qm

namespace qm::sample {

/// A round of a competition: all players have the same weapons, and the best of them reach the next round.
class RaceRound : public Occasion {
public:
    RaceRound(World& world, const RaceInfoVO& race, int32_t round, int32_t players);

    void call(const Ref<Player>& player, int32_t entry, bool again) override;
    void begin(LdBgnRe& start) const override;
    void describe(const Fighter& fighter, LdBgnReI& info) const override;
    void settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) override;
    void ended() override;

    /// Gives a player the reward for finishing at `place`, and returns his result.
    Ref<CmpRt> resultOf(const Fighter& fighter, int32_t place) const;
    int32_t places() const; // players who reach the next round; 0 in the last one
    Protection protection() const;
    int32_t firstWeapon() const { return packages_.front().front(); }

private:
    World& world_;
    const int32_t race_, round_, players_;
    std::vector<std::vector<int32_t>> packages_; // ids of the weapons in each set that players can choose
    std::vector<Ref<Player>> goOn_;
};

} // namespace qm::sample
