#pragma once
#include "sample/battle/RoundBattle.h"

namespace qm::sample {

/// Some players become infected, and infect everyone they kill. The humans win if one of them survives the round.
class InfectionBattle : public RoundBattle {
public:
    using RoundBattle::RoundBattle;
    void choose(const Ref<Player>& player, int32_t role);

protected:
    void begun(Fighter& fighter) override;
    void left(Fighter& fighter) override;
    bool areFoes(const Fighter& one, const Fighter& other) const override;
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    std::vector<Target> targetsOf(const Fighter& fighter) const override;
    double distanceOf(const Fighter&) const override { return 700; } // keeps bots out of reach of claws
    std::optional<Errand> errandOf(Fighter& fighter) override;
    bool hasWon(const Fighter& fighter) const override;
    void complete(const Fighter& fighter, PlayerBattleResult& result) const override;
    std::vector<int32_t> boxTypes() const override;
    bool opened(Fighter& fighter, const BattleBox& box) override;

    void step() override;

    int32_t longest() const override { return 180; }
    int32_t whoWinsByTime() const override { return 1; }
    void roundStarted() override;
    void tellRoundOver(int32_t side) const override;

private:
    void infectFirst(double round);
    void gather(double round);
    Vector3 findRefuge() const;
    void turn(Fighter& fighter, int32_t type, int32_t by);
    void tellType(const Fighter& fighter, int32_t by) const;
    bool mayBe(const Fighter& fighter, int32_t role) const;
    void recover();
    void riseInfected(Fighter& fighter);
    void raise(Fighter& fighter);
    void checkSides();
    int32_t countOf(bool humans) const;

    std::optional<Vector3> refuge_; // where human residents (bots) gather
};

} // namespace qm::sample
