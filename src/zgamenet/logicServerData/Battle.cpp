/*
 * Sets down the byte form of the battle messages and pairs the records with their alias names. One
 * layout function serves both reading and writing, so the order and width of its calls are the
 * contract with the server. Nested records come in through part, optional or list. QuitBattle,
 * QuitBattleFail, PlayerPositionState and BattleSue are plain records with a field table and an
 * alias but no layout.
 */
#include "zgamenet/logicServerData/Battle.h"

#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Pve.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(PlayerName)
RECORD_TABLE(BattleModeData)
RECORD_TABLE(PlayerBattleState)
RECORD_TABLE(BattleBeginState)
RECORD_TABLE(PlayerReborn)
RECORD_TABLE(PlayerDie)
RECORD_TABLE(RoundOver)
RECORD_TABLE(BattleOver)
RECORD_TABLE(PlayerBattleResult)
RECORD_TABLE(PlayerRank)
RECORD_TABLE(CompetitionEliminateBattle)
RECORD_TABLE(MobileShake)
RECORD_TABLE(QuitBattle)
RECORD_TABLE(QuitBattleFail)
RECORD_TABLE(PlayerPositionState)
RECORD_TABLE(BattleSue)
RECORD_TABLE(BattleSueBro)
RECORD_TABLE(BattleSueRe)
RECORD_TABLE(InviteToBattleRe)

void PlayerName::layout(ByteForm& form) { form.i16(sid).utf(n); }
// mfLen and mf stay out of the bytes, so a score read from them leaves both untouched.
void BattleModeData::layout(ByteForm& form) { form.f64(bgnT).i16(t1kc).i16(t2kc).i8(t1wn).i8(t2wn); }
void PlayerBattleState::layout(ByteForm& form) {
    // The record keeps lrt and the position as doubles, but lrt travels as f32 and x, y, z as i16,
    // so precision is lost on the way.
    form.i32(bid).f32(lrt).i16(hp).i16(x).i16(y).i16(z).i8(ct).i16(bcId).i16(kcnt).i16(dcnt).i16(wp).i8(lc);
}
void BattleBeginState::layout(ByteForm& form) {
    // Each list is passed with its own count field, len for ps and dsLen for ds, and cta stands
    // between the two.
    form.part(fm).f64(bST).list(len, ps).u24(cta).list(dsLen, ds).i8(bcc).i8(dcc).f64(cST);
}
void PlayerReborn::layout(ByteForm& form) {
    // Here lc comes before pk and wp, while the RECORD list has it after them; copying that order
    // would put three values into the wrong fields.
    form.i32(bid).i16(hp).i16(amr).i16(x).i16(y).i16(z).i16(r).i16(sd).i16(lc).i16(pk).i16(wp).u24(cnt).cnum(cd);
}
void PlayerDie::layout(ByteForm& form) { form.i16(s1).i16(s2).u24(cnt); }
void BattleOver::layout(ByteForm& form) { form.utf(wwin).part(lastk).part(mvp).part(ace).list(pbrs).u24(cnt); }
void PlayerBattleResult::layout(ByteForm& form) {
    form.i32(bid).part(nm).i8(tm).i16(kcnt).i16(dcnt).i32(exp).i16(expA).i8(expAT).i8(top).i16(yxb).i8(lvup);
    form.f32(yxsc).i8(zdls).i16(ds).i16(ls).i16(bt).i8(sc4).i8(rc4).i8(bc4);
    // The results for survival, ladder and competition keep this order even when absent; the
    // membership fields after them depend on all three being passed.
    form.optional(prt).optional(lrt).optional(crt);
    form.i32(vipQuality).i32(vipLevel).utf(teamname).i32(vipexp).i32(cardexp).i32(vipyxb).i32(totalExp);
}
void PlayerRank::layout(ByteForm& form) { form.i16(rk).i16(rm); }
void CompetitionEliminateBattle::layout(ByteForm& form) { form.i32(bid).u24(cnt).part(crt); }
void MobileShake::layout(ByteForm& form) { form.i16(n); }
void BattleSueBro::layout(ByteForm& form) { form.utf(form.some(ac)->aid).utf(r).i8(f); }
void BattleSueRe::layout(ByteForm& form) { form.utf(form.some(ac)->aid).i8(res); }
void InviteToBattleRe::layout(ByteForm& form) { form.utf(from).utf(to); }

void RoundOver::layout(ByteForm& form) {
    // The record holds the winner as text but the bytes hold one small number, so it is converted
    // before the call and, on reading, back again: 2 becomes "2".
    int32_t winner = toInt32(wwin);
    form.i8(winner).u24(cnt).i16(t1wn).i16(t2wn);
    // When writing, wwin keeps its text, so sending does not alter the message.
    wwin = form.reading() ? toText(winner) : wwin;
}

void messageAliases::addBattle(AliasTable& table) {
    table.add<PlayerName>("qm.net.PlNa");
    table.add<BattleModeData>("qm.net.FMode");
    table.add<PlayerBattleState>("qm.net.PBS");
    table.add<BattleBeginState>("qm.net.BStat");
    table.add<PlayerReborn>("qm.net.PReb");
    // The alias need not resemble the struct: "qm.net.FMIf" stands for PlayerDie.
    table.add<PlayerDie>("qm.net.FMIf");
    table.add<RoundOver>("qm.net.RndOvr");
    table.add<BattleOver>("qm.net.BtlOvr");
    table.add<PlayerBattleResult>("qm.net.PBtlRlt");
    table.add<PlayerRank>("qm.net.PlRk");
    table.add<CompetitionEliminateBattle>("qm.net.CmpEBtl");
    table.add<MobileShake>("qm.net.Sk");
    table.add<QuitBattle>("qm.net.QBtl");
    table.add<QuitBattleFail>("qm.net.QBtleF");
    table.add<PlayerPositionState>("qm.net.PPS");
    table.add<BattleSue>("qm.net.Sue");
    table.add<BattleSueBro>("qm.net.SueBro");
    table.add<BattleSueRe>("qm.net.SueRe");
    table.add<InviteToBattleRe>("qm.net.IvtR");
}

} // namespace qm
