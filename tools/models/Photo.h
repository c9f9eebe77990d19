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

/// A picture on a surface, unpacked when a photo first shows it, with smaller ones for what is far away. For any thread.
class PhotoPaint {
public:
    explicit PhotoPaint(std::string file) : file_(std::move(file)) {} // PNG or JPEG
    explicit PhotoPaint(Pixels pixels) : levels_{std::move(pixels)} {}

    /// Over a field that reaches from (u, v) half of each way to both sides, repeated in all directions.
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

/// What stands before the camera: triangles, three corners each.
struct PhotoScene {
    struct Corner {
        Vector3 place, normal;
        double u = 0, v = 0, lightU = 0, lightV = 0;
    };
    struct Coat {
        PhotoPaintRef paint, lightMap;
        bool clear = false; // seen through, as far as its paint is
        bool lit = false;   // takes the photo's lights, and throws shade
        double gloss = 0;
    };
    struct Triangles {
        Coat coat;
        std::vector<Corner> corners;
    };
    std::vector<std::shared_ptr<const Triangles>> all;
    /// Left, right, back, front, bottom, top; without them the ground stays clear.
    std::array<PhotoPaintRef, 6> sky;
};

/// The triangles of a mesh as it stands in its scene now.
std::shared_ptr<const PhotoScene::Triangles> trianglesOf(Mesh& mesh, const PhotoScene::Coat& coat);
/// The highest ground at a place that isn't above `below`.
std::optional<double> floorAt(const PhotoScene& scene, double x, double y, double below);

struct PhotoView {
    int width = 0, height = 0;
    Vector3 from, at;
    double wide = 60; // degrees from its left to its right edge
    double lean = 0;  // degrees to the right

    /// For what is lit. The sun throws hard shade; the sky comes from all over, the ground from below, and the edge shows
    /// where things turn away from the camera.
    Vector3 toSun{0, 0, 1};
    bool isLamp = false; // nothing of the map stands before the sun
    Ink sun, sky, ground, edge{0, 0, 0};
    /// How dark the shade of people is on a map, where its sun shines.
    double shade = 0.5;
    double sharp = 0; // further away than this it gets blurred; 0: nowhere
};

/// A photo as battles draw the scene, with fine edges, and with shade of what stands there. The same pixels each time.
Pixels takePhoto(const PhotoScene& scene, const PhotoView& view);
