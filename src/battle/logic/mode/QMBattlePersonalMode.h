/*
 * Replaces team rules by rules for single players: no two players are partners, and players who
 * share a team number may still hurt each other. The death handlers maintain the kill counts from
 * which the score board and the final results are drawn.
 */
#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Free-for-all battles: everybody fights alone.
class QMBattlePersonalMode : public QMBattleAdversarialMode {
public:
    void handleKill(int32_t team) override;
    void handleLocalDeath(const std::string& killBy, const std::string& killByWeapon, const std::string& killType,
                          int32_t liansha) override;
    void handleNetDeath(const std::string& killed, const std::string& killBy, const std::string& killByWeapon,
                        const std::string& killType, int32_t liansha) override;
    bool canTeamHurt() const override { return true; }
    // Also false for a missing player, where QMBattleMode answers true.
    bool isPartnership(const Ref<IQMBattlePlayer>&, const Ref<IQMBattlePlayer>&) const override { return false; }
    void handleBattleOver(const List<Ref<BattleResultVo>>& result) override;

    int32_t getMaxKills() const;

protected:
    void updateScoreBoard() override;

private:
    int32_t getSelfKills() const;
    void discardBloodRequest();
};

} // namespace qm
