#pragma once
#include "zgamenet/logicServerData/ByteForm.h"

#include <cmath>

namespace qm {

class AmberCrestVO;
class VipVO;
struct Buff;
struct UserID;

/// A player as all others may see one: who it is, level, money, career, membership, friends, what it wears.
/// `QMGameEngine::s().chaPlayer` is the current one. Times are server times in ms, not-a-number until they are known.
class PlayerVO : public BattlePart<PlayerVO> {
public:
    static constexpr int32_t ONLINE_TIME_1 = 1, ONLINE_TIME_2 = 2, ONLINE_TIME_3 = 3;

    // --- Who -----------------------------------------------------------------------------------------------------
    std::string address; // in the relay network
    std::string account;
    std::string name;
    int32_t platform = 0; // edition of the account
    int32_t bID = 0;      // the key in every battle
    std::string teamName; // clan
    double registerTime = NAN, lastLoginTime = NAN;
    bool isFromBox = false; // came through the game-box client
    int32_t isBindChirp = 0;
    int32_t shortcutFlag = 0; // 1 once the desktop shortcut was made

    // --- Money and progress --------------------------------------------------------------------------------------
    double gold = 0, realMoney = 0, integral = 0;
    double exp = 0;
    int32_t level = 1;
    int32_t medal = 0, achiIntegral = 0, pveCard = 0;
    int32_t allProducePoint = 0, weaponPoint = 0, propPoint = 0, materialPoint = 0; // for crafting
    double getMoney(std::string_view type) const;                                   // by `currencyType`
    void execLevelUp();                                                             // sets the level that `exp` reaches

    // --- Career --------------------------------------------------------------------------------------------------
    int32_t battleCount = 0, winCount = 0, failCount = 0, runCount = 0;
    int32_t killCount = 0, deadCount = 0, hsCount = 0, knifeKill = 0, bombKill = 0;
    int32_t taskCounts = 0;
    int32_t top = 0;
    int32_t ladderPoint = 0, ladderTop = 0, ladderSeason = 0;
    std::string title, ct; // ct and ts hold language keys: the worn title, all owned ones
    List<std::string> ts;

    // --- Rank, from the level ------------------------------------------------------------------------------------
    int32_t rank() const; // 1 to 6
    std::string rankName() const;
    std::string rankClass() const, bigRankClass() const; // skins of its badge

    // --- The game's membership -----------------------------------------------------------------------------------
    // Without one: tier 0 and price factor 1
    int32_t vipIntegral() const { return vipIntegral_; } // points; below 0 another player has no membership
    int32_t vipAdvance() const { return vipAdvance_; }   // quality, 4 is the top
    double vipTimeout() const { return vipTimeout_; }
    void setVipIntegral(int32_t points); // each derives `vip` anew
    void setVipAdvance(int32_t advance);
    void setVipTimeout(double time);
    double vipTopTimeout = NAN;
    int32_t vipIsRcv = 0; // the gift can be claimed
    Ref<VipVO> vip;       // none below tier 1
    int32_t vipLevel() const;
    double vipDiscount() const;
    bool vipIsTimeout() const;
    void boxVip();
    Ref<AmberCrestVO> amberCrest; // the messaging platform's membership

    // --- Buffs ---------------------------------------------------------------------------------------------------
    List<Ref<Buff>> buffs;
    /// What the player's buffs of one kind make of a value, one after the other.
    double getBuffEffectByType(int32_t effectType, double base) const;

    // --- Friends -------------------------------------------------------------------------------------------------
    static constexpr int32_t friendLimit = 50;
    List<Ref<UserID>> friends, black;
    bool inFriends(std::string_view aid) const, inBlacks(std::string_view aid) const;
    void addFriend(const Ref<UserID>& userId), addBlack(const Ref<UserID>& userId);
    void removeFriend(std::string_view aid), removeBlack(std::string_view aid);
    bool isAdd() const; // there is room for one more

    // --- Character and looks -------------------------------------------------------------------------------------
    int32_t rid = 0, bcrid = 0; // character; infection-mode character
    std::string wid;            // weapon shown in previews
    int32_t head = -1, face = -1, shoulder = -1, waist = -1, leg = -1, backpack = -1;
    std::vector<int32_t> adornments() const; // those worn
    std::string headUrl() const;

    // --- Guides, and time online ---------------------------------------------------------------------------------
    int32_t channelGuide = 0, hallGuide = 0, roomGuide = 0, storeGuide = 0, challengeGuide = 0, tutorialStep = 0;
    List<int32_t> g; // as the server keeps them
    bool isUnderAge = false;
    int32_t onlineTime = 0;         // minutes
    int32_t onlineTimeType() const; // -1 unless a notice is due

    /// The form in which the logic worker gets a battle's players.
    void layout(ByteForm& form);

private:
    bool withoutMembership() const;
    int32_t vipIntegral_ = 0, vipAdvance_ = 0;
    double vipTimeout_ = NAN;
};

} // namespace qm
