/*
 * Drives the channel screens of the desktop lobby through the staged window, with the tests
 * playing the server. A test sends the name of a screen or clicks its way there, hands over the
 * reply with say() and then reads the views, the scene state or the requests gathered by asked().
 * The channel lists come from one shared reply, halls(), whose player counts are picked to fall on
 * both sides of the steps between fullness states. The ladder page is fed from the configuration
 * and the player's own points instead.
 */
#include "config/LadderConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/ChannelEvent.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/ui/channel/ChannelListView.h"
#include "mvc/ui/channel/MorvaneChannelItem.h"
#include "mvc/ui/channel/MorvaneChannelView.h"
#include "mvc/ui/channel/MorvaneLadderChannelView.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Progress.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"

using testing::ElementsAre, testing::IsEmpty, testing::IsSupersetOf;

namespace qm {
namespace {

struct ChannelScreens : DesktopLobby {
    // The login result has to stand before a test opens a channel screen, so it is put into the
    // model here, empty.
    ChannelScreens() { model<LoginProxy>()->loginResult = make<LoginRe>(); }
    /// Channels as the server tells them, six when asked for.
    static Ref<RefreshRe> halls() {
        // Five channels are told, so a page with room for six has one row left without data. 72
        // and 73 lie on both sides of the step from empty to normal, 168 and 169 on both sides of
        // the step from normal to crowded, and 239 counts as full.
        auto reply = make<RefreshRe>();
        for (int32_t players : {72, 73, 168, 169, 239}) {
            auto channel = make<ChannelInfo>();
            channel->pN = players;
            reply->his.push(channel);
        }
        return reply;
    }
};

TEST_F(ChannelScreens, LeadFromTheModesIntoTheChannelsAndBack) {
    send(Names::SHOW_CHANNEL_SELECT);
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::CHANNEL_SELECT_STATE);
    // The pauses let the freshly opened view settle before the driver looks for a button in it.
    driver.pause(100);
    driver.click("btnRace");
    EXPECT_TRUE(ui.raceView);
    EXPECT_FALSE(ui.channelSelectView);
    // The race view is already up before its data arrives; the reply comes in between to show that
    // the way back still works afterwards.
    say(make<CmpDts>());
    driver.click("btnReturn");
    EXPECT_FALSE(ui.raceView);
    driver.pause(100);
    driver.click("btnEvil");
    EXPECT_THAT(asked(), testing::Contains("HallRefresh"));
    say(halls());
    // The mode selection is looked at after the reply: by then the channels have taken its place
    // and the scene has moved on to CHANNEL_STATE.
    EXPECT_FALSE(ui.channelSelectView);
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::CHANNEL_STATE);
    EXPECT_EQ(text("evilView.item0.txtName"), "evilnumber_1");

    driver.click("btnReturn");
    EXPECT_TRUE(ui.channelSelectView);
    EXPECT_FALSE(ui.channelView);
}

/// Else a quick click chooses among what isn't there yet.
TEST_F(ChannelScreens, AreBusyUntilTheirListHasCome) {
    // SHOW_CHANNEL_ALL carries no kind, so the kind is set in the model first.
    model<ChannelProxy>()->channelType = ChannelProxy::CHANNEL_FREE;
    send(Names::SHOW_CHANNEL_ALL);
    EXPECT_TRUE(ui.channelView);
    EXPECT_TRUE(ui.loadView);
    EXPECT_FALSE(ui.ladderLeftView);
    say(halls());
    EXPECT_FALSE(ui.loadView);
}

TEST_F(ChannelScreens, TellHowFullChannelsAre) {
    send(Names::SHOW_CONTAINER_VIEW);
    send(Names::SHOW_CHANNEL_FREE);
    say(halls());
    driver.pause(100);
    // One row per list item, in the order of the counts in halls(): 72 gives empty, 73 and 168
    // normal, 169 crowd, 239 full. The last has no channel behind it and must show no text.
    const struct {
        const char *name, *state, *bar;
    } rows[] = {{"fresherChannel", "channel_empty", "barBlue"}, {"freenumber_1", "channel_normal", "barGreen"},
                {"freenumber_2", "channel_normal", "barGreen"}, {"freenumber_3", "channel_crowd", "barAmber"},
                {"freenumber_4", "channel_full", "barRed"},     {"freenumber_5", "", ""}};
    const auto view = ui.channelView.as<MorvaneChannelView>()->freeView;
    for (size_t i = 0; i < std::size(rows); ++i) {
        const auto row = view->list->items[i].as<MorvaneChannelItem>();
        EXPECT_EQ(row->txtName->text(), rows[i].name);
        EXPECT_EQ(row->txtState->text(), rows[i].state) << rows[i].name;
        // Exactly one bar may show, the one whose name the row expects. The empty name of the
        // sixth row matches none, so there all four must be hidden.
        for (const auto& bar : {row->barBlue, row->barGreen, row->barAmber, row->barRed})
            EXPECT_EQ(bar->visible(), bar->name == rows[i].bar) << rows[i].name;
    }
    shot("channels-free");
}

/// The way to the enter button leads over other rows.
TEST_F(ChannelScreens, EnterTheChosenChannel) {
    send(Names::SHOW_CONTAINER_VIEW);
    std::vector<int32_t> joined;
    // Opens a kind of channel, clicks the places in order and closes the view again. The listener
    // is added on every call because it belongs to the view that has just been opened.
    const auto click = [&](const char* kind, std::vector<const char*> places) {
        send(kind);
        say(halls());
        driver.pause(100);
        ui.channelView.as<EventDispatcher>()->addEventListener(
            ChannelEvent::JOIN_CHANNEL,
            Function<void(ChannelEvent&)>([&](ChannelEvent& event) { joined.push_back(event.channelIndex); }));
        for (const char* place : places) driver.click(place);
        send(Names::DISPOSE_CHANNEL_VIEW);
    };
    click(Names::SHOW_CHANNEL_FREE, {"freeView.item3", "freeView.btnEnter"});
    // Nothing is chosen here, and the enter button still has to join channel 1. With item3 chosen,
    // the free page joins 2 and the evil page 4, so the index depends on the kind and not on the
    // row alone.
    click(Names::SHOW_CHANNEL_EVIL, {"evilView.btnEnter"});
    click(Names::SHOW_CHANNEL_EVIL, {"evilView.item3", "evilView.btnEnter"});
    EXPECT_THAT(joined, ElementsAre(2, 1, 4));
}

TEST_F(ChannelScreens, ShowTheRewardsOfThePlayersLadderLevel) {
    // Neighbouring entries bound one level: level 2 runs from 1000 to 1200, level 6 from 2000 to
    // 2300. Seven bounds make six levels.
    constexpr int32_t floors[] = {0, 1000, 1200, 1400, 1700, 2000, 2300};
    for (int32_t id = 1; id <= 6; ++id) {
        auto level = make<LadderVO>();
        level->id = id;
        level->floatPoint = floors[id - 1];
        level->upPoint = floors[id];
        // Rewards start at the level's floor and lie 50 apart, so level 2 has them at 1000, 1050,
        // 1100 and 1150.
        for (int32_t step = 0; step < 4; ++step) {
            LadderRewardVO reward;
            reward.floorPoint = level->floatPoint + 50 * step;
            level->rewards.push_back(reward);
        }
        LadderConfig::s().levels.push(toText(id), level);
    }
    send(Names::SHOW_CONTAINER_VIEW);
    send(Names::SHOW_CHANNEL_LADDER);
    driver.pause(100);
    const auto page = ui.channelView.as<MorvaneChannelView>()->ladderView;
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const auto info = make<GlCInfRe>();
    const struct {
        int32_t points, rank, floor;
        double share;
        const char* last; // of the rewards
    } cases[] = {{1100, 500, 1000, 0.5, "1150score_unLock"}, {2150, 500, 2000, 0.5, ""}, {2600, 50, 2000, 1, ""}};
    // 1100 points are half of the way from 1000 to 1200, and the reward at 1150 is still locked.
    // 2150 are half of 2000 to 2300 and just reach the last reward, at 2150. 2600 lie above the
    // highest level, so the floor stays 2000 and the bar stops at 1.
    for (const auto& c : cases) {
        player.ladderPoint = c.points;
        player.ladderTop = c.rank;
        page->showDynamicInfo(info);
        EXPECT_EQ(page->txtMinScore->text(), toText(c.floor)) << c.points;
        EXPECT_DOUBLE_EQ(page->scoreBar->percent(), c.share) << c.points;
        const auto last = page->lvList->items.back().as<MorvaneLadderAwardItem>();
        EXPECT_EQ(last->lock->visible() ? last->txtInfo->text() : "", c.last) << c.points;
        if (c.points == 1100) shot("channels-ladder");
    }
    send(Names::SHOW_CHANNEL_FREE);
    say(halls());
    driver.pause(100);
    // Drops the requests made so far, so that the exact match below sees just what the click on
    // the ladder tab asks for.
    asked();
    driver.click("channelTab.item1");
    EXPECT_THAT(asked(), ElementsAre("EnterLadderGameZone"));
}

} // namespace
} // namespace qm
