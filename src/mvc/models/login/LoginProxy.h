#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/core/Secret.h"
#include "platform/loop/Timer.h"

namespace qm {

class PlayerVO;
class RoomVO;
struct GoCreAchiRe;
struct JnBTBI;
struct JoinLadderBattleInfo;
struct LoginRe;

/// Logs the player in, makes the player's own record, and fetches what the lobby needs before it opens. Also leads back
/// into a battle that was left unfinished, and from an invitation link into the inviter's room.
class LoginProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "LoginProxy";
    LoginProxy() : BaseProxy(NAME) {}

    /// Logs in as soon as the relay connection is up. `loadTime`: how long the tables and the interface took to load,
    /// in seconds.
    void checkPlayer(const std::string& account, const std::string& password, int32_t loadTime);
    /// Fetches what the lobby needs, then sends "GO_CHANNEL". Call it after a login, or once the first character
    /// exists.
    void getInitData();

    Ref<PlayerVO> chaPlayer;  // the same object as `chaPlayer` of `QMGameEngine`
    Ref<LoginRe> loginResult; // of the last successful login; each later hall list replaces its field `his`
    std::string account;      // ends with the id of the server that the account belongs to

    // --- A ladder or clan battle that was left unfinished in the last run ----------------------------------------
    void checkLastLadderBattle();
    void continueLastBattle();
    void ignoreLastBattle();
    void enterLastBattle(); // for a ladder battle, call it once the match screen is open

private:
    void sendLogin();
    void onLoginMessage(const Value& message);
    void onLoginResult(const Ref<LoginRe>& reply);
    void onNoCharacter(const GoCreAchiRe& reply);
    bool loggedIn(const Ref<LoginRe>& reply); // false when a minor's time is used up
    void onExpired();
    void stopTimer();

    void onPush(const Value& message);
    void onInventory();
    void onLastBattle(const Value& message);
    void stopLastBattle();

    void enterInvitedHall();
    void onInvitedRoom(const Ref<RoomVO>& room); // null if there is no such room
    void onInvitedRoomJoined();

    Secret password_; // until it is sent
    int32_t loadTime_ = 0;
    bool isExpire_ = false; // waiting for the relay connection
    Ref<Timer> timer_;
    bool missionSeen_ = false;
    Ref<JoinLadderBattleInfo> lastLadderBattle_;
    Ref<JnBTBI> lastTeamBattle_;
};

} // namespace qm
