#pragma once
#include "platform/core/Function.h"

#include <deque>
#include <utility>
#include <vector>

class DisplayObject;
class Picture;
class Shape;
class Sprite;
class Stage;

namespace qm {

class AchievementView2;
class ActivityTipView2;
class ActivityView2;
class AlertView;
class AmberDailyAwardView;
class AmberView;
class AvoidAddictionView;
class BaseObject;
class BaseSprite;
class BattleResultView;
class BattleResultView2;
class BondingChirpView;
class BrokenWeaponAlert;
class BrowserPromptView;
class ChallengeView2;
class ChannelSelectView;
class ChirpCustomServiceView;
class ChirpZuiWenView;
class ContainerView;
class DownloadControlView;
class FriendPopup;
class FullscreenTipView;
class IAnnouncementView;
class IChannelView;
class IFriendView;
class IHallView;
class ILadderLeftView;
class ILadderSingleMatchView;
class ILadderTeamMatchView;
class IMenuView;
class IMobileMenuView;
class InfoView2;
class InviteView2;
class IPackageView;
class IProgress;
class IRoomInfoView;
class IRoomView;
class ITalkView;
class LadderFamousView;
class LadderInviteView2;
class LadderRecordView;
class LadderTopView2;
class LadderWpUpView;
class LeftBtnTipView;
class LoadView;
class MailView;
class MapView;
class MarqueeView;
class MobileChannelView;
class MobileContainerView;
class MobileFreeModelView;
class MobileFriendView;
class MobileHomeView;
class MobilePersonView;
class MobilePlayerListView;
class MobileRankView;
class MobileSetView;
class MobileStoreView;
class RaceBeginDialog;
class RaceBeginDialogInBattle;
class RaceBeginWaitView;
class RaceOverView;
class RaceView;
class RankView;
class ReceiveInviteView2;
class RenameView;
class ReneListView2;
class SettingView;
class StorageView;
class StoreView3;
class SurvivalBoxView;
class SurvivalRewardView2;
class TaskShootingView;
class TaskShootingView2;
class TaskTipView;
class TeamCreatePopup;
class TeamEditAnnouncePopup;
class TeamExtendView;
class TeamJoinManageView;
class TeamPlayerManageView;
class TeamView2;
class TipView;
class TrainTabView;
class TrainTipView;
class VipView;
class VTextArea;
class WarehouseView3;
class WareHouseLockView;
class WeaponEquipView;

/// The root of the lobby: its layers, the stack of modal popups, and a slot for each view. The mediator of a screen
/// puts the view into its slot and empties the slot when the screen closes; other classes get the view from the slot.
/// For the primordial worker (the program's first one) only.
class UIManager : public Object {
public:
    static UIManager& instance();
    UIManager();

    struct Statics {
        Statics();
        // Size of the design rectangle, in which the lobby lies: the largest 16:9 rectangle that fits the stage,
        // centred.
        double WIDTH = 1920, HEIGHT = 1080;
        // Layers, from bottom to top. The origin of `UI_CONTAINER` is the stage's top left corner, that of the others
        // the top left corner of the design rectangle.
        Ref<Sprite> UI_CONTAINER;      // screens
        Ref<Sprite> ALERT_CONTAINER;   // popups, banners
        Ref<Sprite> MARQUEE_CONTAINER; // announcements that scroll through a strip
    };
    static Statics& s();

    // --- The stage -----------------------------------------------------------------------------------------------
    const Ref<Stage>& stage() const { return stage_; }
    void setStage(const Ref<Stage>& stage);
    double stageWidth = 0, stageHeight = 0; // the stage's last size other than 0
    static double liveStageWidth();         // the stage's present size; 0 without a stage
    static double liveStageHeight();
    void onResize();
    /// Puts the alert and marquee layers on the design rectangle.
    void placeLayers();
    /// Stage pixels per pixel of the lobby, which is 1920 x 1080. Before the lobby is shown, computed from the stage's
    /// size.
    double lobbyScale() const;
    /// Adapts the scale of wrapped texts to the stage's size. Texts made earlier keep their scale.
    static void scaleTexts();
    /// Calls `place`, which sets the view's position and size: now, and each time the stage's size changes, as long as
    /// the view exists. A later call for the same view replaces `place`.
    void keepPlaced(const Ref<DisplayObject>& view, const Function<void(DisplayObject&)>& place);

    // --- Modal popups --------------------------------------------------------------------------------------------
    Ref<Sprite> popupContainer;
    /// Shows the popup above the open ones. Unless `immediately`, the popup waits until all open popups have closed.
    void addPopup(const Ref<BaseObject>& popup, bool immediately = true);
    /// Takes the popup off the screen. Its owner has to destroy it.
    void removePopup(const Ref<BaseObject>& popup);
    /// Takes a popup out of its slot and off the screen, and destroys it. Returns whether there was one.
    template <class View>
    bool closePopup(Ref<View>& slot) {
        const Ref<View> popup = std::exchange(slot, nullptr);
        if (!popup) return false;
        removePopup(popup);
        popup->destroy();
        return true;
    }
    const Ref<BaseObject>& getCurPopup() const { return curPopup_; }
    void placePopups(); // after a change of the lobby's size
    /// Whether the stage shows a popup or another view with buttons, such as a battle's result. If so, the battle below
    /// must not capture the mouse.
    bool needsPointer() const;
    Ref<Sprite> tutorialLayer; // layer of the guide for new players; null unless the guide is running

    // --- Frame and shared views ----------------------------------------------------------------------------------
    Ref<Sprite> loginView, regView;
    Ref<IProgress> progressView, autoEnterView;
    Ref<LoadView> loadView;
    Ref<MarqueeView> marqueeView;
    Ref<IAnnouncementView> annoView;
    Ref<BrowserPromptView> browserPromptView;
    Ref<AvoidAddictionView> avoidAddictionView;
    Ref<BrokenWeaponAlert> brokenWeaponAlert;
    Ref<BaseSprite> guideView;
    Ref<Picture> keyTip;
    Ref<VTextArea> area;

    // These three views are made on first use.
    template <class V = TipView>
    Ref<V> tipView() {
        return made<V>(tipView_);
    }
    template <class V = FullscreenTipView>
    Ref<V> fullscreenTipView() {
        return made<V>(fullscreenTipView_);
    }
    template <class V = TaskTipView>
    Ref<V> taskTipView() {
        return made<V>(taskTipView_);
    }
    void setTipView(const Ref<TipView>& view) { tipView_ = view; }
    void setFullscreenTipView(const Ref<FullscreenTipView>& view) { fullscreenTipView_ = view; }
    void setTaskTipView(const Ref<TaskTipView>& view) { taskTipView_ = view; }

    const Ref<LeftBtnTipView>& leftBtnTip() const { return leftBtnTip_; }
    template <class V = LeftBtnTipView>
    void setLeftBtnTip(const Ref<V>& view) {
        leftBtnTip_ = view;
        resetLeftBtnTip_ = view ? Function<void()>(bind(view, &V::reset)) : nullptr;
    }

    // --- Mobile lobby --------------------------------------------------------------------------------------------
    Ref<MobileContainerView> mobileContainerView;
    Ref<IMobileMenuView> mobileMenuView;
    Ref<MobileHomeView> mobileHomeView;
    Ref<MobileFreeModelView> mobileFreeModelView;
    Ref<MobileChannelView> mobileChannelView;
    Ref<MobilePlayerListView> mobilePlayerListView;
    Ref<MobileStoreView> mobileStoreView;
    Ref<StorageView> mobileStorageView;
    Ref<MobilePersonView> mobilePersonView;
    Ref<MobileRankView> mobileRankView;
    Ref<MobileFriendView> mobileFriendView;
    Ref<MobileSetView> mobileSetView;
    Ref<BaseSprite> fAndCView;
    Ref<DownloadControlView> downloadControlView;

    // --- Desktop frame, channels, halls and rooms ----------------------------------------------------------------
    Ref<ContainerView> containerView;
    Ref<IMenuView> menuView;
    Ref<IChannelView> channelView;
    Ref<ChannelSelectView> channelSelectView;
    Ref<IHallView> hallView;
    Ref<IRoomView> roomView;
    Ref<IRoomInfoView> roomInfoView;
    Ref<MapView> mapView;
    Ref<InfoView2> infoView;
    Ref<RankView> topView;
    Ref<ActivityTipView2> actTip;
    Ref<TrainTabView> tabView;
    Ref<TrainTipView> etipView;
    Ref<Sprite> loadingView; // shown while a battle loads
    Ref<SurvivalBoxView> survivalBox;
    Ref<SurvivalRewardView2> survivalRewardView;
    Ref<ChallengeView2> challengeView;
    Ref<ReneListView2> reneListView;

    // --- Clans ---------------------------------------------------------------------------------------------------
    Ref<TeamView2> teamView;
    Ref<TeamCreatePopup> createTeam;
    Ref<TeamEditAnnouncePopup> teamAnnounce;
    Ref<TeamJoinManageView> teamApply;
    Ref<TeamPlayerManageView> teamManage;
    Ref<TeamExtendView> teamExtendView;

    // --- Ladder and competitions ---------------------------------------------------------------------------------
    Ref<ILadderSingleMatchView> singleMatchView;
    Ref<ILadderTeamMatchView> teamMatchView;
    Ref<ILadderLeftView> ladderLeftView;
    Ref<LadderWpUpView> ladderWeaponUpView;
    Ref<LadderRecordView> ladderDetailView;
    Ref<LadderTopView2> ladderTopView;
    Ref<LadderInviteView2> ladderInviteView;
    Ref<LadderFamousView> ladderFamousView;
    Ref<BattleResultView2> ladderResultView;
    Ref<RaceView> raceView;
    Ref<RaceBeginDialog> raceAcceptDialog;
    Ref<RaceBeginDialogInBattle> raceAcceptDialogInBattle;
    Ref<RaceBeginWaitView> raceWaitView;
    Ref<RaceOverView> raceResultView;

    // --- Store, warehouse and settings ---------------------------------------------------------------------------
    Ref<StoreView3> storeView;
    Ref<WeaponEquipView> weaponEquipView;
    Ref<WarehouseView3> warehouseView;
    Ref<WareHouseLockView> warehouseLockView;
    Ref<IPackageView> packageView;
    Ref<SettingView> toolView;

    // --- Progression and social ----------------------------------------------------------------------------------
    Ref<BattleResultView> resultView;
    Ref<TaskShootingView> taskView;
    Ref<TaskShootingView2> shootingView;
    Ref<AchievementView2> achiView;
    Ref<ActivityView2> actView;
    Ref<VipView> vipView;
    Ref<AmberView> amberView;
    Ref<AmberDailyAwardView> amberDailyView;
    Ref<BondingChirpView> bondingChirp;
    Ref<ChirpCustomServiceView> chirpService;
    Ref<ChirpZuiWenView> chirpZuiwen;
    Ref<MailView> mailView;
    Ref<ITalkView> talkView;
    Ref<IFriendView> friendView;
    Ref<FriendPopup> friendPopup;
    Ref<AlertView> friendAlertView;
    Ref<InviteView2> inviteView;
    Ref<ReceiveInviteView2> recevieInviteView;
    Ref<RenameView> renameView;

private:
    template <class V>
    static Ref<V> made(Ref<V>& slot) {
        if (!slot) slot = make<V>();
        return slot;
    }
    void refit();
    void placeViews();
    void placeKept();
    void centre(const Ref<DisplayObject>& view) const;
    void showPopup(const Ref<BaseObject>& popup);
    void coverBelow();
    void centrePopup(const Ref<BaseObject>& popup) const;

    struct Kept {
        WeakRef<DisplayObject> view;
        Function<void(DisplayObject&)> place;
    };

    Ref<Stage> stage_;
    std::vector<Kept> kept_; // in the order of the calls: a view's place may depend on that of an earlier view
    Ref<Shape> popupBg_;
    Ref<BaseObject> curPopup_;
    std::vector<Ref<BaseObject>> curPopups_; // on the screen, the topmost last
    std::deque<Ref<BaseObject>> waitingPopups_;

    Ref<TipView> tipView_;
    Ref<FullscreenTipView> fullscreenTipView_;
    Ref<TaskTipView> taskTipView_;
    Ref<LeftBtnTipView> leftBtnTip_;
    Function<void()> resetLeftBtnTip_;
};

} // namespace qm
