#pragma once
#include "battle/render/hud/MapMarks.h"
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

class QMRenderPlayer;

/// The round map in the corner, turned so that the player whom the camera follows always faces the map's top.
class RadarView3D2 : public OverlayUIItem {
public:
    // --- Where a place of the world lies on the picture of the running battle's map ------------------------------
    /// Six numbers a to f: the point x, y of the world lies at a x + b y + c, d x + e y + f on the map's picture.
    static std::vector<double> getData(const std::string& mapKey);
    static double getMapX(double x, double y);
    static double getMapY(double x, double y);
    static Ref<Image2D> mapPicture(); // empty when there is none

    /// Whether `netPlayer` lies on a radar of this radius around `localPlayer`, but not at its edge.
    static bool isInRange(const QMRenderPlayer& localPlayer, const QMRenderPlayer& netPlayer, double radius);
    /// Places a picture for the point `x`, `y` of the world on a radar of this radius around `center`; what is too far
    /// away lies at the edge. Turns the picture by -`rotation` degrees.
    static void handlePosition(Image2D& image, double x, double y, double rotation, double radius,
                               const QMRenderPlayer& center);

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void updateBoxes(const std::vector<double>& xs, const std::vector<double>& ys, const std::vector<int32_t>& types) {
        _marks.updateBoxes(xs, ys, types);
    }

    bool showEnemy = false;

protected:
    void stamp(const Ref<Image2D>& image, double x, double y, double rotation);
    Ref<QMRenderPlayer> _target; // whom the camera follows

private:
    void chooseTarget();
    void drawPlayers();
    void drawUnit(const QMRenderPlayer& player);

    MapMarks _marks;
    Ref<Image2D> _mapImage, _bgImage, _pointerImage;
    double _radius = 0;
};

class BombRadarView3D2 : public RadarView3D2 {
public:
    void initResource() override;
    void render() override;

private:
    BombMarks _bomb;
};

class EvilRadarView3D2 : public RadarView3D2 {};
class BianyiRadarView3D2 : public RadarView3D2 {};

} // namespace qm
