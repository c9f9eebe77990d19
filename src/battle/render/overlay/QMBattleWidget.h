#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// Something small over the battle's picture, on the stage while it has something to show. The pointer goes through it.
class QMBattleWidget : public Sprite {
public:
    QMBattleWidget();
    virtual void dispose() {}
    virtual void init() {}
    virtual void onResize() {} // called also when the widget comes onto the stage

protected:
    void onStage(Stage& stage) override;
    void enter(); // puts the widget on the stage; does nothing outside of a battle
    void leave();
};

} // namespace qm
