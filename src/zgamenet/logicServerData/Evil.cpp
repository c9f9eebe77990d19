/*
 * Defines the infection mode's records: their field tables, their byte layouts, two text dumps and
 * their aliases. A record can thus travel in two forms, as bytes laid out by layout or as an
 * object named by its alias. The byte form depends on the order of calls in layout, which need not
 * match the order in RECORD.
 */
#include "zgamenet/logicServerData/Evil.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(CharacterRole)
RECORD_TABLE(ChangeType)
RECORD_TABLE(EvilHp)
RECORD_TABLE(EvilHpSync)
RECORD_TABLE(WeaponAmmoFull)
RECORD_TABLE(EvilRoundStart)
RECORD_TABLE(EvilRoundOver)
RECORD_TABLE(EvilSkillReady)
RECORD_TABLE(EvilCrazyB)
RECORD_TABLE(CharacterUpgrade)
RECORD_TABLE(CharacterHP)
RECORD_TABLE(CharacterDamageUpgrade)
RECORD_TABLE(ChooseRoleRe)
RECORD_TABLE(ChooseRole)
RECORD_TABLE(EvilJet)
RECORD_TABLE(EvilPickUpBox)
RECORD_TABLE(EvilCrazy)
RECORD_TABLE(ChangeToEvilRe)
RECORD_TABLE(EvilJetB)
RECORD_TABLE(EvilBoxSync)
RECORD_TABLE(EvilBox)

void CharacterRole::layout(ByteForm& form) { form.i32(r).i16(ia).wideList(lens, ss); }
// The count lensk goes directly before the roles, and cnt before both, unlike in EvilHpSync, where
// cnt comes last.
void ChangeType::layout(ByteForm& form) {
    form.i32(fid).i32(bid).i8(type).i16(id).i16(hp).i16(am).u24(cnt).wideList(lensk, sks);
}
void EvilHp::layout(ByteForm& form) { form.i32(bid).i16(hp); }
void EvilHpSync::layout(ByteForm& form) { form.list(len, hps).u24(cnt); }
void WeaponAmmoFull::layout(ByteForm& form) { form.u24(cnt); }
void EvilRoundStart::layout(ByteForm& form) { form.u24(cnt); }
void EvilRoundOver::layout(ByteForm& form) { form.i8(wwin).i8(hwn).i8(ewn).u24(cnt); }
void EvilSkillReady::layout(ByteForm& form) { form.i32(bid).u24(cnt); }
void EvilCrazyB::layout(ByteForm& form) { form.i32(bid).u24(cnt); }
void CharacterUpgrade::layout(ByteForm& form) { form.i32(bid).i8(lv).i16(hp).i16(mhp); }
void CharacterHP::layout(ByteForm& form) { form.i32(bid).i16(hp); }
void CharacterDamageUpgrade::layout(ByteForm& form) { form.i16(lv); }
// Here hp precedes type, the reverse of the RECORD order, and takes i32 where ChangeType uses i16.
void ChooseRoleRe::layout(ByteForm& form) { form.i32(bid).i32(id).i32(hp).i8(type); }
void ChooseRole::layout(ByteForm& form) { form.i32(id).i8(type); }
// The start point goes as i16, so each coordinate must lie within -32,768 to 32,767.
void EvilJet::layout(ByteForm& form) { form.i16(x).i16(y).i16(z).cnum(dx).cnum(dy).cnum(dz).u8(v); }
void EvilPickUpBox::layout(ByteForm& form) { form.i16(id); }

// Walks the list itself and not lens, so a count that disagrees with the list shows in the text.
// Role 3 with ia 1 and abilities 5 and 8 gives "CharacterRole r 3 ia 1 lens 2 ss 0: 5 1: 8".
std::string CharacterRole::toString() const {
    std::string text = "CharacterRole r " + toText(r) + " ia " + toText(ia) + " lens " + toText(lens) + " ss";
    for (int i = 0; i < ss.size(); ++i) text += " " + toText(i) + ": " + toText(ss.at(i));
    return text;
}
// Leaves out cnt, and prints "none" for an empty role reference.
std::string ChangeType::toString() const {
    std::string text = "ChangeType fid " + toText(fid) + " bid " + toText(bid) + " type " + toText(type) + " id " +
                       toText(id) + " hp " + toText(hp) + " am " + toText(am) + " lensk " + toText(lensk) + " sks";
    for (int i = 0; i < sks.size(); ++i) text += " " + toText(i) + ": " + (sks.at(i) ? sks.at(i)->toString() : "none");
    return text;
}

void messageAliases::addEvil(AliasTable& table) {
    table.add<ChangeType>("qm.net.BGhostR");
    table.add<EvilHpSync>("qm.net.HpSync");
    table.add<WeaponAmmoFull>("qm.net.WpRstr");
    table.add<EvilRoundStart>("qm.net.BCRndStr");
    table.add<EvilRoundOver>("qm.net.BCRndOvr");
    table.add<EvilSkillReady>("qm.net.EvilSkillReady");
    table.add<EvilCrazyB>("qm.net.EvilCrazyB");
    table.add<CharacterUpgrade>("qm.net.UBoxRe");
    table.add<CharacterHP>("qm.net.HBoxRe");
    table.add<CharacterDamageUpgrade>("qm.net.AttrRe");
    table.add<ChooseRoleRe>("qm.net.RlIdRe");
    table.add<ChooseRole>("qm.net.RlId");
    table.add<EvilJet>("qm.net.EvilJet");
    // The same alias as ChangeType above; both records have the same nine fields in the same
    // order.
    table.add<ChangeToEvilRe>("qm.net.BGhostR");
    table.add<EvilJetB>("qm.net.EvilJetB");
}

} // namespace qm
