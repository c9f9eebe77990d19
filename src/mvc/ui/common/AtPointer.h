#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

/// Cards and menus that stand where the pointer is: on the stage itself, over every screen and popup, in the lobby's
/// scale. Where the lobby would end at the right or below, they stand on the other side of the pointer.
///
///     AtPointer::show(menu);                  // and menu->leaveParent() or its dispose() ends it
///     AtPointer::show(tip, places::SCALE);    // drawn in lengths of the smaller lobby
///     AtPointer::follow(tip);                 // on "mouseMove"
struct AtPointer {
    static void show(const Ref<DisplayObject>& card, double drawnScale = 1);
    static void follow(const Ref<DisplayObject>& card);

    /// Like `show`, but at the given point of the stage instead of the pointer.
    static void showAt(const Ref<DisplayObject>& card, Point stage, double drawnScale = 1);

private:
    static void place(const Ref<DisplayObject>& card, Point stage, double drawnScale);
};

} // namespace qm
