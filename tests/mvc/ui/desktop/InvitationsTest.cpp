// Inviting friends into a room, being invited, and the choice of another name. The test plays the server.
#include "config/MapConfig.h"
#include "config/RoomConfig.h"
#include "constants/PlatformConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/invite/InviteView2.h"
#include "mvc/ui/invite/ReceiveInviteView2.h"
#include "mvc/ui/invite/RenameView.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/mvc/ui/desktop/Company.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Login.h"

namespace qm {
namespace {

// Gives the room model a room with a mode before any popup opens. The member `room` is the model
// and `room->room` the room the player is in; it is initialised before the constructor's body uses
// it.
struct Invitations : Company {
    Invitations() {
        room->room = make<RoomVO>();
        room->room->mode = make<RoomSetVO>();
    }
    // Opens the invite popup with `count` friends named F0, F1 and so on. The player's own list
    // holds just f0, hence the single id in the request; the rows come from the reply, which may
    // list more than were asked for. The traffic of opening is dropped at the end.
    void openWith(int32_t count) {
        const auto reply = make<GetFriendListRe>();
        reply->gfi = List<Ref<GetFriendListInfo>>::of();
        for (int32_t i = 0; i < count; ++i) {
            const auto info = make<GetFriendListInfo>();
            info->aid = account("f" + toText(i));
            info->n = "F" + toText(i);
            info->zd = i ? "" : "远山";
            info->lv = 1;
            reply->gfi.push(info);
        }
        // Must be set before the popup is shown, because the request is built from this list while
        // it opens.
        player.friends = {account("f0")};
        send(Names::SHOW_INVITE_VIEW);
        EXPECT_EQ(requested<GetFriendList>().fids.size(), 1);
        say(reply);
        asked(), told();
    }
    void mark(int row) { driver.click("inviteView.item" + toText(row)); }
    Ref<RoomProxy> room = model<RoomProxy>();
};

TEST_F(Invitations, GoToTheMarkedFriendsInTheirOrder) {
    openWith(7);
    EXPECT_TRUE(ui.inviteView->btnOk->disable()) << "nobody is marked";
    // Six friends are marked, one more than may be invited at once. The odd order matters: the
    // invitation has to keep the order of marking, not that of the rows.
    for (const int row : {4, 0, 2, 1, 3, 5}) mark(row);
    shots("invite");
    driver.click("inviteView.btnOk");
    EXPECT_TRUE(told("SHOW_TIP_VIEW " + qm::text("invite_max")));
    EXPECT_THAT(asked(), IsEmpty());
    mark(2); // takes it back
    // The refusal has left the popup and its marks in place. Without row 2 five remain, which is
    // accepted: 4, 0, 1, 3, 5.
    driver.click("inviteView.btnOk");
    std::vector<std::string> invited;
    for (const Ref<UserID>& id : requested<Invite>().fids.items()) invited.push_back(id->aid);
    EXPECT_THAT(invited, ElementsAre("f4", "f0", "f1", "f3", "f5"));
    EXPECT_FALSE(ui.inviteView);

    // With no friends the popup still opens, but it sends no request and shows its empty text
    // instead.
    player.friends = List<Ref<UserID>>::of();
    asked();
    send(Names::SHOW_INVITE_VIEW);
    EXPECT_THAT(asked(), IsEmpty()) << "nobody to ask for";
    EXPECT_TRUE(driver.find("inviteView.txtEmpty")->visible());
    driver.click("inviteView.btnClose");
    EXPECT_FALSE(ui.inviteView);
}

TEST_F(Invitations, TellWhatIsPlayedAndLeadIntoTheRoom) {
    const auto map = make<MapConfig>("yard");
    map->id = 7;
    map->name = "Yard";
    // The invitation carries just a map id, so the name it shows has to be looked up in this
    // table.
    RoomConfig::instance().maps.push("yard", map);
    // Plays an incoming invitation to room 12 of channel 3 with a target of 5. The rule decides
    // what the 5 counts.
    const auto receive = [&](int32_t rule, int32_t mapId = 7) {
        const auto invitation = make<InviteRe>();
        invitation->hID = 3;
        invitation->rID = 12;
        invitation->mid = mapId;
        invitation->mN = 1;
        invitation->wR = rule;
        invitation->wT = 5;
        invitation->inN = "Bea";
        send(Names::SHOW_RECEIVE_INVITE_VIEW, invitation);
    };
    // With the same target of 5, rule 0 reads as kills, 1 as minutes and 3 as rounds; rule 6 shows
    // no target.
    for (const auto& [rule, target] : {std::pair(0, "杀敌5人"), {1, "5分钟"}, {3, "5回合"}, {6, ""}}) {
        receive(rule);
        EXPECT_EQ(text("receiveInviteView.txtWinTarget"), target);
        driver.click("receiveInviteView.btnCancel");
        EXPECT_FALSE(ui.recevieInviteView);
    }
    receive(0, 99);
    EXPECT_EQ(text("receiveInviteView.txtMap"), "") << "the table lacks this map";
    driver.click("receiveInviteView.btnCancel");

    receive(0);
    // One invitation is shown at a time. Had the second replaced the first, the target would read
    // in minutes instead of kills.
    receive(1); // dropped
    EXPECT_EQ(text("receiveInviteView.txtWinTarget"), "杀敌5人");
    EXPECT_EQ(text("receiveInviteView.txtMap"), "Yard");
    EXPECT_EQ(text("receiveInviteView.txtTip"), "12号房间：Bea邀请你加入");
    shots("invited");
    // The invitation came from channel 3. From channel 4 accepting it leaves the popup open; back
    // in 3 the same button joins and closes it.
    model<ChannelProxy>()->channelIndex = 4;
    driver.click("receiveInviteView.btnOk");
    EXPECT_TRUE(ui.recevieInviteView) << "he is in another channel by now";
    model<ChannelProxy>()->channelIndex = 3;
    // Drops what the first press has told, so the join found below comes from the second.
    told();
    driver.click("receiveInviteView.btnOk");
    EXPECT_TRUE(told("INVITE_JOIN_ROOM RoomVO"));
    EXPECT_FALSE(ui.recevieInviteView);
}

TEST_F(Invitations, AnotherNameIsChosenOverABattle) {
    struct Case {
        int32_t edition;
        const char *typed, *sent; // null: refused
    };
    // Text that is too long is cut, not refused: fourteen letters become twelve and seven Chinese
    // characters become six, as one of them counts for two letters. Spaces at the ends are
    // trimmed, and nothing but blanks sends the present name. A space inside or a "!" is refused,
    // except in edition 12, which lets both through.
    const Case cases[] = {
        {1, "abcdefghijklmn", "abcdefghijkl"},
        {1, "一二三四五六七", "一二三四五六"},
        {1, "  ", "Ada"},
        {1, "a b", nullptr},
        {1, "阿哲!", nullptr},
        {1, "  阿哲_1 ", "阿哲_1"},
        {12, "a b!", "a b!"},
    };
    for (const Case& one : cases) {
        PreLoader::s().PLATFORM = one.edition;
        player.name = "Ada";
        send(Names::SHOW_RENAME_INBATTLE);
        const Ref<RenameView> popup = ui.renameView;
        // Asking for the popup while it is open must keep the same one, or a name being typed
        // would be lost.
        send(Names::SHOW_RENAME_INBATTLE);
        EXPECT_EQ(ui.renameView, popup);
        EXPECT_EQ(text("renameView.txtInput"), "Ada");
        // The field opens with the present name, and typing would add to it.
        popup->txtInput->setText("");
        asked(), told();
        driver.type("renameView.txtInput", one.typed);
        if (one.edition == 12) shots("rename");
        driver.click("renameView.btnOk");
        if (one.sent) {
            EXPECT_EQ(requested<PCN>().newname, one.sent);
        } else {
            EXPECT_TRUE(told("SHOW_TIP_VIEW " + qm::text("rn_lim"))) << one.typed;
            EXPECT_TRUE(ui.renameView);
            // A refusal leaves the popup open for another try, so the test closes it itself; after
            // a name was sent it has closed on its own.
            send(Names::DISPOSE_RENAME_INBATTLE);
        }
        EXPECT_FALSE(ui.renameView);
        // The text field had the focus while typing. It must give it back on closing, whichever
        // way that happened.
        EXPECT_FALSE(stage->focus());
    }
}

} // namespace
} // namespace qm
