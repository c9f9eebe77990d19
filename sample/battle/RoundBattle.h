#pragma once
#include "sample/battle/Battle.h"

namespace qm::sample {

/// A battle in rounds: whoever dies waits for the next one.
class RoundBattle : public Battle {
public:
    using Battle::Battle;

protected:
    void begun(Fighter& fighter) override; // into a round that has just begun, or the next one
    void step() override;
    bool isWon() const override;
    std::string winner() const override;

    void startRound();
    void endRound(int32_t side);
    void startClock(); // whoever comes soon after it still takes part
    bool isRunning() const { return running_; }
    double roundTime() const; // seconds, by the players' clocks

    // --- The kind of battle --------------------------------------------------------------------------------------
    virtual int32_t longest() const = 0;       // seconds of a round
    virtual int32_t whoWinsByTime() const = 0; // a side
    virtual void roundComes() {}               // another one, before anybody is born
    virtual void roundStarted() {}             // everybody lives
    virtual void tellRoundOver(int32_t side) const = 0;

private:
    bool running_ = false;
    double started_ = 0; // server time; the players' clocks may begin anew later
};

} // namespace qm::sample
