/*
 * Builds the field tables of the crafting messages and registers the wire names of those that
 * travel as a body.
 */
#include "zgamenet/logicServerData/Produce.h"

#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(BeginMakeProduce)
RECORD_TABLE(BeginMakeProduceRe)
RECORD_TABLE(GetProduce)
RECORD_TABLE(GetProduceRe)
RECORD_TABLE(AccelerateProduce)
RECORD_TABLE(AccelerateProduceRe)
RECORD_TABLE(CraftSkillUp)
RECORD_TABLE(CraftSkillUpRe)
RECORD_TABLE(GetMakingProduce)
RECORD_TABLE(GetMakingProduceRe)
RECORD_TABLE(MakingProduceData)

void messageAliases::addProduce(AliasTable& table) {
    table.add<BeginMakeProduce>("qm.net.CftBg");
    table.add<BeginMakeProduceRe>("qm.net.CftBgRe");
    table.add<GetProduce>("qm.net.CftG");
    table.add<GetProduceRe>("qm.net.CftGRe");
    table.add<AccelerateProduce>("qm.net.CftAcc");
    table.add<AccelerateProduceRe>("qm.net.CftAccRe");
    table.add<CraftSkillUp>("qm.net.CsUp");
    table.add<CraftSkillUpRe>("qm.net.CsUpRe");
    // GetMakingProduce has a table but no alias, because "GetCraftingList" is requested without a
    // body; only its reply is named here.
    table.add<GetMakingProduceRe>("qm.net.GCftRe");
    // Travels inside GetMakingProduceRe as a list element, so it needs its own name as well.
    table.add<MakingProduceData>("qm.net.CftI");
}

} // namespace qm
