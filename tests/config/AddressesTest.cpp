/*
 * Checks how addresses are put together from a root, the version of the configuration and the
 * versions of single files, and which pages belong to which platform. The fixture fills the shared
 * configuration anew before each of its tests, and the getters only read it. The platform in
 * PreLoader isn't among these values: it keeps what a test last gave it, so a test that depends on
 * it has to set it first.
 */
#include "config/ResourceUrl.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "constants/BuffConstants.h"
#include "constants/ExchangeConstants.h"
#include "constants/PlatformConstants.h"
#include "hub/PreLoader.h"

#include <gtest/gtest.h>

using namespace qm;

class AddressesTest : public testing::Test {
protected:
    void SetUp() override {
        ServerConfig::s().res_url = "A/";
        ServerConfig::s().res_url_backup = "B/";
        ServerConfig::s().res_version = "7";
        // Each key gets a number of its own, so that a lookup under the wrong key shows in the
        // address. uiReel is given twice to check that the later entry wins, which is why
        // common_ui ends in 9.
        VersionConfig::fill(Xml::parse("<v><i key='language' value='1'/><i key='logo' value='2'/>"
                                       "<i key='soundRadio' value='3'/><i key='rewardPic' value='4'/>"
                                       "<i key='buffPic' value='5'/><i key='uiReel' value='8'/>"
                                       "<i key='uiReel' value='9'/></v>"));
        AnimVersionConfig::fill(Xml::parse("<v><i key='animationNPC' value='6'/></v>"));
        ResourceConfig::fill(Xml::parse("<r><i name='logo' url='ui/logo'/><i name='uiReel' url='ui/common'/></r>"));
    }
};

TEST_F(AddressesTest, MainAndBackupRoot) {
    // res_version goes into the folder, as in config.7, and a file's own version stands before its
    // extension. The backup getters take the root B/, but not all of them carry the file's
    // version: loading has its number only in the main address. Rewards without a picture, such as
    // 6 and -1, give an empty text instead of a broken address.
    std::pair<std::string, const char*> cases[] = {
        {ResourceUrl::prop_xml(), "A/config.7/props/props.qmdt"},
        {ResourceUrl::prop_xml_backup(), "B/config.7/props/props.qmdt"},
        {ResourceUrl::randomName_backup(), "B/config.7/randomName.qmdt"},
        {ResourceUrl::version_version_xml("2"), "A/config.7/versionversion.2.qmdt"},
        {ResourceUrl::version_version_xml_backup(), "B/config.7/versionversion.qmdt"},
        {ResourceUrl::getConfigUrl("table/vip.qmdt"), "A/config.7/table/vip.qmdt"},
        {ResourceUrl::loading_ui(), "A/config.7/loading.1.reel"},
        {ResourceUrl::loading_ui_backup(), "B/config.7/loading.reel"},
        {ResourceUrl::lanuage_json_backup(), "B/assets/res_zh.1.qmdt"},
        {ResourceUrl::common_ui(), "A/ui/common.9.reel"},
        {ResourceUrl::getLogo("x"), "A/ui/logox.2.reel"},
        {ResourceUrl::getReelBackup("logo"), "B/ui/logo.2.reel"},
        {ResourceUrl::radioSound(), "A/assets/sound/radio.3/english/"},
        {ResourceUrl::reward_image_backup(), "B/assets/reward.4/"},
        {ResourceUrl::npc_animation(), "A/assets/animation/animationNPC.6.reel"},
        {ExchangeConstants::getImage(2), "A/assets/reward.4/exp.png"},
        {ExchangeConstants::getImage(6), ""},
        {ExchangeConstants::getImage_backup(-1), ""},
        {BuffConstants::getSmallBuffIcon(35), "A/assets/buff.5/small/jqdjs.jpg"},
        {BuffConstants::getSmallBuffIcon(2), "A/assets/buff.5/null"},
    };
    for (auto& [address, expected] : cases) EXPECT_EQ(address, expected);
}

TEST_F(AddressesTest, OnePublisherServesItsOwnTexts) {
    // For this platform the texts come from its own root, as json, and the backup is the same
    // address: neither A/ nor B/ may appear. The version number is still added.
    PreLoader::s().PLATFORM = PlatformConstants::P_maltor;
    ResourceUrl::s().maltorLanUrl = "http://texts/";
    EXPECT_EQ(ResourceUrl::lanuage_json(), "http://texts/res_zh.1.json");
    EXPECT_EQ(ResourceUrl::lanuage_json_backup(), "http://texts/res_zh.1.json");
}

TEST_F(AddressesTest, AVersionListReplacesTheOneBefore) {
    // This list has no logo, so the old 2 must be gone and not linger from the fixture. An entry
    // without a key is kept under the empty name.
    VersionConfig::fill(Xml::parse("<v><i value='1'/></v>"));
    EXPECT_EQ(VersionConfig::version("logo"), "");
    EXPECT_EQ(VersionConfig::version(""), "1");
    EXPECT_EQ(AnimVersionConfig::version("animationNPC"), "6"); // each kind its own
}

TEST(PlatformConstants, EachPlatformHasItsPages) {
    EXPECT_EQ(PlatformConstants::s().P_590_ENTRYURL, "/590app/Bridge.html");
    EXPECT_EQ(PlatformConstants::s().P_lorimer_BASEPAYURL, "/index.php?gameid=3&zid=");
    // The link depends on the platform at the moment of the call; without an invite page it is
    // empty.
    EXPECT_EQ(PlatformConstants::getInviteLink(), "");
    PreLoader::s().PLATFORM = PlatformConstants::P_taolinshe;
    EXPECT_EQ(PlatformConstants::getInviteLink(), "/taolinshe/ChooseServer.html");
    EXPECT_EQ(PlatformConstants::word(PlatformConstants::P_lorimer), "lorimer");
    // Numbers without a word give an empty text, and so does 99, far beyond the known platforms.
    EXPECT_EQ(PlatformConstants::word(2), "");
    EXPECT_EQ(PlatformConstants::word(99), "");
}
