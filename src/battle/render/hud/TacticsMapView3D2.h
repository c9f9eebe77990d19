#pragma once
#include "battle/render/hud/MapMarks.h"
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// The whole map in the middle of the view, while the player holds it open.
class TacticsMapView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;
    void updateBoxes(const std::vector<double>& xs, const std::vector<double>& ys, const std::vector<int32_t>& types) {
        _marks.updateBoxes(xs, ys, types);
    }

    bool showEnemy = false;

protected:
    void stamp(const Ref<Image2D>& image, double x, double y, double rotation = 0);

private:
    void drawPlayers();
    void place(double scale);
    MapMarks _marks;
    Ref<Image2D> _mapImage; // may be missing: then only boxes and the bomb show
};

class BombTacticsMapView3D2 : public TacticsMapView3D2 {
public:
    void initResource() override;
    void render() override;

private:
    BombMarks _bomb;
};

class EvilTacticsMapView3D2 : public TacticsMapView3D2 {};
class BianyiTacticsMapView3D2 : public TacticsMapView3D2 {};

} // namespace qm
