#pragma once
#include "platform/core/Ref.h"

namespace qm {

/// The views over a battle's picture. There is no battle yet, so there are none.
class QMBattleUIManager : public Object {
public:
    void disposeBattleTool() {} // closes the settings, back to the escape menu
};

} // namespace qm
