/*
 * Carries the ladder screens' requests to their listeners: matching, invitations, weapon upgrades
 * and the rest. One class serves all these types, so its fields are a common pool, and the type
 * decides which of them mean something. A sender makes the event, fills in the fields for its type
 * and then dispatches it.
 */
#pragma once
#include "platform/core/List.h"
#include "platform/loop/Event.h"

namespace qm {

class BattleResultVo;
class PlayerBattleVO;
class WeaponVO;

/// The ranked ladder.
class LadderEvent : public Event {
public:
    static constexpr const char* MATCH_SINGLE_GAME = "MATCH_SINGLE_GAME";
    static constexpr const char* MATCH_TEAM_GAME = "MATCH_TEAM_GAME";
    static constexpr const char* SET_MM_CLICK = "SET_MM_CLICK";
    static constexpr const char* CANCEL_SINGLE_GAME = "CANCEL_SINGLE_GAME";
    static constexpr const char* KING_CLICK = "KING_CLICK";
    static constexpr const char* CANCEL_TEAM_GAME = "CANCEL_TEAM_GAME";
    // RoomEvent uses the same text for this type, as it does for INVITE_CLICK and KICK_CLICK. A
    // listener that could get both classes can't tell them apart by type.
    static constexpr const char* READY_CLICK = "READY_CLICK";
    static constexpr const char* CREADY_CLICK = "CREADY_CLICK";
    static constexpr const char* LEAVE_CLICK = "LEAVE_CLICK";
    static constexpr const char* DETAIL_CLICK = "DETAIL_CLICK";
    static constexpr const char* LD_WPUP_CLICK = "LD_WPUP_CLICK";
    static constexpr const char* INVITE_CLICK = "INVITE_CLICK";
    static constexpr const char* KICK_CLICK = "KICK_CLICK";
    static constexpr const char* GO_WS = "GO_WS";
    static constexpr const char* ENTER_SINGLE_GAME = "ENTER_SINGLE_GAME";
    static constexpr const char* ENTER_TEAM_GAME = "ENTER_TEAM_GAME";
    static constexpr const char* RULE_CLICK = "RULE_CLICK";
    static constexpr const char* FAMOUS_CLICK = "FAMOUS_CLICK";
    static constexpr const char* LD_UPGRADE_W_CLICK = "LD_UPGRADE_W_CLICK";
    static constexpr const char* SURE_UPGRADE_CLICK = "SURE_UPGRADE_CLICK";
    static constexpr const char* CANCEL_UPGRADE_CLICK = "CANCEL_UPGRADE_CLICK";
    static constexpr const char* LADDER_ADD_FRIEND = "LADDER_ADD_FRIEND";
    static constexpr const char* SEASON_SELECTED = "SEASON_SELECTED";
    static constexpr const char* INVITE_SURE = "INVITE_SURE";
    static constexpr const char* INVITE_CANCEL = "INVITE_CANCEL";
    static constexpr const char* LD_WPUPITEM_CLICK = "LD_WPUPITEM_CLICK";
    static constexpr const char* RULE_TYPE_CLICK = "RULE_TYPE_CLICK";
    static constexpr const char* REINVITE_SURE = "REINVITE_SURE";
    static constexpr const char* REINVITE_CANCEL = "REINVITE_CANCEL";
    static constexpr const char* SELECT = "SELECT";

    // Sets none of the fields below. The mode and the map start at 0, which isn't the -1 for any,
    // so a sender that accepts any match has to set both itself.
    explicit LadderEvent(std::string type, bool bubbles = false, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    // What to match for: -1 for any; modeId -2 for any team battle, -3 for any bomb mission.
    int32_t modeId = 0, mapId = 0;

    // Both stay empty for types that aren't about a weapon.
    Ref<WeaponVO> w, nextWeapon; // to upgrade, and what it becomes
    Ref<PlayerBattleVO> player;  // KICK_CLICK
    Ref<BattleResultVo> result;  // LADDER_ADD_FRIEND
    List<std::string> inviteIds; // accounts
    // Shared by several types, so 0 may just mean that the sender left the number alone.
    int32_t status = 0, slot = 0, index = 0, weaponId = 0;
    std::string id;
};

} // namespace qm
