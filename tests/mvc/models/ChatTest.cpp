/*
 * Runs ChatProxy from both ends: lines the player sends are checked in the request, lines from the
 * server by what reaches the facade's watcher, which gathers them in `shown`. Listening has to be
 * started before incoming lines get through, and then scene, blacklist and the player's settings
 * still decide. Repeated lines and broadcasts are driven by moving the clock in steps of 30
 * seconds.
 */
#include "zgamenet/logicServerData/Chat.h"
#include "config/ShieldConfig.h"
#include "config/SysmsgConfig.h"
#include "constants/BattleConstants.h"
#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/models/chat/ChatProxy.h"
#include "zgamenet/logicServerData/Root.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace qm {
namespace {

using Scenes = SceneStateConstants;

struct Chats : PlayedLobby {
    Chats() {
        model<ToolProxy>()->userToolData = make<ToolConfig>();
        // With 1 private lines come through, with 0 they are dropped.
        model<ToolProxy>()->userToolData->rejectPrivateMessage = 1;
        // A ChatRe is kept as its bare text; a Chat gets its kind appended, so "hints" of kind 5
        // becomes "hints5".
        facade.watcher = [this](const Notification& notification) {
            if (Ref<ChatRe> line = notification.body.as<ChatRe>()) shown.push_back(line->ct);
            else if (Ref<Chat> own = notification.body.as<Chat>()) shown.push_back(own->ct + toText(own->tp));
        };
    }
    void hear(const std::string& from, int32_t kind, const std::string& text) {
        Ref<ChatRe> line = make<ChatRe>();
        line->fid = make<UserID>();
        line->fid->aid = from;
        line->tp = kind;
        line->ct = text;
        say(line);
    }
    /// The server's clock reads 0 now.
    void startServerClock() {
        QMGameEngine::s().serverTime = 1e-3;
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    // The broadcast starts at server time 0, so call startServerClock first: `end` then counts
    // from that moment.
    void order(int32_t id, int32_t kind, double end, int32_t times) {
        Ref<GMSysMsgCreate> order = make<GMSysMsgCreate>();
        order->id = id;
        order->tp = kind;
        order->st = 0;
        order->et = end;
        order->ts = times;
        order->ct = "news" + toText(id) + " ";
        say(order);
    }
    /// In which of the next ticks something was shown.
    std::vector<int> ticks(int count) {
        std::vector<int> heard;
        for (int tick = 1; tick <= count; ++tick) {
            shown.clear();
            clock.advance(30'000);
            if (!shown.empty()) heard.push_back(tick);
        }
        return heard;
    }
    Lines shown;
    Ref<ChatProxy> chat = model<ChatProxy>();
};

TEST_F(Chats, LinesGoOutCleanWithTheirScene) {
    ShieldConfig::s().shield2 = {"darn"};
    const std::pair<int32_t, int32_t> scenes[] = {
        {Scenes::HALL_STATE, 1}, {Scenes::TEAM_BATTLE_ROOM_STATE, 7}, {Scenes::MOBILE_ROOM_STATE, 20}};
    for (auto [scene, told] : scenes) {
        Scenes::setState(scene);
        chat->sendMessage(Value::record({{"tp", 7}, {"ct", "a darn <b>bold</b> word"}, {"tid", "bea-0"}}));
        EXPECT_EQ(requested<Chat>().p, told);
    }
    // The tag goes together with the word inside it, which leaves two spaces, and the shielded
    // word becomes three stars.
    EXPECT_EQ(requested<Chat>().ct, "a ***  word");
    EXPECT_FALSE(requested<Chat>().tid);
    QMGameEngine::s().chaPlayer->platform = 4;
    chat->sendMessage(Value::record({{"tp", 9}, {"ct", "hi"}, {"tid", "bea-0"}}));
    EXPECT_EQ(requested<Chat>().tid->aid, "bea-0");
    EXPECT_EQ(requested<Chat>().tid->pf, 4);
    asked();
    chat->sendMessage({});
    EXPECT_THAT(asked(), IsEmpty());
}

TEST_F(Chats, UnwantedLinesAreDropped) {
    Ref<UserID> foe = make<UserID>();
    foe->aid = "foe-0";
    QMGameEngine::s().chaPlayer->black = {foe};
    hear("bea-0", 7, "early");
    chat->startListen();
    chat->startListen();
    hear("bea-0", 7, "scene");
    hear("foe-0", 9, "foe");
    hear("bea-0", 9, "private");
    model<ToolProxy>()->userToolData->rejectPrivateMessage = 0;
    hear("bea-0", 9, "refused");
    hear("bea-0", 8, "world");
    StartAIContants::s().isInAI = true;
    hear("bea-0", 7, "in a battle against robots");
    StartAIContants::s().isInAI = false;
    chat->closeLIsten();
    hear("bea-0", 7, "late");
    EXPECT_THAT(shown, ElementsAre("scene", "private", "world"));
}

TEST_F(Chats, NobodyFillsTheChatWithOneLine) {
    chat->startListen();
    // The line break becomes a space and the text is cut at 64 characters: 8 of "two rows" and 56
    // dots.
    hear("bea-0", 7, "two\nrows" + std::string(1'000'000, '.'));
    EXPECT_THAT(shown, ElementsAre("two rows" + std::string(56, '.')));
}

TEST_F(Chats, ConfiguredLinesComeAgain) {
    // The numbers act as seconds between repeats, looked at every 30: hints (10) are due by the
    // first tick, rules (45) by the second, at 60. A line comes once a tick, even if several
    // repeats have passed.
    SysmsgConfig::s().msgs = {{"rules", 45}, {"hints", 10}};
    chat->startListen();
    clock.advance(30'000);
    chat->startListen();
    EXPECT_THAT(std::exchange(shown, {}), ElementsAre("hints5"));
    clock.advance(30'000);
    EXPECT_THAT(std::exchange(shown, {}), ElementsAre("rules5", "hints5"));
    QMGameEngine::s().gameState = GameStateConstants::BattleState;
    clock.advance(300'000);
    EXPECT_THAT(shown, IsEmpty());
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    chat->closeLIsten();
    // closeLIsten does not stop these lines, and those held back during the battle are not made up
    // for.
    clock.advance(30'000);
    EXPECT_THAT(shown, ElementsAre("rules5", "hints5"));
}

TEST_F(Chats, BroadcastsAreSpreadOverTheirTime) {
    chat->startListen();
    startServerClock();
    // 600 seconds by 4 is 150, five ticks: after the first showing at tick 1 it comes at 5, 10, 15
    // and, at the very end, 20.
    order(1, 1, 600'000, 4);
    order(2, 2, 600'000, 4); // of the marquee
    order(3, 1, 600'000, 4);
    sayCode<GMSysMsgCancle>(3);
    sayCode<GMSysMsgCancle>(9);
    EXPECT_THAT(ticks(30), ElementsAre(1, 5, 10, 15, 20)) << "once more as it ends";
    startServerClock();
    // With 0 times it comes at each tick until its end at 100 seconds, and once more at the tick
    // that finds it over, at 120.
    order(4, 1, 100'000, 0);
    EXPECT_THAT(ticks(9), ElementsAre(1, 2, 3, 4));
}

} // namespace
} // namespace qm
