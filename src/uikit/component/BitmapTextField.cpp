/*
 * Cuts a strip picture into one bitmap for each character, then lays out texts from these. The
 * strip and the characters may come in either order, as both setters call `cutGlyphs`, which does
 * its work once it has both. The skin serves twice: it is drawn into the strip, then becomes the
 * container whose children `setText` replaces. Pictures taken off are kept for the next text.
 */
#include "uikit/component/BitmapTextField.h"

#include "platform/core/Text.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"

namespace qm {

BitmapTextField::BitmapTextField(const Skin& skin, bool interactive, bool autoBuild)
    : BaseObject(skin, interactive, autoBuild) {}

void BitmapTextField::setSkin(const Skin& skin) {
    BaseObject::setSkin(skin);
    if (!content) return;
    initWidth_ = content->width();
    const int width = toInt32(initWidth_), height = toInt32(content->height());
    if (width <= 0 || height <= 0) return;
    auto strip = make<Bitmap>(width, height);
    draw(*strip, *content);
    setTextBmpD(strip);
}

void BitmapTextField::setTextBmpD(const Ref<Bitmap>& strip) {
    textBmpD_ = strip;
    cutGlyphs();
}
void BitmapTextField::setContainText(std::string_view characters) {
    texts_ = splitList(characters, "");
    cutGlyphs();
}

void BitmapTextField::cutGlyphs() {
    textBmpDs_.clear();
    if (!textBmpD_ || textBmpD_->empty() || texts_.empty()) return;
    // Kept as a fraction so that rounding doesn't add up: a strip 125 wide with 10 characters has
    // a step of 12.5, and the last glyph starts at 112, not at 9 * 12 = 108.
    size_ = double(textBmpD_->width()) / double(texts_.size());
    const int width = std::max(toInt32(size_), 1), height = textBmpD_->height();
    for (size_t i = 0; i < texts_.size(); ++i) {
        auto glyph = make<Bitmap>(width, height);
        glyph->copy(*textBmpD_, {double(toInt32(double(i) * size_)), 0, double(width), double(height)}, {0, 0});
        textBmpDs_.push_back(glyph);
    }
}

void BitmapTextField::setText(std::string_view text) {
    if (lastText_ == text) return;
    if (!content) add(content = make<Sprite>());
    for (auto& child : content->children()) destoryBmp(child);

    double x = 0;
    for (auto& character : splitList(text, "")) {
        if (auto glyph = createBmp(character)) {
            glyph->setPosition(x, 0);
            content->add(glyph);
        }
        // Moves on for a character without a glyph, too, which leaves a gap in the text.
        x += size_ + spacing;
    }
    // Aligns the text within the skin's width. Without a skin, this width is 0: the text's middle or end lies at x = 0.
    const double room = initWidth_ - content->width();
    // A text 60 wide on a skin 100 wide leaves 40: x becomes 20 when centred, 0 at the left and 40
    // at the right.
    content->setX(align_ == ALIGN_CENTER ? room / 2 : align_ == ALIGN_LEFT ? 0 : room);
    lastText_ = text;
}

Ref<Picture> BitmapTextField::createBmp(std::string_view character) {
    auto found = std::find(texts_.begin(), texts_.end(), character);
    if (found == texts_.end() || textBmpDs_.empty()) return {};
    Ref<Picture> view;
    if (inactiveBmps_.empty()) {
        view = make<Picture>();
    } else {
        view = inactiveBmps_.back();
        inactiveBmps_.pop_back();
    }
    view->setBitmap(textBmpDs_[static_cast<size_t>(found - texts_.begin())]);
    return view;
}

void BitmapTextField::destoryBmp(const Ref<DisplayObject>& view) {
    view->leaveParent();
    if (auto glyph = view.as<Picture>()) inactiveBmps_.push_back(glyph);
}

void BitmapTextField::destroy() {
    if (content) content->removeAll();
    inactiveBmps_.clear();
    textBmpDs_.clear();
    // `texts_` stays, so that `replaceSkin` can cut the new skin by the same characters.
    textBmpD_ = {};
    BaseObject::destroy();
}

} // namespace qm
