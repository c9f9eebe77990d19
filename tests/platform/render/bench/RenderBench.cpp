/*
 * Times two loads on the renderer. The first repeats one finished frame, so only decoding,
 * rendering, copying and presenting are measured; the second goes through shoot() and thus also
 * measures building and writing the scene. Both make their event loop before the studio, whose
 * constructor may have to turn the current loop to get a context.
 */
#include "tests/platform/render/Studio.h"

#include "platform/core/Log.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/scene/Lights.h"

#include <benchmark/benchmark.h>

/// Rounds with some thousand triangles, as bodies have them.
static Ref<Geometry> bodyOf(int parts) {
    std::vector<Face> faces;
    // Faces wind upwards round a column of radius 25, 0.7 radians apart and below a height of 175.
    // Each is 16 wide and 8 high, and its normal points outwards. 1500 parts make 3000 triangles.
    for (int i = 0; i < parts; ++i) {
        double turn = i * 0.7, z = 175.0 * i / parts;
        Vector3 out{std::cos(turn), std::sin(turn), 0}, right{-std::sin(turn), std::cos(turn), 0};
        faces.push_back({out * 25 + Vector3{0, 0, z}, right * 8, {0, 0, -4}});
    }
    return facesOf(faces);
}

/// A yard with 40 boxes and 16 bodies.
static void battle(benchmark::State& state) {
    EventLoop loop;
    Studio studio(800, 600);
    studio.camera->y = -1400, studio.camera->z = 160;
    studio.camera->lookAt(0, 0, 100);
    Ref<TextureRef> wall = studio.texture(chequered(64, 0xFFA0A0A0, 0xFF808070));
    Ref<Material> lightMapped = Material::lightMapped(wall, studio.plain(0xFFC0C0C0));
    // A cube of 4000 sunk by half its height, so that its top lies at z = 0.
    Ref<Mesh> ground = studio.add(make<Mesh>(boxOf(4000)), 0, 0, -2000);
    ground->setMaterial(lightMapped);
    // Eight columns and five rows, x from -1200 to 1250 and y from -800 to 600. With an edge of
    // 150, a middle at 75 sets the boxes on the ground.
    for (int i = 0; i < 40; ++i)
        studio.add(make<Mesh>(boxOf(150)), i % 8 * 350 - 1200, i / 8 * 350 - 800, 75)->setMaterial(lightMapped);
    Ref<Geometry> body = bodyOf(1500);
    Ref<Material> lit = Material::vertexLit(wall, Material::BODY);
    // The 16 meshes share one geometry, so its triangles are stored once but drawn 16 times.
    for (int i = 0; i < 16; ++i) studio.add(make<Mesh>(body), i % 4 * 300 - 500, i / 4 * 300 - 1000)->setMaterial(lit);
    studio.add(make<AmbientLight>(0xFFFFFF, 0.5));
    studio.add(make<DirectionalLight>(0xFFFFFF, 0.6))->lookAt(1, 1, -1);
    // Draws once before the timing, so the first uploads are not measured; also saves the picture
    // if a folder is set.
    studio.shoot("battle");
    Ref<ByteArray> frame = studio.write();
    Bitmap corner(1, 1); // reading it waits for the picture
    for (auto _ : state) {
        // The same bytes are decoded in each round, which needs the position back at the start.
        frame->setPosition(0);
        studio.view->decodeToRender(*frame);
        studio.view->renderPrepare(studio.stage);
        studio.view->render();
        studio.view->copyTo(corner);
        studio.view->present();
    }
}
BENCHMARK(battle)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.3);

/// As a lobby frame with a team's members shows them, after a battle in a large window.
static void sevenPreviews(benchmark::State& state) {
    EventLoop loop;
    Studio studio(120, 120);
    studio.stage.context()->configureBackBuffer(1600, 900);
    studio.stage.context()->present();
    studio.stage.context()->configureBackBuffer(1600, 900);
    studio.camera->orthographic = true;
    // The camera keeps this size while the view's changes below.
    studio.camera->viewWidth = studio.camera->viewHeight = 240;
    studio.camera->x = 170;
    studio.camera->lookAt(0, 0, 0);
    studio.add(make<Mesh>(bodyOf(1500)), 0, 0, -90)->setMaterial(Material::textured(studio.plain(0xFFFF8000)));
    static constexpr int sizes[][2] = {{120, 120}, {120, 120}, {120, 120}, {120, 120},
                                       {250, 250}, {262, 340}, {273, 434}};
    // One iteration is seven pictures, each with its own size, so the time reported is for the
    // whole group.
    for (auto _ : state)
        for (auto [width, height] : sizes) {
            studio.view->width = width, studio.view->height = height;
            benchmark::DoNotOptimize(studio.shoot());
            studio.view->present();
            studio.stage.context()->clear();
        }
}
BENCHMARK(sevenPreviews)->Unit(benchmark::kMillisecond)->MinWarmUpTime(0.3);
