/*
 * Builds small scenes and turns them into bitmaps that tests can compare. The scene's half writes
 * a frame of bytes and hands over uploads; the view's half decodes that frame, renders it and
 * copies the picture out. shoot() runs the whole path, while write() and draw() let a test keep a
 * frame, change it or draw it repeatedly. The helpers at the end make shapes and pictures; boxes
 * and quads are both put together from single faces.
 */
#pragma once
#include "platform/core/ByteArray.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/EventLoop.h"
#include "platform/render/TextureResource.h"
#include "platform/render/Uploads.h"
#include "platform/render/View3D.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/Mesh.h"
#include "tests/platform/gpu/Pictures.h"

#include <cstdlib>
#include <fstream>

/// A scene, a camera in it and the view that shows it: both halves in one thread.
struct Studio {
    explicit Studio(int width = 400, int height = 300) : view(make<View3D>(width, height)) {
        camera->viewWidth = width, camera->viewHeight = height;
        scene->addChild(camera);
        // The stage is one for the whole process, so an earlier studio may have left a context.
        // Otherwise one is requested, and the loop has to turn once before it is there.
        if (stage.context()) return;
        stage.requestContext("baseline");
        EventLoop::current().turn();
    }

    Ref<ByteArray> write() {
        camera->buildDrawUnits();
        // Taken before the frame is drawn, since whatever a frame names but the registries do not
        // know is left out of the picture.
        takeUploads();
        Ref<ByteArray> frame = make<ByteArray>();
        camera->writeDrawData(*frame);
        return frame;
    }
    Bitmap draw(ByteArray& frame) {
        // Decoding starts at the array's position, which writing leaves at the end. Going back to
        // 0 also lets one frame be drawn many times.
        frame.setPosition(0);
        view->renderPrepare(stage);
        view->decodeToRender(frame);
        view->render();
        // Copied right after rendering and without presenting; a caller that wants to present does
        // it afterwards.
        Bitmap picture(view->width, view->height);
        view->copyTo(picture);
        return picture;
    }
    /// The scene as it stands; saved as well when SHOTS names a folder.
    Bitmap shoot(const std::string& name = {}) {
        Bitmap picture = draw(*write());
        const char* folder = std::getenv("SHOTS");
        // Unnamed shots are never saved. The folder has to exist: the stream does not create it,
        // and a file that fails to open is passed over silently.
        if (folder && !name.empty()) {
            Ref<ByteArray> png = pngOf(picture);
            std::ofstream file(std::string(folder) + "/" + name + ".png", std::ios::binary);
            file.write(reinterpret_cast<const char*>(png->data()), png->length());
        }
        return picture;
    }

    /// A texture that the studio keeps.
    Ref<TextureRef> texture(const Bitmap& bitmap) {
        // The reference handed out carries only the id, so this list is what keeps the picture
        // alive; clearing it takes the picture away from the materials.
        textures.push_back(make<TextureResource>(bitmap));
        return make<TextureRef>(textures.back()->id());
    }
    Ref<TextureRef> plain(uint32_t argb) { return texture(Bitmap(1, 1, true, argb)); }
    template <class T>
    Ref<T> add(const Ref<T>& node, double x = 0, double y = 0, double z = 0) {
        node->x = x, node->y = y, node->z = z;
        scene->addChild(node);
        return node;
    }

    GpuStage& stage = GpuStage::instance();
    Ref<Node3D> scene = make<Node3D>();
    Ref<Camera> camera = make<Camera>();
    Ref<View3D> view;
    std::vector<Ref<TextureResource>> textures;
};

/// A face: its middle and, as seen from before it, half of what lies to the right and half of what lies below.
struct Face {
    Vector3 middle, right, down;
};

inline Ref<Geometry> facesOf(std::span<const Face> faces) {
    std::vector<float> positions, uvs, normals;
    std::vector<uint32_t> indices;
    auto push = [](std::vector<float>& to, const Vector3& v) {
        for (double part : {v.x, v.y, v.z}) to.push_back(static_cast<float>(part));
    };
    for (const Face& face : faces) {
        // Faces share no vertices, since each needs its own normals and picture places. After one
        // face there are 12 numbers, so the second starts at vertex 4.
        uint32_t first = static_cast<uint32_t>(positions.size() / 3);
        // Corners in the order upper left, upper right, lower left, lower right, as seen from
        // before the face.
        for (auto [right, down] : {std::pair{-1.0, -1.0}, {1.0, -1.0}, {-1.0, 1.0}, {1.0, 1.0}}) {
            push(positions, face.middle + face.right * right + face.down * down);
            // Down cross right points at the viewer: (0, 0, -1) and (1, 0, 0) give (0, -1, 0).
            push(normals, face.down.cross(face.right).normalised());
            // Sides of -1 and 1 become 0 and 1, so the picture's upper left corner lies on the
            // face's.
            for (double side : {right, down}) uvs.push_back(static_cast<float>(0.5 + side * 0.5));
        }
        // Two triangles, both counterclockwise from the front. Changing the order of one would
        // turn it away from the viewer.
        for (uint32_t corner : {0U, 2U, 1U, 1U, 2U, 3U}) indices.push_back(first + corner);
    }
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(positions));
    // Copied here and moved in the next call; the other way round this stream would get an empty
    // vector.
    geometry->addStream(VertexInput3D::uv, 2, uvs);
    geometry->addStream(VertexInput3D::lightUv, 2, std::move(uvs));
    geometry->addStream(VertexInput3D::normal, 3, std::move(normals));
    geometry->requestUpload();
    return geometry;
}

/// Round the origin, with edges of that length.
inline Ref<Geometry> boxOf(double size) {
    double half = size / 2;
    std::vector<Face> faces;
    // Out cross right points up on the face, hence the negative factor for down. With a size of 20
    // the first face has its middle at (0, -10, 0), right (10, 0, 0) and down (0, 0, -10).
    for (auto [out, right] : {std::pair{Vector3{0, -1, 0}, Vector3{1, 0, 0}},
                              {{1, 0, 0}, {0, 1, 0}},
                              {{0, 1, 0}, {-1, 0, 0}},
                              {{-1, 0, 0}, {0, -1, 0}},
                              {{0, 0, 1}, {1, 0, 0}},
                              {{0, 0, -1}, {1, 0, 0}}})
        faces.push_back({out * half, right * half, out.cross(right) * -half});
    return facesOf(faces);
}

/// Upright in the middle of x and z, seen from where y is negative.
inline Ref<Geometry> quadOf(double width, double height) {
    return facesOf(std::array{Face{{}, {width / 2, 0, 0}, {0, 0, -height / 2}}});
}

/// Squares of two colours.
inline Bitmap chequered(int squares, uint32_t one, uint32_t other) {
    Bitmap bitmap(squares * 8, squares * 8, true, one);
    // A square takes the second colour where x + y is even, so the upper left one has it. Squares
    // are 8 pixels wide: 4 of them make a picture of 32 by 32.
    for (int y = 0; y < squares; ++y)
        for (int x = y % 2; x < squares; x += 2) bitmap.fill({x * 8.0, y * 8.0, 8, 8}, other);
    return bitmap;
}
