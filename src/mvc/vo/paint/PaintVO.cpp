#include "mvc/vo/paint/PaintVO.h"

namespace qm {

RECORD_TABLE(PaintVO)

} // namespace qm
