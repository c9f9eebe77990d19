#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "platform/scene/Vector3.h"

#include <string>

namespace qm {

/// The damage that the local player does to infected players: numbers that drift away from them for a second.
class DamageShowView3D2 : public OverlayUIItem {
public:
    void start() override;
    void update() override;
    void render() override;

    void addDamageText(const std::string& tex, double x, double y, double z);

private:
    struct DamageShowItem2 {
        Ref<BitmapText> damage;
        Vector3 pos, v;      // `v`: world units a second
        double lifeTime = 0; // ms left; once it is over, another number may use the item
    };
    void move(DamageShowItem2& item);
    std::vector<DamageShowItem2> _damageTextList;
    Ref<QuadBatch> _text;
};

} // namespace qm
