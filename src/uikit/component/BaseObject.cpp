/*
 * Carries a component from construction to its end. The constructor only stores the skin;
 * `afterMake` puts it in place, fills the members and calls `built`, while `init` runs there or,
 * for an object that reaches the stage later, from `onStage`. Children added by `addObject` are
 * held both in `newObjects`, sorted by draw priority, and in the display list. `tickBase` and
 * `destroy` pass down to these children.
 */
#include "uikit/component/BaseObject.h"

#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/EventLoop.h"
#include "uikit/component/IToolTip.h"
#include "uikit/manager/AssetManager.h"
#include "uikit/manager/TickManager.h"
#include "uikit/utils/AutoBuild.h"

namespace qm {

// --- Making ------------------------------------------------------------------------------------------------------

BaseObject::BaseObject(const Skin& content, bool interactive, bool autoBuild, int buildLayer)
    : given_(content), autoBuild_(autoBuild), buildLayer_(buildLayer) {
    setInteractiveEnable(interactive);
}
BaseObject::~BaseObject() = default;

void BaseObject::afterMake() {
    if (const Skin skin = std::exchange(given_, {})) setSkin(skin);
    if (autoBuild_) AutoBuild::buildAll(*this, buildLayer_);
    // Set only now, because `setSkin` may already bring the object onto the stage by taking the
    // skin's place. `onStage` ignores that, and the next line calls `begin` with the members
    // filled.
    ready_ = true;
    if (stage()) begin();
    built();
}

void BaseObject::onStage(Stage&) {
    // Objects can get onto the stage together. An error in one object's `init` mustn't keep the others from theirs.
    if (ready_) EventLoop::current().guard([this] { begin(); });
}

void BaseObject::begin() {
    // The flag is set before `init` runs, so coming onto the stage again, as `setDrawPriority` can
    // cause, doesn't start it twice.
    if (!std::exchange(begun_, true)) init();
}

// --- Skin --------------------------------------------------------------------------------------------------------

void BaseObject::setSkin(const Skin& skin) {
    if (!skin.name.empty()) {
        content = AssetManager::instance().getTimeclip(skin.name);
        add(content);
        return;
    }
    if (!skin.content) return;
    // The component takes the skin's place: for a skin at (120, 40) with index 3, it gets that
    // position and index, and the skin goes to (0, 0) inside it. The position must be read before
    // it is reset. `add` below then takes the skin out of the old parent.
    if (auto parent = skin.content->parent()) {
        setPosition(skin.content->x(), skin.content->y());
        setVisible(skin.content->visible());
        skin.content->setPosition(0, 0);
        skin.content->setVisible(true);
        parent->addAt(Ref(this), parent->indexOf(*skin.content));
    }
    content = skin.content;
    if (auto clip = content.as<Clip>()) clip->stop();
    add(content);
}

void BaseObject::replaceSkin(const Skin& skin) {
    if (content) {
        // Must run while `content` is still set, as it finds the old skin's components there. It
        // also reaches the managed children and removes the tip.
        destroy();
        remove(content);
        content = {};
    }
    setSkin(skin);
}

Ref<Clip> BaseObject::getChildTimeclipInstance(std::string_view name) const {
    return content ? content->child<Clip>(name) : Ref<Clip>();
}
Ref<TextField> BaseObject::getChildTextFieldInstance(std::string_view name) const {
    return content ? content->child<TextField>(name) : Ref<TextField>();
}
void BaseObject::stop() {
    if (auto clip = content.as<Clip>()) clip->stop();
}

// --- Pointer -----------------------------------------------------------------------------------------------------

void BaseObject::setInteractiveEnable(bool on) {
    if (interactiveEnable_ == on) return;
    interactiveEnable_ = pointer = childPointer = on;
}

void BaseObject::setTip(const Ref<IToolTip>& tooltip, const Value& vars) {
    // Hidden first, since `onTipOut` can reach only the new tip afterwards.
    if (tooltip_) tooltip_->hide();
    tooltip_ = tooltip;
    tooltipVars_ = vars;
    if (tooltip_) {
        addEventListener("rollOver", bind(this, &BaseObject::onTipOver));
        addEventListener("rollOut", bind(this, &BaseObject::onTipOut));
    } else {
        removeEventListener("rollOver", bind(this, &BaseObject::onTipOver));
        removeEventListener("rollOut", bind(this, &BaseObject::onTipOut));
    }
}

void BaseObject::changeTip(const Value& vars) {
    if (!tooltip_) return;
    tooltipVars_ = vars;
    tooltip_->setData(vars);
}

void BaseObject::onTipOver() {
    const Ref<IToolTip> tip = tooltip_;
    const Point corner = toStage({});
    tip->setData(tooltipVars_);
    tip->setPosition(toInt32(corner.x), toInt32(corner.y), toInt32(width()), toInt32(height()));
    tip->show();
}
void BaseObject::onTipOut() { tooltip_->hide(); }

// --- Managed children --------------------------------------------------------------------------------------------

void BaseObject::addObject(const Ref<BaseObject>& object) {
    if (!object || std::find(newObjects.begin(), newObjects.end(), object) != newObjects.end()) return;
    // Otherwise the former owner would go on ticking and destroying the object.
    if (auto old = object->parent().as<BaseObject>()) old->removeObject(object);
    insert(object);
}

void BaseObject::insert(const Ref<BaseObject>& object) {
    // Finds the first sibling with a higher priority: among 0, 3 and 5, a new 3 goes below the 5
    // but above the other 3. An object that is no longer a child here is skipped, as its index
    // couldn't serve as the place.
    auto above = std::find_if(newObjects.begin(), newObjects.end(), [&](auto& other) {
        return other->drawPriority_ > object->drawPriority_ && other->parent().get() == this;
    });
    if (above == newObjects.end()) {
        newObjects.push_back(object);
        add(object);
    } else {
        int place = indexOf(**above);
        // If `object` is a child already, `addAt` first takes it out, which lowers all above it by one.
        if (const int own = indexOf(*object); own >= 0 && own < place) --place;
        newObjects.insert(above, object);
        addAt(object, place);
    }
}

void BaseObject::removeObject(const Ref<BaseObject>& object) {
    if (std::erase(newObjects, object) > 0) remove(object);
}

void BaseObject::setDrawPriority(int priority) {
    if (drawPriority_ == priority) return;
    // Stored before `insert`, which compares it; `self` keeps the object alive between the two
    // calls.
    drawPriority_ = priority;
    auto owner = parent().as<BaseObject>();
    if (!owner) return;
    const Ref<BaseObject> self(this);
    owner->removeObject(self);
    owner->insert(self);
}

// --- Time --------------------------------------------------------------------------------------------------------

void BaseObject::setTickEnable(bool on) {
    if (tickEnable_ == on) return;
    tickEnable_ = on;
    const Ref<ITick> self(this);
    if (on) TickManager::instance().registerTick(self);
    else TickManager::instance().unRegisterTick(self);
}

void BaseObject::tickBase(uint32_t interval) {
    // Walks a copy, as a tick may add or remove children. One removed meanwhile is skipped; one
    // added since the last call isn't in `baseObjects` yet and gets its first tick in the next
    // call.
    for (auto& object : std::vector(baseObjects))
        if (std::find(newObjects.begin(), newObjects.end(), object) != newObjects.end()) object->tickBase(interval);
    tick(interval);
    addAndRemoveObject();
}
void BaseObject::addAndRemoveObject() { baseObjects = newObjects; }

// --- Place -------------------------------------------------------------------------------------------------------

void BaseObject::setAlignPosition(double x, double y, int mode) {
    // Right and bottom win over centring; without these flags the point is the top left corner. A
    // size of 100 by 40 at (200, 100) with ALIGN_CENTER, which is 4 + 32, gives (150, 80).
    setX(mode & ALIGN_RIGHT ? x - width() : mode & ALIGN_HCENTER ? x - width() / 2 : x);
    setY(mode & ALIGN_BOTTOM ? y - height() : mode & ALIGN_VCENTER ? y - height() / 2 : y);
}

void BaseObject::manipulate(int method) {
    // Turns only a positive scale, so a second call doesn't flip it back.
    if (method == FLIP_VERTICAL && scaleX() > 0) setScaleX(-scaleX());
    if (method == FLIP_HORIZONTAL && scaleY() > 0) setScaleY(-scaleY());
}

// --- End ---------------------------------------------------------------------------------------------------------

void BaseObject::destroy() {
    if (content)
        for (auto& child : content->children())
            if (auto object = child.as<BaseObject>()) object->destroy();
    // Walks a copy, because a child's `destroy` may change the list.
    for (auto& object : std::vector(newObjects)) object->destroy();
    if (tooltip_) setTip({});
}

} // namespace qm
