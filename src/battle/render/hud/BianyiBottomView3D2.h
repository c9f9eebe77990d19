#pragma once
#include "battle/render/hud/EvilBottomView3D2.h"

class MovieClip;

namespace qm {

/// The bottom bar in the mutation mode. Humans see how much more damage their weapons do. Of the infected, only the
/// round's first infected have a radar.
class BianyiBottomView3D2 : public EvilBottomView3D2 {
public:
    void initResource() override;
    void start() override;
    void render() override;
    void setDamagePercentage(double share) override;

protected:
    double aceLine() const override { return BottomView3D2::aceLine(); }
    void renderHuman() override {}
    void renderRadar() override;

private:
    Ref<Image2D> _plate, _normal, _highlight;
    Ref<MovieClip> _damage;
    Ref<Sprite2D> _bar; // clips `_damage` to the present percentage
    Ref<BitmapText> _text;
    double _percent = 0;
};

} // namespace qm
