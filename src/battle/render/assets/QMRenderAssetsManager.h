#pragma once
#include "battle/render/assets/QMRenderAsset.h"
#include "loading/RenderSide.h"
#include "platform/data/HashMap.h"

#include <deque>
#include <set>

class Bitmap;
class ClipSwitch;
class GpuContext;

namespace qm {

class AdornmentVO;
class CharacterVO;
class EvilVO;
class MapConfig;
class QMAsset;
class QMShowAsset;
class SkyboxConfig;
class WeaponVO;
struct BitmapTextureUploadData;
struct EffectATFData;
struct EvilDisposeData;
struct GeometryUploadData;
struct LogicCmdBundle;
struct LogicCtrlCmd;
struct MapDisposeData;
struct MapInitData;
struct MapUploadData;
struct MonsterDisposeData;
struct ParticleSystemUploadData;
struct ProgramUploadData;
struct SoundLoadData;
struct VertexUpdateData;

/// The primordial worker's 3D assets. Reads models, movements and textures out of the loaded packages, keeps the textures,
/// and gives the logic worker the rest with the textures' ids. What the logic worker makes of it comes back to be kept
/// for the GPU under the ids that it chose.
class QMRenderAssetsManager : public IRenderAssets {
public:
    static constexpr int32_t NAME_BOARD_WIDTH = 256, NAME_BOARD_HEIGHT = 64;
    static QMRenderAssetsManager& instance();

    void setLoader(const Ref<BulkLoader>& loader) override { loader_ = loader; }
    void setAnimLoader(const Ref<BulkLoader>& loader) override { animationLoader_ = loader; }
    void setAchiLoader(const Ref<BulkLoader>& loader) override { achiLoader_ = loader; }
    void setMapLoader(const Ref<BulkLoader>& loader) override { mapLoader_ = loader; }
    void setSkyboxLoader(const Ref<BulkLoader>& loader) override { skyboxLoader_ = loader; }
    void setMonsterLoader(const Ref<BulkLoader>& loader) override { monsterLoader_ = loader; }
    void setEvilLoader(const Ref<BulkLoader>& loader) override { evilLoader_ = loader; }
    void setGpuContext(const Ref<GpuContext>& context) { gpuContext_ = context; }

    // --- goods, by id; false when the id is unknown or something of it is missing. In a battle they wait their turn
    bool parseCharacter(const std::string& id, bool forceLoad) override;
    bool parseWeapon(const std::string& id, bool forceLoad) override;
    bool parseAdornment(const std::string& id, bool forceLoad) override;
    bool parseBoxWeapon(const std::string& id, bool forceLoad) override; // at once
    void oneAssetPerFrame();                                             // one of those that wait
    std::set<std::string> toBeLoadedMesh3Ds;                             // wanted by a battle or a preview

    // --- what all battles share: read once, sent with each
    void parseDoll() override;
    void parseEffectModels() override;
    void parseEffectTextures() override;
    void sendPreResourceToLogic();

    // --- what a battle needs besides
    void parseAnimations() override;
    void parseMonsters();
    void parseEvils();
    void parseMap(const Ref<MapConfig>& map); // and its sky
    void parseTrainMap();
    void parseTrainAnimations();

    // --- what the logic worker asks for
    void uploadBitmapTexture(const BitmapTextureUploadData& data);
    void uploadMap(const MapUploadData& data);
    void uploadGeometry(const GeometryUploadData& data);
    void uploadParticleSystem(const ParticleSystemUploadData& data);
    void uploadProgram(const ProgramUploadData& data);
    void updateVertex(const VertexUpdateData& data);
    void disposeNameBoardBitmapTexture();
    void disposeMap(const MapDisposeData&) {}   // the battle's end frees it
    void disposeEvil(const EvilDisposeData&) {} // the same
    void disposeMonster(const MonsterDisposeData& data);

    // --- sounds: loaded one after the other during a battle
    void loadSound(const Ref<SoundLoadData>& data);
    void checkLoadSound(); // the next that waits, unless one is on its way
    bool isLoadingSound = false;

    // --- after the GPU context was made again
    void refreshAll3DResources(), uploadAll3DResources();

    // --- letting go
    void deleteModels();      // the logic worker has them
    void disposeByteArrays(); // of textures too
    void disposeLoaders();    // of the shared animations
    void disposeAll3DResources();

    // --- previews. False: not yet; what is missing is being loaded
    bool parseShowCharacter(const std::string& id);
    bool parseShowWeapon(const std::string& id);
    bool parseShowAdornments(const std::string& id);
    bool parseShowAnimations();
    void uploadShowProgram(); // before each picture

    // --- what there is. Under an id, as text, stands what is whole
    using Assets = HashMap<Ref<QMRenderAsset>>;
    using ShowAssets = HashMap<Ref<QMShowAsset>>;
    Assets characterAssets, weaponAssets, adornmentAssets, monsterAssets, evilAssets, mapAssets;
    bool holdsMap(const std::string& key) const override { return mapAssets.containsKey(key); }
    ShowAssets showCharacterAssets, showWeaponAssets, showAdornmentAssets;
    HashMap<Ref<QMAsset>> showAnimationAssets;
    Ref<QMRenderAsset> effectATFResourceAsset;

private:
    Ref<BulkLoader> loader_, achiLoader_, animationLoader_, mapLoader_, skyboxLoader_, monsterLoader_, evilLoader_;
    Ref<GpuContext> gpuContext_;
};

} // namespace qm
