/*
 * Carries out requests that change a member's post, hand out gifts or end a membership. A handler
 * first obtains whatever password or confirmation its request needs, then calls the team proxy,
 * and the reply either goes to `refuse()` or leads to a toast and an update of the screens.
 * Replies come later, so the code that touches the clan screen fetches it from `UIManager` at that
 * moment and copes with its being gone.
 */
#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/models/Notices.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/team/TeamInfoView2.h"
#include "mvc/ui/team/TeamMediator.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ConfirmBody.h"
#include "platform/core/Text.h"
#include "uikit/data/FunctionObject.h"
#include "zgamenet/logicServerData/Root.h"

// Requests about members: their posts, their gifts, and leaving the clan.
namespace qm {

std::span<const TeamMediator::Row> TeamMediator::memberRows() {
    using M = TeamMediator;
    // Must be static: the returned span only points at the rows and would dangle if they lived on
    // the stack.
    static constexpr Row rows[] = {
        {TeamEvents::MEMBER_MANAGE, &M::onMemberManage},
        {TeamEvents::QUIT_TEAM, &M::onQuitTeam},
        {TeamEvents::DISMISS, &M::onDismiss},
        {TeamEvents::ASSIGN_AWARD, &M::onAssignAward},
        {TeamEvents::GET_MEMBBER_GIFT, &M::onGetMemberGift},
    };
    return rows;
}

// --- Posts -------------------------------------------------------------------------------------------------------

/// Handing the clan over requires the warehouse's password and a confirmation; dismissing a member requires only a
/// confirmation.
void TeamMediator::onMemberManage(TeamEvents& event) {
    // The question and the server's reply outlive this call, so the event is held by reference
    // until both are done with it.
    const Ref<TeamEvents> operation(&event);
    // Escaped so that markup characters in a member's name appear as plain text in the question.
    const std::string name = escapeMarkup(event.name);
    // Holding the mediator keeps `_alert` usable even if the mediator is removed while the
    // password or the answer is awaited.
    const auto run = [self = Ref(this), operation] { self->memberManage(operation); };
    if (event.oper == TeamDutyConfig::maxPost())
        sendNotification(Names::SHOW_WAREHOUSELOCK_VIEW, FunctionObject([self = Ref(this), name, run] {
                             // Asked only from within the callback given to the password view, so
                             // the two steps can't overlap or change places.
                             self->_alert->ask(lang("teamManageTip0", name), run, lang("teamChange"));
                         }));
    else if (event.oper == MbMg::FIRE) _alert->ask(lang("teamManageTip1", name), run, lang("fire"));
    else run();
}

// Closes the question and the management popup before sending, so both are gone even if the server
// refuses. A plain change of post gets here without a question, so `close()` must also cope with
// having nothing open.
void TeamMediator::memberManage(const Ref<TeamEvents>& operation) {
    _alert->close();
    sendNotification(Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP);
    teamProxy()->memberManage(userOf(operation->userId), operation->oper,
                              [operation](const Ref<MbMgR>& reply) { managed(*operation, *reply); });
}

void TeamMediator::managed(const TeamEvents& operation, const MbMgR& reply) {
    const int32_t oper = operation.oper;
    const std::string post = TeamDutyConfig::getPostName(oper);
    // Only the text for code 2 names the post. Returning here keeps the screen as it was, because
    // nothing has changed on the server.
    if (reply.st != 0)
        return refuse(reply.st,
                      {{1, lang("teamManageError0")},
                       {2, lang("teamManageError1", post)},
                       {3, lang("fireErrorTip")},
                       {-3, lang("teamManageError2")}},
                      lang("teamError"));
    const Ref<TeamView2> screen = uiManager().teamView;
    if (screen) screen->managerMember(userOf(operation.userId), oper);
    // Handing over the highest post costs the player his own, so besides the other member's row
    // the info view is set to the lowest post.
    if (oper == TeamDutyConfig::maxPost()) {
        showToast("teamManageSucc0", operation.name);
        if (screen) screen->infoView->setPost(TeamDutyConfig::minPost());
    } else if (oper == MbMg::FIRE) {
        showToast("teamManageSucc3", operation.name);
    } else {
        showToast("teamManageSucc1", operation.name, post);
    }
}

// --- Leaving -----------------------------------------------------------------------------------------------------

void TeamMediator::leaveClan(const char* toast) {
    // An open screen is reset by feeding it an invented clan record whose id is -1.
    // `applyFull(false)` takes back what `onApplyJoinTeam()` sets when the player has too many
    // applications. The toast doesn't depend on the screen, so it appears even after that has
    // closed.
    if (const Ref<TeamView2> screen = uiManager().teamView) {
        const auto none = make<TpIfR>();
        none->lv = MIf::GENERAL;
        none->tid = -1;
        screen->initData(none);
        screen->applyFull(false);
    }
    showToast(toast);
}

// The question is closed before the request is sent. The reply's handler captures nothing, so it
// works whether or not the mediator still exists.
void TeamMediator::onQuitTeam(TeamEvents&) {
    _alert->ask(
        lang("teamQuitTip0"),
        [self = Ref(this)] {
            self->_alert->close();
            teamProxy()->quitTeam([](const Ref<QtTR>& reply) {
                if (reply->st == 0) leaveClan("teamQuitSucc");
                else refuse(reply->st, {{1, lang("teamQuitError0")}}, lang("teamQuitError1"));
            });
        },
        lang("teamQuit"));
}

void TeamMediator::onDismiss(TeamEvents&) {
    // Kept in a `Function` that is copied into the password callback and from there into the
    // confirmation, because this handler has long returned when either runs.
    const Function<void()> dismiss = [] {
        teamProxy()->dismiss([](const Ref<TDmsR>& reply) {
            if (reply->st == 0) leaveClan("teamDismissSucc");
            else
                refuse(reply->st, {{1, lang("teamExpandError0")}, {2, lang("dismissTeamErrorTip")}}, lang("teamError"));
        });
    };
    sendNotification(Names::SHOW_WAREHOUSELOCK_VIEW, FunctionObject([dismiss] {
                         sendNotification(Names::SHOW_CONFIRM_POPUP,
                                          make<ConfirmBody>(lang("dismissTeamConfirm"), dismiss));
                     }));
}

// --- Gifts -------------------------------------------------------------------------------------------------------

void TeamMediator::onAssignAward(TeamEvents& event) {
    // For this request `event.name` holds the gift's id, as `TeamPlayerAssignPanel::onAssign()`
    // fills it in, and `playerName` holds the recipient. The same id goes out with the success
    // notification, so that the given gift can be found in a list.
    teamProxy()->assignTeamGift(userOf(event.userId), event.name,
                                [gift = Ref<TeamEvents>(&event)](const Ref<AsTGfR>& reply) {
                                    if (reply->st != 0)
                                        return refuse(reply->st, {{1, lang("noTeamPlayer")}}, lang("teamError"));
                                    showToast("assignAwardSuccess", gift->awardName, gift->playerName);
                                    sendNotification(Names::ASSIGN_AWARD_SUCCESS, gift->name);
                                });
}

// The event's fields have special roles here: `index` and `name` only fill in the question, while
// `id` and `oper` identify the gift to the server. Just those two numbers are copied for the time
// after the answer.
void TeamMediator::onGetMemberGift(TeamEvents& event) {
    const auto question =
        make<ConfirmBody>(lang("getTeamAwardTip", event.index, escapeMarkup(event.name)),
                          Function<void()>([id = event.id, goods = event.oper] {
                              teamProxy()->getMemberGift(id, goods, [](const Ref<GtMGfR>& reply) {
                                  if (reply->st != 0)
                                      return refuse(reply->st, {{1, lang("noAward")}}, lang("teamError"));
                                  sendNotification(Names::SHOW_NEXT_LEVEL_AWARD);
                                  showToast("getTeamAwardSuccess");
                              });
                          }));
    // The label must be set before the notification goes out, since the popup receives this object
    // as its content.
    question->okLabel = lang("lq");
    sendNotification(Names::SHOW_CONFIRM_POPUP, question);
}

} // namespace qm
