#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

#include <optional>

class Sprite2D;

namespace qm {

struct SimpleTouch;

/// A piece of the battle's HUD.
class IOverlayUIItem : public Object {
public:
    virtual void initResource() = 0; // once a battle, when all items are there
    virtual void start() = 0;        // once a battle, after all items' `initResource`
    virtual void update() = 0;       // each frame
    virtual void render() = 0;
    virtual void resize() = 0;
    virtual void destory() = 0;

    virtual Ref<Sprite2D> displayObjectContainer() const = 0;
    virtual bool batchable() const = 0;
    virtual void setBatchable(bool on) = 0;

    virtual bool canShow() const = 0;
    virtual void setCanShow(bool on) = 0; // allows or forbids `show` from now on; neither shows nor hides the item
    virtual bool isShow() const = 0;
    virtual void show() = 0;
    virtual void hide() = 0;

    virtual bool isHitTest() const = 0; // whether the item takes touches
    virtual void onTouch(SimpleTouch& event) = 0;
    virtual std::optional<Rect> getBound() const = 0; // where it takes touches, in design coordinates
};

} // namespace qm
