#pragma once
#include "platform/data/HashMap.h"
#include "platform/loop/Timer.h"

#include <array>
#include <set>

namespace qm {

class BulkLoader;
class BulkProgressEvent;
class MapConfig;
class SkyboxConfig;

/// Loads the 3D assets of previews and battles, set by set, and hands them to the render side. A set that fails is
/// loaded once more from the backup root. Callers that wait for a set poll the `isRunning` functions, and decide
/// themselves when to give up.
///
/// Characters, weapons and adornments are named by their goods' ids: those in `toBeLoadedMesh3Ds` are loaded all at
/// once outside a battle, and piece by piece during one.
class Mesh3DLoadThread : public Object {
public:
    static Mesh3DLoadThread& instance();
    Mesh3DLoadThread();

    // --- What all battles share ----------------------------------------------------------------------------------
    void open();                 // called once, after the login
    void loadNormalAnimations(); // called once for each battle

    // --- What one battle needs -----------------------------------------------------------------------------------
    void loadMap(const Ref<MapConfig>& map);
    void loadSkybox(const Ref<SkyboxConfig>& skybox);
    void loadMonsters();
    void loadEvils();

    // --- How goods look ------------------------------------------------------------------------------------------
    using Ids = std::set<std::string>;
    Ids toBeLoadedMesh3Ds;
    Ids loadedMesh3Ds; // those that the render side has taken
    /// `showProgress` shows nothing. If true, a batch that gets stuck counts as failed.
    void loadAchi(bool showProgress);
    void checkLoadAchi();
    void removeAchiBulkLoader();
    int32_t achiLoadcount() const { return achiLoadcount_; }
    int32_t loadAchiErrorCount() const { return loadAchiErrorCount_; }

    // --- Whether a set is being loaded ---------------------------------------------------------------------------
    bool isRunningNormal() const { return isRunning(NORMAL); }
    bool isRunningAnim() const { return isRunning(ANIM); }
    bool isRunningAchi() const { return isRunning(ACHI); }
    bool isRunningMap() const { return isRunning(MAP); }
    bool isRunningSkybox() const { return isRunning(SKYBOX); }
    bool isRunningMonsters(bool isNeedLoadMonster) const { return isNeedLoadMonster && isRunning(MONSTER); }
    bool isRunningEvils(bool isNeedLoadEvil) const { return isNeedLoadEvil && isRunning(EVIL); }
    /// Whether map, sky, monsters or infected failed to load from both roots, so that the battle can't begin.
    bool hasGivenUp() const;

    // --- State that the start of a battle checks and resets ------------------------------------------------------
    bool startMapLoad = false, startSkyboxLoad = false; // whether this battle has asked for them
    void setMapComplete(bool on) { sets_[MAP].complete = on; }
    bool skyboxComplete() const { return sets_[SKYBOX].complete; }
    void setSkyboxComplete(bool on) { sets_[SKYBOX].complete = on; }
    bool animComplete() const { return sets_[ANIM].complete; }

    void removeAll(); // drops the loaders of map and sky when a battle is called off
    void dispose();   // at the end of a battle

    // --- Into the file cache only --------------------------------------------------------------------------------
    // Each sends notifications of its progress, and at the end of its success or failure
    void loadMapOffLine(const std::vector<Ref<MapConfig>>& mapList);
    void loadEvilsOffLine();
    void loadCharacter();
    void loadWeapon();
    void loadAnimationOffLine(const HashMap<std::string>& dictAnim); // the animation files' addresses, by name
    void loadMusicOffLine();
    /// Gives the sounds' addresses; set by the download screen, which knows them.
    Function<std::vector<std::string>()> getMusicResourceInfo;

private:
    // --- Sets ----------------------------------------------------------------------------------------------------
    enum SetId { NORMAL, ANIM, ACHI, MAP, SKYBOX, MONSTER, EVIL, SET_COUNT };
    struct SetRules;
    static const SetRules& rules(SetId id);
    struct Load {
        Ref<BulkLoader> loader;
        int added = 0; // items added since its last start
        EventHandler onProgress, onComplete, onError;
    };
    struct Set : Load {
        bool complete = false; // set when the load ends, unless it has failed from both roots
        bool failed = false;   // loading from the main root has failed
        bool givenUp = false;  // loading from the backup root has failed, too
    };
    std::string loaderName(SetId id) const;
    void begin(SetId id, bool backup = false);
    void finish(SetId id);
    void useBackup(SetId id);
    void drop(SetId id);
    bool isRunning(SetId id) const;
    static bool isHeld(const std::string& name);
    static Ref<BulkLoader> loaderNamed(const std::string& name, bool unloadable);
    static void add(Load& load, const std::string& key, const std::string& address, Value options = {});
    static void start(Load& load, bool withProgress);
    static void detach(const Load& load);

    void addNormal(bool backup), addAnim(bool backup), addAchi(bool backup), addMap(bool backup),
        addSkybox(bool backup), addMonster(bool backup), addEvil(bool backup);
    void takeNormal(), takeAnim();

    // --- Appearances ---------------------------------------------------------------------------------------------
    struct Look;
    Look lookOf(const std::string& id);
    bool isMarked(const Look& look, size_t piece) const;
    void addPiece(const Look& look, size_t piece, bool backup);
    void prepareAchi();
    void onBatchComplete();
    void loadStep();
    std::string nextId();
    void onStepComplete(), onStepError(), endStep();
    bool parse(const std::string& id);

    // --- Downloads -----------------------------------------------------------------------------------------------
    enum DownloadId { MAPS, EVILS, CHARACTERS, WEAPONS, ANIMATIONS, MUSIC, DOWNLOAD_COUNT };
    struct DownloadRules;
    static const DownloadRules& rules(DownloadId id);
    Load& openDownload(DownloadId id);
    void onDownloadProgress(DownloadId id, const BulkProgressEvent& event);
    void onDownloadComplete(DownloadId id);
    void onDownloadError(DownloadId id);

    // --- One-shot timers: a load that makes no progress any more has failed --------------------------------------
    static Ref<Timer> stuckTimer(EventHandler onStuck);
    void watch(const EventHandler& onStuck);
    void onStuck(Event& event);

    std::array<Set, SET_COUNT> sets_;
    std::array<Load, DOWNLOAD_COUNT> downloads_;
    Ref<MapConfig> mapConfig_;
    Ref<SkyboxConfig> skyboxConfig_;
    Ref<Timer> progressStuckTimer_, progressAchiStuckTimer_;
    EventHandler onStuck_; // the `onError` of the load that made progress last; called if that load gets stuck

    // Names of shared models and animation files that the render side has already read.
    Ids wModelNames_, aModelNames_, animationReelFiles_;
    int32_t loadAchiErrorCount_ = 0, achiLoadcount_ = 0;
    bool forceLoadAchi_ = false;
    // During a battle: the id whose pieces are being loaded, and the piece, from 1; -1 for none.
    std::string curN_;
    int32_t curModelType_ = -1;
    Ids failedInBattle_;
};

} // namespace qm
