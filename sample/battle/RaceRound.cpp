/*
 * Turns one round of a configured competition into a battle: it supplies the settings, weapons and
 * protection, then rewards the players by place. The constructor works out the weapon packages
 * once, while later methods look the competition up again by its id. When the battle is over,
 * settle() collects the players who go on, and ended() hands them to Races, so settle() has to
 * come first.
 */
#include "sample/battle/RaceRound.h"

#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/Numbers.h"
#include "sample/battle/Battle.h"
#include "sample/Races.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Player.h"

#include <algorithm>

namespace qm::sample {

static Ref<CreateRoom> settingsOf(const RaceInfoVO& race, int32_t round) {
    const Ref<CreateRoom> settings = make<CreateRoom>();
    settings->mN = 0;
    // `round` counts from 0 and must be a valid index into this array, whose size is also the
    // number of rounds.
    settings->mid = toInt32(race.zddtArray().get(round));
    settings->wR = 0;
    settings->wT = 50;
    settings->tT = 300;
    return settings;
}

/// The weapon packages between which players can switch: one for each main weapon, all with the same other weapons.
static std::vector<std::vector<int32_t>> packagesOf(const RaceInfoVO& race) {
    std::vector<std::vector<int32_t>> packages;
    for (const std::string& main : race.zwqArray().items()) {
        std::vector<int32_t>& package = packages.emplace_back();
        // Ids without a configured weapon are dropped here, so describe() can dereference each
        // lookup. firstWeapon() needs at least one weapon to remain in the first package.
        for (const int32_t weapon : {toInt32(main), race.fwq, race.jzwq, race.sl})
            if (PropConfig::instance().getWeapon(weapon)) package.push_back(weapon);
    }
    return packages;
}

RaceRound::RaceRound(World& world, const RaceInfoVO& race, int32_t round, int32_t players)
    : Occasion(world.newId(), BattleRecord::Race, settingsOf(race, round)),
      world_(world),
      race_(race.id),
      round_(round),
      players_(players),
      packages_(packagesOf(race)) {}

void RaceRound::call(const Ref<Player>& player, int32_t entry, bool again) {
    const Ref<JnCtBI> notice = make<JnCtBI>();
    notice->a = entry;
    notice->d = again;
    world_.push(player, notice);
}

void RaceRound::begin(LdBgnRe& start) const {
    constexpr int32_t preliminary = 0, second = 1, last = 2;
    const int32_t rounds = RaceInfoConfig::getVO(toText(race_))->zddtArray().size();
    start.ri->cID = race_;
    // The last round is tested first, so a competition with a single round counts as `last`, not
    // `preliminary`. With three rounds, 0, 1 and 2 give preliminary, second and last.
    start.ri->cCmp = round_ + 1 >= rounds ? last : round_ == 0 ? preliminary : second;
    start.ri->cRound = 0; // index of the round within its stage; each stage has only one round
}

void RaceRound::describe(const Fighter&, LdBgnReI& info) const {
    info.pks = List<Value>::of();
    for (const std::vector<int32_t>& package : packages_) {
        std::vector<Value> weapons;
        for (const int32_t id : package) {
            const int32_t intact = toInt32(PropConfig::instance().getWeapon(id)->durability);
            weapons.push_back(Value::record({{"id", id}, {"njd", intact}}));
        }
        info.pks.push(Value::record({{"wps", Value::list(std::move(weapons))}}));
    }
    info.hj = RaceInfoConfig::getVO(toText(race_))->hj;
}

Protection RaceRound::protection() const {
    // Tests the same `hj` that describe() sends, so what is announced and what protects agree.
    return RaceInfoConfig::getVO(toText(race_))->hj != 0 ? Protection::vest() : Protection();
}

int32_t RaceRound::places() const {
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(race_));
    // With three rounds, rounds 0 and 1 read their entry and round 2 returns 0 without needing
    // one.
    return round_ + 1 >= race->zddtArray().size() ? 0 : toInt32(race->jjrsArray().get(round_));
}

Ref<CmpRt> RaceRound::resultOf(const Fighter& fighter, int32_t place) const {
    const Ref<CmpRt> result = make<CmpRt>();
    result->cID = race_;
    result->cc = round_;
    result->cr = place;
    result->tn = players_;
    // The reward call gets a result whose place and round are already filled in. It runs on each
    // call, so ask only once per fighter.
    Races::of(world_).reward(fighter.player, *result);
    return result;
}

void RaceRound::settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) {
    for (const Ref<PlayerBattleResult>& row : over.pbrs.items()) {
        // Every row must belong to one of `fighters`, because the search result is dereferenced
        // unchecked.
        const Ref<Fighter> fighter = *std::ranges::find(fighters, row->bid, &Fighter::bid);
        row->crt = resultOf(*fighter, row->top);
        if (row->crt->state() == 1) goOn_.push_back(fighter->player);
    }
}

void RaceRound::ended() { Races::of(world_).roundOver(race_, goOn_); }

} // namespace qm::sample
