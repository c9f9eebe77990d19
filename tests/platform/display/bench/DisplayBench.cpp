// Times to compare with one another: a frame at 30 a second has 33 ms, and one full-screen layer is what the first two
// differ by.
#include "platform/display/input/Input.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/loop/EventLoop.h"

#include <benchmark/benchmark.h>

namespace {
// A full HD stage with its own event loop. The loop is declared first and so outlives the stage.
struct Screen {
    EventLoop loop;
    Ref<Stage> stage = make<Stage>(1920, 1080);

    Ref<Sprite> add(Rect area, uint32_t rgb, double alpha = 1) {
        auto box = make<Sprite>();
        box->graphics().fill(rgb, alpha);
        box->graphics().rect({0, 0, area.width, area.height});
        box->setPosition(area.x, area.y);
        stage->add(box);
        return box;
    }
    /// Waits until the GPU has done it.
    void paint() {
        GpuDevice& gpu = GpuDevice::instance();
        // Without a change there is nothing to read back or swap, so such a pass costs just the
        // search for changes.
        if (!stage->painter().paint()) return;
        Bitmap one(1, 1);
        // The pixel can't be read before the drawing is finished. Without this the times would
        // cover little more than handing over the commands.
        gpu.read(*gpu.screen(), one);
        gpu.swap();
    }
};

void fullRedraw(benchmark::State& state) {
    Screen screen;
    // Half transparent, so each layer has to be blended with those below it.
    for (int64_t i = 0; i < state.range(0); ++i) screen.add({0, 0, 1920, 1080}, 0xFF0000, 0.5);
    // Done once before timing, to keep the first paint out of the result.
    screen.paint();
    for (auto _ : state) {
        // A new background colour in each pass makes the whole stage need painting.
        screen.stage->setBackground(screen.stage->background() + 1);
        screen.paint();
    }
}
// Real time is counted because waiting for the GPU uses hardly any CPU time.
BENCHMARK(fullRedraw)->Arg(0)->Arg(1)->Arg(6)->UseRealTime()->Unit(benchmark::kMillisecond);

void movingToast(benchmark::State& state) {
    Screen screen;
    auto toast = screen.add({0, 0, 300, 60}, 0xFFFFFF);
    if (state.range(0)) toast->setFilters({Filter::glow(0xFF0000, 1, 10, 10)});
    for (auto _ : state) {
        // Runs from 0 to 1605 in steps of 5 and starts again. At 1605 the right edge is at 1905,
        // still on the stage.
        toast->setX(toast->x() > 1600 ? 0 : toast->x() + 5);
        screen.paint();
    }
}
BENCHMARK(movingToast)->Arg(false)->Arg(true)->UseRealTime()->Unit(benchmark::kMillisecond);

void frameWithoutChange(benchmark::State& state) {
    Screen screen;
    // Sixty boxes to a row, 25 apart. The division by 60 is a whole one: box 1999 is in row 33,
    // column 19, at 475,825.
    for (int i = 0; i < 2000; ++i) screen.add({i % 60 * 25.0, i / 60 * 25.0, 20, 20}, 0xFFFFFF);
    screen.paint();
    for (auto _ : state) {
        screen.stage->frame();
        screen.paint();
    }
}
BENCHMARK(frameWithoutChange)->Unit(benchmark::kMillisecond);

void pointerOver2000Objects(benchmark::State& state) {
    Screen screen;
    for (int i = 0; i < 2000; ++i) screen.add({i % 60 * 25.0, i / 60 * 25.0, 20, 20}, 0xFFFFFF);
    double x = 0;
    // At y 400 the pointer runs along the top of row 16, crossing boxes and the gaps between them.
    for (auto _ : state) screen.stage->input().move({x = x > 1500 ? 0 : x + 7, 400});
}
BENCHMARK(pointerOver2000Objects)->Unit(benchmark::kMillisecond);

void changingLabel(benchmark::State& state) {
    Screen screen;
    auto label = make<TextField>();
    label->setAutoSize(AutoSize::left);
    screen.stage->add(label);
    int rooms = 0;
    for (auto _ : state) {
        // The number rises in each pass, so no earlier layout of the text fits.
        label->setText("房间总数:" + std::to_string(++rooms));
        screen.paint();
    }
}
BENCHMARK(changingLabel)->UseRealTime()->Unit(benchmark::kMillisecond);
} // namespace
