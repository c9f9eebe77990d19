#include "sample/Answers.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <cmath>

namespace qm::sample {

namespace {

constexpr int32_t WEAPONS[] = {1, 305, 901, 801}; // rifle, pistol, knife, grenade
constexpr int32_t CHARACTER = 2501, CHARACTER_TYPE = 16;
constexpr int32_t PACKAGES = 5, SLOTS = 20;

/// The same for everyone: what a new player gets, in the first package.
void requestInventory(World&, const Request& request) {
    constexpr double forEver = -1;
    Ref<RequestInventoryRe> reply = make<RequestInventoryRe>();
    reply->wVol = reply->dVol = reply->mVol = reply->eVol = SLOTS;
    reply->djs = List<Ref<PropsInfo>>::of();
    List<int32_t> packed = List<int32_t>::of();
    for (int32_t id : WEAPONS) {
        Ref<WeaponInfo> weapon = make<WeaponInfo>();
        weapon->id = id;
        weapon->njd = 100;
        weapon->et = forEver;
        packed.push(reply->wps.size());
        reply->wps.push(weapon);
    }
    Ref<EquipmentInfo> character = make<EquipmentInfo>();
    character->id = CHARACTER;
    character->tp = CHARACTER_TYPE;
    character->ie = 1;
    character->et = forEver;
    reply->eps.push(character);
    for (int32_t i = 0; i < PACKAGES; ++i) {
        Ref<PackInfo> package = make<PackInfo>();
        package->io = i == 0;
        package->et = i == 0 ? forEver : NAN;
        reply->pis.push(package);
        reply->ps.push(i == 0 ? packed : List<int32_t>::of());
    }
    request.reply(reply);
}

} // namespace

void addStorage(Answers& answers) { answers.add(servletOf<RequestInventory>(), requestInventory); }

} // namespace qm::sample
