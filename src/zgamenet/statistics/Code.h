#pragma once
#include <array>
#include <string>

namespace qm {

/// The event ids of the usage statistics, as texts. A family sorts one measured value into buckets: `inBucket` names
/// the id. A key begins with the server id or the day, as each group says.
struct Code {
    using Id = const char*;
    template <size_t count>
    using Family = std::array<Id, count>;

    /// The first bucket whose bound the value is below, else the last.
    template <size_t count>
    static constexpr Id inBucket(const Family<count>& family, const std::array<double, count - 1>& bounds,
                                 double value) {
        size_t bucket = 0;
        while (bucket < bounds.size() && value >= bounds[bucket]) ++bucket;
        return family[bucket];
    }

    // --- Start, runtime and GPU; by server and day unless said otherwise -----------------------------------------
    static constexpr Id PLUGIN_VERSION = "3001"; // by server and version
    static constexpr Id BROWSER_VERSION = "3002";
    static constexpr Id OS_VERSION = "3003";
    static constexpr Id DOWNLOAD_PLUGINPLAYER = "3004";
    static constexpr Id UPDATED_SUC_PLUGINPLAYER = "3005";
    static constexpr Id SET_HARDWARE_SUC_PLUGINPLAYER = "3006";
    static constexpr Id HARDWARE_CLOSED_PLUGINPLAYER = "3007";
    static constexpr Id EXTERNAL_INTERFACE_ERROR = "3008";    // by server
    static constexpr Id GPUSTAGE_RENDER_MODE = "3034";        // by day and driver
    static constexpr Id CPU_BOTTLENECT = "3035";              // by day
    static constexpr Id GPU_BOTTLENECT = "3036";              // by day
    static constexpr Id MAIN_REEL_LOAD_FAIL = "1001";         // by server
    static constexpr Id GPUSTAGE_INIT_FAIL = "1006";          // by server
    static constexpr Id ROOKIE_GPUSTAGE_RENDER_MODE = "1020"; // by server and driver
    static constexpr Id PRELOAD_START = "2001";
    static constexpr Family<4> PRELOAD_COMPLETE_COST{"2002", "2003", "2004", "2005"};

    // --- Relay connections and the network; by server and hour unless said otherwise -----------------------------
    static constexpr Id TRY_CONNECT_ZSERVER = "3009"; // by server and day, the next two too
    static constexpr Id CONNECT_ZSERVERS_SUC = "3010";
    static constexpr Id CONNECT_ZSERVERS_FAIL = "3011";
    static constexpr Id HANDLE_SERVER_MESSAGE_ERROR = "3020"; // by day, step and error
    static constexpr Id ZNET_SUCCESS_NULL = "1002";
    static constexpr Id ZNET_FAILURE = "1003";
    static constexpr Id USER_ISP = "1004";  // by server and provider
    static constexpr Id USER_AREA = "1005"; // by server and area
    static constexpr Id ZNET_SOCKET_CLOSE = "1008";
    static constexpr Id PLAYER_BATTLESTATE_P2P_SEND = "1015";
    static constexpr Id PLAYER_BATTLESTATE_SERVER_BROADCAST_SEND = "1016";
    static constexpr Id RECEIVE_P2P_BATTLESTATE_FIRST = "1017";
    static constexpr Id RECEIVE_SERVER_BROADCAST_BATTLESTATE_FIRST = "1018";
    static constexpr Family<7> ZNET_INIT_SUC_COST{"1021", "1022", "1023", "1024", "1025", "1026", "1027"};
    static constexpr Family<6> RTT_BETWEEN_CLIENT_TO_SERVER{"1051", "1052", "1053", "1054", "1055", "1056"};
    static constexpr Family<6> TCP_RTT{"1061", "1062", "1063", "1064", "1065", "1066"};
    static constexpr Family<6> UDP_RTT{"1071", "1072", "1073", "1074", "1075", "1076"};
    static constexpr Family<3> TRANS_UNRECEIVE{"1081", "1082", "1083"}; // by day

    // --- Battle --------------------------------------------------------------------------------------------------
    static constexpr Id BATTLE_ENTERFRAME_ERROR = "3021"; // by day and error, as the next
    static constexpr Id BATTLE_USERDATA_ERROR = "3030";
    static constexpr Id START_BATTLE = "3031"; // by day, the next two too
    static constexpr Id TOBE_BATTLE = "3032";
    static constexpr Id ENTER_BATTLE = "3033";
    static constexpr Family<3> BATTLE_FRAME_RATE{"1009", "1010", "1011"}; // by server and day, up to "2061"
    static constexpr Family<3> TRAIN_FRAME_RATE{"1012", "1013", "1014"};
    static constexpr Family<3> VIEW_LEVEL{"1031", "1032", "1033"};
    static constexpr Family<7> MOUSE_MOVE_EVENT_INTERVAL{"1041", "1042", "1043", "1044", "1045", "1046", "1047"};
    static constexpr Id ROBOT_BATTLE_START = "2060";
    static constexpr Id ROBOT_BATTLE_OVER = "2061";
    static constexpr Id START_BATTLE_RES_LOAD = "2100"; // by server and hour, the next too
    static constexpr Family<7> BATTLE_RES_LOAD_COST{"2101", "2102", "2103", "2104", "2105", "2106", "2107"};
    static constexpr Id LADDER_PROXY_ERROR = "2333"; // by day, message and error
    static constexpr Family<7> RENDER_BENCHMARK_SCORE{"3022", "3023", "3024", "3025", "3026", "3027", "3028"};

    // --- Loading; by server and day, what came from the backup root by server and hour ---------------------------
    static constexpr Id START_RES_LOADING = "2006";
    static constexpr Id CONFIG_LOAD_COMPLETE = "2007";
    static constexpr Id UI_RES_LOAD_COMLETE = "2008";
    static constexpr Family<7> UICONFIG_RES_LOAD_COST{"2111", "2112", "2113", "2114", "2115", "2116", "2117"};
    static constexpr Id LOAD_VERSION_FROM_BACKUP = "2014";
    static constexpr Id LOAD_CONFIG_FROM_BACKUP = "2015";
    static constexpr Id LOAD_UI_FROM_BACKUP = "2016";
    static constexpr Id LOAD_ACHI_FROM_BACKUP = "2017";
    static constexpr Id LOAD_ANIM_FROM_BACKUP = "2018";
    static constexpr Id LOAD_MAPRES_FROM_BACKUP = "2019";
    static constexpr Id LOAD_MONSTERRES_FROM_BACKUP = "2069";
    static constexpr Id LOAD_CHANNELRES_FROM_BACKUP = "2070";
    static constexpr Id LOAD_TRAINRES_FROM_BACKUP = "2071";
    static constexpr Family<6> LOADED_TRAINING_RES_COST{"2023", "2024", "2025", "2026", "2027", "2028"};

    // --- Login, by edition; by server and day, as all that follows -----------------------------------------------
    static constexpr Id ACCOUNT590_CHECK_SUC = "2010", ACCOUNT590_CHECK_FAIL = "2011";
    static constexpr Id ACCOUNTkelvo_CHECK_SUC = "2012", ACCOUNTkelvo_CHECK_FAIL = "2013";
    static constexpr Id ACCOUNTlumiq_CHECK_SUC = "2072", ACCOUNTlumiq_CHECK_FAIL = "2073";
    static constexpr Id ACCOUNT6602_CHECK_SUC = "2074", ACCOUNT6602_CHECK_FAIL = "2075";
    static constexpr Id ACCOUNToakrun_CHECK_SUC = "2076", ACCOUNToakrun_CHECK_FAIL = "2077";
    static constexpr Id ACCOUNTtaolinshe_CHECK_SUC = "2078", ACCOUNTtaolinshe_CHECK_FAIL = "2079";
    static constexpr Id ACCOUNTmorvane_CHECK_SUC = "2080", ACCOUNTmorvane_CHECK_FAIL = "2081";
    static constexpr Id ACCOUNT8731_CHECK_SUC = "2082", ACCOUNT8731_CHECK_FAIL = "2083";
    static constexpr Id ACCOUNTmaltor_CHECK_SUC = "2084", ACCOUNTmaltor_CHECK_FAIL = "2085";

    // --- New players, training, guides and invitations -----------------------------------------------------------
    static constexpr Id CREATED_CHARACTER = "2020";
    static constexpr Family<5> CREATED_CHARACTER_COST{"2062", "2063", "2064", "2065", "2066"};
    static constexpr Id ENTER_TRAINING_CAMP = "2021";
    static constexpr Id SKIP_TRAINING_CAMP = "2022";
    static constexpr Id QUIT_TRAINING = "2030";
    static constexpr Id TRAIN_STEP_INTRO = "2031";
    static constexpr Id TRAIN_STEP_MOVE_LEFT = "2032";
    static constexpr Id TRAIN_STEP_MOVE_RIGHT = "2033";
    static constexpr Id TRAIN_STEP_MOVE_FORWARD = "2034";
    static constexpr Id TRAIN_STEP_MOVE_BACK = "2035";
    static constexpr Id TRAIN_STEP_MOVE_ALONG_LINE = "2036";
    static constexpr Id TRAIN_STEP_JUMP = "2037";
    static constexpr Id TRAIN_STEP_SQUAT = "2038";
    static constexpr Id TRAIN_STEP_CUT = "2039";
    static constexpr Id TRAIN_STEP_NORMAL_SHOOT = "2040";
    static constexpr Id TRAIN_STEP_GRENADE = "2042";
    static constexpr Id TASK_GUIDE_STEP_1 = "2045";
    static constexpr Id TASK_GUIDE_STEP_2 = "2046";
    static constexpr Id TASK_GUIDE_STEP_3 = "2047";
    static constexpr Id TASK_GUIDE_STEP_4 = "2048";
    static constexpr Id CHANNEL_GUIDE_STEP_1 = "2049";
    static constexpr Id CHANNEL_GUIDE_STEP_2 = "2050";
    static constexpr Id HALL_GUIDE_STEP_1 = "2051";
    static constexpr Id HALL_GUIDE_STEP_2 = "2052";
    static constexpr Id HALL_GUIDE_STEP_3 = "2053";
    static constexpr Family<3> NEW_PLAYER_lEVEL{"4001", "4002", "4003"};
    static constexpr Family<24> TUTORIAL_STEP{"5010", "5020", "5030", "5040", "5050", "5060", "5070", "5080",
                                              "5090", "5100", "5110", "5120", "5130", "5140", "5150", "5160",
                                              "5170", "5180", "5190", "5200", "5210", "5220", "5230", "5240"};
    static constexpr Family<5> INVITE_STEP{"6001", "6002", "6003", "6004", "6005"};

    static constexpr Id ID_MISS = "7000"; // the goods id follows
};

} // namespace qm
