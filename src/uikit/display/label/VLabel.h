#pragma once
#include "platform/display/tree/TextField.h"

#include <optional>

namespace qm {

/// "left", "center", "right" or "justify".
TextAlign alignFrom(std::string_view align);

/// One line of text that ignores the mouse. Without a width or a height the label is as large as its text.
class VLabel : public TextField {
public:
    explicit VLabel(double width = 0, double height = 0, double size = 13, uint32_t color = 0,
                    std::string_view title = "标签", std::string_view font = "Microsoft Yahei", bool bold = false,
                    bool italic = false, bool underline = false, std::string_view align = "center");

    void setText(std::string_view text);
    void setPattern(std::string_view pattern) { pattern_ = pattern; } // the text replaces the first "#" in `pattern`
    void setColor(uint32_t rgb);                                      // from the next text on
    /// Adds text, then gives a part of the whole text its own look: from the character at `begin` to the last one
    /// before `end`. If `end` is -1, only the character at `begin`.
    void append(double size, uint32_t color, std::string_view title, int begin, int end = -1,
                std::string_view font = "Microsoft Yahei");
    void textStroke(uint32_t color, double lineness, double lineBorder = 1);
    void setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength);

protected:
    TextFormat format_;

private:
    std::string pattern_;
};

} // namespace qm
