/*
 * Builds each kind of effect as a plain value: a default Filter with the fields that this kind
 * needs filled in.
 */
#include "platform/display/tree/Filter.h"

Filter Filter::colours(const std::array<float, 20>& rows) {
    Filter f;
    f.rows = rows;
    return f;
}

Filter Filter::glow(uint32_t rgb, double alpha, double blurX, double blurY, double strength) {
    // Glows share the shadow's fields, with distance and angle 0.
    Filter f = shadow(0, 0, rgb, alpha, blurX, blurY, strength);
    f.kind = Kind::glow;
    return f;
}

Filter Filter::shadow(double distance, double angle, uint32_t rgb, double alpha, double blurX, double blurY,
                      double strength) {
    Filter f;
    f.kind = Kind::shadow;
    f.rgb = rgb;
    f.alpha = alpha;
    f.blurX = blurX;
    f.blurY = blurY;
    f.strength = strength;
    f.distance = distance;
    f.angle = angle;
    return f;
}
