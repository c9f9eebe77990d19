/*
 * Turns notifications about clans and squads into screens and popups. `rows` pairs each name with
 * a method; `listNotificationInterests` reports the names, and `handleNotification` runs the
 * matching method. Where a view needs the server's data, the method asks a proxy and builds the
 * view in the callback, so it appears later than the notification. Popups live in slots, which are
 * fields here or in `UIManager`, and go through `show` and `dispose`. The clan screen, the squad's
 * room and the side panel are placed in the lobby instead, and leave their fields before they are
 * destroyed.
 */
#include "mvc/ui/team/UITeamMediator.h"

#include "config/LanManager.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/login/LoginProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/friend/IFriendView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/menu/IMenuView.h"
#include "mvc/ui/team/older/TeamJoinManageView.h"
#include "mvc/ui/team/older/TeamPlayerManageView.h"
#include "mvc/ui/team/squad/TeamBattleRoomMediator.h"
#include "mvc/ui/team/squad/TeamBattleRoomView.h"
#include "mvc/ui/team/squad/TeamInvitePopup.h"
#include "mvc/ui/team/TeamActiveRulePopup.h"
#include "mvc/ui/team/TeamApplyManagePopup.h"
#include "mvc/ui/team/TeamCreatePopup.h"
#include "mvc/ui/team/TeamEditAnnouncePopup.h"
#include "mvc/ui/team/TeamExtendView.h"
#include "mvc/ui/team/TeamGuardInfo.h"
#include "mvc/ui/team/TeamMediator.h"
#include "mvc/ui/team/TeamMyApplyPopup.h"
#include "mvc/ui/team/TeamPlayerManagerPopup.h"
#include "mvc/ui/team/TeamPostRulePopup.h"
#include "mvc/ui/team/TeamRecruitFundPopup.h"
#include "mvc/ui/team/TeamRecruitPopup.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamSpecialAwardPopup.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ConfirmBody.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

using Scenes = SceneStateConstants;

static constexpr int32_t RANKING = 0, ACTIVITY = 1, HALL = 4; // tabs with which the screen can open

// The one table serves both the subscription and the dispatch, so a name cannot be listened to
// without having a method, nor the reverse. A new notification needs just a row here and a method
// that takes the body.
std::span<const UITeamMediator::Row> UITeamMediator::rows() {
    using M = UITeamMediator;
    // Static, because the returned span merely points to the rows, which must outlive this call.
    static constexpr Row rows[] = {
        // The clan screen
        {Names::SHOW_TEAM_VIEW, &M::showTeam},
        {Names::DISPOSE_TEAM_VIEW, &M::disposeTeam},
        {Names::SHOW_TEAM_ACTIVE_VIEW, &M::showActivity},
        {Names::SHOW_TEAM_BATTLE_HALL, &M::showHall},
        {Names::DISPOSE_TEAM_BATTLE_HALL, &M::disposeTeam},
        {Names::REFRESH_TEAM_INFO, &M::refresh},
        {Names::REFRESH_TEAM_RECRUIT, &M::refreshRecruit},
        {Names::TEAM_REFRESH, &M::markChanged},

        // Its popups
        {Names::SHOW_CREATE_TEAM_VIEW, &M::open<&UIManager::createTeam>},
        {Names::DISPOSE_CREATE_TEAM_VIEW, &M::dispose<&UIManager::createTeam>},
        {Names::SHOW_TEAM_ANN_VIEW, &M::showAnnounce},
        {Names::DISPOSE_TEAM_ANN_VIEW, &M::dispose<&UIManager::teamAnnounce>},
        {Names::SHOW_TEAM_EXTEND_VIEW, &M::open<&UIManager::teamExtendView>},
        {Names::DISPOSE_TEAM_EXTEND_VIEW, &M::dispose<&UIManager::teamExtendView>},
        {Names::SHOW_TEAM_ACTIVE_RULE_POPUP, &M::open<&M::_activeRule>},
        {Names::DISPOSE_TEAM_ACTIVE_RULE_POPUP, &M::dispose<&M::_activeRule>},
        {Names::SHOW_TEAM_POST_RULE_POPUP, &M::open<&M::_postRule>},
        {Names::DISPOSE_TEAM_POST_RULE_POPUP, &M::dispose<&M::_postRule>},
        {Names::SHOW_TEAM_APPLY_MANAGE_POPUP, &M::showApplyManage},
        {Names::DISPOSE_TEAM_APPLY_MANAGE_POPUP, &M::dispose<&M::_applyManage>},
        {Names::SHOW_TEAM_MY_APPLY_POPUP, &M::showMyApply},
        {Names::DISPOSE_TEAM_MY_APPLY_POPUP, &M::dispose<&M::_myApply>},
        {Names::CANCEL_APPLY_SUCCESS, &M::cancelApply},
        {Names::SHOW_TEAM_PLAYER_MANAGE_POPUP, &M::showPlayerManage},
        {Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP, &M::dispose<&M::_playerManage>},
        {Names::ASSIGN_AWARD_SUCCESS, &M::assigned},
        {Names::SHOW_TEAM_RECRUITE_POPUP, &M::showRecruit},
        {Names::DISPOSE_TEAM_RECRUITE_POPUP, &M::dispose<&M::_recruit>},
        {Names::SHOW_TEAM_RECRUITE_FUND_POPUP, &M::open<&M::_recruitFund>},
        {Names::DISPOSE_TEAM_RECRUITE_FUND_POPUP, &M::dispose<&M::_recruitFund>},
        {Names::SHOW_TEAM_AWARD_POPUP, &M::showMemberGifts},
        {Names::SHOW_NEXT_LEVEL_AWARD, &M::showNextLevel},
        {Names::DISPOSE_TEAM_AWARD_POPUP, &M::dispose<&M::_award>},
        {Names::SHOW_TEAM_SPECIAL_AWARD_POPUP, &M::showTeamGifts},
        {Names::DISPOSE_TEAM_SPECIAL_AWARD_POPUP, &M::dispose<&M::_award>},
        {Names::DISPOSE_ALL_POPUP, &M::disposeAll},

        // Squads
        {Names::SHOW_TEAM_BATTLE_SELECT, &M::showSelect},
        {Names::DISPOSE_TEAM_BATTLE_SELECT, &M::disposeSelect},
        {Names::SHOW_TEAM_INFO_LEFT, &M::showInfoLeft},
        {Names::DISPOSE_TEAM_INFO_LEFT, &M::disposeInfoLeft},
        {Names::SHOW_TEAM_BATTLE_ROOM_VIEW, &M::showRoom},
        {Names::RETURN_TEAM_BATTLE_ROOM_VIEW, &M::returnRoom},
        {Names::LEAVE_TEAM_BATTLE_ROOM_VIEW, &M::leaveRoom},
        {Names::DISPOSE_TEAM_BATTLE_ROOM_VIEW, &M::disposeRoom},
        {Names::SHOW_TEAM_INVITE_POPUP, &M::showInvite},
        {Names::DISPOSE_TEAM_INVITE_POPUP, &M::dispose<&M::_invite>},
        {Names::SHOW_RECEIVE_TEAM_INVITE_POPUP, &M::invited},
        {Names::DISPOSE_RECEIVE_TEAM_INVITE_POPUP, &M::nothing},

        // Popups of an older clan screen, which nothing opens
        {Names::SHOW_TEAM_APPLY_VIEW, &M::nothing},
        {Names::DISPOSE_TEAM_APPLY_VIEW, &M::dispose<&UIManager::teamApply>},
        {Names::SHOW_TEAM_MANAGE_VIEW, &M::showOldPlayerManage},
        {Names::DISPOSE_TEAM_MANAGE_VIEW, &M::dispose<&UIManager::teamManage>},
    };
    return rows;
}

std::vector<std::string> UITeamMediator::listNotificationInterests() {
    std::vector<std::string> names;
    for (const Row& row : rows()) names.emplace_back(row.name);
    return names;
}

void UITeamMediator::handleNotification(const Notification& notification) {
    // The first row with the name wins, so a second row for the same name would never run. A name
    // without a row is ignored.
    for (const Row& row : rows())
        if (row.name == notification.name) return (this->*row.action)(notification.body);
}

// --- Popups ------------------------------------------------------------------------------------------------------

/// Shows a popup and puts it into its slot. Closes the former one in the slot first, because nothing could close it
/// later.
template <class Popup>
void UITeamMediator::show(Ref<Popup>& slot, const Ref<Popup>& popup) {
    uiManager().closePopup(slot);
    slot = popup;
    uiManager().addPopup(popup);
}

// These two have no body, because they are used only inside `decltype`. They take a pointer to a
// slot apart: for `&UITeamMediator::_recruit`, `hostOf` yields `UITeamMediator` and `popupOf`
// yields `TeamRecruitPopup`.
template <class Host, class Popup>
static Host hostOf(Ref<Popup> Host::*);
template <class Host, class Popup>
static Popup popupOf(Ref<Popup> Host::*);

// The slot is a template argument, so that each instance has the signature which `Row` requires.
// The popup is made without arguments and the body is ignored; a popup that needs data has a
// method of its own.
template <auto slot>
void UITeamMediator::open(const Value&) {
    using Popup = decltype(popupOf(slot));
    // Must be `if constexpr`: a pointer to a field of `UIManager` cannot be applied to this
    // mediator, so the branch for the other host would not compile.
    if constexpr (std::is_same_v<decltype(hostOf(slot)), UITeamMediator>) show(this->*slot, make<Popup>());
    else show(uiManager().*slot, make<Popup>());
}
template <auto slot>
void UITeamMediator::dispose(const Value&) {
    // Finds the owner of the slot in the same way as `open`.
    if constexpr (std::is_same_v<decltype(hostOf(slot)), UITeamMediator>) uiManager().closePopup(this->*slot);
    else uiManager().closePopup(uiManager().*slot);
}

void UITeamMediator::showAnnounce(const Value& announcement) {
    show(uiManager().teamAnnounce, make<TeamEditAnnouncePopup>(announcement.toText()));
}

void UITeamMediator::showApplyManage(const Value&) {
    teamProxy()->getTeamApply(awaitHere(guarded(
        this, [this](const List<Ref<PIf>>& players) { show(_applyManage, make<TeamApplyManagePopup>(players)); })));
}

// As with the other popups that show data, the data are set before `show` puts the popup on
// screen. An empty list still opens it.
void UITeamMediator::showMyApply(const Value&) {
    teamProxy()->getSelfApplies(awaitHere(guarded(this, [this](const List<Ref<ApyIf>>& applications) {
        const auto popup = make<TeamMyApplyPopup>();
        popup->setUserData(toBody(applications));
        show(_myApply, popup);
    })));
}
// The popup and the clan screen exist independently of each other. Each one that is open gets the
// clan's id, and a missing one is skipped.
void UITeamMediator::cancelApply(const Value& teamId) {
    if (_myApply) _myApply->cancelApply(teamId.toInt32());
    if (const Ref<TeamView2>& team = uiManager().teamView) team->applyCancelSuccess(teamId.toInt32());
}

void UITeamMediator::showPlayerManage(const Value& member) {
    // `member` is captured by value, because the answer comes after this method has returned, when
    // the reference to the body may no longer be valid.
    teamProxy()->getTeamGiftsInfo(awaitHere(guarded(this, [this, member](const List<Ref<TGfIf>>& gifts) {
        const auto popup = make<TeamPlayerManagerPopup>(member.as<MIf>());
        popup->assignPanel->setUserData(toBody(gifts));
        show(_playerManage, popup);
    })));
}
// Leads the older screen's request to the present popup, which then lives in `_playerManage`.
void UITeamMediator::showOldPlayerManage(const Value& member) {
    sendNotification(Names::SHOW_TEAM_PLAYER_MANAGE_POPUP, member);
}
void UITeamMediator::assigned(const Value& giftId) {
    // The player may have closed the popup before the success is reported; then there is no panel
    // to update.
    if (_playerManage) _playerManage->assignPanel->refresh(giftId.toText());
}

void UITeamMediator::showRecruit(const Value&) {
    teamProxy()->getSelfRecruitInfo(awaitHere(guarded(this, [this](const Ref<RcutIf>& notice) {
        const auto popup = make<TeamRecruitPopup>();
        popup->setUserData(notice);
        show(_recruit, popup);
    })));
}

// Shares the slot `_award` with `showTeamGifts`, so opening one of the two closes the other, and
// the notifications that dispose them do the same thing.
void UITeamMediator::showMemberGifts(const Value&) {
    teamProxy()->getMemberGiftsInfo(awaitHere(guarded(this, [this](const List<Ref<MGfIf>>& gifts) {
        // Without gifts there is only an alert. `show` is not reached, so a popup that is already
        // in `_award` stays.
        if (gifts.empty()) return showAlert("noTeamAward");
        const auto popup = make<TeamSpecialAwardPopup>(false);
        popup->setUserData(toBody(gifts));
        show(_award, popup);
    })));
}
void UITeamMediator::showNextLevel(const Value&) {
    if (_award) _award->showNextLevel();
}
void UITeamMediator::showTeamGifts(const Value&) {
    // Unlike `showMemberGifts`, opens the popup for an empty list, too.
    teamProxy()->getTeamGiftsInfo(awaitHere(guarded(this, [this](const List<Ref<TGfIf>>& gifts) {
        const auto popup = make<TeamSpecialAwardPopup>();
        popup->setUserData(toBody(gifts));
        show(_award, popup);
    })));
}

// Goes through the notifications of the single popups instead of closing the slots here. Covers
// the popups kept in fields of this class except `_invite`, which `disposeRoom` closes, and also
// the side panel. A new popup field needs its name added here, or its popup will stay open when
// `showRoom` clears the screen.
void UITeamMediator::disposeAll(const Value&) {
    sendNotifications({Names::DISPOSE_TEAM_ACTIVE_RULE_POPUP, Names::DISPOSE_TEAM_POST_RULE_POPUP,
                       Names::DISPOSE_TEAM_APPLY_MANAGE_POPUP, Names::DISPOSE_TEAM_MY_APPLY_POPUP,
                       Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP, Names::DISPOSE_TEAM_RECRUITE_POPUP,
                       Names::DISPOSE_TEAM_RECRUITE_FUND_POPUP, Names::DISPOSE_TEAM_AWARD_POPUP,
                       Names::DISPOSE_TEAM_SPECIAL_AWARD_POPUP, Names::DISPOSE_TEAM_BATTLE_SELECT,
                       Names::DISPOSE_TEAM_INFO_LEFT});
}

// --- The clan screen ---------------------------------------------------------------------------------------------

/// Puts a screen into the desktop lobby.
static void place(const Ref<BaseObject>& view, const Rect& at) {
    // Uses only the corner of the rectangle, not its size. Without a lobby the view stays in its
    // field but is not displayed. The view may already have been placed: `showTeam` and `showRoom`
    // pass an existing one again.
    const Ref<ContainerView>& lobby = UIManager::instance().containerView;
    if (!lobby) return;
    view->setPosition(at.x, at.y);
    lobby->add(view);
}

/// Makes the clan screen. `UIManager::teamView` must be set before `TeamMediator` is made, which looks for the screen
/// there.
void UITeamMediator::makeTeamView() {
    // An existing screen keeps its mediator and its data, so callers need not check first.
    if (uiManager().teamView) return;
    uiManager().teamView = make<TeamView2>();
    LogicMediatorManager::instance().createMediator<TeamMediator>(TeamMediator::NAME);
}
void UITeamMediator::fillTeamView(int32_t tab) {
    // The screen is looked up when the answer arrives, not when the request is sent, because it
    // may have been closed in between. The answer is then dropped.
    teamProxy()->getTeamPlayerInfo(guarded(this, [tab](const Ref<TpIfR>& info) {
        if (const Ref<TeamView2> team = uiManager().teamView) team->initData(info, tab);
    }));
}

void UITeamMediator::showTeam(const Value&) {
    sendNotification(Names::DISPOSE_CHANNEL_SELECT);
    // The clan screen is already the current one and nothing has changed, so there is nothing to
    // load. `markChanged` sets `needRefresh` to get past this test.
    if (Scenes::fuState() == Scenes::TEAM_STATE && !teamProxy()->needRefresh) return;
    Scenes::setFuState(Scenes::TEAM_STATE);
    // The screen is made before the request, because `fillTeamView` drops an answer that finds no
    // screen. It is placed at once and gets its data later.
    makeTeamView();
    fillTeamView(RANKING);
    place(uiManager().teamView, places::FULL);
}

void UITeamMediator::showActivity(const Value&) {
    sendNotification(Names::DISPOSE_CHANNEL_SELECT);
    Scenes::setFuState(Scenes::TEAM_STATE);
    // An open screen switches to the page with the clan data it already has, without a request.
    // Only a new one is placed and filled from the server.
    if (const Ref<TeamView2> team = uiManager().teamView) {
        team->initData(team->teamInfo(), ACTIVITY);
    } else {
        makeTeamView();
        place(uiManager().teamView, places::FULL);
        fillTeamView(ACTIVITY);
    }
    sendNotification(Names::DISPOSE_TALK_VIEW);
}

/// Tells the player that he has no clan. If he is in a screen of the squads, leads him to the choice of modes.
void UITeamMediator::refuseWithoutClan() {
    showToast("noTeamBattletip");
    const int32_t scene = Scenes::state();
    if (scene != Scenes::TEAM_BATTLE_HALL_STATE && scene != Scenes::TEAM_BATTLE_ROOM_STATE &&
        scene != Scenes::TEAM_BATTLE_SELECT_STATE)
        return;
    // The table leads this name to `disposeTeam`, so it also ends the subscription to squad
    // invitations, which a player without a clan does not need.
    sendNotification(Names::DISPOSE_TEAM_BATTLE_HALL);
    sendNotification(Names::SHOW_CHANNEL_SELECT);
}

void UITeamMediator::showHall(const Value&) {
    sendNotification(Names::DISPOSE_TEAM_INFO_LEFT);
    sendNotification(Names::DISPOSE_CHANNEL_VIEW);
    teamProxy()->getTeamPlayerInfo(awaitHere(guarded(this, [this](const Ref<TpIfR>& info) {
        // An id of 0 or less means that the player has no clan, as in `TeamViewBase::hasTeam`.
        // Nothing of the hall has been opened yet at this point.
        if (info->tid <= 0) return refuseWithoutClan();
        Scenes::setState(Scenes::TEAM_BATTLE_HALL_STATE);
        // Subscribes to squad invitations again: closing a clan page over the hall may have ended the subscription.
        teamProxy()->addInviteBroadcast();
        // Must be read before `makeTeamView`, after which the slot is always set. A screen that
        // was already open only changes to the hall's tab and is not placed again.
        const bool open = static_cast<bool>(uiManager().teamView);
        if (!open) makeTeamView();
        // The data are already here, so the screen is filled before it is placed, and does not
        // first appear empty as it does in `showTeam`.
        uiManager().teamView->initData(info, HALL);
        if (!open) place(uiManager().teamView, places::FULL);
        sendNotifications({Names::DISPOSE_ANNO_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW, Names::DISPOSE_CHANNEL_SELECT,
                           Names::SHOW_TALK_VIEW});
    })));
}

// Serves the notifications for both the clan screen and the hall, since both are the same
// `TeamView2`. If no screen is open, it still ends the subscription and removes the mediator.
void UITeamMediator::disposeTeam(const Value&) {
    teamProxy()->removeInviteBroadcast();
    LogicMediatorManager::instance().removeMediator(TeamMediator::NAME);
    // Empties the slot before the screen is destroyed, so that an answer that comes later, or code
    // that runs during `destroy`, finds null and not a dying screen. The local reference keeps the
    // screen alive until the end.
    const Ref<TeamView2> team = std::exchange(uiManager().teamView, nullptr);
    if (!team) return;
    team->leaveParent();
    team->destroy();
}

void UITeamMediator::refresh(const Value&) {
    // Passes the index of the current tab, so that the reload does not throw the player back to
    // the first page: on the activity page, 1 goes to `initData` again.
    if (const Ref<TeamView2> team = uiManager().teamView) fillTeamView(team->rightPanel->tab->index());
}
void UITeamMediator::refreshRecruit(const Value&) {
    if (const Ref<TeamView2> team = uiManager().teamView) team->rightPanel->refreshRecruitInfo();
}
// Loads nothing itself. It makes the menu's clan button signal the change, and the flag makes the
// next `showTeam` reload even if the clan screen is current.
void UITeamMediator::markChanged(const Value&) {
    if (!uiManager().menuView) return;
    uiManager().menuView->teamShine();
    teamProxy()->needRefresh = true;
}

// --- The choice of the squads' size ------------------------------------------------------------------------------

void UITeamMediator::showSelect(const Value&) {
    teamProxy()->getTeamPlayerInfo(awaitHere(guarded(this, [this](const Ref<TpIfR>& info) {
        if (info->tid > 0) {
            teamProxy()->addInviteBroadcast();
            sendNotifications({Names::DISPOSE_ANNO_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW, Names::DISPOSE_CHANNEL_SELECT,
                               Names::SHOW_TALK_VIEW});
            // Hands over the data just received, so that `showInfoLeft` needs no request of its
            // own.
            sendNotification(Names::SHOW_TEAM_INFO_LEFT, info);
            sendNotification(Names::SHOW_CHANNEL_TEAM);
            Scenes::setState(Scenes::TEAM_BATTLE_SELECT_STATE);
            sendNotification(Names::UPDATA_TALK_STATE);
        } else {
            refuseWithoutClan();
        }
        if (const Ref<IFriendView>& friends = uiManager().friendView) friends->showHall();
    })));
    // Stands outside the callback, so it runs right after the request is sent, and also for a
    // player without a clan.
    teamProxy()->removeSquadBroadcast();
}
void UITeamMediator::disposeSelect(const Value&) { sendNotification(Names::DISPOSE_TEAM_INFO_LEFT); }

void UITeamMediator::showInfoLeft(const Value& info) {
    // An existing panel stays as it is and the new data are ignored. To show other data, dispose
    // of the panel first.
    if (_infoLeft) return;
    _infoLeft = make<TeamGuardInfo>("ui.BGroupInfoView2");
    _infoLeft->setUserData(info);
    place(_infoLeft, places::SIDE);
}
void UITeamMediator::disposeInfoLeft(const Value&) {
    // Several paths lead here, such as `disposeSelect`, `showHall` and `disposeAll`. The first one
    // empties the field, the next finds null and returns.
    const Ref<TeamGuardInfo> panel = std::exchange(_infoLeft, nullptr);
    if (!panel) return;
    panel->leaveParent();
    panel->destroy();
}

// --- The squad's room --------------------------------------------------------------------------------------------

void UITeamMediator::showRoom(const Value& squad) {
    sendNotification(Names::DISPOSE_WAREHOUSE_VIEW);
    sendNotification(Names::DISPOSE_STORE_VIEW);
    // Leaves `TEAM_STATE`, because the clan screen is closed below. Otherwise `showTeam` would
    // take it for the current screen and return without opening it.
    Scenes::setFuState(0);
    sendNotification(Names::SHOW_TALK_VIEW);
    sendNotification(Names::RESET_CHATVIEW_VIESIBLE, true);
    // Two of these names come back to this class: `DISPOSE_ALL_POPUP` runs `disposeAll`, and
    // `DISPOSE_TEAM_VIEW` runs `disposeTeam`, which also ends the subscription to invitations.
    sendNotifications({Names::DISPOSE_CHANNEL_VIEW, Names::DISPOSE_INVITE_VIEW, Names::DISPOSE_ANNO_VIEW,
                       Names::DISPOSE_LOAD_VIEW, Names::DISPOSE_LADDER_LEFT_VIEW, Names::DISPOSE_LD_WP_UP_VIEW,
                       Names::DISPOSE_LD_DETAIL_VIEW, Names::DISPOSE_LD_RULE_VIEW, Names::DISPOSE_RENE_LIST_VIEW,
                       Names::DISPOSE_ACT, Names::REFRESH_BTN, Names::DISPOSE_ALL_POPUP, Names::DISPOSE_TEAM_VIEW,
                       Names::DISPOSE_CHANNEL_SELECT});
    Scenes::setState(Scenes::TEAM_BATTLE_ROOM_STATE);
    warehouseProxy()->checkBombPackage();
    // An existing room is kept with its mediator, and `squad` is then ignored; the room is only
    // placed again. A room for another squad needs `disposeRoom` first.
    if (!_room) {
        _room = make<TeamBattleRoomView>(warehouseProxy()->packages);
        // The room gets its squad before its mediator is made.
        _room->setUserData(squad);
        LogicMediatorManager::instance().createViewMediator<TeamBattleRoomMediator>(TeamBattleRoomMediator::NAME,
                                                                                    _room);
    }
    place(_room, places::FULL);
    if (teamProxy()->lastBattle) loginProxy()->enterLastBattle();
}
// Only sends the request; it does not open the room itself.
void UITeamMediator::returnRoom(const Value&) { teamProxy()->returnSquad(); }

void UITeamMediator::disposeRoom(const Value&) {
    LogicMediatorManager::instance().removeMediator(TeamBattleRoomMediator::NAME);
    // The popup for inviting members belongs to the room, and `disposeAll` does not cover it, so
    // it must be closed here.
    uiManager().closePopup(_invite);
    const Ref<TeamBattleRoomView> room = std::exchange(_room, nullptr);
    if (!room) return;
    room->leaveParent();
    room->destroy();
}
void UITeamMediator::leaveRoom(const Value&) {
    teamProxy()->leaveSquad(guarded(this, [this](const Ref<LvSdR>& reply) {
        constexpr int32_t gone = 0, inBattle = 1;
        // The room closes only when the server confirms with `st` 0. With 1 the alert says that
        // the battle has started, with another value it is the general error, and in both cases
        // the player stays in the room.
        if (reply->st != gone) return showAlert(reply->st == inBattle ? "teamBattleStarted" : "teamError");
        disposeRoom({});
        sendNotification(Names::SHOW_TEAM_BATTLE_HALL);
    }));
}

// --- Invitations into a squad ------------------------------------------------------------------------------------

void UITeamMediator::showInvite(const Value&) {
    teamProxy()->getTeamMembersOnline(awaitHere(guarded(this, [this](const List<Ref<BTmt>>& members) {
        const auto popup = make<TeamInvitePopup>();
        // The popup does not act itself: "sure" leads to `invite` and "cancel" to `closeInvite`.
        // Both are connected before the popup is shown.
        popup->addEventListener("sure", bind(this, &UITeamMediator::invite));
        popup->addEventListener("cancel", bind(this, &UITeamMediator::closeInvite));
        popup->setDataProvider(members);
        show(_invite, popup);
    })));
}
void UITeamMediator::closeInvite() { sendNotification(Names::DISPOSE_TEAM_INVITE_POPUP); }

// Takes the chosen ids from the event, sends the invitations and closes the popup without waiting
// for an answer.
void UITeamMediator::invite(InviteEvent& event) {
    teamProxy()->inviteTeamMember(listFrom<UserID>(event.ids));
    closeInvite();
}

/// Asks whether to accept an invitation. The question keeps its squad's id, because another invitation may come
/// meanwhile.
void UITeamMediator::invited(const Value& body) {
    const InvBTmtBc& invitation = *body.as<InvBTmtBc>();
    // `nk` comes with the message and goes into a formatted text, so it is escaped to keep markup
    // characters in it from taking effect. Only the id is captured, so the question does not
    // depend on the message staying alive.
    sendNotification(Names::SHOW_CONFIRM_POPUP,
                     make<ConfirmBody>(lang("teamInviteTip", escapeMarkup(invitation.nk)),
                                       guarded(this, [this, sid = invitation.sid] { acceptInvite(sid); })));
}

// `enterSquad` is passed without an object, so accepting works even when the clan screen is closed
// and no `TeamMediator` exists.
void UITeamMediator::acceptInvite(int32_t sid) { teamProxy()->applyTeamInvite(sid, TeamMediator::enterSquad); }

} // namespace qm
