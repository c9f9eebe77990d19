/*
 * Tests the player lists of PlayerProxy: friends, blacklist, hall and clan, along with searching,
 * friend requests and changes to the lists. A reply is built and handed in, then two kinds of
 * state are compared: the player's own friends and black lists, and the list on show, allPlayers
 * or searchPlayers. Account ids are single letters joined to one string, so a comparison covers
 * members and order together. The scene matters too, since in battle a list reply is ignored while
 * a search still works.
 */
#include "constants/SceneStateConstants.h"
#include "Lobby.h"
#include "mvc/models/player/PlayerProxy.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace qm {
namespace {

using Scenes = SceneStateConstants;
constexpr int32_t FRIENDS = 0, HALL = 1, BLACKLIST = 2, CLAN = 3;

Ref<UserID> account(const std::string& aid) {
    Ref<UserID> id = make<UserID>();
    id->aid = aid;
    return id;
}
Ref<PlayerBroadcastInfo> entry(const std::string& aid, int32_t points = 0, int32_t experience = 0) {
    Ref<PlayerBroadcastInfo> entry = make<PlayerBroadcastInfo>();
    entry->aid = account(aid);
    entry->iv = points;
    entry->l = experience;
    return entry;
}

struct Friends : PlayedLobby {
    using Entries = List<Ref<PlayerBroadcastInfo>>;
    // Plays request and answer for one list. Requests are cleared at the end, follow-ups included,
    // but notices stay for the caller to check.
    void list(int32_t kind, const Entries& entries) {
        players->getAllPlayers(kind, false, {});
        clock.advance(1);
        Ref<PlayerBroadcastRe> reply = make<PlayerBroadcastRe>();
        reply->tp = kind;
        reply->pis = entries;
        say(reply);
        asked();
    }
    template <class E>
    static std::string names(const List<E>& list) {
        std::string names;
        for (const E& item : list.items()) {
            // An element with pf is an account id itself; otherwise it is an entry whose aid holds
            // the account. The choice is made at compile time, as the other branch wouldn't
            // compile for the type.
            if constexpr (requires { item->pf; }) names += item->aid;
            else names += item->aid->aid;
        }
        return names;
    }
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    Ref<PlayerProxy> players = model<PlayerProxy>();
};

// --- Lists -------------------------------------------------------------------------------------------------------

TEST_F(Friends, OwnListsFollowTheServer) {
    player.friends = {account("x")};
    // The empty entry is passed over, and the "x" from before is gone. a has 1 point, b and c have
    // 5 each, and c's 7 experience beats b's 1, hence "cba"; player.friends keeps the server's
    // order.
    list(FRIENDS, {entry("a", 1, 9), {}, entry("b", 5, 1), entry("c", 5, 7)});
    EXPECT_EQ(names(player.friends), "abc");
    EXPECT_EQ(names(players->allPlayers->pis), "cba") << "by membership points, then experience";
    list(BLACKLIST, {entry("d")});
    EXPECT_EQ(names(player.black), "d");
    EXPECT_THAT(told(), ElementsAre("SHOW_FRIEND_DATA", "SHOW_FRIEND_DATA"));

    list(HALL, {entry("a"), entry("d")});
    EXPECT_EQ(names(players->allPlayers->pis), "a") << "nobody from the blacklist";
    EXPECT_TRUE(players->hasLeagon);
    // `of()` makes a list without elements, the default Entries no list at all; the second is what
    // clears hasLeagon.
    list(CLAN, Entries::of());
    EXPECT_TRUE(players->hasLeagon) << "an empty list is one";
    list(CLAN, Entries());
    EXPECT_FALSE(players->hasLeagon);
    EXPECT_EQ(names(player.friends) + names(player.black), "abcd");

    told();
    Scenes::setState(Scenes::BATTLE_STATE);
    told();
    list(FRIENDS, {entry("z")});
    EXPECT_EQ(names(player.friends), "abc");
    EXPECT_THAT(told(), IsEmpty());
}

TEST_F(Friends, AListMayBeFollowedByRequests) {
    // The callback must not run here: the answer is followed by GetFriendAddMessage instead.
    players->getAllPlayers(FRIENDS, false, player.friends, [] { FAIL(); });
    clock.advance(1);
    asked();
    say(make<PlayerBroadcastRe>());
    EXPECT_THAT(asked(), ElementsAre("GetFriendAddMessage"));
    told();
    Ref<GMRe> waiting = make<GMRe>();
    waiting->msgs = {entry("a"), entry("b")};
    Value body;
    // The fixture's own watcher is swapped for one that keeps the body, and put back before
    // `body`, which the lambda refers to, goes away.
    auto watcher = std::exchange(facade.watcher, [&](const Notification& notification) { body = notification.body; });
    say(waiting);
    facade.watcher = watcher;
    EXPECT_EQ(body[0].as<PlayerBroadcastInfo>()->aid->aid, "b") << "the latest first";
    EXPECT_TRUE(body[0].as<PlayerBroadcastInfo>()->isMsg);
}

TEST_F(Friends, SearchingLeavesTheListsAlone) {
    player.black = {account("d")};
    Scenes::setState(Scenes::BATTLE_STATE);
    told();
    // The blacklisted d is filtered out for the hall but not for friends.
    for (auto [kind, found] : {std::pair(HALL, "a"), {FRIENDS, "ad"}}) {
        players->serach(kind, "x");
        EXPECT_EQ(requested<SP>().text, "x");
        Ref<SpRe> reply = make<SpRe>();
        reply->tp = kind;
        reply->pis = {entry("a"), entry("d")};
        say(reply);
        EXPECT_EQ(names(players->searchPlayers->pis), found);
    }
    EXPECT_THAT(told(), ElementsAre("SHOW_FRIEND_SEARCH", "SHOW_FRIEND_SEARCH"));
    EXPECT_FALSE(players->allPlayers);
    EXPECT_TRUE(player.friends.empty());
}

// --- Friends and blacklist ---------------------------------------------------------------------------------------

TEST_F(Friends, ASecondClickWaitsForTheAnswer) {
    const auto add = [&] {
        players->addFriend("n", "Nan");
        return asked().size();
    };
    EXPECT_EQ(add(), 1U);
    EXPECT_EQ(add(), 0U);
    sayCode<AddFriendRe>(0);
    EXPECT_EQ(names(player.friends), "n");
    asked();
    // n is a friend by now; that doesn't hold back a further request. Without an answer the next
    // click is let through after 15 seconds.
    EXPECT_EQ(add(), 1U);
    clock.advance(15'000);
    EXPECT_EQ(add(), 1U) << "no answer is coming";
    told();
    sayCode<AddFriendRe>(1);
    EXPECT_THAT(told(), ElementsAre("SHOW_TIP_VIEW f_max", "GET_SYS_MSG f_max")) << "told once";
}

TEST_F(Friends, SeveralAcceptedQuicklyFollowEachOther) {
    // The second n is dropped as a duplicate. The others wait in line: n is answered, m runs out
    // after 15 seconds, so the last reply is counted for o and the friends are "no".
    for (const char* name : {"n", "m", "n", "o"}) players->addFriend(name, name);
    EXPECT_EQ(requested<AddFriend>().aid->aid, "n");
    EXPECT_EQ(asked().size(), 1U) << "replies don't tell whose they are";
    sayCode<AddFriendRe>(0);
    EXPECT_EQ(requested<AddFriend>().aid->aid, "m");
    clock.advance(15'000);
    EXPECT_EQ(requested<AddFriend>().aid->aid, "o") << "no answer is coming";
    sayCode<AddFriendRe>(0);
    EXPECT_EQ(names(player.friends), "no");
}

TEST_F(Friends, ChangesFollowTheServersAnswer) {
    // One change and the server's answer to it: `ask` starts it, `answer` replies with `code`, and
    // `told`, `lists` and `asked` are what must follow. `asked` defaults to none, since in the
    // table just a successful addition sends more requests.
    struct Case {
        const char* servlet;
        void (*ask)(PlayerProxy&);
        void (*answer)(Friends&, int32_t);
        int32_t code;
        std::vector<std::string> told;
        const char* lists; // friends, blacklist, shown
        std::vector<std::string> asked = {};
    };
    const auto add = [](PlayerProxy& p) { p.addFriend("n", "Nan"); };
    const auto remove = [](PlayerProxy& p) { p.removeFriend("f", "Fay"); };
    const auto black = [](PlayerProxy& p) { p.addBlack("f", "Fay"); };
    const auto white = [](PlayerProxy& p) { p.removeBlack("b", "Bob"); };
    const auto added = [](Friends& test, int32_t code) { test.sayCode<AddFriendRe>(code); };
    const auto removed = [](Friends& test, int32_t code) { test.sayCode<RemoveFriendRe>(code); };
    const auto blacked = [](Friends& test, int32_t code) { test.sayCode<AddBlackRe>(code); };
    const auto whited = [](Friends& test, int32_t code) { test.sayCode<RemoveBlackRe>(code); };
    // Success is 0 for AddFriend and AddBlack but 1 for RemoveFriend and RemoveBlack. A refusal
    // leaves the three lists as they were.
    const Case cases[] = {
        {"AddFriend",
         add,
         added,
         0,
         {"SHOW_TIP_VIEW +Nan", "GET_SYS_MSG +Nan"},
         "fgn b fg",
         {"SendAddFriend", "GetPlayerNumberServlet"}},
        {"AddFriend", add, added, 1, {"SHOW_TIP_VIEW f_max", "GET_SYS_MSG f_max"}, "fg b fg"},
        {"AddFriend", add, added, 2, {"SHOW_TIP_VIEW a_fail", "GET_SYS_MSG a_fail"}, "fg b fg"},
        {"RemoveFriend",
         remove,
         removed,
         1,
         {"SHOW_TIP_VIEW r_friend", "GET_SYS_MSG r_friend", "SHOW_FRIEND_DATA"},
         "g b g"},
        {"RemoveFriend", remove, removed, 0, {"SHOW_TIP_VIEW r_fail", "GET_SYS_MSG r_fail"}, "fg b fg"},
        {"AddBlack", black, blacked, 0, {"SHOW_TIP_VIEW a_b_sces", "SHOW_FRIEND_DATA"}, "g bf g"},
        {"AddBlack", black, blacked, 1, {"SHOW_TIP_VIEW a_fail"}, "fg b fg"},
        {"RemoveBlack", white, whited, 1, {"SHOW_TIP_VIEW r_black", "SHOW_FRIEND_DATA"}, "fg  fg"},
        {"RemoveBlack", white, whited, 0, {"SHOW_TIP_VIEW r_fail"}, "fg b fg"},
    };
    // The # is replaced by the name, so adding Nan gives "+Nan"; the other texts appear as their
    // keys.
    LanManager::instance().appendText(Value::record({{"a_f_sces", "+#"}}));
    for (const Case& c : cases) {
        // The lists are set anew for each case. The blacklist is written directly, since asking
        // for it would replace the friends on show.
        list(FRIENDS, {entry("f"), entry("g")});
        player.black = {account("b")};
        told();
        c.ask(*players);
        EXPECT_THAT(asked(), ElementsAre(c.servlet));
        c.answer(*this, c.code);
        EXPECT_THAT(told(), ElementsAreArray(c.told)) << c.servlet << c.code;
        EXPECT_EQ(names(player.friends) + " " + names(player.black) + " " + names(players->allPlayers->pis), c.lists)
            << c.servlet << c.code;
        EXPECT_THAT(asked(), ElementsAreArray(c.asked));
    }
}

TEST_F(Friends, AFriendLostElsewhereStaysInTheHall) {
    player.friends = {account("f")};
    list(HALL, {entry("f")});
    players->removeFriend("f", "Fay");
    clock.advance(1);
    sayCode<RemoveFriendRe>(1);
    // Both strings are joined: the friend is gone from the player's own list, so the one f left is
    // that of the hall.
    EXPECT_EQ(names(player.friends) + names(players->allPlayers->pis), "f");
}

TEST_F(Friends, ThoseWhoAddThePlayerAreNamedInTheLobby) {
    Ref<SendAddFriendRe> news = make<SendAddFriendRe>();
    news->n = "Bea";
    say(news);
    players->register_();
    players->register_();
    // Scene, overlay and number of lines expected: the hall and a battle give one, the store laid
    // over the hall or a race none. Registering twice above must not double them.
    const std::tuple<int32_t, int32_t, int> cases[] = {{Scenes::HALL_STATE, 0, 1},
                                                       {Scenes::BATTLE_STATE, 0, 1},
                                                       {Scenes::HALL_STATE, Scenes::STORE_STATE, 0},
                                                       {Scenes::RACE_STATE, 0, 0}};
    for (auto [scene, overlay, lines] : cases) {
        Scenes::setState(scene);
        Scenes::setFuState(overlay);
        told();
        say(news);
        EXPECT_EQ(told(), Lines(static_cast<size_t>(lines), "GET_SYS_MSG add_me")) << scene << " " << overlay;
    }
}

} // namespace
} // namespace qm
