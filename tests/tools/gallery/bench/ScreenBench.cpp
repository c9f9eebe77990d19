// A whole screen of the lobby, to compare with DisplayBench: six full-screen layers to draw it, one frame to open it.
#include "platform/display/paint/StagePainter.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/loop/EventLoop.h"
#include "tools/gallery/Gallery.h"

#include <benchmark/benchmark.h>

namespace {
struct Screen {
    Screen() { qm::Gallery::loadSkins(); }
    /// Waits until the GPU has done it.
    void paint() {
        GpuDevice& gpu = GpuDevice::instance();
        stage->painter().paint();
        Bitmap one(1, 1);
        gpu.read(*gpu.screen(), one);
        gpu.swap();
    }
    EventLoop loop;
    Ref<Stage> stage = make<Stage>(1920, 1080);
};

void redrawTheRooms(benchmark::State& state) {
    Screen screen;
    screen.stage->add(qm::makeRoomsPage());
    for (auto _ : state) {
        screen.stage->painter().repaint();
        screen.paint();
    }
}
BENCHMARK(redrawTheRooms)->UseRealTime()->Unit(benchmark::kMillisecond);

void openTheRooms(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        screen.stage->removeAll();
        screen.stage->add(Symbols::instance().clip("ui.mobile.channelView"));
        screen.paint();
    }
}
BENCHMARK(openTheRooms)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
