/*
 * Blinks a bomb picture while `bombState` is planted or removing, and hides it in the other
 * states. `update` collects time until a second is full, then hands the running total to
 * `flicker`, which picks the picture. The pictures are made once, and after that only their
 * visibility and position change.
 */
#include "battle/render/overlay/QMBattleBombIconPlanted.h"

#include "loading/LoadManager.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"

namespace qm {

namespace {
struct Held {
    Ref<QMBattleBombIconPlanted> icon;
};
} // namespace

Ref<QMBattleBombIconPlanted> QMBattleBombIconPlanted::getInstance() {
    Ref<QMBattleBombIconPlanted>& icon = perWorker<Held>().icon;
    if (!icon) icon = make<QMBattleBombIconPlanted>();
    return icon;
}

QMBattleBombIconPlanted::QMBattleBombIconPlanted() {
    // Must keep the order of `Look`, whose values index `_pictures`.
    const char* names[] = {"ui.battle.c4normal", "ui.battle.c4green", "ui.battle.c4amber", "ui.battle.c4red"};
    for (int look = 0; look < LOOKS; ++look) {
        _pictures[look] = make<Picture>(LoadManager::getBitmapByClass("ui", names[look], "resUI"));
        add(_pictures[look]);
    }
    clear();
}
QMBattleBombIconPlanted::~QMBattleBombIconPlanted() = default;

void QMBattleBombIconPlanted::clear() {
    for (const Ref<Picture>& picture : _pictures) picture->setVisible(false);
}

void QMBattleBombIconPlanted::update(double deltaTime) {
    // 20 units of 50 ms are 1000 ms, the same step that `startTime` grows by.
    constexpr double CHECK_PERIOD = 20;
    constexpr int32_t second = 1000;
    latency += deltaTime;
    if (latency < CHECK_PERIOD) return;
    latency = 0;
    if (bombState == STATE_PLANTED || bombState == STATE_REMOVING) {
        startTime += second;
        flicker(startTime);
    } else {
        startTime = 0;
        clear();
    }
}

void QMBattleBombIconPlanted::flicker(int32_t lastTime) {
    constexpr int32_t CHANGE_AMBER = 20'000, CHANGE_RED = 35'000;
    clear();
    // NORMAL alternates with a colour. A coloured turn at 19000 ms is GREEN, at 20000 ms AMBER, at
    // 35000 ms RED.
    _currentShow = _currentShow != NORMAL    ? NORMAL
                   : lastTime < CHANGE_AMBER ? GREEN
                   : lastTime < CHANGE_RED   ? AMBER
                                             : RED;
    _pictures[_currentShow]->setVisible(true);
}

void QMBattleBombIconPlanted::onResize() {
    const Ref<Stage> on = stage();
    if (!on) return;
    for (const Ref<Picture>& picture : _pictures)
        picture->setPosition((on->stageWidth() - picture->width()) / 2, on->stageHeight() / 10.0);
}

void QMBattleBombIconPlanted::dispose() {
    removeAll();
    // Comes last, because dropping the final reference destroys this object.
    perWorker<Held>().icon = {};
}

} // namespace qm
