/*
 * Puts a card on the stage at a point and keeps it in place relative to the lobby. Showing and
 * following both end in place, which remembers the point as a share of the lobby's area and works
 * out scale and position from it again whenever the lobby changes.
 */
#include "mvc/ui/common/AtPointer.h"

#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"

namespace qm {

void AtPointer::show(const Ref<DisplayObject>& card, double drawnScale) {
    if (const Ref<Stage>& stage = UIManager::instance().stage()) showAt(card, stage->pointerPosition(), drawnScale);
}

void AtPointer::follow(const Ref<DisplayObject>& card) {
    const double scale = UIManager::instance().lobbyScale();
    // The card's scale already contains the lobby's, which place multiplies in again. At a lobby
    // scale of 1.5, a card at 0.75 gives 0.5.
    if (const Ref<Stage> stage = card->stage()) place(card, stage->pointerPosition(), card->scaleX() / scale);
}

void AtPointer::showAt(const Ref<DisplayObject>& card, Point at, double drawnScale) {
    const Ref<Stage>& stage = UIManager::instance().stage();
    if (!stage) return;
    stage->add(card);
    place(card, at, drawnScale);
}

static Rect lobbyArea() {
    const UIManager::Statics& lobby = UIManager::s();
    return {lobby.ALERT_CONTAINER->x(), lobby.ALERT_CONTAINER->y(), lobby.WIDTH, lobby.HEIGHT};
}

/// Places the card. When the lobby changes its size, the card keeps its position relative to the lobby.
void AtPointer::place(const Ref<DisplayObject>& card, Point at, double drawnScale) {
    const Rect then = lobbyArea();
    const Point share{(at.x - then.x) / then.width, (at.y - then.y) / then.height};
    UIManager::instance().keepPlaced(card, [share, drawnScale](DisplayObject& view) {
        const auto side = [](double from, double length, double begin, double end) {
            // In a lobby from 0 to 1000, a card 300 long at 800 would end at 1100, so it moves to
            // 500. One too long for either side starts at the lobby's edge.
            return from + length > end ? std::max(from - length, begin) : from;
        };
        const Rect lobby = lobbyArea();
        // Scaled first, because the width and height read below depend on it.
        view.setScale(UIManager::instance().lobbyScale() * drawnScale);
        view.setPosition(side(lobby.x + share.x * lobby.width, view.width(), lobby.x, lobby.right()),
                         side(lobby.y + share.y * lobby.height, view.height(), lobby.y, lobby.bottom()));
    });
}

} // namespace qm
