#pragma once
#include "battle/protocol/frame/UIData.h"

namespace qm {

class BattleResultVo;

// What every kind of battle shows. Codes 1, 2, 3, 11 and 52 to 57 are about whom the first-person camera follows.

// --- The player and the weapons ----------------------------------------------------------------------------------
struct UpdateHpData : UIData {
    FRAME_RECORD(UpdateHpData, TYPE_UPDATEHP, (i16, hp), (i16, armor), (i16, maxHp), (i16, maxArmor), (flag, heal))
};
/// The weapon in hand; if that is a throwing one, those of the three throwing slots, and `sID` of them selected.
struct ShowAmmoWeaponData : UIData {
    FRAME_RECORD(ShowAmmoWeaponData, TYPE_SHOWAMMOWEAPON, (i16, weaponID), (i16, wID2), (i16, wID3), (i16, sID))
};
struct UpdateBulletsData : UIData {
    FRAME_RECORD(UpdateBulletsData, TYPE_UPDATEBULLETS, (i16, bullet), (i16, capacity)) // in the clip, in reserve
};
struct ShowSwapPkTipData : UIData {
    FRAME_RECORD(ShowSwapPkTipData, TYPE_SHOWSWAPPKTIP, (i8, tiptype)) // 1 a weapon was used already, 2 no such pack
};
struct SetBattleUIVisibleData : UIData {
    FRAME_RECORD(SetBattleUIVisibleData, TYPE_SETBATTLEUIVISIBLE, (flag, visible))
};
struct ShowCountDownData : UIData {
    FRAME_RECORD(ShowCountDownData, TYPE_SHOWCOUNTDOWN, (i8, status), (f32, time)) // 1 reborn, 2 invincible; seconds
};
struct ChangeToData : UIData {
    FRAME_RECORD(ChangeToData, TYPE_CHANGE_TO, (i8, tp)) // 1 human, 2 and 3 infected
};
struct WeaponPackageData : UIData {
    FRAME_RECORD(WeaponPackageData, TYPE_WEAPON_PACKAGE, (i16, index))
};
struct RebornFreezeTimeData : UIData {
    FRAME_RECORD(RebornFreezeTimeData, TYPE_REBORN_FREEZE_TIME, (f32, time)) // milliseconds
};

// --- Cross-hair and sights ---------------------------------------------------------------------------------------
struct SniperSightShowData : UIData {
    FRAME_RECORD(SniperSightShowData, TYPE_SNIPERSIGHTSHOW)
};
struct SniperSightHideData : UIData {
    FRAME_RECORD(SniperSightHideData, TYPE_SNIPERSIGHTHIDE)
};
struct WeaponSightShowData : UIData {
    FRAME_RECORD(WeaponSightShowData, TYPE_WEAPONSIGHTSHOW, (i8, index, -1)) // the image; -1 the default one
};
struct WeaponSightHideData : UIData {
    FRAME_RECORD(WeaponSightHideData, TYPE_WEAPONSIGHTHIDE)
};
struct WeaponSightResetData : UIData {
    FRAME_RECORD(WeaponSightResetData, TYPE_WEAPONSIGHTRESET, (f32, size)) // at rest
};
struct WeaponSightSizeData : UIData {
    FRAME_RECORD(WeaponSightSizeData, TYPE_WEAPONSIGHTSIZE, (f32, size)) // now
};
struct WeaponSightHitColorData : UIData {
    FRAME_RECORD(WeaponSightHitColorData, TYPE_WEAPONSIGHTHITCOLOR)
};

// --- Damage, kills and statistics --------------------------------------------------------------------------------
struct DisposeStatisticsData : UIData {
    FRAME_RECORD(DisposeStatisticsData, TYPE_DISPOSESTATISTICS)
};
struct ShowStatisticsData : UIData {
    FRAME_RECORD(ShowStatisticsData, TYPE_SHOWSTATISTICS, (utf, weapon), (utf, player), (i16, level)) // of the killer
};
struct AppendKillTextData : UIData {
    FRAME_RECORD(AppendKillTextData, TYPE_APPENDKILLTEXT, (utf, killer), (i8, klTeam), (utf, dead), (i8, ddTeam),
                 (utf, weapon), (utf, killType), (i8, liansha)) // the killer's streak
};
/// 2 and 3 headshots, 4 an ordinary kill, 5 another kind.
struct ShowKillIconData : UIData {
    FRAME_RECORD(ShowKillIconData, TYPE_SHOWKILLICON, (i8, status), (flag, isRevenge), (i8, jishacishu, 1))
};
struct AttackSourceShowData : UIData {
    FRAME_RECORD(AttackSourceShowData, TYPE_ATTACKSOURCESHOW, (i8, sourceType), (i32, sourceBid))
    static constexpr int32_t SELF = 1, PLAYER = 2, MONSTER = 3; // sourceType
};
struct AttackSourceHideData : UIData {
    FRAME_RECORD(AttackSourceHideData, TYPE_ATTACKSOURCEHIDE)
};
struct AttackSourceShowEvilData : UIData {
    FRAME_RECORD(AttackSourceShowEvilData, TYPE_ATTACKSOURCESHOWEVIL)
};
struct ShowDamageData : UIData {
    FRAME_RECORD(ShowDamageData, TYPE_SHOW_DAMAGE, (i32, damage), (f32, x), (f32, y), (f32, z))
};
struct ShowFlashData : UIData {
    FRAME_RECORD(ShowFlashData, TYPE_FLASH, (f32, flashIntensity), (f32, flashTime), (f32, totalTime), (u32, color),
                 (utf, imageType))
};

// --- Score board and end of the battle ---------------------------------------------------------------------------
struct ShowScoreBoardData : UIData {
    FRAME_RECORD(ShowScoreBoardData, TYPE_SHOWSCOREBOARD, (i8, team), (utf, target), (utf, mode))
};
struct UpdateScoreBoardData : UIData {
    FRAME_RECORD(UpdateScoreBoardData, TYPE_UPDATESCOREBOARD, (i16, kill1), (i16, kill2), (i32, time)) // ms left
};
struct AddBattleEndTipData : UIData {
    FRAME_RECORD(AddBattleEndTipData, TYPE_ADDBATTLEENDTIP, (utf, tip))
};
struct ShowAceData : UIData {
    FRAME_RECORD(ShowAceData, TYPE_SHOWACE, (flag, ace), (flag, grey))
};
struct ShowEnemyData : UIData {
    FRAME_RECORD(ShowEnemyData, TYPE_SHOWENEMY, (flag, isShow))
};
/// A box on the map, in whole units.
struct EvilBoxMark : Object {
    explicit EvilBoxMark(int32_t x = 0, int32_t y = 0, int32_t type = 0) : x(x), y(y), type(type) {}
    int32_t x, y, type;
    void layout(FrameForm& form) { form.i16(x).i16(y).i8(type); }
};
struct UpdateEvilBoxData : UIData {
    static constexpr int32_t code = TYPE_UPDATE_BOXES;
    explicit UpdateEvilBoxData(List<Ref<EvilBoxMark>> boxes = {}) : boxes(std::move(boxes)) { type = code; }
    List<Ref<EvilBoxMark>> boxes;
    void layout(FrameForm& form) override { form.entries(boxes); }
};
struct SwapSideData : UIData {
    FRAME_RECORD(SwapSideData, TYPE_SWAPSIDE)
};
struct TacticsMapUpdateData : UIData {
    FRAME_RECORD(TacticsMapUpdateData, TYPE_TACTICSMAPUPDATE, (f32, deltaTime))
};
struct ShowEndAnimData : UIData {
    FRAME_RECORD(ShowEndAnimData, TYPE_SHOWENDANIM, (i8, resultFlag)) // of BattleResultVo
};
struct ShowResultsData : UIData {
    static constexpr int32_t code = TYPE_SHOWRESULTS;
    explicit ShowResultsData(List<Ref<BattleResultVo>> results = {}, int32_t t1 = 0, int32_t t2 = 0);
    ~ShowResultsData() override;
    List<Ref<BattleResultVo>> results;
    int32_t t1, t2; // final scores
    void layout(FrameForm& form) override;
};
struct ShowPlayersData : UIData {
    FRAME_RECORD(ShowPlayersData, TYPE_SHOWPLAYERS)
};

// --- Tips, chat and windows --------------------------------------------------------------------------------------
struct VanishTextTipShowData : UIData {
    FRAME_RECORD(VanishTextTipShowData, TYPE_VANISHTEXTTIPSHOW, (utf, key), (utf, value), (i16, duration, 3000),
                 (i8, tipType))
    static constexpr int32_t LANGUAGE_KEY = 0, PLAIN_TEXT = 1, RICH_TEXT = 2; // tipType: what `key` is
};
/// A picture's name. Readers know it, nothing adds it.
struct VanishTextTipShowPicData : UIData {
    FRAME_RECORD(VanishTextTipShowPicData, TYPE_VANISHTEXTTIPSHOWPIC, (utf, key))
};
/// End of a round: bombs 3 lost, 4 won; infection the side that won.
struct VanishTextTipShow2Data : UIData {
    FRAME_RECORD(VanishTextTipShow2Data, TYPE_VANISHTEXTTIPSHOW2, (i8, status))
};
struct TopTextTipShowData : UIData {
    FRAME_RECORD(TopTextTipShowData, TYPE_TOPTEXTTIPSHOW, (utf, key))
};
struct TopTextTipCloseData : UIData {
    FRAME_RECORD(TopTextTipCloseData, TYPE_TOPTEXTTIPCLOSE)
};
struct UpdateChatViewData : UIData {
    FRAME_RECORD(UpdateChatViewData, TYPE_UPDATECHATVIEW, (utf, key), (utf, value))
};
struct BattleUIData : UIData {
    FRAME_RECORD(BattleUIData, TYPE_BATTLEUI, (i8, cmd))
    static constexpr int32_t CMD_PACKAGECLOSE = 1, CMD_CHATOPEN = 2, CMD_CHATCLOSE = 3;
};
struct UserDefineData : UIData {
    FRAME_RECORD(UserDefineData, TYPE_USER_DEFINE, (i16, ut))
    static constexpr int32_t TYPE_MOBILE_SHAKE = 1;
};

} // namespace qm
