// What covers the stage while a battle loads.
#include "battle/render/overlay/loading/InviteBattleLoadingView.h"
#include "config/RoomConfig.h"
#include "mvc/manager/room/RoomModes.h"
#include "mvc/manager/team/TeamProxy.h"
#include "mvc/ui/battleLoading/UIBattleLoadingMediator.h"
#include "tests/battle/overlay/OverlayStage.h"
#include "zgamenet/logicServerData/Squad.h"

using namespace qm;

namespace {

struct Loading : OverlayStage {
    Loading() {
        facade.registerMediator(make<UIBattleLoadingMediator>());
        room->mode = make<RoomSetVO>();
        room->mode->modeId = 3;
        room->mode->map = mapOfMode(modeById(3), 2);
    }
    void send(const char* name, const Value& body = {}) { facade.sendNotification(name, body); }
    static Value kill(const std::string& who, int32_t streak) {
        return Value::record({{"killer", who},
                              {"killerTeam", 1},
                              {"dead", "Bo"},
                              {"deadTeam", 2},
                              {"killWeapon", "zisha"},
                              {"killType", "head"},
                              {"lianshaCount", streak}});
    }
    int killsShown() {
        int count = 0;
        for (const char* who : {"k0", "k1", "k2", "k3", "k4", "k5", "k6"}) count += names(*stage, who);
        return count;
    }

private:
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
    send(Names::RESET_PROGRESS, Value::record({{"percent", 3}})); // too early
    send(Names::SHOW_BATTLE_LOADING);
    driver.expect("txtWeaponType", "狙击战");
    driver.expect("txtProgress", "");
    send(Names::RESET_PROGRESS, Value::record({{"percent", 45.7}}));
    driver.expect("txtProgress", "45%");
    shot("loading");
    const Ref<Sprite> first = UIManager::instance().loadingView;
    send(Names::SHOW_TEAM_BATTLE_LOADING);
    EXPECT_EQ(UIManager::instance().loadingView, first);
    send(Names::UPDATE_LOADING_KILLINFO, kill("k0", 1));

    begin();
    EXPECT_FALSE(UIManager::instance().loadingView);
    driver.absent("txtProgress");
    send(Names::DISPOSE_BATTLE_LOADING);
}

TEST_F(Loading, NamesTheClansOfAClanBattle) {
    auto clans = make<JnBTBI>();
    clans->s1TN = "Larks", clans->s2TN = "Owls", clans->s1lc = 3;
    model<TeamProxy>()->teamBattleInfo = clans;
    send(Names::SHOW_TEAM_BATTLE_LOADING);
    shot("loading-clans");
    driver.expect("txtTeam0Name", "Larks");
    driver.expect("txtTeam0Win", "连胜3场");
    driver.expect("txtTeam1Name", "Owls");
}

TEST_F(Loading, TellsAnInvitedPlayerTheLastKills) {
    PreLoader::s().isInvite = true;
    send(Names::SHOW_BATTLE_LOADING);
    send(Names::RESET_PROGRESS, Value::record({{"percent", 5}}));
    for (int i = 0; i < 7; ++i) send(Names::UPDATE_LOADING_KILLINFO, kill("k" + toText(i), i));
    shot("loading-kills");
    EXPECT_EQ(killsShown(), 5);
    pass(266);
    EXPECT_EQ(killsShown(), 5);
    pass(2);
    EXPECT_EQ(killsShown(), 0);
}
