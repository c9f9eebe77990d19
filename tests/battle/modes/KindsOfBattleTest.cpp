// Each kind of battle from its beginning to its end, with what the server says in it.
#include "battle/logic/battle/QMChallenge.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleLocalNpcController.h"
#include "battle/logic/controller/QMBattlePveBoxController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/mode/QMBattleBombMode.h"
#include "battle/logic/mode/QMBattleSurvivalMode.h"
#include "battle/logic/model/ability/characterAbility/QMBattleCharacterMoveAbility.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/player/QMBattleLocalNPCPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/util/GeometryUtil.h"
#include "config/ChallengeConfig.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "platform/scene/effects/Sprite3D.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Pve.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Asks for the character anew at each call, so that a test gets the one player 1 has at that
// moment, also after a death and a birth.
QMBattleCharacter& man() { return *SampleBattle::player(1)->character(); }
// Puts him there at once, without passing what lies between. The tests let an update or a step
// follow where the battle has to notice the new place.
void stand(const Vector3& place) { man().model->setPosition(place); }

/// Language keys of the tips since the last `forget`.
std::vector<std::string> tips(SampleBattle& battle) {
    // Reading takes nothing away: until the next `forget`, a later call gives the earlier keys
    // again, followed by the new ones.
    std::vector<std::string> keys;
    for (const auto& tip : battle.told<VanishTextTipShowData>()) keys.push_back(tip->key);
    return keys;
}

// Hands the end straight to the battle's handler, with a result for player 1 alone. The results
// must be shown exactly once since the last `forget`, so this belongs at the end of a test that
// has shown none yet.
void endByServer(SampleBattle& battle) {
    auto over = make<BattleOver>();
    over->wwin = "1";
    over->pbrs = List<Ref<PlayerBattleResult>>::of({make<PlayerBattleResult>()});
    over->pbrs.at(0)->bid = 1;
    SampleBattle::battle().handleBattleOver(over);
    EXPECT_TRUE(SampleBattle::battle().ending);
    EXPECT_EQ(battle.told<ShowResultsData>().size(), 1u);
}

} // namespace

// --- Bomb --------------------------------------------------------------------------------------------------------

TEST(BombBattle, PlaysARoundAboutTheBomb) {
    SampleBattle battle("baopo");
    battle.join(2);
    battle.playOnServer();
    // A cast to a reference throws if the mode is of another kind, so the test stops here rather
    // than going on with a wrong one.
    auto& mode = dynamic_cast<QMBattleBombMode&>(SampleBattle::mode());
    QMBattleBomb& bomb = *SampleBattle::battle().weaponController->bomb();
    ASSERT_EQ(battle.told<AddBombWidgetData>().size(), 1u);
    battle.bear(1, {-1500, -650, 0});
    battle.bear(2, {1500, 650, 0});

    const double radius = 260; // of this map's sites
    // The edge itself is outside: 259 from the middle of the site he may plant, at 260 he may not.
    for (const auto& [offset, inside] : {std::pair{radius - 1, true}, {radius, false}}) {
        stand(mode.siteA + Vector3{offset, 0, 0});
        mode.update(1);
        EXPECT_EQ(battle.told<UpdateBombWidgetData>().back()->inPlantArea, inside) << offset;
    }

    auto planted = make<C4Sync>();
    // One message object serves for all states. The bomb lies at site B in each of them, and a
    // holder of 0 means that nobody carries it.
    const auto sync = [&](int32_t state, int32_t holder) {
        planted->state = state, planted->hlbID = holder;
        planted->x = mode.siteB.x, planted->y = mode.siteB.y, planted->z = mode.siteB.z;
        bomb.handleChange(planted);
    };
    sync(QMBattleBomb::STATE_HELD, 2);
    sync(QMBattleBomb::STATE_PLANTED, 0);
    // At 199 from the planted bomb its removal is offered. The mode has to update first, as the
    // widget's data is sent from there.
    stand(mode.siteB + Vector3{199, 0, 0});
    mode.update(1);
    EXPECT_TRUE(battle.told<UpdateBombWidgetData>().back()->inRemoveArea);
    EXPECT_EQ(battle.told<UpdateBombWidgetData>().back()->bombState, QMBattleBomb::STATE_PLANTED);

    // Death ends defusing.
    sync(QMBattleBomb::STATE_REMOVING, 1);
    // Player 1 is the one who is removing the bomb now. What was told before is dropped, so that
    // the one request counted below can come only from his death.
    battle.forget();
    mode.handleLocalDeath("peer2", "305", "", 1);
    EXPECT_EQ(battle.told<C4RequestData>().size(), 1u);

    auto over = make<RoundOver>();
    over->t1wn = 2, over->t2wn = 3;
    // The local player is in team 1, so its victory and its defeat give different texts. Without a
    // winner the expected 0 is also what an empty list yields, so no text at all passes as well.
    // The second score is `t2wn` each time, whoever has won.
    for (const auto& [winner, status] : {std::pair{"1", 4}, {"2", 3}, {"", 0}}) {
        battle.forget();
        over->wwin = winner;
        mode.handleRoundOver(over);
        const auto told = battle.told<VanishTextTipShow2Data>();
        EXPECT_EQ(told.empty() ? 0 : told[0]->status, status) << "team 1, won by " << winner;
        EXPECT_EQ(battle.told<UpdateScoreBoardData>().back()->kill2, 3);
    }
    // The end of a round also takes away the bomb that was still being removed.
    EXPECT_EQ(bomb.state(), QMBattleBomb::STATE_INVALID);

    // The clock runs on by 60,000 between the end of the round and the next birth, and the time on
    // the board must still be above 80,000 after that.
    battle.clock.advance(60'000);
    battle.bear(2, {1500, 650, 0});
    mode.update(1);
    EXPECT_GT(battle.told<UpdateScoreBoardData>().back()->time, 80'000);
    // The message that ends the battle carries no score here, so the 3 in the results can only be
    // the `t2wn` of the last round.
    endByServer(battle);
    EXPECT_EQ(battle.told<ShowResultsData>()[0]->t2, 3) << "rounds, not kills";
}

TEST(BombBattle, WhoDiesPlantsNoMore) {
    SampleBattle battle("baopo");
    battle.join(2);
    battle.playOnServer();
    battle.bear(1, {-1500, -650, 0});
    QMBattleBomb& bomb = *SampleBattle::battle().weaponController->bomb();
    // This time the bomb is given to player 1, who has to hold it himself in order to plant it.
    auto given = make<C4Sync>();
    given->state = QMBattleBomb::STATE_HELD, given->hlbID = 1;
    bomb.handleChange(given);
    battle.step(30);
    stand(dynamic_cast<QMBattleBombMode&>(SampleBattle::mode()).siteA);
    // The update comes between the move and the mouse button, as it is there that the mode finds
    // out whether he is in a plant area.
    SampleBattle::mode().update(1);
    bomb.onMouseDown();
    // Without this the check after the death would prove nothing, as it would also pass if the
    // planting had never begun.
    ASSERT_TRUE(bomb.isSettingBomb());

    auto deadly = make<HitOne>();
    deadly->wID = "305";
    SampleBattle::controller().localPlayer->hitByPlayer(deadly, "peer2");
    ASSERT_LE(man().hp, 0);
    EXPECT_FALSE(bomb.isSettingBomb());
    battle.forget();
    // At 50 ms a step these are 5.5 s. A planting that ran on after his death would have time to
    // show itself in a tip.
    battle.step(110);
    EXPECT_THAT(tips(battle), IsEmpty());
}

// --- Survival ----------------------------------------------------------------------------------------------------

TEST(SurvivalBattle, SellsLivesAndSupplies) {
    SampleBattle battle("shengcun");
    battle.content.addMonsters();
    battle.playOnServer();
    QMBattleMode& mode = SampleBattle::mode();
    // Of these 5 the test finds 3 left once a life is bought, so a life costs 2.
    QMGameEngine::s().chaPlayer->realMoney = 5;
    const auto start = make<PveRoundStart>();
    start->rdNo = 4;
    mode.handlePveRoundStart(start);
    EXPECT_THAT(tips(battle), ElementsAre("shengcun_tishi6"));
    EXPECT_EQ(battle.told<UpdateSurvivalScoreData>().back()->round, 4);

    // Lives are counted by births, not by deaths. The first death here comes before any call of
    // `bear`, so three deaths pass without an offer, and the fourth, which follows the third
    // birth, brings it.
    for (int life = 0; life < 3; ++life) {
        mode.handleLocalDeath("", "monster", "monster", 0);
        EXPECT_THAT(battle.told<ShowRebornTipData>(), IsEmpty()) << life;
        battle.bear(1, {0, 0, 0});
    }
    mode.handleLocalDeath("", "monster", "monster", 0);
    EXPECT_EQ(battle.told<ShowRebornTipData>().size(), 1u);
    EXPECT_EQ(battle.told<TopTextTipShowData>().size(), 1u);
    battle.forget();
    // 32 is the space bar. It brings the offer back for as long as he is dead and has bought
    // nothing.
    mode.handleInput("32", true); // after a "no", which only the render side knows of
    EXPECT_EQ(battle.told<ShowRebornTipData>().size(), 1u);

    battle.forget();
    // The same reply is handled twice with only its `bid` changed, so the difference must come
    // from whose purchase it is. A reply for player 2 gives the local player no tip; his own gives
    // the tip and the new sum of money.
    auto bought = make<PveBuyItemRe>();
    bought->type = PveBuyItem::LIFE;
    bought->bid = 2;
    mode.handleBuyItemReply(bought);
    EXPECT_THAT(tips(battle), IsEmpty()) << "somebody else's";
    bought->bid = 1;
    mode.handleBuyItemReply(bought);
    EXPECT_THAT(tips(battle), ElementsAre("shengcun_tishi8"));
    EXPECT_EQ(battle.told<UpdateRealMoneyData>()[0]->realMoney, 3);
    battle.bear(1, {0, 0, 0});

    // Gives the pairs of supply and ability that were asked for at a place with these keys, in
    // their order. The update lets the mode notice the place and show its tip, which the first use
    // looks at afterwards.
    const auto requests = [&](const Vector3& place, std::initializer_list<const char*> keys) {
        battle.forget();
        stand(place);
        mode.update(1);
        for (const char* key : keys) mode.handleInput(key, true);
        std::vector<std::pair<int32_t, int32_t>> found;
        for (const auto& one : battle.told<PveSupplyData>()) found.emplace_back(one->spTy, one->abyTy);
        return found;
    };
    using Mode = QMBattleSurvivalMode;
    using Requests = std::vector<std::pair<int32_t, int32_t>>;
    const char* E = "69";
    EXPECT_EQ(requests(Mode::POSITION_HP_SUPPLY, {E}), (Requests{{PveSupply::SUPPLY_HP, 0}}));
    EXPECT_THAT(tips(battle), ElementsAre("shengcun_tishi2"));
    EXPECT_EQ(requests(Mode::POSITION_WEAPON_SUPPLY, {E}), (Requests{{PveSupply::SUPPLY_AMMO, 0}}));
    // The first 50 comes before E and does nothing. E opens the choice, the next 50 takes ability
    // 2 and closes it, and the last one finds nothing open: four keys, one request.
    EXPECT_EQ(requests(Mode::POSITION_LEVEL_SUPPLY, {"50", E, "50", "50"}), (Requests{{PveSupply::SUPPLY_ABILITY, 2}}));
    // 53 is none of the choices, and after it even 49, which would be the first of them, asks for
    // nothing.
    EXPECT_EQ(requests(Mode::POSITION_LEVEL_SUPPLY, {E, "53", "49"}), Requests{});
    EXPECT_EQ(requests({0, 0, 0}, {E}), Requests{});
    stand(Mode::POSITION_LEVEL_SUPPLY);
    // No update lies between the move and the key, and the last one found him elsewhere: E goes by
    // where he stands when it is pressed.
    mode.handleInput(E, true);
    // True means that the key is used up by the choice. The second 50 finds the choice closed,
    // gives false and is free for its other use.
    EXPECT_TRUE(mode.handleInput("50", true)) << "and takes no weapon";
    EXPECT_FALSE(mode.handleInput("50", true));

    // The first update sees him inside. After the second he is back at y = 0, where he was before,
    // and not at the edge that he crossed.
    stand({0, 0, 0});
    mode.update(1);
    stand({0, 751, 0});
    mode.update(1);
    EXPECT_EQ(man().model->y, 0) << "kept in the yard";
    endByServer(battle);
}

TEST(SurvivalBattle, ClosesDoorsThatAreOpenOtherwise) {
    // Counts the objects of the map whose names begin with the mode's own. Each call has a battle
    // of its own that is gone when it returns, so the two modes are compared on the same map
    // without touching each other.
    const auto shutters = [](const char* mode) {
        SampleBattle battle(mode, "dixiayanjiusuo");
        battle.content.addMonsters();
        battle.playOnServer();
        return std::ranges::count_if(SampleBattle::battle().world->map->children(),
                                     [](const auto& object) { return object->name.starts_with("shengcun"); });
    };
    EXPECT_GT(shutters("shengcun"), 0);
    EXPECT_EQ(shutters("duikang"), 0);
}

TEST(SurvivalBattle, OnlyWhoHasALifeLeftWaitsForIt) {
    SampleBattle battle("shengcun");
    battle.content.addMonsters();
    battle.playOnServer();
    // Lets a monster kill him and gives two counts: count-downs shown and lives offered for sale.
    // Each death must either show the count-down or hide it, never both and never neither.
    const auto die = [&battle] {
        battle.forget();
        QMBattle::getInstance()->playerController->localPlayer->hitByMonster(make<MonsterHitOne>(), 5);
        const size_t shown = battle.told<ShowCountDownData>().size(), hidden = battle.told<HideCountDownData>().size();
        EXPECT_EQ(shown + hidden, 1u) << "the protection's bar gives way";
        return std::pair(shown, battle.told<ShowRebornTipData>().size());
    };
    // Who has a life left sees a count-down and no offer; who has none gets the offer instead.
    constexpr std::pair<size_t, size_t> waits{1, 0}, isOffered{0, 1};
    // The first two deaths lead to the count-down, the third to the offer, as three births are all
    // he has.
    for (int born = 1; born <= 3; ++born) {
        battle.bear(1, {0, 0, 0});
        EXPECT_EQ(die(), born < 3 ? waits : isOffered) << born;
    }
    battle.bear(1, {0, 0, 0}); // with the next round
    // Being born for another round gives no new lives: the next death leads to the offer at once.
    EXPECT_EQ(die(), isOffered);
}

TEST(SurvivalBattle, WhatMonstersDropIsThereUntilTheServerTakesIt) {
    SampleBattle battle("shengcun");
    battle.content.addMonsters();
    battle.playOnServer();
    battle.bear(1, {0, 0, 0});
    QMBattlePveBoxController& boxes = *SampleBattle::battle().pveBoxController;
    // One update, and the ids of the boxes it asked the server for. He stands at the origin all
    // the while, so the x of a box is its distance from him.
    const auto asked = [&] {
        battle.forget();
        boxes.update(1);
        std::vector<int32_t> ids;
        for (const auto& one : battle.told<PvePickUpBoxData>()) ids.push_back(one->id);
        return ids;
    };
    auto drop = make<PveBoxDrop>();
    // 7 and 8 are within reach, 9 at 400 is not. The second drop with id 7 must not make a second
    // box. One message object is rewritten for all four, so the controller has to take its values
    // at once and can't rely on the object later.
    for (const auto& [id, x] : {std::pair{7, 100}, {8, 149}, {9, 400}, {7, 0}}) {
        drop->id = id, drop->type = 1, drop->x = x;
        boxes.handlePveBoxDrop(drop);
    }
    EXPECT_THAT(asked(), ElementsAre(7, 8));
    auto taken = make<PvePickUpBoxRe>();
    taken->id = 7;
    boxes.handlePvePickUpBoxRe(taken);
    // 8 is asked for again although it was asked for before: a request alone doesn't remove a box,
    // only the server's answer does.
    EXPECT_THAT(asked(), ElementsAre(8));
    // A sync is the whole list and not an addition: 8 is gone after it though nobody has taken it,
    // and only 3 is left.
    auto sync = make<PveBoxSync>();
    sync->pr = List<Ref<PveBox>>::of({make<PveBox>()});
    sync->pr.at(0)->id = 3;
    boxes.handlePveBoxSync(sync);
    EXPECT_THAT(asked(), ElementsAre(3));
}

// --- Infection ---------------------------------------------------------------------------------------------------

namespace {

// Hands over a change of type as the server sends it. With type 2 the player may choose among the
// roles offered, with type 3 he may not. All three roles are listed, but 3002 is marked as one
// that can't be taken, which the test of the keys relies on.
void infect(int32_t bid, int32_t type, int32_t role = 3001) {
    auto change = make<ChangeType>();
    change->bid = bid, change->type = type, change->id = role, change->hp = 1000;
    for (int32_t id : {3001, 3002, 3003}) {
        auto offered = make<CharacterRole>();
        offered->r = id, offered->ia = id != 3002;
        change->sks.push(offered);
    }
    SampleBattle::controller().handleChangeType(change);
}

} // namespace

TEST(InfectionBattle, TheInfectedChooseTheirRolesAndChangeSides) {
    SampleBattle battle("shenghua");
    for (int32_t id : {3001, 3002, 3003}) battle.content.addInfected(id);
    battle.join(1);
    battle.join(1);
    battle.playOnServer();
    QMBattleMode& mode = SampleBattle::mode();
    // They are born 200 apart, at x = -1300, -1100 and -900, so none of them is at the origin,
    // which the check below compares with.
    for (int32_t bid : {1, 2, 3}) battle.bear(bid, {-1500.0 + 200 * bid, -650, 0});
    battle.step();
    EXPECT_NE(man().model->position(), Vector3()) << "a map without an area of its own keeps nobody";
    mode.handleEvilRoundStart(make<EvilRoundStart>());
    // Asked three times: both are human at first, then only player 2 is infected, then both are.
    // They are partners in the first and the last case.
    const auto partners = [&] { return mode.isPartnership(SampleBattle::player(1), SampleBattle::player(2)); };
    EXPECT_TRUE(partners());

    // Presses the keys one after another and gives the ids of the roles that were chosen, so an
    // empty list means that no key was taken.
    const auto choose = [&](std::initializer_list<const char*> keys) {
        battle.forget();
        for (const char* key : keys) mode.handleInput(key, true);
        std::vector<int32_t> roles;
        for (const auto& choice : battle.told<ChooseRoleData>()) roles.push_back(choice->id);
        return roles;
    };
    infect(2, 2);
    EXPECT_FALSE(partners());
    EXPECT_THAT(choose({"49"}), IsEmpty()) << "another player's choice";
    infect(1, 2);
    EXPECT_TRUE(partners());
    EXPECT_EQ(battle.told<ChangeTypeData>().size(), 1u);
    // 48 stands for no role, 50 for 3002, which is barred, and 52 for a fourth that doesn't exist.
    // 51 takes 3003, and 49 comes too late, since one choice is all he has.
    EXPECT_THAT(choose({"48", "50", "52", "51", "49"}), ElementsAre(3003)) << "the first one that may be taken";
    infect(1, 2);
    // A new infection opens the choice again, but 160 steps are 8 s, and by then it has closed by
    // itself.
    battle.step(160);
    EXPECT_THAT(choose({"49"}), IsEmpty()) << "too late";
    infect(1, 3);
    EXPECT_THAT(choose({"49"}), IsEmpty()) << "mothers are what they are";

    battle.forget();
    // The sides in the feed follow the infection: player 3 is still human and counts as 1, while
    // the local player was infected above and counts as 2.
    mode.handleLocalDeath("peer3", "305", "baotou", 2);
    const auto feed = battle.told<AppendKillTextData>();
    ASSERT_EQ(feed.size(), 1u);
    EXPECT_EQ(feed[0]->klTeam, 1);
    EXPECT_EQ(feed[0]->ddTeam, 2);
    EXPECT_THAT(battle.told<ShowAceData>(), IsEmpty());

    auto over = make<EvilRoundOver>();
    // The board's second score is `ewn`, the 4, and not the number of the winner.
    over->wwin = 2, over->hwn = 1, over->ewn = 4;
    mode.handleEvilRoundOver(over);
    EXPECT_EQ(battle.told<VanishTextTipShow2Data>()[0]->status, 2);
    EXPECT_EQ(battle.told<UpdateScoreBoardData>().back()->kill2, 4);
    endByServer(battle);
}

TEST(VariantInfectionBattle, MothersAreMarkedAndOnlyHumansClimb) {
    SampleBattle battle("evilVariability");
    battle.content.addInfected(3001);
    battle.join(1);
    battle.playOnServer();
    for (int32_t bid : {1, 2}) battle.bear(bid, {-1500.0 + 200 * bid, -650, 0});
    // Looks the ability up by name at each call, as infection and birth change what it allows.
    const auto move = [] { return man().getAbilityByName("move").as<QMBattleCharacterMoveAbility>(); };
    EXPECT_TRUE(move()->canClimb);
    EXPECT_FALSE(move()->takeFallDamage);

    Ref<Sprite3D> sign;
    // There is no name to find a sign by, so it is known by its size of 96 by 96. Besides
    // counting, this leaves the last one found in `sign`; when none is found, `sign` keeps the
    // former one.
    const auto signs = [&] { // beside those that everybody has
        int count = 0;
        for (const auto& node : SampleBattle::battle().world->scene->descendants())
            if (const auto one = node.as<Sprite3D>(); one && one->width == 96 && one->height == 96) sign = one, ++count;
        return count;
    };
    infect(2, 3);
    EXPECT_EQ(signs(), 1);
    battle.step();
    EXPECT_EQ(sign->originY, 1);
    // Now both are mothers, yet the count stays at 1: the sign over player 2 remains, and the
    // local player gets none over himself.
    infect(1, 3);
    EXPECT_EQ(signs(), 1) << "not over oneself";
    // The killer's sign goes over the same player 2, so the mother's sign has to move up. It does
    // so with the next step.
    SampleBattle::battle().effectController->killerBoard()->show("peer2");
    battle.step();
    // `originY` counts in heights of the sprite, and 1 means no lift. At least 80 of 96 are
    // wanted, so it must be about 1.84 or more.
    EXPECT_GE((sign->originY - 1) * 96, 80) << "above the name of the comrade and the sign of the killer";
    EXPECT_FALSE(move()->canClimb);
    EXPECT_FALSE(move()->takeFallDamage);
    battle.step();
    SampleBattle::mode().handleDeath(SampleBattle::player(2)->character());
    EXPECT_EQ(signs(), 0);
    // Being born makes him human again, so he may climb once more. Fall damage stays off for both
    // kinds.
    battle.bear(1, {0, 0, 0});
    EXPECT_TRUE(move()->canClimb);
    EXPECT_FALSE(move()->takeFallDamage);
    endByServer(battle);
}

// --- Challenge ---------------------------------------------------------------------------------------------------

TEST(ChallengeBattle, RoundFollowsRoundUntilTheServerEndsIt) {
    SampleBattle battle("duikang");
    battle.content.addFighters({2501, 2502, 2504, 2505}, {1, 102, 202, 203, 305, 308, 801, 901});
    const Ref<ChallengeLevel> level = ChallengeConfig::s().challenges.getValue("1");
    battle.playChallenge(level);
    QMBattleLocalNpcController& npcs = *SampleBattle::battle().localNpcController;
    // Each turn plays one round: it is announced, counted in, filled with enemies and then
    // declared won.
    for (size_t round = 0; round < level->enemy.size(); ++round) {
        battle.forget();
        battle.step();
        EXPECT_THAT(tips(battle), ElementsAre("shengcun_tishi1"));
        // An empty weapon at the start of the count-down makes the refill visible that comes with
        // the round.
        man().currentWeapon->setBullets(0, 0);
        // Together with the first step these are 100, or 5 s. Until then the number of enemies is
        // still that of the round before, or 0 in the first.
        battle.step(99);
        EXPECT_EQ(npcs.enemyNum(), static_cast<int32_t>(round == 0 ? 0 : level->enemy[round - 1].ai.size()));
        // Two more steps bring the last number and the new enemies. They replace the former ones,
        // as the count is that of this round alone.
        battle.step(2);
        EXPECT_THAT(tips(battle), ElementsAre("shengcun_tishi1", "4", "3", "2", "1", "0"));
        ASSERT_EQ(npcs.enemyNum(), static_cast<int32_t>(level->enemy[round].ai.size()));
        EXPECT_GT(man().currentWeapon->clipBulletsNumber, 0);
        EXPECT_THAT(battle.told<ChlgEndData>(), IsEmpty());
        // Nobody is really killed. Setting the dead equal to the living is enough for the next
        // step to begin another round, or to ask for the end after the last.
        npcs.enemyDied = npcs.enemyNum();
    }
    battle.step(10);
    // The mode only tells the server that it is finished; the battle goes on until the reply that
    // follows.
    EXPECT_EQ(battle.told<ChlgEndData>().size(), 1u);

    auto end = make<ChlgEndR>();
    end->tm = 99, end->gold = 500;
    SampleBattle::mode().handleChallengeEnd(end);
    // The animation and the record come at once with the reply. The result and the end of the
    // battle are looked at only after another 5 s of the clock.
    EXPECT_EQ(battle.told<ShowEndAnimData>()[0]->resultFlag, BattleResultVo::WIN);
    EXPECT_EQ(battle.told<ShowChallengeRecordData>()[0]->newRecord, 99);
    battle.clock.advance(5000);
    EXPECT_TRUE(SampleBattle::battle().ending);
    EXPECT_EQ(battle.told<ShowChallengeResultData>()[0]->gold, 500);
}

TEST(ChallengeBattle, EveryRoundsEnemiesAttack) {
    // Goes over the config alone, before there is a battle, and so covers the enemies of all
    // levels and not just those of the level played below.
    for (const Ref<ChallengeLevel>& level : ChallengeConfig::s().challenges.getArray())
        for (const ChallengeRoundAI& round : level->enemy)
            for (const ChallengeAI& enemy : round.ai)
                EXPECT_GE(enemy.aiLevel, QMBattleLocalNPCPlayer::AI_ATTACK_CUT) << level->id << ": " << round.round;

    SampleBattle battle("duikang");
    battle.content.addFighters({2501, 2502, 2504, 2505}, {1, 102, 202, 203, 305, 308, 801, 901});
    battle.playChallenge(ChallengeConfig::s().challenges.getValue("1"));
    battle.step(110); // the count-down
    const int32_t whole = man().hp;
    int32_t lowest = whole;
    // 90 turns of 20 steps make 90 s. The lowest health is kept on the way, because a birth fills
    // it up again and a look at the end alone could miss the harm.
    for (int second = 0; second < 90; ++second) {
        battle.step(20);
        lowest = std::min(lowest, man().hp);
    }
    EXPECT_LT(lowest, whole) << "nobody came";
    // The length has to be set before he is reborn, and the protection must outlast the 40 steps,
    // or 2 s, that follow.
    SampleBattle::battle().room->mode->invincibleTime = 3;
    SampleBattle::controller().localPlayer->reborn(QMChallenge::getInstance()->localReborn);
    battle.step(40);
    EXPECT_EQ(man().hp, whole) << "they wait for him, but he is protected";
    EXPECT_EQ(SampleBattle::battle().localNpcController->enemyDied, 0) << "a player must win by himself";
}

TEST(ChallengeBattle, EnemiesShootWhomTheySee) {
    SampleBattle battle("duikang");
    battle.content.addFighters({2501, 2502, 2504, 2505}, {1, 102, 202, 203, 305, 308, 801, 901});
    battle.playChallenge(ChallengeConfig::s().challenges.getValue("1"));
    battle.step(110); // the count-down
    const int32_t whole = man().hp;
    stand({-1120, -490, 0}); // behind a wall beside the way on which they come
    // 30 s behind the wall without harm. The check on distance below is needed with it, as he
    // would also be unharmed if nobody had come.
    battle.step(30 * 20);
    EXPECT_EQ(man().hp, whole);
    const Vector3 place = man().model->position();
    EXPECT_TRUE(std::ranges::any_of(SampleBattle::battle().localNpcController->localNpcs, [&](const auto& npc) {
        return GeometryUtil::distance(npc.second->character()->model->position(), place) < 1000;
    })) << "they are near";
    stand({-1500, -490, 0});
    // Waits up to 10 s in the open but stops at the first hit, so that nothing can restore his
    // health before it is compared.
    for (int step = 0; step < 10 * 20 && man().hp == whole; ++step) battle.step();
    EXPECT_LT(man().hp, whole);
}

TEST(ChallengeBattle, GrenadesHarmTheEnemies) {
    SampleBattle battle("duikang");
    battle.content.addFighters({2501, 2502, 2504, 2505}, {1, 102, 202, 203, 305, 308, 801, 901});
    battle.playChallenge(ChallengeConfig::s().challenges.getValue("1"));
    battle.step(110);
    const auto& npcs = SampleBattle::battle().localNpcController->localNpcs;
    const auto enemy = std::ranges::find_if(npcs, [](const auto& npc) { return !npc.second->isTeammate(); });
    // Without an enemy the iterator must not be followed, so the test ends here in that case.
    ASSERT_NE(enemy, npcs.end());
    // Holding the character keeps it alive after the blow, even if the controller lets go of its
    // own.
    const Ref<QMBattleCharacter> target = enemy->second->character();
    const int32_t whole = target->hp;
    SampleBattle::blow(target->model->position());
    EXPECT_LT(target->hp, whole);
}

TEST(ChallengeBattle, IsLeftWithoutMoreRounds) {
    SampleBattle battle("duikang");
    battle.playChallenge(ChallengeConfig::s().challenges.getValue("1"));
    // One step starts the count-down of the first round, so there is something under way when he
    // dies and leaves.
    battle.step(); // the first one is counted in
    man().hp = 0;
    SampleBattle::mode().handleLocalDeath("", "305", "", 1);
    SampleBattle::battle().quit();
    battle.forget();
    // 10 s are twice the count-down. If it ran on after leaving, there would be enemies or tips by
    // now, and a birth would have raised his health.
    battle.clock.advance(10'000);
    EXPECT_EQ(SampleBattle::battle().localNpcController->enemyNum(), 0);
    EXPECT_THAT(tips(battle), IsEmpty());
    EXPECT_EQ(man().hp, 0);
}

TEST(ChallengeBattle, WhoFallsOutOfTheMapComesBack) {
    SampleBattle battle("duikang");
    battle.playChallenge(ChallengeConfig::s().challenges.getValue("1"));
    battle.step();
    const Vector3 start = man().model->position();
    // Only the height changes, so what kills him is the fall below the map and not a place beside
    // it.
    stand({start.x, start.y, -15'100});
    battle.step();
    EXPECT_LE(man().hp, 0);
    // 101 steps are just over 5 s, after which he lives again, close to the height at which he
    // began.
    battle.step(101);
    EXPECT_GT(man().hp, 0);
    EXPECT_NEAR(man().model->z, start.z, 50);
}
