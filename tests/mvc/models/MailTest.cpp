/*
 * Checks the requests for mail and for binding an account, together with the callbacks and
 * notifications that follow the server's answers. Listing mails and taking attachments report
 * through a callback, while reading and deleting are sent without waiting for a reply. Binding
 * runs through ChirpMediator as well as the proxy, and its outcome is kept in the player's record.
 */
#include "zgamenet/logicServerData/Mail.h"
#include "Lobby.h"
#include "mvc/models/mail/MailProxy.h"
#include "mvc/ui/bondingChirp/ChirpMediator.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "zgamenet/logicServerData/Chirp.h"

using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

namespace qm {
namespace {

struct Mails : PlayedLobby {
    Ref<MailProxy> mails = model<MailProxy>();
    // The base fixture has created the record by now. The reference holds as long as no test logs
    // in again.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
};

TEST_F(Mails, AreReadAndDeletedWithoutAnAnswer) {
    // Starts at -1, so a callback that never ran can't be taken for an empty list.
    int listed = -1;
    mails->getAllMail([&](const List<Ref<Em>>& all) { listed = all.size(); });
    clock.advance(1);
    Ref<RecEmRe> box = make<RecEmRe>();
    box->em = {make<Em>(), make<Em>()};
    say(box);
    EXPECT_EQ(listed, 2);
    mails->readMail(4);
    EXPECT_EQ(requested<ReE>().eid, 4);
    mails->deleteMail(5);
    EXPECT_EQ(requested<DelE>().eid, 5);
    EXPECT_THAT(asked(), ElementsAre("RequestEmailBox", "ReadEmail", "DeleteEmail"));
}

TEST_F(Mails, AttachmentsAnswerOneByOne) {
    using States = List<int32_t>;
    // Three states cause one call with all three. States::of() is a list that is there but empty,
    // and still causes a call, with size 0. States() is no list at all, and the callback stays
    // silent.
    const std::pair<States, Lines> cases[] = {{States{1, -5, -1}, {"3"}}, {States::of(), {"0"}}, {States(), {}}};
    for (const auto& [states, expected] : cases) {
        Lines called;
        mails->receiveAttach(4, -1, [&](const States& result) { called.push_back(toText(result.size())); });
        EXPECT_EQ(requested<RecAtt>().aindex, -1);
        Ref<RecAttRe> reply = make<RecAttRe>();
        reply->state = states;
        say(reply);
        EXPECT_EQ(called, expected);
        // The busy indicator has to close in each case, even when the callback isn't called.
        EXPECT_THAT(told(), ElementsAre("SHOW_LOAD_VIEW", "DISPOSE_LOAD_VIEW"));
    }
}

TEST_F(Mails, TheAccountIsBoundAndThenRewarded) {
    LogicMediatorManager::instance().createMediator<ChirpMediator>(ChirpMediator::Name);
    facade.sendNotification(Names::CHIRP_BONDING);
    EXPECT_THAT(asked(), IsEmpty()) << "no page to ask";
    told();

    // One answer of the server: claim chooses between the reward and the binding, state is the
    // result code, and bound is the isBindChirp expected afterwards.
    struct Step {
        bool claim;
        int32_t state, bound;
        Lines told;
    };
    // The steps share one player, so their order matters. A failed binding leaves 0 and a
    // successful one gives 1; a failed claim keeps that 1, and only the successful claim gives 2.
    const Step steps[] = {
        {false, -1, 0, {"DISPOSE_LOAD_VIEW", "SHOW_ALERT_VIEW 已经绑定过"}},
        {false, 0, 1, {"DISPOSE_LOAD_VIEW", "SHOW_MISSION_COMPLETED", "CHIRP_IS_BONDING"}},
        {true, -1, 1, {"DISPOSE_LOAD_VIEW", "CHIRP_BONDING_PANEL_DISPOSE"}},
        {true, 0, 2, {"DISPOSE_LOAD_VIEW", "CHIRP_BONDING_PANEL_DISPOSE", "SHOW_MISSION_COMPLETED"}},
    };
    for (const Step& step : steps) {
        if (step.claim) facade.sendNotification(Names::CHIRP_RECEIVE);
        else mails->RequestAS("open-id");
        EXPECT_THAT(asked(), ElementsAre(step.claim ? "ReceiveChirpRewardServlet" : "BondingChirpServlet"));
        told();
        if (step.claim) sayCode<ChirpRwRe>(step.state);
        else sayCode<ChirpbonRe>(step.state);
        EXPECT_THAT(told(), ElementsAreArray(step.told));
        EXPECT_EQ(player.isBindChirp, step.bound);
    }
}

} // namespace
} // namespace qm
