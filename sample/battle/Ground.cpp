/*
 * Stores each weapon on the ground by its id, with its ammunition beside it. Both forms of `lay`
 * add an entry, and an exchange or `take` removes one and copies its ammunition into the message
 * for the clients. `take` needs an id that is still there, so `find` has to be asked first.
 */
#include "sample/battle/Ground.h"

#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/logicServerData/Hit.h"

namespace qm::sample {

Ref<DiscardedWeapon> Ground::lay(int32_t id, const DiscardWeapon& dropped, DiscardWeaponRe& news) {
    constexpr int32_t exchange = 1;
    Ref<DiscardedWeapon> weapon = make<DiscardedWeapon>();
    weapon->id = id;
    weapon->wId = dropped.wId;
    weapon->x = dropped.x, weapon->y = dropped.y, weapon->z = dropped.z;

    news.id = weapon->id;
    news.wId = weapon->wId;
    news.x = weapon->x, news.y = weapon->y, news.z = weapon->z;
    news.flag = dropped.doPick;
    // The wanted weapon's data must be copied into `news` before the erasure, which destroys the
    // entry. The dropped weapon is stored only afterwards, so this search can't see it.
    if (auto wanted = lying_.find(dropped.id); dropped.doPick == exchange && wanted != lying_.end()) {
        news.tarId = dropped.id;
        news.tarWId = wanted->second.weapon->wId;
        news.curBlts = wanted->second.clip;
        news.clpBlts = wanted->second.spare;
        news.curgls = wanted->second.launcher;
        lying_.erase(wanted);
    } else if (dropped.doPick == exchange) {
        news.flag = 0; // dropped without an exchange, because another player has taken the wanted weapon
    }
    // The counts come from the player's message: a weapon dropped with `curBlts` 12 and `clpBlts`
    // 60 is later handed over with the same 12 and 60.
    lying_[id] = {weapon, dropped.curBlts, dropped.clpBlts, dropped.curgls};
    return weapon;
}

Ref<ByteArray> Ground::lay(int32_t id, const WeaponVO& weapon, const Vector3& place) {
    Ref<DiscardedWeapon> news = make<DiscardedWeapon>();
    news->id = id;
    news->wId = weapon.id;
    news->x = place.x, news->y = place.y, news->z = place.z;
    lying_[id] = {news, weapon.clipCapacity, weapon.getBulletsCarryingCapacity(), 0};
    DiscardedWeaponsSync all;
    // Read after the new weapon is stored, so that the list includes it.
    all.ds = weapons();
    all.len = all.ds.size();
    return all.encode();
}

Ref<DiscardedWeapon> Ground::find(int32_t id) const {
    const auto found = lying_.find(id);
    return found == lying_.end() ? Ref<DiscardedWeapon>() : found->second.weapon;
}

void Ground::take(int32_t id, PickUpWeaponRe& news) {
    // A copy and not a reference, because the next line erases the entry. `at` throws if the id is
    // unknown.
    const Lying taken = lying_.at(id);
    lying_.erase(id);
    news.id = id;
    news.wId = taken.weapon->wId;
    news.curBlts = taken.clip;
    news.clpBlts = taken.spare;
    news.curgls = taken.launcher;
}

List<Ref<DiscardedWeapon>> Ground::weapons() const {
    List<Ref<DiscardedWeapon>> all = List<Ref<DiscardedWeapon>>::of();
    for (const auto& [id, lying] : lying_) all.push(lying.weapon);
    return all;
}

} // namespace qm::sample
