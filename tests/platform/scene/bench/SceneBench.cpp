// What a logic step of a full battle spends on the scene; it has 37 ms for everything.
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"

#include <benchmark/benchmark.h>

#include <numbers>

namespace {

// Four skins a body make 64 skins and 2560 joints to pose in a step.
constexpr int BODIES = 16, JOINTS = 40, MAP_MESHES = 250;

/// Joints in limbs of eight, each limb on the root.
std::string jointName(int joint) { return "joint" + toText(joint); }

// One triangle on a full set of joints: the time then goes into skins and joints rather than
// vertices.
Ref<Skin> limbs() {
    Ref<Geometry> geometry = make<Geometry>(std::vector<uint32_t>{0, 1, 2});
    geometry->addStream(VertexInput3D::position, 3, std::vector<float>{0, 0, 0, 1, 0, 0, 0, 0, 1});
    geometry->addStream(VertexInput3D::uv, 2, std::vector<float>(6));
    geometry->addStream(VertexInput3D::normal, 3, std::vector<float>(9, 1));
    geometry->addStream(VertexInput3D::joints, 4, std::vector<float>(12));
    // Each vertex names joint 0 four times, and the four weights of a quarter add up to 1.
    geometry->addStream(VertexInput3D::weights, 4, std::vector<float>(12, 0.25F));
    std::vector<Skin::Joint> joints;
    std::vector<Ref<Node3D>> nodes;
    for (int i = 0; i < JOINTS; ++i) {
        joints.push_back({jointName(i), {}});
        nodes.push_back(make<Node3D>(jointName(i)));
        nodes.back()->z = 10;
        // Joints 1, 9, 17, 25 and 33 hang on the root, each other one on the joint before it. The
        // last limb has only seven, 33 to 39.
        if (i > 0) nodes[i % 8 == 1 ? 0 : static_cast<size_t>(i) - 1]->addChild(nodes.back());
    }
    Ref<Skin> skin = make<Skin>(geometry, "limbs", std::move(joints));
    skin->addChild(nodes[0]);
    skin->setMaterial(Material::vertexLit(make<TextureRef>(1), Material::BODY));
    return skin;
}

// Turns each joint about x and back, with 20 keys from 0 to 0.95 s; position and scale have no
// keys.
Ref<AnimationClip> walk() {
    std::vector<JointTrack> tracks;
    for (int i = 0; i < JOINTS; ++i) {
        JointTrack track{jointName(i), {}, {}, {}};
        for (int key = 0; key < 20; ++key) {
            // A quaternion takes half the angle, so a half of up to 0.2 swings the joint by up to
            // 0.4.
            float half = static_cast<float>(std::sin(key * 0.3) * 0.2);
            track.rotation.times.push_back(static_cast<float>(key) * 0.05F);
            track.rotation.values.insert(track.rotation.values.end(), {std::sin(half), 0, 0, std::cos(half)});
        }
        tracks.push_back(std::move(track));
    }
    Ref<AnimationClip> clip = make<AnimationClip>("walk", std::move(tracks));
    clip->loop = true;
    return clip;
}

/// Legs, body, head and weapon of each player, one hanging on the other.
class Battle {
public:
    Battle() {
        switch_->add(clip_);
        Ref<Skin> part = limbs();
        for (int body = 0; body < BODIES; ++body) {
            Ref<Node3D> root = make<Node3D>();
            root->x = body * 50, root->y = 800;
            scene->addChild(root);
            for (int i = 0; i < 4; ++i) {
                Ref<Skin> skin = part->clone<Skin>();
                root->addChild(skin);
                // skins_.back() is still the part made before this one, so the attachment must
                // precede the push_back below. The first part of a body is left free, or it would
                // hang on the body before.
                if (i > 0) skin->attach(jointName(0), skins_.back(), jointName(5));
                switch_->registerSkin(skin);
                switch_->activate(skin, clip_);
                // Keeps the descendants beside their skin, at the same index, so that pose() need
                // not collect them at each step.
                skins_.push_back(skin), nodes_.push_back(skin->descendants());
            }
        }
        for (int i = 0; i < MAP_MESHES; ++i) {
            Ref<Mesh> mesh = make<Mesh>(part->geometry);
            // Texture 1 belongs to the bodies; from 2 on, each mesh gets a number of its own.
            mesh->setMaterial(Material::textured(make<TextureRef>(i + 2), {}, 1, Material::MAP));
            // Whole-number division makes rows of 20: x runs from -1000 to 900 and y from 0 to
            // 1200, around the bodies at y = 800.
            mesh->x = i % 20 * 100 - 1000, mesh->y = i / 20 * 100;
            scene->addChild(mesh);
        }
        scene->addChild(make<AmbientLight>(0xFFFFFF, 0.5));
        scene->addChild(make<OmniLight>(0xFFFFFF, 600, 1800));
        // Turns the view from z to y, towards the bodies and the map.
        camera->rotationX = -std::numbers::pi / 2;
        scene->addChild(camera);
    }
    // Attached parts hang on joints of other skins, so those joints must have their new pose
    // before the attach points are brought up to date.
    void pose() {
        for (size_t i = 0; i < skins_.size(); ++i) controller_->update(skins_[i], nodes_[i]);
        updateAttachPoints(*scene);
    }

    Ref<Node3D> scene = make<Node3D>();
    Ref<Camera> camera = make<Camera>();

private:
    // Members are made in the order of their declaration: the controller takes the switch, so it
    // has to stand below it.
    Ref<AnimationClip> clip_ = walk();
    Ref<ClipSwitch> switch_ = make<ClipSwitch>();
    Ref<AnimationController> controller_ = make<AnimationController>(switch_);
    std::vector<Ref<Skin>> skins_;
    std::vector<std::vector<Ref<Node3D>>> nodes_;
};

void poseBodies(benchmark::State& state) {
    EventLoop loop;
    StepClock clock;
    Battle battle;
    for (auto _ : state) {
        // Moves the time on by one logic step, so that each pass poses the joints at another place
        // of the clip.
        clock.stall(37);
        battle.pose();
    }
}
BENCHMARK(poseBodies)->Unit(benchmark::kMillisecond);

// The bodies keep their first pose; only collecting the draw units and writing them out is timed.
void buildAndWrite(benchmark::State& state) {
    EventLoop loop;
    Battle battle;
    Ref<ByteArray> frame = make<ByteArray>();
    for (auto _ : state) {
        // Writes over the last frame. Without it the buffer would grow at every pass, and the
        // counter below would no longer give the size of one frame.
        frame->setPosition(0);
        battle.camera->buildDrawUnits();
        battle.camera->writeDrawData(*frame);
    }
    state.counters["bytes"] = frame->length();
}
BENCHMARK(buildAndWrite)->Unit(benchmark::kMillisecond);

} // namespace
