/*
 * Handles both sides of recruiting: a player's applications to clans, and a clan's answers to
 * applicants and its own notices. Handlers copy what they need out of the event, send the request
 * through the team proxy and finish the work in the reply's callback. Popups are closed and lists
 * refreshed by notifications, whereas direct changes to the clan screen are skipped if it has
 * closed meanwhile.
 */
#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/team/TeamMediator.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ConfirmBody.h"
#include "zgamenet/logicServerData/Root.h"

// Requests about recruiting notices and applications.
namespace qm {

std::span<const TeamMediator::Row> TeamMediator::recruitRows() {
    using M = TeamMediator;
    static constexpr Row rows[] = {
        {TeamEvents::GET_RECRUIT_INFO, &M::onGetRecruitInfo},
        {TeamEvents::APPLY_JOIN_TEAM, &M::onApplyJoinTeam},
        {TeamEvents::CANCEL_APPLY, &M::onCancelApply},
        {TeamEvents::AGREE_TEAM_APPLY, &M::onAgreeTeamApply},
        {TeamEvents::AGREE_ALL, &M::onAgreeAll},
        {TeamEvents::PUBLISH_RECRUIT, &M::onPublishRecruit},
        {TeamEvents::CANCEL_RECRUIT, &M::onCancelRecruit},
    };
    return rows;
}

// --- Applying ----------------------------------------------------------------------------------------------------

void TeamMediator::onApplyJoinTeam(TeamEvents& event) {
    teamProxy()->applyJoinTeam(event.id, [id = event.id, name = event.name](const Ref<ApyJTR>& reply) {
        // Named are the codes that need more than a text. With `admitted` the clan has taken the
        // player in at once, so it must be dealt with before `refuse()`, which would treat it as a
        // failure.
        constexpr int32_t applied = 0, tooMany = 3, admitted = 5;
        const Ref<TeamView2> screen = uiManager().teamView;
        if (reply->st == applied) {
            showToast("teamApplySuccessTip", name);
            if (screen) screen->applySuccess(id);
            return;
        }
        if (reply->st == admitted) {
            playerProxy()->getNumber(); // updates the number of clan mates: the player has some now
            return sendNotification(Names::REFRESH_TEAM_INFO);
        }
        // Codes 3 and 4 show the same text, but only 3 also changes the screen below.
        refuse(reply->st, {{1, lang("teamJoinError3")},
                           {2, lang("teamJoinError2")},
                           {tooMany, lang("teamJoinError0")},
                           {4, lang("teamJoinError0")},
                           {6, lang("teamJoinError1")},
                           {7, lang("teamJoinError7")}});
        // Stays in force on the screen until `leaveClan()` calls `applyFull(false)`.
        if (reply->st == tooMany && screen) screen->applyFull();
    });
}

void TeamMediator::onCancelApply(TeamEvents& event) {
    // The notification carries the clan's id, which is what `TeamMyApplyPopup::cancelApply()`
    // needs to find the row. Failures aren't told apart by code.
    teamProxy()->cancelApply(event.id, [id = event.id](const Ref<ClApyR>& reply) {
        if (reply->st == 0) sendNotification(Names::CANCEL_APPLY_SUCCESS, id);
        else showAlert("teamError");
    });
}

// --- Answering applicants ----------------------------------------------------------------------------------------

static constexpr int32_t AGREE = 0;

void TeamMediator::onAgreeTeamApply(TeamEvents& event) {
    // The reply is used only for its status, so the new member's record is put together from the
    // event beforehand. `index` carries his level. The record is added to the screen only if the
    // answer was to agree.
    const auto player = make<PIf>();
    player->uid = userOf(event.userId);
    player->l = event.index;
    player->n = event.name;
    player->t = event.time;
    teamProxy()->agreeTeamApply(player->uid, event.oper, [player, oper = event.oper](const Ref<AgrTAR>& reply) {
        if (reply->st != 0) return refuse(reply->st, {{1, lang("teamJoinError1")}}, lang("teamError"));
        const Ref<TeamView2> screen = uiManager().teamView;
        if (oper == AGREE && screen) screen->addMember(player);
    });
}

// `event.index` is the number of applicants. Refusing them all always needs a confirmation;
// agreeing needs one only if they don't all fit.
void TeamMediator::onAgreeAll(TeamEvents& event) {
    if (event.oper != AGREE)
        return sendNotification(Names::SHOW_CONFIRM_POPUP,
                                make<ConfirmBody>(lang("refuseAllTip"), [oper = event.oper] { answerAll(oper, 0); }));
    const Ref<TeamView2> screen = uiManager().teamView;
    const Ref<TIfR> clan = screen ? screen->teamDetail() : Ref<TIfR>();
    // With a volume of 50 and 47 members, 3 places are free: 2 applicants are accepted at once,
    // while for 5 the player is asked whether to go on with 3. If the screen or its clan data is
    // gone, this counts as 0 free places.
    const int32_t free = clan ? clan->vol - clan->mnum : 0;
    if (event.index <= free) return answerAll(AGREE, event.index);
    sendNotification(Names::SHOW_CONFIRM_POPUP,
                     make<ConfirmBody>(lang("agreeAllTip", free), [free] { answerAll(AGREE, free); }));
}

// The server gets only the answer. `joining` is the caller's own count and serves just for the
// toast, so a refusal can pass 0.
void TeamMediator::answerAll(int32_t answer, int32_t joining) {
    teamProxy()->agreeTeamApplyAll(answer, [answer, joining](const Ref<AgrTAAR>& reply) {
        // Closed before the status is checked, so the popup disappears after a failure too.
        sendNotification(Names::DISPOSE_TEAM_APPLY_MANAGE_POPUP);
        if (reply->st != 0) return refuse(reply->st, {{1, lang("noRight")}}, lang("teamError"));
        if (answer != AGREE) return showToast("hasRefusedAll");
        showToast("somePlayerJoinTeam", joining);
        // Needed only after agreeing, because a refusal adds no members.
        sendNotification(Names::REFRESH_TEAM_INFO);
    });
}

// --- Notices -----------------------------------------------------------------------------------------------------

void TeamMediator::onGetRecruitInfo(TeamEvents&) {
    // A reply that arrives after the screen has closed is dropped, as nothing else uses the
    // notices here.
    teamProxy()->getRecruitInfo([](const List<Ref<RcutIf>>& notices) {
        if (const Ref<TeamView2> screen = uiManager().teamView) screen->initRecruit(notices);
    });
}

void TeamMediator::onPublishRecruit(TeamEvents& event) {
    // `event.oper` carries the price of the notice. It is copied because the money is subtracted
    // only when the server has accepted.
    teamProxy()->publishRecruit(event.recruitInfo, [price = event.oper](const Ref<PbRcutR>& reply) {
        sendNotification(Names::DISPOSE_TEAM_RECRUITE_POPUP);
        if (reply->st != 0) return refuse(reply->st, {{1, lang("notEnough", lang("youxibi"))}}, lang("teamError"));
        showToast("recruitSuccess");
        // `false` selects the currency that isn't bought, the one that the refusal for code 1 says
        // is short.
        pay(price, false);
        sendNotification(Names::REFRESH_TEAM_RECRUIT);
    });
}

void TeamMediator::onCancelRecruit(TeamEvents&) {
    // The request is sent only from the confirmation's callback. Neither callback captures the
    // mediator, so both work after it has been removed.
    sendNotification(Names::SHOW_CONFIRM_POPUP, make<ConfirmBody>(lang("cancelRecruitConfirm"), [] {
                         teamProxy()->callOffRecruit([](const Ref<CfRcutR>& reply) {
                             sendNotification(Names::DISPOSE_TEAM_RECRUITE_POPUP);
                             if (reply->st == 0) showToast("cancelRecruitSuccess");
                             else refuse(reply->st, {{1, lang("noRight")}}, lang("teamError"));
                         });
                     }));
}

} // namespace qm
