#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// Something small over the battle's picture, on the stage while it has something to show.
class QMBattleWidget : public Sprite {
public:
    QMBattleWidget();
    virtual void dispose() {}
    virtual void init() {}
    virtual void onResize() {} // also when it comes onto the stage
};

} // namespace qm
