#pragma once
#include "platform/core/Function.h"
#include "platform/data/HashMap.h"
#include "platform/loop/Timer.h"

#include <array>
#include <set>

namespace qm {

class BoxWeaponVO;
class BulkLoader;
class BulkProgressEvent;
class CommodityVO;
class MapConfig;
class SkyboxConfig;

/// Loads the 3D assets of previews and battles, set by set, and hands them to the render side. A set that fails is loaded
/// once more from the backup root; whoever waits for it goes by the `isRunning` questions and gives up by itself.
///
/// Characters, weapons and adornments are named by their goods' ids: those in `toBeLoadedMesh3Ds` are loaded all at once
/// outside a battle, and piece by piece during one.
class Mesh3DLoadThread : public Object {
public:
    static Mesh3DLoadThread& instance();
    Mesh3DLoadThread();

    // --- what all battles share
    void open();                 // once a run, after the login
    void loadNormalAnimations(); // once a battle

    // --- what one battle needs
    void loadMap(const Ref<MapConfig>& map);
    void loadSkybox(const Ref<SkyboxConfig>& skybox);
    void loadMonsters();
    void loadEvils();

    // --- how goods look
    using Ids = std::set<std::string>;
    Ids toBeLoadedMesh3Ds;
    Ids loadedMesh3Ds;                // the render side has taken them
    void loadAchi(bool showProgress); // `showProgress`: a batch that gets stuck fails
    void checkLoadAchi();
    void removeAchiBulkLoader();
    int32_t achiLoadcount() const { return achiLoadcount_; }
    int32_t loadAchiErrorCount() const { return loadAchiErrorCount_; }

    // --- whether a set is on its way
    bool isRunningNormal() const, isRunningAnim() const, isRunningAchi() const, isRunningMap() const,
        isRunningSkybox() const;
    bool isRunningMonsters(bool isNeedLoadMonster) const, isRunningEvils(bool isNeedLoadEvil) const;
    bool startMapLoad = false, startSkyboxLoad = false; // asked for in this battle
    bool animComplete() const { return sets_[ANIM].complete; }
    bool skyboxComplete() const { return sets_[SKYBOX].complete; }
    void setSkyboxComplete(bool on) { sets_[SKYBOX].complete = on; }
    void setMapComplete(bool on) { sets_[MAP].complete = on; }

    void removeAll(); // of map and sky: the battle won't be
    void dispose();   // at the end of a battle

    // --- into the file cache only. Each tells the download screen of its progress, and at its end that it is complete or
    // has failed
    void loadMapOffLine(const std::vector<Ref<MapConfig>>& mapList);
    void loadEvilsOffLine();
    void loadCharacter();
    void loadWeapon();
    void loadAnimationOffLine(const HashMap<std::string>& dictAnim); // addresses by package
    void loadMusicOffLine();
    Function<std::vector<std::string>()> getMusicResourceInfo; // the sounds' addresses; the download screen knows them

private:
    enum SetId { NORMAL, ANIM, ACHI, MAP, SKYBOX, MONSTER, EVIL, SET_COUNT };
    struct SetRules;
    struct Set {
        Ref<BulkLoader> loader;
        bool complete = false;
        bool failed = false; // and none has completed since
        EventHandler onProgress, onComplete, onError;
    };
    static const SetRules& rules(SetId id);

    // --- loading a set
    void begin(SetId id, bool backup);
    void run(SetId id, bool withProgress);
    void detach(SetId id);
    void finish(SetId id);
    void onError(SetId id);
    bool isRunning(SetId id) const;
    std::string loaderName(SetId id) const;
    void add(SetId id, const std::string& key, const std::string& address, double weight = 0);

    // --- what is in them
    void addNormal(bool backup), addAnim(bool backup), addAchi(bool backup), addMap(bool backup),
        addSkybox(bool backup), addMonster(bool backup), addEvil(bool backup);
    void takeNormal(), takeAnim(), takeAchi();

    // --- appearances
    struct Looks;
    friend struct Looks;
    void loadBatch(bool showProgress);
    void loadStep();
    void onStepComplete();
    bool parse(const std::string& id);
    bool renewAchiLoader();

    // --- downloads
    struct Download;
    void download(const std::string& name, bool stuckFails, const std::string& text, const Function<void()>& fill);
    void onDownloadProgress(BulkProgressEvent& event);
    void onDownloadComplete();
    void onDownloadError();

    // --- one-shot timers: when a set stops making progress, it has failed
    void onStuck(), onAchiStuck();

    std::array<Set, SET_COUNT> sets_;
    Ref<MapConfig> mapConfig_;
    Ref<SkyboxConfig> skyboxConfig_;
    // Shared models and animation packages that the render side has taken.
    Ids wModelNames_, aModelNames_, animationReelFiles_;
    int32_t loadAchiErrorCount_ = 0, achiLoadcount_ = 0;
    bool forceLoadAchi_ = false;
    // The piece by piece load of one id.
    std::string curN_;
    int32_t curModelType_ = -1;

    Ref<Timer> progressStuckTimer_, progressAchiStuckTimer_;
    EventHandler onStuck_;
};

} // namespace qm
