#pragma once
#include "sample/battle/Battle.h"
#include "sample/battle/RaceRound.h"

namespace qm::sample {

/// Everybody fights for a place of his own. At half time those are out who wouldn't go on.
class RaceBattle : public Battle {
public:
    RaceBattle(World& world, const Ref<RaceRound>& round) : Battle(world, round), round_(round) {}

protected:
    void arm(Fighter& fighter) const override;
    Protection protectionOf(const Fighter&) const override { return round_->protection(); }
    void begun(Fighter& fighter) override;
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    void step() override;

private:
    std::vector<Ref<Fighter>> ranked() const; // those who play, the best first
    void tellPlaces() const;
    void eliminate();

    const Ref<RaceRound> round_;
    bool halfTime_ = false; // is over
};

} // namespace qm::sample
