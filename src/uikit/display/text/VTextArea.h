#pragma once
#include "platform/display/tree/TextField.h"

namespace qm {

/// Wrapped text that takes no pointer. Box and letters grow with the width that the stage has when it is made.
class VTextArea : public TextField {
public:
    struct Statics {
        double textSizeScale = 1;
    };
    static Statics& s();

    VTextArea(std::string_view text, double width, double height, uint32_t color, double leading,
              std::string_view font = "Microsoft Yahei", double fontSize = 13, std::string_view align = "center");

    void textStroke(uint32_t color, double lineness, double lineBorder = 1);
    void setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength); // the first counts

private:
    std::optional<Filter> shadowFilter_;
};

} // namespace qm
