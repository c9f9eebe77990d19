/*
 * Draws a point as a half transparent disc with a solid dot in its middle, and shows a tip while
 * the pointer is on it. setTips stores the text and starts listening, and destory ends both the
 * listening and the display. All points share one tip, which each fills with its own text just
 * before showing it.
 */
#include "mvc/ui/ladder/LadderDetailCurvePointer.h"

#include "mvc/ui/common/components/TextTip.h"
#include "mvc/ui/common/places.h"
#include "platform/display/tree/Graphics.h"

namespace qm {

LadderDetailCurvePointer::LadderDetailCurvePointer(double radius) {
    constexpr uint32_t white = 0xFFFFFF;
    constexpr double dot = 0.3; // of the radius
    graphics().line(places::SCALE, white);
    graphics().fill(white, 0.5);
    graphics().circle({0, 0}, radius);
    graphics().endFill();
    graphics().line(0);
    graphics().fill(white);
    graphics().circle({0, 0}, dot * radius);
    graphics().endFill();
}

void LadderDetailCurvePointer::setTips(const std::string& tips) {
    tips_ = tips;
    addEventListener("rollOver", bind(this, &LadderDetailCurvePointer::onOver));
    addEventListener("rollOut", bind(this, &LadderDetailCurvePointer::onOut));
}

void LadderDetailCurvePointer::onOver() {
    TextTip& tip = TextTip::instance();
    // The circles are drawn around the origin, so the origin's place on the stage is the point's
    // middle.
    const Point middle = toStage({});
    tip.setData(tips_);
    tip.setPosition(toInt32(middle.x), toInt32(middle.y), 0, toInt32(height()));
    tip.show();
}
void LadderDetailCurvePointer::onOut() { TextTip::instance().hide(); }

void LadderDetailCurvePointer::destory() {
    removeEventListener("rollOver", bind(this, &LadderDetailCurvePointer::onOver));
    removeEventListener("rollOut", bind(this, &LadderDetailCurvePointer::onOut));
    // Once the listeners are gone, no "rollOut" would hide a tip that is still open.
    onOut();
    leaveParent();
}

} // namespace qm
