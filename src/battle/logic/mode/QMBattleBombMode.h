#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// One team plants the bomb, the other one defuses it. The score counts rounds, not kills.
class QMBattleBombMode : public QMBattleAdversarialMode {
public:
    static constexpr double BOMB_AREA = 500, BOMB_REMOVE_DISTANCE = 200;
    static constexpr int32_t BOMB_ROUND_TIME_SECONDS = 150;

    void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) override;
    void start() override;
    void update(double deltaTime) override;
    void handleRoundOver(const Ref<RoundOver>& data) override;
    void handleReborn(const Ref<PlayerReborn>& reb) override;
    void handleBattleOver(const List<Ref<BattleResultVo>>& result) override;
    void handleLocalDeath(const std::string& killBy, const std::string& killByWeapon, const std::string& killType,
                          int32_t liansha) override;

    /// Whether the local player is less than `distance` from `center`. False if `distance` is NaN, as the
    /// planting radius is on maps without bomb sites.
    bool isIn(const Vector3& center, double distance) const;
    Vector3 siteA, siteB;

protected:
    void updateScoreBoard() override;

private:
    static constexpr int32_t ROUND_TIME = BOMB_ROUND_TIME_SECONDS * 1000;
    void findSites();

    double _plantRadius = NAN;
};

} // namespace qm
