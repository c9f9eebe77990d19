#pragma once
#include "platform/core/Geometry.h"
#include "platform/core/Ref.h"

class DisplayObject;

namespace qm {

/// Shows cards and menus at the pointer: on the stage itself, above every screen and popup, at the lobby's scale. A
/// card that would reach beyond the lobby's right or lower edge is shown on the other side of the pointer.
///
///     AtPointer::show(menu);                  // menu->leaveParent() or its dispose() removes it
///     AtPointer::show(tip, places::SCALE);    // a card that is drawn for a lobby of 1280 x 720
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
