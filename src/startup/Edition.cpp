/*
 * Describes in one table how each edition of the game reads the parameters it is started with, and
 * carries those descriptions out. `of` finds the row for an id. `readFirstParameters` has to run
 * before `readLogin`, because the choice of login members and of the entry page can depend on the
 * `EntryID` that it stores. `readLogin` builds the login record from the row's members, complains
 * when the account is missing and hands the record to the hub. `chooseServer` picks the server
 * configuration from the same row.
 */
#include "startup/Edition.h"

#include "config/ServerConfig.h"
#include "constants/LanguageConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/core/Text.h"
#include "platform/services/Device.h"
#include "platform/services/Settings.h"
#include "startup/LoaderParameters.h"
#include "util/JavaScriptManager.h"
#include "zgamenet/logicServerData/LoginParams.h"

namespace qm {

namespace {

using Constants = PlatformConstants;
using Pages = PlatformConstants::Statics;
using Member = Edition::Member;

// Makes a record type into a function that a table row can name, so that each login fills a record
// of the type its edition needs.
template <class P>
Ref<Object> params() {
    return make<P>();
}
// Wraps a fixed page as a function, because rows may also choose their page at run time, as
// `morvaneEntry` does.
template <Edition::Page page>
Edition::Page at() {
    return page;
}

// --- Who is an adult ---------------------------------------------------------------------------------------------

/// Flags that tell adults by 1 and minors by 0.
int32_t byFlag(const Value& flag) { return flag.toInt32() == 1 ? 1 : flag.toInt32() == 0 ? 2 : 0; }
// Like `givenFcm`, this passes the page's number on as it is and ignores the login record, whereas
// `byFlag` turns a 0 into 2.
int32_t isAdult(const Object&) { return LoaderParameters::integer("isAdult"); }
int32_t givenFcm(const Object&) { return LoaderParameters::integer("fcm"); }

// --- Pages that the portal's parameters name ---------------------------------------------------------------------

void taolinshePages() {
    // Any other value leaves the entry page as it was. With the right one a setting comes first,
    // and "/startgame" stands in for a missing setting.
    if (LoaderParameters::integer("isguanwang") == Constants::isguanwang)
        Constants::s().P_taolinshe_ENTRYURL = Settings::text("page.taolinshe.official").value_or("/startgame");
}
void morvanePages() {
    // Relies on `EntryID` being stored already. `morvaneEntry` hands this page out for the same
    // entry "1".
    if (PreLoader::s().EntryID == "1")
        Constants::s().P_morvane_ENTRYURL1 = LoaderParameters::unescapedAddress("backurl");
}
/// The publisher's key ends in "@SITE_REGION".
void maltorPages() {
    const std::string key = LoaderParameters::text("api_key");
    // A key such as "k1@maltor512_us" gives "maltor512" and "us". Without an "@", `find` gives
    // `npos`, which wraps to 0 when 1 is added, so the whole key is split.
    std::vector<std::string> words = split(std::string_view(key).substr(key.find('@') + 1), "_");
    // A key with no region gets an empty one, and further words are dropped, so that both indexes
    // below exist.
    words.resize(2);
    const std::string site = words[0], region = words[1] == "us" ? "en" : words[1];
    // Only this site gets a payment page of its own. The next one sets just the entry page, and
    // for any other site both stay as they were.
    if (site == "maltor512") {
        const std::string home = Settings::text("page.maltor").value_or("") + "/" + region;
        // Uses the region after its change: "maltor512_us" ends up as "source=qmtw@maltor512_en_1"
        // below the "/en" folder.
        Constants::s().P_maltor_PAYURL = home + "/pay/vd/?source=qmtw@" + site + "_" + region + "_1";
        Constants::s().P_maltor_ENTRYURL = home + "/vd";
    } else if (site == "friendhall") {
        Constants::s().P_maltor_ENTRYURL = Settings::text("page.friendhall").value_or("");
    }
    // Lowered before the comparison, so "CN" and "cn" both select `LAN_CHS`. Other languages are
    // stored in lower case.
    const std::string language = toLower(LoaderParameters::text("lang"));
    PreLoader::s().LANGUAGE = language == "cn" ? LanguageConstants::LAN_CHS : language;
}
// Needs `InnerSID`, which is why `readFirstParameters` stores it before it calls this. The same
// holds for `lorimerPages`.
void plaxiomPages() { Constants::s().P_plaxiom_PAYURL = Constants::s().P_plaxiom_BASEPAYURL + PreLoader::s().InnerSID; }
void lorimerPages() { Constants::s().P_lorimer_PAYURL = Constants::s().P_lorimer_BASEPAYURL + PreLoader::s().InnerSID; }

// --- Login parameters --------------------------------------------------------------------------------------------

#define MEMBERS(name, ...)                                 \
    std::span<const Member> name() {                       \
        static constexpr Member members[] = {__VA_ARGS__}; \
        return members;                                    \
    }
// The first word names the member of the login record, the second the page parameter that fills
// it: {"sid", "server"} stores `server` as `sid`. With `fixed`, the second word is itself the
// value. The arrays are static, so the spans stay valid after the return.
MEMBERS(kelvo, {"id", "qx"}, {"sid", "server"}, {"t", "time"}, {"tkn", "token"})
MEMBERS(p590, {"p", "590", Member::fixed}, {"s", "innersid"}, {"t", "time"}, {"sn", "sign"})
MEMBERS(lumiq, {"p", "lumiq", Member::fixed}, {"s", "innersid"})
MEMBERS(morvaneClient, {"id", "id"}, {"sid", "innersid"}, {"ent", "0", Member::fixed}, {"nm", "name"}, {"t", "time"},
        {"fm", "fm"}, {"sign", "sign"})
MEMBERS(morvaneHall, {"id", "id"}, {"sid", "innersid"}, {"ent", "1", Member::fixed}, {"gm", "game"}, {"t", "time"},
        {"fm", "fm"}, {"svr", "server"}, {"burl", "backurl"}, {"dsid", "mvservId"}, {"tkn", "tocken"}, {"sign", "sign"})
MEMBERS(morvaneOther, {"id", "id"}, {"sid", "innersid"})
MEMBERS(p6602, {"id", "id"}, {"t", "time"}, {"cm", "cm"}, {"site", "", Member::fixed}, {"sign", "flag"},
        {"sid", "innersid"})
MEMBERS(oakrun, {"id", "id", Member::unescaped}, {"sid", "innersid"}, {"t", "time"}, {"fcm", "fcm"}, {"flag", "flag"})
MEMBERS(taolinshe, {"id", "id"}, {"sid", "innersid"}, {"t", "time"}, {"flag", "flag"})
MEMBERS(p8731, {"id", "id"}, {"sid", "innersid"}, {"t", "time"}, {"sign", "sign"})
MEMBERS(beiqiaofcm, {"id", "id"}, {"sid", "innersid"}, {"t", "time"}, {"sign", "sign"}, {"a1", "a1"}, {"from", "from"},
        {"surl", "siteurl"})
MEMBERS(maltor, {"id", "id"}, {"sid", "innersid"}, {"t", "time"}, {"apikey", "api_key"}, {"appid", "app_id"},
        {"authkey", "auth_key"}, {"paykey", "pay_key"}, {"xmlurl", "xml_url"})
MEMBERS(beiqiao, {"id", "id"}, {"sid", "innersid"}, {"ok", "openkey"}, {"pf", "pf"}, {"pfk", "pfkey"})
MEMBERS(plaxiom, {"id", "account", Member::decoded}, {"sid", "serverid"}, {"t", "tstamp"}, {"tkn", "ticket"},
        {"agid", "agentid"}, {"fcm", "fcm"})
MEMBERS(lorimer, {"id", "account", Member::decoded}, {"n", "nickname", Member::decoded}, {"sid", "serverid"},
        {"t", "tstamp"}, {"tkn", "ticket"}, {"agid", "agentid"}, {"fcm", "fcm"})
#undef MEMBERS

std::span<const Member> morvane() {
    // Decided at login, by the entry the player came through. Any entry but "0" and "1", an empty
    // one included, sends just `id` and `sid`.
    const std::string& entry = PreLoader::s().EntryID;
    return entry == "0" ? morvaneClient() : entry == "1" ? morvaneHall() : morvaneOther();
}
// Null for other entries: `askForAccount` then shows its message and opens no page.
Edition::Page morvaneEntry() {
    const std::string& entry = PreLoader::s().EntryID;
    return entry == "0" ? &Pages::P_morvane_ENTRYURL0 : entry == "1" ? &Pages::P_morvane_ENTRYURL1 : nullptr;
}

// --- The editions ------------------------------------------------------------------------------------------------

constexpr Edition EDITIONS[] = {
    {.id = Constants::NOREG_TEST},
    {.id = Constants::REG_TEST},
    {.id = Constants::PLAYER_TEST},
    {.id = Constants::P_kelvo,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsPkelvo>,
     .members = kelvo,
     .account = {"qx"},
     .entryPage = at<&Pages::P_KELVO_ENTRYURL>,
     .fcm = isAdult,
     .server = "server"},
    {.id = Constants::P_590,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsPlatform>,
     .members = p590,
     .account = {"id"},
     .entryPage = at<&Pages::P_590_ENTRYURL>,
     .playerId = "id",
     .server = "innersid"},
    {.id = Constants::P_lumiq,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsPlatform>,
     .members = lumiq,
     .playerId = "id",
     .server = "innersid"},
    {.id = Constants::P_morvane,
     .innerSid = "innersid",
     .entry = "entry",
     .correctPages = morvanePages,
     .makeParams = params<LoginParamsPmorvane>,
     .members = morvane,
     .account = {"id"},
     .entryPage = morvaneEntry,
     .fcm = [](const Object& params) { return byFlag(get(params, "fm")); },
     .server = "innersid"},
    {.id = Constants::P_6602,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsP6602>,
     .members = p6602,
     .account = {"id"},
     .entryPage = at<&Pages::P_6602_ENTRYURL>,
     .fcm =
         [](const Object& params) {
             // Compared as text, so only exactly "1" or "2" counts. All else, such as "01", gives
             // 0.
             const std::string cm = get(params, "cm").toText();
             return cm == "1" ? 1 : cm == "2" ? 2 : 0;
         },
     .server = "innersid"},
    {.id = Constants::P_oakrun,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsPoakrun>,
     .members = oakrun,
     .account = {"id"},
     .entryPage = at<&Pages::P_oakrun_ENTRYURL>,
     .fcm = [](const Object& params) { return get(params, "fcm").toText() == "1" ? 1 : 0; },
     .server = "innersid"},
    {.id = Constants::P_taolinshe,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .correctPages = taolinshePages,
     .makeParams = params<LoginParamsPtaolinshe>,
     .members = taolinshe,
     .account = {"id"},
     .entryPage = at<&Pages::P_taolinshe_ENTRYURL>,
     .server = "innersid"},
    {.id = Constants::P_8731,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsP8731>,
     .members = p8731,
     .account = {"id"},
     .entryPage = at<&Pages::P_8731_ENTRYURL>,
     .fcm = isAdult,
     .server = "innersid"},
    {.id = Constants::P_beiqiaofcm,
     .innerSid = "innersid",
     .tellsMicroClient = true,
     .makeParams = params<LoginParamsPbeiqiaofcm>,
     .members = beiqiaofcm,
     .account = {"id"},
     .entryPage = at<&Pages::P_beiqiaofcm_ENTRYURL>,
     .fcm = [](const Object& params) { return byFlag(get(params, "a1")); },
     .server = "innersid"},
    {.id = Constants::P_maltor,
     .innerSid = "innersid",
     .entry = "entry",
     .correctPages = maltorPages,
     .makeParams = params<LoginParamsPmaltor>,
     .members = maltor,
     .account = {"id"},
     .entryPage = at<&Pages::P_maltor_ENTRYURL>,
     .server = "innersid"},
    {.id = Constants::P_beiqiao,
     .innerSid = "innersid",
     .entry = "pf",
     .makeParams = params<LoginParamsPbeiqiao>,
     .members = beiqiao,
     .account = {"id"},
     .entryPage = at<&Pages::P_beiqiao_ENTRYURL>,
     .server = "innersid"},
    {.id = Constants::P_plaxiom,
     .innerSid = "serverid",
     .correctPages = plaxiomPages,
     .makeParams = params<LoginParamsPplaxiom>,
     .members = plaxiom,
     .account = {"account"},
     .entryPage = at<&Pages::P_plaxiom_ENTRYURL>,
     .fcm = givenFcm,
     .server = "serverid"},
    {.id = Constants::P_lorimer,
     .innerSid = "serverid",
     .correctPages = lorimerPages,
     .makeParams = params<LoginParamsPlorimer>,
     .members = lorimer,
     .account = {"account", "nickname"},
     .entryPage = at<&Pages::P_lorimer_ENTRYURL>,
     .fcm = givenFcm,
     .server = "serverid"},
};

Value converted(const Member& member) {
    // Comes before the lookup, since `parameter` holds the value here and not the name of a
    // parameter.
    if (member.form == Member::fixed) return member.parameter;
    Value given = LoaderParameters::get(member.parameter);
    // A missing parameter is passed on as missing, before the decoding below would make text of
    // it.
    if (member.form == Member::given || given.none()) return given;
    return member.form == Member::decoded ? percentDecode(given.toText()) : LoaderParameters::unescaped(given.toText());
}

} // namespace

// The reference points into the constant table, so it may be kept for as long as the program runs.
// An id without a row throws, so a new edition needs a row first.
const Edition& Edition::of(int32_t id) {
    for (const Edition& edition : EDITIONS)
        if (edition.id == id) return edition;
    throw Error("Found error platform!!");
}

// The order matters: `correctPages` builds addresses from the `InnerSID` and `EntryID` stored just
// above it. A name that the row leaves empty leaves the stored fact untouched.
void Edition::readFirstParameters() const {
    PreLoader::Statics& facts = PreLoader::s();
    if (!innerSid.empty()) facts.InnerSID = LoaderParameters::text(innerSid);
    if (!entry.empty()) facts.EntryID = LoaderParameters::text(entry);
    if (tellsMicroClient) facts.isMC = LoaderParameters::text("ismc") == "1";
    if (correctPages) correctPages();
}

void Edition::logName() const {
    if (std::string_view word = PlatformConstants::word(id); !word.empty())
        debugLine("------" + std::string(word) + "接入参数解析:-----");
}

Value Edition::login() const {
    Ref<Object> params = makeParams();
    // The record gets its members in the order of the list, with each value converted as its entry
    // says.
    for (const Member& member : members()) set(*params, member.name, converted(member));
    return params;
}

void Edition::readLogin() const {
    QMGameEngine::Statics& hub = QMGameEngine::s();
    logName();
    // Rows without a record type have no login to read: the hub's player, `fcm` and parameters
    // stay as they were.
    if (!makeParams) return;
    if (id == PlatformConstants::P_morvane) {
        const std::string& kind = PreLoader::s().EntryID;
        if (kind == "0" || kind == "1")
            debugLine(kind == "0" ? "------morvane微端接入:-----" : "------morvane大厅接入:-----");
    }
    if (!playerId.empty()) hub.PlayerID = LoaderParameters::text(playerId);
    if (id == PlatformConstants::P_taolinshe) hub.isguanwan = LoaderParameters::integer("isguanwang");

    Value params = login();
    // The message doesn't end the login. The record still goes to the hub below, even with its
    // account missing.
    if (lacksAccount(params)) askForAccount();
    // Some of these functions read members of the record, so it must be filled by now. Without a
    // function the hub keeps its `fcm`.
    if (fcm) hub.fcm = fcm(*params.object());
    hub.PlatformParams = params;
}

// Each parameter named in `account` has to be filled: where a row names "account" and "nickname",
// an empty nickname is enough to fail. Unused places in `account` are skipped, and a row that
// names none passes.
bool Edition::lacksAccount(const Value& params) const {
    for (std::string_view parameter : account)
        if (!parameter.empty() && LoaderParameters::empty(parameter)) return true;
    // The parameter may be there while the converted `id` is empty. Rows with a `playerId` are
    // exempt, since they keep the player in the hub: the list `p590` has no `id` member at all and
    // would fail here each time.
    return !account[0].empty() && playerId.empty() && get(*params.object(), "id").toText().empty();
}

void Edition::askForAccount() const {
    const std::string text = id == PlatformConstants::P_morvane
                                 ? "帐号信息错误!"
                                 : LanguageConstants::getText(LanguageConstants::KEY_AccountInfoError);
    JavaScriptManager::call("alert", text);
    // Called without a check, so a row that names an `account` must also give an `entryPage`.
    Page page = entryPage();
    // A page is a pointer to a member, so its address is read only now and includes what
    // `correctPages` changed. A null page or an empty address opens nothing.
    if (page && !(PlatformConstants::s().*page).empty()) Device::openUrl(PlatformConstants::s().*page);
}

// The server's name gets an "S" in front, so a parameter of 12 asks for "S12", in the group named
// by "p" and the edition's word. Rows without a server parameter use the test server.
void Edition::chooseServer(const std::string& configuration) const {
    if (server.empty()) ServerConfig::choose(configuration, "test", "test1");
    else
        ServerConfig::choose(configuration, "p" + std::string(PlatformConstants::word(id)),
                             "S" + LoaderParameters::text(server));
}

} // namespace qm
