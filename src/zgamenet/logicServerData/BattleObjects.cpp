/*
 * Sets down the byte form of the bomb, box, paint, blood pack and ladder messages and pairs
 * records with their alias names. The order and width of the calls in a layout decide where each
 * value lies, whatever order the RECORD list has. The sync messages carry whole lists, whose
 * elements BattleBox and Blood lay out themselves. ApearLkSync is a plain record without a layout.
 */
#include "zgamenet/logicServerData/BattleObjects.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(C4Sync)
RECORD_TABLE(C4Request)
RECORD_TABLE(BattleBox)
RECORD_TABLE(BattleBoxSync)
RECORD_TABLE(BattlePickUpBox)
RECORD_TABLE(BattlePickUpBoxRe)
RECORD_TABLE(WBoxRe)
RECORD_TABLE(Painting)
RECORD_TABLE(PaintingRe)
RECORD_TABLE(DscardLkSync)
RECORD_TABLE(ApearLkSync)
RECORD_TABLE(BattleDiscardBox)
RECORD_TABLE(DiscardBloodRe)
RECORD_TABLE(PickUpBlood)
RECORD_TABLE(PickUpBloodRe)
RECORD_TABLE(Blood)
RECORD_TABLE(BloodSync)
RECORD_TABLE(ChangeSide)
RECORD_TABLE(LadderResult)

void C4Sync::layout(ByteForm& form) { form.i32(hlbID).i8(state).i16(x).i16(y).i16(z).u24(cnt); }
// Matches C4Sync up to the last field, where the battle time t takes the counter's place; 24 bits
// hold at most 16777215.
void C4Request::layout(ByteForm& form) { form.i32(hlbID).i8(state).i16(x).i16(y).i16(z).u24(t); }
void BattleBox::layout(ByteForm& form) { form.i16(id).i16(type).i16(x).i16(y).i16(z); }
// len is passed along with boxes although the RECORD list names it second; BloodSync does the
// same.
void BattleBoxSync::layout(ByteForm& form) { form.list(len, boxes).u24(cnt); }
// The id is 32 bits wide here and in the reply, but 16 in BattleBox; blood pack ids are 16 bits
// throughout.
void BattlePickUpBox::layout(ByteForm& form) { form.i32(id); }
void BattlePickUpBoxRe::layout(ByteForm& form) { form.i32(id); }
void WBoxRe::layout(ByteForm& form) { form.i32(id); }
// Leaves out id, which PaintingRe carries after the painter's bID.
void Painting::layout(ByteForm& form) { form.i16(lId).i16(x).i16(y).i16(z).i16(w).i16(xx).i16(yy).i16(zz).i16(ww); }
void PaintingRe::layout(ByteForm& form) {
    // This counter takes 16 bits, unlike the 24 of the other messages here; widening it to match
    // would change the message's length.
    form.i32(bID).i32(id).i16(lId).i16(x).i16(y).i16(z).i16(w).i16(xx).i16(yy).i16(zz).i16(ww).i16(cnt);
}
void DscardLkSync::layout(ByteForm& form) { form.list(len, ds).u24(cnt); }
void BattleDiscardBox::layout(ByteForm& form) { form.i16(x).i16(y).i16(z); }
void DiscardBloodRe::layout(ByteForm& form) { form.i16(id).i16(x).i16(y).i16(z).u24(cnt); }
void PickUpBlood::layout(ByteForm& form) { form.i16(id); }
void PickUpBloodRe::layout(ByteForm& form) { form.i32(bId).i16(id).i16(hp).u24(cnt); }
void Blood::layout(ByteForm& form) { form.i16(id).i16(x).i16(y).i16(z); }
void BloodSync::layout(ByteForm& form) { form.list(len, bloods).u24(cnt); }
void ChangeSide::layout(ByteForm& form) { form.u24(cnt); }
// Passes ac as a whole nested record, not just its aid as the complaint messages do.
void LadderResult::layout(ByteForm& form) { form.i16(preS).i16(gaiS).i16(maxS).i32(rank).part(ac); }

void messageAliases::addBattleObjects(AliasTable& table) {
    table.add<C4Sync>("qm.net.C4Sync");
    table.add<C4Request>("qm.net.C4Rqst");
    table.add<BattleBoxSync>("qm.net.BoxSynC");
    table.add<BattlePickUpBox>("qm.net.PickUpBx");
    table.add<BattlePickUpBoxRe>("qm.net.PickUpBxRe");
    table.add<WBoxRe>("qm.net.WBoxRe");
    // Paint messages go by "DscrdLk" names and BattleDiscardBox by "DscrdBd", so look up the
    // struct here rather than by its name.
    table.add<Painting>("qm.net.DscrdLk");
    table.add<PaintingRe>("qm.net.DscrdLkBro");
    table.add<DscardLkSync>("qm.net.DscrdLkSync");
    table.add<ApearLkSync>("qm.net.ApearLkSync");
    table.add<BattleDiscardBox>("qm.net.DscrdBd");
    table.add<PickUpBlood>("qm.net.PkUpBld");
    table.add<PickUpBloodRe>("qm.net.PkUpBldB");
    table.add<Blood>("qm.net.Bld");
    table.add<BloodSync>("qm.net.BldSync");
    table.add<ChangeSide>("qm.net.SdClg");
    table.add<LadderResult>("qm.net.LdRt");
}

} // namespace qm
