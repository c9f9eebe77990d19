#pragma once
#include "platform/display/tree/TextField.h"

namespace qm {

/// Wrapped text that ignores the mouse. When it is made, its box and letters are scaled by `textSizeScale`, which
/// follows the lobby's width.
class VTextArea : public TextField {
public:
    struct Statics {
        double textSizeScale = 1;
    };
    static Statics& s();

    VTextArea(std::string_view text, double width, double height, uint32_t color, double leading,
              std::string_view font = "Microsoft Yahei", double fontSize = 13, std::string_view align = "center");

    void textStroke(uint32_t color, double lineness, double lineBorder = 1);
    /// Only the first call has an effect.
    void setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength);

private:
    std::optional<Filter> shadowFilter_;
};

} // namespace qm
