/*
 * Drives the friend panel and the player's profile through their mediators: a test dispatches a
 * view event, plays the server's reply with say or sayCode, and checks the requests, notifications
 * and view calls that follow. Questions that need a yes or no are picked up as UIManager's current
 * popup and answered by running a button's handler. The stage, the alert's skin and its texts have
 * to be ready before such a question opens. Reading asked, told or shown empties its record, so a
 * bare call drops what came before.
 */
#include "Lobby.h"
#include "mvc/events/BuffEvent.h"
#include "mvc/events/FriendEvent.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/friend/FriendMediator.h"
#include "mvc/ui/friend/IFriendView.h"
#include "mvc/ui/info/InfoMediator.h"
#include "mvc/ui/info/InfoView2.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/UIManager.h"
#include "tests/uikit/Kit.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

/// Questions can be asked and answered.
struct SocialScreens : PlayedLobby {
    SocialScreens() {
        Kit::addSkin("button", "60x20 frames=4\n  - box *x*\n  txtLabel text *x*");
        Kit::addSkin("ui.mobile.alertView",
                     "400x200\n  - box *x*\n  txtInfo text *x*\n  btnOk button\n  btnCancel button");
        UIManager::instance().setStage(stage);
        UIManager::instance().popupContainer = make<Sprite>();
        stage->add(UIManager::instance().popupContainer);
        // The four texts begin with different words, so a check of the text also tells which
        // question was opened; {0} takes the person's name.
        LanManager::instance().appendText(Value::record({{"friendPrompt", "add {0}?"},
                                                         {"friendPrompt3", "drop {0}?"},
                                                         {"friendPrompt4", "shun {0}?"},
                                                         {"friendPrompt5", "forgive {0}?"}}));
    }
    static Ref<AlertView> question() { return UIManager::instance().getCurPopup().as<AlertView>(); }
    // Runs the button's handler directly, without a pointer event. A question must be open, as the
    // alert is used without a null check.
    static void answer(bool yes) {
        Ref<AlertView> alert = question();
        (yes ? alert->btnOk : alert->btnCancel)->clickHandler.execuse();
    }
    // Bound after PlayedLobby is constructed and before the body above runs, so the base has to
    // have set chaPlayer by then.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    Ref<Stage> stage = make<Stage>(1280, 720);
};

// --- The friend panel --------------------------------------------------------------------------------------------

/// Writes down what it is given.
struct Panel : EventDispatcher, IFriendView {
    void destroy() override {}
    void showHall() override {}
    void setHasLeagon(bool has) override { log.push_back(has ? "clan" : "no clan"); }
    void setDataFlag(int32_t flag) override { log.push_back("flag" + toText(flag)); }
    void setDataProvider(const Ref<PlayerBroadcastRe>& list) override { log.push_back(toText(list->pis.size())); }
    void setGpnr(const Ref<GPNR>& gpnr) override { log.push_back("online" + toText(gpnr->fo)); }
    int32_t tabIndex() const override { return tab; }
    std::string searchStr() const override { return "text"; }
    void receiveAddMsg(const List<Ref<PlayerBroadcastInfo>>& list) override {
        log.push_back("requests" + toText(list.size()));
    }
    void removeMsg(const Ref<UserID>& aid) override { log.push_back("done " + aid->aid); }
    void onAddedMe() override { log.push_back("glow"); }

    std::vector<std::string> log;
    int32_t tab = 0;
};

struct FriendPanel : SocialScreens {
    FriendPanel() {
        // The panel is in place before the mediator is created, because no later notification
        // hands it over.
        UIManager::instance().friendView = panel;
        LogicMediatorManager::instance().createMediator<FriendMediator>(FriendMediator::NAME);
        bea->aid = make<UserID>();
        bea->aid->aid = "bea-0";
        // If a question treated names as markup, the tag would vanish from its text and the
        // comparison with "<b>Bea?" would fail.
        bea->n = "<b>Bea";
    }
    void send(const char* event, int32_t index = 0) {
        panel->dispatchEvent(make<FriendEvent>(event, false, false, bea, index));
    }
    Lines shown() { return std::exchange(panel->log, {}); }

    Ref<Panel> panel = make<Panel>();
    Ref<PlayerBroadcastInfo> bea = make<PlayerBroadcastInfo>();
};

TEST_F(FriendPanel, EachTabAsksForItsOwnKind) {
    int32_t tab = 0;
    // Tabs and kinds are numbered differently: tab 1 asks for kind 3, tab 2 for kind 1 and tab 3
    // for kind 2.
    for (int32_t kind : {0, 3, 1, 2}) {
        send(FriendEvent::SELECT, tab);
        EXPECT_EQ(requested<GetPlayers>().tp, kind);
        send(FriendEvent::SEARCH, tab++);
        EXPECT_EQ(requested<SP>().tp, kind);
    }
    // Nine lies beyond the four tabs. Whatever it asks for is dropped unchecked, so the line just
    // shows that the event is survived.
    send(FriendEvent::SEARCH, 9);
    asked();
    say(make<PlayerBroadcastRe>());
    EXPECT_THAT(shown(), Contains("flag1"));
    EXPECT_THAT(asked(), Contains("GetPlayerNumberServlet"));
    say(make<SpRe>());
    EXPECT_THAT(shown(), Contains("flag2"));
    say(make<GPNR>());
    say(make<GMRe>());
    say(make<AdFrN>());
    EXPECT_THAT(shown(), ::testing::IsSupersetOf({"online0", "requests0", "glow"}));
}

TEST_F(FriendPanel, AsksBeforeItChangesALists) {
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {FriendEvent::REMOVE_FRIEND, "drop", "RemoveFriend"},
        {FriendEvent::ADD_BLACK, "shun", "AddBlack"},
        {FriendEvent::REMOVE_BLACK, "forgive", "RemoveBlack"}};
    for (auto [event, text, servlet] : cases) {
        for (bool yes : {false, true}) {
            send(event);
            EXPECT_EQ(question()->txtInfo->text(), std::string(text) + " <b>Bea?") << "a name is no markup";
            EXPECT_THAT(asked(), IsEmpty());
            answer(yes);
            EXPECT_EQ(asked(), yes ? Lines{servlet} : Lines{});
            EXPECT_FALSE(question());
        }
    }
}

TEST_F(FriendPanel, AddsWhomThereIsRoomFor) {
    while (player.friends.size() < PlayerVO::friendLimit - 1) player.friends.push(make<UserID>());
    // One place is left at this point, friendLimit - 1 being taken, so the request goes out. The
    // push after it fills the list, and the next attempt ends in f_max.
    send(FriendEvent::ADD_FRIEND);
    EXPECT_THAT(asked(), ElementsAre("AddFriend"));
    player.friends.push(make<UserID>());
    send(FriendEvent::ADD_FRIEND);
    // The list is still full here, yet the tip is a_f_b_fail alone, so the blacklist is checked
    // before the limit.
    player.black = {bea->aid};
    send(FriendEvent::ADD_FRIEND);
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW f_max", "SHOW_TIP_VIEW a_f_b_fail"));
    send(FriendEvent::CHAT);
    bea->st = 1;
    send(FriendEvent::CHAT);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW chatNotOnline", "SET_SILIAO_HEAD PlayerBroadcastInfo"));
}

TEST_F(FriendPanel, AFriendRequestIsAcceptedOnce) {
    send(FriendEvent::SELECT, 0);
    clock.advance(1);
    // The list starts empty, so the "1" checked further down means that bea was added to it
    // locally: no new GetPlayers request is among those asked.
    say(make<PlayerBroadcastRe>());
    asked(), shown();
    bea->isMsg = true;
    send(FriendEvent::PROMPT);
    // The request's message is removed as soon as the question opens, before an answer is given.
    EXPECT_THAT(asked(), ElementsAre("RemoveFriendAddMessage"));
    answer(true);
    EXPECT_THAT(asked(), ElementsAre("AddFriend"));
    sayCode<AddFriendRe>(0);
    EXPECT_THAT(asked(), ElementsAre("SendAddFriend", "GetPlayerNumberServlet"));
    EXPECT_THAT(shown(), ElementsAre("done bea-0", "flag1", "1"));
    EXPECT_FALSE(bea->isMsg);
    send(FriendEvent::PROMPT);
    EXPECT_FALSE(question()) << "a friend already";
    EXPECT_THAT(asked(), ElementsAre("RemoveFriendAddMessage"));
}

TEST_F(FriendPanel, ClosesItsQuestionWhenItCloses) {
    send(FriendEvent::REMOVE_FRIEND);
    // Without an open question here the last check would pass for nothing.
    ASSERT_TRUE(question());
    LogicMediatorManager::instance().removeMediator(FriendMediator::NAME); // a battle begins
    EXPECT_FALSE(question());
}

// --- The player's view -------------------------------------------------------------------------------------------

struct QuietProfile : InfoView2 {
    QuietProfile() : InfoView2(make<PlayerVO>(), "") {}
    void built() override {}
};

struct InfoPopup : SocialScreens {
    InfoPopup() {
        LogicMediatorManager::instance().createMediator<InfoMediator>(InfoMediator::NAME); // for the mobile screen
        UIManager::instance().infoView = popup;
        // This makes the mediator take up the popup, so infoView has to be set first. What the
        // opening itself announces is dropped by told.
        facade.sendNotification(Names::SHOW_INFO_VIEW);
        told();
    }
    Ref<InfoView2> popup = make<QuietProfile>();
};

TEST_F(InfoPopup, ATitleIsWornWhenTheServerAgrees) {
    player.ct = "old";
    const std::tuple<int32_t, const char*, const char*> cases[] = {{1, "SHOW_TIP_VIEW setTitleError", "old"},
                                                                   {0, "SHOW_TIP_VIEW setTitleSuc", ""}};
    for (auto [code, tip, worn] : cases) {
        popup->current_title = "";
        popup->dispatchEvent("TITLE_SET");
        EXPECT_EQ(requested<StTl>().t, "");
        // The popup's title changes while the request is under way; the one put on must be the one
        // that was sent.
        popup->current_title = "later";
        sayCode<StTlR>(code);
        EXPECT_THAT(told(), ElementsAre(tip));
        EXPECT_EQ(player.ct, worn);
    }
    popup->dispatchEvent("CLOSE");
    EXPECT_THAT(told(), ElementsAre("DIPOSE_INFO_VIEW"));
}

TEST_F(InfoPopup, EndsTheBuffThatWasClicked) {
    for (int32_t id : {1, 2, 3}) {
        player.buffs.push(make<Buff>());
        player.buffs.at(id - 1)->dj = id;
    }
    popup->dispatchEvent(make<BuffEvent>(BuffEvent::REMOVE, true, false, 1));
    // The click was on place 1, which held dj 2. After this removal place 1 holds dj 3, so a
    // mediator that kept the place would end the wrong buff.
    player.buffs.removeAt(0); // ran out meanwhile
    answer(true);
    EXPECT_FALSE(question());
    EXPECT_EQ(requested<RemoveBuff>().from, 2);
    asked();
    popup->dispatchEvent(make<BuffEvent>(BuffEvent::REMOVE, true, false, 0));
    // Now the buff in question is itself gone, so even a yes must send nothing.
    player.buffs.removeAt(0);
    answer(true);
    EXPECT_THAT(asked(), IsEmpty());
    popup->dispatchEvent(make<BuffEvent>(BuffEvent::REMOVE, true, false, 0));
    ASSERT_TRUE(question());
    LogicMediatorManager::instance().removeMediator(InfoMediator::NAME);
    EXPECT_FALSE(question()) << "it goes with the popup";
}

} // namespace
} // namespace qm
