#pragma once
#include "uikit/display/base/BaseSprite.h"

#include <string>

class Bitmap;
class Picture;

namespace qm {

/// Digits, ":" and "/" as pictures in one of the styles of `Font`, centred in `width`. If that is 0, the text is as
/// wide as its digits.
class VBitmapText : public BaseSprite {
public:
    VBitmapText(double width, int style);
    void setStyle(int style); // an unknown one changes nothing
    void setText(std::string_view text);
    double width() const override;
    void dispose() override;

    std::string align;

private:
    double glyphsWidth(int count) const;

    double width_;
    const std::vector<Ref<Bitmap>>* useFonts_ = nullptr;
    double wordWidth_ = 0;
    std::vector<Ref<Picture>> contents_; // a hundred, reused for each text
    int currFlag_ = 0;                   // number of pictures in use
};

} // namespace qm
