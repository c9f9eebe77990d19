#pragma once
#include "mvc/base/BaseProxy.h"
#include "mvc/base/RoomModel.h"
#include "platform/core/HandlerList.h"
#include "platform/data/HashMap.h"
#include "platform/loop/Timer.h"

namespace qm {

class PackageVO;
class PlayerBattleVO;
class RoomSetVO;
class RoomVO;
class RuleConfig;
struct BulletHit;
struct CNA;
struct JoinRoomReInfo;
struct JoinRoomReSelf;
struct LdBgnReI;
struct PlayerLeaveRoomRe;
struct PNN;

/// The room that the player is in. Ladder, clan, competition and challenge also fill `room` and `players` before their
/// battles, because the start and the end of every battle use both.
class RoomProxy : public BaseProxy, public RoomModel {
public:
    using Players = HashMap<Ref<PlayerBattleVO>>; // by the player's id in battles, `bID`
    static constexpr const char* NAME = "RoomProxy";
    RoomProxy() : BaseProxy(NAME) {}

    Ref<RoomVO> room;
    Players players;                         // those in the room; during a battle, those in the battle; else empty
    Players roomPlayers;                     // those in the room, kept here during a battle; else empty
    HashMap<Ref<PackageVO>> currentPackages; // the player's weapon packages for the battle

    bool isInRoom = false;       // the room screen has shown this room
    bool quitFromBattle = false; // true makes room and match screens check for broken weapons when they open
    bool isSurvivalTip = false;  // the warning of a full storage has been shown in this room

    // --- Into a room and out of it -------------------------------------------------------------------------------
    void createRoom(const Ref<RoomSetVO>& settings);
    /// Calls back when the player is in. `isInvite`: 1 by accepting an invitation, 2 otherwise.
    void joinRoom(const Ref<RoomVO>& rm, const Function<void()>& callback = {}, int32_t isInvite = 2);
    void leaveRoom();
    /// Leaves the room without asking the server: forgets it, closes its screens and shows the hall.
    void goHall();
    /// Leaves the room, if the player is in one. The caller changes the screens.
    void abandonRoom();

    // --- In the room ---------------------------------------------------------------------------------------------
    void setRoom(int32_t type, int32_t value); // as in `RoomSetEvent`
    void selectTeam(int32_t team);
    void ready(int32_t status); // 1 ready, 0 not
    void kickPlayer(const Ref<PlayerBattleVO>& datas);
    void checkWeapons();   // when the room's screen opens: warns of broken and expired weapons
    void resetRoomInfo();  // after a battle: the room waits again, and nobody is ready
    void buildAIPlayers(); // fills `players` with ten; the fifth is the player himself

    // --- Counts the host's delay in starting: sends "RESET_ROOM_TIME" each second, for 120 s ---------------------
    void startOprTimer(); // does nothing if it runs already
    void cleanTimer();

    // --- Into a battle and back ----------------------------------------------------------------------------------
    void startGame();  // for the host
    void joinBattle(); // enters a battle that runs already, unless the player is on his way into it
    void enterBattle() override;
    void exitBattle() override;
    void quitBattle(const Value& result);

    // --- The relay -----------------------------------------------------------------------------------------------
    // Messages of the server: those of a battle go to the logic worker, the others to handlers added by `register_`.
    void dispatchController(const Value& data);
    void regDispatch();
    void removeDispatch();
    void register_(const Function<void(const Value&)>& method);
    void remove(const Function<void(const Value&)>& f);
    void rename(const std::string& n); // sends the name that an invited guest has chosen
    /// While an invited guest loads a running battle, shows him who kills whom there.
    void sendKillInfoToLoading(const BulletHit& message);

private:
    struct Statics {
        HandlerList<const Value&> methods;
    };
    static Statics& s();

    // The room's handlers, in the order in which they get a message.
    void setRoomInfo(const Value& message);
    void readyResult(const Value& message);
    void setTeam(const Value& message);
    void startGameRe(const Value& message);
    void getBroadCastInfo(const Value& message);
    void kickPlayerResult(const Value& message);
    void leaveResult(const Value& message);
    void joinBattleB(const Value& message);
    void joinBattleF(const Value& message);
    void battleOver(const Value& message);
    void waitRoomBattleInfo(const Value& message);
    void beginGame(const Value& message);
    void broadCastBeginBattle(const Value& message);
    void readyFail(const Value& message); // called by `ZNetManager` directly, not by `dispatchController`

    // --- Battles -------------------------------------------------------------------------------------------------
    void addBattlePlayer(const LdBgnReI& record);
    void ownQuit();
    void otherQuit(int32_t bid);
    void chooseName(const CNA& message);
    void renamed(const PNN& message);

    void regHandlers();
    void removeHandlers();

    void created(int32_t id, const Ref<RoomSetVO>& settings);
    void createRefused(int32_t rlt);
    void joined(const JoinRoomReSelf& reply, const Function<void()>& callback);
    void joinRefused(int32_t rlt);
    void takeSettings(const JoinRoomReInfo& info, int32_t playerCount);
    void enterRoom(); // notes that the player is in a room, and empties its lists
    void forgetRoom();
    void showHall();

    void applySetting(int32_t type, int32_t value);
    void setMode(int32_t modeId);
    void setWinRule(const std::string& shown, const Ref<RuleConfig>& rule);
    void left(const PlayerLeaveRoomRe& message);
    void becomeHost(const PlayerBattleVO& own);

    Players& roomList() { return inBattle_ ? roomPlayers : players; }
    static bool isSelf(int32_t battleId);
    static Ref<PlayerBattleVO> self(const Players& list);
    void updateList(); // on the screen, unless something covers the room
    void onTimer();

    /// The player has created or joined a room, and `players` and `roomPlayers` list who is in it. False for battles
    /// without a room, such as ladder battles: they only fill `players`.
    bool hasLists_ = false;
    bool inBattle_ = false;
    Ref<Timer> timer_;
    int64_t startTime_ = 0;
};

} // namespace qm
