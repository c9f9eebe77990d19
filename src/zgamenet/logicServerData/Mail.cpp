/*
 * Builds the field tables of the mail messages, registers their wire names and finds out whether a
 * mail still holds something to receive.
 */
#include "zgamenet/logicServerData/Mail.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(RecEm)
RECORD_TABLE(RecEmRe)
RECORD_TABLE(Em)
RECORD_TABLE(Att)
RECORD_TABLE(ReE)
RECORD_TABLE(DelE)
RECORD_TABLE(RecAtt)
RECORD_TABLE(RecAttRe)
RECORD_TABLE(NewE)

bool Em::hasAttach() const {
    // Absent entries are skipped, and one waiting attachment is enough: isRec values 1, 0 give
    // true, while 1, 1 or an empty list give false.
    for (const Ref<Att>& attachment : dj.items())
        if (attachment && attachment->isRec == 0) return true;
    return false;
}

// RecEm gets no alias because that request goes without a body.
void messageAliases::addMail(AliasTable& table) {
    table.add<RecEmRe>("qm.net.RecEmRe");
    table.add<Em>("qm.net.Em");
    table.add<Att>("qm.net.Att");
    table.add<ReE>("qm.net.ReE");
    table.add<DelE>("qm.net.DelE");
    table.add<RecAtt>("qm.net.RecAtt");
    table.add<RecAttRe>("qm.net.RecAttRe");
    table.add<NewE>("qm.net.NewE");
}

} // namespace qm
