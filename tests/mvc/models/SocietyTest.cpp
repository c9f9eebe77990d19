// Friends, mail, chat and signing in against the sample server.
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/models/activity/ActivityProxy.h"
#include "mvc/models/chat/ChatProxy.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "sample/Catalogue.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains;

namespace qm {
namespace {

// Signs in as ada against the sample server before each test. Replies arrive while the clock is
// advanced, so a test has to advance it between a request and its check.
struct Society : Lobby {
    Society() {
        // getenv returns null when CONTENT_DIR is unset, so the variable must be set for these
        // tests.
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        connect();
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
        model<LoginProxy>()->checkPlayer("ada", "secret", 0);
        clock.advance(200);
        told();
    }
    // Asks for one kind of list and counts it. allPlayers then holds that list, so a test that
    // needs its entries must read them before listing another kind.
    int listed(int32_t kind) {
        players->getAllPlayers(kind, false, {});
        clock.advance(100);
        return players->allPlayers->pis.size();
    }
    // Looked up at each call instead of being bound once, because members are initialised before
    // the constructor's body signs in.
    PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
    Ref<PlayerProxy> players = model<PlayerProxy>();
};

TEST_F(Society, FriendsComeAndGo) {
    constexpr int32_t friends = 0, hall = 1, blacklist = 2;
    const int known = listed(friends);
    ASSERT_GT(known, 0);
    ASSERT_GT(listed(hall), 0);
    Ref<PlayerBroadcastInfo> stranger;
    // Relies on the hall's list from the last call of listed. The loop keeps the last person in it
    // who is neither a friend nor the player.
    for (const auto& entry : players->allPlayers->pis.items())
        if (!player().inFriends(entry->aid->aid) && entry->aid->aid != player().account) stranger = entry;
    ASSERT_TRUE(stranger);
    players->addFriend(stranger->aid->aid, stranger->n);
    clock.advance(100);
    EXPECT_EQ(listed(friends), known + 1);
    // Putting a friend on the blacklist also ends the friendship, so the count falls back to
    // known.
    players->addBlack(stranger->aid->aid, stranger->n);
    clock.advance(100);
    EXPECT_EQ(listed(friends), known);
    EXPECT_EQ(listed(blacklist), 1);
    players->removeBlack(stranger->aid->aid, stranger->n);
    clock.advance(100);
    EXPECT_EQ(listed(blacklist), 0);
}

TEST_F(Society, ProfilesAndRankingsShowPeople) {
    bool profiled = false;
    players->getTops(1, 8, [] {});
    clock.advance(100);
    ASSERT_GT(players->tops().size(), 5);
    ASSERT_GT(listed(0), 0);
    players->queryOtherPlayer(players->allPlayers->pis.at(0)->aid, [&](const Ref<PlayerVO>& other) {
        profiled = other->name == players->allPlayers->pis.at(0)->n && other->killCount > 0;
    });
    clock.advance(100);
    EXPECT_TRUE(profiled);
}

TEST_F(Society, MailBringsGoodsOnce) {
    List<Ref<Em>> mails;
    List<int32_t> states;
    const double gold = player().gold;
    model<MailProxy>()->getAllMail([&](const List<Ref<Em>>& all) { mails = all; });
    clock.advance(100);
    ASSERT_TRUE(mails.get(0) && mails.at(0)->hasAttach());
    // The same mail is asked twice: the first call yields 1 and the second -5, so its goods are
    // handed out once.
    for (int32_t expected : {1, -5}) {
        model<MailProxy>()->receiveAttach(mails.at(0)->id, -1, [&](const List<int32_t>& all) { states = all; });
        clock.advance(100);
        EXPECT_EQ(states.get(0), expected);
    }
    EXPECT_EQ(player().gold, gold) << "the mailbox books money when it tells of it";
    EXPECT_THAT(told(), Contains("SHOW_NEW_ITEMS"));
}

TEST_F(Society, APrivateLineIsAnswered) {
    model<ToolProxy>()->userToolData->rejectPrivateMessage = 1;
    model<ChatProxy>()->startListen();
    ASSERT_GT(listed(0), 0);
    model<ChatProxy>()->sendMessage(
        Value::record({{"tp", 9}, {"ct", "hi"}, {"tid", players->allPlayers->pis.at(0)->aid->aid}}));
    clock.advance(100);
    EXPECT_THAT(told(), Contains("GET_CHAT_MSG ChatRe"));
}

TEST_F(Society, SigningInIsKept) {
    ActivityProxy& activities = *model<ActivityProxy>();
    Ref<Atn> record;
    facade.watcher = [&](const Notification& notification) {
        if (notification.name == Names::SHOW_DAILY_DATA) record = notification.body.as<Atn>();
    };
    activities.getDailyData();
    clock.advance(100);
    ASSERT_TRUE(record);
    const int days = record->ljNum();
    EXPECT_GT(days, 0);
    const std::vector<int32_t> states = record->states();
    // find gives a place counted from 0, while dailyPat takes days counted from 1: with states 1,
    // 1, 0 the place is 2 and the day 3. With no 0 left the result would be one past the last day.
    activities.dailyPat(toInt32(std::ranges::find(states, 0) - states.begin()) + 1); // the first one missed
    clock.advance(100);
    EXPECT_EQ(record->ljNum(), days + 1);
}

} // namespace
} // namespace qm
