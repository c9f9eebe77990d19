#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// One team plants the bomb, the other one defuses it.
class QMBattleBombMode : public QMBattleAdversarialMode {
public:
    Vector3 siteA, siteB;
};

} // namespace qm
