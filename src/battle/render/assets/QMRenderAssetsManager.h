#pragma once
#include "battle/render/assets/QMRenderAsset.h"
#include "loading/RenderSide.h"
#include "platform/data/HashMap.h"

#include <deque>
#include <set>

class Bitmap;
class ClipSwitch;
class SoundClip;

namespace qm {

class MapConfig;
class QMAsset;
class QMShowAsset;
class SkyboxConfig;
struct BitmapTextureUploadData;
struct EvilDisposeData;
struct GeometryUploadData;
struct LogicCmdBundle;
struct LogicCtrlCmd;
struct MapDisposeData;
struct MapUploadData;
struct MonsterDisposeData;
struct ParticleSystemUploadData;
struct ProgramUploadData;
struct SoundLoadData;
struct VertexUpdateData;

/// The 3D assets of the main worker, which renders. Reads models, animations and textures from the loaded packages.
/// Keeps the textures, and sends their ids, the models and the animations to the logic worker, which computes the
/// battle. The logic worker sends back the geometry that is to be uploaded to the GPU.
class QMRenderAssetsManager : public IRenderAssets {
public:
    static constexpr int32_t NAME_BOARD_WIDTH = 256, NAME_BOARD_HEIGHT = 64;
    static QMRenderAssetsManager& instance();

    void setLoader(const Ref<BulkLoader>& loader) override { _loader = loader; }
    void setAnimLoader(const Ref<BulkLoader>& loader) override { _animationLoader = loader; }
    void setAchiLoader(const Ref<BulkLoader>& loader) override { _achiLoader = loader; }
    void setMapLoader(const Ref<BulkLoader>& loader) override { _mapLoader = loader; }
    void setSkyboxLoader(const Ref<BulkLoader>& loader) override { _skyboxLoader = loader; }
    void setMonsterLoader(const Ref<BulkLoader>& loader) override { _monsterLoader = loader; }
    void setEvilLoader(const Ref<BulkLoader>& loader) override { _evilLoader = loader; }
    Ref<BulkLoader> uiLoader; // not used

    // --- Reading packages: the file `item` contains data named `holder` + "_" + `member` -------------------------
    // Return null for data that is missing or was released.
    static Ref<ByteArray> getATFMaterial(const Ref<BulkLoader>& loader, const std::string& item,
                                         const std::string& holder, const std::string& member) {
        return read(loader, item, holder, member);
    }
    Ref<ByteArray> getModel(const Ref<BulkLoader>& loader, const std::string& package, const std::string& holder,
                            const std::string& member); // `package`: the file's name without "_model" at its end
    /// Reads the data named `package` + "_" + `member` from the file `package`.
    static Ref<ByteArray> getAnimation(const Ref<BulkLoader>& loader, const std::string& package,
                                       const std::string& member);
    Ref<ByteArray> getMonsterModel(const std::string& name);
    Ref<ByteArray> getMonsterAnimation(const std::string& name) const, getEvilAnimation(const std::string& name) const,
        getShowAnimation(const std::string& name) const;
    static Ref<ByteArray> getEffectModel(const Ref<BulkLoader>& loader, const std::string& name);
    static Ref<TextureResource> getEffectATF(const Ref<BulkLoader>& loader, const std::string& name),
        getPaintATF(const Ref<BulkLoader>& loader, const std::string& name);

    // --- Reading goods by id; false if the id is unknown or an asset is missing ----------------------------------
    // During battles, the goods are only queued, to be read one after the other.
    bool parseCharacter(const std::string& id, bool forceLoad) override;
    bool parseWeapon(const std::string& id, bool forceLoad) override;
    bool parseAdornment(const std::string& id, bool forceLoad) override;
    bool parseBoxWeapon(const std::string& id, bool forceLoad) override; // immediately, without queueing
    void oneAssetPerFrame();                                             // reads the next queued asset
    std::set<std::string> toBeLoadedMesh3Ds; // ids of goods that a battle or a preview needs

    // --- Assets that all battles share: read once, sent at the start of each battle ------------------------------
    void parseDoll() override;
    void parseEffectModels() override;
    void parseEffectTextures() override;
    void sendPreResourceToLogic();

    // --- Further assets of a battle ------------------------------------------------------------------------------
    void parseAnimations() override;
    void parseMonsters();
    void parseEvils();
    void parseEvilAnimations();
    void parseMap(const Ref<MapConfig>& map); // also parses its sky
    void parseSkybox(const SkyboxConfig& skybox);
    void parseTrainMap();
    void parseTrainAnimations();

    // --- Requests of the logic worker ----------------------------------------------------------------------------
    void uploadBitmapTexture(const BitmapTextureUploadData& data);
    void uploadMap(const MapUploadData& data);
    void uploadGeometry(const GeometryUploadData& data);
    void uploadParticleSystem(const ParticleSystemUploadData& data);
    void uploadProgram(const ProgramUploadData& data);
    void updateVertex(const VertexUpdateData& data);
    void disposeNameBoardBitmapTexture();
    void disposeMap(const MapDisposeData&) {}   // empty: the end of the battle frees the map
    void disposeEvil(const EvilDisposeData&) {} // empty: the end of the battle frees infected characters
    void disposeMonster(const MonsterDisposeData& data);

    // --- Sounds: loaded one after the other during a battle ------------------------------------------------------
    void loadSound(const Ref<SoundLoadData>& data);
    void checkLoadSound(); // loads the next queued sound, unless one is loading
    bool isLoadingSound = false;

    // --- After the GPU context was lost and created again --------------------------------------------------------
    void refreshAll3DResources(), uploadAll3DResources();

    // --- Releasing memory ----------------------------------------------------------------------------------------
    void deleteModels();      // to be called once the logic worker has them
    void disposeByteArrays(); // frees the file data of models, animations and textures
    void disposeLoaders();    // frees the packages of the shared animations
    void disposeAll3DResources();

    // --- Previews ------------------------------------------------------------------------------------------------
    // Return false while an asset is missing, and start to load it.
    bool parseShowCharacter(const std::string& id);
    bool parseShowWeapon(const std::string& id);
    bool parseShowAdornments(const std::string& id);
    bool parseShowAnimations() override;
    void uploadShowProgram(); // to be called before a preview is rendered

    // --- Loaded assets -------------------------------------------------------------------------------------------
    // Assets by name, but those of weapons by id. The tables of characters and adornments also have their ids as keys,
    // once all their assets are loaded.
    using Assets = HashMap<Ref<QMRenderAsset>>;
    using ShowAssets = HashMap<Ref<QMShowAsset>>;
    Assets characterAssets, weaponAssets, adornmentAssets, monsterAssets, evilAssets, mapAssets, skyboxAssets;
    bool holdsMap(const std::string& key) const override { return mapAssets.containsKey(key); }
    ShowAssets showCharacterAssets, showWeaponAssets, showAdornmentAssets;
    HashMap<Ref<QMAsset>> showAnimationAssets;
    Ref<QMRenderAsset> effectATFResourceAsset;

private:
    static Ref<ByteArray> read(const Ref<BulkLoader>& loader, const std::string& item, const std::string& holder,
                               const std::string& member);
    Ref<TextureResource> readTexture(const Ref<BulkLoader>& loader, const std::string& item, const std::string& holder,
                                     const std::string& member); // null if there is none
    Ref<TextureResource> readTexture(const std::string& goods);  // for goods with a single texture

    // --- Sending to the logic worker immediately -----------------------------------------------------------------
    void send(const Ref<LogicCmdBundle>& bundle); // ignores empty bundles
    void send(int32_t type, const Ref<Record>& data);

    // --- Reading goods: their assets are only stored once all of them could be read ------------------------------
    using Reader = bool (QMRenderAssetsManager::*)(const std::string& id);
    bool inTurn(std::initializer_list<Reader> readers, const std::string& id);
    bool readCharacter(const std::string& id), readWeapon(const std::string& id), readAdornment(const std::string& id);
    bool readWeaponAnimations(const std::string& id);
    void addAnimation(LogicCmdBundle& bundle, const Ref<BulkLoader>& loader, const std::string& package,
                      const std::string& member, const std::string& name = {});
    // `addArms` and `addUpper` return the name of the animation's package; "": unknown animation.
    std::string addArms(LogicCmdBundle& bundle, const std::string& animation);
    std::string addUpper(LogicCmdBundle& bundle, const std::string& body, const std::string& animation);

    void readMap(const MapConfig& map, const Ref<BulkLoader>& loader);
    void sendMonsterAnimations();

    Ref<Bitmap> drawBitmap(const BitmapTextureUploadData& data) const;
    void disposeBitmapTextures(std::string_view name); // those whose names begin so
    void loadOneSound(const SoundLoadData& data);
    void onSoundEnd();

    /// Called when a preview wants an asset. Returns true if the asset is loaded; otherwise requests it.
    bool isWanted(const Assets& assets, const std::string& id);
    bool show(const ShowAssets& table, const std::string& key, const std::string& name, const std::string& model,
              const Ref<QMRenderAsset>& from);
    void uploadShowGeometry();

    Ref<BulkLoader> _loader, _achiLoader, _animationLoader, _mapLoader, _skyboxLoader, _monsterLoader, _evilLoader;
    Ref<LogicCtrlCmd> _cmdEffectTexture, _cmdEffectModel, _cmdDollModel; // sent at the start of every battle
    Ref<QMRenderAsset> _bitmapTextureAsset;                              // owns generated textures, such as name plates
    std::deque<std::pair<Reader, std::string>> _unPassedAssets;

    bool _isAll3DReleased = true;
    // The names of the assets that the current logic worker has already got.
    std::set<std::string> _animationsSent, _weaponAnimationsSent, _weaponModelsSent, _adornmentModelsSent,
        _boxWeaponModelsSent;
    std::vector<Ref<ByteArray>> _listModelDatas, _listMatiralDatas;

    HashMap<Ref<SoundClip>> _soundCache; // the loaded sounds, by their files' addresses
    std::deque<Ref<SoundLoadData>> _toBeLoadedSounds;
    HashMap<Ref<ClipSwitch>> _switcherDict; // the clips of the previews
};

} // namespace qm
