/*
 * Sets up a battle of two players on an empty floor and gives the tests short ways to build,
 * stand, look, press keys and read hits. Setting up joins the battle, lays the floor and places
 * the local player with his weapon drawn and nothing told yet. Key helpers change the input first
 * and then step the battle, so their effects have been played when they return.
 */
#pragma once
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "tests/battle/SampleBattle.h"
#include "tests/platform/scene/Blocks.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gtest/gtest.h>

namespace qm {

/// The local player on a wide floor, with what a test builds there. He begins in the middle and looks along x.
class Yard : public testing::Test {
protected:
    static constexpr int32_t ENEMY = 2;

    void SetUp() override {
        battle.join(2);
        battle.playOnServer();
        build({});
        stand({0, 0, 0});
    }

    struct Block {
        std::string name;
        Vector3 low, high;
        double lean = 0; // degrees, towards x
    };
    // Lays the floor, whose top is at height 0, and adds the given blocks. The old map is cleared
    // first, so a second call replaces the yard instead of adding to it.
    void build(const std::vector<Block>& blocks) {
        const auto yard = make<Node3D>("yard");
        const auto add = [&](const Block& one) {
            const Ref<Mesh> mesh = block(one.low, one.high);
            mesh->name = one.name;
            // Turned before the bounds are computed, so that they enclose the leaning block.
            mesh->rotationY = one.lean * std::numbers::pi / 180;
            mesh->computeBounds();
            yard->addChild(mesh);
        };
        add({"floor", {-2400, -2400, -100}, {2400, 2400, 0}});
        for (const Block& one : blocks) add(one);
        QMWorld& world = *SampleBattle::battle().world;
        world.map->removeChildren();
        world.addMap(yard, 5000, 3000);
    }

    // Brings him to life at the place, so it also serves to begin another life. The view is set
    // after that.
    void stand(const Vector3& place, double yaw = 90, double pitch = -90) {
        battle.bear(SampleBattle::LOCAL, place);
        look(yaw, pitch);
        battle.step(20); // the weapon is drawn
        battle.forget();
    }
    void look(double yaw, double pitch = -90) {
        // Current and wanted angles are set together, so he doesn't go on turning in later steps.
        // Yaw 90 is along x and pitch -90 is level.
        man().rotateZ = man().targetRotationZ = yaw;
        man().rotateX = man().targetRotationX = pitch;
    }
    void hold(const std::string& action, int steps) {
        man().turnAction(true, action);
        battle.step(steps);
    }
    void release(const std::string& action, int steps = 0) {
        man().turnAction(false, action);
        battle.step(steps);
    }

    QMBattleLocalCharacter& man() { return *SampleBattle::controller().localPlayer->localCharacter(); }
    Vector3 place() { return man().model->position(); }
    QMBattleWeapon& gun() { return *man().currentWeapon; }
    QMBattleCharacter& enemy() { return *SampleBattle::player(ENEMY)->character(); }

    /// What was proposed since the last `forget`.
    std::vector<Ref<HitOne>> hits() {
        std::vector<Ref<HitOne>> found;
        for (const auto& record : battle.told<BulletHitData>()) {
            // Decoding moves the position in the data; going back to the start lets a test ask for
            // the same hits again.
            record->data->setPosition(0);
            for (const Ref<HitOne>& hit : BulletHit::decode(*record->data)->hPR.items()) found.push_back(hit);
        }
        return found;
    }

    SampleBattle battle;
};

} // namespace qm
