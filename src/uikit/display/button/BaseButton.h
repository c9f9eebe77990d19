#pragma once
#include "platform/display/tree/TextField.h"
#include "uikit/display/base/BaseSprite.h"
#include "uikit/utils/GreyFilter.h"

namespace qm {

class VLabel;

/// A widget with a title in the middle of its picture, greyed out while disabled.
class BaseButton : public BaseSprite {
public:
    static constexpr Filter DISABLE_FILTER = GREY_FILTER;

    /// Only the first call sets font and colour; later ones change the text alone.
    void setTitle(uint32_t color = 0, double fontSize = 13, std::string_view text = "按钮",
                  std::string_view font = "Microsoft Yahei", bool bold = false, bool italic = false,
                  bool underline = false);
    const Ref<VLabel>& title() const { return title_; }
    std::string getTitleText() const;
    void setTitleSize(double width, double height, AutoSize align = AutoSize::none);
    void setTitleBorderColor(uint32_t color = 0);
    void setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength);
    double getTitleX() const;
    void setTitleX(double x);
    void setTitleY(double y);
    void setIcon(const Ref<DisplayObject>& bitmap, double space = 0);

    void setEnable(bool on) override;

protected:
    /// Copies a picture, at the size in which it is shown.
    static Ref<DisplayObject> copyOf(const Ref<DisplayObject>& picture);

    Ref<DisplayObject> normal_;
    Ref<VLabel> title_;
};

} // namespace qm
