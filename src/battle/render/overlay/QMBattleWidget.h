#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// Something small over the battle's picture, on the stage while it has something to show. Pointer and fingers go through.
class QMBattleWidget : public Sprite {
public:
    QMBattleWidget();
    virtual void dispose() {}
    virtual void init() {}
    virtual void onResize() {} // also when it comes onto the stage

protected:
    void onStage(Stage& stage) override;
    void enter(); // the stage, by the overlay's manager; outside of a battle nothing happens
    void leave();
};

} // namespace qm
