#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// How a sky looks, as a line of `content/models/skies` says it.
struct SkyLook {
    uint32_t zenith = 0x3F78B8, horizon = 0xC9DCE8, cloud = 0xFFFFFF, land = 0x7C8A80;
    double clouds = 0.5;            // the share of the sky that they cover
    double sunX = 0.5, sunY = -0.3; // where it stands, seen from above
    double sunHeight = 0.6;         // as z of a direction of length 1
    uint32_t sun = 0xFFF4D8;
    double hills = 0.1, stars = 0;
    double peaks = 0; // how steeply one looks up to the highest of a range under snow, as a tangent
};
/// One of "skybox_left", "skybox_right", "skybox_back", "skybox_front", "skybox_bottom", "skybox_top"; their edges meet.
Pixels skyPicture(const SkyLook& look, std::string_view face);
