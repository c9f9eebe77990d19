#pragma once
#include "platform/loop/Event.h"

namespace qm {

struct PbRcut;

/// Clans and their squads. Popups outside the clan screen send them on its root; one may be completed on its way and
/// sent on.
class TeamEvents : public Event {
public:
    static constexpr const char* GET_TEAMS_INFO = "GET_TEAMS_INFO";
    static constexpr const char* GET_TEAM_INFO = "GET_TEAM_INFO";
    static constexpr const char* GET_RECRUIT_INFO = "GET_RECRUIT_INFO";
    static constexpr const char* GET_TEAM_BATTLE_INFO = "GET_TEAM_BATTLE_INFO";
    static constexpr const char* GET_TEAM_BATTLE_ROOMS = "GET_TEAM_BATTLE_ROOMS";
    static constexpr const char* JOIN_SQUAD = "JOIN_SQUAD";
    static constexpr const char* READY_CLICK = "READY_CLICK";
    static constexpr const char* CREADY_CLICK = "CREADY_CLICK";
    static constexpr const char* START_MATCH = "START_MATCH";
    static constexpr const char* CANCEL_MATCH = "CANCEL_MATCH";
    static constexpr const char* INVITE_CLICK = "INVITE_CLICK";
    static constexpr const char* KICK_CLICK = "KICK_CLICK";
    static constexpr const char* CREATE_TEAM = "CREATE_TEAM";
    static constexpr const char* EXPAND_TEAM_VOLUME = "EXPAND_TEAM_VOLUME";
    static constexpr const char* APPLY_JOIN_TEAM = "APPLY_JOIN_TEAM";
    static constexpr const char* QUIT_TEAM = "QUIT_TEAM";
    static constexpr const char* DISMISS = "DISMISS";
    static constexpr const char* MEMBER_MANAGE = "MEMBER_MANAGE";
    static constexpr const char* AGREE_TEAM_APPLY = "AGREE_TEAM_APPLY";
    static constexpr const char* AGREE_ALL = "AGREE_ALL";
    static constexpr const char* CANCEL_APPLY = "CANCEL_APPLY";
    static constexpr const char* EDIT_ANNOUNCE = "EDIT_ANNOUNCE";
    static constexpr const char* PUBLISH_RECRUIT = "PUBLISH_RECRUIT";
    static constexpr const char* CANCEL_RECRUIT = "CANCEL_RECRUIT";
    static constexpr const char* ASSIGN_AWARD = "ASSIGN_AWARD";
    static constexpr const char* GET_MEMBBER_GIFT = "GET_MEMBBER_GIFT";
    static constexpr const char* GET_TEAM_APPLY = "GET_TEAM_APPLY";

    explicit TeamEvents(std::string type, bool bubbles = true, bool cancelable = false)
        : Event(std::move(type), bubbles, cancelable) {}

    int32_t index = 0; // a row, an option, a level
    int32_t id = 0;    // clan or squad; JOIN_SQUAD: -1 for any
    int32_t oper = 0;  // what to do: a post, an answer, an order
    std::string userId, name, playerName, awardName;
    double time = 0;
    Ref<PbRcut> recruitInfo;

    Ref<Event> clone() const override { return make<TeamEvents>(*this); }
};

} // namespace qm
