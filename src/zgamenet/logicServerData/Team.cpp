/*
 * Builds the record tables for the clan messages and enters each type in the caller's alias table.
 * A type appears twice here, once in the table list and once in addTeam, so a new message needs
 * both lines. Several types refer to UserID, which Team.h only forward-declares.
 */
#include "zgamenet/logicServerData/Team.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(TpIfR)
RECORD_TABLE(TIfR)
RECORD_TABLE(MIf)
RECORD_TABLE(TIfs)
RECORD_TABLE(TIfsR)
RECORD_TABLE(TIf)
RECORD_TABLE(CrtTm)
RECORD_TABLE(CrtTmR)
RECORD_TABLE(ExpdV)
RECORD_TABLE(ExpdVR)
RECORD_TABLE(ApyJT)
RECORD_TABLE(ApyJTR)
RECORD_TABLE(ApysR)
RECORD_TABLE(ApyIf)
RECORD_TABLE(ClApy)
RECORD_TABLE(ClApyR)
RECORD_TABLE(GtAplysR)
RECORD_TABLE(PIf)
RECORD_TABLE(AgrTA)
RECORD_TABLE(AgrTAR)
RECORD_TABLE(AgrTAA)
RECORD_TABLE(AgrTAAR)
RECORD_TABLE(MbMg)
RECORD_TABLE(MbMgR)
RECORD_TABLE(QtTR)
RECORD_TABLE(UpdtTmA)
RECORD_TABLE(UpdtTmAR)
RECORD_TABLE(TDmsR)
RECORD_TABLE(RcutR)
RECORD_TABLE(RcutsR)
RECORD_TABLE(RcutIf)
RECORD_TABLE(PbRcut)
RECORD_TABLE(PbRcutR)
RECORD_TABLE(CfRcutR)
RECORD_TABLE(GfSpIfR)
RECORD_TABLE(MGfsR)
RECORD_TABLE(MGfIf)
RECORD_TABLE(GtMGf)
RECORD_TABLE(GtMGfR)
RECORD_TABLE(TGfsR)
RECORD_TABLE(TGfIf)
RECORD_TABLE(AsTGf)
RECORD_TABLE(AsTGfR)
RECORD_TABLE(TBtls)
RECORD_TABLE(TBtlIf)
RECORD_TABLE(TTops)
RECORD_TABLE(TTopsRe)
RECORD_TABLE(TTopInfo)
RECORD_TABLE(NtfyR)

void messageAliases::addTeam(AliasTable& table) {
    // Clan types sit under "qm.net.teams.", and the last part of the alias repeats the struct name
    // exactly.
    table.add<TpIfR>("qm.net.teams.TpIfR");
    table.add<TIfR>("qm.net.teams.TIfR");
    table.add<MIf>("qm.net.teams.MIf");
    // Three names close to each other: TIfs asks for a page of clans, TIfsR answers it, and TIf is
    // one entry of that answer. TIfR above is the player's own clan.
    table.add<TIfs>("qm.net.teams.TIfs");
    table.add<TIfsR>("qm.net.teams.TIfsR");
    table.add<TIf>("qm.net.teams.TIf");
    table.add<CrtTm>("qm.net.teams.CrtTm");
    table.add<CrtTmR>("qm.net.teams.CrtTmR");
    table.add<ExpdV>("qm.net.teams.ExpdV");
    table.add<ExpdVR>("qm.net.teams.ExpdVR");
    table.add<ApyJT>("qm.net.teams.ApyJT");
    table.add<ApyJTR>("qm.net.teams.ApyJTR");
    table.add<ApysR>("qm.net.teams.ApysR");
    table.add<ApyIf>("qm.net.teams.ApyIf");
    table.add<ClApy>("qm.net.teams.ClApy");
    table.add<ClApyR>("qm.net.teams.ClApyR");
    table.add<GtAplysR>("qm.net.teams.GtAplysR");
    table.add<PIf>("qm.net.teams.PIf");
    // AgrTA answers one applicant, named by tg; AgrTAA answers all of them and so carries no user.
    table.add<AgrTA>("qm.net.teams.AgrTA");
    table.add<AgrTAR>("qm.net.teams.AgrTAR");
    table.add<AgrTAA>("qm.net.teams.AgrTAA");
    table.add<AgrTAAR>("qm.net.teams.AgrTAAR");
    table.add<MbMg>("qm.net.teams.MbMg");
    table.add<MbMgR>("qm.net.teams.MbMgR");
    // Has no request struct beside it; the reply itself names the servlet.
    table.add<QtTR>("qm.net.teams.QtTR");
    table.add<UpdtTmA>("qm.net.teams.UpdtTmA");
    table.add<UpdtTmAR>("qm.net.teams.UpdtTmAR");
    table.add<TDmsR>("qm.net.teams.TDmsR");
    // RcutR holds at most one RcutIf, RcutsR a list of them.
    table.add<RcutR>("qm.net.teams.RcutR");
    table.add<RcutsR>("qm.net.teams.RcutsR");
    table.add<RcutIf>("qm.net.teams.RcutIf");
    table.add<PbRcut>("qm.net.teams.PbRcut");
    table.add<PbRcutR>("qm.net.teams.PbRcutR");
    table.add<CfRcutR>("qm.net.teams.CfRcutR");
    table.add<GfSpIfR>("qm.net.teams.GfSpIfR");
    table.add<MGfsR>("qm.net.teams.MGfsR");
    table.add<MGfIf>("qm.net.teams.MGfIf");
    table.add<GtMGf>("qm.net.teams.GtMGf");
    table.add<GtMGfR>("qm.net.teams.GtMGfR");
    table.add<TGfsR>("qm.net.teams.TGfsR");
    table.add<TGfIf>("qm.net.teams.TGfIf");
    table.add<AsTGf>("qm.net.teams.AsTGf");
    table.add<AsTGfR>("qm.net.teams.AsTGfR");
    table.add<TBtls>("qm.net.teams.TBtls");
    table.add<TBtlIf>("qm.net.teams.TBtlIf");
    table.add<TTops>("qm.net.teams.TTops");
    table.add<TTopsRe>("qm.net.teams.TTopsRe");
    table.add<TTopInfo>("qm.net.teams.TTopInfo");
    // Has no fields, so its arrival is the whole message.
    table.add<NtfyR>("qm.net.teams.NtfyR");
}

} // namespace qm
