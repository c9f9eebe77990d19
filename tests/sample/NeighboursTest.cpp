/*
 * Lets residents fight in a ladder battle on the scripted network and judges them by what a
 * player's client hears. The first test follows their hits for 600 steps of 200 milliseconds; the
 * second ends a battle by letting its players leave one after the other.
 */
#include "sample/battle/Neighbours.h"
#include "tests/sample/RoomBattles.h"

namespace qm::sample {
namespace {

TEST_F(BattlesWithResidents, TheyFightEachOtherAndHitOnlyWhomTheySee) {
    server->world.battleGoal = 1000;
    begin(0, 0, 1);
    const Ref<Battle> battle = server->world.battles.at(1);
    std::vector<Ref<Fighter>> all;
    for (const int32_t side : {1, 2, 1, 2}) all.push_back(resident(side));
    clock.advance(50);
    EXPECT_TRUE(fight[0]->last<LdBgnReB>()) << "his client makes them";
    const auto byId = [&](int32_t id) { return *std::ranges::find(all, id, &Fighter::bid); };
    int32_t hits = 0;
    std::map<int32_t, Vector3> before; // the step that they take when they shoot
    for (int step = 0; step < 600; ++step) {
        fight[0]->heard.clear();
        for (const Ref<Fighter>& one : all) before[one->bid()] = one->place;
        clock.advance(200);
        for (const Value& message : fight[0]->heard) {
            const Ref<BulletHit> shot = message.as<BulletHit>();
            // Skips other messages, and hits on the player, who isn't among the residents and
            // couldn't be found by byId.
            if (!shot || shot->hPR.at(0)->id == bid(0)) continue;
            const Ref<Fighter> shooter = byId(shot->fID), target = byId(shot->hPR.at(0)->id);
            const auto isFree = [&](const Vector3& to) { return battle->terrain().isFree(before[shooter->bid()], to); };
            // A hit doesn't tell whether the target had already moved in this step, so a free line
            // to its old or its new place is enough.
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

TEST_F(BattlesWithResidents, NoneGoOnWithoutPlayers) {
    begin(0, 0, 2);
    resident(1), resident(2);
    fight[0]->tell("QuitLadderBattle");
    EXPECT_TRUE(server->world.battles.contains(1));
    fight[1]->tell("QuitLadderBattle");
    EXPECT_TRUE(server->world.battles.empty());
}

} // namespace
} // namespace qm::sample
