#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/loop/Timer.h"

struct Record;

namespace qm {

class PlayerVO;
struct AdFrN;
struct InUp;
struct Mn;
struct NjdR;
struct PlayerBroadcastRe;
struct SpRe;
struct StTlR;
struct StUp;
struct UserID;
struct VN;

/// Players: the current one's record, which the server changes during the whole run, the profiles of others, rankings,
/// friends and the blacklist.
class PlayerProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "PlayerProxy";
    PlayerProxy();

    using Callback = Function<void()>;
    void queryInfo(const Callback& callback); // refreshes the player's own record
    /// Doesn't call back for an account that the server doesn't know.
    void queryOtherPlayer(const Ref<UserID>& aid, const Function<void(const Ref<PlayerVO>&)>& callback);
    void getRecentBattleRecord(const std::string& aid, int32_t pf);
    void setPlayerTitle(const std::string& title, const Function<void(StTlR&)>& callback = {}); // "" for none

    // --- Rankings: each request empties the list that the next reply fills ---------------------------------------
    void getTops(int32_t baseType, int32_t childType, const Callback& callback);
    void getTeamTops(int32_t baseType, int32_t type, const Callback& callback);
    const List<Ref<Record>>& tops() const { return _tops; } // `TopInfo`, or `TTopInfo` of clans

    // --- Buffs of the current player, and a minor's time online --------------------------------------------------
    void removeBuff(int32_t index);
    void startBuffChecker();
    void startAvoidAddictionTimer();

    // --- Friends (0), players of the hall (1), blacklist (2), members of the own clan (3) ------------------------
    using Accounts = List<Ref<UserID>>;
    /// `callBack` is never called: if given, it only makes the function fetch the waiting friend requests, too.
    void getAllPlayers(int32_t type, bool isAll, const Accounts& people, const Callback& callBack = {});
    void serach(int32_t type, const std::string& text);
    void getNumber();                  // asks how many players are online
    Ref<PlayerBroadcastRe> allPlayers; // the last list received
    Ref<SpRe> searchPlayers;
    /// Whether the last reply about the hall's players or the clan's members held a list. The reply about members holds
    /// none if the player has no clan.
    bool hasLeagon = false;

    void register_(); // starts listening for players who add this one as a friend
    void getAddMsg(); // fetches the waiting friend requests
    void removeMsg(const std::string& aid);

    // `aid`: account id; the account must be on the same platform as the player's
    void addFriend(const std::string& aid, const std::string& name, const Callback& callBack = {});
    void removeFriend(const std::string& aid, const std::string& name);
    void addBlack(const std::string& aid, const std::string& name);
    void removeBlack(const std::string& aid, const std::string& name);

private:
    void onPush(const Value& message); // calls the handler below that takes this kind of message
    void onMoney(const Mn& message);
    void onNewItems(const InUp& message);
    void onWear(const NjdR& message);
    void onIncrease(const StUp& message);
    void onMembership(const VN& message);
    void onAddedAsFriend(const AdFrN& message);
    void checkBuffs();
    void countMinute();

    void takeList(PlayerBroadcastRe& reply);
    void onPlayersFound(const Value& message);
    void onAdded(const Value& message);
    void leaveShownList(const std::string& aid);

    List<Ref<Record>> _tops;
    Ref<Timer> _buffCheckTimer = make<Timer>(30'000);
    Ref<Timer> _addictionTimer; // only while a minor's time is counted
};

} // namespace qm
