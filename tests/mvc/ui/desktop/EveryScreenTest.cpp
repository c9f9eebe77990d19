// Nothing of the lobby lies over a battle, whatever was open.
#include "config/race/RaceInfoConfig.h"
#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/result/BattleResultView.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ConfirmBody.h"
#include "sample/Clans.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "tests/mvc/ui/withinReach.h"
#include "uikit/display/base/BaseSprite.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Squad.h"

#include <set>

namespace qm {
namespace {

/// What opens no screen; all other SHOW_ names that a screen's mediator hears must.
const std::set<std::string> OTHERS{
    // before the lobby
    Names::SHOW_LOGIN_VIEW, Names::SHOW_REG_VIEW, Names::SHOW_DOWNLOADCONTROL_VIEW, Names::SHOW_PROGRESS_VIEW,
    // messages that fade, or wait for their answer
    Names::SHOW_TIP_VIEW, Names::SHOW_ALERT_VIEW, Names::SHOW_BOX_TIP_VIEW, Names::SHOW_MISSION_COMPLETED,
    Names::SHOW_LADDER_UNLOCK_ALERT, Names::SHOW_AWARD_TIP,
    // parts of an open screen
    Names::SHOW_WAREHOUSEDEBLOC_VIEW, Names::SHOW_INPUTPASSWORD_VIEW, Names::SHOW_PASSWORDCHANGE_VIEW,
    Names::SHOW_COUNT_VIEW, Names::SHOW_CHARGE_RANK, Names::SHOW_DAILY_DATA, Names::SHOW_NEXT_LEVEL_AWARD,
    // what shows by itself only when there is something new, or nothing any more
    Names::SHOW_ONLINE_TIME_TIP, Names::SHOW_TEAM_AWARD_POPUP, Names::SHOW_TASK_TIP, Names::SHOW_SHOOTINGRAGE_TIP,
    Names::SHOW_ACT, Names::SHOW_TEAM_APPLY_VIEW,
    // of a battle
    Names::SHOW_BATTLE_LOADING, Names::SHOW_TEAM_BATTLE_LOADING, Names::SHOW_RENAME_INBATTLE,
    Names::SHOW_TRAIN_TAB_VIEW, Names::SHOW_TRAIN_MAIN_TIP, Names::SHOW_TRAIN_CORNER_TIP, Names::SHOW_BACKGROUND_MASK,
    Names::SHOW_TRAIN_KEY, Names::SHOW_PRESSED_KEY, Names::SHOW_MOUSE_LEFT, Names::SHOW_MOUSE_MOVE, Names::SHOW_BONUS,
    // the ground itself
    Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW};

/// In the lobby of the sample server.
struct EveryScreen : ServedLobby {
    // The marquee layer is put on the stage because screens may leave something there too. The
    // player gets a clan of her own, so the clan screens meet a member.
    EveryScreen() {
        loadTexts();
        stage->add(UIManager::s().MARQUEE_CONTAINER);
        sample::Clans::of(server->world).found("晨曦", server->world.byAccount("ada-0"));
    }
    // The scene state outlives the fixture, so it is cleared for the next test.
    ~EveryScreen() override {
        SceneStateConstants::setState(0);
        SceneStateConstants::setFuState(0);
    }

    /// The names that open one.
    std::vector<std::string> screens() const {
        // Collected from what the mediators listen to, not from a list kept by hand: a new SHOW_
        // name is tested as soon as a mediator hears it, and fails until it opens something or is
        // entered in OTHERS. A name heard by two mediators comes twice.
        std::vector<std::string> names;
        for (const std::string& mediator : screenMediators())
            for (const std::string& name : facade.retrieveMediator(mediator)->listNotificationInterests())
                if (name.starts_with("SHOW_") && !OTHERS.contains(name)) names.push_back(name);
        return names;
    }
    // Needed before each screen, since leaveLobby() has taken the ground away in the round before.
    void showLobby() {
        QMGameEngine::s().gameState = GameStateConstants::ModuleState;
        SceneStateConstants::setState(SceneStateConstants::HALL_STATE);
        send(Names::SHOW_CONTAINER_VIEW), send(Names::SHOW_FANDC_VIEW);
        driver.pause(40);
    }

    /// What has to come with the name.
    static Value bodyOf(const std::string& name) {
        // Names that need no body get an empty value. A screen that reads its body needs an entry
        // here, or sending its name may throw.
        if (name == Names::SHOW_INFO_VIEW) return QMGameEngine::s().chaPlayer;
        if (name == Names::SHOW_EQUIP_WEAPON_ALERT || name == Names::SHOW_WEAPON_EQUIP_VIEW) return make<WeaponVO>();
        if (name == Names::SHOW_SURVIVALBOX_VIEW) return make<BattleResultVo>();
        if (name == Names::SHOW_FRIEND_TIP) return Value::record({{"p", make<PlayerBroadcastInfo>()}});
        if (name == Names::SHOW_CHANGE_NAME_VIEW) return make<PropsVO>();
        if (name == Names::SHOW_CONFIRM_POPUP) return make<ConfirmBody>("?");
        if (name == Names::SHOW_RECEIVE_INVITE_VIEW) return make<InviteRe>();
        if (name == Names::SHOW_RECEIVE_TEAM_INVITE_POPUP) return make<InvBTmtBc>();
        if (name == Names::SHOW_RACE_ACCEPT_DIALOG) {
            const auto call = make<IPCmp>();
            // Takes the number of a configured race, so that the dialog can look it up.
            call->cID = RaceInfoConfig::rows()[0]->id;
            return call;
        }
        return {};
    }

    using Views = std::vector<Ref<DisplayObject>>;
    // Takes in direct children only: a change deeper inside a view goes unnoticed, which is why
    // the ground and the friends panel are passed as layers of their own.
    static Views shown(const std::vector<Ref<Sprite>>& layers) {
        Views all;
        for (const auto& layer : layers)
            for (const auto& child : layer->children()) all.push_back(child);
        return all;
    }
    /// The classes of what has come since.
    static std::string added(const Views& before, const Views& now) {
        std::string names;
        for (const auto& view : now) {
            // Through the reference, typeid gives the class of the object itself and not
            // DisplayObject. The spelling depends on the compiler, so the result is good for
            // messages and for telling empty from not empty.
            const DisplayObject& one = *view;
            if (!std::ranges::count(before, view)) names += std::string(typeid(one).name()) + " ";
        }
        return names;
    }
};

TEST_F(EveryScreen, ClosesBeforeABattle) {
    for (const std::string& name : screens()) {
        showLobby();
        // Gathered anew in each round, because showLobby() has just built the ground and the
        // panels again. The Refs keep them alive, so they can still be searched after leaveLobby()
        // has removed them.
        const std::vector<Ref<Sprite>> layers{stage,
                                              UIManager::s().ALERT_CONTAINER,
                                              UIManager::s().MARQUEE_CONTAINER,
                                              ui.popupContainer,
                                              ui.containerView.as<Sprite>(),
                                              ui.fAndCView.as<Sprite>()};
        // What stands in the bare lobby is not held against the screen; just what comes on top of
        // it counts.
        const Views before = shown(layers);
        ASSERT_NO_THROW(send(name.c_str(), bodyOf(name))) << name;
        driver.pause(200);
        // Without this check a name that opens nothing would pass the next one for no reason.
        EXPECT_NE(added(before, shown(layers)), "") << name << " opens nothing";
        leaveLobby();
        driver.pause(40);
        EXPECT_EQ(added(before, shown(layers)), "") << name << " leaves it over the battle";
        // The container is not among the layers above. It must be empty, so the ground and the
        // panels have to go as well.
        EXPECT_EQ(UIManager::s().UI_CONTAINER->count(), 0) << name;
    }
}

TEST_F(EveryScreen, StaysWithinReachWhenTheWindowChanges) {
    std::vector<std::string> names = screens();
    // Both come before the lobby, so OTHERS keeps them out of screens(); they are tried first,
    // without a lobby beneath.
    names.insert(names.begin(), {Names::SHOW_LOGIN_VIEW, Names::SHOW_REG_VIEW});
    for (const std::string& name : names) {
        // The login views of the round before are closed by name before anything else opens.
        if (ui.loginView || ui.regView) send(Names::DISPOSE_LOGIN_VIEW), send(Names::DISPOSE_REG_VIEW);
        if (name != Names::SHOW_LOGIN_VIEW && name != Names::SHOW_REG_VIEW) showLobby();
        ASSERT_NO_THROW(send(name.c_str(), bodyOf(name))) << name;
        // The result view is filled by a call and not by the body of its name; empty data will do
        // to lay it out.
        if (name == Names::SHOW_RESULT_VIEW) ui.resultView->init({}, {}, {}, 0, 0);
        driver.pause(200);
        // What can be reached at the size the window has now: from the second name on that is 1920
        // x 1080, the last size of the round before.
        const Views before = withinReach(*stage);
        // Two windows of the same shape and one that is much higher for its width, so both the
        // scale and the margins change.
        for (const auto& [width, height] : {std::pair(1280, 720), {1280, 1024}, {1920, 1080}}) {
            stage->resize(width, height);
            driver.pause(40);
            const Views now = withinReach(*stage);
            std::string lost;
            for (const Ref<DisplayObject>& one : before) {
                const auto box = one.as<Sprite>(); // between two tabs, say, the middle of their bar is nobody's
                // A sprite also counts as reachable when some part inside it is. Anything that is
                // not a sprite gives a null box and has to be found itself.
                const bool holds = box && std::ranges::any_of(now, [&](auto& part) { return box->contains(*part); });
                // Views that the new size has taken off the stage are not counted as lost, just
                // those that are still there but can no longer be reached.
                if (one->stage() && !holds && !std::ranges::count(now, one)) lost += pathOf(one) + " ";
            }
            EXPECT_EQ(lost, "") << name << " at " << width << " x " << height;
        }
        leaveLobby();
        driver.pause(40);
    }
}

} // namespace
} // namespace qm
