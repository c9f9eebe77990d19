#pragma once
#include "tools/models/Painting.h"

#include "platform/scene/Vector3.h"

#include <array>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

class Mesh;

/// A texture with mipmaps, decoded when it is first used. Thread-safe.
class PhotoPaint {
public:
    explicit PhotoPaint(std::string file) : file_(std::move(file)) {} // PNG or JPEG
    explicit PhotoPaint(Pixels pixels) : levels_{std::move(pixels)} {}

    /// Mean colour of a parallelogram in the texture, around (u, v) with the sides (uWide, vWide) and (uHigh, vHigh).
    /// The texture repeats.
    Ink at(double u, double v, double uWide, double vWide, double uHigh, double vHigh);

private:
    void unpack();
    Ink between(double u, double v, double level) const;
    Ink between(double u, double v, const Pixels& pixels) const;

    std::once_flag unpacked_;
    std::string file_;
    std::vector<Pixels> levels_;
};
using PhotoPaintRef = std::shared_ptr<PhotoPaint>;

/// Everything in front of the camera, as triangles.
struct PhotoScene {
    struct Corner {
        Vector3 place, normal;
        double u = 0, v = 0, lightU = 0, lightV = 0;
    };
    struct Coat {
        PhotoPaintRef paint, lightMap;
        bool clear = false; // transparent where its texture is
        bool lit = false;   // lit by the photo's lights, and casts shadows
        double gloss = 0;
    };
    struct Triangles {
        Coat coat;
        std::vector<Corner> corners;
    };
    std::vector<std::shared_ptr<const Triangles>> all;
    /// Pictures of the sky: left, right, back, front, bottom, top. Without them the background is transparent.
    std::array<PhotoPaintRef, 6> sky;
};

/// The triangles of a mesh in its present pose, in global coordinates.
std::shared_ptr<const PhotoScene::Triangles> trianglesOf(Mesh& mesh, const PhotoScene::Coat& coat);
/// The height of the highest surface at (x, y) that isn't above `below`.
std::optional<double> floorAt(const PhotoScene& scene, double x, double y, double below);

struct PhotoView {
    int width = 0, height = 0;
    Vector3 from, at;
    double wide = 60; // horizontal field of view, in degrees
    double lean = 0;  // roll to the right, in degrees

    /// The photo's lights, for surfaces whose `Coat` is `lit`. The sun casts hard shadows, `sky` shines from all sides,
    /// `ground` from below, and `edge` lights the outlines.
    Vector3 toSun{0, 0, 1};
    bool isLamp = false; // a studio lamp replaces the sun, and the map casts no shadows
    Ink sun, sky, ground, edge{0, 0, 0};
    /// How dark people's shadows are where the sun shines on a map, 0 to 1.
    double shade = 0.5;
    double sharp = 0; // distance from which the picture gets blurred; 0: never
};

/// Renders the scene as the game shows it in battles, but with antialiasing and shadows. Always gives the same pixels.
Pixels takePhoto(const PhotoScene& scene, const PhotoView& view);
