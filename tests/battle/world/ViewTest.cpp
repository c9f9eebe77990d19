// What the player sees: SHOTS=DIR leaves the pictures.
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "platform/scene/UploadQueues.h"
#include "tests/battle/SampleBattle.h"
#include "tests/platform/render/Studio.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

/// Both halves in one thread; every surface shows the same squares.
struct View : testing::Test {
    Studio studio{960, 540};
    SampleBattle battle;

    Bitmap shoot(const std::string& name) {
        UploadQueues::instance() = UploadQueues(); // the steps have handed all of it to nobody
        for (const Ref<Node3D>& node : battle.battle().world->scene->descendants())
            if (const Ref<Mesh> mesh = node.as<Mesh>(); mesh && mesh->geometry) mesh->geometry->requestUpload();
        studio.camera = battle.battle().cameraController->currentCamera->camera();
        return studio.shoot(name);
    }
    /// How many points of the picture show one of these.
    int pointsOf(const std::string& name, std::initializer_list<Ref<Node3D>> models) {
        const Bitmap with = shoot(name);
        for (const Ref<Node3D>& model : models) model->visible = false;
        const Bitmap without = shoot({});
        for (const Ref<Node3D>& model : models) model->visible = true;
        int count = 0;
        for (int y = 0; y < with.height(); ++y)
            for (int x = 0; x < with.width(); ++x) count += with.pixel(x, y) != without.pixel(x, y);
        return count;
    }
};

TEST_F(View, throughTheEyesShowsArmsWeaponAndOthers) {
    ASSERT_EQ(studio.texture(chequered(16, 0xFF9A958C, 0xFFC8B399))->id, 1); // that of the sample content
    battle.join(2);
    battle.playOnServer();
    battle.battle().cameraController->resetResolution(0, 960, 540);
    battle.bear(1, {-787, -1549, 10});
    battle.bear(2, {-570, -1424, 0});
    const QMBattleCharacter& character = *battle.controller().localPlayer->character();
    battle.controller().localPlayer->character()->targetRotationZ = 120; // towards the other one
    battle.step(40);
    const int whole = 960 * 540;
    EXPECT_GT(pointsOf("eyes", {character.fpModel, character.currentWeapon->fpModel}), whole / 10);
    EXPECT_GT(pointsOf("eyes", {battle.player(2)->character()->model}), whole / 100);
}

} // namespace
} // namespace qm
