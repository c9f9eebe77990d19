/*
 * Fills a participant from the server's record and codes it for the logic worker. valueOfServer
 * sets identity and position first, then the packages if the record has some, then the adornments.
 * The current player's own record is completed from the local player, and its packages can be
 * filtered. layout serves both writing and reading, so the order of its calls is the format.
 */
#include "mvc/vo/player/PlayerBattleVO.h"

#include "config/PropConfig.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// --- From the server ---------------------------------------------------------------------------------------------

void PlayerBattleVO::valueOfServer(const LdBgnReI& record, const Function<bool(int32_t)>& usable) {
    // A player from an earlier record is reused, so fields that aren't set below keep their
    // values.
    if (!player) player = make<PlayerVO>();
    player->address = record.p2pID;
    player->account = record.pID->aid;
    player->platform = record.pID->pf;
    player->bID = record.bID;
    player->name = record.n;
    player->teamName = record.tn;
    player->level = record.l;
    player->rid = record.rId;
    player->bcrid = record.brId;
    player->setVipIntegral(record.vip);
    player->setVipAdvance(record.quality);
    player->ladderPoint = record.ls;
    player->ladderTop = record.rk;
    player->isFromBox = record.isFB;
    player->ct = record.ct;
    status = record.st;
    team = record.sd;
    x = record.x;
    y = record.y;
    z = record.z;
    c4Tool = record.isC4p;

    const Ref<PlayerVO>& current = QMGameEngine::s().chaPlayer;
    const bool own = current && current->account == player->account;
    if (own) {
        player->setVipTimeout(current->vipTimeout());
        player->realMoney = current->realMoney;
        player->registerTime = current->registerTime;
        player->buffs = current->buffs;
    }
    // The filter applies to the current player only; the empty function lets the packages of
    // others pass unchecked. A record without packages keeps the earlier packages and armour.
    if (!record.pks.none()) takePackages(record, own ? usable : Function<bool(int32_t)>());
    takeAdornments(record);
}

namespace {
/// A member of an entry, which is an object if the codec knows its class, and a plain record if not.
Value member(const Value& entry, std::string_view name) {
    return entry.object() ? get(*entry.object(), name) : entry[name];
}
} // namespace

void PlayerBattleVO::takePackages(const LdBgnReI& record, const Function<bool(int32_t)>& usable) {
    constexpr int32_t entering = 3;
    // Replaces the status that valueOfServer took from the record.
    status = entering;
    invincibleTime = record.inT;
    hujia = toInt32(record.hj);
    packages = {};
    for (int32_t i = 0; i < record.pks.size(); ++i) {
        const List<Value> listed = member(record.pks.at(i), "wps").items();
        // `usable` gets the index from 0, while the key below counts from 1. A skipped package
        // leaves a gap: if the second of three is left out, the keys are 1 and 3.
        if (listed.empty() || (usable && !usable(i))) continue;
        auto package = make<PackageVO>();
        for (const Value& entry : listed.items()) {
            Ref<WeaponVO> weapon = PropConfig::instance().getWeapon(member(entry, "id").toInt32());
            if (!weapon) continue;
            weapon->currDurable = member(entry, "njd").toNumber();
            package->valueOfServer(weapon);
        }
        // Covers both a package listed without a melee weapon and one whose melee id is unknown
        // here.
        if (!package->meleeWeapon) package->meleeWeapon = PropConfig::instance().getWeapon(PropIDConstants::QM_KNIFE);
        packages.push(toText(i + 1), package);
    }
}

void PlayerBattleVO::takeAdornments(const LdBgnReI& record) {
    adornments = {};
    // Adornments of both sides go into one map, each marked with its side. Ids of 0 or less take
    // no key, so the keys run from 0 without gaps.
    for (int32_t side : {CONQUEROR, REVENGER})
        for (int32_t id : RoleEquipConfig::getAdornments(record.ornaments.items(), record.rId, side)) {
            if (id <= 0) continue;
            auto adornment = make<BattleAdornment>();
            adornment->id = id;
            adornment->team = side;
            adornments.push(toText(adornments.size()), adornment);
        }
}

// --- For the logic worker ----------------------------------------------------------------------------------------

void BattleAdornment::layout(ByteForm& form) { form.i16(id).i16(team); }

namespace {
/// A count, then each record behind its key, which is a number.
template <class T>
void codeMap(ByteForm& form, HashMap<Ref<T>>& map) {
    // The count is coded in 8 bits, so records past the first 127 are left out.
    int32_t count = std::min(map.size(), 127);
    form.i8(count);
    if (form.reading()) map = {};
    for (int32_t i = 0; i < count; ++i) {
        // When reading, the 0 and the null reference are just places for the form to fill.
        int32_t key = form.reading() ? 0 : toInt32(map.getKey(i));
        Ref<T> record = form.reading() ? Ref<T>() : map.getValueAtIndex(i);
        form.i8(key).part(record);
        if (form.reading()) map.push(toText(key), record);
    }
}
} // namespace

void PlayerBattleVO::layout(ByteForm& form) {
    form.i8(status).i8(team).i8(curRole).f32(x).f32(y).f32(z).i16(paintId).f32(invincibleTime);
    // The form takes a real here, so the whole number goes through a local; the assignment after
    // it is what stores the armour when reading.
    double armour = hujia;
    form.f32(armour);
    hujia = toInt32(armour);
    form.part(player);
    codeMap(form, packages);
    form.optional(ladder);
    codeMap(form, adornments);
    form.flag(c4Tool);
}

void LadderBattleVO::layout(ByteForm& form) {
    form.i16(fleeTimes).i8(matchType).f32(startTime).i16(killCnt).i16(deadCnt);
}

} // namespace qm
