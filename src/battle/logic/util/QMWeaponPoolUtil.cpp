/*
 * Hands out weapon objects, new or taken from one vector for each pooled kind, and takes them back
 * hidden or deactivated. A pop looks for a weapon that fits its key (the record, `wid` or model
 * id), prepares it for the new use, and builds one when nothing fits. A push appends to the end,
 * where the next search begins. A weapon leaves its pool while it is in use, so `dispose` reaches
 * only those given back, and the latest bomb weapon of each sort, which a field remembers.
 */
#include "battle/logic/util/QMWeaponPoolUtil.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/evil/QMBattleEvilJetWeapon.h"
#include "battle/logic/model/weapon/local/QMBattleLocalBombWeapon.h"
#include "battle/logic/model/weapon/local/QMBattleLocalThrowingWeapon.h"
#include "battle/logic/model/weapon/net/QMBattleNetBombWeapon.h"
#include "battle/logic/model/weapon/net/QMBattleNetThrowingWeapon.h"
#include "battle/logic/model/weapon/QMDiscardedWeapon.h"
#include "config/PropConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

using Holder = Ref<QMBattleCharacter>;

// --- Held weapons ------------------------------------------------------------------------------------------------

template <class Weapon>
static Ref<Weapon> makeFor(const Ref<WeaponVO>& record, const Holder& holder) {
    auto weapon = make<Weapon>(holder);
    weapon->init(record);
    return weapon;
}

Ref<QMBattleWeapon> QMWeaponPoolUtil::popWeapon(const Ref<WeaponVO>& record, const Holder& holder) {
    return makeFor<QMBattleWeapon>(record, holder);
}

void QMWeaponPoolUtil::pushWeapon(const Ref<QMBattleWeapon>& /*weapon*/) {} // `popWeapon` always makes a new one

Ref<QMBattleLocalBombWeapon> QMWeaponPoolUtil::getLocalBombWeapon(const Holder& holder) {
    // Kept in the field only so that `dispose` can reach it; the next call makes another and
    // replaces it here.
    return _localBombWeaponBackup = make<QMBattleLocalBombWeapon>(holder);
}

Ref<QMBattleNetBombWeapon> QMWeaponPoolUtil::getNetBombWeapon(const Holder& holder) {
    _netBombWeaponBackup = make<QMBattleNetBombWeapon>(holder);
    _netBombWeaponBackup->resetAttachPoint();
    return _netBombWeaponBackup;
}

// --- From the pools ----------------------------------------------------------------------------------------------

template <class Weapon, class Fits>
static Ref<Weapon> take(std::vector<Ref<Weapon>>& pool, const Fits& fits) {
    const auto found = std::find_if(pool.rbegin(), pool.rend(), fits);
    if (found == pool.rend()) return {};
    // Copied out before the erase, which destroys the slot that `found` refers to.
    Ref<Weapon> weapon = *found;
    // The base of a reverse iterator lies one place behind its element, hence the step: for a
    // match at index 1, `found.base()` is index 2 and `std::next(found).base()` is index 1, the
    // one to erase.
    pool.erase(std::next(found).base());
    return weapon;
}

// A match already carries this record, so it skips `init`; the holder and the attach point are
// left from its last use and are set anew.
template <class Weapon>
static Ref<Weapon> takeFor(std::vector<Ref<Weapon>>& pool, const Ref<WeaponVO>& record, const Holder& holder) {
    Ref<Weapon> weapon = take(pool, [&](const Ref<Weapon>& one) { return one->vo() == record; });
    if (!weapon) return makeFor<Weapon>(record, holder);
    weapon->setHoldBy(holder);
    weapon->resetAttachPoint();
    return weapon;
}

Ref<QMBattleLocalThrowingWeapon> QMWeaponPoolUtil::popFromLocalThrowingWeaponPool(const Ref<WeaponVO>& record,
                                                                                  const Holder& holder) {
    return takeFor(_localThrowingWeaponPool, record, holder);
}

Ref<QMBattleNetThrowingWeapon> QMWeaponPoolUtil::popFromNetThrowingWeaponPool(const Ref<WeaponVO>& record,
                                                                              const Holder& holder) {
    return takeFor(_netThrowingWeaponPool, record, holder);
}

Ref<QMBattleWeapon> QMWeaponPoolUtil::popFromNetWeaponPool(const Ref<WeaponVO>& record, const Holder& holder) {
    static constexpr int32_t STANDARD = 315;
    if (record) return takeFor(_netWeaponPool, record, holder);
    // Without a record, commodity 315 takes its place, both as the key of the search and as what a
    // new weapon is initialised with.
    return takeFor(_netWeaponPool, castTo<WeaponVO>(PropConfig::instance().getCommodity(STANDARD)), holder);
}

Ref<QMDiscardedWeapon> QMWeaponPoolUtil::popFromDiscardedWeaponPool(int32_t id, int32_t wid) {
    auto weapon = take(_discardedWeaponPool, [&](const Ref<QMDiscardedWeapon>& one) { return one->wid == wid; });
    if (!weapon) {
        weapon = make<QMDiscardedWeapon>();
        weapon->wid = wid;
        weapon->initModel(wid);
    }
    // Set on both ways, since a pooled weapon still has the id of its last use; `wid` alone
    // decides whether it fits.
    weapon->id = id;
    return weapon;
}

Ref<QMBattleEvilJetWeapon> QMWeaponPoolUtil::popFromEvilJetWeaponPool(const std::string& modelId,
                                                                      const Holder& holder) {
    auto weapon =
        take(_evilJetWeaponPool, [&](const Ref<QMBattleEvilJetWeapon>& one) { return one->modelId() == modelId; });
    // Remembered now, because `weapon` is no longer null once it has been made. A new one gets its
    // holder before its model; a reused one keeps the model it has.
    const bool fresh = !weapon;
    if (fresh) weapon = make<QMBattleEvilJetWeapon>();
    weapon->setHoldBy(holder);
    if (fresh) weapon->initModel(modelId);
    return weapon;
}

// --- Back into them ----------------------------------------------------------------------------------------------

template <class Weapon>
static void putAway(std::vector<Ref<Weapon>>& pool, const Ref<Weapon>& weapon) {
    if (!weapon) return;
    // Decided at compile time for each weapon type: those with a `hide` method use it, the others
    // `deactive`.
    if constexpr (requires { weapon->hide(); }) weapon->hide();
    else weapon->deactive();
    // Nothing looks for duplicates, so a weapon must be given back once for each pop: put in
    // twice, it would be handed to two holders.
    pool.push_back(weapon);
}

void QMWeaponPoolUtil::pushToLocalThrowingWeaponPool(const Ref<QMBattleLocalThrowingWeapon>& weapon) {
    putAway(_localThrowingWeaponPool, weapon);
}
void QMWeaponPoolUtil::pushToNetThrowingWeaponPool(const Ref<QMBattleNetThrowingWeapon>& weapon) {
    putAway(_netThrowingWeaponPool, weapon);
}
void QMWeaponPoolUtil::pushToNetWeaponPool(const Ref<QMBattleWeapon>& weapon) { putAway(_netWeaponPool, weapon); }
void QMWeaponPoolUtil::pushToDiscardedWeaponPool(const Ref<QMDiscardedWeapon>& weapon) {
    putAway(_discardedWeaponPool, weapon);
}
void QMWeaponPoolUtil::pushToEvilJetWeaponPool(const Ref<QMBattleEvilJetWeapon>& weapon) {
    putAway(_evilJetWeaponPool, weapon);
}

// --- The end of a battle -----------------------------------------------------------------------------------------

template <class Weapon>
static void disposeAll(std::vector<Ref<Weapon>>& pool) {
    for (; !pool.empty(); pool.pop_back()) pool.back()->dispose();
}

template <class Weapon>
static void disposeOne(Ref<Weapon>& weapon) {
    // Empties the field first, while the temporary keeps the weapon alive through its `dispose`; a
    // further call then finds nothing to do.
    if (weapon) std::exchange(weapon, {})->dispose();
}

void QMWeaponPoolUtil::dispose() {
    disposeAll(_localThrowingWeaponPool);
    disposeOne(_localBombWeaponBackup);
    disposeAll(_netWeaponPool);
    disposeAll(_netThrowingWeaponPool);
    disposeOne(_netBombWeaponBackup);
    disposeAll(_discardedWeaponPool);
    disposeAll(_evilJetWeaponPool);
}

} // namespace qm
