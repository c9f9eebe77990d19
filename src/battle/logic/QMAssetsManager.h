#pragma once
#include "platform/core/Ref.h"

namespace qm {

/// The logic side's models and animations. It holds none yet.
class QMAssetsManager : public Object {
public:
    virtual void parseOneMesh3DModel() {} // of those that still wait
};

} // namespace qm
