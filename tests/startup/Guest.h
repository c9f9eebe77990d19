/*
 * Plays a second player by sending requests straight to the server and reading its notifications.
 * GuestLink holds one connection and a list of the decoded messages; Guest logs in over a lobby
 * link and opens a second link when he goes into a battle. Sending anything empties that link's
 * list first, so a message that is still needed has to be waited for before the next request on
 * the same link. Waiting is done in pauses of the test's driver and ends with an exception when
 * nothing suitable comes.
 */
#pragma once
#include "config/ServerConfig.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "platform/display/testing/UiDriver.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Team.h"
#include "znet/ZNetSocketManagerFactory.h"

#include <gmock/gmock.h>

namespace qm {

/// A link by which a player without a client speaks with the server.
struct GuestLink : Object {
    // Listens before it connects, so that no early notification is missed. The channel is an index
    // into the configured servers, and at() throws if there is no such entry. The wait is limited
    // to 1200 pauses of 50, which makes 60'000.
    GuestLink(UiDriver& driver, size_t channel) : driver(driver) {
        link->addEventListener(IZNetSocketManager::NOTIFY, bind(this, &GuestLink::hear));
        link->init("rtmfp://" + ServerConfig::s().channel_server_urls.at(channel).MAIN_Z_SERVER_URL, "");
        for (int i = 0; i < 1200 && !link->isInitialized(); ++i) driver.pause(50);
    }
    void hear(ZNetSocketManagerServerNotificationEvent& event) { heard.push_back(CompressUtil::decode(event.data[0])); }

    /// The last message of that class since the last request.
    template <class Message>
    Ref<Message> wait() {
        // Searches from the newest message back: with A1, B, A2 in the list, wait<A>() gives A2.
        // It looks before it pauses, so a message that is already there is returned at once. The
        // message stays in the list, and a second wait for its class finds it again until
        // something is sent.
        for (int i = 0; i < 1200; ++i) {
            for (size_t at = heard.size(); at-- > 0;)
                if (Ref<Message> message = heard[at].as<Message>()) return message;
            driver.pause(50);
        }
        throw Error(std::string("no ") + typeid(Message).name());
    }
    void tell(const std::string& servlet, const Value& request = {}) {
        // Without this, the reply to an earlier request of the same kind could be taken for the
        // new one.
        heard.clear();
        link->notifyServer("http://0/" + servlet, request);
    }
    template <class Reply, class Request>
    Ref<Reply> ask(const Ref<Request>& request) {
        // The servlet's name follows from the request's type, so a caller names the reply alone,
        // as in ask<LoginRe>(login).
        tell(servletOf<Request>(), request);
        return wait<Reply>();
    }

    UiDriver& driver;
    Ref<IZNetSocketManager> link = ZNetSocketManagerFactory::getZNetSocketManager();
    std::vector<Value> heard;
};

/// Another player, who follows the first into a room and its battle by requests alone.
struct Guest {
    explicit Guest(UiDriver& driver, const std::string& account = "bea-0", const std::string& password = "")
        : driver(driver), lobby(make<GuestLink>(driver, 0)) {
        Ref<PlayerLogin> login = make<PlayerLogin>();
        login->pID = make<UserID>();
        login->pID->aid = account;
        login->pwd = {password};
        // Waits for the reply, so a Guest can send further requests as soon as he is constructed.
        lobby->ask<LoginRe>(login);
    }
    void join(int32_t room) {
        // Channel, hall and room are entered in this order, and each reply is awaited before the
        // next request clears the list.
        lobby->ask<RefreshRe>(make<Refresh>(ChannelProxy::CHANNEL_FREE, 0));
        Ref<EnterHall> hall = make<EnterHall>();
        hall->hID = 1;
        lobby->ask<EnterHallRe>(hall);
        Ref<JoinRoom> join = make<JoinRoom>();
        join->rID = room;
        lobby->ask<JoinRoomReSelf>(join);
    }
    void getReady() {
        Ref<PlayerPrepare> ready = make<PlayerPrepare>();
        ready->pp = 1;
        lobby->ask<PlayerPrepareRe>(ready);
        // Drops what came before he was ready, so that enterBattle() finds a JoinRoomBattleInfo of
        // the battle that is started afterwards. Call this before the host starts it.
        lobby->heard.clear();
    }

    /// After the host has started the battle.
    void enterBattle() {
        enterBattle(lobby->wait<JoinRoomBattleInfo>()->a, static_cast<size_t>(ServerConfig::s().battleZServerId));
    }
    /// The ladder's: a team battle on any map.
    void searchMatch() {
        Ref<BgMt> wanted = make<BgMt>();
        wanted->ma = -1;
        // This reply is just the answer to the search. The opponent is announced later by a
        // JoinLadderBattleInfo, so no other lobby request may come between that message and
        // enterMatch() or joinMatch().
        EXPECT_EQ(lobby->ask<BgMtRe>(wanted)->r, 0);
    }
    void enterMatch() { enterBattle(lobby->wait<JoinLadderBattleInfo>()->a, LADDER); }
    /// The same without waiting for the others.
    void joinMatch() { joinBattle(lobby->wait<JoinLadderBattleInfo>()->a, LADDER); }
    // --- A competition -------------------------------------------------------------------------------------------
    void enrol(int32_t race) {
        const auto wanted = make<RegCmp>();
        wanted->cID = race;
        EXPECT_EQ(lobby->ask<RegCmpRe>(wanted)->r, 1);
    }
    void takePart(int32_t race) {
        const auto yes = make<IfPcpCmp>();
        yes->cID = race;
        yes->r = 1;
        // Doesn't wait for an answer; enterRound() waits for the message that leads into the
        // battle.
        lobby->tell(servletOf<IfPcpCmp>(), yes);
    }
    void enterRound() {
        constexpr size_t firstRelay = 2;
        const int32_t entrance = lobby->wait<JnCtBI>()->a;
        // The entrance has been copied by now. Clearing the list makes the call for a next round
        // wait for a new JnCtBI instead of finding this one again.
        lobby->heard.clear();
        enterBattle(entrance, firstRelay);
    }
    // --- A team of the ladder ------------------------------------------------------------------------------------
    void foundTeam() {
        lobby->tell("CreateTeam");
        EXPECT_EQ(lobby->wait<CreTmRe>()->st, 0);
    }
    void inviteToTeam(const std::string& account) {
        const auto wanted = make<InvTmtI>();
        wanted->fids = List<Ref<UserID>>::of({idOf(account)});
        lobby->tell("InviteTeammate", wanted);
    }

    // --- A clan --------------------------------------------------------------------------------------------------
    int32_t foundClan(const std::string& name) {
        const auto wanted = make<CrtTm>();
        wanted->n = name;
        const Ref<CrtTmR> reply = lobby->ask<CrtTmR>(wanted);
        EXPECT_EQ(reply->st, 0);
        return reply->tid;
    }
    void admit(const std::string& account) {
        const auto answer = make<AgrTA>();
        answer->tg = idOf(account);
        EXPECT_EQ(lobby->ask<AgrTAR>(answer)->st, 0);
    }
    void dismiss(const std::string& account) {
        const auto order = make<MbMg>();
        order->mtp = MbMg::FIRE;
        order->tg = idOf(account);
        EXPECT_EQ(lobby->ask<MbMgR>(order)->st, 0);
    }
    /// Alone in a squad of a clan that he founds.
    void joinSquad(const std::string& clan, int32_t id = 1) {
        foundClan(clan);
        const auto squad = make<JSd>();
        squad->sid = id;
        EXPECT_EQ(lobby->ask<JsdR>(squad)->st, 0);
    }
    void searchSquad() {
        // There is no request object here, so the servlet's name is taken from the class of the
        // reply.
        lobby->tell(servletOf<BgSdMtR>());
        EXPECT_EQ(lobby->wait<BgSdMtR>()->r, 0);
    }
    void enterClanBattle(bool begins = true) {
        constexpr size_t firstRelay = 2;
        // With begins false he has entered but not begun; begin() can then be called when the test
        // wants it.
        enterBattle(lobby->wait<JnBTBI>()->a, firstRelay, begins);
    }
    // Sends the entry and returns without waiting for LdBgnRe. One thread can thus bring in
    // several players one after another, where enterBattle() would wait at the first.
    void joinBattle(int32_t entrance, size_t channel) {
        const auto entry = make<JoinLadderBattle>();
        entry->a = entrance;
        battle = make<GuestLink>(driver, channel);
        battle->tell(servletOf<JoinLadderBattle>(), entry);
    }
    void begin() {
        battle->tell(BattleBeginState::servletName);
        battle->wait<BattleBeginState>();
    }
    /// His client breaks down.
    void vanish() {
        // Needs a battle link, so he must have entered a battle before.
        battle->link->close();
        lobby->link->close();
    }
    void enterBattle(int32_t entrance, size_t channel, bool begins = true) {
        Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = entrance;
        battle = make<GuestLink>(driver, channel);
        EXPECT_GE(battle->ask<LdBgnRe>(entry)->len, 2);
        if (begins) begin();
    }
    static Ref<UserID> idOf(const std::string& account) {
        const auto id = make<UserID>();
        id->aid = account;
        return id;
    }
    // The target is a player's bID in the battle. The hit travels encoded inside a BulletHit,
    // unlike the lobby requests, which are handed over as objects.
    void shoot(int32_t target, int32_t damage) {
        Ref<HitOne> hit = make<HitOne>();
        hit->id = target;
        hit->hiT = "cha";
        hit->hiW = "head";
        hit->wID = "305";
        hit->dmgHp = damage;
        BulletHit shot;
        shot.hPR = List<Ref<HitOne>>::of({hit});
        battle->tell(BulletHit::servletName, shot.encode());
    }

    static constexpr size_t LADDER = 2; // the channel of its battles
    UiDriver& driver;
    // The lobby link lasts as long as the guest. The battle link is null until he enters a battle
    // and is replaced at each entry.
    Ref<GuestLink> lobby, battle;
};

} // namespace qm
