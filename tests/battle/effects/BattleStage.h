#pragma once
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "tests/battle/SampleBattle.h"
#include "tests/platform/render/Studio.h"

namespace qm {

/// A battle on the sample map, as a camera of its own sees it. Only the effects go on.
struct BattleStage {
    BattleStage() {
        SampleContent::draw = [this](const Pixels& pixels) { return studio.texture(Bitmap(pixels))->id; };
        battle = std::make_unique<SampleBattle>();
        SampleContent::draw = nullptr;
        battle->join(2);
        battle->playRobots();
        QMBattle::getInstance()->setQuality(2);
        world().scene->addChild(studio.camera);
    }

    /// Logic steps, of 50 ms unless said otherwise.
    void step(int count = 1, int milliseconds = 50) {
        for (int i = 0; i < count; ++i) {
            battle->clock.advance(milliseconds);
            effects().update(milliseconds / 50.0);
            studio.camera->buildDrawUnits();
        }
    }
    void look(const Vector3& from, const Vector3& at) {
        studio.camera->setPosition(from);
        studio.camera->lookAt(at.x, at.y, at.z);
    }
    static QMWorld& world() { return *QMBattle::getInstance()->world; }
    static QMBattleEffectController& effects() { return QMBattleEffectController::instance(); }
    static double now() { return static_cast<double>(Clock::runtimeMs()); }

    Studio studio{640, 360};
    std::unique_ptr<SampleBattle> battle;
};

} // namespace qm
