/*
 * Connects the clan screen with the server. Each event of the screen leads to a method that calls
 * teamProxy, and the callback puts the answer on the screen, opens or disposes of views, or shows
 * why the request was refused. The screen may close while a request is under way, so callbacks
 * fetch it again from uiManager and check it. Money is deducted locally after the server has
 * reported success. onRegister and onRemove go over the same tables of events, which keeps adding
 * and removing listeners in step.
 */
#include "mvc/ui/team/TeamMediator.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/friend/IFriendView.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

TeamMediator::TeamMediator() : PlayerMenuMediator(NAME), _alert(make<Question>()) {}

std::span<const TeamMediator::Row> TeamMediator::clanRows() {
    using M = TeamMediator;
    // Static, because the returned span refers to this array and doesn't own it.
    static constexpr Row rows[] = {
        {TeamEvents::GET_TEAM_INFO, &M::onGetTeamInfo},
        {TeamEvents::GET_TEAMS_INFO, &M::onGetTeamsInfo},
        {TeamEvents::GET_TEAM_BATTLE_INFO, &M::onGetBattleInfo},
        {TeamEvents::CREATE_TEAM, &M::onCreateTeam},
        {TeamEvents::EDIT_ANNOUNCE, &M::onEditAnnounce},
        {TeamEvents::EXPAND_TEAM_VOLUME, &M::onExpandTeamVolume},
        {TeamEvents::GET_TEAM_BATTLE_ROOMS, &M::onGetBattleRooms},
        {TeamEvents::JOIN_SQUAD, &M::onJoinSquad},
    };
    return rows;
}

template <class F>
void TeamMediator::eachRow(F&& f) {
    for (const std::span<const Row>& rows : {clanRows(), memberRows(), recruitRows()})
        for (const Row& row : rows) f(row);
}

void TeamMediator::onRegister() {
    const Ref<TeamView2> screen = uiManager().teamView;
    if (!screen) return;
    // Binds the row's method to this mediator; onRemove has to form the same pairs to take them
    // off.
    eachRow([&](const Row& row) { screen->addEventListener(row.event, bind(this, row.action)); });
    hearMenus(*screen);
}
void TeamMediator::onRemove() {
    _alert->close(); // otherwise it could stay over a battle
    const Ref<TeamView2> screen = uiManager().teamView;
    if (!screen) return;
    eachRow([&](const Row& row) { screen->removeEventListener(row.event, bind(this, row.action)); });
    leaveMenus(*screen);
}

// --- What several answers need -----------------------------------------------------------------------------------

void TeamMediator::refuse(int32_t code, std::initializer_list<CodeText> texts, const std::string& others) {
    // Looks the code up among the given texts and falls back to the general one. If the text found
    // is empty, no alert appears.
    const auto row = std::ranges::find(texts, code, &CodeText::code);
    const std::string& reason = row == texts.end() ? others : row->text;
    if (!reason.empty()) sendNotification(Names::SHOW_ALERT_VIEW, reason);
}

/// Returns a clan mate's id. His platform is that of the player, because all members of a clan are on the same
/// platform.
Ref<UserID> TeamMediator::userOf(const std::string& account) {
    const auto id = make<UserID>();
    id->aid = account;
    id->pf = QMGameEngine::s().chaPlayer->platform;
    return id;
}

void TeamMediator::pay(double price, bool paidCurrency) {
    // Changes the local balance without checking it, so callers do this just after a successful
    // reply.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    (paidCurrency ? player.realMoney : player.gold) -= price;
    sendNotification(Names::UPDATE_MONEY);
}

// --- The clan ----------------------------------------------------------------------------------------------------

void TeamMediator::onGetTeamInfo(TeamEvents&) {
    teamProxy()->getTeamInfo([](const Ref<TIfR>& detail) {
        if (const Ref<TeamView2> screen = uiManager().teamView) screen->initTeamData(detail);
    });
}

void TeamMediator::onGetTeamsInfo(TeamEvents& event) {
    teamProxy()->getTeamsInfo(event.name, event.index, event.oper, [](const Ref<TIfsR>& clans) {
        const Ref<TeamView2> screen = uiManager().teamView;
        if (!screen) return;
        screen->initTeams(clans);
        screen->applyFull(false);
    });
}

void TeamMediator::onGetBattleInfo(TeamEvents&) {
    teamProxy()->getTeamBattlesInfo([](const Ref<TBtls>& battles) {
        if (const Ref<TeamView2> screen = uiManager().teamView) screen->initBattleInfo(battles);
        // The gifts are requested once the battles have arrived. By the time they come the screen
        // may have gone, hence the second lookup.
        teamProxy()->getGiftsSimpleInfo([](const Ref<GfSpIfR>& gifts) {
            if (const Ref<TeamView2> screen = uiManager().teamView) screen->refreshAwardInfo(gifts);
        });
    });
}

void TeamMediator::onCreateTeam(TeamEvents& event) {
    // Copies the name into the callback, because the reply comes after the event has been handled.
    teamProxy()->createTeam(event.name, [name = event.name](const Ref<CrtTmR>& reply) {
        // A positive createGsCost means that founding costs realMoney; otherwise it costs gold, at
        // createGbCost. The same flag picks the currency named in the refusal and the balance
        // charged below.
        const bool paidCurrency = TeamConfig::createGsCost() > 0;
        constexpr int32_t founded = 0;
        if (reply->st != founded)
            return refuse(reply->st, {{1, lang("teamCreateError0")},
                                      {2, lang("noMoney", lang(paidCurrency ? "rmb" : "youxibi"))},
                                      {3, lang("teamError")},
                                      {4, lang("teamCreateError3")},
                                      {5, lang("teamCreateError2")}});
        sendNotification(Names::DISPOSE_CREATE_TEAM_VIEW);
        showToast("teamCreateSucc", name);
        if (const Ref<TeamView2> screen = uiManager().teamView) {
            // Builds the player's new membership from what is known here, so the screen can change
            // without another request.
            const auto own = make<TpIfR>();
            own->lv = MIf::COMMANDER;
            // The id must be above 0 to count as a clan, as in TeamListBase::hasTeam, so 1 is used
            // when the reply has none.
            own->tid = reply->tid > 0 ? reply->tid : 1;
            own->tmN = name;
            screen->initData(own);
        }
        pay(paidCurrency ? TeamConfig::createGsCost() : TeamConfig::createGbCost(), paidCurrency);
        playerProxy()->getNumber(); // updates the number of clan members, which includes the founder
    });
}

void TeamMediator::onEditAnnounce(TeamEvents& event) {
    teamProxy()->updateAnnounce(event.name, [announcement = event.name](const Ref<UpdtTmAR>& reply) {
        // There are no texts for single codes here: each refusal shows the same message, and the
        // popup stays open.
        if (reply->st != 0) return refuse(reply->st, {}, lang("teamManageError0"));
        sendNotification(Names::DISPOSE_TEAM_ANN_VIEW);
        if (const Ref<TeamView2> screen = uiManager().teamView) screen->updateAnnounce(announcement);
    });
}

void TeamMediator::onExpandTeamVolume(TeamEvents& event) {
    const int32_t members = toInt32(TeamConfig::expandArr().get(event.index));
    const Ref<TeamView2> screen = uiManager().teamView;
    // Without details this is 0, so the check below compares just the new places with the maximum,
    // and the server's answer decides.
    const int32_t places = screen && screen->teamDetail() ? screen->teamDetail()->vol : 0;
    // With 45 places, 10 more and a maximum of 50, this refuses before a request is made and
    // leaves the popup open for a smaller choice.
    if (members + places > TeamConfig::maxVolume()) return showAlert("teamExpandError2");
    sendNotification(Names::DISPOSE_TEAM_EXTEND_VIEW);
    // The callback keeps this price, so the amount deducted is the one that was compared with the
    // balance.
    const int32_t price = TeamConfig::expandCost(members);
    if (QMGameEngine::s().chaPlayer->realMoney < price) return showAlert("noMoney", lang("rmb"));

    teamProxy()->expandTeamVolume(members, [members, price](const Ref<ExpdVR>& reply) {
        constexpr int32_t widened = 0, notByThat = 3;
        const Ref<TeamView2> screen = uiManager().teamView;
        // The server's count differs from what the screen assumed, so the screen takes over
        // reply->n. This has to come before refuse, which ends the callback.
        if (reply->st == notByThat && screen) screen->refreshVol(reply->n);
        if (reply->st != widened)
            return refuse(
                reply->st,
                {{1, lang("teamExpandError0")}, {2, lang("teamExpandError1")}, {notByThat, lang("teamExpandError2")}},
                lang("teamError"));
        showToast("teamExpandSucc", members);
        if (screen) screen->expendTeam(members);
        pay(price, true);
    });
}

// --- Its squads --------------------------------------------------------------------------------------------------

void TeamMediator::onGetBattleRooms(TeamEvents&) {
    // Guarded, unlike the callbacks above, because it uses the mediator's own _initF.
    teamProxy()->listSquad(guarded(this, [this](const List<Ref<SdIf>>& squads) {
        if (const Ref<TeamView2> screen = uiManager().teamView) screen->initBattleRooms(squads);
        const Ref<IFriendView> friends = uiManager().friendView;
        // The flag is cleared only if there is a friend view; without one it stays set for a later
        // answer. Once cleared, further lists of squads don't call showHall.
        if (friends && std::exchange(_initF, false)) friends->showHall();
    }));
}

void TeamMediator::onJoinSquad(TeamEvents& event) {
    constexpr int32_t any = -1;
    // An id of -1 names no particular squad and leaves the choice to the quick join. Both ways end
    // in enterSquad.
    if (event.id == any) teamProxy()->quickJoinSquad(enterSquad);
    else teamProxy()->joinSquad(event.id, enterSquad);
}

void TeamMediator::enterSquad(const Ref<JsdR>& squad) {
    // The reply itself goes along as the data of the room view; any other status shows a reason,
    // and the player stays where he is.
    if (squad->st == 0) return sendNotification(Names::SHOW_TEAM_BATTLE_ROOM_VIEW, squad);
    refuse(squad->st, {{1, lang("battleTeamFull")}, {2, lang("teamBattleStarted")}, {3, lang("noBattleTeam")}},
           lang("teamError"));
}

} // namespace qm
