// What covers the stage while a battle loads.
#include "battle/protocol/BattleByRoomCommand.h"
#include "battle/render/overlay/loading/InviteBattleLoadingView.h"
#include "config/RoomConfig.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/battleLoading/UIBattleLoadingMediator.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "tests/battle/overlay/OverlayStage.h"
#include "tools/content/ResourceTree.h"
#include "zgamenet/logicServerData/Squad.h"

using namespace qm;

namespace {

// These tests start before any battle. The mediator is registered first, because send() reaches
// the loading view only by way of the facade, and the room gets a mode and a map for the view to
// show.
struct Loading : OverlayStage {
    Loading() {
        facade.registerMediator(make<UIBattleLoadingMediator>());
        room->mode = make<RoomSetVO>();
        room->mode->modeId = 3;
        room->mode->map = mapOfMode(modeById(3), 2);
    }
    void send(const char* name, const Value& body = {}) { facade.sendNotification(name, body); }
    // One kill as the server's news describes it. Victim, teams and kind of kill are fixed;
    // killer, streak and weapon vary, and the killer's name is what killsShown() looks for.
    static Value kill(const std::string& who, int32_t streak, const std::string& weapon = "zisha") {
        return Value::record({{"killer", who},
                              {"killerTeam", 1},
                              {"dead", "Bo"},
                              {"deadTeam", 2},
                              {"killWeapon", weapon},
                              {"killType", "head"},
                              {"lianshaCount", streak}});
    }
    int killsShown() {
        int count = 0;
        for (const char* who : {"k0", "k1", "k2", "k3", "k4", "k5", "k6"}) count += names(*stage, who);
        return count;
    }

private:
    // Counts the fields in the whole tree whose text is exactly the given one. A name inside a
    // longer text doesn't count.
    static int names(const Sprite& inside, const std::string& text) {
        int count = 0;
        for (const auto& child : inside.children()) {
            if (const auto field = child.as<TextField>()) count += field->text() == text;
            else if (const auto sprite = child.as<Sprite>()) count += names(*sprite, text);
        }
        return count;
    }
};

} // namespace

TEST_F(Loading, ShowsModeAndProgressUntilTheBattleBegins) {
    // There is no view yet to take the progress. It must be dropped and not kept, so the view
    // starts with an empty text.
    send(Names::RESET_PROGRESS, Value::record({{"percent", 3}})); // too early
    send(Names::SHOW_BATTLE_LOADING);
    driver.expect("txtWeaponType", "狙击战");
    driver.expect("txtProgress", "");
    // The fraction is cut off and not rounded: 45.7 gives 45%, not 46%.
    send(Names::RESET_PROGRESS, Value::record({{"percent", 45.7}}));
    driver.expect("txtProgress", "45%");
    shot("loading");
    const Ref<Sprite> first = UIManager::instance().loadingView;
    // A second request while a view is up must keep that view, so the pointer is compared with the
    // first one.
    send(Names::SHOW_TEAM_BATTLE_LOADING);
    EXPECT_EQ(UIManager::instance().loadingView, first);
    // A kill also arrives where isInvite was not set by the test; the view has to get through
    // that.
    send(Names::UPDATE_LOADING_KILLINFO, kill("k0", 1));

    begin();
    EXPECT_TRUE(UIManager::instance().loadingView) << "until the battle's first picture";
    BattleByRoomCommand::instance().disposeLoading();
    EXPECT_FALSE(UIManager::instance().loadingView);
    driver.absent("txtProgress");
    // Disposing again with no view left must do nothing.
    BattleByRoomCommand::instance().disposeLoading();
}

TEST_F(Loading, NamesTheClansOfAClanBattle) {
    auto clans = make<JnBTBI>();
    // The clan data is in the proxy before the view is asked for. The first side fills the fields
    // of team 0, and its 3 turns into "three wins in a row".
    clans->s1TN = "Larks", clans->s2TN = "Owls", clans->s1lc = 3;
    model<TeamProxy>()->teamBattleInfo = clans;
    send(Names::SHOW_TEAM_BATTLE_LOADING);
    shot("loading-clans");
    driver.expect("txtTeam0Name", "Larks");
    driver.expect("txtTeam0Win", "连胜3场");
    driver.expect("txtTeam1Name", "Owls");
}

TEST_F(Loading, TellsAnInvitedPlayerTheLastKills) {
    // Set before the view is asked for, since it decides whether kills are shown.
    PreLoader::s().isInvite = true;
    send(Names::SHOW_BATTLE_LOADING);
    send(Names::RESET_PROGRESS, Value::record({{"percent", 5}}));
    // Seven kills, k0 to k6, with streaks from 0 to 6, but no more than five lines may stand at a
    // time.
    for (int i = 0; i < 7; ++i) send(Names::UPDATE_LOADING_KILLINFO, kill("k" + toText(i), i));
    shot("loading-kills");
    EXPECT_EQ(killsShown(), 5);
    // All five last through 266 passes and are gone after 268, so they leave together and not one
    // by one.
    pass(266);
    EXPECT_EQ(killsShown(), 5);
    pass(2);
    EXPECT_EQ(killsShown(), 0);
}

/// By the pictures as they are packed, one of which is missing.
TEST_F(Loading, GivesEachKillALineOfItsOwn) {
    // CONTENT_DIR must be set, as getenv gives null otherwise and the path can't be built.
    const std::string folder = std::getenv("CONTENT_DIR") + std::string("/mobile/tempResource1/assets/effect");
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().filename().string().starts_with("weaponKillIcon."))
            Symbols::instance().load("weaponKillIcon", make<ByteArray>(std::string_view(readFile(file))), {});
    PreLoader::s().isInvite = true;
    send(Names::SHOW_BATTLE_LOADING);
    send(Names::RESET_PROGRESS, Value::record({{"percent", 5}}));
    // Ids found in the table are sent as the weapon's name, others as they stand. That mixes lines
    // with a picture and lines without one, which still have to take up room.
    for (const char* weapon : {"305", "none", "1", "901", "none"}) {
        const Ref<WeaponVO> known = PropConfig::instance().weapons.getValue(weapon);
        send(Names::UPDATE_LOADING_KILLINFO, kill("Ada", 1, known ? known->name : weapon));
    }
    shot("loading-weapons");
    const auto panel = UIManager::instance().loadingView->children().back().as<Sprite>();
    ASSERT_EQ(panel->children().size(), 5u);
    // Each line must begin at or below the bottom of the one before, measured in the panel's
    // coordinates. Starting from 0 also keeps the first line from rising above the panel.
    double end = 0;
    for (const Ref<DisplayObject>& line : panel->children()) {
        EXPECT_GE(line->bounds(*panel).y, end);
        end = line->bounds(*panel).bottom();
    }
}
