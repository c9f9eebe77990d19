/*
 * Runs battles on a sample server in which residents, who have no client line, fight beside and
 * against scripted players. A test adds them with resident(), then moves the step clock, mostly by
 * 200 ms at a time, and looks at three things: the messages that a player's line has heard, the
 * Fighter objects that the battle shares with the test, and the batches passed to world.toFighter.
 * Players are moved through world.places and residents through Fighter::place; where a scene must
 * hold still, both are written anew before a step.
 */
#include "sample/battle/ResidentFighters.h"
#include "config/MapConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "tests/sample/RoomBattles.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"
#include "zgamenet/zgame/executor/io/StatusUnitEnvelope.h"

namespace qm::sample {
namespace {

TEST_F(BattlesWithResidents, ResidentsFightAndHitOnlyVisibleFoes) {
    server->world.battleGoal = 1000;
    begin(0, 0, 1);
    const Ref<Battle> battle = server->world.battles.at(1);
    std::vector<Ref<Fighter>> all;
    for (const int32_t side : {1, 2, 1, 2}) all.push_back(resident(side));
    clock.advance(50);
    EXPECT_TRUE(fight[0]->last<LdBgnReB>()) << "his client makes them";
    // The id must be that of one of the four residents, as the result is dereferenced without a
    // look at the end. The loop below therefore drops hits on the player before it calls this.
    const auto byId = [&](int32_t id) { return *std::ranges::find(all, id, &Fighter::bid); };
    int32_t hits = 0;
    std::map<int32_t, Vector3> before; // the step that they take when they shoot
    for (int step = 0; step < 600; ++step) {
        fight[0]->heard.clear();
        for (const Ref<Fighter>& one : all) before[one->bid()] = one->place;
        clock.advance(200);
        for (const Value& message : fight[0]->heard) {
            const Ref<BulletHit> shot = message.as<BulletHit>();
            if (!shot || shot->hPR.at(0)->id == bid(0)) continue;
            const Ref<Fighter> shooter = byId(shot->fID), target = byId(shot->hPR.at(0)->id);
            const auto isFree = [&](const Vector3& to) { return battle->terrain().isFree(before[shooter->bid()], to); };
            // A shot falls somewhere within the step, while the target may walk before or after
            // it. A free line from the shooter's old place to either end of the target's step is
            // therefore enough.
            EXPECT_TRUE(isFree(before[target->bid()]) || isFree(target->place));
            EXPECT_NE(shooter->side, target->side);
            ++hits;
        }
    }
    EXPECT_GT(hits, 10);
    int32_t kills = 0;
    for (const Ref<Fighter>& one : all) kills += one->kills;
    EXPECT_GT(kills, 2);
}

TEST_F(BattlesWithResidents, BattlesEndWhenTheLastPlayerLeaves) {
    begin(0, 0, 2);
    resident(1), resident(2);
    fight[0]->tell("QuitLadderBattle");
    EXPECT_TRUE(server->world.battles.contains(1));
    fight[1]->tell("QuitLadderBattle");
    // Two residents are still in the battle, which doesn't keep it alive without players.
    EXPECT_TRUE(server->world.battles.empty());
}

TEST_F(BattlesWithResidents, ResidentsDoNotGetStuckInNarrowPlaces) {
    server->world.battleTime = 10'000;
    begin(RoomMode::PERSONAL, 0, 1);
    const Ref<Fighter> one = resident(2);
    const Ref<Battle> battle = server->world.battles.at(1);
    const Ref<Fighter> player = battle->fighterOf(server->world.rooms.at(1).players[0]);
    clock.advance(8000);
    const Vector3 besideAScreen{1366, 777, 0};
    server->world.places.insert_or_assign(bid(0), Vector3{210, 840, 0});
    // Each round starts him from the same spot and gives him 40 steps, which are 8 s. The greatest
    // distance counts rather than the last, since he may come back.
    for (int time = 0; time < 10; ++time) {
        one->place = besideAScreen;
        double furthest = 0;
        for (int step = 0; step < 40; ++step) {
            // Neither may die, for a new life elsewhere would pass for a way walked.
            player->hp = one->hp = 100;
            clock.advance(200);
            furthest = std::max(furthest, (one->place - besideAScreen).length());
        }
        EXPECT_GT(furthest, 120);
    }
}

TEST_F(BattlesWithResidents, ResidentsStopFiringWhenTheBattleEnds) {
    begin(0, 0, 1);
    resident(1), resident(2);
    // Who has begun to fire and hasn't stopped yet. It must be empty at the end, and hasBegun
    // tells that from a battle in which nobody fired.
    std::set<int32_t> firing;
    bool hasBegun = false;
    server->world.toFighter = [&](int32_t, const Ref<ByteArray>& bytes) {
        bytes->setPosition(1);
        for (const StatusUnitEnvelope& item : StatusUnitEnvelope::readBatch(*bytes)) {
            const Ref<WeaponAbilityRPC> shots = item.rpc.as<WeaponAbilityRPC>();
            if (!shots) continue;
            if (shots->functionID == AbilityRPC::FUNCTION_START) firing.insert(shots->bid), hasBegun = true;
            else firing.erase(shots->bid);
        }
    };
    for (int step = 0; step < 2000 && !server->world.battles.empty(); ++step) clock.advance(200);
    ASSERT_TRUE(fight[0]->last<BattleOver>());
    EXPECT_TRUE(hasBegun);
    EXPECT_TRUE(firing.empty());
}

TEST_F(BattlesWithResidents, AResidentPlantsTheBomb) {
    server->world.battleGoal = 100;
    begin(2, 2, 1);
    const Ref<Fighter> bomber = resident(2);
    clock.advance(50);
    EXPECT_EQ(fight[0]->last<C4Sync>()->hlbID, bomber->bid());
    for (int step = 0; step < 600 && bomber->planted == 0; ++step) clock.advance(200);
    clock.advance(200);
    const Ref<DiscardWeaponRe> bomb = fight[0]->last<DiscardWeaponRe>();
    ASSERT_TRUE(bomb);
    const std::vector<double>& sites = RoomConfig::instance().mapById(2)->bombPoints();
    // The array is flat with three numbers to a site, so x and y of the second are at 3 and 4. The
    // nearer site counts, and height is left out.
    EXPECT_LT(std::min(std::hypot(bomb->x - sites[0], bomb->y - sites[1]),
                       std::hypot(bomb->x - sites[3], bomb->y - sites[4])),
              100);
    EXPECT_NE(bomber->weapon, 1000) << "he takes his gun again";

    constexpr int32_t held = 1;
    const Ref<Line> player = join(2);
    // The loop reads the last C4Sync at once, so one must have come by the time join returns. The
    // joiner is bid(1) because his line is the second in fight.
    for (int second = 0; second < 90 && player->last<C4Sync>()->state != held; ++second) clock.advance(1000);
    EXPECT_EQ(player->last<C4Sync>()->hlbID, bid(1)) << "players come first";
}

TEST_F(BattlesWithResidents, ResidentsPickUpADroppedBomb) {
    constexpr int32_t bomb = 1000;
    begin(2, 2, 1);
    Ref<Fighter> holder = resident(2), other = resident(2);
    clock.advance(3500);
    // Either of the two may have been given the bomb, so the names are swapped where needed: from
    // here on holder has it and other must fetch it.
    if (fight[0]->last<C4Sync>()->hlbID == other->bid()) std::swap(holder, other);
    server->world.places[bid(0)] = {100'000, 0, 0}; // out of sight
    shootAt(0, holder->bid(), 200);
    ASSERT_TRUE(fight[0]->last<DiscardWeaponRe>()) << "he keeps it";
    EXPECT_EQ(fight[0]->last<DiscardWeaponRe>()->wId, bomb);
    for (int step = 0; step < 300 && !fight[0]->last<PickUpWeaponRe>(); ++step) clock.advance(200);
    ASSERT_TRUE(fight[0]->last<PickUpWeaponRe>()) << "nobody fetches it";
    EXPECT_EQ(fight[0]->last<PickUpWeaponRe>()->bID, other->bid());
}

TEST_F(BattlesWithResidents, AResidentDefusesTheBomb) {
    begin(2, 2, 2);
    const Ref<Fighter> defender = resident(1);
    // The planter is the second player, on side 2 by turn. He is kept far from the bomb, so that
    // the defender can get at it.
    server->world.places[bid(1)] = {1880, 1380, 0}; // in a corner
    plantBomb(1, {-900, 900, 0});
    for (int step = 0; step < 190 && defender->defused == 0; ++step) clock.advance(200);
    ASSERT_TRUE(fight[0]->last<RoundOver>());
    EXPECT_EQ(fight[0]->last<RoundOver>()->wwin, "1");
    EXPECT_EQ(defender->defused, 1);
}

TEST_F(BattlesWithResidents, AnInfectedResidentsRoleIsAnnounced) {
    begin(8, 2, 2);
    const Ref<Fighter> one = resident(1);
    clock.advance(11'000);
    // A player who has become the mother, type 3, shoots the resident to infect him. If the
    // resident is the mother, neither player's type matches and no shot is fired.
    for (const size_t player : {0, 1}) // unless he is the first himself
        if (fight[player]->last<ChangeType>()->type == 3) shootAt(player, one->bid(), 100);
    clock.advance(4'000);
    const Ref<ChooseRoleRe> role = fight[0]->last<ChooseRoleRe>();
    ASSERT_TRUE(role);
    EXPECT_EQ(role->bid, one->bid());
    EXPECT_GT(role->hp, 1000);
}

TEST_F(BattlesWithResidents, HumanResidentsGatherInAnInfection) {
    constexpr int32_t laboratory = 8, human = 1;
    const Vector3 outOfSight{100'000, 0, 0};
    begin(RoomMode::INFECTION, 2, 1, laboratory);
    std::vector<Ref<Fighter>> all;
    for (const int32_t side : {1, 2, 1, 2}) all.push_back(resident(side));
    // The greatest distance between two humans; with fewer than two left it stays 0.
    const auto apart = [&] {
        double furthest = 0;
        for (const Ref<Fighter>& one : all)
            for (const Ref<Fighter>& other : all)
                if (one->type == human && other->type == human)
                    furthest = std::max(furthest, (one->place - other->place).length());
        return furthest;
    };
    clock.advance(200);
    EXPECT_GT(apart(), 2000);
    for (int step = 0; step < 40 * 5; ++step) {
        // The player and whoever is infected are sent far away before each step of these 40 s.
        // With no foe in sight, the humans' walking is their own gathering.
        server->world.places[bid(0)] = outOfSight;
        for (const Ref<Fighter>& one : all)
            if (one->type != human) one->place = outOfSight;
        clock.advance(200);
    }
    EXPECT_LT(apart(), 510);
}

TEST_F(BattlesWithResidents, DeadResidentsDropHealthPacks) {
    server->world.battleGoal = 100;
    begin(5, 0, 1);
    const Ref<Fighter> one = resident(2);
    clock.advance(3500);
    shootAt(0, one->bid(), 200);
    const Ref<DiscardBloodRe> pack = fight[0]->last<DiscardBloodRe>();
    ASSERT_TRUE(pack);
    EXPECT_LT((Vector3(pack->x, pack->y, pack->z) - one->place).length(), 2);

    const Ref<Fighter> other = resident(1);
    clock.advance(200);
    other->place = one->place;
    EXPECT_FALSE(fight[0]->last<PickUpBloodRe>()) << "he doesn't need it";
    // Now he does need it: the pack is taken within one step, and its 30 bring him from 50 to 80.
    other->hp = 50;
    clock.advance(200);
    ASSERT_TRUE(fight[0]->last<PickUpBloodRe>());
    EXPECT_EQ(other->hp, 80);
}

TEST_F(BattlesWithResidents, UntakenHealthPacksVanish) {
    server->world.battleGoal = 100;
    begin(RoomMode::PERSONAL, 0, 1);
    const Ref<Fighter> one = resident(2);
    clock.advance(3500);
    shootAt(0, one->bid(), 200);
    // He leaves while he is dead, so he can't come back and take the pack himself.
    leaveBattle(server->world, one->player);
    // The pack must still lie there 29 s after the shot and be gone at 31 s. Its end is told by
    // the same PickUpBloodRe as a taken pack, with the pack's id.
    clock.advance(29'000);
    EXPECT_FALSE(fight[0]->last<PickUpBloodRe>());
    clock.advance(2000);
    ASSERT_TRUE(fight[0]->last<PickUpBloodRe>());
    EXPECT_EQ(fight[0]->last<PickUpBloodRe>()->id, fight[0]->last<DiscardBloodRe>()->id);
    EXPECT_EQ(one->hp, 0) << "who has left is born again";
}

TEST_F(BattlesWithResidents, ResidentsWithKnivesReachPlayersOnAContainer) {
    server->world.battleGoal = 100;
    begin(RoomMode::KNIFE, 0, 1);
    resident(2);
    server->world.places[bid(0)] = {-225, 430, 135};
    double begun = 0, longest = 0;
    server->world.toFighter = [&](int32_t, const Ref<ByteArray>& bytes) {
        bytes->setPosition(1);
        for (const StatusUnitEnvelope& item : StatusUnitEnvelope::readBatch(*bytes))
            if (const Ref<WeaponAbilityRPC> blow = item.rpc.as<WeaponAbilityRPC>()) {
                // A start sets the time anew and any other ability call closes the span, so
                // longest is the widest gap between a start and what followed it.
                if (blow->functionID == AbilityRPC::FUNCTION_START) begun = server->world.time();
                else longest = std::max(longest, server->world.time() - begun);
            }
    };
    for (int step = 0; step < 300 && !fight[0]->last<PlayerDie>(); ++step) clock.advance(200);
    EXPECT_TRUE(fight[0]->last<PlayerDie>());
    EXPECT_GE(longest, 600) << "a swing takes as long";
}

/// Grenades that players drop at residents' feet, who stand still and don't die.
struct Grenades : BattlesWithResidents {
    // The grenade has to be in hand before the throw, because the throw names the weapon that
    // comes next and not the one thrown. It starts 30 above the given place and points down.
    void drop(size_t player, int32_t grenade, const Vector3& place) {
        BattleChangeWeapon taken;
        taken.pk = 1;
        taken.wp = grenade;
        fight[player]->tell(BattleChangeWeapon::servletName, taken.encode());
        FireInTheHole thrown;
        thrown.x = toInt32(place.x), thrown.y = toInt32(place.y), thrown.z = toInt32(place.z) + 30;
        thrown.dz = -1;
        thrown.wp = 305; // that he takes next
        fight[player]->tell(FireInTheHole::servletName, thrown.encode());
    }
    /// What its blast does to each, and who did it.
    std::map<int32_t, std::pair<int32_t, int32_t>> blast(const std::vector<Ref<Fighter>>& all, int32_t grenade,
                                                         const Vector3& place) {
        fight[0]->heard.clear();
        // The burst must come within these 3.2 s. The residents are put back and healed before
        // each step, so they neither walk out of the blast nor die of it.
        for (int step = 0; step < 16; ++step) {
            for (const Ref<Fighter>& one : all) one->place = place, one->hp = 1000;
            clock.advance(200);
        }
        // Keyed by who was hit, with the damage and the shooter's id. Hits by other weapons, such
        // as the residents' own guns, are passed over.
        std::map<int32_t, std::pair<int32_t, int32_t>> harm;
        for (const Value& message : fight[0]->heard)
            if (const Ref<BulletHit> shot = message.as<BulletHit>(); shot && shot->hPR.at(0)->wID == toText(grenade))
                harm[shot->hPR.at(0)->id] = {shot->hPR.at(0)->dmgHp, shot->fID};
        return harm;
    }
};

TEST_F(Grenades, HarmResidentsOfTheOtherSideAsTheyHarmPlayers) {
    constexpr int32_t common = 801;
    server->world.battleGoal = 100;
    begin(RoomMode::TEAM, 0, 2);
    // The first player is on side 1, so all[0] is his comrade and all[1] his foe. In blast both
    // stand on one spot, and just the foe may be harmed.
    const std::vector<Ref<Fighter>> all{resident(1), resident(2)};
    const Vector3 place = all[1]->place;
    clock.advance(4000);
    for (const Ref<WeaponVO>& grenade : PropConfig::instance().weapons.getArray()) {
        if (!WeaponVO::isThorwingWeapon(grenade->id)) continue;
        drop(0, grenade->id, place);
        const auto harmed = blast(all, grenade->id, place);
        EXPECT_EQ(harmed.size(), grenade->harmfulness > 0 ? 1 : 0) << grenade->id << ": comrades are spared";
        if (harmed.empty()) continue;
        EXPECT_EQ(harmed.begin()->first, all[1]->bid());
        const auto& [harm, thrower] = harmed.begin()->second;
        EXPECT_NEAR(harm, grenade->harmfulness, grenade->harmfulness * 0.25) << grenade->id;
        EXPECT_EQ(thrower, bid(0)) << "a kill is the thrower's";
    }

    // This thrower is on side 2, so all[0] would be his foe and be harmed if he hadn't left before
    // the burst.
    drop(1, common, place);
    fight[1]->tell("QuitLadderBattle");
    EXPECT_TRUE(blast(all, common, place).empty()) << "he has left";
}

TEST_F(Grenades, AreThrownByResidentsInGrenadeBattles) {
    server->world.battleGoal = 1000;
    begin(RoomMode::GRENADE, 0, 1);
    std::vector<Ref<Fighter>> all;
    for (const int32_t side : {1, 2, 1, 2, 1, 2}) all.push_back(resident(side));
    const auto hasKilled = [](const Ref<Fighter>& one) { return one->byGrenade > 0; };
    for (int step = 0; step < 600 && std::ranges::none_of(all, hasKilled); ++step) clock.advance(200);
    EXPECT_TRUE(std::ranges::any_of(all, hasKilled));
}

/// A resident sees the player in front of him until a flash or smoke is between them.
TEST_F(Grenades, BlindResidents) {
    constexpr int32_t flash = 811, smoke = 821;
    server->world.battleGoal = 1000;
    begin(RoomMode::TEAM, 0, 1);
    const Ref<Fighter> one = resident(2);
    const Vector3 place{1420, 800, 0}, foe{1160, 800, 0}, between{1290, 800, 0};
    // Counts the steps, five to a second, in which a hit was heard; several hits in one step count
    // once. Both fighters are put back and kept alive, so that sight decides whether he shoots.
    const auto shots = [&](int32_t seconds) {
        int32_t hits = 0;
        for (int step = 0; step < seconds * 5; ++step) {
            server->world.places[bid(0)] = foe;
            server->world.battles.at(1)->fighterOf(server->world.rooms.at(1).players[0])->hp = 1000;
            one->place = place;
            // Health falls by 1 with each step, so he seems to be hit again and again and keeps
            // looking for the player.
            one->hp = 1000 - step; // who is hit looks all around
            fight[0]->heard.clear();
            clock.advance(200);
            if (fight[0]->last<BulletHit>()) ++hits;
        }
        return hits;
    };
    shots(8);
    EXPECT_GT(shots(10), 0);
    // After a drop, 2 s pass uncounted for the burst. Then the flash must blind him for 1 s more
    // and the smoke for 15 s, and within the next 15 s he must hit again.
    for (const auto& [grenade, seconds] : {std::pair{flash, 1}, {smoke, 15}}) {
        drop(0, grenade, between);
        shots(2);
        EXPECT_EQ(shots(seconds), 0) << grenade;
        EXPECT_GT(shots(15), 0) << "it is over";
    }
}

TEST_F(Grenades, AreReplacedByKnivesAtCloseRange) {
    constexpr int32_t knife = 901, grenade = 801;
    server->world.battleGoal = 1000;
    begin(RoomMode::GRENADE, 0, 1);
    const Ref<Fighter> one = resident(2);
    const Terrain& terrain = server->world.battles.at(1)->terrain();
    clock.advance(8000);
    for (const auto& [least, most, weapon] : {std::tuple{100, 250, knife}, {700, 900, grenade}}) {
        Vector3 place, foe;
        // Both places are drawn again until their distance is in range and the line between them
        // is free, since he has to see his foe.
        do place = terrain.somewhere(), foe = terrain.somewhere();
        while ((place - foe).length() < least || (place - foe).length() > most || !terrain.isFree(place, foe));
        for (int step = 0; step < 20; ++step) {
            server->world.places[bid(0)] = foe;
            one->place = place;
            one->hp = 1000 - step; // who is hit looks all around
            clock.advance(200);
        }
        EXPECT_EQ(one->weapon, weapon);
    }
}

/// What an infected player spits bursts where he looks.
TEST_F(Grenades, OfTheInfectedHarmHumanResidents) {
    constexpr int32_t jet = 15, swarm = 820;
    server->world.battleGoal = 100;
    begin(RoomMode::INFECTION, 2, 1);
    const std::vector<Ref<Fighter>> all{resident(1)};
    clock.advance(4000);
    const Ref<Fighter> player = server->world.battles.at(1)->fighterOf(server->world.rooms[1].players[0]);
    player->type = 2, player->role = 3002;
    const Vector3 place{1420, 800, 0};
    // Gives the damage to the one resident, or 0 if the burst missed him. The player stands 260
    // from him along x, so a view with x of 0.7 leads to him and one with -0.7 away.
    const auto harm = [&](const Vector3& view) {
        player->hp = 1000;
        server->world.places[bid(0)] = {1160, 800, 0};
        server->world.views[bid(0)] = view;
        BattleSkill skill;
        skill.id = jet;
        fight[0]->tell(BattleSkill::servletName, skill.encode());
        const auto harmed = blast(all, swarm, place);
        return harmed.empty() ? 0 : harmed.begin()->second.first;
    };
    EXPECT_GT(harm({0.7, 0, -0.7}), 0);
    EXPECT_EQ(harm({-0.7, 0, -0.7}), 0) << "he looks away";
}

TEST_F(Grenades, DragInfectedMothers) {
    constexpr int32_t magnetic = 850, mother = 3, infected = 2;
    server->world.battleGoal = 100;
    begin(RoomMode::INFECTION, 2, 1);
    const std::vector<Ref<Fighter>> all{resident(1), resident(2)};
    clock.advance(4000);
    const Vector3 place{1420, 800, 0}, bomb{1160, 800, 0};
    all[0]->type = mother, all[1]->type = infected;
    drop(0, magnetic, bomb);
    // For 2.4 s both are held 260 from the bomb. Then the mother is let go, and the pull has
    // another 2.4 s to bring that distance below 100.
    for (int step = 0; step < 12; ++step) {
        for (const Ref<Fighter>& one : all) one->place = place, one->hp = 1000;
        clock.advance(200);
    }
    // With his own steps gone, the check below can ask for a distance of exactly 0.
    all[1]->hp = 0, all[1]->place = place; // he no longer walks about
    clock.advance(2400);
    EXPECT_LT((all[0]->place - bomb).length(), 100);
    EXPECT_EQ((all[1]->place - place).length(), 0);
    EXPECT_LT(all[0]->hp, 1000) << "the pull harms, too";
}

} // namespace
} // namespace qm::sample
