/*
 * Gives the membership and gift messages their record tables and pairs each type with a text alias
 * in the table handed to addVip. The fields themselves are listed in Vip.h, while a further
 * message of this kind takes a line in both lists here.
 */
#include "zgamenet/logicServerData/Vip.h"

#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm {

RECORD_TABLE(VI)
RECORD_TABLE(VB)
RECORD_TABLE(VBRe)
RECORD_TABLE(VRC)
RECORD_TABLE(VRCRe)
RECORD_TABLE(VR)
RECORD_TABLE(VRRe)
RECORD_TABLE(VUC)
RECORD_TABLE(VUCRe)
RECORD_TABLE(VU)
RECORD_TABLE(VURe)
RECORD_TABLE(VOCRe)
RECORD_TABLE(VTQ)
RECORD_TABLE(VLU)
RECORD_TABLE(VLURe)
RECORD_TABLE(GVG)
RECORD_TABLE(GVGRe)
RECORD_TABLE(VRev)
RECORD_TABLE(VRevRe)

void messageAliases::addVip(AliasTable& table) {
    // In this group the alias is "qm.net." plus the type's own name, so VBRe is entered as
    // "qm.net.VBRe".
    table.add<VI>("qm.net.VI");
    table.add<VB>("qm.net.VB");
    table.add<VBRe>("qm.net.VBRe");
    table.add<VRC>("qm.net.VRC");
    table.add<VRCRe>("qm.net.VRCRe");
    table.add<VR>("qm.net.VR");
    table.add<VRRe>("qm.net.VRRe");
    table.add<VUC>("qm.net.VUC");
    table.add<VUCRe>("qm.net.VUCRe");
    table.add<VU>("qm.net.VU");
    table.add<VURe>("qm.net.VURe");
    table.add<VOCRe>("qm.net.VOCRe");
    table.add<VTQ>("qm.net.VTQ");
    table.add<VLU>("qm.net.VLU");
    table.add<VLURe>("qm.net.VLURe");
    table.add<GVG>("qm.net.GVG");
    table.add<GVGRe>("qm.net.GVGRe");
    table.add<VRev>("qm.net.VRev");
    table.add<VRevRe>("qm.net.VRevRe");
}

} // namespace qm
