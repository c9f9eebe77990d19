/*
 * Describes the messages of the monster battles in two forms. The field tables and aliases serve
 * the codec that works by name, while the layout() methods give the compact byte form, in which
 * fields have no names and only their order and width identify them. Both ends must therefore
 * agree on each layout() call by call.
 */
#include "zgamenet/logicServerData/Pve.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(PveRoundStart)
RECORD_TABLE(PveRoundOver)
RECORD_TABLE(DamageReward)
RECORD_TABLE(MonsterReborn)
RECORD_TABLE(MonsterHit)
RECORD_TABLE(PveMonsterState)
RECORD_TABLE(PveSupplyRe)
RECORD_TABLE(PveBoxDrop)
RECORD_TABLE(PvePickUpBoxRe)
RECORD_TABLE(PveBoxSync)
RECORD_TABLE(AttributeSync)
RECORD_TABLE(PveBuyItemRe)
RECORD_TABLE(PveBox)
RECORD_TABLE(Monster)
RECORD_TABLE(MonsterBattleState)
RECORD_TABLE(MonsterHitOne)
RECORD_TABLE(PlayerHp)
RECORD_TABLE(PveScore)
RECORD_TABLE(PveResult)
RECORD_TABLE(PveSupply)
RECORD_TABLE(PvePickUpBox)
RECORD_TABLE(PveBuyItem)

void PveRoundStart::layout(ByteForm& form) { form.i8(rdNo).u24(cnt); }
// The length goes to the form together with its list, since the bytes alone don't show where the
// elements end. The u24 counter closes the message and holds at most 16777215.
void PveRoundOver::layout(ByteForm& form) { form.list(pbLen, pb).u24(cnt); }
void DamageReward::layout(ByteForm& form) { form.i32(bid).i32(gold).u24(cnt); }
void MonsterReborn::layout(ByteForm& form) { form.list(len, ms).u24(cnt); }
void MonsterHit::layout(ByteForm& form) { form.i16(fID).list(len, hPR).u24(cnt); }
// Two lists follow each other here, each with its own length; swapping them would misread
// everything after rdNo. The closing counter is called cta in this message.
void PveMonsterState::layout(ByteForm& form) { form.i8(type).i8(rdNo).list(mfLen, mf).list(pbLen, pb).u24(cta); }
void PveSupplyRe::layout(ByteForm& form) { form.i32(bid).i8(suc).i32(gold).u24(cnt); }
void PveBoxDrop::layout(ByteForm& form) { form.i16(id).i8(type).i16(x).i16(y).i16(z).u24(cnt); }
void PvePickUpBoxRe::layout(ByteForm& form) { form.i32(bid).i16(id).i8(type).u24(cnt); }
void PveBoxSync::layout(ByteForm& form) { form.list(len, pr).u24(cnt); }
// One sequence split over two statements: bid follows drt directly. Apart from the list, the
// fields take 25 bytes, 14 up to drt and 11 from bid on.
void AttributeSync::layout(ByteForm& form) {
    form.i8(attrF).list(pL, pHps).i8(ammoF).i8(stF).i16(stSpdV).i16(akV).i16(rlV).i8(mvF).i16(mvSpdV).i16(drt);
    form.i32(bid).i8(stLv).i8(akLv).i8(rlLv).i8(mvLv).u24(cnt);
}
void PveBuyItemRe::layout(ByteForm& form) { form.i32(bid).i8(rt).i8(type).u24(cnt); }
// Same fields in the same order as PveBoxDrop, but without the counter: 9 bytes, from 2 + 1 + 2 +
// 2 + 2.
void PveBox::layout(ByteForm& form) { form.i16(id).i8(type).i16(x).i16(y).i16(z); }
// hp is 16 bits wide here and in the other monster and player records, so it can't exceed 32767.
void Monster::layout(ByteForm& form) { form.i16(id).i16(type).i16(x).i16(y).i16(z).i16(hp); }
void MonsterBattleState::layout(ByteForm& form) { form.i16(id).i16(type).i16(hp); }
void MonsterHitOne::layout(ByteForm& form) { form.i32(bid).i16(hp); }
void PlayerHp::layout(ByteForm& form) { form.i32(bid).i16(hp); }
void PveScore::layout(ByteForm& form) { form.i32(bId).i32(score).i32(gold); }
void PveResult::layout(ByteForm& form) { form.i32(score).i8(bxTp); }

// PveSupply, PvePickUpBox and PveBuyItem are named here too, although they have no layout() beside
// the others.
void messageAliases::addPve(AliasTable& table) {
    table.add<PveRoundStart>("qm.net.RndSt");
    table.add<PveRoundOver>("qm.net.PveRndOvr");
    table.add<DamageReward>("qm.net.DmgRwd");
    table.add<MonsterReborn>("qm.net.MReb");
    table.add<MonsterHit>("qm.net.MHit");
    table.add<PveMonsterState>("qm.net.PveMStat");
    table.add<PveSupplyRe>("qm.net.SplyR");
    // The wire names say Prop where the types say Box.
    table.add<PveBoxDrop>("qm.net.BtlPropDrd");
    table.add<PvePickUpBoxRe>("qm.net.BtlPropPickR");
    table.add<PveBoxSync>("qm.net.PropSync");
    table.add<AttributeSync>("qm.net.AttrSyc");
    table.add<PveBuyItemRe>("qm.net.ByItmR");
    table.add<PveBox>("qm.net.Prop");
    table.add<Monster>("qm.net.Mon");
    table.add<MonsterBattleState>("qm.net.MBF");
    table.add<MonsterHitOne>("qm.net.MHitOne");
    table.add<PlayerHp>("qm.net.PHp");
    table.add<PveScore>("qm.net.PvePBS");
    table.add<PveResult>("qm.net.PveRt");
    table.add<PveSupply>("qm.net.Sply");
    table.add<PvePickUpBox>("qm.net.BtlPropPick");
    table.add<PveBuyItem>("qm.net.ByItm");
}

} // namespace qm
