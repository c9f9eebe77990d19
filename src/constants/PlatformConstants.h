#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace qm {

/// The editions, one for each portal that publishes the client, and the portals' pages.
struct PlatformConstants {
    static constexpr int32_t NOREG_TEST = 0;   // guests with a generated id
    static constexpr int32_t REG_TEST = 1;     // account and password; the mobile build
    static constexpr int32_t PLAYER_TEST = 99; // starts as edition 1
    static constexpr int32_t P_kelvo = 3, P_590 = 4, P_lumiq = 5, P_morvane = 6, P_6602 = 7, P_oakrun = 8,
                             P_taolinshe = 9, P_8731 = 10, P_beiqiaofcm = 11, P_maltor = 12, P_beiqiao = 13,
                             P_plaxiom = 14, P_lorimer = 15;

    // Edition 9: whether the player came through the game's official site.
    static constexpr int32_t isguanwang = 1, notguanwang = 0;

    /// A portal edition's word ("kelvo"); "" for the test editions and unknown ones.
    static std::string_view word(int32_t edition);

    /// The portals' pages. Each is a setting, "page." and its name here; without one only its path is known, which
    /// opens nothing. The start changes those that are not constant by the portal's own parameters.
    struct Statics {
        std::string P_KELVO_ENTRYURL, P_590_ENTRYURL, P_lumiq_ENTRYURL, P_morvane_ENTRYURL0, P_morvane_ENTRYURL1,
            P_6602_ENTRYURL, P_oakrun_ENTRYURL, P_taolinshe_ENTRYURL, P_maltor_ENTRYURL;
        std::string P_8731_ENTRYURL, P_beiqiaofcm_ENTRYURL, P_beiqiao_ENTRYURL, P_plaxiom_ENTRYURL, P_lorimer_ENTRYURL;

        // --- Payment ---------------------------------------------------------------------------------------------
        std::string P_KELVO_PAYURL, P_590_PAYURL, P_lumiq_PAYURL, P_morvane_PAYURL, P_6602_PAYURL, P_oakrun_PAYURL,
            P_taolinshe_PAYURL, P_8731_PAYURL, P_beiqiaofcm_PAYURL, P_verdance_PAYURL;
        std::string P_maltor_PAYURL, P_plaxiom_PAYURL, P_lorimer_PAYURL;
        std::string P_plaxiom_BASEPAYURL, P_lorimer_BASEPAYURL; // the server's id follows
        std::string P_beiqiao_OPEN_AMBER, P_beiqiao_OPEN_AMBER_YEAR;

        // --- Real names, installers of the portals' own clients --------------------------------------------------
        std::string P_KELVO_ADDICTION, P_MORVANE_ADDICTION, P_6602_ADDICTION, P_8731_ADDICTION;
        std::string P_kelvo_MICROCLIENT_URL, P_6602_MICROCLIENT_URL, P_8731_MICROCLIENT_URL;

        Statics();
    };
    static Statics& s();

    /// The page that an invitation link leads to; "" when there is none.
    static std::string getInviteLink();
};

} // namespace qm
