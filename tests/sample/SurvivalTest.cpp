#include "sample/battle/SurvivalBattle.h"
#include "tests/sample/RoomBattles.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/zgame/executor/io/MStatusArray.h"

#include <set>

namespace qm::sample {
namespace {

struct Survival : BattlesWithResidents {
    enum : int32_t { TOWN = 1, SITE };
    void begin(int32_t map) {
        constexpr int32_t mode = 6, calm = 6000;
        server->world.battleGoal = 20;
        RoomBattles::begin(mode, 0, 1, map);
        clock.advance(calm);
        server->world.toFighter = [this](int32_t, const Ref<ByteArray>& message) { follow(*message); };
    }
    /// No monster goes through anything, or where players can't.
    void follow(ByteArray& message) {
        message.setPosition(0);
        if (message.readInt8() != MStatusArray::PROTOCOL_MSTATUSARRAY) return;
        MStatusArray all;
        all.fromSendableSU(message);
        for (const Ref<MStatusUnit>& monster : all.monsters) {
            const Vector3 place = monster->positions.at(0);
            const auto [known, isNew] = monsters.try_emplace(monster->bid, place);
            const Vector3 before = std::exchange(known->second, place);
            EXPECT_TRUE(battle()->terrain().isFree(before, place)) << place.x << ", " << place.y;
            EXPECT_LT((battle()->terrain().nearest(place) - place).length(), 100) << place.x << ", " << place.y;
            EXPECT_TRUE(std::abs(place.x) <= 1550 && std::abs(place.y) <= 750);
        }
    }
    Ref<Battle> battle() const { return server->world.battles.at(1); }
    std::map<int32_t, Vector3> monsters; // where they are
};

TEST_F(Survival, MonstersFindTheirWayRoundWalls) {
    begin(TOWN);
    const Ref<Fighter> player = battle()->fighterOf(server->world.rooms.at(1).players[0]);
    for (const Vector3& place :
         {Vector3{-1120, 660, 0}, {-60, 350, 0}, {60, -355, 150}}) { // a corner, a house, a terrace
        server->world.places.insert_or_assign(bid(0), place);
        fight[0]->heard.clear();
        for (int step = 0; step < 100; ++step) {
            clock.advance(200);
            player->hp = 100;
        }
        EXPECT_TRUE(fight[0]->last<MonsterHit>()) << "nobody bites at " << place.x << ", " << place.y;
    }
}

/// Nor is a wave a wall: none has half as much again as the one before.
TEST_F(Survival, WavesGrowHarderAndComeFromAllSides) {
    constexpr int32_t temple = 5, waves = 20;
    begin(temple);
    const Vector3 player = battle()->placeOf(*battle()->fighterOf(server->world.rooms.at(1).players[0]));
    int32_t before = 0, near = 0, far = 0;
    for (int32_t wave = 1; wave <= waves; ++wave) {
        ASSERT_EQ(fight[0]->last<PveRoundStart>()->rdNo, wave);
        int32_t health = 0;
        const Ref<MonsterReborn> news = fight[0]->last<MonsterReborn>();
        for (const Ref<Monster>& monster : news->ms.items()) {
            health += monster->hp;
            EXPECT_LE(monster->type, 3) << "a monster of the laboratory";
            const double distance = (Vector3(monster->x, monster->y, monster->z) - player).length();
            EXPECT_GT(distance, 900);
            ++(distance < 2000 ? near : far);
            slay(0, monster->id);
        }
        if (before > 0) {
            EXPECT_GE(health, before) << wave;
            EXPECT_LT(health, 1.5 * before) << wave;
        }
        before = health;
        clock.advance(13'100);
    }
    EXPECT_GT(near, 10);
    EXPECT_GT(far, 10);
}

TEST_F(Survival, TheLaboratoryHasItsOwnMonsters) {
    constexpr int32_t laboratory = 8, waves = 14;
    begin(laboratory);
    std::set<int32_t> kinds;
    for (int32_t wave = 1; wave <= waves; ++wave) {
        const Ref<MonsterReborn> news = fight[0]->last<MonsterReborn>();
        for (const Ref<Monster>& monster : news->ms.items()) {
            kinds.insert(monster->type);
            slay(0, monster->id);
        }
        clock.advance(13'100);
    }
    EXPECT_THAT(kinds, testing::ElementsAre(4, 5, 6));
}

TEST_F(Survival, FourPlayersSpawnApartInANarrowPlace) {
    constexpr int32_t laboratory = 8;
    RoomBattles::begin(6, 0, 4, laboratory);
    const std::vector<Vector3> places = births();
    for (size_t i = 0; i < places.size(); ++i)
        for (size_t j = 0; j < i; ++j) EXPECT_GT((places[i] - places[j]).length(), 100) << i << " and " << j;
}

TEST_F(Survival, ResidentsHelpThePlayerAgainstMonsters) {
    begin(SITE);
    const Ref<Fighter> player = battle()->fighterOf(server->world.rooms.at(1).players[0]),
                       friends[] = {resident(1), resident(1)};
    for (int step = 0; step < 600; ++step) {
        clock.advance(200);
        player->hp = 100;
        for (const Ref<Fighter>& one : friends)
            EXPECT_TRUE(std::abs(one->place.x) <= 1550 && std::abs(one->place.y) <= 750);
    }
    EXPECT_GT(friends[0]->kills + friends[1]->kills, 3);
    EXPECT_GT(fight[0]->last<PveRoundStart>()->rdNo, 1) << "they hold out";
}

TEST_F(Survival, ResidentsEscapeFromCorners) {
    constexpr int32_t pace = 400; // of monsters, in ms
    begin(SITE);
    const Ref<Fighter> one = resident(1), player = battle()->fighterOf(server->world.rooms.at(1).players[0]);
    server->world.places.insert_or_assign(bid(0), Vector3{1500, -700, 0});
    int stands = 0, longest = 0;
    for (int step = 0; step < 1500; ++step) {
        const Vector3 before = one->place;
        monsters.clear();
        clock.advance(pace);
        player->hp = one->hp = 100;
        const bool isChased = std::ranges::any_of(
            monsters, [&](const auto& monster) { return (monster.second - one->place).length() < 300; });
        stands = isChased && one->place == before ? stands + 1 : 0;
        longest = std::max(longest, stands);
    }
    EXPECT_LT(longest * pace, 2500);
}

} // namespace
} // namespace qm::sample
