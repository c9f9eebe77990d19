#pragma once
#include "battle/render/hud/ListItem2.h"

class Image2D;

namespace qm {

/// A player in a statistics panel. Its pictures belong to the panel.
class TechStatisticListItem2 : public ListItem2 {
public:
    explicit TechStatisticListItem2(const Ref<Image2D>& background);

    Ref<Image2D> rank, star; // either may be missing
    const Ref<BitmapText> name, hp;
    void setPosition(double x, double y) override;

protected:
    void renderImages() override;
    void renderTexts() override;
    double rankX = 0; // from the row's left edge

private:
    void addImage(const Ref<Image2D>& image, double x, double y);
    const Ref<Image2D> _background;
};

/// A row with the points at the panel's right edge.
class SurvivalTechStatisticListItem2 : public TechStatisticListItem2 {
public:
    explicit SurvivalTechStatisticListItem2(const Ref<Image2D>& background);
    void setPosition(double x, double y) override;
};

} // namespace qm
