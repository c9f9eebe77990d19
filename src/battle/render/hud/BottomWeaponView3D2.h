#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <array>
#include <map>
#include <string>

namespace qm {

/// The held weapon above the right end of the bottom bar, or all throwables while one of them is held.
class BottomWeaponView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void render() override;
    void resize() override;

    /// Ids; 0 for none. `selectId`: the throwable that is held.
    void updateWeapon(int32_t id, int32_t id2 = 0, int32_t id3 = 0, int32_t selectId = 0);

private:
    Ref<Image2D> imageOf(int32_t weapon) const; // empty for a weapon without a picture
    void renderRow();

    std::map<std::string, Ref<Image2D>> _weaponImages; // by the weapon's `CommodityVO::name`
    double _weaponMaxWidth = 0, _weaponMaxHeight = 0;
    Ref<Image2D> _selectImage;
    std::array<Ref<Image2D>, 3> _slots;
    size_t _selectId = 0; // slot of the held throwable, from 1; 0: no throwable is held, and only the first slot shows
};

} // namespace qm
