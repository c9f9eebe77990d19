#include "uikit/component/DropListCustom.h"

#include "hub/QMGameEngine.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"
#include "uikit/component/SliderV.h"
#include "uikit/display/event/ListEvents.h"

namespace qm {

RECORD_TABLE(DropListCustom)

// --- An entry ----------------------------------------------------------------------------------------------------

DropList2Item::DropList2Item(const Skin& skin) : ComplexButton(skin) {}

void DropList2Item::setUserData(const Value& data) {
    ComplexButton::setUserData(data);
    setLabel(data.toText());
}
void DropList2Item::setWidth(double width) {
    // Widens all children up to the new right edge. The entry then has its new width already, so `setWidth` doesn't
    // scale the entry: scaling would stretch the letters.
    for (auto& child : content->children()) child->setWidth(width - child->x());
    ComplexButton::setWidth(width);
}

// --- The menu ----------------------------------------------------------------------------------------------------

DropListMenuCustom::DropListMenuCustom(const Skin& skin, RenderClass renderClass) : BaseList(skin, renderClass) {}

void DropListMenuCustom::built() {
    BaseList::built();
    selectByClick = repeatSelect = true; // hovering mustn't choose: the pointer passes other entries
    setSelectable(true);
    renderHandler = bind(this, &DropListMenuCustom::onRow);
    bg = content->child<Sprite>("bg");
    auto clip = getChildTimeclipInstance("slider");
    if (!clip) return;
    const auto slider = make<SliderV>(clip);
    slider->setVisible(false);
    setSlider(slider);
}

void DropListMenuCustom::onRow(const Ref<BaseObject>& row, int index) { row->setUserData(data_.get(index)); }

void DropListMenuCustom::alignToCenter(double width) {
    if (slider_) slider_->setX(slider_->x() + width - bg->width());
    bg->setWidth(width);
}

void DropListMenuCustom::setData(const Value& list) {
    data_ = list.items();
    setLength(data_.size());
    bg->setHeight(std::min(length(), slots()) * (slots() > 0 ? items.front()->height() : 20) + 2);
    for (auto& row : items) {
        row->setWidth(bg->width());
        row->setX((bg->width() - row->width()) / 2);
    }
}

/// Drags the list: scrolls by as many entries as the mouse passes while pressed.
void DropListMenuCustom::onMouseMoveEvent(MouseEvent& event) {
    const double unit = itemHeight_ * QMGameEngine::s().scaling;
    const bool drags = event.buttonDown && unit > 0 && !isSliding();
    const int passed = drags ? toInt32((mouseY_ - event.stageY) / unit) : 0;
    if (drags && passed == 0) return;
    mouseY_ = event.stageY;
    if (!drags) return;
    dragged_ = true;
    scroll(passed);
}

bool DropListMenuCustom::isSliding() const { return slider_ && slider_->isDragged(); }

void DropListMenuCustom::setPosition(int x, int y, int, int height) {
    setX(x);
    setY(direct == 0 ? y + height : y - bg->height());
    show();
}

void DropListMenuCustom::show() {
    dragged_ = insideUp_ = false; // may still be set if a drag ended beside the menu
    addEventListener("rollOver", bind(this, &DropListMenuCustom::onOver));
    auto owner = parentContaner.lock();
    if (!owner) return;
    owner->add(Ref(this));
    // A slider that is visible when it first gets onto the stage starts to listen for drags on the entries. The menu
    // handles these drags itself, so it shows the slider only now.
    if (slider_) slider_->setVisible(length() > slots());
    if (auto on = stage(); on && slider_ && slider_->visible())
        on->addEventListener("mouseUp", bind(this, &DropListMenuCustom::onStageUp));
}

void DropListMenuCustom::onOver() { addEventListener("rollOut", bind(this, &DropListMenuCustom::hide)); }

void DropListMenuCustom::onStageUp(MouseEvent& event) {
    const bool ofDrag = std::exchange(dragged_, false);
    insideUp_ = ofDrag || slider_->covers(slider_->fromStage({event.stageX, event.stageY}));
    if (!insideUp_) hide();
}

void DropListMenuCustom::hide() {
    if (isSliding() || insideUp_) {
        insideUp_ = false;
        return;
    }
    if (auto on = stage()) on->removeEventListener("mouseUp", bind(this, &DropListMenuCustom::onStageUp));
    removeEventListener("rollOver", bind(this, &DropListMenuCustom::onOver));
    removeEventListener("rollOut", bind(this, &DropListMenuCustom::hide));
    leaveParent();
}

void DropListMenuCustom::destroy() {
    if (slider_) slider_->destroy();
    BaseList::destroy();
}

// --- The control -------------------------------------------------------------------------------------------------

DropListCustom::DropListCustom(const Skin& skin) : MenuObject(skin, true, true) {}

void DropListCustom::built() {
    MenuObject::built();
    if (txtLabel) labelX_ = txtLabel->x();
}

void DropListCustom::setDropListSkinAndRender(const Skin& skin, RenderClass renderClass) {
    takeMenu(make<DropListMenuCustom>(skin, renderClass));
}

void DropListCustom::takeMenu(const Ref<DropListMenuCustom>& menu) {
    menu_ = menu;
    menu_->alignToCenter(width());
    menu_->direct = direct_;
    if (menu_->name.empty()) menu_->name = "menu"; // UI scripts click the entries as "menu.item0"
}

void DropListCustom::setUserData(const Value& data) {
    MenuObject::setUserData(data);
    if (!data.isList()) return;
    if (!menu_) takeMenu(make<DropList2Menu>());
    data_ = data.items();
    menu_->selectedHandler = bind(this, &DropListCustom::choose);
    menu_->parentContaner = parent();
    setMenu(menu_, data);
    index_ = 0;
    setLabel(textOf(0));
    btn->setVisible(!disable_ && data_.size() > 1);
    setInteractiveEnable(!disable_ && data_.size() > 1);
    placeLabel();
}

std::string DropListCustom::textOf(int index) const {
    if (index < 0 || index >= data_.size()) return "";
    const Value entry = data_.at(index);
    return showLabelFun ? showLabelFun(entry) : entry.toText();
}

std::string DropListCustom::label() const { return txtLabel->text(); }

void DropListCustom::setLabel(std::string_view label) {
    txtLabel->setText(label);
    if (data_.empty()) return;
    index_ = entryOf(label);
    if (index_ >= 0) menu_->markIndex(index_);
}

int DropListCustom::entryOf(std::string_view label) const {
    for (int i = 0; i < data_.size(); ++i)
        if (textOf(i) == label) return i;
    return -1;
}

void DropListCustom::setIndex(int index) { choose(index); }

void DropListCustom::choose(int index) {
    index_ = index;
    setLabel(textOf(index));
    dispatchEvent(make<VDropListEvent>(VDropListEvent::DROP_ITEM_CLICK, data_.get(index).toText(), index));
    selectedHandler(index);
}

void DropListCustom::setDisable(bool on) {
    if (disable_ == on) return;
    disable_ = on;
    btn->setVisible(!on && data_.size() > 1);
    setInteractiveEnable(!on && data_.size() > 1);
    placeLabel();
}

void DropListCustom::setDirect(int direction) {
    direct_ = direction;
    if (menu_) menu_->direct = direction;
}

/// The label keeps its place in the skin, unless `alignToCenter` is set and the button hidden: then a label with
/// centred text is placed in the middle of an area as wide as the button.
void DropListCustom::placeLabel() {
    const bool centred = alignToCenter_ && txtLabel->format().align == TextAlign::centre && !btn->visible();
    txtLabel->setX(centred ? labelX_ + (btn->width() - 4 - txtLabel->width()) / 2 : labelX_);
}

void DropListCustom::destroy() {
    if (menu_) menu_->destroy();
    MenuObject::destroy();
}

} // namespace qm
