/*
 * Checks the desktop lobby's top menu: what its buttons answer while locked, which one is marked
 * as open, and how news and glowing are shown. The `TopMenu` fixture shows the container and then
 * the menu, and keeps the view in `menu`. Tests steer it from two sides, by messages such as
 * `MENU_STATUS` and by calls on the view, and compare the messages a click sends or the state of
 * the buttons. A test that has the menu shown anew must fetch `menu` again, as the old reference
 * stays with the disposed view.
 */
#include "constants/SceneStateConstants.h"
#include "hub/PreLoader.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/ui/menu/MorvaneMenuView.h"
#include "mvc/ui/menu/VipButton.h"
#include "platform/display/skin/Symbols.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BitmapTextField.h"
#include "uikit/component/TextMaskButton.h"
#include "zgamenet/logicServerData/Mail.h"

using testing::ElementsAre, testing::IsEmpty;

namespace qm {
namespace {

struct TopMenu : DesktopLobby {
    TopMenu() {
        for (const char* name : {Names::SHOW_CONTAINER_VIEW, Names::SHOW_TOPMENU_VIEW}) send(name);
        menu = ui.menuView.as<MorvaneMenuView>();
        driver.pause(100);
        told();
    }
    /// What a click on a button is answered with.
    Lines click(const std::string& button) {
        told();
        driver.click(button);
        return told();
    }
    // The marks of warehouse, store, mission and activity, in this order; the expected lists below
    // rely on it.
    std::vector<bool> selected() const {
        std::vector<bool> all;
        for (const Ref<Button>& button : {Ref<Button>(menu->btnWarehouse), Ref<Button>(menu->btnStore),
                                          Ref<Button>(menu->btnMission), Ref<Button>(menu->btnActivity)})
            all.push_back(button->selected());
        return all;
    }
    Ref<MorvaneMenuView> menu;
};

TEST_F(TopMenu, SaysWhyItIsLocked) {
    // The code decides what the warehouse answers, and for a team it has no tip at all. The mail
    // button gives the same tip under each of the three codes.
    const struct {
        int32_t code;
        Lines warehouse, mail;
    } cases[] = {
        {MorvaneMenuView::DISABLE_TIP_ROOM, {"SHOW_TIP_VIEW cancel_ready_tip"}, {"SHOW_TIP_VIEW cancel_ready_tip"}},
        {MorvaneMenuView::DISABLE_TIP_LADDER,
         {"SHOW_TIP_VIEW cancelLadderMatchTip"},
         {"SHOW_TIP_VIEW cancel_ready_tip"}},
        {MorvaneMenuView::DISABLE_TIP_TEAM, {}, {"SHOW_TIP_VIEW cancel_ready_tip"}}};
    // True locks the menu. The codes sent afterwards merely choose the tip, so the lock has to be
    // on first.
    send(Names::MENU_STATUS, true);
    for (const auto& c : cases) {
        send(Names::MENU_DISABLE_TIP, c.code);
        EXPECT_EQ(click("btnWarehouse"), c.warehouse) << c.code;
        EXPECT_EQ(click("btnMail"), c.mail) << c.code;
    }
    send(Names::MENU_STATUS, false);
    EXPECT_THAT(click("btnSetting"), ElementsAre("SHOW_SET_VIEW"));
}

TEST_F(TopMenu, ClosesStoreAndClanToInvitedGuests) {
    // Set before the status is sent. Even with the menu unlocked, an invited guest gets the tip
    // instead of the store or the clan.
    PreLoader::s().isInvite = true;
    send(Names::MENU_STATUS, false);
    const Lines refused = {"SHOW_TIP_VIEW cancel_ready_tip"};
    EXPECT_EQ(click("btnStore"), refused);
    EXPECT_EQ(click("btnBattleGroup"), refused);
}

TEST_F(TopMenu, TheMembershipButtonShowsALevel) {
    const auto button = make<VipButton>(Symbols::instance().clip("ui.menu.vip"));
    stage->add(button);
    int clicks = 0;
    button->clickHandler = [&] { ++clicks; };
    // Level 0 hides the number, 3 and 12 show it; two digits come last so that the picture has the
    // wider text.
    for (const int32_t level : {0, 3, 12}) {
        button->setVipLevel(level);
        EXPECT_EQ(button->txtVip->visible(), level > 0);
    }
    EXPECT_EQ(button->txtVip->text(), "12");
    shot("menu-vip");
    driver.click("btn");
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(menu->btnVip) << "not in this menu";
}

TEST_F(TopMenu, MarksWhatIsOpen) {
    driver.click("btnStore");
    EXPECT_THAT(selected(), ElementsAre(false, true, false, false));
    send(Names::DISPOSE_LOAD_VIEW); // the store asks for what is left of its goods
    // The rank button isn't among the four that carry a mark, so opening it just takes the store's
    // mark away.
    driver.click("btnRank");
    EXPECT_THAT(selected(), ElementsAre(false, false, false, false));
    // Index 1 is the warehouse, the first of the four.
    menu->selectedIndex(1);
    EXPECT_THAT(selected(), ElementsAre(true, false, false, false));
    // The refresh takes its mark from the scene's state, not from the button marked last: the
    // warehouse gives way to the store.
    SceneStateConstants::setFuState(SceneStateConstants::STORE_STATE);
    send(Names::REFRESH_BTN);
    EXPECT_THAT(selected(), ElementsAre(false, true, false, false));
}

TEST_F(TopMenu, ShowsWhatIsNew) {
    const auto mail = [](bool read) {
        const auto mail = make<Em>();
        mail->isRead = read;
        return Value(mail);
    };
    // An empty entry in the list must be skipped, and a single unread mail is enough for the sign.
    const struct {
        List<Value> mails;
        bool news;
    } cases[] = {{{}, false}, {{Value(), mail(true)}, false}, {{mail(true), mail(false)}, true}};
    for (const auto& c : cases) {
        menu->refreshMail(c.mails);
        EXPECT_EQ(menu->mailAlert->visible(), c.news);
    }
    // Puts the sign out first, so that it can come back only by the server's `NewE`.
    menu->refreshMail({});
    model<LoginProxy>()->getInitData();
    say(make<NewE>());
    EXPECT_TRUE(menu->mailAlert->visible());
    // The rebuilt menu has been given no mails, yet it must show the sign; the news is therefore
    // kept outside the view.
    for (const char* name : {Names::DISPOSE_TOPMENU_VIEW, Names::SHOW_TOPMENU_VIEW}) send(name); // a battle
    menu = ui.menuView.as<MorvaneMenuView>();
    // Signs for items and missions are separate and may not disturb the one for mail.
    menu->showNewItem(true);
    menu->showNewMission(true);
    EXPECT_TRUE(menu->mailAlert->visible());
    menu->missionShine();
    menu->teamShine();
    // The glow is checked after a tick, both when it begins and when it ends, because the frames
    // draw it. Stopping the mission's glow must leave the clan's running.
    menu->tick(33);
    shot("menu-news");
    EXPECT_FALSE(menu->btnMission->filters().empty());
    menu->missionNoShine();
    menu->tick(33);
    EXPECT_TRUE(menu->btnMission->filters().empty());
    EXPECT_FALSE(menu->btnBattleGroup->filters().empty()) << "the clan's button glows on";
}

} // namespace
} // namespace qm
