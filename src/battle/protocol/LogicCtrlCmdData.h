#pragma once
#include "platform/data/Record.h"

#include <cmath>

namespace qm {

// What the commands to the logic worker carry.

// --- Tables: the documents and row files as they were loaded -----------------------------------------------------
struct ServerConfigData : Record {
    std::string res_url;
    RECORD(ServerConfigData, (Record), (res_url))
};
struct VersionConfigData : Record {
    Xml versionConfig;
    RECORD(VersionConfigData, (Record), (versionConfig))
};
/// The goods; with other codes the abilities or the pickup boxes.
struct PropConfigData : Record {
    Xml propConfig;
    RECORD(PropConfigData, (Record), (propConfig))
};
struct AnimConfigData : Record {
    Xml animConfig, evilAnimConfig, showAnimConfig;
    RECORD(AnimConfigData, (Record), (animConfig, evilAnimConfig, showAnimConfig))
};
struct MonsterConfigData : Record {
    Xml monsterConfig, monsterAnimConfig;
    RECORD(MonsterConfigData, (Record), (monsterConfig, monsterAnimConfig))
};
struct RoomConfigData : Record {
    Xml roomConfig;
    RECORD(RoomConfigData, (Record), (roomConfig))
};
struct ChallengeConfigData : Record {
    Xml challengeConfig;
    RECORD(ChallengeConfigData, (Record), (challengeConfig))
};
struct PaintConfigData : Record {
    Ref<ByteArray> paintBA;
    RECORD(PaintConfigData, (Record), (paintBA))
};
struct VipConfigData : Record {
    Xml vipConfig;
    RECORD(VipConfigData, (Record), (vipConfig))
};
struct MapWayPointConfigData : Record {
    Xml mapWayPointConfig;
    RECORD(MapWayPointConfigData, (Record), (mapWayPointConfig))
};
struct BoxWeaponConfigData : Record {
    Ref<ByteArray> wpBA;
    RECORD(BoxWeaponConfigData, (Record), (wpBA))
};
/// Texts by key.
struct LanguageData : Record {
    Value language;
    RECORD(LanguageData, (Record), (language))
};
struct GameBoxConfigData : Record {
    Value settings;
    RECORD(GameBoxConfigData, (Record), (settings))
};

// --- Models: the engine's files as they are, and ids of textures that the render side keeps ----------------------
/// Both sides' looks.
struct CharacterModelData : Record {
    int32_t chaID = 0;
    Ref<ByteArray> tFp1Model, tFp2Model, tTpUpModel, tTpLowModel;
    int32_t tFpTextureID = 0, tTpTextureID = 0;
    Ref<ByteArray> ctFp1Model, ctFp2Model, ctTpUpModel, ctTpLowModel;
    int32_t ctFpTextureID = 0, ctTpTextureID = 0;
    RECORD(CharacterModelData, (Record),
           (chaID, tFp1Model, tFp2Model, tTpUpModel, tTpLowModel, tFpTextureID, tTpTextureID, ctFp1Model, ctFp2Model,
            ctTpUpModel, ctTpLowModel, ctFpTextureID, ctTpTextureID))
};
struct AnimationData : Record {
    std::string name;
    Ref<ByteArray> animation;
    RECORD(AnimationData, (Record), (name, animation))
};
/// Without models when another weapon brought them.
struct WeaponModelData : Record {
    int32_t weaponID = 0;
    Ref<ByteArray> fpModel, tpModel;
    int32_t textureID = 0;
    RECORD(WeaponModelData, (Record), (weaponID, fpModel, tpModel, textureID))
};
struct AdornmentModelData : Record {
    int32_t adornmentID = 0;
    Ref<ByteArray> nanModel, nvModel;
    int32_t textureID = 0;
    RECORD(AdornmentModelData, (Record), (adornmentID, nanModel, nvModel, textureID))
};
struct MonsterModelData : Record {
    std::string name;
    Ref<ByteArray> model;
    int32_t textureID = 0;
    RECORD(MonsterModelData, (Record), (name, model, textureID))
};
struct MonsterAnimationData : Record {
    std::string name;
    Ref<ByteArray> animation;
    RECORD(MonsterAnimationData, (Record), (name, animation))
};
struct EvilModelData : Record {
    int32_t evilID = 0;
    Ref<ByteArray> fp1Model, fp2Model, tpUpModel, tpLowModel;
    int32_t fpTextureID = 0, tpTextureID = 0;
    RECORD(EvilModelData, (Record), (evilID, fp1Model, fp2Model, tpUpModel, tpLowModel, fpTextureID, tpTextureID))
};
struct EvilAnimationData : Record {
    std::string name;
    Ref<ByteArray> animation;
    RECORD(EvilAnimationData, (Record), (name, animation))
};
struct EffectModelData : Record {
    List<std::string> names = List<std::string>::of();
    List<Ref<ByteArray>> models = List<Ref<ByteArray>>::of();
    RECORD(EffectModelData, (Record), (names, models))
};
struct EffectATFData : Record {
    List<std::string> effectNames = List<std::string>::of();
    List<int32_t> effectATFIDs = List<int32_t>::of();
    RECORD(EffectATFData, (Record), (effectNames, effectATFIDs))
};
/// Male and female.
struct DollModelData : Record {
    Ref<ByteArray> nanTpUpModel, nanTpLowModel, nvTpUpModel, nvTpLowModel;
    RECORD(DollModelData, (Record), (nanTpUpModel, nanTpLowModel, nvTpUpModel, nvTpLowModel))
};
struct BoxWeaponModelData : Record {
    int32_t weaponID = 0;
    Ref<ByteArray> fpModel;
    int32_t textureID = 0;
    RECORD(BoxWeaponModelData, (Record), (weaponID, fpModel, textureID))
};
struct MapInitData : Record {
    std::string name;
    List<std::string> modelNames = List<std::string>::of();
    List<Ref<ByteArray>> models = List<Ref<ByteArray>>::of();
    List<std::string> materialNames = List<std::string>::of();
    List<int32_t> materialIDs = List<int32_t>::of();
    RECORD(MapInitData, (Record), (name, modelNames, models, materialNames, materialIDs))
};
struct SkyboxInitData : Record {
    std::string name;
    List<std::string> materialNames = List<std::string>::of();
    List<int32_t> materialIDs = List<int32_t>::of();
    RECORD(SkyboxInitData, (Record), (name, materialNames, materialIDs))
};
/// The answer to BitmapTextureUploadData.
struct BitmapTextureUploadDataRe : Record {
    int32_t type = 0, bid = 0, textureID = 0;
    RECORD(BitmapTextureUploadDataRe, (Record), (type, bid, textureID))
};

// --- The client --------------------------------------------------------------------------------------------------
/// The local player's battle id and peer address.
struct HostIDData : Record {
    int32_t bID = 0;
    std::string p2pID;
    RECORD(HostIDData, (Record), (bID, p2pID))
};
struct RenderModeData : Record {
    int32_t renderMode = 0, isConstrained = 0;
    RECORD(RenderModeData, (Record), (renderMode, isConstrained))
};
/// Of the last accepted answer; ms.
struct ServerTimeData : Record {
    int32_t lrtlTime = 0;
    double serverTime = NAN;
    int32_t rttToServer = 0;
    RECORD(ServerTimeData, (Record), (lrtlTime, serverTime, rttToServer))
};
struct PlatformData : Record {
    int32_t platform = 0;
    std::string innerSID;
    RECORD(PlatformData, (Record), (platform, innerSID))
};
/// All settings, or the two volumes after a single change; little-endian.
struct ToolConfigData : Record {
    Ref<ByteArray> toolData;
    RECORD(ToolConfigData, (Record), (toolData))
};
/// The view takes input.
struct FullScreenData : Record {
    bool fullScreen = false;
    RECORD(FullScreenData, (Record), (fullScreen))
};
struct ResizeData : Record {
    int32_t viewLevel = 0;
    double width = NAN, height = NAN;
    RECORD(ResizeData, (Record), (viewLevel, width, height))
};
/// Ids of sounds that have ended.
struct SoundStopData : Record {
    List<int32_t> sounds = List<int32_t>::of();
    RECORD(SoundStopData, (Record), (sounds))
};

// --- The battle --------------------------------------------------------------------------------------------------
/// The bytes of a `BattleInit`.
struct BattleInitData : Record {
    // How it begins. A ladder player may change sides at the next rebirth; robots are of three grades.
    static constexpr int32_t INIT_LADDER_CHANGESIDE = 1, INIT_LADDER = 2, INIT_BATTLE = 3, INIT_CHALLENGE = 4,
                             INIT_ROBOT1 = 5, INIT_ROBOT2 = 6, INIT_ROBOT3 = 7, INIT_TRAIN = 8;
    Ref<ByteArray> initData;
    RECORD(BattleInitData, (Record), (initData))
};
struct AddPlayerData : Record {
    Ref<ByteArray> player;
    RECORD(AddPlayerData, (Record), (player))
};
struct RemovePlayerData : Record {
    int32_t bID = 0;
    RECORD(RemovePlayerData, (Record), (bID))
};
struct ChgWpPackData : Record {
    int32_t packIndex = 0;
    RECORD(ChgWpPackData, (Record), (packIndex))
};
struct CanChgWpPackData : Record {
    int32_t packIndex = 0;
    RECORD(CanChgWpPackData, (Record), (packIndex))
};
struct PullBackData : Record {
    double x = NAN, y = NAN, z = NAN;
    RECORD(PullBackData, (Record), (x, y, z))
};
/// Adds `num` players to try something out, or copies of the map if `debugType` is 1.
struct AddDebugPlayerData : Record {
    int32_t num = 0, debugType = 0;
    RECORD(AddDebugPlayerData, (Record), (num, debugType))
};
/// Has no alias: arrives as a plain record, as the next.
struct DiscardedWeaponData : Record {
    int32_t op = 0;
    RECORD(DiscardedWeaponData, (Record), (op))
};
struct DebugInfoData : Record {
    std::string info;
    List<std::string> paras;
    RECORD(DebugInfoData, (Record), (info, paras))
};

} // namespace qm
