/*
 * Adds round, monster, rebirth, purchase and key handling to the base battle mode, for a battle in
 * which all players are partners. The number of lives left decides whether a dead player may come
 * back. The mode also keeps flags for the life offer and the upgrades, and owns references to the
 * nameplates used as markers.
 */
#pragma once
#include "battle/logic/mode/QMBattleMode.h"

#include <vector>

namespace qm {

class QMBattleNameplate;

/// All players fight together against waves of monsters, with a few lives each, and with places that offer supplies.
class QMBattleSurvivalMode : public QMBattleMode {
public:
    static constexpr int32_t DEFAULT_LIFES = 3;
    static constexpr double SUPPLY_DISTANCE = 200;
    static constexpr Vector3 POSITION_HP_SUPPLY{-1119.747, 660.97, 0}, POSITION_WEAPON_SUPPLY{136.015, -633.236, 0},
        POSITION_LEVEL_SUPPLY{-371.151, -633.236, 0};

    QMBattleSurvivalMode();
    ~QMBattleSurvivalMode() override;
    void init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) override;
    void update(double deltaTime) override;
    // Neither argument is looked at, so a player also counts as its own partner.
    bool isPartnership(const Ref<IQMBattlePlayer>&, const Ref<IQMBattlePlayer>&) const override { return true; }

    void handlePveRoundStart(const Ref<PveRoundStart>& data) override;
    void handlePveRoundOver(const Ref<PveRoundOver>& data) override;
    void handlePveMonsterState(const Ref<PveMonsterState>& data) override;
    void handleReborn(const Ref<PlayerReborn>& reb) override;
    // With the default of 3, rebirth is allowed at 3, 2 and 1 lives left and refused at 0.
    bool willBeReborn() const override { return _lifes > 0; }
    void handleLocalDeath(const std::string& killBy, const std::string& killByWeapon, const std::string& killType,
                          int32_t liansha) override;
    void handleBuyItemReply(const Ref<PveBuyItemRe>& data) override;
    bool handleInput(const std::string& keyCode, bool pushDown) override;

    void showRebornDialogue(bool show);
    void restoreHp();
    void restoreAmmo();

protected:
    bool isAvailablePosition(const Vector3& position) const override;

private:
    void addMarker(const std::string& picture, double x, double y);
    void showLifeOffer(bool show);
    void useSupply();
    void closeUpgrades();

    int32_t _round = 0, _lifes = DEFAULT_LIFES; // lives left
    bool _offersLife = false, _showsUpgrades = false;
    std::vector<Ref<QMBattleNameplate>> _markers;
};

} // namespace qm
