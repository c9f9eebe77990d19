#pragma once
#include "mvc/ui/common/places.h"
#include "mvc/ui/packages/MorvanePackageView.h"
#include "mvc/vo/player/PackageVO.h"

namespace qm {

/// Adds a strip of weapon packages to a screen, at the same place as in rooms. The screen must lie at `places::FULL`.
inline Ref<MorvanePackageView> addMatchStrip(Sprite& screen, const HashMap<Ref<PackageVO>>& packages) {
    const auto strip = make<MorvanePackageView>();
    strip->setPosition(places::LOADOUT.x - places::FULL.x, places::LOADOUT.y - places::FULL.y);
    strip->initData(packages);
    screen.add(strip);
    return strip;
}

} // namespace qm
