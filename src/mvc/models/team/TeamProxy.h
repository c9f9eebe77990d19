#pragma once
#include "mvc/base/BaseProxy.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

struct LdBgnRe;
struct LdBgnReI;
struct LdQBtl;

/// Clans, their squads and clan battles. Data about clans isn't kept here: each operation asks the server and passes
/// the reply to its caller. The squad is kept, also during its battle.
class TeamProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "TeamProxy";
    TeamProxy() : BaseProxy(NAME) {}
    template <class Answer>
    using Callback = Function<void(const Answer&)>;

    // --- The player's clan ---------------------------------------------------------------------------------------
    bool needRefresh = true; // the clan screen must load its data again
    void getTeamPlayerInfo(const Callback<Ref<TpIfR>>& callback);
    void getTeamInfo(const Callback<Ref<TIfR>>& callback);
    void getTeamBattlesInfo(const Callback<Ref<TBtls>>& callback);
    void updateAnnounce(const std::string& text, const Callback<Ref<UpdtTmAR>>& callback);
    void expandTeamVolume(int32_t members, const Callback<Ref<ExpdVR>>& callback);
    void quitTeam(const Callback<Ref<QtTR>>& callback);
    void dismiss(const Callback<Ref<TDmsR>>& callback);
    /// `operIndex`: `MbMg::FIRE` to dismiss the member, or the post to give him. Giving him the leader's post hands the
    /// clan over to him.
    void memberManage(const Ref<UserID>& target, int32_t operIndex, const Callback<Ref<MbMgR>>& callback);

    // --- All clans -----------------------------------------------------------------------------------------------
    // `pageIndex` is the place of the first one wanted, `type` a squad's size on the wire, 0 for a search
    void getTeamsInfo(const std::string& searchKey, int32_t pageIndex, int32_t type,
                      const Callback<Ref<TIfsR>>& callback);
    void createTeam(const std::string& name, const Callback<Ref<CrtTmR>>& callback);

    // --- Looking for a clan, and for members ---------------------------------------------------------------------
    void applyJoinTeam(int32_t teamId, const Callback<Ref<ApyJTR>>& callback);
    void cancelApply(int32_t teamId, const Callback<Ref<ClApyR>>& callback);
    void getSelfApplies(const Callback<List<Ref<ApyIf>>>& callback);
    void getTeamApply(const Callback<List<Ref<PIf>>>& callback);
    void agreeTeamApply(const Ref<UserID>& target, int32_t agree, const Callback<Ref<AgrTAR>>& callback); // 0: admit
    void agreeTeamApplyAll(int32_t agreeAll, const Callback<Ref<AgrTAAR>>& callback);                     // 0: admit
    void getRecruitInfo(const Callback<List<Ref<RcutIf>>>& callback);
    void getSelfRecruitInfo(const Callback<Ref<RcutIf>>& callback); // null if the clan isn't recruiting
    void publishRecruit(const Ref<PbRcut>& recruitInfo, const Callback<Ref<PbRcutR>>& callback);
    void callOffRecruit(const Callback<Ref<CfRcutR>>& callback);

    // --- Gifts ---------------------------------------------------------------------------------------------------
    void getGiftsSimpleInfo(const Callback<Ref<GfSpIfR>>& callback); // the only one here without a busy indicator
    void getMemberGiftsInfo(const Callback<List<Ref<MGfIf>>>& callback);
    void getMemberGift(int32_t giftId, int32_t gid, const Callback<Ref<GtMGfR>>& callback);
    void getTeamGiftsInfo(const Callback<List<Ref<TGfIf>>>& callback);
    void assignTeamGift(const Ref<UserID>& target, const std::string& giftId, const Callback<Ref<AsTGfR>>& callback);

    // --- Squads --------------------------------------------------------------------------------------------------
    // `listSquad` and `quickJoinSquad` look for squads of the `ChosenSquadSize`.
    void enterTeamZone(const Callback<Ref<EtBgtR>>& callback);
    void listSquad(const Callback<List<Ref<SdIf>>>& callback);
    void quickJoinSquad(const Callback<Ref<JsdR>>& callback);
    void joinSquad(int32_t sid, const Callback<Ref<JsdR>>& callback);
    void applyTeamInvite(int32_t sid, const Callback<Ref<JsdR>>& callback);
    void leaveSquad(const Callback<Ref<LvSdR>>& callback);
    /// Leaves the squad and its search without waiting for the answer. The caller changes the screens.
    void abandonSquad(bool tellsServer);
    void kickPlayer(const std::string& account, const Callback<Ref<BTKickR>>& callback);
    void squadPrepare(const Callback<Ref<SdPrpRe>>& callback); // switches between ready and not ready
    void getTeamMembersOnline(const Callback<List<Ref<BTmt>>>& callback);
    void inviteTeamMember(const List<Ref<UserID>>& players);

    int32_t lc = 0;                                                          // the squad's wins in a row
    const List<Ref<SdMBcIf>>& squadPlayers() const { return _squadPlayers; } // the squad room shows this very list
    void returnSquad(); // reopens the squad's room, or the hall if the player is in no squad any more
    void addSquadBroadcast();
    void removeSquadBroadcast();
    void addInviteBroadcast();
    void removeInviteBroadcast();

    // --- The way into a clan battle and back ---------------------------------------------------------------------
    void squadBeginMatch(const Callback<Ref<BgSdMtR>>& callback);
    void cancelTeamMatch(const Callback<Ref<ClSdMtR>>& callback);
    Ref<JnBTBI> teamBattleInfo; // server and clans of the last battle
    void goTeamSquadView();
    void removeServerHandler(); // stops listening to the battle's messages

    // --- An unfinished battle, at the login ----------------------------------------------------------------------
    bool lastBattle = false; // true only while the return to the unfinished battle is being requested
    void continueLastBattle(const Ref<JnBTBI>& battle);
    void ignoreLastBattle();

private:
    // --- Squads --------------------------------------------------------------------------------------------------
    void join(const std::string& servlet, const Value& request, const Callback<Ref<JsdR>>& callback,
              bool isInvited = false);
    void keep(const JsdR& squad);
    void forgetSquad();
    bool isInSquad() const;
    void squadBroadcast(const Value& message);
    void inviteBroadcast(const Value& message);
    void removeMember(const LvSdBc& left);
    void notReady(const std::string& account);
    Ref<SdMBcIf> member(const std::string& account) const; // or null

    // --- Battles -------------------------------------------------------------------------------------------------
    void waitBattleInfo(const Value& message);
    void resumed(const Value& message);
    void join(const JnBTBI& battle, const Function<void(bool reached)>& onFail);
    void endSearch(); // ends a search that has led into no battle
    void beginGame(const Value& message);
    void begin(const LdBgnRe& begins);
    void setPlayer(const LdBgnReI& record);
    void exitGame(const Value& message);
    void left(const LdQBtl& message);

    List<Ref<SdMBcIf>> _squadPlayers;
    int32_t _sid = 0;
    bool _broadcastOpened = false;
};

} // namespace qm
