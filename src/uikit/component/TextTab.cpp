/*
 * Builds rows of buttons in which selecting one deselects the one before. Each button made from
 * the skin carries its number in its clickHandler, so a click comes back as an index and goes
 * through setIndex(). The bars share moveSelection(), which changes the marks and the stored
 * index; setIndex() then also tells selectedHandler, while setSelectedIndex() doesn't.
 */
#include "uikit/component/TextTab.h"

#include "uikit/component/ComplexButton.h"
#include "uikit/component/TextButton.h"

namespace qm {

namespace {

/// Makes a button of the class B on each child "item0", "item1" ... up to the first missing number.
template <class B, class List, class Owner, class Method>
void makeButtons(List& buttons, const Owner& owner, Method onClick) {
    // The first gap ends the row: with item0, item1 and item3, two buttons are made.
    for (int i = 0;; ++i) {
        auto item = owner->getChildTimeclipInstance("item" + std::to_string(i));
        if (!item) return;
        auto button = make<B>(item);
        // `i` is also the button's position in the list, provided the list was empty at the start.
        button->clickHandler = {bind(owner, onClick), i};
        buttons.push_back(button);
    }
}

/// Selects the button at `index`; false if it is selected already.
template <class Buttons>
bool moveSelection(const Buttons& buttons, int& selected, int index) {
    if (index == selected) return false;
    auto mark = [&](int which, bool on) {
        // -1 stands for no tab, so the first selection has nothing to deselect.
        if (which < 0) return;
        auto& button = buttons.at(static_cast<size_t>(which));
        button->setSelected(on);
        // The selected tab stops reacting to the mouse; a deselected one reacts again unless it is
        // disabled.
        button->setInteractiveEnable(!on && !button->disable());
    };
    // The new tab goes first because at() throws for an index past the end. With three tabs and
    // index 5, the old tab then stays marked and `selected` keeps its value.
    mark(index, true);
    mark(selected, false);
    selected = index;
    return true;
}

} // namespace

// --- Text tabs ---------------------------------------------------------------------------------------------------

TextTab::TextTab(const Skin& skin) : BaseObject(skin) {}

void TextTab::built() {
    BaseObject::built();
    initBtns();
}
// Virtual and called from built(), so a subclass can fill the same list with another kind of
// button.
void TextTab::initBtns() { makeButtons<TextButton>(btnArr_, Ref(this), &TextTab::clickHandler); }

void TextTab::setIndex(int index) {
    // selected_ is already updated here, so a handler that calls index() gets the new tab.
    if (moveSelection(btnArr_, selected_, index)) selectedHandler(index);
}
void TextTab::setSelectedIndex(int index) { moveSelection(btnArr_, selected_, index); }

void TextTab::setLabels(const std::vector<std::string>& labels) {
    // Stops at the shorter list: surplus labels are dropped, and surplus tabs keep their text.
    for (size_t i = 0; i < std::min(labels.size(), btnArr_.size()); ++i) btnArr_[i]->setLabel(labels[i]);
}
void TextTab::disable(int index) { btnArr_.at(static_cast<size_t>(index))->setDisable(true); }

void TextTab::destroy() {
    // The list is emptied before the first button is destroyed, so code that runs meanwhile finds
    // no half-destroyed tabs in it.
    for (auto& button : std::exchange(btnArr_, {})) button->destroy();
    BaseObject::destroy();
}

// --- Complex tabs ------------------------------------------------------------------------------------------------

ComplexTab::ComplexTab(const Skin& skin) : TextTab(skin) {}
void ComplexTab::initBtns() {
    makeButtons<ComplexButton>(btnArr_, Ref(this), &ComplexTab::clickHandler);
    for (auto& button : btnArr_) // complex buttons don't lose their hovered look by themselves
        button->addEventListener("rollOut",
                                 guarded(button, [tab = button.get()] { tab->setSelected(tab->selected()); }));
}

void ComplexTab::cancelAll() {
    // With -1 stored, the tab that was selected can be selected again; otherwise moveSelection()
    // would return early.
    selected_ = -1;
    for (auto& button : btnArr_) {
        button->setSelected(false);
        button->setInteractiveEnable(true);
    }
}
void ComplexTab::setIndex(int index) {
    if (index < 0) cancelAll();
    else TextTab::setIndex(index);
}
void ComplexTab::setSelectedIndex(int index) {
    if (index < 0) cancelAll();
    else TextTab::setSelectedIndex(index);
}

// --- Plain tabs --------------------------------------------------------------------------------------------------

BaseTab::BaseTab(const Skin& skin) : BaseObject(skin) {}

void BaseTab::built() {
    BaseObject::built();
    makeButtons<Button>(btnArr_, Ref(this), &BaseTab::setIndex);
}

void BaseTab::setIndex(int index) {
    if (moveSelection(btnArr_, selected_, index)) selectedHandler(index);
}
void BaseTab::setSelectedIndex(int index) { moveSelection(btnArr_, selected_, index); }

void BaseTab::setBtns(const std::vector<Ref<Button>>& btns) {
    for (size_t i = 0; i < btns.size(); ++i) {
        btns[i]->clickHandler = {bind(this, &BaseTab::setIndex), i};
        btnArr_.push_back(btns[i]);
    }
}

void BaseTab::destory() {
    for (auto& button : std::exchange(btnArr_, {})) button->destory();
}

} // namespace qm
