/*
 * Adds a second sprite, the bar, to the plate and animates it in `update`: first the size, then
 * the colour, then the filled part. `setBloodWidth` only sets a target, which `fill` approaches
 * over several steps. `init` and `setBloodMaterial` must come before the first `update`.
 */
#include "battle/logic/model/effect/QMBattleNameplateHealth.h"

#include "battle/logic/model/effect/PooledEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"

namespace qm {

static constexpr double WIDTH = 128, HEIGHT = 20;

void QMBattleNameplateHealth::init() {
    QMBattleNameplate::init();
    bar_ = make<Sprite3D>(WIDTH, HEIGHT, Ref<Material>());
    bar_->originX = 0;
    bar_->shift = -barWidth_ / 2;
    QMBattle::getInstance()->world->addObject(bar_);
}

void QMBattleNameplateHealth::dispose() {
    if (bar_) QMBattle::getInstance()->world->removeObject(bar_);
    bar_ = nullptr;
    QMBattleNameplate::dispose();
}

void QMBattleNameplateHealth::update(double deltaTime) {
    // The bar is placed first because the distance is measured from it. At 500 units, `resize`
    // gets 1000 - 500 * 0.8 = 600.
    bar_->setPosition(place());
    double distance = bar_->distance();
    // Close to the camera, plate and bar shrink down to a fifth of their size.
    if (distance < referenceDistance) resize(referenceDistance - (referenceDistance - distance) * resizeRatio);
    blink(deltaTime);
    fill(deltaTime);
    QMBattleNameplate::update(deltaTime);
}

void QMBattleNameplateHealth::blink(double deltaTime) {
    if (!wink_) return;
    winkTime_ += QMBattle::deltaMilisecond(deltaTime);
    if (current_ >= 1) wink_ = false;
    // Green and red alternate about every 314 ms, starting with green. A full bar has just ended
    // the blinking and so becomes red.
    bar_->material = wink_ && std::cos(winkTime_ / 100) > 0 ? green_ : red_;
}

void QMBattleNameplateHealth::fill(double deltaTime) {
    if (current_ == target_) return;
    fillTime_ += QMBattle::deltaMilisecond(deltaTime);
    // Goes in a straight line from `last_` to `target_` in 200 ms, or in 5 seconds while healing,
    // whatever the difference. From 1 to 0.4, the bar is at 0.7 after 100 ms.
    current_ = last_ + (target_ - last_) / (wink_ ? 5000 : 200) * fillTime_;
    // The test depends on the direction. Setting the exact target removes any overshoot and lets
    // the comparison at the top end the animation.
    if (last_ <= target_ ? current_ >= target_ : current_ <= target_) {
        current_ = last_ = target_;
        fillTime_ = 0;
    }
    bar_->width = current_ * barWidth_;
}

void QMBattleNameplateHealth::resize(double dis) {
    QMBattleNameplate::resize(dis);
    barWidth_ = WIDTH / referenceDistance * dis;
    barHeight_ = HEIGHT / referenceDistance * dis;
    if (align() == "left") bar_->shift = -barWidth_ / 2;
    bar_->width = barWidth_ * current_;
    bar_->height = barHeight_;
}

void QMBattleNameplateHealth::setBloodWidth(double share) {
    // Repeated calls with the same share must not restart the animation.
    if (share == target_) return;
    if (share < target_) {
        wink_ = false;
        // `blink` no longer sets the colour once `wink_` is false, so a hit during a green phase
        // has to restore red here.
        bar_->material = red_;
    }
    // Starts from what the bar shows now, so that a change in mid-animation causes no jump.
    last_ = current_;
    fillTime_ = 0;
    target_ = share;
}

void QMBattleNameplateHealth::setBloodMaterial(const std::string& name) {
    red_ = effectMaterial(effectTexture(name));
    green_ = effectMaterial(effectTexture(name));
    green_->add = {0, 1, 0, 0};
    bar_->material = red_;
}

void QMBattleNameplateHealth::setWink(bool wink) {
    wink_ = wink;
    winkTime_ = 0;
}

} // namespace qm
