/*
 * Shows the name of goods and, for goods with ratings, the labels, numbers and a filled chart.
 * initView asks weaponRatings for the ratings; an empty result hides the grid and skips the chart.
 */
#include "mvc/ui/mobileStore/AttributePanelView.h"

#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/commodity/WeaponRatings.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(AttributePanelView)

void AttributePanelView::initView(const Ref<CommodityVO>& commodity) {
    const Ref<TextField> labels[] = {attriName0, attriName1, attriName2, attriName3, attriName4, attriName5};
    const Ref<TextField> numbers[] = {attriValue0, attriValue1, attriValue2, attriValue3, attriValue4, attriValue5};
    const std::vector<WeaponRating> ratings = weaponRatings(*commodity);
    commodityName->setText(commodity->displayName());
    // The arrays above have six places, so weaponRatings must not return more than six ratings.
    for (size_t i = 0; i < ratings.size(); ++i) {
        labels[i]->setText(ratings[i].label);
        numbers[i]->setText(toText(ratings[i].value));
    }
    grid->setVisible(!ratings.empty());
    if (!ratings.empty()) drawChart(ratings);
}

void AttributePanelView::drawChart(const std::vector<WeaponRating>& ratings) {
    constexpr double reach = 126; // a full rating's distance from the centre
    constexpr Point axes[] = {{-0.5, -0.87}, {0.5, -0.87}, {1, 0}, {0.5, 0.87}, {-0.5, 0.87}, {-1, 0}};
    constexpr uint32_t colour = 0xF2A93B;

    std::vector<Point> corners;
    for (size_t i = 0; i < ratings.size(); ++i) {
        // A rating of 50 out of 100 gives 63, which on the first axis puts the corner at (-31.5,
        // -54.81).
        const double length = ratings[i].value / ratings[i].full * reach;
        corners.push_back({axes[i].x * length, axes[i].y * length});
    }
    // With fewer than six ratings the outline returns through the centre instead of cutting
    // straight from the last axis to the first.
    if (corners.size() < std::size(axes)) corners.push_back({0, 0});

    Graphics& chart = graphics();
    chart.line(2, colour);
    chart.fill(colour, 0.6);
    // Starting at the last corner makes the loop draw the closing side as its first line.
    chart.moveTo(corners.back());
    for (const Point& corner : corners) chart.lineTo(corner);
    chart.endFill();
}

} // namespace qm
