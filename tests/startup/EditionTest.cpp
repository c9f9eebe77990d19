/*
 * Plays the start of each edition with the parameters a web page would hand over. open stores them
 * as settings, readFirstParameters and readLogin take them from there, and chooseServer picks an
 * entry of the server configuration, in that order. The results are not returned but land in
 * shared singletons such as QMGameEngine, ServerConfig and PlatformConstants, where the tests read
 * them. Most cases are rows of one table; the tests after it cover corrected page addresses and
 * input that must be refused.
 */
#include "startup/Edition.h"

#include "config/ServerConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/services/Settings.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

/// What the page hands over ("id=ann&t=5"), and what the login and the choice of a server make of it.
struct Start {
    int32_t edition;
    std::string page;
    std::string login; // members that are not empty, as JSON
    int32_t fcm;
    std::string server; // keys of the configuration
};
// gtest finds this overload by the type of its argument and uses it to describe a row when a test
// fails.
void PrintTo(const Start& given, std::ostream* out) { *out << "edition " << given.edition << " " << given.page; }

// Leaves out members that do not count as true, and gives "" when there is no login object. A
// numeric 0 is dropped, as with fcm=0 in edition 15, while the text '0' stays, as with entry=0 in
// edition 6. Single quotes spare the table its escapes.
std::string filled(const Value& params) {
    Value members;
    if (!params.object()) return "";
    const Value record = toRecord(*params.object());
    for (auto& [name, value] : record.members())
        if (value.isTrue()) members.set(name, value);
    return replaceAll(json::write(members), "\"", "'");
}

struct Editions : testing::TestWithParam<Start> {
    static void open(const std::string& page) {
        for (const std::string& pair : splitList(page, "&")) {
            // Cuts at the first equals sign and stores the value as written, still percent-coded.
            // Decoding is left to the edition: the row for 8 expects 'an n' from an%20n.
            const size_t end = pair.find('=');
            Settings::set("loader." + pair.substr(0, end), pair.substr(end + 1));
        }
    }
};

TEST_P(Editions, TakeTheirLoginAndServerFromThePage) {
    const Start& given = GetParam();
    open(given.page);
    const Edition& edition = Edition::of(given.edition);
    edition.readFirstParameters();
    edition.readLogin();
    EXPECT_EQ(filled(QMGameEngine::s().PlatformParams), given.login);
    EXPECT_EQ(QMGameEngine::s().fcm, given.fcm);

    const std::vector<std::string> keys = split(given.server, "/");
    // Offers just the server that the row names, so an edition that looks under other keys does
    // not find it. For "p590/S4" the outer key is p590 and the inner one S4.
    edition.chooseServer("{'" + keys[0] + "':{'" + keys[1] + "':{'uri':'host','res':'here/','ver':'7'}}}");
    EXPECT_EQ(ServerConfig::s().res_url, "here/");
}

// An edition has several rows where a parameter changes the outcome. In edition 6, entry=2 keeps
// time and fm out of the login and gives fcm 2; in edition 7, cm=2 gives 2 and cm=3 gives 0.
const Start starts[] = {
    {0, "id=x", "", 1, "test/test1"},
    {1, "id=x", "", 1, "test/test1"},
    {99, "", "", 1, "test/test1"},
    {3, "qx=ann&server=4&time=12.5&token=k&isAdult=0", "{'id':'ann','sid':'4','t':12.5,'tkn':'k'}", 0, "pkelvo/S4"},
    {4, "id=ann&innersid=4&time=5&sign=k", "{'p':'590','s':'4','t':5,'sn':'k'}", 1, "p590/S4"},
    {5, "id=ann&innersid=4&time=5&sign=k", "{'p':'lumiq','s':'4'}", 1, "plumiq/S4"},
    {6, "id=ann&innersid=4&entry=0&name=Ann&time=5&fm=1&sign=k&game=g",
     "{'id':'ann','sid':'4','ent':'0','nm':'Ann','t':5,'fm':1,'sign':'k'}", 1, "pmorvane/S4"},
    {6, "id=ann&innersid=4&entry=1&name=Ann&game=g&time=5&fm=3&server=s&backurl=b&mvservId=7&tocken=q&sign=k",
     "{'id':'ann','sid':'4','ent':'1','gm':'g','t':5,'fm':3,'svr':'s','burl':'b','dsid':'7','tkn':'q','sign':'k'}", 0,
     "pmorvane/S4"},
    {6, "id=ann&innersid=4&entry=2&name=Ann&time=5&fm=1", "{'id':'ann','sid':'4'}", 2, "pmorvane/S4"},
    {7, "id=ann&innersid=4&time=5&cm=2&flag=k", "{'id':'ann','sid':'4','t':5,'cm':'2','sign':'k'}", 2, "p6602/S4"},
    {7, "id=ann&innersid=4&cm=3", "{'id':'ann','sid':'4','cm':'3'}", 0, "p6602/S4"},
    {8, "id=an%20n&innersid=4&time=5&fcm=2&flag=k", "{'id':'an n','sid':'4','t':5,'fcm':'2','flag':'k'}", 0,
     "poakrun/S4"},
    {9, "id=ann&innersid=4&time=5&flag=k&isguanwang=1", "{'id':'ann','sid':'4','t':5,'flag':'k'}", 1, "ptaolinshe/S4"},
    {10, "id=ann&innersid=4&time=5&sign=k&isAdult=1", "{'id':'ann','sid':'4','t':5,'sign':'k'}", 1, "p8731/S4"},
    {11, "id=ann&innersid=4&time=5&sign=k&a1=0&from=f&siteurl=u",
     "{'id':'ann','sid':'4','t':5,'sign':'k','from':'f','surl':'u'}", 2, "pbeiqiaofcm/S4"},
    {12, "id=ann&innersid=4&time=5&api_key=a@maltor512_us&app_id=i&auth_key=b&pay_key=c&xml_url=x&lang=EN",
     "{'id':'ann','t':5,'sid':'4','apikey':'a@maltor512_us','appid':'i','authkey':'b','xmlurl':'x','paykey':'c'}", 1,
     "pmaltor/S4"},
    {13, "id=ann&innersid=4&openkey=o&pf=wall&pfkey=k", "{'id':'ann','sid':'4','ok':'o','pf':'wall','pfk':'k'}", 1,
     "pbeiqiao/S4"},
    {14, "account=an%20n&serverid=4&tstamp=5&ticket=k&agentid=9&fcm=1",
     "{'id':'an n','sid':'4','agid':'9','fcm':1,'t':5,'tkn':'k'}", 1, "pplaxiom/S4"},
    {15, "account=ann&nickname=%E5%AE%89&serverid=4&tstamp=5&ticket=k&agentid=9&fcm=0",
     "{'id':'ann','sid':'4','agid':'9','t':5,'n':'安','tkn':'k'}", 0, "plorimer/S4"},
};
INSTANTIATE_TEST_SUITE_P(, Editions, testing::ValuesIn(starts));

// Takes over open but has no parameter, so its tests must not call GetParam.
struct OneEdition : Editions {};

TEST_F(OneEdition, FirstParametersCorrectThePortalsPages) {
    open("innersid=4&entry=1&ismc=1&serverid=5&backurl=http%3A%2F%2Fgames%2Fhall&isguanwang=1&lang=EN"
         "&api_key=a@maltor512_us");
    Settings::set("page.maltor", "http://publisher");
    // All four read the same settings, each picking its own: serverid=5 ends up as sid=5 in the
    // address of edition 14, and lang=EN turns into the "en" of edition 12.
    for (int32_t id : {6, 9, 12, 14}) Edition::of(id).readFirstParameters();
    const auto& pages = PlatformConstants::s();
    EXPECT_EQ(pages.P_morvane_ENTRYURL1, "http://games/hall");
    EXPECT_EQ(pages.P_taolinshe_ENTRYURL, "/startgame");
    EXPECT_EQ(pages.P_maltor_PAYURL, "http://publisher/en/pay/vd/?source=qmtw@maltor512_en_1");
    EXPECT_EQ(pages.P_maltor_ENTRYURL, "http://publisher/en/vd");
    EXPECT_EQ(pages.P_plaxiom_PAYURL, "/?gid=18&sid=5");
    EXPECT_EQ(PreLoader::s().LANGUAGE, "en");
    EXPECT_TRUE(PreLoader::s().isMC);

    // pages refers to the singleton, so it shows the second reading, in which the address stored
    // before must give way to an empty one.
    Settings::set("loader.backurl", "file:///etc/passwd");
    Edition::of(6).readFirstParameters();
    EXPECT_EQ(pages.P_morvane_ENTRYURL1, "") << "only web pages are opened";
}

TEST_F(OneEdition, WhatNoEditionIsEndsTheStart) {
    // 2 is a gap between known numbers, and -1 and 16 lie just outside them, though the table
    // shows that 99 is accepted.
    for (int32_t id : {-1, 2, 16}) EXPECT_THROW(Edition::of(id), Error) << id;
    // %zz is no valid percent code, so decoding the account must throw instead of passing on a
    // damaged name.
    open("account=%zz");
    EXPECT_THROW(Edition::of(14).readLogin(), FormatError);
}

} // namespace
} // namespace qm
