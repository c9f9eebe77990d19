#include "mvc/ui/common/AtPointer.h"

#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"

namespace qm {

void AtPointer::show(const Ref<DisplayObject>& card, double drawnScale) {
    if (const Ref<Stage>& stage = UIManager::instance().stage()) showAt(card, stage->pointerPosition(), drawnScale);
}

void AtPointer::follow(const Ref<DisplayObject>& card) {
    if (const Ref<Stage> stage = card->stage()) place(card, stage->pointerPosition());
}

void AtPointer::showAt(const Ref<DisplayObject>& card, Point at, double drawnScale) {
    const UIManager& ui = UIManager::instance();
    if (!ui.stage()) return;
    card->setScale(ui.lobbyScale() * drawnScale);
    ui.stage()->add(card);
    place(card, at);
}

void AtPointer::place(const Ref<DisplayObject>& card, Point at) {
    const UIManager::Statics& lobby = UIManager::s(); // this layer lies on the lobby's area
    const auto side = [](double at, double length, double begin, double end) {
        return at + length > end ? std::max(at - length, begin) : at;
    };
    const double left = lobby.ALERT_CONTAINER->x(), top = lobby.ALERT_CONTAINER->y();
    card->setPosition(side(at.x, card->width(), left, left + lobby.WIDTH),
                      side(at.y, card->height(), top, top + lobby.HEIGHT));
}

} // namespace qm
