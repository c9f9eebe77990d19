/*
 * Registers the records for chat lines, operators' timed lines and marquee notices under their
 * aliases.
 */
#include "zgamenet/logicServerData/Chat.h"

#include "zgamenet/logicServerData/MessageAliases.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(Chat)
RECORD_TABLE(ChatRe)
RECORD_TABLE(GMSysMsgCreate)
RECORD_TABLE(GMSysMsgCancle)
RECORD_TABLE(GMNs)
RECORD_TABLE(WldMsg)
RECORD_TABLE(Banner)
RECORD_TABLE(BannerI)

void messageAliases::addChat(AliasTable& table) {
    table.add<Chat>("qm.net.Chat");
    table.add<ChatRe>("qm.net.ChatRe");
    table.add<GMSysMsgCreate>("qm.net.GMPt");
    table.add<GMSysMsgCancle>("qm.net.GMPc");
    table.add<GMNs>("qm.net.GMNs");
    table.add<WldMsg>("qm.net.WldMsg");
    // Banner and BannerI are separate entries, since the list in a Banner holds BannerI records.
    table.add<Banner>("qm.net.Bn");
    table.add<BannerI>("qm.net.BnI");
}

} // namespace qm
