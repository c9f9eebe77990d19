/*
 * Fills each worker's set of portal page addresses. The constructor walks PAGES, and page() asks
 * the settings for each name and falls back to the listed path. The filled strings can be changed
 * afterwards for that worker, while word() reads a fixed table. getInviteLink() asks page() anew
 * at each call.
 */
#include "constants/PlatformConstants.h"

#include "hub/PreLoader.h"
#include "platform/core/PerWorker.h"
#include "platform/services/Settings.h"
#include "util/JavaScriptManager.h"

namespace qm {

namespace {

// The name "invite" is looked up as "page.invite"; the path is used only when there is no such
// setting.
std::string page(std::string_view name, std::string_view path) {
    return Settings::text("page." + std::string(name)).value_or(std::string(path));
}

using Pages = PlatformConstants::Statics;
// One row: the member pointer says which string of Statics the constructor fills.
struct Page {
    std::string Pages::* member;
    std::string_view name, path;
};
// The setting's name is made from the member's own name, so renaming a member also renames its
// setting.
#define PAGE(name, path) {&Pages::name, #name, path}
// A string of Statics without a row here would stay empty.
constexpr Page PAGES[] = {
    PAGE(P_KELVO_ENTRYURL, "/games/103119"),
    PAGE(P_590_ENTRYURL, "/590app/Bridge.html"),
    PAGE(P_lumiq_ENTRYURL, "/games/qm/"),
    PAGE(P_morvane_ENTRYURL0, ""),
    PAGE(P_morvane_ENTRYURL1, "/"),
    PAGE(P_6602_ENTRYURL, "/qm/"),
    PAGE(P_oakrun_ENTRYURL, ""),
    PAGE(P_taolinshe_ENTRYURL, "/game/qm"),
    PAGE(P_maltor_ENTRYURL, ""),
    PAGE(P_8731_ENTRYURL, "/"),
    PAGE(P_beiqiaofcm_ENTRYURL, ""),
    PAGE(P_beiqiao_ENTRYURL, ""),
    PAGE(P_plaxiom_ENTRYURL, "/"),
    PAGE(P_lorimer_ENTRYURL, "/"),

    PAGE(P_KELVO_PAYURL, "/?g=&s="),
    PAGE(P_590_PAYURL, "/590app/pay.html"),
    PAGE(P_lumiq_PAYURL, "/reg_order.xhtml?gid=&serverId="),
    PAGE(P_morvane_PAYURL, "/userChooseMethodAction.action?product="),
    PAGE(P_6602_PAYURL, "/qm/?je=&serverid="),
    PAGE(P_oakrun_PAYURL, ""),
    PAGE(P_taolinshe_PAYURL, "/pay/pay"),
    PAGE(P_8731_PAYURL, "/orders/index/gid/18"),
    PAGE(P_beiqiaofcm_PAYURL, ""),
    PAGE(P_verdance_PAYURL, "/payment/"),
    PAGE(P_maltor_PAYURL, ""),
    PAGE(P_plaxiom_PAYURL, ""),
    PAGE(P_lorimer_PAYURL, ""),
    PAGE(P_plaxiom_BASEPAYURL, "/?gid=18&sid="),
    PAGE(P_lorimer_BASEPAYURL, "/index.php?gameid=3&zid="),
    PAGE(P_beiqiao_OPEN_AMBER, "/?aid="),
    PAGE(P_beiqiao_OPEN_AMBER_YEAR, "/?aid="),

    PAGE(P_KELVO_ADDICTION, "/user/fcm/"),
    PAGE(P_MORVANE_ADDICTION, "/user/index.do"),
    PAGE(P_6602_ADDICTION, "/user/realname"),
    PAGE(P_8731_ADDICTION, "/users/realname"),
    PAGE(P_kelvo_MICROCLIENT_URL, ""),
    PAGE(P_6602_MICROCLIENT_URL, ""),
    PAGE(P_8731_MICROCLIENT_URL, ""),
};
#undef PAGE

// Indexed by edition id, so the order has to follow the P_ constants. Ids 0 to 2 are blank, and
// the first portal, id 3, is the fourth entry.
constexpr std::string_view WORDS[] = {"",        "",        "",        "kelvo",     "590",  "lumiq",
                                      "morvane", "6602",    "oakrun",  "taolinshe", "8731", "beiqiaofcm",
                                      "maltor",  "beiqiao", "plaxiom", "lorimer"};

} // namespace

std::string_view PlatformConstants::word(int32_t edition) {
    // The range check also catches -1, the edition before the start has set it, and 99, the player
    // test.
    return edition >= 0 && edition < static_cast<int32_t>(std::size(WORDS)) ? WORDS[edition] : "";
}

PlatformConstants::Statics::Statics() {
    for (const Page& known : PAGES) this->*known.member = page(known.name, known.path);
}

PlatformConstants::Statics& PlatformConstants::s() { return perWorker<Statics>(); }

std::string PlatformConstants::getInviteLink() {
    // Depends on the edition, so PLATFORM has to be set before the first call.
    if (PreLoader::s().PLATFORM != P_taolinshe) return JavaScriptManager::getLocation();
    return page("invite", "/taolinshe/ChooseServer.html");
}

} // namespace qm
