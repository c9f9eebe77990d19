/*
 * Opens the menu on a click and listens on the stage from then until a click lands outside the
 * component, which hides the menu and ends the listening.
 */
#include "uikit/component/MenuObject.h"

#include "platform/display/tree/Stage.h"

namespace qm {

MenuObject::MenuObject(const Skin& skin, bool interactive, bool autoBuild) : BaseObject(skin, interactive, autoBuild) {}

void MenuObject::setMenu(const Ref<IMenu>& menu, const Value& vars) {
    if (menu_) menu_->hide();
    menu_ = menu;
    menuVars_ = vars;
    handCursor = static_cast<bool>(menu_);
    if (menu_) {
        setInteractiveEnable(true);
        addEventListener("click", bind(this, &MenuObject::openMenu));
    } else {
        removeEventListener("click", bind(this, &MenuObject::openMenu));
    }
}

// Updates the menu at once and keeps the data, because `openMenu` hands it over again at each
// opening.
void MenuObject::changeMenu(const Value& vars) {
    if (!menu_) return;
    menuVars_ = vars;
    menu_->setData(vars);
}

void MenuObject::openMenu() {
    const Ref<IMenu> menu = menu_;
    // Data goes first: `setPosition` also shows the menu, and one that opens upwards needs its
    // final height by then.
    menu->setData(menuVars_);
    menu->setPosition(toInt32(x()), toInt32(y()), toInt32(width()), toInt32(height()));
    if (auto on = stage()) on->addEventListener("click", bind(this, &MenuObject::onStageClick));
}

void MenuObject::onStageClick(Event& event) {
    auto clicked = event.target.as<DisplayObject>();
    if (clicked && contains(*clicked)) return;
    if (auto on = event.currentTarget) on->removeEventListener("click", bind(this, &MenuObject::onStageClick));
    if (menu_) menu_->hide();
}

} // namespace qm
