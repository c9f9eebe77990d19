/*
 * Draws a button as three stacked pictures and switches between them on pointer events, and groups
 * such buttons into tabs. A release runs the button's `clickHandler`; in a group that is
 * `TabActivity::setIndex`, which deselects the old button, selects the new one and then reports
 * the index. The picture addresses kept by `setSkin` decide later which looks can be shown.
 */
#include "mvc/ui/activity/ButtonActivity.h"

#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"

namespace qm {

// --- One button --------------------------------------------------------------------------------------------------

void ButtonActivity::built() {
    BaseObject::built();
    handCursor = true;
    childPointer = false; // the button itself gets the pointer events, because its pictures change
    for (Ref<PicContainer>* look : {&picNormal, &picOver, &picDown}) {
        *look = make<PicContainer>();
        (*look)->alignCenter = false;
        add(*look);
    }
    showLook(NORMAL);
    addEventListener("mouseDown", bind(this, &ButtonActivity::onDown));
    addEventListener("mouseUp", bind(this, &ButtonActivity::onUp));
    addEventListener("rollOver", bind(this, &ButtonActivity::onOver));
    addEventListener("rollOut", bind(this, &ButtonActivity::onOut));
}

void ButtonActivity::destroy() {
    removeEventListener("mouseDown", bind(this, &ButtonActivity::onDown));
    removeEventListener("mouseUp", bind(this, &ButtonActivity::onUp));
    removeEventListener("rollOver", bind(this, &ButtonActivity::onOver));
    removeEventListener("rollOut", bind(this, &ButtonActivity::onOut));
    for (const auto& look : {picNormal, picOver, picDown}) look->destroy();
    BaseObject::destroy();
}

void ButtonActivity::setSkin(const std::string& normal, const std::string& over, const std::string& down) {
    picNormal->setUrl(normalUrl = normal);
    picOver->setUrl(overUrl = over);
    picDown->setUrl(downUrl = down);
}

// Loads each picture again with a second address beside the one kept by `setSkin`. The kept
// addresses don't change, so a look whose first address is empty is still skipped by `onDown` and
// `onOver`.
void ButtonActivity::setSkinBackup(const std::string& normal, const std::string& over, const std::string& down) {
    picNormal->setUrl(normalUrl, normal);
    picOver->setUrl(overUrl, over);
    picDown->setUrl(downUrl, down);
}

void ButtonActivity::showLook(Look look) {
    picNormal->setAlpha(look == NORMAL); // transparent, not hidden: it keeps the button's area while the others load
    picOver->setVisible(look == OVER);
    picDown->setVisible(look == DOWN);
}

void ButtonActivity::onDown() {
    if (!downUrl.empty()) showLook(DOWN);
}
void ButtonActivity::onUp() {
    // The normal look must come before the handler: in a group the handler selects this button,
    // which shows the pressed look, and the reverse order would wipe that out.
    showLook(NORMAL);
    clickHandler.execuse();
}
void ButtonActivity::onOver() {
    if (!overUrl.empty()) showLook(OVER);
}
void ButtonActivity::onOut() {
    // A selected button keeps its pressed look when the pointer leaves.
    if (!selected_) showLook(NORMAL);
}

void ButtonActivity::setSelected(bool on) {
    if (std::exchange(selected_, on) == on) return;
    if (!on) showLook(NORMAL);
    else if (!downUrl.empty()) showLook(DOWN);
}

void ButtonActivity::setDisable(bool on) {
    if (std::exchange(disable_, on) == on) return;
    setFilters(on ? std::vector<Filter>{Button::DISABLE_FILTER} : std::vector<Filter>{});
    pointer = !on;
}

// --- Tabs --------------------------------------------------------------------------------------------------------

void TabActivity::built() {
    BaseObject::built();
    for (size_t i = 0; i < buttons_.size(); ++i)
        buttons_[i]->clickHandler = {bind(this, &TabActivity::setIndex), static_cast<int>(i)};
}

// Choosing the current tab again does nothing, so the handler hears of changes alone. `index_` is
// already the new one when the handler runs.
void TabActivity::setIndex(int index) {
    if (index == index_) return;
    const auto mark = [this](int tab, bool on) {
        // Before the first choice the old index is -1, and there is no button to deselect.
        if (tab < 0) return;
        const Ref<ButtonActivity>& button = buttons_.at(static_cast<size_t>(tab));
        button->setSelected(on);
        // The selected tab ignores the pointer. Otherwise a click on it would end in `onUp` with
        // the normal look, and `setIndex` would return early without restoring the pressed one.
        button->pointer = !on;
    };
    mark(std::exchange(index_, index), false);
    mark(index, true);
    selectedHandler(index);
}

void TabActivity::destory() {
    // The member is emptied before the loop starts, so a second call finds no buttons.
    for (const Ref<ButtonActivity>& button : std::exchange(buttons_, {})) {
        button->leaveParent();
        button->destroy();
    }
}

} // namespace qm
