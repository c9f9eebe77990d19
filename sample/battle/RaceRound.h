#pragma once
#include "sample/battle/Occasion.h"
#include "sample/battle/Protection.h"

namespace qm {
class RaceInfoVO;
struct CmpRt;
} // namespace qm

namespace qm::sample {

/// A round of a competition: everybody has the same weapons, and the best ones go on.
class RaceRound : public Occasion {
public:
    RaceRound(World& world, const RaceInfoVO& race, int32_t round, int32_t players);

    void call(const Ref<Player>& player, int32_t entry, bool again) override;
    void begin(LdBgnRe& start) const override;
    void describe(const Fighter& fighter, LdBgnReI& info) const override;
    void settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) override;
    void ended() override;

    /// What a player gets for his place.
    Ref<CmpRt> resultOf(const Fighter& fighter, int32_t place) const;
    int32_t places() const; // how many go on; 0 in the last round
    Protection protection() const;
    int32_t firstWeapon() const { return packages_.front().front(); }

private:
    World& world_;
    const int32_t race_, round_, players_;
    std::vector<std::vector<int32_t>> packages_; // weapons
    std::vector<Ref<Player>> goOn_;
};

} // namespace qm::sample
