/*
 * Shows a text under a transparent button and, on a click, a panel of rows that grows upwards from
 * it. createButton comes first, since setDropPanel reads the button's width, and setDataProvider
 * fills the panel that setDropPanel makes. A clicked row sends a bubbling CLICK_ITEM, which climbs
 * from the open panel to this sprite; onItem then updates the label, closes the list and reports
 * the choice as DROP_ITEM_CLICK. The label shows an entry with the prefix pattern applied, while
 * values_ keeps the plain entries.
 */
#include "uikit/display/button/VChatList.h"

#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/list/ItemRender.h"

namespace qm {

namespace {
constexpr double ROW = 20;
}

VChatList::VChatList(const Ref<Stage>& stage) : stage_(stage), container_(make<BaseSprite>()) {
    addAt(container_, 0);
    addEventListener(VListEvent::CLICK_ITEM, bind(this, &VChatList::onItem));
}

void VChatList::createButton(std::string_view text, uint32_t color, double fontSize, std::string_view font) {
    text_ = make<VLabel>(0, 0, fontSize, color, text, font);
    container_->add(text_);
    dropButton_ = make<Sprite>();
    dropButton_->graphics().fill(0xFFFFFF, 0);
    dropButton_->graphics().rect({0, 0, text_->width(), text_->height()});
    dropButton_->graphics().endFill();
    dropButton_->handCursor = true;
    dropButton_->addEventListener("click", bind(this, &VChatList::open));
    container_->add(dropButton_);
}

void VChatList::setDropPanel(const Ref<DisplayObject>& dropBg) {
    dropPanel_ = make<BaseSprite>();
    dropBg_ = dropBg;
    if (!dropBg_) return;
    dropBg_->setWidth(dropButton_->width());
    dropPanel_->add(dropBg_);
}

void VChatList::setDataProvider(const std::vector<std::string>& values) {
    for (auto& row : std::exchange(lists_, {})) row->dispose();
    values_ = values;
    const double width = dropBg_ ? dropBg_->width() : dropButton_->width();
    const int count = static_cast<int>(values.size());
    if (dropBg_) {
        // Y grows downwards, so the list lies at negative positions. With 3 entries the background
        // is 60 high and starts at -62, and the rows sit at -20, -40 and -60: the first entry is
        // the lowest.
        dropBg_->setY(-2 - ROW * count);
        dropBg_->setHeight(ROW * count);
    }
    for (int i = 0; i < count; ++i) {
        const auto place = static_cast<size_t>(i);
        const uint32_t rgb = place < colors_.size() ? colors_[place] : 0xFFFFFF;
        auto row = make<DropListItem>(matchValue(values[place], i), Value(), width, ROW, i, rgb, false);
        row->setY(-(i + 1) * ROW);
        row->addNormalState();
        dropPanel_->add(row);
        lists_.push_back(row);
    }
    if (count > 0) setText(values[0]);
    dropPanel_->setAlpha(0);
}

// --- Opening and choosing ----------------------------------------------------------------------------------------

void VChatList::open() {
    if (auto above = parent()) above->add(Ref(this));
    dropPanel_->setY(dropButton_->y() - lift);
    add(dropPanel_);
    dropPanel_->setAlpha(1);
    if (auto on = stage_.lock()) on->setFocus(dropPanel_);
    dropPanel_->addEventListener("focusOut", bind(this, &VChatList::onFocusOut));
}

void VChatList::close() {
    // The listener goes first, so that a loss of focus caused by removing the panel can't call
    // close again.
    dropPanel_->removeEventListener("focusOut", bind(this, &VChatList::onFocusOut));
    remove(dropPanel_);
}

void VChatList::onFocusOut() {
    auto on = stage_.lock();
    // Pressing a row can move the focus from the panel to that row. The list then stays open, or
    // the row would be gone before its click arrives.
    if (!on || !on->focus().as<DropListItem>()) close();
}

void VChatList::onItem(Event& event) {
    const int index = static_cast<VListEvent&>(event)._index;
    const std::string value = values_.at(static_cast<size_t>(index));
    if (nowSetValue) {
        currIndex = index;
        if (static_cast<size_t>(index) < colors_.size()) setTextColor(colors_[static_cast<size_t>(index)]);
        text_->setText(matchValue(value, index));
    }
    close();
    dispatchEvent(make<VDropListEvent>(VDropListEvent::DROP_ITEM_CLICK, value, index));
}

// --- Text --------------------------------------------------------------------------------------------------------

std::string VChatList::text() const {
    const auto place = static_cast<size_t>(currIndex);
    return place < values_.size() ? values_[place] : "";
}

void VChatList::setText(std::string_view text) {
    auto found = std::find(values_.begin(), values_.end(), text);
    // Of equal entries the first one counts. A text that isn't an entry is still shown, but
    // currIndex, and so text(), keeps the earlier choice.
    if (found != values_.end()) currIndex = static_cast<int>(found - values_.begin());
    text_->setText(matchValue(text, currIndex));
}

std::string VChatList::matchValue(std::string_view value, int index) const {
    // With the prefix "To #:" the value "Ann" becomes "To Ann:", while the entry at dontIndex_
    // stays plain. An index of -1 means no entry, so it doesn't match the default dontIndex_ of
    // -1.
    if (prefix_.empty() || (index == dontIndex_ && index != -1)) return std::string(value);
    const size_t place = prefix_.find('#');
    if (place == std::string::npos) return prefix_;
    std::string result = prefix_.substr(0, place) + std::string(value) + prefix_.substr(place + 1);
    return result.empty() ? std::string(value) : result;
}

void VChatList::setTextColor(uint32_t rgb) {
    // VLabel::setColor only stores the colour for the next setText, so the text field is also
    // given it directly.
    text_->setColor(rgb);
    text_->setColour(rgb);
}
double VChatList::getTextWidth() const { return text_->textWidth(); }
void VChatList::setTextY(double y) { text_->setY(y); }
void VChatList::setBtnX(double left) { dropButton_->setX(dropButton_->x() - left); }
void VChatList::setPanelX(double x) { dropPanel_->setX(x); }

void VChatList::dispose() {
    BaseSprite::dispose();
    text_ = {};
    // A closed panel isn't a child of this sprite, so the rows are disposed of here through
    // lists_.
    for (auto& row : std::exchange(lists_, {})) row->dispose();
}

} // namespace qm
