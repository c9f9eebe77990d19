/*
 * Drives one ribbon through its life in the battle's world: active() hangs it on a node and shows
 * it, play() updates it in flight, and runOut() or remove() ends it.
 */
#include "battle/logic/model/effect/RibbonTrace.h"

#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/scene/effects/Strips.h"

namespace qm {

RibbonTrace::RibbonTrace(const Ref<Ribbon>& ribbon, const Ref<Material>& material, const Vector3& offset)
    : ribbon_(ribbon), offset_(offset) {
    ribbon_->material = material;
    ribbon_->visible = false;
}

void RibbonTrace::active(const Ref<Node3D>& attachObject, const Vector3& direction) {
    ribbon_->attach(attachObject, offset_, direction);
    QMBattle::getInstance()->world->addObject(ribbon_);
    ribbon_->visible = true;
}

void RibbonTrace::play() { ribbon_->update(); }

bool RibbonTrace::isActive() const { return ribbon_->visible; }

void RibbonTrace::runOut() { ribbon_->die(); }

// A ribbon without a parent is left untouched, its visibility included.
void RibbonTrace::remove() {
    if (!ribbon_->parent()) return;
    QMBattle::getInstance()->world->removeObject(ribbon_);
    ribbon_->visible = false;
}

} // namespace qm
