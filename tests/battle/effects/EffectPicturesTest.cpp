// Each effect as it looks on the sample map: SHOTS=DIR leaves the pictures.
#include "battle/logic/controller/QMBattlePaintController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/effect/IGrenadeTraceEffect.h"
#include "battle/logic/model/effect/particles/BioGrenadeTraceEffect.h"
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"
#include "battle/logic/model/effect/particles/BoxEffect.h"
#include "battle/logic/model/effect/particles/EvilTransformEffect.h"
#include "battle/logic/model/effect/particles/GetItemEffect.h"
#include "battle/logic/model/effect/particles/HealingEffect.h"
#include "battle/logic/model/effect/particles/HumanHealingEffect.h"
#include "battle/logic/model/effect/particles/ShieldEffect.h"
#include "battle/logic/model/effect/particles/SmokebangEffect.h"
#include "battle/logic/model/effect/particles/SplashExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleC4ExplosionEffect.h"
#include "battle/logic/model/effect/QMBattleC4Halo.h"
#include "battle/logic/model/effect/QMBattleC4WaveEffect.h"
#include "battle/logic/model/effect/QMBattleKillerBoard.h"
#include "battle/logic/model/effect/QMBattleNameplateHealth.h"
#include "battle/logic/model/effect/QMBattleTrajectoryEffect.h"
#include "battle/logic/model/object/paint/Polygon2D.h"
#include "platform/scene/Skin.h"
#include "tests/battle/effects/BattleStage.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Hit.h"

#include <gtest/gtest.h>

using namespace qm;

namespace {

/// How many points differ clearly.
int difference(const Bitmap& one, const Bitmap& other) {
    // Two points differ if one colour channel is more than 20 apart: 0x20 against 0x35 is 21 and
    // counts, 0x20 against 0x34 does not. The top byte is not compared.
    auto differ = [](uint32_t a, uint32_t b) {
        for (int shift : {0, 8, 16})
            if (std::abs(static_cast<int>(a >> shift & 0xFF) - static_cast<int>(b >> shift & 0xFF)) > 20) return true;
        return false;
    };
    int count = 0;
    // The size is taken from the first picture, so the other must be at least as large.
    for (int y = 0; y < one.height(); ++y)
        for (int x = 0; x < one.width(); ++x) count += differ(one.pixel(x, y), other.pixel(x, y));
    return count;
}

/// In front of containers. One battle serves all: its textures take seconds to paint.
struct EffectPictures {
    // Each of these sets up one scene, lets it run and shoots it. They rely on begin() for an
    // empty stage and a picture to compare with.
    void surfaces(), explosions(), bomb(), beamsAndTrails(), characters(), plates(), things();

    // Clears what the scene before has left, then returns to the usual view. Particles are removed
    // twice, because the steps between can bring new ones. The view comes last, so that the
    // picture for comparison shows none of them.
    void begin() {
        effects.dispose();
        ParticleSystem& particles = ParticleSystem::instance();
        while (!particles.effects().empty()) particles.remove(particles.effects().back());
        stage.step(2); // an ended hole collapses a moment later
        while (!particles.effects().empty()) particles.remove(particles.effects().back());
        look(eye, eye + ahead * 600 + Vector3{0, 0, -58});
    }
    // The picture for comparison belongs to one view. A camera moved without a new one would make
    // the whole background count as changed.
    void look(const Vector3& from, const Vector3& at) {
        stage.look(from, at);
        before_ = std::make_unique<Bitmap>(stage.studio.shoot());
    }
    /// It must have changed at least so many points.
    void shoot(const std::string& name, int least) {
        // The comparison is with the empty view and not with the last shot, so effects still
        // showing count again. With least at 0 the check cannot fail and the call just leaves its
        // picture.
        EXPECT_GE(difference(stage.studio.shoot("effect-" + name), *before_), least) << name;
    }
    /// What a shot meets.
    struct Hit {
        Vector3 point, normal;
    };
    // The ray is drawn five times as long as the way to the target, so it also meets a wall that
    // stands behind that point. A miss fails the test and leaves the result without a meaning.
    Hit hit(const Vector3& from, const Vector3& at) const {
        Hit hit;
        QMWorld& world = stage.world();
        EXPECT_TRUE(world.getCollider(1, 1, 1)->getCollision(from, (at - from) * 5, hit.point, hit.normal, world.map));
        return hit;
    }
    // A bare node has nothing to draw. It can carry an effect without adding points of its own to
    // the difference.
    Ref<Node3D> node(const Vector3& place) const {
        auto node = make<Node3D>();
        node->setPosition(place);
        stage.world().scene->addChild(node);
        return node;
    }

    // The order of the members matters: effects is taken from stage, and ground is worked out from
    // eye and ahead, so these must be declared first.
    BattleStage stage;
    QMBattleEffectController& effects = stage.effects();
    // Both directions have length 1 and stand at right angles, so a factor before them is a
    // distance in the world.
    const Vector3 eye{-1010, -316, 158}, ahead{0.817, 0.577, 0}, right{0.577, -0.817, 0};
    const Vector3 ground = Vector3{eye.x, eye.y, 0} + ahead * 320; // in the middle of the picture

    std::unique_ptr<Bitmap> before_;
};

void EffectPictures::surfaces() {
    const Vector3 wall = eye + ahead * 600 + Vector3{0, 0, -60};
    const Hit middle = hit(eye, wall);
    // The marks are small, so the camera goes to 160 before the wall and looks a little down, to
    // have the floor in view too.
    look(middle.point - ahead * 160 + Vector3{0, 0, 60}, middle.point - Vector3{0, 0, 40});
    for (int i = 0; i < 4; ++i) {
        // The holes go to -60, -44, -28 and -12 along the wall, with every second one 15 higher.
        // The cuts use the same offset with its sign changed, which puts them on the other side of
        // the middle.
        const Vector3 aside = right * (-60.0 + i * 16) + Vector3{0, 0, i % 2 * 15.0};
        const Hit hole = hit(eye, middle.point + aside), cut = hit(eye, middle.point - aside);
        effects.addBulletEffect(hole.point, hole.normal);
        effects.addCutEffect(cut.point, cut.normal);
    }
    // Adding the negative height of the hit brings the point down to z = 0, at 50 before the wall.
    const Vector3 floor = middle.point - ahead * 50 + Vector3{0, 0, -middle.point.z};
    effects.addBloodstainEffect(floor - right * 45, {0, 0, 1});
    effects.addPoisonMarsh(floor + right * 130, {0, 0, 1});
    stage.step(2);
    shoot("surfaces-hit", 1500);
    // What flies up at the hit has time to pass, so the second picture needs fewer changed points
    // than the first.
    stage.step(10);
    shoot("surfaces", 1000);
}

void EffectPictures::explosions() {
    for (int type = 1; type <= 15; ++type) {
        effects.addExplosionEffect(type, ground + Vector3{0, 0, 10}, 3);
        stage.step(3);
        shoot("explosion-" + toText(type) + "-a", 5000);
        stage.step(9);
        shoot("explosion-" + toText(type) + "-b", 2000);
        // Two long steps let the blast end. What then still differs is the mark on the ground,
        // which is asked for with types 1 to 3.
        stage.step(2, 2500);
        if (type <= 3) shoot("explosion-" + toText(type) + "-charred", 400);
        // The camera does not move between the types, so they share one picture for comparison and
        // each must start from clean ground.
        effects.dispose();
    }
}

void EffectPictures::bomb() {
    const Vector3 place = ground - right * 100;
    effects.c4halo()->active(place.x, place.y, 0, 0, 0, 1, stage.now());
    // The two sites are told apart by their letter: a stands 250 to the left, b 250 to the right.
    for (const char* site : {"a", "b"})
        effects.c4Wave()->active(ground + ahead * 500 + right * (*site == 'a' ? -250 : 250), {0, 0, 1}, stage.now(),
                                 site);
    stage.step(5);
    shoot("bomb", 3000);
    effects.c4halo()->stop();
    // The explosion takes its place and normal from the halo, which still holds them after stop.
    effects.c4explo()->active(effects.c4halo()->pVec, effects.c4halo()->nVec, stage.now());
    stage.step(4);
    shoot("bomb-explodes", 50000);
    stage.step(16);
    shoot("bomb-burns", 20000);
}

void EffectPictures::beamsAndTrails() {
    const Ref<Node3D> thrown = node(ground), other = node(ground), runner = node(ground);
    effects.addGrenadeTrace(thrown, {});
    effects.addGrenadeRainbowTrace(other, {});
    effects.addSpeedUpTrace(runner, {});
    effects.addBeam(node(ground + ahead * 500 + right * 350), 0xFFAA00);
    // Trails appear only behind something that moves, so the three nodes are shifted before each
    // step. The thrown ones follow an arc: i * 25 - i * i * 1.5 rises to 104 at i = 8 and is back
    // at 37.5 at i = 15.
    for (int i = 0; i < 16; ++i) {
        const Vector3 way = right * (i * 20.0 - 220);
        thrown->setPosition(ground + way + Vector3{0, 0, 60 + i * 25.0 - i * i * 1.5});
        other->setPosition(ground + way + Vector3{0, 0, 30 + i * 25.0 - i * i * 1.5});
        runner->setPosition(ground + way + ahead * 150);
        // The beam and the tracer are brief. They start three and two steps before the end, so
        // that they are still there when the picture is taken.
        if (i == 13) effects.addLaserEffect2(ground - right * 200 + Vector3{0, 0, 130}, ground + ahead * 300);
        if (i == 14)
            QMBattleTrajectoryEffect::instance().show(ground - right * 250 + Vector3{0, 0, 180}, ground + ahead * 400,
                                                      0, false, {}, {}, 150);
        stage.step();
    }
    shoot("beams", 8000);
}

void EffectPictures::characters() {
    const Ref<Node3D> someone = node(ground);
    const std::pair<const char*, Ref<ParticleEffect>> all[] = {
        {"heal-evil", make<HealingEffect>(1, someone, Vector3{0, 0, 87})},
        {"heal", make<HumanHealingEffect>(80, someone)},
        {"level-up", make<GetItemEffect>(80, someone)},
        {"becomes-evil", make<EvilTransformEffect>(someone)},
        {"shield", make<ShieldEffect>(someone)},
        {"head-shot", make<BloodSplashEffect>()},
        {"jet-bursts", make<SplashExplosionEffect>()},
        {"smoke", make<SmokebangEffect>(20)},
        {"box", make<BoxEffect>(4)},
    };
    for (const auto& [name, effect] : all) {
        // The splash of blood is placed at 150, the others just above the ground. This also gives
        // a place to the effects that were made without a node.
        effect->setPosition(ground + Vector3{0, 0, effect.as<BloodSplashEffect>() ? 150.0 : 5});
        stage.world().addParticleEffect(effect);
        stage.step(10);
        shoot(name, 200);
        // Each effect leaves before the next one enters, so a picture shows one at a time and an
        // effect that draws nothing cannot hide behind another.
        stage.world().removeParticleEffect(effect);
    }
    stage.world().addParticleEffect(make<BioGrenadeTraceEffect>(5, someone));
    // The node moves 10 per step, from -100 to 90, since a trail needs a way to lie along.
    for (int i = 0; i < 20; ++i) {
        someone->setPosition(ground + right * (i * 10.0 - 100) + Vector3{0, 0, 100});
        stage.step();
    }
    shoot("jet-trail", 200);
}

void EffectPictures::plates() {
    QMBattleNameplate supply;
    supply.spriteWidth = supply.spriteHeight = 64;
    supply.init();
    supply.setMaterial("hpSupply");
    supply.offset.z = 150;
    const Vector3 place = ground - right * 100;
    supply.setX(place.x), supply.setY(place.y), supply.setZ(place.z);

    QMBattleNameplateHealth health;
    // This plate takes its place from the node it is attached to, while the one above is placed by
    // its coordinates.
    health.attachObject = node(ground + right * 80);
    health.offset.z = 150;
    health.init();
    health.setMaterial("nameplateBg");
    health.setBloodMaterial("nameplateBlood");
    // With the origin and the alignment at the left, the bar keeps its left end and a width of 0.4
    // shortens it from the right.
    health.setOriginX(0);
    health.setAlign("left");
    health.setBloodWidth(0.4);
    // The plates are made here and not by the effects controller, so the scene has to update them
    // and dispose of them itself.
    for (int i = 0; i < 10; ++i) health.update(1);
    shoot("plates", 1000);
    supply.dispose();
    health.dispose();
    shoot("plates-gone", 0);
}

/// What lies on the ground, is sprayed on a wall or marks a killer.
void EffectPictures::things() {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    auto texture = [this](const Pixels& picture) { return stage.studio.texture(Bitmap(picture)); };
    // The textures are put in place before the message that leads to a paint, so that there is
    // something to draw it with.
    QMAssetsManager::instance().effectATFResourceAssets.push("painting010", texture(paintPicture("painting010")));
    Polygon2D::setTexture(stage.studio.plain(0)->id);
    auto paint = make<PaintingRe>();
    paint->id = 1, paint->lId = 6101;
    paint->x = -520, paint->y = 31, paint->z = 160;
    paint->xx = 408, paint->yy = 288;
    battle->paintController->receivePaint(paint);

    int32_t id = 0;
    for (int32_t weapon : {305, 1, 901}) {
        auto dropped = make<DiscardWeaponRe>();
        dropped->bID = 77, dropped->id = ++id, dropped->wId = weapon;
        // The id goes up with each weapon and also spreads them out: 1, 2 and 3 give -140, -80 and
        // -20 along the picture.
        const Vector3 place = ground + right * (id * 60.0 - 200) + ahead * 20;
        dropped->x = place.x, dropped->y = place.y, dropped->z = 2;
        battle->weaponController->handleDiscardWpBro(dropped);
    }

    QMBattleKillerBoard::setKillerTexture(texture(effectPicture("nameplateBg"))->id);
    SampleBattle::player(2)->character()->model->setPosition(ground);
    effects.killerBoard()->show("peer2");
    stage.step();
    updateAttachPoints(*stage.world().scene);
    shoot("things", 2000);
}

} // namespace

TEST(EffectPictures, EachEffectShowsOnTheMap) {
    EffectPictures pictures;
    // One object runs through the list, and begin() parts the scenes. A failed expectation does
    // not stop the later ones, so one run leaves the pictures of them all.
    for (auto kind : {&EffectPictures::surfaces, &EffectPictures::explosions, &EffectPictures::bomb,
                      &EffectPictures::beamsAndTrails, &EffectPictures::characters, &EffectPictures::plates,
                      &EffectPictures::things}) {
        pictures.begin();
        (pictures.*kind)();
    }
}
