#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/core/HandlerList.h"
#include "platform/data/HashMap.h"

namespace qm {

class LadderBattleVO;
class PlayerBattleVO;
class WeaponVO;
struct BgMtRe;
struct ETmBRe;
struct GSnRkR;
struct GlCInfRe;
struct GlInfRe;
struct GlMInfRe;
struct GldTRe;
struct InvTmtRe;
struct IsSnKngR;
struct JoinLadderBattleInfo;
struct LCgTmBc;
struct LCgTmRe;
struct LdBcIf;
struct LdBgnReI;
struct VDInfRe;

/// The ranked ladder: the player's standing, the search for a match, its battle and the team.
class LadderProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "LadderProxy";
    LadderProxy() : BaseProxy(NAME) {}

    template <class Reply>
    using Callback = Function<void(const Ref<Reply>&)>;

    // --- Standing and rankings -----------------------------------------------------------------------------------
    void getLadderChannelInfo(const Callback<GlCInfRe>& callback); // also switches to the ladder's server
    /// Never calls back: the answer goes into the player's own record.
    void getLadderInfoButNotEnter(const Callback<GlCInfRe>& callback = {});
    void getPersonalMatchInfo(const Callback<GlMInfRe>& callback);
    void getPlayerLadderInfo(const Callback<GlInfRe>& callback);
    void getPlayerLadderCurveInfo(const Callback<VDInfRe>& callback);
    void getTops(int32_t num, const Callback<GldTRe>& callback);
    void getLadderSeasonRanking(int32_t ladderSeason, const Callback<GSnRkR>& callback);

    // --- The search for a battle; "START_LADDER_GAME": the room model holds the battle found ---------------------
    bool isMatching = false;
    /// These keep the match screens from looking for expired weapons each time they open. Each is set when its screen
    /// opens; the channel screen and the start of a battle reset both.
    bool isInSingleMatchView = false;
    bool isInTeamMatchView = false;
    Ref<LadderBattleVO> ladderBattle; // the player's own record in the battle
    void matchGame(int32_t modeId, int32_t mapId, const Callback<BgMtRe>& callback); // -1: any
    /// `r` 0: cancelled. Never calls back once the battle is being joined.
    void cancelGame(const Function<void(int32_t r)>& callback);
    /// Cancels the search that the player has begun without a team, if any, and calls back. If it is too late for that,
    /// a toast says so instead.
    void endOwnSearch(const Function<void()>& callback);
    void waitLadderBattleInfo(const Value& message);

    // --- After the battle ----------------------------------------------------------------------------------------
    void goMatchView();            // back to the lobby, for a player who has left the battle
    void resetSingleGameInfo();    // forgets battle and room
    void removeOtherTeamPlayers(); // forgets the battle, but not the team and its room
    bool lastBattle = false;       // true: on opening, the match screen returns the player to his unfinished battle
    void continueLastBattle(const Ref<JoinLadderBattleInfo>& info);
    void ignoreLastBattle();

    // --- The relay -----------------------------------------------------------------------------------------------
    // Messages of the server: those of a battle go to the logic worker, the others to handlers added by `register_`.
    void dispatchController(const Value& data);
    void regDispatch();
    void removeDispatch();
    void register_(const Function<void(const Value&)>& method);
    void remove(const Function<void(const Value&)>& f);

    // --- The team ------------------------------------------------------------------------------------------------
    HashMap<Ref<PlayerBattleVO>> teamPlayers; // keyed by battle id; the leader is the first entry; empty without a team
    int32_t tid = 0;                          // team of the invitation shown last
    bool changeHost = false;                  // the last member who left was the leader
    /// The mode and map that the leader has chosen, for match screens that open later. Null once this player has chosen
    /// them himself as the leader: his match screen remembers them.
    Ref<LCgTmBc> teamChoice;
    void createTeam(const Function<void()>& callback);
    void joinTeam(const Callback<ETmBRe>& callback);
    void getInviteFriends(const Callback<InvTmtRe>& callback);
    void invitePlayer(const List<std::string>& ids); // accounts
    void kickOutPlayer(const std::string& a, const Function<void()>& callback);
    void leaveTeam(const Function<void()>& callback);
    /// Ends search and team without waiting for the answer. The caller changes the screens.
    void abandonLadder(bool tellsServer);
    void ready(const Function<void(int32_t pp)>& callback); // switches between ready (`pp` 1) and not ready (0)
    void setModeMap(int32_t modeId, int32_t mapId, const Callback<LCgTmRe>& callback);
    void registerReInvite(); // starts listening for invitations into teams
    void resetTeamGameInfo();

    // --- Ladder weapons ------------------------------------------------------------------------------------------
    void upgradeWeapon(const Ref<WeaponVO>& w, const Ref<WeaponVO>& n,
                       const Callback<WeaponVO>& callback); // `n`: the next level of `w`
    void isSeasonKing(const Callback<IsSnKngR>& callback);  // only calls back if the player was a season king
    void canKingWeaponBuy(const Ref<WeaponVO>& weapon, const Function<void()>& callback); // only calls back if he may

    // --- Opening times -------------------------------------------------------------------------------------------
    bool isLadderOpenTime() const;
    bool isOpenKingWeaponBuy() const;

private:
    // --- On the way into a battle --------------------------------------------------------------------------------
    void searchAnswered(const BgMtRe& reply);
    void showPenalty(int32_t seconds); // for having left battles
    void stopWaiting();
    void join(const JoinLadderBattleInfo& info, const Function<void()>& onFail);
    void matchFailed();
    void answerLastBattle(bool goesOn);
    void lastBattleAnswered(const JoinLadderBattleInfo& info, const Value& message);
    void setPlayer(const LdBgnReI& record);

    // --- The relay's handlers of a battle ------------------------------------------------------------------------
    void beginGame(const Value& message);
    void broadCastBeginBattle(const Value& message);
    void exitGame(const Value& message);
    void battleOver(const Value& message);
    void ownExit();
    void otherExit(int32_t bid);
    void forgetBattle();
    void stopBattle();
    void listenAgain();

    // --- The team ------------------------------------------------------------------------------------------------
    void enterTeam(bool leads);
    void listenToTeam(bool on);
    void addMember(const Ref<PlayerBattleVO>& member);
    void removeMember(const Ref<PlayerBattleVO>& member);
    void keepChoice(int32_t mode, int32_t map);
    Ref<PlayerBattleVO> memberBy(const std::string& account) const;
    void reInvite(const Value& message);
    void receiveBroadCastInfo(const Value& message);
    void receiveKickOutPlayer(const Value& message);
    void receiveLeaveTeam(const Value& message);
    void receiveReadyBroadCast(const Value& message);
    void reSetModeMap(const Value& message);
    void reStartMatchBarodCast(const Value& message);
    void reCancelBarodCast(const Value& message);

    HandlerList<const Value&> _serverNofityHandlers; // added by `register_`
};

} // namespace qm
