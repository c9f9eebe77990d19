#pragma once
#include "battle/protocol/frame/FrameForm.h"

namespace qm {

/// What the render side keeps copies of: a record of a frame's status section.
struct StatusData : FrameRecord {
    static constexpr int32_t TYPE_ADDOTHERPLAYER = 1, TYPE_REMOVEOTHERPLAYER = 2, TYPE_SESSIONCONNECTTO = 3,
                             TYPE_SESSIONQUIT = 4, TYPE_PLAYERSTATUSARRAY = 5, TYPE_MODESTATUS = 6,
                             TYPE_LOCALPVEABILITY = 7, TYPE_CAMERASTATUS = 8, TYPE_BOMBSTATUS = 9,
                             TYPE_ROBOTBATTLEOVER = 10, TYPE_MONSTERSTATUSARRAY = 11, TYPE_UPDATEREALMONEY = 12,
                             TYPE_CAMERACHG = 13, TYPE_CAMERARESCHG = 14, TYPE_CHGWPPACKRESULT = 15,
                             TYPE_DEBUGTEXT = 16, TYPE_SETGUIDE = 17, TYPE_TRAINSTEP = 18, TYPE_BATTLEQUIT = 19,
                             TYPE_SOUNDPLAY = 20, TYPE_SOUNDUPDATE = 21, TYPE_BATTLEQUITWITHOUTWINLOOSE = 22;
};

// --- Who is there; xid is the peer address -----------------------------------------------------------------------
struct AddOtherPlayerData : StatusData {
    FRAME_RECORD(AddOtherPlayerData, TYPE_ADDOTHERPLAYER, (utf, xid), (i32, bid))
};
struct RemoveOtherPlayerData : StatusData {
    FRAME_RECORD(RemoveOtherPlayerData, TYPE_REMOVEOTHERPLAYER, (utf, xid))
};
struct SessionConnectToData : StatusData {
    FRAME_RECORD(SessionConnectToData, TYPE_SESSIONCONNECTTO, (utf, xid))
};
struct SessionQuitData : StatusData {
    FRAME_RECORD(SessionQuitData, TYPE_SESSIONQUIT)
};

// --- Players and monsters ----------------------------------------------------------------------------------------
/// An enemy whom the player hit in this life, and how hard.
struct DamageOrKillData : Object {
    int32_t hp = 0;
    std::string name;
    int32_t level = 0;
    bool killed = false;
    void layout(FrameForm& form);
};
/// The part of a player's battle record that both sides know.
struct PlayerRecordData : Object {
    int32_t totalDeadCnt = 0, totalKillCnt = 0, score = 0, gold = 0;
    List<Ref<DamageOrKillData>> damageOrKillRec; // the local player's only
    void layout(FrameForm& form);
};
struct PlayerStatusData : Object {
    int32_t bid = 0;
    int32_t hp = 0;
    double x = 0, y = 0, z = 0;      // of the model
    double rotateX = 0, rotateZ = 0; // pitch and yaw, degrees
    double modelRotationZ = 0;       // radians
    int32_t rttToServer = 0;         // ms
    int32_t characterType = 0;
    bool isHostPartner = false;
    bool isFiring = false;
    bool visible = false;
    int32_t evilAbilityLevel = 0;
    int32_t sueBattleCnt = 0, sueDayCnt = 0; // complaints that the player may still file
    Ref<PlayerRecordData> playerRecount;
    bool foe = false; // last to kill the local player, who has not killed him since
    void layout(FrameForm& form);
};
struct PlayerStatusArrayData : StatusData {
    static constexpr int32_t code = TYPE_PLAYERSTATUSARRAY;
    PlayerStatusArrayData() { type = code; }
    List<Ref<PlayerStatusData>> players = List<Ref<PlayerStatusData>>::of();
    void layout(FrameForm& form) override { form.entries(players); }
};
struct MonsterStatusData : Object {
    explicit MonsterStatusData(int32_t bid = 0, double x = 0, double y = 0, double z = 0)
        : bid(bid), x(x), y(y), z(z) {}
    int32_t bid;
    double x, y, z;
    void layout(FrameForm& form) { form.i32(bid).f32(x).f32(y).f32(z); }
};
struct MonsterStatusArrayData : StatusData {
    static constexpr int32_t code = TYPE_MONSTERSTATUSARRAY;
    MonsterStatusArrayData() { type = code; }
    List<Ref<MonsterStatusData>> monsters = List<Ref<MonsterStatusData>>::of();
    void layout(FrameForm& form) override { form.entries(monsters); }
};
/// Battle ids, in digits; "" for no ace.
struct ModeStatusData : StatusData {
    static constexpr int32_t code = TYPE_MODESTATUS;
    explicit ModeStatusData(std::string curAceBId = {}, List<std::string> curGrayAceBIds = {})
        : curAceBId(std::move(curAceBId)), curGrayAceBIds(std::move(curGrayAceBIds)) {
        type = code;
    }
    std::string curAceBId;
    List<std::string> curGrayAceBIds;
    void layout(FrameForm& form) override { form.digits(curAceBId).entries(curGrayAceBIds); }
};
struct LocalPveAbilityData : StatusData {
    FRAME_RECORD(LocalPveAbilityData, TYPE_LOCALPVEABILITY, (i8, firingRateLevel), (i8, harmfulnessLevel),
                 (i8, reloadRateLevel), (i8, moveSpeedLevel), (i8, grenadeVolumeLevel))
};

// --- Camera and bomb ---------------------------------------------------------------------------------------------
/// 1 first person, 2 hover. `trm` leads from the world to the camera; `fov` in radians.
struct CameraStatusData : StatusData {
    FRAME_RECORD(CameraStatusData, TYPE_CAMERASTATUS, (i8, cameraType), (f32, x), (f32, y), (f32, z),
                 (i32, hoverTagetBId), (transform, trm), (i32, viewWidth), (i32, viewHeight), (f32, fov))
};
struct CameraChgData : StatusData {
    FRAME_RECORD(CameraChgData, TYPE_CAMERACHG, (i8, cameraType))
};
struct CameraResChgData : StatusData {
    FRAME_RECORD(CameraResChgData, TYPE_CAMERARESCHG, (i8, cameraType), (i16, resX), (i16, resY))
};
/// The bomb, who holds it, and the two sites.
struct BombStatusData : StatusData {
    FRAME_RECORD(BombStatusData, TYPE_BOMBSTATUS, (i8, state), (f32, x), (f32, y), (f32, z), (i32, holder), (i16, ax),
                 (i16, ay), (i16, az), (i16, bx), (i16, by), (i16, bz))
};

// --- Sounds, by the id under which the render side loaded them ---------------------------------------------------
struct SoundPlayData : StatusData {
    FRAME_RECORD(SoundPlayData, TYPE_SOUNDPLAY, (i16, id), (i8, play), (i32, loops))
    static constexpr int32_t STATE_PLAY = 1, STATE_STOP = 2, STATE_PAUSE = 3; // play
};
struct SoundUpdateData : StatusData {
    FRAME_RECORD(SoundUpdateData, TYPE_SOUNDUPDATE, (i16, id), (f32, pan), (f32, volume))
};

// --- The battle's course -----------------------------------------------------------------------------------------
struct RobotBattleOverData : StatusData {
    FRAME_RECORD(RobotBattleOverData, TYPE_ROBOTBATTLEOVER)
};
struct UpdateRealMoneyData : StatusData {
    FRAME_RECORD(UpdateRealMoneyData, TYPE_UPDATEREALMONEY, (f32, realMoney))
};
struct DebugTextData : StatusData {
    FRAME_RECORD(DebugTextData, TYPE_DEBUGTEXT, (utf, txt))
};
struct SetGuideData : StatusData {
    FRAME_RECORD(SetGuideData, TYPE_SETGUIDE)
};
struct TrainStepData : StatusData {
    FRAME_RECORD(TrainStepData, TYPE_TRAINSTEP, (i8, step))
};
struct BattleQuitData : StatusData {
    FRAME_RECORD(BattleQuitData, TYPE_BATTLEQUIT)
};
struct BattleQuitWithoutWinLooseData : StatusData {
    FRAME_RECORD(BattleQuitWithoutWinLooseData, TYPE_BATTLEQUITWITHOUTWINLOOSE)
};

/// All of them. A new one is named here, too.
using StatusRecords =
    FrameRecords<StatusData, AddOtherPlayerData, RemoveOtherPlayerData, SessionConnectToData, SessionQuitData,
                 PlayerStatusArrayData, MonsterStatusArrayData, ModeStatusData, LocalPveAbilityData, CameraStatusData,
                 CameraChgData, CameraResChgData, BombStatusData, SoundPlayData, SoundUpdateData, RobotBattleOverData,
                 UpdateRealMoneyData, DebugTextData, SetGuideData, TrainStepData, BattleQuitData,
                 BattleQuitWithoutWinLooseData>;

} // namespace qm
