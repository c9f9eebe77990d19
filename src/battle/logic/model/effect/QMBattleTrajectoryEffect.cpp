/*
 * Flies tracers from a fixed ring of reusable models, so that shots need no new ones. `show` takes
 * the next free slot and starts its flight; `update` moves each used tracer and releases those
 * that have arrived, which can leave a bullet hole. `used_` must equal the number of slots marked
 * `used`, because both the search for a free slot and the loop in `update` rely on it to end.
 */
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/model/effect/PooledEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/Skin.h"

namespace qm {

/// A tracer. Its model is created once, and then only shown, moved and hidden.
class ReuseableBullet : public Object {
public:
    // A clone, so that each tracer has its own position, rotation and visibility.
    explicit ReuseableBullet(const Skin& bullet) : model(bullet.clone<Skin>()) { model->visible = false; }

    void init(const Vector3& start, const Vector3& target, double unvisible, const std::optional<Vector3>& craterPos,
              const std::optional<Vector3>& craterPlane, double speed);
    void update(double deltaTime);
    bool isDone() const { return progress > 1; }
    void release(); // ends the tracer's flight and leaves a bullet hole, if requested
    void dispose();

    bool used = false;
    Ref<Skin> model;
    double progress = 0;    // share of the distance covered
    double hidenLength = 0; // length of the first part of its way, on which it is hidden

private:
    void aim(const Vector3& way);

    Vector3 start_, target_;
    double length_ = 0, duration_ = 0;
    std::optional<Vector3> craterPos_, craterPlane_;
};

void ReuseableBullet::init(const Vector3& start, const Vector3& target, double unvisible,
                           const std::optional<Vector3>& craterPos, const std::optional<Vector3>& craterPlane,
                           double speed) {
    start_ = start, target_ = target;
    craterPos_ = craterPos, craterPlane_ = craterPlane;
    hidenLength = unvisible;
    progress = 0;
    length_ = (target - start).length();
    // `speed` must be greater than 0: a division by 0 would make the duration infinite, and the
    // tracer would never arrive.
    duration_ = length_ / speed;
    model->setPosition(start);
    aim(target - start);
    QMBattle::getInstance()->world->addObject(model); // still hidden until its first step
}

void ReuseableBullet::aim(const Vector3& way) {
    // Without a direction there is no angle to compute, so the model keeps its rotation.
    if (way == Vector3{}) return;
    // The quarter turn is part of the model's pitch: a level shot along x gives -1.57 and a
    // vertical one upwards about -3.14.
    model->rotationY = -std::atan2(way.z, std::hypot(way.x, way.y)) - 1.57;
    model->rotationZ = std::atan2(way.y, way.x);
}

void ReuseableBullet::update(double deltaTime) {
    progress = duration_ > 0 ? progress + deltaTime / duration_ : 2; // 2: done at once, as start and target are equal
    // With a length of 1000 and a hidden part of 200, the tracer appears at a progress of 0.2. The
    // check of the length also avoids a division by zero.
    model->visible = length_ > 0 && progress >= hidenLength / length_;
    model->setPosition(start_ + (target_ - start_) * progress);
}

void ReuseableBullet::release() {
    // Copied first, because `dispose` clears both.
    std::optional<Vector3> point = craterPos_, plane = craterPlane_;
    dispose();
    if (!point || !plane) return;
    QMBattleEffectController::instance().addBulletEffect(*point, *plane);
    if (const Ref<QMTrainRecord>& record = QMTrainRecord::current()) record->setShootPosition(*point);
}

void ReuseableBullet::dispose() {
    used = false;
    progress = 0;
    start_ = target_ = {};
    craterPos_ = craterPlane_ = {};
    model->visible = false;
    QMBattle::getInstance()->world->removeObject(model);
}

// --- The pool ----------------------------------------------------------------------------------------------------

namespace {
struct Statics {
    Ref<QMBattleTrajectoryEffect> instance;
    Ref<Skin> bulletObject;
};

// Leaves `bullet` as it is if the model is not loaded. If several meshes have the name, the last
// one wins.
void findBullet(Ref<Skin>& bullet) {
    Ref<QMAsset> asset = QMAssetsManager::instance().effectModelAssets.getValue("gunlight");
    if (!asset || asset->modelList.empty()) return;
    for (const Ref<Mesh>& mesh : asset->modelList.front()->modelList)
        if (mesh->name == "gunlight") bullet = mesh.as<Skin>() ? mesh.as<Skin>() : Skin::of(*mesh);
    if (bullet && !bullet->surface(0).material) bullet->setMaterial(effectMaterial(effectTexture("gunlight")));
}
} // namespace

Ref<Skin>& QMBattleTrajectoryEffect::bulletObject() { return perWorker<Statics>().bulletObject; }

QMBattleTrajectoryEffect& QMBattleTrajectoryEffect::instance() {
    Statics& statics = perWorker<Statics>();
    if (!statics.instance) {
        // The constructor clones this object, so it must be found first. The "gunlight" model must
        // be loaded by then, unless `bulletObject` has been set before.
        if (!statics.bulletObject) findBullet(statics.bulletObject);
        statics.instance = make<QMBattleTrajectoryEffect>();
    }
    return *statics.instance;
}

QMBattleTrajectoryEffect::QMBattleTrajectoryEffect() {
    for (Ref<ReuseableBullet>& bullet : bullets_) bullet = make<ReuseableBullet>(*bulletObject());
}

void QMBattleTrajectoryEffect::show(const Vector3& start, const Vector3& end, double unvisible, bool showCrater,
                                    const std::optional<Vector3>& craterPos, const std::optional<Vector3>& craterPlane,
                                    double speed) {
    // With all slots in use the shot is dropped, along with its bullet hole. Without this check,
    // the search below would not end.
    if (used_ == MAX_NUM) return;
    while (bullets_[static_cast<size_t>(cursor_)]->used) cursor_ = (cursor_ + 1) % MAX_NUM;
    const Ref<ReuseableBullet>& bullet = bullets_[static_cast<size_t>(cursor_)];
    cursor_ = (cursor_ + 1) % MAX_NUM;
    ++used_;
    bullet->used = true;
    using Place = std::optional<Vector3>;
    // Without both places, `release` leaves no hole.
    bullet->init(start, end, unvisible, showCrater ? craterPos : Place{}, showCrater ? craterPlane : Place{}, speed);
}

void QMBattleTrajectoryEffect::update(double deltaTime) {
    // Goes backwards from the cursor, because the latest tracers are just before it, and ends once all used tracers are
    // found.
    for (int32_t left = used_, at = cursor_; left > 0;) {
        // Adding `MAX_NUM` keeps the index from becoming negative at slot 0. With the cursor at 3
        // and slots 1 and 2 in use, the loop visits 2, then 1, and ends.
        at = (at + MAX_NUM - 1) % MAX_NUM;
        ReuseableBullet& bullet = *bullets_[static_cast<size_t>(at)];
        if (!bullet.used) continue;
        --left;
        // Checked before moving, so a tracer that passes its target in one step is released in the
        // next.
        if (bullet.isDone()) {
            --used_;
            bullet.release();
        } else {
            bullet.update(deltaTime);
        }
    }
}

// Ends flights without leaving bullet holes, as it does not go through `release`. The models stay
// in the pool for later shots.
void QMBattleTrajectoryEffect::dispose() {
    for (const Ref<ReuseableBullet>& bullet : bullets_) bullet->dispose();
    cursor_ = used_ = 0;
}

} // namespace qm
