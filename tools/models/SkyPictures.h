#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// How a sky looks, as `content/models/maps/looks.txt` describes it.
struct SkyLook {
    uint32_t zenith = 0x3F78B8, horizon = 0xC9DCE8, cloud = 0xFFFFFF, land = 0x7C8A80;
    double clouds = 0.5;            // the share of the sky that clouds cover
    double sunX = 0.5, sunY = -0.3; // direction of the sun, seen from above
    double sunHeight = 0.6;         // z of the unit vector towards the sun
    uint32_t sun = 0xFFF4D8;
    double hills = 0.1, stars = 0;
    double peaks = 0; // tangent of the angle at which the highest snowy peak is seen; 0: no mountains
};
/// A side of a sky: "skybox_left", "skybox_right", "skybox_back", "skybox_front", "skybox_bottom" or "skybox_top". The
/// sides match along their edges.
Pixels skyPicture(const SkyLook& look, std::string_view face);
