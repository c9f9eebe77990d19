/*
 * Reads a weapon's coefficients from the row's child `xishu` into a new object. Names and fields
 * alternate in the one call, so an attribute and the field after it must be added or removed as a
 * pair.
 */
#include "mvc/vo/commodity/WeaponCoefficientVO.h"

#include "mvc/vo/Attributes.h"

namespace qm {

Ref<WeaponCoefficientVO> WeaponCoefficientVO::valueOfXML(const Xml& row) {
    auto vo = make<WeaponCoefficientVO>();
    read(row.child("xishu"), "ssb", vo->lossRate, "tbjc", vo->headShotBonus, "ssjc", vo->upBodyShotBonus, "xsjc",
         vo->lowBodyShotBonus, "zishi1", vo->posture1, "zishi2", vo->posture2, "zishi3", vo->posture3, "jzl",
         vo->basicalQuantity, "zkzl_x", vo->overallControlX, "zkzl_y", vo->overallControlY, "x_min", vo->x_min, "x_max",
         vo->x_max, "rand_x_min", vo->rand_x_min, "rand_x_max", vo->rand_x_max, "rand_y_min", vo->rand_y_min,
         "rand_y_max", vo->rand_y_max);
    return vo;
}

} // namespace qm
