#pragma once
#include "battle/logic/mode/QMBattleEvilMode.h"

#include <map>

namespace qm {

class QMBattleNameplate;

/// An infection battle that makes the infected easier to see: mothers, a special kind, have a sign above them, and the
/// almost dead blink. Only humans can climb, and nobody is hurt by a fall.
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
