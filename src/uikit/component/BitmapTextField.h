#pragma once
#include "uikit/component/BaseObject.h"

class Bitmap;
class Picture;

namespace qm {

/// A text whose characters are pictures, cut from a strip of equally wide glyphs. The strip is the skin, or comes by
/// `setTextBmpD`.
///
///     level->setContainText("0123456789");
///     level->setText("12");
class BitmapTextField : public BaseObject {
public:
    static constexpr int ALIGN_CENTER = 0, ALIGN_LEFT = 1, ALIGN_RIGHT = 2;
    explicit BitmapTextField(const Skin& skin = {}, bool interactive = false, bool autoBuild = false);

    int spacing = 0; // between the places of two glyphs; below 0 they overlap
    void setTextBmpD(const Ref<Bitmap>& strip);
    void setContainText(std::string_view characters); // the characters on the strip, in its order
    const std::string& text() const { return lastText_; }
    void setText(std::string_view text);
    int align() const { return align_; }
    void setAlign(int align) { align_ = align; } // from the next text on

    Ref<Picture> createBmp(std::string_view character); // empty for one that the strip lacks
    void destoryBmp(const Ref<DisplayObject>& view);
    void destroy() override;

protected:
    void setSkin(const Skin& skin) override;

private:
    void cutGlyphs();

    Ref<Bitmap> textBmpD_;
    std::vector<std::string> texts_;
    std::vector<Ref<Bitmap>> textBmpDs_;
    std::vector<Ref<Picture>> inactiveBmps_;
    double size_ = 0, initWidth_ = 0;
    int align_ = ALIGN_CENTER;
    std::string lastText_;
};

} // namespace qm
