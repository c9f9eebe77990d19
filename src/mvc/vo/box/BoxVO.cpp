/*
 * Reads a pickup box from the attributes of its element; "wuqi" holds the weapon.
 */
#include "mvc/vo/box/BoxVO.h"

#include "mvc/vo/Attributes.h"

namespace qm {

Ref<BoxVO> BoxVO::valueOfXML(const Xml& element) {
    auto box = make<BoxVO>();
    read(element, "type", box->type, "name", box->name, "range", box->range, "wuqi", box->weapon);
    return box;
}

} // namespace qm
