#pragma once
#include "sample/battle/Battle.h"

namespace qm::sample {

/// A battle in rounds: the dead wait for the next round.
class RoundBattle : public Battle {
public:
    using Battle::Battle;

protected:
    void begun(Fighter& fighter) override; // he spawns now if the round has just begun, else in the next round
    void step() override;
    bool isWon() const override { return false; } // won battles end in `endRound`, after a pause
    std::string winner() const override;

    void startRound();
    void endRound(int32_t side);
    void startClock(); // starts the round's time; players who come soon after that still join
    bool isRunning() const { return running_; }
    double roundTime() const; // seconds since the round's timer started

    // --- The kind of battle --------------------------------------------------------------------------------------
    virtual int32_t longest() const = 0;       // seconds that a round can last
    virtual int32_t whoWinsByTime() const = 0; // the side that wins when the time is up
    virtual void roundComes() {}               // called before the next round, when nobody has spawned yet
    virtual void roundStarted() {}             // called when everybody has spawned
    virtual void tellRoundOver(int32_t side) const = 0;

private:
    bool isDecided() const; // whether a side has won enough rounds

    bool running_ = false;
    /// Server time of the last `startClock`. `roundBegan_` may be later: bomb battles reset it with each spawn.
    double started_ = 0;
};

} // namespace qm::sample
