#pragma once
#include "platform/data/HashMap.h"

namespace qm {

class ChallengeLevel;
class LadderBattleVO;
class PlayerBattleVO;
class RoomVO;
class ToolConfig;

/// The one way from the lobby into a battle. Makes the logic worker, loads what the battle needs, frame by frame, and
/// hands the battle over.
class BattleByRoomCommand : public Object {
public:
    static BattleByRoomCommand& instance();

    /// The caller has closed the lobby's screens and shows the loading screen. `players` is the caller's own map: who
    /// is added to it later is found here.
    void startGame(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                   const Ref<ToolConfig>& userToolData, const Ref<ChallengeLevel>& challenge = {},
                   const Ref<LadderBattleVO>& ladder = {});
    void disposeBattle(); // asks the logic worker to end it. One that hasn't begun here ends at once

    // --- Players come and go -------------------------------------------------------------------------------------
    void addPlayer(int32_t bID);
    void removePlayer(int32_t bID, bool tabRemove = true); // `tabRemove`: from the render side's list too

    // --- While it loads; afterwards these do nothing -------------------------------------------------------------
    bool isLoading = true;
    bool isLoadingError = false; // it is given up
    bool receivedBState = false; // the server has sent the battle's state
    void setNeedChangeSide();    // of a ladder battle
    void backHome();
    void backLadderView();
    void backTeamSquad();
    void backRaceView();

    void disposeLoading(); // closes the loading screen
    /// Gives up. The server must have begun the battle before it can be left, so this is asked again in each frame.
    void quitBattleBeforeBStat();
    void askBeginState(); // of the battle, for which the logic worker waits now
    void loadAchi();      // asks for the looks of all players and of what lies on the map

    void setGuide();

private:
    // --- The loading, in the stage's frames ----------------------------------------------------------------------
    enum State { WAIT_LOGIC, START_LOADS, LOADING, PARSE_EXTRAS, PARSE_MAP, WAIT_MAP, DONE };
    void onEnterFrame();
    void waitLogic();
    void startLoads();
    bool loadsLooks();  // true while models and movements are on their way
    bool startsPlace(); // asks for map, monsters and sky; true in the frame that asks for the last of them
    bool isLoaded() const;
    void parseExtras();
    void countLoadTime() const;
    void handOver();
    void setFirstDefaults();
    void setFramed(bool on);

    // --- Progress: a percent every few frames --------------------------------------------------------------------
    struct Phase {
        int32_t frames, bound, cap, patience; // `patience`: longest wait at `cap` in ms; 0: no limit
    };
    void progress(const Phase& phase);
    void showProgress(const std::string& text = {}) const;

    // --- What must be loaded -------------------------------------------------------------------------------------
    void collect(const PlayerBattleVO& player);
    void collect(const ChallengeLevel& stage);
    static void want(const std::string& id); // unless it is there or on its way

    // --- What kind of battle it is -------------------------------------------------------------------------------
    int32_t initType();
    bool againstRobots() const;
    bool hasServer() const; // which must have begun the battle before it can be left

    // --- Out of the loading --------------------------------------------------------------------------------------
    void giveUp();
    void endLoading();
    bool leaveLoading(); // false when it is over

    Ref<RoomVO> _room;
    HashMap<Ref<PlayerBattleVO>> _players;
    Ref<ToolConfig> _userToolData;
    Ref<ChallengeLevel> _challenge;
    Ref<LadderBattleVO> _ladder;

    State _parseState = DONE;
    bool isNeedLoadMonster = false, isNeedLoadEvil = false; // asked for in this loading
    int64_t _startLoadTime = 0, _startLoadTimeOver = 0; // ms; the beginning, and since when the progress stands still
    int64_t _askedBeginState = 0;                       // runtime ms
    int32_t _percentCount = 0, _curPercentage = 0;
    bool _firstAttachTime = true;
    bool _needChangeSide = false;
};

} // namespace qm
