/*
 * Drives the warehouse mediator from the player's side and checks its questions, toasts, requests
 * and redraws. A test raises an event on the recording screen with want(), answers the popup
 * through the driver, and plays the server's reply with done() or say(). The same house and player
 * are shared by the fixture and the mediator, so tests prepare cases by changing them directly.
 * said() and asked() empty what they return, so a bare call to either clears the ground for the
 * next check.
 */
#include "mvc/ui/warehouse/WarehouseMediator.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/store/buying/BuyPanel2.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Graphics.h"
#include "Trade.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Store.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

/// Writes down how it is told to redraw.
struct Screen : WarehouseView3 {
    void init(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
              const HashMap<Ref<CommodityVO>>&, const HashMap<Ref<PackageVO>>&, bool) override {
        log.push_back("init");
    }
    void refreshCurPage(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
                        const HashMap<Ref<CommodityVO>>&, const HashMap<Ref<PackageVO>>&, bool, bool) override {
        log.push_back("refreshCurPage");
    }
    void updateMoney() override { log.push_back("updateMoney"); }
    void renewUpdate() override { log.push_back("renewUpdate"); }
    // A null weapon stands for the repair of all of them.
    void fixUpdate(const Ref<WeaponVO>& weapon) override { log.push_back(weapon ? "fix one" : "fix all"); }
    void resetPack(int32_t package) override { log.push_back("resetPack " + toText(package)); }
    void useUpdate(const Ref<PropsVO>&) override { log.push_back("useUpdate"); }
    // Calls in the order they came. The renewal test compares the whole list, so an extra redraw
    // fails it as much as a missing one.
    std::vector<std::string> log;
};

struct DesktopWarehouse : Trade {
    DesktopWarehouse() {
        // The texts are little more than placeholders, so a question shows the numbers put into
        // it: a repair for 62 coins reads "one 62".
        LanManager::instance().setText(Value::record({{"fixAllTip", "all {0}"},
                                                      {"fix_tip", "one {0}"},
                                                      {"open_pks1", "#"},
                                                      {"last_nday", "# days"},
                                                      {"buff_has", "{0} {1}"}}));
        ui.warehouseView = screen;
        LogicMediatorManager::instance().createMediator<WarehouseMediator>(WarehouseMediator::NAME);
        // Drops the lines of the setup, so that the first said() of a test holds its own.
        told();
    }
    void want(const char* event, const Ref<CommodityVO>& item = {}, int32_t index = 0) {
        screen->dispatchEvent(make<WarehouseEvent>(event, item, true, false, index));
    }
    template <class Reply>
    void done(int32_t code = 99) {
        // Time moves on first, so the reply does not come at the same moment as the request.
        clock.advance(1);
        sayCode<Reply>(code);
    }
    // Puts two of the goods in the slot and returns the house's own entry. Tests can change its
    // type or id before use, and see remainNum fall from 2 to 1 when one is spent.
    Ref<PropsVO> props(int32_t id, int32_t slot) {
        house->grantCounted(stack(id, 2), slot, false);
        return house->props.getValue(toText(slot));
    }
    // Adds to the running buffs and replaces none; dj is the id of the goods that started it.
    void run(int32_t id) {
        player().buffs.push(make<Buff>());
        player().buffs.at(player().buffs.size() - 1)->dj = id;
    }
    Ref<Screen> screen = make<Screen>();
};

TEST_F(DesktopWarehouse, RepairsCostWholeCoinsForEachWeapon) {
    want(WarehouseEvent::FIX_ALL);
    EXPECT_THAT(said(), ElementsAre("SHOW_TIP_VIEW no_need_fix_tip1"));
    // Counted from 100, 37.5 leaves 62.5 points to mend, and at one coin a point the price is cut
    // to 62. Both weapons cost 62 + 62 = 124; cutting only the sum would give 125.
    for (int32_t slot : {0, 1}) house->grantWeapon(weapon(305), slot, false)->currDurable = 37.5;
    screen->dispatchEvent(make<GoodsEvent>(GoodsEvent::FIX_CLICK, true, false, house->weapons.getValue("0")));
    EXPECT_EQ(text("txtInfo"), "one 62");
    want(WarehouseEvent::FIX_ALL); // dropped: a question is open
    EXPECT_EQ(text("txtInfo"), "one 62");
    driver.click("btnCancel");
    want(WarehouseEvent::FIX_ALL);
    EXPECT_EQ(text("txtInfo"), "all 124");
    driver.click("btnCancel");
    // Comparisons with NaN are false, so a plain "gold < price" would let this balance through.
    player().gold = NAN;
    said();
    want(WarehouseEvent::FIX_ALL);
    EXPECT_THAT(said(), ElementsAre("SHOW_TIP_VIEW youxibi_shortage")) << "no balance is none";
    EXPECT_THAT(asked(), IsEmpty());
}

TEST_F(DesktopWarehouse, RenewalsAreChargedByTheRegularList) {
    const Ref<WeaponVO> carbine = house->grantWeapon(weapon(306), 0, false); // only to be renewed: 20 or 60 coins
    // The price of choice 1 is 60, so 59 coins must fail and 60 must do. Were the price 20 taken,
    // both rounds would send a request.
    for (int32_t gold : {59, 60}) {
        player().gold = gold;
        want(WarehouseEvent::RENE_CLICK, carbine);
        ASSERT_TRUE(ui.getCurPopup());
        // Clears what opening the popup may have asked, so that the count below is that of the
        // purchase.
        asked();
        ui.getCurPopup()->dispatchEvent(make<StoreEvent>(StoreEvent::BUY, true, false, carbine, 1));
        EXPECT_EQ(asked().size(), gold == 60 ? 1U : 0U);
        // A refusal closes the popup at once; after a request it stays until the reply.
        EXPECT_EQ(static_cast<bool>(ui.getCurPopup()), gold == 60);
    }
    done<ReneWeaponRe>();
    EXPECT_FALSE(ui.getCurPopup());
    // The log covers both rounds, so the refused one redrew nothing.
    EXPECT_THAT(screen->log, ElementsAre("updateMoney", "renewUpdate"));
}

TEST_F(DesktopWarehouse, LockedItAsksForThePasswordFirst) {
    const Ref<WeaponVO> rifle = house->grantWeapon(weapon(305), 0, false);
    // With this status the lock is in force. The click on destroy is held back, and its question
    // appears once the password is accepted, without a second click.
    house->warehouseLock->s = InvL::STATUS_OPEN;
    want(WarehouseEvent::DESTROY_CLICK, rifle);
    EXPECT_FALSE(driver.find("txtInfo")) << "no question yet";
    driver.type("txtPassword", "abcd");
    driver.click("btnFinish1");
    const auto reply = make<CInvLRe>();
    reply->f = true;
    say(reply);
    EXPECT_FALSE(driver.find("txtPassword"));
    EXPECT_TRUE(driver.find("txtInfo"));
}

TEST_F(DesktopWarehouse, OneBuffOfAKindRuns) {
    const Ref<PropsVO> boost = props(2101, 0), other = props(2201, 1);
    // A shared effect alone must not count as the same buff: the horn gets a question naming the
    // running buff first and the wanted one second.
    other->effectType = boost->effectType; // cards of other kinds have effects, too
    run(2101);
    want(WarehouseEvent::USE_CLICK, other);
    EXPECT_EQ(text("txtInfo"), "boost horn");
    driver.click("btnCancel");
    // The very same goods are already running, so this is refused with a toast and no question.
    want(WarehouseEvent::USE_CLICK, boost);
    EXPECT_THAT(said(), ElementsAre("SHOW_TIP_VIEW buff_exist"));
    player().buffs.clear();
    run(2102); // the same effect
    want(WarehouseEvent::USE_CLICK, boost);
    EXPECT_EQ(text("txtInfo"), "boost2 boost");
    want(WarehouseEvent::USE_CLICK, boost);
    EXPECT_THAT(asked(), IsEmpty()) << "the question is still open";
    driver.click("btnOk");
    EXPECT_EQ(asked().size(), 1U);
    while (player().buffs.size() < 8) run(2102);
    said();
    want(WarehouseEvent::USE_CLICK, boost);
    EXPECT_THAT(said(), ElementsAre("SHOW_TIP_VIEW buff_full"));
}

TEST_F(DesktopWarehouse, ADoubleClickOpensOneBoxOfAStack) {
    const Ref<PropsVO> boxes = props(2401, 0), others = props(2201, 1);
    boxes->type = others->type = CommodityTypeConstants::GIFT;
    // The screen must be on the stage, since the presses below go through its input and have to
    // hit a button.
    stage->add(screen);
    for (const auto& [x, goods] : {std::pair{0, boxes}, {400, others}}) {
        const auto button = make<Sprite>();
        button->graphics().fill(0xFFFFFF);
        // The buttons are 40 wide and start at 0 and 400, so presses at 20 and 420 meet their
        // middles.
        button->graphics().rect({0, 0, 40, 40});
        button->setX(x);
        button->addEventListener("click", guarded(button, [this, goods] { want(WarehouseEvent::USE_CLICK, goods); }));
        screen->add(button);
    }
    // Clicks the button of a stack and returns how many requests that made. A request is answered
    // at once, so a following 0 is not due to one still waiting.
    const auto opened = [&](const Ref<PropsVO>& stack) {
        Input& input = stage->input();
        input.move({stack == boxes ? 20.0 : 420.0, 20});
        input.press();
        input.release();
        const size_t requests = asked().size();
        if (requests > 0) done<OpenBoxRe>(); // the busy indicator goes
        return requests;
    };
    EXPECT_EQ(opened(boxes), 1U);
    EXPECT_EQ(opened(boxes), 0U);
    // The stall is longer than the pause of 600 below, yet the next press is still refused: time
    // lost in a long frame does not end the double click.
    clock.stall(3000); // what came out of the box is drawn
    stage->input().beginFrame();
    EXPECT_EQ(opened(boxes), 0U);
    EXPECT_EQ(opened(others), 1U) << "the player has gone on to them";
    driver.pause(600);
    EXPECT_EQ(opened(boxes), 1U);
}

TEST_F(DesktopWarehouse, BoxesNeedALevelAndNameCardsAName) {
    const Ref<PropsVO> box = props(2401, 0);
    // Level 19 is one short of the limit of 20, so the box is refused with a toast and nothing is
    // asked.
    box->levelLimit = 20;
    player().level = 19;
    want(WarehouseEvent::USE_CLICK, box);
    EXPECT_THAT(said(), ElementsAre("SHOW_TIP_VIEW p_l_lm"));
    const Ref<PropsVO> card = props(2201, 1);
    card->id = CommodityVO::CHANGE_NAME_CARD;
    want(WarehouseEvent::USE_CLICK, card);
    EXPECT_THAT(said(), ElementsAre("SHOW_CHANGE_NAME_VIEW PropsVO"));
    EXPECT_THAT(asked(), IsEmpty());

    // The success comes last because it renames the player and spends a card; the two failures
    // must still find "Ada" and 2 cards. The states also index the answers.
    for (int32_t state : {2, 0, 1}) {
        send(Names::CHANGE_NAME, Value::record({{"name", "Eve"}, {"slot", 1}, {"id", card->id}}));
        clock.advance(1);
        said();
        sayCode<ChNaRe>(state);
        const std::string answers[] = {"SHOW_TIP_VIEW r_n_rep", "SHOW_TIP_VIEW changeNameSuccess",
                                       "SHOW_ALERT_VIEW changeNameFail"};
        EXPECT_THAT(said(), Contains(answers[state]));
        EXPECT_EQ(player().name, state == 1 ? "Eve" : "Ada");
        EXPECT_EQ(card->remainNum, state == 1 ? 1 : 2);
    }
}

TEST_F(DesktopWarehouse, AClansNameMayHaveChangedMeanwhile) {
    const Ref<PropsVO> card = props(2201, 1);
    card->id = CommodityVO::CHANGE_TEAM_NAME_CARD;
    LanManager::instance().appendText(Value::record({{"changeTeamNameSuccess", "done"},
                                                     {"changeTeamNameFailed1", "1"},
                                                     {"changeTeamNameFailed2", "2"},
                                                     {"changeTeamNameFailed7", "7"}}));
    player().teamName = "Old";
    // A null tip means that no toast may appear; name is the clan's name expected afterwards.
    struct Case {
        int32_t state;
        const char *tip, *name;
        bool closes;
    };
    // State 6 closes the view and takes over the name from the reply, but spends no card. State 0
    // takes the requested name and spends one. Both come last, as the earlier cases expect "Old".
    for (const Case& c : {Case{-1, "1", "Old", false},
                          {1, "2", "Old", false},
                          {9, nullptr, "Old", false},
                          {6, "7", "Theirs", true},
                          {0, "done", "New", true}}) {
        send(Names::CHANGE_NAME, Value::record({{"name", "New"}, {"slot", 1}, {"id", card->id}}));
        clock.advance(1);
        said();
        Ref<ChBTNaRe> reply = make<ChBTNaRe>();
        reply->state = c.state;
        reply->name = "Theirs";
        say(reply);
        // Kept in a variable, as said() empties its lines and three checks need them.
        const Lines lines = said();
        EXPECT_EQ(std::count(lines.begin(), lines.end(), "DISPOSE_CHANGE_NAME_VIEW"), c.closes) << c.state;
        // The exact number rules out other messages: none for state 9, one for -1 and 1, two for 6
        // and 0.
        EXPECT_EQ(lines.size(), (c.tip ? 1U : 0U) + (c.closes ? 1U : 0U)) << c.state;
        if (c.tip) EXPECT_THAT(lines, Contains("SHOW_TIP_VIEW " + std::string(c.tip)));
        EXPECT_EQ(player().teamName, c.name);
        EXPECT_EQ(card->remainNum, c.state == 0 ? 1 : 2);
    }
}

TEST_F(DesktopWarehouse, OpensPackagesForATime) {
    // Package 2 is open already, so no offer appears.
    want(WarehouseEvent::KC_PACK, {}, 2);
    EXPECT_FALSE(ui.getCurPopup());
    // The duration is in minutes: 10080 / 60 / 24 = 7 days, as the question must say.
    goods(2302)->setDuration({"10080"});
    want(WarehouseEvent::KC_PACK, {}, 4);
    EXPECT_THAT(text("txtInfo"), testing::AllOf(testing::StartsWith("28rmb4"), testing::EndsWith("7 days")));
    driver.click("btnOk");
    EXPECT_EQ(asked().size(), 1U);
}

} // namespace
} // namespace qm
