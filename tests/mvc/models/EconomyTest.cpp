// The player's goods against the sample server, with the sample goods.
#include "config/PropConfig.h"
#include "Lobby.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/produce/ProduceProxy.h"
#include "mvc/models/store/StoreProxy.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/models/vip/VipProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "sample/Catalogue.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::Contains;

namespace qm {
namespace {

// Works the goods models against the sample server. An operation is usually followed by expect(),
// which lets the answer arrive and checks how many success callbacks ran.
struct Economy : Lobby {
    Economy() {
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        connect();
        enter();
    }
    void enter() {
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
        model<LoginProxy>()->checkPlayer("ada", "secret", 0);
        clock.advance(200);
    }
    /// Everything that a login tells of the player's goods, as text.
    std::string everything() {
        // Written as text so that the goods of two logins can be compared in one go and a failure
        // shows the differing line.
        const PlayerVO& player = *QMGameEngine::s().chaPlayer;
        std::string all = toText(player.gold) + " " + toText(player.realMoney) + " " + toText(player.medal) + " " +
                          toText(player.exp) + " " + player.wid + " " + toText(player.rid) + " " +
                          toText(house->weaponSize) + " q" + toText(player.vipAdvance());
        std::vector<std::string> items;
        for (const auto& weapon : house->weapons.getArray())
            items.push_back("w" + toText(weapon->slotIndex) + ":" + toText(weapon->id) + ":" +
                            toText(weapon->currDurable) + ":" + toText(weapon->packIndex));
        for (const auto& area : {house->props, house->materials})
            for (const auto& item : area.getArray())
                items.push_back("p" + toText(item->slotIndex) + ":" + toText(item->id) + "x" + toText(item->remainNum));
        for (const auto& item : house->equipments.getArray())
            items.push_back("e" + toText(item->slotIndex) + ":" + toText(item->id));
        // The order in which the maps list their items may differ after a new login; sorted, equal
        // goods give equal text.
        std::sort(items.begin(), items.end());
        for (const std::string& item : items) all += "\n" + item;
        return all;
    }
    // The first item with this id, or an empty Ref when the area has none.
    template <class T>
    Ref<T> find(const HashMap<Ref<T>>& area, int32_t id) {
        for (const Ref<T>& item : area.getArray())
            if (item->id == id) return item;
        return {};
    }
    Ref<CommodityVO> goods(int32_t id, int32_t option = 0) {
        Ref<CommodityVO> entry = PropConfig::instance().getCommodity(id);
        entry->priceIndex = option;
        return entry;
    }
    Function<void()> done() {
        return [this] { ++successes; };
    }
    // Gives the server 100 ms to answer, then takes the count and resets it, so that the next step
    // starts from 0. A callback that comes later would be charged to that next step.
    void expect(int count, const char* what) {
        clock.advance(100);
        EXPECT_EQ(std::exchange(successes, 0), count) << what;
    }
    Ref<WarehouseProxy> house = model<WarehouseProxy>();
    int successes = 0;
};

TEST_F(Economy, WhatWasBoughtIsStillThereAfterReconnecting) {
    ASSERT_GE(house->weapons.size(), 5);
    StoreProxy& shop = *model<StoreProxy>();
    Ref<CommodityVO> bought;
    shop.buyCommodity(goods(202, 1), true, [&](const Ref<CommodityVO>& item) { bought = item; });
    clock.advance(100);
    // Renewing and equipping below need the weapon itself, so the test stops here without it.
    ASSERT_TRUE(bought);
    shop.buyCommodity(goods(2421, 0), true, [this](const Ref<CommodityVO>&) { ++successes; });
    expect(1, "buy a key");
    shop.reneWeapon(bought.as<WeaponVO>(), done());
    expect(1, "renew");
    house->setWeaponToPackage(bought.as<WeaponVO>(), 1, [this](const Ref<WeaponVO>&) { ++successes; });
    expect(1, "equip");
    house->useDaoju(find(house->props, 2401), done());
    expect(1, "open a box");
    house->fixAll(done());
    expect(1, "repair");
    house->useDaoju(find(house->props, 2311), done());
    expect(1, "more room");
    model<ProduceProxy>()->make(1, 3000, [this](const Ref<MakingProduceData>&) { ++successes; });
    expect(1, "craft");
    // A little more than an hour, so that the piece begun above is ready.
    clock.advance(3'700'000);
    // A reply with r 99 counts as collected; another one leaves the count at 0 and the step fails.
    model<ProduceProxy>()->getProduce(0, goods(319),
                                      [this](int32_t, GetProduceRe& reply) { successes += reply.r == 99; });
    expect(1, "collect");

    TaskProxy& missions = *model<TaskProxy>();
    // Fetched first so that `tasks` holds mission 1001 when its reward is claimed.
    missions.getExchanged([](int32_t) {});
    clock.advance(100);
    missions.getReward(missions.tasks.getValue("1001"), [this](GetRewardRe&) { ++successes; });
    expect(1, "claim a mission");
    model<VipProxy>()->vipOpen(1, done());
    expect(1, "membership");
    model<VipProxy>()->getVipGift(done());
    expect(1, "its gift");

    // Taken before the links are cut. The new login tells the goods afresh from the server, so a
    // change the server didn't keep would make the two texts differ.
    const std::string left = everything();
    const std::string self = ZNetManager::instance().selfBroadcastID();
    // The client may be linked to several relays; where it has no link, linkOf gives an empty Ref
    // and the relay is passed over.
    for (auto& [port, relay] : server->world.relays)
        if (Ref<RelayLink> link = relay->linkOf(self)) link->drop();
    // Lets the loss be noticed before connecting anew.
    clock.advance(100);
    connect();
    enter();
    EXPECT_EQ(everything(), left);
}

TEST_F(Economy, TheFirstBagForGrenadesIsPutOn) {
    std::vector<int32_t> worn;
    for (int i = 0; i < 2; ++i) {
        model<StoreProxy>()->buyCommodity(
            goods(6003), true, [&](const Ref<CommodityVO>& bag) { worn.push_back(bag.as<EquipmentVO>()->equipState); });
        clock.advance(100);
    }
    // The first bag arrives equipped (1); the second, of the same kind, doesn't take its place
    // (0).
    EXPECT_EQ(worn, (std::vector<int32_t>{1, 0}));
}

TEST_F(Economy, TheLockKeepsThePasswordToItself) {
    const Value lock = Value::record({{"psd", "abcd"}, {"q1", "Who?"}, {"a1", "I"}, {"q2", "Where?"}, {"a2", "here"}});
    house->setWorehousePassword(lock, done());
    expect(1, "set");
    house->unlockWarehouse("wrong");
    clock.advance(100);
    EXPECT_FALSE(house->unlocked);
    house->unlockWarehouse("abcd");
    clock.advance(100);
    EXPECT_TRUE(house->unlocked);
    house->requestWorehousePasswors();
    clock.advance(100);
    // Questions and answers alternate, split by #. The places of "I" and "here" are blank: the
    // answers are not sent back.
    EXPECT_EQ(house->warehouseLock->a.text, "Who?##Where?#");
    // Each try is answered before the next is sent. Six wrong ones leave the count at 5, and after
    // that even the right password can't remove the lock, so s stays 1.
    for (int i = 0; i < 6; ++i) house->changepassword("wrong", "efgh"), clock.advance(100);
    EXPECT_EQ(house->warehouseLockCount->t, 5);
    house->deletepassword("abcd", "", "");
    clock.advance(100);
    EXPECT_EQ(house->warehouseLock->s, 1) << "too many attempts";
}

} // namespace
} // namespace qm
