#pragma once
#include "config/BaseConfig.h"
#include "mvc/vo/paint/PaintVO.h"

namespace qm {

/// The spray paints, by type. Both workers have them.
class PaintConfig : public BaseConfig<PaintConfig, PaintVO> {
public:
    static constexpr std::string_view orderKey = "id";
    static std::vector<Ref<PaintVO>> getAllPaints() { return rows(); }
};

} // namespace qm
