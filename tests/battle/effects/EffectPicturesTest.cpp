// Each effect as it looks: SHOTS=DIR leaves the pictures.
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"
#include "battle/logic/model/effect/QMBattleC4ExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleC4Halo.h"
#include "battle/logic/model/effect/QMBattleC4WaveEffect.h"
#include "battle/logic/model/effect/QMBattleExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleNameplateHealth.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"
#include "battle/logic/model/effect/particles/GetItemEffect.h"
#include "battle/logic/model/effect/particles/HealingEffect.h"
#include "battle/logic/model/effect/particles/HumanHealingEffect.h"
#include "battle/logic/model/effect/particles/ShieldEffect.h"
#include "battle/logic/model/effect/particles/SmokebangEffect.h"
#include "battle/logic/model/effect/particles/SplashExplosionEffect.h"
#include "battle/logic/model/effect/particles/BioGrenadeTraceEffect.h"
#include "battle/logic/model/effect/particles/BoxEffect.h"
#include "tests/battle/effects/BattleStage.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

/// How many points differ clearly.
int difference(const Bitmap& one, const Bitmap& other) {
    int count = 0;
    for (int y = 0; y < one.height(); ++y)
        for (int x = 0; x < one.width(); ++x)
            for (int shift : {0, 8, 16}) {
                int a = one.pixel(x, y) >> shift & 0xFF, b = other.pixel(x, y) >> shift & 0xFF;
                if (std::abs(a - b) > 24) {
                    ++count;
                    break;
                }
            }
    return count;
}

struct EffectPictures : testing::Test {
    BattleStage stage;
    QMBattleEffectController& effects = stage.effects;

    void SetUp() override {
        stage.addRoom();
        stage.look({0, -900, 260}, {0, 0, 160});
        empty = std::make_unique<Bitmap>(stage.studio.shoot());
    }
    /// It must have changed at least so many points.
    void shoot(const std::string& name, int least) {
        EXPECT_GE(difference(stage.studio.shoot("effect-" + name), *empty), least) << name;
    }
    void add(const Ref<ParticleEffect>& effect, const Vector3& place) {
        effect->setPosition(place);
        stage.world().addParticleEffect(effect);
    }
    std::unique_ptr<Bitmap> empty;
};

TEST_F(EffectPictures, surfaces) {
    stage.look({0, -260, 200}, {0, 0, 120});
    empty = std::make_unique<Bitmap>(stage.studio.shoot());
    for (int i = 0; i < 5; ++i) {
        effects.addBulletEffect({-80.0 + i * 18, 0, 150.0 + i % 2 * 20}, {0, -1, 0});
        effects.addCutEffect({20.0 + i * 22, 0, 160}, {0, -1, 0});
    }
    effects.addBloodstainEffect({-90, -90, 0}, {0, 0, 1});
    effects.addPoisonMarsh({80, -120, 0}, {0, 0, 1});
    stage.step(2);
    shoot("hits", 2000);
    stage.step(8);
    shoot("decals", 2000);
}

TEST_F(EffectPictures, explosions) {
    for (int type = 1; type <= 15; ++type) {
        effects.addExplosionEffect(type, {0, -350, 20}, 3);
        stage.step(3);
        shoot("explosion-" + toText(type) + "a", 5000);
        stage.step(8);
        shoot("explosion-" + toText(type) + "b", 1000);
        stage.step(90);
        effects.dispose();
    }
}

TEST_F(EffectPictures, bomb) {
    effects.c4halo()->active(-200, -300, 0, 0, 0, 1, double(Clock::runtimeMs()));
    for (const char* site : {"a", "b"})
        effects.c4Wave()->active({site[0] == 'a' ? -300.0 : 300, 200, 0}, {0, 0, 1}, double(Clock::runtimeMs()), site);
    stage.step(4);
    shoot("bomb", 3000);
    effects.c4halo()->stop();
    effects.c4explo()->active(effects.c4halo()->pVec, effects.c4halo()->nVec, double(Clock::runtimeMs()));
    stage.step(6);
    shoot("bomb-explodes", 50000);
    stage.step(20);
    shoot("bomb-burns", 20000);
}

TEST_F(EffectPictures, beamsAndTrails) {
    auto flying = make<Node3D>(), running = make<Node3D>(), player = make<Node3D>();
    player->setPosition({330, 100, 0});
    for (const Ref<Node3D>& node : {flying, running, player}) stage.world().scene->addChild(node);
    auto trace = effects.addGrenadeTrace(flying, {});
    effects.addGrenadeRainbowTrace(running, {});
    effects.addSpeedUpTrace(running, {});
    effects.addBeam(player, 0xFFAA00);
    for (int i = 0; i < 16; ++i) {
        flying->setPosition({-400.0 + i * 40, -200, 60 + i * 40.0 - i * i * 2.2});
        running->setPosition({300.0 - i * 30, -330, 30});
        if (i == 13) {
            effects.addLaserEffect2({-300, -300, 60}, {250, 0, 260});
            QMBattleTrajectoryEffect::instance().show({-300, -600, 120}, {200, 0, 330}, 0, true, Vector3{200, 0, 330},
                                                      Vector3{0, -1, 0}, 150);
        }
        stage.step();
    }
    shoot("beams", 8000);
    trace->stop();
    EXPECT_FALSE(trace->isActive());
}

TEST_F(EffectPictures, characters) {
    auto someone = make<Node3D>();
    stage.world().scene->addChild(someone);
    someone->setPosition({0, -300, 0});
    const std::pair<const char*, Ref<ParticleEffect>> all[] = {
        {"heal-evil", make<HealingEffect>(1, someone, Vector3{0, 0, 87})},
        {"heal", make<HumanHealingEffect>(80, someone)},
        {"level-up", make<GetItemEffect>(80, someone)},
        {"head-shot", make<BloodSplashEffect>()},
        {"becomes-evil", make<EvilTransformEffect>(someone)},
        {"shield", make<ShieldEffect>(someone)},
        {"jet-bursts", make<SplashExplosionEffect>()},
        {"smoke", make<SmokebangEffect>(20)},
        {"jet-trail", make<BioGrenadeTraceEffect>(5, someone)},
        {"box", make<BoxEffect>(4)},
    };
    for (const auto& [name, effect] : all) {
        someone->x = 0;
        add(effect, name == std::string_view("head-shot") ? Vector3{0, -300, 150} : Vector3{0, -300, 5});
        for (int i = 0; i < 10; ++i) {
            someone->x += name == std::string_view("jet-trail") ? 15 : 0;
            stage.studio.camera->buildDrawUnits();
            stage.step();
        }
        shoot(name, 200);
        stage.world().removeParticleEffect(effect);
        stage.step(60);
    }
}

TEST_F(EffectPictures, plates) {
    QMBattleNameplate supply;
    QMBattleNameplateHealth health;
    auto someone = make<Node3D>();
    someone->setPosition({150, -200, 0});
    supply.spriteWidth = supply.spriteHeight = 64;
    supply.init();
    supply.setMaterial("hpSupply");
    supply.offset.z = 250;
    supply.setX(-150), supply.setY(-200), supply.setZ(0);
    health.attachObject = someone;
    health.offset.z = 200;
    health.init();
    health.setMaterial("nameplateBg");
    health.setBloodMaterial("nameplateBlood");
    health.setAlign("left");
    health.setBloodWidth(0.4);
    for (int i = 0; i < 10; ++i) health.update(1);
    shoot("plates", 1000);
    supply.dispose();
    health.dispose();
    EXPECT_EQ(stage.inWorld(), 0U);
}

TEST(EffectsOnTheMap, all) {
    BattleStage stage;
    stage.addSampleMap();
    stage.look({1180, 470, 150}, {1040, 800, 95});
    stage.studio.shoot("map");
    stage.effects.addExplosionEffect(1, {1040, 800, 60});
    stage.step(4);
    stage.studio.shoot("map-explosion");
}

} // namespace
} // namespace qm
