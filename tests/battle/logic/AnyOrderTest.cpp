// Keys and the server's messages in any order: whatever meets, nothing fails, and the next life plays as the first.
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/Node3D.h"
#include "tests/battle/logic/BattleRoad.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hit.h"

#include <random>

using namespace qm;
using testing::IsEmpty;

namespace {

// Feeds a battle with random keys and random server messages, and checks after each step that the
// logic worker has reported no error. The constructor gives the remaining tool keys the codes
// FIRST_KEY to LAST_KEY and provides the weapons and infected characters the messages may name.
// Each step sends one key and now and then one message, whose content fits whether the chosen
// player is alive. At the end liveAnew lets go of the keys, brings the local player back and
// checks that walking and shooting work as usual. The random numbers come from one generator with
// a fixed seed.
constexpr int32_t FIRST_KEY = 100, LAST_KEY = 112, FORWARD = 87, TRIGGER = 1;

struct AnyOrder : BattleRoad, testing::WithParamInterface<int32_t> {
    AnyOrder() {
        content.addWeapon(606);
        for (const Ref<EvilVO>& evil : PropConfig::instance().evils.getArray()) infected.push_back(evil->id);
        // The ids are collected in any mode, but their content is added only where messages may
        // turn a player into one of them.
        if (hasInfected())
            for (int32_t id : infected) content.addInfected(id);
        for (const Ref<PlayerBattleVO>& entry : init.players.getArray())
            entry->packages.getValue("2")->valueOfServer(PropConfig::instance().getWeapon(606));
        ToolConfig& keys = *init.userToolData;
        // The thirteen keys below take 100 to 112 in this order: back is 100, paint is 112. A key
        // added to the list needs LAST_KEY raised too, or it is neither pressed at random nor
        // released in liveAnew.
        int32_t code = FIRST_KEY;
        for (Ref<KeyCode> ToolConfig::* key :
             {&ToolConfig::back, &ToolConfig::left, &ToolConfig::squat, &ToolConfig::slowMove, &ToolConfig::skill,
              &ToolConfig::switchPrimaryWeapon, &ToolConfig::switchMeleeWeapon, &ToolConfig::switchThrowingWeapon,
              &ToolConfig::weaponSp, &ToolConfig::reloadBullets, &ToolConfig::discardWeapon, &ToolConfig::defuseBomb,
              &ToolConfig::paint})
            keys.*key = make<KeyCode>(toText(code++), "");
    }
    static bool hasInfected() { return GetParam() == QMBattle::BATTLE_EVIL || GetParam() == QMBattle::BATTLE_BIANYI; }
    static bool isAlive(int32_t bid) { return battle().playerController->getCharaterByBid(bid)->hp > 0; }

    // Both ends are included, and from must not be above to.
    int32_t any(int32_t from, int32_t to) { return std::uniform_int_distribution<int32_t>(from, to)(dice); }
    // Picks one of the listed values. An empty list would ask for a number from 0 to -1, which the
    // distribution does not allow. A value listed twice comes up twice as often.
    template <class T>
    T any(std::initializer_list<T> all) {
        return all.begin()[any(0, static_cast<int32_t>(all.size()) - 1)];
    }

    // --- What the server may say of a player ---------------------------------------------------------------------
    Ref<ByteArray> hit(int32_t bid) {
        auto one = make<HitOne>();
        // s follows from hp: 1 above zero, otherwise 2. Two of the five values, 0 and -5, are
        // deadly.
        one->id = bid, one->hp = any({0, -5, 5, 50, 90}), one->s = one->hp > 0 ? 1 : 2;
        one->hiT = "cha", one->hiW = any({"body", "head", "leg"}), one->wID = any({"305", "901", "801", "FallDead"});
        auto message = make<BulletHit>();
        // The shooter is drawn independently of the one hit, so it may be dead or the victim
        // itself.
        message->fID = any(1, 4);
        message->hPR = List<Ref<HitOne>>::of({one});
        return message->encode();
    }
    Ref<ByteArray> change(int32_t bid, int32_t type) {
        auto message = make<ChangeType>();
        message->bid = message->fid = bid;
        message->type = type;
        // Type 1 has a fixed id; the other types draw from infected, which must not be empty then.
        message->id = type == 1 ? 2501 : infected.at(static_cast<size_t>(any(0, int(infected.size()) - 1)));
        message->hp = 1000;
        return CompressUtil::encode(Value(message)).bytes();
    }
    Ref<ByteArray> dropped(int32_t bid) {
        auto message = make<DiscardWeaponRe>();
        // Each drop gets a fresh number, 1, 2, 3 and so on, which taken relies on for its range.
        message->bID = bid, message->id = ++onGround, message->wId = any({305, 1, 606});
        message->x = message->y = 0, message->z = 100;
        return message->encode();
    }
    Ref<ByteArray> taken(int32_t bid) {
        auto message = make<PickUpWeaponRe>();
        // The range reaches one past the last drop, and nothing is crossed off when picked up. So
        // a message may name a weapon that was never dropped or is already taken.
        message->bID = bid, message->id = any(1, onGround + 1), message->wId = any({305, 1, 606});
        message->curBlts = 10, message->clpBlts = 30;
        return message->encode();
    }
    Ref<ByteArray> thrown(int32_t bid) {
        auto message = make<FireInTheHoleReB>();
        message->bid = bid, message->z = 300, message->dx = 1, message->v = 50, message->wp = 305;
        return message->encode();
    }
    Ref<ByteArray> message() {
        const int32_t bid = any(1, 4);
        // A dead player is only ever born again, so the other messages meet a player who was alive
        // when they were made.
        if (!isAlive(bid)) return reborn(bid)->encode();
        switch (any(0, 6)) {
        case 0: return dropped(bid);
        case 1: return taken(bid);
        case 2: return thrown(bid);
        case 3: return make<ChangeSide>()->encode();
        case 4: return hasInfected() ? change(bid, any(1, 3)) : make<WeaponAmmoFull>()->encode();
        // 5 and 6 both end here, which makes hits twice as likely as any other case.
        default: return hit(bid);
        }
    }

    void step() {
        auto input = make<UserCmd>();
        // Two of the eight entries are drawn from the codes 100 to 112, so a quarter of the steps
        // use one of them.
        const int32_t key = any({TRIGGER, 2, FORWARD, 32, 50, 81, any(FIRST_KEY, LAST_KEY), any(FIRST_KEY, LAST_KEY)});
        // Down in two of three cases, with no regard to what was sent before: a key may go down
        // twice, or up without having been down.
        input->keyList = make<ByteArray>(std::vector<uint8_t>{static_cast<uint8_t>(key), any(0, 2) > 0});
        auto net = make<NetCmd>();
        net->serMsgList = List<Ref<ByteArray>>::of();
        // About one step in five carries a message.
        if (any(0, 4) == 0) net->serMsgList.push(message());
        worker.step(input, net);
    }

    /// Stands, walks, shoots and stops again.
    void liveAnew() {
        // The random steps may have left any of these keys held. A held FORWARD or TRIGGER would
        // spoil the checks for idling and for the full clip.
        for (int32_t key : {TRIGGER, 2, FORWARD, 32, 50, 81}) press(static_cast<uint8_t>(key), false);
        for (int32_t key = FIRST_KEY; key <= LAST_KEY; ++key) press(static_cast<uint8_t>(key), false);
        // An infected player is first changed back to type 1, since being born again is checked
        // with an ordinary weapon and state.
        if (character().isEvil()) {
            auto net = make<NetCmd>();
            net->serMsgList = List<Ref<ByteArray>>::of({change(1, 1)});
            worker.step({}, net);
        }
        receive(reborn(1));
        run(80);
        // A failed ASSERT leaves only this method; the test itself goes on to its last check.
        ASSERT_TRUE(character().currentWeapon);
        EXPECT_EQ(character().state(), QMBattleCharacter::STATE_IDLE);
        const Vector3 place = character().model->position();
        press(FORWARD), run(20);
        EXPECT_GT((character().model->position() - place).length(), 20);
        press(FORWARD, false), run(20);
        const QMBattleWeapon& gun = *character().currentWeapon;
        // The ammunition checks need a weapon that shoots; with another one the walk was the last
        // check.
        if (!WeaponVO::isShootingWeapon(gun.vo()->id)) return;
        const int32_t full = gun.clipBulletsNumber;
        press(TRIGGER), run(10), press(TRIGGER, false), run(10);
        const int32_t left = gun.clipBulletsNumber;
        EXPECT_LT(left, full);
        // Twenty more steps without a shot show that letting go of the trigger really ended the
        // fire.
        run(20);
        EXPECT_EQ(gun.clipBulletsNumber, left);
    }

    // The fixed seed makes a failing run repeatable. Another draw added anywhere shifts what comes
    // after it.
    std::mt19937 dice{2};
    std::vector<int32_t> infected;
    int32_t onGround = 0;
};

} // namespace

TEST_P(AnyOrder, CommandsInRandomOrderCauseNoErrors) {
    // The mode must be set before the battle begins, because init is encoded there.
    init.room->mode->modeId = GetParam();
    beginOnServer();
    for (int i = 0; i < 150; ++i) {
        step();
        // Checked after each step, so that the message names the step at which the first error
        // came.
        ASSERT_THAT(worker.errors(), IsEmpty()) << "step " << i;
    }
    liveAnew();
    EXPECT_THAT(worker.errors(), IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(Modes, AnyOrder,
                         testing::Values(QMBattle::BATTLE_ADVERSARIAL, QMBattle::BATTLE_GRENADE,
                                         QMBattle::BATTLE_EVIL));
