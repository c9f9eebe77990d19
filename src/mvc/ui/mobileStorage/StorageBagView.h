#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PackageVO;
class PicContainer;
class TextTab;

/// One of the player's five weapon packages. Sends "RESET_INDEX" with the number of the package it shows.
class StorageBagView : public BaseObject {
public:
    explicit StorageBagView(const Skin& skin) : BaseObject(skin, true, true) {}
    void initData(const HashMap<Ref<PackageVO>>& packages); // shows the first
    void refresh();

    Ref<TextTab> bagTab;
    Ref<PicContainer> weapon0, weapon1, weapon2, grenade0, grenade1, grenade2;
    RECORD(StorageBagView, (BaseObject), (bagTab, weapon0, weapon1, weapon2, grenade0, grenade1, grenade2))

protected:
    void built() override;

private:
    HashMap<Ref<PackageVO>> packages_;
};

} // namespace qm
