#pragma once
#include "loading/RenderSide.h"
#include "platform/data/HashMap.h"

namespace qm {

class QMRenderAsset;

/// The render side's 3D assets, by the ids of their goods.
class QMRenderAssetsManager : public IRenderAssets {
public:
    static QMRenderAssetsManager& instance();

    const HashMap<Ref<QMRenderAsset>>& weaponAssets() const { return weaponAssets_; }
    const HashMap<Ref<QMRenderAsset>>& characterAssets() const { return characterAssets_; }

private:
    HashMap<Ref<QMRenderAsset>> weaponAssets_, characterAssets_;
};

} // namespace qm
