#pragma once
#include "battle/logic/controller/QMBattleController.h"

#include <cstdint>

namespace qm {

/// The supply boxes of the infection mode.
class QMBattleEvilBoxController : public QMBattleController {
public:
    void requestPickUpEvilBox(int32_t id);
};

} // namespace qm
