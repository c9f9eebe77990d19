// Weapons that are dropped, lie on the ground and are picked up, as the server's broadcasts say.
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleBomb.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "tests/battle/SampleBattle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gmock/gmock.h>

using namespace qm;
using testing::ElementsAre;

namespace {

// The tests play the server: a request that leaves the client is read back with drops() or
// pickUps(), and the answer is handed straight to a handle...Bro method. Nothing changes on the
// ground or in a slot until that broadcast is handled.
class DroppedWeapons : public testing::Test {
protected:
    static constexpr int32_t RIFLE = 305, PISTOL = 1, KNIFE = 901;

    // The second player joins the other side, since 3 - team turns 1 into 2 and 2 into 1. The
    // closing forget comes after the steps, so that messages sent while the battle is set up do
    // not count in a test.
    explicit DroppedWeapons(const std::string& mode = "duikang", int32_t team = 1) : battle(mode) {
        battle.players.getValue("1")->team = team;
        battle.join(3 - team);
        battle.playOnServer();
        battle.bear(1, {-1010, -316, 0});
        battle.bear(2, {-600, -316, 0});
        battle.step(10); // both stand on the ground
        battle.forget();
    }
    static QMBattleWeaponController& weapons() { return *QMBattle::getInstance()->weaponController; }
    static QMBattleLocalCharacter& own() { return *SampleBattle::controller().localPlayer->localCharacter(); }
    // An empty slot gives 0, so a test can compare ids without checking for null.
    static int32_t inSlot(int32_t slot) {
        const Ref<QMBattleWeapon> weapon = own().getWeapon(slot);
        return weapon ? weapon->vo()->id : 0;
    }
    // The ids come in the order in which the controller holds them, and ElementsAre compares that
    // order too.
    static std::vector<int32_t> ground() {
        std::vector<int32_t> ids;
        for (const auto& [id, weapon] : weapons().discardedWeapons()) ids.push_back(id);
        return ids;
    }
    /// What went out to the server since the last `forget`.
    template <class Request, class Kind>
    std::vector<Ref<Request>> sent() {
        std::vector<Ref<Request>> requests;
        for (const Ref<Kind>& record : battle.template told<Kind>()) {
            // Decoding reads from the current position and moves it on. The rewind lets a test
            // call drops() or pickUps() several times on the same records and get the same
            // requests.
            record->data->setPosition(0);
            requests.push_back(Request::decode(*record->data));
        }
        return requests;
    }
    std::vector<Ref<DiscardWeapon>> drops() { return sent<DiscardWeapon, DiscardWpData>(); }
    std::vector<Ref<PickUpWeapon>> pickUps() { return sent<PickUpWeapon, PickupWpData>(); }
    // The flag decides how the drop is taken: 1 also removes the weapon named by tarId from the
    // ground, 2 leaves the bomb lying for his team, and 4 makes it a planted bomb.
    static Ref<DiscardWeaponRe> dropped(int32_t bid, int32_t id, int32_t wid, const Vector3& place, int32_t flag = 0) {
        auto message = make<DiscardWeaponRe>();
        message->bID = bid, message->id = id, message->wId = wid, message->flag = flag;
        message->x = place.x, message->y = place.y, message->z = place.z;
        return message;
    }
    static Ref<PickUpWeaponRe> pickedUp(int32_t bid, int32_t id, int32_t wid) {
        auto message = make<PickUpWeaponRe>();
        message->bID = bid, message->id = id, message->wId = wid;
        return message;
    }
    SampleBattle battle;
};

/// The local player is of the team that has the bomb.
struct DroppedBomb : DroppedWeapons {
    static constexpr int32_t BOMB = QMBattleBomb::weaponTypeId;
    // Team 2 holds the bomb in this mode, so the local player joins it and the other player
    // becomes team 1.
    DroppedBomb() : DroppedWeapons("baopo", 2) {}
};

} // namespace

TEST_F(DroppedWeapons, AnExchangedWeaponComesBackAtTheNextLife) {
    weapons().discardWp();
    ASSERT_EQ(drops().size(), 1u);
    const Ref<DiscardWeapon> request = drops()[0];
    EXPECT_EQ(request->wId, RIFLE);
    EXPECT_EQ(request->nWId, PISTOL);
    EXPECT_EQ(request->doPick, 0);
    const Vector3 place{request->x, request->y, request->z}, feet = own().model->position();
    // The landing place comes from the throw, so the distance is checked against a range and not
    // an exact value.
    const double distance = (place - feet).length();
    EXPECT_GT(distance, 100);
    EXPECT_LT(distance, 420);
    EXPECT_NEAR(place.z, feet.z, 20) << "it lies on the floor";
    EXPECT_EQ(inSlot(1), RIFLE) << "nothing happens before the broadcast";

    weapons().handleDiscardWpBro(dropped(1, 7, RIFLE, place));
    EXPECT_THAT(ground(), ElementsAre(7));
    EXPECT_EQ(inSlot(1), 0);
    EXPECT_EQ(own().currentWeapon->vo()->id, PISTOL);

    // Over there lies another one; who walks over it asks for it, since the slot is free.
    weapons().handleDiscardWpBro(dropped(2, 8, RIFLE, feet));
    // The pistol's slot is still filled, so this one must lie there without a request, although it
    // is at the same place as number 8.
    weapons().handleDiscardWpBro(dropped(2, 9, PISTOL, feet)); // no room for it
    // With number 7 gone, a request can come from 8 or 9 alone.
    weapons().deleteDiscardedWeapon(7);
    battle.forget();
    // Six steps pass on top of the weapon, yet one request is expected: it must not be repeated
    // while the answer is awaited.
    battle.step(6);
    ASSERT_EQ(pickUps().size(), 1u);
    EXPECT_EQ(pickUps()[0]->id, 8);

    const Ref<PickUpWeaponRe> reply = pickedUp(1, 8, RIFLE);
    // The clip is filled from curBlts and the reserve from clpBlts. Two different numbers make a
    // mix-up show.
    reply->curBlts = 3, reply->clpBlts = 4;
    weapons().handlePickUpBro(reply);
    EXPECT_THAT(ground(), ElementsAre(9));
    ASSERT_EQ(inSlot(1), RIFLE);
    EXPECT_EQ(own().getWeapon(1)->clipBulletsNumber, 3);
    EXPECT_EQ(own().getWeapon(1)->remainingBulletsNumber, 4);

    // A new life brings back the first loadout, so the rifle with 3 bullets is replaced by a full
    // one and not carried over.
    battle.bear(1, feet);
    ASSERT_EQ(inSlot(1), RIFLE);
    EXPECT_GT(own().getWeapon(1)->clipBulletsNumber, 3) << "the first loadout, as fresh as ever";
    battle.step(5);
}

TEST_F(DroppedWeapons, TheServersListReplacesTheWeaponsOnTheGround) {
    auto sync = make<DiscardedWeaponsSync>();
    // The lambda adds to the one message that both syncs use, which is why the list is cleared
    // between them.
    auto add = [&](int32_t id, double x) {
        auto weapon = make<DiscardedWeapon>();
        weapon->id = id, weapon->wId = RIFLE;
        weapon->x = x, weapon->y = 0, weapon->z = 0;
        sync->ds.push(weapon);
    };
    add(1, 10), add(2, 20);
    weapons().handleWpSync(sync);
    EXPECT_THAT(ground(), ElementsAre(1, 2));
    sync->ds.clear();
    // The lists are compared by id: 1 is missing and goes, 3 is new and comes, and 2 is known, so
    // its new x of 99 is ignored and it stays at 20.
    add(2, 99), add(3, 30);
    weapons().handleWpSync(sync);
    EXPECT_THAT(ground(), ElementsAre(2, 3));
    EXPECT_EQ(weapons().getWeaponById(2)->model->x, 20) << "what is known stays where it lies";
    weapons().clearDiscardedWeapons();
    EXPECT_THAT(ground(), ElementsAre());
}

TEST_F(DroppedWeapons, RemotePlayersExchangeAWeaponForOneOnTheGround) {
    weapons().handleDiscardWpBro(dropped(1, 5, KNIFE, {}));
    // With flag 1 a single broadcast does two things: it lays down number 6 and takes away number
    // 5, named in tarId.
    auto exchange = dropped(2, 6, RIFLE, {}, 1);
    exchange->tarId = 5, exchange->tarWId = PISTOL;
    weapons().handleDiscardWpBro(exchange);
    EXPECT_THAT(ground(), ElementsAre(6));
    // No player has battle id 77, so the pick-up must leave the weapon where it is.
    weapons().handlePickUpBro(pickedUp(77, 6, RIFLE));
    EXPECT_THAT(ground(), ElementsAre(6)) << "nobody took it";
}

TEST_F(DroppedWeapons, WhoDiesDropsHisGunUnlessItIsProtected) {
    // For a death the request carries doPick 2 and passes on -1 as the next weapon, where a plain
    // discardWp() sends 0 and the pistol.
    weapons().discardWp(false, -1, true);
    ASSERT_EQ(drops().size(), 1u);
    const Ref<DiscardWeapon> request = drops()[0];
    EXPECT_EQ(request->wId, RIFLE);
    EXPECT_EQ(request->nWId, -1);
    EXPECT_EQ(request->doPick, 2);
    // Without this the first request would still be in drops(), and the check for none would fail.
    battle.forget();
    own().baohuwuqi = 1;
    weapons().discardWp(false, -1, true);
    EXPECT_TRUE(drops().empty());
}

TEST_F(DroppedBomb, CanBePickedUpAfterItsHoldersDeath) {
    auto given = make<C4Sync>();
    given->hlbID = 1, given->state = QMBattleBomb::STATE_HELD;
    given->x = given->y = given->z = 0;
    // The bomb reaches slot 5 through the server's sync, with hlbID naming its holder.
    weapons().handleC4Sync(given);
    ASSERT_EQ(inSlot(5), BOMB);

    // A dying player drops the bomb, even if he keeps his own weapon.
    own().baohuwuqi = 1;
    weapons().discardWp(false, -1, true);
    ASSERT_EQ(drops().size(), 1u);
    EXPECT_EQ(drops()[0]->wId, BOMB);
    EXPECT_EQ(drops()[0]->doPick, 2);
    weapons().handleDiscardWpBro(dropped(1, 4, BOMB, own().model->position(), 2));
    EXPECT_EQ(weapons().bomb()->state(), QMBattleBomb::STATE_DISCARDED);
    EXPECT_EQ(inSlot(5), 0);

    battle.forget();
    battle.step(6);
    ASSERT_EQ(pickUps().size(), 1u) << "his team takes it up again";
    weapons().handlePickUpBro(pickedUp(1, 4, BOMB));
    EXPECT_EQ(weapons().bomb()->state(), QMBattleBomb::STATE_HELD);
    EXPECT_EQ(inSlot(5), BOMB);

    // The same broadcast plants the bomb when its flag is 4. It takes its place from the message
    // and is still listed on the ground, as number 5.
    weapons().handleDiscardWpBro(dropped(1, 5, BOMB, {10, 20, 0}, 4));
    EXPECT_EQ(weapons().bomb()->state(), QMBattleBomb::STATE_PLANTED);
    EXPECT_EQ(weapons().bomb()->x(), 10);
    EXPECT_THAT(ground(), ElementsAre(5));
    battle.forget();
    // He stands on the bomb for the same six steps that brought a request above, so the lack of
    // one comes from its state and not from distance or time.
    own().model->setPosition({10, 20, 0});
    battle.step(6);
    EXPECT_TRUE(pickUps().empty()) << "nobody takes up a planted one";
}
