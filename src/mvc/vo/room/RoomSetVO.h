#pragma once
#include "mvc/vo/room/RoomMode.h"
#include "zgamenet/logicServerData/ByteForm.h"

namespace qm {

class MapConfig;

/// A room's settings, with the game modes and win rules that they choose from. Both have a number on the wire, a key in
/// the tables and a text on the screen; "" and -1 stand for unknown ones.
class RoomSetVO : public BattlePart<RoomSetVO> {
public:
    static constexpr int32_t NORMAL_TYPE = 0, SURVIVE_TYPE = 1, EVIL_TYPE = 2; // modeType

    // --- Mode: the id first, since the name decides the type with it ---------------------------------------------
    int32_t modeId = 0;
    const std::string& modeName() const { return modeName_; }
    void setModeName(std::string name);
    int32_t modeType = NORMAL_TYPE;
    bool inEvilChannel() const { return modeType != NORMAL_TYPE; }
    bool isEvil() const { return modeType == EVIL_TYPE; }
    bool isSurvive() const { return modeType == SURVIVE_TYPE; }
    bool isSingle() const; // everyone for himself

    // --- The other settings --------------------------------------------------------------------------------------
    std::string roomName, ownerName, pwd;
    Ref<MapConfig> map;
    std::string winRule; // as shown
    uint32_t winTarget = 0, totalTime = 0;
    int32_t birthTime = 0, invincibleTime = 0;
    int32_t playerNum = 0, currentPlayerNum = 0;
    int32_t roomState = 1; // 2 while a battle runs
    bool isAdd = false;    // players may join while it runs
    int32_t isAddIndex() const { return isAdd ? 1 : 0; }
    int32_t isBalanceOpen = 0;

    // --- The modes -----------------------------------------------------------------------------------------------
    static bool isPersonal(int32_t id) {
        return id == RoomMode::PERSONAL || id == RoomMode::PERSONAL_SNIPER || id == RoomMode::PERSONAL_PISTOL;
    } // the room's sides mean nothing
    static bool isInfection(int32_t id) { return id == RoomMode::INFECTION || id == RoomMode::INFECTION_VARIANT; }
    static std::string modeNameId(int32_t id); // key
    static std::string modeKeyByIndex(int32_t id) { return modeNameId(id); }
    static std::string modeNameByIndex(int32_t id);
    static int32_t modeKeyIndex(int32_t id);
    static int32_t modeNameIndex(std::string_view shown);
    static std::string modeNameKey(std::string_view shown);
    int32_t modeIndex() const { return modeKeyIndex(modeId); }

    // --- Kinds of battle, which group the modes ------------------------------------------------------------------
    static std::string weaponByModeId(int32_t modeId);
    static int32_t weaponIdByModeId(int32_t modeId);
    static std::string weaponByIndex(int32_t kind);
    static int32_t weaponByName(std::string_view shown);

    // --- Win rules -----------------------------------------------------------------------------------------------
    static std::string winRuleByIndex(int32_t index);
    static int32_t winRuleIndex(std::string_view shown);
    static std::string winRuleKey(int32_t index);
    int32_t currentWinRuleIndex() const { return winRuleIndex(winRule); }

    void layout(ByteForm& form);

private:
    std::string modeName_;
};

} // namespace qm
