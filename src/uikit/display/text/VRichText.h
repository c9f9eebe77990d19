#pragma once
#include "uikit/display/base/BaseSprite.h"

#include <optional>

namespace qm {

/// Icons and short texts side by side on one line.
class VRichText : public BaseSprite {
public:
    VRichText(double width, double height);

    // `index`: place of the icon or text in the order. `x`: 0 puts it to the right of all others.
    void setIcon(const Ref<DisplayObject>& icon, int index, double x);
    /// Throws when the text's width is above the line's.
    void setField(std::string_view value, uint32_t color, std::string_view font, double fontSize, double width,
                  double height, int index, double x, double alpha = 1, std::string_view align = "left",
                  uint32_t filterColor = 0, double lineness = -1);
    void removeByIndex(int index);
    void removeAll();

    double allRealWidth() const; // sum of the widths that icons and texts had when they were added
    double allSetWidth() const { return width_; }
    double iconWidth() const; // sum of the current widths of all icons and texts
    double getWidthByIndex(int index) const;
    double getWidthBeginToEnd(int beginIndex = 0, int endIndex = 0) const;
    void resetY();                                    // centres icons and texts vertically on the tallest of them
    void setAlign(std::string_view align = "center"); // centres the whole line; `align` is ignored
    void setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength);

private:
    void put(const Ref<DisplayObject>& piece, int index, double x);

    double width_, height_, maxHeight_ = 0;
    std::vector<Ref<DisplayObject>> displays_;
    std::vector<double> widths_;
    std::optional<Filter> shadowFilter_;
};

} // namespace qm
