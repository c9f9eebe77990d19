/*
 * Fixes how the battle messages for hits, weapon changes, drops, pickups, throws and skills are
 * turned into bytes, and enters them in an alias table. A layout method names its fields once in a
 * chain of ByteForm calls, and that one chain serves both writing and reading, so its order and
 * widths are the wire format. HitOne also packs its text fields into numbers before the chain and,
 * on a read, unpacks them after it.
 */
#include "zgamenet/logicServerData/Hit.h"

#include "constants/BattleConstants.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(HitOne)
RECORD_TABLE(BulletHit)
RECORD_TABLE(HeadShoted)
RECORD_TABLE(BattleChangeWeapon)
RECORD_TABLE(BattleChangePackage)
RECORD_TABLE(BattleChangeWeaponReB)
RECORD_TABLE(DiscardWeapon)
RECORD_TABLE(DiscardWeaponRe)
RECORD_TABLE(PickUpWeapon)
RECORD_TABLE(PickUpWeaponRe)
RECORD_TABLE(DiscardedWeapon)
RECORD_TABLE(DiscardedWeaponsSync)
RECORD_TABLE(FireInTheHole)
RECORD_TABLE(FireInTheHoleReB)
RECORD_TABLE(BattleSkill)
RECORD_TABLE(BattleSkillRe)

void BulletHit::layout(ByteForm& form) { form.i32(fID).list(hPR).u24(cnt); }
void BattleChangeWeapon::layout(ByteForm& form) { form.i8(pk).i16(wp); }
// Same widths and order as BattleChangeWeapon, so the bytes of the body alone can't tell the two
// requests apart.
void BattleChangePackage::layout(ByteForm& form) { form.i8(pk).i16(wp); }
void BattleChangeWeaponReB::layout(ByteForm& form) { form.i32(bid).i8(pk).i16(wp).u24(cnt); }
void DiscardWeapon::layout(ByteForm& form) {
    form.i16(wId).i16(nWId).i16(x).i16(y).i16(z).i16(curBlts).i16(clpBlts).i16(curgls).i8(doPick).i16(id).i16(lc).u24(
        t);
}
void DiscardWeaponRe::layout(ByteForm& form) {
    form.i32(bID).i16(id).i16(wId).i16(x).i16(y).i16(z).i8(flag).i16(tarId).i16(tarWId);
    // The three round counts have equal width: swapping two would still parse but mix them up at
    // the receiver.
    form.i16(curBlts).i16(clpBlts).i16(curgls).u24(cnt);
}
void PickUpWeapon::layout(ByteForm& form) { form.i16(id); }
void PickUpWeaponRe::layout(ByteForm& form) {
    form.i32(bID).i16(id).i16(wId).i16(curBlts).i16(clpBlts).i16(curgls).u24(cnt);
}
void DiscardedWeapon::layout(ByteForm& form) { form.i16(id).i16(wId).i16(x).i16(y).i16(z); }
void DiscardedWeaponsSync::layout(ByteForm& form) { form.list(len, ds).u24(cnt); }
void FireInTheHole::layout(ByteForm& form) { form.i16(x).i16(y).i16(z).cnum(dx).cnum(dy).cnum(dz).u8(v).i16(wp); }
void FireInTheHoleReB::layout(ByteForm& form) {
    form.i32(bid).i16(x).i16(y).i16(z).cnum(dx).cnum(dy).cnum(dz).u8(v).i16(wp).u24(cnt);
}
void BattleSkill::layout(ByteForm& form) { form.i32(id); }
void BattleSkillRe::layout(ByteForm& form) { form.i32(bid).i32(sid).u24(cnt); }

namespace {

constexpr std::string_view parts[] = {"", "head", "body", "leg"};
constexpr int32_t suicide = -1, fall = -2;

// The two special texts become negative codes so that they share one 16-bit field with the goods
// ids; weaponText must map the same two back.
int32_t weaponCode(const std::string& weapon) {
    if (weapon == KillTypeConstants::TYPE_SUICIDE) return suicide;
    if (weapon == KillTypeConstants::TYPE_FALLDEAD) return fall;
    return toInt32(weapon);
}
std::string weaponText(int32_t code) {
    if (code == suicide) return KillTypeConstants::TYPE_SUICIDE;
    if (code == fall) return KillTypeConstants::TYPE_FALLDEAD;
    return toText(code);
}

} // namespace

// Example: a monster hit in the leg with gjfs 1 packs as 128 | 4 | 3 = 135, which a read splits
// into "leg", 1 and "mon" again. A hiT that is neither "cha" nor "mon" packs as 0 and reads back
// as "cha".
void HitOne::layout(ByteForm& form) {
    // Part in bits 0 and 1, kind of attack in 2 to 5, kind of target in 6 and 7.
    int32_t how = (gjfs & 15) << 2 | (hiT == "cha" ? 64 : hiT == "mon" ? 128 : 0);
    // Starts at 1 because entry 0 is the empty text; an unknown hiW sets no bits and reads back as
    // empty.
    for (int32_t part = 1; part < 4; ++part)
        if (hiW == parts[part]) how |= part;
    int32_t weapon = weaponCode(wID);

    form.i32(id).i16(hiP.x).i16(hiP.y).i16(hiP.z).cnum(hiPln.x).cnum(hiPln.y).cnum(hiPln.z).cnum(sj);
    form.i16(weapon).i16(dmgHp).i16(hp).i16(amr).i8(ls).i8(how).u24(hiTf).u24(hiTt).i16(s);

    if (!form.reading()) return;
    // The mask keeps the index within the four entries of parts. With the masks below, the result
    // is the same even if the byte comes back sign-extended, 135 as -121.
    hiW = parts[how & 3];
    gjfs = how >> 2 & 15;
    hiT = (how >> 6 & 3) == 2 ? "mon" : "cha";
    wID = weaponText(weapon);
}

void messageAliases::addHit(AliasTable& table) {
    table.add<HitOne>("qm.net.HitOne");
    table.add<BulletHit>("qm.net.BHit");
    table.add<BattleChangeWeapon>("qm.net.BtlChWp");
    table.add<BattleChangePackage>("qm.net.BtlChPk");
    table.add<BattleChangeWeaponReB>("qm.net.BtlChWpReB");
    table.add<DiscardWeapon>("qm.net.DscrdWp");
    table.add<DiscardWeaponRe>("qm.net.DsCrdWpBro");
    table.add<PickUpWeapon>("qm.net.PickUpWp");
    table.add<PickUpWeaponRe>("qm.net.PickUpWpBro");
    table.add<DiscardedWeapon>("qm.net.Dscrd");
    table.add<DiscardedWeaponsSync>("qm.net.DscrdSync");
    table.add<FireInTheHole>("qm.net.FireItHo");
    table.add<FireInTheHoleReB>("qm.net.FireItHoReB");
    table.add<BattleSkill>("qm.net.Skill");
    table.add<BattleSkillRe>("qm.net.SkillRe");
}

} // namespace qm
