#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

namespace qm {

/// The name of the player under the cross-hair.
class QMBattlePointNameWidget : public QMBattleWidget {
public:
    void update(double /*deltaTime*/) {} // in units of 50 ms
};

} // namespace qm
