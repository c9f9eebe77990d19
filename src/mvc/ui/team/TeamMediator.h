#pragma once
#include "mvc/models/Notices.h"
#include "mvc/ui/friend/PlayerMenuMediator.h"

#include <span>

namespace qm {

class Question;
class TeamEvents;
struct JsdR;
struct MbMgR;
struct UserID;

/// Carries out the requests of the clan screen. Exists as long as that screen, which must be in `UIManager::teamView`
/// before this mediator is registered. If the server's reply arrives after the screen has closed, what the request cost
/// is still subtracted from the player's money, and he is still informed.
class TeamMediator : public PlayerMenuMediator {
public:
    static constexpr const char* NAME = "TeamMediator";
    TeamMediator();

    void onRegister() override;
    void onRemove() override;

    /// Enters the squad's room, or tells the player why that isn't possible.
    static void enterSquad(const Ref<JsdR>& squad);

private:
    /// A request of the clan screen and its handler. Each source file lists those that it handles.
    struct Row {
        const char* event;
        void (TeamMediator::*action)(TeamEvents&);
    };
    static std::span<const Row> clanRows(), memberRows(), recruitRows();
    template <class F>
    static void eachRow(F&& f);

    struct CodeText {
        int32_t code;
        std::string text;
    };
    /// Shows the text for a reply's code as a red toast. `others`: for codes that aren't in `texts`.
    static void refuse(int32_t code, std::initializer_list<CodeText> texts, const std::string& others = "");
    void refuseFriend(std::string_view key) override { showAlert(key); }
    static Ref<UserID> userOf(const std::string& account);
    static void pay(double price, bool paidCurrency);
    static void leaveClan(const char* toast);

    // --- The clan ------------------------------------------------------------------------------------------------
    void onGetTeamInfo(TeamEvents&);
    void onGetTeamsInfo(TeamEvents& event);
    void onGetBattleInfo(TeamEvents&);
    void onCreateTeam(TeamEvents& event);
    void onEditAnnounce(TeamEvents& event);
    void onExpandTeamVolume(TeamEvents& event);

    // --- Its squads ----------------------------------------------------------------------------------------------
    void onGetBattleRooms(TeamEvents&);
    void onJoinSquad(TeamEvents& event);

    // --- Members -------------------------------------------------------------------------------------------------
    void onMemberManage(TeamEvents& event);
    void memberManage(const Ref<TeamEvents>& operation);
    static void managed(const TeamEvents& operation, const MbMgR& reply);
    void onQuitTeam(TeamEvents&);
    void onDismiss(TeamEvents&);
    void onAssignAward(TeamEvents& event);
    void onGetMemberGift(TeamEvents& event);

    // --- Notices and applications --------------------------------------------------------------------------------
    void onGetRecruitInfo(TeamEvents&);
    void onApplyJoinTeam(TeamEvents& event);
    void onCancelApply(TeamEvents& event);
    void onAgreeTeamApply(TeamEvents& event);
    void onAgreeAll(TeamEvents& event);
    static void answerAll(int32_t answer, int32_t joining);
    void onPublishRecruit(TeamEvents& event);
    void onCancelRecruit(TeamEvents&);

    const Ref<Question> _alert;
    bool _initF = true; // whether the next list of squads switches the friends' panel to the tab of players in the hall
};

} // namespace qm
