#pragma once
#include "battle/logic/assets/QMAsset.h"
#include "platform/core/List.h"

#include <deque>
#include <optional>

class Geometry;

namespace qm {

class QMLogicThread;
struct AdornmentModelData;
struct AnimationData;
struct BoxWeaponModelData;
struct CharacterModelData;
struct DollModelData;
struct EffectATFData;
struct EffectModelData;
struct EvilAnimationData;
struct EvilModelData;
struct MapInitData;
struct MonsterAnimationData;
struct MonsterModelData;
struct SkyboxInitData;
struct WeaponModelData;

/// The logic side's models and animations of one battle. Assets that arrive during the battle are parsed in small
/// parts, so that a player who joins doesn't delay a step.
class QMAssetsManager : public Object {
public:
    static QMAssetsManager& instance();
    void addCommands(QMLogicThread& thread); // handlers for the commands that bring assets

    // --- The assets ----------------------------------------------------------------------------------------------
    // An entry under a goods id (as text) means that the asset is complete; until then parts may be missing
    using Assets = HashMap<Ref<QMAsset>>;
    /// By id; single parts by character name + team ("ct" or "t") + part. "_fp1" and "_fp2" are the right and the left
    /// arm in first person, "_tp_up" and "_tp_low" the upper and the lower body in third person.
    Assets characterAssets;
    Assets characterDollAssets; // collision bodies: "dollnan_tp_up" ...; the entry "doll" marks that all are there
    /// By id, with the models for first and third person. Also the weapon looks of the game-box client
    /// (`BoxWeaponConfig`), which have only the model for first person.
    Assets weaponAssets;
    Assets adornmentAssets;                       // by id, with the male and the female model
    Assets animAssets;                            // by name
    Assets monsterAssets, monsterAnimationAssets; // by name
    Assets evilAssets; // infected characters, by id; single parts by name and "fp1", "fp2", "tp_up" or "tp_low"
    Assets evilAnimationAssets;
    Assets effectModelAssets;
    HashMap<Ref<TextureRef>> effectATFResourceAssets; // textures of effects, by name
    Assets mapAssets, skyboxAssets;

    // --- Assets that the render side sends -----------------------------------------------------------------------
    void initCharacter(const CharacterModelData& data);
    void initDoll(const DollModelData& data);
    void initAnimation(const AnimationData& data);
    void initWeapon(const WeaponModelData& data);
    void initBoxWeapon(const BoxWeaponModelData& data);
    void initAdornment(const AdornmentModelData& data);
    void initMonster(const MonsterModelData& data);
    void initMonsterAnimation(const MonsterAnimationData& data);
    void initEvil(const EvilModelData& data);
    void initEvilAnimation(const EvilAnimationData& data);
    void initEffectModels(const EffectModelData& data);
    void initEffectTextures(const EffectATFData& data);
    void initMap(const MapInitData& data);
    void initSkybox(const SkyboxInitData& data);
    virtual void parseOneMesh3DModel(); // parses a part of the first model or animation that waits

    // --- Send the render side what the scene has made since the last call ----------------------------------------
    void initFPCharacter() {} // does nothing: the arms seen in first person are built when needed
    void loadSound();
    void uploadGeometry(), uploadWireGeometry();
    void updateVertex();
    void uploadProgram();
    void uploadParticlesystem();

    // --- Requests to the render side: drawing textures, releasing assets -----------------------------------------
    // `kind` as in `BitmapTextureUploadData`
    void uploadBitmapTexure(int32_t kind, int32_t bid = 0, const std::optional<std::string>& text = {});
    void uploadMap(const std::string& name);
    void disposeMap(const std::string& name);
    void disposeEvil(), disposeMonster();
    void disposeNameBoardBitmapTexture();

private:
    /// An entry of the parse queue: a model or an animation to parse, or an asset that is complete once all entries
    /// before it are parsed.
    struct Pending {
        enum Kind { MODEL, ANIMATION, WHOLE } kind;
        Ref<QMAsset> asset;
        std::string name;
        Ref<ByteArray> bytes;
        std::string cacheName;
        Assets table; // for `WHOLE`: the table that lists the asset as complete
    };
    void addModel(const Ref<QMAsset>& asset, const std::string& name, const Ref<ByteArray>& bytes,
                  const std::string& cacheName = {});
    void addWhole(const Assets& table, const std::string& id, const Ref<QMAsset>& asset);
    bool parse(Pending& entry);
    Ref<ClipSwitch> switcherOf(const std::string& name);
    Ref<ClipSwitch> switcherOf(const QMAsset& animation);
    void initAnimationOf(const Assets& table, const std::string& name, const Ref<ByteArray>& bytes,
                         const Ref<AnimVO>& config);

    std::deque<Pending> _unParsedMesh3Ds;
    HashMap<Ref<ClipSwitch>> _switchers;
};

} // namespace qm
