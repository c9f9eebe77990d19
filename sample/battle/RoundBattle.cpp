/*
 * Splits a battle into rounds. `startRound` sets the clock and spawns the players, `endRound`
 * counts a win for one side, and after a pause either the next round starts or the whole battle
 * ends. `step` also ends a round whose time is up.
 */
#include "sample/battle/RoundBattle.h"

#include "mvc/vo/room/RoomMode.h"
#include "zgamenet/logicServerData/Hall.h"

namespace qm::sample {

double RoundBattle::roundTime() const { return (world_.time() - roundBegan_) / 1000; }

void RoundBattle::begun(Fighter& fighter) {
    constexpr double open = 20'000;                   // ms in which newcomers can still join the round
    const bool isAwaited = living(fighter.side) == 0; // without him, the other side has no living opponent
    // In the pause between rounds neither branch applies, so a newcomer waits for `startRound`.
    if (!running_ && wins_[1] + wins_[2] == 0) startRound();
    else if (running_ && (isAwaited || world_.time() - started_ < open)) reborn(fighter);
}

void RoundBattle::startClock() { roundBegan_ = started_ = world_.time(); }

void RoundBattle::startRound() {
    startClock();
    running_ = true;
    for (const Ref<Fighter>& fighter : fighters_) fighter->hp = 0; // dead fighters don't block spawn points
    // Loops over a copy, so that the loop stays valid if spawning changes `fighters_`.
    for (const Ref<Fighter>& fighter : std::vector(fighters_))
        if (fighter->playing) reborn(*fighter);
    roundStarted();
}

void RoundBattle::endRound(int32_t side) {
    constexpr double pause = 5;
    // A second call for the same round returns here, so a round adds at most one win.
    if (!std::exchange(running_, false)) return;
    ++wins_[side];
    tellRoundOver(side);
    after(pause, [this] {
        if (isDecided()) return end();
        roundComes();
        startRound();
    });
}

void RoundBattle::step() {
    if (running_ && roundTime() > longest()) endRound(whoWinsByTime());
    Battle::step();
}

bool RoundBattle::isDecided() const {
    return settings_->wR == WinRule::ROUNDS && (wins_[1] >= settings_->wT || wins_[2] >= settings_->wT);
}
std::string RoundBattle::winner() const { return wins_[1] == wins_[2] ? "0" : wins_[1] > wins_[2] ? "1" : "2"; }

} // namespace qm::sample
