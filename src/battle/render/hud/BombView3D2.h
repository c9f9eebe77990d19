#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// What the local player may do with the bomb. Only bomb battles show it.
class BombView3D2 : public OverlayUIItem {
public:
    bool isSelf = false; // the local player carries the bomb
    int32_t state = 0;   // a `STATE_...` of `QMRenderBomb`
    bool isInPlantArea() const { return _isInPlantArea; }
    void setIsInPlantArea(bool in) { _isInPlantArea = in; }
    bool isInRemoveArea() const { return _isInRemoveArea; }
    void setIsInRemoveArea(bool in) { _isInRemoveArea = in; }
    /// Tells the player that planting (`key` 1) or defusing (2) begins.
    virtual void showText(int32_t /*key*/) {}
    bool hasTool = true; // the local player has the tool for faster planting and defusing

private:
    bool _isInPlantArea = false, _isInRemoveArea = false;
};

class BombBombView3D2 : public BombView3D2 {
public:
    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void showText(int32_t key) override;

private:
    Ref<Image2D> _bombImage, _toolImage;
    double _tipTextLife = 0; // ms
};

} // namespace qm
