#pragma once
#include "battle/logic/QMBattle.h"
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/controller/QMBattleWeaponController.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/protocol/QMThreadProxy.h"
#include "platform/loop/Clock.h"
#include "platform/scene/Lights.h"
#include "platform/scene/effects/Particles.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tests/platform/render/Studio.h"
#include "tools/models/EffectPictures.h"
#include "tools/models/Particles.h"
#include "tools/models/Scenery.h"

namespace qm {

/// A battle of its own that shows its effects: the sample map, a camera, and a clock that only `step` moves.
struct BattleStage {
    BattleStage() {
        if (!QMThreadProxy::instance().logicThread()) QMThreadProxy::instance().startLogicThread();
        QMBattle& battle = *QMBattle::creatNewInstance();
        battle.world = make<QMWorld>();
        battle.world->setCamera(studio.camera);
        battle.cameraController = make<QMBattleCameraController>();
        battle.modeController = make<QMBattleModeController>();
        battle.playerController = make<QMBattlePlayerController>();
        battle.soundController = make<QMBattleSoundController>();
        battle.weaponController = make<QMBattleWeaponController>();
        battle.effectController = Ref(&QMBattleEffectController::instance());
        addEffectAssets();
        battle.effectController->init();
    }
    ~BattleStage() { QMBattle::s()._instance = {}; }

    /// Logic steps of 50 ms.
    void step(int count = 1) {
        for (int i = 0; i < count; ++i) {
            clock.advance(50);
            effects.update(1);
        }
    }
    void look(const Vector3& from, const Vector3& at) {
        studio.camera->setPosition(from);
        studio.camera->lookAt(at.x, at.y, at.z);
    }
    /// A floor at z 0, and a wall across y 0 that faces -y.
    void addRoom() {
        addSide("ground", facesOf(std::array{Face{{}, {1500, 0, 0}, {0, -1500, 0}}}), 0);
        addSide("wall", quadOf(3000, 1200), 300);
    }
    void addSampleMap() {
        const std::string name = "gangkoumatou";
        auto whole = make<Node3D>(name);
        const std::vector<std::string> textures = scenery.textures(name);
        auto has = [&](const std::string& one) { return std::ranges::find(textures, one) != textures.end(); };
        for (const std::string& part : scenery.parts(name)) {
            Ref<TextureRef> picture = studio.texture(Bitmap(scenery.texture(name, part))), light;
            if (has(part + "_l")) light = studio.texture(Bitmap(scenery.texture(name, part + "_l")));
            int kind = part.ends_with("_t") ? Material::TRANSPARENT_MAP : Material::MAP;
            Ref<Material> material =
                light ? Material::lightMapped(picture, light, kind) : Material::textured(picture, {}, 1, kind);
            if (kind == Material::TRANSPARENT_MAP) material->opaquePass = false, material->alphaThreshold = 1.1;
            for (const Ref<Node3D>& object : parse(scenery.part(name, part))) {
                object.as<Mesh>()->setMaterial(material);
                whole->addChild(object);
            }
        }
        world().addMap(whole, 10000, 4000);
    }

    static std::vector<Ref<Node3D>> parse(const std::string& bytes) {
        ModelParser parser;
        parser.parse(make<ByteArray>(std::string_view(bytes)));
        for (const Ref<Node3D>& object : parser.objects())
            if (auto mesh = object.as<Mesh>()) mesh->geometry->requestUpload();
        return parser.objects();
    }
    static QMWorld& world() { return *QMBattle::getInstance()->world; }
    size_t inWorld() const { return world().scene->find("objects")->children().size(); } // effects but particles

    StepClock clock;
    Studio studio{960, 540};
    Scenery scenery{"content/models"};
    QMBattleEffectController& effects = QMBattleEffectController::instance();

private:
    void addSide(const std::string& name, const Ref<Geometry>& geometry, double z) {
        auto mesh = make<Mesh>(geometry, name);
        mesh->setMaterial(Material::textured(studio.texture(chequered(16, 0xFF9A958C, 0xFFA8A399))));
        mesh->z = z;
        world().map->addChild(mesh);
    }
    void addEffectAssets() {
        QMAssetsManager& assets = QMAssetsManager::instance();
        for (const char* name : {"dankeng",
                                 "daokeng",
                                 "blood1",
                                 "blood2",
                                 "blood3",
                                 "blood4",
                                 "charred",
                                 "xmasCharred",
                                 "c4halo",
                                 "c4a",
                                 "c4b",
                                 "c4Explosition",
                                 "gunlight",
                                 "grenadeRainbowRibbon",
                                 "laser",
                                 "beam",
                                 "evilOnAbilityAtlas",
                                 "hpSupply",
                                 "evil_mother",
                                 "nameplateBg",
                                 "nameplateBlood",
                                 "buqiangtexiao1",
                                 "buqiangtexiao2",
                                 "buqiangtexiao3",
                                 "buqiangtexiao1_fp",
                                 "jiguang"})
            assets.effectATFResourceAssets.push(name, studio.texture(Bitmap(effectPicture(name))));
        assets.effectATFResourceAssets.push("particleEffect", studio.texture(Bitmap(particlePicture(false))));
        assets.effectATFResourceAssets.push("particleEffectOp", studio.texture(Bitmap(particlePicture(true))));
        auto tracer = make<QMAsset>("gunlight");
        tracer->parserModel("gunlight", make<ByteArray>(std::string_view(scenery.effect("gunlight"))));
        assets.effectModelAssets.push("gunlight", tracer);
    }
};

} // namespace qm
