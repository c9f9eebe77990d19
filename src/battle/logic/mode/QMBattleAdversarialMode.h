#pragma once
#include "battle/logic/mode/QMBattleMode.h"

namespace qm {

class QMBattleNetPlayer;
class QMBattlePlayerRecord;

/// Two teams against each other.
class QMBattleAdversarialMode : public QMBattleMode {
public:
    void update(double deltaTime) override;
    void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) override;
    void handleBattleOver(const List<Ref<BattleResultVo>>& result) override;
    void handleLocalDeath(const std::string& killBy, const std::string& killByWeapon, const std::string& killType,
                          int32_t liansha) override;
    void handleNetDeath(const std::string& killed, const std::string& killBy, const std::string& killByWeapon,
                        const std::string& killType, int32_t liansha) override;
    void handlePlayerDie(const Ref<PlayerDie>& pd) override;
    void handleKill(int32_t team) override;

    int32_t team1KillCnt() const { return _team1KillCnt; }
    int32_t team2KillCnt() const { return _team2KillCnt; }
    int32_t winCount1() const { return _winCount1; } // rounds won
    int32_t winCount2() const { return _winCount2; }
    // --- Battle ids of the ace, and of players with almost as many kills -----------------------------------------
    const std::string& acePlayerBId() const { return _curAceBId; }
    const List<std::string>& aceGrayPlayerBIds() const { return _curGrayAceBIds; }

protected:
    /// Whether the local player may hold a weapon. If not, he changes to an allowed one.
    virtual bool isWeaponAllowed(int32_t /*id*/) const { return true; }
    void updateScoreBoard() override;
    /// The team in whose colour the list of kills shows a player's name.
    virtual int32_t sideOf(const IQMBattlePlayer& player) const;
    virtual void checkAcePlayer();
    static void keepLastDamage(QMBattlePlayerRecord& record);

    std::string _winRule;     // the rule's text, not its key
    int32_t _winingGoal = -1; // kills or rounds; -1 for other rules
    int32_t _team1KillCnt = 0, _team2KillCnt = 0;
    int32_t _winCount1 = 0, _winCount2 = 0;
    double _waitTime = 0; // since a robot battle reached its end
    bool _endTip = false, _lastTenS = false, _lastTenE = false;
    std::string _curAceBId;
    int32_t _syncCount = 1;
    double _dtSum = 0;
    List<std::string> _curGrayAceBIds = List<std::string>::of();

private:
    void keepWeaponRule() const;
    void checkRobotBattleOver(double deltaTime);
    void showKills(int32_t team1, int32_t team2);
    void tellLastMinute();
    void tellLastTen(int32_t left, int32_t team);
    void killedByOther(const Ref<QMBattleNetPlayer>& killer, const std::string& killByWeapon,
                       const std::string& killType, int32_t liansha);
    void killedByOneself(const std::string& killByWeapon, const std::string& killType);
    bool rebuildGrayAces(int32_t bestKills);
};

} // namespace qm
