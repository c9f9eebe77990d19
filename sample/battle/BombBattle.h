#pragma once
#include "sample/battle/RoundBattle.h"

namespace qm {
struct C4Request;
}

namespace qm::sample {

/// Side 2 plants a bomb, side 1 tries to defuse it. Residents (the server's bots) can do both.
class BombBattle : public RoundBattle {
public:
    using RoundBattle::RoundBattle;
    void handle(const Ref<Player>& player, const C4Request& request);

protected:
    void begun(Fighter& fighter) override;
    void reborn(Fighter& fighter) override;
    void left(Fighter& fighter) override;
    void killed(Fighter& dead, const Ref<Fighter>& killer) override;
    bool mayDrop(int32_t weapon) const override;
    void dropped(Fighter& fighter, const DiscardedWeapon& weapon, int32_t kind) override;
    bool mayPickUp(const Fighter& fighter, const DiscardedWeapon& weapon) const override;
    void pickedUp(Fighter& fighter, int32_t weapon) override;
    std::optional<Errand> errandOf(Fighter& fighter) override;
    void step() override;

    int32_t longest() const override;
    int32_t whoWinsByTime() const override { return 1; }
    void roundComes() override;
    void roundStarted() override;
    void tellRoundOver(int32_t side) const override;

private:
    enum State { NONE, HELD, ON_GROUND, PLANTED, BEING_DEFUSED, DEFUSED, EXPLODING };
    void giveBomb();
    void setBomb(State state, const Ref<Fighter>& holder = {});
    Ref<ByteArray> newsOf(State state, const Ref<Fighter>& holder) const;
    void showBomb(const Fighter& fighter) const;
    void checkSides();
    static bool comesAlong(const Fighter& fighter);
    Errand plant(Fighter& fighter);
    Errand fetch(Fighter& fighter);
    Errand defuse(Fighter& fighter);
    void lay(Fighter& fighter, int32_t kind);
    void takeGun(Fighter& fighter);
    bool isTicking() const { return state_ == PLANTED || state_ == BEING_DEFUSED; }

    double changed_ = 0; // server time at which the teams swapped sides; 0: not yet
    State state_ = NONE;
    Ref<Fighter> holder_, planter_;
    Vector3 bomb_, site_;              // `bomb_`: where the bomb lies; `site_`: where bots plant it in this round
    int32_t lying_ = 0;                // the bomb's id while it lies on the ground
    double planted_ = 0, dropped_ = 0; // server times at which the bomb was planted, and dropped
};

} // namespace qm::sample
