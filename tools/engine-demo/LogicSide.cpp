/*
 * Runs the scene in the logic worker and passes it on to the render half. A message with a scene's
 * name fills Stock and builds the scene; a message with a buffer makes it take one step, send new
 * geometry and programs, write the draw data and a camera record into the buffer and report the
 * frame by its number. The frame's bytes are not sent back, because both workers share the
 * buffer's memory. A step is taken only when a buffer comes, so the render half sets the pace.
 */
#include "tools/engine-demo/LogicSide.h"

#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Worker.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Skin.h"
#include "platform/scene/UploadQueues.h"
#include "tools/engine-demo/Scene.h"
#include "tools/engine-demo/Stock.h"

namespace demo {

/// Messages to the render half: a "kind" and what belongs to it.
class LogicSide {
public:
    // Both channels have to be set as shared properties before the worker starts.
    void start() {
        in_ = Worker::current()->getSharedProperty("toLogic").as<Channel>();
        out_ = Worker::current()->getSharedProperty("toRender").as<Channel>();
        // Empties the channel each time, so several waiting messages are handled in one event.
        in_->addEventListener(Channel::CHANNEL_MESSAGE, [this] {
            while (in_->messageAvailable()) receive(in_->receive());
        });
    }

private:
    void receive(const Value& message) {
        if (message["scene"].isText()) {
            // Stock comes first, because scenes look up their pictures and models while they are
            // built.
            Stock::instance().textures = message["textures"], Stock::instance().models = message["models"];
            std::string name = message["scene"].toText();
            // "first-person" gives the yard in its other form, and a name that is neither of the
            // two gives the plain yard.
            scene_ = name == "effects" ? effectScene() : yardScene(name == "first-person");
        }
        // A scene must have been named before the first buffer comes, since step() uses scene_ at
        // once.
        if (Ref<ByteArray> frame = message["frame"].bytes()) step(*frame, message["number"]);
    }

    // The order matters: time moves on before the scene does, attach points follow the new poses,
    // and geometry and programs are sent ahead of "frame", so that the render half has them when
    // it decodes the draw data.
    void step(ByteArray& frame, const Value& number) {
        clock_.stall(Scene::STEP_MS);
        scene_->step();
        updateAttachPoints(*scene_->root);
        sendGeometry();
        scene_->camera->buildDrawUnits();
        while (Ref<DrawProgram> program = UploadQueues::instance().nextProgram())
            out_->send(Value::record({{"kind", "program"}, {"id", program->id}, {"bytes", program->vertexBytes()}}));
        // The buffer has been used before, so writing starts again at its beginning.
        frame.setPosition(0);
        scene_->camera->writeDrawData(frame);
        frame.writeUTFBytes("ss"); // where the battle's own records would begin
        writeCamera(frame);
        out_->send(Value::record({{"kind", "frame"}, {"number", number}}));
    }

    void sendGeometry() {
        UploadQueues& queues = UploadQueues::instance();
        auto send = [this](const Geometry& geometry) {
            for (const Ref<VertexData>& stream : geometry.streams())
                out_->send(Value::record({{"kind", "vertices"},
                                          {"id", stream->id},
                                          {"bytes", stream->bytes()},
                                          {"count", geometry.vertexCount()},
                                          {"floats", stream->floats}}));
            out_->send(Value::record({{"kind", "indices"},
                                      {"id", geometry.id},
                                      {"bytes", geometry.indexBytes()},
                                      {"count", geometry.indices.size()}}));
        };
        while (Ref<Geometry> geometry = queues.nextGeometry()) send(*geometry);
        while (Ref<Geometry> geometry = queues.nextWireGeometry()) send(*geometry);
        // Changes go last, because the render half looks the stream up by its id and must have
        // received it by then.
        while (Ref<VertexData> stream = queues.nextChangedStream())
            out_->send(Value::record({{"kind", "changed"}, {"id", stream->id}, {"bytes", stream->bytes()}}));
    }

    /// As the HUD gets it: where the camera is and how wide it sees.
    void writeCamera(ByteArray& frame) const {
        // The render half reads this back in the same order: the transform, then six floats.
        // Change both sides together.
        const Camera& camera = *scene_->camera;
        camera.worldToCamera().encode(frame);
        for (double number :
             {camera.viewWidth, camera.viewHeight, camera.fov, scene_->mark.x, scene_->mark.y, scene_->mark.z})
            frame.writeFloat(number);
    }

    StepClock clock_;
    Ref<Channel> in_, out_;
    Ref<Scene> scene_;
};

// The object has to outlive this call, because the listener set in start() refers to it.
void startLogicSide() { perWorker<LogicSide>().start(); }

} // namespace demo
