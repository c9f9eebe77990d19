// A player's profile and the rankings.
#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "config/TopConfig.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/info/BuffItem.h"
#include "mvc/ui/info/BuffList.h"
#include "mvc/ui/info/InfoView2.h"
#include "mvc/ui/info/PlayerLevelView.h"
#include "mvc/ui/top/RankBtns.h"
#include "mvc/ui/top/RankView.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/data/Xml.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

using testing::ElementsAre, testing::IsEmpty;

namespace qm {
namespace {

struct DesktopPopups : DesktopLobby {
    DesktopPopups() {}
    // Reads the colour of the text format, and the path has to lead to a TextField.
    uint32_t colour(const std::string& path) { return driver.find(path).as<TextField>()->format().colour; }
};

// --- Profile -----------------------------------------------------------------------------------------------------

struct Profile : DesktopPopups {
    // Level 1 runs from 0 to 100 and level 2 from 100 to 300. The other player has 7 kills to 2
    // deaths and 1 win to 3 defeats, which the profile shows as 3.50 and 0.33, wins over defeats
    // and not over battles.
    Profile() {
        loadTexts();
        LanManager::instance().appendText(Value::record({{"brave", "勇者"}, {"calm", "老手"}}));
        LevelConfig::fill(Xml::parse("<r><l key='0' lExp='0'/><l key='1' lExp='100'/><l key='2' lExp='300'/></r>"));
        other->account = "bea-0";
        other->name = "夜行者";
        other->wid = "305";
        other->killCount = 7, other->deadCount = 2, other->winCount = 1, other->failCount = 3;
    }
    // The record is emptied after opening, so a test sees just what its own steps ask for. Where
    // opening itself matters, look at the view.
    void open(const Ref<PlayerVO>& player) {
        send(Names::SHOW_INFO_VIEW, player);
        asked(), told();
    }
    // Valid only while a profile is open; a test that expects none looks at ui.infoView.
    InfoView2& view() { return *ui.infoView; }
    Ref<PlayerVO> other = make<PlayerVO>(), own = QMGameEngine::s().chaPlayer;
};

TEST_F(Profile, ShowsTheCareer) {
    other->ct = "brave";
    open(other);
    EXPECT_EQ(text("txtKillRate"), "3.50");
    EXPECT_EQ(text("txtWinRate"), "0.33");
    EXPECT_EQ(text("txtName"), "昵称:夜行者");
    EXPECT_EQ(text("txtTeam"), "战队:无");
    EXPECT_EQ(view().dropTitle->label(), "称号:勇者");
    driver.absent("buffList");

    // Level 2 with 150 is (150 - 100) / (300 - 100), a quarter. Level 1 with 250 shows 250% as
    // text while the bar stops at 1. Past the 300 of the last row the text stays at 100% too.
    const std::tuple<int32_t, double, const char*, double> levels[] = {
        {1, 50, "50%", 0.5}, {1, 250, "250%", 1}, {2, 150, "25%", 0.25}, {2, 900, "100%", 1}, {3, 400, "100%", 1}};
    for (const auto& [level, exp, percent, bar] : levels) {
        other->level = level, other->exp = exp;
        // Opened again for each case, so the numbers are worked out anew.
        open(other);
        EXPECT_EQ(text("txtProgress"), percent) << level;
        EXPECT_DOUBLE_EQ(view().barLv->percent(), bar);
    }
}

TEST_F(Profile, AnotherPlayersTakesItsPlace) {
    // The player needs a weapon here, or the profile would not open at all, as the next test
    // shows.
    own->wid = "301";
    open(other);
    open(own);
    EXPECT_EQ(text("txtName"), "昵称:Ada");
    driver.click("btnLevel");
    const auto levels = ui.getCurPopup().as<PlayerLevelView>();
    ASSERT_TRUE(levels);
    // Closing the window on top gives the place back to the profile beneath.
    levels->btnClose->clickHandler.execuse();
    EXPECT_EQ(ui.getCurPopup().get(), ui.infoView.get());
    driver.click("btnLevel");
    // This time the levels are still open, and they have to go along with the profile.
    send(Names::DISPOSE_INFO_VIEW);
    EXPECT_FALSE(ui.getCurPopup());
}

TEST_F(Profile, WithoutAWeaponNothingOpensAndNothingWaits) {
    // A load view is up beforehand, to see that it is taken down even though no profile opens.
    send(Names::SHOW_LOAD_VIEW);
    open(own);
    EXPECT_FALSE(ui.infoView);
    EXPECT_FALSE(ui.loadView);

    // A second weapon in some package is enough: neither the first weapon nor the first package is
    // needed.
    auto package = make<PackageVO>();
    package->secondaryWeapon = make<WeaponVO>();
    package->secondaryWeapon->id = 501;
    model<WarehouseProxy>()->packages.push("2", package);
    open(own);
    EXPECT_TRUE(ui.infoView);
}

TEST_F(Profile, OnlyAnotherTitleIsAskedFor) {
    own->wid = "301";
    own->ts = {"brave", "calm"};
    own->ct = "calm";
    open(own);
    // Index 0 stands for no title and the player's own follow, so "calm", the second of them, is
    // at 2. Showing it must not be taken for a choice and sent to the server.
    EXPECT_EQ(view().dropTitle->index(), 2);
    EXPECT_THAT(asked(), IsEmpty());
    view().dropTitle->setIndex(0);
    EXPECT_EQ(requested<StTl>().t, "");
    view().dropTitle->setIndex(1);
    EXPECT_EQ(requested<StTl>().t, "brave");
}

TEST_F(Profile, BuffsComeAndGo) {
    QMGameEngine::s().serverTime = 1'000'000;
    // Goes with serverTime: getServerTime() is used just below to set the ends, so both are set
    // before the buffs.
    QMGameEngine::s().lastReqTimeLocalTime = Clock::runtimeMs();
    own->wid = "301";
    for (int32_t id : {1, 2, 3}) {
        own->buffs.push(make<Buff>());
        own->buffs.at(id - 1)->dj = id;
        own->buffs.at(id - 1)->et = QMGameEngine::getServerTime() + 1'500;
    }
    open(own);
    const auto filled = [&] {
        // A place with a buff has the hand cursor, which tells it from an empty one.
        return std::ranges::count_if(view().buffList->items, [](const auto& place) { return place->handCursor; });
    };
    EXPECT_EQ(filled(), 3);
    // Taken from the player's list and not from the view, which has to notice on its own within
    // the next frames.
    own->buffs.removeAt(0);
    driver.pause(50);
    EXPECT_EQ(filled(), 2);
    // The pauses add up to 1050 of the 1500 the buffs were given, so a place is hidden while less
    // than a second is left.
    driver.pause(1'000);
    EXPECT_FALSE(view().buffList->items[0]->visible()) << "it ends";
}

TEST_F(Profile, BattlesCome) {
    open(other);
    auto reply = make<GRBRre>();
    // A loss is shown in red with its own minus. Zero counts as no loss and gets a plus.
    for (int32_t points : {-5, 0}) {
        auto battle = make<BattleRecord>();
        battle->mode = BattleRecord::Lder;
        battle->stats = points;
        reply->infos.push(battle);
    }
    say(reply);
    EXPECT_EQ(text("item0.txtWinRate"), "积分 -5");
    EXPECT_EQ(colour("item0.txtWinRate"), 0xFF3300u);
    EXPECT_EQ(text("item1.txtWinRate"), "积分 +0");
    shot("profile");
    send(Names::SHOW_LEVELINFO_VIEW);
    shot("levels");
}

// --- Rankings ----------------------------------------------------------------------------------------------------

struct Rankings : DesktopPopups {
    // The texts and the table come before SHOW_TOP_VIEW, since opening already asks for the first
    // ranking, which the test picks up as ct 5.
    Rankings() {
        loadTexts();
        TopConfig::fill(
            Xml::parse("<tops><t id='1' oid='0'/><t id='2' oid='0'/><t id='3' oid='0'/><t id='4' oid='0'/>"
                       "<t id='5' oid='1 2 3 4'/><t id='6' oid='1 2 3 4'/><t id='7' oid='1 2 3 4'/>"
                       "<t id='8' oid='1 2 3 4'/><t id='9' oid='1 2 3 4'/><t id='10' oid='1 2 3 4'/></tops>"));
        send(Names::SHOW_TOP_VIEW);
    }
    void answer(int places) {
        auto reply = make<TopsRe>();
        // Set before the loop, so answer(0) carries a list without entries.
        reply->tops = List<Ref<TopInfo>>::of();
        for (int i = 1; i <= places; ++i) {
            auto place = make<TopInfo>();
            place->id = make<UserID>();
            // The second place goes to the player's own account, which has to stand out by its
            // colour.
            place->id->aid = i == 2 ? "ada-0" : "x";
            place->t = place->cs = i;
            place->n = "玩家" + toText(i);
            place->td = "7";
            reply->tops.push(place);
        }
        say(reply);
    }
};

TEST_F(Rankings, ShowPlayersAndClans) {
    EXPECT_EQ(requested<Tops>().ct, 5);
    answer(5);
    EXPECT_EQ(colour("item1.txtName"), 0xFFFF00u) << "the player himself";
    EXPECT_EQ(colour("item1.txtTrend"), 0xFF0000u);
    // The third place has no rank in writing, while the fourth reads "4".
    driver.absent("item2.txtRank");
    EXPECT_EQ(text("item3.txtRank"), "4");

    shot("rankings");

    driver.click("rankWeek.btn5");
    EXPECT_EQ(requested<TTops>().bt, 3);
    EXPECT_EQ(requested<TTops>().type, 2);
    auto reply = make<TTopsRe>();
    // One clan in the reply, so the second row that the players had filled must be gone.
    reply->tops = {make<TTopInfo>()};
    reply->tops.at(0)->v = 12;
    say(reply);
    EXPECT_EQ(text("item0.txtExp"), "12");
    EXPECT_EQ(text("txtNameT"), "战队");
    for (const char* field : {"txtNameT", "item0.txtName"})
        EXPECT_EQ(driver.find(field).as<TextField>()->format().align, TextAlign::centre) << field;
    driver.absent("item1.txtName");
    shot("clans");
    // Another mode asks anew with another type, 1 in place of 2. The empty reply that follows must
    // leave the heading of the clans as it is.
    ui.topView->dropMode->setIndex(1);
    EXPECT_EQ(requested<TTops>().type, 1);
    say(make<TTopsRe>());
    EXPECT_EQ(text("txtNameT"), "战队");

    // Back from clans to players by the title of another group: its first button is chosen, the
    // one in the old group is let go, and the choice of mode disappears.
    driver.click("rankDay.btnTitle");
    EXPECT_EQ(requested<Tops>().bt, 4);
    answer(0);
    driver.absent("dropMode");
    EXPECT_TRUE(ui.topView->rankDay->btn0->selected());
    EXPECT_FALSE(ui.topView->rankWeek->btn5->selected());
    EXPECT_EQ(text("txtNameT"), "昵称");
    driver.click("btnClose");
    EXPECT_FALSE(ui.topView);
    EXPECT_FALSE(facade.hasMediator("TopMediator"));
}

} // namespace
} // namespace qm
