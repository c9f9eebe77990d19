#pragma once
#include "sample/battle/Battle.h"
#include "sample/battle/RaceRound.h"

namespace qm::sample {

/// A competition's battle, in which each player has his own rank. At half time those who rank too low for the next
/// round are eliminated.
class RaceBattle : public Battle {
public:
    RaceBattle(World& world, const Ref<RaceRound>& round) : Battle(world, round), round_(round) {}

protected:
    void arm(Fighter& fighter) const override;
    Protection protectionOf(const Fighter&) const override { return round_->protection(); }
    void begun(Fighter& fighter) override;
    void left(Fighter&) override { tellPlaces(); }
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    void step() override;

private:
    std::vector<Ref<Fighter>> ranked() const; // all who take part, the best first
    void tellPlaces() const;
    void eliminate();

    const Ref<RaceRound> round_;
    bool halfTime_ = false; // whether half of the battle's time is over
};

} // namespace qm::sample
