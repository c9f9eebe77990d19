#include "sample/battle/RaceBattle.h"

#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Hall.h"

#include <algorithm>

namespace qm::sample {

void RaceBattle::arm(Fighter& fighter) const {
    if (fighter.weapon != 0) return; // he keeps the weapon that he chose in his last life
    fighter.package = 1;
    fighter.weapon = round_->firstWeapon();
}

std::vector<Ref<Fighter>> RaceBattle::ranked() const {
    std::vector<Ref<Fighter>> all;
    std::ranges::copy_if(fighters_, std::back_inserter(all), [](auto& one) { return one->playing; });
    std::ranges::stable_sort(all, isAhead);
    return all;
}

void RaceBattle::tellPlaces() const {
    const std::vector<Ref<Fighter>> all = ranked();
    PlayerRank news;
    news.rm = static_cast<int32_t>(all.size());
    for (const Ref<Fighter>& fighter : all) {
        ++news.rk;
        fighter->hear(news.encode());
    }
}

void RaceBattle::begun(Fighter& fighter) {
    Battle::begun(fighter);
    tellPlaces();
}

void RaceBattle::killed(Fighter& dead, const Ref<Fighter>& killer) {
    Battle::killed(dead, killer);
    tellPlaces();
}

void RaceBattle::step() {
    const bool isHalfOver = world_.time() - beginTime_ > settings_->tT * 500.0;
    if (isHalfOver && !std::exchange(halfTime_, true) && round_->places() > 0) eliminate();
    // The battle ends early when only one side is left.
    if (std::ranges::all_of(fighters_, [&](auto& one) { return one->side == fighters_.front()->side; })) return end();
    Battle::step();
}

/// Removes the players who rank too low for the next round. Their clients show it, and leave the battle by themselves
/// after a while.
void RaceBattle::eliminate() {
    const std::vector<Ref<Fighter>> all = ranked();
    for (size_t i = static_cast<size_t>(round_->places()); i < all.size(); ++i) {
        const Ref<Fighter>& fighter = all[i];
        const Ref<CompetitionEliminateBattle> news = make<CompetitionEliminateBattle>();
        news->bid = fighter->bid();
        news->cnt = round_->places();
        news->crt = round_->resultOf(*fighter, static_cast<int32_t>(i) + 1);
        tell(news);
    }
    for (size_t i = static_cast<size_t>(round_->places()); i < all.size(); ++i) {
        std::erase(fighters_, all[i]);
        all[i]->player->battle = 0;
    }
}

} // namespace qm::sample
