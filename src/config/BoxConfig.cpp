/*
 * Flattens the box elements of all func groups into one table, which is emptied before each fill.
 */
#include "config/BoxConfig.h"

#include "mvc/vo/box/BoxVO.h"

namespace qm {

void BoxConfig::init(const Xml& file) {
    boxes = {};
    for (const Xml& group : file.children("func"))
        for (const Xml& element : group.children("box")) {
            Ref<BoxVO> box = BoxVO::valueOfXML(element);
            boxes.push(toText(box->type), box);
        }
}

} // namespace qm
