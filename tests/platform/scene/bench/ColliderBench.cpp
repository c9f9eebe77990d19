// What one player's contacts take of a logic step: 370 us are 1 % of it.
#include "platform/core/PerWorker.h"
#include "platform/scene/Blocks.h"
#include "platform/scene/collider/EllipsoidCollider.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <numbers>

namespace {

/// A yard of hills around a body: 30 meshes of 800 triangles, one beside the other and all in reach of a long shot.
struct Yard {
    // Declared first, so it exists before the map and the collider and outlives them.
    WorkerStatics statics;
    Ref<Node3D> map = make<Node3D>();
    Ref<EllipsoidCollider> collider = make<EllipsoidCollider>(40, 40, 89.5);

    Yard() {
        for (int i = 0; i < 30; ++i) {
            Ref<Mesh> hills = make<Mesh>(hilly());
            hills->x = i % 6 * 100 - 300, hills->y = i / 6 * 100 - 250;
            map->addChild(hills);
        }
    }

    static Ref<Geometry> hilly() {
        constexpr uint32_t SIDE = 21;
        std::vector<uint32_t> indices;
        std::vector<float> places;
        for (uint32_t y = 0; y < SIDE; ++y)
            for (uint32_t x = 0; x < SIDE; ++x) {
                float u = static_cast<float>(x) * 5, v = static_cast<float>(y) * 5;
                places.insert(places.end(), {u, v, 4 * std::sin(u / 20) * std::cos(v / 15)});
                uint32_t at = y * SIDE + x;
                // 21 vertices a side make 20 cells; the last row and column only close the cells
                // before them.
                if (x + 1 < SIDE && y + 1 < SIDE)
                    indices.insert(indices.end(), {at, at + 1, at + SIDE + 1, at, at + SIDE + 1, at + SIDE});
            }
        auto geometry = make<Geometry>(std::move(indices));
        geometry->addStream(VertexInput3D::position, 3, std::move(places));
        return geometry;
    }
};

/// One player's moves.
void fiveSweeps(benchmark::State& state) {
    Yard yard;
    Vector3 place{0, -160, 95}; // on a circle round the middle
    int heading = 0;
    for (auto _ : state) {
        for (int i = 0; i < 5; ++i) {
            double angle = ++heading * 0.05;
            // The end of a sweep is the start of the next. Moves of 8 that turn by 0.05 give a
            // circle of radius 8 / 0.05 = 160, well inside the yard, and the 3 downwards keep the
            // body on the ground.
            yard.collider->calculateDestination(place, {8 * std::cos(angle), 8 * std::sin(angle), -3},
                                                yard.map->children(), place);
        }
        benchmark::DoNotOptimize(place);
        // Off the hills there is nothing to collide with, and the time would mean nothing.
        if (place.z < 0) state.SkipWithError("fell off");
    }
}
BENCHMARK(fiveSweeps);

void longShot(benchmark::State& state) {
    Yard yard;
    yard.collider->radiusX = yard.collider->radiusY = yard.collider->radiusZ = 1;
    Vector3 point, plane;
    int heading = 0;
    for (auto _ : state) {
        // The shot comes down to the hills about 320 away. Towards the sides, 250 and 300 off, it
        // passes over the edge; only near the corners, up to 390 off, can it hit. So the time
        // mixes hits and misses.
        double angle = ++heading * 0.01;
        benchmark::DoNotOptimize(yard.collider->getCollision(
            {0, 0, 100}, {10000 * std::cos(angle), 10000 * std::sin(angle), -3000}, point, plane, yard.map));
    }
}
BENCHMARK(longShot);

} // namespace
