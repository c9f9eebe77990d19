// The clan model against the sample server.
#include "sample/Clans.h"
#include "Lobby.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "sample/Catalogue.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace qm {
namespace {

// Ranks in a clan; an ordinary member has 1, as a former leader shows below.
constexpr int32_t LEADER = 3, VICE_LEADER = 2;

// Starts a test with ada logged in on a connected sample server, whose goods come from the
// directory in CONTENT_DIR, so that variable has to be set. The tests work the model and look at
// the server's own records beside it.
struct ClanLife : Lobby {
    ClanLife() {
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        connect();
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
        model<LoginProxy>()->checkPlayer("ada", "secret", 0);
        clock.advance(200);
        told();
    }
    /// The answer to an operation of the model.
    template <class Answer, class... Given, class... Arguments>
    Answer ask(void (TeamProxy::*operation)(Given...), const Arguments&... arguments) {
        // Sends the request with a callback as its last argument and lets the clock run for the
        // server to answer. The callback writes to this call's locals, so the answer must come
        // within these 100 ms; without one the check fails and a default Answer is returned.
        Answer answer{};
        bool answered = false;
        ((*clans).*operation)(arguments..., [&](const Answer& reply) { answer = reply, answered = true; });
        clock.advance(100);
        EXPECT_TRUE(answered);
        return answer;
    }
    Ref<TpIfR> own() { return ask<Ref<TpIfR>>(&TeamProxy::getTeamPlayerInfo); }
    Ref<TIfR> detail() { return ask<Ref<TIfR>>(&TeamProxy::getTeamInfo); }
    int32_t found(const std::string& name) { return ask<Ref<CrtTmR>>(&TeamProxy::createTeam, name)->st; }
    // A clan is joined through its recruiting notice, which carries the id; a clan without one is
    // a test failure and gives -1.
    int32_t apply(const std::string& clan) {
        for (const Ref<RcutIf>& notice : ask<List<Ref<RcutIf>>>(&TeamProxy::getRecruitInfo).items())
            if (notice->na == clan) return ask<Ref<ApyJTR>>(&TeamProxy::applyJoinTeam, notice->tid)->st;
        ADD_FAILURE() << clan << " looks for nobody";
        return -1;
    }
    // `oper` is either the rank to give or MbMg::FIRE; giving LEADER takes it from the caller.
    int32_t manage(const Ref<UserID>& target, int32_t oper) {
        return ask<Ref<MbMgR>>(&TeamProxy::memberManage, target, oper)->st;
    }
    LoginRe& account() { return *server->world.byAccount("ada-0")->data; }

    const Ref<TeamProxy> clans = model<TeamProxy>();
};

TEST_F(ClanLife, FoundingTakesItsPriceAndMakesALeader) {
    EXPECT_LE(own()->tid, 0);
    EXPECT_FALSE(clans->needRefresh);
    EXPECT_EQ(found("远山"), 1) << "the neighbours' name";
    // Too little money for the price of 10,000. The old sum is kept and put back, so the price can
    // be checked exactly.
    const int32_t money = std::exchange(account().yxb, 100);
    EXPECT_EQ(found("晨曦"), 2);
    account().yxb = money;
    told();
    EXPECT_EQ(found("晨曦"), 0);
    EXPECT_THAT(told(), ElementsAre("SHOW_LOAD_VIEW", "DISPOSE_LOAD_VIEW"));
    EXPECT_EQ(account().yxb, money - 10'000);
    EXPECT_EQ(account().zd, "晨曦");
    EXPECT_EQ(own()->lv, LEADER);
    EXPECT_EQ(found("暮色"), 4);
    EXPECT_EQ(ask<Ref<QtTR>>(&TeamProxy::quitTeam)->st, 1) << "who leads hands over first";
    // A leader can't quit, yet may dismiss the clan while nobody else is in it; with members
    // dismiss gives 2, as the next test shows.
    EXPECT_EQ(ask<Ref<TDmsR>>(&TeamProxy::dismiss)->st, 0);
    EXPECT_LE(own()->tid, 0);
}

TEST_F(ClanLife, ANoticeBringsMembersWhomTheLeaderLeads) {
    found("晨曦");
    EXPECT_FALSE(ask<Ref<RcutIf>>(&TeamProxy::getSelfRecruitInfo));
    const auto notice = make<PbRcut>();
    notice->a = "come";
    EXPECT_EQ(ask<Ref<PbRcutR>>(&TeamProxy::publishRecruit, notice)->st, 0);
    EXPECT_EQ(ask<Ref<RcutIf>>(&TeamProxy::getSelfRecruitInfo)->a, "come");
    told();
    // Applicants arrive by themselves while the notice is up, three within these ten seconds.
    clock.advance(10'000);
    EXPECT_THAT(told(), Contains("TEAM_REFRESH"));
    const auto applicants = ask<List<Ref<PIf>>>(&TeamProxy::getTeamApply);
    ASSERT_EQ(applicants.size(), 3);
    // The last argument 0 accepts, 1 turns down. One of the three is then left, and accepting the
    // rest makes three members with the founder.
    EXPECT_EQ(ask<Ref<AgrTAR>>(&TeamProxy::agreeTeamApply, applicants.at(0)->uid, 0)->st, 0);
    EXPECT_EQ(ask<Ref<AgrTAR>>(&TeamProxy::agreeTeamApply, applicants.at(1)->uid, 1)->st, 0);
    EXPECT_EQ(ask<List<Ref<PIf>>>(&TeamProxy::getTeamApply).size(), 1);
    EXPECT_EQ(ask<Ref<AgrTAAR>>(&TeamProxy::agreeTeamApplyAll, 0)->st, 0);
    ASSERT_EQ(detail()->pIfs.size(), 3);

    const Ref<UserID> first = applicants.at(0)->uid, last = applicants.at(2)->uid;
    EXPECT_EQ(manage(applicants.at(1)->uid, VICE_LEADER), -3) << "refused before";
    EXPECT_EQ(manage(first, VICE_LEADER), 0);
    EXPECT_EQ(detail()->pIfs.at(1)->lv, VICE_LEADER);
    const auto gifts = ask<List<Ref<TGfIf>>>(&TeamProxy::getTeamGiftsInfo);
    ASSERT_EQ(gifts.size(), 1);
    EXPECT_EQ(ask<Ref<AsTGfR>>(&TeamProxy::assignTeamGift, last, gifts.at(0)->id)->st, 0);
    EXPECT_NE(ask<Ref<AsTGfR>>(&TeamProxy::assignTeamGift, first, gifts.at(0)->id)->st, 0) << "given already";
    EXPECT_EQ(ask<Ref<TDmsR>>(&TeamProxy::dismiss)->st, 2);
    EXPECT_EQ(manage(last, MbMg::FIRE), 0);
    EXPECT_EQ(manage(first, LEADER), 0);
    // Handing over leaves the founder an ordinary member, who can no longer fire anybody (1) but
    // may now quit (0).
    EXPECT_EQ(own()->lv, 1);
    const auto found = ask<Ref<TIfsR>>(&TeamProxy::getTeamsInfo, std::string("晨曦"), 0, 1)->tIfs;
    EXPECT_EQ(found.at(0)->cna, applicants.at(0)->n) << "the leader, not its founder";
    EXPECT_EQ(manage(first, MbMg::FIRE), 1);
    EXPECT_EQ(ask<Ref<QtTR>>(&TeamProxy::quitTeam)->st, 0);
}

TEST_F(ClanLife, EachClanAnswersApplicantsInItsWay) {
    EXPECT_EQ(apply("破晓"), 7) << "asks for too much";
    EXPECT_EQ(apply("铁壁"), 6) << "is full";
    EXPECT_EQ(apply("夜鹰"), 0);
    EXPECT_EQ(apply("夜鹰"), 2);
    EXPECT_EQ(apply("长风"), 0);
    const auto sent = ask<List<Ref<ApyIf>>>(&TeamProxy::getSelfApplies);
    ASSERT_EQ(sent.size(), 2);
    // The newest application comes first, so the second is the one to 夜鹰; that to 长风 stays and is
    // answered later.
    EXPECT_EQ(ask<Ref<ClApyR>>(&TeamProxy::cancelApply, sent.at(1)->tid)->st, 0);
    EXPECT_EQ(ask<List<Ref<ApyIf>>>(&TeamProxy::getSelfApplies).size(), 1);
    clock.advance(10'000);
    EXPECT_EQ(own()->tmN, "长风") << "its leader has answered";
    EXPECT_TRUE(ask<List<Ref<ApyIf>>>(&TeamProxy::getSelfApplies).empty());
    EXPECT_EQ(apply("夜鹰"), 1);
}

TEST_F(ClanLife, TheNeighboursClanFillsEveryPage) {
    // With 5 this clan takes the player at once, without ten seconds of waiting for its leader.
    EXPECT_EQ(apply("远山"), 5);
    EXPECT_GE(detail()->pIfs.size(), 11);
    EXPECT_FALSE(ask<Ref<TBtls>>(&TeamProxy::getTeamBattlesInfo)->tbs.empty());
    EXPECT_EQ(ask<Ref<UpdtTmAR>>(&TeamProxy::updateAnnounce, std::string("mine"))->st, 1) << "a new member's right";

    const auto gifts = ask<List<Ref<MGfIf>>>(&TeamProxy::getMemberGiftsInfo);
    ASSERT_EQ(gifts.size(), 2) << "one a level";
    EXPECT_TRUE(ask<Ref<GfSpIfR>>(&TeamProxy::getGiftsSimpleInfo)->im);
    const Ref<MGfIf> coins = gifts.at(0);
    const int32_t money = account().yxb;
    EXPECT_EQ(ask<Ref<GtMGfR>>(&TeamProxy::getMemberGift, coins->id, coins->gid)->st, 0);
    EXPECT_EQ(account().yxb, money + coins->num);
    EXPECT_EQ(ask<Ref<GtMGfR>>(&TeamProxy::getMemberGift, coins->id, coins->gid)->st, 1);
    EXPECT_EQ(ask<Ref<GfSpIfR>>(&TeamProxy::getGiftsSimpleInfo)->lv, 1);
}

TEST_F(ClanLife, ACardRenamesIt) {
    constexpr int32_t card = 2273;
    found("晨曦");
    const int32_t slot = sample::Storehouse::of(*server->world.byAccount("ada-0")).putStack(card, 1);
    const auto rename = [&](const std::string& name) {
        int32_t state = -1;
        model<WarehouseProxy>()->changeTeamName(name, slot, [&](ChBTNaRe& reply) { state = reply.state; });
        clock.advance(100);
        return state;
    };
    // The player's teamName goes along as the old name, and one that isn't the clan's gives 6. It
    // is set again after the renaming so that the last answer, 4, comes from the used card and not
    // from an outdated name.
    QMGameEngine::s().chaPlayer->teamName = "旧名";
    EXPECT_EQ(rename("暮色"), 6) << "somebody was faster";
    QMGameEngine::s().chaPlayer->teamName = "晨曦";
    EXPECT_EQ(rename("远山"), 1);
    EXPECT_EQ(rename("暮色"), 0);
    EXPECT_EQ(own()->tmN, "暮色");
    QMGameEngine::s().chaPlayer->teamName = "暮色";
    EXPECT_EQ(rename("晨曦"), 4) << "the card is used";
}

TEST_F(ClanLife, RankingsComeInChunks) {
    const auto chunk = [&](const std::string& name, int32_t index, int32_t type) {
        return ask<Ref<TIfsR>>(&TeamProxy::getTeamsInfo, name, index, type);
    };
    // `second` may use `first`, as declarators are initialised from left to right. The index is
    // that of the first clan wanted, so the second chunk starts where the first one ended, and
    // together they give the 25 in mn.
    const Ref<TIfsR> first = chunk("", 0, 2), second = chunk("", first->tIfs.size(), 2);
    EXPECT_EQ(first->mn, 25);
    EXPECT_EQ(second->sn, first->tIfs.size());
    EXPECT_EQ(first->tIfs.size() + second->tIfs.size(), 25);
    EXPECT_GE(first->tIfs.at(0)->wc, first->tIfs.at(1)->wc);
    // Type 1 orders by fwc and type 2 by wc, so the top of type 1 has at least the fwc of the
    // other's top.
    EXPECT_GE(chunk("", 0, 1)->tIfs.at(0)->fwc, first->tIfs.at(0)->fwc);
    EXPECT_EQ(chunk("远山", 0, 0)->tIfs.size(), 1);
}

TEST_F(ClanLife, BattlesBringActivityWithinTheDaysLimit) {
    apply("远山");
    sample::Clans& all = sample::Clans::of(server->world);
    sample::Clan& clan = *all.byName("远山");
    const int32_t active = clan.active, honour = clan.honour, gifts = clan.gifts.size();
    sample::Clans::Fight fight;
    fight.won = true;
    fight.squad = {server->world.byAccount("ada-0")};
    all.fought(clan, fight);
    EXPECT_EQ(clan.active, active + 20);
    EXPECT_EQ(clan.honour, honour + 30);
    EXPECT_EQ(own()->das, 20);
    // 21 fights at 20 points would make 420; the day's limit holds the member at 100.
    for (int i = 0; i < 20; ++i) all.fought(clan, fight);
    EXPECT_EQ(own()->das, 100);
    // One for each of the 21 wins, on top of 3 from the sample data.
    EXPECT_EQ(clan.records[0].run, 24);
    // Both daily sums are cleared, else the limit would swallow the points. From 890 the 20 lead
    // to 910, past the next level.
    clan.active = 890, clan.activeToday = 0, clan.memberOf("ada-0")->today = 0;
    all.fought(clan, fight);
    EXPECT_GT(clan.gifts.size(), gifts) << "another level";
    server->world.setTime(server->world.time() + 86'400'000);
    EXPECT_EQ(own()->das, 0) << "a new day";
}

} // namespace
} // namespace qm
