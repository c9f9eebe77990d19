/*
 * Fills the configuration singletons and the asset manager with sample content, so that battle
 * logic can run without a render side. The constructor parses the tables; the `add` methods then
 * look up names there, build models and textures for them and hand the result to the asset
 * manager. Model bytes pass through a cache that lasts as long as the program, while a texture is
 * reduced to a number. Since the configurations are singletons, what one instance fills in is seen
 * by the whole worker.
 */
#pragma once
#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/QMThreadProxy.h"
#include "config/AbilityConfig.h"
#include "config/AnimConfig.h"
#include "config/BoxConfig.h"
#include "config/ChallengeConfig.h"
#include "config/LanManager.h"
#include "config/MapWayPointConfig.h"
#include "config/MonsterConfig.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/data/Xml.h"
#include "tools/content/makers.h"
#include "tools/content/Tables.h"
#include "tools/models/EffectPictures.h"
#include "tools/models/Models.h"
#include "tools/models/Particles.h"
#include "tools/models/Scenery.h"

namespace qm {

/// The sample content in a logic worker of the test's own, as the render side's commands would have filled it: all
/// tables, and what is asked for of bodies, weapons, movements and scenery. Every texture is number 1, unless `draw`
/// says what number a picture has.
class SampleContent {
public:
    // Shared by all instances and read at the moment a texture is added, so it must be set before
    // the `add` calls. If it returns 7 for a picture, that texture is known as 7. It stays in
    // force until it is replaced or emptied.
    inline static std::function<int32_t(const Pixels&)> draw;

    SampleContent() {
        // The thread belongs to a singleton, so a second sample in the same program finds it
        // already started.
        if (!QMThreadProxy::instance().logicThread()) QMThreadProxy::instance().startLogicThread();
        fillTables();
        for (pugi::xml_node row : tables_.root("props/props").children()) { // as the packer has it
            // The shape is the first word: "rifle long" gives "rifle". Without a space, `find`
            // returns `npos` and the whole text is taken.
            const std::string drawing = row.attribute("draw").value(), shape = drawing.substr(0, drawing.find(' '));
            // Both names are registered because `addWeapon` asks for a model by `mc` and falls
            // back to `name` when that is empty.
            for (const char* name : {"name", "mc"})
                if (const std::string model = row.attribute(name).value(); !model.empty()) models_.liken(model, shape);
        }
    }

    /// All that fights need: characters, weapons, dolls, movements, effects.
    void addFighters(const std::vector<int32_t>& characters = {2501},
                     const std::vector<int32_t>& weapons = {1, 305, 801, 901}) {
        // Ids must be present in the property tables, as the lookups behind these calls are
        // dereferenced without a test.
        for (int32_t id : characters) addCharacter(id);
        for (int32_t id : weapons) addWeapon(id);
        addDolls();
        addAnimations();
        addEffects();
    }

    void addCharacter(int32_t id) {
        const std::string name = PropConfig::instance().characters.getValue(toText(id))->name;
        CharacterModelData data;
        data.chaID = id;
        // Builds the picture's name from side and character: for a character "x", the side "t_fp"
        // asks "x_material" for "t_fp_x".
        auto look = [&](const std::string& side) {
            return texture([&] { return models_.texture(name + "_material", side + "_" + name); });
        };
        data.tFpTextureID = look("t_fp"), data.tTpTextureID = look("t_tp");
        data.ctFpTextureID = look("ct_fp"), data.ctTpTextureID = look("ct_tp");
        // A body has two first-person parts and an upper and a lower third-person part, for each
        // of the two sides. If one has no sample, `bytesOf` throws and the character is not
        // registered.
        data.tFp1Model = model(name, "t_fp1"), data.tFp2Model = model(name, "t_fp2");
        data.tTpUpModel = model(name, "t_tp_up"), data.tTpLowModel = model(name, "t_tp_low");
        data.ctFp1Model = model(name, "ct_fp1"), data.ctFp2Model = model(name, "ct_fp2");
        data.ctTpUpModel = model(name, "ct_tp_up"), data.ctTpLowModel = model(name, "ct_tp_low");
        assets().initCharacter(data);
    }
    void addWeapon(int32_t id) {
        const Ref<WeaponVO> weapon = PropConfig::instance().getWeapon(id);
        WeaponModelData data;
        data.weaponID = id;
        // Weapons may share a model through `mc`. With `mc` "m", the members asked for are "m_fp"
        // and "m_tp", whatever the weapon's name is.
        const std::string shape = weapon->mc.empty() ? weapon->name : weapon->mc;
        data.textureID = texture([&] { return models_.texture(shape + "_material", shape); });
        data.fpModel = model(shape, shape + "_fp");
        data.tpModel = model(shape, shape + "_tp");
        assets().initWeapon(data);
    }
    void addInfected(int32_t id) {
        const std::string name = PropConfig::instance().evils.getValue(toText(id))->name;
        EvilModelData data;
        data.evilID = id;
        // Given the constant directly, so `draw` is not asked here.
        data.fpTextureID = data.tpTextureID = TEXTURE;
        data.fp1Model = model(name, "fp1"), data.fp2Model = model(name, "fp2");
        data.tpUpModel = model(name, "tp_up"), data.tpLowModel = model(name, "tp_low");
        assets().initEvil(data);
        // Loads the whole table of movements, not just those of `id`, so a second infected
        // registers them all again.
        for (pugi::xml_node set : tables_.root("anim/animEvilConfig").children()) {
            EvilAnimationData moves;
            moves.name = set.attribute("value").value();
            moves.animation = model("animationEvil", moves.name);
            assets().initEvilAnimation(moves);
        }
    }
    void addAdornment(int32_t id) {
        const std::string name = PropConfig::instance().equipments.getValue(toText(id))->name;
        AdornmentModelData data;
        data.adornmentID = id;
        data.textureID = TEXTURE;
        data.nanModel = model(name, name + "_nan"), data.nvModel = model(name, name + "_nv");
        assets().initAdornment(data);
    }
    void addDolls() {
        DollModelData data;
        data.nanTpUpModel = model("doll", "nan_tp_up"), data.nanTpLowModel = model("doll", "nan_tp_low");
        data.nvTpUpModel = model("doll", "nv_tp_up"), data.nvTpLowModel = model("doll", "nv_tp_low");
        assets().initDoll(data);
    }
    void addAnimations() {
        for (pugi::xml_node set : tables_.root("anim/animConfig").children()) {
            const std::string package = set.attribute("reel").value(), name = set.attribute("value").value();
            AnimationData data;
            data.name = name;
            // A set named like its package is stored with a prefix: "rifle" in the package "rifle"
            // becomes "weapon_rifle", while "run" in the same package stays "run".
            data.animation = model(package, name == package ? "weapon_" + name : name);
            assets().initAnimation(data);
        }
    }
    void addMonsters() {
        // Takes all rows of the table, so there is no id to pass. The table's `model` attribute
        // serves both as the registered name and as the member looked up in "NPC".
        for (pugi::xml_node row : tables_.root("Survive/monster").child("monsters").children()) {
            MonsterModelData data;
            data.name = row.attribute("model").value();
            data.model = model("NPC", data.name);
            data.textureID = TEXTURE;
            assets().initMonster(data);
        }
        for (pugi::xml_node set : tables_.root("anim/animNPCConfig").children()) {
            MonsterAnimationData data;
            data.name = set.attribute("value").value();
            data.animation = model("animationNPC", data.name);
            assets().initMonsterAnimation(data);
        }
    }
    void addEffects() {
        EffectModelData models;
        for (const char* name : {"gunlight", "yiliaobao", "liudan", "gold", "boost", "shoot", "slow", "ammo", "hp",
                                 "supplybox", "arrow"}) {
            const std::string bytes = scenery_.effect(name);
            // An effect without a sample is left out, unlike the models from `bytesOf`, where a
            // missing sample throws. Skipping before both pushes keeps names and models at equal
            // indexes.
            if (bytes.empty()) continue;
            models.names.push(name);
            models.models.push(make<ByteArray>(std::string_view(bytes)));
        }
        assets().initEffectModels(models);
        EffectATFData textures;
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
                                 "weaponSupply",
                                 "levelSupply",
                                 "evil_mother",
                                 "nameplateBg",
                                 "nameplateBlood",
                                 "buqiangtexiao1",
                                 "buqiangtexiao2",
                                 "buqiangtexiao3",
                                 "buqiangtexiao1_fp",
                                 "jiguang",
                                 "supplybox",
                                 "arrow",
                                 "particleEffect",
                                 "particleEffectOp"}) {
            // Name and number are pushed as a pair, since the two lists are matched by index.
            textures.effectNames.push(name);
            textures.effectATFIDs.push(texture([&] { return effect(name); }));
        }
        assets().initEffectTextures(textures);
    }
    Ref<MapConfig> addMap(const std::string& name) {
        MapInitData data;
        data.name = name;
        for (const std::string& part : scenery_.parts(name)) {
            // Parts and their bytes go into parallel lists, and so do materials and their numbers
            // below; an entry added to one needs its partner in the other.
            data.modelNames.push(part);
            data.models.push(bytesOf(name + " " + part, [&] { return scenery_.part(name, part); }));
        }
        for (const std::string& material : scenery_.textures(name)) {
            data.materialNames.push(material);
            data.materialIDs.push(texture([&] { return scenery_.texture(name, material); }));
        }
        assets().initMap(data);
        // `name` must be a map of the room configuration as well as one that the scenery knows,
        // because the result is dereferenced on the next line.
        const Ref<MapConfig> map = RoomConfig::instance().maps.getValue(name);
        if (map->skyboxConfig) addSky(*map->skyboxConfig);
        return map;
    }

private:
    static constexpr int32_t TEXTURE = 1;
    // Takes a function rather than a picture, so that without `draw` nothing is painted at all and
    // the number is simply 1.
    static int32_t texture(const auto& picture) { return draw ? draw(picture()) : TEXTURE; }
    static Pixels effect(const std::string& name) {
        // Both particle names share the prefix; the comparison passes false for "particleEffect"
        // and true for "particleEffectOp".
        if (name.starts_with("particleEffect")) return particlePicture(name != "particleEffect");
        return effectPicture(name);
    }
    static QMAssetsManager& assets() { return QMAssetsManager::instance(); }

    /// Made once for all tests of a program.
    template <class Maker>
    static Ref<ByteArray> bytesOf(const std::string& name, const Maker& maker) {
        // A static inside a template exists once per `Maker` type, and each lambda has its own
        // type. Map parts and models therefore have separate caches and their names cannot clash.
        // Within one cache the name alone decides, so it must identify the content fully.
        static std::map<std::string, std::string> made;
        std::string& bytes = made[name];
        // Empty means not made yet. After a failure the empty entry stays behind, and the next
        // call for that name tries the maker again.
        if (bytes.empty()) bytes = maker();
        if (bytes.empty()) throw Error("no sample of " + name);
        // Callers get an array object of their own, so moving the read position in one does not
        // disturb another.
        return make<ByteArray>(std::string_view(bytes));
    }
    Ref<ByteArray> model(const std::string& holder, const std::string& member) const {
        return bytesOf(holder + " " + member, [&] { return models_.model(holder, member); });
    }
    void addSky(const SkyboxConfig& sky) {
        SkyboxInitData data;
        data.name = sky.key;
        // The sides keep the order of the configuration, with names and numbers at equal indexes.
        for (const std::string& side : sky.skyboxes) {
            data.materialNames.push(side);
            data.materialIDs.push(texture([&] { return scenery_.sky(sky.key, side); }));
        }
        assets().initSkybox(data);
    }

    // Parses the table in the form that `makeTable` produces, whereas `tables_.root`, used in the
    // `add` methods, gives the rows of the source tables.
    Xml table(const std::string& path) const { return Xml::parse(makeTable("content", tables_, path)); }
    void fillTables() {
        for (const auto& [key, text] : tables_.texts) texts_.set(key, text);
        LanManager::instance().setText(texts_);
        PropConfig::fill(table("props/props"));
        AbilityConfig::instance().init(table("ability/abilities"));
        AnimConfig::fill(table("anim/animConfig"));
        AnimConfig::fillEvil(table("anim/animEvilConfig"));
        AnimConfig::fillShow(table("anim/animShowConfig"));
        MonsterConfig::fill(table("Survive/monster"));
        MonsterConfig::fillAnimations(table("anim/animNPCConfig"));
        RoomConfig::fill(table("roomConfig"));
        ChallengeConfig::fill(table("challenge/challenge"));
        BoxConfig::instance().init(table("box/box"));
        // Way points are filled for "gongdi" alone; `addMap` with another name does not bring its
        // own.
        MapWayPointConfig::fill(table("mapxml/gongdi"));
    }

    // These members are built before the constructor's body, so the tables are loaded by the time
    // `fillTables` reads them.
    Tables tables_{"content/tables"};
    Models models_{"content/models"};
    Scenery scenery_{"content/models"};
    Value texts_ = Value::record();
};

} // namespace qm
