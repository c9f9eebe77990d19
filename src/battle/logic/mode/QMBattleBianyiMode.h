#pragma once
#include "battle/logic/mode/QMBattleEvilMode.h"

#include <map>

namespace qm {

class QMBattleNameplate;

/// The infected are seen: mothers by a sign over them, the almost dead by their blinking. Only humans climb, nobody is hurt
/// by a fall.
class QMBattleBianyiMode : public QMBattleEvilMode {
public:
    QMBattleBianyiMode();
    ~QMBattleBianyiMode() override;
    void update(double deltaTime) override;
    void dispose() override;

    void handleReborn(const Ref<PlayerReborn>& reb) override;
    void handleDeath(const Ref<QMBattleCharacter>& character) override;
    void handlePlayerQuit(const Ref<QMBattleCharacter>& character) override;
    void handleChangeType(const Ref<ChangeType>& chg) override;
    void handleChangeRole(int32_t bid, int32_t roleId, int32_t type, int32_t hp, int32_t armor) override;
    void handleBoxSync(const Ref<BattleBoxSync>& bs) override;
    void handleWeaponAmmoFull(const Ref<WeaponAmmoFull>& waf) override;

private:
    void addMotherNameplate(const Ref<QMBattleCharacter>& character);
    void destoryMotherNameplate(const Ref<QMBattleCharacter>& character);
    static double heightTaken(const std::string& xid, const QMBattleCharacter& character);
    static void applyMovementRule();

    std::map<std::string, Ref<QMBattleNameplate>> _motherNameplates; // by battle id
};

} // namespace qm
