// From a shot to the hits that it proposes, and from confirmed hits to what they do.
#include "battle/logic/model/ability/IDamageAbility.h"
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"
#include "platform/services/Random.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {

/// 50 at the muzzle, no spread; half is lost to each thing that it passes.
struct Gun : Object, IDamageAbility {
    double damage() const override { return 50; }
    // Lost per unit of distance: 10 of the 50 are gone after 1000.
    double attenuation() const override { return 0.01; }
    double attackingDomain() const override { return 0; }
    double lossRate() const override { return 0.5; }
    // The bonuses multiply what is left at the target, so 40 becomes 80 on the head, 40 on the
    // upper body and 20 on the legs.
    double headShotBonus() const override { return 2; }
    double upBodyShotBonus() const override { return 1; }
    double lowBodyShotBonus() const override { return 0.5; }
    void addEffect(const Vector3&, const Vector3&, const Vector3&) override {}
};

// The place is measured from player 1 along +x, so `distance` is what the damage falls off by.
Ref<QMBattleWeaponHitWhatContent> met(const std::string& type, const std::string& name, const std::string& where = "",
                                      double distance = 1000) {
    auto what = make<QMBattleWeaponHitWhatContent>();
    what->type = type;
    what->name = name;
    what->hitWhere = where;
    what->hitPos = SampleBattle::player(1)->character()->model->position() + Vector3{distance, 0, 0};
    return what;
}

struct Hits : testing::Test {
    // The three who join get the ids 2 to 4 beside the local player's 1. The last forget drops
    // what the setup itself has told.
    Hits() {
        for (int32_t team : {2, 2, 2}) battle.join(team);
        battle.playOnServer();
        for (int32_t bid : {1, 2, 3, 4}) battle.bear(bid, {-1500.0 + 100 * bid, -650, 0});
        battle.forget();
    }
    /// What is proposed to the server, "id:part:damage" each.
    std::vector<std::string> propose(const HitRecords& records) {
        // Starts from an empty record, so that the result holds this shot's proposals and none of
        // an earlier call.
        battle.forget();
        Gun gun;
        SampleBattle::controller().setupHitPropose(records, gun);
        std::vector<std::string> hits;
        for (const auto& data : battle.told<BulletHitData>()) {
            // Decoding has to begin at the front and in big endian, whatever position and order
            // the array was left with.
            data->data->setPosition(0);
            data->data->setEndian(Endian::big);
            for (const Ref<HitOne>& hit : BulletHit::decode(*data->data)->hPR.items())
                hits.push_back(toText(hit->id) + ":" + hit->hiW + ":" + toText(hit->dmgHp));
        }
        return hits;
    }
    // `hp` is the health that remains, not the loss, and a `state` of 0 goes with a kill. The
    // damage is a fixed 20.
    Ref<BulletHit> confirmed(int32_t shooter, int32_t target, int32_t hp, int32_t state) {
        auto hit = make<HitOne>();
        hit->id = target, hit->hp = hp, hit->s = state;
        hit->hiT = "cha", hit->hiW = "body", hit->wID = "305";
        hit->dmgHp = 20;
        auto message = make<BulletHit>();
        message->fID = shooter;
        message->hPR = {hit};
        return message;
    }
    SampleBattle battle;
};

} // namespace

// The losses add up instead of multiplying: the shares are 1, then 0.5, then 0, so peer4 gets
// nothing. Ground named chuanqiang_01 costs half like a body, which leaves 40 * 0.5 * 0.5 = 10 for
// the leg, while the wall ends the shot.
TEST_F(Hits, AShotGoesOnUntilItHasLostEverything) {
    using testing::ElementsAre;
    using testing::IsEmpty;
    // 50 - 1000 * 0.01 = 40
    EXPECT_THAT(propose({met("cha", "peer2", "tou"), met("cha", "peer3", "shangbanshen"), met("cha", "peer4", "tou")}),
                ElementsAre("2:head:80", "3:body:20"));
    EXPECT_THAT(propose({met("ground", "chuanqiang_01"), met("cha", "peer2", "xiabanshen")}), ElementsAre("2:leg:10"));
    EXPECT_THAT(propose({met("ground", "wall"), met("cha", "peer2", "tou")}), IsEmpty());
    // At 6000 the fall-off of 60 exceeds the 50, so peer2 is not proposed. It still costs the shot
    // its half: peer3 gets 40 * 0.5 * 2 = 40.
    EXPECT_THAT(propose({met("cha", "peer2", "tou", 6000), met("cha", "peer3", "tou")}), ElementsAre("3:head:40"));
    SampleBattle::player(2)->character()->hp = 0; // the dead don't stop it
    EXPECT_THAT(propose({met("cha", "peer2", "tou"), met("cha", "peer3", "tou")}), ElementsAre("3:head:80"));
}

TEST_F(Hits, OnlyTheServersHitsChangeHealthAndScores) {
    QMBattlePlayerController& players = SampleBattle::controller();
    players.handleBulletHit(confirmed(1, 2, 80, 1));
    EXPECT_EQ(SampleBattle::player(2)->character()->hp, 80);
    EXPECT_EQ(battle.told<WeaponSightHitColorData>().size(), 1u);

    // A shooter whom the battle does not know makes the whole hit void, so the health of 10 is not
    // taken over.
    players.handleBulletHit(confirmed(9, 2, 10, 1)); // from nobody
    EXPECT_EQ(SampleBattle::player(2)->character()->hp, 80);

    // The single kill text below also shows that the first hit, which left the target alive, wrote
    // none.
    players.handleBulletHit(confirmed(1, 2, 0, 0));
    EXPECT_EQ(SampleBattle::player(1)->playerRecount()->totalKillCnt, 1);
    EXPECT_EQ(SampleBattle::player(2)->playerRecount()->totalDeadCnt, 1);
    ASSERT_EQ(battle.told<AppendKillTextData>().size(), 1u);
    EXPECT_EQ(battle.told<AppendKillTextData>()[0]->dead, "player2");

    // Now the local player is the victim, and the name of the killer is kept for him besides the
    // scores.
    players.handleBulletHit(confirmed(3, 1, 0, 0));
    EXPECT_EQ(SampleBattle::player(3)->playerRecount()->totalKillCnt, 1);
    EXPECT_EQ(SampleBattle::player(1)->playerRecount()->totalDeadCnt, 1);
    EXPECT_EQ(players.localPlayer->lastKillByName, "player3");
}
