#pragma once
#include "platform/core/PerWorker.h"

#include <cstdint>
#include <string>
#include <vector>

namespace qm {

class QMBattleCharacter;
class QMBattleEvilJetWeapon;
class QMBattleLocalBombWeapon;
class QMBattleLocalThrowingWeapon;
class QMBattleNetBombWeapon;
class QMBattleNetThrowingWeapon;
class QMBattleWeapon;
class QMDiscardedWeapon;
class WeaponVO;

/// Makes the battle's weapon objects, and pools those that come and go: grenades, other players' weapons, weapons on
/// the ground. The last one returned is reused first. Grenades and other players' weapons are reused only for the same
/// `WeaponVO` object: an equal id isn't enough.
class QMWeaponPoolUtil : public Object {
public:
    static QMWeaponPoolUtil& instance() { return perWorker<QMWeaponPoolUtil>(); }

    // --- Held weapons, always new --------------------------------------------------------------------------------
    Ref<QMBattleWeapon> popWeapon(const Ref<WeaponVO>& record, const Ref<QMBattleCharacter>& holder);
    void pushWeapon(const Ref<QMBattleWeapon>& weapon);
    Ref<QMBattleLocalBombWeapon> getLocalBombWeapon(const Ref<QMBattleCharacter>& holder);
    Ref<QMBattleNetBombWeapon> getNetBombWeapon(const Ref<QMBattleCharacter>& holder);

    // --- From a pool, or new -------------------------------------------------------------------------------------
    Ref<QMBattleLocalThrowingWeapon> popFromLocalThrowingWeaponPool(const Ref<WeaponVO>& record,
                                                                    const Ref<QMBattleCharacter>& holder);
    Ref<QMBattleNetThrowingWeapon> popFromNetThrowingWeaponPool(const Ref<WeaponVO>& record,
                                                                const Ref<QMBattleCharacter>& holder);
    Ref<QMBattleWeapon> popFromNetWeaponPool(const Ref<WeaponVO>& record, const Ref<QMBattleCharacter>& holder);
    Ref<QMDiscardedWeapon> popFromDiscardedWeaponPool(int32_t id, int32_t wid);
    Ref<QMBattleEvilJetWeapon> popFromEvilJetWeaponPool(const std::string& modelId,
                                                        const Ref<QMBattleCharacter>& holder);

    // --- Back into the pool --------------------------------------------------------------------------------------
    void pushToLocalThrowingWeaponPool(const Ref<QMBattleLocalThrowingWeapon>& weapon);
    void pushToNetThrowingWeaponPool(const Ref<QMBattleNetThrowingWeapon>& weapon);
    void pushToNetWeaponPool(const Ref<QMBattleWeapon>& weapon);
    void pushToDiscardedWeaponPool(const Ref<QMDiscardedWeapon>& weapon);
    void pushToEvilJetWeaponPool(const Ref<QMBattleEvilJetWeapon>& weapon);

    void dispose(); // at the end of a battle

private:
    std::vector<Ref<QMBattleLocalThrowingWeapon>> _localThrowingWeaponPool;
    std::vector<Ref<QMBattleNetThrowingWeapon>> _netThrowingWeaponPool;
    std::vector<Ref<QMBattleWeapon>> _netWeaponPool;
    std::vector<Ref<QMDiscardedWeapon>> _discardedWeaponPool;
    std::vector<Ref<QMBattleEvilJetWeapon>> _evilJetWeaponPool;
    Ref<QMBattleLocalBombWeapon> _localBombWeaponBackup;
    Ref<QMBattleNetBombWeapon> _netBombWeaponBackup;
};

} // namespace qm
