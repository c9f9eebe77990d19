#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

/// The base of small views over the battle's picture. A widget is on the stage only while it has something to show, and
/// ignores the mouse.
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
