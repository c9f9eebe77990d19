/*
 * Fills a crosshair from the row's child `zhunxin`; each attribute name is followed by the field
 * that takes its value, so the two must be moved together.
 */
#include "mvc/vo/commodity/FrontSightVO.h"

#include "mvc/vo/Attributes.h"

namespace qm {

Ref<FrontSightVO> FrontSightVO::valueOfXML(const Xml& row) {
    auto vo = make<FrontSightVO>();
    read(row.child("zhunxin"), "daxiao0", vo->size0, "daxiao1", vo->size1, "dun", vo->squat, "zou", vo->walk, "pao",
         vo->run, "tiao", vo->jump, "zhanli", vo->stand, "lianfaln", vo->runningFireLn, "lfxs",
         vo->runningFireCoefficient, "huifusudu", vo->runningFireRecoverRate, "s1", vo->s1, "s2", vo->s2, "bx", vo->bx,
         "bjzyzsj", vo->hitStiffnessTime);
    return vo;
}

} // namespace qm
