#include "mvc/base/BaseMediator.h"
#include "mvc/base/BaseProxy.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/LogicMediatorManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using namespace qm;

namespace {

// Registered under the name by which storeProxy() finds it from the mediator's side.
struct Shop : BaseProxy {
    Shop() : BaseProxy("StoreProxy") {}
    template <class M>
    Ref<M> hall() {
        return hallMediator<M>();
    }
};

struct Hall : BaseMediator {
    Hall() : BaseMediator("HallMediator") {}
    void onRegister() override { ++registered; }
    Ref<Shop> shop() { return storeProxy<Shop>(); }
    int registered = 0;
};

struct StartupStep : Command {
    explicit StartupStep(std::vector<std::string>& log) : log(log) {}
    void execute(const Notification& notification) override { log.push_back(notification.name); }
    // Held by reference: the command may run only while the test's vector is alive.
    std::vector<std::string>& log;
};

} // namespace

TEST(ApplicationFacade, StartsModelsThenScreensThenLoading) {
    std::vector<std::string> log;
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    // Registered in the reverse of the expected order, so the order in the log can only come from
    // startup() itself.
    for (auto name : {"STARTUP_LOAD", "STARTUP_UI", "STARTUP_MANAGER"})
        facade.registerCommand(name, [&log] { return make<StartupStep>(log); });
    facade.startup();
    EXPECT_THAT(log, ElementsAre("STARTUP_MANAGER", "STARTUP_UI", "STARTUP_LOAD"));
}

TEST(LogicMediators, LiveOnceUntilTheyAreRemoved) {
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    LogicMediatorManager& manager = LogicMediatorManager::instance();
    // A mediator left under this name would be kept by the next call, and first would not be a new
    // one.
    manager.removeMediator("HallMediator");
    manager.createMediator<Hall>("HallMediator");
    auto first = facade.retrieveMediator("HallMediator").as<Hall>();
    // The name is taken, so the first instance stays and onRegister() doesn't run again: the count
    // remains 1.
    manager.createMediator<Hall>("HallMediator");
    EXPECT_EQ(facade.retrieveMediator("HallMediator"), first);
    EXPECT_EQ(first->registered, 1);

    manager.removeMediator("HallMediator");
    EXPECT_FALSE(facade.hasMediator("HallMediator"));
}

TEST(LogicMediators, AreMadeWhenAModelAsksForThem) {
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    auto shop = make<Shop>();
    facade.registerProxy(shop);
    // Nothing creates the mediator beforehand; the lookup does it, and a second lookup returns the
    // same one.
    auto hall = shop->hall<Hall>();
    ASSERT_TRUE(hall);
    EXPECT_EQ(shop->hall<Hall>(), hall);
    EXPECT_EQ(hall->shop(), shop);
}
