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
    void getLadderChannelInfo(const Callback<GlCInfRe>& callback);          // and into the ladder's zone
    void getLadderInfoButNotEnter(const Callback<GlCInfRe>& callback = {}); // never called: the own record has it
    void getPersonalMatchInfo(const Callback<GlMInfRe>& callback);
    void getPlayerLadderInfo(const Callback<GlInfRe>& callback);
    void getPlayerLadderCurveInfo(const Callback<VDInfRe>& callback);
    void getTops(int32_t num, const Callback<GldTRe>& callback);
    void getLadderSeasonRanking(int32_t ladderSeason, const Callback<GSnRkR>& callback);

    // --- The search, and the battle that it finds: "START_LADDER_GAME" says that the room model holds it ---------
    bool isMatching = false;
    bool isInSingleMatchView = false; // the match screen has made its checks since the last channel screen or battle
    bool isInTeamMatchView = false;
    Ref<LadderBattleVO> ladderBattle;                                                // the player's own record in it
    void matchGame(int32_t modeId, int32_t mapId, const Callback<BgMtRe>& callback); // -1: any
    void cancelGame(const Function<void(int32_t r)>& callback); // 0 cancelled. Not called once the battle is joined
    /// Calls back once the player searches nothing by himself. When it is too late for that he reads so, and stays.
    void endOwnSearch(const Function<void()>& callback);
    void waitLadderBattleInfo(const Value& message);

    // --- After it ------------------------------------------------------------------------------------------------
    void goMatchView();            // the player has left it
    void resetSingleGameInfo();    // its result is closed
    void removeOtherTeamPlayers(); // ... of a team
    bool lastBattle = false;       // the match screen opens to go on with an interrupted one
    void continueLastBattle(const Ref<JoinLadderBattleInfo>& info);
    void ignoreLastBattle();

    // --- The relay -----------------------------------------------------------------------------------------------
    // It takes the server's messages and gives those of the battle to the logic worker, the others to `register_`ed ones.
    void dispatchController(const Value& data);
    void regDispatch();
    void removeDispatch();
    void register_(const Function<void(const Value&)>& method);
    void remove(const Function<void(const Value&)>& f);

    // --- The team ------------------------------------------------------------------------------------------------
    HashMap<Ref<PlayerBattleVO>> teamPlayers; // by battle id, the leader first; empty without a team
    int32_t tid = 0;                          // of the invitation that is shown
    bool changeHost = false;                  // the last member who left has led it
    Ref<LCgTmBc> teamChoice;                  // its leader's mode and map, for screens that open later; none of his own
    void createTeam(const Function<void()>& callback);
    void joinTeam(const Callback<ETmBRe>& callback);
    void getInviteFriends(const Callback<InvTmtRe>& callback);
    void invitePlayer(const List<std::string>& ids); // accounts
    void kickOutPlayer(const std::string& a, const Function<void()>& callback);
    void leaveTeam(const Function<void()>& callback);
    /// Ends search and team without waiting for the answer, for something that brings its own screens.
    void abandonLadder(bool tellsServer);
    void ready(const Function<void(int32_t pp)>& callback); // or not any more
    void setModeMap(int32_t modeId, int32_t mapId, const Callback<LCgTmRe>& callback);
    void registerReInvite(); // hears invitations
    void resetTeamGameInfo();

    // --- Ladder weapons ------------------------------------------------------------------------------------------
    void upgradeWeapon(const Ref<WeaponVO>& w, const Ref<WeaponVO>& n,
                       const Callback<WeaponVO>& callback);                               // n: the next
    void isSeasonKing(const Callback<IsSnKngR>& callback);                                // called when he was one
    void canKingWeaponBuy(const Ref<WeaponVO>& weapon, const Function<void()>& callback); // called when he may

    // --- The clock -----------------------------------------------------------------------------------------------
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

    HandlerList<const Value&> _serverNofityHandlers; // of the relay
};

} // namespace qm
