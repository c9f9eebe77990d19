/*
 * Drives the render half: starts the logic worker, makes GPU streams and programs from its
 * messages and draws the frames it writes. Three shared buffers go round: each is sent off with
 * its number, reported back when filled, kept as the shown one so that it can be drawn again, and
 * given away once a newer frame arrives. run() handles messages until enough frames have come,
 * shot() saves the picture, and markOnScreen() reads the camera record behind the draw data.
 */
#include "tools/engine-demo/RenderSide.h"

#include "platform/display/paint/StagePainter.h"
#include "platform/display/testing/Png.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/EventLoop.h"
#include "platform/loop/Worker.h"
#include "platform/render/ProgramResource.h"
#include "platform/render/Streams.h"
#include "platform/scene/Transform.h"
#include "tools/engine-demo/Stock.h"

namespace demo {

constexpr uint32_t BUFFER = 4 << 20; // outgrown storage would not be seen by the other worker

// Keeps the loop turning, so that the events that done() depends on can arrive. Throws after 1000
// turns without success.
static void waitFor(const std::function<bool()>& done, const char* what) {
    for (int i = 0; i < 1000; ++i) {
        if (done()) return;
        EventLoop::current().turn(20);
    }
    throw Error(std::string("no ") + what);
}

Ref<Stage> openStage(int width, int height) {
    Ref<Stage> stage = make<Stage>(width, height);
    GpuStage::instance().requestContext("baseline");
    waitFor([] { return static_cast<bool>(GpuStage::instance().context()); }, "GPU context");
    return stage;
}

RenderSide::RenderSide(const std::string& scene) : stage_(openStage(WIDTH, HEIGHT)) {
    GpuStage::instance().visible = true;

    worker_ = Worker::create({});
    toLogic_ = Channel::create(Worker::current(), worker_), fromLogic_ = Channel::create(worker_, Worker::current());
    // Set before start(), because the worker fetches both channels as soon as it runs.
    worker_->setSharedProperty("toLogic", toLogic_), worker_->setSharedProperty("toRender", fromLogic_);
    worker_->start();
    const Stock& stock = Stock::instance();
    // Has to go ahead of the buffers, since the first buffer already makes the logic side step its
    // scene.
    toLogic_->send(Value::record({{"scene", scene}, {"textures", stock.textures}, {"models", stock.models}}));
    for (int i = 0; i < 3; ++i) {
        buffers_.push_back(make<ByteArray>());
        buffers_[static_cast<size_t>(i)]->setLength(BUFFER);
        buffers_[static_cast<size_t>(i)]->setShareable(true);
        giveBuffer(i);
    }
}

RenderSide::~RenderSide() {
    // The worker goes first, so that it no longer writes frames while the resources are released.
    worker_->terminate();
    releaseBattleResources();
}

void RenderSide::giveBuffer(int number) {
    toLogic_->send(Value::record({{"frame", buffers_[static_cast<size_t>(number)]}, {"number", number}}));
}

// Only "frame" messages raise frames_; geometry and programs that arrive in between are handled
// without counting.
void RenderSide::run(int steps) {
    for (int end = frames_ + steps; frames_ < end;) {
        waitFor([this] { return fromLogic_->messageAvailable(); }, "frame");
        receive(fromLogic_->receive());
    }
}

void RenderSide::receive(const Value& message) {
    std::string kind = message["kind"].toText();
    int32_t id = message["id"].toInt32(), count = message["count"].toInt32();
    Ref<ByteArray> bytes = message["bytes"].bytes();
    // The new stream is not kept here; a later "changed" message finds it in the Registry by its
    // id.
    if (kind == "vertices") make<VertexStream>(id, bytes, count, message["floats"].toInt32());
    if (kind == "indices") make<IndexStream>(id, bytes, count);
    if (kind == "changed") Registry<VertexStream>::instance().get(id)->setData(bytes);
    if (kind == "program") make<ProgramResource>(id, bytes, bytes);
    if (kind != "frame") return;
    ++frames_;
    // The old buffer may be overwritten from now on, as the new one takes its place. Before the
    // first frame there is none to give back.
    if (shown_ >= 0) giveBuffer(shown_);
    shown_ = message["number"].toInt32();
    redraw();
}

void RenderSide::redraw() {
    ByteArray& frame = *buffers_[static_cast<size_t>(shown_)];
    // Shows what the last call drew; the frame drawn below waits for the next present(), such as
    // the one in shot().
    view_->present();
    frame.setPosition(0);
    view_->decodeToRender(frame);
    view_->renderPrepare(GpuStage::instance());
    view_->render();
    // Comes after the view, so that the HUD lies over the 3D picture.
    if (hud) hud();
}

Ref<Bitmap> RenderSide::shot(const std::string& file) {
    view_->present();
    Ref<Bitmap> picture = stage_->painter().picture();
    savePng(*picture, file);
    return picture;
}

// Relies on the position where decodeToRender() stopped and moves it on, so it works once after
// each redraw().
Point RenderSide::markOnScreen() const {
    ByteArray& frame = *buffers_[static_cast<size_t>(shown_)]; // stands behind the draw data
    check(frame.readUTFBytes(2) == "ss", "the draw data end where the next section begins");
    Transform toCamera;
    toCamera.decode(frame);
    double numbers[6];
    for (double& number : numbers) number = frame.readFloat();
    auto [width, height, fov, x, y, z] = numbers;
    Vector3 point = toCamera.point({x, y, z});
    // The field of view spans the diagonal: 1600 by 900 with fov 1 gives 917.9 / 0.546, about
    // 1680. A point straight ahead lands in the middle of the picture.
    double focal = std::hypot(width / 2, height / 2) / std::tan(fov / 2);
    return {point.x * focal / point.z + width / 2, point.y * focal / point.z + height / 2};
}

} // namespace demo
