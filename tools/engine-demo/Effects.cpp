/*
 * Builds a scene of two walls, a floor and a set of effects, then animates it by counted steps.
 * What stands still is hung under root in the constructor, while step() moves one node along an
 * arc, lets its ribbon follow and sets off two blasts. A blast is handed to the ParticleSystem
 * singleton, which is itself a child of root. effectScene() hands the scene out as a plain Scene,
 * and showEffects() lets a RenderSide run 45 steps, past both blasts, before it saves the picture.
 */
#include "platform/gpu/Bitmap.h"
#include "platform/scene/effects/Particles.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/effects/Strips.h"
#include "tools/engine-demo/Demo.h"
#include "tools/engine-demo/RenderSide.h"
#include "tools/engine-demo/Scene.h"
#include "tools/engine-demo/Stock.h"

#include <numbers>

namespace demo {

/// A blast of smoke, fire and fragments that fall back.
class Blast : public ParticleEffect {
public:
    Blast() {
        using Factor = Material::Factor;
        // The three kinds share one picture and differ in first cell, count and speed: smoke takes
        // 8 cells from 0, fire 8 from 56, and a fragment stays on cell 43.
        auto cells = [](int first, int count, double speed) {
            return make<ParticleAtlas>(picture("particleEffect"), picture("particleEffectOp"), 32, 32, first, count,
                                       speed, true);
        };
        // The destination factor decides the look: oneMinusSourceAlpha lets smoke cover what is
        // behind it, while one adds the light of fire and fragments to it.
        auto kind = [](double size, const Ref<ParticleAtlas>& atlas, Factor destination,
                       std::vector<ParticlePrototype::Key> keys) {
            return make<ParticlePrototype>(size, size, atlas, true, Factor::sourceAlpha, destination, std::move(keys));
        };
        smoke_ = kind(
            300, cells(0, 8, 8), Factor::oneMinusSourceAlpha,
            {{0, 0, 0.4, 0.4, 0.3, 0.3, 0.3, 0.2}, {0.4, 0, 1, 1, 0.3, 0.3, 0.3, 0.6}, {1.6, 0, 1.8, 1.8, 0, 0, 0, 0}});
        fire_ = kind(260, cells(56, 8, 16), Factor::one,
                     {{0, 0, 0.6, 0.6, 1, 1, 1, 0.2}, {0.15, 0, 1, 1, 1, 1, 1, 0.8}, {0.9, 0, 1.1, 1.1, 1, 1, 1, 0}});
        fragment_ = kind(24, cells(43, 1, 1), Factor::one, {{0, 0, 1, 1, 1, 1, 1, 1}, {1, 0, 1, 1, 1, 1, 1, 0.4}});
        // Nothing is kept from call to call: each place is worked out from age and random() alone.
        addKey(0, [this](double, double age) {
            for (int i = 0; i < 4; ++i) {
                // At age 0 all start at {0, 0, 60}. The spread in x and y grows in proportion to
                // age, and z stays at 60.
                Vector3 side{(random() - 0.5) * 120 * age, (random() - 0.5) * 120 * age, 60};
                smoke_->create(*this, age, side, 0, 1, 1, 1, random() * 8);
                fire_->create(*this, age, side, 0, 1, 1, 1, random() * 8);
            }
            for (int i = 0; i < 24; ++i) {
                Vector3 way{(random() - 0.5) * 500, (random() - 0.5) * 500, 250 + random() * 200};
                // The term in the square of age bends the path down. With way.z at 250, z is 110
                // at age 0.5 and 10 at age 1.
                fragment_->create(*this, age, way * age + Vector3{0, 0, 60 - 300 * age * age}, 0, 1, 1);
            }
        });
        // Equal to the first number of the smoke's last key, the latest of the three kinds, so
        // change them together.
        life = 1.6;
    }

private:
    Ref<ParticlePrototype> smoke_, fire_, fragment_;
};

class Effects : public Scene {
public:
    Effects() {
        camera->x = 150, camera->y = -700, camera->z = 190;
        camera->lookAt(0, 0, 110);
        wall({0, 50, 120}, 600, 240);
        // Stands 8690 beyond the camera in y and carries the large decal, where a gap of one unit
        // is very small against the distance.
        wall({-2600, 7990, 900}, 4000, 1800);
        Ref<Plane> floor = make<Plane>(20000, 20000);
        floor->setMaterial(Material::textured(picture("map/ground")));
        root->addChild(floor);

        decal("dankeng", 15, {-40, 50, 190}, {0, -1, 0});
        decal("dankeng", 15, {-10, 50, 175}, {0, -1, 0});
        decal("blood1", 80, {60, -250, 0}, {0, 0, 1})->multiply = {0.19, 0.04, 0.04, 1};
        decal("blood2", 1200, {-2600, 7990, 1000}, {0, -1, 0}); // as near to its wall as the others
        paint();

        Ref<BeamSprite> laser = make<BeamSprite>(38, 420, 0.75, 160, effectMaterial("laser"));
        laser->x = -330, laser->y = -100, laser->z = 40;
        laser->axis = Vector3{1, 0.1, 0.15}.normalised();
        root->addChild(laser);
        // Both plates lie at y 300, behind the near wall at y 50, so they show only because they
        // are drawn on top.
        for (double x : {-200.0, 180.0}) plate(x);

        ribbon_->material = effectMaterial("grenadeRibbon");
        ribbon_->attach(thrown_);
        // The ribbon and the particle system are converted by hand because a braced list needs one
        // element type.
        for (const Ref<Node3D>& node : {thrown_, Ref<Node3D>(ribbon_), Ref<Node3D>(&ParticleSystem::instance())})
            root->addChild(node);
    }

    // Steps are the only measure of time here. At step 30 the node is at its highest, x 20 and z
    // 260; at step 45 it is at x 180 and z 210.
    void step() override {
        double part = ++steps_ / 60.0;
        thrown_->x = -300 + 640 * part, thrown_->y = -60, thrown_->z = 60 + 800 * part * (1 - part);
        // Comes after the move, so that the ribbon follows to this step's place and not to the
        // last one.
        ribbon_->update();
        if (steps_ == 20) explode({-230, -50, 0});
        if (steps_ == 34) explode({90, -60, 0});
    }

private:
    /// Its front, which faces -y.
    void wall(const Vector3& middle, double width, double height) {
        Ref<Plane> plane = make<Plane>(width, height);
        plane->setMaterial(Material::textured(picture("map/ground")));
        plane->setPosition(middle);
        // A plane without a turn faces +z, as the floor does; a quarter turn about x brings that
        // side to -y.
        plane->rotationX = std::numbers::pi / 2;
        root->addChild(plane);
    }
    // Gives the material back so that the caller can still tint it.
    Ref<Material> decal(const std::string& texture, double size, const Vector3& point, const Vector3& normal) {
        Ref<Plane> plane = make<Plane>(size, size);
        Ref<Material> material = effectMaterial(texture);
        plane->setMaterial(material);
        // One unit off the surface along the normal, since two faces in the same plane would fight
        // over depth.
        plane->setPosition(point + normal);
        // The normal has to have length 1 for the gap above, but not for these angles. {0, 0, 1}
        // gives no turn at all; {0, -1, 0} gives a quarter turn back about x, which faces +y, and
        // then half a turn about z, which faces -y.
        plane->rotationX = std::atan2(normal.z, std::hypot(normal.x, normal.y)) - std::numbers::pi / 2;
        plane->rotationZ = -std::atan2(normal.x, normal.y);
        root->addChild(plane);
        return material;
    }
    /// Half of it beyond the wall's right edge at x 300.
    void paint() {
        // The mask covers the front of the near wall exactly, and all its corners share one
        // texture coordinate. The paint lies one unit before it at y 49 and spans x 220 to 340, so
        // 40 of its 120 units are past the edge at 300.
        const double area[] = {-300, 50, 0, 300, 50, 0, 300, 50, 240, -300, 50, 240}, nowhere[8] = {};
        const double picture[] = {220, 49, 190, 220, 49, 70, 340, 49, 70, 340, 49, 190};
        const double corners[] = {0, 0, 0, 1, 1, 1, 1, 0};
        root->addChild(make<StaticSprite>(picture, corners, std::vector<uint32_t>{0, 1, 2, 0, 2, 3},
                                          effectMaterial("paint"), StaticSprite::PAINT));
        root->addChild(make<StaticSprite>(area, nowhere, std::vector<uint32_t>{0, 1, 2, 0, 2, 3},
                                          effectMaterial("clear"), StaticSprite::MASK));
    }
    /// Stands on its point, as large wherever it is, and is seen through walls.
    void plate(double x) {
        Ref<Sprite3D> sprite = make<Sprite3D>(128, 32, effectMaterial("nameplateBlood"));
        sprite->x = x, sprite->y = 300, sprite->z = 190;
        sprite->originY = 1, sprite->perspectiveScale = false, sprite->alwaysOnTop = true;
        root->addChild(sprite);
    }
    // Each call makes a Blast of its own, so the second can start while the first still burns.
    void explode(const Vector3& place) {
        Ref<Blast> blast = make<Blast>();
        blast->setPosition(place);
        ParticleSystem::instance().add(blast);
    }

    // Raised before it is used, so the first step counts as 1.
    int steps_ = 0;
    Ref<Node3D> thrown_ = make<Node3D>();
    Ref<Ribbon> ribbon_ = make<Ribbon>(32, 48);
};

Ref<Scene> effectScene() { return make<Effects>(); }

// The name has to be the one that the logic side compares with; another name would bring up the
// yard.
void showEffects(const std::string& folder) {
    RenderSide side("effects");
    side.run(45);
    side.shot(folder + "2-effects.png");
}

} // namespace demo
