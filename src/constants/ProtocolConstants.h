/*
 * Lists the numbers by which a reply tells its outcome, grouped by the kind of request. The groups
 * are not disjoint, so a code has to be read together with the reply that carried it.
 */
#pragma once
#include <cstdint>

namespace qm {

/// Result codes in the server's replies.
struct ProtocolConstants {
    static constexpr int32_t SUCCESS = 99;
    // Zero is failure, but other refusals such as 7 or 126 are not zero, so a result has to be
    // compared with SUCCESS.
    static constexpr int32_t FAIL = 0;

    // --- Login and registration ----------------------------------------------------------------------------------
    static constexpr int32_t LOGIN_REPEAT = 2; // the account is logged in already
    static constexpr int32_t LOGIN_MAX_NUM = 3;
    static constexpr int32_t ALREADY_LOGOUT = 7;
    static constexpr int32_t OVERDUE = 88;
    static constexpr int32_t NICKNAME_REPEAT = 124;
    static constexpr int32_t REG_REPEAT = 125;
    static constexpr int32_t LOGIN_EOR = 126; // wrong account or password

    // --- Halls and rooms -----------------------------------------------------------------------------------------
    static constexpr int32_t LEAVE_AND_RESTORE = 4;
    static constexpr int32_t BATTLE_BEGIN = 5;
    static constexpr int32_t ZSERVER_SUC_HALL_FAIL = 6;
    static constexpr int32_t HASNT_ROOM = 8;
    static constexpr int32_t UP_MAX_NUM = 9;
    static constexpr int32_t ROOM_PASSWORD_ERROR = 10;
    static constexpr int32_t DONT_JOIN = 11;
    // The same number as LOGIN_EOR: 126 after a login means a wrong account or password.
    static constexpr int32_t DATA_ERROR = 126;

    // --- Crafting ------------------------------------------------------------------------------------------------
    static constexpr int32_t CRAFT_ALREADY_FINISHED = 16;
    static constexpr int32_t CRAFT_INVENTORY_FULL = 18;
    static constexpr int32_t CRAFT_UNFINISHED = 21;

    static constexpr int32_t SYS_ERROR = 127;
};

} // namespace qm
