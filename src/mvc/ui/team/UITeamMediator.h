#pragma once
#include "mvc/base/BaseMediator.h"

#include <span>

namespace qm {

class BaseObject;
class TeamActiveRulePopup;
class TeamApplyManagePopup;
class TeamBattleRoomView;
class TeamGuardInfo;
class TeamInvitePopup;
class TeamMyApplyPopup;
class TeamPlayerManagerPopup;
class TeamPostRulePopup;
class TeamRecruitFundPopup;
class TeamRecruitPopup;
class TeamSpecialAwardPopup;
struct InviteEvent;
struct JsdR;
struct TpIfR;

/// Opens and closes all screens of clans and their squads. If a screen needs the server's data, fetches that first.
class UITeamMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UITeamMediator";
    UITeamMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    struct Row {
        const char* name;
        void (UITeamMediator::*action)(const Value& body);
    };
    static std::span<const Row> rows();

    // --- Popups, each in a field or a slot of the UI manager -----------------------------------------------------
    // The shorter forms are for the table
    template <class Popup>
    void show(Ref<Popup>& slot, const Ref<Popup>& popup);
    template <auto slot>
    void open(const Value&);
    template <auto slot>
    void dispose(const Value&);
    void showAnnounce(const Value& text);
    void showApplyManage(const Value&);
    void showMyApply(const Value&);
    void cancelApply(const Value& teamId);
    void showPlayerManage(const Value& member);
    void showOldPlayerManage(const Value& member);
    void assigned(const Value& giftId);
    void showRecruit(const Value&);
    void showMemberGifts(const Value&);
    void showNextLevel(const Value&);
    void showTeamGifts(const Value&);
    void disposeAll(const Value&);

    // --- The clan screen, which holds the squads, too ------------------------------------------------------------
    void showTeam(const Value&);
    void showActivity(const Value&);
    void refuseWithoutClan();
    void showHall(const Value&);
    void makeTeamView();
    void fillTeamView(int32_t tab);
    void disposeTeam(const Value&);
    void refresh(const Value&);
    void markChanged(const Value&);
    void refreshRecruit(const Value&);

    // --- The choice of the squads' size, beside which the clan stands --------------------------------------------
    void showSelect(const Value&);
    void disposeSelect(const Value&);
    void showInfoLeft(const Value& info);
    void disposeInfoLeft(const Value&);

    // --- The squad's room ----------------------------------------------------------------------------------------
    void showRoom(const Value& squad);
    void returnRoom(const Value&);
    void leaveRoom(const Value&);
    void disposeRoom(const Value&);
    void showInvite(const Value&);
    void closeInvite();
    void invite(InviteEvent& event);
    void invited(const Value& invitation);
    void acceptInvite(int32_t sid);
    void nothing(const Value&) {}

    Ref<TeamActiveRulePopup> _activeRule;
    Ref<TeamPostRulePopup> _postRule;
    Ref<TeamApplyManagePopup> _applyManage;
    Ref<TeamMyApplyPopup> _myApply;
    Ref<TeamPlayerManagerPopup> _playerManage;
    Ref<TeamRecruitPopup> _recruit;
    Ref<TeamRecruitFundPopup> _recruitFund;
    Ref<TeamSpecialAwardPopup> _award;
    Ref<TeamInvitePopup> _invite;
    Ref<TeamBattleRoomView> _room;
    Ref<TeamGuardInfo> _infoLeft;
};

} // namespace qm
