/*
 * Defines the HUD records that belong to particular kinds of battle, and ends with the list of HUD
 * records, the shared ones included. Records with plain fields state their code and fields through
 * FRAME_RECORD; the two that carry an object or a list write out code, constructor and layout by
 * hand. The logic worker sends them through QMUIDataCollector, whose decoding finds the type for a
 * code through UIRecords. Fields travel by position and width, without names, so both workers need
 * the same order here.
 */
#pragma once
#include "battle/protocol/frame/UIRecords.h"

namespace qm {

// A declaration is enough, since ChangeTypeData holds it through a Ref. The members that need the
// full type have their bodies in QMUIDataCollector.cpp, which keeps its header out of this one.
struct ChangeType;

// What only some kinds of battle show.

// --- Bomb --------------------------------------------------------------------------------------------------------
struct AddBombWidgetData : UIData {
    FRAME_RECORD(AddBombWidgetData, TYPE_ADDBOMBWIDGET)
};
/// The bomb's states: 0 none, 1 held, 2 dropped, 3 planted, 4 being defused, 5 defused, 6 exploding.
struct UpdateBombWidgetData : UIData {
    // State 1 says only that somebody holds the bomb, so `heldBySelf` travels beside it to tell
    // the player's own bomb from another's.
    FRAME_RECORD(UpdateBombWidgetData, TYPE_UPDATEBOMBWIDGET, (f32, deltaTime), (i8, bombState), (flag, heldBySelf),
                 (flag, inPlantArea), (flag, inRemoveArea))
};
struct C4PlantStartData : UIData {
    FRAME_RECORD(C4PlantStartData, TYPE_C4PLANTSTART, (i16, state), (f32, duration)) // 1 planting, 2 defusing; seconds
};
struct C4PlantResetData : UIData {
    FRAME_RECORD(C4PlantResetData, TYPE_C4PLANTRESET)
};

// --- Infection ---------------------------------------------------------------------------------------------------
struct CollideWallData : UIData {
    FRAME_RECORD(CollideWallData, TYPE_COLLIDEWALL)
};
struct JumpToWallData : UIData {
    FRAME_RECORD(JumpToWallData, TYPE_JUMPTOWALL)
};
struct AddEvilSkillData : UIData {
    // `cdTime` travels in a signed byte, so it holds whole seconds up to 127. The time left in
    // EvilSkillCoolDownData is a float and keeps its fraction: 2.5 arrives as 2.5.
    FRAME_RECORD(AddEvilSkillData, TYPE_ADDEVILSKILL, (utf, skillName), (i8, cdTime)) // seconds
};
struct EvilSkillCoolDownData : UIData {
    FRAME_RECORD(EvilSkillCoolDownData, TYPE_EVILSKILLCOOLDOWN, (f32, time)) // seconds left
};
/// What is left of a skill. Readers know it, nothing adds it.
struct EvilLastKillTimeData : UIData {
    FRAME_RECORD(EvilLastKillTimeData, TYPE_EVILLASTKILLTIME, (i32, time))
};
struct UpdateLevelData : UIData {
    FRAME_RECORD(UpdateLevelData, TYPE_UPDATELEVEL, (i8, level))
};
struct EvilCountDown2Data : UIData {
    FRAME_RECORD(EvilCountDown2Data, TYPE_EVILCOUNTDOWN2)
};
struct DamagePercentageData : UIData {
    // A fraction and not a number of percent: a bonus of 30% is sent as 0.3.
    FRAME_RECORD(DamagePercentageData, TYPE_DAMAGE_PERCENTAGE, (f32, p)) // the bonus, 1 for all of it
};
/// The roles to choose from, and for how many seconds.
struct ChangeTypeData : UIData {
    // A record written by hand needs this constant, by which its type is found, and the same value
    // in `type`, which the constructor sets so that the object itself carries its code.
    static constexpr int32_t code = TYPE_CHANGE_LIST;
    explicit ChangeTypeData(Ref<ChangeType> change = {}, double time = 8);
    ~ChangeTypeData() override;
    Ref<ChangeType> change;
    double time;
    void layout(FrameForm& form) override;
};
struct HideChooseRoleData : UIData {
    FRAME_RECORD(HideChooseRoleData, TYPE_HIDE_CHOOSE_ROLE)
};
struct ShowChangeTypeTip : UIData {
    FRAME_RECORD(ShowChangeTypeTip, TYPE_SHOW_CHANGE_TYPE_TIP, (i8, tp))
};
struct ShowSkillEffectData : UIData {
    // The third item is the default of `isShow`, so a record made with a time alone shows the
    // effect, and hiding it takes an explicit false.
    FRAME_RECORD(ShowSkillEffectData, TYPE_SHOW_SKILL_EFFECT, (f32, time), (flag, isShow, true))
};
struct HideCountDownData : UIData {
    FRAME_RECORD(HideCountDownData, TYPE_HIDE_COUNT_DOWN)
};

// --- Survival ----------------------------------------------------------------------------------------------------
struct UpdateSurvivalScoreData : UIData {
    FRAME_RECORD(UpdateSurvivalScoreData, TYPE_UPDATESURVIVALSCORE, (i8, round))
};
struct ShowRebornTipData : UIData {
    FRAME_RECORD(ShowRebornTipData, TYPE_SHOWREBORNTIP)
};
struct DisposeRebornTipData : UIData {
    FRAME_RECORD(DisposeRebornTipData, TYPE_DISPOSEREBORNTIP)
};
struct ShowLevelUpViewData : UIData { // the next level of each upgrade
    // Five plain numbers in a row, so two swapped arguments still compile and show the wrong
    // upgrade. The values 2, 1, 1, 1, 3 mean fire rate level 2 and grenade level 3.
    FRAME_RECORD(ShowLevelUpViewData, TYPE_SHOWLEVELUPVIEW, (i8, fireRateLevel), (i8, attackLevel), (i8, reloadLevel),
                 (i8, moveLevel), (i8, grenadeLevel))
};
struct DisposeLevelUpViewData : UIData {
    FRAME_RECORD(DisposeLevelUpViewData, TYPE_DISPOSELEVELUPVIEW)
};
struct UpdateMoneyData : UIData {
    // In 32 bits, so 40000 fits. The `gold` of ShowChallengeResultData has 16 bits and ends at
    // 32767.
    FRAME_RECORD(UpdateMoneyData, TYPE_UPDATEMONEY, (i32, money))
};
// An entry of PveRankArrayData and not a record of its own: it has no code, and its layout
// overrides nothing.
struct PveRankData : Object {
    explicit PveRankData(int32_t bid = 0, int32_t score = 0, int32_t wid = 0) : bid(bid), score(score), wid(wid) {}
    int32_t bid, score, wid; // player, and the weapon in hand or 0
    // `wid` is 32 bits wide in memory but travels in 16, so a weapon id must not exceed 32767. The
    // other two keep their full width.
    void layout(FrameForm& form) { form.i32(bid).i32(score).i16(wid); }
};
// The position carries meaning, as no field marks the local player: with four entries he is the
// one at index 3. Sorting the list, or appending to it after him, would make another player look
// local.
struct PveRankArrayData : UIData { // the local player comes last
    static constexpr int32_t code = TYPE_PVERANKARRAY;
    explicit PveRankArrayData(List<Ref<PveRankData>> ranks = {}) : ranks(std::move(ranks)) { type = code; }
    List<Ref<PveRankData>> ranks;
    void layout(FrameForm& form) override { form.entries(ranks); }
};

// --- Challenge ---------------------------------------------------------------------------------------------------
struct ShowChallengeRecordData : UIData {
    FRAME_RECORD(ShowChallengeRecordData, TYPE_SHOWCHALLENGERECORD, (i16, srcRecord), (i16, newRecord))
};
struct ShowChallengeResultData : UIData {
    // `win` is a number in a byte and not a flag, unlike the yes-or-no fields of the bomb records.
    FRAME_RECORD(ShowChallengeResultData, TYPE_SHOWCHALLENGERESULT, (i8, chlgID), (i8, win), (i8, ib), (i16, tm),
                 (i16, exp), (i16, gold))
};

// --- Competition and free-for-all --------------------------------------------------------------------------------
struct PlayerRankViewData : UIData {
    FRAME_RECORD(PlayerRankViewData, TYPE_PLAYERRANKVIEW, (i16, rk), (i16, rm))
};
struct RaceEliminateData : UIData {
    FRAME_RECORD(RaceEliminateData, TYPE_RACEELIMINATE, (i32, bid))
};
struct FullScreenKillData : UIData {
    // `liansha` takes 16 bits here but 8 in AppendKillTextData, so a value of 200 fits only this
    // record.
    FRAME_RECORD(FullScreenKillData, TYPE_FULL_SCREEN_KILL, (i16, liansha))
};

// --- Training; the texts are language keys -----------------------------------------------------------------------
struct TrainShowMainTipData : UIData {
    FRAME_RECORD(TrainShowMainTipData, TYPE_TRAINSHOWMAINTIP, (utf, txt1), (utf, txt2))
};
struct TrainShowCornerTipData : UIData {
    FRAME_RECORD(TrainShowCornerTipData, TYPE_TRAINSHOWCORNERTIP, (utf, txt))
};
struct TrainUIData : UIData {
    // One record serves ten commands that need no arguments. The numbers themselves travel, so
    // renumbering must reach both workers. Showing and disposing are not paired by a rule: the
    // left mouse button is 6 and 3, mouse movement 7 and 8.
    FRAME_RECORD(TrainUIData, TYPE_TRAINUI, (i8, cmd))
    static constexpr int32_t CMD_DISPOSEMAINTIP = 1, CMD_DISPOSECORNERTIP = 2, CMD_DISPOSEMOUSELEFT = 3,
                             CMD_DISPOSEBACKGROUNDMASK = 4, CMD_DISPOSEKEY = 5, CMD_SHOWMOUSELEFT = 6,
                             CMD_SHOWMOUSEMOVE = 7, CMD_DISPOSEMOUSEMOVE = 8, CMD_SHOWTABVIEW = 9,
                             CMD_DISPOSETABVIEW = 10;
};
struct TrainShowKeyData : UIData {
    // Numbered apart from TrainUIData: 1 shows a key here, but disposes of the main tip there. The
    // key code travels with each of the three commands, the disposing one too.
    FRAME_RECORD(TrainShowKeyData, TYPE_TRAINSHOWKEY, (i8, cmd), (i16, keyCode))
    static constexpr int32_t CMD_SHOWKEY = 1, CMD_SHOWPRESSEDKEY = 2, CMD_DISPOSEPRESSEDKEY = 3;
};
struct TrainShowBonusData : UIData {
    // Kind and amount share one string, so "gb200" has to be taken apart into gb and 200 by
    // whoever needs the number.
    FRAME_RECORD(TrainShowBonusData, TYPE_TRAINSHOWBONUS, (utf, txt)) // "exp200", "gb200", "gb1000"
};

/// All of them. A new one is named here, too.
using UIRecords = FrameRecords<
    UIData, UpdateHpData, ShowAmmoWeaponData, UpdateBulletsData, ShowSwapPkTipData, SetBattleUIVisibleData,
    ShowCountDownData, ChangeToData, WeaponPackageData, RebornFreezeTimeData, SniperSightShowData, SniperSightHideData,
    WeaponSightShowData, WeaponSightHideData, WeaponSightResetData, WeaponSightSizeData, WeaponSightHitColorData,
    DisposeStatisticsData, ShowStatisticsData, AppendKillTextData, ShowKillIconData, AttackSourceShowData,
    AttackSourceHideData, AttackSourceShowEvilData, ShowDamageData, ShowFlashData, ShowScoreBoardData,
    UpdateScoreBoardData, AddBattleEndTipData, ShowAceData, ShowEnemyData, UpdateEvilBoxData, SwapSideData,
    TacticsMapUpdateData, ShowEndAnimData, ShowResultsData, ShowPlayersData, VanishTextTipShowData,
    VanishTextTipShowPicData, VanishTextTipShow2Data, TopTextTipShowData, TopTextTipCloseData, UpdateChatViewData,
    BattleUIData, UserDefineData, AddBombWidgetData, UpdateBombWidgetData, C4PlantStartData, C4PlantResetData,
    CollideWallData, JumpToWallData, AddEvilSkillData, EvilSkillCoolDownData, EvilLastKillTimeData, UpdateLevelData,
    EvilCountDown2Data, DamagePercentageData, ChangeTypeData, HideChooseRoleData, ShowChangeTypeTip,
    ShowSkillEffectData, HideCountDownData, UpdateSurvivalScoreData, ShowRebornTipData, DisposeRebornTipData,
    ShowLevelUpViewData, DisposeLevelUpViewData, UpdateMoneyData, PveRankArrayData, ShowChallengeRecordData,
    ShowChallengeResultData, PlayerRankViewData, RaceEliminateData, FullScreenKillData, TrainShowMainTipData,
    TrainShowCornerTipData, TrainUIData, TrainShowKeyData, TrainShowBonusData>;

} // namespace qm
