/*
 * Plays the game server against the warehouse proxy: a test calls a method on house, advances the
 * clock, feeds a reply through say() or sayCode() and checks slots, packages, gold and messages.
 * load() brings the fixture's inventory into house. Weapons are shared objects, reachable by slot
 * and from a package, and a weapon's packIndex must agree with the package that holds it, 0
 * meaning none. told() and asked() hand over what has gathered since the last call, so an extra
 * call drops earlier entries. The lock tests add a mediator that turns window notifications into
 * calls on house.
 */
#include "config/PropLogVO.h"
#include "GoodsLobby.h"
#include "mvc/ui/warehouse/lock/WarehouseLockMediator.h"
#include "mvc/vo/ConfirmBody.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Buff.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;

namespace qm {
namespace {

struct Warehouse : GoodsLobby {};

// --- Loading -----------------------------------------------------------------------------------------------------

TEST_F(Warehouse, HoldsWhatTheServerTells) {
    inventory->eps.push(wearable(1, 99)); // a kind that no client knows
    load();
    EXPECT_EQ(loaded, 1);
    // Keys are slot numbers, so the empty slot 1 leaves a gap instead of moving the later weapons
    // up.
    EXPECT_THAT(house->weapons.keys(), ElementsAre("0", "2", "3", "4", "5", "6"));
    EXPECT_EQ(house->equipments.size(), 4);
    EXPECT_EQ(house->packages.size(), 5);
    EXPECT_EQ(package(1).secondaryWeapon, weaponAt(2)) << "the same object, past an empty slot";
    EXPECT_FALSE(package(1).meleeWeapon);
    EXPECT_TRUE(package(2).isOpen);
    EXPECT_TRUE(package(5).isTimeout()) << "told nothing of it";
    EXPECT_EQ(player().rid, 2501);
    EXPECT_EQ(player().wid, "305");
    EXPECT_EQ(player().head, 7001);
    EXPECT_EQ(player().face, -1);
    EXPECT_FALSE(house->hasNewItem());

    inventory->wps = {weapon(1)};
    inventory->ps = {};
    load();
    EXPECT_THAT(house->weapons.keys(), ElementsAre("0")) << "nothing of the last player is left";
    EXPECT_EQ(player().wid, "901");
}

TEST_F(Warehouse, AsksThePlayerWhenNoAnswerComes) {
    Ref<ConfirmBody> question;
    facade.watcher = [&](const Notification& n) {
        if (n.name == Names::SHOW_CONFIRM_POPUP) question = n.body.as<ConfirmBody>();
    };
    house->requestInventory([this] { ++loaded; });
    // No question after 14.9 s, but one after 15.1 s, so the limit lies between.
    clock.advance(14'900);
    EXPECT_FALSE(question);
    clock.advance(200);
    ASSERT_TRUE(question);
    // An answer that comes after the question is not taken. okCallback opens the wait again, and
    // of the two answers that follow only one counts.
    say(inventory);
    EXPECT_EQ(loaded, 0) << "the player has been asked";
    question->okCallback();
    clock.advance(1);
    say(inventory);
    say(inventory);
    EXPECT_EQ(loaded, 1);
    question = {};
    clock.advance(10'000);
    house->requestInventory([] {}); // the next login
    // 10 s and 14 s make 24 s since the repeated request, so a timer left over from it would fire
    // here.
    clock.advance(14'000);
    EXPECT_FALSE(question) << "each request has its own time";
    say(inventory);
    clock.advance(20'000);
    EXPECT_FALSE(question);
}

TEST_F(Warehouse, CountedGoodsFillStacksBeforeTheyOpenOne) {
    load();
    // The stack in slot 4 goes from 95 to 98, and nothing counts as new because no slot was
    // opened. Of the next ten, one fills it to its limit of 99 and nine open slot 7.
    house->grantCounted(stack(2201, 3), 4, true);
    EXPECT_EQ(propAt(4)->remainNum, 98);
    EXPECT_FALSE(house->hasNewItem());
    house->grantCounted(stack(2201, 10), 7, true);
    EXPECT_EQ(propAt(4)->remainNum, 99);
    EXPECT_EQ(propAt(7)->remainNum, 9);
    EXPECT_TRUE(house->hasNewItem());
    house->removeNewTag();
    EXPECT_FALSE(house->hasNewItem());
    house->grantCounted(stack(5101, 5), 7, false);
    EXPECT_EQ(house->getCommodityBySlot(13, 7)->id, 5101) << "each area has slots of its own";
    EXPECT_FALSE(house->grantCounted(stack(1234, 5), 8, false));
}

// --- Packages ----------------------------------------------------------------------------------------------------

TEST_F(Warehouse, AWeaponTakesThePlaceOfItsKind) {
    load();
    Ref<WeaponVO> former;
    house->setWeaponToPackage(weaponAt(4), 1, [&](const Ref<WeaponVO>& weapon) { former = weapon; });
    EXPECT_EQ(requested<WeaponToPk>().slot, 4);
    // 99 reports success here and in other replies below, but not in each: the one to uneuqip()
    // takes effect with 0.
    sayCode<WeaponToPkRe>(99);
    EXPECT_EQ(former, weaponAt(0));
    EXPECT_EQ(former->packIndex, 0);
    EXPECT_EQ(package(1).primaryWeapon->packIndex, 1);
    EXPECT_EQ(player().wid, "306");
    EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_TIP_VIEW zhuangbei_successcarbine",
                                    "GET_SYS_MSG zhuangbei_successcarbine"));

    house->releaseWeapon(weaponAt(4), [] {});
    clock.advance(1);
    sayCode<ReleaseWeaponRe>(2); // the server has lost it: so does the package
    EXPECT_FALSE(package(1).primaryWeapon);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW not_t_w", "GET_SYS_MSG not_t_w", "DISPOSE_LOAD_VIEW"));
}

TEST_F(Warehouse, OnlyABagHoldsMoreThanOneThrowable) {
    load();
    const auto pack = [&](int32_t slot) {
        house->setWeaponToPackage(weaponAt(slot), 1, [](const Ref<WeaponVO>&) {});
        clock.advance(1);
        sayCode<WeaponToPkRe>(99);
    };
    // Without a bag the package has room for one throwable, so weapon 6 pushes out the grenade
    // from slot 3, whose packIndex must drop to 0.
    pack(6);
    EXPECT_FALSE(package(1).grenade);
    EXPECT_EQ(weaponAt(3)->packIndex, 0);
    EXPECT_TRUE(package(1).somkeBomb);

    Ref<CommodityVO> bag = house->equipments.getValue("2");
    house->setEquip(bag, [](const Ref<CommodityVO>&) {});
    clock.advance(1);
    Ref<StEpR> worn = make<StEpR>();
    worn->sts = 99;
    worn->slot = -1;
    say(worn);
    // A bag with endDate 0 does not count, while -1 means without end; comparing the date with the
    // present time alone would reject both.
    bag->endDate = 0;
    EXPECT_FALSE(house->isBombPackageValid());
    bag->endDate = -1;
    EXPECT_TRUE(house->isBombPackageValid());
    pack(3);
    pack(5);
    EXPECT_TRUE(package(1).grenade && package(1).flashBomb && package(1).somkeBomb);

    // Without the bag the limit of one is back: the grenade stays and the other two leave the
    // package.
    house->uneuqip(bag.as<EquipmentVO>(), [] {});
    clock.advance(1);
    sayCode<UnEpR>(0);
    EXPECT_TRUE(package(1).grenade);
    EXPECT_FALSE(package(1).flashBomb || package(1).somkeBomb);
    EXPECT_EQ(weaponAt(6)->packIndex, 0);
}

TEST_F(Warehouse, AClosedPackageLetsGoOfItsWeapons) {
    load();
    package(4).isOpen = true;
    package(4).endTime = now + 1000;
    package(4).valueOf(4, weaponAt(4));
    // Both sides of the link are set by hand: the package points to the weapon, and the weapon
    // names the package.
    weaponAt(4)->packIndex = 4;
    house->checkTimeoutBag();
    EXPECT_EQ(weaponAt(4)->packIndex, 4);
    // The package ends at now + 1000, so the first check leaves it alone and the one after 2000 ms
    // frees the weapon.
    clock.advance(2000);
    house->checkTimeoutBag();
    EXPECT_EQ(weaponAt(4)->packIndex, 0);
    EXPECT_FALSE(package(4).primaryWeapon);
}

// --- Refusals ----------------------------------------------------------------------------------------------------

TEST_F(Warehouse, EveryRefusalHasItsMessage) {
    load();
    const auto none = [] { FAIL() << "called back"; };
    // Sends the codes 1 to n in turn, so the position of a key in the list is its code. A refusal
    // leaves the goods as they were, which lets the same request be made again for the next code.
    const auto check = [&](const auto& ask, const auto& answer, std::vector<std::string> keys, bool inChat) {
        for (int32_t code = 1; code <= static_cast<int32_t>(keys.size()); ++code) {
            ask();
            clock.advance(1);
            // Drops the messages of the asking, so that only those of the answer are searched.
            told();
            answer(code);
            const std::string& key = keys[static_cast<size_t>(code - 1)];
            const Lines lines = told();
            EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW " + key));
            // inChat converts to 0 or 1, so the chat line must come exactly once or not at all.
            EXPECT_EQ(std::count(lines.begin(), lines.end(), "GET_SYS_MSG " + key), inChat) << key;
        }
    };
    check([&] { house->setWeaponToPackage(weaponAt(4), 3, [&](const Ref<WeaponVO>&) { none(); }); },
          [&](int32_t code) { sayCode<WeaponToPkRe>(code); },
          {"unlaw_opr", "not_t_w", "pk_unenable", "w2p_tip", "w_bk", "w_t_o", "p_t_o"}, true);
    check([&] { house->setEquip(house->equipments.getValue("3"), [&](const Ref<CommodityVO>&) { none(); }); },
          [&](int32_t code) { sayCode<StEpR>(code); }, {"unlaw_opr", "not_t_e", "e2p_tip", "e_t_o"}, true);
    check([&] { house->openBox(propAt(0), none); }, [&](int32_t code) { sayCode<OpenBoxRe>(code); },
          {"n_gift", "wh_limit", "p_l_lm", "noKeyTip"}, false);
    check([&] { house->useDaoju(propAt(4), none); }, [&](int32_t code) { sayCode<UseDaojuRe>(code); },
          {"buff_exist", "buff_full", "no_the_props", "kc_pack_f", "kc_ws_f"}, false);
    check([&] { house->fixWeapon(weaponAt(0), none); }, [&](int32_t code) { sayCode<FixWeaponRe>(code); },
          {"unlaw_opr", "not_t_w", "no_need_fix_tip", "youxibi_shortage"}, true);
    check([&] { house->fixAll(none); }, [&](int32_t code) { sayCode<FxWpBhRe>(code); },
          {"no_need_fix_tip1", "youxibi_shortage"}, false);
    check([&] { house->destroyProp(propAt(4), none); }, [&](int32_t code) { sayCode<DestroyCdRe>(code); },
          {"unlaw_opr", "not_t_p", "no_need_cuihui_tip"}, true);
    // Codes 1 and 2 share a message, so its key stands twice to keep the later ones in position.
    check([&] { house->kcWarehouseOrPack(none, 0); }, [&](int32_t code) { sayCode<AddInvPackSlotRe>(code); },
          {"no_money", "no_money", "kc_pack_f", "kc_ws_f2", "data_er"}, true);
    // Nothing may be paid for a refused request.
    EXPECT_EQ(player().gold, 1000);
}

// --- Using -------------------------------------------------------------------------------------------------------

TEST_F(Warehouse, ABoxShowsItsContentsOneAfterTheOther) {
    load();
    Ref<PropLogVO> log;
    Lines tips;
    // The new watcher writes to locals of this test, so the former one has to be back before they
    // go.
    const auto watch = std::exchange(facade.watcher, [&](const Notification& n) {
        if (n.name == Names::ADD_PROP_LOG) log = n.body.as<PropLogVO>();
        if (n.name == Names::SHOW_BOX_TIP_VIEW) tips.push_back(n.body.toText());
    });
    // A box used like any other prop is opened, which is why an OpenBoxRe answers.
    house->useDaoju(propAt(0), [] {});
    clock.advance(1);
    Ref<OpenBoxRe> reply = make<OpenBoxRe>();
    reply->sts = 99;
    // Only 305 is granted: 4321 yields no goods, and the third weapon has no slot, as wpSl holds
    // two.
    reply->wps = {weapon(305), weapon(4321), weapon(1)};
    reply->wpSl = {8, 9}; // shorter than the goods
    reply->djs = {stack(2201, 10)};
    // Of ten horns four fill the stack in slot 4 from 95 to 99 and six go to slot 0. The box must
    // therefore be gone before its contents are placed.
    reply->djSl = {0}; // where the box has been
    reply->gb = 50;
    say(reply);
    EXPECT_THAT(tips, ElementsAre("open_boxrifle"));
    // The first tip shows at once and the others follow 300 ms apart: nothing new at 290, the
    // second by 310, the third by 610.
    clock.advance(290);
    EXPECT_EQ(tips.size(), 1u);
    clock.advance(20);
    EXPECT_EQ(tips.size(), 2u);
    clock.advance(300);
    EXPECT_THAT(tips, ElementsAre("open_boxrifle", "open_boxhornX10", "open_boxyouxibiX50"));
    ASSERT_TRUE(log);
    EXPECT_THAT(log->name, ElementsAre("box", "rifle:1", "horn:10", "youxibi:50"));
    EXPECT_EQ(player().gold, 1050);
    EXPECT_FALSE(weaponAt(10));
    EXPECT_EQ(propAt(4)->remainNum, 99);
    EXPECT_EQ(propAt(0)->remainNum, 6);
    EXPECT_FALSE(propAt(2)) << "three keys: one stack and half of the next";
    EXPECT_EQ(propAt(3)->remainNum, 1);
    facade.watcher = watch;
}

TEST_F(Warehouse, UsedThingsTakeEffect) {
    inventory->djs = {stack(2302, 1), stack(2311, 2), stack(2101, 1), stack(2102, 1)};
    load();
    const auto use = [&](int32_t slot) {
        house->useDaoju(propAt(slot), [] {});
        clock.advance(1);
        sayCode<UseDaojuRe>(99);
    };
    propAt(0)->setDuration({"-1"});
    // One piece more, so that the same prop can be used twice, first with duration -1 and then
    // with 10080.
    ++propAt(0)->remainNum;
    use(0);
    EXPECT_EQ(package(4).endTime, -1) << "for ever";
    propAt(0)->setDuration({"10080"});
    use(0);
    // 10080 minutes are 7 days, or 604,800,000 ms, counted from now and not added to the earlier
    // -1.
    EXPECT_NEAR(package(4).endTime, now + 604'800'000., 1000);
    EXPECT_FALSE(propAt(0));
    use(1);
    EXPECT_EQ(house->weaponSize, 24);
    EXPECT_EQ(house->equipmentSize, 0);
    // 2101 and 2102 give the same kind of buff, so the later replaces the earlier.
    use(2);
    use(3);
    ASSERT_EQ(player().buffs.size(), 1) << "one of a kind";
    EXPECT_EQ(player().buffs.at(0)->dj, 2102);
}

TEST_F(Warehouse, RepairsCostWholeCoins) {
    inventory->wps = {weapon(305, 96), weapon(1, 96), weapon(901)};
    load();
    house->fixAll([] {});
    clock.advance(1);
    Ref<FxWpBhRe> reply = make<FxWpBhRe>();
    // Slot 9 is empty and must be passed over.
    reply->slots = {0, 1, 9};
    say(reply);
    // Each price is cut to whole coins before it is taken: 2.6 becomes 2, twice, so 1000 goes to
    // 996. Cutting the sum of 5.2 would leave 995.
    EXPECT_EQ(player().gold, 996) << "2.6 for each";
    EXPECT_EQ(weaponAt(0)->currDurable, 100);
}

TEST_F(Warehouse, DestroyedWeaponsLeaveTheirPackage) {
    load();
    house->destroyProp(weaponAt(0), [] {});
    clock.advance(1);
    sayCode<DestroyCdRe>(99);
    EXPECT_FALSE(weaponAt(0) || package(1).primaryWeapon);

    // The reply is sent without content, so the client picks the expired goods itself: an endDate
    // in the past goes, an endDate of 0 stays.
    weaponAt(2)->endDate = now - 1;
    weaponAt(3)->endDate = 0;
    house->equipments.getValue("3")->endDate = now - 1;
    told();
    house->destroyAll([] {});
    clock.advance(1);
    say(make<DelExPsR>());
    EXPECT_FALSE(weaponAt(2) || package(1).secondaryWeapon || house->equipments.getValue("3"));
    EXPECT_TRUE(weaponAt(3));
    EXPECT_THAT(told(), ElementsAre("SHOW_LOAD_VIEW", "ADD_PROP_LOG PropLogVO", "ADD_PROP_LOG PropLogVO",
                                    "SHOW_TIP_VIEW ", "GET_SYS_MSG ", "DISPOSE_LOAD_VIEW"));
}

// --- The lock ----------------------------------------------------------------------------------------------------

struct WarehouseLock : Warehouse {
    WarehouseLock() { facade.registerMediator(make<WarehouseLockMediator>()); }
    // The states are 0 for no lock set yet, 1 for locked and 2 for a lock removed. The traffic of
    // the request is dropped, so a test sees only its own.
    void state(int32_t s) {
        house->requestWorehousePasswors();
        clock.advance(1);
        sayCode<InvL>(s);
        asked();
        told();
    }
    void verdict(bool right, int32_t failures = 0) {
        clock.advance(1);
        Ref<CInvLRe> reply = make<CInvLRe>();
        reply->f = right;
        reply->t = failures;
        say(reply);
    }
    FunctionObject buy{[this] { ++bought; }};
    int bought = 0;
};

TEST_F(WarehouseLock, GuardsSpendingByItsState) {
    // With the state unknown the purchase is dropped, not kept: the answer does not run it, and
    // the caller has to check again.
    house->checkWarehouseLock(buy);
    EXPECT_EQ(bought, 0);
    EXPECT_THAT(asked(), ElementsAre("RequestInventoryLock")) << "not known yet";
    sayCode<InvL>(0);
    house->checkWarehouseLock(buy);
    EXPECT_THAT(told(), ElementsAre("SHOW_WAREHOUSELOCK_VIEW")) << "set a lock first";
    state(2);
    house->checkWarehouseLock(buy);
    EXPECT_EQ(bought, 1);

    state(1);
    Value deferred;
    // The notification carries the purchase in its body, so that it can run once the player has
    // unlocked; execuse() below does that by hand.
    const auto watch = std::exchange(facade.watcher, [&](const Notification& n) { deferred = n.body; });
    house->checkWarehouseLock(buy);
    EXPECT_EQ(bought, 1);
    FunctionObject(deferred).execuse();
    EXPECT_EQ(bought, 2);
    facade.watcher = watch;

    facade.sendNotification(Names::UNLOCK_WAREHOUSELOCK_WORK, Value::record({{"psd", "abcd"}}));
    EXPECT_EQ(requested<CInvL>().t, 4);
    EXPECT_EQ(requested<CInvL>().p.text, "abcd");
    verdict(false);
    EXPECT_FALSE(house->unlocked);
    EXPECT_THAT(told(), Contains("SHOW_ALERT_VIEW passwordError"));
    house->unlockWarehouse("abcde");
    verdict(true);
    EXPECT_THAT(told(), ElementsAre("SHOW_LOAD_VIEW", "DISPOSE_LOAD_VIEW", "WAREHOUSELOCK_UNLOCKED"));
    house->checkWarehouseLock(buy);
    EXPECT_EQ(bought, 3);
    // A fresh answer with state 1 ends the unlocked phase, so the password is needed again.
    state(1); // the next login
    house->checkWarehouseLock(buy);
    EXPECT_EQ(bought, 3);
}

TEST_F(WarehouseLock, IsSetChangedAndRemoved) {
    state(0);
    Value typed = Value::record({{"psd", "abcd"}, {"q1", "Who?"}, {"a1", "I#"}, {"q2", "Where?"}, {"a2", "here"}});
    facade.sendNotification(Names::SET_WAREHOUSELOCK_WORK, typed);
    EXPECT_THAT(asked(), IsEmpty()) << "the sign parts the stored texts";
    typed.set("a1", "I");
    facade.sendNotification(Names::SET_WAREHOUSELOCK_WORK, typed);
    // Questions and answers travel as one text in the order q1, a1, q2, a2.
    EXPECT_EQ(requested<CInvL>().a.text, "Who?#I#Where?#here");
    verdict(true);
    EXPECT_EQ(house->warehouseLock->s, 1);
    EXPECT_EQ(house->warehouseLock->a.text, "Who?##Where?#") << "no answer stays here";

    facade.sendNotification(Names::CHANGEPASSWORD_VIEW, Value::record({{"old", "abcd"}, {"psd", "efgh"}}));
    // For a change, p carries the new password and a the old one.
    EXPECT_EQ(requested<CInvL>().p.text, "efgh");
    EXPECT_EQ(requested<CInvL>().a.text, "abcd");
    told();
    verdict(false, 3);
    EXPECT_EQ(house->warehouseLockCount->t, 3);
    EXPECT_EQ(house->warehouseLock->t, 3) << "the window reads it when it opens again";
    EXPECT_THAT(told(), ElementsAre("DISPOSE_LOAD_VIEW", "SHOW_COUNT_VIEW", "SHOW_ALERT_VIEW oldpasswordError"));
    // A change that the server accepts also leaves the warehouse unlocked.
    house->changepassword("abcd", "efgh");
    verdict(true);
    EXPECT_TRUE(house->unlocked);

    // The lock can be removed with the two answers in place of the password; they go out joined by
    // #.
    facade.sendNotification(Names::DELETEPASSWORD_VIEW, Value::record({{"psd", ""}, {"a1", "I"}, {"a2", "here"}}));
    EXPECT_EQ(requested<CInvL>().a.text, "I#here");
    verdict(true);
    EXPECT_EQ(house->warehouseLock->s, 2);
    EXPECT_FALSE(house->unlocked);
}

} // namespace
} // namespace qm
